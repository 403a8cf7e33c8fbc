using DODezade.Generated.GraphQL;
using DODezade.Interfaces.Services;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.Services;
using DODezade.UIComponents.Windows;
using RADadedudev;

namespace DODezade.MainUI.TroopsOverview;

/// <summary>The troops that stand in the current village.</summary>
public class TroopsOverviewController : DetailWindowController
{
    private const int OverviewPage = 1;
    private Troops? troops;

    [ObservableValue] public TroopAmounts? troopAmounts { get; private set => Set(ref field, value); }

    [UICallable]
    public void ToTroopOverview()
    {
        Hide();
        StageServiceProvider.Get<ISharedUIService>().DetailWindowsShowController?.ShowWindowAndTab(Enums.DetailWindows.RallyPoint, OverviewPage);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
    }

    private void CurrentVillageChanged(OwnVillage village)
    {
        StopObserving(troops);
        troops = village.troops;
        troopAmounts = new();
        ObserveWhole(troops, TroopsUpdated, deepObserve: true, instantlyCallWhenFilled: true);
    }

    private void TroopsUpdated()
    {
        var all = new TroopAmounts { filterOutZeroTroops = true };
        foreach (var group in troops?.allTroopsInVillage ?? [])
            all.Add(new TroopAmounts(group.units, group.tribeId, filterZero: true, includeHero: true, allowUnknown: false), force: false);
        troopAmounts = all;
    }
}
