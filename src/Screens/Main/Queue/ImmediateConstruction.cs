using DODezade.UIComponents.Popups.ConstructImmediately;

namespace DODezade.MainUI.UpgradeQueue;

/// <summary>Finishes all that is being built and researched in the current village, for gold.</summary>
public static class ImmediateConstruction
{
    /// <summary>Asks the server for its price and shows the offer; nothing is spent before the player agrees there.</summary>
    public static async Promise Offer()
    {
        var answer = await StageServiceProvider.Get<IRestApiService>().PremiumApi
            .ConstructImmediatelyGetOneTimeToken(new(RestAPI.Model.ConstructImmediatelyRequestBody.ActionEnum.PremiumFeature));
        var code = answer.Headers.TryGetValue("x-nonce", out var nonces) ? nonces[0] : null;
        Opener.ShowPopup<ConstructImmediatelyController>(DetailWindows.ConstructImmediatelyPopup, popup => popup.Init(answer.ResponseBody?.Data, code, popup.Hide));
    }
}
