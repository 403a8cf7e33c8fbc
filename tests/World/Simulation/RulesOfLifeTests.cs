/*
 * Tests single rules of the living world: hunger, help, settling, conquest, feasts, building
 * orders and raids. Simple cases change the shared quiet world directly and move it with
 * AdvanceTo; xUnit creates it anew for each test. Cases that need letters or queries from a
 * visitor start a TurnedWorld server, reach its world through With and move its clock instead.
 * Attack sends a hostile march that arrives after a chosen number of seconds. Many tests first
 * clear marches, guests or troops, because leftovers from the founding would change the counts.
 */
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Alliances;
using Velmora.LocalWorld.Simulation.Feasts;
using Velmora.LocalWorld.Simulation.Military;

namespace Velmora.Tests.World.Simulation;

public sealed class RulesOfLifeTests
{
    private readonly GameWorld world = Founding.Found(new WorldSettings { Size = 101, IsQuiet = true }, 1_800_000_000);

    [Theory]
    [InlineData(0, 15_429)]
    [InlineData(5, 13_500)]
    public void A_drill_field_shortens_long_ways(int level, int seconds)
    {
        // Things he wears can change his speed, and the numbers below hold for a bare hero.
        world.Human.Hero.Items.Clear();
        var village = world.State.Villages[0];
        village.OnSlot(35)!.Type = BuildingTypes.TournamentSquare;
        village.OnSlot(35)!.Level = level;
        var from = world.Terrain[0, 0];
        // Only the hero travels. For 30 fields, 15,429 seconds are 7 fields an hour, and 13,500
        // seconds are 8 on average.
        Assert.Equal(seconds, world.Marches.Seconds(village, from, world.Terrain[30, 0], [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1]));
    }

    /// <summary>
    /// Each step costs two and a half times the one before: 19,200, then 48,000, then 120,000. The
    /// numbers are the running sums, so the second is 19,200 + 48,000 = 67,200.
    /// </summary>
    [Fact]
    public void Bonuses_need_more_with_each_step() =>
        Assert.Equal([0, 19_200, 67_200, 187_200, 487_200, 1_237_200], Enumerable.Range(0, 6).Select(BonusSteps.NeededFor));

    [Theory]
    [InlineData(3, 5, 2430)]
    [InlineData(1, 5, 1620)]
    public void Cellars_hide_more_for_some(int tribe, int level, int hidden)
    {
        var village = new Village { Tribe = tribe };
        village.Buildings.Add(new Building { Slot = 20, Type = BuildingTypes.Cranny, Level = level });
        // At the same level tribe 3 hides half as much again as tribe 1: 1620 * 1.5 = 2430.
        Assert.Equal(hidden, village.Hidden);
    }

    [Fact]
    public void A_feast_brings_no_more_than_the_town_hall_allows()
    {
        var village = world.State.Villages[0];
        village.OnSlot(28)!.Type = BuildingTypes.TownHall;
        village.OnSlot(28)!.Level = 4;
        village.Stock = [9000, 9000, 9000, 9000];
        Assert.Equal(300, Celebrations.MostCulture(village, FeastKind.Small));

        // The feast gives the village's own culture, or the limit of 300 if that is less.
        var expected = Math.Min(300, village.Culture);
        world.Feasts.Begin(village, FeastKind.Small);
        var culture = world.CultureOf(world.Human);
        var seconds = world.Feasts.Seconds(village, FeastKind.Small);
        world.AdvanceTo(world.Now + seconds);
        // While the feast lasts the daily culture keeps flowing, so its share for these seconds is
        // added to the gain. The comparison is to three decimals, because the culture is a
        // fraction.
        Assert.Equal(culture + expected + world.CultureADay(world.Human) * seconds / 86_400.0, world.CultureOf(world.Human), 3);
    }

    [Fact]
    public void Each_day_is_written_down_under_a_date_of_its_own()
    {
        for (var i = 0; i < 3; i++)
            world.AdvanceTo(world.Now + 86_400);
        Assert.InRange(world.State.History.Count, 3, 100);
        // Day is the exact fraction of days since the founding, so a record written between two
        // midnights keeps its own number.
        Assert.All(world.State.History, day => Assert.Equal(day.Day, (day.Time - world.State.FoundedAt) / 86_400.0));
    }

