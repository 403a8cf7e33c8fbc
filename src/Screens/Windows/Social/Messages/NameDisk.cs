/*
 * Draws a round disk with the first letter of Text, in colours worked out from the whole of Text,
 * so nothing about them has to be stored.
 */
using SkiaSharp;

namespace Velmora.Screens.Social.Messages;

/// <summary>The first letter of a name on a disk; a name always has the same colour.</summary>
public sealed class NameDisk : Graphic
{
    /// <summary>
    /// The place in this table is worked out from the name, so adding, removing or moving a row
    /// gives names other colours.
    /// </summary>
    private static readonly (uint Light, uint Body, uint Border)[] Colours =
    [
        (0xFF7FB4C6, 0xFF3A7590, 0xFF1E4F66), (0xFFB59A55, 0xFF7D6222, 0xFF523F12), (0xFFA283B4, 0xFF6C467F, 0xFF432850),
        (0xFFCF7667, 0xFF95382B, 0xFF5E1D14), (0xFF97B56B, 0xFF5D7F37, 0xFF3A5320), (0xFF7287A8, 0xFF3B4E6C, 0xFF1E2A3E),
    ];

    [Stored] public string Text { get; set => Set(ref field, value ?? ""); } = "";

    protected override float Overhang => 4;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Size = new(50);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        // Summed by hand because string.GetHashCode differs from one run of the program to the
        // next. The mask keeps the number between 0 and 65535, so it can't overflow or turn
        // negative. "Al" gives 65 * 31 + 108 = 2123, and 2123 % 6 = 5, the last row; an empty text
        // gives the first.
        var number = 0;
        foreach (var letter in Text)
            number = ((number * 31) + letter) & 0xFFFF;
        var (light, body, border) = Colours[number % Colours.Length];
        new PanelLook { Radius = area.Width / 2, Fill = new(light), FillBelow = new SKColor(body), IsRadial = true, Border = new(border), BorderWidth = 2, LipHeight = 2, Lip = new(border) }
            .Draw(canvas, area);
        // A whole text element, not a char: a letter with a combining accent, or one made of two
        // chars, isn't cut apart.
        var initial = Text.Length == 0 ? "?" : System.Globalization.StringInfo.GetNextTextElement(Text).ToUpper(System.Globalization.CultureInfo.CurrentCulture);
        TextLayout.Of(initial, new() { Face = TextFace.Title, Size = area.Width * 0.52f, Weight = 700, MaxLines = 1 })
            .Draw(canvas, area, SKColors.White, HorizontalAlign.Center, VerticalAlign.Middle);
    }
}
