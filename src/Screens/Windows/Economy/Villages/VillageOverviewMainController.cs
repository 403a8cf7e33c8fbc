/*
 * Keeps the player's villages as a list of rows that the pages of the window share. Enabling it
 * asks the backend for the villages anew; when they arrive or change, SyncVillageList matches the
 * rows to them by id and then raises OnVillageListChanged, on which the pages gather their own
 * data. Pages reorder the same list through SortVillageList. The buttons of a row change the
 * current village first and then open a building there, which closes this window.
 */
using DODezade.Interfaces;
using RADadedudev.GraphQL;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.UIComponents.Windows.VillageOverview;

/// <summary>All villages of the player in one list; its pages show different sides of the same rows.</summary>
public class VillageOverviewMainController : DetailWindowController
{
    /// <summary>
    /// Raised after the rows have been matched to the villages, not after sorting, so a page may
    /// sort from its handler without calling itself again.
    /// </summary>
    public event Action? OnVillageListChanged;

    [ObservableValue] public ObservableList<OwnVillageWithOverviewInfos> ownVillages { get; private set => Set(ref field, value); } = [];

    public GraphQLFetchableList<OwnVillage>? villagesFromBackend { get; private set; }

    [UICallable]
    public void ToggleExpandedState(OwnVillageWithOverviewInfos row) => row.isExpanded = !row.isExpanded;

    /// <summary>
    /// Indexes 2 and 5 give -3, so a comes first; a row without a village counts as index 0.
    /// </summary>
    [UICallable]
    public int DefaultVillageSorting(OwnVillageWithOverviewInfos a, OwnVillageWithOverviewInfos b) => (a.ownVillage?.sortIndex ?? 0) - (b.ownVillage?.sortIndex ?? 0);

    [UICallable]
    public Promise OpenMarketplace(OwnVillageWithOverviewInfos row) => SwitchVillageAndOpenBuilding(row.ownVillage!.id, (int)TypeId.Marketplace, 1);

    [UICallable]
    public Promise OpenTownHall(OwnVillageWithOverviewInfos row) => SwitchVillageAndOpenBuilding(row.ownVillage!.id, (int)TypeId.TownHall, 1);

    [UICallable]
    public Promise OpenSmithy(OwnVillageWithOverviewInfos row) => SwitchVillageAndOpenBuilding(row.ownVillage!.id, (int)TypeId.Smithy, 1);

    [UICallable]
    public Promise OpenHospital(OwnVillageWithOverviewInfos row) => SwitchVillageAndOpenBuilding(row.ownVillage!.id, (int)TypeId.Hospital, 1);

    [UICallable]
    public async Promise SwitchVillageAndOpenBuilding(int villageId, int buildingType, int switchToTab)
    {
        // Taken before the first await, so that IsStill can compare it with the state after both
        // answers.
        var begun = Begun;
        await StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(villageId);
        var village = await OwnVillage.PromiseGet(villageId);
        // After a while the player can go on, and the building would take the place of what he has opened.
        if (!IsStill(begun))
            return;
        // The current village has already been changed at this point; without the building only a
        // message appears and this window stays open.
        if (village.buildings?.Find(building => building.buildingTypeId == buildingType) is not { } building)
        {
            Toasts.Show(Translate.DoTranslate("villageOverview_notBuilt", new Dictionary<string, string?> { ["building"] = FormattableString.Invariant($"{buildingType}") }), ToastMessageType.Warning);
            return;
        }
        // The window that opens takes this one's place.
        var window = BuildingDetailWindowController.Show(building);
        // A negative number leaves the tab that the building's window has chosen itself.
        if (switchToTab >= 0)
            window?.SetWindowTab(switchToTab);
        Hide();
    }

    /// <summary>Rows that count as equal keep their order.</summary>
    public void SortVillageList(Comparison<OwnVillageWithOverviewInfos> comparison)
    {
        // The array is needed: Order is lazy and would read the list again after it has been
        // cleared below.
        var sorted = ownVillages.Order(Comparer<OwnVillageWithOverviewInfos>.Create(comparison)).ToArray();
        if (sorted.SequenceEqual(ownVillages))
            return;
        // Observers are held back while the list is emptied and filled again, so they don't react
        // to a half-filled one.
        ownVillages.StopNotifying();
        ownVillages.Clear();
        foreach (var row in sorted)
            ownVillages.Add(row);
        ownVillages.ResumeNotifying();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (StageServiceProvider.Instance is null)
            return;
        // The rows of the last showing were destroyed in OnDisabled, so a new list is begun.
        ownVillages = [];
        villagesFromBackend = OwnVillage.CollectionGetFromOwnPlayerVillages(forceRefresh: true);
        ObserveWholeOnly(villagesFromBackend, SyncVillageList);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        foreach (var row in ownVillages)
            row.Destroy();
    }

    private void SyncVillageList()
    {
        // This has to come before the sync, because afterwards the rows of lost villages can't be
        // found in the list any more.
        foreach (var gone in ownVillages.Where(row => !villagesFromBackend!.Any(village => village.id == row.ownVillage?.id)))
            gone.Destroy();
        // Comparing by id lets a row live on when the backend delivers its village again, and with
        // it what the pages have stored there, such as isExpanded.
        ownVillages.SyncWith(villagesFromBackend!, static (row, village) => row.ownVillage?.id == village.id, static village => new(village));
        if (OnVillageListChanged is not null)
            Guard.Run(OnVillageListChanged, this);
    }
}
