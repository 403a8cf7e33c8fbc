using Velmora.Screens.Kit;

namespace Velmora.Screens.Social.Reports;

/// <summary>The seal of a kind of report; the number of its icon also tells how it went.</summary>
public sealed record ReportLook(string Symbol, SealKind Kind, Result Result = Result.None)
{
    /// <summary>In a sentence, how it went; empty for a kind that only newer servers know.</summary>
    public static string NameOf(int icon)
    {
        var key = FormattableString.Invariant($"berichte.report_icon_{icon}");
        return Translate.Has(key) ? Translate.DoTranslate(key) : "";
    }

    public static ReportLook Of(int icon) => icon switch
    {
        1 => new("crossed-swords", SealKind.Blood, Result.Won),
        2 => new("crossed-swords", SealKind.Blood, Result.Even),
        3 => new("crossed-swords", SealKind.Blood, Result.Lost),
        4 => new("checked-shield", SealKind.Sea, Result.Won),
        5 => new("checked-shield", SealKind.Sea, Result.Even),
        6 or 7 => new("checked-shield", SealKind.Sea, Result.Lost),
        8 => new("shield", SealKind.Leaf),
        >= 11 and <= 14 => new("trade", SealKind.Sand),
        15 => new("spyglass", SealKind.Ink, Result.Won),
        16 => new("spyglass", SealKind.Ink, Result.Even),
        17 => new("spyglass", SealKind.Ink, Result.Lost),
        18 => new("spyglass", SealKind.Sea, Result.Won),
        19 => new("spyglass", SealKind.Sea, Result.Even),
        20 => new("wolf-trap", SealKind.Leaf),
        21 => new("compass", SealKind.Gold),
        22 => new("old-wagon", SealKind.Leaf, Result.Won),
        23 => new("old-wagon", SealKind.Grey, Result.Lost),
        24 => new("linked-rings", SealKind.Sea),
        _ => new("tied-scroll", SealKind.Sand),
    };
}
