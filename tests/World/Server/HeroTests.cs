/*
 * Checks the hero's life in a running world: his points, his bag, adventures, death and revival,
 * auctions, and marches he takes part in. The constructor gives each test a new hero who stands at
 * home in the first village, whatever the started world had him do. Tests arrange their case in
 * the state, act through the helpers at the end of the class, and advance the clock by the
 * travelling or healing time that the world itself reports. The last entry of a troop list counts
 * the hero, so a 1 there means that he is present.
 */
using System.Text.Json;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Heroes;
using Velmora.LocalWorld.Simulation.Military;
using Velmora.LocalWorld.Simulation.Reports;

namespace Velmora.Tests.World.Server;

public sealed class HeroTests : IDisposable
{
    /// <summary>
    /// These are numbers of item types: Bag.Give takes them, and ItemType.All is indexed by them.
    /// </summary>
    private const int Sword = 37;
    private const int Helmet = 1;
    private const int Ointment = 106;
    private const int Water = 108;
    private const int Cage = 114;
    private const int Wood = 145;

    private readonly WorldServer world = TurnedWorld.Start(settings: new WorldSettings { Size = 101, IsQuiet = true });
    private readonly Visitor visitor;

    public HeroTests()
    {
        visitor = Visitor.LoggedIn(world);
        world.With(it =>
        {
            it.Human.Hero = new HeroState { HomeId = it.State.Villages[0].Id, HealthAt = it.Now };
            // Marches under way are dropped, so that none of them brings a second hero home later.
            it.State.Villages[0].Marches.Clear();
            it.State.Villages[0].Troops[^1] = 1;
        });
    }

    [Fact]
    public void Points_make_a_hero_stronger_and_there_are_only_so_many()
    {
        var free = Hero().GetProperty("availablePoints").GetInt32();
        Assert.Equal(200, Spend(2, 1).Status);
        var hero = Hero();
        Assert.Equal(free - 3, hero.GetProperty("availablePoints").GetInt32());
        // Two points give 260, and ten points give 900 in the test about troops: both are 100 and
        // 80 more for each point.
        Assert.Equal(260, hero.GetProperty("attributes")[0].GetProperty("value").GetDouble());
        Assert.Equal(0.2, hero.GetProperty("attributes")[1].GetProperty("value").GetDouble());
        // Three points are gone already, so asking for the whole former number is three too many.
        Assert.Equal("Your hero does not have so many free points.", Spend(free, 0).Message);
    }

    [Fact]
    public void Things_are_worn_in_their_places_and_used_up()
    {
        var (helmet, ointment, wood) = world.With(it =>
        {
            // Health and lumber start at known low values, so that what the ointment and the wood
            // add can be read off directly.
            it.Heroes.SetHealth(it.Human, 40);
            it.State.Villages[0].Stock[0] = 0;
            return (it.Bag.Give(it.Human, Helmet, 1).Id, it.Bag.Give(it.Human, Ointment, 10).Id, it.Bag.Give(it.Human, Wood, 500).Id);
        });
        // Each thing fits one place only: the helmet is refused at -4 and accepted at -1. A move
        // to 0 takes it off again, and its bonus goes with it.
        Assert.Equal("Wreath of the apprentice does not fit there.", Move(helmet, -4).Message);
        Assert.Equal(200, Move(helmet, -1).Status);
        Assert.Equal(15, Hero().GetProperty("cpProduction").GetInt32());
        Assert.Equal(200, Move(helmet, 0).Status);
        Assert.Equal(0, Hero().GetProperty("cpProduction").GetInt32());

        Assert.Equal(200, Use(ointment, 10).Status);
        // Ten ointments heal ten points, from 40 to 50.
        Assert.Equal(50, Hero().GetProperty("health").GetDouble());
        Assert.Equal(200, Use(wood, 500).Status);
        Assert.Equal(500, world.With(it => (int)it.State.Villages[0].Stock[0]));
        // The pile of 500 was used up as a whole, so its id no longer leads to anything.
        Assert.Equal("Your hero no longer has this.", Use(wood, 1).Message);
    }

