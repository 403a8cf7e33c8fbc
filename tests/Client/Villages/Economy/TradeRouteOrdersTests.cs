/*
 * Tests the orders given to ticked trade routes in the marketplace, from the tap on a button to
 * the routes that the world then holds. Each test starts with three routes from the first village
 * to the second, told apart by their wood: 1, 2 and 3. TickTwo opens the page and ticks the first
 * and the last, so the middle route shows whether an order touched more than it should. Results
 * are read through Home, straight from the world and not from the screen.
 */
using Velmora.LocalWorld.Data;
using Village = Velmora.LocalWorld.Simulation.Village;

namespace Velmora.Tests.Client.Economy;

/// <summary>Three routes lead to one village. The player ticks the first and the last of them, and gives an order.</summary>
public sealed class TradeRouteOrdersTests : IDisposable
{
    private readonly HeadlessClient client = new(static world =>
    {
        var villages = world.VillagesOf(world.Human).ToList();
        villages[0].Routes.Clear();
        // Departures lie in the next three hours of the day, so none is due while a test runs.
        // With the world at hour 23, the sums 24, 25 and 26 give hours 0, 1 and 2.
        for (var number = 1; number <= 3; number++)
            world.TradeRoutes.Add(villages[0], new() { ToId = villages[1].Id, Goods = new(number, 0, 0, 0), EveryHours = 24, Hour = ((int)(world.Now / 3600) + number) % 24, IsEnabled = true });
    });

    public void Dispose() => client.Dispose();

    [Theory]
    [InlineData(true, "market_tradeRoutes_pause", "1 paused, 2, 3 paused")]
    [InlineData(false, "tradeRoute_resume", "1, 2 paused, 3")]
    [InlineData(true, "market_tradeRoutes_delete", "2")]
    public void They_are_paused_resumed_and_deleted(bool areRunning, string button, string after)
    {
        // All three get the same state first, so they stand together on one page and the page
        // title counts 3.
        client.World.With(_ => Home.Routes.ForEach(route => route.IsEnabled = areRunning));
        TickTwo(areRunning ? "Running 3" : "Paused 3");
        client.Tap(button);
        // Only deleting asks for confirmation; the other two orders take effect with the tap.
        if (button == "market_tradeRoutes_delete")
            client.Agree();
        // Writes each route as its wood, with "paused" if it is disabled. Pausing 1 and 3 of three
        // running routes gives "1 paused, 2, 3 paused".
        Assert.Equal(after, string.Join(", ", Home.Routes.Select(static route => route.IsEnabled ? $"{route.Goods.Wood}" : $"{route.Goods.Wood} paused")));
    }

    /// <summary>Its merchants come back tomorrow, and so it isn't quite the same any more.</summary>
    [Fact]
    public void A_ticked_route_stays_ticked_when_its_merchants_leave()
    {
        // The first route leaves in 15 seconds, while the question about deleting is open.
        client.World.With(static world => world.VillagesOf(world.Human).First().Routes[0].NextAt = world.Now + 15);
        TickTwo("Running 3");
        client.Tap("market_tradeRoutes_delete");
        // NextAt starts only 15 seconds ahead, so more than 60 can mean nothing but that the
        // merchants have left and the next run is set. The 4 seconds after it let the client learn
        // of the changed route before the player agrees.
        client.RunUntil(() => client.World.With(static world => world.VillagesOf(world.Human).First().Routes[0].NextAt > world.Now + 60));
        client.Run(seconds: 4);
        client.Agree();
        Assert.Equal(2, Assert.Single(Home.Routes).Goods.Wood);
    }

    [Fact]
    public void A_refused_pause_is_tried_again_with_one_tap()
    {
        TickTwo("Running 3");
        // The first tap is refused, so no route may be paused. The second tap comes without
        // ticking again and succeeds only if the refusal left both ticks in place.
        client.World.Faults.AnswerWith(409, to: "trade");
        client.Tap("market_tradeRoutes_pause");
        Assert.DoesNotContain(Home.Routes, static route => !route.IsEnabled);
        client.Tap("market_tradeRoutes_pause");
        Assert.Equal([false, true, false], Home.Routes.Select(static route => route.IsEnabled));
    }

