namespace Velmora.LocalWorld.Simulation.Alliances;

/// <summary>What the gifts of its members make better for a whole alliance.</summary>
public enum BonusKind
{
    TroopProductionSpeed,
    CPProduction,
    SmithyPower,
    MerchantCapacity,
}
