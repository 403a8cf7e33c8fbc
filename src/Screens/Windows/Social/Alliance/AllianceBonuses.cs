/*
 * Finds the part of the overview that belongs to a bonus type, and gives null for a missing
 * overview or any other type, so callers have to reckon with null.
 */
namespace Velmora.Screens.Social.Alliances;

internal static class AllianceBonuses
{
    public static OwnAllianceBonus? Get(this OwnAllianceBonusesOverview? overview, OwnAllianceBonus.Type type) => type switch
    {
        OwnAllianceBonus.Type.TroopProductionSpeed => overview?.recruitment,
        OwnAllianceBonus.Type.CPProduction => overview?.philosophy,
        OwnAllianceBonus.Type.SmithyPower => overview?.metallurgy,
        OwnAllianceBonus.Type.MerchantCapacity => overview?.commerce,
        _ => null,
    };
}
