namespace Velmora.Game.Plugins;

/// <summary>An outside service that brings messages to the device, and the links that open the app.</summary>
public interface IPushMessages
{
    event Action<string> TokenReceived;

    event Action<PushMessage> MessageReceived;

    /// <summary>The app was opened, or brought back, by a link.</summary>
    event Action<string> LinkActivated;

    /// <summary>The link that started the app.</summary>
    string? StartLink { get; }

    Promise DeleteToken();

    Promise RequestToken();

    Promise Subscribe(string topic);

    Promise Unsubscribe(string topic);
}

public sealed record PushMessage(string Title, string Body);

/// <summary>Nobody sends messages to this device; every wish is granted.</summary>
public sealed class NoPushMessages : IPushMessages
{
    public event Action<string> TokenReceived { add { } remove { } }

    public event Action<PushMessage> MessageReceived { add { } remove { } }

    public event Action<string> LinkActivated { add { } remove { } }

    public string? StartLink => null;

    public Promise DeleteToken() => Promise.Resolved();

    public Promise RequestToken() => Promise.Resolved();

    public Promise Subscribe(string topic) => Promise.Resolved();

    public Promise Unsubscribe(string topic) => Promise.Resolved();
}
