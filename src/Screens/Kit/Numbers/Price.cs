/*
 * Draws a gold coin and a grouped number on a dark panel, mirrored for right-to-left languages.
 * Measure adds up the same margins that Draw uses, so the two have to change together.
 */
using System.Globalization;
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>What something costs in gold, on a dark ground.</summary>
public sealed class Price : Graphic, ISized
{
    private const float Coin = 24;
    private static readonly TextFormat Format = new() { Size = 17, Weight = 700, MaxLines = 1 };
    private static readonly SKPaint Faded = new() { Color = SKColors.White.WithAlpha(140) };
    private static readonly PanelLook Ground = new() { Radius = 11, Fill = Palette.PriceGround };

    [Stored] public int Amount { get; set => SetSized(ref field, value); }

    [Stored] public bool IsOff { get; set => Set(ref field, value); }

    protected override float Overhang => 0;

    private TextLayout Number => TextLayout.Of(Amount.ToString("N0", CultureInfo.CurrentCulture), Format);

    /// <summary>
    /// Margin, coin, gap, number, margin: a number 30 wide gives 77.
    /// </summary>
    public SKSize Measure(float widthLimit) => new(7 + Coin + 6 + MathF.Ceiling(Number.Width) + 10, 34);

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        // The layer fades ground, coin and number as one picture, to 140 of 255; faded singly, the
        // ground would show through the coin. The Restore at the end must keep the same condition.
        if (IsOff)
            canvas.SaveLayer(area, Faded);
        Ground.Draw(canvas, area);
        var coin = SKRect.Create(Screen.IsRightToLeft ? area.Right - 7 - Coin : 7, area.MidY - Coin / 2, Coin, Coin);
        Picture.Get("signs/gold").Draw(canvas, coin, SKColors.White);
        // The number is centred in what the coin leaves free, so a box wider than measured adds
        // space on both sides of it.
        var room = Screen.IsRightToLeft ? new SKRect(10, 0, coin.Left - 6, area.Bottom) : new SKRect(coin.Right + 6, 0, area.Right - 10, area.Bottom);
        Number.Draw(canvas, room, Palette.PriceText, HorizontalAlign.Center, VerticalAlign.Middle);
        if (IsOff)
            canvas.Restore();
    }
}
