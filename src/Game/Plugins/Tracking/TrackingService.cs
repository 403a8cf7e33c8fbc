/*
 * Passes what happens in the game on to the analytics services and keeps the last value of each
 * user property. Most event methods work in the same order: first the user properties that
 * changed, then the custom event, then the service's own call, so that a service already knows the
 * new values when the event reaches it. Everything goes through CallAllImplementations, which
 * finds the services at its first use. State only guards Init against a second run; it does not
 * hold back events that are sent earlier.
 */
using System.Globalization;
using PluginFramework.Modules.Analytics.Code;

namespace PluginFramework.Core.Code;

/// <summary>
/// The events that every analytics service gets, under the same names: as a custom event, and through the call
/// that fits the service's own names.
/// </summary>
public sealed class TrackingService : Singleton<TrackingService>
{
    public const string CustomEventAccountCreation = "account_creation";
    public const string CustomEventLogin = "login";
    public const string CustomEventSignUp = "sign_up";
    public const string CustomEventJoinClan = "join_clan";
    public const string CustomEventPlayerLevelUp = "player_level_up";
    public const string CustomEventSpendGold = "spend_gold";
    public const string CustomEventEarnGold = "earn_gold";
    public const string CustomEventPurchaseProduct = "purchase_product";
    public const string CustomEventCompleteQuest = "complete_quest";
    public const string CustomEventLogout = "logout";
    public const string CustomEventTutorialComplete = "tutorial_complete";
    public const string CustomEventConversionIndicator = "conversion_indicator";
    public const string CustomEventParamAmount = "amount";
    public const string CustomEventParamBalance = "balance";
    public const string CustomEventParamContext = "context";
    public const string CustomEventParamCurrency = "currency";
    public const string CustomEventParamID = "id";
    public const string CustomEventParamLevel = "level";
    public const string CustomEventParamMethod = "method";
    public const string CustomEventParamNetwork = "network";
    public const string PropertyUserAccountID = "user_account_id";
    public const string PropertyPlayerID = "player_id";
    public const string PropertyAvatarID = "avatar_id";
    public const string PropertyPlayerLevel = "player_level";
    public const string PropertyClanID = "clan_id";
    public const string PropertyClanLevel = "clan_level";
    public const string PropertyGoldBalance = "gold_balance";

    private const string Platform = "android";

    // The services there are; one that is shutting down at the first call is left out for good.
    private static readonly Func<ITrackingService?>[] KnownServices = [() => AnalyticsModuleService.Instance];

    private readonly Dictionary<string, string> properties = [];
    /// <summary>
    /// Null until the first call to the services, then kept as long as this object lives.
    /// </summary>
    private ITrackingService[]? services;
    private string trackingUserId = "";

    public enum TrackingState
    {
        None = 0,
        /// <summary>
        /// Holds while the services are being started.
        /// </summary>
        Init = 1,
        Initialized = 2,
    }

    public TrackingState State { get; private set; }

    /// <summary>The last value of every user property that was set here.</summary>
    public IReadOnlyDictionary<string, string> Properties => properties;

    public void Init(bool sandbox)
    {
        // Only the first call starts the services; a later one returns at once, even with another
        // value for sandbox.
        if (State != TrackingState.None)
            return;
        // Set before the services are called, so that an Init from within one of them ends at the
        // check above.
        State = TrackingState.Init;
        CallAllImplementations(service => service.Init(sandbox));
        State = TrackingState.Initialized;
    }

    public void SetUserProperty(string key, string value)
    {
        // Kept under its key before it is sent on; a second value for the same key replaces the
        // first.
        properties[key] = value;
        CallAllImplementations(service => service.SetUserProperty(key, value));
    }

    /// <summary>
    /// The services share one dictionary, and a missing one reaches them as null.
    /// </summary>
    public void CustomEvent(string evt, IReadOnlyDictionary<string, object?>? data = null) =>
        CallAllImplementations(service => service.LogCustomEvent(evt, data));

    /// <summary>
    /// Sets the known properties first, then the user id, and logs the login last, so that the
    /// event falls to the right user. Empty texts and zeros count as unknown and leave earlier
    /// values as they are.
    /// </summary>
    public void Login(string newTrackingUserId, string playerId, string avatarId, string userAccountId, int playerLevel, string clanId, int clanLevel, int goldBalance)
    {
        SetUnlessEmpty(PropertyPlayerID, playerId);
        SetUnlessEmpty(PropertyAvatarID, avatarId);
        SetUnlessEmpty(PropertyUserAccountID, userAccountId);
        SetUnlessZero(PropertyPlayerLevel, playerLevel);
        SetUnlessEmpty(PropertyClanID, clanId);
        SetUnlessZero(PropertyClanLevel, clanLevel);
        SetUnlessZero(PropertyGoldBalance, goldBalance);
        trackingUserId = newTrackingUserId;
        // An empty id is kept here but not sent to the services.
        if (!string.IsNullOrEmpty(trackingUserId))
            CallAllImplementations(service => service.SetUserId(trackingUserId));
        CustomEvent(CustomEventLogin, new Dictionary<string, object?> { [CustomEventParamMethod] = Platform });
        CallAllImplementations(service => service.LogEventLogin(Platform));
    }

