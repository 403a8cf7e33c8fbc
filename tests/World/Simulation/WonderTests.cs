/*
 * Follows wonders of the world from the day their plans appear to the end of the game, along with
 * the artefacts that lead there. Tests set FoundedAt back 120 days and call Relics.Appear, which
 * opens sites and places plans; Builders.Order and FinishAll then raise buildings without waiting,
 * and a wonder at its last level ends the world. Fill, Raise and Prepare supply stores and
 * buildings, so that an order is not refused for want of resources. One test also asks a running
 * server, to see that clients are told of the end.
 */
using Velmora.LocalWorld;
using Velmora.LocalWorld.Answers;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Artefacts;
using Velmora.LocalWorld.Simulation.Life;

namespace Velmora.Tests.World.Simulation;

public sealed class WonderTests
{
    private const int Day = 86_400;
    /// <summary>
    /// The second argument is the founding time in Unix seconds, and it is fixed so that runs do
    /// not depend on the real clock.
    /// </summary>
    private readonly GameWorld world = Founding.Found(new WorldSettings { Size = 101, IsQuiet = true }, 1_800_000_000);

    [Fact]
    public void Plans_come_on_their_day_and_open_the_ground_for_wonders()
    {
        // Founding has already placed the other artefacts, so plans are counted on top of these.
        var before = world.State.Artefacts.Count;
        Assert.DoesNotContain(world.State.Artefacts, IsPlan);
        world.State.FoundedAt = world.Now - 120 * Day;
        world.Relics.Appear();
        // The second call must add nothing: there are still 12 plans. As the number of different
        // villages also grows by 12, no two artefacts share a village.
        world.Relics.Appear();
        Assert.Equal(12, world.State.Artefacts.Count(IsPlan));
        Assert.Equal(before + 12, world.State.Artefacts.Select(artefact => artefact.VillageId).Distinct().Count());

        var village = world.State.Villages.First(village => village.HasWonderSite);
        village.PlayerId = world.Human.Id;
        Prepare(village);
        // The first level needs no plan. The second is refused below until the player holds one.
        world.Builders.Order(village, Village.WonderSlot, BuildingTypes.WonderOfTheWorld, masterBuilder: false);
        world.Builders.FinishAll(village);
        // The order runs inside Prepare, after stores, croplands and queue have been set up anew,
        // which leaves the missing plan as the reason for the refusal.
        Assert.Throws<RefusedException>(() => Prepare(village, () => world.Builders.Order(village, Village.WonderSlot, BuildingTypes.WonderOfTheWorld, masterBuilder: false)));

        var plan = world.State.Artefacts.Find(IsPlan)!;
        (plan.VillageId, plan.TakenAt) = (village.Id, world.Now - Day);
        (village.OnSlot(34)!.Type, village.OnSlot(34)!.Level) = (BuildingTypes.Treasury, 10);
        Prepare(village, () => world.Builders.Order(village, Village.WonderSlot, BuildingTypes.WonderOfTheWorld, masterBuilder: false));

        // The first level is the beginning, whatever is built later.
        var begun = world.Now;
        // A day lies between the two levels, so a view that took the time of the latest level
        // would give a different answer from begun.
        world.State.Now += Day;
        world.Builders.FinishAll(village);
        var stages = new GameWorldProgressView(world).stages.ToList();
        Assert.Equal((2, begun), (village.LevelOf(BuildingTypes.WonderOfTheWorld), stages.Find(static stage => stage.id == "firstWWLevelOne")!.time));
        // The last stage is the end of the world; while nobody has won, it is locked and shows the
        // planned end.
        Assert.Equal(("LOCKED", world.EndsAt), (stages[^1].status, stages[^1].time));
    }

