using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using DODezade.VillageView;
using Building = DODezade.Generated.GraphQL.Building;
using Task = DODezade.Generated.GraphQL.Task;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.Scripts.UIComponents.Windows.PlayerTasks;

/// <summary>From a task to what has to be built for it, and to where it is done.</summary>
internal static class TaskWay
{
    /// <summary>The kind of task that every field has to come along for.</summary>
    public const string AllFields = "all-fields";

    private const int Adventures = 1;

    public static void Follow(Task task)
    {
        switch (task)
        {
            case { metadata.buildingId: > 0 and var type }:
                // It asks for a level.
                BuildingWay.GoTo((TypeId)type)?.SetWindowTab(0);
                break;
            case { type: "adventures" or "hero-level" }:
                Opener.ShowWindowAndTab(DetailWindows.HeroWindow, Adventures);
                break;
            case { type: "troops" }:
                BuildingWay.GoTo(TypeId.Barracks)?.SetWindowTab(1);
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

    /// <summary>What has to grow next, or one that has yet to be built; none when it isn't a building that the task waits for.</summary>
    public static Building? NextStep(Task task, OwnVillage village) => task switch
    {
        { metadata.buildingId: > 0 and var type } => BuildingWay.Standing((TypeId)type, village) ?? Planned((TypeId)type),
        { type: "wall" } => Wall(village) ?? (Building.GetWallOf((OwnPlayer.TribeId)village.tribeId) is { } wall ? Planned(wall) : null),
        { type: AllFields } => LowestField(village),
        _ => null,
    };

    /// <summary>The same with what can be said about ordering it now.</summary>
    public static BuildingInfo? NextOrder(Task task, OwnVillage village)
    {
        if (NextStep(task, village) is not { } building)
            return null;
        var info = new BuildingInfo(village.tribeId, building);
        info.UpdateUpgradeAvailability(village, countsWaiting: true);
        return info;
    }

    private static void GoToWall()
    {
        if (Wall(OwnVillage.GetCurrent()) is { } wall)
            BuildingDetailWindowController.Show(wall);
        else
            Opener.ShowNewBuilding(VillageSlotIds.CityWall);
    }

    public static void GoToLowestField()
    {
        if (LowestField(OwnVillage.GetCurrent()) is { } field)
            BuildingDetailWindowController.Show(field);
    }

    private static Building? Wall(OwnVillage? village) => village?.buildings?.Find(static building => building is { slotId: VillageSlotIds.CityWall, buildingTypeId: > 0 });

    /// <summary>As soon as all that is ordered is built.</summary>
    private static Building? LowestField(OwnVillage? village) => village?.buildings?
        .Where(static building => building.slotId <= VillageSlotIds.Slot18)
        .MinBy(building => building.level + (village.buildEvents?.Count(order => order.slotId == building.slotId) ?? 0));

    private static Building Planned(TypeId type) => new() { buildingTypeId = (int)type };
}
