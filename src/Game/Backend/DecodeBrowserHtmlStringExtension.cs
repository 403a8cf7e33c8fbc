using System.Globalization;
using System.Net;
using System.Text;
using System.Text.RegularExpressions;

namespace DODezade.Utilities;

/// <summary>Turns a text as the server's web pages write it into one to show.</summary>
public static partial class DecodeBrowserHtmlStringExtension
{
    // Vietnamese and Hebrew letters carry as many. A tower of them would be drawn across the rows above and below.
    private const int MostMarks = 3;

    private static readonly string[] AcceptableTags = ["<b>", "</b>", "<br>"];

    /// <summary>Keeps the bold tags; names and notes of players are shown as plain text all the same.</summary>
    public static string DecodeBrowserHtmlString(this string? text)
    {
        if (string.IsNullOrEmpty(text))
            return "";
        // Most names hold nothing to decode, and every answer brings many of them.
        if (!text.Any(static letter => letter is '&' or '<' || BreaksLine(letter) || TurnsDirection(letter) || IsMark(letter)))
            return text;
        return Tame(WebUtility.HtmlDecode(text))
            .Replace("<br>", "\n", StringComparison.Ordinal)
            .Replace("<br />", "\n", StringComparison.Ordinal)
            .Replace("<br/>", "\n", StringComparison.Ordinal)
            .Replace("</br>", "\n", StringComparison.Ordinal)
            .Replace("<strong>", "<b>", StringComparison.Ordinal)
            .Replace("</strong>", "</b>", StringComparison.Ordinal)
            .Replace("&plus;", "+", StringComparison.Ordinal);
    }

    /// <summary>The same for a name, which stands in one line whatever its owner typed.</summary>
    public static string DecodeBrowserName(this string? name) => name.DecodeBrowserHtmlString().Replace('\n', ' ');

    /// <summary>
    /// Leaves only the tags for bold and for line breaks. What such a text consists of is chosen by players, so nothing that is left
    /// may read as another tag, also not by coming together where something was taken out.
    /// </summary>
    public static string StripHtmlTags(this string text) => Brackets().Replace(Tags().Replace(text, KeepAcceptable), KeepAcceptable);

    private static string KeepAcceptable(Match tag) => AcceptableTags.Contains(tag.Value) ? tag.Value : "";

    private static string Tame(string text)
    {
        var (tame, marks) = (new StringBuilder(text.Length), 0);
        foreach (var letter in text)
        {
            if (TurnsDirection(letter))
                continue;
            marks = IsMark(letter) ? marks + 1 : 0;
            if (marks <= MostMarks)
                tame.Append(BreaksLine(letter) ? '\n' : letter);
        }

        return tame.ToString();
    }

    private static bool IsMark(char letter) => letter >= '\u0300' && char.GetUnicodeCategory(letter) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark;

    /// <summary>Whatever begins a new line besides the usual sign for it.</summary>
    private static bool BreaksLine(char letter) => letter is '\v' or '\f' or '\u0085' or '\u2028' or '\u2029';

    private static bool TurnsDirection(char letter) => letter is '\u200E' or '\u200F' or (>= '\u202A' and <= '\u202E') or (>= '\u2066' and <= '\u2069');

    // Players write these texts: a pattern that backtracks could be made to take minutes.
    [GeneratedRegex("""<(?:"[^"]*"['"]*|'[^']*'['"]*|[^'">])+>""", RegexOptions.NonBacktracking)]
    private static partial Regex Tags();

    // A quotation mark without its partner hides a tag from the pattern above.
    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Brackets();
}
