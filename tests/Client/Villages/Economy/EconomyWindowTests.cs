using DODezade.Scripts.UIComponents.Windows.PlayerTasks;
using DODezade.Scripts.UIComponents.Windows.TownHall;
using DODezade.UIComponents.Popups.ConstructImmediately;
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.GoldShop;
using DODezade.UIComponents.Windows.MarketplaceBuilding;
using DODezade.UIComponents.Windows.VillageOverview;
using Velmora.LocalWorld.Simulation.Feasts;
using Velmora.Screens.Kit;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace Velmora.Tests.Client.Economy;

/// <summary>What a player does in the windows of his villages, and what the world then has.</summary>
public sealed class EconomyWindowTests : IDisposable
{
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Merchants_go_to_villages_in_the_players_order_and_say_where_the_others_are()
    {
        client.World.With(static world =>
        {
            var (home, index) = (world.VillagesOf(world.Human).First(), 0);
            home.Shipments.Clear();
            home.Shipments.Add(new() { Id = int.MaxValue, ToId = world.VillagesOf(world.Human).Last().Id, Merchants = 3, StartedAt = world.Now, ArrivesAt = world.Now + 600, Seconds = 600 });
            foreach (var village in world.VillagesOf(world.Human).Reverse())
                village.SortIndex = index++;
        });
        client.Wait(OwnVillage.PromiseCollectionGetFromOwnPlayerVillages());
        client.Open(DetailWindows.Marketplace).SetWindowTab(1);
        client.Run(seconds: 1);
        client.Program.Find("3 on the road");

        client.Open(DetailWindows.SendResourcesPopup);
        Assert.True(client.Program.Find("Ashford").Box.WorldRect.Center.Y > client.Program.Find("Hollowfield").Box.WorldRect.Center.Y);
    }

    [Fact]
    public void A_village_that_is_allowed_is_told_from_the_one_after_it()
    {
        client.Open(DetailWindows.ResidenceSettleInfoPopup);
        Assert.Contains(Texts(), static text => text.EndsWith("for the village after that", StringComparison.Ordinal));
        client.Windows.HideAll();
        client.World.With(static world => world.Human.Culture = 0);
        client.Wait(OwnPlayer.PromiseGet(forceFetch: true));
        client.Open(DetailWindows.ResidenceSettleInfoPopup);
        Assert.Contains(Texts(), static text => text.EndsWith("for another village", StringComparison.Ordinal));

        IEnumerable<string> Texts() => client.Windows.OpenWindows[^1].Node.GetInChildren<Label>().Select(static label => label.Text);
    }