    [Fact]
    public void An_adventure_takes_the_hero_away_and_brings_him_home_wiser()
    {
        var experience = Hero().GetProperty("xp").GetInt32();
        // The status is asked for while he is away, since Explore returns only when he is back.
        Explore(world, visitor, () => Assert.Equal(50, Hero().GetProperty("status").GetProperty("status").GetInt32()));
        var hero = Hero();
        Assert.Equal(100, hero.GetProperty("status").GetProperty("status").GetInt32());
        Assert.True(hero.GetProperty("xp").GetInt32() > experience);
    }

    [Fact]
    public void Salve_at_hand_heals_him_after_an_adventure_too()
    {
        world.With(it =>
        {
            // He needs 40 points to be whole, and each salve heals one. So at most 30 of the 70
            // can be left, and fewer if the adventure hurt him.
            it.Heroes.SetHealth(it.Human, 60);
            var salve = it.Bag.Give(it.Human, Ointment, 70);
            it.HeroOrders.Move(it.Human, salve, salve.Amount, HeroOrders.PlaceOf(ItemType.All[Ointment]));
        });
        Explore(world, visitor);
        Assert.InRange(Hero().GetProperty("health").GetDouble(), 99, 100);
        Assert.InRange(world.With(static it => it.Human.Hero.Items.Single(static item => item.IsWorn && item.Type == Ointment).Amount), 1, 30);
    }

    [Theory]
    [InlineData(5)]
    [InlineData(12)]
    [InlineData(77)]
    public void The_first_three_adventures_bring_three_kinds_of_things(int seed)
    {
        // A young world is needed for the very first adventures, so this test starts one for each
        // seed beside the one in the field.
        using var begun = TurnedWorld.Start(settings: new() { Seed = seed, Size = 101, IsGrown = false, IsQuiet = true });
        using var newcomer = Visitor.LoggedIn(begun);
        for (var i = 0; i < 3; i++)
            Explore(begun, newcomer);
        // The order of the questions matters: troops and goods come first, and an item of 0 is
        // sorted out before the number is used to look up its type.
        var finds = begun.With(static it => it.Archive.Of(it.Human).Select(static report => report.Adventure!)
            .Select(static lived => lived.Unit > 0 ? "troops" : lived.Goods is not null ? "resources" : lived.Item == 0 ? "nothing" : ItemType.All[lived.Item].IsConsumable ? "supplies" : "thing").ToList());
        Assert.Equal(3, finds.Distinct().Count());
        Assert.DoesNotContain("nothing", finds);
    }

    /// <summary>Hero and neighbours count alike wherever troops are added up.</summary>
    [Fact]
    public void Among_the_troops_a_hero_counts_with_his_own_strength()
    {
        // Nobody but the hero is in the village, so each total must be his own strength.
        world.With(static it => (it.Human.Hero.Points, it.State.Villages[0].Troops) = ([10, 0, 0, 0], [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1]));
        var troops = visitor.Ask("ownPlayer { villages { troopOverview { ownTroopsPower { attack defence } } militaryStatistic { offenceStrength } troops { ownTroopsAtTown { attackPower } allTroopsInVillage { tribeId defencePower } } } }").GetProperty("villages")[0];
        var power = troops.GetProperty("troopOverview").GetProperty("ownTroopsPower");
        // Five answers add up troops separately; comparing them together shows any that leaves the
        // hero out or counts him differently.
        int[] counted =
        [
            power.GetProperty("attack").GetInt32(), power.GetProperty("defence").GetInt32(), troops.GetProperty("militaryStatistic").GetProperty("offenceStrength").GetInt32(),
            troops.GetProperty("troops").GetProperty("ownTroopsAtTown").GetProperty("attackPower").GetInt32(),
            troops.GetProperty("troops").GetProperty("allTroopsInVillage")[0].GetProperty("defencePower").GetInt32(),
        ];
        Assert.Equal([900, 900, 900, 900, 900], counted);
    }