    [Fact]
    public void Hungry_troops_leave_until_the_others_can_eat()
    {
        var village = world.State.Villages[0];
        // Marches on the way could bring food, men or a fight and so disturb the count.
        world.State.Villages.ForEach(static village => village.Marches.Clear());
        village.Stock[3] = 0;
        village.Troops = [3000, 0, 0, 0, 0, 500, 0, 0, 0, 0, 0];
        world.AdvanceTo(world.Now + 1200);
        // Of 3500 men 175 leave, a twentieth, and all of them from the 500 at index 5. The 3000 at
        // index 0 are not touched.
        Assert.Equal((3000, 325), (village.Troops[0], village.Troops[5]));
        Assert.Contains("troops: 175.", world.Post.To(world.Human).First().Text);
        world.AdvanceTo(world.Now + 3 * 86_400);
        Assert.Equal(0, village.Troops[5]);
        // Men leave only as long as crop is short, so in the end the balance is even or one above.
        Assert.InRange(world.Production(village).Amounts[3] - world.UpkeepOf(village), 0, 1);

        // Those that nobody has read are one.
        var letter = Assert.Single(world.Post.To(world.Human), static letter => letter.Occasion == "hunger");
        Assert.Equal($"Hunger in {village.Name}", letter.Subject);
        // One unread letter carries the whole sum: all who are gone from the 3500, less those that
        // Starved still holds.
        Assert.Contains($"troops: {3500 - village.Troops.Sum() - village.Starved}.", letter.Text);
        // Once it is read, the next hunger has to open a second letter instead of adding to this
        // one.
        letter.IsRead = true;
        (village.Troops[0], village.Stock[3]) = (3200, 0);
        world.AdvanceTo(world.Now + 86_400);
        Assert.Equal(2, world.Post.To(world.Human).Count(static letter => letter.Occasion == "hunger"));
    }

    [Theory]
    [InlineData("helpers")]
    [InlineData("in the oasis")]
    [InlineData("animals")]
    public void Where_nobody_is_left_at_home_the_others_go_hungry(string who)
    {
        var village = world.State.Villages[0];
        // The same array is handed to the village, the garrison or the oasis. The last line reads
        // the loss straight from it, so the test depends on hunger changing this array in place.
        int[] men = [0, 0, 0, 0, 0, 1000, 0, 0, 0, 0, 0];
        (village.Troops, village.Animals) = (new int[11], who == "animals" ? men : new int[11]);
        village.Guests.Clear();
        // Taken oases may hold garrisons that eat from this village, so they go before the upkeep
        // is measured.
        world.State.Oases.RemoveAll(taken => taken.VillageId == village.Id);
        var eaten = world.TroopUpkeepOf(village);
        if (who == "helpers")
            village.Guests.Add(new Garrison { HomeId = world.VillagesOf(world.Human).Last().Id, Units = men });
        if (who == "in the oasis")
            world.State.Oases.Add(new TakenOasis(Enumerable.Range(1, 101 * 101).First(cell => world.PlaceAt(cell).IsWild), village.Id, world.Now) { Guests = [new Garrison { HomeId = village.Id, Units = men }] });
        // Helpers and men in the oasis have to appear in the troop upkeep. Animals are left out of
        // this check.
        Assert.True(who == "animals" || world.TroopUpkeepOf(village) >= eaten + 1000);

        village.Stock[3] = 0;
        world.AdvanceTo(world.Now + 1200);
        // A twentieth of the 1000 is gone after 1200 seconds, wherever they stood.
        Assert.Equal(950, men[5]);
    }

    [Fact]
    public void What_waits_for_the_master_builder_comes_after_all_that_is_built_now()
    {
        var home = world.State.Villages[0];
        home.Orders.Clear();
        // Enough of everything for two further levels, so that no order is refused for want of
        // stock.
        home.Stock = [.. home.Stock.Select(_ => 30_000.0)];
        (world.Human.PlusUntil, world.Human.Gold) = (world.Now + 1000, 50);
        var stores = home.Buildings.First(building => building.Type == BuildingTypes.Warehouse);
        stores.Level = 5;
        // Ordered first, yet it has to come last: the order given next takes level 6, and the one
        // that waits moves up to 7. The levels are therefore compared after both calls.
        var waiting = world.Builders.Order(home, stores.Slot, stores.Type, masterBuilder: true);
        var order = world.Builders.Order(home, stores.Slot, stores.Type, masterBuilder: false);
        Assert.Equal((6, 7), (order.Level, waiting.Level));
    }

