/*
 * Takes the player from a daily quest to the window, tab or view that belongs to its questId.
 * Follow first closes all windows, then one switch picks the target; ids without a case of their
 * own end in the village view.
 */
using DODezade.Scripts.UIComponents.Windows.PlayerTasks;
using DODezade.UIComponents.Windows;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.Scripts.UIComponents.Windows.DailyQuestsWindow;

/// <summary>Leads from a daily quest to where it is done.</summary>
internal static class QuestWay
{
    /// <summary>
    /// Tab numbers for SetWindowTab and ShowWindowAndTab. Equal numbers are no clash, since each
    /// counts within its own window.
    /// </summary>
    private const int WhatItIsFor = 1;
    private const int Adventures = 1;
    private const int Offers = 2;

    public static void Follow(QuestData quest)
    {
        var screen = StageServiceProvider.Get<ISharedUIService>().MainUIStateController;
        // Has to come before the switch, or it would close the window that was just opened.
        StageServiceProvider.Get<IWindowsService>().HideAll();
        switch (quest.questId)
        {
            case 1 or 8:
                screen?.SwitchToMapView();
                break;
            case 3:
                Opener.ShowWindowAndTab(DetailWindows.HeroWindow, Adventures);
                break;
            case 4:
                // If GoTo gives no window, no tab is set.
                BuildingWay.GoTo(TypeId.Marketplace)?.SetWindowTab(Offers);
                break;
            case 5:
                Opener.ShowWindow(DetailWindows.AllianceInfo);
                break;
            case 6:
                BuildingWay.GoTo(TypeId.Barracks)?.SetWindowTab(WhatItIsFor);
                break;
            case 7:
                TaskWay.GoToLowestField();
                break;
            case 9:
                BuildingWay.GoTo(TypeId.TownHall)?.SetWindowTab(WhatItIsFor);
                break;
            default:
                screen?.SwitchToVillageView();
                break;
        }
    }
}
