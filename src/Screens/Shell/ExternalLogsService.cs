using DODezade.Interfaces;
using DODezade.Utilities;
using RADadedudev.Backend.GraphQL.LogsHandling;
using RestAPI.Client;
using Velmora.Game.Session;

namespace DODezade.Services;

/// <summary>The last stop of every failure that nobody looked after: it is logged, and the player hears of it once.</summary>
public sealed class ExternalLogsService : Component, IExternalLogsService
{
    private const int Banned = 463;

    public LogsBroadcast LogsBroadcast => LogsBroadcast.Instance;

    /// <summary>Errors of the engine go to the crash reports too.</summary>
    public void OnLogMessage(LogEntry entry)
    {
        if (entry.Level >= LogLevel.Error)
            LogsHelper.LogUncaughtDebugError(entry.Exception?.ToString() ?? entry.Text, "UncaughtError");
    }

    public void OnUnhandledRejection(Exception exception)
    {
        if (exception is ApiException { ErrorCode: Banned })
        {
            Opener.ShowPopup(DetailWindows.BannedPopup);
            return;
        }

        LogsHelper.LogException(exception);
        // Of silence, the connection has told once for all requests.
        if (!LoginAttempts.IsSilence(exception))
            Toasts.Show(Failures.Sentence(exception), ToastMessageType.Error);
    }

    protected override void OnCreated()
    {
        PromiseCore.Unhandled += OnUnhandledRejection;
        Log.Written += OnLogMessage;
    }

    protected override void OnDestroyed()
    {
        PromiseCore.Unhandled -= OnUnhandledRejection;
        Log.Written -= OnLogMessage;
    }
}
