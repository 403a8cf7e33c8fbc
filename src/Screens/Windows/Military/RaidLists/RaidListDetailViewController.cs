using System.Numerics;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.Utilities;
using RADadedudev.GraphQL;
using FilterOption = DODezade.UIComponents.Windows.RallyPoint.RaidListWindow.RaidsFiltersController.FilterOption;

namespace DODezade.UIComponents.Windows.RallyPoint.RaidListWindow;

/// <summary>The targets of one raid list: some of them are ticked, then started or changed together.</summary>
public class RaidListDetailViewController : VDMViewModel
{
    private Target? expected;

    /// <summary>None while the view is closed.</summary>
    [ObservableValue] public FarmList? selectedRaidList { get; private set => Set(ref field, value); }

    /// <summary>Whose troops raid for it.</summary>
    [ObservableValue] public OwnVillage? village { get; private set => Set(ref field, value); }

    [ObservableValue] public GraphQLFetchableList<Target>? raids { get; private set => Set(ref field, value); }

    [ObservableValue] public int selectedTargetsAmount { get; private set => Set(ref field, value); }

    /// <summary>Those that are neither paused nor on the player's side; of the ticked ones, if there are any.</summary>
    [ObservableValue] public int startableAmount { get; private set => Set(ref field, value); }

    [ObservableValue] public bool allSelected { get; private set => Set(ref field, value); }

    [ObservableValue] public TroopAmounts selectedTargetsTroopAmounts { get; private set => Set(ref field, value); } = new();

    /// <summary>At home in the list's village.</summary>
    [ObservableValue] public TroopAmounts selectedContainerVillageAvailableTroops { get; private set => Set(ref field, value); } = new();

