/*
 * Turns stored reports into the views clients read, one class for each shape of report.
 * `ReportInterfaceView.Of` chooses the class by the kind, and the base classes supply what several
 * share. Each class reads the part of the report that suits it, a battle, a delivery or an
 * adventure, and relies on that part being filled in for its kind. `AllianceReportView` stands
 * apart: it is a short line for the allies' list and isn't made by `Of`.
 */
using System.Globalization;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>What all reports have in common.</summary>
internal abstract class ReportInterfaceView(Viewer viewer, Report report)
{
    protected Viewer Viewer { get; } = viewer;
    protected Report Report { get; } = report;

    public int id => Report.Id;
    public long time => Report.Time;
    /// <summary>
    /// Discarded reports are passed on as read, so clients never receive that status.
    /// </summary>
    public int? readStatus => (int)(Report.Status == ReportStatus.Discarded ? ReportStatus.Read : Report.Status);
    public string title => Wire.Encode(Sentences.Translate(Report.Title));
    public int ownerId => Report.OwnerId;

    /// <summary>
    /// A kind without a line of its own becomes an attack report, which needs a battle. A new kind
    /// that has none must therefore get its own line here.
    /// </summary>
    public static ReportInterfaceView Of(Viewer viewer, Report report) => report.Kind switch
    {
        ReportKind.Raid => new RaidReportView(viewer, report),
        ReportKind.AttackSupport => new AttackSupportReportView(viewer, report),
        ReportKind.Scouting => new ScoutingReportView(viewer, report),
        ReportKind.TraderArrived => new TraderArrivedReportView(viewer, report),
        ReportKind.Reinforcement => new ReinforcementReportView(viewer, report),
        ReportKind.AnimalsInCage => new AnimalsInCageReportView(viewer, report),
        ReportKind.Adventure => new AdventureReportView(viewer, report),
        ReportKind.Settling => new SettlingReportView(viewer, report),
        ReportKind.SettlingFailed => new SettlingFailedReportView(viewer, report),
        ReportKind.Greeting => new GreetingReportView(viewer, report),
        _ => new AttackReportView(viewer, report),
    };

    /// <summary>
    /// Null if the village no longer exists, so an old report can still be shown.
    /// </summary>
    protected VillageView? VillageOf(int id) => Viewer.World.FindVillage(id) is { } village ? new VillageView(Viewer, village) : null;
}

/// <summary>What attackers and scouts are told alike.</summary>
internal abstract class BattleFacts(Viewer viewer, Report report) : ReportInterfaceView(viewer, report)
{
    /// <summary>
    /// Nothing checks this: a report of a battle kind must carry its battle, or reading the sides
    /// fails.
    /// </summary>
    protected readonly ReportedBattle battle = report.Battle!;

    public string authKey => Report.Key;
    public int icon => Report.Icon;
    public ReportParticipantView attacker => new(Viewer, battle.Attacker);
    public TroopInBattleView attackerTroop => new(battle.Attacker.Troop);
    public IEnumerable<ReportInformationItemView> attackerInformation => battle.Attacker.Notes.Select(note => new ReportInformationItemView(note));
    public ReportParticipantView defender => new(Viewer, battle.Defender);
    public TroopInBattleView defenderTroop => new(battle.Defender.Troop);
    public IEnumerable<TroopInBattleView> reinforcements => battle.Helpers.Select(helper => new TroopInBattleView(helper));
}

/// <summary>
/// The statistics depend on sums over all unit types: 10 came and 10 trapped gives none, while 10
/// came and 9 trapped gives them. If no trapped numbers were recorded, the pattern doesn't match
/// and they are given too.
/// </summary>
internal class AttackReportView(Viewer viewer, Report report) : BattleFacts(viewer, report)
{
    public BootyView attackerBooty => new(battle);
    public IEnumerable<ReportInformationItemView> defenderInformation => battle.Defender.Notes.Select(note => new ReportInformationItemView(note));

    /// <summary>None where all sit in traps: nobody has fought.</summary>
    public ReportBattleStatisticsView? statistics =>
        battle.Attacker.Troop is { Units: { } came, Trapped: { } trapped } && came.Sum() == trapped.Sum() ? null : new(battle);
}

