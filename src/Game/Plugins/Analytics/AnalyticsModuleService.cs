/*
 * Holds back what the game reports until the shared SDK check is over, then passes it to the
 * analytics service. Init asks for the check, whose answer only marks the state as Initialized or
 * Failed. The next OnFrame acts on that mark: it tells the listeners of Available and, on success,
 * sends the user's data and then the waiting events. From then on calls go straight through. The
 * LogEvent methods for single occasions build their parameters and end in LogCustomEvent.
 */
using System.Globalization;
using PluginFramework.Core.Code;
using PluginFramework.Modules.SdkCore.Code;
using Velmora.Game.Plugins;

namespace PluginFramework.Modules.Analytics.Code;

/// <summary>Sends events and user properties, in the order of their calls, once the analytics service can be used.</summary>
public sealed class AnalyticsModuleService : Singleton<AnalyticsModuleService>, ITrackingService
{
    /// <summary>
    /// Keeps the last value of each key and is not emptied after sending, because SendUser may need
    /// it again once the player consents.
    /// </summary>
    private readonly Dictionary<string, string> properties = [];
    private readonly List<(string Name, IReadOnlyDictionary<string, object?>? Data)> events = [];
    private string? userId;

    /// <summary>Once for each start: whether the module became ready. What is logged here comes before all that waited.</summary>
    public event Action<bool>? Available;

    public ModuleState State { get; private set; }

    public void Init(bool sandbox)
    {
        // A failed start ends in None again, so Init can then be repeated; in any other state it
        // does nothing.
        if (State != ModuleState.None)
            return;
        State = ModuleState.Init;
        // Without an instance no answer comes: the state stays Init and events go on waiting.
        SdkCoreModuleService.Instance?.WhenChecked(available => State = available ? ModuleState.Initialized : ModuleState.Failed);
    }

    public void SetUserId(string newUserId)
    {
        userId = newUserId;
        if (State == ModuleState.Ready)
            OutsideServices.Analytics.SetUserId(newUserId);
    }

    public void SetUserProperty(string key, string value)
    {
        properties[key] = value;
        if (State == ModuleState.Ready)
            DoSetUserProperty(key, value);
    }

    public void LogCustomEvent(string evt, IReadOnlyDictionary<string, object?>? data = null)
    {
        // A waiting event keeps the caller's dictionary itself, not a copy, so it must not be
        // changed after the call.
        if (State == ModuleState.Ready)
            DoLogEvent(evt, data);
        else
            events.Add((evt, data));
    }

    public void SetUserConsent(bool consentGiven)
    {
        // Goes to the service in every state, even before the module is ready.
        OutsideServices.Analytics.SetCollectionEnabled(consentGiven);
        // What was said before the player agreed was heard by nobody.
        if (consentGiven && State == ModuleState.Ready)
            SendUser();
    }

    /// <summary>
    /// Bypasses the stored properties, so a value given only here is not repeated after consent.
    /// </summary>
    public void DoSetUserProperty(string key, string value) => OutsideServices.Analytics.SetUserProperty(key, value);

    /// <summary>
    /// Values become text in the invariant culture: 1.5 is sent as "1.5" whatever the language of
    /// the device, and null as an empty text. Missing data gives an empty list.
    /// </summary>
    public void DoLogEvent(string evt, IReadOnlyDictionary<string, object?>? data) =>
        OutsideServices.Analytics.LogEvent(evt, [.. (data ?? new Dictionary<string, object?>()).Select(entry =>
            KeyValuePair.Create(entry.Key, Convert.ToString(entry.Value, CultureInfo.InvariantCulture) ?? ""))]);

    public void LogEventLogin(string method) =>
        LogCustomEvent(AnalyticsNames.Login, new Dictionary<string, object?> { [AnalyticsNames.Method] = method });

    public void LogEventSignUp(string network) =>
        LogCustomEvent(AnalyticsNames.SignUp, new Dictionary<string, object?> { [AnalyticsNames.Method] = network });

    public void LogEventPlayerLevelUp(int level) =>
        LogCustomEvent(AnalyticsNames.LevelUp, new Dictionary<string, object?> { [AnalyticsNames.Character] = "", [AnalyticsNames.Level] = level });

    public void LogEventSpendGold(int balance, int amount, string context) =>
        LogCustomEvent(AnalyticsNames.SpendVirtualCurrency, new Dictionary<string, object?>
        {
            [AnalyticsNames.ItemName] = context,
            [AnalyticsNames.VirtualCurrencyName] = "gold",
            [AnalyticsNames.Value] = amount,
        });

    public void LogEventEarnGold(int balance, int amount, string context) =>
        LogCustomEvent(AnalyticsNames.EarnVirtualCurrency, new Dictionary<string, object?>
        {
            [AnalyticsNames.VirtualCurrencyName] = "gold",
            [AnalyticsNames.Value] = amount,
        });

    public void LogEventJoinClan(string id, int level) =>
        LogCustomEvent(AnalyticsNames.JoinGroup, new Dictionary<string, object?> { [AnalyticsNames.GroupId] = id });

    public void LogEventTutorialComplete() => LogCustomEvent(AnalyticsNames.TutorialComplete);

    // The service has no events of its own for these; the custom ones tell of them.
    public void LogEventPurchaseProduct(string id, decimal amount, string currency, string transactionId)
    {
    }

    public void LogEventCompleteQuest(string id)
    {
    }

    public void LogEventConversionIndicator()
    {
    }

    public void LogEventLogout()
    {
    }

    protected override void OnFrame()
    {
        if (State == ModuleState.Failed)
        {
            // The state is reset before the listeners hear of it, so one of them can call Init
            // again at once. Waiting events stay for that next start.
            State = ModuleState.None;
            Available?.Invoke(false);
        }
        else if (State == ModuleState.Initialized)
        {
            // Ready has to be set before Available is raised: only then does an event logged by a
            // listener go out directly, ahead of the waiting ones.
            State = ModuleState.Ready;
            Available?.Invoke(true);
            SendWhatWaited();
        }
    }

    private void SendUser()
    {
        // SetUserId sends only in the Ready state, which both callers of this method make sure of.
        if (!string.IsNullOrEmpty(userId))
            SetUserId(userId);
        foreach (var (key, value) in properties)
            DoSetUserProperty(key, value);
    }

    private void SendWhatWaited()
    {
        // The user comes first, so that the service knows the id and properties when the old
        // events arrive.
        SendUser();
        foreach (var (name, data) in events)
            DoLogEvent(name, data);
        // Without this a later start would send the same events twice.
        events.Clear();
    }
}
