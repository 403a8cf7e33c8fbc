/*
 * Gives orders to merchants through the windows of the marketplace and checks what the simulated
 * world has made of them: offers, shipments and trade routes. The starting world has no offers
 * anywhere, and the player's first village, Home, has full stores and no shipments or routes, so
 * Single finds just what a test has made. Where goods are sent, ChooseGoods picks the player's
 * last village, whose id is Target, and fills in 100, 200, 300 and 400. State changed inside
 * World.With is fetched by the client through Wait where an open or later window depends on it.
 */
using DODezade.UIComponents.Windows.MarketplaceBuilding;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;
using Velmora.Screens.Kit;
using Village = Velmora.LocalWorld.Simulation.Village;

namespace Velmora.Tests.Client.Economy;

/// <summary>Each order to merchants, as the player gives it with a finger, and what they then do.</summary>
public sealed class MarketOrdersTests : IDisposable
{
    /// <summary>
    /// Offers are cleared in all villages, not just at home, because those of others would show up
    /// among the ones to accept.
    /// </summary>
    private readonly HeadlessClient client = new(static world =>
    {
        world.State.Villages.ForEach(static village => village.Offers.Clear());
        Home(world).Shipments.Clear();
        Home(world).Routes.Clear();
        Home(world).Stock = [5000, 5000, 5000, 5000];
    });

    public void Dispose() => client.Dispose();

    [Fact]
    public void An_offer_says_all_that_was_chosen()
    {
        client.Open(DetailWindows.CreateMarketOfferPopup);
        // The goods stand in two rows of four. Index 2 is the third that is given, and 7 - 4 = 3
        // the fourth that is wanted.
        client.Tap(client.Shown<Segment>().ElementAt(2));
        client.Tap(client.Shown<Segment>().ElementAt(7));
        client.Write(0, "1000");
        client.Program.Press(Key.Tab);
        client.Program.Type("900");
        client.Program.TapText("Own alliance");
        client.Program.TapText("Limit the travel time");
        // Typed in hours but kept in seconds, hence 7 * 3600 below. The field is there only
        // because the limit was switched on just before.
        client.Write(2, "7");
        client.Tap("market_makeOffer");
        var offer = client.World.With(static world => Assert.Single(Home(world).Offers));
        Assert.Equal((2, 1000, 3, 900, true, 7 * 3600), (offer.Offered, offer.OfferedAmount, offer.Wanted, offer.WantedAmount, offer.AlliesOnly, offer.MaxSeconds));
    }

    [Fact]
    public void An_offer_is_withdrawn()
    {
        client.World.With(static world =>
        {
            foreach (var amount in new[] { 100, 200, 300 })
                world.Offers.Create(Home(world), new() { Offered = 0, OfferedAmount = amount, Wanted = 1, WantedAmount = amount });
        });
        client.Open(DetailWindows.MyOffersPopup);
        // Counted from 0, so it is the offer of 200 that goes. The two around it show that the
        // right one was hit.
        client.Tap("market_withdraw", which: 1);
        Assert.Equal([100, 300], client.World.With(static world => Home(world).Offers.ConvertAll(static offer => offer.OfferedAmount)));
    }

    [Fact]
    public void Own_offers_close_where_there_is_no_market()
    {
        // Type 0 takes the marketplace away. Closing the window here counts as one reported error,
        // unlike in the next test, where the village itself is gone.
        client.World.With(static world => world.VillagesOf(world.Human).First().Buildings.Find(static building => building.Type == Velmora.Rules.BuildingTypes.Marketplace)!.Type = 0);
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        client.Open(DetailWindows.MyOffersPopup);
        client.Run(seconds: 2);
        Assert.Empty(client.Windows.OpenWindows);
        Assert.Single(client.Program.Errors);
    }