    [Fact]
    public void Three_settlers_found_a_village_where_culture_allows()
    {
        var home = world.State.Villages[0];
        world.Human.Culture = 100_000;
        home.OnSlot(27)!.Type = BuildingTypes.Residence;
        home.OnSlot(27)!.Level = 20;
        home.Troops[9] = 3;
        // The nearest free valley, to keep the journey short.
        var cell = Enumerable.Range(1, 101 * 101).Select(world.Terrain.ById).Where(cell => cell.Kind == LocalWorld.Land.CellKind.Valley && world.VillageAt(cell.Id) is null)
            .MinBy(cell => world.Distance(world.CellOf(home), cell));

        // One crop short of the baggage, to show that each resource is checked and not only the
        // sum.
        home.Stock = [5000, 5000, 5000, Settling.Baggage - 1];
        Assert.Equal($"Settlers need {Settling.Baggage} of every resource.", Assert.Throws<RefusedException>(Plan).Message);
        home.Stock = [5000, 5000, 5000, 5000];
        var march = world.Marches.Start(home, home.Troops, Plan());
        // Settlers on their way are shown under the same name as reinforcements.
        Assert.Equal("OUTGOING_REINFORCEMENT", LocalWorld.Answers.MovingTroopView.KindFor(home, home, march));
        world.AdvanceTo(march.ArrivesAt);
        var founded = world.VillageAt(cell.Id)!;
        // The settlers' baggage is the new village's first stock, and a main building of level 1
        // already stands.
        Assert.Equal((world.Human.Id, 1, Settling.Baggage), (founded.PlayerId, founded.LevelOf(BuildingTypes.MainBuilding), (int)founded.Stock[0]));
        Assert.Equal(0, home.FreeExpansions);
        Assert.Single(world.State.Villages, village => village.Name == founded.Name);

        // A function and not a variable, because it runs twice: once against the short stock,
        // where it must throw, and once against the full one.
        March Plan() => world.TroopOrders.Plan(home, MarchKind.Settling, world.PlaceAt(cell.Id), [0, 0, 0, 0, 0, 0, 0, 0, 0, 3, 0]);
    }

    [Theory]
    [InlineData(3, "comrade")]
    [InlineData(0.1, "too-far")]
    [InlineData(0, null)]
    public void Whoever_is_attacked_and_asks_his_alliance_gets_help_that_comes_in_time_or_hears_why_not(double hours, string? answer)
    {
        using var server = TurnedWorld.Start();
        using var visitor = Visitor.LoggedIn(server);
        server.With(world =>
        {
            var target = world.VillagesOf(world.Human).First();
            // Leaves no other attack on the way that could call for help by itself.
            world.State.Villages.ForEach(static village => village.Marches.Clear());
            foreach (var friend in world.MembersOf(world.AllianceOf(world.Human)!).Where(player => player != world.Human).SelectMany(world.VillagesOf))
                Array.Fill(friend.Troops, 50, 0, 6);
            if (hours > 0)
                Attack(world, target, seconds: (int)(hours * 3600));
        });
        Assert.Equal(200, visitor.Post("message/send", new { recipients = new[] { "[ally]" }, subject = "I need shields", message = "They are coming." }).Status);
        // Time for the alliance to react, but still 60 seconds before the nearer attack lands.
        server.Clock.Advance(seconds: 300);
        var helpers = server.With(world => world.Marches.To(world.VillagesOf(world.Human).First()).Where(static entry => entry.March.Kind == MarchKind.Reinforcement).Select(static entry => entry.March.Units.Sum()).ToList());
        // The pattern wants exactly one march of helpers with at least 20 men. In the other two
        // rows it must not match.
        Assert.Equal(answer == "comrade", helpers is [>= 20]);
        var letters = server.With(static world => world.Post.To(world.Human).Where(static letter => letter.Occasion is "comrade" or "too-far").ToList());
        Assert.Equal(answer is null ? [] : [answer], letters.Select(static letter => letter.Occasion));
        Assert.All(letters, letter => Assert.Contains(server.With(static world => world.VillagesOf(world.Human).First().Name), letter.Text, StringComparison.Ordinal));
    }

