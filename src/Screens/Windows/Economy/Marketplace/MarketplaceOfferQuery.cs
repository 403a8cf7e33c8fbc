using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>Offers that a village can accept, the nearest first. They are always asked for anew: others are fast.</summary>
public class MarketplaceOfferQuery(int villageId, MarketplaceOffersFilter filterToUse) : IPaginatedDataQuery<MarketplaceOffer>
{
    public IPaginatedObject<MarketplaceOffer> GetPaginationPage(string? cursor, int amount, bool forceRefresh) =>
        MarketplaceOfferPagination.GetFromOwnVillageMarketplaceOffers(
            forceRefresh: true, villageId, amount, cursor ?? "", filterToUse, MarketplaceOffersSortBy.DURATION, SortOrder.ASC);

    public IPaginatedObject<MarketplaceOffer> GetPaginationPageBefore(string? cursor, int amount, bool forceRefresh) => throw new NotImplementedException();

    public IPaginatedObject<MarketplaceOffer> GetPageForResult(ServerObject obj) => (MarketplaceOfferPagination)obj;
}
