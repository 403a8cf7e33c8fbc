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
        label.Format = label.Format with { Weight = 700, MaxLines = 1 };
        var style = node.Add<TextStyle>();
        (style.MultiplyColor, style.AddColor) = (new(0.5f, 0.5f, 0.5f, 1), new(0, 0.2f, 0, 0));
        (style.multiplyFontSize, style.addFontSize) = (1.5f, 2);
        style.UsedStyle = new() { color = SKColors.Red, fontSize = 20 };
        Assert.Equal((new SKColor(128, 51, 0), 32f, 700, 1), (label.Color, label.Size, label.Weight, label.MaxLines));

        style.fontStyleOverride = new() { ignoreFontStyle = true, fontStyle = FontStyle.Italic, forceSmallCaps = true };
        Assert.Equal((500, true, LetterCase.SmallCapitals), (label.Weight, label.IsItalic, label.Format.Case));

        // The component's corrections first, then those of its override.
        style.fontStyleOverride = new() { multiplyFontSize = 2, addFontSize = 1 };
        Assert.Equal(65f, label.Size);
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
        Assert.Equal((30f, SKColors.White, 500), (label.Size, label.Color, label.Weight));
    }
}
