/*
 * Saves one or several targets of a list with new troops, list, paused state or, for a single one,
 * place, or deletes them. Setup fills the state, then ShowTarget and ShowLists load the rest.
 * Choosing a list in the dropdown leads to SelectedRaidListChanged; that, a new target village or
 * confirmed troops lead to CheckPlace, which renews the error and the animal warning. SaveChanges
 * and ConfirmDelete both end in Finish, which reloads the data and sets up the detail view again.
 * They need a Setup with at least one target first.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Popups.DropdownList;
using DODezade.Utilities;
using RADadedudev.GraphQL;
using RestAPI.Model;
using FilterOption = DODezade.UIComponents.Windows.RallyPoint.RaidListWindow.RaidsFiltersController.FilterOption;

namespace DODezade.UIComponents.Windows.RallyPoint.RaidListWindow;

/// <summary>Changes one or several targets of a raid list at once.</summary>
public class RaidsEditController : DetailWindowController
{
    /// <summary>
    /// Stays the list that Setup was given while containingRaidList follows the dropdown. Finish
    /// reloads this one, since it is the list that moved or deleted targets leave.
    /// </summary>
    private FarmList? originalRaidList;
    private GraphQLFetchableList<FarmList>? allLists;
    private RaidListDetailViewController? master;
    private int ownTribeId;

    [ObservableValue, Stored] public GenericTargetSelection? genericTargetSelection { get; set => Set(ref field, value); }

    [Stored] public GenericUnitsSelection? unitsSelection { get; set; }

    [Stored] public DropdownListController? dropdownController { get; set; }

    [ObservableValue] public ObservableList<Target> raidsInEdit { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public bool multiEdit { get; private set => Set(ref field, value); }

    /// <summary>The troops shown are those of every target, and are saved.</summary>
    [ObservableValue] public bool allTroopsAreTheSame { get; private set => Set(ref field, value); }

    [ObservableValue] public SelectableAmounts? selectableAmounts { get; private set => Set(ref field, value); }

    /// <summary>Where the targets are saved.</summary>
    [ObservableValue] public FarmList? containingRaidList { get; private set => Set(ref field, value); }

    /// <summary>Saves all targets as paused; otherwise all of them are raided from then on.</summary>
    [ObservableValue] public bool deactivateRaids { get; set => Set(ref field, value); }

    /// <summary>How many were paused before.</summary>
    [ObservableValue] public int pausedAmount { get; private set => Set(ref field, value); }

    [ObservableValue] public FilterOption filtersFlags { get; private set => Set(ref field, value); }

    [ObservableValue] public bool editPopupOpen { get; private set => Set(ref field, value); }

    [ObservableValue] public bool wantToDelete { get; private set => Set(ref field, value); }

    [ObservableValue] public AnimalWarning warning { get; } = new();

    /// <param name="detailView">Shows the list again after a change; none when the popup was opened from elsewhere.</param>
    public virtual void Setup(RaidListDetailViewController? detailView, ObservableList<Target>? raidsToEdit, FarmList activeRaidList, FilterOption filters)
    {
        ArgumentNullException.ThrowIfNull(genericTargetSelection);
        ArgumentNullException.ThrowIfNull(unitsSelection);
        ArgumentNullException.ThrowIfNull(dropdownController);
        if (raidsToEdit is not { Count: > 0 })
        {
            LogsHelper.LogError("Trying to edit zero raids!", nameof(RaidsEditController));
            return;
        }

        ownTribeId = RaidUnits.HomeOf(activeRaidList).tribeId;
        (wantToDelete, editPopupOpen, master, filtersFlags) = (false, false, detailView, filters);
        containingRaidList = originalRaidList = activeRaidList;
        raidsInEdit = raidsToEdit;
        multiEdit = raidsToEdit.Count > 1;
        // Each target is compared with the first, so a single one gives true. If they differ, the
        // amounts start from the list's default troops, and SaveChanges sends no units until
        // ConfirmTroopsEdit has run.
        allTroopsAreTheSame = raidsToEdit.All(raid => raid.troopAmounts.Equals(raidsToEdit[0].troopAmounts));
        pausedAmount = raidsToEdit.Count(static raid => !raid.isActive);
        // True only if all were paused. With two of three paused, pausedAmount is 2 and this is
        // false, so saving without touching it sends all three as active.
        deactivateRaids = pausedAmount == raidsToEdit.Count;
        selectableAmounts = RaidUnits.Choose(allTroopsAreTheSame ? raidsToEdit[0].troop : activeRaidList.defaultTroop, ownTribeId);
        genericTargetSelection.Setup(null);
        genericTargetSelection.Home = RaidUnits.HomeOf(activeRaidList);
        if (!multiEdit)
            ShowTarget(raidsToEdit[0]).Done();
        ShowLists().Done();
    }

    public void SelectedRaidListChanged()
    {
        if (dropdownController?.selectedOption is not { } option || allLists?.FirstOrDefault(list => list.id == option.value) is not { } chosen)
            return;
        containingRaidList = chosen;
        genericTargetSelection?.Home = RaidUnits.HomeOf(chosen);
        // CheckPlace reads the targets of the list, so it waits for them. It goes by
        // containingRaidList at that moment: if the player has chosen another list meanwhile, that
        // one is checked.
        Target.PromiseCollectionGetFromFarmListTargetsByFarmList(chosen.id, forceFetch: false).Then(_ => CheckPlace()).Done();
    }

    /// <summary>The player changes a copy, so that he can go back.</summary>
    [UICallable]
    public void SetTroops()
    {
        unitsSelection!.Setup(new(selectableAmounts!), OwnVillage.GetCurrent());
        editPopupOpen = true;
    }

    /// <summary>
    /// The edited copy replaces selectableAmounts and from now on counts for every target, even
    /// where their troops differed. Other raiders may fare differently against the animals, hence
    /// the new check.
    /// </summary>
    [UICallable]
    public void ConfirmTroopsEdit()
    {
        (selectableAmounts, allTroopsAreTheSame, editPopupOpen) = (unitsSelection!.selectableAmounts, true, false);
        CheckPlace();
    }

    [UICallable]
    public void CancelTroopsEdit() => editPopupOpen = false;

    [UICallable]
    public void ToggleDeletePopup() => wantToDelete = !wantToDelete;

    [UICallable]
    public Promise SaveChanges()
    {
        var units = allTroopsAreTheSame ? selectableAmounts!.GetUnitSet() : null;
        // A place that was never loaded is not that of the target.
        var place = !multiEdit && genericTargetSelection!.HasPlace ? genericTargetSelection : null;
        // Each target gets the same list, units and active state. Coordinates go along only for a
        // single target; with several, x and y are null, as they can't all stand at one place.
        return Finish(StageServiceProvider.Get<IRestApiService>().RaidListApi.FarmSlotBulkUpdate(new([.. raidsInEdit.Select(raid =>
            new UpdateFarmSlotsRequestSlots(raid.id, containingRaidList!.id, place?.x, place?.y, units, active: !deactivateRaids, abandoned: false))])), "changesSaved");
    }

    [UICallable]
    public Promise ConfirmDelete() => Finish(StageServiceProvider.Get<IRestApiService>().RaidListApi.FarmSlotBulkDelete(
        new([.. raidsInEdit.Select(static raid => raid.id)], abandoned: false)), "raids_deleted");

    private async Promise Finish<T>(Promise<T> command, string success)
    {
        // The player may have gone on to others by the time that all has come.
        var (begun, original, view, amount) = (Begun, originalRaidList!.id, master, raidsInEdit.Count);
        // If the command fails, the exception leaves here: no success is told, and the popup is
        // not hidden.
        await command;
        await Target.PromiseCollectionGetFromFarmListTargetsByFarmList(original);
        var list = (await FarmList.PromiseCollectionGetFromOwnPlayerFarmLists()).FirstOrDefault(list => list.id == original);
        Toasts.Success(success, "raidsAmount", amount);
        HideIfStill(begun);
        // This also ends the work when there is no detail view, as its id is then null and differs
        // from the original one.
        if (view?.selectedRaidList?.id != original)
            return;
        // The list may have been deleted elsewhere meanwhile.
        if (list is null)
            view.CloseRaidList();
        else
            view.Setup(list, Target.CollectionGetFromFarmListTargetsByFarmList(list.id));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        dropdownController?.ObserveProperty(nameof(DropdownListController.selectedOption), SelectedRaidListChanged);
        genericTargetSelection?.ObserveProperty(nameof(GenericTargetSelection.targetVillage), CheckPlace);
    }

    /// <summary>Where a target stands, it may stay; it can't go where the world would refuse it.</summary>
    private void CheckPlace()
    {
        if (containingRaidList is not { } list)
            return;
        // Targets in edit are left out by their id; otherwise one that stays on its list would be
        // refused as its own duplicate.
        var others = Target.CollectionGetFromFarmListTargetsByFarmList(list.id).Where(other => !raidsInEdit.Exists(raid => raid.id == other.id)).ToList();
        // If five of the targets are on the chosen list already, the message names three and gives
        // 2 as the number of others.
        if (multiEdit)
            genericTargetSelection!.villageFetchServerError = RaidUnits.WhyNot(raidsInEdit, others);
        else if (raidsInEdit is [var raid] && genericTargetSelection!.targetVillage is { } place)
            genericTargetSelection.villageFetchServerError = place.id == raid.target?.id && list.id == originalRaidList!.id ? null : RaidUnits.WhyNot(place, others);
        // Several targets or a refused place pass null, which clears the warning instead of asking
        // for a forecast.
        warning.Check(!multiEdit && genericTargetSelection!.villageFetchServerError is null ? genericTargetSelection.targetVillage : null, selectableAmounts, list);
    }

    private async Promise ShowTarget(Target raid)
    {
        var village = await Village.PromiseGet(raid.target?.id, forceFetch: false);
        // The village may arrive after Setup has run for other targets, or when a place is there
        // already; neither may be overwritten.
        if (raidsInEdit.Count == 1 && raidsInEdit[0].id == raid.id && !genericTargetSelection!.HasPlace)
            genericTargetSelection.Setup(village);
    }

    private async Promise ShowLists()
    {
        allLists = await FarmList.PromiseCollectionGetFromOwnPlayerFarmLists(forceFetch: false);
        dropdownController!.SetOptions(RaidUnits.ToChoose(allLists));
        // Selecting comes last, because SelectedRaidListChanged looks the option up in allLists.
        // The original list is read after the wait, so that of the latest Setup is selected.
        dropdownController.SelectOptionWithValue(originalRaidList!.id);
    }

    [WindowSample(DetailWindows.RaidsMultiEditPopup)]
    private static void ShowSample() => ShowFirst().Done();

    /// <summary>
    /// Uses the player's own first list and its first target. Without a detail view, Finish stops
    /// after hiding the popup.
    /// </summary>
    private static async Promise ShowFirst()
    {
        var list = (await FarmList.PromiseCollectionGetFromOwnPlayerFarmLists(forceFetch: false))[0];
        var raids = await Target.PromiseCollectionGetFromFarmListTargetsByFarmList(list.id, forceFetch: false);
        Opener.ShowPopup<RaidsEditController>(DetailWindows.RaidsMultiEditPopup, popup => popup.Setup(detailView: null, [raids[0]], list, FilterOption.None));
    }
}
