using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>The dark ground behind a popup; what lies under it can't be pressed.</summary>
public sealed class Scrim : Graphic
{
    public Scrim() => Color = SKColors.Black.WithAlpha(217);

    protected override float Overhang => 0;

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        using var paint = new SKPaint { Color = Color };
        canvas.DrawRect(area, paint);
    }
}
