using DODezade.Utilities;
using RestAPI.Model;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>The player's own offers, which he can withdraw.</summary>
public class MarketMyOffersController : DetailWindowController
{
    private const double SecondsBetweenLooks = 30;

    private OwnVillage? village;

    [ObservableValue] public Marketplace? marketplace { get; private set => Set(ref field, value); }

    [UICallable]
    public async Promise DeleteOffer(MarketplaceOwnOffer offer)
    {
        try
        {
            await StageServiceProvider.Get<IRestApiService>().MarketplaceApi.MarketplaceRemoveOffer(offer.id, new(MarketplaceRemoveOfferRequestBody.ActionEnum.MarketPlace));
        }
        finally
        {
            // After a refusal too: somebody has accepted it meanwhile.
            marketplace?.Update((int)Marketplace.Query.All);
            OwnVillage.Get(forceRefresh: true, village!.id, OwnVillage.Query.Resources);
        }

        Toasts.Success("marketplace_myOffers_offerDeleted");
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Instance?.GetService<IVillageChangeService>()?.CallWithNewVillageData(CurrentVillageChanged);
        RepeatedCallHelper.RepeatedCallingUnique(Look, SecondsBetweenLooks, Node);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        RepeatedCallHelper.StopRepeatedCalling(Look);
    }

    /// <summary>Others accept them without a word.</summary>
    private void Look() => marketplace?.Update((int)Marketplace.Query.All);

    private void CurrentVillageChanged(OwnVillage newVillage)
    {
        village = newVillage;
        if (newVillage.GetBuilding(TypeId.Marketplace) is null)
        {
            // Not while it opens: it would be shown again, and close again.
            GameHelper.PleaseCallNextFrame(CloseWithoutMarket);
            return;
        }

        marketplace = Marketplace.GetFromOwnVillageMarketplace(forceRefresh: true, newVillage.id);
    }

    private void CloseWithoutMarket()
    {
        // It goes by itself with a village that is lost.
        if (!IsRunning)
            return;
        LogsHelper.LogError("No market building found", nameof(MarketMyOffersController));
        Hide();
    }
}
