/*
 * Fetches the merchants arriving at one village page by page, in an order fixed at construction,
 * so another village or sorting needs a new query.
 */
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>Merchants on their way to a village.</summary>
public class MarketArrivingMerchantsQuery(int villageId, ArrivingMerchantsSortBy merchantsSortBy, SortOrder sortOrder) : IPaginatedDataQuery<OwnMerchantMovement>
{
    public IPaginatedObject<OwnMerchantMovement> GetPaginationPage(string? cursor, int amount, bool forceRefresh) =>
        OwnMerchantMovementConnection.GetFromOwnVillageMarketplaceArrivingMerchants(forceRefresh, villageId, cursor ?? "", amount, merchantsSortBy, sortOrder);

    public IPaginatedObject<OwnMerchantMovement> GetPaginationPageBefore(string? cursor, int amount, bool forceRefresh) => throw new NotImplementedException();

    /// <summary>
    /// Works only for the connection type that GetPaginationPage yields; any other ServerObject
    /// fails with an InvalidCastException.
    /// </summary>
    public IPaginatedObject<OwnMerchantMovement> GetPageForResult(ServerObject obj) => (OwnMerchantMovementConnection)obj;
}
