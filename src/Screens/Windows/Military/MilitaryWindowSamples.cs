using DODezade.UIComponents.Windows;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace Velmora.Screens.Windows;

/// <summary>Opens the windows of military buildings as a tap on one of them does.</summary>
public static class MilitaryWindowSamples
{
    [WindowSample(DetailWindows.Barracks)]
    private static void ShowBarracks(DetailWindowsShowController opener) => BuildingWindowSamples.Show(TypeId.Barracks);

    [WindowSample(DetailWindows.Academy)]
    private static void ShowAcademy(DetailWindowsShowController opener) => BuildingWindowSamples.Show(TypeId.Academy);

    [WindowSample(DetailWindows.Smithy)]
    private static void ShowSmithy(DetailWindowsShowController opener) => BuildingWindowSamples.Show(TypeId.Smithy);

    [WindowSample(DetailWindows.Hospital)]
    private static void ShowHospital(DetailWindowsShowController opener) => BuildingWindowSamples.Show(TypeId.Hospital);

    [WindowSample(DetailWindows.Trapper)]
    private static void ShowTrapper(DetailWindowsShowController opener) => BuildingWindowSamples.Show(TypeId.Trapper);
}
