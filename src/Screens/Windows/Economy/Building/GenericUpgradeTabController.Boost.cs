using System.Security.Cryptography;
using System.Text;
using DODezade.Utilities;
using PluginFramework.Core.Code;
using PluginFramework.Modules.Module.Settings;
using Plugins.Modules.Ads.Code;

namespace DODezade.UIComponents.Windows;

// An upgrade that takes less time because the player watches a video first.
public partial class GenericUpgradeTabController
{
    /// <summary>Without adverts, or without what proves to the server that one was watched, nobody is asked to watch.</summary>
    [ObservableValue] public bool isBoostOffered => canSpeedup && !string.IsNullOrEmpty(ProofSalt) && AdsModuleService.Instance?.IsVideoAvailable() == true;

    private static string? ProofSalt => PluginFrameworkSettings.Get<AdsModuleSettings>()?.ProofSalt;

    [UICallable]
    public async Promise UpgradeBuildingWithBoost()
    {
        if (selectedBuilding is not { building: { } building } chosen || currentVillage is null)
            return;
        chosen.boostButtonDisabled = true;
        string? sale;
        try
        {
            var answer = await StageServiceProvider.Get<IRestApiService>().AdSalesApi.AdSalesOpen(new(currentVillage.id, building.slotId));
            sale = answer.ResponseBody?.Vrid;
        }
        finally
        {
            chosen.boostButtonDisabled = false;
        }

        // Meanwhile the player may have closed the window, or opened another building in it.
        if (sale is null || !IsRunning || currentBuilding?.id != building.id)
            return;
        if (Opener.ShouldShow(DetailWindows.AdBoostPopup) == true)
            Opener.ShowPopup<AdBoostPopupController>(DetailWindows.AdBoostPopup, popup => popup.Setup(chosen, () => WatchAdAndUpgrade(sale)));
        else
            WatchAdAndUpgrade(sale);
    }

    public void WatchAdAndUpgrade(string adSalesVrid)
    {
        var building = currentBuilding;
        StageServiceProvider.Get<IRestApiService>().AdSalesApi.AdSalesStart(new(adSalesVrid)).Done();
        AdsModuleService.Instance?.PlayRewardedVideo(
            () => TakeReward(adSalesVrid, building).Done(),
            static () => LogsHelper.LogError("Video had an error", nameof(GenericUpgradeTabController)));
    }

    /// <summary>What the server expects as proof that a video was watched.</summary>
    internal static string ProofOf(string sale, string salt) =>
#pragma warning disable CA5351 // The server defines this form; it protects no secret of the player.
        Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(sale + salt)));
#pragma warning restore CA5351

    private async Promise TakeReward(string sale, Generated.GraphQL.Building? building)
    {
        var answer = await StageServiceProvider.Get<IRestApiService>().AdSalesApi.AdSalesEnds(new(sale, ProofOf(sale, ProofSalt!)));
        await UpgradeBuilding(building, useMasterBuilder: false, answer.ResponseBody?.Token);
        // Not before: the world may refuse it, or be out of reach.
        Toasts.Success("ad_successful");
    }
}
