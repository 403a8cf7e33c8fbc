using DODezade.Interfaces;
using DODezade.Utilities;
using RADadedudev.Backend.GraphQL.LogsHandling;
using RADadedudev.GraphQL;
using RestAPI.Client;
using Velmora.Game.Session;

namespace DODezade.Services;

/// <summary>The last stop of every failure that nobody looked after: it is logged, and the player hears of it once.</summary>
public sealed class ExternalLogsService : Component, IExternalLogsService
{
    /// <summary>One trouble can strike many questions at a time, such as those for all parts of the map.</summary>
    private const double SecondsOfOneTrouble = 1;

    private (string Sentence, double At) told = ("", double.NegativeInfinity);

    public LogsBroadcast LogsBroadcast => LogsBroadcast.Instance;

    /// <summary>Errors of the engine go to the crash reports too.</summary>
    public void OnLogMessage(LogEntry entry)
    {
        if (entry.Level >= LogLevel.Error)
            LogsHelper.LogUncaughtDebugError(entry.Exception?.ToString() ?? entry.Text, "UncaughtError");
    }

    public void OnUnhandledRejection(Exception exception)
    {
        if (exception is ApiException { ErrorCode: LoginAttempts.Banned })
        {
            Opener.ShowPopup(DetailWindows.BannedPopup);
            return;
        }

        LogsHelper.LogException(exception);
        // What he tapped isn't his any more. An alliance may have thrown him out, and then more is gone than this.
        if (exception is GraphQLException { IsAnswer: true })
            OwnPlayer.Get(forceRefresh: true);
        // Of silence, the connection has told once for all requests.
        if (exception is GraphQLException { IsAnswer: false, IsSilence: false })
            Toasts.Trouble("serverInTrouble");
        else if (!LoginAttempts.IsSilence(exception))
            Tell(Failures.Sentence(exception));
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

    private void Tell(string sentence)
    {
        if (sentence == told.Sentence && Clock.RealTime - told.At < SecondsOfOneTrouble)
            return;
        told = (sentence, Clock.RealTime);
        Toasts.Show(sentence, ToastMessageType.Error);
    }
}
