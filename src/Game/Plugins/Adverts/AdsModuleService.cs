/*
 * Stands between the game and the advert service of the device. Init attaches to the events of the
 * service and starts it. A request to show a video or an interstitial stores the caller's two
 * callbacks, and the event that comes back later takes out the matching one and calls it. Offer
 * walls, banners and consent are just passed on.
 */
using PluginFramework.Core.Code;
using PluginFramework.Modules.Module.Settings;
using Velmora.Game.Plugins;

namespace Plugins.Modules.Ads.Code;

/// <summary>Shows adverts and tells whoever asked for one how it ended. A video that is closed early has no end.</summary>
public sealed class AdsModuleService : Singleton<AdsModuleService>
{
    /// <summary>
    /// There is one pair for videos and one for interstitials. A video that is closed early leaves
    /// its pair here until the next one replaces it.
    /// </summary>
    private Action? onRewardedVideoSuccess;
    private Action? onRewardedVideoFail;
    private Action? onInterstitialSuccess;
    private Action? onInterstitialFail;
    private bool isStarted;

    public event Action<bool>? RewardedVideoAvailabilityChanged;

    private static IAdverts Adverts => OutsideServices.Adverts;

    public void Init()
    {
        // isStarted is set only once a key was found, so Init can be called again after a missing
        // one.
        if (isStarted || Adverts is NoAdverts)
            return;
        var key = PluginFrameworkSettings.Get<AdsModuleSettings>()?.ApplicationKeyAndroid;
        if (string.IsNullOrEmpty(key))
        {
            Log.Error("There are no adverts: their application key is not set in AdsModuleSettings.", nameof(AdsModuleService));
            return;
        }
        isStarted = true;
        // The handlers are attached before Start, so that nothing it reports is missed.
        Adverts.VideoAvailabilityChanged += available => RewardedVideoAvailabilityChanged?.Invoke(available);
        Adverts.VideoRewarded += () => Take(ref onRewardedVideoSuccess)?.Invoke();
        Adverts.VideoFailed += () => Take(ref onRewardedVideoFail)?.Invoke();
        Adverts.InterstitialShown += () => Take(ref onInterstitialSuccess)?.Invoke();
        Adverts.InterstitialFailed += () => Take(ref onInterstitialFail)?.Invoke();
        Adverts.Validate();
        // The service starts without consent. SetUserConsent has to follow Init, as this call
        // takes back an earlier yes.
        Adverts.SetConsent(false);
        Adverts.Start(key);
        InputState.FocusChanged += TellPause;
    }

    /// <summary>False when there is none to show; then neither callback comes.</summary>
    public bool PlayRewardedVideo(Action? onSuccess, Action? onFail, string placementName = "")
    {
        // This check comes before the callbacks are stored, so a refused request leaves the
        // earlier pair untouched.
        if (!IsVideoAvailable())
            return false;
        (onRewardedVideoSuccess, onRewardedVideoFail) = (onSuccess, onFail);
        // The callbacks are in place by now, so even an end reported during this call finds them.
        Adverts.ShowVideo(placementName);
        return true;
    }

    public void LoadInterstitial() => Adverts.LoadInterstitial();

    /// <inheritdoc cref="PlayRewardedVideo"/>
    public bool ShowInterstitial(Action? onSuccess, Action? onFail, string placementName = "")
    {
        if (!IsInterstitialReady())
            return false;
        (onInterstitialSuccess, onInterstitialFail) = (onSuccess, onFail);
        Adverts.ShowInterstitial(placementName);
        return true;
    }

    public bool ShowOfferWall(string placementName = "")
    {
        if (!IsOfferWallAvailable())
            return false;
        Adverts.ShowOfferWall(placementName);
        return true;
    }

    public void LoadBanner(BannerSize size, BannerPosition position, string placementName = "") => Adverts.LoadBanner(size, position, placementName);

    public void DestroyBanner() => Adverts.DestroyBanner();

    public bool IsVideoAvailable() => Adverts.IsVideoAvailable;

    public bool IsInterstitialReady() => Adverts.IsInterstitialReady;

    public bool IsOfferWallAvailable() => Adverts.IsOfferWallAvailable;

    public void SetUserConsent(bool consentGiven) => Adverts.SetConsent(consentGiven);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Does no harm when Init never got as far as attaching it.
        InputState.FocusChanged -= TellPause;
    }

    private static void TellPause(bool hasFocus) => Adverts.SetPaused(!hasFocus);

    /// <summary>Each callback comes once, whatever it does.</summary>
    private static Action? Take(ref Action? callback)
    {
        // The field is emptied before the callback runs. A callback that asks for the next video
        // therefore stores its new pair without having it wiped afterwards.
        var taken = callback;
        callback = null;
        return taken;
    }
}
