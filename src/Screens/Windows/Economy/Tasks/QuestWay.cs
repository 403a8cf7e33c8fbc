/*
 * Takes the player from a daily quest to the place where it can be done. Follow closes the open
 * windows, reads the quest's number as a Quest, and then switches the main view, opens a window,
 * or goes through BuildingWay or TaskWay to a building or field.
 */
using DODezade.Scripts.UIComponents.Windows.PlayerTasks;
using DODezade.UIComponents.Windows;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.Scripts.UIComponents.Windows.DailyQuestsWindow;

/// <summary>Leads from a daily quest to where it is done.</summary>
internal static class QuestWay
{
    private const int WhatItIsFor = 1;
    private const int Adventures = 1;
    private const int Offers = 2;

    /// <summary>The quests that there are, by the number that the server gives them.</summary>
    private enum Quest
    {
        /// <summary>
        /// Follow casts the server's number straight to these values, so a changed number here
        /// sends the player to the wrong place.
        /// </summary>
        WinRaids = 1,
        UpgradeBuilding = 2,
        FinishAdventure = 3,
        Trade = 4,
        HelpAlliance = 5,
        TrainTroops = 6,
        UpgradeField = 7,
        ClearOasis = 8,
        Celebrate = 9,
    }

    public static void Follow(QuestData quest)
    {
        var screen = StageServiceProvider.Get<ISharedUIService>().MainUIStateController;
        // Has to come before the switch, or it would close the window that a branch has just
        // opened.
        StageServiceProvider.Get<IWindowsService>().HideAll();
        switch ((Quest)quest.questId)
        {
            case Quest.WinRaids or Quest.ClearOasis:
                screen?.SwitchToMapView();
                break;
            case Quest.FinishAdventure:
                Opener.ShowWindowAndTab(DetailWindows.HeroWindow, Adventures);
                break;
            case Quest.Trade:
                BuildingWay.GoTo(TypeId.Marketplace)?.SetWindowTab(Offers);
                break;
            case Quest.HelpAlliance:
                Opener.ShowWindow(DetailWindows.AllianceInfo);
                break;
            case Quest.TrainTroops:
                BuildingWay.GoTo(TypeId.Barracks)?.SetWindowTab(WhatItIsFor);
                break;
            case Quest.UpgradeField:
                TaskWay.GoToLowestField();
                break;
            case Quest.Celebrate:
                BuildingWay.GoTo(TypeId.TownHall)?.SetWindowTab(WhatItIsFor);
                break;
            // UpgradeBuilding ends here, and so does a number without a name: 12, say, passes the
            // cast unchecked and matches no case.
            default:
                screen?.SwitchToVillageView();
                break;
        }
    }
}
