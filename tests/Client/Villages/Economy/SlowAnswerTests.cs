/*
 * Runs a headless client against a simulated world whose answers can be held back with
 * AnswerAfter, and checks what the interface shows when the player or the village has moved on
 * before an answer arrives. The usual path is to open a window, set the delay, start an order
 * without waiting for it, then hide, reopen or switch something, and only then wait for the
 * promise. The order of those steps is the substance of a test: a delay set too early slows the
 * opening, one set too late leaves nothing under way. The world is read and changed directly
 * through client.World.With, past the client, which therefore may have to fetch a village again.
 * LastVillage and GoTo serve the tests in which the player changes village.
 */
using DODezade.MainUI.SwipeableMenus;
using DODezade.Scripts.UIComponents.Windows.PlayerTasks;
using DODezade.UIComponents.Popups.ConstructImmediately;
using DODezade.UIComponents.Popups.ExchangeResources;
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.GoldShop;
using DODezade.UIComponents.Windows.MarketplaceBuilding;
using DODezade.UIComponents.Windows.VillageOverview;
using Plugins.Modules.Ads.Code;
using Velmora.Game.Session;
using Velmora.LocalWorld.Simulation;
using Velmora.Screens.Kit;
using Velmora.Screens.Main;
using Velmora.Screens.Shell;
using Velmora.Screens.Texts;
using Velmora.Screens.Windows;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace Velmora.Tests.Client.Economy;

