using DODezade.MainUI.UpgradeQueue;
using DODezade.Utilities;

namespace Velmora.Screens.Main;

/// <summary>What is being built, as the main screen shows it at its lower edge.</summary>
public class BuildingQueueController : VDMViewModel
{
    private OwnVillage? village;

    [ObservableValue] public ObservableList<BuildEventInQueue> orders { get; } = [];

    [ObservableValue] public GoldActionPrices? prices { get; private set => Set(ref field, value); }

    [ObservableValue] public bool canFinishNow { get; private set => Set(ref field, value); }

    [UICallable]
    public Promise FinishNow() => ImmediateConstruction.Offer();

    [UICallable]
    public void OpenQueue() => Opener.ShowPopup(DetailWindows.ConstructionQueuePopup);

    protected override void OnCreated()
    {
        base.OnCreated();
        prices = BootstrapData.Get().goldActionPrices;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(ShowVillage);
    }

    private void ShowVillage(OwnVillage current)
    {
        StopObserving(village);
        village = current;
        ObserveWhole(village, ShowOrders, deepObserve: true, instantlyCallWhenFilled: true);
    }

    private void ShowOrders()
    {
        BuildEventInQueue.Sync(orders, village);
        canFinishNow = orders.Exists(static order => Building.CanBeCompletedImmediately((Building.TypeId)order.buildEvent!.buildingTypeId));
    }
}
