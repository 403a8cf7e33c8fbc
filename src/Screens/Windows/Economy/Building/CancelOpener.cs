/*
 * Each opener shows the cancel popup under the given window id and hands its Init the order
 * together with a fixed CancelType, which later decides what request the popup sends.
 */
using DODezade.Scripts.UIComponents.Popups.Cancel;
using Velmora.Screens.Windows;

namespace DODezade.UIComponents.Windows;

/// <summary>Asks whether an order is to be cancelled.</summary>
public static class CancelOpener
{
    public static void ShowCancelPopupConstruction(this DetailWindowsShowController opener, DetailWindows detailWindowId, BuildEvent activity) =>
        opener.ShowPopup<CancelPopupController>(detailWindowId, popup => popup.Init(activity, CancelType.Construction));

    public static void ShowCancelPopupImprovement(this DetailWindowsShowController opener, DetailWindows detailWindowId, UnitInDevelopment unit) =>
        opener.ShowPopup<CancelPopupController>(detailWindowId, popup => popup.Init(unit, CancelType.Improvement));

    /// <summary>
    /// Takes the same unit type as an improvement; only the CancelType makes Init show the full
    /// research cost at 100 percent.
    /// </summary>
    public static void ShowCancelPopupResearch(this DetailWindowsShowController opener, DetailWindows detailWindowId, UnitInDevelopment unit) =>
        opener.ShowPopup<CancelPopupController>(detailWindowId, popup => popup.Init(unit, CancelType.Research));

    /// <summary>
    /// Index 0 needs an order, so the list is read only after WithOrders has placed some and
    /// fetched the village again.
    /// </summary>
    [WindowSample(DetailWindows.CancelPopup)]
    private static void ShowSample() => BuildingWindowSamples.WithOrders(() =>
        Opener.ShowCancelPopupConstruction(DetailWindows.CancelPopup, OwnVillage.GetCurrent()!.buildEvents![0])).Done();
}
