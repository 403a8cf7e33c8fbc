/*
 * Checks how a key becomes a shown text: the lookup with its fallback, the placeholders with their
 * filters, the conditions in square brackets, and the marks that keep numbers and names in order
 * in right-to-left text. Most tests go through Translated, which puts a single text into the
 * language and calls DoTranslate directly; the last one drives the Translate component. Culture
 * and writing direction are static, so Dispose sets both back.
 */
using System.Globalization;
using RADadedudev;
using Velmora.Engine;
using Velmora.Framework;

namespace Velmora.Tests.Framework.Text;

public sealed class TranslateTests : TestFrames
{
    private readonly CultureInfo culture = CultureInfo.CurrentCulture;

    public TranslateTests() => CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("en-US");

    public override void Dispose()
    {
        CultureInfo.CurrentCulture = culture;
        Screen.IsRightToLeft = false;
        base.Dispose();
    }

    /// <summary>
    /// Replaces the whole language at each call, so an earlier result can be used as a value but an
    /// earlier text is gone. A value name given twice would throw in ToDictionary.
    /// </summary>
    private static string Translated(string text, params (string Name, string? Value)[] values)
    {
        Config.language = new Dictionary<string, string> { ["key"] = text, ["unit.3"] = "Scout" };
        return Translate.DoTranslate("key", values.ToDictionary(static pair => pair.Name, static pair => pair.Value));
    }

    /// <summary>
    /// "a" stands in both and the language wins; "b" is found only in the fallback; "c" is in
    /// neither and shows its key between exclamation marks.
    /// </summary>
    [Fact]
    public void A_key_is_looked_for_in_the_language_then_in_the_fallback()
    {
        Config.fallbackLanguage = new Dictionary<string, string> { ["a"] = "y", ["b"] = "z" };
        Config.language = new Dictionary<string, string> { ["a"] = "x" };
        Assert.Equal("x z !!c!!", $"{Translate.DoTranslate("a")} {Translate.DoTranslate("b")} {Translate.DoTranslate("c")}");
    }

    /// <summary>
    /// A condition prints its words only where it holds: 21 % 10 is 1 and gives "21st", 12 % 10 is
    /// 2 and gives nothing. What can't be read as grammar stays as it was written, such as a
    /// bracket that isn't closed, a name with a blank or an unknown filter. A well-formed name
    /// without a value becomes empty. The Date row lies beyond the year 9999 in seconds and in
    /// milliseconds alike, so the value itself is written.
    /// </summary>
    [Theory]
    [InlineData("{{n}} [n=1:unit][n!1:units]", "1", "1 unit")]
    [InlineData("{{n}} [n=1:unit][n!1:units]", "3", "3 units")]
    [InlineData("{{n}} [n>1:many][n<2:few]", "5", "5 many")]
    [InlineData("{{n}}[n=2-4:a]", "3", "3a")]
    [InlineData("{{n}}[n=2-4:a]", "7", "7")]
    [InlineData("{{n}}[n%10=1:st]", "21", "21st")]
    [InlineData("{{n}}[n%10=1:st]", "12", "12")]
    [InlineData("{{n}}[n#10=1:x]", "1", "1")]
    [InlineData("{{n}}[n#10=1:x]", "11", "11x")]
    [InlineData("[n>1:{{n}} days][n=1:{{n}} day]", "1", "1 day")]
    [InlineData("{{n}} [n=1:unfinished", "1", "1 [n=1:unfinished")]
    [InlineData("{{n}} [n=", "1", "1 [n=")]
    [InlineData("{{n|Round|1}} left", "12.345", "12.3 left")]
    [InlineData("{{n}} and {{n}}, {{a b}}, {{lost}}.", "1", "1 and 1, {{a b}}, .")]
    [InlineData("{{n|NoSuchFilter}}", "1", "{{n|NoSuchFilter}}")]
    [InlineData("{{n|TranslateSuffixFor|unit.}}", "3", "Scout")]
    [InlineData("{{n|Date}} and more", "999999999999999", "999999999999999 and more")]
    public void A_text_with_a_value_reads(string text, string value, string expected) => Assert.Equal(expected, Translated(text, ("n", value)));

    /// <summary>
    /// "c" and "count" both occur in the name "count", and the later one gives 2. "cnt" doesn't
    /// occur in it, so there is no value and Round writes 0.
    /// </summary>
    [Fact]
    public void A_name_without_its_own_value_takes_the_last_that_it_contains()
    {
        Assert.Equal("2 left", Translated("{{count|Round|1}} left", ("c", "1"), ("count", "2")));
        Assert.Equal("0 left", Translated("{{count|Round|1}} left", ("cnt", "1")));
    }

