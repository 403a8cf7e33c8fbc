/*
 * Drives the trade route windows of the client while a simulated world answers its requests. The
 * test framework builds a new object for each test case, so each gets its own client and world and
 * gives them up in Dispose. A test usually prepares the world through client.World.With, then acts
 * through taps, keys or the controllers, and lets the client run before it looks at controller
 * fields, screen texts or the world itself. Tests that need an existing route start from
 * OpenOneRoute, or from OpenRoutes, which builds on it and also selects the route.
 */
using DODezade.UIComponents.Windows.MarketplaceBuilding;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Economy;

public sealed class TradeRouteTests : IDisposable
{
    private readonly HeadlessClient client;

    public TradeRouteTests()
    {
        client = new();
    }

    public void Dispose() => client.Dispose();

    [Fact]
    public void The_first_arrival_follows_the_chosen_hour()
    {
        client.Open(DetailWindows.TradeRouteAddPopup);
        client.Program.TapText("Hollowfield");
        var add = (TradeRouteAddController)client.Windows.InstantiatedWindows[DetailWindows.TradeRouteAddPopup];
        // The target is known only once this step is reached, and targetVillage is read below
        // without a null check.
        client.RunUntil(() => add.currentStep == SendResourcesController.Step.ResourceSelection);
        add.selectedResources.Set(1, 100, updateAmountArray: true);
        // Departure and arrival hours are both tried, with repeats of 24, 6 and 1 hours, because
        // the first arrival depends on all three values.
        foreach (var (isDeparture, hours, every) in new[] { (true, 13, 24), (false, 13, 24), (true, 3, 6), (false, 12, 1) })
        {
            (add.tradeRouteInfo.timeIsStartTime, add.tradeRouteInfo.hours, add.tradeRouteInfo.repeatEvery) = (isDeparture, hours, every);
            client.Run(seconds: 0.1);
            // Read after a short run and before the route is created, so it is the window's own
            // forecast and not an answer about a finished route.
            var promised = add.tradeRouteInfo.firstArrivalTime;
            var village = OwnVillage.GetCurrent()!;
            // The same choices go straight to the server, past the window's own confirmation, so
            // the window stays usable for the next case. A departure hour is sent as Send, an
            // arrival hour as Deliver.
            client.Wait(StageServiceProvider.Get<IRestApiService>().TradeRoutesApi.TradeRoutesCreate(new(
                village.id, new(add.targetVillage!.x, add.targetVillage.y), new(100, 0, 0, 0),
                isDeparture ? RestAPI.Model.TradeRoutesCreateRequestBody.ModeEnum.Send : RestAPI.Model.TradeRoutesCreateRequestBody.ModeEnum.Deliver,
                hours, 0, RestAPI.Model.TradeRoutesCreateRequestBody.DeliveriesEnum.NUMBER_1, (RestAPI.Model.TradeRoutesCreateRequestBody.RepeatEveryEnum)every,
                enabled: true, RestAPI.Model.TradeRoutesCreateRequestBody.ActionEnum.Traderoute, useTradeShips: false)));
            var real = client.World.With(static world =>
            {
                var home = world.State.Villages[0];
                // The route just created is the last in the list. NextAt is when it leaves, so the
                // travel time is added to get an arrival that can be compared with the forecast.
                return home.Routes[^1].NextAt + world.TradeRoutes.Seconds(home, home.Routes[^1]);
            });
            // One second either way is allowed, as both clocks count in seconds and may tick
            // between the two readings.
            Assert.InRange(promised - real, -1, 1);
        }
    }

    /// <summary>The player has chosen another time zone than that of the world.</summary>
    [Theory]
    [InlineData(0, "Hour")]
    [InlineData(19_800, "Hour (server time)")]
    public void The_hour_says_whose_it_is(int ahead, string said)
    {
        // The offset is moved before the window opens. 19,800 seconds are five and a half hours;
        // with 0 nothing differs and the plain label is expected.
        BootstrapData.Get().serverTimeUtcOffsetSeconds += ahead;
        client.Open(DetailWindows.TradeRouteAddPopup);
        client.Program.TapText("Hollowfield");
        client.Run(seconds: 1);
        var add = (TradeRouteAddController)client.Windows.InstantiatedWindows[DetailWindows.TradeRouteAddPopup];
        add.selectedResources.Set(1, 100, updateAmountArray: true);
        add.SetCurrentStep(2);
        client.Run(seconds: 1);
        Assert.Contains(said, add.Node.Says());
    }

