/*
 * Keeps the paged list of troops of one category on screen and up to date. Opening a category, new
 * filters, another order and another village all end in UpdateDataForCurrentSelectedCategory,
 * which builds a new query from the current category, order and filters, so these must be set
 * before it runs. While the page is enabled, a sweep each second drops lines that are no longer
 * relevant and reloads the list once isOutdated is set, by itself or by MovementsChanged.
 * SelectedTroopsChanged then opens a lone line or leads back from an empty category.
 */
using DODezade.UIComponents.Popups.DropdownList;
using DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.TroopsPagination.TroopsPaginatedData;
using DODezade.Utilities;
using RADadedudev.GraphQL;
using static DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.RallyPointTroopsOverviewItem;

namespace DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;

/// <summary>The troops of one kind, one by one.</summary>
public partial class RallyPointTroopsOverviewDetailsController : DetailWindowTabControllerWithPagination<RallyPointTroopsOverviewDetailsItem>
{
    /// <summary>1 while the player prefers the detailed view.</summary>
    public const string DetailsViewEnabledPrefsKey = "TroopsOverviewDetailsOn";

    /// <summary>The order that the player has chosen there.</summary>
    private const string OrderPrefsKey = "TroopsOverviewOrder";

    private int shownVillageId;
    private TroopsMovementOverview? movements;

    /// <summary>When the list was asked for last.</summary>
    private double askedAt;

    /// <summary>Somebody has arrived, left or turned round since the list was fetched.</summary>
    private bool isOutdated;
    /// <summary>
    /// Set with each new query and cleared by the first list that has lines, so a later reload
    /// opens nothing by itself.
    /// </summary>
    private bool isJustOpened;
    private bool isPreparingOrders;

    public enum SortingOption
    {
        None = 0,
        Flagged = 1,
        EarliestArriving = 2,
        LastArriving = 3,
        RecentlySent = 4,
        OldestSent = 5,
    }

    public RallyPointTroopsOverviewNavigation? troopsOverviewNavigation { get; set; }

    [Stored] public DropdownListController? sortingDropdownController { get; set; }

    /// <summary>Made when troops are first merged.</summary>
    [Stored] public ViewBlueprint? mergingView { get; set; }

    public RallyPointMergeTroopsController? mergeTroopsController
    {
        get
        {
            // While blueprint or navigation is missing the field stays null and the next access
            // tries again.
            if (field is null && mergingView is not null && troopsOverviewNavigation is { } overview)
            {
                field = mergingView.Make<RallyPointMergeTroopsController>(overview.Node);
                field.rallyPointTroopsOverviewNavigation = overview;
            }

            return field;
        }
        set;
    }

    [ObservableValue] public ObservableList<RallyPointTroopsOverviewDetailsItem?>? currentSelectedTroops { get; private set => Set(ref field, value); }

    [ObservableValue] public Category currentSelectedCategory { get; private set => Set(ref field, value); }

    [ObservableValue] public bool allExpanded { get; private set => Set(ref field, value); }

    [ObservableValue] public GraphQLObservableList<FilterOption>? currentFilters { get; private set => Set(ref field, value); }

    public ITroopsPaginatedDataQueryFactory TroopsPaginatedDataQueryFactory { get; set; } = new TroopsPaginatedDataQueryFactory();

    public virtual void GoToTroopsDetails(Category itemCategory)
    {
        // Set first: the popup's Setup below calls ApplyFilterChanges, which reads it.
        currentSelectedCategory = itemCategory;
        if (itemCategory == Category.AdvancedCustomDetails)
        {
            // Calls back at once with what the player chose last time.
            StageServiceProvider.Get<IWindowsService>().GetWindow<AdvancedTroopMovementFilterPopup>(DetailWindows.TroopDetailedViewFilter)?.Setup(ApplyFilterChanges);
            Preferences.Plain.SetInt(DetailsViewEnabledPrefsKey, 1);
        }
        else
        {
            PrepareSortingDropdown(itemCategory, currentFilters);
            UpdateDataForCurrentSelectedCategory();
        }

        troopsOverviewNavigation!.GoToPage(TroopsOverviewPageState.TroopsDetail);
    }

    [UICallable]
    public virtual void ExpandTroopDetail(RallyPointTroopsOverviewDetailsItem item)
    {
        item.expanded = true;
        CheckGlobalExpansionState();
    }

