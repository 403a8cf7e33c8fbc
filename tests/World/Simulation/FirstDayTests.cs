/*
 * Founds whole worlds at one fixed clock time and checks what a player meets in the first hours
 * and days: reports, marches, protection, neighbours who grow, trade and join an alliance, and an
 * oasis worth raiding. Tests that need one village per player go through Begin. Its size of 201 is
 * repeated wherever a test walks the cell ids 1 to 201 * 201, so these have to change together.
 * The tests move time with AdvanceTo, and what they set by hand in a village has to be in place
 * before that call.
 */
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Military;
using Velmora.LocalWorld.Simulation.Reports;

namespace Velmora.Tests.World.Simulation;

public sealed class FirstDayTests
{
    /// <summary>A newcomer opens any window and finds something in it.</summary>
    [Theory]
    [InlineData(5, 201)]
    [InlineData(12, 101)]
    public void A_new_world_has_a_past(int seed, int size)
    {
        var world = Founding.Found(new WorldSettings { Seed = seed, Size = size }, 1_800_000_000);

        var reports = world.Archive.Of(world.Human).ToList();
        Assert.Contains(reports, report => report.Kind == ReportKind.Raid);
        Assert.Contains(reports, report => report.Kind == ReportKind.Scouting);
        Assert.Contains(reports, report => report.Kind == ReportKind.Adventure);
        Assert.Contains(reports, report => report.Kind == ReportKind.Reinforcement);
        // Raids of his own are looked for in the marches of his villages, while the next check
        // asks for marches that head towards them.
        Assert.Contains(world.VillagesOf(world.Human).SelectMany(village => village.Marches), march => march.Kind == MarchKind.Raid);
        Assert.Contains(world.VillagesOf(world.Human).SelectMany(world.Marches.To), entry => entry.March.IsHostile);
        Assert.NotEmpty(world.Gossip.Around(world.VillagesOf(world.Human).First()));
        Assert.NotEmpty(world.Human.Adventures);
        Assert.False(world.Human.Hero.IsDead);
    }

    [Fact]
    public void Nobody_is_asked_to_train_five_who_has_hundreds()
    {
        var world = Founding.Found(new WorldSettings { Size = 101 }, 1_800_000_000);
        // The range leaves out index 10, where the hero stands, so that only soldiers at home are
        // summed.
        var men = world.VillagesOf(world.Human).Sum(static village => village.Troops[..10].Sum());
        // Progress may be higher than the men at home, but not more than double. Single also fails
        // if the key "troops" is missing or used twice.
        Assert.InRange(world.Tasks.Progress(LocalWorld.Simulation.Quests.TaskBook.Of(null).Single(static task => task.Key == "troops"), world.Human, village: null), men, 2 * men);
    }

    [Theory]
    [InlineData(1, "For 5 days nobody may attack you.", 120)]
    [InlineData(3, "For 40 hours nobody may attack you.", 40)]
    public void The_welcome_tells_how_long_the_protection_lasts(int speed, string sentence, int hours)
    {
        var world = Founding.Found(new WorldSettings { Speed = speed, IsGrown = false }, 1_800_000_000);
        Assert.Contains(sentence, Assert.Single(world.State.Letters).Text, StringComparison.Ordinal);
        // Protection shrinks with speed: 120 hours at speed 1 become 120 / 3 = 40 hours, or
        // 144,000 seconds, at speed 3.
        Assert.Equal(hours * 3600, world.Human.ProtectedUntil - world.Now);
    }

    /// <summary>Who begins with others sees them grow, and finds them on the market as soon as he gets there.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(77)]
    public void Neighbours_begin_at_once(int seed)
    {
        var world = Begin(seed);
        var home = world.VillagesOf(world.Human).Single();
        // Taken before the clock moves, as the measure for the others' growth.
        var people = home.People;

        world.AdvanceTo(world.Now + 2400);
        var others = world.State.Villages.Where(village => village != home).ToList();
        // More than half must have passed twice the people that home began with. With 59 others
        // the integer division gives 29, so 30 are needed.
        Assert.True(others.Count(village => village.People > 2 * people) > others.Count / 2);
        Assert.NotEmpty(world.Offers.For(home));

        // What he offers himself is taken, too.
        home.OnSlot(30)!.Type = BuildingTypes.Marketplace;
        home.OnSlot(30)!.Level = 1;
        // An even trade, 100 for 100. Nobody is told to accept it, so it can only vanish if the
        // world's own course takes it within the hour.
        world.Offers.Create(home, new() { Offered = 0, OfferedAmount = 100, Wanted = 1, WantedAmount = 100 });
        world.AdvanceTo(world.Now + 3600);
        Assert.Empty(home.Offers);
        Assert.Equal(0, world.Pulse.Mishaps);
    }

