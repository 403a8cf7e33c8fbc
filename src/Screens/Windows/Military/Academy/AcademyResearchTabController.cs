/*
 * Lets the player choose a unit and order its research in the academy of the current village.
 * Changes of the village or academy run UpdateList, which finds the chosen unit again among the
 * window's entries and then has UpdateUIState work out the button, the duration and the error
 * message. A change of the chosen unit alone runs only UpdateUIState. The entries themselves come
 * from the parent AcademyWindowController.
 */
using DODezade.Scripts.DataManagementHelpers;
using RestAPI.Model;
using Resource = DODezade.Generated.GraphQL.Resource;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.UIComponents.Windows.AcademyWindow;

/// <summary>Researches one unit after the other.</summary>
public class AcademyResearchTabController : GenericUnitsSelection
{
    private OwnVillage? currentVillage;
    private FinishedOrders? finished;

    [ObservableValue] public bool researchButtonDisabled { get; private set => Set(ref field, value); }

    [ObservableValue] public GeneralErrorType resourceError { get; private set => Set(ref field, value); }

    /// <summary>-1 when there are enough, or when waiting doesn't help.</summary>
    [ObservableValue] public long enoughResourcesTime { get; private set => Set(ref field, value); }

    [ObservableValue] public Academy? academyInfo { get; private set => Set(ref field, value); }

    [ObservableValue] public bool errorMessageVisible { get; private set => Set(ref field, value); }

    [ObservableValue] public bool durationVisible { get; private set => Set(ref field, value); }

    [ObservableValue] public Resource? resources { get; private set => Set(ref field, value); }

    /// <summary>
    /// Null when the parent is another window or when there is nothing left to learn; UpdateList
    /// takes both as an empty list.
    /// </summary>
    private SelectableAmounts? Researchable => (parentWindowController as AcademyWindowController)?.researchableUnits;

    public override void Init()
    {
        base.Init();
        // The last to change when another unit is chosen.
        ObserveProperty(nameof(selectedUnitInfo), UpdateUIState);
    }

    /// <summary>
    /// The choice is cleared, so UpdateList starts with the first unit that can be researched
    /// instead of the one from the last visit.
    /// </summary>
    public override void OnOpen(int tabNumber)
    {
        (resourceError, selectedUnit, selectedUnitInfo) = (GeneralErrorType.None, null, null);
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
        UpdateList();
    }

    /// <summary>
    /// Needs a chosen unit with a known cost.
    /// </summary>
    [UICallable]
    public void ExchangeResources() =>
        Opener.ShowExchangeResourcesForResearch(selectedUnitInfo!.unitInfo!.researchCostObject!);

    /// <summary>
    /// Unit and village are read before the await, because the player can choose another one while
    /// the order is under way; the refresh then still concerns the village that got the order. A
    /// refusal leaves through the finally block, so the success message is shown only after an
    /// accepted order.
    /// </summary>
    [UICallable]
    public async Promise ResearchUnit()
    {
        var unit = (ResearchUnitRequestBody.UnitEnum)selectedUnitInfo!.tid;
        var village = currentVillage!.id;
        try
        {
            await StageServiceProvider.Get<IRestApiService>().UnitsApi.UnitResearch(new(ResearchUnitRequestBody.ActionEnum.Research, village, unit));
        }
        finally
        {
            // After a refusal, too: another device may have been quicker.
            OwnVillage.Get(forceRefresh: true, village);
            Academy.GetFromOwnVillageAcademy(forceRefresh: true, village);
        }

        Toasts.Success("research_started");
    }

    private void CurrentVillageChanged(OwnVillage newVillage)
    {
        if (!IsRunning)
            return;
        // Both observations end while the fields still hold the old objects; after the assignment
        // below they couldn't be named any more.
        StopObserving(currentVillage);
        StopObserving(academyInfo);
        (selectedUnit, selectedUnitInfo, currentVillage, resources) = (null, null, newVillage, newVillage.resources);
        // Without an academy neither the village nor an academy is observed.
        if (newVillage.GetBuilding(TypeId.Academy) is null)
            return;
        academyInfo = Academy.GetFromOwnVillageAcademy(forceRefresh: true, newVillage.id);
        ObserveWhole(newVillage, UpdateList);
        ObserveWhole(academyInfo, UpdateList);
    }

    [UICallable]
    public void ShowResearch() => Opener.ShowPopup(DetailWindows.ResearchListPopup);

    // The window makes new entries whenever it looks, so what was chosen is found again by its number.
    private void UpdateList()
    {
        // The academy has one order or none. When the count falls from 1 to 0 in the same village,
        // FinishedOrders asks for the village and calls UpdateList again after the answer; until
        // then IsVillageOld keeps the button disabled.
        if (currentVillage is { } village)
            (finished ??= new(UpdateList)).Count(village.id, academyInfo?.unitInDevelopment is null ? 0 : 1);
        selectableAmounts = Researchable;
        // The choice falls on the unit chosen before, then on the first that can be researched,
        // then on the first of all. With nothing chosen and units 2 (not available) and 3
        // (available), it is 3; an empty list gives null.
        var entries = selectableAmounts?.selectableUnits ?? [];
        // Also one that can't be researched yet: the player reads what it needs.
        var chosen = entries.Find(entry => entry.info!.tid == selectedUnitInfo?.tid)
            ?? entries.Find(static entry => entry.info!.researchAvailable)
            ?? entries.FirstOrDefault();
        (selectedUnitInfo, selectedUnit) = (chosen?.info, chosen);
        // Called directly too, since resources or the running research may have changed while the
        // chosen unit has not.
        UpdateUIState();
    }

    private void UpdateUIState()
    {
        // Has to run first: the button and the message below depend on resourceError.
        CheckResourceErrors();
        var isUnderResearch = selectedUnitInfo is { } unit && academyInfo?.unitInDevelopment?.id == unit.tid;
        // One running research blocks all units, not just the one being researched.
        researchButtonDisabled = selectedUnitInfo is not { researchAvailable: true } || resourceError != GeneralErrorType.None || academyInfo?.unitInDevelopment is not null || finished?.IsVillageOld == true;
        durationVisible = selectedUnitInfo is not null && !isUnderResearch;
        // Missing resources are reported only for a unit that could otherwise be researched.
        errorMessageVisible = resourceError != GeneralErrorType.None && selectedUnitInfo is { researchAvailable: true } && !isUnderResearch;
    }

    /// <summary>
    /// Both values are reset first, so without a chosen unit or known stock there is no error and
    /// no waiting time.
    /// </summary>
    private void CheckResourceErrors()
    {
        (resourceError, enoughResourcesTime) = (GeneralErrorType.None, -1);
        if (selectedUnitInfo?.unitInfo is { } unit && currentVillage?.resources is { } stock)
            (resourceError, enoughResourcesTime) = stock.GetObstacle(unit.researchCostObject, 0);
    }
}
