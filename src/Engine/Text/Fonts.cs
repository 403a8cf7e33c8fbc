using System.Globalization;
using SkiaSharp;
using Topten.RichTextKit;

namespace Velmora.Engine;

/// <summary>The fonts that come with the program, each opened when its first letter is needed.</summary>
public static class Fonts
{
    private const string Han = "NotoSansSC";

    /// <summary>Such fonts are so large that they come in this weight alone.</summary>
    private const string OnlyWeight = "_500Medium";
    private const int Bold = 600;
    private static readonly Dictionary<string, SKTypeface> Open = [];
    private static string hanOfText = Han;

    static Fonts() => FontFallback.CharacterMatcher = new Fallback();

    /// <summary>
    /// The player's language, "ja" or "zh-CN": many signs are written differently in Japanese, Korean and Chinese.
    /// A text with Japanese or Korean letters decides for itself.
    /// </summary>
    public static string Language
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            TextLayout.ForgetAll();
        }
    } = "";

    /// <summary>
    /// Before the first text, all fonts that are installed are listed, which takes as long as opening a window. Any thread can do so beforehand.
    /// </summary>
    public static void ListInstalled() => _ = SKFontManager.Default;

    internal static FontMapper Mapper { get; } = new StyleMapper();

    /// <summary>Weights are 500, 600 and 700; others get the nearest.</summary>
    public static SKTypeface Get(TextFace face, int weight = 500, bool italic = false) => Load(
        face == TextFace.Title ? "ElMessiri_700Bold"
        : italic ? weight >= 600 ? "NotoSans_700Bold_Italic" : "NotoSans_500Medium_Italic"
        : weight >= 650 ? "NotoSans_700Bold" : weight >= 550 ? "NotoSans_600SemiBold" : "NotoSans_500Medium");

    /// <summary>The title face, if it has all letters of the text; the text face otherwise.</summary>
    internal static TextFace FaceFor(string text, TextFace wanted)
    {
        if (wanted == TextFace.Text)
            return wanted;
        using var font = Get(wanted).ToFont();
        foreach (var rune in text.EnumerateRunes())
        {
            if ((System.Text.Rune.IsLetter(rune) || System.Text.Rune.GetUnicodeCategory(rune) == UnicodeCategory.NonSpacingMark) && !font.ContainsGlyph(rune.Value))
                return TextFace.Text;
        }
        return wanted;
    }

    /// <summary>Chooses the signs for Chinese, Japanese and Korean before a text is laid out.</summary>
    internal static void Prepare(string text)
    {
        hanOfText = Language.StartsWith("ja", StringComparison.Ordinal) ? "NotoSansJP" : Language.StartsWith("ko", StringComparison.Ordinal) ? "NotoSansKR" : Han;
        foreach (var letter in text)
        {
            if (letter is >= '\u3040' and <= '\u30FF')
                hanOfText = "NotoSansJP";
            else if (letter is >= '\uAC00' and <= '\uD7AF')
                hanOfText = "NotoSansKR";
        }
    }

    /// <summary>Its letters have to be drawn bolder than they are.</summary>
    internal static bool LacksBold(SKTypeface typeface, int weight) =>
        weight >= Bold && (IsOpen("NotoSansJP", typeface) || IsOpen("NotoSansKR", typeface) || IsOpen(Han, typeface));

    private static bool IsOpen(string family, SKTypeface typeface) => Open.TryGetValue(family + OnlyWeight, out var known) && known == typeface;

    private static SKTypeface Load(string name)
    {
        if (Open.TryGetValue(name, out var typeface))
            return typeface;
        if (Assets.Find($"fonts/{name}.ttf") is { } path)
            typeface = SKTypeface.FromFile(path);
        if (typeface is null)
        {
            Log.Error($"The font {name} is missing in {Assets.Folder}; texts may be unreadable.");
            typeface = SKTypeface.Default;
        }
        return Open[name] = typeface;
    }

    private static string? FamilyOf(int letter) => letter switch
    {
        >= 0x0590 and <= 0x05FF or >= 0xFB1D and <= 0xFB4F => "NotoSansHebrew",
        >= 0x0600 and <= 0x08FF or >= 0xFB50 and <= 0xFDFF or >= 0xFE70 and <= 0xFEFE => "NotoSansArabic",
        >= 0x0E00 and <= 0x0E7F => "NotoSansThai",
        >= 0x1100 and <= 0x11FF or >= 0x3130 and <= 0x318F or >= 0xA960 and <= 0xA97F or >= 0xAC00 and <= 0xD7FF => "NotoSansKR",
        >= 0x3040 and <= 0x30FF or >= 0x31F0 and <= 0x31FF => "NotoSansJP",
        >= 0x2E80 and <= 0x9FFF or >= 0xF900 and <= 0xFAFF or >= 0xFF00 and <= 0xFFEF or >= 0x20000 and <= 0x3FFFF => hanOfText,
        _ => null,
    };

    private sealed class StyleMapper : FontMapper
    {
        public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) => ((RunStyle)style).Typeface;
    }

    /// <summary>Finds a font for a letter that the chosen one lacks: first ours, then whatever the device has.</summary>
    private sealed class Fallback : ICharacterMatcher
    {
        private readonly Dictionary<(int Letter, int Weight), SKTypeface?> device = [];

        public SKTypeface? MatchCharacter(string familyName, int weight, int width, SKFontStyleSlant slant, string[] bcp47, int character)
        {
            var weightName = weight >= Bold ? "_700Bold" : "_500Medium";
            var ownWeight = FamilyOf(character) is "NotoSansHebrew" or "NotoSansArabic" or "NotoSansThai" ? weightName : OnlyWeight;
            if (FamilyOf(character) is { } family && Having(character, family + ownWeight, Han + OnlyWeight, "NotoSansJP" + OnlyWeight, "NotoSansKR" + OnlyWeight) is { } ours)
                return ours;
            // Signs that steer a text have no picture in any font.
            if (character > 0x10FFFF || CharUnicodeInfo.GetUnicodeCategory(character) is UnicodeCategory.Format or UnicodeCategory.Control)
                return null;
            if (Having(character, "NotoSans" + weightName, "NotoEmoji_500Medium") is { } general)
                return general;
            if (!device.TryGetValue((character, weight), out var found))
                device[(character, weight)] = found = SKFontManager.Default.MatchCharacter(null, weight, width, slant, null, character);
            return found;
        }

        private static SKTypeface? Having(int character, params ReadOnlySpan<string> names)
        {
            foreach (var name in names)
            {
                var typeface = Load(name);
                using var font = typeface.ToFont();
                if (font.ContainsGlyph(character))
                    return typeface;
            }
            return null;
        }
    }
}
