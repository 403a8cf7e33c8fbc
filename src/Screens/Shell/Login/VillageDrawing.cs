/*
 * Paints a fixed village scene onto a Skia canvas. Paint lays down the meadow, the paths and the
 * palisade, then each entry of Things as a house or a tree. One SKPaint is passed through all the
 * helpers, so each of them sets its own colour and must leave the style at Fill for the next.
 * Positions are fixed numbers around a centre near x = 300; only the meadow follows the given
 * size, so fitting the scene to the canvas is up to the caller.
 */
using SkiaSharp;

namespace Velmora.Screens.Shell;

/// <summary>Thatched houses, trees and paths inside a palisade, drawn from the back to the front.</summary>
internal static class VillageDrawing
{
    private static readonly SKColor Outline = new(0xFF4A3421);
    private static readonly SKColor[] Leaves = [new(0xFF2F6B2C), new(0xFF438238), new(0xFF5E9C45)];

    /// <summary>Place and size of each thing; a negative size is a tree.</summary>
    private static readonly (float X, float Y, float Size)[] Things =
    [
        (210, 62, 0.8f), (395, 58, 0.85f), (300, 40, -0.8f), (130, 92, -0.9f), (480, 96, -1), (300, 104, 0.95f),
        (112, 150, 0.95f), (498, 158, 1), (212, 148, -0.9f), (400, 150, -0.85f), (56, 190, -1.1f), (556, 214, -1.15f),
        (205, 212, 1.1f), (408, 216, 1.15f), (98, 262, 1.05f), (310, 250, -0.8f), (522, 288, 1.1f),
        (300, 318, 1.2f), (180, 322, -1.1f), (430, 330, -1.2f), (66, 356, -1.3f), (176, 392, 1.2f), (446, 404, 1.25f), (566, 396, -1.3f), (300, 430, -1),
    ];

    public static void Paint(SKCanvas canvas, SKSize size)
    {
        using var paint = new SKPaint { IsAntialias = true, IsDither = true };
        using (var meadow = SKShader.CreateLinearGradient(new(0, 0), new(0, size.Height), [new(0xFF8DBB55), new(0xFF6F9B3C)], SKShaderTileMode.Clamp))
        {
            // While a shader is set it takes the place of the paint's colour, so it is removed
            // before anything else is drawn, and before it is disposed.
            paint.Shader = meadow;
            canvas.DrawRect(0, 0, size.Width, size.Height, paint);
            paint.Shader = null;
        }

        DrawPaths(canvas, paint);
        DrawPalisade(canvas, paint, from: 180, to: 360);
        // A larger Y is nearer to the viewer. Sorting by it lets near things cover far ones,
        // whatever their order in the table.
        foreach (var (x, y, scale) in Things.OrderBy(static thing => thing.Y))
        {
            // Save and Restore keep the shift and scale of one thing from adding up with those of
            // the next.
            canvas.Save();
            canvas.Translate(x, y);
            // The sign only picks the drawing; scaling by -0.8 itself would turn the tree upside
            // down.
            canvas.Scale(MathF.Abs(scale));
            if (scale > 0)
                DrawHouse(canvas, paint);
            else
                DrawTree(canvas, paint);
            canvas.Restore();
        }
    }

    private static void DrawPaths(SKCanvas canvas, SKPaint paint)
    {
        // One main way from the lower edge, with two branches that start on it at (300, 280).
        using var path = SKPath.ParseSvgPathData("M300 470C290 380 330 330 300 280S180 240 160 180M300 280C360 250 440 250 470 200M300 280C300 200 330 150 300 80");
        (paint.Style, paint.StrokeCap) = (SKPaintStyle.Stroke, SKStrokeCap.Round);
        (paint.Color, paint.StrokeWidth) = (new(0xFFB08E5C), 30);
        // The whole path is drawn 30 wide and then 22 wide on top, which leaves a darker rim of 4
        // on each side and none across the forks.
        canvas.DrawPath(path, paint);
        (paint.Color, paint.StrokeWidth) = (new(0xFFCBAA78), 22);
        canvas.DrawPath(path, paint);
        // Only the style is put back; the round cap stays on for the lines of the houses.
        paint.Style = SKPaintStyle.Fill;
    }

    private static void DrawPalisade(SKCanvas canvas, SKPaint paint, float from, float to)
    {
        // Y grows downwards, so 180 to 360 degrees is the upper, far half of the ellipse: from (8,
        // 232) over (300, 14) to (592, 232). Steps of 1.5 give 121 stakes with both ends included.
        for (var angle = from; angle <= to; angle += 1.5f)
        {
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            var (x, y) = (300 + 292 * cos, 232 + 218 * sin);
            // The step number picks the shade: 180 / 1.5 = 120 is even, 181.5 / 1.5 = 121 is odd,
            // so neighbours differ.
            paint.Color = (int)(angle / 1.5f) % 2 == 0 ? new(0xFF8F6234) : new(0xFFA87843);
            Fill(canvas, paint, new(x - 3.5f, y), new(x - 3.5f, y - 20), new(x, y - 26), new(x + 3.5f, y - 20), new(x + 3.5f, y));
        }
    }

