using System.Text;
using System.Text.RegularExpressions;
using DODezade.Utilities;
using Velmora.Framework;

namespace Velmora.Screens.Social.Reports;

/// <summary>What the server says about a battle. It writes for web pages, with the names of players among its own words.</summary>
public static partial class ReportNote
{
    /// <summary>Strong words become bold, and losses red as well; whatever else looks like markup shows as it was sent.</summary>
    public static string Write(string? sent)
    {
        var (text, shown, rest) = (sent ?? "", new StringBuilder(), 0);
        foreach (Match strong in Strong().Matches(text))
        {
            shown.Append(Plain(text[rest..strong.Index]));
            var words = Plain(strong.Groups["words"].Value);
            shown.Append(strong.Groups["loss"].Success ? $"<b><color={TextColor.Red.GetColorCode()}>{words}</color></b>" : $"<b>{words}</b>");
            rest = strong.Index + strong.Length;
        }

        return shown.Append(Plain(text[rest..])).ToString();
    }

    private static string Plain(string text) => PlayerMadeText.Literal(text.DecodeBrowserHtmlString());

    [GeneratedRegex("<strong(?<loss> class=\"negative\")?>(?<words>.*?)</strong>", RegexOptions.Singleline)]
    private static partial Regex Strong();
}
