namespace Velmora.Screens.Windows;

/// <summary>What a building does at the level that it has.</summary>
public static class BuildingEffects
{
    public static float? Of(Building building) =>
        BootstrapData.Get().GetBuilding(building.buildingTypeId)?.levels?.Find(level => level.level == building.level)?.effectValue;

    /// <summary>Of the first building of this type in the village; none when there is none.</summary>
    public static float? Of(OwnVillage? village, Building.TypeId type) => village?.GetBuilding(type) is { level: > 0 } building ? Of(building) : null;
}