    [Fact]
    public void Production_is_explained_and_gold_adds_a_quarter()
    {
        var window = client.Open(DetailWindows.ResourceOverview);
        var clay = (ResourceOverviewTabController)window.SetWindowTab(1)!;
        client.Run(seconds: 1);
        var before = clay.productionTotal;
        Assert.Equal(clay.productionFromBuildings, clay.productionBuildings.Sum(static field => (int)field.currentBuildingLevelData!.effectValue!));
        Assert.False(clay.goldFeature!.isActive);

        client.Wait(clay.ActivateFeature());
        client.RunUntil(() => clay.goldFeature!.isActive);
        Assert.Equal(before + clay.productionFromGoldFeature, clay.productionTotal);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void What_ends_while_the_player_thinks_about_its_price_leaves_the_offer()
    {
        var offer = (ConstructImmediatelyController)client.Open(DetailWindows.ConstructImmediatelyPopup);
        var ends = offer.constructionEvents.Select(static order => order.endTimestamp).Order().ToList();
        Assert.Equal(2, ends.Count);
        client.Program.ShiftClock(TimeSpan.FromSeconds(ends[0] - GameHelper.GetTimestamp() + 1));
        client.Run(seconds: 3);
        Assert.Equal(ends[1], Assert.Single(offer.constructionEvents).endTimestamp);
        client.Wait(offer.CompleteImmediately());
        client.Run(seconds: 1);
        Assert.Empty(OwnVillage.GetCurrent()!.buildEvents!);
    }

    [Fact]
    public void A_second_feast_waits_for_the_first()
    {
        client.World.With(static world =>
        {
            world.Human.PlusUntil = world.Now + 100_000;
            var home = world.FindVillage(world.Human.CurrentVillageId)!;
            home.Feasts.Clear();
            for (var i = 0; i < 2; i++)
            {
                home.Stock = [30_000, 30_000, 30_000, 30_000];
                world.Feasts.Begin(home, FeastKind.Small);
            }
        });
        client.Open(DetailWindows.TownHall).SetWindowTab(1);
        client.Run(seconds: 1);
        client.Program.Find("Going on");
        client.Program.Find("Begins afterwards");
    }

    [Fact]
    public void Merchants_who_have_come_home_carry_the_next_offer()
    {
        client.Open(DetailWindows.CreateMarketOfferPopup).Hide();
        var free = client.World.With(static world =>
        {
            var home = world.FindVillage(world.Human.CurrentVillageId)!;
            home.Shipments.Clear();
            home.Offers.Clear();
            return world.Market.Merchants(home).Free;
        });
        var popup = (CreateOfferController)client.Open(DetailWindows.CreateMarketOfferPopup);
        Assert.Equal(free, popup.merchantsInfo!.available);
    }

    /// <summary>The answer about the village before was lost, and comes again a little later.</summary>
    [Fact]
    public void Goods_leave_with_the_merchants_of_the_village_that_the_player_has_come_to()
    {
        client.Run(seconds: 2);
        var next = client.World.With(static world => world.VillagesOf(world.Human).Last().Id);
        client.World.Faults.LoseAnswers(times: 2);
        var popup = client.Opener.ShowPopup<SendResourcesController>(DetailWindows.SendResourcesPopup)!;
        client.Run(seconds: 0.1);
        Assert.Null(popup.merchantsInfo);
        client.Wait(StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(next));
        client.Run(seconds: 5);
        Assert.Same(Marketplace.GetNoFetchFromOwnVillageMarketplace(next).merchantsInfo, popup.merchantsInfo);
    }

    [Fact]
    public void What_is_done_can_not_be_cancelled_any_more()
    {
        var question = client.Open(DetailWindows.CancelPopup);
        var end = OwnVillage.GetCurrent()!.buildEvents!.Min(static order => order.timestamp);
        client.Program.ShiftClock(TimeSpan.FromSeconds(end - GameHelper.GetTimestamp() - 3));
        client.Run(seconds: 1);
        Assert.True(question.IsRunning);
        client.Run(seconds: 5);
        Assert.False(question.IsRunning);
    }

    [Fact]
    public void Every_quest_says_how_hard_it_is()
    {
        client.Open(DetailWindows.DailyQuests);
        var quests = DailyQuests.GetFromOwnPlayerDailyQuests().quests!;
        Assert.NotEmpty(quests);
        Assert.All(quests, static quest => Assert.True(Translate.Has($"dailyQuests_difficulty_{quest.difficulty}"), quest.difficulty));
    }

    [Fact]
    public void Who_has_too_little_gold_is_led_to_the_shop_and_finds_his_place_again()
    {
        client.World.With(static world => (world.Human.Gold, world.Human.GoldClub) = (20, false));
        client.Wait(OwnPlayer.PromiseGet(forceFetch: true));
        client.Open(DetailWindows.GoldActivationPopup);
        client.Program.TapText("Join");
        client.Run(seconds: 1);

        var shop = client.Windows.OpenWindows[^1];
        Assert.Equal(DetailWindows.GoldShop, shop.WindowID);
        var packages = shop.Node.GetInChildren<BuyGoldController>().Single();
        Assert.Equal(100, packages.neededGold);
        shop.Hide();
        Assert.Null(packages.neededGold);
        Assert.Equal(DetailWindows.GoldActivationPopup, Assert.Single(client.Windows.OpenWindows).WindowID);
        Assert.Empty(client.World.Received("premium"));
    }

    [Theory]
    [InlineData(0, FeastKind.Small)]
    [InlineData(1, FeastKind.Great)]
    public void The_chosen_feast_begins(int which, FeastKind kind)
    {
        var home = client.World.With(static world => world.VillagesOf(world.Human).First());
        client.World.With(_ =>
        {
            home.Feasts.Clear();
            home.Buildings.Find(static building => building.Type == (int)TypeId.TownHall)!.Level = 10;
            home.Stock = [60_000, 60_000, 60_000, 60_000];
        });
        client.Wait(OwnVillage.PromiseGet(home.Id));
        client.Open(DetailWindows.TownHall).SetWindowTab(1);
        client.Run(seconds: 1);
        client.Tap("townHall_start", which);
        Assert.Equal(kind, client.World.With(_ => Assert.Single(home.Feasts).Kind));
    }

    [Fact]
    public void A_feast_begins_and_the_window_goes_on_following_its_building()
    {
        client.World.With(static world =>
        {
            var village = world.State.Villages.First(village => village.Id == world.State.Players[0].CurrentVillageId);
            village.Stock = [.. village.Stock.Select(static _ => 30_000.0)];
            world.Human.PlusUntil = 0;
        });
        OwnPlayer.Get(forceRefresh: true, OwnPlayer.Query.GoldFeatures);
        OwnVillage.Get(forceRefresh: true, OwnPlayer.Get().currentVillageId);
        client.Run(seconds: 1);
        var window = (TownHallWindowController)client.Open(DetailWindows.TownHall);
        var small = window.celebrationWithErrors[0];
        Assert.Equal(GeneralErrorType.None, small.errorType);
        client.Wait(window.StartCelebration(small.celebration!));
        client.RunUntil(() => window.townHall!.ongoingCelebrations is { Count: 1 });
        client.Run(seconds: 0.5);
        Assert.All(window.celebrationWithErrors, static row => Assert.Equal(GeneralErrorType.QueueFull, row.errorType));
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void A_finished_task_pays_once()
    {
        client.Open(DetailWindows.PlayerTasks);
        var tasks = ViewModel.GetInstanceOf<PlayerTasksController>()!;
        client.RunUntil(() => tasks.villageTasks is { Count: > 0 });
        var ready = tasks.villageTasks!.First(static task => task.currentLevelInfo is { readyToBeCollected: true, wasCollected: false });
        var (type, level) = (ready.type, ready.currentLevelInfo!.level);
        client.Wait(tasks.CollectReward(ready));
        client.RunUntil(() => tasks.villageTasks!.First(task => task.type == type).levels!.Find(step => step.level == level)!.wasCollected);
        Assert.Single(client.World.Received("progressive-tasks/collectReward"));
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>Just slowly enough to be no double click.</summary>
    [Fact]
    public void Each_press_on_collect_brings_a_reward()
    {
        client.Open(DetailWindows.PlayerTasks);
        var tasks = ViewModel.GetInstanceOf<PlayerTasksController>()!;
        client.RunUntil(() => tasks.villageTasks is { Count: > 0 });
        client.Run(seconds: 1);
        var place = tasks.Node.GetInChildren<Button>().Where(static button => button.IsRunning && button.Text == "Collect").Select(static button => button.Box.WorldRect.Center).MaxBy(static place => place.Y);
        for (var press = 0; press < 5; press++)
        {
            client.Program.Tap(place);
            client.Run(seconds: 0.28);
        }

        client.Run(seconds: 1);
        Assert.Equal(5, client.World.Received("progressive-tasks/collectReward").Count());
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void A_task_that_asks_for_a_level_leads_to_where_the_building_grows()
    {
        client.Open(DetailWindows.PlayerTasks);
        var tasks = ViewModel.GetInstanceOf<PlayerTasksController>()!;
        client.RunUntil(() => tasks.villageTasks is { Count: > 0 });
        int[] withWorkOfTheirOwn = [(int)Building.TypeId.Marketplace, (int)Building.TypeId.RallyPoint, (int)Building.TypeId.Smithy, (int)Building.TypeId.Academy];
        var task = tasks.villageTasks!.First(task => withWorkOfTheirOwn.Contains(task.metadata?.buildingId ?? 0) && task.currentLevelInfo is { readyToBeCollected: false, wasCollected: false });
        tasks.ShowWay(task);
        client.Run(seconds: 1);
        var window = client.Windows.InstantiatedWindows[(DetailWindows)(task.metadata!.buildingId!.Value * 100)];
        Assert.Equal((true, 0), (window.IsRunning, window.chosenTab));
    }

    [Fact]
    public void An_offer_is_accepted_and_merchants_leave()
    {
        var window = client.Open(DetailWindows.Marketplace);
        var offers = (MarketOffersController)window.SetWindowTab(2)!;
        client.RunUntil(() => offers.paginatedData is { hasData: true });
        offers.SetOfferingFilter(ResourceTypes.Wood);
        Assert.Equal((ResourceEnum.LUMBER, null), (offers.currentFilter!.wanted, offers.currentFilter.offered));
        offers.SetSearchingFilter(ResourceTypes.Wood);
        Assert.Equal(ResourceTypes.None, offers.filterOffering);
        offers.SetSearchingFilter(ResourceTypes.Wood);
        client.RunUntil(() => offers.paginatedData is { hasData: true, items.Count: > 0 });
        client.Run(seconds: 0.5);
        client.Wait(offers.AcceptOffer(offers.paginatedData!.items[0]!));
        Assert.Single(client.World.Received("marketplace/offers"));
    }

    [Fact]
    public void An_offer_can_be_accepted_as_soon_as_its_price_lies_in_the_stores()
    {
        var offers = client.Open(DetailWindows.Marketplace).SetWindowTab(2)!;
        client.RunUntil(() => Rows().Length > 0);
        foreach (var stock in new[] { 0, 60_000, 0 })
        {
            client.World.With(world => world.FindVillage(OwnVillage.GetCurrent()!.id)!.Stock = [stock, stock, stock, stock]);
            client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
            client.RunUntil(() => Rows().All(row => row.canAcceptOffer == stock > 0), atMost: 2);
        }

        MarketOfferRowController[] Rows() => [.. offers.Node.GetInChildren<MarketOfferRowController>().Where(static row => row is { marketplaceOffer: not null, hasMerchants: true })];
    }

    [Fact]
    public void Resources_go_to_another_village()
    {
        var full = client.World.With(static world => world.State.Villages.First(static village => village.Name == "Hollowfield"));
        client.World.With(_ => full.Stock[1] = 1e6);
        client.Wait(OwnVillage.PromiseGet(full.Id));
        client.Open(DetailWindows.SendResourcesPopup);
        var popup = (SendResourcesController)client.Windows.InstantiatedWindows[DetailWindows.SendResourcesPopup];
        client.Program.TapText("Hollowfield");
        client.RunUntil(() => popup is { currentStep: SendResourcesController.Step.ResourceSelection, merchantsInfo: not null });
        popup.AddOneCapacityToResource(1);
        client.Run(seconds: 0.2);
        Assert.Equal((1, true), (popup.requiredMerchants, popup.resourceSelectionValid));
        popup.selectedResources.Set(2, 1_000_000, updateAmountArray: true);
        client.Run(seconds: 0.2);
        Assert.Equal(popup.maxResources.clay, popup.selectedResources.clay);
        // There is room for the wood, and for no clay.
        Assert.Equal(popup.selectedResources.clay, popup.tooMuch);
        popup.selectedResources.Set(2, 0, updateAmountArray: true);
        popup.SetCurrentStep(2);
        client.Wait(popup.ConfirmSend());
        Assert.False(popup.IsRunning);
        Assert.Equal(2, client.World.Received("marketplace/resources/send").Count());
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void The_market_counts_merchants_that_leave_in_its_head_and_on_its_page()
    {
        var market = (MarketplaceWindowController)client.Open(DetailWindows.Marketplace);
        var page = (MarketMerchantsOverviewController)market.SetWindowTab(1)!;
        client.Run(seconds: 1);
        var free = market.merchantsInfo!.available;
        client.Program.TapText("Send resources");
        client.Run(seconds: 0.5);
        var popup = (SendResourcesController)client.Windows.InstantiatedWindows[DetailWindows.SendResourcesPopup];
        client.Program.TapText("Hollowfield");
        client.RunUntil(() => popup is { currentStep: SendResourcesController.Step.ResourceSelection, merchantsInfo: not null });
        popup.AddOneCapacityToResource(1);
        client.Run(seconds: 0.2);
        popup.SetCurrentStep(2);
        client.Wait(popup.ConfirmSend());
        client.Run(seconds: 1);
        Assert.Equal((free - 1, free - 1), (market.merchantsInfo!.available, page.merchantsInfo!.available));
    }

    [Fact]
    public void Research_among_the_orders_that_gold_finishes_has_no_level()
    {
        client.Open(DetailWindows.Academy).SetWindowTab(1);
        client.Run(seconds: 1);
        client.Program.TapText(Translate.DoTranslate("academy_start"));
        client.Run(seconds: 1);
        var offer = (ConstructImmediatelyController)client.Open(DetailWindows.ConstructImmediatelyPopup);
        Assert.Single(offer.academyResearchEvents);
        Assert.DoesNotContain(offer.Node.GetInChildren<Label>(), static label => label.IsRunning && label.Text == Translate.DoTranslate("work_toLevel", "level", "0"));
    }

    [Fact]
    public void Whoever_offers_nothing_can_want_nothing()
    {
        var popup = (CreateOfferController)client.Open(DetailWindows.CreateMarketOfferPopup);
        client.RunUntil(() => popup.offeringResourceMax > 0);
        var (given, wanted) = (popup.Node.GetInChildren<AmountInput>().First(), popup.Node.GetInChildren<AmountInput>().ElementAt(1));
        client.Run(seconds: 0.1);
        Assert.Equal((popup.offeringResourceMax, 0), (given.Max, wanted.Max));

        popup.offeringResourceAmount = 100;
        client.Run(seconds: 0.1);
        Assert.Equal(200, wanted.Max);
    }

    [Fact]
    public void Words_beside_a_tick_box_tick_it()
    {
        var offers = (MarketOffersController)client.Open(DetailWindows.Marketplace).SetWindowTab(2)!;
        client.Run(seconds: 1);
        var all = offers.paginatedData!.totalCount;
        client.Program.TapText("1:1 or better");
        client.Run(seconds: 1);
        Assert.True(offers.ratioToggle);
        Assert.InRange(offers.paginatedData!.totalCount, 1, all - 1);
    }

    [Fact]
    public void A_resource_that_is_chosen_again_is_any_again()
    {
        var offers = (MarketOffersController)client.Open(DetailWindows.Marketplace).SetWindowTab(2)!;
        client.Run(seconds: 1);
        var clay = offers.Node.GetInChildren<Segment>().First(static choice => choice.Number == 2).Box.WorldRect.Center;
        var all = offers.paginatedData!.totalCount;
        // A double click is no second thought.
        client.Program.Tap(clay);
        client.Program.Tap(clay);
        client.Run(seconds: 1);
        Assert.Equal(ResourceTypes.Clay, offers.filterSearching);
        Assert.InRange(offers.paginatedData!.totalCount, 1, all - 1);

        client.Program.Tap(clay);
        client.Run(seconds: 1);
        Assert.Equal((ResourceTypes.None, all), (offers.filterSearching, offers.paginatedData!.totalCount));
    }

    [Fact]
    public void Merchants_who_have_arrived_are_expected_no_more()
    {
        client.World.With(static world =>
        {
            var villages = world.VillagesOf(world.Human).ToList();
            villages[1].Shipments.Add(new() { Id = world.NextId(), ToId = villages[0].Id, Merchants = 1, ArrivesAt = world.Now + 30 });
        });
        var page = (MarketMerchantsOverviewController)client.Open(DetailWindows.Marketplace).SetWindowTab(1)!;
        client.Run(seconds: 1);
        Assert.Single(page.paginatedData!.items);
        client.Run(seconds: 40);
        Assert.Empty(page.paginatedData.items);
    }

    [Fact]
    public void Merchants_who_come_home_are_free_again_whatever_page_is_open()
    {
        var market = (MarketplaceWindowController)client.Open(DetailWindows.Marketplace);
        market.SetWindowTab(3);
        client.Run(seconds: 1);
        var (free, trip) = (market.merchantsInfo!.available, Marketplace.GetFromOwnVillageMarketplace(market.currentVillage!.id).ownMerchantsMovements!.Single());
        client.World.With(static world => world.VillagesOf(world.Human).First().Shipments.Clear());
        client.Run(seconds: trip.arrivalAt - GameHelper.GetTimestamp() + 5);
        Assert.Equal(free + trip.merchantsAmount, market.merchantsInfo.available);
    }

    [Fact]
    public void The_overview_lists_all_villages_and_leads_to_their_markets()
    {
        var window = (VillageOverviewMainController)client.Open(DetailWindows.VillageOverview);
        Assert.Equal(OwnVillage.CollectionGetFromOwnPlayerVillages().Count, window.ownVillages.Count);
        var resources = ViewModel.GetInstanceOf<VillageOverviewResourcesController>()!;
        resources.sorting = (int)VillageOverviewResourcesController.SortBy.NegativeProduction;
        var balances = window.ownVillages.Select(static row => row.ownVillage!.resources!.cropBalance).ToList();
        Assert.Equal(balances.OrderDescending(), balances);

        var row = window.ownVillages.First(static row => row.ownVillage!.id != OwnPlayer.Get().currentVillageId && row.ownVillage.GetBuilding(TypeId.Marketplace) is { level: > 0 });
        client.Wait(window.OpenMarketplace(row));
        client.Run(seconds: 1);
        Assert.Equal(row.ownVillage!.id, OwnPlayer.Get().currentVillageId);
        Assert.Equal(DetailWindows.Marketplace, client.Windows.OpenWindows[^1].WindowID);
        Assert.Equal(1, client.Windows.OpenWindows[^1].currentWindowTab);
    }
}
