namespace Velmora.LocalWorld.Land;

/// <summary>The ground of a world, which never changes. It is kept as the map file that clients download.</summary>
public sealed class Terrain
{
    private const int BytesPerCell = 8;
    private readonly byte[] oases;

    internal Terrain(int size, byte[] file, byte[] oases) => (Size, File, this.oases) = (size, file, oases);

    /// <summary>Cells along one side.</summary>
    public int Size { get; }

    /// <summary>Eight bytes a cell, row by row from the north-western corner.</summary>
    public byte[] File { get; }

    public int Radius => Size / 2;

    /// <summary>The dark land in the middle, where the old people live.</summary>
    public static int CoreRadius => 12;

    public Cell this[int x, int y]
    {
        get
        {
            x = WorldMap.Wrap(x, Size);
            y = WorldMap.Wrap(y, Size);
            var id = WorldMap.CellId(x, y, Size, Size);
            var record = File.AsSpan((id - 1) * BytesPerCell, BytesPerCell);
            return new Cell(
                id, x, y, (CellKind)record[0], (Ground)record[1], Region: record[2], Layout: record[3], Shape: record[4], OasisType: oases[id - 1]);
        }
    }

    public Cell ById(int id)
    {
        var (x, y) = WorldMap.Cell(id, Size, Size);
        return this[x, y];
    }

    public static bool IsCore(int x, int y) => x * x + y * y <= CoreRadius * CoreRadius;

    /// <summary>Whether ships can land here.</summary>
    public bool IsShore(int x, int y) =>
        this[x, y + 1].Ground == Ground.Sea || this[x, y - 1].Ground == Ground.Sea
        || this[x + 1, y].Ground == Ground.Sea || this[x - 1, y].Ground == Ground.Sea;
}
