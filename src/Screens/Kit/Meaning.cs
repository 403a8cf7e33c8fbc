/*
 * Gives each meaning three colours: TextColor for words and signs, Ground for the area behind
 * them, and the stronger Fill for borders and accents. InputFrame, for example, draws its red
 * border with the Fill of Missing, while Input writes the reason below in its TextColor. None
 * takes the neutral palette colour in all three, and so would a new meaning without a line of its
 * own.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>What something tells the player. Colour alone never says it: each meaning has its sign.</summary>
public enum Meaning
{
    None,
    Good,
    Careful,
    Missing,
    Info,
    Gold,
}

public static class Meanings
{
    public static SKColor TextColor(this Meaning meaning) => meaning switch
    {
        Meaning.Good => new(0xFF2A7034),
        Meaning.Careful => new(0xFF6F4600),
        Meaning.Missing => new(0xFFA51D16),
        Meaning.Info => new(0xFF1D5485),
        Meaning.Gold => new(0xFF8A5200),
        _ => Palette.Text,
    };

    public static SKColor Ground(this Meaning meaning) => meaning switch
    {
        Meaning.Good => new(0xFFDFEFD8),
        Meaning.Careful => new(0xFFFCEBC0),
        Meaning.Missing => new(0xFFFBDFD9),
        Meaning.Info => new(0xFFDCE9F4),
        Meaning.Gold => new(0xFFFBEBC2),
        _ => Palette.Recess,
    };

    public static SKColor Fill(this Meaning meaning) => meaning switch
    {
        Meaning.Good => new(0xFF3E8C3B),
        Meaning.Careful => new(0xFFE59A1B),
        Meaning.Missing => new(0xFFB3332A),
        Meaning.Info => new(0xFF2B70A8),
        Meaning.Gold => new(0xFFF0A727),
        _ => Palette.StrongLine,
    };
}
