using DODezade.Enums;
using DODezade.Generated.GraphQL;
using DODezade.UIComponents.Windows;
using Velmora.Screens.Shell;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace Velmora.Screens.Windows;

/// <summary>Opens the windows of buildings as a tap on one of them does.</summary>
public static class BuildingWindowSamples
{
    /// <summary>The window of the first building of this type in the current village; none when there is no such building.</summary>
    public static BuildingDetailWindowController? Show(TypeId type) =>
        OwnVillage.GetCurrent()?.GetBuilding(type) is { } building ? BuildingDetailWindowController.Show(building) : null;

    /// <summary>The same on one of its pages; where no such building stands, the empty window.</summary>
    public static void Open(DetailWindowsShowController opener, DetailWindows window, TypeId type, int tab = 1)
    {
        if (Show(type) is { } shown && shown.WindowID == window)
            shown.SetWindowTab(tab);
        else
            opener.ShowWindow(window);
    }

    [WindowSample(DetailWindows.Default)]
    private static void ShowDefault(DetailWindowsShowController opener) => Show(TypeId.MainBuilding);

    [WindowSample(DetailWindows.MultiBuilding)]
    private static void ShowMultiBuilding(DetailWindowsShowController opener) => Show(TypeId.Warehouse);

    [WindowSample(DetailWindows.Resources)]
    private static void ShowField(DetailWindowsShowController opener) => Show(TypeId.Woodcutter);

    [WindowSample(DetailWindows.Residence)]
    private static void ShowResidence(DetailWindowsShowController opener) => Open(opener, DetailWindows.Residence, TypeId.Residence);
}