    [UICallable]
    public virtual void CollapseTroopDetail(RallyPointTroopsOverviewDetailsItem item)
    {
        (item.expanded, item.actionPanelOpen) = (false, false);
        CheckGlobalExpansionState();
    }

    [UICallable]
    public virtual void ExpandAll() => SetAll(isExpanded: true);

    [UICallable]
    public virtual void CollapseAll() => SetAll(isExpanded: false);

    [UICallable]
    public void ToggleDetailActions(RallyPointTroopsOverviewDetailsItem item)
    {
        item.actionPanelOpen = !item.actionPanelOpen;
        // An open action panel implies an expanded line; closing the panel leaves the line
        // expanded. CollapseTroopDetail and SetAll keep the same rule by closing both.
        item.expanded |= item.actionPanelOpen;
    }

    [UICallable]
    public void SetupFilters() => Opener.ShowPopup<AdvancedTroopMovementFilterPopup>(
        DetailWindows.TroopDetailedViewFilter, popup => popup.Setup(ApplyFilterChanges));

    [UICallable]
    public void ShowAllKinds()
    {
        if (StageServiceProvider.Get<IWindowsService>().GetWindow<AdvancedTroopMovementFilterPopup>(DetailWindows.TroopDetailedViewFilter) is not { } popup)
            return;
        popup.Setup(ApplyFilterChanges);
        popup.ResetFilters();
    }

    [UICallable]
    public void ExitDetailsMode()
    {
        Preferences.Plain.SetInt(DetailsViewEnabledPrefsKey, 0);
        troopsOverviewNavigation!.GoToPage(TroopsOverviewPageState.MainPage);
    }

    public void ApplyFilterChanges(GraphQLObservableList<FilterOption> chosen)
    {
        currentFilters = chosen;
        // PrepareSortingDropdown selects the first order. Without this flag OrderChanged would
        // store it over the player's choice before that is read below, and would start needless
        // queries.
        isPreparingOrders = true;
        PrepareSortingDropdown(currentSelectedCategory, currentFilters);
        // Other kinds of movements, but in the order that the player has chosen, as long as it makes sense for them.
        var order = Preferences.Plain.GetInt(OrderPrefsKey, fallback: -1);
        // If the stored order is not on offer, the first one stays selected. The preference keeps
        // its value, so it applies again once the filters allow it.
        if (sortingDropdownController?.options.Find(option => option.value == order) is { } same)
            sortingDropdownController.SelectOption(same);
        isPreparingOrders = false;
        UpdateDataForCurrentSelectedCategory();
    }

    public void PrepareSortingDropdown(Category itemCategory, IReadOnlyCollection<FilterOption>? filterOptions)
    {
        if (sortingDropdownController is null)
        {
            LogsHelper.LogError("No dropdownListController configured.", nameof(RallyPointTroopsOverviewDetailsController));
            return;
        }

        // The value of a line is the order that goes into the query and into the preference; the
        // text key uses the number of the sorting option instead, and the two may differ.
        sortingDropdownController.SetOptions([.. TroopSorting.For(itemCategory, filterOptions).Select(static option =>
            new DropdownOption((int)TroopSorting.OrderOf(option), $"rallyPoint_troopsOverview_sort_{(int)option}", rightSideText: ""))]);
        // Troops that stand somewhere have no order, and the last choice waits for the next movements.
        if (sortingDropdownController.options is [var first, ..])
            sortingDropdownController.SelectOption(first);
    }

    public void UpdateDataForCurrentSelectedCategory()
    {
        if (currentSelectedCategory == Category.None)
            return;
        isJustOpened = true;
        // Taken before the request, so that movements asked for while it runs count as newer.
        askedAt = Clock.RealTime;
        SetPaginatedDataWithQuery(TroopsPaginatedDataQueryFactory.Create(
            currentSelectedCategory, sortingDropdownController?.selectedOption?.value ?? -1, AdvancedTroopMovementFilterPopup.MapFilterOptionsToMovingTroopsTypes(currentFilters)));
        currentSelectedTroops = paginatedData!.items;
        paginatedData.Refresh();
    }

    /// <summary>
    /// Null lines, and a list that is null or empty, count as expanded: an expanded line with a
    /// null one gives true, a single collapsed line gives false.
    /// </summary>
    public void CheckGlobalExpansionState() => allExpanded = currentSelectedTroops?.TrueForAll(static item => item?.expanded != false) != false;

