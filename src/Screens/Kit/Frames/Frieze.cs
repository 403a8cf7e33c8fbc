using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>The painted band under a head. Its pattern tells the tribe of the village concerned.</summary>
public sealed class Frieze : Graphic
{
    private const float Height = 14;
    private const float LineWidth = 1.5f;
    private static readonly SKColor Ground = new(0xFF16202F);
    private static readonly SKColor Edge = new(0xFF0E1520);

    private static readonly Dictionary<int, (float Width, string Path)> Patterns = new()
    {
        [1] = (20, "M0 9.5H20M16 9.5V1.5H4V6.5H11"),
        [2] = (16, "M0 9L8 2L16 9M8 8.5v.1"),
        [3] = (24, "M0 9.5H24M2 9.5C8 9.5 7 1.5 14 1.5C19 1.5 19.5 7 15.5 7C13.5 7 13 5 14.5 4.5"),
        [6] = (20, "M0 10a5 8 0 0 1 10 0a5 8 0 0 1 10 0M5 10V6.5M15 10V6.5"),
        [7] = (18, "M3 2l5 3.75-5 3.75M10 2l5 3.75-5 3.75"),
        [8] = (18, "M3 9.5L7 2L11 9.5M15 2v7.5"),
    };

    /// <summary>The tribe's id; one without a pattern of its own shows waves.</summary>
    [Stored] public int Tribe { get; set => Set(ref field, value); } = 3;

    protected override float Overhang => 0;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = Height;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        var tribe = Patterns.ContainsKey(Tribe) ? Tribe : 3;
        Baked.Draw(canvas, Baked.Get(("frieze", tribe), area.Size, static (canvas, size, look) => Paint(canvas, size, look.tribe)), default);
    }

    private static void Paint(SKCanvas canvas, SKSize size, int tribe)
    {
        canvas.Clear(Ground);
        using var paint = new SKPaint { Color = Edge };
        canvas.DrawRect(0, 0, size.Width, LineWidth, paint);
        canvas.DrawRect(0, size.Height - LineWidth, size.Width, LineWidth, paint);
        var (width, data) = Patterns[tribe];
        using var path = SKPath.ParseSvgPathData(data);
        (paint.Color, paint.Style, paint.StrokeWidth, paint.IsAntialias) = (Palette.ClayOnInk, SKPaintStyle.Stroke, 2, true);
        canvas.ClipRect(new(0, LineWidth, size.Width, size.Height - LineWidth));
        canvas.Translate(0, LineWidth);
        // One stroke for all: where two met, a seam would show on displays without whole pixels for a unit.
        using var band = new SKPathBuilder();
        for (var x = 0f; x < size.Width; x += width)
            band.AddPath(path, x, 0);
        using var whole = band.Detach();
        canvas.DrawPath(whole, paint);
    }
}
