using Velmora.Screens.Windows;

namespace DODezade.UIComponents.Windows.RallyPoint;

/// <summary>The window of the rally point: who moves, and who shall.</summary>
public class RallyPointWindowController : BuildingDetailWindowController
{
    public enum RallyPointTabs
    {
        Upgrade = 0,
        Overview = 1,
        SendTroops = 2,
        RaidList = 3,
        Info = 4,
    }

    [WindowSample(DetailWindows.RallyPoint)]
    private static void ShowSample(DetailWindowsShowController opener) => BuildingWindowSamples.Show(Building.TypeId.RallyPoint);
}
