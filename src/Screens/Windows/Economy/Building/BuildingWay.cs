using DODezade.Utilities;
using Velmora.Rules;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.UIComponents.Windows;

/// <summary>Into a building of the current village, or to where it can be built.</summary>
public static class BuildingWay
{
    /// <returns>Its window; none while it has yet to be built.</returns>
    public static BuildingDetailWindowController? GoTo(TypeId type)
    {
        if (Standing(type, OwnVillage.GetCurrent()) is { } standing)
            return BuildingDetailWindowController.Show(standing);
        if (type == TypeId.RallyPoint)
            Opener.ShowNewBuilding(VillageSlotIds.RallyPoint);
        else if (NewBuildingOpener.FreeSlot() is { } slot)
            Opener.ShowNewBuilding(slot)?.Choose(type);
        return null;
    }

    /// <summary>The highest of its kind, as soon as all that is ordered is built. A village has one of three seats: whoever asks for any of them means the one that stands.</summary>
    public static Building? Standing(TypeId type, OwnVillage? village) => village?.buildings?
        .Where(building => building.typeIdEnum == type || (BuildingTypes.IsSeat((int)type) && BuildingTypes.IsSeat(building.buildingTypeId)))
        .MaxBy(building => building.level + (village.buildEvents?.Count(order => order.slotId == building.slotId) ?? 0));
}
