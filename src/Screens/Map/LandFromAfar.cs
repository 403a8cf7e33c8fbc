using DODezade.Map;
using SkiaSharp;

namespace Velmora.Screens.Map;

/// <summary>Burnt land, desert and sea of a part of the map, each in one piece. Cell by cell their edges would be stairs, which one sees from afar.</summary>
internal static class LandFromAfar
{
    /// <summary>So many cells round the part change how an edge runs.</summary>
    public const int Reach = 6;

    private const int Smoothings = 4;
    private const int ShadeCells = 21;

    /// <summary>What lies on top of the others comes last.</summary>
    private static readonly Look[] Looks =
    [
        new(static cell => MapCellRenderer.IsCellDeathZone(cell.x, cell.y), Fill: new(0xFF5A4D45), Within: new(0x70756548), Around: new(0x805F5A3C)),
        new(static cell => cell.groundTypeEnum is MapCell.GroundType.Desert or MapCell.GroundType.DesertWild, Fill: new(0xFFE9D594), Within: new(0x80DCCB86), Around: new(0x90B5B568))
        {
            AtNight = new(0xFFE9B457),
        },
        new(static cell => cell.groundTypeEnum == MapCell.GroundType.Sea, Fill: new(0xFF3D97C0), Within: new(0x808CC4C8), Around: new(0xFFE6DDB0)),
    ];

    /// <param name="Within">Along its edge, inside.</param>
    /// <param name="Around">Along its edge, outside.</param>
    private sealed record Look(Func<MapCell, bool> Has, SKColor Fill, SKColor Within, SKColor Around)
    {
        /// <summary>In place of its colour where moonlight would take that away; it falls on this, too.</summary>
        public SKColor? AtNight { get; init; }
    }

    /// <param name="cells">The part, in cells of the block.</param>
    /// <param name="corner">Where cell 0|0 begins.</param>
    /// <param name="origin">The place in the world of cell 0|0, so that light and dark go on from block to block.</param>
    public static void Draw(SKCanvas canvas, SKRectI cells, SKPoint corner, float zoom, SKPointI origin, bool isNight, Func<int, int, MapCell?> find)
    {
        cells.Inflate(Reach, Reach);
        var places = Looks.Select(static _ => new HashSet<(int X, int Y)>()).ToArray();
        for (var y = cells.Top; y < cells.Bottom; y++)
        {
            for (var x = cells.Left; x < cells.Right; x++)
            {
                if (find(x, y) is { } cell && Array.FindLastIndex(Looks, look => look.Has(cell)) is >= 0 and var kind)
                    places[kind].Add((x, y));
            }
        }

        for (var i = 0; i < Looks.Length; i++)
        {
            if (places[i].Count > 0)
                Draw(canvas, cells, corner, zoom, origin, places[i], isNight && Looks[i].AtNight is { } night ? Looks[i] with { Fill = night, Within = night.WithAlpha(0x80) } : Looks[i]);
        }
    }

    private static void Draw(SKCanvas canvas, SKRectI cells, SKPoint corner, float zoom, SKPointI origin, HashSet<(int X, int Y)> places, Look look)
    {
        using var shape = Shape(Edges(places), corner, zoom);
        using var paint = new SKPaint { IsAntialias = true, Color = look.Around, Style = SKPaintStyle.Stroke, StrokeWidth = zoom * 0.5f };
        canvas.DrawPath(shape, paint);
        (paint.Style, paint.Color) = (SKPaintStyle.Fill, look.Fill);
        canvas.DrawPath(shape, paint);
        canvas.Save();
        canvas.ClipPath(shape, antialias: true);
        if (Picture.Find("map-shade") is { } shade)
        {
            for (var y = Below(cells.Top + origin.Y) - origin.Y; y < cells.Bottom; y += ShadeCells)
            {
                for (var x = Below(cells.Left + origin.X) - origin.X; x < cells.Right; x += ShadeCells)
                    shade.Draw(canvas, MapLand.PlaceOfShade(corner, x, y, ShadeCells, zoom), SKColors.White);
            }
        }

        (paint.Style, paint.Color, paint.StrokeWidth) = (SKPaintStyle.Stroke, look.Within, zoom * 1.1f);
        canvas.DrawPath(shape, paint);
        canvas.Restore();
    }

    private static int Below(int place) => (int)MathF.Floor(place / (float)ShadeCells) * ShadeCells;

    /// <summary>The sides where two kinds of land meet, put together to closed lines with the places at their right.</summary>
    private static List<List<SKPoint>> Edges(HashSet<(int X, int Y)> places)
    {
        var sides = new Dictionary<(int X, int Y, int Way), (int X, int Y)>();
        foreach (var (x, y) in places)
        {
            if (!places.Contains((x, y - 1)))
                sides[(x, y, 0)] = (x + 1, y);
            if (!places.Contains((x + 1, y)))
                sides[(x + 1, y, 1)] = (x + 1, y + 1);
            if (!places.Contains((x, y + 1)))
                sides[(x + 1, y + 1, 2)] = (x, y + 1);
            if (!places.Contains((x - 1, y)))
                sides[(x, y + 1, 3)] = (x, y);
        }

        var edges = new List<List<SKPoint>>();
        while (sides.Count > 0)
        {
            var edge = new List<SKPoint>();
            var (x, y, way) = sides.Keys.First();
            while (sides.Remove((x, y, way), out var end))
            {
                edge.Add(new((x + end.X) / 2f, (y + end.Y) / 2f));
                (x, y) = end;
                // Where two of them touch at a corner only, they stay apart.
                way = Array.Find([(way + 1) % 4, way, (way + 3) % 4], next => sides.ContainsKey((end.X, end.Y, next)));
            }

            edges.Add(edge);
        }

        return edges;
    }

    private static SKPath Shape(List<List<SKPoint>> edges, SKPoint corner, float zoom)
    {
        using var shape = new SKPathBuilder();
        foreach (var edge in edges)
        {
            var (line, count) = (edge.ToArray(), edge.Count);
            for (var i = 0; i < Smoothings; i++)
                line = [.. line.Select((point, place) => Mix(Mix(line[(place + count - 1) % count], line[(place + 1) % count]), point))];
            for (var i = 0; i < count; i++)
            {
                var point = new SKPoint(corner.X + line[i].X * zoom, corner.Y + line[i].Y * zoom);
                if (i == 0)
                    shape.MoveTo(point);
                else
                    shape.LineTo(point);
            }

            shape.Close();
        }

        return shape.Detach();
    }

    private static SKPoint Mix(SKPoint one, SKPoint other) => new((one.X + other.X) / 2, (one.Y + other.Y) / 2);
}
