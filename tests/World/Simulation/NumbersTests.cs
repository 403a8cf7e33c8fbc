/*
 * Compares costs, times, effects, culture and production with fixed numbers, without founding a
 * world. A change to the catalogue or to a formula shows up here first as a plain difference
 * between two numbers.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.Tests.World.Simulation;

/// <summary>The world's numbers, as its rules tell them in words.</summary>
public sealed class NumbersTests
{
    [Fact]
    public void Buildings_grow_as_the_rules_say()
    {
        Assert.Equal(new Goods(285, 245, 285, 145), Catalogue.Building(BuildingTypes.Barracks).Cost(5));
        Assert.Equal(1300, Catalogue.Building(BuildingTypes.Barracks).Time(5, mainBuilding: 10, speed: 1));
        // Walls 42 and 43 take two thirds of the time of the first three: 420 * 2 / 3 = 280.
        Assert.Equal([420, 420, 420, 280, 280], new[] { 31, 32, 33, 42, 43 }.Select(wall => Catalogue.Building(wall).Time(2, mainBuilding: 1, speed: 1)));
        Assert.Equal(23, Catalogue.Building(BuildingTypes.Barracks).People(7));
        Assert.Equal(12_200, Catalogue.Building(BuildingTypes.Warehouse).Effect(5));
        Assert.Equal(12, Catalogue.Building(BuildingTypes.Marketplace).Culture(4));
        Assert.Equal([10, 25, 44, 65, 88], Enumerable.Range(1, 5).Select(level => Catalogue.Building(1).Effect(level)));
    }

    [Fact]
    public void A_command_centre_is_another_residence()
    {
        var (residence, centre) = (Catalogue.Building(BuildingTypes.Residence), Catalogue.Building(BuildingTypes.CommandCenter));
        Assert.All(new[] { 1, 10, 20 }, level => Assert.Equal((residence.Cost(level), residence.Time(level, 10, 1)), (centre.Cost(level), centre.Time(level, 10, 1))));
    }

    [Fact]
    public void Culture_opens_one_village_after_another()
    {
        // Range(2, 4) counts four numbers from 2, so these are the needs of villages 2 to 5.
        Assert.Equal([80, 560, 1730, 3880], Enumerable.Range(2, 4).Select(Culture.NeededFor));
        // Reaching a limit exactly is enough: 80 allows the second village, 79.9 does not, and
        // 1729 is one short of the fourth.
        Assert.Equal([1, 2, 3], new[] { 79.9, 80, 1729 }.Select(Culture.VillagesFor));
    }

    [Fact]
    public void Mills_help_every_field_by_itself_and_gold_helps_all_together()
    {
        var player = new Player { BonusUntil = [10, 0, 0, 0] };
        var village = new Village { PlayerId = player.Id, Tribe = 3 };
        for (var slot = 1; slot <= 4; slot++)
            village.Buildings.Add(new Building { Slot = slot, Type = 1, Level = 5 });
        village.Buildings.Add(new Building { Slot = 19, Type = 5, Level = 3 });

        // At time 10 the bonus has just ended. Four fields give 88 each and the mill adds 11 to
        // each: 4 * 99 = 396.
        Assert.Equal(396, Production.Of(village, player, [], speed: 1, now: 10).Amounts[0]);
        // At time 9 the bonus still counts. Speed 2 makes 176 + 21 = 197 for each field, and gold
        // adds a quarter of the sum of 788, again 197.
        Assert.Equal(4 * (176 + 21) + 197, Production.Of(village, player, [], speed: 2, now: 9).Amounts[0]);
    }
}
