/*
 * Holds for each topic whether it is wanted, and asks OutsideServices.PushMessages to subscribe or
 * unsubscribe accordingly. OnStarted waits for the check of SdkCoreModuleService; when that
 * succeeds, Begin deletes the old token, requests a new one and then works through the wishes that
 * Login and UpdateSubscription have stored so far. BringInLine starts the request for a topic, and
 * Change notes the result and calls BringInLine again. Links take their own path from the service
 * to ReceivedLink and don't wait for the check.
 */
using PluginFramework.Core.Code;
using PluginFramework.Modules.PushMessaging.Settings;
using PluginFramework.Modules.SdkCore.Code;
using Velmora.Game.Plugins;

namespace PluginFramework.Modules.PushMessaging.Code;

/// <summary>Keeps the device's subscriptions in line with the topics that are wanted, and passes messages and links on.</summary>
public sealed class PushMessagingModuleService : Singleton<PushMessagingModuleService>, ISettingsAvailable
{
    private readonly Dictionary<string, SubscriptionState> subscriptionStates = [];
    private readonly Dictionary<string, bool> activeSubscriptions = [];
    private Dictionary<string, bool> topics = [];

    public enum PushMessagingState
    {
        None = 0,
        Init = 1,
        Initialized = 2,
        UpdateSubscriptions = 3,
        Subscribed = 4,
        Unsubscribed = 5,
        NotAvailable = 6,
    }

    public enum SubscriptionState
    {
        None = 0,
        Subscribing = 1,
        Unsubscribing = 2,
        Subscribed = 3,
        Unsubscribed = 4,
        Error = 5,
    }

    public event Action<PushMessage>? ReceivedMessage;

    public event Action<Uri>? ReceivedLink;

    public event Action<string>? ReceivedToken;

    public PushMessagingState State { get; private set; }

    public string? Token { get; private set; }

    public Uri? LinkUri { get; private set; }

    /// <summary>What the service confirmed last, for each topic.</summary>
    public IReadOnlyDictionary<string, bool> ActiveSubscriptions => activeSubscriptions;

    public IReadOnlyDictionary<string, SubscriptionState> SubscriptionStates => subscriptionStates;

    private static PushMessagingModuleSettings Settings => PluginFrameworkSettings.Get<PushMessagingModuleSettings>()!;

    private static bool AreLinksEnabled => Settings.PnDeepLinkEnabled is "1" or "true";

    /// <summary>
    /// Wishes that come before this holds are only stored in topics; the UpdateAllSubscriptions at
    /// the end of Begin sends them.
    /// </summary>
    private bool IsPastInitialisation => State is not (PushMessagingState.None or PushMessagingState.Init or PushMessagingState.NotAvailable);

    public bool AllSettingsAvailable(bool justNecessary) => justNecessary || !AreLinksEnabled || !string.IsNullOrEmpty(Settings.PnDeepLink);

    /// <param name="wanted">For each topic whether to hear of it.</param>
    public void Login(IReadOnlyDictionary<string, bool> wanted)
    {
        topics = new(wanted);
        UpdateAllSubscriptions();
    }

    public void Logout() => UnsubscribeAll();

    public void UpdateSubscription(string topic, bool subscribed)
    {
        topics[topic] = subscribed;
        BringInLine(topic);
    }

    public void UnsubscribeAll()
    {
        foreach (var topic in topics.Keys)
            topics[topic] = false;
        UpdateAllSubscriptions();
    }

    public void UpdateAllSubscriptions()
    {
        if (!IsPastInitialisation)
            return;
        State = PushMessagingState.UpdateSubscriptions;
        foreach (var topic in topics.Keys.ToArray())
            BringInLine(topic);
        // Tells what is wanted, not what is confirmed: with one topic of three wanted it becomes
        // Subscribed here, even while requests are still under way.
        State = topics.ContainsValue(true) ? PushMessagingState.Subscribed : PushMessagingState.Unsubscribed;
    }