    [Fact]
    public void A_dead_hero_comes_back_for_resources_and_time()
    {
        world.With(it =>
        {
            it.State.Villages[0].Troops[^1] = 0;
            // 200 is more than full health, so this kills him whatever he had left.
            it.Heroes.Hurt(it.Human, 200);
            it.State.Villages[0].Stock = [5000, 5000, 5000, 5000];
        });
        Assert.False(Hero().GetProperty("isAlive").GetBoolean());
        Assert.Equal(200, visitor.Post("hero/v2/revive", new { action = "heroRevive" }).Status);
        Assert.Equal("Your hero is coming back already.", visitor.Post("hero/v2/revive", new { action = "heroRevive" }).Message);
        // The duration is asked for while he is coming back, and the clock then goes on by just
        // that time.
        world.Clock.Advance(Hero().GetProperty("regenerationDuration").GetInt32());
        Assert.True(Hero().GetProperty("isAlive").GetBoolean());
    }

    [Fact]
    public void The_bag_takes_some_of_a_pile_more_of_the_same_and_gives_some_back()
    {
        var cages = world.With(it => it.Bag.Give(it.Human, Cage, 10).Id);
        Assert.Equal(200, Move(cages, -6, amount: 3).Status);
        // Wearing more of the same adds to the pile: 3 and 5 make 8 worn, and 2 of the 10 stay in
        // the bag.
        Assert.Equal(200, Move(cages, -6, amount: 5).Status);
        Assert.Equal([2, 8], Cages());
        // Part of a worn pile can go back too: 4 of the 8 join the 2 in the bag.
        Assert.Equal(200, Move(world.With(it => it.Human.Hero.Items.Find(item => item.IsWorn)!.Id), 0, amount: 4).Status);
        Assert.Equal([6, 4], Cages());

        // Worn things have negative places, so sorting downwards puts the bag's pile first and the
        // worn one second.
        int[] Cages() => world.With(it => it.Human.Hero.Items.OrderByDescending(item => item.Place).Select(item => item.Amount).ToArray());
    }

    [Fact]
    public void Spring_water_wakes_the_hero_once_a_day()
    {
        var water = world.With(it => it.Bag.Give(it.Human, Water, 3).Id);
        Assert.Equal(200, DieAndDrink().Status);
        Assert.True(Hero().GetProperty("isAlive").GetBoolean());
        // The second death comes on the same day, so the water is refused and he stays dead until
        // the clock has gone on by a day.
        Assert.Contains("once a day", DieAndDrink().Message, StringComparison.Ordinal);
        Assert.False(Hero().GetProperty("isAlive").GetBoolean());
        world.Clock.Advance(24 * 3600);
        visitor.Login(world.Password);
        Assert.Equal(200, Use(water, 1).Status);

        Reply DieAndDrink()
        {
            world.With(it => { it.Heroes.Hurt(it.Human, 200); });
            return Use(water, 1);
        }
    }

    [Fact]
    public void The_highest_bidder_pays_a_little_more_than_the_second()
    {
        var id = world.With(it =>
        {
            // Without the other auctions, the one sold here is surely the first in the list.
            it.State.Auctions.Clear();
            it.Human.Silver = 1000;
            var seller = it.State.Players[1];
            it.Auctions.Sell(seller, it.Bag.Give(seller, Sword, 1), 1);
            return it.State.Auctions[0].Id;
        });
        Assert.Equal(200, Bid(id, 300).Status);
        // The rival offers 120 against a limit of 300. The limit wins but isn't charged in full:
        // 1000 less 120 leaves 880.
        world.With(it => it.Auctions.Bid(it.State.Players[2], it.State.Auctions[0], 120));
        world.Clock.Advance(9 * 3600);
        visitor.Login(world.Password);
        Assert.Equal((880, true), world.With(it => (it.Human.Silver, it.Human.Hero.Items.Exists(item => item.Type == Sword))));
        Assert.Equal("This auction is over.", Bid(id, 400).Message);
    }

