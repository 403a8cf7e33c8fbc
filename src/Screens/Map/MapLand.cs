using DODezade.Map;
using DODezade.Utilities;
using SkiaSharp;

namespace Velmora.Screens.Map;

/// <summary>
/// The cells of a block as one picture. Mountains, woods and villages reach over into their neighbours, so a block also draws
/// what stands around it.
/// </summary>
public sealed class MapLand : BakedGraphic
{
    // As far as the largest shapes reach from their north-western cell, and high things to the north.
    private const int ReachWest = 5;
    private const int ReachNorth = 4;
    private const int ReachSouth = 2;
    private const int ReachEast = 1;
    private const int ShadeCells = 8;
    private const int ShadeCellsFromAfar = 13;

    /// <summary>Whatever is behind it takes the colour of the night.</summary>
    private const int LightsOrder = MapCellRenderer.ThingOrder + 1;

    /// <summary>Of the cells in the middle of a sea or desert that could have a ship or a palm, one in so many has it.</summary>
    private const int Rarity = 7;

    /// <summary>From here on thin lines part the cells.</summary>
    private const float LeastZoomForLines = 24;

    private const string PlainMeadow = "grassland2";

    private static readonly SKColor Meadow = new(0xFF7F9B45);

    /// <summary>In blue light alone, sand would be as grey as rock.</summary>
    private static readonly SKColor SandAtNight = new(0xFFFFD796);
    private static readonly HashSet<string> Missed = [];

    /// <summary>The names of seas and deserts with a ship or a palm, and those of the same without.</summary>
    private static readonly Dictionary<string, string> Plain = [];
    private static readonly List<CellSprite> Sprites = [];
    private static readonly List<Item> Items = [];

    /// <summary>Lower orders first; of one order from north to south; in a row as they were added, or a wood would hide the village in it.</summary>
    private static readonly Comparison<Item> BackToFront = static (left, right) =>
        left.Order != right.Order ? left.Order.CompareTo(right.Order)
        : left.Row != right.Row ? left.Row.CompareTo(right.Row)
        : left.Number.CompareTo(right.Number);

    private (int Width, int Height) cells;

    private readonly record struct Item(int Order, int Row, int Number, Picture Picture, SKRect Place, SKColor Light);

    /// <summary>What the map knows beside its cells.</summary>
    public MapKnowledge? Knowledge { get; set; }

    public override System.Numerics.Vector2 Extent => new(cells.Width, cells.Height);

    protected override SKColor Ground => Meadow;

    /// <summary>Its south-western cell, counted on over the world's edge.</summary>
    private (int X, int Y) First => ((int)MathF.Round(Node.WorldPosition.X - (cells.Width / 2f)), (int)MathF.Round(Node.WorldPosition.Y - (cells.Height / 2f)));

    public void Show(int width, int height)
    {
        cells = (width, height);
        BakeAgain();
    }

    /// <summary>Dusk and dawn tint what is there. When it is night, the lights go on one after another.</summary>
    public void ShowLight() => Shine(Knowledge!.Light, isDrawn: Knowledge.IsNight);

    public void ShowAgain() => BakeAgain();