/// <summary>
/// Adds no members: the type itself tells a raid from other attacks, as the next class does for
/// support.
/// </summary>
internal sealed class RaidReportView(Viewer viewer, Report report) : AttackReportView(viewer, report);

internal sealed class AttackSupportReportView(Viewer viewer, Report report) : AttackReportView(viewer, report);

internal sealed class ScoutingReportView(Viewer viewer, Report report) : BattleFacts(viewer, report)
{
    /// <summary>
    /// Null if the scouts saw no resources, which differs from having seen empty stores.
    /// `scoutedResources` gives the same amounts in another form.
    /// </summary>
    public IEnumerable<ResourceAmountView>? resources => battle.Seen is { } seen ? ResourceAmountView.All(seen.Amounts) : null;
    public ResourcesAmountView? scoutedResources => battle.Seen is { } seen ? new ResourcesAmountView(seen) : null;
    public int? crannyCapacity => battle.Cellar;
    public IEnumerable<RequiredBuildingView>? buildings => battle.Houses?.Select(house => new RequiredBuildingView(house));
}

internal sealed class TraderArrivedReportView(Viewer viewer, Report report) : ReportInterfaceView(viewer, report)
{
    /// <summary>
    /// Must be filled in for a trader's report; the two villages, in contrast, may have vanished
    /// since and are then null.
    /// </summary>
    private readonly ReportedDelivery delivery = report.Delivery!;

    public int icon => Report.Icon;
    public VillageView? from => VillageOf(delivery.FromId);
    public VillageView? to => VillageOf(delivery.ToId);
    public int duration => delivery.Seconds;
    public IEnumerable<ResourceAmountView> resources => ResourceAmountView.All(delivery.Goods.Amounts);
    public ResourcesAmountView broughtResources => new(delivery.Goods);
}

internal sealed class ReinforcementReportView(Viewer viewer, Report report) : ReportInterfaceView(viewer, report)
{
    /// <summary>
    /// An arrival is stored in the form of a battle: the sender takes the attacker's place and the
    /// host the defender's.
    /// </summary>
    private readonly ReportedBattle arrival = report.Battle!;

    public int icon => Report.Icon;
    public ReportParticipantView sender => new(Viewer, arrival.Attacker);
    public ReportParticipantView defender => new(Viewer, arrival.Defender);
    public TroopInBattleView troop => new(arrival.Attacker.Troop);
    public int duration => arrival.Seconds;
    /// <summary>
    /// Worked out from the units that arrived; if none were recorded, an empty list stands in for
    /// them.
    /// </summary>
    public int consumption => Strength.Upkeep(arrival.Attacker.Troop.Tribe, arrival.Attacker.Troop.Units ?? []);
}

internal sealed class AnimalsInCageReportView(Viewer viewer, Report report) : ReportInterfaceView(viewer, report)
{
    /// <summary>
    /// The oasis is looked up in the present world, so the cell of such a report must be one.
    /// </summary>
    public FreeOasisView oasis => new(Viewer, Viewer.World.PlaceAt(Report.CellId).Oasis!);
    public UnitsAmountView animals => new(Report.Battle!.Defender.Troop.Units);
    /// <summary>
    /// One cage for each animal, so 3 of one kind and 2 of another make 5. The units must have been
    /// recorded.
    /// </summary>
    public int cages => Report.Battle!.Defender.Troop.Units!.Sum();
}

internal sealed class AdventureReportView(Viewer viewer, Report report) : ReportInterfaceView(viewer, report)
{
    private readonly ReportedAdventure lived = report.Adventure!;

