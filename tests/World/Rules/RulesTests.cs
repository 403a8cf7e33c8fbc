/*
 * Pins down the rules of the game as pure calculations, with numbers worked out beforehand and no
 * world started. The tests don't depend on each other; each calls static helpers for one subject,
 * such as the map, building, stocks or units. Their edge cases show what callers may rely on.
 */
namespace Velmora.Tests.World.Rules;

public sealed class RulesTests
{
    /// <summary>
    /// With 401 cells a side, coordinates run from -200 to 200 and ids from 1 to 160801. The middle
    /// cell is 80401.
    /// </summary>
    [Theory]
    [InlineData(-200, 200, 1)]
    [InlineData(0, 0, (401 * 401 + 1) / 2)]
    [InlineData(200, -200, 401 * 401)]
    public void A_cell_has_one_id_and_gives_it_back(int x, int y, int id)
    {
        Assert.Equal(id, WorldMap.CellId(x, y, 401, 401));
        Assert.Equal((x, y), WorldMap.Cell(id, 401, 401));
    }

    /// <summary>
    /// Tribes 4 and 5 are not among those asked for.
    /// </summary>
    [Fact]
    public void The_client_knows_the_scout_of_every_tribe_that_players_can_have() =>
        Assert.All(new[] { 1, 2, 3, 6, 7, 8 }, static tribe => Assert.True(LocalWorld.Data.Catalogue.Unit(tribe, Units.Scout(tribe)).Scouts));

    [Fact]
    public void What_lies_beyond_the_edge_comes_in_on_the_other_side()
    {
        Assert.Equal(WorldMap.CellId(-200, 0, 401, 401), WorldMap.CellId(201, 0, 401, 401));
        Assert.Equal((-200, 200), WorldMap.Cell(401 * 401 + 1, 401, 401));
        // One step past 200 is -200, and one before -200 is 200. The fraction 200.5 stays, being
        // just half of 401.
        Assert.Equal([200, -200, 200], new[] { 200, 201, -201 }.Select(x => WorldMap.Wrap(x, 401)));
        Assert.Equal(200.5f, WorldMap.Wrap(200.5f, 401));
    }

    /// <summary>
    /// On a side of 801, -400 and 400 are 800 apart, but 801 - 800 = 1 over the edge. From -200 to
    /// 200 the straight 400 beats 401, so the shorter way counts, not always the one over the edge.
    /// </summary>
    [Theory]
    [InlineData(-400, 0, 400, 0, true, 1)]
    [InlineData(300, 0, -300, 0, true, 201)]
    [InlineData(-400, 0, 400, 0, false, 800)]
    [InlineData(-200, 0, 200, 0, true, 400)]
    [InlineData(0, 0, 1, 1, true, 1.41421f)]
    [InlineData(0, 0, 3, 4, false, 5)]
    public void Distances_may_cross_the_edge(int x1, int y1, int x2, int y2, bool overTheEdge, float cells) =>
        Assert.Equal(cells, WorldMap.Distance((x1, y1), (x2, y2), 801, 801, overTheEdge));

    /// <summary>
    /// The first two rows differ in the main building: without one, 100 seconds become 500.
    /// </summary>
    [Theory]
    [InlineData(1, true, 1, 100, 0, 1.16f, 100)]
    [InlineData(1, false, 0, 100, 0, 1.16f, 500)]
    [InlineData(3, true, 20, 100, 10, 1.5f, 120)]
    [InlineData(5, true, 10, 310, 150, 1.3f, 1300)]
    public void Building_takes(int level, bool hasMain, int main, int time, int add, float factor, int seconds) =>
        Assert.Equal(seconds, Construction.Seconds(level, hasMain, main, time, add, factor, speed: 1));

    /// <summary>
    /// With plus, tribe 1 having two fields under way can't add a third but can add a building;
    /// after that it is full. Without plus it still takes a building beside one field, where tribe
    /// 3 is full.
    /// </summary>
    [Theory]
    [InlineData(1, true, 2, 0, true, true)]
    [InlineData(1, true, 2, 0, false, false)]
    [InlineData(1, true, 2, 1, false, true)]
    [InlineData(1, false, 1, 0, false, false)]
    [InlineData(3, false, 1, 0, false, true)]
    [InlineData(3, true, 1, 0, true, false)]
    [InlineData(3, false, 1, 1, true, true)] // plus has run out while two orders were under way
    public void Builders_take_only_so_many_orders(int tribe, bool plus, int fields, int buildings, bool isField, bool full) =>
        Assert.Equal(full, Construction.IsQueueFull(tribe, plus, fields, buildings, isField));

