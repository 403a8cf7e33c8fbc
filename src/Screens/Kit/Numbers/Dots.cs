/*
 * Paints a row of dots, 20 apart, with the chosen one larger and in another colour.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>Which of a few pages side by side is shown.</summary>
public sealed class Dots : Graphic, ISized
{
    [Stored] public int Count { get; set => SetSized(ref field, value); }

    /// <summary>Counted from 1; 0 for none.</summary>
    [Stored] public int Chosen { get; set => Set(ref field, value); }

    protected override float Overhang => 0;

    /// <summary>
    /// Without pages it still takes the room of one dot.
    /// </summary>
    public SKSize Measure(float widthLimit) => new(Math.Max(1, Count) * 20, 20);

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        using var paint = new SKPaint { IsAntialias = true };
        for (var i = 0; i < Count; i++)
        {
            paint.Color = i == Chosen - 1 ? Palette.Clay : Palette.Line;
            // The row is centred: three dots lie at -20, 0 and 20 from the middle, and the sign
            // turns the order round for right-to-left languages.
            var x = area.MidX + (i - (Count - 1) / 2f) * 20 * (Screen.IsRightToLeft ? -1 : 1);
            canvas.DrawCircle(x, area.MidY, i == Chosen - 1 ? 6 : 5, paint);
        }
    }
}
