using DODezade.Scripts.DataManagementHelpers;
using DODezade.Utilities;
using Velmora.Rules;
using Velmora.Screens.Kit;
using Velmora.Screens.Texts;

namespace Velmora.Screens.Social.Reports;

/// <summary>Who took part, and what became of the troops.</summary>
public sealed class ReportSide : ObservableModel
{
    public ReportSide(ReportGroundKind ground, string role, ReportParticipant? who, TroopInBattle? troop, IEnumerable<ReportInformationItem>? information = null)
    {
        (this.ground, this.role) = (ground, Translate.DoTranslate(role));
        name = who is null ? "" : who.anonymous ? Translate.DoTranslate("reports_unknownPlayer") : who.playerName.DecodeBrowserHtmlString();
        playerId = who?.playerData?.id ?? 0;
        place = PlaceOf(who?.village);
        notes = [.. from note in information ?? [] where note.messageDecoded.Length > 0 select note.messageDecoded];
        if (troop is not null)
            Count(troop, isSent: ground == ReportGroundKind.Attacker);
    }

    [ObservableValue] public ReportGroundKind ground { get; }

    [ObservableValue] public string symbol => ground == ReportGroundKind.Attacker ? "crossed-swords" : "checked-shield";

    [ObservableValue] public string role { get; }

    [ObservableValue] public string name { get; }

    [ObservableValue] public int playerId { get; }

    [ObservableValue] public string place { get; }

    /// <summary>Neither for those who only helped.</summary>
    [ObservableValue] public bool hasWon { get; init; }

    [ObservableValue] public bool hasLost { get; init; }

    [ObservableValue] public ObservableList<string> units { get; } = [];

    [ObservableValue] public ObservableList<ReportTroopLine> lines { get; } = [];

    [ObservableValue] public ObservableList<string> notes { get; }

    public static string PlaceOf(Village? village)
    {
        if (village is null)
            return "";
        var (x, y) = MapIdUtility.IdToCoordinates(village.mapId);
        return $"{village.nameDecoded} {MapPlace.Write(x, y)}";
    }

    private void Count(TroopInBattle troop, bool isSent)
    {
        for (var tid = 1; tid <= Units.Hero; tid++)
            units.Add(tid == Units.Hero ? "units/hero" : FormattableString.Invariant($"units/{Units.UniqueId(troop.tribeId, tid)}"));
        Add(isSent ? "reports_troops_sent" : "reports_troops_there", troop.units, TroopNumberKind.Plain, isNeeded: true);
        Add("reports_troops_dead", troop.casualties, TroopNumberKind.Lost, isNeeded: troop.units is not null);
        Add("reports_troops_hurt", troop.wounded, TroopNumberKind.Wounded, isNeeded: false);
        Add("reports_troops_trapped", troop.trapped, TroopNumberKind.Wounded, isNeeded: false);
    }

    private void Add(string label, UnitsAmount? amounts, TroopNumberKind kind, bool isNeeded)
    {
        var numbers = Enumerable.Range(1, Units.Hero).Select(tid => TroopAmounts.AmountOf(amounts, tid)).ToList();
        if (!isNeeded && !numbers.Exists(static number => number > 0))
            return;
        lines.Add(new()
        {
            label = Translate.DoTranslate(label),
            isShaded = lines.Count % 2 == 1,
            numbers = [.. numbers.Select(number => new ReportTroopNumber { value = Math.Abs(number ?? 0), kind = number is null ? TroopNumberKind.Unknown : kind })],
        });
    }
}

/// <summary>One line of the table of a side.</summary>
public sealed class ReportTroopLine : ObservableModel
{
    [ObservableValue] public string label { get; init; } = "";

    [ObservableValue] public bool isShaded { get; init; }

    [ObservableValue] public ObservableList<ReportTroopNumber> numbers { get; init; } = [];
}

public sealed class ReportTroopNumber : ObservableModel
{
    [ObservableValue] public int value { get; init; }

    [ObservableValue] public TroopNumberKind kind { get; init; }
}