    protected override void OnCreated()
    {
        base.OnCreated();
        sortingDropdownController?.ObserveProperty(nameof(DropdownListController.selectedOption), OrderChanged);
        ObserveProperty(nameof(currentSelectedTroops), SelectedTroopsChanged);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        RepeatedCallHelper.RepeatedCalling(SanitizeTroopMovementList, secondInterval: 1.0, Node);
        // Kept in the field so that OnDisabled stops observing this very object.
        movements = TroopsMovementOverview.Get();
        movements.ObservePropertyByName(nameof(TroopsMovementOverview.changes), MovementsChanged);
        StageServiceProvider.Instance?.GetService<IVillageChangeService>()?.CallWithNewVillageData(VillageChanged);
    }

    protected override void OnDisabled()
    {
        RepeatedCallHelper.StopRepeatedCalling(SanitizeTroopMovementList);
        movements?.StopObserving(nameof(TroopsMovementOverview.changes), MovementsChanged);
        base.OnDisabled();
    }

    private void OrderChanged()
    {
        if (isPreparingOrders)
            return;
        // Only the detailed view remembers its order; elsewhere a choice lasts until the dropdown
        // is prepared again.
        if (currentSelectedCategory == Category.AdvancedCustomDetails && sortingDropdownController?.selectedOption is { } chosen)
            Preferences.Plain.SetInt(OrderPrefsKey, chosen.value);
        UpdateDataForCurrentSelectedCategory();
    }

    private void VillageChanged(OwnVillage village)
    {
        // 0 means that no village was shown yet: going from 0 to 12 loads nothing, 12 to 12
        // neither, 12 to 15 does.
        var isAnother = shownVillageId != 0 && shownVillageId != village.id;
        shownVillageId = village.id;
        if (isAnother)
            UpdateDataForCurrentSelectedCategory();
    }

    /// <summary>
    /// Only marks; the sweep reloads. A list asked for at 100 is outdated by movements asked for at
    /// 105, not by those of 95, and |= keeps an earlier mark.
    /// </summary>
    private void MovementsChanged() => isOutdated |= askedAt < movements!.AskedAt;

    private void SanitizeTroopMovementList()
    {
        if (currentSelectedTroops is not { } troops)
            return;
        // Holds back notifications, so that observers don't act on a list in mid-removal; every
        // path from here must reach ResumeNotifying.
        troops.StopNotifying();
        // Backwards, because RemoveAt shifts the later lines down and a forward loop would skip
        // one.
        for (var index = troops.Count - 1; index >= 0; index--)
        {
            troops[index]?.UpdateRecall();
            // Null lines compare as not false and stay.
            if (troops[index]?.IsStillRelevant() != false)
                continue;
            troops.RemoveAt(index);
            isOutdated = true;
        }

        troops.ResumeNotifying();
        // The player may have opened lines by hand.
        CheckGlobalExpansionState();
        // While a page is loading the mark stays set, and the sweep of the next second tries
        // again.
        if (!isOutdated || paginatedData is not { IsLoading: false } list)
            return;
        // Cleared before the request, so that a change during loading marks the list anew.
        isOutdated = false;
        askedAt = Clock.RealTime;
        list.Refresh();
    }

    // With nothing left to see the player goes back; the detailed view may well be empty.
    private void SelectedTroopsChanged()
    {
        OpenTheOnlyOne();
        // An empty list leads back only once data has come and nothing is loading; otherwise
        // opening a category could end on the main page before its troops arrive.
        if (currentSelectedTroops is { Count: > 0 } || paginatedData is not { hasData: true, IsLoading: false } || currentSelectedCategory == Category.AdvancedCustomDetails)
            CheckGlobalExpansionState();
        else
            troopsOverviewNavigation?.GoToPage(TroopsOverviewPageState.MainPage);
    }

    /// <summary>Whoever looks for a category with a single entry wants to see that; what he closes stays closed.</summary>
    private void OpenTheOnlyOne()
    {
        if (!isJustOpened || currentSelectedTroops is not { Count: > 0 } troops)
            return;
        // Cleared for several lines as well, so a list that later shrinks to one doesn't open it.
        isJustOpened = false;
        if (troops is [{ } only])
            only.expanded = true;
    }

    private void SetAll(bool isExpanded)
    {
        foreach (var item in currentSelectedTroops ?? [])
        {
            item?.expanded = isExpanded;
            if (!isExpanded)
                item?.actionPanelOpen = false;
        }

        allExpanded = isExpanded;
    }
}
