/*
 * Holds the prices and refunds that windows show against what happens to the stock in a local
 * world. A test opens a window, reads the amounts from its controller, notes the stock, gives or
 * cancels an order and compares the stock again within a small tolerance. Where the world is
 * changed directly, the client has to fetch before its windows can show the change. The test
 * framework makes a new instance for each test, so every one starts with its own client and the
 * village that the constructor prepares.
 */
using DODezade.Scripts.UIComponents.Popups.Cancel;
using DODezade.Scripts.UIComponents.Windows.BreweryWindow;
using DODezade.Scripts.UIComponents.Windows.TownHall;
using DODezade.UIComponents.Windows.SmithyWindow;
using RestAPI.Model;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Economy;

/// <summary>What a page says is what the world then takes and gives back.</summary>
public sealed class AnnouncedCostTests : IDisposable
{
    /// <summary>Fields go on yielding while the page is open.</summary>
    private const int Grown = 5;

    /// <summary>
    /// Made before the constructor's body runs, which already needs its world.
    /// </summary>
    private readonly HeadlessClient client = new();

    public AnnouncedCostTests()
    {
        // The first unit starts at level 4, so the orders in the tests below lead to level 5 and
        // then to level 6. No study is left under way.
        client.World.With(static world =>
        {
            var village = world.State.Villages[0];
            village.Buildings.Where(static building => building.Type is Velmora.Rules.BuildingTypes.Warehouse or Velmora.Rules.BuildingTypes.Granary or Velmora.Rules.BuildingTypes.Smithy)
                .ToList().ForEach(static building => building.Level = 20);
            (village.UnitLevels[0], village.Stock) = (4, [40_000, 40_000, 40_000, 40_000]);
            village.Studies.Clear();
        });
        // The village was changed behind the client's back, so it is read anew before a window is
        // opened upon it.
        OwnVillage.Get(forceRefresh: true, OwnPlayer.Get().currentVillageId);
        client.Run(seconds: 1);
    }

    public void Dispose() => client.Dispose();

    [Fact]
    public void An_improvement_costs_and_gives_back_what_was_said()
    {
        var page = (SmithyResearchTabController)client.Open(DetailWindows.Smithy).SetWindowTab(1)!;
        client.Run(seconds: 1);
        page.SelectTroop(page.selectableAmounts!.selectableUnits.Single(static unit => unit.info!.tid == 1));
        // The price is read before the order is given, since the page may show that of the next
        // level afterwards.
        var price = page.selectedUnitInfo!.upgradeCost!.GetAsArray();
        var before = Stock();
        client.Wait(page.UpgradeUnit());
        AssertAbout(before.Zip(price, static (there, taken) => there - taken), Stock());

        client.Run(seconds: 1);
        // Single holds only while no other improvement is under way, so this order has to be the
        // one given above.
        var popup = client.Opener.ShowPopup<CancelPopupController>(DetailWindows.CancelPopup, popup => popup.Init(page.smithy!.unitsUnderResearch!.Single(), CancelType.Improvement))!;
        var refund = popup.resourceAmounts!.GetAsArray();
        // Between 80 and 90 percent comes back: of 1000 paid, 800 to 900.
        Assert.All(refund.Zip(price), static pair => Assert.InRange(pair.First, 0.8 * pair.Second, 0.9 * pair.Second));
        // Noted anew, because the stock has already lost the price and has gone on growing since.
        before = Stock();
        popup.CancelUpgrade();
        client.Run(seconds: 1);
        AssertAbout(before.Zip(refund, static (there, back) => there + back), Stock());
    }

