using DODezade.Generated.GraphQL;
using Velmora.Framework;
using Velmora.Game.Backend;

namespace Velmora.Game.Session;

/// <summary>
/// Keeps the distance between the device's clock and the server's. It is measured at the login, and again when somebody has put
/// the device's clock right, or it slept: else every countdown would be wrong by as much. The server's time zone is asked for at
/// the login and when the device's own changes: the stored rules may be from before summer time.
/// </summary>
public sealed class ServerClock : Component
{
    private const double Jump = 2;

    /// <summary>An answer that took longer, perhaps because the first one was lost, says too little of when it was written.</summary>
    private const double LongestWay = 2;

    private const double PauseBeforeNextTry = 30;

    private static double nextTry = double.PositiveInfinity;

    private double started = StartOfProgram();
    private TimeSpan zone = Clock.Now.Offset;

    static ServerClock() => ProcessState.OnReset(static () => nextTry = double.PositiveInfinity);

    /// <summary>The answer was written about half way between question and arrival.</summary>
    public static async Promise Measure()
    {
        nextTry = double.PositiveInfinity;
        var asked = Clock.RealTime;
        var rules = await BootstrapData.PromiseGet(BootstrapData.Query.OnlyTimestamp);
        var way = Clock.RealTime - asked;
        GameHelper.serverTimeDiff = Math.Max(0, rules.timestamp) + (way * 0.5) - DeviceTime();
        if (way > LongestWay)
            nextTry = Clock.RealTime + PauseBeforeNextTry;
    }

    /// <summary>Until it is known, the zone of the stored rules holds.</summary>
    public static void AskForZone() => BootstrapData.PromiseGet(BootstrapData.Query.OnlyTimezone).Catch(Forgiven.Failure);

    protected override void OnCreated() => RepeatedCallHelper.RepeatedCalling(Look, 1.0, Node);

    private static double DeviceTime() => (Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds;

    /// <summary>By the device's clock. It moves only when that clock does.</summary>
    private static double StartOfProgram() => DeviceTime() - Clock.RealTime;

    private void Look()
    {
        var now = StartOfProgram();
        var wasMoved = Math.Abs(now - started) >= Jump;
        if (zone != Clock.Now.Offset)
        {
            zone = Clock.Now.Offset;
            if (Sibling<IAuthorizationService>().IsLoggedIn)
                AskForZone();
        }

        if (!wasMoved && Clock.RealTime < nextTry)
            return;
        if (wasMoved)
            LogsHelper.Log($"The device's clock was moved by {now - started:0} seconds.", nameof(ServerClock));
        started = now;
        if (Sibling<IAuthorizationService>().IsLoggedIn)
        {
            Measure().Catch(static failure =>
            {
                LogsHelper.Log($"The server's time is not known: {failure.Message}", nameof(ServerClock));
                nextTry = Clock.RealTime + PauseBeforeNextTry;
            });
        }
    }
}