    protected override void OnStarted()
    {
        SdkCoreModuleService.Instance?.WhenChecked(available =>
        {
            if (available)
                Begin().Done();
            else
                State = PushMessagingState.NotAvailable;
        });
        if (!AreLinksEnabled)
            return;
        OutsideServices.PushMessages.LinkActivated += OnDeepLinkActivated;
        // The link that started the app stands in a property, so it is passed on by hand. LinkUri
        // keeps it for those who listen to ReceivedLink only later.
        if (OutsideServices.PushMessages.StartLink is { } link)
            OnDeepLinkActivated(link);
    }

    private async Promise Begin()
    {
        var service = OutsideServices.PushMessages;
        await Ended(service.DeleteToken(), "The old token could not be deleted");
        if (IsDestroyed)
            return;
        // Listens before the new token is requested, so that one arriving during the request isn't
        // missed.
        service.TokenReceived += token =>
        {
            Token = token;
            ReceivedToken?.Invoke(token);
        };
        // Ended logs a failure and swallows it, so topics are subscribed even without a new token.
        await Ended(service.RequestToken(), "There is no new token");
        if (IsDestroyed)
            return;
        service.MessageReceived += message => ReceivedMessage?.Invoke(message);
        // Must be set before the next call, which does nothing in the states None and Init.
        State = PushMessagingState.Initialized;
        UpdateAllSubscriptions();
    }

    /// <summary>Messages may come all the same, and the next start tries again.</summary>
    private static async Promise Ended(Promise step, string complaint)
    {
        try
        {
            await step;
        }
        catch (Exception exception)
        {
            Log.Error($"{complaint}: {exception.Message}", nameof(PushMessagingModuleService));
        }
    }

    private void OnDeepLinkActivated(string url)
    {
        if (string.IsNullOrEmpty(Settings.PnDeepLink) || !url.Contains(Settings.PnDeepLink, StringComparison.Ordinal) || !Uri.TryCreate(url, UriKind.Absolute, out var link))
            return;
        LinkUri = link;
        ReceivedLink?.Invoke(link);
    }

    /// <summary>Subscribes or unsubscribes as wanted, unless that is so already or a request for the topic is under way.</summary>
    private void BringInLine(string topic)
    {
        var wanted = topics.GetValueOrDefault(topic);
        // A topic not asked for yet has None, which matches neither goal, so even an unwanted one
        // gets an unsubscribe request. Error matches neither as well, so the next call tries
        // again.
        var state = subscriptionStates.GetValueOrDefault(topic);
        if (!IsPastInitialisation || state is SubscriptionState.Subscribing or SubscriptionState.Unsubscribing
            || state == (wanted ? SubscriptionState.Subscribed : SubscriptionState.Unsubscribed))
            return;
        // Set before the request starts, because this state holds back a second request for the
        // same topic.
        subscriptionStates[topic] = wanted ? SubscriptionState.Subscribing : SubscriptionState.Unsubscribing;
        Change(topic, wanted).Done();
    }

    /// <summary>
    /// If "news" is switched off while its subscribe request runs, BringInLine returns because of
    /// Subscribing. The request then ends as Subscribed, and the last call here finds the wish
    /// false and sends the unsubscribe.
    /// </summary>
    private async Promise Change(string topic, bool subscribe)
    {
        try
        {
            await (subscribe ? OutsideServices.PushMessages.Subscribe(topic) : OutsideServices.PushMessages.Unsubscribe(topic));
        }
        catch (Exception exception)
        {
            // BringInLine isn't called after a failure, else a failing service would be asked
            // again without end. activeSubscriptions keeps the last confirmed value.
            subscriptionStates[topic] = SubscriptionState.Error;
            Log.Error($"The subscription of \"{topic}\" could not be changed: {exception.Message}", nameof(PushMessagingModuleService));
            return;
        }
        if (IsDestroyed)
            return;
        activeSubscriptions[topic] = subscribe;
        subscriptionStates[topic] = subscribe ? SubscriptionState.Subscribed : SubscriptionState.Unsubscribed;
        Log.Info($"The topic \"{topic}\" is {(subscribe ? "subscribed" : "unsubscribed")} now.", nameof(PushMessagingModuleService));
        // The wish may have changed meanwhile.
        BringInLine(topic);
    }
}
