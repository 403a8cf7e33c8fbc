/*
 * Tests what the client calculates from the world's rules together with the current village:
 * building effects, units, research, upgrade limits, the master builder, saving times and
 * distances. Each test gives GameState.Rules, GameState.Player and GameState.Village only the JSON
 * it needs and then reads the derived values. The village counts as current because its id 5
 * matches currentVillageId of the player. The field state has to be created before these static
 * helpers are used and is disposed after each test.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.Utilities;

namespace Velmora.Tests.Client.Model;

public sealed class BuildingTests : IDisposable
{
    /// <summary>
    /// Building 15 has no levels and building 23 has a level without an effect, so that missing
    /// values are covered as well.
    /// </summary>
    private const string Cranny = """
        {"buildings":[{"type":15,"category":1},
            {"type":23,"category":1,"maxLevel":2,"restrictions":["ONLY_CAPITAL"],"levels":[{"level":1,"effectValue":200,"buildingCost":{"lumber":40.7,"clay":50}},{"level":2}]}],
         "tribes":[{"id":3,"units":[{"id":"t1"}],"trap":{"id":"t99"}}],"serverTimezoneOffset":"-03:30"}
        """;

    private readonly GameState state = new();

    public void Dispose() => state.Dispose();

    [Fact]
    public void Gauls_hide_more_in_a_cranny()
    {
        var rules = GameState.Rules(Cranny);
        GameState.Player("""{"currentVillageId":5}""");
        var village = GameState.Village("""{"id":5,"tribeId":1}""");
        // For tribe 1 nothing has to be adjusted, so the raw list itself is handed out.
        Assert.Same(rules.buildingsRaw, rules.buildings);

        village.tribeId = 3;
        // Buildings without a change are shared with the raw list; a changed one is a copy, which
        // keeps the raw 200 intact while tribe 3 sees 200 * 1.5 = 300. Changing the shared object
        // would raise the value again on each calculation.
        Assert.Same(rules.buildingsRaw![0], rules.buildings![0]);
        Assert.Equal([300f, null], rules.buildings[1].levels!.Select(level => level.effectValue));
        Assert.Equal([200f, null], rules.buildingsRaw[1].levels!.Select(level => level.effectValue));
        // Costs lose their fraction and are not rounded: 40.7 becomes 40.
        Assert.Equal(new ResourceAmounts { wood = 40, clay = 50 }.GetAsArray(), rules.buildings[1].levels![0].buildCostObject!.GetAsArray());
        Assert.Equal(BootstrapBuilding.Category.Infrastructure, rules.buildings[1].categoryEnum);
    }

    /// <summary>
    /// The trap "t99" is added to the units as number 99. Neither an answer with only a timestamp
    /// nor a second full answer may lose it or add it twice.
    /// </summary>
    [Fact]
    public void Gauls_train_traps_beside_their_units()
    {
        var rules = GameState.Rules(Cranny);
        GameState.Rules("""{"timestamp":1}""", BootstrapData.Query.OnlyTimestamp);
        Assert.Equal([1, 99], rules.tribes![0].units!.Select(unit => unit.id));
        // -03:30 is -(3 * 3600 + 30 * 60) = -12600 seconds.
        Assert.Equal(-12600, rules.serverTimeUtcOffsetSeconds);

        // "soon" is no offset, so the earlier value stays.
        GameState.Rules(Cranny.Replace("-03:30", "soon"));
        Assert.Equal([1, 99], rules.tribes![0].units!.Select(unit => unit.id));
        Assert.Equal(-12600, rules.serverTimeUtcOffsetSeconds);
    }

    /// <summary>
    /// With missing or unusable rules the helpers fall back instead of throwing: ids and
    /// coordinates become 0, a coordinate stays as it is, and a unit that is not listed has no
    /// unitInfo. A map of 400 by 400 gives the same results as none.
    /// </summary>
    [Theory]
    [InlineData("{}")]
    [InlineData("""{"mapConfiguration":{"width":400,"height":400}}""")]
    [InlineData("""{"tribes":[{"id":3},{"id":9,"units":[]}],"mapConfiguration":{}}""")]
    public void Nobody_chokes_on_a_world_without_rules(string answer)
    {
        var rules = GameState.Rules(answer);
        Assert.Null(rules.buildings);
        Assert.Equal((0, 0), MapIdUtility.IdToCoordinates(17));
        Assert.Equal(0, MapIdUtility.CoordinatesToId((3, 4)));
        Assert.Equal(7, MapIdUtility.SanitizeCoordinateToWorld(7, 0));
        Assert.Null(new TroopInfo(9, 4, 1, includeResearchInfo: true).unitInfo);
    }

    /// <summary>
    /// The village has buildings 22 and 19 at level 3. The set [22,5] fails, but [22,1,19,3] is met
    /// in full, and one such set is enough. No sets at all, as an empty list or null, means nothing
    /// is required.
    /// </summary>
    [Theory]
    [InlineData("[[22,5],[22,1,19,3]]", true, "[False,True,True]")]
    [InlineData("[[22,5],[-24,1]]", false, "[False,False]")]
    [InlineData("[]", true, "[]")]
    [InlineData(null, true, "[]")]
    public void One_complete_set_of_buildings_is_enough_for_a_research(string? sets, bool isAvailable, string available)
    {
        // Expands each pair of numbers into an object: 22,5 becomes buildingTypeId 22 with level
        // 5.
        var required = sets is null ? "null" : System.Text.RegularExpressions.Regex.Replace(sets, @"(-?\d+),(\d+)", """{"buildingTypeId":$1,"level":$2}""");
        GameState.Rules($$"""{"tribes":[{"id":1,"units":[{"id":"t2","requiredBuildings":{{required}}}]}]}""");
        GameState.Player("""{"currentVillageId":5}""");
        GameState.Village("""{"id":5,"buildings":[{"buildingTypeId":22,"level":3},{"buildingTypeId":19,"level":3}]}""");

        var unit = new TroopInfo(1, 2, 1, includeResearchInfo: true);

        Assert.Equal(isAvailable, unit.researchAvailable);
        Assert.Equal(available, $"[{string.Join(",", unit.researchRequiredBuildings.SelectMany(set => set.requiredBuildings!).Select(building => building.requiredBuildingAvailable))}]");
        // Exactly one set is marked as the last, provided there are any.
        Assert.Equal(sets is null or "[]" ? 0 : 1, unit.researchRequiredBuildings.Count(set => set.isLastElement));
    }

    /// <summary>
    /// maxLevel is 2, but building 1 in a village of type 1 may use all four listed levels. Ordered
    /// levels count as built: level 2 with one order offers level 4, and level 3 with one order
    /// already reaches the end. In another village, or for building 23, the limit of 2 applies. A
    /// next of 0 means that the level is not checked.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 2, 0, 3, GeneralErrorType.None)]
    [InlineData(1, 1, 2, 1, 4, GeneralErrorType.None)]
    [InlineData(1, 1, 3, 1, 0, GeneralErrorType.MaxWillBeReached)]
    [InlineData(1, 1, 4, 0, 0, GeneralErrorType.MaxReached)]
    [InlineData(0, 1, 1, 1, 0, GeneralErrorType.MaxWillBeReached)]
    [InlineData(1, 23, 1, 1, 0, GeneralErrorType.MaxWillBeReached)]
    public void Only_fields_of_the_main_village_grow_beyond_the_limit(int villageType, int building, int level, int ordered, int next, GeneralErrorType error)
    {
        GameState.Rules($$"""
            {"buildings":[{"type":{{building}},"category":1,"maxLevel":2,"baseBuildingTime":100,"additionalBuildingTime":10,"buildingTimeFactor":1.5,"levels":[{"level":1},{"level":2},{"level":3},{"level":4}]}],"goldActionPrices":{},"serverConfiguration":{"speed":1} }
            """);
        GameState.Player("""{"currentVillageId":5,"wallet":{"goldAmount":9},"goldFeatures":{"velmoraPlus":{"isActive":true}}}""");
        var orders = string.Join(",", Enumerable.Repeat($$"""{"type":1,"buildingTypeId":{{building}},"slotId":7}""", ordered));
        var village = GameState.Village($$"""
            {"id":5,"type":{{villageType}},"tribeId":2,"buildings":[{"id":1,"buildingTypeId":{{building}},"slotId":7,"level":{{level}}}],"buildEvents":[{{orders}}],
             "resources":{"maxStorageCapacity":800,"maxCropStorageCapacity":800} }
            """);
        var info = new DODezade.VillageView.BuildingInfo(2, village.buildings![0]);
        info.UpdateUpgradeAvailability(village);
        Assert.Equal(error, info.upgradeError);
        if (next > 0)
            Assert.Equal(next, info.nextBuildingLevelData!.level);
    }

    /// <summary>
    /// Each order reads as event type and building type. For tribe 1 two field orders keep the
    /// fields busy but not the barracks, while for tribe 3 any order counts. With Plus one order
    /// still leaves room, without it the master builder is offered, and three orders of type 38
    /// make it full.
    /// </summary>
    [Theory]
    [InlineData(1, true, "1:4 1:1", Building.TypeId.Cropland, true, false)]
    [InlineData(1, true, "1:4 1:1", Building.TypeId.Barracks, false, false)]
    [InlineData(3, true, "1:19", Building.TypeId.Barracks, false, false)]
    [InlineData(3, false, "1:19 38:20 38:20 38:20", Building.TypeId.Barracks, true, true)]
    [InlineData(3, false, "", Building.TypeId.Barracks, false, false)]
    public void The_master_builder_steps_in_when_the_builders_are_busy(int tribe, bool plus, string orders, Building.TypeId wanted, bool isOffered, bool isFull)
    {
        var player = GameState.Player("""{"currentVillageId":5,"goldFeatures":{"velmoraPlus":{}}}""");
        player.tribeId = tribe;
        player.goldFeatures!.velmoraPlus!.isActive = plus;
        var events = orders.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(order => order.Split(':')).Select(order => $$"""{"type":{{order[0]}},"buildingTypeId":{{order[1]}}}""");
        GameState.Village($$"""{"id":5,"buildEvents":[{{string.Join(",", events)}}]}""");

        MasterBuilderHelper.GetMasterBuilderState(player, wanted, out var visible, out var full);

        Assert.Equal((isOffered, isFull), (visible, full));
    }

    /// <summary>
    /// Costs are in the order lumber, clay, iron, crop. Lumber lacks 0.1 at 28 an hour, which is
    /// 12.9 seconds and rounds up to 13; clay lacks 100 at 50 an hour, which is 7200. Iron has no
    /// production, so a shortage adds int.MaxValue.
    /// </summary>
    [Theory]
    [InlineData(new[] { 99, 200, 300, 400 }, 0)]
    [InlineData(new[] { 100, 200, 300, 400 }, 13)]
    [InlineData(new[] { 99, 300, 300, 400 }, 7200)]
    [InlineData(new[] { 99, 300, 400, 400 }, int.MaxValue)]
    public void Saving_takes_as_long_as_the_slowest_resource(int[] cost, int seconds)
    {
        var village = GameState.Village("""
            {"id":5,"resources":{"lumberStock":99.9,"clayStock":200,"ironStock":300,"cropStock":400,"lumberProduction":28,"clayProduction":50,"maxStorageCapacity":800,"maxCropStorageCapacity":800}}
            """);
        var now = new DateTimeOffset(2026, 5, 4, 12, 0, 0, 700, TimeSpan.FromHours(2));
        // The 700 milliseconds of now are dropped before the seconds are added.
        Assert.Equal(now.ToUnixTimeSeconds() + seconds, BuildingsCalculation.GetDateTimeEnoughResources(village.resources!, cost, now));
        // A negative cost is refused, even when the other resources would do.
        Assert.Throws<InvalidOperationException>(() => BuildingsCalculation.GetDateTimeEnoughResources(village.resources!, [1, 2, -3, 4], now));
    }

    [Fact]
    public void Distances_cross_the_edge_only_where_the_world_allows_it()
    {
        var rules = GameState.Rules("""{"mapConfiguration":{"width":801,"height":801},"serverSupportedFeatures":{"travelOverTheWorldEdge":true}}""");
        // The two points are 800 fields apart inside the map, but over the edge it is 801 - 800 =
        // 1.
        Assert.Equal(1, MapIdUtility.GetDistance((-400, 0), (400, 0), rules));
        // The flag is read on each call, so changing it on the same rules object takes effect at
        // once.
        rules.serverSupportedFeatures!.travelOverTheWorldEdge = false;
        Assert.Equal(800, MapIdUtility.GetDistance((-400, 0), (400, 0), rules));
        Assert.Throws<ArgumentNullException>(() => MapIdUtility.GetDistance((0, 0), (1, 1), null));
    }
}
