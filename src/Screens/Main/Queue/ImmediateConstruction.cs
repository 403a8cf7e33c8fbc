using DODezade.UIComponents.Popups.ConstructImmediately;
using RestAPI.Model;

namespace DODezade.MainUI.UpgradeQueue;

/// <summary>Finishes all that is being built and researched in the current village, for gold.</summary>
public static class ImmediateConstruction
{
    /// <summary>Asks the server for its price and shows the offer; nothing is spent before the player agrees there.</summary>
    public static async Promise Offer()
    {
        var windows = StageServiceProvider.Get<IWindowsService>();
        var before = windows.Topmost();
        var (offer, code) = await Ask();
        if (IsEmpty(offer))
        {
            // Another device was quicker.
            OwnVillage.GetCurrent()?.Update((int)OwnVillage.Query.FinishedImmediately);
            Toasts.Warning("finishNow_nothing");
            return;
        }

        if (windows.Topmost() != before)
            return;
        Opener.ShowPopup<ConstructImmediatelyController>(DetailWindows.ConstructImmediatelyPopup, popup => popup.Init(offer, code, popup.Hide));
    }

    internal static bool IsEmpty(ConstructImmediatelyResponseBodyData? offer) => offer is not null && !new System.Collections.ICollection?[]
    {
        offer.ConstructionInProgress, offer.DemolishingInProgress, offer.BuildingExtensions, offer.AcademyResearchInProgress, offer.UpgradeResearchInProgress,
    }.Any(static works => works?.Count > 0);

    /// <summary>What would be finished now, and the code with which the player agrees.</summary>
    internal static async Promise<(ConstructImmediatelyResponseBodyData? Offer, string? Code)> Ask()
    {
        var answer = await StageServiceProvider.Get<IRestApiService>().PremiumApi
            .ConstructImmediatelyGetOneTimeToken(new(ConstructImmediatelyRequestBody.ActionEnum.PremiumFeature));
        return (answer.ResponseBody?.Data, answer.Headers.TryGetValue("x-nonce", out var nonces) ? nonces[0] : null);
    }
}
