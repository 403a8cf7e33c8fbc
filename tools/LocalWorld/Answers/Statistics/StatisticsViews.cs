/*
 * Opens the statistics part of the query tree and answers its rankings of players, alliances,
 * heroes and villages. StatisticsContainerView hands the same Viewer to each ranking, so they
 * share its one Rankings object. The full lists pass their paging arguments as a PageOrder, whose
 * Cut picks the page and calls back to build a row for each entry. The weekly top tens skip
 * paging: they rank by what was gained since a stored earlier state and keep only gains above
 * zero.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>The way to all rankings.</summary>
internal sealed class StatisticsContainerView(Viewer viewer)
{
    public PlayerStatisticsView playersRank => new(viewer);
    public AllianceStatisticsView alliancesRank => new(viewer);
    public HeroStatisticsView heroesRank => new(viewer);
    public VillageStatisticsView villagesRank => new(viewer);
    public PopulationRankView populationRank => new(viewer);
    public ResourcesRankView resourcesRank => new(viewer);
    public CulturePointsRankView culturePointsRank => new(viewer);
    public IEnumerable<RankedRegionView> regions => RankedRegionView.All(viewer);
    public VictoryPointsRankView victoryPointsRank => new(viewer);
    public GameWorldProgressView gameWorldProgress => new(viewer.World);
    /// <summary>
    /// Lists villages whose wonder has at least level 1, the highest first.
    /// </summary>
    public IEnumerable<WonderOfWorldStatEntryView> wow => viewer.World.State.Villages.Where(static village => village.LevelOf(BuildingTypes.WonderOfTheWorld) > 0)
        .Select(village => new WonderOfWorldStatEntryView(viewer, village)).OrderByDescending(static wonder => wonder.level);
}

internal sealed class WonderOfWorldStatEntryView(Viewer viewer, Village wonder)
{
    /// <summary>
    /// Happenings name a cell and not a village, so the wonder's cell is kept for matching them.
    /// </summary>
    private readonly int cell = viewer.World.CellOf(wonder).Id;

    public int level => wonder.LevelOf(BuildingTypes.WonderOfTheWorld);
    public VillageView village => new(viewer, wonder);
    public string wwName => Wire.Encode(wonder.WonderName);
    /// <summary>
    /// Find stops at the first match, so the answer depends on the order in which Happenings is
    /// kept. It is null when no attack on this cell is recorded.
    /// </summary>
    public long? lastAttackAt => viewer.World.State.Happenings.Find(happening => happening.Kind == HappeningKind.Attacked && happening.CellId == cell)?.Time;
    /// <summary>
    /// The cast to a nullable long makes Min return null when no hostile march is on its way; on
    /// plain longs it would throw.
    /// </summary>
    public long? nextAttackAt => viewer.World.Marches.To(wonder).Where(static entry => entry.March.IsHostile).Min(static entry => (long?)entry.March.ArrivesAt);
}

internal sealed class PlayerStatisticsView(Viewer viewer)
{
    private readonly Rankings rankings = viewer.Rankings;

    /// <summary>
    /// DeedsBefore holds the earlier totals, so the difference is what came since: 900 now and 700
    /// before count as 200. The other weekly lists work the same way.
    /// </summary>
    public IEnumerable<RankedPlayerView> top10WeekAttackers => Best(player => player.Deeds.Attack - player.DeedsBefore.Attack);
    public IEnumerable<RankedPlayerView> top10WeekDefenders => Best(player => player.Deeds.Defence - player.DeedsBefore.Defence);
    public IEnumerable<RankedPlayerView> top10WeekPvE => Best(player => player.Deeds.Hunted - player.DeedsBefore.Hunted);
    public IEnumerable<RankedPlayerView> top10WeekRobbers => Best(player => player.Deeds.Robbed - player.DeedsBefore.Robbed);

    public object overview(int first, string? after, int last, string? before, int rank, string? name) =>
        Ranked(rankings.Players, rankings.PeopleOf, new PageOrder(first, after, last, before, rank, name));

    public object attackers(int first, string? after, int last, string? before, int rank, string? name) =>
        Ranked(rankings.Attackers, player => player.Deeds.Attack, new PageOrder(first, after, last, before, rank, name));

    public object defenders(int first, string? after, int last, string? before, int rank, string? name) =>
        Ranked(rankings.Defenders, player => player.Deeds.Defence, new PageOrder(first, after, last, before, rank, name));

    /// <summary>
    /// The value only fills the number shown, while the order is that of the list passed in. Each
    /// caller must therefore pair a list with the measure it was sorted by. The index counts from
    /// zero, hence the added 1.
    /// </summary>
    private object Ranked(IReadOnlyList<Player> players, Func<Player, int> value, PageOrder order) =>
        order.Cut(players, player => player.Id, player => player.Name, (player, i) => new RankedPlayerView(i + 1, new PlayerView(viewer, player), value(player)));

    /// <summary>
    /// Players at zero or below are dropped before sorting, so the list can hold fewer than ten or
    /// be empty. The same function filters, sorts and fills the row, which keeps rank and number in
    /// step.
    /// </summary>
    private IEnumerable<RankedPlayerView> Best(Func<Player, int> value) => Rankings.Sort(viewer.World.State.Players.Where(player => value(player) > 0), value)
        .Take(10).Select((player, i) => new RankedPlayerView(i + 1, new PlayerView(viewer, player), value(player)));
}

internal sealed record RankedPlayerView(int rank, PlayerView player, int value);

internal sealed class AllianceStatisticsView(Viewer viewer)
{
    private readonly Rankings rankings = viewer.Rankings;

    public IEnumerable<RankedAllianceView> top10WeekAttackers => Best(player => player.Deeds.Attack - player.DeedsBefore.Attack);
    public IEnumerable<RankedAllianceView> top10WeekDefenders => Best(player => player.Deeds.Defence - player.DeedsBefore.Defence);
    /// <summary>
    /// Growth in people can be negative when an alliance has shrunk; Best then leaves it out.
    /// </summary>
    public IEnumerable<RankedAllianceView> top10WeekClimbers => Best(player => rankings.PeopleOf(player) - player.PeopleBefore);
    public IEnumerable<RankedAllianceView> top10WeekRobbers => Best(player => player.Deeds.Robbed - player.DeedsBefore.Robbed);

    public object overview(int first, string? after, int last, string? before, int rank, string? name) =>
        Ranked(rankings.PeopleOf, new PageOrder(first, after, last, before, rank, name));

    public object attackers(int first, string? after, int last, string? before, int rank, string? name) =>
        Ranked(player => player.Deeds.Attack, new PageOrder(first, after, last, before, rank, name));

    public object defenders(int first, string? after, int last, string? before, int rank, string? name) =>
        Ranked(player => player.Deeds.Defence, new PageOrder(first, after, last, before, rank, name));

    /// <summary>
    /// Unlike the players, whose sorted lists come ready from Rankings, alliances are summed and
    /// sorted anew on each call. The value in a row is the one it was sorted by.
    /// </summary>
    private object Ranked(Func<Player, int> value, PageOrder order) => order.Cut(
        Sort(value), entry => entry.Alliance.Id, entry => entry.Alliance.Name,
            (entry, i) => new RankedAllianceView(i + 1, new AllianceView(viewer, entry.Alliance), entry.Value));

    /// <summary>
    /// The filter looks at the alliance's total and not at single members. As Sort has already put
    /// the highest first, taking ten after the filter keeps the best.
    /// </summary>
    private IEnumerable<RankedAllianceView> Best(Func<Player, int> value) =>
        Sort(value).Where(entry => entry.Value > 0).Take(10).Select((entry, i) => new RankedAllianceView(i + 1, new AllianceView(viewer, entry.Alliance), entry.Value));

    /// <summary>
    /// Ties are settled by alliance id, so the same totals give the same order each time. Pages
    /// asked for in separate queries depend on that.
    /// </summary>
    private List<(Alliance Alliance, int Value)> Sort(Func<Player, int> value) =>
        [.. viewer.World.State.Alliances.Select(alliance => (alliance, value: rankings.SumOf(alliance, value))).OrderByDescending(entry => entry.value)
            .ThenBy(entry => entry.alliance.Id)];
}

internal sealed record RankedAllianceView(int rank, AllianceView alliance, int value);

internal sealed class HeroStatisticsView(Viewer viewer)
{
    /// <summary>
    /// Rows carry no value, only the place in the ready-made list of heroes. Entries are players,
    /// so ids and names for paging are those of the player and not of the hero.
    /// </summary>
    public object overview(int first, string? after, int last, string? before, int rank, string? name) => new PageOrder(first, after, last, before, rank, name).Cut(
        viewer.Rankings.Heroes, player => player.Id, player => player.Name, (player, i) => new RankedHeroView(i + 1, new PlayerView(viewer, player)));
}

internal sealed record RankedHeroView(int rank, PlayerView player);

internal sealed class VillageStatisticsView(Viewer viewer)
{
    /// <summary>
    /// Paging goes by the village's id and name; the owner is looked up only to fill the row.
    /// </summary>
    public object overview(int first, string? after, int last, string? before, int rank, string? name) => new PageOrder(first, after, last, before, rank, name).Cut(
        viewer.Rankings.Villages, village => village.Id, village => village.Name,
        (village, i) => new RankedVillageView(i + 1, new VillageView(viewer, village), new PlayerView(viewer, viewer.World.Owner(village))));
}

internal sealed record RankedVillageView(int rank, VillageView village, PlayerView player);
