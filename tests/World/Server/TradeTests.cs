/*
 * Exercises trade between villages: sent goods, offers, trade routes and repeated runs. xUnit
 * builds a new instance per test, so the constructor gives each test its own world with emptied
 * markets and known stocks. Tests act as a player through the visitor's requests, and reach into
 * the simulation through world.With to prepare a state or read one that is awkward to query. Time
 * is moved by advancing the world's clock, so a journey is finished by adding its seconds.
 * Expected amounts depend on that clean start.
 */
using System.Text.Json;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;

namespace Velmora.Tests.World.Server;

public sealed class TradeTests : IDisposable
{
    private readonly WorldServer world = TurnedWorld.Start(settings: new WorldSettings { Size = 101, IsQuiet = true });
    private readonly Visitor visitor;
    /// <summary>
    /// Plain values copied out of the simulation, so tests can name the two villages without
    /// holding on to village objects.
    /// </summary>
    private readonly (int Id, int X, int Y) home;
    private readonly (int Id, int X, int Y) second;

    public TradeTests()
    {
        visitor = Visitor.LoggedIn(world);
        (home, second) = world.With(it =>
        {
            var villages = it.VillagesOf(it.Human).ToList();
            // Shipments or offers left from the start would tie up merchants or bring in goods,
            // and the sums below would no longer come out.
            foreach (var village in villages)
            {
                village.Shipments.Clear();
                village.Offers.Clear();
                village.Stock = [2000, 2000, 2000, 2000];
            }
            // Needs a player with at least two villages; with fewer the index throws and the tests
            // here fail in the constructor.
            return ((villages[0].Id, villages[0].X, villages[0].Y), (villages[1].Id, villages[1].X, villages[1].Y));
        });
    }

    [Fact]
    public void Merchants_carry_goods_there_report_and_come_back()
    {
        var body = new { action = "marketPlace", resources = new { lumber = 500, clay = 0, iron = 100, crop = 0 }, destination = new { x = second.X, y = second.Y }, runs = 1 };
        // The Put returns a quote (duration and merchants needed) together with a nonce, and the
        // Post repeats the same body with that nonce to send the goods.
        var offer = visitor.Put("marketplace/resources/send", body);
        var (seconds, needed) = (offer.Json.GetProperty("duration").GetInt32(), offer.Json.GetProperty("merchantsAmount").GetInt32());
        // Read before the Post, so the drop afterwards is exactly the number of merchants quoted.
        var free = Merchants().GetProperty("available").GetInt32();
        Assert.Equal(200, visitor.Post("marketplace/resources/send", body, offer.Nonce).Status);
        Assert.Equal(free - needed, Merchants().GetProperty("available").GetInt32());

        var before = Stock(second.Id);
        world.Clock.Advance(seconds);
        // 500 lumber are delivered, and the range leaves up to 200 for what the village produces
        // itself during the journey.
        Assert.InRange(Stock(second.Id) - before, 500, 700);
        Assert.Equal("TraderArrivedReport", visitor.Ask("ownPlayer { reports(first: 1) { edges { node { __typename } } } }")
            .GetProperty("reports").GetProperty("edges")[0].GetProperty("node").GetProperty("__typename").GetString());
        // Arrival does not free the merchants. They need the same time for the way back, hence the
        // second advance by the same seconds.
        Assert.Equal(free - needed, Merchants().GetProperty("available").GetInt32());
        world.Clock.Advance(seconds);
        Assert.Equal(free, Merchants().GetProperty("available").GetInt32());
    }

    [Fact]
    public void An_offer_that_nobody_can_pay_keeps_neighbours_from_no_other_one() => world.With(it =>
    {
        var seller = it.FindVillage(home.Id)!;
        // At 900,000 for 900,000 this offer is out of reach, and it stands first, so a bazaar that
        // stopped at it would not get to the small one behind it.
        seller.Offers.Add(new() { Offered = 1, OfferedAmount = 900_000, Wanted = 0, WantedAmount = 900_000, Merchants = 1 });
        seller.Offers.Add(new() { Offered = 2, OfferedAmount = 100, Wanted = 3, WantedAmount = 90, Merchants = 1 });
        var bazaar = new LocalWorld.Simulation.Life.Bazaar(it);
        for (var turn = 0; turn < 20; turn++)
            bazaar.Trade(turn);
        // Assert.Single returns the one remaining element, so this shows both that the small offer
        // was taken and that the impossible one stayed.
        Assert.Equal(900_000, Assert.Single(seller.Offers).OfferedAmount);
    });

