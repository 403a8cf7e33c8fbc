/*
 * Draws a count in a small panel that hangs over the lower outer corner of its area, and nothing
 * at all for zero.
 */
using System.Globalization;
using SkiaSharp;
using Velmora.Screens.Kit;

namespace Velmora.Screens.Main;

/// <summary>How many troops move, at the corner of a small seal.</summary>
public sealed class CountBadge : Graphic
{
    private const float Height = 21;
    private static readonly TextFormat Format = new() { Size = 14, Weight = 700, MaxLines = 1 };
    private static readonly PanelLook Look = new() { Radius = 8, Fill = Palette.InkOutline, Border = Palette.TextOnInk, BorderWidth = 1.5f };

    [Stored] public int Count { get; set => Set(ref field, value); }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        if (Count == 0)
            return;
        var text = TextLayout.Of(Count > 999 ? "999+" : Count.ToString(CultureInfo.CurrentCulture), Format);
        // Never narrower than high, so a single digit gets a square of 21.
        var width = MathF.Max(Height, text.Width + 10);
        // Stands out 6 at the side and 5 below; a wider number grows inwards.
        var own = SKRect.Create(Screen.IsRightToLeft ? area.Left - 6 : area.Right + 6 - width, area.Bottom - Height + 5, width, Height);
        Look.Draw(canvas, own);
        text.Draw(canvas, own, Palette.TextOnInk, HorizontalAlign.Center, VerticalAlign.Middle);
    }
}
