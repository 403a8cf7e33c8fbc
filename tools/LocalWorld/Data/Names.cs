/*
 * Serves the names in names.tsv, whose rows are told apart by their "kind" column. The table is
 * read once into Rows, and the lists are filtered from it when the class is first used. Only
 * FreshVillage has logic of its own: it picks a village name that its caller doesn't report as
 * taken.
 */
using System.Globalization;

namespace Velmora.LocalWorld.Data;

/// <summary>The names that this world gives to its places and people.</summary>
internal static class Names
{
    /// <summary>
    /// Must stay above the properties that are filled from it, because static initializers run in
    /// the order of the text.
    /// </summary>
    private static readonly Table.Row[] Rows = [.. Table.Read("names.tsv").Rows];

    public static IReadOnlyList<string> Worlds { get; } = Of("world");
    public static IReadOnlyList<Wording> Regions { get; } = [.. Rows.Where(row => row.Text("kind") == "region").Select(row => row.Wording("name"))];
    public static IReadOnlyList<string> Players { get; } = Of("player");

    public static IReadOnlyList<(string Name, string Tag)> Alliances { get; } =
        [.. Rows.Where(row => row.Text("kind") == "alliance").Select(row => (row.Text("name"), row.Text("tag")))];

    /// <summary>Village names that suit every tribe (0), or one of them.</summary>
    public static ILookup<int, string> Villages { get; } =
        Rows.Where(row => row.Text("kind") == "village").ToLookup(row => row.Int("number"), row => row.Text("name"));

    /// <summary>A name that no village has yet. Half of the people keep to those of their tribe.</summary>
    public static string FreshVillage(int tribe, int player, Predicate<string> isTaken)
    {
        // Even player numbers try their tribe's names first, odd ones the common names. The other
        // group follows as a reserve; repeated names do no harm, as the first free one wins.
        var fitting = Villages[player % 2 == 0 ? tribe : 0].Concat(Villages[0]).Concat(Villages[tribe]).ToList();
        for (var round = 1; ; round++)
        {
            // Once all names are taken, the next round tries them with " 2", then " 3".
            if (fitting.Find(name => !isTaken(Numbered(name, round))) is { } fresh)
                return Numbered(fresh, round);
        }

        static string Numbered(string name, int round) => round == 1 ? name : string.Create(CultureInfo.InvariantCulture, $"{name} {round}");
    }

    public static IEnumerable<Wording> Oases => Rows.Where(static row => row.Text("kind") == "oasis").Select(static row => row.Wording("name"));

    /// <summary>
    /// Throws if no oasis row has this number.
    /// </summary>
    public static string Oasis(int resource) =>
        Rows.First(row => row.Text("kind") == "oasis" && row.Int("number") == resource).Text("name");

    public static Wording Tribe(int tribe) => Rows.First(row => row.Text("kind") == "tribe" && row.Int("number") == tribe).Wording("name");

    private static string[] Of(string kind) => [.. Rows.Where(row => row.Text("kind") == kind).Select(row => row.Text("name"))];
}
