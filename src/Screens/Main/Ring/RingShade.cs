/*
 * Draw fills its area and 3000 beyond each side with Color, sparing a circle of radius 124 round
 * the middle, then lays a band with two thin edge lines along the inside of that circle.
 */
using SkiaSharp;
using Velmora.Screens.Kit;

namespace Velmora.Screens.Main;

/// <summary>Darkens the scene but for the inside of a ring.</summary>
public sealed class RingShade : Graphic
{
    private const float Far = 3000;
    private const float Radius = 124;
    private const float Width = 14;

    public RingShade() => Color = new(0x73000000);

    protected override float Overhang => Far;

    protected override bool Covers(SKPoint point, SKRect area) => true;

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        var middle = new SKPoint(area.MidX, area.MidY);
        using var paint = new SKPaint { Color = Color, IsAntialias = true };
        canvas.Save();
        using (var hole = new SKRoundRect(Signs.Around(middle, Radius), Radius))
            canvas.ClipRoundRect(hole, SKClipOperation.Difference, antialias: true);
        canvas.DrawRect(SKRect.Inflate(area, Far, Far), paint);
        // The clip must go before the band is drawn, which lies within the spared circle and would
        // be cut away.
        canvas.Restore();

        (paint.Style, paint.Color, paint.StrokeWidth) = (SKPaintStyle.Stroke, new SKColor(0xE61E293B).WithAlpha(Color.Alpha == 0 ? (byte)0 : (byte)230), Width);
        // A stroke spreads evenly to both sides of its path, so radius 117 with width 14 covers
        // 110 to 124.
        canvas.DrawCircle(middle, Radius - Width / 2, paint);
        (paint.Color, paint.StrokeWidth) = (Palette.Focus, 2);
        canvas.DrawCircle(middle, Radius, paint);
        canvas.DrawCircle(middle, Radius - Width, paint);
    }
}
