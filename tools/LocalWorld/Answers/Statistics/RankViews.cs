/*
 * Answers statistics queries about one player (people, goods, culture, troops) and about the
 * progress of the whole world. The views hold little of their own: their properties work out each
 * answer when read, from the world behind the Viewer or from a GameWorld passed in. Ranks for
 * goods, culture and defence go through TotalRankView.Of, villages are ranked by a twin of it in
 * MilitaryRankView, and places by population come from the viewer's Rankings. Plots over time map
 * the entries of World.State.History one by one. GameWorldProgressView builds a fixed list of
 * stages, each locked, open or achieved.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>How many people the player has, against all others and from day to day.</summary>
internal sealed class PopulationRankView(Viewer viewer)
{
    public int serverAge => viewer.World.Age;
    public bool hasAlliance => viewer.Player.AllianceId is not null;
    public int currentWorldPosition => viewer.Rankings.PlaceOf(viewer.Player);
    public int? currentAlliancePosition => viewer.Rankings.PlaceAmongAllies(viewer.Player);
    public IEnumerable<DailyRankView> worldRankPlot => viewer.World.State.History.Select(day => new DailyRankView(day.Day, day.Rank));
    /// <summary>
    /// Days on which the player had no alliance rank are left out, so this plot can have fewer
    /// points than worldRankPlot. The filter is also what makes the null-forgiving Value read
    /// valid.
    /// </summary>
    public IEnumerable<DailyRankView> allianceRankPlot =>
        viewer.World.State.History.Where(day => day.AllianceRank is not null).Select(day => new DailyRankView(day.Day, day.AllianceRank!.Value));
}

internal sealed record DailyRankView(int day, int rank);

/// <summary>
/// The alliance place is null for a player without an alliance, which differs from being first.
/// </summary>
internal sealed record TotalRankView(int? world, int? alliance)
{
    /// <summary>A player's place among all, and among his allies.</summary>
    public static TotalRankView Of(Viewer viewer, Func<Player, int> value)
    {
        var own = value(viewer.Player);
        // Only strictly higher values count as ahead, so equal players share a place: 50, 50 and
        // 30 give places 1, 1 and 3.
        var ahead = viewer.World.State.Players.Where(player => value(player) > own).ToList();
        // Allies are counted among those already found ahead: with four ahead, one of them an
        // ally, the places are 5 in the world and 2 in the alliance.
        return new TotalRankView(1 + ahead.Count, viewer.Player.AllianceId is { } alliance ? 1 + ahead.Count(player => player.AllianceId == alliance) : null);
    }
}

internal sealed class ResourcesRankView(Viewer viewer)
{
    private readonly GameWorld world = viewer.World;
    private readonly Deeds deeds = viewer.Player.Deeds;

    public int bountyIn => deeds.Robbed;
    public int bountyOut => deeds.RobbedFrom;
    public int tradedIn => deeds.TradedIn;
    public int tradedOut => deeds.TradedOut;
    public int production => SoFar.Sum;
    public TotalRankView perDayRank => TotalRankView.Of(viewer, player => Daily(player).Sum);
    /// <summary>
    /// The factor in SoFar depends on the world's age alone, so it would be the same for each
    /// player and leave the order by daily yield as it is.
    /// </summary>
    public TotalRankView soFarRank => perDayRank;
    public ResourcesProductionView perDayProduction => new(Daily(viewer.Player));

    /// <summary>What the fields of today would have yielded since the beginning, had they grown as most do: after a week, they had half their strength on average.</summary>
    public ResourcesProductionView soFarProduction => new(SoFar);

    private Goods SoFar
    {
        get
        {
            // Both branches meet at seven days, where each gives 3.5 days of full yield, so the
            // total doesn't jump. On day 2 the factor is 2 - 4/14, about 1.71, and a daily 2400
            // becomes 4114; on day 14 it is 7. The cast to double lets parts of a day count.
            const double growing = 7;
            var days = (double)(world.Now - world.State.FoundedAt) / Duration.Day;
            var atFullStrength = days < growing ? days - days * days / (2 * growing) : days / 2;
            return Daily(viewer.Player).Each(amount => (int)(amount * atFullStrength));
        }
    }

    /// <summary>
    /// The factor 24 turns a village's hourly amounts into those of a day. The sum starts at
    /// default(Goods), which is also the result for a player without villages.
    /// </summary>
    private Goods Daily(Player player) => world.VillagesOf(player).Aggregate(default(Goods), (sum, village) => sum + Goods.Of(world.Production(village).Amounts) * 24);
}

internal sealed class ResourcesProductionView(Goods goods)
{
    public int r1 => goods.Wood;
    public int r2 => goods.Clay;
    public int r3 => goods.Iron;
    public int r4 => goods.Crop;
}

internal sealed class CulturePointsRankView(Viewer viewer)
{
    private readonly GameWorld world = viewer.World;

    public int totalPlayers => world.State.Players.Count;
    public TotalRankView perDayRank => TotalRankView.Of(viewer, world.CultureADay);
    public int perDayProduction => world.CultureADay(viewer.Player);
    /// <summary>
    /// Totals are cast to int before they are compared, so players whose totals agree after the
    /// cast share a place, in line with the number that soFarProduction shows.
    /// </summary>
    public TotalRankView soFarRank => TotalRankView.Of(viewer, player => (int)world.CultureOf(player));
    public int soFarProduction => (int)world.CultureOf(viewer.Player);
    public CulturePointsDistributionView distribution => new(viewer);
    public CulturePointsProgressionView progression => new(world);
}

internal sealed class CulturePointsDistributionView(Viewer viewer)
{
    public CulturePointsDistributionPerDayView perDay => new(viewer);
    public CulturePointsDistributionSoFarView soFar => new(viewer);
}

internal sealed class CulturePointsDistributionPerDayView(Viewer viewer)
{
    public int buildings => viewer.World.VillagesOf(viewer.Player).Sum(village => village.Culture);
    public int helmet => HeroBook.Worn(viewer.Player, "MORE_CULTURE_POINTS");
    public int allianceBonus => viewer.World.CultureOfAlliesADay(viewer.Player);
}

internal sealed class CulturePointsDistributionSoFarView(Viewer viewer)
{
    /// <summary>
    /// Buildings get what is left of the total after the other sources, so the parts add up to
    /// soFarProduction. A total of 1000 with 100 from items, 200 from celebrations and 50 from
    /// allies leaves 650. A new source must be subtracted here too, or it would be counted twice.
    /// </summary>
    public int buildings => (int)viewer.World.CultureOf(viewer.Player) - items - celebrations - allianceBonus;
    public int items => viewer.Player.Deeds.CultureOfItems;
    public int celebrations => viewer.Player.Deeds.CultureOfFeasts;

    /// <summary>No task here pays in culture.</summary>
    public int rewards => 0;
    public int allianceBonus => (int)viewer.World.CultureOfAllies(viewer.Player);
}

internal sealed class CulturePointsProgressionView(GameWorld world)
{
    /// <summary>
    /// Plots the culture made per day at each history entry, while soFar plots the total reached by
    /// then; both share the same days and times.
    /// </summary>
    public IEnumerable<CulturePointsProgressionDataView> perDay =>
        world.State.History.Select(day => new CulturePointsProgressionDataView(day.CultureADay, day.Day, day.Time));
    public IEnumerable<CulturePointsProgressionDataView> soFar =>
        world.State.History.Select(day => new CulturePointsProgressionDataView(day.Culture, day.Day, day.Time));
}

internal sealed record CulturePointsProgressionDataView(int culturePoints, int day, long date);

/// <summary>How strong the troops of a village are among all others.</summary>
internal sealed class MilitaryRankView(Viewer viewer, Village village)
{
    private readonly GameWorld world = viewer.World;

    public int playersAmount => world.State.Players.Count;
    public int villagesAmount => world.State.Villages.Count;
    public int offenceStrength => Strength.Attack(world.Owner(village), village.Tribe, village.Troops);
    public int defenceStrength => Strength.Defence(world.Owner(village), village.Tribe, village.Troops);
    /// <summary>
    /// Compares single villages, whereas defenceRank compares players by the sum over their
    /// villages.
    /// </summary>
    public TotalRankView offenceRank => Rank(other => Strength.Attack(world.Owner(other), other.Tribe, other.Troops));

    /// <summary>Among players: clients show it beside their number.</summary>
    public TotalRankView defenceRank => TotalRankView.Of(viewer, player => world.VillagesOf(player).Sum(other => Strength.Defence(player, other.Tribe, other.Troops)));

    /// <summary>
    /// Counts like TotalRankView.Of, but over villages: the viewer's other villages can stand ahead
    /// of this one, in the world and in the alliance. The alliance is the viewer's, not one looked
    /// up from the village.
    /// </summary>
    private TotalRankView Rank(Func<Village, int> value)
    {
        var own = value(village);
        var ahead = world.State.Villages.Where(other => value(other) > own).ToList();
        return new TotalRankView(1 + ahead.Count, viewer.Player.AllianceId is { } alliance ? 1 + ahead.Count(other => world.Owner(other).AllianceId == alliance) : null);
    }
}

/// <summary>How far the world has come, and who plays in it.</summary>
internal sealed class GameWorldProgressView(GameWorld world)
{
    public int serverAge => world.Age;
    public int activatedPlayers => world.State.Players.Count;
    /// <summary>
    /// Shares are fractions of one: three of four players give 0.75. A tribe nobody plays has no
    /// entry, and a world without players gives an empty list, so nothing is divided by zero.
    /// </summary>
    public IEnumerable<TribeDistributionView> tribeDistribution => world.State.Players.GroupBy(player => player.Tribe).OrderBy(tribe => tribe.Key)
        .Select(tribe => new TribeDistributionView(tribe.Key, (double)tribe.Count() / world.State.Players.Count));

    public IEnumerable<GameWorldProgressStageView> stages
    {
        get
        {
            // MinBy gives null when no village qualifies, and the stage below then counts as not
            // done.
            var second = world.State.Villages.Where(static village => village.SortIndex > 1).MinBy(static village => village.FoundedAt);
            var wonder = world.State.Villages.Where(static village => village.LevelOf(BuildingTypes.WonderOfTheWorld) > 0).MinBy(WonderBegunAt);
            var winner = world.FindPlayer(world.State.Victory?.PlayerId ?? 0);
            // The order of the stages is fixed here. The last one doesn't wait for a day: it is
            // LOCKED with the planned end as its time until the world has ended, and never
            // UNLOCKED.
            return
            [
                Stage("start", 0, isDone: true),
                Stage("secondVillage", 0, second is not null, LordOf(second), second?.FoundedAt),
                Taken("artifacts", Calendar.Artefacts, static type => type.Kind != Relics.WonderPlan),
                Taken("constructionPlans", Calendar.Plans, static type => type.Kind == Relics.WonderPlan),
                Stage("firstWWLevelOne", Calendar.Plans, wonder is not null, LordOf(wonder), wonder is null ? null : WonderBegunAt(wonder)),
                world.HasEnded ? Stage("serverEnd", 0, isDone: true, winner, world.EndsAt) : new GameWorldProgressStageView("serverEnd", "LOCKED", world.EndsAt),
            ];
        }
    }

    /// <summary>
    /// Without a recorded start, the last change of the wonder's slot stands in. The slot must be
    /// built on, which holds because callers pass only villages whose wonder has a level above
    /// zero.
    /// </summary>
    private static long WonderBegunAt(Village village) => village.WonderBegunAt > 0 ? village.WonderBegunAt : village.OnSlot(Village.WonderSlot)!.ChangedAt;

    /// <summary>
    /// The cast comes before the multiplication to keep the product in long arithmetic. Day 0 is
    /// the founding itself.
    /// </summary>
    private long At(int day) => world.State.FoundedAt + (long)day * Duration.Day;

    /// <summary>From its day on a stage waits for the first who reaches it.</summary>
    private GameWorldProgressStageView Stage(string id, int day, bool isDone, Player? by = null, long? time = null)
    {
        // The day is checked first, so a stage reached too early still shows as LOCKED. For a
        // stage of day 100, age 90 gives LOCKED, and age 100 gives UNLOCKED until someone reaches
        // it; both carry the time of day 100.
        if (world.Age < day || !isDone)
            return new GameWorldProgressStageView(id, world.Age < day ? "LOCKED" : "UNLOCKED", At(day));
        // A missing or zero time falls back to the stage's own day, as for "start", which passes
        // none.
        return new GameWorldProgressStageView(id, "ACHIEVED", time is > 0 ? time.Value : At(day), by is null ? null : Wire.Encode(by.Name), by?.Tribe);
    }

    private Player? LordOf(Village? village) => village is null ? null : world.Owner(village);

    /// <summary>Whoever was the first to win something of a kind from those who had kept it.</summary>
    private GameWorldProgressStageView Taken(string id, int day, Func<ArtefactType, bool> which)
    {
        // The first entry in Former is the original keeper, so the first winner is the second
        // holder: Former[1] if there is one, otherwise the owner of the village that has the
        // artefact now. With former holders A and B and C holding it today, B counts. Artefacts
        // never taken have no former holder and are skipped.
        var first = world.State.Artefacts.Where(artefact => artefact.Former.Count > 0 && which(Relics.TypeOf(artefact)))
            .Select(artefact => artefact.Former.Count > 1 ? (artefact.Former[1].PlayerId, artefact.Former[1].TakenAt) : (world.FindVillage(artefact.VillageId)!.PlayerId, artefact.TakenAt))
            .OrderBy(static taken => taken.TakenAt).FirstOrDefault();
        // If nothing was taken, FirstOrDefault gives a tuple of zeros. Its TakenAt of 0 makes the
        // stage not done, and Stage then ignores the player and the time.
        return Stage(id, day, first.TakenAt > 0, world.FindPlayer(first.PlayerId), first.TakenAt);
    }
}

/// <summary>
/// The time is when a stage was reached if it is ACHIEVED, and otherwise when it is due. Name and
/// tribe stay null unless an achieved stage has a known player.
/// </summary>
internal sealed record GameWorldProgressStageView(string id, string status, long time, string? playerName = null, int? tribeId = null);

internal sealed record TribeDistributionView(int tribeId, double distribution);
