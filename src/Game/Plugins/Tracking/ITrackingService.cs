/*
 * The contract through which TrackingService reaches an analytics service. Most events arrive
 * twice, first through LogCustomEvent with a shared name and then through the call made for that
 * event, so an implementation can map the second to its own names.
 */
namespace PluginFramework.Core.Code;

/// <summary>One analytics service, as the tracking sees it.</summary>
public interface ITrackingService
{
    void Init(bool sandbox);

    void SetUserId(string userId);

    void SetUserProperty(string key, string value);

    void LogCustomEvent(string evt, IReadOnlyDictionary<string, object?>? data);

    void LogEventLogin(string method);

    void LogEventSignUp(string network);

    void LogEventPlayerLevelUp(int level);

    void LogEventSpendGold(int balance, int amount, string context);

    void LogEventEarnGold(int balance, int amount, string context);

    void LogEventJoinClan(string id, int level);

    /// <summary>
    /// The transaction id comes only this way; the custom event for a purchase leaves it out.
    /// </summary>
    void LogEventPurchaseProduct(string id, decimal amount, string currency, string transactionId);

    void LogEventCompleteQuest(string id);

    void LogEventTutorialComplete();

    void LogEventConversionIndicator();

    void LogEventLogout();
}
