/*
 * Carries a look from a source to a label: ReadFrom fills the fields, ApplyOverride and Correct
 * may alter them, and WriteTo puts them on the target. excludeCopyMask gathers along the way what
 * the target keeps. ApplyOverride has to follow ReadFrom, which would otherwise overwrite its
 * values. Arithmetic given in an override waits until WriteTo, so it acts on the result of an
 * earlier Correct.
 */
using SkiaSharp;
using Velmora.Engine;

namespace RADadedudev.GlyphTextHelper;

/// <summary>The look of a text, taken from a label or a style and put on another label.</summary>
public sealed class Properties
{
    private TextFormat format = new();
    private SKColorF color = SKColors.White;
    private HorizontalAlign align;
    private VerticalAlign verticalAlign;
    private float minSize;
    /// <summary>
    /// Null when the style names none. It only serves ApplyOverride as a starting size for texts
    /// that shrink by themselves.
    /// </summary>
    private float? maxSize;
    private bool isTarget;
    /// <summary>
    /// Null keeps the weight and italics of the target, whereas Normal sets weight 500 and upright
    /// letters.
    /// </summary>
    private FontStyle? fontStyle;

    /// <summary>Its corrections come last, when everybody else has had his say.</summary>
    private FontStyleOverride? corrections;

    [Flags]
    public enum Mask
    {
        None = 0,
        Anchor = 1,
        Alignment = 2,
        Color = 4,
        Font = 8,
        FontStyle = 16,
        FontSize = 32,
        FontMinSize = 64,
        FontMaxSize = 128,
        LineSpacing = 256,
        RaycastTarget = 512,
        AutoSizing = 1024,
        OverflowMode = 2048,
    }

    /// <summary>What stays as it is on the label that is written to.</summary>
    public Mask excludeCopyMask { get; set; }

    public void ReadFrom(Label label) =>
        (format, color, align, verticalAlign, minSize, isTarget) = (label.Format, label.Color, label.Align, label.VerticalAlign, label.MinSize, label.IsTarget);

    /// <summary>A style says nothing of places and of what happens without room.</summary>
    public void ReadFrom(FontStyleCfg style)
    {
        // Added to the mask, so exclusions the caller set before stay in force.
        excludeCopyMask |= Mask.Anchor | Mask.Alignment | Mask.RaycastTarget | Mask.AutoSizing | Mask.OverflowMode;
        if (style.glyphFont is null)
            excludeCopyMask |= Mask.Font;
        format = format with { Face = style.glyphFont ?? format.Face, Size = style.fontSize, LineHeight = style.lineSpacing };
        (color, minSize, maxSize) = (style.color, style.minFontSize, style.maxFontSize > 0 ? style.maxFontSize : null);
    }

    public void ApplyOverride(FontStyleOverride? own)
    {
        if (own is null)
            return;
        if (own.glyphFont is { } face)
        {
            // Undoes the exclusion that a style without a face has set; the face given here would
            // otherwise not be written.
            excludeCopyMask &= ~Mask.Font;
            format = format with { Face = face };
        }

        // A text that sizes itself starts from its largest size. With a style maximum of 30 and an
        // override fontSize of 20, autoSize gives 30 and its absence gives 20; if nothing is
        // given, the size already read stays.
        var size = own.autoSize == true ? own.maxFontSize ?? maxSize ?? own.fontSize : own.fontSize;
        format = format with { Size = size ?? format.Size, LineHeight = own.lineSpacing ?? format.LineHeight };
        color = own.color ?? color;
        minSize = own.minFontSize ?? minSize;
        if (own.ignoreFontStyle == true)
            fontStyle = own.fontStyle;
        // Only remembered here. With size 20, a Correct that multiplies by 1.5 and an override
        // that adds 2, the result is 20 * 1.5 + 2 = 32; adding at once would give 33.
        corrections = own;
    }

    public void Correct(SKColorF multiplyColor, SKColorF addColor, float multiplyFontSize, float addFontSize, float addLineHeight)
    {
        // Multiplies before adding, channel by channel, without clamping: 0.8 * 1.5 stays 1.2 for
        // a correction that follows.
        color = new(
            (color.Red * multiplyColor.Red) + addColor.Red,
            (color.Green * multiplyColor.Green) + addColor.Green,
            (color.Blue * multiplyColor.Blue) + addColor.Blue,
            (color.Alpha * multiplyColor.Alpha) + addColor.Alpha);
        format = format with { Size = format.Size * multiplyFontSize + addFontSize, LineHeight = format.LineHeight + addLineHeight };
    }

    public void WriteTo(Label label)
    {
        // What the override leaves out becomes neutral, 1 for factors and 0 for sums.
        if (corrections is { } own)
            Correct(own.multiplyColor ?? new(1, 1, 1, 1), own.addColor ?? new(0, 0, 0, 0), own.multiplyFontSize ?? 1, own.addFontSize ?? 0, own.addLineHeight ?? 0);
        // The result is now in the fields, so a second WriteTo must not correct it again.
        corrections = null;
        var old = label.Format;
        // Capitals and lines through or below a text say something that no style may take away.
        var keepsStyle = fontStyle is null || old.Case != LetterCase.AsWritten || old.IsUnderlined || old.IsStruckOut || Excludes(Mask.FontStyle);
        label.Format = old with
        {
            Face = Excludes(Mask.Font) ? old.Face : format.Face,
            Size = Excludes(Mask.FontSize) ? old.Size : format.Size,
            LineHeight = Excludes(Mask.LineSpacing) ? old.LineHeight : format.LineHeight,
            Weight = keepsStyle ? old.Weight : fontStyle is FontStyle.Bold or FontStyle.BoldAndItalic ? 700 : 500,
            IsItalic = keepsStyle ? old.IsItalic : fontStyle is FontStyle.Italic or FontStyle.BoldAndItalic,
            MaxLines = Excludes(Mask.OverflowMode) ? old.MaxLines : format.MaxLines,
            HasEllipsis = Excludes(Mask.OverflowMode) ? old.HasEllipsis : format.HasEllipsis,
        };
        if (!Excludes(Mask.Alignment))
            (label.Align, label.VerticalAlign) = (align, verticalAlign);
        if (!Excludes(Mask.Color))
            label.Color = (SKColor)color;
        // 0 means that no minimum was given, and the label keeps its own.
        if (!Excludes(Mask.FontMinSize) && minSize > 0)
            label.MinSize = minSize;
        if (!Excludes(Mask.RaycastTarget))
            label.IsTarget = isTarget;
    }

    private bool Excludes(Mask what) => (excludeCopyMask & what) != 0;
}
