/*
 * Turns a building type number into the source path of its silhouette, in the "symbols/…" form
 * that a button's Icon takes. Of casts the number to the generated enum and puts the folder before
 * what Name picks. Nothing is cached or checked here, so a new building type needs only another
 * arm in Name.
 */
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace Velmora.Screens.Kit;

/// <summary>The silhouettes of buildings, for where their pictures would be too small.</summary>
public static class BuildingSymbols
{
    /// <summary>
    /// The cast accepts any number, even one that the enum does not define; such a number ends in
    /// the last arm of Name and gives "symbols/village" instead of an exception. A smithy gives
    /// "symbols/anvil".
    /// </summary>
    public static string Of(int buildingTypeId) => "symbols/" + Name((TypeId)buildingTypeId);

    /// <summary>
    /// Types joined by "or" share one picture, so the symbol alone does not tell a warehouse from a
    /// great one.
    /// </summary>
    private static string Name(TypeId type) => type switch
    {
        TypeId.Woodcutter => "axe-in-stump",
        TypeId.ClayPit => "clay-brick",
        TypeId.IronMine => "mine-wagon",
        TypeId.Cropland => "wheat",
        TypeId.Sawmill => "hand-saw",
        TypeId.Brickyard => "brick-pile",
        TypeId.IronFoundry => "furnace",
        TypeId.GrainMill => "windmill",
        TypeId.Bakery => "bread",
        TypeId.Warehouse or TypeId.GreatWarehouse => "wooden-crate",
        TypeId.Granary or TypeId.GreatGranary => "granary",
        TypeId.Smithy => "anvil",
        TypeId.TournamentSquare => "laurels",
        TypeId.MainBuilding => "claw-hammer",
        TypeId.RallyPoint => "tattered-banner",
        TypeId.Marketplace => "trade",
        TypeId.Embassy => "banner",
        TypeId.Barracks or TypeId.GreatBarracks => "barracks-tent",
        TypeId.Stable or TypeId.GreatStable => "horse-head",
        TypeId.Workshop => "catapult",
        TypeId.Academy => "open-book",
        TypeId.Cranny => "cave-entrance",
        TypeId.TownHall => "lyre",
        TypeId.Residence => "family-house",
        TypeId.Palace => "queen-crown",
        TypeId.Treasury => "chest",
        TypeId.TradeOffice => "scales",
        TypeId.CityWall or TypeId.StoneWall => "stone-wall",
        TypeId.EarthWall => "hills",
        TypeId.Palisade or TypeId.MakeshiftWall => "wooden-fence",
        TypeId.StonemasonsLodge => "stone-block",
        TypeId.Brewery => "barrel",
        TypeId.Trapper => "wolf-trap",
        TypeId.HeroMansion => "crested-helmet",
        TypeId.WonderOfTheWorld => "great-pyramid",
        TypeId.HorseDrinkingTrough => "well",
        TypeId.CommandCenter => "tower-flag",
        TypeId.Waterworks => "aqueduct",
        TypeId.Hospital => "bandage-roll",
        TypeId.Harbour => "anchor",
        _ => "village",
    };
}