    [Fact]
    public void A_friend_who_has_just_got_an_artefact_can_be_supplied()
    {
        client.Run(seconds: 1);
        // Picks a village of another player in the same alliance that holds no artefact, and hands
        // it one directly in the world. The coordinates are returned because the target selection
        // is filled in by x and y.
        var (x, y) = client.World.With(static world =>
        {
            var friend = world.State.Villages.First(village => village.PlayerId != world.Human.Id && world.Owner(village).AllianceId == world.Human.AllianceId
                && world.State.Artefacts.TrueForAll(artefact => artefact.VillageId != village.Id));
            world.State.Artefacts[0].VillageId = friend.Id;
            return (friend.X, friend.Y);
        });
        var target = client.Open(DetailWindows.TradeRouteAddPopup).Node.GetInChildren<TradeRouteTargetSelection>().Single();
        (target.x, target.y) = (x, y);
        // The button is enabled only some time after the coordinates are set, so the checks wait
        // for it.
        client.RunUntil(() => target.enableConfirmButton);
        Assert.Null(target.villageFetchServerError);
        Assert.True(target.tradeRouteInfo!.targetValid);
    }

    /// <summary>Whoever closes his notebook sleeps through them.</summary>
    [Fact]
    public void The_next_departure_is_known_again_after_the_clock_has_jumped_over_one()
    {
        var tab = OpenOneRoute();
        // Lands a minute after the departure: if it is 3600 seconds away, the jump is 3660.
        var jump = tab.nextRoute!.departureAt - GameHelper.GetTimestamp() + 60;
        client.World.Clock.Advance(seconds: jump);
        // World and program keep separate clocks. Both must jump by the same amount, or the client
        // would compare the world's times with a different now.
        client.Program.ShiftClock(TimeSpan.FromSeconds(jump));
        client.Run(seconds: 15);
        // A missing nextRoute makes this comparison false, so the check also fails when no
        // departure is known.
        Assert.True(tab.nextRoute?.departureAt > GameHelper.GetTimestamp());
    }

    [Fact]
    public void Whoever_only_looks_for_another_target_keeps_the_one_there_is()
    {
        OpenRoutes().EditSelectedRoutes();
        client.Run(seconds: 1);
        client.Program.TapText("3×");
        // Opens the choice of a target, but none is picked before the routes are saved.
        client.Program.TapText("Another target");
        client.Run(seconds: 1);
        client.Program.TapText("Save routes");
        client.Run(seconds: 1);
        // Single also shows that saving changed the existing route and did not add a second one.
        var route = client.World.With(static world => Assert.Single(world.VillagesOf(world.Human).First().Routes));
        Assert.Equal((client.World.With(static world => world.VillagesOf(world.Human).ElementAt(1).Id), 3), (route.ToId, route.Deliveries));
    }

    [Fact]
    public void Routes_with_equal_goods_keep_them_when_they_are_changed_together()
    {
        var edit = (TradeRouteEditController)client.Open(DetailWindows.TradeRouteEditPopup);
        // The popup comes with two routes of equal goods here; without that start the last check
        // would prove nothing.
        Assert.Equal((2, true), (edit.tradeRoutes.Count, edit.allResourceAmountsSame));
        edit.tradeRoutes[1].resourceAmounts!.Add(1, 5, updateAmountArray: true);
        // Setup gets a new list holding the same route objects, so the 5 added to the second one
        // is still there when the amounts are compared again.
        edit.Setup([.. edit.tradeRoutes], edit.destination, static () => { });
        Assert.False(edit.allResourceAmountsSame);
    }

    [Fact]
    public void A_route_carries_what_its_merchants_can()
    {
        var goods = (TradeRouteEditResourcesController)client.Open(DetailWindows.TradeRouteEditResourcesPopup);
        client.Run(seconds: 1);
        var wood = goods.Node.GetInChildren<Input>().First().Field.Node;
        Focus.Set(wood);
        // The keys are typed one by one. The minus and the x must be dropped, which leaves 6005.
        foreach (var key in "-6005x")
            client.Program.Type($"{key}");
        client.Run(seconds: 0.2);
        Assert.Equal(6005, goods.resourceAmounts.wood);
        client.Program.TapText("Take these resources");
        // Still open, because 6005 is more than the merchants can carry.
        Assert.True(goods.IsRunning);

        Focus.Set(wood);
        // One digit fewer brings the amount from thousands down to hundreds, which is accepted and
        // closes the popup.
        client.Program.Press(Key.Backspace);
        client.Run(seconds: 0.5);
        client.Program.TapText("Take these resources");
        Assert.False(goods.IsRunning);
    }