    [Fact]
    public void An_accepted_offer_sends_merchants_both_ways()
    {
        var id = world.With(it =>
        {
            // The seller must belong to somebody else and have merchants free, since accepting
            // sends some from that side too.
            var seller = it.State.Villages.First(village => village.PlayerId != it.Human.Id && it.Market.Merchants(village).Free > 1);
            seller.Offers.Clear();
            seller.Stock = [2000, 2000, 2000, 2000];
            // Resources go by index: 1 is the clay and 0 the lumber checked below, so the player
            // pays 300 lumber and receives 400 clay.
            var offer = new LocalWorld.Simulation.Trade.Offer { Offered = 1, OfferedAmount = 400, Wanted = 0, WantedAmount = 300 };
            it.Offers.Create(seller, offer);
            return offer.Id;
        });
        var before = Stock(home.Id);
        Assert.Equal(200, visitor.Post($"marketplace/offers/{id}/accept", new { action = "marketPlace" }).Status);
        // Checked before the second attempt: one accepted offer counts once towards this daily
        // quest.
        Assert.Equal(1, visitor.Ask("ownPlayer { dailyQuests { quests { id completedTimesToday } } }").GetProperty("dailyQuests").GetProperty("quests")
            .EnumerateArray().Single(static quest => quest.GetProperty("id").GetString() == "Q4").GetProperty("completedTimesToday").GetInt32());
        Assert.Equal("Somebody else was faster.", visitor.Post($"marketplace/offers/{id}/accept", new { action = "marketPlace" }).Message);
        // Measured after the refused second attempt, so it also shows that the price was taken
        // once. The range allows for up to one lumber of production.
        Assert.InRange(Stock(home.Id), before - 300, before - 299);
        Assert.Equal(400, visitor.Ask($"ownVillage(id: {home.Id}) {{ marketplace {{ arrivingMerchants(first: 5) {{ edges {{ node {{ carriedResources {{ clay }} }} }} }} }} }}")
            .GetProperty("marketplace").GetProperty("arrivingMerchants").GetProperty("edges")[0].GetProperty("node").GetProperty("carriedResources").GetProperty("clay").GetInt32());
    }

    [Fact]
    public void An_offer_keeps_the_hours_that_were_chosen()
    {
        // Offers 100 lumber for 100 clay with a limit of 3, which must come back unchanged as
        // maxDuration.
        Assert.Equal(200, visitor.Post("marketplace/offers", new { offering = new { resource = "lumber", amount = 100 }, searching = new { resource = "clay", amount = 100 }, maxTime = 3 }).Status);
        Assert.Equal(3, visitor.Ask($"ownVillage(id: {home.Id}) {{ marketplace {{ ownOffers {{ maxDuration }} }} }}")
            .GetProperty("marketplace").GetProperty("ownOffers")[0].GetProperty("maxDuration").GetInt32());
    }

    [Fact]
    public void A_trade_route_leaves_by_the_clock_again_and_again()
    {
        Assert.Equal(200, visitor.AddRoute(home.Id, (second.X, second.Y), new { lumber = 100, clay = 0, iron = 0, crop = 0 }, world.Clock.Now.AddHours(1), repeatEvery: 6).Status);
        var route = visitor.Ask($"ownVillage(id: {home.Id}) {{ marketplace {{ nextDelivery {{ id departureAt }} }} }}").GetProperty("marketplace").GetProperty("nextDelivery");
        // The departure may lie up to a minute short of the full hour that was asked for.
        Assert.InRange(route.GetProperty("departureAt").GetInt64() - world.Clock.Now.ToUnixTimeSeconds(), 3540, 3600);

        world.Clock.Advance(15 * 3600);
        // Departures fall about 1, 7 and 13 hours after the start, and the next would be at 19.
        // Fifteen hours therefore give three reports, with about two hours for the last load to
        // arrive. Lumber in a request is Wood in the simulation.
        Assert.Equal(3, world.With(it => it.Archive.Of(it.Human).Count(report => report.Delivery?.Goods.Wood == 100)));
    }

