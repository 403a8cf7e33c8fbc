/*
 * Shows a player's raid lists with their targets. FarmListView describes a list and hands out each
 * target in two forms: TargetView, and FarmSlotView, which wraps a TargetView and adds the running
 * attacks and the total booty. Running marches and past reports come from the world's Raids,
 * looked up by list and target, and LastRaidView and TotalBootyView sum up those reports.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>Targets that are raided together from one village.</summary>
internal sealed class FarmListView(Viewer viewer, RaidList list)
{
    public int id => list.Id;
    public string name => Wire.Encode(Sentences.Translate(list.Name));
    /// <summary>
    /// The village that a list starts from must still exist, here as in TargetView.
    /// </summary>
    public OwnVillageView ownerVillage => new(viewer, viewer.World.FindVillage(list.VillageId)!);
    public int targetsAmount => list.Targets.Count;
    public int slotsAmount => list.Targets.Count;
    public UnitsAmountView defaultTroop => new(list.Units);
    /// <summary>
    /// Counts marches, not targets: two raids under way to one target and one to another make 3.
    /// </summary>
    public int runningRaidsAmount => list.Targets.Sum(target => viewer.World.Raids.Running(list, target).Count());
    public bool isExpanded => !list.IsFolded;
    /// <summary>
    /// The place among the viewer's own lists; IndexOf gives -1 for a list that is not among them.
    /// </summary>
    public int sortIndex => viewer.Player.RaidLists.IndexOf(list);
    public long? lastStartedTime => list.StartedAt;
    public string sortField => list.SortField;
    public string sortDirection => list.SortDirection;

    public IEnumerable<TargetView> targets(bool onlyExpanded) => Shown(onlyExpanded).Select(target => new TargetView(viewer, list, target));

    public IEnumerable<FarmSlotView> slots(bool onlyExpanded) => Shown(onlyExpanded).Select(target => new FarmSlotView(viewer, list, target));

    /// <summary>
    /// A folded list gives no targets when only expanded ones are asked for, while targetsAmount
    /// still counts them. Otherwise they come in the order that Raids.Sorted makes for this player.
    /// </summary>
    private IEnumerable<RaidTarget> Shown(bool onlyExpanded) => onlyExpanded && list.IsFolded ? [] : viewer.World.Raids.Sorted(viewer.Player, list);
}

internal sealed class TargetView(Viewer viewer, RaidList list, RaidTarget entry)
{
    /// <summary>
    /// Distance and tribe of the troops both go by this village, not by the one the player has
    /// open.
    /// </summary>
    private readonly Village home = viewer.World.FindVillage(list.VillageId)!;

    public int id => entry.Id;
    /// <summary>
    /// Either a VillageView or an OasisAsVillageView, depending on what lies on the cell, hence the
    /// loose type.
    /// </summary>
    public object target => PlaceViews.AsVillage(viewer, viewer.World.PlaceAt(entry.CellId));
    public UnitsAmountView troop => new(entry.Units);
    public TribeView troopTribe => new(Catalogue.Tribe(home.Tribe), viewer.World.Speed);
    public double distance => viewer.World.Distance(viewer.World.CellOf(home), viewer.World.Terrain.ById(entry.CellId));
    public bool isActive => entry.IsActive;
    public bool isRunning => viewer.World.Raids.Running(list, entry).Any();
    public LastRaidView? lastRaid => LastRaidView.Of(viewer, list, entry);
}

internal sealed class FarmSlotView(Viewer viewer, RaidList list, RaidTarget entry)
{
    private readonly TargetView view = new(viewer, list, entry);
    /// <summary>
    /// Copied into a list once, so that the count, the flag and the next arrival agree and the
    /// marches are not searched anew for each.
    /// </summary>
    private readonly List<March> running = [.. viewer.World.Raids.Running(list, entry)];

    public int id => view.id;
    public object target => view.target;
    public UnitsAmountView troop => view.troop;
    public double distance => view.distance;
    public bool isActive => view.isActive;
    public bool isRunning => running.Count > 0;
    public int runningAttacks => running.Count;
    /// <summary>
    /// The earliest arrival among the running marches. The count is checked first because Min
    /// throws on an empty list of plain numbers.
    /// </summary>
    public long? nextAttackAt => running.Count > 0 ? running.Min(march => march.ArrivesAt) : null;
    public LastRaidView? lastRaid => view.lastRaid;
    /// <summary>
    /// Takes all the past reports for this target, where lastRaid uses just one.
    /// </summary>
    public TotalBootyView totalBooty => new([.. viewer.World.Raids.Past(viewer.Player, list, entry)]);
}

/// <summary>
/// The report must be of a battle: booty and carrying limit are read from Battle without a check.
/// </summary>
internal sealed class LastRaidView(Report report)
{
    public int reportId => report.Id;
    public string authKey => report.Key;
    public long time => report.Time;
    public IEnumerable<ResourceAmountView> booty => ResourceAmountView.All(report.Battle!.Loot.Amounts);
    public ResourcesAmountView raidedResources => new(report.Battle!.Loot);
    public int bootyMax => report.Battle!.CarryMax;
    public int icon => report.Icon;

    /// <summary>
    /// Takes the first report as the latest, so it relies on Raids.Past listing the newest first.
    /// Null if the target has not been raided yet.
    /// </summary>
    public static LastRaidView? Of(Viewer viewer, RaidList list, RaidTarget target) =>
        viewer.World.Raids.Past(viewer.Player, list, target).FirstOrDefault() is { } last ? new LastRaidView(last) : null;
}

internal sealed class TotalBootyView(IReadOnlyList<Report> reports)
{
    /// <summary>
    /// Sums the four resources over the reports; no reports give 0.
    /// </summary>
    public int booty => reports.Sum(report => report.Battle!.Loot.Sum);
    public int raids => reports.Count;
}
