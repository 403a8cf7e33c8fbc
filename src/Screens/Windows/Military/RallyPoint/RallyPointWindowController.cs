using DODezade.Enums;
using DODezade.Generated.GraphQL;
using Velmora.Screens.Shell;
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

public static class RallyPointOpener
{
    /// <summary>The rally point of the current village with one of its pages; none when the village has no rally point.</summary>
    public static DetailWindowTabController? ShowRallyPoint(this DetailWindowsShowController opener, RallyPointWindowController.RallyPointTabs tab)
    {
        ArgumentNullException.ThrowIfNull(opener);
        return OwnVillage.GetCurrent()?.GetBuilding(Building.TypeId.RallyPoint) is { } building
            ? BuildingDetailWindowController.Show(building)?.SetWindowTab((int)tab)
            : null;
    }
}