    [Fact]
    public void What_was_chosen_stays_after_a_refusal()
    {
        OpenRoutes().EditSelectedRoutes();
        client.Run(seconds: 1);
        var edit = (TradeRouteEditController)client.Windows.InstantiatedWindows[DetailWindows.TradeRouteEditPopup];
        edit.SetRepeatAmount(3);
        edit.OpenResourcesPopup();
        var goods = (TradeRouteEditResourcesController)client.Windows.InstantiatedWindows[DetailWindows.TradeRouteEditResourcesPopup];
        // Empty amounts are what the update is refused for; the repeat of 3 set before must
        // outlive that refusal.
        goods.resourceAmounts.Set(new DODezade.Scripts.DataManagementHelpers.ResourceAmounts());
        goods.ConfirmResources();
        client.Wait(edit.ConfirmUpdate());
        client.Run(seconds: 0.5);
        client.Program.Find("Choose what to send.");
        Assert.Equal((true, 3), (edit.IsRunning, edit.desiredRepeats));
    }

    [Fact]
    public void Routes_that_could_not_be_paused_go_on()
    {
        var tab = OpenRoutes();
        // Only the next request to the trade routes fails, so the second attempt below gets
        // through to a changed answer.
        client.World.Faults.AnswerWith(400, times: 1, to: "trade-routes");
        client.Wait(tab.TogglePauseOnSelected());
        Assert.Equal((1, 0), (tab.activeRoutes.Count, tab.pausedRoutes.Count));

        // A server can also refuse single ones, in the words of its web pages.
        client.World.Faults.ChangeAnswers(static _ => """{"routes":[{"id":1,"error":"Salt &amp; Sons are closed."}]}""", times: 1, to: "trade-routes");
        client.Wait(tab.TogglePauseOnSelected());
        client.Run(seconds: 0.5);
        // The answer carries the ampersand as an HTML entity, and the player must see the plain
        // sign.
        client.Program.Find("Salt & Sons are closed.");
    }

    [Fact]
    public void A_page_without_routes_says_which_are_missing()
    {
        // Pausing the only route leaves the list of running ones empty, which brings up the text
        // looked for.
        client.Wait(OpenRoutes().TogglePauseOnSelected());
        client.Run(seconds: 1);
        client.Program.Find("No route is running");
    }

    [Fact]
    public void Whoever_deletes_the_last_route_is_back_where_all_targets_are()
    {
        var tab = OpenRoutes();
        client.Wait(tab.ActuallyDeleteSelected());
        client.Run(seconds: 1);
        Assert.Equal((MarketTradeRoutesController.SubTab.Overview, 0), (tab.currentSubTab, tab.marketplace!.tradeRoutes!.Count));
    }

    [Fact]
    public void No_day_has_more_than_24_hours()
    {
        var add = (TradeRouteAddController)client.Open(DetailWindows.TradeRouteAddPopup);
        (add.tradeRouteInfo.hours, add.tradeRouteInfo.minutes) = (25, -5);
        // Values outside the range are drawn to the nearest end: 25 hours become 23 and -5 minutes
        // become 0.
        Assert.Equal((23, 0), (add.tradeRouteInfo.hours, add.tradeRouteInfo.minutes));
    }

    /// <summary>There is one, and it is ticked.</summary>
    private MarketTradeRoutesController OpenRoutes()
    {
        var tab = OpenOneRoute();
        tab.SelectRouteSet(tab.marketplace!.tradeRoutes![0]);
        // This toggles, so it ticks the route only as long as nothing was ticked before; a second
        // call would undo it.
        tab.ToggleAllRouteSelection();
        return tab;
    }

    private MarketTradeRoutesController OpenOneRoute()
    {
        // The route must exist before the marketplace opens, so that the window finds it on
        // loading. Clearing first makes it the only one: 100 of the first resource, daily, from
        // the first village to the second.
        client.World.With(static world =>
        {
            var own = world.VillagesOf(world.Human).ToList();
            own[0].Routes.Clear();
            world.TradeRoutes.Add(own[0], new() { ToId = own[1].Id, Goods = new(100, 0, 0, 0), EveryHours = 24, IsEnabled = true });
        });
        var tab = (MarketTradeRoutesController)client.Open(DetailWindows.Marketplace).SetWindowTab(3)!;
        client.Run(seconds: 1);
        return tab;
    }
}
