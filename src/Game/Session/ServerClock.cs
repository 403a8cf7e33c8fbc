using DODezade.Generated.GraphQL;

namespace Velmora.Game.Session;

/// <summary>
/// Keeps the distance between the device's clock and the server's. It is measured at the login, and again when somebody has put
/// the device's clock right, or it slept: else every countdown would be wrong by as much.
/// </summary>
public sealed class ServerClock : Component
{
    private const double Jump = 2;

    private double started = StartOfProgram();

    /// <summary>The answer was written about half way between question and arrival.</summary>
    public static async Promise Measure()
    {
        var asked = GameHelper.GetExactTimestamp();
        var rules = await BootstrapData.PromiseGet(BootstrapData.Query.OnlyTimestamp);
        var serverTime = Math.Max(0, rules.timestamp) + ((GameHelper.GetExactTimestamp() - asked) * 0.5);
        GameHelper.serverTimeDiff = serverTime - DeviceTime();
    }

    protected override void OnCreated() => RepeatedCallHelper.RepeatedCalling(Look, 1.0, Node);

    private static double DeviceTime() => (Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds;

    /// <summary>By the device's clock. It moves only when that clock does.</summary>
    private static double StartOfProgram() => DeviceTime() - Clock.RealTime;

    private void Look()
    {
        var now = StartOfProgram();
        if (Math.Abs(now - started) < Jump)
            return;
        LogsHelper.Log($"The device's clock was moved by {now - started:0} seconds.", nameof(ServerClock));
        started = now;
        if (Sibling<IAuthorizationService>().IsLoggedIn)
            Measure().Done();
    }
}
