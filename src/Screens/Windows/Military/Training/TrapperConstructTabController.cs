/*
 * Orders traps and works out how many more can be built from the trappers' capacity, the traps
 * there are, those in production and the stock. CurrentVillageChanged observes the village's
 * trapper data and the total effect of the window's buildings; a change in either leads to
 * SetupTrainableUnits, which counts anew. Train sends the order, then clears the choice and has
 * trapper and resources fetched again.
 */
using DODezade.Scripts.UIComponents.Windows;
using DODezade.UIComponents.Windows.Barracks;
using RestAPI.Model;

namespace DODezade.UIComponents.Windows.TrapperWindow;

/// <summary>Builds traps, as many as all trappers of the village can look after.</summary>
public class TrapperConstructTabController : UnitsTrainingTabController
{
    [ObservableValue] public Trapper? trapper { get; private set => Set(ref field, value); }

    /// <summary>
    /// True once standing traps and those in production use up the capacity, whatever the stock
    /// would pay for.
    /// </summary>
    [ObservableValue] public bool maxTrapsBuilt { get; private set => Set(ref field, value); }

    /// <summary>As many as there can be.</summary>
    [ObservableValue] public int capacity { get; private set => Set(ref field, value); }

    [UICallable]
    public override async Promise Train()
    {
        // Kept from before the wait, so that the refresh and the clearing concern the order that
        // was sent, not what is on the page by then.
        var (choice, village) = (Choice, currentVillage!.id);
        await StageServiceProvider.Get<IRestApiService>().TrapperApi.BuildTraps(
            new(BuildTrapsRequest.ActionEnum.BuildTraps, selectableAmounts!.selectableUnits[0].selectedAmount, village));
        Forget(choice);
        Trapper.GetFromOwnVillageTrapper(forceRefresh: true, village);
        OwnVillage.Get(forceRefresh: true, village, OwnVillage.Query.Resources);
        Tell("trapper_started");
    }

    protected override void CurrentVillageChanged(OwnVillage newVillage)
    {
        if (!IsRunning)
            return;
        StopObserving(trapper);
        currentVillage = newVillage;
        trapper = Trapper.GetFromOwnVillageTrapper(forceRefresh: true, newVillage.id);
        ObserveWhole(trapper, SetupCurrentVillage);
        parentWindowController?.ObservePropertyByName(nameof(MultiBuildingDetailWindowController.totalEffectValue), SetupTrainableUnits);
        SetupCurrentVillage();
    }

    protected override void OnDisabled()
    {
        // Must name the same property and method as the call in CurrentVillageChanged, or the
        // window would go on calling a closed page.
        parentWindowController?.StopObserving(nameof(MultiBuildingDetailWindowController.totalEffectValue), SetupTrainableUnits);
        base.OnDisabled();
    }

    protected override void SetupCurrentVillage()
    {
        base.SetupCurrentVillage();
        // The base method has just shown the queue without the trapper data, which for this
        // building is an empty one, so it is shown again with them.
        ShowQueue(TroopsTrainingListController.QueueOf(currentVillage!, buildingType, trapper: trapper));
    }

    protected override void SetupTrainableUnits()
    {
        // The trap is the first row; the pattern also covers an empty list and a row without unit
        // data.
        if (selectableAmounts?.selectableUnits is not [{ info: { unitInfo: { } trap } info } entry, ..] || currentVillage?.resources is not { } stock)
            return;
        // Nobody researches traps.
        info.unitLevel = 0;
        // Until the trapper data are here, nothing can be said about free places, and the amounts
        // stay as they are.
        if (trapper is not { isFilled: true })
            return;
        capacity = (int)((parentWindowController as MultiBuildingDetailWindowController)?.totalEffectValue ?? 0);
        // With room for 400, 350 traps standing and a batch of 20 in production, 30 are free.
        var free = capacity - trapper.total - (trapper.inProduction?.Sum(static batch => batch.trapsAmount) ?? 0);
        maxTrapsBuilt = free < 1;
        // The smaller of places and stock counts: 30 free and stock for 45 gives 30. A negative
        // number of places counts as 0.
        info.amount = entry.remainingAmount = Math.Min(Math.Max(free, 0), Math.Max(0, CalculateAvailableToBuild(stock, trap, new(), costMultiplicator: 1)));
        CheckResources();
    }
}
