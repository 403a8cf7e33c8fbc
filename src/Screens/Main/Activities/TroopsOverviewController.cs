/*
 * Adds up the troops that stand in the current village. When enabled it hands
 * CurrentVillageChanged to the village service; that method moves the observation to the troops of
 * the new village, and TroopsUpdated counts them afresh.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.RallyPoint;

namespace DODezade.MainUI.TroopsOverview;

/// <summary>The troops that stand in the current village.</summary>
public class TroopsOverviewController : DetailWindowController
{
    private Troops? troops;

    [ObservableValue] public string villageName { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public TroopAmounts? troopAmounts { get; private set => Set(ref field, value); }

    [UICallable]
    public void ToTroopOverview()
    {
        Hide();
        Opener.ShowRallyPoint(RallyPointWindowController.RallyPointTabs.Overview, suggestConstruction: true);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
    }

    private void CurrentVillageChanged(OwnVillage village)
    {
        // Has to come before the field is replaced, or the troops of the former village would stay
        // observed.
        StopObserving(troops);
        troops = village.troops;
        villageName = village.nameDecoded;
        troopAmounts = new();
        ObserveWhole(troops, TroopsUpdated, deepObserve: true, instantlyCallWhenFilled: true);
    }

    private void TroopsUpdated()
    {
        // Summed up apart and assigned once, so that observers get the finished sum and not one
        // change for each group.
        var all = new TroopAmounts { filterOutZeroTroops = true };
        foreach (var group in troops?.allTroopsInVillage ?? [])
            all.Add(new TroopAmounts(group.units, group.tribeId, filterZero: true, includeHero: true, allowUnknown: false), force: false);
        troopAmounts = all;
    }
}
