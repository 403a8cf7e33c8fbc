/*
 * Describes what AnalyticsModuleService needs from an analytics service, with the names it uses
 * for events and parameters. LocalAnalytics fulfils it by writing lines to a log file.
 */
namespace Velmora.Game.Plugins;

/// <summary>An outside service that counts what players do.</summary>
public interface IAnalytics
{
    /// <summary>
    /// Values arrive here as text; AnalyticsModuleService has converted them.
    /// </summary>
    void LogEvent(string name, IReadOnlyList<KeyValuePair<string, string>> parameters);

    void SetUserId(string userId);

    void SetUserProperty(string key, string value);

    void SetCollectionEnabled(bool enabled);
}

/// <summary>The names that the service has for events of its own.</summary>
public static class AnalyticsNames
{
    /// <summary>
    /// These texts are sent as they stand. The service knows its own events by them, so a changed
    /// one would no longer be recognised.
    /// </summary>
    public const string Login = "login";
    public const string SignUp = "sign_up";
    public const string LevelUp = "level_up";
    public const string SpendVirtualCurrency = "spend_virtual_currency";
    public const string EarnVirtualCurrency = "earn_virtual_currency";
    public const string JoinGroup = "join_group";
    public const string TutorialComplete = "tutorial_complete";

    public const string Method = "method";
    public const string Character = "character";
    public const string Level = "level";
    public const string ItemName = "item_name";
    public const string VirtualCurrencyName = "virtual_currency_name";
    public const string Value = "value";
    public const string GroupId = "group_id";
}

/// <summary>Writes what the player agreed to into a log file of the device, and nothing before they agreed.</summary>
public sealed class LocalAnalytics : IAnalytics, IDisposable
{
    private readonly LocalLogFile file = new("analytics");
    /// <summary>
    /// Off at first, so lines are dropped until SetCollectionEnabled(true). The user id and
    /// properties are then sent again by AnalyticsModuleService, but dropped events are not.
    /// </summary>
    private bool isEnabled;

    /// <summary>
    /// A login with the method "email" becomes "login method=email".
    /// </summary>
    public void LogEvent(string name, IReadOnlyList<KeyValuePair<string, string>> parameters) =>
        Write($"{name} {string.Join(", ", parameters.Select(parameter => $"{parameter.Key}={parameter.Value}"))}");

    public void SetUserId(string userId) => Write($"user id: {userId}");

    public void SetUserProperty(string key, string value) => Write($"{key}: {value}");

    public void SetCollectionEnabled(bool enabled) => isEnabled = enabled;

    public void Dispose() => file.Dispose();

    /// <summary>
    /// Every line goes through here, which makes this the one place where consent is checked.
    /// </summary>
    private void Write(string line)
    {
        if (isEnabled)
            file.Write(line);
    }
}
