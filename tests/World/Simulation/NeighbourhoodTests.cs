/*
 * Checks the neighbours and the ground they live on: that villages founded with the world obey its
 * building and food rules, that neighbours keep building in awkward situations, and that the
 * terrain is repeatable and joins at its edges. The tests about building bring a village into the
 * awkward state by hand, then call Neighbours.Play and look at its levels or orders. Whatever they
 * set has to be complete before the first call.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Land;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Life;

namespace Velmora.Tests.World.Simulation;

public sealed class NeighbourhoodTests
{
    [Theory]
    [InlineData(5, 201, 3)]
    [InlineData(12, 101, 1)]
    public void A_new_world_is_full_of_people_who_keep_the_rules(int seed, int size, int tribe)
    {
        var world = Founding.Found(new WorldSettings { Seed = seed, Size = size, Tribe = tribe }, 1_800_000_000);

        Assert.Equal(3, world.VillagesOf(world.State.Players[0]).Count());
        Assert.InRange(world.State.Villages.Count, 150, 250);
        // As many different places as villages means that no two share a cell.
        Assert.Equal(world.State.Villages.Count, world.State.Villages.Select(village => (village.X, village.Y)).Distinct().Count());
        // Later villages need a founding time at least a day after the world's own, and none may
        // lie in the future.
        Assert.All(world.State.Villages.Where(static village => village.SortIndex > 1), village => Assert.InRange(village.FoundedAt, world.State.FoundedAt + 86_400, world.Now));
        Assert.All(world.State.Villages, village =>
        {
            Assert.Equal(CellKind.Valley, world.Terrain[village.X, village.Y].Kind);
            // Index 3 is crop. It has to exceed the upkeep, as an even balance fails too.
            Assert.True(world.Production(village).Amounts[3] > world.UpkeepOf(village), $"{village.Name} is hungry.");
            Assert.All(village.Buildings.Where(building => building.Type != 0), building =>
                Assert.Null(BuildingSites.Missing(village, Catalogue.Building(building.Type))));
        });
    }

    [Theory]
    [InlineData(5)]
    [InlineData(77)]
    public void Nobody_lives_wall_to_wall_where_there_is_room(int seed)
    {
        var world = Founding.Found(new WorldSettings { Seed = seed, Size = 201, IsGrown = false }, 1_800_000_000);
        // Each village with another closer than 2 is counted, so a crowded pair counts twice and
        // the limit of 6 allows three separate pairs.
        var crowded = world.State.Villages.Count(village => world.State.Villages.Exists(other => other != village && world.Distance(village, other) < 2));
        Assert.InRange(crowded, 0, 6);
    }

    /// <summary>Beasts that guard an artefact eat, too; and who waits for crop to send settlers with has the same trouble.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void A_neighbour_whose_army_has_eaten_everything_goes_on_building(int settlers)
    {
        var world = Founding.Found(new WorldSettings { Size = 101, IsQuiet = true }, 1_800_000_000);
        world.State.IsUntouched = false;
        var village = world.State.Villages.First(village => village.IsCapital && village.PlayerId != world.Human.Id && village.LevelOf(BuildingTypes.Barracks) > 0);
        village.Animals[9] = 20;
        // The men are counted so that the village eats 20 more than it grows, with 6 for each of
        // the 20 beasts and 1 for each settler. With 400 crop, 150 people and 3 settlers that
        // makes 400 - 150 - 120 - 3 + 20 = 147 men.
        village.Troops = [world.Production(village).Amounts[3] - village.People - 6 * 20 - settlers + 20, 0, 0, 0, 0, 0, 0, 0, 0, settlers, 0];
        village.Marches.Clear();
        village.Orders.Clear();
        // No crop at all, but plenty of the rest, so that food is the one thing that could stop
        // the building.
        village.Stock = [9000, 9000, 9000, 0];
        var levels = village.Buildings.Sum(static building => building.Level);
        var neighbours = new Neighbours(world);
        for (var hour = 0; hour < 10 * 24; hour++)
        {
            world.AdvanceTo(world.Now + 3600);
            // Called once for each hour of the ten days, after the clock has moved.
            neighbours.Play(world.Owner(village), beginsHour: true);
        }
        Assert.True(village.Buildings.Sum(static building => building.Level) > levels + 3);
        // The beasts must all be left, and hunger may not eat up the army.
        Assert.Equal((20, true), (village.Animals[9], village.Troops[0] > 50));
    }

    [Fact]
    public void A_neighbour_who_can_found_no_more_villages_goes_on_building()
    {
        var world = Founding.Found(new WorldSettings { Size = 101, IsQuiet = true }, 1_800_000_000);
        world.State.IsUntouched = false;
        var capital = world.State.Villages.First(village => village.IsCapital && village.PlayerId != world.Human.Id && village.LevelOf(BuildingTypes.Residence) > 0);
        var lord = world.Owner(capital);
        // Far more culture than he needs, so that culture is not what keeps him from founding.
        lord.Culture = 1e6;
        foreach (var village in world.VillagesOf(lord))
        {
            (village.Daughters, village.Stock) = (2, [9000, 9000, 9000, 9000]);
            village.Marches.Clear();
            village.Orders.Clear();
            // Each of the lord's villages needs a Residence here; without one, Find gives null and
            // the test stops.
            village.Buildings.Find(static building => building.Type == BuildingTypes.Residence)!.Level = 20;
            // Fields are raised to at least 6, while other buildings keep their level, since the
            // larger of it and 0 is taken.
            village.Buildings.ForEach(static building => building.Level = Math.Max(building.Level, building.Slot <= Village.LastFieldSlot ? 6 : 0));
        }
        var neighbours = new Neighbours(world);
        neighbours.Play(lord, beginsHour: true);
        Assert.NotEmpty(capital.Orders);
    }

    [Fact]
    public void The_ground_of_a_world_meets_itself_at_the_edges_and_never_changes()
    {
        var terrain = TerrainBuilder.Build(7, 101);

        // Two builds from the same seed and size have to give the same bytes.
        Assert.Equal(terrain.File, TerrainBuilder.Build(7, 101).File);
        // Eight bytes for each cell, 81,608 in all.
        Assert.Equal(101 * 101 * 8, terrain.File.Length);
        // The world is 101 cells wide, so 51 and 51 - 101 = -50 name the same column.
        Assert.Equal(terrain[-50, 3], terrain[51, 3]);
        foreach (var ground in new[] { Ground.Lake, Ground.Forest, Ground.Hill, Ground.Desert, Ground.Grassland })
            Assert.Contains(Enumerable.Range(1, 101 * 101), id => terrain.ById(id).Ground == ground);

        // Each neighbour's letter tells the truth, over the edge too.
        for (var id = 1; id <= 101 * 101; id++)
        {
            var cell = terrain.ById(id);
            // The record of a cell begins at (id - 1) * 8, and its byte 6 holds the flags. Bit 1
            // must be set exactly when the next cell in x has the same ground, and bit 8 likewise
            // for y. At the edge the indexer wraps round.
            Assert.Equal(terrain[cell.X + 1, cell.Y].Ground == cell.Ground, (terrain.File[(id - 1) * 8 + 6] & 1) != 0);
            Assert.Equal(terrain[cell.X, cell.Y + 1].Ground == cell.Ground, (terrain.File[(id - 1) * 8 + 6] & 8) != 0);
        }
    }
}
