using RADadedudev.Backend.GraphQL.LogsHandling;

namespace DODezade.Services;

/// <summary>Leads the lines of the GraphQL client into the game's log.</summary>
public sealed class PluginsLogHandler : Component
{
    public void Init(LogsBroadcast logsBroadcast)
    {
        ArgumentNullException.ThrowIfNull(logsBroadcast);
        logsBroadcast.InterceptErrorMessage = OnErrorHappened;
        logsBroadcast.InterceptLogMessage = OnLog;
    }

    public void OnLog(string message) => LogsHelper.Log(message, "GraphQL");

    // The client goes on after these, so they are no errors of the game.
    public void OnErrorHappened(string errorMessage) => LogsHelper.Log(errorMessage, "GraphQL");

    protected override void OnCreated() => Init(LogsBroadcast.Instance);
}