    protected override bool Bake(SKCanvas canvas, SKRect area, SKPoint corner, float zoom)
    {
        var (firstX, firstY) = First;
        var north = firstY + cells.Height - 1;
        var shown = new SKRect(corner.X + (area.Left * zoom), corner.Y + (area.Top * zoom), corner.X + (area.Right * zoom), corner.Y + (area.Bottom * zoom));
        var terrain = StageServiceProvider.Get<IMapCellDataFetcherService>();
        // Until the pictures are there.
        canvas.Clear(Meadow);
        Items.Clear();
        for (var row = (int)area.Top - ReachNorth; row < area.Bottom + ReachSouth; row++)
        {
            for (var column = (int)area.Left - ReachWest; column < area.Right + ReachEast; column++)
            {
                if (Find(terrain, firstX + column, north - row) is not { } cell)
                    continue;
                // Only mountains, lakes and the like reach over more than a cell.
                if (cell.shapes is null && (row < area.Top - 2 || column < area.Left - 1))
                    continue;
                Sprites.Clear();
                MapCellRenderer.Draw(cell, Knowledge!.PlayerData.GetValueOrDefault(cell.id), Knowledge.Adventures, Knowledge.IsZoomedOut, Sprites);
                AddShores(terrain, cell, firstX + column, north - row);
                var middle = new SKPoint(corner.X + ((column + 0.5f) * zoom), corner.Y + ((row + 0.5f) * zoom));
                foreach (var sprite in Sprites)
                    Add(sprite, cell, middle, row, zoom, shown);
            }
        }

        AddShade(ShadeCells, firstX, north, corner, zoom, shown);
        // From afar the meadow is nothing but light and dark, out of step with the cells.
        if (Knowledge!.IsZoomedOut)
            AddShade(ShadeCellsFromAfar, firstX, north, corner, zoom, shown);
        Items.Sort(BackToFront);
        var ground = Items.FindIndex(static item => item.Order >= MapCellRenderer.ThingOrder);
        if (!Draw(canvas, 0, ground < 0 ? Items.Count : ground))
            return false;
        if (Knowledge!.IsZoomedOut)
        {
            LandFromAfar.Draw(canvas, SKRectI.Ceiling(area), corner, zoom, new(firstX, -north), Knowledge.IsNight, (column, row) => Find(terrain, firstX + column, north - row));
        }

        if (zoom >= LeastZoomForLines)
            DrawLines(canvas, corner, zoom, shown);
        var lights = Items.FindIndex(static item => item.Order >= LightsOrder) is >= 0 and var first ? first : Items.Count;
        if (ground >= 0 && !Draw(canvas, ground, lights))
            return false;
        if (Knowledge.IsNight)
            canvas.DrawColor(Knowledge.Light, SKBlendMode.Multiply);
        return Draw(canvas, lights, Items.Count);
    }

    /// <summary>To whole pixels: where two pictures of light and dark overlapped, there would be a dark line.</summary>
    internal static SKRect PlaceOfShade(SKPoint corner, int column, int row, int cells, float zoom)
    {
        return new(Whole(corner.X + (column * zoom)), Whole(corner.Y + (row * zoom)), Whole(corner.X + ((column + cells) * zoom)), Whole(corner.Y + ((row + cells) * zoom)));

        static float Whole(float place) => MathF.Round(place * Screen.Scale) / Screen.Scale;
    }

    private static bool Draw(SKCanvas canvas, int from, int to)
    {
        for (var i = from; i < to; i++)
        {
            Items[i].Picture.Draw(canvas, Items[i].Place, Items[i].Light);
            if (!MayGoOn())
                return false;
        }

        return true;
    }

    private static void DrawLines(SKCanvas canvas, SKPoint corner, float zoom, SKRect shown)
    {
        using var paint = new SKPaint { Color = new(0x1C1A2A10), StrokeWidth = 1.2f, IsAntialias = true };
        for (var x = corner.X; x <= shown.Right + 1; x += zoom)
            canvas.DrawLine(x, shown.Top, x, shown.Bottom, paint);
        for (var y = corner.Y; y <= shown.Bottom + 1; y += zoom)
            canvas.DrawLine(shown.Left, y, shown.Right, y, paint);
    }

    private static MapCell? Find(IMapCellDataFetcherService terrain, int x, int y)
    {
        try
        {
            return terrain.GetStaticCellOnCoords(x, y, sanitize: true);
        }
        catch (FormatException exception)
        {
            // One unreadable cell must not take the others with it.
            if (Missed.Add($"{x}|{y}"))
                LogsHelper.LogWarning($"Map cell {x}|{y}: {exception.Message}", nameof(MapLand));
            return null;
        }
    }

