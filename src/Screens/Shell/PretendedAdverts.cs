/*
 * Stands in for an advert service by showing a view for a fixed time and then granting the reward.
 * Install puts it in place together with the settings that go with it. ShowVideo makes the view
 * and End closes it; interstitials, banners and the offer wall do nothing and are reported as not
 * available where the interface asks.
 */
using PluginFramework.Core.Code;
using PluginFramework.Modules.Module.Settings;
using Velmora.Framework;
using Velmora.Game.Plugins;

namespace Velmora.Screens.Shell;

/// <summary>Nobody advertises in a world of one's own: where a video would run, the player waits for some seconds.</summary>
public sealed class PretendedAdverts : IAdverts
{
    public const float Seconds = 5;

    /// <summary>
    /// Availability doesn't change and a video cannot fail here, so the events that are never
    /// raised drop their subscribers instead of storing them.
    /// </summary>
    public event Action<bool> VideoAvailabilityChanged { add { } remove { } }

    public event Action? VideoRewarded;

    public event Action VideoFailed { add { } remove { } }

    public event Action InterstitialShown { add { } remove { } }

    public event Action InterstitialFailed { add { } remove { } }

    public bool IsVideoAvailable => true;

    public bool IsInterstitialReady => false;

    public bool IsOfferWallAvailable => false;

    /// <param name="proofSalt">What the world expects as proof that a video was watched.</param>
    public static void Install(string proofSalt)
    {
        OutsideServices.Adverts = new PretendedAdverts();
        // Any name will do as key, since Start ignores it.
        PluginFrameworkSettings.Get<AdsModuleSettings>()!.ApplicationKeyAndroid = nameof(PretendedAdverts);
        PluginFrameworkSettings.Get<AdsModuleSettings>()!.ProofSalt = proofSalt;
    }

    public void Start(string applicationKey)
    {
    }

    public void SetConsent(bool consentGiven)
    {
    }

    public void SetPaused(bool isPaused)
    {
    }

    public void ShowVideo(string placement)
    {
        // The placement makes no difference: each call shows the same view and ends in the same
        // reward.
        var screen = ViewLibrary.Make("pretended-advert", StageServiceProvider.Get<ISharedUIService>().PopupWindowsContainer!);
        RepeatedCallHelper.CallDelayed(() => End(screen), Seconds, screen);
    }

    public void LoadInterstitial()
    {
    }

    public void ShowInterstitial(string placement)
    {
    }

    public void ShowOfferWall(string placement)
    {
    }

    public void LoadBanner(BannerSize size, BannerPosition position, string placement)
    {
    }

    public void DestroyBanner()
    {
    }

    private void End(Node screen)
    {
        // The screen goes first, so that whoever handles the reward finds it already closed.
        screen.Destroy();
        VideoRewarded?.Invoke();
    }
}
