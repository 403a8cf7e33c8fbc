/*
 * Turns one participant of a report and his troops into texts and table lines for display. The
 * constructor does the work once: the static helpers give name, cell and place, then Count fills
 * units and lines through Add. Both lists follow the same column order, from unit 1 to Units.Hero,
 * and stay empty when there are no troops. OpenPlayer and OpenPlace later use the player id and
 * cell stored then, and do nothing when these are 0.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using Velmora.Game.Model;
using Velmora.Rules;
using Velmora.Screens.Kit;
using Velmora.Screens.Texts;

namespace Velmora.Screens.Social.Reports;

/// <summary>Who took part, and what became of the troops.</summary>
public sealed class ReportSide : ObservableModel
{
    private readonly int cellId;

    /// <param name="hasFought">False for troops that only came.</param>
    public ReportSide(
        ReportGroundKind ground, string role, ReportParticipant? who, TroopInBattle? troop, IEnumerable<ReportInformationItem>? information = null, bool hasFought = true)
    {
        (this.ground, this.role) = (ground, Translate.DoTranslate(role));
        // Who has helped isn't told, only of which tribe they were. Animals guard artefacts, too.
        name = who is not null || troop is not { tribeId: > 0 and var tribe } ? NameOf(who)
            : tribe == Tribes.Nature ? Player.GetNaturePlayer().nameDecoded : Translate.DoTranslate(FormattableString.Invariant($"allgemein.v{tribe}"));
        // An anonymous participant, or one without player data, fails the pattern and gets 0, so
        // his profile can't be opened from here.
        playerId = who is { anonymous: false, playerData.player.id: var id } ? id : 0;
        cellId = CellOf(who);
        place = PlaceOf(who);
        // The decoded text only decides whether a note is kept; the note itself is written from
        // the raw message.
        notes = [.. from note in information ?? [] where note.messageDecoded.Length > 0 select ReportNote.Write(note.message)];
        // Here isSent only picks the label of the first line: attackers and troops that merely
        // came were sent, while a defender who fought was there.
        if (troop is not null)
            Count(troop, isSent: !hasFought || ground == ReportGroundKind.Attacker, hasFought);
    }

    [ObservableValue] public ReportGroundKind ground { get; }

    [ObservableValue] public string symbol => ground == ReportGroundKind.Attacker ? "crossed-swords" : "checked-shield";

    [ObservableValue] public string role { get; }

    /// <summary>With the alliance that he had then.</summary>
    [ObservableValue] public string name { get; }

    /// <summary>0 for nature, and for whoever is unknown or gone.</summary>
    [ObservableValue] public int playerId { get; }

    [ObservableValue] public string place { get; }

    /// <summary>Neither for those who only helped.</summary>
    [ObservableValue] public bool hasWon { get; init; }

    [ObservableValue] public bool hasLost { get; init; }

    [ObservableValue] public ObservableList<string> units { get; } = [];

    [ObservableValue] public ObservableList<ReportTroopLine> lines { get; } = [];

    /// <summary>With markup.</summary>
    [ObservableValue] public ObservableList<string> notes { get; }

    /// <summary>
    /// The order of the checks matters: an anonymous participant is answered before his name or
    /// oasis is read, and a free oasis takes nature's name before any player name is looked at.
    /// </summary>
    public static string NameOf(ReportParticipant? who)
    {
        if (who is null)
            return "";
        if (who.anonymous)
            return Translate.DoTranslate("reports_unknownPlayer");
        if (who.freeOasis is not null)
            return Player.GetNaturePlayer().nameDecoded;
        var name = who.playerName.DecodeBrowserName();
        return string.IsNullOrEmpty(who.playerData?.allianceTag) ? name : $"{name} [{who.playerData.allianceTag.DecodeBrowserName()}]";
    }

    /// <summary>The cell of his village or oasis; 0 if nobody knows it.</summary>
    public static int CellOf(ReportParticipant? who) => who switch
    {
        { freeOasis: { } free } => MapIdUtility.CoordinatesToId((free.x, free.y)),
        { occupiedOasis: { } taken } => MapIdUtility.CoordinatesToId((taken.x, taken.y)),
        _ => who?.village?.mapId ?? 0,
    };

    public static string PlaceOf(ReportParticipant? who)
    {
        if (CellOf(who) is not (> 0 and var cell))
            return "";
        // A cell above 0 comes only from an oasis or a village, so who isn't null here, and in the
        // last branch neither is its village.
        var name = who!.freeOasis is not null ? Translate.DoTranslate("karte.freie_oase")
            : who.occupiedOasis is not null ? Translate.DoTranslate("karte.besetztes_tal")
            : who.village!.nameDecoded;
        return $"{name} {WrittenPlace.Write(cell)}";
    }

    [UICallable]
    public void OpenPlayer()
    {
        if (playerId > 0)
            Opener.OpenPlayerProfilePopup(playerId);
    }

    [UICallable]
    public void OpenPlace()
    {
        if (cellId > 0)
            MapPlace.Open(cellId);
    }

    private void Count(TroopInBattle troop, bool isSent, bool hasFought)
    {
        // One symbol for each column, in the order in which Add reads the numbers; changing one
        // loop alone would put counts under the wrong unit. The hero's symbol doesn't depend on
        // the tribe.
        for (var tid = 1; tid <= Units.Hero; tid++)
            units.Add(tid == Units.Hero ? "units/hero" : FormattableString.Invariant($"units/{Units.UniqueId(troop.tribeId, tid)}"));
        Add(isSent ? "reports_troops_sent" : "reports_troops_there", troop.units, TroopNumberKind.Plain, isNeeded: true);
        // After a fight with known casualties this line appears even if all are zero, which tells
        // that nobody fell. Otherwise it needs a number above 0, as the wounded and trapped do.
        Add("reports_troops_dead", troop.casualties, TroopNumberKind.Lost, isNeeded: hasFought && troop.casualties is not null);
        Add("reports_troops_hurt", troop.wounded, TroopNumberKind.Wounded, isNeeded: false);
        Add("reports_troops_trapped", troop.trapped, TroopNumberKind.Wounded, isNeeded: false);

        // Only a battle on paper tells these.
        if (troop.amounts?.revived is { } revived)
            Add("reports_troops_revived", tid => revived.GetValueOrDefault(tid), TroopNumberKind.Plain, isNeeded: false);
        // A unit missing from the amounts counts as 0 here, not as unknown. This line stays even
        // if nobody survived, unlike the revived.
        if (troop.amounts?.survived is { } survived)
            Add("reports_troops_survived", tid => survived.GetValueOrDefault(tid), TroopNumberKind.Plain, isNeeded: true);
    }

    private void Add(string label, UnitsAmount? amounts, TroopNumberKind kind, bool isNeeded) =>
        Add(label, tid => TroopAmounts.AmountOf(amounts, tid), kind, isNeeded);

    /// <summary>
    /// An optional line is dropped unless some number is above 0. Unknown numbers are null and fail
    /// that comparison, so a line of nothing but zeros and unknowns goes too.
    /// </summary>
    private void Add(string label, Func<int, int?> amountOf, TroopNumberKind kind, bool isNeeded)
    {
        var numbers = Enumerable.Range(1, Units.Hero).Select(amountOf).ToList();
        if (!isNeeded && !numbers.Exists(static number => number > 0))
            return;
        // The count is read before the line is added: the first line sees 0 and is plain, the
        // second sees 1 and is shaded. Dropped lines don't count, so the shading keeps
        // alternating. A number of -5 is stored as 5, and null as 0 with the kind Unknown.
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
    /// <summary>
    /// Lines made by Add never hold a negative value; 0 may also mean unknown, which only kind
    /// tells apart.
    /// </summary>
    [ObservableValue] public int value { get; init; }

    [ObservableValue] public TroopNumberKind kind { get; init; }
}
