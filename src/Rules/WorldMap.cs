namespace Velmora.Rules;

/// <summary>
/// The geometry of the world. Both axes run from -r to r with an odd number of cells and meet at their ends;
/// cell ids count from 1 in the north-west corner, along each row, down to the south-east.
/// </summary>
public static class WorldMap
{
    /// <summary>The id of a cell; coordinates outside the world come in again on the other side.</summary>
    public static int CellId(int x, int y, int width, int height)
    {
        var column = Remainder(x + width / 2, width);
        var row = height / 2 * 2 - Remainder(y + height / 2, height);
        return column + row * (width / 2 * 2 + 1) + 1;
    }

    public static (int X, int Y) Cell(int id, int width, int height)
    {
        var index = Remainder(id - 1, width * height);
        return (index % width - width / 2, height / 2 - index / width);
    }

    /// <summary>A coordinate along an axis of <paramref name="size"/> cells, brought back into the world.</summary>
    public static float Wrap(float coordinate, int size)
    {
        var half = (size - 1) * 0.5f;
        var shifted = coordinate + half;
        while (shifted < 0)
            shifted += size;

        return shifted % size - half;
    }

    public static int Wrap(int coordinate, int size) => (int)MathF.Round(Wrap((float)coordinate, size));

    /// <summary>Cells between two places, to five decimals; across the world's edge where troops may travel there.</summary>
    public static float Distance((int X, int Y) from, (int X, int Y) to, int width, int height, bool overTheEdge)
    {
        float across = Along(from.X, to.X, width, overTheEdge);
        float up = Along(from.Y, to.Y, height, overTheEdge);
        return (float)Math.Round(MathF.Sqrt(across * across + up * up), 5);
    }

    private static int Along(int from, int to, int size, bool overTheEdge)
    {
        if (overTheEdge && Math.Abs(from - to) > size / 2)
        {
            from += from < 0 ? size : 0;
            to += to < 0 ? size : 0;
        }
        return from - to;
    }

    private static int Remainder(int value, int size) => (value % size + size) % size;
}
