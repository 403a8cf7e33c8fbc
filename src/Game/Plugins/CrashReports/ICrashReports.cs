namespace Velmora.Game.Plugins;

/// <summary>An outside service that collects errors. <see cref="Log"/> and <see cref="RecordException"/> come from any thread.</summary>
public interface ICrashReports
{
    bool IsCollectionEnabled { get; }

    void Log(string breadcrumb);

    void RecordException(Exception exception);

    void SetUserId(string userId);

    void SetCustomKey(string key, string value);

    void SetCollectionEnabled(bool enabled);
}

/// <summary>Keeps the lines in a log file of the device; nothing is sent anywhere.</summary>
public sealed class LocalCrashReports : ICrashReports, IDisposable
{
    private readonly LocalLogFile file = new("client");

    public bool IsCollectionEnabled => true;

    public void Log(string breadcrumb) => file.Write(breadcrumb);

    public void RecordException(Exception exception) => file.Write(exception.ToString());

    public void SetUserId(string userId) => file.Write($"user id: {userId}");

    public void SetCustomKey(string key, string value) => file.Write($"{key}: {value}");

    public void SetCollectionEnabled(bool enabled)
    {
        // The file belongs to the player and never leaves the device, so it needs no consent.
    }

    public void Dispose() => file.Dispose();
}