    /// <summary>
    /// Drawn around (0, 0), where Paint has moved the canvas, with the shadow first so that the
    /// walls cover it.
    /// </summary>
    private static void DrawHouse(SKCanvas canvas, SKPaint paint)
    {
        paint.Color = new(0x40203010);
        canvas.DrawOval(6, 4, 62, 22, paint);

        // Two walls meet in front; the roof hangs over both.
        Wall(new(0xFFEBDCBE), new(0, 20), new(-44, 0), new(-44, -34), new(0, -16));
        Wall(new(0xFFC9B48F), new(0, 20), new(48, -2), new(48, -36), new(0, -16));
        paint.Color = new(0xFF5A3B22);
        // The lower edge follows the slope of the right wall, whose foot lies at about 13.6 for x
        // = 14 and 7.2 for x = 28.
        Fill(canvas, paint, new(14, 13), new(28, 7), new(28, -17), new(14, -11));

        Roof(new(0xFFDDB763), new(-54, -26), new(-14, -74), new(36, -88), new(6, -6));
        Roof(new(0xFFB98F43), new(6, -6), new(36, -88), new(58, -34));
        (paint.Style, paint.StrokeWidth, paint.Color) = (SKPaintStyle.Stroke, 1.6f, new(0x66805A22));
        // Straw lines at sevenths of each roof side; 0 and 7 are left out because the outline is
        // there already. For i = 1 the left line runs from about (-6.9, -76) on the ridge to
        // (-45.4, -23.1) on the eaves.
        for (var i = 1; i < 7; i++)
        {
            var share = i / 7f;
            canvas.DrawLine(-14 + 50 * share, -74 - 14 * share, -54 + 60 * share, -26 + 20 * share, paint);
            canvas.DrawLine(36, -88, 6 + 52 * share, -6 - 28 * share, paint);
        }

        paint.Style = SKPaintStyle.Fill;

        void Wall(SKColor color, params SKPoint[] corners)
        {
            paint.Color = color;
            Fill(canvas, paint, corners);
            (paint.Style, paint.StrokeWidth, paint.Color) = (SKPaintStyle.Stroke, 3.2f, new(0xFF74502F));
            using var beams = Polygon(corners);
            canvas.DrawPath(beams, paint);
            // Corners must come as foot, foot, top, top: this beam joins the middles of the first
            // and third edges, for the left wall (-22, 10) and (-22, -25).
            canvas.DrawLine(Middle(corners[0], corners[1]), Middle(corners[2], corners[3]), paint);
            paint.Style = SKPaintStyle.Fill;
        }

        void Roof(SKColor color, params SKPoint[] corners)
        {
            paint.Color = color;
            Fill(canvas, paint, corners);
            (paint.Style, paint.StrokeWidth, paint.Color, paint.StrokeJoin) = (SKPaintStyle.Stroke, 2, Outline, SKStrokeJoin.Round);
            using var edge = Polygon(corners);
            canvas.DrawPath(edge, paint);
            paint.Style = SKPaintStyle.Fill;
        }
    }

    private static void DrawTree(SKCanvas canvas, SKPaint paint)
    {
        paint.Color = new(0x40203010);
        canvas.DrawOval(3, 2, 26, 10, paint);
        paint.Color = new(0xFF6B4526);
        canvas.DrawRect(-3, -14, 6, 16, paint);
        ReadOnlySpan<(float X, float Y, float Radius)> crown = [(0, -30, 22), (-13, -24, 14), (13, -26, 14), (-6, -38, 13), (7, -42, 10)];
        for (var i = 0; i < crown.Length; i++)
        {
            // Two circles share a shade, 0, 0, 1, 1, 2, from dark below to light on top; the limit
            // matters only if the crown grows beyond six circles.
            paint.Color = Leaves[Math.Min(2, i / 2)];
            canvas.DrawCircle(crown[i].X, crown[i].Y, crown[i].Radius, paint);
        }
    }

    private static SKPoint Middle(SKPoint one, SKPoint other) => new((one.X + other.X) / 2, (one.Y + other.Y) / 2);

    /// <summary>
    /// The caller owns the path and has to dispose it.
    /// </summary>
    private static SKPath Polygon(params SKPoint[] corners)
    {
        using var path = new SKPathBuilder();
        path.AddPoly(corners, close: true);
        return path.Detach();
    }

    private static void Fill(SKCanvas canvas, SKPaint paint, params SKPoint[] corners)
    {
        using var path = Polygon(corners);
        canvas.DrawPath(path, paint);
    }
}