    [Fact]
    public void Target_goods_runs_and_rest_are_changed_at_once()
    {
        var other = client.World.With(static world => world.VillagesOf(world.Human).Last());
        TickTwo("Running 3");
        client.Tap("market_tradeRoutes_edit");
        client.Tap("tradeRoute_changeTarget");
        client.Tap("targetSelection_ownVillages");
        client.Tap(other.Name);
        client.Tap("market_tradeRoutes_editResourcesButton");
        // Writes 100, 200, 300 and 400 into the four fields, so a mix-up of two kinds of goods
        // would show.
        for (var type = 0; type < 4; type++)
            client.Write(type, $"{type + 1}00");
        client.Tap("market_tradeRoutes_setResourcesButton");
        client.Tap("3×");
        client.Tick("Pause");
        client.Tap("market_tradeRoutes_update");
        var changed = (other.Id, new Goods(100, 200, 300, 400), 3, false);
        // The middle route as it was set up, with one delivery. The check below makes sure the new
        // target differs from the old, which needs a third village.
        var kept = (Home.Routes[1].ToId, new Goods(2, 0, 0, 0), 1, true);
        Assert.NotEqual(other.Id, kept.ToId);
        Assert.Equal([changed, kept, changed], Home.Routes.Select(static route => (route.ToId, route.Goods, route.Deliveries, route.IsEnabled)));
    }

    /// <summary>Also when nothing was changed in them.</summary>
    [Fact]
    public void Routes_that_were_edited_are_not_ticked_for_the_next_order()
    {
        TickTwo("Running 3");
        client.Tap("market_tradeRoutes_edit");
        client.Tap("market_tradeRoutes_update");
        // Only the middle row is ticked by hand. If the edit had left its ticks, the pause would
        // hit all three routes.
        client.Tap(client.Shown<Screens.Kit.ListRow>().ElementAt(1));
        client.Tap("market_tradeRoutes_pause");
        Assert.Equal([true, false, true], Home.Routes.Select(static route => route.IsEnabled));
    }

    [Fact]
    public void Routes_that_were_ticked_before_another_page_are_not_ticked_any_more()
    {
        TickTwo("Running 3");
        // Turning to the offers and back has to drop the ticks, so the pause afterwards reaches
        // the middle route alone.
        client.Program.TapText("Offers");
        client.Run(seconds: 1);
        client.Program.TapText("Routes");
        client.Run(seconds: 1);
        client.Tap(client.Shown<Screens.Kit.ListRow>().ElementAt(1));
        client.Tap("market_tradeRoutes_pause");
        Assert.Equal([true, false, true], Home.Routes.Select(static route => route.IsEnabled));
    }

    [Fact]
    public void Goods_that_the_village_lacks_are_marked_until_they_are_there()
    {
        client.World.With(world =>
        {
            // Against a stock of 700 the route lacks 10 of the first kind and 3300 of the third,
            // while 690 and 0 are covered: false, true, false, true. Two minutes of production
            // make up the 10 but not the 3300.
            world.Settle(Home);
            (Home.Stock, Home.Routes[1].Goods) = ([700, 700, 700, 700], new(710, 690, 4000, 0));
        });
        // Brings the new stock to the client, which compares it with the goods of the route.
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        TickTwo("Running 3");
        Assert.Equal([false, true, false, true], AreThere());
        client.Run(seconds: 120);
        Assert.Equal([true, true, false, true], AreThere());

        IEnumerable<bool> AreThere() => client.Shown<Screens.Kit.ListRow>().ElementAt(1).Node.GetInChildren<Screens.Kit.Amount>().Select(static amount => amount.Enough);
    }

    private Village Home => client.World.With(static world => world.VillagesOf(world.Human).First());

    /// <summary>
    /// The page is named by state and count, such as "Running 3", so the tap also needs that many
    /// routes in that state.
    /// </summary>
    private void TickTwo(string page)
    {
        client.Open(DetailWindows.Marketplace).SetWindowTab(3);
        client.Run(seconds: 1);
        client.Tap($"To {client.World.With(static world => world.VillagesOf(world.Human).ElementAt(1).Name)}");
        client.Tap(page);
        // Ticks only if exactly three rows are shown. With any other number nothing is ticked, and
        // the test fails at its later steps. The rows are copied to a list first, so that tapping
        // can't disturb the loop.
        foreach (var row in client.Shown<Screens.Kit.ListRow>().ToList() is [var first, _, var last] ? [first, last] : Array.Empty<Screens.Kit.ListRow>())
            client.Tap(row);
    }
}
