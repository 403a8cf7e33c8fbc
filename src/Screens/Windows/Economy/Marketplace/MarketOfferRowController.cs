/*
 * Works out for one market offer how many merchants its price needs and whether the current
 * village can pay it. Setting marketplaceOffer runs UpdateRow, which shows the ratio at once and
 * then waits for the village's merchant data. From then on, changes of the merchants or of the
 * stocks run UpdateMerchantInfo, which renews the three values about acceptance.
 */
namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>An offer with what it would take to accept it.</summary>
public class MarketOfferRowController : InjectableViewModel
{
    private MerchantsInfo? merchantsInfo;
    private OwnVillage? village;

    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public MarketplaceOffer? marketplaceOffer
    {
        get;
        set
        {
            if (SetObject(ref field, value))
                UpdateRow();
        }
    }

    [ObservableValue] public bool canAcceptOffer { get; private set => Set(ref field, value); }

    /// <summary>Merchants or resources: what is missing.</summary>
    [ObservableValue] public bool hasMerchants { get; private set => Set(ref field, value); }

    [ObservableValue] public int neededMerchants { get; private set => Set(ref field, value); }

    [ObservableValue] public int ratioColor { get; private set => Set(ref field, value); }

    [ObservableValue] public string ratioToShow { get; private set => Set(ref field, value); } = "";

    private void UpdateRow()
    {
        if (marketplaceOffer is not { } offer)
            return;
        village = OwnVillage.GetCurrent();
        ratioToShow = MarketplaceOffer.GetRatioText(offer.ratio);
        ratioColor = MarketplaceOffer.GetRatioColor(offer.ratio, biggerIsBetter: true);
        // The ratio above comes from the offer alone; everything below needs a village.
        if (village is null)
            return;
        Marketplace.PromiseGetFromOwnVillageMarketplace(village.id, Marketplace.Query.OnlyInfos, forceFetch: false).Then(market =>
        {
            merchantsInfo = market.merchantsInfo;
            ObserveWholeOnly(merchantsInfo, UpdateMerchantInfo);
            ObserveWholeOnly(village.resources?.resourceAmounts, StocksChanged);
        }).Done();
    }

    // They grow while the player reads, and he may exchange some.
    private void StocksChanged() => UpdateMerchantInfo();

    private void UpdateMerchantInfo()
    {
        if (marketplaceOffer?.searching is not { } price || merchantsInfo is null)
            return;
        neededMerchants = Merchants.NeededFor(price.amount, merchantsInfo) ?? 0;
        // A need of 0 also stands for an unknown one, so it counts as not having merchants. With 3
        // needed and 2 available this is false too.
        hasMerchants = neededMerchants > 0 && merchantsInfo.available >= neededMerchants;
        // If the village or its resources are null, the comparison with null is false and the
        // offer can't be accepted.
        canAcceptOffer = hasMerchants && price.amount <= village?.resources?.resourceAmounts.Get(price.resourceType?.id ?? 0);
    }
}
