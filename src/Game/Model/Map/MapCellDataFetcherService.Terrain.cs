using DODezade.Generated.GraphQL;

namespace DODezade.Map.Services;

// The world's map file: 8 bytes a cell, row by row from the north-west corner, without a header.
public sealed partial class MapCellDataFetcherService
{
    private const int bytesPerCell = 8;
    private const string NoMap = "Byte stream is not a map.";
    private const string Directions = "nwse";

    /// <summary>By the four bits of a record: north is the highest.</summary>
    private static readonly string[] DirectionTexts =
        [.. Enumerable.Range(0, 16).Select(static bits => string.Concat(Directions.Where((_, i) => (bits & (8 >> i)) != 0)))];

    /// <summary>The pictures that spread over several cells, by their number in the file; 0 is none.</summary>
    private static readonly (string Name, int Height, int Width)[] Shapes =
    [
        ("", 0, 0),
        ("lake0", 1, 1), ("lake1", 2, 2), ("lake2", 3, 4), ("lake3", 4, 4), ("lake4", 3, 3), ("lake5", 4, 5), ("lake6", 1, 2), ("lake7", 4, 4),
        ("hill0", 2, 3), ("hill1", 2, 4), ("hill2", 2, 4), ("hill3", 4, 4), ("hill4", 3, 4), ("hill5", 2, 5), ("hill6", 4, 3),
        ("vulcano0", 4, 5),
        ("clay0", 1, 1), ("clay1", 1, 2), ("clay2", 2, 1), ("clay3", 3, 2), ("clay4", 2, 2), ("clay5", 2, 2), ("clay6", 3, 2), ("clay7", 2, 2),
    ];

    private byte[] staticMapBytes = [];

    /// <summary>By the number of their record; cells are decoded when they are first looked up.</summary>
    private MapCell?[] staticCells = [];
    private MapShape[] staticShapes = [];
    private MapConfiguration? mapConfiguration;

    public event Action? MapInstalled;

    private int Width => mapConfiguration?.width ?? 0;

    private int Height => mapConfiguration?.height ?? 0;

    /// <summary>Takes the bytes as the world's map; what was decoded before is forgotten.</summary>
    public void DecodeStaticMapData(byte[] bytes)
    {
        SanityCheckUtil.CheckForCondition<FormatException>(bytes.Length % bytesPerCell == 0, NoMap);
        staticMapBytes = bytes;
        staticCells = new MapCell[bytes.Length / bytesPerCell];
        // A copy: the rules may change before a new map is there.
        mapConfiguration = BootstrapData.GetNoFetch().mapConfiguration is { } size ? new() { width = size.width, height = size.height } : null;
        staticShapes = MakeShapes();
        MapInstalled?.Invoke();
    }

    /// <param name="sanitize">Coordinates beyond the world's edge come in again on the other side.</param>
    public MapCell? GetStaticCellOnCoords(int x, int y, bool sanitize)
    {
        if (sanitize && Width > 0 && Height > 0)
            (x, y) = (Velmora.Rules.WorldMap.Wrap(x, Width), Velmora.Rules.WorldMap.Wrap(y, Height));
        var index = GetIndexForPosition(x, y);
        if (index < 0 || index >= staticMapBytes.Length)
            return null;
        return staticCells[index / bytesPerCell] ?? DecodeCellAtIndex(index);
    }

    /// <summary>Where the record of a cell begins.</summary>
    public int GetIndexForPosition(int x, int y) => (((Height / 2) - y) * Width + x + (Width / 2)) * bytesPerCell;

    public (int X, int Y) GetPositionForIndex(int index)
    {
        var record = index / bytesPerCell;
        return ((record % Width) - (Width / 2), (Height / 2) - (record / Width));
    }

    public MapCell DecodeCellAtIndex(int index)
    {
        var record = staticMapBytes.AsSpan(index, bytesPerCell);
        var kind = record[0] == 0 ? MapCell.Type.Valley : (record[0] & 3) == 1 ? MapCell.Type.Wilderness : MapCell.Type.FreeOasis;
        var (x, y) = GetPositionForIndex(index);
        var cell = new MapCell
        {
            type = (int)kind,
            typeEnum = kind,
            x = x,
            y = y,
            groundType = record[1],
            groundTypeEnum = (MapCell.GroundType)record[1],
            landDistribution = record[3],
            regionId = record[2] == 0 ? null : record[2],
            id = MapIdUtility.CoordinatesToId((x, y), mapConfiguration),
            sameGroundTypeInDirections = DirectionTexts[record[6] & 15],
            sameRegionDirections = DirectionTexts[record[6] >> 4],
            neighborRegionInfo = record[6] >> 4,
        };
        if (record[4] != 0)
        {
            SanityCheckUtil.CheckForCondition<FormatException>(IsReadable(record), NoMap);
            cell.shapes = [staticShapes[record[4]]];
            if (record[5] != 0)
                cell.shapes.Add(staticShapes[record[5]]);
        }

        return staticCells[index / bytesPerCell] = cell;
    }

    /// <summary>The cell as it was before anybody settled there: valley, oasis or wilderness.</summary>
    public MapCell.Type GetStaticType(MapCell cell)
    {
        var kind = staticMapBytes[GetIndexForPosition(cell.x, cell.y)];
        return kind == 0 ? MapCell.Type.Valley : (kind & 3) == 1 ? MapCell.Type.Wilderness : MapCell.Type.FreeOasis;
    }

    private static bool IsReadable(ReadOnlySpan<byte> record) => record[4] == 0 || (record[4] < Shapes.Length && record[5] < Shapes.Length);

    private static MapShape[] MakeShapes() =>
        [.. Shapes.Select(static (shape, id) => new MapShape { id = id, name = shape.Name, height = shape.Height, width = shape.Width })];
}
