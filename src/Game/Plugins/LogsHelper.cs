using DODezade.Services;
using PluginFramework.Modules.CrashReports.Code;
using Velmora.Framework;

namespace DODezade.Utilities;

/// <summary>
/// Where the game logs, from any thread: to the crash reports, and to the device log unless the build switched it off.
/// Passwords, cookies, one-time codes and whole requests or answers never belong into a line.
/// </summary>
public static class LogsHelper
{
    private static bool? deviceLogsDisabled;

    static LogsHelper() => ProcessState.OnReset(static () => deviceLogsDisabled = null);

    /// <summary>The names are written into the crash reports.</summary>
    public enum Level
    {
        DebugLog = 0,
        Log = 3,
        Warning = 4,
        Error = 5,
    }

    public static bool DeviceLogsDisabled
    {
        get
        {
            if (deviceLogsDisabled is { } known)
                return known;
            if (StageServiceProvider.Instance is not { } registry)
                return false;
            // Set first: the registry logs a missing service, which asks here again.
            deviceLogsDisabled = false;
            var disabled = registry.GetService<IBuildSettingsService>()?.BuildSettings.deviceLogsDisabled ?? false;
            deviceLogsDisabled = disabled;
            return disabled;
        }
    }

    public static void DebugLog(string message, string context) => Log(message, context, Level.DebugLog);

    public static void Log(string message, string context) => Log(message, context, Level.Log);

    public static void LogWarning(string message, string context) => Log(message, context, Level.Warning);

    public static void LogError(string message, string context) => Log(message, context, Level.Error);

    public static void LogException(Exception exception) => Log("", "", Level.Error, exception: exception);

    /// <summary>For what stands in the device log already.</summary>
    public static void LogUncaughtDebugError(string message, string context) => Log(message, context, Level.Error, skipDebugLogCall: true);

    public static void Log(string message, string context, Level level, bool skipDebugLogCall = false, Exception? exception = null)
    {
        if (level > Level.DebugLog)
            Report($"{level}({context}): {message}", level, exception);
        if (!skipDebugLogCall && !DeviceLogsDisabled)
            WriteToDevice($"{context}: {message}", level, exception);
    }

    private static void Report(string line, Level level, Exception? exception)
    {
        // Nothing reaches a module that was not started, so no line needs to make one.
        if (CrashReportModuleService.Current is not { } reports)
            return;
        if (level < Level.Error)
            reports.LogMessage(line);
        else
            reports.LogException(exception ?? new Exception(line));
    }

    private static void WriteToDevice(string line, Level level, Exception? exception)
    {
        switch (level)
        {
            case Level.DebugLog or Level.Log:
                Velmora.Engine.Log.Info(line);
                break;
            case Level.Warning:
                Velmora.Engine.Log.Warning(line);
                break;
            case Level.Error when exception is not null:
                Velmora.Engine.Log.Error(exception.ToString());
                break;
            case Level.Error:
                Velmora.Engine.Log.Error(line);
                break;
        }
    }
}
