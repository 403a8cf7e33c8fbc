/*
 * Supplies the troops overview with the movements and the village to show, both taken anew at each
 * opening, and leads on to the page for sending troops.
 */
using DODezade.Generated.GraphQL;
using DODezade.Interfaces.Services;
using DODezade.Services;
using DODezade.Utilities;
using RADadedudev;

namespace DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;

/// <summary>What moves to and from the village, and who is in it.</summary>
public class RallyPointTroopsOverview : DetailWindowTabController
{
    [ObservableValue] public OwnVillage? village { get; private set => Set(ref field, value); }

    [ObservableValue] public TroopsMovementOverview? movements { get; private set => Set(ref field, value); }

    public override void OnOpen(int tabNumber)
    {
        movements = TroopsMovementOverview.Get();
        // ShowVillage is handed over as a callback, so village stays null until the service has
        // called it for the first time.
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(ShowVillage);
    }

    [UICallable]
    public void SendTroops() => parentWindowController?.SetWindowTab((int)RallyPointWindowController.RallyPointTabs.SendTroops);

    private void ShowVillage(OwnVillage newVillage) => village = newVillage;
}
