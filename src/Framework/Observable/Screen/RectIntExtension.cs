namespace RADadedudev;

/// <summary>A rectangle of whole places; the greatest ones are outside.</summary>
public readonly record struct RectInt(int xMin, int yMin, int width, int height)
{
    public int xMax => xMin + width;

    public int yMax => yMin + height;

    public bool Contains(int x, int y) => x >= xMin && x < xMax && y >= yMin && y < yMax;
}

public static class RectIntExtension
{
    /// <summary>The places of the first rectangle that are not in the second, column by column.</summary>
    public static IEnumerable<(int X, int Y)> RelativeComplement(RectInt all, RectInt without)
    {
        for (var x = Math.Min(all.xMin, without.xMin); x <= Math.Max(all.xMax, without.xMax); x++)
        {
            for (var y = Math.Min(all.yMin, without.yMin); y <= Math.Max(all.yMax, without.yMax); y++)
            {
                if (all.Contains(x, y) && !without.Contains(x, y))
                    yield return (x, y);
            }
        }
    }
}
