/*
 * Plays one building story through a headless client: a woodcutter field is upgraded, a Treasury
 * is built on a free place, one Warehouse order is cancelled and another is finished for gold. A
 * single fact runs the four steps in order on one client, so each step starts from the village
 * that the step before has left, with an empty build queue and no open window. Taps go to a
 * building's place on the screen or to visible text. Results are read from the client's own
 * village and wallet, and from the requests that the test world received.
 */
using DODezade.ResourceFields;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.Scripts.UIComponents.Popups.Cancel;
using DODezade.UIComponents.Popups.ConstructImmediately;
using DODezade.VillageView;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace Velmora.Tests.Client.Economy;

/// <summary>Tap a place, read what the next level brings, pay, see it grow: with the player's fingers alone.</summary>
public sealed class BuildingCircleTests : IDisposable
{
    private readonly HeadlessClient client;

    public BuildingCircleTests()
    {
        // Low levels, so that nobody has to wait for hours.
        client = new(static world =>
        {
            var village = world.State.Villages.First(village => village.Id == world.State.Players[0].CurrentVillageId);
            // The first woodcutter found is brought to level 1, because UpgradeField looks for a
            // field of just that type and level.
            village.Buildings.Find(static field => field.Type == (int)TypeId.Woodcutter)!.Level = 1;
        });
        client.Run(seconds: 1);
    }

    private static OwnVillage Village => OwnVillage.GetCurrent()!;

    private static ResourceAmounts Stock => new(Village.resources!.resourceAmounts);

    public void Dispose() => client.Dispose();

    [Fact]
    public void The_whole_circle()
    {
        // The order matters: BuildOnFreePlace leaves the client in the village view, where
        // OrderWarehouse finds its building, and an order left over from one step would break the
        // Assert.Single on the queue in the next.
        UpgradeField();
        BuildOnFreePlace();
        CancelOrder();
        FinishForGold();
        Assert.Empty(client.Program.Errors);
    }

    private void UpgradeField()
    {
        StageServiceProvider.Get<ISharedUIService>().MainUIStateController!.SwitchToResourcesView();
        client.Run(seconds: 2);
        var field = ViewModel.GetInstanceOf<ResourceFieldsController>()!.resourceFields.First(static field => field.building is { level: 1, typeIdEnum: TypeId.Woodcutter });
        TapWorld(field);
        var (cost, before) = (field.nextBuildingLevelData!.buildCostObject!, Stock);
        // Taken before the order: production now plus what the next level adds. A production of 40
        // and a difference of 7 promise at least 47 once level 2 stands.
        var promised = Village.resources!.lumberProduction + (int)field.levelDifferenceData!.effectValue!;
        client.Program.TapText("Upgrade");
        // Tapped twice with no run in between, yet the world may receive just one build request.
        client.Program.TapText("Upgrade");
        client.Run(seconds: 1);

        Assert.Single(client.World.Received("building/build"));
        Assert.Empty(client.Windows.OpenWindows);
        AssertPaid(before, cost);
        var order = Assert.Single(Village.buildEvents!);

        // The order's timestamp is the moment it ends, so the limit is the time left plus four
        // seconds: 90 seconds left give 94.
        client.RunUntil(() => Village.buildings!.Find(building => building.slotId == field.building!.slotId)!.level == 2, atMost: order.timestamp - GameHelper.GetTimestamp() + 4);
        Assert.Empty(Village.buildEvents!);
        Assert.True(Village.resources.lumberProduction >= promised);
    }