    [Theory]
    [InlineData(5)]
    [InlineData(77)]
    public void Each_neighbour_has_a_taste_of_his_own(int seed)
    {
        var world = Begin(seed);
        world.AdvanceTo(world.Now + 2 * 3600);

        // The key is the sorted list of building types beyond the fields that have at least level
        // 1. Levels, slots and the order of building make no difference, so two villages with the
        // same set of houses count as one taste.
        var houses = world.State.Villages.Skip(1).CountBy(static village => string.Join(' ', village.Buildings.Where(static building => building is { Slot: > Village.LastFieldSlot, Level: > 0 }).Select(static building => building.Type).Order()));
        // The largest group of equal villages has to stay below 20. The groups are printed if it
        // does not.
        Assert.True(houses.Max(static same => same.Value) < 20, string.Join(", ", houses));
        Assert.True(world.Offers.All.Select(static entry => (entry.Offer.Offered, entry.Offer.Wanted)).Distinct().Count() > 2);
    }

    /// <summary>Most fields of a world are farther from one.</summary>
    [Fact]
    public void A_new_player_lives_beside_an_oasis()
    {
        for (var seed = 1; seed <= 8; seed++)
        {
            var world = Begin(seed);
            var home = world.VillagesOf(world.Human).Single();
            // The ids run over the whole square of 201 by 201 cells, and one oasis in reach of
            // home is enough.
            Assert.Contains(Enumerable.Range(1, 201 * 201).Select(world.Terrain.ById), cell => cell.Kind == LocalWorld.Land.CellKind.Oasis && Oases.IsInReach((home.X, home.Y), (cell.X, cell.Y)));
        }
    }

    [Theory]
    [InlineData(5)]
    [InlineData(77)]
    public void Invited_neighbours_build_an_embassy_and_come(int seed)
    {
        var world = Begin(seed);
        var home = world.VillagesOf(world.Human).Single();
        (home.OnSlot(30)!.Type, home.OnSlot(30)!.Level) = (BuildingTypes.Embassy, 3);
        world.Leagues.Found(world.Human, "Oakfriends", "OAK");
        var guests = world.State.Players.Skip(1).Take(3).ToList();
        // This only sends the invitations. That the guests accept is left to the hour that
        // follows.
        guests.ForEach(guest => world.Leagues.Invite(world.Human, guest));

        world.AdvanceTo(world.Now + 3600);
        // Same compares references: each guest has to be in the very alliance founded above, not
        // in one like it.
        Assert.All(guests, guest => Assert.Same(world.AllianceOf(world.Human), world.AllianceOf(guest)));
        Assert.Contains(world.State.Letters, static letter => letter.Occasion == "preparing");
    }

    /// <summary>Neighbours are protected for days, so there has to be something else to raid.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(77)]
    public void On_the_first_day_ten_spearmen_and_a_new_hero_raid_an_oasis(int seed)
    {
        var world = Begin(seed);
        var home = world.VillagesOf(world.Human).Single();
        var all = Enumerable.Range(1, 201 * 201).Select(id => world.OasisAt(world.Terrain.ById(id))).OfType<Oasis>().Where(static oasis => oasis.Richness == 1);
        // The nearest poor oasis is raided and the second nearest is left alone, to compare their
        // animals over eight days at the end. ToList fixes the pair before anything moves.
        var near = all.OrderBy(oasis => world.Distance(world.CellOf(home), oasis.Cell)).Take(2).ToList();
        home.Troops = [10, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1];
        // Units gets a copy of the troops, so that the march does not share its array with the
        // village that sends it.
        var raid = world.Marches.Start(home, home.Troops, new() { Kind = MarchKind.Raid, FromCell = world.CellOf(home).Id, ToCell = near[0].Cell.Id, Units = [.. home.Troops] });
        world.AdvanceTo(raid.ArrivesAt);
        // At the moment of arrival the fight is over and the way back has begun, so the one march
        // left is the return with its loot.
        var back = Assert.Single(home.Marches);
        Assert.InRange(back.Units[0], 5, 10);
        Assert.False(world.Human.Hero.IsDead);
        Assert.True(back.Loot.Sum >= 200);

        // Where somebody was, no more animals live than elsewhere.
        for (var day = 0; day < 8; day++, world.AdvanceTo(world.Now + Duration.Day))
            Assert.True(world.Wilderness.Animals(near[0]).Sum() <= world.Wilderness.Animals(near[1]).Sum());
    }

    /// <summary>Where players usually live, there is nothing but sea and mountains in these worlds.</summary>
    [Theory]
    [InlineData(43_626)]
    [InlineData(549_952)]
    public void There_is_always_a_place_to_begin(int seed)
    {
        var world = Begin(seed);

        var home = world.VillagesOf(world.Human).Single();
        // Somebody has to live in the square of 15 by 15 cells around home. The plain difference
        // does not reach over the edge of the world, so a neighbour across it would not count.
        Assert.Contains(world.State.Villages, village => village != home && Math.Abs(village.X - home.X) <= 7 && Math.Abs(village.Y - home.Y) <= 7);
    }

    /// <summary>Everybody has one village.</summary>
    private static GameWorld Begin(int seed) => Founding.Found(new WorldSettings { Seed = seed, Size = 201, IsGrown = false }, 1_800_000_000);
}
