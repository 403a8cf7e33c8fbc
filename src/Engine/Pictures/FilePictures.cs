/*
 * Pictures drawn straight from their source on every call to Paint: a recorded vector drawing or a
 * decoded image, fitted to the target rectangle. Both take a paint of their own from Tint.Paint
 * and dispose it, with null meaning no tint. Tint.Brush instead hands out one static paint, which
 * callers must not dispose and whose colour holds only until the next call.
 */
using SkiaSharp;
using Svg.Skia;

namespace Velmora.Engine;

internal sealed class SvgPicture : Picture
{
    private readonly SKPicture drawing;

    public SvgPicture(string path)
    {
        var svg = new SKSvg();
        drawing = svg.Load(path) ?? throw new FormatException($"{path} is no SVG picture.");
    }

    public override SKSize Size => drawing.CullRect.Size;

    public override void Paint(SKCanvas canvas, SKRect target, SKColor color)
    {
        using var paint = Tint.Paint(color);
        canvas.Save();
        // The last transform acts first on the drawing: its cull corner moves to zero, is scaled,
        // then lands on the target. With a cull rectangle of 20 by 20 at (10, 10) and a target of
        // 40 by 40 at (100, 50), the point (30, 30) becomes (140, 90).
        canvas.Translate(target.Left, target.Top);
        canvas.Scale(target.Width / Size.Width, target.Height / Size.Height);
        canvas.Translate(-drawing.CullRect.Left, -drawing.CullRect.Top);
        if (paint is null)
            canvas.DrawPicture(drawing);
        else
            canvas.DrawPicture(drawing, paint);
        canvas.Restore();
    }
}

internal sealed class BitmapPicture(SKImage image) : Picture
{
    public override SKSize Size => new(image.Width, image.Height);

    public override void Paint(SKCanvas canvas, SKRect target, SKColor color)
    {
        using var paint = Tint.Paint(color);
        canvas.DrawImage(image, target, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), paint);
    }
}

internal static class Tint
{
    private static readonly SKPaint Shared = new();
    private static SKColor tint = SKColors.White;

    /// <summary>One for all that is drawn with kept pixels, good until the next call: the world has hundreds of pictures in each frame.</summary>
    public static SKPaint Brush(SKColor color, float opacity = 1)
    {
        Shared.Color = SKColors.White.WithAlpha((byte)(color.Alpha * opacity));
        // Only a new tint needs a new filter; opacity travels in the paint's alpha, so fading
        // keeps the old one.
        if (tint == color.WithAlpha(255))
            return Shared;
        tint = color.WithAlpha(255);
        Shared.ColorFilter?.Dispose();
        Shared.ColorFilter = tint == SKColors.White ? null : SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate);
        return Shared;
    }

    /// <summary>Multiplies with a colour; null where white would change nothing.</summary>
    public static SKPaint? Paint(SKColor color) =>
        color == SKColors.White ? null : new() { ColorFilter = SKColorFilter.CreateBlendMode(color, SKBlendMode.Modulate) };
}