    [Fact]
    public void Stock_grows_to_the_brim_and_shrinks_to_nothing()
    {
        // Rates are per hour: 100 + 50 is 150, while 790 + 50 stops at the capacity of 800. Losing
        // 100 an hour, 250 last 2.5 hours, or 9000 seconds. A stock that can't change any more
        // gives -1, and a need that is never met gives int.MaxValue.
        Assert.Equal(150, Stock.After(100.0, 50, 800, 3600));
        Assert.Equal(800, Stock.After(790.0, 50, 800, 3600));
        Assert.Equal(0, Stock.After(10f, -50, 800, 3600));
        Assert.Equal(9000, Stock.SecondsUntilSettled(250, -100, 800));
        Assert.Equal(-1, Stock.SecondsUntilSettled(800, 100, 800));
        Assert.Equal(-1, Stock.SecondsUntilSettled(100, 0, 800));
        Assert.Equal(7200, Stock.SecondsUntilEnough(0, 100, 50));
        Assert.Equal(int.MaxValue, Stock.SecondsUntilEnough(0, 100, 0));
    }

    /// <summary>
    /// 1.5 and 2.5 both become 2, and 3.5 becomes 4. With a step the quotient is rounded: 112.5 / 5
    /// is 22.5, so 22 steps make 110.
    /// </summary>
    [Theory]
    [InlineData(3, 0.5f, 1, 2)]
    [InlineData(5, 0.5f, 1, 2)]
    [InlineData(7, 0.5f, 1, 4)]
    [InlineData(123, 1f, 5, 125)]
    [InlineData(45, 2.5f, 5, 110)]
    public void Amounts_round_halves_to_even(int amount, float factor, int step, int result) =>
        Assert.Equal(result, Amounts.Scale(amount, factor, step));

    [Fact]
    public void A_refund_is_the_cost_of_the_level_before()
    {
        // The figures fit a growth by level to the power of 0.8, rounded to fives: 100 * 2^0.8 is
        // about 174.1, so 175. Likewise 940 becomes 1635 at level 2. Level 0 leaves the cost as it
        // is.
        Assert.Equal([100, 175, 240], new[] { 0, 2, 3 }.Select(level => Amounts.AtUnitLevel(100, level)));
        Assert.Equal([940, 800, 1250, 1000], Units.UpgradeCost(1, [120, 100, 150, 120], 1));
        Assert.Equal([1635, 1395, 2175, 1740], Units.UpgradeCost(2, [120, 100, 150, 120], 1));
        Assert.Equal(11491, Units.UpgradeSeconds(2, smithyLevel: 1, trainingTime: 1600));
    }

    [Fact]
    public void Every_layout_has_eighteen_fields()
    {
        Assert.All(Enumerable.Range(1, 12).Select(FieldLayout.Of), layout => Assert.Equal(18, layout.Wood + layout.Clay + layout.Iron + layout.Crop));
        Assert.Equal(new FieldLayout(1, 1, 1, 15), FieldLayout.Of(6));
        // A number beyond the twelve layouts gives no fields instead of throwing.
        Assert.Equal(default, FieldLayout.Of(13));
    }

    [Fact]
    public void Units_are_numbered_over_all_tribes()
    {
        // Ten numbers per tribe: (3 - 1) * 10 + 4 is 24. The second argument of TextKey is an
        // amount, and more than one adds a p, but the hero has one key for all tribes.
        Assert.Equal(24, Units.UniqueId(3, 4));
        Assert.Equal("truppen.hero", Units.TextKey(Units.UniqueId(7, Units.Hero), 3));
        Assert.Equal("truppen.tid11", Units.TextKey(Units.UniqueId(2, 1), 1));
        Assert.Equal("truppen.tid11p", Units.TextKey(11, 5));
    }

    /// <summary>
    /// Tribe * 1000 + type for 3015 and 2040, but type 1 has no tribe in its number. Type 40
    /// changes its picture at high levels, up to 2095.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 10, 1)]
    [InlineData(3, 15, 4, 3015)]
    [InlineData(2, 40, 20, 2040)]
    [InlineData(2, 40, 39, 2091)]
    [InlineData(2, 40, 100, 2095)]
    public void A_building_looks_like(int tribe, int type, int level, int picture) =>
        Assert.Equal(picture, BuildingPicture.Number(tribe, type, level));

    [Fact]
    public void A_drill_field_shortens_only_the_far_part()
    {
        // The first 20 cells count in full and only the rest is divided: 20 + 10 / 2 is 25. At 160
        // percent it is 26.25 cells, which at 7 an hour take 13500 seconds.
        Assert.Equal(25, Travel.Shortened(30, 200));
        Assert.Equal(20, Travel.Shortened(20, 200));
        Assert.Equal(13500, Travel.Seconds(Travel.Shortened(30, 160), 7), 0.01f);
    }

    /// <summary>
    /// A second resource of 0 means none. It may equal the main one, as for type 2.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 0)]
    [InlineData(2, 1, 1)]
    [InlineData(3, 1, 4)]
    [InlineData(4, 1, 0)]
    [InlineData(6, 2, 2)]
    [InlineData(11, 3, 4)]
    [InlineData(15, 4, 4)]
    [InlineData(16, 4, 0)]
    [InlineData(0, 1, 0)]
    public void An_oasis_helps_one_resource_and_some_a_second(int type, int main, int second) =>
        Assert.Equal((main, second), (Oases.MainResource(type), Oases.SecondResource(type)));
}
