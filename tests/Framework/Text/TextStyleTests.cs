/*
 * Checks how a TextStyle works out the look of the Label on its node, and what CopyTextProperties
 * takes over from another label. The numbers show the order of the steps: a factor is applied
 * first and an addition second, for size as for colour.
 */
using RADadedudev;
using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Tests.Framework.Text;

public sealed class TextStyleTests : TestFrames
{
    [Fact]
    public void A_style_is_corrected_and_follows_its_changes()
    {
        var node = NewNode("text");
        var label = node.Add<Label>();
        // Set before the style arrives, to show that a style without a word on weight or lines
        // leaves both alone.
        label.Format = label.Format with { Weight = 700, MaxLines = 1 };
        var style = node.Add<TextStyle>();
        (style.MultiplyColor, style.AddColor) = (new(0.5f, 0.5f, 0.5f, 1), new(0, 0.2f, 0, 0));
        (style.multiplyFontSize, style.addFontSize) = (1.5f, 2);
        style.UsedStyle = new() { color = SKColors.Red, fontSize = 20 };
        // Red is 255 × 0.5, rounded to 128; green is 0 × 0.5 + 0.2, which is 51 of 255; the size
        // is 20 × 1.5 + 2 = 32.
        Assert.Equal((new SKColor(128, 51, 0), 32f, 700, 1), (label.Color, label.Size, label.Weight, label.MaxLines));

        style.fontStyleOverride = new() { ignoreFontStyle = true, fontStyle = FontStyle.Italic, forceSmallCaps = true };
        Assert.Equal((500, true, LetterCase.SmallCapitals), (label.Weight, label.IsItalic, label.Format.Case));

        // The component's corrections first, then those of its override.
        style.fontStyleOverride = new() { multiplyFontSize = 2, addFontSize = 1 };
        // 20 × 1.5 + 2 = 32, then 32 × 2 + 1 = 65.
        Assert.Equal(65f, label.Size);
    }

    /// <summary>
    /// The override's own largest size wins over that of the style. Without shrinking, or with a
    /// largest size of 0, the plain size of 20 holds.
    /// </summary>
    [Theory]
    [InlineData(30, true, null, 30)]
    [InlineData(30, true, 24f, 24)]
    [InlineData(30, null, null, 20)]
    [InlineData(0, true, null, 20)]
    public void A_text_that_shrinks_by_itself_begins_at_the_largest_size_of_its_style(float largest, bool? shrinks, float? own, float size)
    {
        var node = NewNode("text");
        var style = node.Add<TextStyle>();
        style.fontStyleOverride = new() { autoSize = shrinks, maxFontSize = own };
        style.UsedStyle = new() { fontSize = 20, maxFontSize = largest };
        var label = node.Add<Label>();
        // The label came after the style was set, so the style is applied once more.
        style.UpdateText();
        Assert.Equal(size, label.Size);
    }

    [Fact]
    public void A_copy_looks_like_its_source()
    {
        var source = NewNode("source").Add<Label>();
        (source.Size, source.Color, source.Weight) = (30, SKColors.Blue, 700);
        var node = NewNode("copy");
        var label = node.Add<Label>();
        var copy = node.Add<CopyTextProperties>();
        (copy.sourceText, copy.excludeColor) = (source, true);
        copy.Initialize();
        // Only the size comes from the source here: the colour is excluded, and the weight reads
        // 500 although the source has 700.
        Assert.Equal((30f, SKColors.White, 500), (label.Size, label.Color, label.Weight));
    }
}