    /// <summary>Neither the next load leaves, nor the further runs of the one that is on its way.</summary>
    [Fact]
    public void A_trade_route_to_a_friends_artefact_stops_when_they_part()
    {
        var friend = world.With(it =>
        {
            // The nearest village of a friend; the test needs at least one, or MinBy yields null
            // and the next line throws.
            var friend = it.State.Villages.Where(village => village.PlayerId != it.Human.Id && it.AreFriends(it.Human, it.Owner(village))).MinBy(village => it.Distance(village, it.FindVillage(home.Id)!))!;
            it.State.Artefacts[0].VillageId = friend.Id;
            it.FindVillage(home.Id)!.OnSlot(32)!.Level = 20;
            return friend;
        });
        Assert.Equal(200, visitor.AddRoute(home.Id, (friend.X, friend.Y), new { lumber = 0, clay = 10, iron = 0, crop = 0 }, world.Clock.Now.AddHours(1), repeatEvery: 2, deliveries: 3).Status);
        // One minute past the first departure: the first load is on its way, and the second
        // departure is still two hours off.
        world.Clock.Advance(3600 + 60);
        Assert.Single(Loads());
        Assert.Equal(200, visitor.Post("alliance/quit", new { password = world.Password }).Status);
        world.Clock.Advance(12 * 3600);
        Assert.Empty(Loads());
        // Each report with 10 clay adds 10, so a sum of 10 means exactly one delivery arrived; a
        // second run would make it 20. The route has been switched off as well.
        Assert.Equal((10, false), world.With(it => (it.Archive.Of(it.Human).Sum(report => report.Delivery?.Goods.Clay == 10 ? 10 : 0), it.FindVillage(home.Id)!.Routes[^1].IsEnabled)));
        // Switching the route on again is refused too, because the two are still not friends.
        Assert.Equal(400, visitor.Put($"trade-routes/{world.With(it => it.FindVillage(home.Id)!.Routes[^1].Id)}", new { enabled = true }).Status);

        // ToList runs the query inside With, so no unfinished query over the shipments escapes the
        // lambda.
        List<int> Loads() => world.With(it => it.FindVillage(home.Id)!.Shipments.Where(shipment => shipment.ToId == friend.Id).Select(static shipment => shipment.Id).ToList());
    }

    [Fact]
    public void Merchants_go_no_second_time_to_a_village_that_was_lost_meanwhile()
    {
        world.With(it =>
        {
            it.Human.GoldClub = true;
            // Sent before the handover, so the first of three runs is already under way when the
            // village changes hands. The amount of 7 clay makes its report easy to find.
            it.Market.Send(it.FindVillage(home.Id)!, it.FindVillage(second.Id)!, new(0, 7, 0, 0), runs: 3);
            var winner = it.State.Players.Last();
            it.HandOver(it.FindVillage(second.Id)!, winner, it.VillagesOf(winner).First());
        });
        world.Clock.Advance(86_400);
        // A day leaves time for further runs, yet one report is expected: the run that had set out
        // is delivered and the other two are dropped.
        Assert.Single(world.With(it => it.Archive.Of(it.Human).Where(static report => report.Delivery?.Goods.Clay == 7)));
    }

    /// <summary>
    /// xUnit calls this after each test. The visitor goes first because it talks to the world.
    /// </summary>
    public void Dispose()
    {
        visitor.Dispose();
        world.Dispose();
    }

    /// <summary>
    /// Reads lumber alone, and as a double because the stock can hold fractions.
    /// </summary>
    private double Stock(int village) => visitor.Ask($"ownVillage(id: {village}) {{ resources {{ lumberStock }} }}").GetProperty("resources").GetProperty("lumberStock").GetDouble();

    private JsonElement Merchants() => visitor.Ask($"ownVillage(id: {home.Id}) {{ marketplace {{ merchantsInfo {{ available }} }} }}").GetProperty("marketplace").GetProperty("merchantsInfo");
}
