/*
 * Pins down how texts from the server are cleaned for display: DecodeBrowserHtmlString for running
 * text, DecodeBrowserName for names on one line, and StripHtmlTags for removing markup. Each case
 * pairs an input with the exact string expected.
 */
using DODezade.Utilities;

namespace Velmora.Tests.Client.Backend;

public sealed class ServerTextTests
{
    /// <summary>
    /// Direction marks vanish, and a letter keeps at most three combining marks: of the eight
    /// characters after "Zo" three stay, and the mark U+202E between them does not restart the
    /// count, while the e does.
    /// </summary>
    [Theory]
    [InlineData(null, "")]
    [InlineData("Oak & Elm", "Oak & Elm")]
    [InlineData("&lt;Oak&gt; &amp; Elm &plus; &#233;", "<Oak> & Elm + é")]
    [InlineData("\u200FOak\u202E", "Oak")]
    [InlineData("one<br />two<br>three", "one\ntwo\nthree")]
    [InlineData("a <strong>bold</strong> word", "a <b>bold</b> word")]
    [InlineData("Zo\u0308\u0304\u0301\u0301\u202E\u0301\u0301\u0301e\u0301", "Zo\u0308\u0304\u0301e\u0301")]
    [InlineData("one\u2028two\vthree", "one\ntwo\nthree")]
    public void A_server_text_is_shown_as(string? text, string shown) => Assert.Equal(shown, text.DecodeBrowserHtmlString());

    /// <summary>
    /// The line break is only a tag after decoding, so decoding has to come before breaks turn into
    /// spaces.
    /// </summary>
    [Fact]
    public void A_name_stands_in_one_line() => Assert.Equal("Oak Elm Ash", "Oak&lt;br&gt;Elm\u2029Ash".DecodeBrowserName());

    /// <summary>
    /// Each horse takes two UTF-16 units and the x one, so a cut at an even index would split a
    /// pair; 49 whole horses stay before the ellipsis.
    /// </summary>
    [Fact]
    public void Of_a_name_without_an_end_the_beginning_is_shown() =>
        Assert.Equal($"x{string.Concat(Enumerable.Repeat("\U0001F40E", 49))}…", $"x{string.Concat(Enumerable.Repeat("\U0001F40E", 5000))}".DecodeBrowserName());

    /// <summary>
    /// Null and empty give an empty string, while a name made only of blanks, invisible characters
    /// or marks without a letter gives the "nameless" text.
    /// </summary>
    [Theory]
    [InlineData(null, true)]
    [InlineData("", true)]
    [InlineData("\u30A2", true)]
    [InlineData("e\u0301", true)]
    [InlineData("\U0001F40E", true)]
    [InlineData("&nbsp;\t", false)]
    [InlineData("\u3164\u2800", false)]
    [InlineData("\u200B\u2060\u202E", false)]
    [InlineData("\u0301\u0302", false)]
    [InlineData("\U000E0020", false)]
    public void A_name_can_be_seen(string? name, bool isShown)
    {
        Config.language = new Dictionary<string, string> { ["nameless"] = "No name" };
        Assert.Equal(isShown ? name ?? "" : "No name", name.DecodeBrowserName());
    }

    /// <summary>
    /// A "&gt;" inside a closed quote does not end a tag, but an unclosed quote does not swallow
    /// the rest. What remains after removal must not join up into a new tag, as in the color and
    /// link cases.
    /// </summary>
    [Theory]
    [InlineData("""<a href="x>y">link</a> and <b>bold</b>""", "link and <b>bold</b>")]
    [InlineData("one<br/>two<br>three", "onetwo<br>three")]
    [InlineData("3 < 4", "3 < 4")]
    [InlineData("<i><color<i>=#ff0000>red", "=#ff0000>red")]
    [InlineData("<link='5>here or <b>there</b>", "here or <b>there</b>")]
    [InlineData("<li<x'>nk=5>here", "nk=5>here")]
    public void Stripping_leaves_bold_and_line_breaks(string text, string stripped) => Assert.Equal(stripped, text.StripHtmlTags());

    /// <summary>
    /// Without a "&gt;" nothing here is a tag, so the text comes back unchanged; a pattern that
    /// backtracks over the quotes would keep this test running very long.
    /// </summary>
    [Fact]
    public void No_player_can_write_a_text_that_takes_for_ever()
    {
        var text = "<" + new string('"', 10_000);
        Assert.Equal(text, text.StripHtmlTags());
    }
}
