namespace DODezade.Map;

/// <summary>The edge of a block in cells.</summary>
public enum MapBlockSize
{
    _1x1 = 1,
    _5x5 = 5,
    _10x10 = 10,
    _20x20 = 20,
    _30x30 = 30,
}

/// <summary>
/// One axis of the world, cut into blocks. Their numbers go on without end over the world's edge: each stands for one block of
/// the one world, in one of its copies. The last block of a world is narrower.
/// </summary>
public readonly record struct BlockAxis(int Cells, int BlockSize)
{
    public int Blocks => (Cells + BlockSize - 1) / BlockSize;

    /// <summary>Of the last block, which is narrower in most worlds.</summary>
    public int Overflow => ((Cells - 1) % BlockSize) + 1;

    public int Normalise(int block) => ((block % Blocks) + Blocks) % Blocks;

    /// <summary>In which copy of the world a block lies; 0 is the first one.</summary>
    public int Copy(int block) => FloorDivide(block, Blocks);

    public int RealSize(int block) => Normalise(block) == Blocks - 1 ? Overflow : BlockSize;

    public int FirstCell(int block) => (BlockSize * Normalise(block)) - (Cells / 2);

    /// <summary>Of its middle, on a line between cells: of one cell it is the near edge.</summary>
    public float Place(int block) => (Copy(block) * Cells) + FirstCell(block) + (RealSize(block) / 2);

    /// <summary>The block whose first cell lies nearest.</summary>
    public int Nearest(int cell)
    {
        var fromEdge = cell + (Cells / 2);
        // Each further copy of the world begins with a block of its own.
        var shifted = fromEdge + (FloorDivide(fromEdge, Cells) * (BlockSize - Overflow));
        return (int)MathF.Round(shifted / (float)BlockSize);
    }

    private static int FloorDivide(int value, int by) => (int)Math.Floor(value / (double)by);
}

/// <summary>A rectangle of blocks.</summary>
public readonly record struct BlockArea(int X, int Y, int Width, int Height)
{
    public bool Contains((int X, int Y) block) => block.X >= X && block.X < X + Width && block.Y >= Y && block.Y < Y + Height;

    public IEnumerable<(int X, int Y)> Blocks()
    {
        for (var x = X; x < X + Width; x++)
        {
            for (var y = Y; y < Y + Height; y++)
                yield return (x, y);
        }
    }
}