    /// <summary>
    /// The typed name holds a condition that 2 would fulfil and a placeholder that has a value, yet
    /// it must come out letter by letter.
    /// </summary>
    [Fact]
    public void What_a_player_typed_is_no_grammar_and_no_placeholder() =>
        Assert.Equal("[n>1:{{gold}}] has 2 villages", Translated("{{name}} has {{n}} [n=1:village][n>1:villages]", ("name", "[n>1:{{gold}}]"), ("n", "2"), ("gold", "7")));

    /// <summary>
    /// Conditions go by the number and not by how it is written: 0,5 is still below 1 and 1,200
    /// still above 9. Without a filter the value appears as it was given, so German shows 0.5
    /// there.
    /// </summary>
    [Theory]
    [InlineData("en-US", "{{n|Round|1}} [n>1:more][n<1:less]", "0.5", "0.5 less")]
    [InlineData("de-DE", "{{n|Round|1}} [n>1:mehr][n<1:weniger]", "0.5", "0,5 weniger")]
    [InlineData("de-DE", "{{n}} [n=1:Dorf][n!1:Dörfer]", "0.5", "0.5 Dörfer")]
    [InlineData("de-DE", "{{n|LongNumber}} [n=1:Dorf][n!1:Dörfer]", "1234", "1.234 Dörfer")]
    [InlineData("ar-EG", "[n=1:قرية واحدة][n=2:قريتان][n=3-9:{{n}} قرى][n>9:{{n}} قرية]", "2", "قريتان")]
    [InlineData("ar-EG", "[n=1:قرية واحدة][n=2:قريتان][n=3-9:{{n}} قرى][n>9:{{n}} قرية]", "7", "7 قرى")]
    [InlineData("ar-EG", "[n=1:قرية واحدة][n=2:قريتان][n=3-9:{{n}} قرى][n>9:{{n}} قرية]", "1200", "1200 قرية")]
    [InlineData("ar-EG", "{{n|LongNumber}} [n>9:قرية]", "1200", "1,200 قرية")]
    public void Each_language_has_its_own_numbers_and_words(string language, string text, string value, string expected)
    {
        CultureInfo.CurrentCulture = PlayerCulture.Of(language, CultureInfo.InvariantCulture);
        Assert.Equal(expected, Translated(text, ("n", value)));
    }

    /// <summary>
    /// U+2066 opens a left-to-right stretch, U+2068 one that takes its direction from its first
    /// strong letter, and U+2069 closes either. The colour gets no marks, because they would break
    /// the tag it stands in.
    /// </summary>
    [Fact]
    public void From_right_to_left_numbers_and_names_keep_their_own_order()
    {
        Screen.IsRightToLeft = true;
        Assert.Equal(
            "<color=#FF0000>\u2068Oak (3)\u2069</color>: \u2066−7\u2069 قرى",
            Translated("<color={{color}}>{{name}}</color>: {{n}} قرى", ("color", "#FF0000"), ("name", "Oak (3)"), ("n", "-7")));
        // The sign and the percent sign of the text belong to the number and must stand inside its
        // marks.
        Assert.Equal("\u2066+25%\u2069 خشب", Translated("+{{n}}% خشب", ("n", "25")));
        Assert.Equal("\u2066+25\u2069 خشب", Translated("{{n|LongNumber|1}} خشب", ("n", "25")));
        var length = Translated("{{n}} ساعة", ("n", "4"));
        // The inserted value already carries marks around its 4 and must not get a second pair.
        Assert.Equal("قبل \u20664\u2069 ساعة", Translated("قبل {{time}}", ("time", length)));
    }

    /// <summary>
    /// The direction is left to right here. Without marks the 12 would be drawn as part of the
    /// Hebrew run before it; the other values need none.
    /// </summary>
    [Fact]
    public void A_name_from_right_to_left_leaves_the_number_behind_it_in_its_place() =>
        Assert.Equal("\u2068נועה\u2069 12: Oak", Translated("{{name}} {{n}}: {{other}}", ("name", "נועה"), ("n", "12"), ("other", "Oak")));

    [Fact]
    public void A_component_shows_its_key_with_values_and_follows_them()
    {
        Config.language = new Dictionary<string, string> { ["building.5"] = "Level {{level}} <b>sawmill</b>", ["building.6"] = "Mill", ["building.1"] = "Woodcutter" };
        var node = NewNode("text");
        var label = node.Add<Label>();
        var translate = node.Add<Translate>();
        (translate.prefix, translate.replacementKeys) = ("building.", ["level"]);
        (translate.bindedFieldDefaultValue, translate.bindedFieldNames) = (["5", "<12>"], []);
        Frame();
        // The first value completes the key to "building.5" and the second fills "level". ToPlain
        // drops the tag of the text but keeps "<12>", so a value must not turn into markup.
        Assert.Equal("Level <12> sawmill", Markup.ToPlain(label.Text));
        translate.SetNewKey("6");
        // The prefix still applies to the new key, and the label changes without a frame.
        Assert.Equal("Mill", label.Text);
    }
}
