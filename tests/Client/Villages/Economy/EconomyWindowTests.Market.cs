/*
 * Tests the marketplace and its popups, the settling popup of the residence, and the village
 * overview in a headless client. A typical test sets shipments, offers or stock in the world, lets
 * the client fetch them, opens a window and compares its model or texts with the world. Client and
 * world hold separate pictures, so a change in the world shows after a fetch or once the client
 * works it out from the time. Arrival times are set relative to the world's clock, and client.Run
 * lets that time pass.
 */
using DODezade.UIComponents.Windows.MarketplaceBuilding;
using DODezade.UIComponents.Windows.VillageOverview;
using Velmora.Screens.Kit;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace Velmora.Tests.Client.Economy;

// Merchants and what they carry.
public sealed partial class EconomyWindowTests
{
    [Fact]
    public void An_empty_market_speaks_of_filters_only_where_some_are_set()
    {
        // The offers of all villages are removed, so the list is empty with or without a filter
        // and the wording alone can differ.
        client.World.With(static world => world.State.Villages.ForEach(static village => village.Offers.Clear()));
        client.Open(DetailWindows.Marketplace).SetWindowTab(2);
        client.Run(seconds: 1);
        client.Program.Find("Make an offer yourself.");
        client.Tap(client.Shown<TickBox>().First());
        client.Program.Find("Make an offer yourself, or look with fewer filters.");
    }

