using DODezade.Scripts.DataManagementHelpers;
using RestAPI.Model;
using ResourceTypes = DODezade.Enums.ResourceTypes;

namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>
/// Puts an offer on the market. What is wanted stays between half and double of what is given; for beginners both are the same.
/// </summary>
public class CreateOfferController : DetailWindowController
{
    private enum Change
    {
        Given,
        Wanted,
        Limits,
    }

    /// <summary>From the press that leaves a field to the release on the button below it, in seconds.</summary>
    private const double OneTap = 0.8;

    private ResourceAmounts? resourceAmountsInVillage;
    private OwnVillage? village;
    private OwnPlayer? ownPlayer;
    private bool isCalculating;

    /// <summary>As the player chose it, 0 before he has: each digit of the other amount limits it anew.</summary>
    private int wanted;

    /// <summary>Which amount the player has said last. Stores that grow meanwhile say nothing.</summary>
    private Change said;

    /// <summary>When the page put the least in the place of what he had typed.</summary>
    private double raisedAt = double.NegativeInfinity;

    [ObservableValue] public ResourceTypes offeringResourceType { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(offering)); } } = ResourceTypes.Wood;

    [ObservableValue] public ResourceTypes searchingResourceType { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(searching)); } } = ResourceTypes.Clay;

    [ObservableValue]
    public int offeringResourceAmount
    {
        get;
        set
        {
            if (Set(ref field, value))
                OfferingResourcesChanged(Change.Given);
        }
    }

    [ObservableValue]
    public int searchingResourceAmount
    {
        get;
        set
        {
            if (!isCalculating && field > 0 && field < searchingResourceMin && value == searchingResourceMin)
                raisedAt = Clock.RealTime;
            if (Set(ref field, value))
                OfferingResourcesChanged(Change.Wanted);
        }
    }

    [ObservableValue] public int offeringResourceMax { get; private set => Set(ref field, value); }

    [ObservableValue] public int searchingResourceMin { get; private set => Set(ref field, value); }

    [ObservableValue] public int searchingResourceMax { get; private set => Set(ref field, value); }

    /// <summary>The sliders count merchants; the last of them may carry less than he could.</summary>
    [ObservableValue]
    public int offeringSliderAmount
    {
        get;
        set
        {
            if (Set(ref field, value))
                SliderChanged(Change.Given, value);
        }
    }

    [ObservableValue] public int offeringSliderMax { get; private set => Set(ref field, value); }

    /// <summary>There is more to choose than nothing and everything. The same for all resources, or they would jump when another is chosen.</summary>
    [ObservableValue] public bool hasSliders { get; private set => Set(ref field, value); } = true;

    [ObservableValue]
    public int searchingSliderAmount
    {
        get;
        set
        {
            if (Set(ref field, value))
                SliderChanged(Change.Wanted, value);
        }
    }

    [ObservableValue] public int searchingSliderMin { get; private set => Set(ref field, value); }

    [ObservableValue] public int searchingSliderMax { get; private set => Set(ref field, value); }

    /// <summary>What the player can choose by now: nothing before he gives something, unless both amounts are the same.</summary>
    [ObservableValue] public int selectableMax { get; private set => Set(ref field, value); }

    /// <summary>Until then he wants nothing, not the least that he can get.</summary>
    [ObservableValue] public bool hasSaidWhatHeWants { get; private set => Set(ref field, value); }

    /// <summary>A beginner's protection lasts: he gets as much as he gives.</summary>
    [ObservableValue] public bool isOneForOne { get; private set => Set(ref field, value); }

    [ObservableValue] public int requiredMerchants { get; private set => Set(ref field, value); }

    [ObservableValue] public string ratioToShow { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public int ratioColor { get; private set => Set(ref field, value); }

    [ObservableValue] public bool maxDurationEnabled { get; private set => Set(ref field, value); }

    /// <summary>In hours.</summary>
    [ObservableValue] public int maxDuration { get; set => Set(ref field, value); }

    [ObservableValue] public bool ownAllianceOnly { get; private set => Set(ref field, value); }

    [ObservableValue] public MerchantsInfo? merchantsInfo { get; private set => Set(ref field, value); }

    /// <summary>The chosen resources as numbers, for the choices on the page.</summary>
    [ObservableValue]
    public int offering
    {
        get => (int)offeringResourceType;
        set => SetOfferingResearchType((ResourceTypes)value);
    }

    [ObservableValue]
    public int searching
    {
        get => (int)searchingResourceType;
        set => SetSearchingResearchType((ResourceTypes)value);
    }

    [UICallable]
    public void SetOfferingResearchType(ResourceTypes type)
    {
        offeringResourceType = type;
        if (type == searchingResourceType)
            searchingResourceType = Next(type);
        UpdateMerchantInfo();
    }

    [UICallable]
    public void SetSearchingResearchType(ResourceTypes type)
    {
        searchingResourceType = type;
        if (type == offeringResourceType)
            SetOfferingResearchType(Next(type));
    }

    [UICallable]
    public void ToggleMaxDurationEnabled() => (maxDurationEnabled, maxDuration) = (!maxDurationEnabled, Math.Max(1, maxDuration));

    [UICallable]
    public void ToggleOwnAllianceOnly() => ownAllianceOnly = !ownAllianceOnly;

    [UICallable]
    public async Promise CreateOffer()
    {
        // Enter comes while he still writes, and a tap ends that: he sees what he wants at least, and agrees to that with the next one.
        if (searchingResourceAmount < searchingResourceMin)
            searchingResourceAmount = searchingResourceMin;
        if (Clock.RealTime - raisedAt < OneTap)
        {
            raisedAt = double.NegativeInfinity;
            return;
        }

        var (home, begun) = (village!.id, Begun);
        await StageServiceProvider.Get<IRestApiService>().MarketplaceApi.MarketplaceCreateOffer(new(
            new((RestAPI.Model.Resource)(int)offeringResourceType, offeringResourceAmount),
            new((RestAPI.Model.Resource)(int)searchingResourceType, searchingResourceAmount),
            maxDurationEnabled ? Math.Max(1, maxDuration) : null,
            ownAllianceOnly,
            MarketplaceCreateOfferRequestBody.ActionEnum.MarketPlace));
        Toasts.Success("gid17.createdOffer");
        Marketplace.GetFromOwnVillageMarketplace(forceRefresh: true, home);
        OwnVillage.Get(forceRefresh: true, home, OwnVillage.Query.Resources);
        HideIfStill(begun);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Instance?.GetService<IVillageChangeService>()?.CallWithNewVillageData(Init);
    }

    private static ResourceTypes Next(ResourceTypes type) => (ResourceTypes)((int)type % 4 + 1);

    private void Init(OwnVillage current)
    {
        BeginAnew();
        (ownPlayer, village, resourceAmountsInVillage) = (OwnPlayer.Get(), current, current.resources?.resourceAmounts);
        (offeringResourceAmount, searchingResourceAmount, wanted) = (0, 0, 0);
        (ownAllianceOnly, maxDurationEnabled) = (false, false);
        SetOfferingResearchType(ResourceTypes.Wood);
        SetSearchingResearchType(ResourceTypes.Clay);
        Marketplace.PromiseGetFromOwnVillageMarketplace(current.id, Marketplace.Query.OnlyInfos, forceFetch: false).Then(market =>
        {
            // An answer that was lost comes again, and by then the player may be in another village.
            if (!ReferenceEquals(village, current))
                return;
            merchantsInfo = market.merchantsInfo;
            ObserveWholeOnly(merchantsInfo, UpdateMerchantInfo);
            ObserveWholeOnly(resourceAmountsInVillage, StocksChanged);
        }).Done();
        // What is known is there at once; since then merchants may have come home.
        Marketplace.GetFromOwnVillageMarketplace(forceRefresh: true, current.id, Marketplace.Query.OnlyInfos);
    }

    private void StocksChanged() => UpdateMerchantInfo();

    private void UpdateMerchantInfo()
    {
        if (merchantsInfo is null || resourceAmountsInVillage is null)
            return;
        offeringResourceMax = Math.Min(merchantsInfo.capacityAvailable, resourceAmountsInVillage.Get(offeringResourceType));
        hasSliders = MerchantsFor(Math.Min(merchantsInfo.capacityAvailable, resourceAmountsInVillage.GetAsArray().Max())) > 1;
        isCalculating = true;
        offeringResourceAmount = Math.Min(offeringResourceAmount, offeringResourceMax);
        isCalculating = false;
        OfferingResourcesChanged(Change.Limits);
    }

    private void SliderChanged(Change change, int merchants)
    {
        if (isCalculating)
            return;
        if (change == Change.Given)
            offeringResourceAmount = Math.Min(LoadOf(merchants), offeringResourceMax);
        else
            searchingResourceAmount = Math.Min(LoadOf(Math.Max(merchants, searchingSliderMin)), selectableMax);
        // Also when the amount was that already: now the player has said it.
        OfferingResourcesChanged(change);
    }

    private void OfferingResourcesChanged(Change change)
    {
        if (isCalculating)
            return;
        isCalculating = true;
        if (change != Change.Limits)
            said = change;
        if (change == Change.Wanted)
            wanted = searchingResourceAmount;
        isOneForOne = ownPlayer?.noobProtectionActive == true;
        if (isOneForOne)
        {
            (searchingResourceMin, searchingResourceMax) = (0, offeringResourceMax);
            if (change == Change.Wanted)
                offeringResourceAmount = searchingResourceAmount;
            else
                searchingResourceAmount = offeringResourceAmount;
        }
        else
        {
            (searchingResourceMin, searchingResourceMax) = (offeringResourceAmount / 2, Math.Max(1, 2 * offeringResourceAmount));
            // The lower limit waits until he has typed all of his number.
            var lowest = said == Change.Given ? searchingResourceMin : 0;
            searchingResourceAmount = offeringResourceAmount < 1 || wanted == 0 ? 0 : Math.Clamp(wanted, lowest, searchingResourceMax);
        }

        hasSaidWhatHeWants = wanted > 0 || isOneForOne;

        selectableMax = isOneForOne || offeringResourceAmount > 0 ? searchingResourceMax : 0;
        requiredMerchants = MerchantsFor(offeringResourceAmount);
        (offeringSliderMax, offeringSliderAmount) = (MerchantsFor(offeringResourceMax), requiredMerchants);
        (searchingSliderMin, searchingSliderMax) = (MerchantsFor(searchingResourceMin), MerchantsFor(selectableMax));
        searchingSliderAmount = hasSaidWhatHeWants ? MerchantsFor(searchingResourceAmount) : 0;
        var ratio = offeringResourceAmount > 0 ? (float)searchingResourceAmount / offeringResourceAmount : 0;
        (ratioToShow, ratioColor) = (MarketplaceOffer.GetRatioText(ratio), MarketplaceOffer.GetRatioColor(ratio, biggerIsBetter: true));
        isCalculating = false;
    }

    private int LoadOf(int merchants) => (int)(merchants * (merchantsInfo?.capacity ?? 0));

    private int MerchantsFor(int amount) => Merchants.NeededFor(amount, merchantsInfo) ?? 0;
}
