using SkiaSharp;

namespace Velmora.Engine;

/// <summary>One shape of a picture. Without a colour of its own it takes that of whoever shows the picture.</summary>
internal sealed record Shape(SKPath Path, SKColor? Fill = null, bool IsFilled = true, SKColor? Line = null, float LineWidth = 0);

/// <summary>A picture made of a few shapes on a square grid.</summary>
internal sealed class ShapePicture(IReadOnlyList<Shape> shapes, float grid, float size) : Picture
{
    public override SKSize Size => new(size, size);

    public override bool IsTinted { get; } = shapes.All(static shape => shape is { Fill: null, Line: null });

    public override void Paint(SKCanvas canvas, SKRect target, SKColor color)
    {
        using var paint = new SKPaint { IsAntialias = true, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };
        using var tint = IsTinted ? null : Tint.Paint(color);
        canvas.Save();
        canvas.Translate(target.Left, target.Top);
        canvas.Scale(target.Width / grid, target.Height / grid);
        if (tint is not null)
            canvas.SaveLayer(tint);
        // Thin lines would vanish in small signs.
        var boldness = IsTinted ? Math.Clamp(24 / target.Height, 1, 1.3f) : 1;
        foreach (var shape in shapes)
        {
            if (shape.IsFilled)
            {
                paint.Style = SKPaintStyle.Fill;
                paint.Color = shape.Fill ?? color;
                canvas.DrawPath(shape.Path, paint);
            }
            if (shape.LineWidth > 0)
            {
                paint.Style = SKPaintStyle.Stroke;
                paint.StrokeWidth = shape.LineWidth * boldness;
                paint.Color = shape.Line ?? color;
                canvas.DrawPath(shape.Path, paint);
            }
        }
        if (tint is not null)
            canvas.Restore();
        canvas.Restore();
    }
}
