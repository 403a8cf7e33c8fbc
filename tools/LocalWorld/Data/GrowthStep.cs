namespace Velmora.LocalWorld.Data;

/// <summary>
/// How far a village has come with one building. Villages have a strength from 0 to 10, about the level of
/// their fields; a building appears at some strength and gains levels with each further point.
/// </summary>
internal sealed record GrowthStep(int Type, int Slot, double From, double Levels)
{
    public static IReadOnlyList<GrowthStep> All { get; } =
    [
        .. Table.Read("growth.tsv").Rows.Select(row =>
            new GrowthStep(row.Int("type"), row.Int("slot"), row.Number("from"), row.Number("levels"))),
    ];

    public int LevelAt(double strength) => strength < From ? 0 : 1 + (int)((strength - From) * Levels);
}
