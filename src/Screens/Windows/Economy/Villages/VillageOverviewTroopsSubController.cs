/*
 * Groups the village rows by tribe, each group with its own sum of troops and its own expanded
 * state. While enabled it listens to the main controller and brings the groups up to date after
 * each change of the list. The groups hold the main controller's row objects themselves, which is
 * why nothing here destroys them. All this happens only if the server reports keepVidOnConquer;
 * otherwise VillageListChanged returns at once.
 */
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.UIComponents.Windows.VillageOverview;

/// <summary>Where conquered villages keep their tribe, the villages by tribe.</summary>
public class VillageOverviewTroopsSubController : DetailWindowTabController
{
    [ObservableValue] public bool keepTribeIdOnConquerFlag { get; private set => Set(ref field, value); }

    [ObservableValue] public ObservableList<VillageOverviewTribeCategory> tribeCategories { get; } = [];

    public VillageOverviewMainController? mainController { get; private set; }

    [UICallable]
    public void SwitchExpandedView(OwnPlayer.TribeId tribeId)
    {
        // A tribe without a group is ignored.
        if (tribeCategories.Find(category => category.tribeId == tribeId) is { } category)
            category.expandedView = !category.expandedView;
    }

    public void VillageListChanged()
    {
        if (!keepTribeIdOnConquerFlag)
            return;
        // Only values above 0 can become a group.
        foreach (var tribe in Enum.GetValues<OwnPlayer.TribeId>().Where(static tribe => tribe > 0))
        {
            // Without a main controller there are no rows, and the groups are removed as if the
            // villages were gone.
            var rows = mainController?.ownVillages.Where(row => row.ownVillage?.tribeId == (int)tribe).ToArray() ?? [];
            var category = tribeCategories.Find(known => known.tribeId == tribe);
            if (rows.Length == 0)
            {
                // The expanded state goes with the group; if the tribe comes back later, it starts
                // collapsed.
                if (category is not null)
                    tribeCategories.Remove(category);
                continue;
            }

            if (category is null)
                tribeCategories.Add(category = new() { tribeId = tribe });
            // Comes before UpdateTroopsSum, which adds up the villages of the group. A known group
            // is synced instead of replaced, so it keeps its expanded state.
            category.villages.SyncWith(rows);
            category.UpdateTroopsSum();
        }
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // The flag and the main controller must both be set before VillageListChanged is called
        // below, since it reads them. A server that reports no features counts as false.
        keepTribeIdOnConquerFlag = BootstrapData.GetNoFetch().serverSupportedFeatures?.keepVidOnConquer == true;
        mainController = GetParentViewModel<VillageOverviewMainController>();
        mainController?.OnVillageListChanged += VillageListChanged;
        VillageListChanged();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // Without this, each enabling would add one more handler, and the main controller would go
        // on calling a disabled page.
        mainController?.OnVillageListChanged -= VillageListChanged;
    }
}

/// <summary>The villages of one tribe.</summary>
public class VillageOverviewTribeCategory : ObservableModel
{
    [ObservableValue] public bool expandedView { get; set => Set(ref field, value); }

    [ObservableValue] public OwnPlayer.TribeId tribeId { get; set => Set(ref field, value); }

    [ObservableValue] public ObservableList<OwnVillageWithOverviewInfos> villages { get; } = [];

    [ObservableValue] public TroopAmounts? troopsSum { get; private set => Set(ref field, value); }

    public void UpdateTroopsSum()
    {
        // The tribe is read only when the sum is first made, so tribeId has to be set before the
        // first call.
        troopsSum ??= new((int)tribeId, filterZero: false, includeHero: false);
        troopsSum.Clear(setEverythingToZero: true);
        foreach (var row in villages)
            troopsSum.Add(row.ownVillage?.ownTroopsAsAmounts);
    }
}

public class InjectableVillageOverviewTribeCategory : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public VillageOverviewTribeCategory? villageOverviewTribeCategory { get; set => SetObject(ref field, value); }
}
