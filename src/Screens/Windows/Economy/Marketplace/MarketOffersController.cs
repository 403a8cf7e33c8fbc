/*
 * Lists the offers of other players for the current village and lets the player filter and accept
 * them. OnEnabled leads to CurrentVillageChanged, which loads the marketplace, resets the filters
 * and builds the first list. Each later change of a filter sets its property and then calls
 * BuildFilterAndUpdateList, which copies all of them into the one currentFilter and starts a new
 * query. AcceptOffer sends the request and then refreshes the market, the resources and the list.
 */
using RestAPI.Model;
using ResourceTypes = DODezade.Enums.ResourceTypes;

namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>What others offer on the market, narrowed by what the player has and wants.</summary>
public class MarketOffersController : DetailWindowTabControllerWithPagination<MarketplaceOffer>
{
    private OwnVillage? village;

    [ObservableValue] public OfferRation filterRatio { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(ratioToggle)); } } = OfferRation.ALL;

    [ObservableValue] public ResourceTypes filterOffering { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(offering)); } }

    [ObservableValue] public ResourceTypes filterSearching { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(searching)); } }

    [ObservableValue] public Marketplace? marketplace { get; private set => Set(ref field, value); }

    [ObservableValue] public MarketplaceOffersFilter? currentFilter { get; private set => Set(ref field, value); }

    [ObservableValue] public bool ownAllianceOnly { get; private set => Set(ref field, value); }

    /// <summary>Only one piece for one.</summary>
    [ObservableValue] public bool ratioToggle => filterRatio == OfferRation.ONE_TO_ONE;

    /// <summary>The same as numbers, for the choices on the page.</summary>
    [ObservableValue]
    public int offering
    {
        get => (int)filterOffering;
        set
        {
            // SetOfferingFilter lifts the filter when it gets the same resource again, so writing
            // back the value that is already set must not reach it.
            if (value != offering)
                SetOfferingFilter((ResourceTypes)value);
        }
    }

    [ObservableValue]
    public int searching
    {
        get => (int)filterSearching;
        set
        {
            if (value != searching)
                SetSearchingFilter((ResourceTypes)value);
        }
    }

    /// <summary>None stands for any.</summary>
    public static ResourceEnum? GetResourceEnum(ResourceTypes type) => type == ResourceTypes.None ? null : (ResourceEnum)((int)type - 1);

    [UICallable]
    public void ToggleGoodRatioOnly()
    {
        // Switches between two states only: one to one becomes all, and anything else becomes one
        // to one.
        filterRatio = ratioToggle ? OfferRation.ALL : OfferRation.ONE_TO_ONE;
        BuildFilterAndUpdateList();
    }

    /// <summary>The same resource again lifts the filter.</summary>
    [UICallable]
    public void SetOfferingFilter(ResourceTypes type)
    {
        filterOffering = type == filterOffering ? ResourceTypes.None : type;
        // Both filters can't name the same resource; the one chosen last wins. With Wood offered
        // and Clay searched, choosing Clay here gives Clay offered and None searched. If both are
        // None, nothing changes.
        if (filterOffering == filterSearching)
            filterSearching = ResourceTypes.None;
        BuildFilterAndUpdateList();
    }

    [UICallable]
    public void SetSearchingFilter(ResourceTypes type)
    {
        // Mirrors SetOfferingFilter: here the offered resource gives way.
        filterSearching = type == filterSearching ? ResourceTypes.None : type;
        if (filterSearching == filterOffering)
            filterOffering = ResourceTypes.None;
        BuildFilterAndUpdateList();
    }

    [UICallable]
    public void ToggleOwnAllianceOnly()
    {
        ownAllianceOnly = !ownAllianceOnly;
        BuildFilterAndUpdateList();
    }

    [UICallable]
    public async Promise AcceptOffer(MarketplaceOffer offer)
    {
        try
        {
            await StageServiceProvider.Get<IRestApiService>().MarketplaceApi.MarketplaceAcceptOffer(offer.id, new(MarketplaceAcceptOfferRequestBody.ActionEnum.MarketPlace));
        }
        finally
        {
            // After a refusal too: somebody else was faster.
            marketplace?.Update((int)Marketplace.Query.All);
            OwnVillage.Get(forceRefresh: true, OwnPlayer.Get().currentVillageId, OwnVillage.Query.Resources);
            paginatedData?.Refresh();
        }

        // Reached only after success: when the request throws, the finally block still runs, but
        // the exception then leaves the method before the toast.
        Toasts.Success("market_offers_accepted");
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Instance?.GetService<IVillageChangeService>()?.CallWithNewVillageData(CurrentVillageChanged);
    }

    private void CurrentVillageChanged(OwnVillage newVillage)
    {
        // Created once and kept across villages; its fields are overwritten for each new list, and
        // queries hold this same object.
        currentFilter ??= new();
        village = newVillage;
        marketplace = Marketplace.GetFromOwnVillageMarketplace(forceRefresh: true, newVillage.id);
        // Sets the properties directly instead of calling the toggles, each of which would start a
        // query of its own; the call after it builds the list once. The filters chosen in the
        // previous village are lost here.
        ResetUIFilters();
        BuildFilterAndUpdateList();
    }

    private void ResetUIFilters()
    {
        // For a player under beginner's protection this is only the starting value;
        // ToggleGoodRatioOnly can still widen it to all.
        filterRatio = OwnPlayer.Get().noobProtectionActive ? OfferRation.ONE_TO_ONE : OfferRation.ALL;
        (filterOffering, filterSearching, ownAllianceOnly) = (ResourceTypes.None, ResourceTypes.None, false);
    }

    // What the player gives is what the offers want.
    private void BuildFilterAndUpdateList()
    {
        // Before the first village arrives, a toggle changes only its property and asks for
        // nothing.
        if (village is null || currentFilter is null)
            return;
        (currentFilter.wanted, currentFilter.offered) = (GetResourceEnum(filterOffering), GetResourceEnum(filterSearching));
        (currentFilter.ratio, currentFilter.ownAlliance) = (filterRatio, ownAllianceOnly);
        // A new query is handed over even when only the filter has changed, so the list is set up
        // again for the new conditions.
        SetPaginatedDataWithQuery(new MarketplaceOfferQuery(village.id, currentFilter));
    }
}
