/*
 * A test page for crash reports, which sends a test message or exception, throws one that nobody
 * here catches, or ends the program. The fatal crash takes two steps: its button only sets
 * isAsking, and then Crash or KeepRunning decides.
 */
using PluginFramework.Core.Code;
using Velmora.Game.Plugins;

namespace PluginFramework.Modules.CrashReports.Code;

public sealed class CrashReportModuleTestController : PluginTestController
{
    public CrashReportModuleTestController() => buttons =
    [
        new("Init", static () => Reports?.Init()),
        new("State", ShowState),
        // Until the module is ready, it ignores both.
        new("Log message", static () => Reports?.LogMessage("Test message! Please ignore!")),
        new("Log exception", static () => Reports?.LogException(new InvalidOperationException("Test exception! Please ignore!"))),
        new("Force system exception", static () => throw new InvalidOperationException("Forced test exception! Please ignore!")),
        new("Force fatal crash", () => isAsking = true),
    ];

    /// <summary>Whether the program may end.</summary>
    [ObservableValue] public bool isAsking { get; private set => Set(ref field, value); }

    private static CrashReportModuleService? Reports => CrashReportModuleService.Instance;

    /// <summary>
    /// Only takes the question back; nothing has been stopped by then.
    /// </summary>
    [UICallable]
    public void KeepRunning() => isAsking = false;

    /// <summary>
    /// FailFast ends the process at once, without running finally blocks, so an ordinary catch
    /// can't hold it up as it could an exception.
    /// </summary>
    [UICallable]
    public void Crash() => Environment.FailFast("Forced fatal crash! Please ignore!");

    private static void ShowState()
    {
        // The state may be null without a service; whether data is collected is asked elsewhere
        // and written in either case.
        WriteState(Reports?.State);
        Write($"Data collection: {OutsideServices.CrashReports.IsCollectionEnabled}");
    }
}