    public VillageView? sourceVillage => VillageOf(Report.VillageId);
    /// <summary>
    /// The spot is rebuilt from the report with just its cell and difficulty, so this doesn't need
    /// the adventure to be still on offer.
    /// </summary>
    public AdventureView adventure => new(Viewer, new AdventureSpot { CellId = Report.CellId, Difficulty = lived.Difficulty });
    public AdventureResultView result => new(lived);
    /// <summary>
    /// Zero means nothing was found and becomes null, as for unit and item below.
    /// </summary>
    public int? silver => lived.Silver > 0 ? lived.Silver : null;
    /// <summary>
    /// The unit's tribe is that of the village the hero set out from, or the viewer's own if that
    /// village is gone.
    /// </summary>
    public AdventureDroppedUnitView? unit => lived.Unit > 0 ? new AdventureDroppedUnitView(Viewer.World.FindVillage(Report.VillageId)?.Tribe ?? Viewer.Player.Tribe, lived) : null;
    public AdventureDroppedItemView? item => lived.Item > 0 ? new AdventureDroppedItemView(lived) : null;
    public IEnumerable<ResourceAmountView>? resources => lived.Goods is { } goods ? ResourceAmountView.All(goods.Amounts) : null;
    public ResourcesAmountView? addedResources => lived.Goods is { } goods ? new ResourcesAmountView(goods) : null;
}

internal sealed class AdventureResultView(ReportedAdventure lived)
{
    public bool success => lived.IsSuccess;
    public int xp => lived.Experience;
    public int injury => lived.Injury;
}

internal sealed class AdventureDroppedUnitView(int tribe, ReportedAdventure lived)
{
    public int tribeId => tribe;
    public int unitId => lived.Unit;
    public int amount => lived.Amount;
}

internal sealed class AdventureDroppedItemView(ReportedAdventure lived)
{
    /// <summary>
    /// The recorded number is the key into `ItemType.All`, so it must be a known one;
    /// `AdventureReportView.item` lets just numbers above 0 get here.
    /// </summary>
    public InventoryItemView item => new(ItemType.All[lived.Item]);
    public int amount => lived.Amount;
}

internal sealed class GreetingReportView(Viewer viewer, Report report) : ReportInterfaceView(viewer, report)
{
    /// <summary>
    /// A greeting, too, is stored as a battle, with the visitors as attacker.
    /// </summary>
    private readonly ReportedBattle meeting = report.Battle!;

    public ReportParticipantView attacker => new(Viewer, meeting.Attacker);
    public TroopInBattleView attackerTroop => new(meeting.Attacker.Troop);
    public ReportParticipantView defender => new(Viewer, meeting.Defender);
    public TruceView truce => new();
}

internal sealed class TruceView
{
    private const int Generic = 6;

    /// <summary>
    /// The same for every greeting, whatever the report holds.
    /// </summary>
    public int type => Generic;
}

internal sealed class SettlingReportView(Viewer viewer, Report report) : ReportInterfaceView(viewer, report)
{
    public VillageView? sourceVillage => VillageOf(Report.VillageId);
    public int mapId => Report.CellId;
}

internal sealed class SettlingFailedReportView(Viewer viewer, Report report) : ReportInterfaceView(viewer, report)
{
    public VillageView? sourceVillage => VillageOf(Report.VillageId);
}

/// <summary>A line of the list in which allies read what happened to each other.</summary>
internal sealed class AllianceReportView(Viewer viewer, Report report)
{
    public string objectId => report.Id.ToString(CultureInfo.InvariantCulture);
    public long time => report.Time;
    public int icon => report.Icon;
    public int type => (int)report.Kind;
    /// <summary>
    /// The place is added to an oasis title after translation, so the sentence to translate stays
    /// free of it, and encoding comes last to cover both. For a battle at a village, or no battle,
    /// nothing is added.
    /// </summary>
    public string title => Wire.Encode(Sentences.Translate(report.Title) + PlaceInTheWild);
    /// <summary>
    /// The alliance of the other side: if the report's owner attacked, the defender's, otherwise
    /// the attacker's. Null if there was no battle, if that side had no player or he is gone, or if
    /// he is in no alliance. A missing player id is looked up as 0, which must belong to nobody.
    /// </summary>
    public AllianceView? alliance =>
        report.Battle is { } battle
            && viewer.World.FindPlayer((battle.Attacker.PlayerId == report.OwnerId ? battle.Defender : battle.Attacker).PlayerId ?? 0) is { } other
        && viewer.World.AllianceOf(other) is { } found
            ? new AllianceView(viewer, found)
            : null;

    /// <summary>Villages have names, but there are many oases of a kind.</summary>
    private string PlaceInTheWild => report.Battle is { Defender.CellId: var id } && viewer.World.Terrain.ById(id) is var cell && viewer.World.OasisAt(cell) is not null
        ? " " + cell.Place
        : "";
}
