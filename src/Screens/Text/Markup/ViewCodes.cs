/*
 * Replaces signs in a text with whole views, such as the news, losses or relations of an alliance.
 * TextFilterBBCodes passes its list of parts to ReplaceTextWithLineBreak, which tries the names of
 * the tag in turn and lets Cut split each text part into words and views. Derived classes decide
 * in GetNewValue what a match becomes. Codes whose view needs an alliance get its id through
 * SetAllianceId, which has to happen before the parts are cut.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Velmora.Screens.Texts;

namespace DODezade.BBCodes;

/// <summary>A sign in whose place a view stands. Where no such view can be made, it stays in the text.</summary>
public abstract class AbstractBBCodeLineBreakRegex(string tagId, string pattern = @"\[#\](.{1,100}?)\[/\1\]") : IBBCode
{
    /// <summary>Each is as much work as a page of a window, and a text could consist of them. Those behind them stay signs.</summary>
    private const int MostViews = 20;

    public string TagId => tagId;

    public bool BreaksText => true;

    public string Wrap(string text) => TagPatterns.Wrap(tagId, text);

    public TextPart Replace(string text) => throw new NotImplementedException();

    public void ReplaceTextWithLineBreak(List<TextPart> parts)
    {
        foreach (var sign in TagPatterns.Find(tagId, pattern))
        {
            for (var i = 0; i < parts.Count; i++)
            {
                if (parts[i].StringValue is not { } text)
                    continue;
                // The limit counts the views of other codes too, since all share this list: with
                // 18 views already in it, this part may add 2.
                var pieces = Cut(text, sign.Regex.Matches(text), MostViews - parts.Count(static part => part.SceneNode is not null));
                parts.RemoveAt(i);
                parts.InsertRange(i, pieces);
                // Skips the pieces just put in. "a[x]1[/x]b" becomes three pieces, so i moves on
                // by 2 and the loop goes on with the part behind them.
                i += pieces.Count - 1;
            }
        }
    }

    protected abstract Node? GetNewValue(Match match);

    /// <summary>A view that takes what the sign says.</summary>
    protected static Node? MakeView<T>(string view, T thing) => TextViews.Make(view, node => node.Get<ILinkTarget<T>>()?.Setup(thing));

    private List<TextPart> Cut(string text, MatchCollection matches, int mostViews)
    {
        var pieces = new List<TextPart>();
        var start = 0;
        foreach (Match match in matches)
        {
            // Matches are searched for only as the loop asks for them, so leaving here also saves
            // the search through the rest of the text.
            if (mostViews <= 0)
                break;
            // As start does not move, the sign ends up in the next piece of words. It does not
            // count against the limit either.
            if (GetNewValue(match) is not { } view)
                continue;
            mostViews--;
            if (match.Index > start)
                pieces.Add(new(text[start..match.Index]));
            pieces.Add(new(view));
            start = match.Index + match.Length;
        }

        // An empty text still gives one empty part, because the filter reads parts[0] when a text
        // holds no view.
        if (start < text.Length || pieces.Count == 0)
            pieces.Add(new(text[start..]));
        return pieces;
    }
}

/// <summary>The latest news of the player's alliance, as many as the sign says.</summary>
public sealed class BBCodeNews() : AbstractBBCodeLineBreakRegex("news_tag"), IBBCodeInsertable
{
    public string Name => Translate.DoTranslate("allianz.news");

    public string Description => Translate.DoTranslate("alliance_newsBbDescription");

    public string Example => Wrap(Translate.DoTranslate("bbcode.number"));

    /// <summary>
    /// "5" asks for 5 news; "five" or a number too large for an int gives null, and the sign stays.
    /// </summary>
    protected override Node? GetNewValue(Match match) =>
        int.TryParse(match.Groups[2].Value, NumberStyles.Integer, CultureInfo.InvariantCulture, out var amount) ? MakeView("alliance-events", amount) : null;
}

/// <summary>What the alliance lost, beside another one.</summary>
public sealed class BBCodeCasualties() : AbstractBBCodeLineBreakRegex("casualty_tag"), IBBCodeInsertable, IBBCodeNeedsAllianceId
{
    private int allianceId;

    public string Name => Translate.DoTranslate("alliance_LossesBBName");

    public string Description => Translate.DoTranslate("alliance_LossesBBDescription");

    public string Example => Wrap(Translate.DoTranslate("bbcode.alliance_tag"));

    public void SetAllianceId(int allianceId) => this.allianceId = allianceId;

    /// <summary>
    /// The type of the tuple selects the ILinkTarget that MakeView looks for. If it changes here
    /// alone, the view is still made but its Setup is not called. The other alliance is passed on
    /// as typed, without parsing.
    /// </summary>
    protected override Node? GetNewValue(Match match) =>
        allianceId == 0 ? null : MakeView("alliance-casualties", (allianceId, comparedAllianceId: match.Groups[2].Value));
}

/// <summary>How strong the alliance is, in one of two ways.</summary>
public class BBCodeAllianceStats() : AbstractBBCodeLineBreakRegex("stats_tag"), IBBCodeInsertable
{
    public const string FightingPowerKey = "stats_fightingPower";
    public const string FightingPointsKey = "stats_fightingPoints";

    public virtual string Name => Translate.DoTranslate("allianz.infoFightingPower");

    public string Description => "";

    public virtual string Example => Wrap(Translate.DoTranslate("bbcode." + FightingPowerKey));

    protected override Node? GetNewValue(Match match)
    {
        // The content must equal a known name exactly, including its case, although the tag around
        // it matches in any case. Before the names are loaded IsNamed is false, so kind is 0 and
        // the sign stays.
        var kind = IsNamed(FightingPowerKey, match.Groups[2].Value) ? 1 : IsNamed(FightingPointsKey, match.Groups[2].Value) ? 2 : 0;
        return kind == 0 ? null : MakeView("alliance-stats", kind);
    }

    private static bool IsNamed(string key, string code) => StageServiceProvider.Get<IBBCodesService>().GetAllCodesForKey(key)?.Contains(code) == true;
}

/// <summary>
/// Differs from its base only in what it offers to writers. Tag and GetNewValue are inherited, so
/// either class replaces the signs of both kinds.
/// </summary>
public sealed class BBCodeStatsFigthingPoints : BBCodeAllianceStats
{
    public override string Name => Translate.DoTranslate("allianz.infoFightingPoints");

    public override string Example => Wrap(Translate.DoTranslate("bbcode." + FightingPointsKey));
}

/// <summary>The relations of an alliance; the sign has no end and nothing in it.</summary>
public abstract class AbstractBBCodeDiplomacy(string tagId, int diplomacyType, string nameKey) : AbstractBBCodeLineBreakRegex(tagId, @"\[#\]"), IBBCodeNeedsAllianceId, IBBCodeInsertable
{
    private int allianceId;

    public string Name => Translate.DoTranslate(nameKey);

    public string Description => "";

    /// <summary>
    /// Built by hand, as Wrap would add an end that this pattern does not have. The tag id can
    /// stand as the name because BBCodesService lists "war", "nap", "ally" and "diplomatie" under
    /// themselves.
    /// </summary>
    public string Example => $"[{TagId}]";

    public void SetAllianceId(int allianceId) => this.allianceId = allianceId;

    protected override Node? GetNewValue(Match match) => allianceId == 0 ? null : MakeView("alliance-diplomacy", (allianceId, diplomacyType));
}

public sealed class BBCodesWar() : AbstractBBCodeDiplomacy("war", 1, "alliance_WarsBBName");

public sealed class BBCodesNap() : AbstractBBCodeDiplomacy("nap", 2, "alliance_NapBBName");

public sealed class BBCodesAlly() : AbstractBBCodeDiplomacy("ally", 4, "allianz.buendnis_forum_kurz");

public sealed class BBCodesDiplomacy() : AbstractBBCodeDiplomacy("diplomatie", 7, "allianz.diplomatie");
