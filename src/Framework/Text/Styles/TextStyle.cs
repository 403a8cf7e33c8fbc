/*
 * Works out a look from UsedStyle, the override and this component's own factors, and writes it to
 * the label on the same node. OnCreated writes it first; after that, a property that takes a
 * different value runs UpdateText again through Change.
 */
using RADadedudev.GlyphTextHelper;
using SkiaSharp;
using Velmora.Engine;

namespace RADadedudev;

/// <summary>Puts a style on the label beside it, when it wakes and whenever the style changes.</summary>
public sealed class TextStyle : Component
{
    /// <summary>
    /// Until OnCreated, setters only store their values, so a half-filled component writes nothing
    /// to the label.
    /// </summary>
    private bool isAwake;

    [Stored] public FontStyleCfg? UsedStyle { get; set => Change(ref field, value); }

    [Stored] public FontStyleOverride? fontStyleOverride { get; set => Change(ref field, value); }

    [Stored] public SKColorF MultiplyColor { get; set => Change(ref field, value); } = new(1, 1, 1, 1);

    [Stored] public SKColorF AddColor { get; set => Change(ref field, value); } = new(0, 0, 0, 0);

    [Stored] public float multiplyFontSize { get; set => Change(ref field, value); } = 1;

    [Stored] public float addFontSize { get; set => Change(ref field, value); }

    [Stored] public float addLineHeight { get; set => Change(ref field, value); }

    public void UpdateText()
    {
        if (UsedStyle is null || Node.Get<Label>() is not { } label)
            return;
        var properties = new Properties();
        properties.ReadFrom(UsedStyle);
        properties.ApplyOverride(fontStyleOverride);
        // A colour that is bound changes with its value.
        if (Node.GetAll<ComponentColorBinding>().Any(static binding => binding.selectedComponentValue.EndsWith("/color", StringComparison.OrdinalIgnoreCase)))
            properties.excludeCopyMask |= Properties.Mask.Color;
        // The style has the last word here: a font style set by the override is then not written
        // either.
        if (UsedStyle.ignoreFontStyle)
            properties.excludeCopyMask |= Properties.Mask.FontStyle;
        // Comes before the override's own factors and sums, which WriteTo applies.
        properties.Correct(MultiplyColor, AddColor, multiplyFontSize, addFontSize, addLineHeight);
        properties.WriteTo(label);
        // Needs the label as WriteTo left it. An override of false beats a style that asks for
        // small capitals, and a label in upper case stays so.
        if ((fontStyleOverride?.forceSmallCaps ?? UsedStyle.forceSmallCaps) && label.Format.Case != LetterCase.Upper)
            label.Format = label.Format with { Case = LetterCase.SmallCapitals };
    }

    protected override void OnCreated()
    {
        isAwake = true;
        UpdateText();
    }

    private void Change<T>(ref T field, T value)
    {
        // Styles and overrides are records, so another instance with equal contents is no change.
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (isAwake)
            UpdateText();
    }
}
