/*
 * Keeps the consents to advertising and analytics as numbers in the preferences and shows them as
 * switches. The static properties read and write the store itself; the observable ones are the
 * window's copies, filled in OnEnabled and flipped by the toggles together with the store.
 * AcceptAll and RejectAll store both answers at once and then call Hide, which marks the question
 * as answered, hands the stored consents to the modules and at last calls onClose.
 */
using DODezade.Utilities;
using PluginFramework.Modules.Analytics.Code;
using PluginFramework.Modules.CrashReports.Code;
using Plugins.Modules.Ads.Code;

namespace DODezade;

/// <summary>Asks what may be told to services outside of the game. Whoever was never asked has agreed to nothing.</summary>
public sealed class DataConsentPopup : FirstQuestionController
{
    private const string ConsentGivenKey = "PlayerConsentGiven";
    private const string AdvertisementConsentKey = "AdvertConsent";
    private const string AnalyticsConsentKey = "AnalyticsConsent";

    /// <summary>The player has been asked.</summary>
    public static bool ConsentGiven { get => Read(ConsentGivenKey); set => Write(ConsentGivenKey, value); }

    public static bool AdvertisingConsentGiven { get => Read(AdvertisementConsentKey); set => Write(AdvertisementConsentKey, value); }

    public static bool AnalyticsConsentGiven { get => Read(AnalyticsConsentKey); set => Write(AnalyticsConsentKey, value); }

    public Action? onClose { get; set; }

    [ObservableValue] public bool isOpen { get; set => Set(ref field, value); }

    [ObservableValue] public bool advertisingConsent { get; set => Set(ref field, value); }

    [ObservableValue] public bool analyticsConsent { get; set => Set(ref field, value); }

    /// <summary>The player has decided, now or before.</summary>
    [ObservableValue] public bool choiceChanged { get; private set => Set(ref field, value); }

    public void SetupCallback(Action onClose) => this.onClose = onClose;

    [UICallable]
    public void ToggleAdvertisingConsent()
    {
        // The switch flips and the same value is stored at once, so Hide finds it in the
        // preferences and has nothing to save.
        AdvertisingConsentGiven = advertisingConsent = !advertisingConsent;
        choiceChanged = true;
    }

    [UICallable]
    public void ToggleAnalyticsConsent()
    {
        AnalyticsConsentGiven = analyticsConsent = !analyticsConsent;
        choiceChanged = true;
    }

    [UICallable]
    public void AcceptAll() => Decide(isAllowed: true);

    [UICallable]
    public void RejectAll() => Decide(isAllowed: false);

    [UICallable]
    public void OpenCompanyPolicy() => Opener.ShowWebViewPage(WebPages.Privacy);

    [UICallable]
    public void OpenTermsAndConditions() => Opener.ShowWebViewPage(WebPages.Terms);

    [UICallable]
    public override void Hide()
    {
        // Closing without touching a switch counts as an answer too: what is stored stays, and a
        // consent never stored is a no.
        ConsentGiven = true;
        AdsModuleService.Instance?.SetUserConsent(AdvertisingConsentGiven);
        CrashReportModuleService.Instance?.SetUserConsent(true);
        AnalyticsModuleService.Instance?.SetUserConsent(AnalyticsConsentGiven);
        // Taken out before the call, so a second Hide can't run it again. It runs after base.Hide,
        // since it may open the next window.
        var callback = onClose;
        onClose = null;
        base.Hide();
        try
        {
            callback?.Invoke();
        }
        catch (Exception exception)
        {
            LogsHelper.LogException(exception);
        }
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        (advertisingConsent, analyticsConsent, choiceChanged) = (AdvertisingConsentGiven, AnalyticsConsentGiven, ConsentGiven);
    }

    /// <summary>
    /// A yes is stored as 1 and a no as 0; a missing key gives -1, so it reads as false like a
    /// refusal.
    /// </summary>
    private static bool Read(string key) => Preferences.Plain.GetInt(key, -1) > 0;

    private static void Write(string key, bool value) => Preferences.Plain.SetInt(key, value ? 1 : 0);

    private void Decide(bool isAllowed)
    {
        AdvertisingConsentGiven = AnalyticsConsentGiven = isAllowed;
        Hide();
    }
}
