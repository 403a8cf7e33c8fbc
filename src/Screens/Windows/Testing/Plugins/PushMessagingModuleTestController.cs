/*
 * Tries push messages by hand and writes what comes back to the log. Login attaches the three
 * handlers and logs in with test topics; from then on messages, links and tokens appear as they
 * arrive. The topic buttons read their input when pressed, and RemoveEventListeners detaches the
 * handlers again.
 */
using PluginFramework.Core.Code;
using Velmora.Game.Plugins;

namespace PluginFramework.Modules.PushMessaging.Code;

public sealed class PushMessagingModuleTestController : PluginTestController
{
    public PushMessagingModuleTestController() => buttons =
    [
        new("Login", Login),
        new("Logout", static () => Push?.UnsubscribeAll()),
        new("Subscribe", () => Update(inputSubscribe, subscribed: true)),
        new("Unsubscribe", () => Update(inputUnsubscribe, subscribed: false)),
        new("State", ShowState),
    ];

    /// <summary>Topics with commas between them.</summary>
    [ObservableValue] public string inputSubscribe { get; set => Set(ref field, value); } = "";

    /// <inheritdoc cref="inputSubscribe"/>
    [ObservableValue] public string inputUnsubscribe { get; set => Set(ref field, value); } = "";

    private static PushMessagingModuleService? Push => PushMessagingModuleService.Instance;

    /// <summary>
    /// Also called by Login. Removing a handler that isn't attached does nothing, so it may run
    /// before the first login.
    /// </summary>
    protected override void RemoveEventListeners()
    {
        if (PushMessagingModuleService.Current is not { } push)
            return;
        push.ReceivedMessage -= ShowMessage;
        push.ReceivedLink -= ShowLink;
        push.ReceivedToken -= ShowToken;
    }

    private static void ShowMessage(PushMessage message) => Write($"Received message: {message.Title} / {message.Body}");

    /// <summary>
    /// AbsolutePath exists only for an absolute link; a relative Uri would throw.
    /// </summary>
    private static void ShowLink(Uri link)
    {
        Write($"Received link: {link}");
        Write($"Path: {link.AbsolutePath}");
    }

    /// <summary>
    /// Write also reaches the device log, so the token is shortened first.
    /// </summary>
    private static void ShowToken(string token) => Write($"Received token: {Secret.Shorten(token)}");

    /// <summary>
    /// "news, ,sport" gives two calls, for "news" and "sport": blanks are trimmed and empty parts
    /// dropped. An empty input makes no call.
    /// </summary>
    private static void Update(string topics, bool subscribed)
    {
        foreach (var topic in topics.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            Push?.UpdateSubscription(topic, subscribed);
    }

    private static void ShowState()
    {
        if (Push is not { } push)
            return;
        var topics = push.ActiveSubscriptions.Select(static topic => $"\n{topic.Key}: {(topic.Value ? "Subscribed" : "Unsubscribed")}");
        WriteState($"{push.State}{string.Concat(topics)}\n\nToken: {Secret.Shorten(push.Token)}");
    }

    private void Login()
    {
        if (Push is not { } push)
            return;
        // Without this, a second press would attach the handlers twice and each message would be
        // logged twice. They are attached before the login so that events raised during it are
        // shown as well.
        RemoveEventListeners();
        push.ReceivedMessage += ShowMessage;
        push.ReceivedLink += ShowLink;
        push.ReceivedToken += ShowToken;
        push.Login(new Dictionary<string, bool> { ["test"] = true, ["test2"] = true, ["test3"] = true });
    }
}
