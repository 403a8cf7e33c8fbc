/*
 * Drives a headless client against a simulated world to check how gold is bought, what it unlocks
 * and how it is paid out again. A test as a rule writes its starting state into the world with
 * World.With, lets the client fetch it through Wait, opens a window and taps, then compares the
 * world or the view models with what is due. Run and RunUntil let time go by between a tap and its
 * effect. The purchase tests either register the world's address with OwnWorlds or swap the store
 * for SilentStore, and some do both; Dispose takes the registration back.
 */
using DODezade.MainUI.SwipeableMenus;
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.GoldClub;
using DODezade.UIComponents.Windows.GoldShop;
using DODezade.UIComponents.Windows.MarketplaceBuilding;
using Plugins.Modules.Ads.Code;
using Velmora.Game.Plugins;
using Velmora.Game.Session;
using Velmora.LocalWorld.Simulation;
using Velmora.Screens.Kit;
using Velmora.Screens.Main;
using Velmora.Screens.Shell;

namespace Velmora.Tests.Client.Economy;

/// <summary>What gold opens, and how it is come by, each from its entrance to its effect.</summary>
public sealed class GoldWindowTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so no case sees the windows or
    /// the world of another through this field.
    /// </summary>
    private readonly HeadlessClient client = new();

    public void Dispose()
    {
        // OwnWorlds is reached statically and outlives the instance, so a registration left here
        // would still hold for the next test. Forget also runs after tests that registered
        // nothing.
        OwnWorlds.Forget();
        client.Dispose();
    }

    [Fact]
    public void Gold_costs_nothing_in_a_world_of_ones_own()
    {
        // Taking the part after "://" works whether or not the stored address names a scheme;
        // Authority then keeps host and port and drops any path. Without this entry the client
        // would not know the world as the player's own.
        OwnWorlds.Know(new Uri($"http://{StoredSession.Address.Split("://")[^1]}").Authority, "", "");
        var gold = OwnPlayer.Get().wallet!.goldAmount;
        // The button has no text of its own to search for, so it is found by its tip. Single fails
        // if the top menu has none or two of them.
        var plus = ViewModel.GetInstanceOf<TopMenuController>()!.Node.GetInChildren<IconButton>().Single(static button => button.Node.Get<Tip>()?.Text == "Buy gold");
        client.Program.Tap(plus.Box.WorldRect.Center);
        // The products arrive some time after the window does. The list is complete for this test
        // once several are there and no best seller has been set apart from them.
        client.RunUntil(static () => ViewModel.GetInstanceOf<BuyGoldController>() is { bestSellerAppProduct: null, remainingAppProducts.Count: > 1 });
        client.Run(seconds: 0.5);
        Assert.Equal([50, 150, 400, 1000, 2500], ViewModel.GetInstanceOf<BuyGoldController>()!.remainingAppProducts.Select(static product => product.creditAmount));
        client.Program.TapText("Take");
        client.RunUntil(() => OwnPlayer.Get().wallet!.goldAmount > gold);
        // Read again after the first payment, so that the second tap is compared with the raised
        // amount and not with the one from the start.
        gold = OwnPlayer.Get().wallet!.goldAmount;
        client.Program.TapText("Take");
        client.Run(seconds: 1);
        Assert.Equal(gold, OwnPlayer.Get().wallet!.goldAmount);

        // The argument is the whole price, not what is missing. With a price 120 above the wallet,
        // neededGold is 120, and of 50, 150, 400, 1000 and 2500 the smallest that covers it, 150,
        // is chosen beforehand.
        client.Opener.ShowGoldShop(OwnPlayer.Get().wallet!.goldAmount + 120);
        var shop = ViewModel.GetInstanceOf<BuyGoldController>()!;
        Assert.Equal((120, 150), (shop.neededGold, shop.remainingAppProducts.Find(product => product.id == shop.selectedProductId)!.creditAmount));
        // The first product brings 50, so 120 - 50 = 70 are still missing. The open shop has to
        // count that anew by itself.
        shop.Purchase(shop.remainingAppProducts[0].code!);
        client.RunUntil(() => shop.neededGold == 70);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void Whoever_has_more_waves_already_closes_the_offer()
    {
        client.Open(DetailWindows.WaveBuilderActivationPopup);
        // Find throws if the text is nowhere to be seen, so this line alone checks that the offer
        // is still open to a refusal.
        client.Program.Find("Not now");
        client.World.With(static world => world.VillagesOf(world.Human).First().HasWaveBuilder = true);
        // The popup stays open while the village is fetched again; it must change its buttons on
        // the new data and not only when it is next opened.
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        client.Run(seconds: 0.5);
        Assert.Equal("Close", Assert.Single(client.Shown<Button>(), static button => button is not CloseButton).Text);
    }

    /// <summary>Plus, wood, clay, iron and crop, from top to bottom.</summary>
    [Fact]
    public void The_third_advantage_extends_itself_until_the_player_says_no()
    {
        client.World.With(static world =>
        {
            world.Human.Prolongs.Clear();
            // Plus and the first three bonuses run for another day (86,400 seconds).
            // BonusUntil[3], the crop, is left as it is, which is why four tick boxes and not five
            // are expected below.
            world.Human.PlusUntil = world.Human.BonusUntil[0] = world.Human.BonusUntil[1] = world.Human.BonusUntil[2] = world.Now + 86_400;
        });
        client.Wait(OwnPlayer.PromiseGet());
        client.Open(DetailWindows.GoldShopAdvantagesPopup);
        // Counted from 0 in the order plus, wood, clay, iron, so 2 is clay.
        var third = client.Shown<TickBox>().ElementAt(2);
        client.Tap(third);
        // Read from the world and not from the box: the wish must have arrived there, and for clay
        // alone.
        Assert.Equal(["productionboostClay"], client.World.With(static world => world.Human.Prolongs.ToArray()));
        Assert.Equal([false, false, true, false], client.Shown<TickBox>().Select(static box => box.IsOn));
        client.Tap(third);
        Assert.Empty(client.World.With(static world => world.Human.Prolongs.ToArray()));
    }

    [Fact]
    public void Whoever_came_for_a_price_can_put_it_aside()
    {
        OwnWorlds.Know(new Uri($"http://{StoredSession.Address.Split("://")[^1]}").Authority, "", "");
        client.Opener.ShowGoldShop(OwnPlayer.Get().wallet!.goldAmount + 120);
        var shop = ViewModel.GetInstanceOf<BuyGoldController>()!;
        // A product is chosen only after the list has come. Before that, an empty choice would
        // prove nothing about the price being put aside.
        client.RunUntil(() => shop.selectedProductId is { Length: > 0 });
        client.Run(seconds: 0.5);
        // Among the icon buttons of the shop just one is running, the one that puts the price
        // aside.
        client.Program.Tap(shop.Node.GetInChildren<IconButton>().Single(static button => button.IsRunning).Box.WorldRect.Center);
        client.Run(seconds: 0.2);
        // Both go together: no missing amount is left, and the product that was chosen because of
        // it is let go as well.
        Assert.Equal((null, ""), (shop.neededGold, shop.selectedProductId));
        Assert.Throws<InvalidOperationException>(() => client.Program.Find("You need 120 gold more."));
    }

    [Fact]
    public void The_shop_opens_as_soon_as_the_server_is_out_of_trouble()
    {
        OwnWorlds.Know(new Uri($"http://{StoredSession.Address.Split("://")[^1]}").Authority, "", "");
        // The fault is repeated int.MaxValue times, so it lasts until Clear. The body is no JSON,
        // as when something in front of the server answers in its place.
        client.World.Faults.AnswerWith(503, int.MaxValue, to: "", body: "<html>");
        client.Open(DetailWindows.GoldShop);
        client.Program.TapText("Buy gold");
        client.Run(seconds: 20);
        // After 20 seconds of failures the player is still asked to wait; the shop must not yet
        // have given up with "gold_noStore".
        client.Program.Find(Translate.DoTranslate("pleaseWait"));
        Assert.Throws<InvalidOperationException>(() => client.Program.Find(Translate.DoTranslate("gold_noStore")));

        client.World.Faults.Clear();
        // Nobody taps again after the fault has ended, so the client has to ask anew of its own
        // accord, and within ten seconds.
        client.RunUntil(static () => ViewModel.GetInstanceOf<BuyGoldController>() is { remainingAppProducts.Count: > 1 }, atMost: 10);
    }

    /// <summary>
    /// The number picks one of several "Start" buttons in the window, counted from 0. It serves
    /// both for reading the price and for tapping, so the two must count the same buttons.
    /// </summary>
    [Theory]
    [InlineData(DetailWindows.GoldShop, 0)]
    [InlineData(DetailWindows.GoldShop, 3)]
    [InlineData(DetailWindows.GoldShopAdvantagesPopup, 2)]
    [InlineData(DetailWindows.ResourceOverview, 0)]
    public void Gold_is_spent_after_a_question_and_once_however_often_somebody_taps(DetailWindows window, int which)
    {
        // Everything has run out at 0, so the advantages can be started, and 100 gold makes the
        // sum at the end easy to follow.
        client.World.With(static world => (world.Human.Gold, world.Human.PlusUntil, world.Human.BonusUntil) = (100, 0, new long[4]));
        client.Wait(OwnPlayer.PromiseGet());
        client.Open(window);
        client.Run(seconds: 1);
        // Read before the tap, because afterwards the question has a "Start" button of its own.
        var price = client.Shown<Button>().Where(static button => button.Text == "Start").ElementAt(which).Price;
        client.Tap("production_boostButton", which);
        // The first tap only asks; nothing may be taken before the answer.
        Assert.Equal(100, Gold());

        // Single also makes sure that the question alone offers "Start" now.
        var yes = client.Shown<Button>().Single(static button => button.Text == "Start");
        for (var i = 0; i < 40; i++)
        {
            // Click goes to the button object itself and not to a place on the screen, so the taps
            // go on for four seconds even if the question has closed meanwhile.
            yes.Click();
            client.Run(seconds: 0.1);
        }

        client.Run(seconds: 1);
        // The price is gone once, in the world and in the wallet the client shows. A second
        // payment would leave 100 - 2 × price.
        Assert.Equal((100 - price, 100 - price), (Gold(), OwnPlayer.Get().wallet!.goldAmount));

        int Gold() => client.World.With(static world => world.Human.Gold);
    }

    [Fact]
    public void Builders_hurry_after_a_video()
    {
        // The pretended adverts are installed before Init starts the advert service; keep that
        // order. The salt is taken from the default settings of a world.
        PretendedAdverts.Install(new WorldSettings().AdvertSalt);
        AdsModuleService.Instance!.Init();
        var window = client.Open(DetailWindows.MultiBuilding);
        var offer = window.Node.GetInChildren<GenericUpgradeTabController>().Single();
        // Noted before the video, since the offer may show another building once this one is under
        // way.
        var (slot, seconds) = (offer.selectedBuilding!.building!.slotId, offer.selectedBuilding.buildingTimeWithBoost);
        Press(window, "Watch");
        client.Run(seconds: 1);
        // The first "Watch" opens a popup, and the one in that topmost window starts the video.
        Press(client.Windows.OpenWindows[^1], "Watch");
        client.RunUntil(() => OwnVillage.GetCurrent()!.buildEvents!.Exists(order => order.slotId == slot), atMost: 30);
        // The time left should be the shortened one. Up to 20 seconds may have passed since the
        // order was given, and 5 more are allowed for rounding and clocks.
        Assert.InRange(OwnVillage.GetCurrent()!.buildEvents!.First(order => order.slotId == slot).timestamp - GameHelper.GetTimestamp(), seconds - 20, seconds + 5);
        client.RunUntil(() => ViewModel.GetInstanceOf<BuildingQueueController>()!.orders.Exists(order => order.buildEvent!.slotId == slot));
        // The queue must show the order as begun about now: at most 20 seconds ago and no more
        // than 5 ahead.
        Assert.InRange(ViewModel.GetInstanceOf<BuildingQueueController>()!.orders.Find(order => order.buildEvent!.slotId == slot)!.startTime - GameHelper.GetTimestamp(), -20, 5);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void A_reward_that_the_world_refuses_is_not_promised()
    {
        PretendedAdverts.Install(new WorldSettings().AdvertSalt);
        AdsModuleService.Instance!.Init();
        // Only the report that a video has ended is refused, so the video itself runs as usual.
        client.World.Faults.AnswerWith(503, to: "adsales/ends");
        Press(client.Open(DetailWindows.MultiBuilding), "Watch");
        client.Run(seconds: 1);
        Press(client.Windows.OpenWindows[^1], "Watch");
        // Without waiting for the report to arrive, the missing message below could simply mean
        // that the video was still running.
        client.RunUntil(() => client.World.Received("adsales/ends").Count > 0, atMost: 30);
        client.Run(seconds: 0.5);
        // Looks through the labels on all canvases, as the message need not belong to a window.
        Assert.DoesNotContain(Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<Label>()), static label => label.Text == Translate.DoTranslate("ad_successful"));
    }

    [Fact]
    public void What_gold_sells_is_closed_without_it()
    {
        client.World.With(static world => (world.Human.GoldClub, world.Human.PlusUntil) = (false, 0));
        client.Wait(OwnPlayer.PromiseGet(forceFetch: true));
        // For each window, the page that is closed without gold and the offer that has to appear
        // when it is tapped.
        foreach (var (window, page, offer) in new[]
        {
            (DetailWindows.Marketplace, "Routes", DetailWindows.GoldActivationPopup),
            (DetailWindows.VillageOverview, "Culture", DetailWindows.GoldShopAdvantagesPopup),
            (DetailWindows.MainMenuPopup, "Crop finder", DetailWindows.GoldActivationPopup),
        })
        {
            var opened = client.Open(window);
            // A tab is marked if it is the one under test; in the village overview "Troops" is
            // marked too. Any other tab with a mark fails, just as a missing mark does.
            Assert.All(opened.Node.GetInChildren<Tab>(), tab => Assert.Equal(tab.Text == page || (window, tab.Text) == (DetailWindows.VillageOverview, "Troops"), tab.CostsGold));
            client.Program.TapText(page);
            client.Run(seconds: 0.5);
            Assert.Equal(offer, client.Windows.OpenWindows[^1].WindowID);
        }

        client.Open(DetailWindows.SendResourcesPopup);
        var sending = (SendResourcesController)client.Windows.InstantiatedWindows[DetailWindows.SendResourcesPopup];
        // Set in code as the slider would do it. Without the club or plus the number falls back to
        // 1 and the offer opens on top.
        sending.repeatAmount = 3;
        client.Run(seconds: 0.5);
        Assert.Equal((1, DetailWindows.GoldActivationPopup), (sending.repeatAmount, client.Windows.OpenWindows[^1].WindowID));

        client.World.With(static world => world.Human.Gold = 500);
        client.Wait(OwnPlayer.PromiseGet(forceFetch: true));
        client.Program.TapText("Join");
        client.RunUntil(static () => OwnPlayer.Get().goldFeatures!.goldClub);
        client.Run(seconds: 0.5);
        // The 3 that was refused above was remembered, and comes back by itself once the player
        // has joined.
        Assert.Equal(3, sending.repeatAmount);

        Assert.DoesNotContain(client.Open(DetailWindows.Marketplace).Node.GetInChildren<Tab>(), static tab => tab.CostsGold);

        // Nobody is asked to join twice.
        client.Open(DetailWindows.GoldActivationPopup);
        client.Program.Find("You are in the gold club.");
        Assert.DoesNotContain(client.Windows.OpenWindows[^1].Node.GetInChildren<Button>(), static button => button.Text == "Join");
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void Merchants_go_once_if_the_player_has_taken_back_his_wish_for_more()
    {
        client.World.With(static world => (world.Human.GoldClub, world.Human.PlusUntil) = (false, 0));
        client.Wait(OwnPlayer.PromiseGet(forceFetch: true));
        client.Open(DetailWindows.SendResourcesPopup);
        var sending = (SendResourcesController)client.Windows.InstantiatedWindows[DetailWindows.SendResourcesPopup];
        // More than one run is not to be had yet, so this opens the offer, which is hidden on the
        // next line without an answer.
        sending.repeatAmount = 2;
        client.Windows.OpenWindows[^1].Hide();
        sending.repeatAmount = 1;
        client.World.With(static world => world.Human.PlusUntil = world.Now + 86_400);
        client.Wait(OwnPlayer.PromiseGet(forceFetch: true));
        client.Run(seconds: 0.5);
        // Most is 2 by now, so the earlier wish could be met. It still stays at 1, because the
        // player chose 1 after it.
        Assert.Equal((2, 1), (MerchantRuns.Most, sending.repeatAmount));
    }

    [Fact]
    public void Who_joins_for_a_page_gets_to_it()
    {
        client.World.With(static world => (world.Human.Gold, world.Human.GoldClub) = (500, false));
        client.Wait(OwnPlayer.PromiseGet(forceFetch: true));
        var market = client.Open(DetailWindows.Marketplace);
        var before = market.currentWindowTab;
        client.Program.TapText("Routes");
        client.Run(seconds: 0.5);
        client.Program.TapText("Not now");
        client.Run(seconds: 0.5);
        // Whoever declines stays on the page he came from; the closed one must not show behind the
        // offer.
        Assert.Equal(before, market.currentWindowTab);

        client.Program.TapText("Routes");
        client.Run(seconds: 0.5);
        client.Program.TapText("Join");
        client.Run(seconds: 1);
        // Joining leads on to the page that was asked for, tab 3, and the offer has closed: the
        // market is the only window left.
        Assert.Equal((3, market), (market.currentWindowTab, Assert.Single(client.Windows.OpenWindows)));
    }

    [Fact]
    public void An_offer_begins_with_what_led_to_it_and_closes_when_it_is_taken()
    {
        client.World.With(static world => (world.Human.Gold, world.Human.GoldClub, world.Human.PlusUntil) = (500, false, 0));
        client.Wait(OwnPlayer.PromiseGet(forceFetch: true));
        client.Opener.ShowGoldClubPopup(GoldClubFeature.CropFinderOnTheMap);
        client.Run(seconds: 0.5);
        client.Program.TapText("Not now");
        client.Open(DetailWindows.Marketplace);
        client.Program.TapText("Routes");
        client.Run(seconds: 0.5);
        // The first offer was opened for the crop finder. This one comes from a tab and names no
        // feature, so nothing of the earlier one may be left over.
        Assert.Null(((GoldClubActivationController)client.Windows.OpenWindows[^1]).currentFeature);

        client.Windows.HideAll();
        client.Opener.ShowGoldShopAdvantagesController(GoldShopAdvantagesController.PlusFeature.DirectLinks);
        client.Run(seconds: 0.5);
        var plus = client.Windows.OpenWindows[^1];
        // The line for the feature that led here has to stand first in the list, before the other
        // advantages.
        Assert.Equal("DirectLinks", plus.Node.GetInChildren<VelmoraPlusBrowserOnlyChecker>().Select(static line => (GoldShopAdvantagesController.PlusFeature)line.plusFeature).First().ToString());
        Press(plus, "Start");
        client.Run(seconds: 1);
        // "Start" only asks; the purchase goes through with this answer.
        client.Agree();
        Assert.True(OwnPlayer.Get().goldFeatures!.velmoraPlus!.isActive);
        Assert.False(plus.IsRunning);
    }

    [Fact]
    public void Who_pays_is_told_in_the_same_popup_what_became_of_it()
    {
        ((BuildSettingsService)StageServiceProvider.Get<IBuildSettingsService>()).ImportSettings("""{"isDevelopBuild": true}""");
        var gold = OwnPlayer.Get().wallet!.goldAmount;
        client.Opener.ShowGoldShop();
        var shop = ViewModel.GetInstanceOf<BuyGoldController>()!;
        client.RunUntil(() => shop.remainingAppProducts.Count > 1);
        client.Run(seconds: 0.5);
        client.Program.TapText("0.00 €");
        client.Run(seconds: 3);
        var popup = (BuyGoldInProgressPopup)client.Windows.OpenWindows[^1];
        Assert.Equal(BuyGoldInProgressPopup.State.Success, popup.currentState);
        Assert.True(OwnPlayer.Get().wallet!.goldAmount > gold);

        popup.Hide();
        // Refuses just the next request to "coinvault", so the second purchase fails where the
        // first went through.
        client.World.Faults.AnswerWith(400, times: 1, to: "coinvault");
        client.Program.TapText("0.00 €");
        client.Run(seconds: 1);
        // Still the popup object of the first purchase: it is used again and has to drop its
        // success. An answer that refuses is not a timeout, and the two are told apart.
        Assert.Equal((BuyGoldInProgressPopup.State.Fail, false), (popup.currentState, popup.isTimeoutError));
    }

    [Fact]
    public void A_purchase_waits_its_own_minute_whatever_was_begun_before_it()
    {
        OwnWorlds.Know(new Uri($"http://{StoredSession.Address.Split("://")[^1]}").Authority, "", "");
        // A store that never answers leaves only the popup's own clock to end the waiting.
        OutsideServices.Store = new SilentStore();
        client.Opener.ShowGoldShop();
        var shop = ViewModel.GetInstanceOf<BuyGoldController>()!;
        client.RunUntil(() => shop.remainingAppProducts.Count > 1);
        shop.Purchase(shop.remainingAppProducts[0].code!);
        client.Run(seconds: 40);
        client.Windows.OpenWindows[^1].Hide();
        shop.Purchase(shop.remainingAppProducts[1].code!);
        var second = (BuyGoldInProgressPopup)client.Windows.OpenWindows[^1];
        client.Run(seconds: 40);
        // 80 seconds have gone by since the first purchase and 40 since the second. If the first
        // one's minute still counted, it would have ended this popup after 20.
        Assert.Equal(BuyGoldInProgressPopup.State.WaitingForData, second.currentState);
        client.Run(seconds: 21);
        // 40 + 21 = 61 seconds, just past the second purchase's own minute.
        Assert.Equal((BuyGoldInProgressPopup.State.Fail, true), (second.currentState, second.isTimeoutError));
    }

    [Fact]
    public void A_shop_that_cannot_be_opened_says_so_at_once()
    {
        OwnWorlds.Know(new Uri($"http://{StoredSession.Address.Split("://")[^1]}").Authority, "", "");
        // Open is rejected here, unlike in the test above, where the store opens and then stays
        // silent.
        OutsideServices.Store = new SilentStore { IsClosed = true };
        client.Opener.ShowGoldShop();
        // The list of products fills even though the store is closed, so the failure shows only
        // when something is bought.
        client.RunUntil(static () => ViewModel.GetInstanceOf<BuyGoldController>()!.remainingAppProducts.Count > 1);
        client.Run(seconds: 0.5);
        client.Program.TapText("Take");
        client.Run(seconds: 0.5);
        client.Program.Find(Translate.DoTranslate("goldShop_transactionFailed"));
    }

    /// <summary>
    /// Looks only inside the given window, since the same text may stand in several. The start of
    /// the text is enough, so a button may say more after it. The tap goes to the middle of the
    /// first match, and First throws if there is none.
    /// </summary>
    private void Press(DetailWindowController window, string text) =>
        client.Program.Tap(window.Node.GetInChildren<Button>().First(button => button.Text.StartsWith(text, StringComparison.Ordinal)).Box.WorldRect.Center);

    /// <summary>Takes every order and never says what became of it.</summary>
    private sealed class SilentStore : IStore
    {
        public bool IsClosed { get; init; }

        /// <summary>
        /// Subscribers are neither kept nor called, so the shop can never hear from this store that
        /// something was paid.
        /// </summary>
        public event Action<StoreProduct>? Paid { add { } remove { } }

        public event Action? PurchaseFailed { add { } remove { } }

        /// <summary>
        /// Gives one product for each id, in the same order and with a made-up price, or a rejected
        /// promise if the store is closed. Either way the promise is settled at once.
        /// </summary>
        public Promise<IReadOnlyList<StoreProduct>> Open(IReadOnlyList<string> productIds) => IsClosed
            ? Promise<IReadOnlyList<StoreProduct>>.Rejected(new InvalidOperationException("No account."))
            : Promise<IReadOnlyList<StoreProduct>>.Resolved([.. productIds.Select(static id => new StoreProduct(id, new("1 €", id, "", "EUR", 1)))]);

        /// <summary>
        /// Does nothing and raises no event, which is what keeps a purchase waiting.
        /// </summary>
        public void Purchase(StoreProduct product)
        {
        }

        public void Confirm(StoreProduct product)
        {
        }
    }
}
