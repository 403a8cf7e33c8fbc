/*
 * Splits the current village's orders into those being built and those waiting for the master
 * builder, and shows them beside the research of academy and smithy. A change of village moves the
 * observers to the new one, and their notifications lead back to SplitBuildingQueue, which
 * rebuilds both lists, the gold sums and the flag for finishing at once. While the window is
 * enabled, a repeated call moves the progress on. When nothing is left to show, the window hides
 * itself.
 */
using DODezade.UIComponents.Windows;
using Velmora.Screens.Windows;
using static DODezade.Generated.GraphQL.BuildEvent;

namespace DODezade.MainUI.UpgradeQueue;

/// <summary>What the current village builds and researches, and what waits for the master builder.</summary>
public class UpgradeQueueController : DetailWindowController
{
    private OwnVillage? ownVillage;

    [ObservableValue] public Wallet? wallet { get; private set => Set(ref field, value); }

    [ObservableValue] public GoldActionPrices? priceList { get; private set => Set(ref field, value); }

    [ObservableValue] public ObservableList<BuildEventInQueue> currentlyBuildingEvents { get; } = [];

    [ObservableValue] public ObservableList<BuildEvent> masterBuilderQueue { get; } = [];

    [ObservableValue] public Academy? academy { get; private set => Set(ref field, value); }

    [ObservableValue] public Smithy? smithy { get; private set => Set(ref field, value); }

    [ObservableValue] public bool immediateConstructionNotPossible { get; private set => Set(ref field, value); }

    /// <summary>
    /// An academy or smithy that is not loaded counts as idle here.
    /// </summary>
    private bool researches => academy?.unitInDevelopment is not null || smithy?.unitsUnderResearch is { Count: > 0 };

    /// <summary>Asks first, as everywhere: later levels of the same house would go with it.</summary>
    [UICallable]
    public void CancelUpgrade(BuildEvent eventToCancel)
    {
        if (eventToCancel is null)
            throw new ArgumentNullException(nameof(eventToCancel), "eventToCancel parameter can't be null.");
        Opener.ShowCancelPopupConstruction(Enums.DetailWindows.CancelPopup, eventToCancel);
    }

    [UICallable]
    public Promise ShowCompleteImmediatelyPopup() => ImmediateConstruction.Offer();

    public void SplitBuildingQueue()
    {
        // The rows come first, because the check for immediate construction below reads them.
        BuildEventInQueue.Sync(currentlyBuildingEvents, ownVillage);
        masterBuilderQueue.SyncWith(ownVillage?.buildEvents?.ToArray() ?? [], static order => order.typeEnum == BuildEventType.MasterBuilderTask);
        // The gold adds up along the queue: at a price of 2, the first three orders get 2, 4 and
        // 6. Without a price list each gets 0.
        foreach (var (place, order) in masterBuilderQueue.Index())
            order.goldUntilThen = (place + 1) * (priceList?.masterBuilder ?? 0);
        immediateConstructionNotPossible = !CheckIfImmediateConstructionIsPossible();
        // It may be just about to be shown, and can only be closed when it is open.
        GameHelper.PleaseCallNextFrame(CheckForEmptyEvents);
    }

    public void UpdateBuildEventsProgress()
    {
        var now = GameHelper.GetTimestamp();
        foreach (var row in currentlyBuildingEvents)
            row.UpdateProgress(now);
    }

    /// <summary>
    /// One piece of research or one suitable building is enough; orders waiting for the master
    /// builder don't count. Rows made by Sync have their order set, hence no null check.
    /// </summary>
    public bool CheckIfImmediateConstructionIsPossible() =>
        researches || currentlyBuildingEvents.Exists(static row => Building.CanBeCompletedImmediately((Building.TypeId)row.buildEvent!.buildingTypeId));

    public void CheckForEmptyEvents()
    {
        // Research alone keeps the window open, even with both lists empty.
        if (IsRunning && currentlyBuildingEvents.Count == 0 && masterBuilderQueue.Count == 0 && !researches)
            Hide();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        wallet = OwnPlayer.Get().wallet;
        priceList = BootstrapData.Get().goldActionPrices;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
        // Rows work out their progress only when told the time; OnDisabled ends the repetition
        // with the same method.
        RepeatedCallHelper.RepeatedCalling(UpdateBuildEventsProgress, 1.0, Node);
        SplitBuildingQueue();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        RepeatedCallHelper.StopRepeatedCalling(UpdateBuildEventsProgress);
    }

    private void CurrentVillageChanged(OwnVillage village)
    {
        // Must come before the fields are replaced, or the village left behind would go on
        // triggering SplitBuildingQueue.
        StopObserving(ownVillage);
        StopObserving(academy);
        StopObserving(smithy);
        ownVillage = village;
        // What they worked on may have been finished or given up on another device.
        smithy = Smithy.GetFromOwnVillageSmithy(forceRefresh: true, village.id);
        academy = Academy.GetFromOwnVillageAcademy(forceRefresh: true, village.id);
        ObserveProperty(village, nameof(OwnVillage.buildEvents), SplitBuildingQueue);
        ObserveWhole(academy, SplitBuildingQueue, deepObserve: true, instantlyCallWhenFilled: true);
        ObserveWhole(smithy, SplitBuildingQueue, deepObserve: true, instantlyCallWhenFilled: true);
        // Shows the new village's orders without waiting for an observer to report.
        SplitBuildingQueue();
    }

    [Velmora.Screens.Shell.WindowSample(Enums.DetailWindows.ConstructionQueuePopup)]
    private static void ShowSample() =>
        BuildingWindowSamples.WithOrders(() => Opener.ShowPopup(Enums.DetailWindows.ConstructionQueuePopup)).Done();
}