    [Fact]
    public void Merchants_go_to_villages_in_the_players_order_and_say_where_the_others_are()
    {
        client.World.With(static world =>
        {
            var (home, index) = (world.VillagesOf(world.Human).First(), 0);
            home.Shipments.Clear();
            home.Shipments.Add(new() { Id = int.MaxValue, ToId = world.VillagesOf(world.Human).Last().Id, Merchants = 3, StartedAt = world.Now, ArrivesAt = world.Now + 600, Seconds = 600 });
            // Counts up from the far end: of three villages the last gets 0, the middle one 1 and
            // the first 2. The popup has to follow this index and not the world's order. Reverse
            // reads the sequence to its end first, so changing the index does not disturb the
            // loop.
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
    public void When_merchants_arrive_stands_in_one_line_on_another_day_too()
    {
        client.World.With(static world =>
        {
            var villages = world.VillagesOf(world.Human).ToList();
            villages[0].Shipments.Clear();
            // One hour ahead should fall on the same day and 20 hours ahead on the next. That
            // holds while the clock stands between 04:00 and 23:00.
            foreach (var hours in new[] { 1, 20 })
                villages[0].Shipments.Add(new() { Id = world.NextId(), ToId = villages[1].Id, Merchants = 3, Runs = 3, ArrivesAt = world.Now + hours * 3600, Seconds = hours * 3600 });
        });
        client.Open(DetailWindows.Marketplace).SetWindowTab(1);
        client.Run(seconds: 1);
        client.Tap(client.Shown<Segment>().Last());
        var arrivals = client.Shown<Label>().Where(static label => label.Text.StartsWith("Arrives ", StringComparison.Ordinal)).ToList();
        // Ten characters cover "Arrives " and the two letters after it, which tell today's form
        // from that of another day.
        Assert.Equal(["Arrives at", "Arrives on"], arrivals.Select(static label => label.Text[..10]));
        // A text that wraps would make its box higher, so equal heights show that the longer form
        // with the day still fits in one line.
        Assert.Equal(arrivals[0].Box.WorldRect.Height, arrivals[1].Box.WorldRect.Height);
    }

    [Fact]
    public void A_village_that_is_allowed_is_told_from_the_one_after_it()
    {
        client.Open(DetailWindows.ResidenceSettleInfoPopup);
        Assert.Contains(Texts(), static text => text.EndsWith("for the village after that", StringComparison.Ordinal));
        client.Windows.HideAll();
        // Without culture no further village is allowed, so the popup has to speak of "another
        // village" and not of the one after it. The forced fetch brings the new value to the
        // client.
        client.World.With(static world => world.Human.Culture = 0);
        client.Wait(OwnPlayer.PromiseGet(forceFetch: true));
        client.Open(DetailWindows.ResidenceSettleInfoPopup);
        Assert.Contains(Texts(), static text => text.EndsWith("for another village", StringComparison.Ordinal));

        IEnumerable<string> Texts() => client.Windows.OpenWindows[^1].Node.GetInChildren<Label>().Select(static label => label.Text);
    }

    [Fact]
    public void Merchants_who_have_come_home_carry_the_next_offer()
    {
        // Opened and hidden once so that the client has already seen the merchants before the
        // world changes. The second opening must not repeat that older count.
        client.Open(DetailWindows.CreateMarketOfferPopup).Hide();
        var free = client.World.With(static world =>
        {
            var home = world.FindVillage(world.Human.CurrentVillageId)!;
            home.Shipments.Clear();
            home.Offers.Clear();
            // Counted after shipments and offers are gone, so no merchant is held back by either.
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
        // Two answers get lost, so the popup has no merchants yet when the player moves on to
        // another village. A late answer about the old village must not fill it.
        client.World.Faults.LoseAnswers(times: 2);
        var popup = client.Opener.ShowPopup<SendResourcesController>(DetailWindows.SendResourcesPopup)!;
        client.Run(seconds: 0.1);
        Assert.Null(popup.merchantsInfo);
        client.Wait(StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(next));
        client.Run(seconds: 5);
        // Same asks for the very object that the new village's marketplace holds. Equal numbers
        // from the old village would not pass.
        Assert.Same(Marketplace.GetNoFetchFromOwnVillageMarketplace(next).merchantsInfo, popup.merchantsInfo);
    }

    [Fact]
    public void An_offer_is_accepted_and_merchants_leave()
    {
        var window = client.Open(DetailWindows.Marketplace);
        var offers = (MarketOffersController)window.SetWindowTab(2)!;
        client.RunUntil(() => offers.paginatedData is { hasData: true });
        offers.SetOfferingFilter(ResourceTypes.Wood);
        // The sides change over: what the player offers is what the market offer wants, so the
        // choice of wood lands in "wanted" and "offered" stays empty.
        Assert.Equal((ResourceEnum.LUMBER, null), (offers.currentFilter!.wanted, offers.currentFilter.offered));
        offers.SetSearchingFilter(ResourceTypes.Wood);
        // Wood cannot stand on both sides, so searching for it clears it as the resource offered.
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
        // Waits for a first row, because the All further down is also true of an empty list.
        client.RunUntil(() => Rows().Length > 0);
        // The stock returns to 0 in the last round to show that acceptance is also withdrawn. The
        // open rows have two seconds to follow, without a new visit to the page.
        foreach (var stock in new[] { 0, 60_000, 0 })
        {
            client.World.With(world => world.FindVillage(OwnVillage.GetCurrent()!.id)!.Stock = [stock, stock, stock, stock]);
            client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
            client.RunUntil(() => Rows().All(row => row.canAcceptOffer == stock > 0), atMost: 2);
        }

        // Rows without an offer are left out, and so are rows without merchants, which could not
        // be accepted whatever lies in the stores.
        MarketOfferRowController[] Rows() => [.. offers.Node.GetInChildren<MarketOfferRowController>().Where(static row => row is { marketplaceOffer: not null, hasMerchants: true })];
    }

    [Fact]
    public void Resources_go_to_another_village()
    {
        var full = client.World.With(static world => world.State.Villages.First(static village => village.Name == "Hollowfield"));
        // The world counts resources from 0 and the popup from 1, so index 1 here is the same clay
        // that is set as resource 2 below. The target's clay store is overfull on purpose.
        client.World.With(_ => full.Stock[1] = 1e6);
        client.Wait(OwnVillage.PromiseGet(full.Id));
        client.Open(DetailWindows.SendResourcesPopup);
        var popup = (SendResourcesController)client.Windows.InstantiatedWindows[DetailWindows.SendResourcesPopup];
        client.Program.TapText("Hollowfield");
        client.RunUntil(() => popup is { currentStep: SendResourcesController.Step.ResourceSelection, merchantsInfo: not null });
        popup.AddOneCapacityToResource(1);
        client.Run(seconds: 0.2);
        Assert.Equal((1, true), (popup.requiredMerchants, popup.resourceSelectionValid));
        // Far more than the village can send: the model has to cut the million down to the most
        // that is possible.
        popup.selectedResources.Set(2, 1_000_000, updateAmountArray: true);
        client.Run(seconds: 0.2);
        Assert.Equal(popup.maxResources.clay, popup.selectedResources.clay);
        // There is room for the wood, and for no clay.
        Assert.Equal(popup.selectedResources.clay, popup.tooMuch);
        // The clay is taken out again, so that the shipment carries just the one load of wood that
        // the target has room for.
        popup.selectedResources.Set(2, 0, updateAmountArray: true);
        popup.SetCurrentStep(2);
        client.Wait(popup.ConfirmSend());
        Assert.False(popup.IsRunning);
        // Two requests reach this address in the whole course, although ConfirmSend is called
        // once.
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
        // One full load needs one merchant, so with 10 free before, both the head and the page
        // must show 9. Both are checked because they are separate controllers with their own
        // merchantsInfo.
        Assert.Equal((free - 1, free - 1), (market.merchantsInfo!.available, page.merchantsInfo!.available));
    }

    [Fact]
    public void Whoever_offers_nothing_can_want_nothing()
    {
        var popup = (CreateOfferController)client.Open(DetailWindows.CreateMarketOfferPopup);
        // Until the maximum has arrived it is 0, and the comparison below would pass without
        // saying anything.
        client.RunUntil(() => popup.offeringResourceMax > 0);
        var (given, wanted) = (popup.Node.GetInChildren<AmountInput>().First(), popup.Node.GetInChildren<AmountInput>().ElementAt(1));
        client.Run(seconds: 0.1);
        Assert.Equal((popup.offeringResourceMax, 0), (given.Max, wanted.Max));

        popup.offeringResourceAmount = 100;
        client.Run(seconds: 0.1);
        // The limit follows the offer: 100 given allow up to 200 wanted, twice the amount.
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
        // The filter has to drop at least one offer and leave at least one, so the world must hold
        // offers on both sides of 1:1.
        Assert.InRange(offers.paginatedData!.totalCount, 1, all - 1);
    }

    [Fact]
    public void A_resource_that_is_chosen_again_is_any_again()
    {
        var offers = (MarketOffersController)client.Open(DetailWindows.Marketplace).SetWindowTab(2)!;
        client.Run(seconds: 1);
        // The point is kept, since the same spot is tapped three times while the list below it
        // changes.
        var clay = offers.Node.GetInChildren<Segment>().First(static choice => choice.Number == 2).Box.WorldRect.Center;
        var all = offers.paginatedData!.totalCount;
        // A double click is no second thought.
        client.Program.Tap(clay);
        client.Program.Tap(clay);
        client.Run(seconds: 1);
        Assert.Equal(ResourceTypes.Clay, offers.filterSearching);
        Assert.InRange(offers.paginatedData!.totalCount, 1, all - 1);

        // A second has passed since the double click, so this tap counts as a new choice. It lifts
        // the filter, and the total returns to its first value.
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
        // The merchants arrive after 30 seconds and 41 have passed by the end of this run, so the
        // page has to drop them while it stays open.
        client.Run(seconds: 40);
        Assert.Empty(page.paginatedData.items);
    }

    [Fact]
    public void Merchants_who_arrive_first_stand_first()
    {
        client.World.With(static world =>
        {
            // Entered neither by arrival nor by amount, and from two villages: 300 comes after 110
            // seconds, 100 after 50 and 200 after 80. Just sorting by arrival gives 100, 200, 300.
            var villages = world.VillagesOf(world.Human).ToList();
            foreach (var (from, wood, seconds) in new[] { (1, 300, 110), (2, 100, 50), (1, 200, 80) })
                villages[from].Shipments.Add(new() { Id = world.NextId(), ToId = villages[0].Id, Goods = new(wood, 0, 0, 0), Merchants = 1, ArrivesAt = world.Now + seconds });
        });
        client.Open(DetailWindows.Marketplace).SetWindowTab(1);
        client.Run(seconds: 1);
        Assert.Equal(["wood 100", "wood 200", "wood 300"], client.Windows.OpenWindows[^1].Node.Says().Where(static text => text.StartsWith("wood ", StringComparison.Ordinal)));
    }

    [Fact]
    public void Merchants_who_come_home_are_free_again_whatever_page_is_open()
    {
        var market = (MarketplaceWindowController)client.Open(DetailWindows.Marketplace);
        // Not the merchants' own page, which is tab 1, so the head of the window has to keep the
        // count by itself.
        market.SetWindowTab(3);
        client.Run(seconds: 1);
        var (free, trip) = (market.merchantsInfo!.available, Marketplace.GetFromOwnVillageMarketplace(market.currentVillage!.id).ownMerchantsMovements!.Single());
        client.World.With(static world => world.VillagesOf(world.Human).First().Shipments.Clear());
        // Runs until five seconds after the arrival: a trip with 40 seconds left gives 45. The
        // world has already forgotten the shipment, so the merchants are due back by then.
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
        // Order sorts upwards, so the village with the lowest crop balance has to come first.
        Assert.Equal(balances.Order(), balances);

        // Another village than the current one, so that the change of village can be seen, and one
        // with a marketplace to open.
        var row = window.ownVillages.First(static row => row.ownVillage!.id != OwnPlayer.Get().currentVillageId && row.ownVillage.GetBuilding(TypeId.Marketplace) is { level: > 0 });
        client.Wait(window.OpenMarketplace(row));
        client.Run(seconds: 1);
        Assert.Equal(row.ownVillage!.id, OwnPlayer.Get().currentVillageId);
        Assert.Equal(DetailWindows.Marketplace, client.Windows.OpenWindows[^1].WindowID);
        Assert.Equal(1, client.Windows.OpenWindows[^1].currentWindowTab);
    }

    [Fact]
    public void A_granary_that_neither_fills_nor_empties_is_the_last_to_need_somebody()
    {
        var calm = client.World.With(static world =>
        {
            var home = world.VillagesOf(world.Human).First();
            // Adds as many units as there is crop to spare: with 100 produced and 60 eaten, 40
            // more bring the balance to 0. This counts on one crop for each such unit, which the
            // assertion below confirms.
            home.Troops[0] += world.Production(home).Amounts[3] - world.UpkeepOf(home);
            Assert.Equal(world.Production(home).Amounts[3], world.UpkeepOf(home));
            return home.Id;
        });
        var window = (VillageOverviewMainController)client.Open(DetailWindows.VillageOverview);
        // Sorting needs the resources of all rows. More than one row is asked for because All is
        // true of an empty list, and because first and last would be the same in a list of one.
        client.RunUntil(() => window.ownVillages.Count > 1 && window.ownVillages.All(static row => row.ownVillage!.resources is { isFilled: true }));
        var resources = ViewModel.GetInstanceOf<VillageOverviewResourcesController>()!;
        resources.sorting = (int)VillageOverviewResourcesController.SortBy.GranaryLowest;
        // A balance of 0 gives no moment at which the granary is full or empty. Such a village has
        // to come last when the neediest are first, and first when the order is turned round.
        Assert.Equal(calm, window.ownVillages[^1].ownVillage!.id);
        resources.sorting = (int)VillageOverviewResourcesController.SortBy.GranaryHighest;
        Assert.Equal(calm, window.ownVillages[0].ownVillage!.id);
    }
}
