using SkiaSharp;

namespace Velmora.Engine;

/// <summary>A bar that fills from the side where reading begins.</summary>
public class Bar : Graphic
{
    /// <summary>0 to 1.</summary>
    [Stored] public float Value { get; set => Set(ref field, float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1)); }

    [Stored] public PanelLook Track { get; set => Set(ref field, value); } = new() { Radius = 7, Fill = new(0xFFDCCBA9) };

    [Stored] public PanelLook Fill { get; set => Set(ref field, value); } = new() { Radius = 7, Fill = new(0xFF2B70A8) };

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        Track.Draw(canvas, area);
        var width = area.Width * Value;
        if (width <= 0)
            return;
        // A little value is a slice of the round end, not a pill of its own.
        using var ends = new SKRoundRect(area, MathF.Min(Track.Radius, area.Height / 2));
        canvas.ClipRoundRect(ends, antialias: true);
        var whole = MathF.Max(width, area.Height);
        Fill.Draw(canvas, Screen.IsRightToLeft ? new(area.Right - width, area.Top, area.Right - width + whole, area.Bottom) : new(area.Left + width - whole, area.Top, area.Left + width, area.Bottom));
    }
}