    /// <summary>
    /// Sent as a custom event only, since ITrackingService has no call of its own for it. The user
    /// id is not touched here.
    /// </summary>
    public void AccountCreation(string method, string playerId, string avatarId, string userAccountId)
    {
        SetUnlessEmpty(PropertyPlayerID, playerId);
        SetUnlessEmpty(PropertyAvatarID, avatarId);
        SetUnlessEmpty(PropertyUserAccountID, userAccountId);
        CustomEvent(CustomEventAccountCreation, new Dictionary<string, object?> { [CustomEventParamMethod] = method });
    }

    public void SignUp(string network)
    {
        CustomEvent(CustomEventSignUp, new Dictionary<string, object?> { [CustomEventParamNetwork] = network });
        CallAllImplementations(service => service.LogEventSignUp(network));
    }

    public void PlayerLevelUp(int level)
    {
        // The property is a text and the event's parameter a number: level 12 is sent as "12" here
        // and as 12 below.
        SetUserProperty(PropertyPlayerLevel, Text(level));
        CustomEvent(CustomEventPlayerLevelUp, new Dictionary<string, object?> { [CustomEventParamLevel] = level });
        CallAllImplementations(service => service.LogEventPlayerLevelUp(level));
    }

    /// <summary>
    /// The balance is the one after spending, as it becomes the player's gold property.
    /// SpendGold(70, 30, "shop") sets gold_balance to "70" and sends balance 70 and amount 30. A
    /// balance of 0 is written too, unlike at login.
    /// </summary>
    public void SpendGold(int balance, int amount, string context)
    {
        SetUserProperty(PropertyGoldBalance, Text(balance));
        CustomEvent(CustomEventSpendGold, GoldData(balance, amount, context));
        CallAllImplementations(service => service.LogEventSpendGold(balance, amount, context));
    }

    /// <summary>
    /// Works like SpendGold, with the same parameters under another event name; the amount goes out
    /// with the sign it came with.
    /// </summary>
    public void EarnGold(int balance, int amount, string context)
    {
        SetUserProperty(PropertyGoldBalance, Text(balance));
        CustomEvent(CustomEventEarnGold, GoldData(balance, amount, context));
        CallAllImplementations(service => service.LogEventEarnGold(balance, amount, context));
    }

    public void JoinClan(string id, int level)
    {
        SetUserProperty(PropertyClanID, id);
        SetUserProperty(PropertyClanLevel, Text(level));
        // The custom event names only the clan; its level travels as a user property and with the
        // call below.
        CustomEvent(CustomEventJoinClan, new Dictionary<string, object?> { [CustomEventParamID] = id });
        CallAllImplementations(service => service.LogEventJoinClan(id, level));
    }

    /// <summary>
    /// Changes no user property. The amount stays a decimal all the way, so no cents are lost to
    /// rounding.
    /// </summary>
    public void PurchaseProduct(string productId, decimal amount, string currency, string transactionId)
    {
        CustomEvent(CustomEventPurchaseProduct, new Dictionary<string, object?>
        {
            [CustomEventParamID] = productId,
            [CustomEventParamCurrency] = currency,
            [CustomEventParamAmount] = amount,
        });
        CallAllImplementations(service => service.LogEventPurchaseProduct(productId, amount, currency, transactionId));
    }

    public void CompleteQuest(string id)
    {
        CustomEvent(CustomEventCompleteQuest, new Dictionary<string, object?> { [CustomEventParamID] = id });
        CallAllImplementations(service => service.LogEventCompleteQuest(id));
    }

    public void TutorialComplete()
    {
        CustomEvent(CustomEventTutorialComplete);
        CallAllImplementations(static service => service.LogEventTutorialComplete());
    }

    public void ConversionIndicator()
    {
        CustomEvent(CustomEventConversionIndicator);
        CallAllImplementations(static service => service.LogEventConversionIndicator());
    }

    /// <summary>
    /// The user id is emptied only after the services have logged the event. The user properties
    /// stay as they are, and the next login overwrites those for which it brings a value.
    /// </summary>
    public void Logout()
    {
        CustomEvent(CustomEventLogout);
        CallAllImplementations(static service => service.LogEventLogout());
        trackingUserId = "";
    }

    /// <summary>
    /// Independent of the device's language, which could otherwise change the minus sign.
    /// </summary>
    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Builds a new dictionary for each event, so one event's data can't change another's.
    /// </summary>
    private static Dictionary<string, object?> GoldData(int balance, int amount, string context) => new()
    {
        [CustomEventParamBalance] = balance,
        [CustomEventParamAmount] = amount,
        [CustomEventParamContext] = context,
    };

    /// <summary>
    /// Calls the services one after another on the caller's thread. An exception from one of them
    /// ends the loop and reaches the caller of the event method.
    /// </summary>
    private void CallAllImplementations(Action<ITrackingService> call)
    {
        // OfType drops the nulls of services that could not be had. The list is filled once, by
        // whichever event or Init comes first.
        services ??= [.. KnownServices.Select(find => find()).OfType<ITrackingService>()];
        foreach (var service in services)
            call(service);
    }

    private void SetUnlessEmpty(string key, string value)
    {
        if (!string.IsNullOrEmpty(value))
            SetUserProperty(key, value);
    }

    /// <summary>
    /// A level of 0 at login leaves an earlier "12" in place, while 13 replaces it.
    /// </summary>
    private void SetUnlessZero(string key, int value)
    {
        if (value != 0)
            SetUserProperty(key, Text(value));
    }
}