    /// <summary>What the ticked targets need, beside what is at home; too few are a negative remainder.</summary>
    [ObservableValue] public ObservableList<SelectedTroopInfo> neededTroops { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public FilterOption filtersFlags { get; set => Set(ref field, value); }

    [ObservableValue] public int activeFilterCount { get; private set => Set(ref field, value); }

    public virtual void Setup(FarmList raidList, GraphQLFetchableList<Target> raids)
    {
        ArgumentNullException.ThrowIfNull(raidList);
        ArgumentNullException.ThrowIfNull(raids);
        StopObserving(village);
        StopObserving(this.raids);
        village = RaidUnits.HomeOf(raidList);
        (selectedRaidList, this.raids) = (raidList, raids);
        foreach (var raid in raids)
        {
            raid.troopAmounts = new(raid.troop, village.tribeId, filterZero: true, includeHero: true, allowUnknown: false);
            // The target comes without its place, which whoever edits it starts from.
            Village.Get(raid.target?.id);
        }

        // A ticked target may be deleted elsewhere, or be paused.
        ObserveWhole(raids, CountSelection, deepObserve: true, instantlyCallWhenFilled: false);
        ObserveWhole(village, ShowTroopsAtHome, deepObserve: true, instantlyCallWhenFilled: true);
        AskForTroops();
        ToggleAllTargetsTo(0);
    }

    /// <summary>Who is on his way, and what the last ones brought, may be another by now.</summary>
    public void Refresh()
    {
        if (selectedRaidList is not { } list)
            return;
        Target.CollectionGetFromFarmListTargetsByFarmList(forceRefresh: true, list.id);
        AskForTroops();
    }

    [UICallable]
    public void ToggleRaidListTarget(Target raid)
    {
        raid.isSelected = !raid.isSelected;
        CountSelection();
    }

    /// <param name="newState">0 none, 1 all, 2 all or, if they are, none.</param>
    [UICallable]
    public void ToggleAllTargetsTo(int newState)
    {
        if (selectedRaidList is null || raids is null)
            return;
        var select = newState == 1 || (newState == 2 && raids.Any(static raid => !raid.isSelected));
        foreach (var raid in raids)
            raid.isSelected = select;
        CountSelection();
    }

    /// <summary>Those that are ticked; without a tick all of them. Nobody leaves for friends, or for what is paused.</summary>
    [UICallable]
    public async Promise StartSelectedRaids()
    {
        var (list, home) = (selectedRaidList ?? throw new ArgumentNullException(nameof(selectedRaidList)), village!.id);
        List<Target> ticked = [.. raids!.Where(static raid => raid.isSelected)];
        List<int> targets = [.. raids!.Where(IsToStart).Select(static raid => raid.id)];
        if (targets.Count == 0)
            return;
        await RaidStart.Send([new(list.id, targets)]);
        FarmList.GetByFarmList(forceRefresh: true, list.id);
        Target.CollectionGetFromFarmListTargetsByFarmList(forceRefresh: true, list.id);
        if (home != OwnPlayer.Get().currentVillageId)
            OwnVillage.Get(forceRefresh: true, home, OwnVillage.Query.TroopOverview);
        // What the player has ticked since then is for the next time.
        foreach (var raid in ticked)
            raid.isSelected = false;
        CountSelection();
    }

    [UICallable]
    public void EditSelected() => Opener.ShowPopup<RaidsEditController>(
        DetailWindows.RaidsMultiEditPopup, popup => popup.Setup(this, [.. raids!.Where(static raid => raid.isSelected)], selectedRaidList!, filtersFlags));

    [UICallable]
    public void OpenAddTargetPopup(FarmList raidList)
    {
        ArgumentNullException.ThrowIfNull(raidList);
        Opener.ShowPopup<RallyPointRaidListEditController>(DetailWindows.RaidListAddTargetPopup, popup => popup.Setup(raidList));
    }

    /// <summary>How the last raid went; a target that nobody has raided yet is ticked instead.</summary>
    [UICallable]
    public async Promise OpenLastReport(Target raid)
    {
        if (raid.lastRaid is not { reportId: { } id } last)
        {
            ToggleRaidListTarget(raid);
            return;
        }

        expected = raid;
        var report = await ReportInterface.PromiseGetByReport(id, last.authKey);
        // An answer that was lost comes again, and by then the player may have chosen another one, or left.
        if (IsRunning && ReferenceEquals(expected, raid))
            Opener.OpenReportWindow(report);
    }

    [UICallable]
    public void OpenFiltersPopup() =>
        Opener.ShowPopup<RaidsFiltersController>(DetailWindows.RaidsFiltersPopup, popup => popup.Setup(options => filtersFlags = options));

    [UICallable]
    public void CloseRaidList() => selectedRaidList = null;

    protected override void OnCreated()
    {
        base.OnCreated();
        ObserveProperty(nameof(filtersFlags), () => activeFilterCount = BitOperations.PopCount((uint)filtersFlags));
        filtersFlags = RaidsFiltersController.GetCurrentlySavedFilters();
    }

    /// <summary>Only the village on the screen is kept fresh.</summary>
    private void AskForTroops() => village?.Update((int)OwnVillage.Query.TroopOverview);

    private void ShowTroopsAtHome()
    {
        selectedContainerVillageAvailableTroops = new(
            village!.troops?.ownTroopsAtTown?.units, village.tribeId, filterZero: false, includeHero: true, allowUnknown: false);
        CompareTroops();
    }

    private void CountSelection()
    {
        var sum = new TroopAmounts();
        var count = 0;
        foreach (var raid in raids!.Where(static raid => raid.isSelected))
        {
            sum.Add(raid.troopAmounts);
            count++;
        }

        (selectedTargetsTroopAmounts, selectedTargetsAmount, allSelected) = (sum, count, count > 0 && count == raids!.Count);
        startableAmount = raids!.Count(IsToStart);
        CompareTroops();
    }

    private bool IsToStart(Target raid) => raid is { isActive: true, isFriend: false, isOwn: false } && (raid.isSelected || selectedTargetsAmount == 0);

    private void CompareTroops() => neededTroops = [.. selectedTargetsTroopAmounts.infos.Values.Select(needed =>
    {
        var there = Math.Max(0, selectedContainerVillageAvailableTroops.GetUnitAmount(needed.tid));
        return new SelectedTroopInfo(startObserve: false)
        {
            info = new(needed.tribeId, needed.tid, there),
            selectedAmount = needed.amount,
            remainingAmount = there - needed.amount,
        };
    })];
}
