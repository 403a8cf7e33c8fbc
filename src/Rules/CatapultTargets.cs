/*
 * Decides by number, tribe and kind of village whether catapults can aim at a building. Oases and
 * walls are ruled out first; the switch then handles the restricted buildings.
 */
namespace Velmora.Rules;

/// <summary>Which buildings catapults can aim at.</summary>
public static class CatapultTargets
{
    /// <summary>
    /// Numbers that the switch does not name count as targets, even unknown ones. A brewery needs
    /// both the tribe and the capital.
    /// </summary>
    public static bool CanBeHit(int building, int tribe, bool isOasis, bool isCapital, bool hasWonder) =>
        !isOasis && !BuildingTypes.IsWall(building) && building switch
        {
            BuildingTypes.Cranny or BuildingTypes.StonemasonsLodge or BuildingTypes.Trapper => false,
            BuildingTypes.GreatBarracks or BuildingTypes.GreatStable => !isCapital,
            BuildingTypes.Brewery => tribe == Tribes.Germans && isCapital,
            BuildingTypes.GreatWarehouse or BuildingTypes.GreatGranary or BuildingTypes.WonderOfTheWorld => hasWonder,
            BuildingTypes.HorseDrinkingTrough => tribe == Tribes.Romans,
            BuildingTypes.CommandCenter => tribe == Tribes.Huns,
            BuildingTypes.Waterworks => tribe == Tribes.Egyptians,
            // An old number that no building has any more.
            12 => false,
            _ => true,
        };
}
