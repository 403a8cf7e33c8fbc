/*
 * Turns signs around words into markup for the label, such as bold, colour, quotes and lists. Each
 * class names its tag, and GetNewValue builds the markup from the groups of a match: group 1 is
 * the tag's name, the later ones hold what was written. Signs can be nested, since the markup of
 * an inner sign is plain content for the next code: italic runs before bold, so bold wraps the
 * finished <i>x</i>.
 */
using System.Text.RegularExpressions;

namespace DODezade.BBCodes;

public sealed class BBCodeItalic() : AbstractBBCodeInlineRegex(Tag)
{
    public const string Tag = "italic_tag";

    protected override string GetNewValue(Match match) => $"<i>{match.Groups[2].Value}</i>";
}

public sealed class BBCodeBold() : AbstractBBCodeInlineRegex(Tag)
{
    public const string Tag = "bold_tag";

    protected override string GetNewValue(Match match) => $"<b>{match.Groups[2].Value}</b>";
}

public sealed class BBCodeUnderscore() : AbstractBBCodeInlineRegex(Tag)
{
    public const string Tag = "underscore_tag";

    protected override string GetNewValue(Match match) => $"<u>{match.Groups[2].Value}</u>";
}

/// <summary>By the sixteen old names of the web.</summary>
public sealed class BBCodeColor() : AbstractBBCodeInlineRegex("color_tag", @"\[#=([a-z]+?)\](.+?)\[/\1\]")
{
    /// <summary>
    /// Keys must be lower case, because GetNewValue lowers the typed name before the lookup.
    /// </summary>
    private static readonly Dictionary<string, string> colorHexDict = new()
    {
        ["aqua"] = "#00ffff",
        ["black"] = "#000000",
        ["blue"] = "#0000ff",
        ["fuchsia"] = "#ff00ff",
        ["gray"] = "#808080",
        ["green"] = "#008000",
        ["lime"] = "#00ff00",
        ["maroon"] = "#800000",
        ["navy"] = "#000080",
        ["olive"] = "#808000",
        ["purple"] = "#800080",
        ["red"] = "#ff0000",
        ["silver"] = "#c0c0c0",
        ["teal"] = "#008080",
        ["white"] = "#ffffff",
        ["yellow"] = "#ffff00",
    };

    /// <summary>
    /// For a tag named c, [c=Red]hi[/c] has "Red" in group 2 and "hi" in group 3, and gives
    /// &lt;color=#ff0000&gt;hi&lt;/color&gt;.
    /// </summary>
    protected override string GetNewValue(Match match) =>
        $"<color={colorHexDict.GetValueOrDefault(match.Groups[2].Value.ToLowerInvariant())}>{match.Groups[3].Value}</color>";
}

public sealed class BBCodeQuote() : AbstractBBCodeInlineRegex("quote_tag")
{
    protected override string GetNewValue(Match match) => Translate.DoTranslate("bbcode.quote_title", "TITEL", $"<br>\"{match.Groups[2].Value}\"");
}

public sealed class BBCodeList() : AbstractBBCodeInlineRegex("list_tag")
{
    protected override string GetNewValue(Match match) => $"<br><indent=10%>{match.Groups[2].Value}</indent><br>";
}
