using RestAPI.Model;
using Velmora.Game.Backend;
using Velmora.Game.Backend.Rest;

namespace Velmora.Screens.Windows;

/// <summary>Books what gold can buy, wherever it is offered.</summary>
public static class GoldFeatures
{
    /// <summary>Says success after the answer; what it changed is fetched anew, and the features are there at the end.</summary>
    public static async Promise Book(BookFeatureRequestBody.FeatureEnum feature, string successKey = "goldShop_feature_activated")
    {
        var premium = StageServiceProvider.Get<IRestApiService>().PremiumApi;
        var body = new BookFeatureRequestBody(BookFeatureRequestBody.ActionEnum.PremiumFeature, feature);
        await TwoStepCommand.Send(premium.BookFeatureGetOneTimeToken(body), nonce => premium.BookFeatureConfirmAction(nonce, body));
        Toasts.Success(successKey);
        var features = OwnPlayer.PromiseGet(OwnPlayer.Query.GoldFeatures);
        OwnPlayer.Get(forceRefresh: true, OwnPlayer.Query.OnlyWallet);
        // Plus has room for one more order, and fields yield more.
        OwnVillage.Get(forceRefresh: true, OwnPlayer.Get().currentVillageId);
        await features.Catch(Forgiven.Failure);
    }

    /// <summary>What extends itself spends gold later; anybody may end it.</summary>
    public static async Promise ToggleAutoExtension(SetAutoProlongationRequestBody.FeatureEnum feature, SubscriptionFeature? state)
    {
        var extends = state?.isAutoProlonged != true;
        if (extends && !SitterRights.Allow(OwnPlayer.PermissionMask.BuySpendGold))
        {
            MoveBack();
            return;
        }

        try
        {
            await StageServiceProvider.Get<IRestApiService>().PremiumApi.FeatureSetAutoProlongation(new(feature, extends));
        }
        catch
        {
            MoveBack();
            throw;
        }

        OwnPlayer.Get(forceRefresh: true, OwnPlayer.Query.GoldFeatures);

        // The tick has moved already.
        void MoveBack() => state?.NotifyObservers(nameof(state.isAutoProlonged));
    }
}
