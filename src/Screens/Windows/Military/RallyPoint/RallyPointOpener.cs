using DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;
using DODezade.Utilities;
using static DODezade.UIComponents.Windows.RallyPoint.RallyPointWindowController;

namespace DODezade.UIComponents.Windows.RallyPoint;

/// <summary>Ways into the rally point of the current village.</summary>
public static class RallyPointOpener
{
    /// <summary>
    /// None when the village has no rally point. The page is there at once: chosen a frame later, it would forget what the caller
    /// has put into it.
    /// </summary>
    /// <param name="suggestConstruction">Where there is no rally point, the player is shown where to build one.</param>
    public static RallyPointWindowController? ShowRallyPoint(this DetailWindowsShowController opener, RallyPointTabs activeTab, bool suggestConstruction)
    {
        var window = opener.ShowOrSuggest(suggestConstruction);
        window?.SetWindowTab((int)activeTab);
        return window;
    }

    public static void ShowRallyPointTroopsOverviewCategory(this DetailWindowsShowController opener, RallyPointTroopsOverviewItem.Category category) =>
        opener.ShowOrSuggest(suggestConstruction: true)?.SetWindowTab<RallyPointTroopsOverviewNavigation>()?.OpenDetailsOnCategory(category);

    /// <summary>The page from which troops leave, to be filled by the caller; none while the rally point has yet to be built.</summary>
    public static SendTroopsMainController? ShowSendTroops(this DetailWindowsShowController opener) =>
        opener.ShowOrSuggest(suggestConstruction: true)?.SetWindowTab<SendTroopsMainController>();

    private static RallyPointWindowController? ShowOrSuggest(this DetailWindowsShowController opener, bool suggestConstruction)
    {
        if (OwnVillage.GetCurrent()?.GetBuilding(Building.TypeId.RallyPoint) is { } building)
            return BuildingDetailWindowController.Show(building) as RallyPointWindowController;
        if (!suggestConstruction)
            return null;
        opener.ShowNewBuilding(VillageSlotIds.RallyPoint);
        Toasts.Warning("rallyPoint_buildFirst");
        return null;
    }
}
