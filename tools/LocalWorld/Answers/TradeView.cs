using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>A village's market. So far its merchants stay at home.</summary>
internal sealed class MarketplaceView(Village village)
{
    public MerchantsInfoView merchantsInfo => new(village);
}

internal sealed class MerchantsInfoView(Village village)
{
    public int total => village.LevelOf(BuildingIds.Marketplace);
    public int available => total;

    /// <summary>What one merchant carries.</summary>
    public double capacity => Catalogue.Tribes.First(tribe => tribe.Id == village.Tribe).MerchantLoad
        * Math.Max(100, Catalogue.Building(BuildingIds.TradeOffice).Effect(village.LevelOf(BuildingIds.TradeOffice))) / 100;
}
