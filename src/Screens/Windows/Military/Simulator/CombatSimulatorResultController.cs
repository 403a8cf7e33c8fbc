/*
 * Builds a battle report from the simulation's response and shows it in the report window it
 * derives from. Setup stores the simulator and two callbacks first, because HandleServerResponse
 * reads tribes from that simulator. While making the report, HandleServerResponse also works out
 * what both sides lost and keeps it in fields. ApplyLosses passes these on when the player asks
 * for it, while SendTroops just calls its callback; both then hide the window.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows.Reports;
using RestAPI.Model;
using Velmora.Screens.Social.Reports;
using Role = DODezade.UIComponents.Popups.CombatSimulator.CombatSimulatorParticipant.Role;
using TribeId = DODezade.Generated.GraphQL.OwnPlayer.TribeId;

namespace DODezade.UIComponents.Popups.CombatSimulator;

/// <summary>How the battle would end, told like a battle that was.</summary>
public class CombatSimulatorResultController : ReportDetailWindowController
{
    private CombatSimulatorController? mainCtrl;
    private Action? sendTroopsCallback;
    private Action<ArmyLosses, IReadOnlyList<ArmyLosses>>? applyLossesCallback;
    /// <summary>
    /// Until a response has been handled, the losses are empty and cost the hero nothing.
    /// </summary>
    private ArmyLosses attackerLosses = new(new(), 0);
    private IReadOnlyList<ArmyLosses> defenderLosses = [];

    [ObservableValue] public Role ownRole { get; private set => Set(ref field, value); }

    [ObservableValue] public bool isRaid { get; private set => Set(ref field, value); }

    [ObservableValue] public Village? village { get; private set => Set(ref field, value); }

    public void Setup(
        CombatSimulatorResponse response, CombatSimulatorController simulator, Action sendTroops, Action<ArmyLosses, IReadOnlyList<ArmyLosses>> applyLosses, Village? targetVillage)
    {
        ArgumentNullException.ThrowIfNull(simulator);
        (ownRole, mainCtrl, sendTroopsCallback, applyLossesCallback, village) = (simulator.yourRole, simulator, sendTroops, applyLosses, targetVillage);
        // Nobody escapes from wild animals.
        isRaid = simulator.IsRaid && simulator.defenderController.GetTribeId(0) != (int)OwnPlayer.TribeId.Nature;
        // Comes last: HandleServerResponse dereferences mainCtrl, and IconOf reads ownRole.
        Setup(HandleServerResponse(response), null);
    }

    /// <summary>
    /// Needs mainCtrl from Setup. Besides returning the report it replaces attackerLosses and
    /// defenderLosses, so ApplyLosses refers to the latest response.
    /// </summary>
    public RaidReport HandleServerResponse(CombatSimulatorResponse response)
    {
        ArgumentNullException.ThrowIfNull(response);
        // Both lists must hold at least one army. The first defender is the main one and the
        // others become reinforcements; tribes are matched by place, so the defenders must come in
        // the order in which the side holds them.
        var (attacker, defender) = (response.Attackers![0], response.Defenders![0]);
        var report = new RaidReport
        {
            reportType = ReportInterface.ReportType.RaidReport,
            attacker = Name(mainCtrl!.attackerController),
            defender = Name(mainCtrl.defenderController),
            attackerTroop = MakeTroop(attacker, mainCtrl.attackerController.GetTribeId(0), hasCaptives: true),
            defenderTroop = MakeTroop(defender, mainCtrl.defenderController.GetTribeId(0), hasCaptives: false),
            attackerInformation = [.. from line in attacker.ReportLines ?? [] where line.Type != CombatSimulatorBattleSideResponseReportLines.TypeEnum.TRAPS select MakeNote(line)],
            defenderInformation = [.. (defender.ReportLines ?? []).Select(MakeNote)],
            reinforcements = [.. response.Defenders.Skip(1).Select((helper, i) => MakeTroop(helper, mainCtrl.defenderController.GetTribeId(i + 1), hasCaptives: false))],
            statistics = new()
            {
                attacker = ConvertStatisticsResponse(response.Statistics?._1),
                defender = ConvertStatisticsResponse(response.Statistics?._2),
            },
        };
        // Follows MakeTroop, which has entered the casualties, wounded, captured and revived by
        // now.
        report.attackerTroop.amounts!.SetSurvived();
        report.defenderTroop.amounts!.SetSurvived();
        if (response.AdditionalRewards is { } extra)
        {
            // Rewards go into the extra resources, while the ordinary booty stays empty. The
            // object is made by hand, so its callback is called by hand, too.
            report.attackerBooty = new() { resources = new(), extraResources = new() { lumber = extra.R1, clay = extra.R2, iron = extra.R3, crop = extra.R4 } };
            report.attackerBooty.AfterServerDataCallback();
        }

        // The simulation's strengths decide who wins; a tie, say 100 to 100, goes to the defender.
        // IconOf reads this, so it has to be set before.
        report.attackerDidWin = report.statistics.attacker.strength > report.statistics.defender.strength;
        report.iconIndex = IconOf(report);
        attackerLosses = LossesOf(attacker, report.attackerTroop.tribeId);
        defenderLosses = [.. response.Defenders.Select((army, i) => LossesOf(army, mainCtrl.defenderController.GetTribeId(i)))];
        return report;
    }

    /// <summary>
    /// Without statistics all four numbers are 0, so a missing entry also counts as strength 0 when
    /// the winner is determined.
    /// </summary>
    public static ReportBattleStatisticsEntry ConvertStatisticsResponse(CombatSimulatorStatistics? source) => new()
    {
        strength = source?.CombatStrength ?? 0,
        resourcesLost = source?.ResourcesLost ?? 0,
        supplyBefore = source?.SupplyBefore ?? 0,
        supplyLost = source?.SupplyLost ?? 0,
    };

    /// <inheritdoc cref="ReportNote.Write"/>
    public static string DecodeBrowserHtmlStyles(string? rawString) => ReportNote.Write(rawString);

    [UICallable]
    public void SendTroops()
    {
        sendTroopsCallback?.Invoke();
        Hide();
    }

    /// <summary>
    /// Passes on the losses kept by HandleServerResponse, the defenders' in the order of the
    /// response, main army first.
    /// </summary>
    [UICallable]
    public void ApplyLosses()
    {
        applyLossesCallback?.Invoke(attackerLosses, defenderLosses);
        Hide();
    }

    // On paper nobody has a name, only a tribe.
    private static ReportParticipant Name(CombatSimulatorSideController side) =>
        new() { playerName = Translate.DoTranslate(FormattableString.Invariant($"allgemein.v{side.GetTribeId(0)}")) };

    /// <summary>
    /// Puts the numbers both into the plain unit counts and into amounts. Wounded, captured and
    /// revived are entered just when the response has them, and captured are asked for on the
    /// attacker's side alone.
    /// </summary>
    private static TroopInBattle MakeTroop(CombatSimulatorBattleSideResponse side, int tribe, bool hasCaptives)
    {
        var troops = SendTroopsRestApiDataHelper.TransformToUnitsAmount(side.Troops);
        var troop = new TroopInBattle
        {
            tribeId = tribe,
            units = troops,
            casualties = SendTroopsRestApiDataHelper.TransformToUnitsAmount(side.Casualties),
            amounts = new(troops, tribe, filterZero: false, includeHero: true, allowUnknown: true),
        };
        troop.amounts.SetCasualties(troop.casualties);
        if (side.TroopsWounded is { } wounded)
            troop.amounts.SetWounded(troop.wounded = SendTroopsRestApiDataHelper.TransformToUnitsAmount(wounded));
        if (hasCaptives && side.TroopsCaptured is { } captured)
            troop.amounts.SetTrapped(troop.trapped = SendTroopsRestApiDataHelper.TransformToUnitsAmount(captured));
        if (side.Revives is { } revived)
            troop.amounts.SetRevived(SendTroopsRestApiDataHelper.TransformToUnitsAmount(revived));
        return troop;
    }

    private static ReportInformationItem MakeNote(CombatSimulatorBattleSideResponseReportLines line) =>
        new() { message = line.Text, messageDecoded = DecodeBrowserHtmlStyles(line.Text) };

    /// <summary>
    /// Wounded count as lost, too: -10 dead and -4 wounded make -14. Missing casualties count as
    /// none, and a side without a hero loses 0 health.
    /// </summary>
    private static ArmyLosses LossesOf(CombatSimulatorBattleSideResponse side, int tribe)
    {
        var losses = Count(side.Casualties ?? new());
        if (side.TroopsWounded is { } wounded)
            losses.Add(Count(wounded), force: true);
        return new(losses, side.Hero?.HealthLoss ?? 0);

        TroopAmounts Count(UnitsSetWithHero units) =>
            new(SendTroopsRestApiDataHelper.TransformToUnitsAmount(units), tribe, filterZero: false, includeHero: true, allowUnknown: true);
    }

    // As real reports are marked: 1 to 3 for who attacked, 4 to 6 for who was attacked.
    private int IconOf(RaidReport report)
    {
        // An attacker gets 1 for a win without losses, 2 for a win with losses and 3 for a defeat;
        // a defender gets 4, 5 and 6 in the same way.
        var (own, hasWon, first) = ownRole == Role.Attacker
            ? (report.attackerTroop, report.attackerDidWin, 1)
            : (report.defenderTroop, !report.attackerDidWin, 4);
        // Tests for anything but 0, because casualties can be negative numbers. Wounded alone do
        // not count here.
        var hasLosses = own!.amounts!.casualties!.Values.Any(static dead => dead != 0);
        return hasWon ? first + (hasLosses ? 1 : 0) : first + 2;
    }

    [WindowSample(DetailWindows.CombatSimulatorResultPopup)]
    private static void ShowSample()
    {
        // The sample goes through the real simulator, since this window needs both its controller
        // and a response.
        var simulator = Opener.ShowPopup<CombatSimulatorController>(DetailWindows.CombatSimulator)!;
        var enemies = new TroopAmounts((int)TribeId.Germans, filterZero: false, includeHero: false);
        enemies.SetUnitAmount((int)TribeId.Germans, 1, 30);
        simulator.SetupTroops(Role.Defender, enemies, includeHero: false);
        simulator.Simulate().Done();
    }
}