    [Fact]
    public void Caged_animals_come_home_with_the_hero_and_defend_him()
    {
        var (id, seconds) = world.With(it =>
        {
            var home = it.State.Villages[0];
            // Goes through the numbers of all 101 × 101 places and takes the wild one nearest to
            // home, which keeps the march short.
            var oasis = Enumerable.Range(1, 101 * 101).Select(it.PlaceAt).Where(place => place.IsWild).MinBy(place => it.Distance(it.CellOf(home), place.Cell))!;
            // Four and three animals make the seven that are counted at the end; the nine cages
            // below are enough for all of them.
            it.Wilderness.Disturb(oasis.Oasis!, [4, 3, 0, 0, 0, 0, 0, 0, 0, 0]);
            it.HeroOrders.Move(it.Human, it.Bag.Give(it.Human, Cage, 9), 9, -6);
            var march = it.Marches.Start(home, home.Troops, it.TroopOrders.Plan(home, MarchKind.Raid, oasis, [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1]));
            return (home.Id, march.ArrivesAt - it.Now);
        });
        // The time is for one way, so twice that brings him there and back.
        world.Clock.Advance(2 * seconds);
        visitor.Login(world.Password);
        var animals = visitor.Ask($"ownVillage(id: {id}) {{ troops {{ standingAtTown(first: 5, filter: {{types:[NATURE],}}) {{ edges {{ node {{ tribeId units {{ t1 t2 t3 t4 t5 t6 t7 t8 t9 t10 }} }} }} }} }} }}")
            .GetProperty("troops").GetProperty("standingAtTown").GetProperty("edges")[0].GetProperty("node");
        Assert.Equal((4, 7), (animals.GetProperty("tribeId").GetInt32(), animals.GetProperty("units").EnumerateObject().Sum(unit => unit.Value.GetInt32())));
        // Full health shows that the animals were caged without a fight.
        Assert.Equal(100, Hero().GetProperty("health").GetDouble());
    }

    [Fact]
    public void A_hero_who_moves_house_stands_in_the_report_and_lives_there()
    {
        var (next, seconds) = world.With(it =>
        {
            var (home, next) = (it.State.Villages[0], it.VillagesOf(it.Human).Last());
            var march = it.Marches.Start(home, home.Troops, it.TroopOrders.Plan(home, MarchKind.Reinforcement, it.PlaceAt(it.CellOf(next).Id), [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1]));
            // An ordinary reinforcement would leave him a guest in the other village. This flag
            // makes it his new home.
            march.MovesHero = true;
            return (next.Id, march.ArrivesAt - it.Now);
        });
        world.Clock.Advance(seconds + 1);
        world.With(it =>
        {
            // He must count among the village's own troops. The next check makes sure that he
            // isn't listed there a second time, as a guest.
            Assert.Equal((next, 1), (it.Human.Hero.HomeId, it.FindVillage(next)!.Troops[^1]));
            Assert.DoesNotContain(it.GuestsOf(it.FindVillage(next)!), static guest => guest.Units[^1] > 0);
            // The list pattern looks only at the last entry of the attacker's units, where the
            // hero is counted.
            Assert.Contains(it.Archive.Of(it.Human), static report => report is { Kind: ReportKind.Reinforcement, Battle.Attacker.Troop.Units: [.., 1] });
        });
    }