    /// <summary>Where only the cell across the corner is land, its tip shows between two cells of sea.</summary>
    private static void AddShores(IMapCellDataFetcherService terrain, MapCell cell, int x, int y)
    {
        if (cell.groundTypeEnum != MapCell.GroundType.Sea)
            return;
        foreach (var (east, south) in (ReadOnlySpan<(int, int)>)[(0, 0), (1, 0), (0, 1), (1, 1)])
        {
            var sides = cell.sameGroundTypeInDirections;
            if (sides.Contains(east == 1 ? 'e' : 'w') && sides.Contains(south == 1 ? 's' : 'n')
                && Find(terrain, x + (2 * east) - 1, y + 1 - (2 * south)) is { groundTypeEnum: not MapCell.GroundType.Sea })
                Sprites.Add(new($"sea-corner-{east}{south}", default, 1, MapCellRenderer.DetailOrder + 1));
        }
    }

    private void Add(CellSprite sprite, MapCell cell, SKPoint middle, int row, float zoom, SKRect shown)
    {
        var (name, order) = (sprite.Name, sprite.Order);
        if (Knowledge!.IsZoomedOut && order <= MapCellRenderer.DetailOrder)
            return;
        if (order == MapCellRenderer.GroundOrder && name.StartsWith("dark", StringComparison.Ordinal))
        {
            // Burnt land frays out over grass.
            Add(sprite with { Name = "grassland0" }, cell, middle, row, zoom, shown);
            order = MapCellRenderer.DetailOrder;
        }
        else if (order == MapCellRenderer.GroundOrder && IsChosen(cell, 2))
            name = PlainMeadow;
        else if (order == MapCellRenderer.GroundOrder || name.StartsWith("wald-", StringComparison.Ordinal))
            name = MapCellRenderer.RandomDeterministicSuffix(cell.x, cell.y, 3) is > 0 and var variant ? MapCellRenderer.WithVariant(name, variant) : name;

        if (order == MapCellRenderer.DetailOrder && name.Contains("-nwse-", StringComparison.Ordinal) && !IsChosen(cell, Rarity))
            name = Plain.TryGetValue(name, out var plain) ? plain : Plain[name] = $"{name[..^1]}0";

        if (Picture.Find(name) is not { } picture)
        {
            if (Missed.Add(name))
                LogsHelper.DebugLog($"Sprite not found: {name}", nameof(MapCellRenderer));
            return;
        }

        var (width, height) = (picture.Size.Width * sprite.Scale * zoom, picture.Size.Height * sprite.Scale * zoom);
        var place = SKRect.Create(
            middle.X + (sprite.Place.X * zoom) - (picture.Pivot.X * width), middle.Y - (sprite.Place.Y * zoom) - ((1 - picture.Pivot.Y) * height), width, height);
        // Rounded to whole pixels it may reach into the part.
        if (place.IntersectsWith(SKRect.Inflate(shown, 1, 1)))
        {
            var isSand = Knowledge.IsNight && order < MapCellRenderer.ThingOrder && name.StartsWith("desert", StringComparison.Ordinal);
            Items.Add(new(order, row, Items.Count, picture, place, isSand ? SandAtNight : SKColors.White));
            if (Knowledge.IsNight && order == MapCellRenderer.ThingOrder && Picture.Find(MapCellRenderer.LightsOf(name)) is { } lights)
                Items.Add(new(LightsOrder, row, Items.Count, lights, place, SKColors.White));
        }
    }

    private static bool IsChosen(MapCell cell, int rarity) => MapCellRenderer.RandomDeterministicSuffix(cell.y + 7, cell.x, rarity) == 0;

    /// <summary>Broad light and dark, so that nobody sees how the land repeats.</summary>
    private static void AddShade(int size, int firstX, int north, SKPoint corner, float zoom, SKRect shown)
    {
        if (Picture.Find("map-shade") is not { } shade)
            return;
        var (left, top) = (Floor((shown.Left - corner.X) / zoom + firstX), Floor((shown.Top - corner.Y) / zoom - north));
        for (var y = top; corner.Y + ((y + north) * zoom) < shown.Bottom; y += size)
        {
            for (var x = left; corner.X + ((x - firstX) * zoom) < shown.Right; x += size)
            {
                Items.Add(new(MapCellRenderer.GroundOrder, int.MaxValue, Items.Count, shade, PlaceOfShade(corner, x - firstX, y + north, size, zoom), SKColors.White));
            }
        }

        int Floor(float place) => (int)MathF.Floor(place / size) * size;
    }
}
