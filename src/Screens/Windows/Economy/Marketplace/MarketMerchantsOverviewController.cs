using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>Merchants that come to the village, and its own on their way.</summary>
public class MarketMerchantsOverviewController : DetailWindowTabControllerWithPagination<OwnMerchantMovement>
{
    private OwnVillage? currentVillage;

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

    [UICallable]
    public void ToggleSubCategory(MerchantsOverviewTab tab) => subTab = tab;

    [UICallable]
    public virtual void UpdateOverviewAfterResourceSent()
    {
        UpdateMarketPlace();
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
        paginatedData?.Refresh();
    }

    private void CurrentVillageChanged(OwnVillage village)
    {
        currentVillage = village;
        ObserveWholeOnly(village, UpdateMarketPlace);
        ObserveWholeOnly(marketplace, UpdateOverview);
    }

    private void UpdateMarketPlace()
    {
        if (currentVillage?.GetBuilding(TypeId.Marketplace) is not { } building)
            return;
        marketplace = Marketplace.GetFromOwnVillageMarketplace(forceRefresh: true, currentVillage.id, Marketplace.Query.OwnMerchants);
        merchantsInfo = MerchantsInfo.Get(forceRefresh: true, building.id);
    }

    private void UpdateOverview()
    {
        if (currentVillage is null)
            return;
        var (byDistance, isDescending) = (sorting >= 2, sorting % 2 == 1);
        var own = (marketplace?.ownMerchantsMovements ?? []).OrderBy(merchant => byDistance ? merchant.distance : merchant.arrivalAt).ToList();
        if (isDescending)
            own.Reverse();
        if (!own.SequenceEqual(outgoingMerchants))
        {
            outgoingMerchants.StopNotifying();
            outgoingMerchants.Clear();
            own.ForEach(outgoingMerchants.Add);
            outgoingMerchants.ResumeNotifying();
        }

        SetPaginatedDataWithQuery(new MarketArrivingMerchantsQuery(
            currentVillage.id, byDistance ? ArrivingMerchantsSortBy.DISTANCE : ArrivingMerchantsSortBy.ARRIVAL_TIME, isDescending ? SortOrder.DESC : SortOrder.ASC));
    }
}