    [Fact]
    public void The_village_that_the_player_is_in_pays_for_a_dead_hero()
    {
        var (home, other) = world.With(static it =>
        {
            // His home and the village the player is looking at differ on purpose, so that the
            // test can tell which one pays.
            var villages = it.VillagesOf(it.Human).ToList();
            (it.Human.Hero.IsDead, it.Human.Hero.HomeId, it.Human.CurrentVillageId) = (true, villages[0].Id, villages[1].Id);
            villages[0].Troops[^1] = 0;
            villages[0].Stock = [0, 0, 0, 0];
            // The home village has nothing and this one is full, so only this one can pay. Crop
            // has a capacity of its own.
            villages[1].Stock = [.. Enumerable.Repeat((double)villages[1].StorageCapacity, 3), villages[1].CropCapacity];
            return (villages[0], villages[1]);
        });
        Assert.True(visitor.Ask("ownPlayer { hero { enoughResourcesForRegeneration } }").GetProperty("hero").GetProperty("enoughResourcesForRegeneration").GetBoolean());
        // No time passes between this reading and the next, so production doesn't blur the
        // difference, which must be the price in iron alone.
        var before = world.With(_ => other.Stock[2]);
        Assert.Equal(200, visitor.Post("hero/v2/revive", new { action = "heroRevive" }).Status);
        Assert.Equal(before - world.With(static it => it.HeroOrders.RevivalPrice(it.Human).Iron), world.With(_ => other.Stock[2]));

        world.Clock.Advance(13 * 3600);
        // He returns to his home village, although the other one has paid.
        Assert.Equal(1, world.With(_ => home.Troops[^1]));
    }

    public void Dispose()
    {
        visitor.Dispose();
        world.Dispose();
    }

    /// <summary>Sends the hero to his first adventure, and waits until he is at home again.</summary>
    private static void Explore(WorldServer world, Visitor visitor, Action? onTheWay = null)
    {
        var adventure = visitor.Ask("ownPlayer { hero { adventures { mapId travelingDuration } } }").GetProperty("hero").GetProperty("adventures")[0];
        var body = new
        {
            action = "troopsSend",
            eventType = 50,
            target = new { mapId = adventure.GetProperty("mapId").GetInt32() },
            troops = new[] { new { t11 = 1 } },
        };
        // Put announces the troops and returns a nonce, and the Post with that nonce really sends
        // them.
        Assert.Equal(200, visitor.Post("troop/send", body, visitor.Put("troop/send", body).Nonce).Status);
        onTheWay?.Invoke();
        // Out and back take the travelling time twice; two more seconds make sure that the return
        // has been dealt with.
        world.Clock.Advance(2 * adventure.GetProperty("travelingDuration").GetInt32() + 2);
        visitor.Login(world.Password);
    }

    private Reply Spend(int power, int attack) => visitor.Post("hero/v2/attributes", new { attributes = new { power, offBonus = attack, defBonus = 0, productionPoints = 0 } });

    /// <summary>
    /// Negative places are on the hero's body, and 0 stands for the bag.
    /// </summary>
    private Reply Move(int item, int place, int amount = 1) =>
        visitor.Post("hero/v2/inventory/move-item", new { itemId = item, action = "inventory", amount, targetPlaceId = place });

    /// <summary>
    /// Using a thing takes an offer and then its confirmation with the nonce. A refused offer is
    /// returned as it is, so that tests can read its message.
    /// </summary>
    private Reply Use(int item, int amount)
    {
        var body = new { itemId = item, action = "inventory", amount, villageId = world.With(it => it.State.Villages[0].Id) };
        var offer = visitor.Put("hero/v2/inventory/use-item", body);
        return offer.Status == 200 ? visitor.Post("hero/v2/inventory/use-item", body, offer.Nonce) : offer;
    }

    /// <summary>
    /// The auction's number is sent as text, written the same way under any culture of the machine.
    /// </summary>
    private Reply Bid(int auction, int silver) => visitor.Post("hero/auction/bid", new { action = "auction", maxBid = silver, auctionId = auction.ToString(System.Globalization.CultureInfo.InvariantCulture) });

    private JsonElement Hero() => visitor.Ask("ownPlayer { hero { xp health isAlive availablePoints cpProduction regenerationDuration attributes { value } status { status } } }").GetProperty("hero");
}
