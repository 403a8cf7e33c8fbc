using DODezade.UIComponents.Windows.MarketplaceBuilding;

namespace Velmora.Tests.Client.Economy;

public sealed class TradeRouteTests : IDisposable
{
    private readonly HeadlessClient client;

    public TradeRouteTests()
    {
        Log.Output = null;
        client = new();
    }

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_route_is_created_changed_paused_and_deleted()
    {
        var tab = (MarketTradeRoutesController)client.Open(DetailWindows.Marketplace).SetWindowTab(3)!;
        client.Run(seconds: 0.5);
        client.Program.TapText("New trade route");
        client.Run(seconds: 1);
        client.Program.TapText("Hollowfield");
        var add = (TradeRouteAddController)client.Windows.InstantiatedWindows[DetailWindows.TradeRouteAddPopup];
        client.RunUntil(() => add is { currentStep: SendResourcesController.Step.ResourceSelection, merchantsInfo: not null });
        add.AddOneCapacityToResource(1);
        add.SetCurrentStep(2);
        (add.tradeRouteInfo.hours, add.tradeRouteInfo.minutes) = (25, -5);
        Assert.Equal((23, 0), (add.tradeRouteInfo.hours, add.tradeRouteInfo.minutes));
        client.Wait(add.ConfirmCreate());
        client.Run(seconds: 1);
        Assert.False(add.IsRunning);

        tab.SelectRouteSet(tab.marketplace!.tradeRoutes![0]);
        tab.ToggleAllRouteSelection();
        tab.EditSelectedRoutes();
        var edit = (TradeRouteEditController)client.Windows.InstantiatedWindows[DetailWindows.TradeRouteEditPopup];
        client.Run(seconds: 1);
        Assert.Equal((true, 1, 1), (edit.allResourceAmountsSame, edit.desiredRepeats, edit.requiredMerchants));
        edit.SetRepeatAmount(3);
        client.Wait(edit.ConfirmUpdate());
        client.Run(seconds: 1);
        Assert.Equal(3, Assert.Single(tab.activeRoutes).repeat);

        client.World.Faults.AnswerWith(400, times: 1, to: "trade-routes");
        Assert.Equal(1, tab.selectedAmount);
        client.Wait(tab.TogglePauseOnSelected());
        Assert.Single(tab.activeRoutes);
        tab.ToggleAllRouteSelection();
        client.Wait(tab.TogglePauseOnSelected());
        client.Run(seconds: 1);
        Assert.Single(tab.pausedRoutes);

        tab.SetSubTab(MarketTradeRoutesController.SubTab.PausedRoutes);
        tab.ToggleAllRouteSelection();
        tab.DeleteSelected();
        client.Run(seconds: 0.5);
        client.Program.TapText("Delete routes");
        client.Run(seconds: 1);
        Assert.Equal((MarketTradeRoutesController.SubTab.Overview, 0), (tab.currentSubTab, tab.marketplace.tradeRoutes!.Count));
    }
}
