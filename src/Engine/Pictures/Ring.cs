using SkiaSharp;

namespace Velmora.Engine;

/// <summary>A ring that fills with the clock, from the top. It turns with its node, so a busy sign is a ring with a fixed value.</summary>
public class Ring : Graphic
{
    /// <summary>0 to 1.</summary>
    [Stored] public float Value { get; set => Set(ref field, float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1)); }

    [Stored] public float Thickness { get; set => Set(ref field, value); } = 5;

    /// <summary>Of the part that isn't filled yet.</summary>
    [Stored] public SKColor TrackColor { get; set => Set(ref field, value); }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        var radius = (MathF.Min(area.Width, area.Height) - Thickness) / 2;
        if (radius <= 0)
            return;
        var circle = SKRect.Create(area.MidX - radius, area.MidY - radius, 2 * radius, 2 * radius);
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = Thickness, StrokeCap = SKStrokeCap.Round };
        if (TrackColor.Alpha > 0 && Value < 1)
        {
            paint.Color = TrackColor;
            canvas.DrawOval(circle, paint);
        }
        paint.Color = Color;
        if (Value > 0)
            canvas.DrawArc(circle, -90, Value * 360, false, paint);
    }
}
