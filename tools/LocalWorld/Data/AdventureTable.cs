using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Data;

/// <summary>What can happen on an adventure: one line an outcome, drawn by its weight.</summary>
internal sealed record AdventureOutcome(string Kind, int Difficulty, string Key, int Weight, int Least, int Most)
{
    public int Amount(float chance) => Least + (int)(chance * (Most - Least + 1));
}

internal static class AdventureTable
{
    private static readonly Table.Row[] Rows = [.. Table.Read("adventures.tsv").Rows];

    private static readonly Dictionary<int, Wording> Places =
        Rows.Where(row => row.Text("kind") == "place").ToDictionary(row => row.Int("ground"), row => row.Wording());

    private static readonly AdventureOutcome[] Outcomes = [.. Rows.Where(row => row.Text("kind") != "place").Select(row =>
        new AdventureOutcome(row.Text("kind"), row.Int("difficulty"), row.Text("key"), row.Int("weight"), row.Int("min"), row.Int("max")))];

    /// <summary>What a meadow can hide. An empty one calls no hero.</summary>
    private static readonly int[] OnMeadows = [2, 4, 5, 6, 10, 11];

    /// <summary>All places, as they stand in the middle of a sentence.</summary>
    public static IEnumerable<Wording> AllPlaces => Places.Values;

    public static Wording PlaceAt(Cell cell) =>
        Places.GetValueOrDefault(cell.Ground == Land.Ground.Grassland ? OnMeadows[Chance.Hash(cell.Id, cell.X, cell.Y) % OnMeadows.Length] : (int)cell.Ground, Places[1]);

    /// <summary>A find, each time of another kind.</summary>
    public static AdventureOutcome Next(int difficulty, int number)
    {
        var finds = Outcomes.Where(outcome => outcome is { Kind: "reward", Key: not "nothing" } && outcome.Difficulty == difficulty).ToList();
        return finds[number % finds.Count];
    }

    /// <summary>What becomes of a reward, the experience or the health.</summary>
    public static AdventureOutcome Draw(string kind, int difficulty, int seed)
    {
        var possible = Outcomes.Where(outcome => outcome.Kind == kind && outcome.Difficulty == difficulty).ToList();
        var ticket = Chance.Of(seed, kind.Length, difficulty) * possible.Sum(outcome => outcome.Weight);
        foreach (var outcome in possible)
        {
            ticket -= outcome.Weight;
            if (ticket < 0)
                return outcome;
        }
        return possible[^1];
    }
}
