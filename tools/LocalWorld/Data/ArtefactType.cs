namespace Velmora.LocalWorld.Data;

/// <summary>A kind of artefact in one size.</summary>
/// <param name="Kind">The number that clients know its power by.</param>
/// <param name="Treasury">The level of treasury that it needs.</param>
internal sealed record ArtefactType(int Kind, Wording Name, Wording Effect, string Size, bool IsForAccount, int Treasury, double Strength, int Count)
{
    public static IReadOnlyList<ArtefactType> All { get; } = [.. Table.Read("artefacts.tsv").Rows.Select(row => new ArtefactType(
        row.Int("type"), row.Wording(), row.Wording("text_en", "text_de"), row.Text("size"), row.Text("scope") == "ACCOUNT", row.Int("treasury_level"), row.Number("strength"), row.Int("count")))];

    public bool IsUnique => Size == "unique";
}
