/*
 * Chooses the window for a building from its kind, level and type. The order of the cases decides:
 * resource fields and the Wonder come first and keep their windows even at level 0, then come the
 * other buildings at level 0, and the rest go to OfBuilt. So a Barracks opens MultiBuilding at
 * level 0 and Barracks at level 1.
 */
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.Utilities;

public static class BuildingExtentions
{
    /// <summary>The window that a building opens.</summary>
    public static DetailWindows GetDetailWindowID(this Building building) => building switch
    {
        _ when building.IsResourceField() => DetailWindows.Resources,
        { typeIdEnum: TypeId.WonderOfTheWorld } => DetailWindows.WonderOfTheWorld,
        { level: 0, typeIdEnum: TypeId.Barracks or TypeId.Stable or TypeId.Workshop } => DetailWindows.MultiBuilding,
        { level: 0 } => DetailWindows.Default,
        _ => OfBuilt(building.typeIdEnum),
    };

    /// <summary>
    /// Reached only when the level isn't 0 and the building is neither a resource field nor the
    /// Wonder. Types not named here get the Default window.
    /// </summary>
    private static DetailWindows OfBuilt(TypeId type) => type switch
    {
        TypeId.Warehouse or TypeId.Granary or TypeId.Cranny or TypeId.GreatWarehouse or TypeId.GreatGranary => DetailWindows.MultiBuilding,
        TypeId.Smithy => DetailWindows.Smithy,
        TypeId.RallyPoint => DetailWindows.RallyPoint,
        TypeId.Marketplace => DetailWindows.Marketplace,
        TypeId.Embassy => DetailWindows.Embassy,
        TypeId.Barracks or TypeId.Stable or TypeId.Workshop or TypeId.GreatBarracks or TypeId.GreatStable => DetailWindows.Barracks,
        TypeId.Academy => DetailWindows.Academy,
        TypeId.TownHall => DetailWindows.TownHall,
        TypeId.Residence or TypeId.Palace or TypeId.CommandCenter => DetailWindows.Residence,
        TypeId.Treasury => DetailWindows.Treasury,
        TypeId.Brewery => DetailWindows.Brewery,
        TypeId.Trapper => DetailWindows.Trapper,
        TypeId.HeroMansion => DetailWindows.HeroMansion,
        TypeId.Waterworks => DetailWindows.Waterworks,
        TypeId.Hospital => DetailWindows.Hospital,
        _ => DetailWindows.Default,
    };
}
