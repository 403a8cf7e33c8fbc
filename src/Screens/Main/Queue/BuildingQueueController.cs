using DODezade.MainUI.UpgradeQueue;
using DODezade.UIComponents.Windows;

namespace Velmora.Screens.Main;

/// <summary>What is being built and researched, as the main screen shows it at its lower edge.</summary>
public class BuildingQueueController : ViewModelWithPolling
{
    private OwnVillage? village;

    /// <summary>Another device may give it work, or let gold finish that.</summary>
    [ObservableValue, PollForUpdates(30, (int)Academy.Query.All)]
    public Academy? academy { get; private set => Set(ref field, value); }

    [ObservableValue, PollForUpdates(30, (int)Smithy.Query.All)]
    public Smithy? smithy { get; private set => Set(ref field, value); }

    [ObservableValue] public ObservableList<BuildEventInQueue> orders { get; } = [];

    /// <summary>The order that the master builder takes up next; shown while nothing is being built.</summary>
    [ObservableValue] public BuildEvent? waiting { get; private set => Set(ref field, value); }

    /// <summary>The research or improvement that ends first; shown while there is nothing else.</summary>
    [ObservableValue] public UnitInDevelopment? study { get; private set => Set(ref field, value); }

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
        StopObserving(academy);
        StopObserving(smithy);
        (village, academy, smithy) = (current, null, null);
        ObserveWhole(village, ShowOrders, deepObserve: true, instantlyCallWhenFilled: true);
    }

    private void ShowOrders()
    {
        FindPlacesOfStudy(village!);
        BuildEventInQueue.Sync(orders, village);
        var isFree = orders.Count == 0;
        waiting = isFree ? village?.buildEvents?.Find(static order => order.typeEnum == BuildEvent.BuildEventType.MasterBuilderTask) : null;
        var studies = (smithy?.unitsUnderResearch ?? []).Append(academy?.unitInDevelopment).OfType<UnitInDevelopment>().ToList();
        study = isFree && waiting is null ? studies.MinBy(static study => study.finishedAt) : null;
        canFinishNow = studies.Count > 0 || orders.Exists(static order => Building.CanBeCompletedImmediately((Building.TypeId)order.buildEvent!.buildingTypeId));
    }

    /// <summary>The first ones may have been built a moment ago.</summary>
    private void FindPlacesOfStudy(OwnVillage current)
    {
        if (academy is null && current.GetBuilding(Building.TypeId.Academy) is not null)
            ObserveWhole(academy = Academy.GetFromOwnVillageAcademy(current.id), ShowOrders, deepObserve: true, instantlyCallWhenFilled: false);
        if (smithy is null && current.GetBuilding(Building.TypeId.Smithy) is not null)
            ObserveWhole(smithy = Smithy.GetFromOwnVillageSmithy(current.id), ShowOrders, deepObserve: true, instantlyCallWhenFilled: false);
    }
}
