/*
 * A test page for adverts, with one button for each call to the adverts service. The service is
 * started in AddEventListeners, and the outcome of videos and interstitials goes to the log
 * through the callbacks passed along.
 */
using PluginFramework.Core.Code;
using Velmora.Game.Plugins;

namespace Plugins.Modules.Ads.Code;

public sealed class AdsModuleExample : PluginTestController
{
    public AdsModuleExample() => buttons =
    [
        new("Rewarded video", PlayVideo),
        new("Load interstitial", static () => Adverts?.LoadInterstitial()),
        new("Show interstitial", ShowInterstitial),
        new("Offer wall", static () => Adverts?.ShowOfferWall()),
        new("Banner", static () => Adverts?.LoadBanner(BannerSize.Banner, BannerPosition.Bottom)),
        new("Destroy banner", static () => Adverts?.DestroyBanner()),
    ];

    /// <summary>
    /// May be null, so each call uses a question mark and a button then does nothing.
    /// </summary>
    private static AdsModuleService? Adverts => AdsModuleService.Instance;

    protected override void AddEventListeners() => Adverts?.Init();

    private static void PlayVideo()
    {
        // Comparing with false tells two cases apart: a service that refuses gives false and is
        // logged, while a missing service gives null and stays silent.
        if (Adverts?.PlayRewardedVideo(static () => Log.Info("Rewarded video shown!"), static () => Log.Info("Rewarded video not viewed!")) == false)
            Log.Info("Rewarded video wasn't shown, it wasn't ready!");
    }

    private static void ShowInterstitial()
    {
        // An interstitial has to be loaded with its own button first, or the refusal is logged.
        if (Adverts?.ShowInterstitial(static () => Log.Info("Interstitial shown!"), static () => Log.Info("Interstitial not viewed!")) == false)
            Log.Info("Interstitial wasn't shown, it wasn't loaded!");
    }
}