    [Fact]
    public void An_improvement_that_others_build_upon_says_that_they_go_too()
    {
        client.World.With(static world => world.Human.PlusUntil = world.Now + 1000);
        client.Wait(OwnPlayer.PromiseGet());
        var page = (SmithyResearchTabController)client.Open(DetailWindows.Smithy).SetWindowTab(1)!;
        client.Run(seconds: 1);
        page.SelectTroop(page.selectableAmounts!.selectableUnits.Single(static unit => unit.info!.tid == 1));
        // Ordered twice for the same unit: the first order leads from level 4 to 5, the second
        // builds upon it and leads to 6.
        client.Wait(page.UpgradeUnit());
        client.Run(seconds: 1);
        client.Wait(page.UpgradeUnit());
        client.Run(seconds: 1);
        var popup = client.Opener.ShowPopup<CancelPopupController>(DetailWindows.CancelPopup)!;
        popup.Init(page.smithy!.unitsUnderResearch![1], CancelType.Improvement);
        // Nothing builds upon the last order, so cancelling it drops no other.
        Assert.Equal(0, popup.laterOrders);
        // The same popup is set up again with the first order, so what it says must be worked out
        // anew on each Init.
        popup.Init(page.smithy.unitsUnderResearch[0], CancelType.Improvement);
        client.Run(seconds: 0.2);
        client.Program.Find("Level 6 is dropped, too.");
        AssertGivesBackWhatItSays(popup);
    }

    [Fact]
    public void An_order_that_others_build_upon_names_them_and_all_that_comes_back()
    {
        // The orders are emptied, so that the queue later holds just the four that this test
        // gives.
        client.World.With(static world => (world.Human.PlusUntil, world.Human.Gold, world.State.Villages[0].Orders) = (world.Now + 1000, 100, []));
        client.Wait(OwnPlayer.PromiseGet());
        var village = OwnVillage.GetCurrent()!;
        var house = village.GetBuilding(Building.TypeId.Cranny)!;
        // All four raise the same building, each by one level above the one before; the last two
        // are sent as waiting.
        foreach (var waits in new[] { false, false, true, true })
            client.Wait(StageServiceProvider.Get<IRestApiService>().BuildingApi.BuildingBuild(house.slotId, new(BuildingBuildRequestBody.ActionEnum.Build, house.buildingTypeId, waits)));
        // The orders went straight to the API and past the windows, so the client has to fetch
        // them before the queue is opened.
        client.Wait(OwnVillage.PromiseGet(village.id, OwnVillage.Query.BuildingUpgrade));
        client.Open(DetailWindows.ConstructionQueuePopup);

        // The third one waits for the master builder, and the fourth behind it.
        Ask(2);
        // Row 2 leads to level + 3, so only the order for level + 4 depends on it. With a building
        // at level 1 that would be level 5.
        client.Program.Find($"Level {house.level + 4} is dropped, too.");
        // The question alone must not send anything to the world; after "Keep it" all four orders
        // are still there.
        Assert.Empty(client.World.Received("building/cancel"));
        client.Program.TapText("Keep it");
        client.Run(seconds: 0.5);
        Assert.Equal(4, village.buildEvents!.Count);

        Ask(0);
        // The first order carries the other three, so all of them are named, and the queue is
        // empty after the cancelling.
        client.Program.Find($"Levels {house.level + 2}, {house.level + 3}, {house.level + 4} are dropped, too.");
        AssertGivesBackWhatItSays(ViewModel.GetInstanceOf<CancelPopupController>()!);
        Assert.Empty(village.buildEvents!);

        // The first cross is that of the sheet.
        void Ask(int row)
        {
            // Looked up by its name, so it is found whichever window is the topmost.
            var queue = client.Windows.InstantiatedWindows[DetailWindows.ConstructionQueuePopup];
            client.Program.Tap(queue.Node.GetInChildren<IconButton>().Where(static button => button.Icon == "glyphs/close").ElementAt(row + 1).Box.WorldRect.Center);
            client.Run(seconds: 0.5);
        }
    }

