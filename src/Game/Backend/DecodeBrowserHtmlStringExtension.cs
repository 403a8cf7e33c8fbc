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

    /// <summary>Nobody reads on. A list full of endless names would take seconds to lay out.</summary>
    private const int LongestName = 100;

    // They count as letters or signs: the fillers of Korean, the empty cell of Braille, a note without a head.
    private static readonly int[] Blanks = [0x115F, 0x1160, 0x3164, 0xFFA0, 0x2800, 0x1D159];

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

    /// <summary>The same for what stands in one line whatever its writer typed.</summary>
    public static string DecodeBrowserLine(this string? line) => line.DecodeBrowserHtmlString().Replace('\n', ' ');

    /// <summary>
    /// The same for a name, by which others find its owner: one that nobody could see is shown as a word that says so. The server
    /// knows him by <see cref="DecodeBrowserLine"/> only.
    /// </summary>
    public static string DecodeBrowserName(this string? name)
    {
        var line = name.DecodeBrowserLine().CutTo(LongestName);
        return string.IsNullOrEmpty(name) || CanBeSeen(line) ? line : Translate.DoTranslate("nameless");
    }

    /// <summary>The beginning of a text that is too long, and a sign that it goes on.</summary>
    public static string CutTo(this string text, int letters) =>
        text.Length <= letters ? text : text[..(letters - (char.IsHighSurrogate(text[letters - 1]) ? 1 : 0))] + "…";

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

    private static bool CanBeSeen(string text)
    {
        foreach (var letter in text.EnumerateRunes())
        {
            // Marks alone have no letter to stand on.
            if (!Blanks.Contains(letter.Value) && !Rune.IsWhiteSpace(letter) && Rune.GetUnicodeCategory(letter) is not (
                UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark))
                return true;
        }

        return false;
    }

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