    [Fact]
    public void Whoever_finishes_a_wonder_ends_the_world_and_is_named()
    {
        var village = world.VillagesOf(world.Human).First();
        // The queue holds the step from 99 to 100, due in an hour, so the victory comes out of the
        // normal passing of time.
        var order = new BuildOrder { Id = world.NextId(), Slot = Village.WonderSlot, Type = BuildingTypes.WonderOfTheWorld, Level = 100, StartsAt = world.Now, EndsAt = world.Now + 3600 };
        (village.HasWonderSite, village.OnSlot(Village.WonderSlot)!.Type, village.OnSlot(Village.WonderSlot)!.Level) = (true, order.Type, 99);
        village.Orders.Add(order);

        // The target lies a day beyond the order, yet the clock must stop at the moment of
        // victory.
        world.AdvanceTo(order.EndsAt + Day);
        Assert.Equal((order.EndsAt, true), (world.Now, world.HasEnded));
        Assert.Equal((world.Human.Id, village.Id), (world.State.Victory!.PlayerId, world.State.Victory.VillageId));
        Assert.Equal("won", world.State.Letters[0].Occasion);

        // The server founds a world of its own from the same settings, so the victory above is not
        // in it and has to be brought about again through With.
        using var server = WorldServer.Start(new WorldOptions { Clock = WorldClock.ByHand(DateTimeOffset.FromUnixTimeSeconds(world.Now)), Settings = world.Settings });
        server.With(it =>
        {
            it.VillagesOf(it.Human).First().OnSlot(Village.WonderSlot)!.Type = BuildingTypes.WonderOfTheWorld;
            it.VillagesOf(it.Human).First().OnSlot(Village.WonderSlot)!.Level = 100;
            it.EndWith(it.VillagesOf(it.Human).First());
        });
        using var visitor = Visitor.LoggedIn(server);
        // The end of the world is the last stage, so Last picks it without a search by id.
        var end = visitor.Ask("statistics { gameWorldProgress { stages { id status playerName } } }").GetProperty("gameWorldProgress").GetProperty("stages").EnumerateArray().Last();
        Assert.Equal(("serverEnd", "ACHIEVED", server.PlayerName), (end.GetProperty("id").GetString(), end.GetProperty("status").GetString(), end.GetProperty("playerName").GetString()));
        var notice = visitor.Ask("notifications { __typename ... on WorldEndPlayerWonNotification { player { name } alliance { name } village { name } } }").EnumerateArray().Last();
        Assert.Equal(("WorldEndPlayerWonNotification", server.PlayerName), (notice.GetProperty("__typename").GetString(), notice.GetProperty("player").GetProperty("name").GetString()));
    }

    /// <summary>Who wants one has to bring an army, and a greater one for a greater power.</summary>
    [Fact]
    public void Artefacts_are_guarded_as_they_deserve()
    {
        // Men is the defence strength of the animals in the village that holds the artefact, not a
        // head count.
        var guards = world.State.Artefacts.Select(artefact => (Relics.TypeOf(artefact).IsUnique, Men: Strength.Defence(world.Human, Tribes.Nature, world.FindVillage(artefact.VillageId)!.Animals))).ToList();
        Assert.All(guards, guard => Assert.True(guard.Men > 5000, $"{guard.Men}"));
        Assert.True(guards.Where(static guard => guard.IsUnique).Average(static guard => guard.Men) > 2 * guards.Where(static guard => !guard.IsUnique).Average(static guard => guard.Men));
    }

    /// <summary>Clients show a wonder on all of this ground, and nothing that stands below it.</summary>
    [Fact]
    public void Buildings_make_room_for_a_wonder()
    {
        // Recorded before the sites open, to compare with afterwards.
        var before = world.State.Villages.ToDictionary(village => village.Id, Stands);
        world.State.FoundedAt = world.Now - 120 * Day;
        world.Relics.Appear();
        var villages = world.State.Villages.FindAll(village => village.HasWonderSite);
        // At least one village must have had something on that ground, or the test would pass
        // without anything having been moved.
        Assert.Contains(villages, village => before[village.Id].Exists(building => Village.WonderGround.Contains(building.Slot)));
        foreach (var village in villages)
        {
            // Slots are left out on purpose: buildings may change their place, but none may vanish
            // or lose a level.
            Assert.Equal(before[village.Id].Select(building => (building.Type, building.Level)).Order(), Stands(village).Select(building => (building.Type, building.Level)).Order());
            Assert.All(Village.WonderGround, slot => Assert.Equal(0, village.OnSlot(slot)!.Type));
            Assert.Throws<RefusedException>(() => world.Builders.Order(village, Village.WonderGround[0], BuildingTypes.Cranny, masterBuilder: false));
        }

        // Fields and empty sites do not count, only what stands at level 1 or higher beyond the
        // last field slot.
        static List<(int Slot, int Type, int Level)> Stands(Village village) =>
            [.. village.Buildings.Where(building => building is { Slot: > Village.LastFieldSlot, Level: > 0 }).Select(building => (building.Slot, building.Type, building.Level))];
    }

