/*
 * Fills a strip 1.5 high with the inherited Color, which the constructor sets to a pale brown.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>A thin line between the parts of a card.</summary>
public sealed class Rule : Graphic
{
    public Rule() => Color = new(0xFFE6D9BE);

    protected override float Overhang => 0;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = 1.5f;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        using var paint = new SKPaint { Color = Color };
        canvas.DrawRect(area, paint);
    }
}