    private void BuildOnFreePlace()
    {
        StageServiceProvider.Get<ISharedUIService>().MainUIStateController!.SwitchToVillageView();
        client.Run(seconds: 2);
        var place = ViewModel.GetInstanceOf<VillageController>()!.emptySlots[0];
        var slot = place.building!.slotId;
        TapWorld(place);
        client.Program.TapText("Village 1 / 3");
        client.Run(seconds: 0.2);
        client.Program.TapText("Treasury");
        client.Run(seconds: 0.5);
        var before = Stock;
        client.Program.TapText("Build");
        client.Run(seconds: 1);

        Assert.Empty(client.Windows.OpenWindows);
        AssertPaid(before, BootstrapData.Get().buildings!.Find(static definition => definition.type == (int)TypeId.Treasury)!.levels![0].buildCostObject!);
        var order = Assert.Single(Village.buildEvents!);
        client.RunUntil(() => Village.GetBuilding(TypeId.Treasury) is { level: 1 }, atMost: order.timestamp - GameHelper.GetTimestamp() + 4);
        Assert.Equal(slot, Village.GetBuilding(TypeId.Treasury)!.slotId);
    }

    private void CancelOrder()
    {
        OrderWarehouse();
        // Read after the Warehouse has been paid for, so that the later difference is the refund
        // alone.
        var before = Stock;
        client.Opener.ShowPopup(DetailWindows.ConstructionQueuePopup);
        client.Run(seconds: 0.5);
        ViewModel.GetInstanceOf<Velmora.Screens.Windows.CancelButtonController>()!.Ask();
        client.Run(seconds: 0.5);
        var refund = new ResourceAmounts(((CancelPopupController)client.Windows.InstantiatedWindows[DetailWindows.CancelPopup]).resourceAmounts);
        client.Program.TapText("Cancel construction");
        client.Run(seconds: 1);

        Assert.Empty(Village.buildEvents!);
        Assert.Empty(client.Windows.OpenWindows);
        // A refund counts as a negative cost: with 500 before and 80 coming back, AssertPaid
        // accepts 580 to 585.
        refund.Multiply(-1);
        AssertPaid(before, refund);
    }

    private void FinishForGold()
    {
        var level = Village.GetBuilding(TypeId.Warehouse)!.level;
        var gold = OwnPlayer.Get().wallet!.goldAmount;
        OrderWarehouse();
        client.Program.Tap(client.Program.Find("Warehouse " + (level + 1)).Box.WorldRect.Center);
        client.Run(seconds: 0.5);
        client.Program.TapText("Finish now");
        client.Run(seconds: 0.5);
        var popup = (ConstructImmediatelyController)client.Windows.InstantiatedWindows[DetailWindows.ConstructImmediatelyPopup];
        // The first "Finish now" opens this popup and the second one pays, so the price is checked
        // while the wallet is still untouched.
        Assert.Equal((gold, gold - popup.goldAmount), (popup.wallet!.goldAmount, popup.goldLeft));
        client.Program.TapText("Finish now");
        client.Run(seconds: 1);

        Assert.Equal((level + 1, gold - popup.goldAmount), (Village.GetBuilding(TypeId.Warehouse)!.level, OwnPlayer.Get().wallet!.goldAmount));
        Assert.Empty(client.Windows.OpenWindows);
    }

    private void OrderWarehouse()
    {
        TapWorld(ViewModel.GetInstanceOf<VillageController>()!.buildings.First(static slot => slot.building!.typeIdEnum == TypeId.Warehouse));
        client.Program.TapText("Upgrade");
        client.Run(seconds: 1);
        Assert.Single(Village.buildEvents!);
    }

    private void TapWorld(BuildingInfo slot)
    {
        var place = slot.villagePosition!.position;
        client.Program.Tap(Camera.Main!.ToScreen(new(place.X, place.Y + 10)));
        client.Run(seconds: 1);
        // Fails if the tap opened nothing, and also if a window was open before it.
        Assert.Single(client.Windows.OpenWindows);
    }

    /// <summary>But for what grew meanwhile.</summary>
    private static void AssertPaid(ResourceAmounts before, ResourceAmounts cost)
    {
        // Production goes on while the client runs, so up to 5 above the exact rest is accepted:
        // 800 less 300 may be 500 to 505.
        for (var type = 1; type <= 4; type++)
            Assert.InRange(Stock.Get(type), before.Get(type) - cost.Get(type), before.Get(type) - cost.Get(type) + 5);
    }
}
