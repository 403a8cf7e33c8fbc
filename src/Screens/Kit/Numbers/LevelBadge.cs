/*
 * Draws a level as text on a dark or blue panel, in a normal and a large size. Measure and Draw
 * share their numbers, so a change to the room for text or arrow has to be made in both. The
 * static Draw paints the normal dark badge inside another graphic's picture.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>The level of a building, unit or hero; blue with an arrow when the next one is possible now.</summary>
public sealed class LevelBadge : Graphic, ISized
{
    private const float Height = 28;
    private static readonly TextFormat Format = new() { Size = 16, Weight = 700, MaxLines = 1 };

    private static readonly TextFormat LargeFormat = new() { Size = 18, Weight = 700, MaxLines = 1 };

    private static readonly PanelLook Ink = new()
    {
        Radius = 9,
        Fill = Palette.InkTop,
        FillBelow = Palette.Ink,
        Border = Palette.InkOutline,
        BorderWidth = 1.5f,
        Light = SKColors.White.WithAlpha(46),
        LightWidth = 1.5f,
    };

    /// <summary>
    /// Takes radius, border width and light from Ink, so a change to those there shows here too.
    /// </summary>
    private static readonly PanelLook Blue = Ink with { Fill = new(0xFF4690CB), FillBelow = new(0xFF256499), Border = new(0xFF174468) };

    [Stored] public string Text { get; set => SetSized(ref field, value ?? ""); } = "";

    [Stored] public bool CanUpgrade { get; set => SetSized(ref field, value); }

    /// <summary>For heads.</summary>
    [Stored] public bool Large { get; set => SetSized(ref field, value); }

    /// <summary>
    /// The large form adds no room for an arrow, as Draw returns before painting one; only its
    /// ground turns blue.
    /// </summary>
    public SKSize Measure(float widthLimit) => Large
        ? new(MathF.Ceiling(TextLayout.Of(Text, LargeFormat).Width) + 27, 34)
        : new(WidthOf(Text) + (CanUpgrade ? 18 : 0), Height);

    /// <summary>Draws a level whose right edge and middle lie at a point.</summary>
    internal static void Draw(SKCanvas canvas, SKPoint end, string text)
    {
        // No layout has measured a box here, so the width comes from the text, and the badge grows
        // to the left from its end point.
        var width = WidthOf(text);
        var area = SKRect.Create(end.X - width, end.Y - Height / 2, width, Height);
        Ink.Draw(canvas, area);
        Signs.DrawMark(canvas, area, text, Palette.TextOnInk);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        (CanUpgrade ? Blue : Ink).Draw(canvas, area);
        if (Large)
        {
            TextLayout.Of(Text, LargeFormat).Draw(canvas, area, Palette.TextOnInk, HorizontalAlign.Center, VerticalAlign.Middle);
            return;
        }

        if (CanUpgrade)
        {
            Picture.Get("glyphs/up").Draw(canvas, SKRect.Create(area.Right - 25, area.MidY - 8, 16, 16), SKColors.White);
            // Takes off the same 18 that Measure added for the arrow, so the text gets the room it
            // has without one.
            area.Right -= 18;
        }

        Signs.DrawMark(canvas, area, Text, Palette.TextOnInk);
    }

    /// <summary>
    /// Short texts share one width: 10 wide would give 30 and is raised to 31, while 14.2 is
    /// rounded up to 15 and gives 35.
    /// </summary>
    private static float WidthOf(string text) => MathF.Max(31, MathF.Ceiling(TextLayout.Of(text, Format).Width) + 20);
}
