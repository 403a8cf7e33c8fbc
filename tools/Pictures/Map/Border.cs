namespace Velmora.Pictures;

/// <summary>
/// The border of a land that goes on in some directions, told as letters of "nwse". All borders meet at the corners of the cells,
/// so any two neighbours fit together.
/// </summary>
internal static class Border
{
    public const float Overlap = 0.02f;

    /// <summary>How far a place lies inside the land; below 0 outside of it.</summary>
    /// <param name="round">How round it turns where two borders meet.</param>
    public static float Distance(float x, float y, string directions, float round = 0.26f)
    {
        const float open = 9;
        var across = MathF.Min(directions.Contains('w') ? open : x - Wave(y), directions.Contains('e') ? open : 1 - x + Wave(y));
        var down = MathF.Min(directions.Contains('n') ? open : y - Wave(x), directions.Contains('s') ? open : 1 - y + Wave(x));
        if (across >= round || down >= round)
            return MathF.Min(across, down);
        return round - new Vector2(round - across, round - down).Length();
    }

    /// <summary>
    /// Beyond a side where the land goes on, the neighbour draws. A little is drawn twice, or a seam would show. The height stays
    /// what it is, so that no edge appears where the picture ends.
    /// </summary>
    public static (Vector3 Color, float Alpha, float Height) Cut(float x, float y, string directions, (Vector3 Color, float Alpha, float Height) land, float overlap = Overlap)
    {
        var isNeighbours = (x < -overlap && directions.Contains('w')) || (x > 1 + overlap && directions.Contains('e'))
            || (y < -overlap && directions.Contains('n')) || (y > 1 + overlap && directions.Contains('s'));
        return isNeighbours ? land with { Alpha = 0 } : land;
    }

    private static float Wave(float t) => 0.045f * Sin(t * MathF.Tau) + 0.022f * Sin(t * 2 * MathF.Tau) + 0.010f * Sin(t * 5 * MathF.Tau);
}