    [Fact]
    public void Own_offers_go_with_their_village_and_nothing_is_wrong_with_that()
    {
        client.Open(DetailWindows.MyOffersPopup);
        client.World.With(static world =>
        {
            // The new owner is the last player who has a village at all, since one of his is
            // needed for the handing over.
            var (lost, enemy) = (Home(world), world.State.Players.Last(player => world.VillagesOf(player).Any()));
            // The markets are taken from all the player's villages, so the one the client moves on
            // to has none either and the window has no reason to stay.
            foreach (var market in world.VillagesOf(world.Human).SelectMany(static village => village.Buildings).Where(static building => building.Type == Velmora.Rules.BuildingTypes.Marketplace))
                (market.Type, market.Level) = (0, 0);
            world.HandOver(lost, enemy, world.VillagesOf(enemy).First());
        });
        // Only with the new list of villages does the client learn that the one it was showing is
        // lost.
        client.Wait(OwnVillage.PromiseCollectionGetFromOwnPlayerVillages());
        client.RunUntil(() => client.Windows.OpenWindows.Count == 0, atMost: 40);
        client.Run(seconds: 0.5);
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>The nearest stands first.</summary>
    [Fact]
    public void An_offer_is_accepted()
    {
        client.World.With(static world =>
        {
            // Takes the villages of others that have a merchant free, nearest to home first, and
            // gives the first three 100, 200 and 300 wood to offer for half as much clay. The
            // amount thus tells the place in the list.
            foreach (var (seller, amount) in world.State.Villages.Where(village => village.PlayerId != world.Human.Id && world.Market.Merchants(village).Free > 0)
                .OrderBy(village => world.Market.Seconds(village, Home(world))).Take(3).Zip([100, 200, 300]))
                seller.Offers.Add(new() { Id = world.NextId(), Offered = 0, OfferedAmount = amount, Wanted = 1, WantedAmount = amount / 2, Merchants = 1 });
        });
        client.Open(DetailWindows.Marketplace).SetWindowTab(2);
        client.Run(seconds: 1);
        // What comes, and what it costs: 200 wood for 100 clay is read in two ways.
        Assert.Equal([("wood", "+#"), ("clay", "−#")], client.Shown<Amount>().Where(static amount => amount.Pattern != "#").Skip(2).Take(2).Select(static amount => (amount.Type, amount.Pattern)));
        // The second nearest offers 200 wood for 100 clay. What then leaves home is the price, so
        // the shipment carries 100 clay and no wood.
        client.Tap("market_accept", which: 1);
        Assert.Equal(new Goods(0, 100, 0, 0), client.World.With(static world => Assert.Single(Home(world).Shipments).Goods));
    }

    [Fact]
    public void Merchants_carry_what_was_chosen_as_often_as_it_was_chosen()
    {
        client.Open(DetailWindows.SendResourcesPopup);
        ChooseGoods();
        client.Tap("3×");
        client.Tap("market_sendNow");
        var shipment = client.World.With(static world => Assert.Single(Home(world).Shipments));
        Assert.Equal((Target, new Goods(100, 200, 300, 400), 3), (shipment.ToId, shipment.Goods, shipment.Runs));

        client.Open(DetailWindows.Marketplace).SetWindowTab(1);
        client.Run(seconds: 1);
        // One shipment is listed although it runs three times. After the run on the road two are
        // left, which the page has to say in words.
        client.Program.TapText("Outgoing · 1");
        client.Run(seconds: 0.5);
        client.Program.Find("Then twice more");
    }

    [Fact]
    public void What_another_village_has_no_room_for_is_told_when_it_is_chosen_last()
    {
        client.World.With(static world =>
        {
            var villages = world.VillagesOf(world.Human).ToList();
            // The first choice has empty stores, so the 900 wood fit there. The last village has
            // room for only 100.
            villages[1].Stock = [0, 0, 0, 0];
            villages[^1].Stock[0] = villages[^1].StorageCapacity - 100;
        });
        client.Wait(OwnVillage.PromiseCollectionGetFromOwnPlayerVillages());
        client.Open(DetailWindows.SendResourcesPopup);
        client.Tap("Hollowfield");
        client.Write(0, "900");
        // Goes back to the first step, so that the village is changed after the amounts were
        // entered.
        client.Tap(client.Shown<Step>().First());
        client.Tap(client.World.With(static world => world.VillagesOf(world.Human).Last().Name));
        client.Tap("market_sendResources_confirmResources");
        // 900 - 100 = 800 find no room. Up to 20 more are allowed, since the stores over there
        // fill further while the test runs.
        Assert.InRange(((SendResourcesController)client.Windows.OpenWindows[^1]).tooMuch, 800, 820);
        Assert.Contains(client.Shown<Label>(), static label => label.Text.Contains("have no room for", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(DetailWindows.SendResourcesPopup)]
    [InlineData(DetailWindows.TradeRouteAddPopup)]
    public void Who_got_the_last_goods_is_forgotten_when_others_are_sent(DetailWindows window)
    {
        client.Open(window);
        client.Tap("Hollowfield");
        client.Windows.HideAll();
        client.Open(window);
        // The name is still there once, to be picked again. A choice carried over from before
        // would name the village elsewhere as well.
        Assert.Single(client.Shown<Label>(), static label => label.Text == "Hollowfield");
    }

    /// <summary>From one, over that to which they were to go, to the third.</summary>
    [Theory]
    [InlineData(DetailWindows.SendResourcesPopup)]
    [InlineData(DetailWindows.TradeRouteAddPopup)]
    public void Whether_merchants_can_go_somewhere_is_looked_at_again_in_another_village(DetailWindows window)
    {
        var villages = client.World.With(static world => world.VillagesOf(world.Human).ToList());
        var target = client.Open(window).Node.GetInChildren<SendResourcesTargetSelectionController>().Single();
        // The target is given by coordinates and stays the second village throughout, while the
        // player's own village changes below it.
        client.Write(0, $"{villages[1].X}");
        client.Write(1, $"{villages[1].Y}");
        foreach (var home in (int[])[0, 1, 2])
        {
            // The window stays open during the change, so it has to look at the target again
            // without being asked.
            client.Wait(StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(villages[home].Id));
            client.Run(seconds: 1);
            // Only from the second village itself, index 1, is there no way to go: the button is
            // missing and the reason stands there instead.
            Assert.Equal(home != 1, client.Shown<Button>().Any(static button => button.Text == "Send to Hollowfield"));
            Assert.Equal(home == 1, client.Shown<Label>().Any(static label => label.Text == "Your merchants are already there."));
            // The distance must be measured from the new village, or travel times would still
            // count from the old one.
            Assert.Equal(DODezade.Utilities.MapIdUtility.GetDistance((villages[home].X, villages[home].Y), (villages[1].X, villages[1].Y), BootstrapData.Get()), target.distance);
        }
    }

    [Fact]
    public void Merchants_on_the_road_can_not_leave()
    {
        // One shipment takes all free merchants for an hour, so the goods can still be chosen but
        // not sent.
        client.World.With(static world => Home(world).Shipments.Add(new()
        {
            Id = world.NextId(),
            ToId = world.VillagesOf(world.Human).Last().Id,
            Merchants = world.Market.Merchants(Home(world)).Free,
            ArrivesAt = world.Now + 3600,
            Seconds = 3600,
        }));
        client.Open(DetailWindows.SendResourcesPopup);
        ChooseGoods();
        // The button that sends is the last one on the page.
        Assert.False(client.Shown<Button>().Last().Interactable);
    }

    [Fact]
    public void A_trade_route_has_all_that_was_chosen()
    {
        client.Open(DetailWindows.TradeRouteAddPopup);
        ChooseGoods();
        // The time that follows is when the goods arrive and not when they leave, which the route
        // keeps as IsArrival.
        client.Tap("tradeRoute_arrival");
        client.Write(0, "13");
        client.Write(1, "45");
        client.Tap(client.Shown<Dropdown>().Single());
        // From 24 hours over 12 and 8 to 6.
        for (var i = 0; i < 3; i++)
            client.Program.Press(Key.Up);
        client.Program.Press(Key.Enter);
        // Chosen after the interval; the route has to keep both apart, 6 as EveryHours and 2 as
        // Deliveries.
        client.Tap("2×");
        client.Tap("tradeRoute_create");
        var route = client.World.With(static world => Assert.Single(Home(world).Routes));
        Assert.Equal((Target, new Goods(100, 200, 300, 400), true, 13, 45, 6, 2), (route.ToId, route.Goods, route.IsArrival, route.Hour, route.Minute, route.EveryHours, route.Deliveries));
    }

    /// <summary>
    /// The same village that ChooseGoods taps by name, so the two have to be changed together.
    /// </summary>
    private int Target => client.World.With(static world => world.VillagesOf(world.Human).Last().Id);

    /// <summary>
    /// The first of the player's villages, which the tests take to be the one the client starts in.
    /// </summary>
    private static Village Home(GameWorld world) => world.VillagesOf(world.Human).First();

    /// <summary>For the last of the player's villages.</summary>
    private void ChooseGoods()
    {
        // Needs a window open at the choice of the village. It ends with the goods confirmed, so
        // the caller can go on to the number of runs or the time.
        client.Program.TapText(client.World.With(static world => world.VillagesOf(world.Human).Last().Name));
        client.Run(seconds: 1);
        client.Write(0, "100");
        foreach (var amount in (string[])["200", "300", "400"])
        {
            // Tab leads from one good to the next, so the amounts have to come in the order of the
            // fields.
            client.Program.Press(Key.Tab);
            client.Program.Type(amount);
        }

        client.Run(seconds: 0.5);
        client.Tap("market_sendResources_confirmResources");
    }
}
