using SkiaSharp;
using Topten.RichTextKit;

namespace Velmora.Engine;

/// <summary>What the paragraph machine must know of one run. Colours and lines of a <see cref="TextLayout"/> are not among it.</summary>
internal sealed class RunStyle(SKTypeface typeface, float size, TextLook look) : IStyle
{
    public SKTypeface Typeface => typeface;

    public TextLook Look => look;

    public string FontFamily => typeface.FamilyName;

    public float FontSize => size;

    public int FontWeight { get; } = typeface.FontWeight;

    public SKFontStyleWidth FontWidth => SKFontStyleWidth.Normal;

    public bool FontItalic => false;

    public UnderlineStyle Underline { get; init; }

    public StrikeThroughStyle StrikeThrough => StrikeThroughStyle.None;

    public float LineHeight => 1;

    public SKColor TextColor { get; init; }

    public SKColor BackgroundColor => SKColors.Empty;

    public SKColor HaloColor => SKColors.Empty;

    public float HaloWidth => 0;

    public float HaloBlur => 0;

    /// <summary>Makes a run with a picture as wide as the picture.</summary>
    public float LetterSpacing { get; init; }

    public FontVariant FontVariant => FontVariant.Normal;

    public TextDirection TextDirection => TextDirection.Auto;

    public char ReplacementCharacter => '\0';
}