    /// <summary>All that the last level takes finds its place there, also after its lords have built for weeks whatever they liked.</summary>
    [Theory]
    [InlineData(7)]
    [InlineData(22)]
    public void A_wonder_can_be_finished_wherever_there_is_ground_for_it(int seed)
    {
        var living = Founding.Found(new WorldSettings { Seed = seed, Size = 101, IsQuiet = true }, 1_800_000_000);
        (living.State.FoundedAt, living.State.IsUntouched) = (living.Now - 120 * Day, false);
        living.Relics.Appear();
        var sites = living.State.Villages.FindAll(static village => village.HasWonderSite);
        Assert.Equal(6, sites.Count);
        var neighbours = new Neighbours(living);
        // The lords play 300 rounds with full stores, and their orders are finished at once, so
        // they fill their villages much faster than in a real game.
        for (var hour = 0; hour < 300; hour++)
        {
            foreach (var village in sites)
            {
                Fill(living, village);
                neighbours.Play(living.Owner(village), beginsHour: true);
                living.Builders.FinishAll(village);
            }
        }

        // The plan lies in the capital and not at the sites, so it has to serve the other villages
        // of its owner too.
        var plan = living.State.Artefacts.Find(IsPlan)!;
        var capital = living.VillagesOf(living.Human).First();
        (plan.VillageId, plan.TakenAt, capital.OnSlot(30)!.Type, capital.OnSlot(30)!.Level) = (capital.Id, living.Now - Day, BuildingTypes.Treasury, 10);
        foreach (var village in sites)
        {
            living.HandOver(village, living.Human, capital);
            foreach (var cropland in village.Buildings.Where(static building => building.Type == BuildingTypes.Cropland))
                Raise(living, village, cropland, BuildingTypes.Cropland, 12);
            // Croplands at 12 come first, then five warehouses and three granaries at level 20,
            // and the wonder last.
            foreach (var (type, count) in new[] { (BuildingTypes.Warehouse, 5), (BuildingTypes.Granary, 3) })
            {
                // A store that is already begun is raised first, and only then is an empty site
                // beyond the fields taken. If no site fits, Find gives null and the test fails,
                // which is how lack of room shows.
                while (village.Buildings.Count(building => building.Type == type && building.Level == 20) < count)
                    Raise(living, village, village.Buildings.Find(building => building.Type == type && building.Level < 20) ?? village.Buildings.Find(building => building is { Type: 0, Slot: > Village.LastFieldSlot } && BuildingSites.Fits(village, building.Slot, type))!, type, 20);
            }
            Raise(living, village, village.OnSlot(Village.WonderSlot)!, BuildingTypes.WonderOfTheWorld, Victory.WonderLevel);
        }
        // Read after the loop, so all six sites have to reach the last level and not just the
        // first.
        Assert.True(living.HasEnded);
    }

    /// <summary>Older worlds have such ground where there is no room left.</summary>
    [Fact]
    public void Where_no_wonder_can_be_finished_on_any_ground_more_of_it_opens()
    {
        world.State.FoundedAt = world.Now - 120 * Day;
        // Marks the six most populous villages, leaving out capitals and the player's own, as
        // sites that were opened earlier.
        foreach (var full in world.State.Villages.Where(village => !village.IsCapital && village.PlayerId != world.Human.Id).OrderByDescending(static village => village.People).Take(6))
            full.HasWonderSite = true;
        world.Relics.Appear();
        // Six old sites and six new ones make 12, and the second call must not open more.
        world.Relics.Appear();
        Assert.Equal(12, world.State.Villages.Count(static village => village.HasWonderSite));
    }

    [Fact]
    public void A_mask_has_another_power_each_day_and_no_power_of_its_own()
    {
        var mask = world.State.Artefacts.First(artefact => Relics.TypeOf(artefact).Kind == 0);
        var faces = new HashSet<int>();
        // The face depends on the world's day, so the clock moves on by one day between looks.
        // Twenty looks must show three to five different powers, and never kind 0, which is the
        // mask itself.
        for (var day = 0; day < 20; day++)
        {
            faces.Add(world.Relics.FaceOf(mask).Kind);
            world.State.Now += Day;
        }
        Assert.InRange(faces.Count, 3, 5);
        Assert.DoesNotContain(0, faces);
    }

    private static bool IsPlan(Artefact artefact) => Relics.TypeOf(artefact).Kind == Relics.WonderPlan;

    /// <summary>
    /// Brings a site up to the level through ordinary orders, so all building rules apply and a
    /// refusal fails the test. An empty site takes the type with its first order.
    /// </summary>
    private static void Raise(GameWorld world, Village village, Building site, int type, int level)
    {
        while (site.Level < level)
        {
            // Refilled before each order, since one level may use up what the stores hold.
            Fill(world, village);
            world.Builders.Order(village, site.Slot, type, masterBuilder: false);
            world.Builders.FinishAll(village);
        }
    }

    /// <summary>As much as the stores hold.</summary>
    private static void Fill(GameWorld world, Village village) =>
        (village.Stock, village.StockAt) = ([village.StorageCapacity, village.StorageCapacity, village.StorageCapacity, village.CropCapacity], world.Now);

    /// <summary>
    /// Makes a village ready for a wonder order: an empty queue, warehouses at 31 and 32, a granary
    /// at 33, croplands at 12 and fresh stock. Slot 34 is left alone, since a test puts its
    /// treasury there.
    /// </summary>
    private void Prepare(Village village, Action? then = null)
    {
        village.Orders.Clear();
        foreach (var building in village.Buildings.Where(building => building.Slot is > 30 and < 34))
            (building.Type, building.Level) = (building.Slot < 33 ? BuildingTypes.Warehouse : BuildingTypes.Granary, 20);
        foreach (var cropland in village.Buildings.Where(building => building.Type == BuildingTypes.Cropland))
            cropland.Level = 12;
        village.Troops = new int[11];
        village.Stock = [90_000, 90_000, 90_000, village.CropCapacity];
        // Stock counts from this moment, so it has to be set together with the amounts.
        village.StockAt = world.Now;
        // Runs last, so that the action finds everything in place.
        then?.Invoke();
    }
}
