/*
 * Chooses a button's colours by its kind and by whether it is off, and turns them into the panel
 * drawn behind its content. Button calls Of when it paints or draws, takes the text and icon
 * colours from the style, and passes Look its rounded depth, hover and focus. The styles are
 * shared and never change; what depends on the moment comes in through Look's parameters.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>
/// The values serve as indexes into ButtonStyle.Styles, so a new or moved kind needs its row at the
/// same place there.
/// </summary>
public enum ButtonKind
{
    /// <summary>
    /// Being 0, this is what a button has until its Kind is set.
    /// </summary>
    Second,

    /// <summary>The one thing to do.</summary>
    Main,

    /// <summary>Whatever costs gold, and nothing else.</summary>
    Gold,

    /// <summary>Attacks, deletes, dismisses.</summary>
    Red,

    /// <summary>On dark ground: heads and bars.</summary>
    OnInk,
}

/// <summary>What the kinds of buttons look like in each state.</summary>
internal sealed record ButtonStyle(SKColor Top, SKColor Below, SKColor Border, SKColor Lip, SKColor Text, SKColor TextShadow, byte Light)
{
    /// <summary>
    /// One row for each ButtonKind, in the order of the enum.
    /// </summary>
    private static readonly ButtonStyle[] Styles =
    [
        new(new(0xFFFFFDF7), new(0xFFEFE3CB), new(0xFFBDA57B), new(0xFFC3AD84), new(0xFF2B3B54), SKColors.Empty, 255),
        new(new(0xFF4690CB), new(0xFF256499), new(0xFF174468), new(0xFF153F61), SKColors.White, new(0xFF174468), 97),
        new(new(0xFFFFDB76), new(0xFFF0A727), new(0xFF9A5F0C), new(0xFFA96A10), new(0xFF3D2605), SKColors.Empty, 153),
        new(new(0xFFD8574A), new(0xFFAC2E25), new(0xFF701812), new(0xFF6F1913), SKColors.White, new(0xFF701812), 97),
        new(new(0xFF46587A), new(0xFF2C3A52), new(0xFF101825), new(0xFF101825), new(0xFFFFF6E3), SKColors.Empty, 46),
    ];

    /// <summary>
    /// The empty lip is also the mark by which Look knows a style that is off.
    /// </summary>
    private static readonly ButtonStyle Off = new(new(0xFFE7DABF), new(0xFFE7DABF), new(0xFFCBB78F), SKColors.Empty, new(0xFF85745F), SKColors.Empty, 0);

    private static readonly ButtonStyle OffOnInk = new(new(0xFF2A384E), new(0xFF2A384E), new(0xFF101825), SKColors.Empty, new(0xFF8C96A8), SKColors.Empty, 0);

    /// <summary>Of a sign that deletes, on a light button.</summary>
    private static readonly SKColor Danger = new(0xFFB3261E);

    /// <summary>
    /// On dark ground a button that is off has its own colours; the other kinds share one set.
    /// </summary>
    public static ButtonStyle Of(ButtonKind kind, bool isOff) => isOff ? kind == ButtonKind.OnInk ? OffOnInk : Off : Styles[(int)kind];

    /// <summary>
    /// Records compare by value, and a button that is off has another style, so its trash icon gets
    /// the muted text colour.
    /// </summary>
    public SKColor IconColor(string icon) => icon == "glyphs/trash" && this == Styles[(int)ButtonKind.Second] ? Danger : Text;

    /// <summary>The ground at this depth: 0 at rest, 3 fully pressed.</summary>
    public PanelLook Look(float radius, int depth, bool isHovered, bool hasFocus)
    {
        var isOff = Lip.Alpha == 0;
        var look = new PanelLook
        {
            Radius = radius,
            Fill = Top,
            FillBelow = Top == Below ? null : Below,
            Border = Border,
            BorderWidth = 1.5f,
            LipHeight = isOff ? 0 : 4 - depth,
            Lip = Lip,
            Light = SKColors.White.WithAlpha(Light),
            LightWidth = 2,
            Shadow = isOff ? default : new(0, 7, 10, new(0x2E503719)),
            Ring = hasFocus ? Palette.Focus : default,
            RingWidth = 3,
            RingDistance = 3,
        };
        // Neither depth nor hover changes a button that is off, but its focus ring stays.
        if (isOff)
            return look;
        // Button moves the panel down by the depth while the lip shrinks by as much, 4 at rest and
        // 1 at depth 3, so the lower edge stays in place. From 2 on it looks pressed in, hovered
        // or not.
        if (depth >= 2)
        {
            return look with
            {
                Fill = Below.Mix(SKColors.Black, 0.08f),
                FillBelow = Top.Mix(Below, 0.6f),
                Light = default,
                Shadow = default,
                InnerShadow = new(0, 3, 6, SKColors.Black.WithAlpha(77)),
            };
        }

        return isHovered ? look with { Fill = Lighten(Top), FillBelow = Lighten(Below) } : look;
    }

    /// <summary>Brighter, not paler.</summary>
    private static SKColor Lighten(SKColor color) => new(Scale(color.Red), Scale(color.Green), Scale(color.Blue));

    /// <summary>
    /// Without the limit, 255 + 16 = 271 would wrap round to 15 in a byte and turn a bright part
    /// dark.
    /// </summary>
    private static byte Scale(byte part) => (byte)Math.Min(255, part + 16);
}