/// <summary>While an answer is on its way the player goes on, or changes the village on another device.</summary>
public sealed class SlowAnswerTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so no test inherits the world,
    /// the windows or the delay of another.
    /// </summary>
    private readonly HeadlessClient client = new();

    public void Dispose()
    {
        // OwnWorlds is static and would keep what the gold shop test registers with Know beyond
        // this instance, so it is cleared after each test.
        OwnWorlds.Forget();
        client.Dispose();
    }

    [Fact]
    public void Gold_finishes_only_what_the_offer_names()
    {
        var offer = (ConstructImmediatelyController)client.Open(DetailWindows.ConstructImmediatelyPopup);
        // The offer was made for the village that was current when it opened, so the change of
        // village has to close it.
        GoTo(LastVillage);
        Assert.False(offer.IsRunning);
    }

    [Fact]
    public void What_was_paid_before_closes_no_later_offer()
    {
        client.World.With(static world => world.Human.Gold = 100);
        var offer = (ConstructImmediatelyController)client.Open(DetailWindows.ConstructImmediatelyPopup);
        client.World.AnswerAfter(seconds: 3);
        // Done starts the order without waiting for it. The popup is hidden while the answer is
        // still to come, which is 3 seconds away.
        offer.CompleteImmediately().Done();
        offer.Hide();
        // The world has the order before anything changes there.
        client.Run(seconds: 0.1);
        // What is asked from here on is answered at once, so the second offer can open while the
        // answer about the first is meant to be still under way.
        client.World.AnswerAfter(seconds: 0);
        client.World.With(static world =>
        {
            var field = world.FindVillage(world.Human.CurrentVillageId)!.Buildings.Find(static building => building.Slot == 3)!;
            // Gives the second offer something to finish. The order lasts 3600 seconds, so it
            // can't run out by itself within the 4 seconds below. A building must stand on slot 3,
            // or the lookup yields null and the test breaks here.
            world.FindVillage(world.Human.CurrentVillageId)!.Orders.Add(new() { Id = world.NextId(), Slot = 3, Type = field.Type, Level = field.Level + 1, StartsAt = world.Now, EndsAt = world.Now + 3600 });
        });
        client.Open(DetailWindows.ConstructImmediatelyPopup);
        // The variable still holds the first popup, so this also relies on a hidden window being
        // used again when it is reopened. The same check after 4 seconds lies beyond the 3 seconds
        // of the first answer and is the one that matters.
        Assert.True(offer.IsRunning);
        client.Run(seconds: 4);
        Assert.True(offer.IsRunning);
    }

    [Fact]
    public void What_another_device_has_finished_is_not_offered()
    {
        // The list has to be open before the orders vanish from the world. The client isn't told
        // of the change, so it still shows the button that is tapped next.
        var queue = client.Open(DetailWindows.ConstructionQueuePopup);
        client.World.With(static world =>
        {
            var home = world.FindVillage(world.Human.CurrentVillageId)!;
            (home.Orders, home.Studies) = ([], []);
        });
        client.Tap("finishNow_title");
        Assert.DoesNotContain(client.Windows.OpenWindows, static window => window is ConstructImmediatelyController);
        client.Program.Find("All of it is finished already");
        Assert.False(queue.IsRunning);
    }

    /// <summary>
    /// The three lists share the button text finishNow_title, so one course of steps fits them all.
    /// </summary>
    [Theory]
    [InlineData(DetailWindows.ResearchListPopup)]
    [InlineData(DetailWindows.SmithyUpgradeListPopup)]
    [InlineData(DetailWindows.ConstructionQueuePopup)]
    public void Whoever_has_closed_the_list_of_orders_is_not_asked_for_gold(DetailWindows id)
    {
        var list = client.Open(id);
        // Lets the list fill at normal speed. With the delay set before this, the button might not
        // be there to tap.
        client.Run(seconds: 1);
        client.World.AnswerAfter(seconds: 2);
        client.Tap("finishNow_title");
        client.Windows.HideAll();
        // The answer takes 2 seconds, so 5 leave time for it to arrive and for a popup to open
        // wrongly, which the last check would catch.
        client.Run(seconds: 5);
        Assert.False(list.IsRunning);
        Assert.Empty(client.Windows.OpenWindows);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_has_ordered_a_higher_level_can_go_on_in_that_building(bool closesIt)
    {
        // An empty queue and 20,000 of each resource make the upgrade possible, and they let the
        // end of the test count exactly one order.
        client.World.With(static world =>
        {
            var home = world.VillagesOf(world.Human).First();
            home.Orders.Clear();
            home.Stock = [20_000, 20_000, 20_000, 20_000];
        });
        // The world was changed behind the client's back. Fetching the village brings the new
        // stock and queue to the client before the window is built from them.
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        var window = client.Open(DetailWindows.Barracks);
        window.SetWindowTab(0);
        client.Run(seconds: 1);
        client.World.AnswerAfter(seconds: 1);
        client.Program.TapText("Upgrade");
        // Two ways of going on while the order is under way: closing the building and opening it
        // again, or merely turning to another tab. Neither may be undone by the answer.
        if (closesIt)
        {
            client.Program.Press(Key.Escape);
            client.Run(seconds: 0.1);
            client.Open(DetailWindows.Barracks);
        }
        else
        {
            window.SetWindowTab(1);
        }

        client.Run(seconds: 5);
        // The order must have reached the world, or the open window would prove nothing. In the
        // closing case the second check looks at the instance from before Escape, so it needs the
        // window to be reused.
        Assert.Single(client.World.With(static world => world.VillagesOf(world.Human).First().Orders));
        Assert.True(window.IsRunning);
    }

    [Fact]
    public void Whoever_has_opened_a_window_meanwhile_is_not_asked_for_gold_over_it()
    {
        client.Wait(BuildingWindowSamples.WithOrders(static () => { }));
        client.World.AnswerAfter(seconds: 2);
        // Called on the controller instead of tapped, because the test needs the promise to wait
        // for. The messages open within its 2 seconds.
        var asked = ViewModel.GetInstanceOf<BuildingQueueController>()!.FinishNow();
        var opened = client.Opener.ShowWindow(DetailWindows.Messages)!;
        client.Wait(asked);
        // Assert.Single returns the only element, so this line checks both that one window is open
        // and that it is the messages.
        Assert.Same(opened, Assert.Single(client.Windows.OpenWindows));
    }

    [Fact]
    public void A_place_that_was_tapped_in_a_text_is_not_shown_to_whoever_has_gone_on()
    {
        client.Opener.ShowWindow(DetailWindows.Messages);
        client.Run(seconds: 1);
        client.World.AnswerAfter(seconds: 1);
        // The place is looked up while the messages are open, and these are closed at once. Its
        // answer after 1 second falls well within the 4 seconds that follow.
        MapPlace.Open(cellId: 300);
        client.Windows.HideAll();
        client.Run(seconds: 4);
        Assert.Empty(client.Windows.OpenWindows);
    }

    [Fact]
    public void A_market_offers_the_goods_of_its_own_village()
    {
        var popup = (CreateOfferController)client.Open(DetailWindows.CreateMarketOfferPopup);
        // Only the last village gets this stock, so a popup that follows the player there has to
        // take its maximum from these 120.
        client.World.With(static world => world.VillagesOf(world.Human).Last().Stock = [120, 0, 0, 0]);
        GoTo(LastVillage);
        // The village may go on producing while GoTo runs, so the maximum is checked as a range
        // from 120 upwards and not as one number.
        Assert.InRange(popup.offeringResourceMax, 120, 200);
    }

    [Fact]
    public void The_answer_about_one_offer_leaves_the_next_one_open()
    {
        var popup = (CreateOfferController)client.Open(DetailWindows.CreateMarketOfferPopup);
        popup.offeringResourceAmount = 100;
        client.World.AnswerAfter(seconds: 1);
        var created = popup.CreateOffer();
        popup.Hide();
        client.Opener.ShowPopup(DetailWindows.CreateMarketOfferPopup);
        // A different amount tells the second offer from the first. If the late answer hid the
        // popup or reset its fields, the pair compared below would no longer be true and 50.
        popup.offeringResourceAmount = 50;
        client.Wait(created);
        Assert.Equal((true, 50), (popup.IsRunning, popup.offeringResourceAmount));
    }

    [Fact]
    public void The_village_that_was_tapped_shows_that_the_merchants_ask_the_way()
    {
        var popup = (SendResourcesController)client.Open(DetailWindows.SendResourcesPopup);
        client.World.AnswerAfter(seconds: 1);
        client.Program.TapText("Hollowfield");
        // Half of the 1 second that the answer takes: late enough for the spinner to have started,
        // too early for it to have stopped. The 2 seconds after it cover the rest.
        client.Run(seconds: 0.5);
        Assert.Single(popup.Node.GetInChildren<Spinner>(), static spinner => spinner.IsRunning);
        client.Run(seconds: 2);
        Assert.Equal(SendResourcesController.Step.ResourceSelection, popup.currentStep);
    }

    [Theory]
    [InlineData(DetailWindows.SendResourcesPopup)]
    [InlineData(DetailWindows.TradeRouteAddPopup)]
    public void The_answer_about_one_load_leaves_the_player_where_he_has_gone(DetailWindows id)
    {
        // The cast holds for both ids, since TradeRouteAddController derives from
        // SendResourcesController. That is also why Send has to tell them apart.
        var popup = (SendResourcesController)client.Open(id);
        client.Program.TapText("Hollowfield");
        // Reaching the step isn't enough. A load can be added only once the merchants are known,
        // so the wait asks for both.
        client.RunUntil(() => popup is { currentStep: SendResourcesController.Step.ResourceSelection, merchantsInfo: not null });
        popup.AddOneCapacityToResource(1);
        client.World.AnswerAfter(seconds: 1);
        var sent = Send();
        popup.Hide();
        client.Opener.ShowPopup(id);
        client.Wait(sent);
        Assert.True(popup.IsRunning);

        // The second half repeats the order, but now the player leaves for the map. The delay is
        // lifted so that the target is chosen quickly, and set again just before sending.
        client.World.AnswerAfter(seconds: 0);
        client.Program.TapText("Hollowfield");
        client.RunUntil(() => popup is { currentStep: SendResourcesController.Step.ResourceSelection, merchantsInfo: not null });
        popup.AddOneCapacityToResource(1);
        client.World.AnswerAfter(seconds: 1);
        sent = Send();
        popup.Hide();
        StageServiceProvider.Get<ISharedUIService>().MainUIStateController!.SwitchToMapView();
        client.Wait(sent);
        client.Run(seconds: 1);
        // An answer that led the player back to the village or its building would change the scene
        // away from the map.
        Assert.Equal(SceneStatus.MapView, StageServiceProvider.Get<ISceneService>().CurrentSceneStatus);

        // Picks the confirmation that belongs to the popup: creating a route for the trade route
        // popup, sending the goods for the other.
        Promise Send() => popup is TradeRouteAddController route ? route.ConfirmCreate() : popup.ConfirmSend();
    }

    [Fact]
    public void A_video_is_offered_only_for_the_building_that_the_player_looks_at()
    {
        // The pretended adverts are put in place before Init, so that the module starts with them.
        PretendedAdverts.Install(new WorldSettings().AdvertSalt);
        AdsModuleService.Instance!.Init();
        var village = OwnVillage.GetCurrent()!;
        var window = BuildingDetailWindowController.Show(village.GetBuilding(TypeId.Warehouse)!)!;
        client.Run(seconds: 1);
        client.World.AnswerAfter(seconds: 1);
        // The boost is asked for the warehouse, and the granary is shown during the 1 second
        // before the answer.
        var opened = window.Node.GetInChildren<GenericUpgradeTabController>().Single().UpgradeBuildingWithBoost();
        BuildingDetailWindowController.Show(village.GetBuilding(TypeId.Granary)!);
        client.Wait(opened);
        client.Run(seconds: 0.5);
        // The same window instance now shows the granary. It must be the only one open, so no
        // offer of a video for the warehouse may have joined it.
        Assert.Same(window, Assert.Single(client.Windows.OpenWindows));
    }

    [Fact]
    public void Whoever_has_ordered_a_building_can_look_at_the_same_for_the_next_place()
    {
        // No orders and 6000 of each resource, so that at least one new building can be expected
        // without an upgrade error. First below throws if there is none.
        client.World.With(static world => (world.State.Villages[0].Orders, world.State.Villages[0].Stock) = ([], [6000, 6000, 6000, 6000]));
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        var slot = NewBuildingOpener.FreeSlot()!.Value;
        var places = client.Opener.ShowNewBuilding(slot)!;
        var chosen = places.buildingsInCategory.Values.SelectMany(static list => list).First(static entry => entry.upgradeError == GeneralErrorType.None);
        places.OpenDetailPopup(chosen);
        client.World.AnswerAfter(seconds: 1);
        var ordered = places.BuildSelectedBuilding("false");
        places.Hide();
        // The same building is opened again for the next slot while the order for the first is
        // under way. The answer belongs to the first slot and may not close this choice.
        client.Opener.ShowNewBuilding(slot + 1);
        places.OpenDetailPopup(chosen);
        client.Wait(ordered);
        Assert.True(places.IsRunning);
    }

    [Fact]
    public void The_next_offer_to_finish_all_stays_open_when_the_first_is_done()
    {
        var offer = (ConstructImmediatelyController)client.Open(DetailWindows.ConstructImmediatelyPopup);
        client.World.AnswerAfter(seconds: 1);
        var finished = offer.CompleteImmediately();
        offer.Hide();
        // Reopened before the answer about the first offer has come. Unlike in the test with 100
        // gold above, nothing new is ordered in between.
        client.Opener.ShowPopup(DetailWindows.ConstructImmediatelyPopup);
        client.Wait(finished);
        Assert.True(offer.IsRunning);
    }

    [Fact]
    public void A_new_capital_is_told_which_houses_it_costs()
    {
        // The present capital gets a stonemason's lodge and the last village great barracks, one
        // building for each side of the exchange. Slot 34 must be built on in both villages. The
        // names are carried out for the expected text.
        var (now, next) = client.World.With(static world =>
        {
            var (now, next) = (world.VillagesOf(world.Human).First(static village => village.IsCapital), world.VillagesOf(world.Human).Last());
            (now.OnSlot(34)!.Type, now.OnSlot(34)!.Level) = (Rules.BuildingTypes.StonemasonsLodge, 3);
            (next.OnSlot(34)!.Type, next.OnSlot(34)!.Level) = (Rules.BuildingTypes.GreatBarracks, 4);
            return (now.Name, next.Name);
        });
        GoTo(LastVillage);
        var popup = (ChangeCapitalPopupController)client.Open(DetailWindows.PalaceSetCapitalPopup);
        client.Run(seconds: 1);
        // One line for each village, the present capital first. Splitting at the line break checks
        // the order and that nothing else is listed.
        Assert.Equal([$"{now} loses: Mason's yard", $"{next} loses: Great barracks"], popup.losses.Split('\n'));
    }

    [Fact]
    public void The_village_that_the_player_was_asked_about_becomes_his_capital()
    {
        var popup = (ChangeCapitalPopupController)client.Open(DetailWindows.PalaceSetCapitalPopup);
        // Noted before GoTo, because currentVillageId names the other village afterwards. The
        // request has to carry the id from the time of the question.
        var asked = OwnPlayer.Get().currentVillageId;
        GoTo(LastVillage);
        client.Wait(popup.ChangeCapital());
        Assert.Single(client.World.Received(FormattableString.Invariant($"village/{asked}/make-capital")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_building_in_another_village_never_takes_the_place_of_what_was_opened_meanwhile(bool isEmbassy)
    {
        var overview = (VillageOverviewMainController)client.Open(DetailWindows.VillageOverview);
        // Needs a village other than the current one with a finished marketplace, as only that
        // makes OpenMarketplace lead to another village.
        var row = overview.ownVillages.First(static row => row.ownVillage!.id != OwnPlayer.Get().currentVillageId && row.ownVillage.GetBuilding(TypeId.Marketplace) is { level: > 0 });
        if (isEmbassy)
        {
            // Without an embassy in the village the player stands in, the left menu has to look
            // for one elsewhere and change village for it.
            client.World.With(static world => world.VillagesOf(world.Human).Last().Buildings.RemoveAll(static building => building.Type == (int)TypeId.Embassy));
            GoTo(LastVillage);
        }

        client.World.AnswerAfter(seconds: 3);
        var gone = isEmbassy ? ViewModel.GetInstanceOf<LeftMenuController>()!.ShowEmbassyWindowAndChangeToVillage() : overview.OpenMarketplace(row);
        client.Windows.HideAll();
        // Opens the messages after 2.5 of the 3 seconds, just before the first answer. The 7
        // seconds later leave room for follow-up requests, which are delayed by 3 seconds each as
        // well.
        client.Run(seconds: 2.5);
        var opened = client.Opener.ShowWindow(DetailWindows.Messages)!;
        client.Wait(gone);
        client.Run(seconds: 7);
        Assert.Same(opened, Assert.Single(client.Windows.OpenWindows));
    }

    [Fact]
    public void A_capital_that_was_asked_for_in_one_village_holds_up_no_other()
    {
        // Reports the request straight to the button, so no answer from the world is involved and
        // only the state kept for this village is tested.
        Button().OnRequest(CapitalChangeRequestState.RequestMade);
        client.Windows.HideAll();
        GoTo(LastVillage);
        Assert.False(Button().madeRequest);

        // Opens the residence of whichever village is current and finds the button anew, so the
        // second call looks at the other village.
        CapitalChangeToggleButtonController Button() =>
            client.Open(DetailWindows.Residence).SetWindowTab<ResidenceSettlementTabController>()!.Node.GetInChildren<CapitalChangeToggleButtonController>().Single();
    }

    [Fact]
    public void Waves_are_bought_for_the_village_that_is_named()
    {
        var popup = (GoldShopAdvantagesController)client.Open(DetailWindows.WaveBuilderActivationPopup);
        // Kept before the move, so that the check asks about the village the popup named and not
        // the one the player went to.
        var named = popup.village!;
        GoTo(LastVillage);
        client.Wait(popup.ActivateWaveBuilder());
        // There is no separate assertion: the condition must come true within 3 seconds.
        client.RunUntil(() => named.waveBuilderIsActivated, atMost: 3);
    }

    [Fact]
    public void Whoever_has_closed_the_exchange_still_hears_that_it_was_refused()
    {
        var popup = (ExchangeResourcesController)client.Open(DetailWindows.ExchangeResources);
        client.Write(0, "100");
        client.World.Faults.AnswerWith(400);
        var exchanged = popup.Exchange();
        popup.Hide();
        client.Opener.ShowExchangeResourcesWithoutGoal();
        // Two things are checked: the caller still learns that the exchange failed, and the popup,
        // reopened meanwhile, doesn't show an error that belongs to the earlier attempt.
        Assert.False(client.Wait(exchanged).IsResolved);
        Assert.Equal("", popup.errorMessage);
    }

    [Fact]
    public void A_reward_is_taken_from_its_own_list()
    {
        client.Open(DetailWindows.PlayerTasks);
        var tasks = ViewModel.GetInstanceOf<PlayerTasksController>()!;
        client.RunUntil(() => tasks.globalTasks is { Count: > 0 });
        tasks.SwitchCategory(PlayerTasksController.Category.Global);
        var ready = tasks.globalTasks!.First(static task => task.currentLevelInfo is { readyToBeCollected: true, wasCollected: false });
        // Type and level are copied out because the list may be replaced when the answer comes.
        // The last line finds the step again by these two.
        var (type, level) = (ready.type, ready.currentLevelInfo!.level);
        client.World.AnswerAfter(seconds: 0.5);
        var taken = tasks.CollectReward(ready);
        // The reward is collected from the global list while the village list is shown, so the
        // result must be entered by where the task came from and not by what is displayed.
        tasks.SwitchCategory(PlayerTasksController.Category.Village);
        client.Wait(taken);
        client.Run(seconds: 1.5);
        Assert.True(tasks.globalTasks!.First(task => task.type == type).levels!.Find(step => step.level == level)!.wasCollected);
    }

    /// <summary>Closed windows go after a while, and are made anew when they are opened again.</summary>
    [Fact]
    public void An_answer_for_a_window_that_is_gone_touches_none_of_those_after_it()
    {
        var gone = (CreateOfferController)client.Open(DetailWindows.CreateMarketOfferPopup);
        gone.offeringResourceAmount = 100;
        client.World.AnswerAfter(seconds: 1);
        var created = gone.CreateOffer();
        gone.Hide();
        // Destroying the hidden window forces ShowPopup to build a new instance, whereas the
        // earlier test with two offers meets the same one again. NotSame confirms that this really
        // happened.
        client.Windows.DestroyWindow(DetailWindows.CreateMarketOfferPopup);
        var next = client.Opener.ShowPopup(DetailWindows.CreateMarketOfferPopup)!;
        client.Wait(created);
        Assert.NotSame(gone, next);
        Assert.True(next.IsRunning);
    }

    [Fact]
    public void Gold_is_booked_once_however_late_the_packages_came_the_first_time()
    {
        // Takes the part after any scheme and reads host and port from it, so the session's
        // address may be stored with or without one.
        OwnWorlds.Know(new Uri($"http://{StoredSession.Address.Split("://")[^1]}").Authority, "", "");
        client.World.AnswerAfter(seconds: 1);
        client.Opener.ShowGoldShop();
        // The shop goes while its packages are still on their way and is opened again, so packages
        // are loaded twice. One purchase must still lead to one booking.
        client.Windows.DestroyWindow(DetailWindows.GoldShop);
        client.Run(seconds: 2);
        client.Opener.ShowGoldShop();
        client.RunUntil(static () => ViewModel.GetInstanceOf<BuyGoldController>() is { remainingAppProducts.Count: > 1 });
        client.Run(seconds: 1);
        var shop = ViewModel.GetInstanceOf<BuyGoldController>()!;
        shop.Purchase(shop.remainingAppProducts[0].code!);
        client.Run(seconds: 3);
        Assert.Single(client.World.Received("coinvault/app-payments"));
    }

    /// <summary>
    /// Each case gives a window, the tab to turn to, or -1 to leave it as it opens, and the key of
    /// the text that says there is nothing.
    /// </summary>
    [Theory]
    [InlineData(DetailWindows.Treasury, 1, "artefact_none")]
    [InlineData(DetailWindows.Waterworks, 1, "waterworks_NoneOasesAcquired")]
    [InlineData(DetailWindows.VillageOverview, 1, "villageOverview_noSlots")]
    [InlineData(DetailWindows.BuildingActivitiesPopup, -1, "main_noRaids")]
    [InlineData(DetailWindows.Settings, -1, "settings_sittersFor_none")]
    [InlineData(DetailWindows.MapCellInfo, -1, "mapCell_noReports")]
    [InlineData(DetailWindows.Marketplace, 1, "market_noneUnderWay")]
    [InlineData(DetailWindows.HeroWindow, 2, "hero_bagEmpty")]
    [InlineData(DetailWindows.HeroResourceTransferPopup, -1, "hero_noResourcesInBag")]
    public void That_there_is_nothing_is_said_only_once_it_is_known(DetailWindows id, int tab, string nothing)
    {
        // Empties what the listed windows show, so that the texts are true in the end. Without
        // residence and palace no village offers slots for settlers either.
        client.World.With(static world =>
        {
            world.Human.RaidLists.Clear();
            world.State.Artefacts.Clear();
            world.State.Oases.Clear();
            world.Human.Hero.Items.Clear();
            foreach (var village in world.VillagesOf(world.Human))
            {
                village.Shipments.Clear();
                village.Buildings.RemoveAll(static building => building.Type is (int)TypeId.Residence or (int)TypeId.Palace);
            }
        });
        client.World.AnswerAfter(seconds: 1);
        WindowSamples.Open(id);
        client.RunUntil(() => client.Windows.InstantiatedWindows.ContainsKey(id));
        if (tab >= 0)
            client.Windows.InstantiatedWindows[id].SetWindowTab(tab);
        // These two choose their page by a property and not by a tab. Where the controller doesn't
        // exist, the assignment does nothing, so the lines can run for each case.
        ViewModel.GetInstanceOf<MapCellInfoWindowController>()?.currentTab = MapCellInfoWindowController.Tab.Reports;
        ViewModel.GetInstanceOf<MarketMerchantsOverviewController>()?.shownTab = (int)MarketMerchantsOverviewController.MerchantsOverviewTab.Outgoing;
        client.Run(seconds: 0.5);
        // Half a second into a delay of 1 second the lists are still unknown, and an empty list
        // must not be taken for an answer. Only then is the delay lifted.
        Assert.False(Shows());
        client.World.AnswerAfter(seconds: 0);
        client.RunUntil(Shows, atMost: 5);

        // Searches the running labels of all canvases for the whole translated text. Level and
        // seat are passed for every key, to fill the texts that contain them.
        bool Shows() => Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<Label>()).Any(label => label.IsRunning && label.Text == Translate.DoTranslate(nothing, new Dictionary<string, string?> { ["level"] = "10", ["seat"] = "25" }));
    }

    /// <summary>
    /// Read from the world at each use. The tests need it to differ from the village in which the
    /// client starts.
    /// </summary>
    private int LastVillage => client.World.With(static world => world.VillagesOf(world.Human).Last().Id);

    private void GoTo(int village)
    {
        client.Wait(StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(village));
        // The promise covers the change itself. The extra second lets open windows react to it
        // before a test looks at them.
        client.Run(seconds: 1);
    }
}
