namespace Velmora.Game.Plugins;

/// <summary>An outside service that shows adverts. An empty placement means its usual one.</summary>
public interface IAdverts
{
    event Action<bool> VideoAvailabilityChanged;

    /// <summary>The player has watched to the end and gets what was promised.</summary>
    event Action VideoRewarded;

    event Action VideoFailed;

    event Action InterstitialShown;

    event Action InterstitialFailed;

    bool IsVideoAvailable { get; }

    bool IsInterstitialReady { get; }

    bool IsOfferWallAvailable { get; }

    /// <summary>Tells the device log how the service was built in, if it can.</summary>
    void Validate()
    {
    }

    void Start(string applicationKey);

    /// <summary>Whether adverts may be chosen for this player.</summary>
    void SetConsent(bool consentGiven);

    void SetPaused(bool isPaused);

    void ShowVideo(string placement);

    void LoadInterstitial();

    void ShowInterstitial(string placement);

    void ShowOfferWall(string placement);

    void LoadBanner(BannerSize size, BannerPosition position, string placement);

    void DestroyBanner();
}

public enum BannerSize
{
    Banner,
    Large,
    Rectangle,
    Smart,
}

public enum BannerPosition
{
    Top = 1,
    Bottom = 2,
}

/// <summary>There are no adverts on this device.</summary>
public sealed class NoAdverts : IAdverts
{
    public event Action<bool> VideoAvailabilityChanged { add { } remove { } }

    public event Action VideoRewarded { add { } remove { } }

    public event Action VideoFailed { add { } remove { } }

    public event Action InterstitialShown { add { } remove { } }

    public event Action InterstitialFailed { add { } remove { } }

    public bool IsVideoAvailable => false;

    public bool IsInterstitialReady => false;

    public bool IsOfferWallAvailable => false;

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
}