    /// <summary>A small village is raided by few, a large one by as many as ever.</summary>
    [Theory]
    [InlineData(1, 10, 25)]
    [InlineData(12, 100, 400)]
    public void Raiders_come_in_proportion_to_what_they_raid(int level, int fewest, int most)
    {
        // A world of its own, since the shared one is quiet.
        var lively = Founding.Found(new WorldSettings { Size = 101 }, 1_800_000_000);
        var target = lively.VillagesOf(lively.Human).Last();
        lively.State.IsUntouched = false;
        // Empty slots stay at 0, and other buildings stop at their highest level. The number of
        // people follows from this, and the size of the raid depends on it.
        target.Buildings.ForEach(building => building.Level = building.Type == 0 ? 0 : Math.Min(level, LocalWorld.Data.Catalogue.Building(building.Type).MaxLevel));
        // Every neighbour can spare 1000 men, so what limits the raid is its target and not the
        // sender.
        lively.State.Villages.ForEach(village => (village.Marches, village.Raided, village.Troops) = ([], [], village.PlayerId == lively.Human.Id ? village.Troops : [1000, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0]));
        lively.Pulse.Threaten(target);
        var (_, raid) = Assert.Single(lively.Marches.To(target));
        Assert.InRange(raid.Units.Sum(), fewest, most);
        // At most a quarter of the people, but never fewer than ten: 200 people may meet up to 50
        // raiders, 20 people exactly 10.
        Assert.InRange(raid.Units.Sum(), 10, Math.Max(10, target.People / 4));
    }

    [Fact]
    public void Helpers_go_home_when_the_danger_is_over()
    {
        using var server = TurnedWorld.Start();
        var (host, home) = server.With(static world =>
        {
            var host = world.VillagesOf(world.Human).First();
            world.State.Villages.ForEach(static village => village.Marches.Clear());
            var home = world.MembersOf(world.AllianceOf(world.Human)!).Where(player => player != world.Human).SelectMany(world.VillagesOf).First();
            host.Guests.Clear();
            host.Guests.Add(new Garrison { HomeId = home.Id, Units = [40, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0] });
            // Men from another village of the same player. They are there to show that only the
            // ally's men are sent home.
            host.Guests.Add(new Garrison { HomeId = world.VillagesOf(world.Human).Last().Id, Units = [7, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0] });
            // As long as this attack is on its way the helpers have a reason to stay, and it lands
            // well after the first check at 3600 seconds.
            Attack(world, host, seconds: 7200);
            return (host, home);
        });
        server.Clock.Advance(seconds: 3600);
        Assert.Equal(2, server.With(_ => host.Guests.Count));
        // Clearing the marches makes the danger vanish without a battle, so no losses blur the
        // numbers.
        server.With(world => world.State.Villages.ForEach(static village => village.Marches.Clear()));
        server.Clock.Advance(seconds: 1200);
        // The 7 men of his own stay, and the 40 of the ally are on their way back in full number.
        Assert.Equal((7, 40), server.With(_ => (host.Guests.Sum(static guest => guest.Units.Sum()), home.Marches.Single(march => march.Kind == MarchKind.Return).Units.Sum())));
    }

    [Fact]
    public void Nobody_starves_for_those_who_have_a_home_of_their_own()
    {
        var village = world.State.Villages[0];
        var friend = world.State.Villages.First(other => other.PlayerId != village.PlayerId);
        (village.Animals, village.Troops) = (new int[11], [100, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0]);
        village.Guests.Clear();
        // Measured with no guests, so that it tells how many more mouths the village can feed.
        var spare = world.Production(village).Amounts[3] - world.UpkeepOf(village);
        Assert.InRange(spare, 1, 10_000);
        // The guests eat 50 more than is left over. Without them the village's own 100 could live
        // well.
        village.Guests.Add(new Garrison { HomeId = friend.Id, Units = [spare + 50, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0] });

        village.Stock[3] = 0;
        world.AdvanceTo(world.Now + 1200);
        Assert.Equal((100, 0), (village.Troops[0], village.Guests.Count));
        // They leave together and unharmed, with no share lost to hunger.
        Assert.Equal(spare + 50, friend.Marches.Single(march => march.Kind == MarchKind.Return && march.FromCell == world.CellOf(village).Id).Units[0]);
    }

