/*
 * Names the text colours and turns each into the hex code that markup needs. The enum's number is
 * the key into colorConfiguration, where the actual colours are held. A caller with an enum value
 * gets its code directly, while one with a name from a text is first matched to an enum value and
 * then takes the same path.
 */
namespace DODezade.Enums;

/// <summary>The colours that texts can name.</summary>
public enum TextColor
{
    White,
    Black,
    Red,
    Green,
    Brown,
    ChromaRed,
    HyperlinkLime,
    HyperlinkMatcha,
    StaleChocolate,
    Gold,
    HyperlinkInactive,
}

public static class TextColorExtension
{
    public const string ConfigurationFileName = "TextColors";

    /// <summary>All of them can be read on the light ground of pages, but white.</summary>
    public static ColorCfg colorConfiguration { get; } = new()
    {
        colorsDict = new()
        {
            [(int)TextColor.White] = new(0xFFFFFFFF),
            [(int)TextColor.Black] = new(0xFF2A211B),
            [(int)TextColor.Red] = new(0xFFA51D16),
            [(int)TextColor.Green] = new(0xFF2A7034),
            [(int)TextColor.Brown] = new(0xFF6F4600),
            [(int)TextColor.ChromaRed] = new(0xFFB3332A),
            [(int)TextColor.HyperlinkLime] = new(0xFF1D5485),
            [(int)TextColor.HyperlinkMatcha] = new(0xFF1D5485),
            [(int)TextColor.StaleChocolate] = new(0xFF67584A),
            [(int)TextColor.Gold] = new(0xFF8A5200),
            [(int)TextColor.HyperlinkInactive] = new(0xFF67584A),
        },
    };

    /// <summary>As markup writes it.</summary>
    public static string GetColorCode(this TextColor color)
    {
        // The lookup goes by number, so a colour added to the enum needs an entry in colorsDict
        // too.
        var code = colorConfiguration.colorsDict[(int)color];
        // X2 pads to two digits, so a channel of 10 becomes 0A and the code always has six digits.
        return $"#{code.Red:X2}{code.Green:X2}{code.Blue:X2}";
    }

    /// <summary>
    /// Compares with the declared names instead of parsing the input at once, because Enum.Parse
    /// would also accept a number as text. So "gold" and "GOLD" give Gold, but "9" throws.
    /// </summary>
    public static string GetColorCode(string colorName) =>
        Enum.GetNames<TextColor>().FirstOrDefault(name => name.Equals(colorName, StringComparison.OrdinalIgnoreCase)) is { } known
            ? Enum.Parse<TextColor>(known).GetColorCode()
            : throw new ArgumentOutOfRangeException(nameof(colorName), colorName, "The color name was not recognised in the text filter!");
}
