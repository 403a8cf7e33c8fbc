/*
 * Feeds two lists: arriving merchants come in pages through MarketArrivingMerchantsQuery, while
 * outgoing ones are sorted here from the marketplace's own movements. OnEnabled leads to
 * CurrentVillageChanged, which keeps the village and observes it and the marketplace. A change of
 * the village runs UpdateMarketPlace, which asks for new market data; a change of the marketplace
 * or of the sorting runs UpdateOverview, which rebuilds the outgoing list and ends in
 * UpdateArriving. Both lists follow the same sorting value.
 */
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>Merchants that come to the village, and its own on their way.</summary>
public class MarketMerchantsOverviewController : DetailWindowTabControllerWithPagination<OwnMerchantMovement>
{
    private OwnVillage? currentVillage;
    /// <summary>
    /// Village and sorting that the current arriving query was built for; null until the first one,
    /// so the first call of UpdateArriving builds a query.
    /// </summary>
    private (int Village, int Sorting)? listed;

    public enum MerchantsOverviewTab
    {
        Incoming,
        Outgoing,
    }

    [ObservableValue] public ObservableList<OwnMerchantMovement> outgoingMerchants { get; } = [];

    [ObservableValue] public Marketplace? marketplace { get; private set => Set(ref field, value); }

    [ObservableValue] public MerchantsOverviewTab subTab { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(shownTab)); } }

    /// <summary>The same as a number, for the choice on the page.</summary>
    [ObservableValue]
    public int shownTab
    {
        get => (int)subTab;
        set => ToggleSubCategory((MerchantsOverviewTab)value);
    }

    [ObservableValue] public MerchantsInfo? merchantsInfo { get; private set => Set(ref field, value); }

    /// <summary>0 and 1 by arrival, 2 and 3 by distance; the odd ones begin at the end.</summary>
    [ObservableValue]
    public int sorting
    {
        get;
        set
        {
            if (Set(ref field, value))
                UpdateOverview();
        }
    }

    /// <summary>
    /// Together with IsDescending this splits sorting in two: 3 is by distance (3 &gt;= 2) and
    /// descending (3 % 2 == 1), 0 is by arrival and ascending.
    /// </summary>
    private bool IsByDistance => sorting >= 2;

    private bool IsDescending => sorting % 2 == 1;

    [UICallable]
    public void ToggleSubCategory(MerchantsOverviewTab tab) => subTab = tab;

    [UICallable]
    public virtual void UpdateOverviewAfterResourceSent()
    {
        UpdateMarketPlace();
        // The tab changes in the callback, not at once, so the player is led to the outgoing list
        // when its new data is there.
        marketplace?.ObserveOnce((int)Marketplace.Query.OwnMerchants, () =>
        {
            subTab = MerchantsOverviewTab.Outgoing;
            scrollRect?.Scrolled = 0;
        });
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Instance?.GetService<IVillageChangeService>()?.CallWithNewVillageData(CurrentVillageChanged);
    }

    private void CurrentVillageChanged(OwnVillage village)
    {
        currentVillage = village;
        ObserveWholeOnly(village, UpdateMarketPlace);
        ObserveWholeOnly(marketplace, UpdateOverview);
        // Asked for directly, because UpdateMarketPlace returns early in a village without a
        // marketplace, and merchants can arrive there too.
        UpdateArriving();
    }

    private void UpdateMarketPlace()
    {
        if (currentVillage?.GetBuilding(TypeId.Marketplace) is null)
            return;
        marketplace = Marketplace.GetFromOwnVillageMarketplace(forceRefresh: true, currentVillage.id, Marketplace.Query.OwnMerchants);
        // The same ones as the window's head tells of.
        Marketplace.GetFromOwnVillageMarketplace(forceRefresh: true, currentVillage.id, Marketplace.Query.OnlyInfos);
    }

    private void UpdateOverview()
    {
        if (currentVillage is null)
            return;
        merchantsInfo = marketplace?.merchantsInfo;
        var own = (marketplace?.ownMerchantsMovements ?? []).OrderBy(merchant => IsByDistance ? (double)merchant.distance : merchant.arrivalAt).ToList();
        if (IsDescending)
            own.Reverse();
        // An unchanged order leaves the list alone. Otherwise notifications pause during the
        // refill, so that observers don't react to the emptied list or to each added merchant.
        if (!own.SequenceEqual(outgoingMerchants))
        {
            outgoingMerchants.StopNotifying();
            outgoingMerchants.Clear();
            own.ForEach(outgoingMerchants.Add);
            outgoingMerchants.ResumeNotifying();
        }

        UpdateArriving();
    }

    private void UpdateArriving()
    {
        // Callers must have set currentVillage. A match also means that paginated data exists,
        // since listed is set only just before the query is handed over; then a refresh is enough.
        if (listed == (currentVillage!.id, sorting))
        {
            paginatedData!.Refresh();
            return;
        }

        listed = (currentVillage.id, sorting);
        SetPaginatedDataWithQuery(new MarketArrivingMerchantsQuery(currentVillage.id, IsByDistance ? ArrivingMerchantsSortBy.DISTANCE : ArrivingMerchantsSortBy.ARRIVAL_TIME, IsDescending ? SortOrder.DESC : SortOrder.ASC));
    }
}
