using SkiaSharp;

namespace Velmora.Screens.Map;

/// <summary>The sea of a part of the map in one piece. Cell by cell its coasts would be stairs, which one sees from afar.</summary>
internal static class SeaFromAfar
{
    /// <summary>So many cells round the part change how its coast runs.</summary>
    public const int Reach = 6;

    private const int Smoothings = 4;
    private const int ShadeCells = 21;

    private static readonly SKColor Water = new(0xFF3D97C0);
    private static readonly SKColor Shallow = new(0x808CC4C8);
    private static readonly SKColor Sand = new(0xFFE6DDB0);

    /// <param name="cells">The part, in cells of the block.</param>
    /// <param name="corner">Where cell 0|0 begins.</param>
    /// <param name="origin">The place in the world of cell 0|0, so that light and dark go on from block to block.</param>
    public static void Draw(SKCanvas canvas, SKRectI cells, SKPoint corner, float zoom, SKPointI origin, Func<int, int, bool> isSea)
    {
        cells.Inflate(Reach, Reach);
        using var shape = Shape(Coasts(cells, isSea), corner, zoom);
        if (shape.IsEmpty)
            return;
        using var paint = new SKPaint { IsAntialias = true, Color = Sand, Style = SKPaintStyle.Stroke, StrokeWidth = zoom * 0.5f };
        canvas.DrawPath(shape, paint);
        (paint.Style, paint.Color) = (SKPaintStyle.Fill, Water);
        canvas.DrawPath(shape, paint);
        canvas.Save();
        canvas.ClipPath(shape, antialias: true);
        if (Picture.Find("map-shade") is { } shade)
        {
            for (var y = Below(cells.Top + origin.Y) - origin.Y; y < cells.Bottom; y += ShadeCells)
            {
                for (var x = Below(cells.Left + origin.X) - origin.X; x < cells.Right; x += ShadeCells)
                    shade.Draw(canvas, SKRect.Create(corner.X + x * zoom, corner.Y + y * zoom, ShadeCells * zoom, ShadeCells * zoom), SKColors.White);
            }
        }

        (paint.Style, paint.Color, paint.StrokeWidth) = (SKPaintStyle.Stroke, Shallow, zoom * 1.1f);
        canvas.DrawPath(shape, paint);
        canvas.Restore();
    }

    private static int Below(int place) => (int)MathF.Floor(place / (float)ShadeCells) * ShadeCells;

    /// <summary>The sides where sea and land meet, put together to closed lines with the sea at their right.</summary>
    private static List<List<SKPoint>> Coasts(SKRectI cells, Func<int, int, bool> isSea)
    {
        var sea = new HashSet<(int X, int Y)>();
        for (var y = cells.Top; y < cells.Bottom; y++)
        {
            for (var x = cells.Left; x < cells.Right; x++)
            {
                if (isSea(x, y))
                    sea.Add((x, y));
            }
        }

        var sides = new Dictionary<(int X, int Y, int Way), (int X, int Y)>();
        foreach (var (x, y) in sea)
        {
            if (!sea.Contains((x, y - 1)))
                sides[(x, y, 0)] = (x + 1, y);
            if (!sea.Contains((x + 1, y)))
                sides[(x + 1, y, 1)] = (x + 1, y + 1);
            if (!sea.Contains((x, y + 1)))
                sides[(x + 1, y + 1, 2)] = (x, y + 1);
            if (!sea.Contains((x - 1, y)))
                sides[(x, y + 1, 3)] = (x, y);
        }

        var coasts = new List<List<SKPoint>>();
        while (sides.Count > 0)
        {
            var coast = new List<SKPoint>();
            var (x, y, way) = sides.Keys.First();
            while (sides.Remove((x, y, way), out var end))
            {
                coast.Add(new((x + end.X) / 2f, (y + end.Y) / 2f));
                (x, y) = end;
                // Where two seas touch at a corner only, they stay apart.
                way = Array.Find([(way + 1) % 4, way, (way + 3) % 4], next => sides.ContainsKey((end.X, end.Y, next)));
            }

            coasts.Add(coast);
        }

        return coasts;
    }

    private static SKPath Shape(List<List<SKPoint>> coasts, SKPoint corner, float zoom)
    {
        using var shape = new SKPathBuilder();
        foreach (var coast in coasts)
        {
            var (line, count) = (coast.ToArray(), coast.Count);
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
