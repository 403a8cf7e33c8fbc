/*
 * Checks the path of a text from markup to measured lines. Markup.Parse splits it into runs with a
 * look each, TextLayout sets them in a format, and Label measures, shrinks, cuts and finds links
 * on top of that. Expected sizes follow from a fixed line height or from comparing two
 * measurements, so they need no knowledge of a font's exact widths.
 */
using Velmora.Engine;

namespace Velmora.Tests.Engine.Text;

public sealed class TextTests : IDisposable
{
    public void Dispose() => Stage.Clear();

    /// <summary>
    /// Runs are written as Describe puts them, joined by a bar. Tags may overlap, as in the second
    /// row, where closing b leaves i open. A closing tag without an opening one vanishes but still
    /// ends the run, while unknown or unfinished tags stay as text. Colours come back with their
    /// opacity in front, so A51D16 reads ffa51d16, and a picture stands in the text as the single
    /// character U+FFFC.
    /// </summary>
    [Theory]
    [InlineData("a<b>b</b>c", "a|b:b|c")]
    [InlineData("<b>x<i>y</b>z</i>", "x:b|y:bi|z:i")]
    [InlineData("<color=#A51D16>red</color>", "red:#ffa51d16")]
    [InlineData("<color=nonsense>as before</color>", "as before")]
    [InlineData("<link=\"player 7\">Mia</link>", "Mia:->player 7")]
    [InlineData("never </b>closed <u>here", "never |closed |here:u")]
    [InlineData("1 < 2, <3 and <unknown>", "1 < 2, <3 and <unknown>")]
    [InlineData("one<br/>two</br>three", "one\ntwo\nthree")]
    [InlineData("<sprite=\"smileys\" index=4>", "\uFFFC:[smileys/4]")]
    [InlineData("<sprite=\"icons\" name=\"ic_hero\">!", "\uFFFC:[icons/ic_hero]|!")]
    [InlineData("<nobr>a b</nobr> c", "a\u00A0b| c")]
    [InlineData("<", "<")]
    [InlineData("a<<b>b", "a<|b:b")]
    [InlineData("<b", "<b")]
    [InlineData("<color=>x", "x")]
    public void Markup_reads(string markup, string expected) => Assert.Equal(expected, string.Join('|', Markup.Parse(markup).Select(Describe)));

    [Fact]
    public void A_name_from_outside_stays_text_inside_markup()
    {
        const string name = "<link=\"x\"><b>Mia</b></link>";

        var runs = Markup.Parse($"<b>{Markup.Escape(name)}</b> attacks");

        // The first run holds the whole name with its tags as letters, bold from the markup around
        // it but without a link.
        Assert.Equal((name, true, null), (runs[0].Text, runs[0].Look.IsBold, runs[0].Look.Link));
        Assert.Equal($"{name} attacks", Markup.ToPlain($"<b>{Markup.Escape(name)}</b> attacks"));
    }

    [Theory]
    [InlineData("ж")]
    [InlineData("λ")]
    [InlineData("ế")]
    [InlineData("ب")]
    [InlineData("ש")]
    [InlineData("ท")]
    [InlineData("简")]
    [InlineData("の")]
    [InlineData("한")]
    [InlineData("😀")]
    public void Every_script_has_a_font_in_both_faces(string letter)
    {
        // No character is assigned here, so it is drawn as any missing one is. A letter that looks
        // the same has no font.
        const string unassigned = "\U0003FFFD";
        foreach (var face in Enum.GetValues<TextFace>())
            Assert.NotEqual(Drawn.Letters(unassigned, new() { Face = face }), Drawn.Letters(letter, new() { Face = face }));
    }

    /// <summary>
    /// The mark is a separate character after the e. The whole text changes to the other face, not
    /// just the one letter.
    /// </summary>
    [Fact]
    public void A_mark_that_the_title_face_lacks_is_no_box() =>
        Assert.Equal(TextFace.Text, new TextLayout("Zoe\u0308", new() { Face = TextFace.Title }).Format.Face);

    [Fact]
    public void Lines_are_equally_far_apart_whatever_they_hold()
    {
        var format = new TextFormat { LineHeight = 25 };

        // Four lines of 25, the empty one included, though the scripts may come from different
        // fonts.
        Assert.Equal(100, new TextLayout("Latin\nالعربية\n\n日本語", format).Height);
        Assert.Equal(50, new TextLayout("Latin\nالعربية\n日本語", format with { MaxLines = 2 }).Height);
    }

