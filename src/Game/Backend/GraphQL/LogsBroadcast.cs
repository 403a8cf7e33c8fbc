namespace RADadedudev.Backend.GraphQL.LogsHandling;

/// <summary>Takes every line of the GraphQL client to wherever the game wants it; to the device log until somebody does.</summary>
public sealed class LogsBroadcast
{
    private static LogsBroadcast? instance;

    public static LogsBroadcast Instance => instance ??= new();

    public Action<string>? InterceptLogMessage { get; set; }

    public Action<string>? InterceptErrorMessage { get; set; }

    /// <summary>The next use makes a new instance. One that somebody listens to is dropped only by force.</summary>
    public static void ResetInstance(bool forceReset)
    {
        if (!forceReset && instance is { } current && (current.InterceptLogMessage ?? current.InterceptErrorMessage) is not null)
            throw new InvalidOperationException("Can't perform instance reset because the current one has subscribers already!");
        instance = null;
    }

    public void RegisterLog(string text)
    {
        if (InterceptLogMessage is not null)
            InterceptLogMessage(text);
        else
            Log.Info(text);
    }

    public void RegisterError(string text)
    {
        if (InterceptErrorMessage is not null)
            InterceptErrorMessage(text);
        else
            Log.Error(text);
    }
}
