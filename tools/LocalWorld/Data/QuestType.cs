namespace Velmora.LocalWorld.Data;

/// <summary>Something that can be done several times a day for points.</summary>
internal sealed record QuestType(string Id, Wording Description, string Difficulty, int Times, int Points, int Amount)
{
    private static readonly Table.Row[] Rows = [.. Table.Read("quests.tsv").Rows];

    public static IReadOnlyList<QuestType> All { get; } = [.. Rows.Where(row => row.Text("kind") == "quest").Select(row => new QuestType(
        row.Text("id"), row.Wording("text_en", "text_de"), row.Text("difficulty"), row.Int("times"), row.Int("points"), row.Int("amount")))];

    /// <summary>What the points of a day lead up to.</summary>
    public static IReadOnlyList<QuestPrize> Prizes { get; } =
        [.. Rows.Where(row => row.Text("kind") == "reward")
            .Select(row => new QuestPrize(row.Text("id"), row.Wording(), row.Int("points"), Read(row.Text("reward"))))];

    private static Dictionary<string, int> Read(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries)
        .Select(part => part.Split(':')).ToDictionary(part => part[0], part => int.Parse(part[1], System.Globalization.CultureInfo.InvariantCulture));
}

/// <param name="Rewards">Amounts by their kinds; of an item its number.</param>
internal sealed record QuestPrize(string Id, Wording Name, int Points, IReadOnlyDictionary<string, int> Rewards);