    [Fact]
    public void A_long_text_in_several_scripts_needs_no_more_memory_than_it_is_long()
    {
        // 16 characters, repeated 500 times, make 8000 with a change of direction or script at
        // nearly every word.
        var text = string.Concat(Enumerable.Repeat("hello שלום عالم ", 500));
        var field = new Node("field").Add<TextField>();
        (field.IsMultiline, field.Text) = (true, text);
        // Counted after the text is set, so only layout and measuring add to it, and only on this
        // thread, so other tests don't disturb the number.
        var before = GC.GetAllocatedBytesForCurrentThread();
        _ = new TextLayout([new(text, TextLook.Plain)], new() { Size = 19 }, 500);
        field.Measure(500);
        // The division drops the remainder, so anything below 21 million bytes passes.
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - before) / 1_000_000, 0, 20);
    }

    [Fact]
    public void Letters_are_set_in_the_case_that_was_asked_for()
    {
        float Width(string text, LetterCase letters = LetterCase.AsWritten) => new TextLayout(text, new() { Case = letters }).Width;

        Assert.Equal(Width("ABC"), Width("aBc", LetterCase.Upper));
        Assert.Equal(Width("abc"), Width("aBc", LetterCase.Lower));
        // The capital keeps its full size, and the small letters become capitals at 0.8 of it.
        Assert.Equal(Width("A") + 0.8f * Width("BC"), Width("Abc", LetterCase.SmallCapitals), 0.5f);
    }

    [Fact]
    public void A_long_name_shrinks_first_and_is_cut_then()
    {
        var label = Drawn.Place<Label>(120, 30);
        (label.MaxLines, label.MinSize) = (1, 13);

        label.Text = "Saltmere by the";
        Assert.False(label.IsCut);
        // Too long even at the smallest size of 13. The next, shorter text shows that IsCut is
        // worked out anew.
        label.Text = "Saltmere by the northern sea";
        Assert.True(label.IsCut);
        label.Text = "Saltmere";
        Assert.False(label.IsCut);
    }

    [Fact]
    public void In_the_middle_no_last_word_stands_alone()
    {
        var label = new Node("label").Add<Label>();
        (label.Text, label.Size) = ("Whoever finishes one first wins this world", 18);
        // Just too narrow for one line, so a plain break leaves a long first line and a very short
        // second one.
        var width = label.Measure(float.PositiveInfinity).Width - 20;
        Assert.True(label.Measure(width).Width > width * 0.8f);

        label.Align = HorizontalAlign.Center;
        Assert.Equal(label.Measure(float.PositiveInfinity).Height * 2, label.Measure(width).Height, 0.1f);
        // Centred text still takes two lines, but they are broken to similar lengths, so the wider
        // one stays well below the full width.
        Assert.True(label.Measure(width).Width < width * 0.65f);
    }

    [Fact]
    public void A_text_asks_for_the_height_that_its_width_needs()
    {
        var label = Drawn.Place<Label>(100, 100);
        label.LineHeight = 20;
        label.Text = "Some words that need three lines";

        var natural = label.Measure(float.PositiveInfinity);
        Assert.Equal(20, natural.Height);
        // The width a label asked for must be enough for it. A rounding error here would wrap the
        // last word.
        Assert.Equal(natural, label.Measure(natural.Width));
        Assert.Equal(60, label.Measure(natural.Width * 0.45f).Height);
        // With no width at all, the longest word still sets the least width.
        Assert.True(label.Measure(0).Width > 30, "Words are not broken apart.");

        label.Text = new('x', 60);
        Assert.True(label.Measure(100).Height > 60, "One that is too long stands on several lines.");
        label.Text = new('W', 3000);
        Assert.True(label.Measure(100).Width < 500, "What is no word pushes nothing aside.");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_link_is_found_under_its_words_on_whichever_side_they_are(bool rightToLeft)
    {
        // With lines of 30 in a box of 60, heights of -15 and -45 below its upper edge run through
        // the middle of the first and the second line.
        var label = Drawn.Place<Label>(300, 60);
        (label.IsMarkup, label.LineHeight, label.VerticalAlign) = (true, 30, VerticalAlign.Top);
        label.Text = "Hello<br>by <link=\"player 7\">Mia</link>";
        Screen.IsRightToLeft = rightToLeft;

        var found = new List<float>();
        for (var x = 0; x < 300; x++)
        {
            Assert.Null(label.FindLink(label.Box.ToWorld(new(x, -15))));
            if (label.FindLink(label.Box.ToWorld(new(x, -45))) == "player 7")
                found.Add(x);
        }

        // Static, and so put back before the last two asserts, which may throw.
        Screen.IsRightToLeft = false;
        Assert.InRange(found.Count, 20, 45);
        // The first hit is the left edge of "Mia": shortly after "by " when lines begin at the
        // left, near the right end of the 300 when they begin there.
        Assert.InRange(found[0], rightToLeft ? 250 : 15, rightToLeft ? 285 : 50);
    }

    /// <summary>
    /// Writes a run as its text, a colon and its signs in a fixed order: b, i, u, colour, link,
    /// picture. A plain run is its text alone, so "a" stays "a".
    /// </summary>
    private static string Describe(TextRun run)
    {
        var look = run.Look;
        var signs = (look.IsBold ? "b" : "") + (look.IsItalic ? "i" : "") + (look.IsUnderlined ? "u" : "") + look.Color
            + (look.Link is null ? "" : "->" + look.Link) + (look.Picture is null ? "" : $"[{look.Picture}]");
        return signs.Length == 0 ? run.Text : $"{run.Text}:{signs}";
    }
}