    [Fact]
    public void A_battle_in_which_several_members_fought_is_told_once_in_the_alliance()
    {
        using var server = TurnedWorld.Start();
        using var visitor = Visitor.LoggedIn(server);
        var (alliance, end) = server.With(static world =>
        {
            var own = world.AllianceOf(world.Human)!;
            var friend = world.MembersOf(own).First(player => player != world.Human);
            var target = world.VillagesOf(world.Human).First();
            // A friend's garrison makes him a second defender, so that the battle concerns two
            // members of the alliance.
            target.Guests.Add(new Garrison { HomeId = world.VillagesOf(friend).First().Id, Units = [40, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0] });
            return (own.Id, Attack(world, target, seconds: 60));
        });
        // One second past the arrival of the attack.
        server.Clock.Advance(seconds: 61);
        // Two reports of the battle are stored, yet the alliance's list below has to show it once.
        // They are matched by the time of arrival.
        Assert.Equal(2, server.With(world => world.State.Reports.Count(report => report.Time == end && report.Battle is not null)));
        var told = visitor.Ask($"ownAlliance(id: {alliance}) {{ reports(first: 20) {{ edges {{ node {{ time }} }} }} }}").GetProperty("reports").GetProperty("edges").EnumerateArray();
        Assert.Single(told, edge => edge.GetProperty("node").GetProperty("time").GetInt64() == end);
    }

    [Fact]
    public void An_oasis_grows_loyal_again()
    {
        var taken = world.State.Oases[0];
        (taken.Loyalty, world.FindVillage(taken.VillageId)!.OnSlot(30)!.Level) = (32, 0);
        world.AdvanceTo(world.Now + 6 * 3600);
        // Six hours bring about one point each: 32 + 6 = 38, with a little room below for the
        // moment of the last beat.
        Assert.InRange(taken.Loyalty, 37.9, 99);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Four_chiefs_take_a_village_without_a_lord_and_nobody_writes_of_his_stores_there(bool isQuiet)
    {
        var world = isQuiet ? this.world : Founding.Found(new WorldSettings { Size = 101 }, 1_800_000_000);
        var home = world.State.Villages[0];
        // No capital and no friend's village, since the test needs one that can be taken and may
        // be attacked.
        var victim = world.State.Villages.First(village => !village.IsCapital && village.PlayerId != world.Human.Id && !world.AreFriends(world.Human, world.Owner(village)));
        world.Human.Culture = 100_000;
        home.OnSlot(27)!.Type = BuildingTypes.Residence;
        home.OnSlot(27)!.Level = 20;
        home.Troops = [500, 0, 0, 0, 0, 0, 0, 0, 4, 0, 0];
        victim.Troops = new int[11];
        victim.Guests.Clear();
        // Without a Residence nothing but the chiefs decides. The other levels stay as they are.
        victim.Buildings.ForEach(building => building.Level = building.Type == BuildingTypes.Residence ? 0 : building.Level);

        // The plan gets a copy of the troops, because Start is handed the array of the village
        // itself.
        var march = world.Marches.Start(home, home.Troops, world.TroopOrders.Plan(home, MarchKind.Attack, world.PlaceAt(world.CellOf(victim).Id), [.. home.Troops]));
        // Stops a second before the arrival, so that the letters cleared next are the older ones,
        // and those checked at the end can only stem from the last second.
        world.AdvanceTo(march.ArrivesAt - 1);
        world.State.Letters.Clear();
        world.AdvanceTo(march.ArrivesAt);
        Assert.Equal(world.Human.Id, victim.PlayerId);
        // The three he began with and the one he took.
        Assert.Equal(4, world.VillagesOf(world.Human).Count());
        Assert.DoesNotContain(world.State.Letters, letter => letter.SenderId == world.Human.Id || letter.Names.ContainsValue(victim.Name));
    }

    /// <returns>When it arrives.</returns>
    private static long Attack(GameWorld world, Village target, int seconds)
    {
        // The first village that is no friend of the human's, wherever it lies; the distance plays
        // no part, since the arrival is set by hand.
        var enemy = world.State.Villages.First(village => !world.AreFriends(world.Human, world.Owner(village)));
        enemy.Troops[0] = 30;
        // Start works out a travel time of its own, which is then overwritten. The assignment
        // hands on its value, so the caller gets the same moment that the march carries.
        return world.Marches.Start(enemy, enemy.Troops, new() { Kind = MarchKind.Attack, FromCell = world.CellOf(enemy).Id, ToCell = world.CellOf(target).Id, Units = [30, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0] })
            .ArrivesAt = world.Now + seconds;
    }
}
