using SkiaSharp;

namespace Velmora.Screens.Shell;

/// <summary>A light over something with round corners.</summary>
public sealed class Flash : Graphic
{
    public Flash() => IsTarget = false;

    [Stored] public float Radius { get; set; } = 17;

    /// <summary>How much it covers at its brightest.</summary>
    [Stored] public float Strength { get; set; } = 1;

    protected override float Overhang => 0;

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        using var paint = new SKPaint { Color = Color.WithAlpha((byte)(Color.Alpha * Strength)), IsAntialias = true };
        canvas.DrawRoundRect(area, Radius, Radius, paint);
    }
}
