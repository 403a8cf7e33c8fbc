namespace Velmora.LocalWorld.Data;

/// <summary>The names that this world gives to its places and people.</summary>
internal static class Names
{
    private static readonly Table.Row[] Rows = [.. Table.Read("names.tsv").Rows];

    public static IReadOnlyList<string> Worlds { get; } = Of("world");
    public static IReadOnlyList<string> Regions { get; } = Of("region");
    public static IReadOnlyList<string> Players { get; } = Of("player");

    public static IReadOnlyList<(string Name, string Tag)> Alliances { get; } =
        [.. Rows.Where(row => row.Text("kind") == "alliance").Select(row => (row.Text("name"), row.Text("tag")))];

    /// <summary>Village names that suit every tribe (0), or one of them.</summary>
    public static ILookup<int, string> Villages { get; } =
        Rows.Where(row => row.Text("kind") == "village").ToLookup(row => row.Int("number"), row => row.Text("name"));

    public static string Oasis(int resource) =>
        Rows.First(row => row.Text("kind") == "oasis" && row.Int("number") == resource).Text("name");

    private static string[] Of(string kind) => [.. Rows.Where(row => row.Text("kind") == kind).Select(row => row.Text("name"))];
}