    [Fact]
    public void What_waits_for_gold_says_so()
    {
        client.World.With(static world => (world.Human.PlusUntil, world.Human.Gold, world.State.Villages[0].Orders) = (0, 100, []));
        client.Wait(OwnPlayer.PromiseGet());
        client.Open(DetailWindows.ConstructionQueuePopup);
        foreach (var (gold, isEnough) in new[] { (100, true), (0, false), (1, true) })
        {
            // The window stays open through all three amounts, so what it shows has to follow the
            // fetched gold. The cases 0 and 1 are the two sides of the limit.
            client.World.With(world => world.Human.Gold = gold);
            client.Wait(OwnPlayer.PromiseGet(forceFetch: true));
            client.Run(seconds: 0.5);
            Assert.Equal(isEnough, Prices().Single());
        }

        // The first one takes what there is.
        client.World.With(static world =>
        {
            var waiting = world.State.Villages[0].Orders[^1];
            world.State.Villages[0].Orders.Add(new() { Id = world.NextId(), Slot = waiting.Slot, Type = waiting.Type, Level = waiting.Level + 1, IsWaiting = true });
        });
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id, forceFetch: true));
        client.Run(seconds: 0.5);
        // Gold is still 1 from the last round of the loop, and that is why the second amount falls
        // short.
        Assert.Equal([true, false], Prices());

        // Evaluated anew at each call, so it tells the state of the window at that moment.
        IEnumerable<bool> Prices() => client.Shown<Amount>().Where(static amount => amount.Type == "gold").Select(static amount => amount.Enough);
    }

    [Fact]
    public void What_waits_for_the_master_builder_gives_nothing_back()
    {
        var village = OwnVillage.GetCurrent()!;
        // The waiting order is sent last, because the popup below is opened for the last event of
        // the village.
        foreach (var (type, waits) in new[] { (Building.TypeId.Academy, false), (Building.TypeId.Barracks, false), (Building.TypeId.Cranny, true) })
        {
            client.Wait(StageServiceProvider.Get<IRestApiService>().BuildingApi.BuildingBuild(
                village.GetBuilding(type)!.slotId, new(BuildingBuildRequestBody.ActionEnum.Build, (int)type, waits)));
        }

        client.Wait(OwnVillage.PromiseGet(village.id, OwnVillage.Query.BuildingUpgrade));
        var popup = client.Opener.ShowPopup<CancelPopupController>(DetailWindows.CancelPopup, popup => popup.Init(village.buildEvents![^1], CancelType.Construction))!;
        client.Program.Find("Nothing has been paid for it yet.");
        var before = Stock();
        popup.CancelUpgrade();
        client.Run(seconds: 1);
        // Only the waiting order goes; the two that were begun stay, and the stock is the same but
        // for the yield.
        Assert.Equal(2, village.buildEvents!.Count);
        AssertAbout(before, Stock());
    }

    [Fact]
    public void A_feast_costs_what_was_said()
    {
        var window = (TownHallWindowController)client.Open(DetailWindows.TownHall);
        window.SetWindowTab(1);
        client.Run(seconds: 1);
        client.Program.Find("This feast needs a town hall at level 10.");
        var feast = window.celebrationWithErrors[0].celebration!;
        // Noted right before the order, to keep the yield in between within the tolerance.
        var before = Stock();
        client.Wait(window.StartCelebration(feast));
        AssertAbout(before.Zip(feast.costAmounts!.GetAsArray(), static (there, taken) => there - taken), Stock());
    }

    [Fact]
    public void A_festival_costs_what_was_said()
    {
        var window = (BreweryWindowController)client.Open(DetailWindows.Brewery);
        client.Run(seconds: 1);
        var price = window.resourceCost!.GetAsArray();
        var before = Stock();
        client.Wait(window.StartCelebration());
        // A price of nothing would agree with a stock that does not change, so each amount has to
        // be above zero.
        Assert.All(price, static amount => Assert.True(amount > 0));
        AssertAbout(before.Zip(price, static (there, taken) => there - taken), Stock());
    }

    /// <summary>
    /// Reads stock and refund before it cancels, so the popup must already have been set up with
    /// its order.
    /// </summary>
    private void AssertGivesBackWhatItSays(CancelPopupController popup)
    {
        var (before, refund) = (Stock(), popup.resourceAmounts!.GetAsArray());
        popup.CancelUpgrade();
        client.Run(seconds: 1);
        AssertAbout(before.Zip(refund, static (there, back) => there + back), Stock());
    }

    /// <summary>
    /// Expected comes first, and the tolerance is lopsided: for 30,000 expected, 29,999 to 30,005
    /// will do. One below allows for rounding, the rest for the yield.
    /// </summary>
    private static void AssertAbout(IEnumerable<double> expected, IEnumerable<double> actual) =>
        Assert.All(expected.Zip(actual), static pair => Assert.InRange(pair.Second - pair.First, -1, Grown));

    /// <summary>
    /// Settles the village first, so that the amounts belong to the present moment, and returns a
    /// copy that later changes in the world do not touch.
    /// </summary>
    private double[] Stock() => client.World.With(static world =>
    {
        world.Settle(world.State.Villages[0]);
        return world.State.Villages[0].Stock.ToArray();
    });
}
