using DODezade.Generated.GraphQL;

namespace Velmora.Screens.Windows;

/// <summary>What a building does at the level that it has.</summary>
public static class BuildingEffects
{
    /// <summary>Of the first building of this type in the village; none when there is none.</summary>
    public static float? Of(OwnVillage? village, Building.TypeId type) => village?.GetBuilding(type) is { level: > 0 } building
        ? BootstrapData.Get().buildings?.Find(definition => definition.type == (int)type)?.levels?.Find(level => level.level == building.level)?.effectValue
        : null;
}
