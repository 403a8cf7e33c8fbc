using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using Building = DODezade.Generated.GraphQL.Building;
using Task = DODezade.Generated.GraphQL.Task;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.Scripts.UIComponents.Windows.PlayerTasks;

/// <summary>Leads from a task to where it is done.</summary>
internal static class TaskWay
{
    private const int Adventures = 1;

    public static void Follow(Task task)
    {
        switch (task)
        {
            case { metadata.buildingId: > 0 and var type }:
                BuildingWay.GoTo((TypeId)type);
                break;
            case { type: "adventures" or "hero-level" }:
                Opener.ShowWindowAndTab(DetailWindows.HeroWindow, Adventures);
                break;
            case { type: "troops" }:
                BuildingWay.GoTo(TypeId.Barracks);
                break;
            case { type: "villages" }:
                BuildingWay.GoTo(TypeId.Residence);
                break;
            case { type: "wall" }:
                GoToWall();
                break;
            default:
                GoToLowestField();
                break;
        }
    }

    private static void GoToWall()
    {
        if (Buildings().FirstOrDefault(static building => building is { slotId: VillageSlotIds.CityWall, buildingTypeId: > 0 }) is { } wall)
            BuildingDetailWindowController.Show(wall);
        else
            Opener.ShowNewBuilding(VillageSlotIds.CityWall);
    }

    private static void GoToLowestField()
    {
        if (Buildings().Where(static building => building.slotId <= VillageSlotIds.Slot18).MinBy(static building => building.level) is { } field)
            BuildingDetailWindowController.Show(field);
    }

    private static IEnumerable<Building> Buildings() => OwnVillage.GetCurrent()?.buildings ?? [];
}
