/*
 * Paints a fixed sign, a translucent ground with a frame and two diagonals, whatever tint is
 * passed in.
 */
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>What shows in place of a picture that isn't there.</summary>
internal sealed class MissingPicture : Picture
{
    public static MissingPicture Instance { get; } = new() { Name = "missing" };

    public override SKSize Size => new(32, 32);

    public override void Paint(SKCanvas canvas, SKRect target, SKColor color)
    {
        // A sixteenth of the shorter side, at least 1: a side of 32 gives 2, a side of 8 gives 1.
        var line = MathF.Max(MathF.Min(target.Width, target.Height) / 16, 1);
        // Strokes lie half outside their path, so the frame moves inwards to stay within the
        // target.
        target.Inflate(-line, -line);
        using var ground = new SKPaint { Color = new(0x40B3332A) };
        using var paint = new SKPaint { Color = new(0xFFB3332A), IsStroke = true, StrokeWidth = line, IsAntialias = true };
        canvas.DrawRect(target, ground);
        canvas.DrawRect(target, paint);
        canvas.DrawLine(target.Left, target.Top, target.Right, target.Bottom, paint);
        canvas.DrawLine(target.Left, target.Bottom, target.Right, target.Top, paint);
    }
}
