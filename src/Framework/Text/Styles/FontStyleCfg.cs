using SkiaSharp;
using Velmora.Engine;

namespace RADadedudev;

public enum FontStyle
{
    Normal = 0,
    Bold = 1,
    Italic = 2,
    BoldAndItalic = 3,
}

/// <summary>How texts of one kind look.</summary>
public sealed record FontStyleCfg
{
    public SKColor color { get; init; } = SKColors.White;

    public float fontSize { get; init; } = 18;

    /// <summary>How far a text without room may shrink; 0 leaves that to the text.</summary>
    public float minFontSize { get; init; }

    /// <summary>Where a text that shrinks by itself begins.</summary>
    public float maxFontSize { get; init; }

    /// <summary>Bold and italic are the text's own matter.</summary>
    public bool ignoreFontStyle { get; init; }

    public FontStyle fontStyle { get; init; }

    public float lineSpacing { get; init; }

    public bool forceSmallCaps { get; init; }

    public TextFace? glyphFont { get; init; }
}

/// <summary>What one text does differently; only what is given counts.</summary>
public sealed record FontStyleOverride
{
    public SKColor? color { get; init; }

    public float? fontSize { get; init; }

    public float? minFontSize { get; init; }

    public float? maxFontSize { get; init; }

    /// <summary>Must be true for <see cref="fontStyle"/> to count.</summary>
    public bool? ignoreFontStyle { get; init; }

    public FontStyle? fontStyle { get; init; }

    public float? lineSpacing { get; init; }

    public bool? forceSmallCaps { get; init; }

    public TextFace? glyphFont { get; init; }

    public SKColorF? multiplyColor { get; init; }

    public SKColorF? addColor { get; init; }

    public float? multiplyFontSize { get; init; }

    public float? addFontSize { get; init; }

    public float? addLineHeight { get; init; }

    public bool? autoSize { get; init; }
}
