/*
 * Lets the player make, change or delete a raid list and put a target village on one, from two
 * popups that share this controller. Setup runs at each opening: it takes over a given list
 * through SelectRaidList or begins blank, then watches the player's lists. existingRaidList steers
 * the rest, since it decides between update and create and which targets are loaded. CheckTarget
 * works out anew whether units and target will do, and has to run after a change of list, units,
 * target or loaded raids. The orders to the server end in Finish, which asks for fresh data.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Popups.DropdownList;
using DODezade.UIComponents.Windows.GoldClub;
using RADadedudev.GraphQL;
using RestAPI.Api;

namespace DODezade.UIComponents.Windows.RallyPoint.RaidListWindow;

/// <summary>Serves two popups: one makes or changes a raid list, the other puts a target on one.</summary>
public class RallyPointRaidListEditController : DetailWindowController
{
    /// <summary>
    /// Replaced by each Setup; AddTargetToList copies it before it waits, so that a later Setup
    /// can't swap the callback of an order under way.
    /// </summary>
    private Action? addedToFarmList;
    /// <summary>
    /// Tribe of the chosen list's home village, or of the current village while no list is chosen;
    /// 0 when there is no current village.
    /// </summary>
    private int ownTribeId;

    [Stored] public GenericUnitsSelection? UnitsSelection { get; set; }

    /// <summary>Only where targets are added.</summary>
    [ObservableValue, Stored] public GenericTargetSelection? TargetSelection { get; set => Set(ref field, value); }

    /// <summary>Only where targets are added.</summary>
    [Stored] public DropdownListController? dropdownController { get; set; }

    [ObservableValue] public string listName { get; set => Set(ref field, value); } = "";

    /// <summary>
    /// Units for each raid. Replaced whole when another list is chosen, and sent either as the
    /// units of the list or as those of a new target.
    /// </summary>
    [ObservableValue] public SelectableAmounts? selectableAmounts { get; private set => Set(ref field, value); }

    [ObservableValue] public bool editPopupOpen { get; private set => Set(ref field, value); }

    [ObservableValue] public bool wantToDelete { get; private set => Set(ref field, value); }

    /// <summary>None while a new one is made.</summary>
    [ObservableValue] public FarmList? existingRaidList { get; private set => Set(ref field, value); }

    /// <summary>
    /// Null until the targets of the chosen list have arrived; until then CheckTarget hands no
    /// village to the warning.
    /// </summary>
    [ObservableValue] public GraphQLFetchableList<Target>? existingRaids { get; private set => Set(ref field, value); }

    [ObservableValue] public bool showRaidListSelection { get; private set => Set(ref field, value); }

    [ObservableValue] public GraphQLFetchableList<FarmList>? allRaidLists { get; private set => Set(ref field, value); }

    /// <summary>
    /// Only CheckTarget sets this, so it doesn't follow a change of units by itself.
    /// </summary>
    [ObservableValue] public bool unitsAndRaidListSelected { get; private set => Set(ref field, value); }

    /// <summary>Why no target can be added, while that is so.</summary>
    [ObservableValue] public string whyNot => TargetSelection?.villageFetchServerError ?? Translate.DoTranslate("raids_targetAndTroops");

    [ObservableValue] public AnimalWarning warning { get; } = new();

    private static IFarmListsApi Api => StageServiceProvider.Get<IRestApiService>().RaidListApi;

    /// <param name="whenAdded">Called after a target was put on a list.</param>
    public virtual void Setup(FarmList? useExistingRaidList, bool showRaidListSelection = false, Village? preSelectedTarget = null, Action? whenAdded = null)
    {
        // The lists watched since the last Setup must be let go before the property is overwritten
        // below, because nothing else here still refers to them.
        StopObserving(allRaidLists);
        (wantToDelete, editPopupOpen, listName, existingRaids) = (false, false, "", null);
        (this.showRaidListSelection, addedToFarmList) = (showRaidListSelection, whenAdded);
        allRaidLists = FarmList.CollectionGetFromOwnPlayerFarmLists();
        if (useExistingRaidList is not null)
        {
            SelectRaidList(useExistingRaidList);
        }
        else
        {
            existingRaidList = null;
            // Without a list there is no home village to reckon from, and one left from an earlier
            // opening must not stay.
            TargetSelection?.Home = null;
            ownTribeId = OwnVillage.GetCurrent()?.tribeId ?? 0;
            selectableAmounts = RaidUnits.Choose(units: null, ownTribeId);
        }

        TargetSelection?.Setup(preSelectedTarget);
        CheckTarget();
        // Comes last because it may call ListsChanged at once. That method looks at
        // existingRaidList and would otherwise judge by the list of the previous opening.
        ObserveWhole(allRaidLists, ListsChanged, deepObserve: true, instantlyCallWhenFilled: true);
    }

    /// <summary>
    /// Everything that hangs on the list is replaced together: name, home, tribe, units and
    /// targets. Units that the player has entered are lost, which is why ListChosen and
    /// ListsChanged avoid calling this for the list already chosen.
    /// </summary>
    public void SelectRaidList(FarmList toSelect)
    {
        ArgumentNullException.ThrowIfNull(toSelect);
        existingRaidList = toSelect;
        listName = toSelect.nameDecoded;
        // Each village has the units of its own tribe.
        var home = RaidUnits.HomeOf(toSelect);
        ownTribeId = home.tribeId;
        TargetSelection?.Home = home;
        selectableAmounts = RaidUnits.Choose(toSelect.defaultTroop, ownTribeId);
        // Emptied first, so that a target isn't held against the raids of the former list while
        // the new ones are on their way.
        existingRaids = null;
        ShowRaids(toSelect).Done();
    }

    /// <summary>
    /// Only 1 means yes; 0, 2 or any other number takes the wish back.
    /// </summary>
    [UICallable]
    public void ChangeWantsToDelete(int newState) => wantToDelete = newState == 1;

    /// <summary>
    /// Setup has to run first, since it fills selectableAmounts.
    /// </summary>
    [UICallable]
    public void OpenEditPopup()
    {
        UnitsSelection?.Setup(selectableAmounts!, OwnVillage.GetCurrent());
        editPopupOpen = true;
    }

    [UICallable]
    public void CloseEditPopup()
    {
        editPopupOpen = false;
        // The amounts may have changed while the popup was open, and nothing here observes them.
        CheckTarget();
    }

    /// <summary>
    /// With a list chosen this updates it; with none it creates one in the player's current
    /// village. If the request throws, Finish isn't reached, so there is no success message and the
    /// window isn't hidden from here.
    /// </summary>
    [UICallable]
    public async Promise CreateOrUpdateList()
    {
        // Read before the wait: the player may choose another list meanwhile, and Finish must
        // refresh the one that the order was for.
        var (begun, list, units) = (Begun, existingRaidList, selectableAmounts!.GetUnitSet());
        if (list is not null)
            await Api.FarmListUpdate(list.id, new(listName, units, villageId: 0, abandoned: false));
        else
            await Api.FarmListCreate(new(OwnPlayer.Get().currentVillageId, listName, units));
        Finish(begun, list, list is null ? "rallyPoint_farmList_listCreated" : "rallyPoint_farmList_listUpdated");
    }

    /// <summary>
    /// Needs a chosen list, as its id is read without a check.
    /// </summary>
    [UICallable]
    public async Promise DeleteList()
    {
        var begun = Begun;
        await Api.FarmListDelete(existingRaidList!.id);
        // Nobody can tell its targets any more.
        Finish(begun, changed: null, "rallyPoint_farmList_listDeleted");
    }

    /// <summary>
    /// Throws before anything is sent when no target is chosen. The target goes out by its
    /// coordinates, as the only entry of a bulk request.
    /// </summary>
    [UICallable]
    public async Promise AddTargetToList()
    {
        var selection = TargetSelection ?? throw new ArgumentNullException(nameof(TargetSelection));
        var village = selection.targetVillage ?? throw new ArgumentNullException(nameof(selection.targetVillage));
        var (begun, list, whenAdded) = (Begun, existingRaidList!, addedToFarmList);
        await Api.FarmSlotBulkCreate(new([new(list.id, village.x, village.y, selectableAmounts!.GetUnitSet(), active: true)]));
        Finish(begun, list, "rallyPoint_farmList_targetAdded");
        // Reached only when the server has taken the target, and after Finish has asked for fresh
        // lists.
        whenAdded?.Invoke();
    }

    [UICallable]
    public void CreateNewList() => Opener.ShowEditRaidPopup(null);

    /// <summary>
    /// The observers are put on here and not in Setup, which runs at each opening and would add
    /// them again.
    /// </summary>
    protected override void OnCreated()
    {
        base.OnCreated();
        TargetSelection?.ObserveProperty(nameof(GenericTargetSelection.targetVillage), CheckTarget);
        // whyNot is computed from this value and has no setter, so its observers have to be told
        // by hand.
        TargetSelection?.ObserveProperty(nameof(GenericTargetSelection.villageFetchServerError), () => NotifyObservers(nameof(whyNot)));
        dropdownController?.ObserveProperty(nameof(DropdownListController.selectedOption), ListChosen);
    }

    private async Promise ShowRaids(FarmList list)
    {
        var raids = await Target.PromiseCollectionGetFromFarmListTargetsByFarmList(list.id, forceFetch: false);
        // Another list may have been chosen during the wait. If 5 was asked for and 7 is chosen by
        // now, the answer for 5 is dropped, and the call made for 7 fills existingRaids.
        if (existingRaidList?.id != list.id)
            return;
        existingRaids = raids;
        CheckTarget();
    }

    /// <summary>
    /// Keeps the dropdown in step with the lists. Without a dropdown nothing happens, so the popup
    /// that edits a list keeps what was typed there.
    /// </summary>
    private void ListsChanged()
    {
        if (dropdownController is null)
            return;
        // Whoever has no list yet makes one from here, and his list may have been deleted elsewhere.
        if (!allRaidLists!.Any(list => list.id == existingRaidList?.id) && RaidUnits.InOrder(allRaidLists!).FirstOrDefault() is { } first)
            SelectRaidList(first);
        dropdownController.SetOptions(RaidUnits.ToChoose(allRaidLists!));
        // Searched among the options just set, so this must follow SetOptions. ListChosen then
        // finds the id that is already chosen and leaves the units alone.
        dropdownController.SelectOption(dropdownController.options.Find(option => option.value == existingRaidList?.id));
    }

    // What the player has entered stays when the lists are merely asked for again.
    private void ListChosen()
    {
        if (dropdownController?.selectedOption is not { } option || option.value == existingRaidList?.id)
            return;
        if (allRaidLists?.FirstOrDefault(list => list.id == option.value) is { } list)
            SelectRaidList(list);
        // SelectRaidList checks only once the targets have arrived; this brings
        // unitsAndRaidListSelected up to date at once.
        CheckTarget();
    }

    /// <summary>
    /// Derives the flags for the buttons, the reason against the target and the warning from the
    /// present state. It changes neither list nor units, so it can be called as often as needed.
    /// </summary>
    private void CheckTarget()
    {
        // Without amounts the comparison with null is false. A list with 0 units selected gives
        // false, with 1 unit true.
        unitsAndRaidListSelected = existingRaidList is not null && selectableAmounts?.GetTotalSelectedUnits() > 0;
        if (existingRaidList is not null && TargetSelection is { } selection)
        {
            // What the server has against a place is said of one without a village.
            if (selection.targetVillage is { } village)
                selection.villageFetchServerError = RaidUnits.WhyNot(village, existingRaids);
            // Read after the reason was renewed above; in the other order the button would follow
            // the reason against the previous target.
            selection.enableConfirmButton = selection is { targetVillage: not null, villageFetchServerError: null };
        }

        // A village is handed over only when the raids are loaded and the target can be confirmed;
        // otherwise null takes its place.
        warning.Check(existingRaids is not null && TargetSelection is { enableConfirmButton: true } ? TargetSelection.targetVillage : null, selectableAmounts, existingRaidList);
    }

    /// <param name="begun">At what the player was when he gave the order: by now it may be another list.</param>
    /// <param name="changed">Whose targets are asked for anew.</param>
    private void Finish(int begun, FarmList? changed, string textKey)
    {
        // Forced, because the order has just changed what the server holds. After a creation or a
        // deletion changed is null, and only the lists are asked for.
        FarmList.CollectionGetFromOwnPlayerFarmLists(forceRefresh: true);
        if (changed is not null)
            Target.CollectionGetFromFarmListTargetsByFarmList(forceRefresh: true, changed.id);
        Toasts.Success(textKey);
        HideIfStill(begun);
    }

    [WindowSample(DetailWindows.CreateOrEditRaidListPopup)]
    private static void ShowListSample() => Opener.ShowEditRaidPopup(null);

    /// <summary>
    /// Waits for the lists, because ShowAddRaidTarget picks the first of them at the moment of
    /// opening.
    /// </summary>
    [WindowSample(DetailWindows.RaidListAddTargetPopup)]
    private static void ShowTargetSample() =>
        FarmList.PromiseCollectionGetFromOwnPlayerFarmLists(forceFetch: false).Then(_ => { Opener.ShowAddRaidTarget(target: null); }).Done();
}

public static class RaidListOpener
{
    /// <param name="raidListToEdit">Without one the popup makes a new list.</param>
    public static RallyPointRaidListEditController? ShowEditRaidPopup(this DetailWindowsShowController opener, FarmList? raidListToEdit)
    {
        ArgumentNullException.ThrowIfNull(opener);
        return opener.ShowPopup<RallyPointRaidListEditController>(DetailWindows.CreateOrEditRaidListPopup, popup => popup.Setup(raidListToEdit));
    }

    /// <summary>Puts a place on one of the player's lists; which one, he chooses there. Whoever may keep none is offered the gold club.</summary>
    public static RallyPointRaidListEditController? ShowAddRaidTarget(this DetailWindowsShowController opener, Village? target, Action? whenAdded = null)
    {
        ArgumentNullException.ThrowIfNull(opener);
        // Missing gold features count as no gold club, since null is not true. The caller then
        // gets null, and whenAdded is not called.
        if (OwnPlayer.Get().goldFeatures?.goldClub != true)
        {
            opener.ShowGoldClubPopup(GoldClubFeature.RaidList);
            return null;
        }

        // Preselects the first list in the order of RaidUnits. If none is loaded yet, Setup gets
        // null and ListsChanged chooses the first one when the lists arrive.
        return opener.ShowPopup<RallyPointRaidListEditController>(DetailWindows.RaidListAddTargetPopup, popup => popup.Setup(
            RaidUnits.InOrder(FarmList.CollectionGetFromOwnPlayerFarmLists(forceRefresh: true)).FirstOrDefault(), showRaidListSelection: true, target, whenAdded));
    }
}
