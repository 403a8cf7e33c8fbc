using System.IO;

namespace Velmora.Engine;

public enum LogLevel
{
    Info,
    Warning,
    Error,
    Exception,
}

/// <summary>One line of the device log.</summary>
public sealed record LogEntry(LogLevel Level, string Text, string? Where, Exception? Exception)
{
    public override string ToString() =>
        $"{Level}: {(Where is null ? "" : Where + ": ")}{Text}{(Exception is null ? "" : Environment.NewLine + Exception)}";
}

/// <summary>The device log; usable from any thread. What listens to it must not log again for the same line.</summary>
public static class Log
{
    [ThreadStatic]
    private static bool telling;

    /// <summary>Every line, on the thread that wrote it.</summary>
    public static event Action<LogEntry>? Written;

    /// <summary>
    /// The error output, which nobody has to be careful with. The console's own writer throws when the terminal is closed or the disk full,
    /// and first asks what the terminal can do, which takes a while.
    /// </summary>
    public static TextWriter ErrorOutput { get; } = TextWriter.Synchronized(new StreamWriter(new ErrorStream()) { AutoFlush = true });

    /// <summary>Where lines are printed; nowhere when null.</summary>
    public static TextWriter? Output { get; set; } = AppContext.TryGetSwitch("Velmora.Log.IsQuiet", out var isQuiet) && isQuiet ? null : ErrorOutput;

    public static void Info(string text, object? where = null) => Write(new(LogLevel.Info, text, where?.ToString(), null));

    public static void Warning(string text, object? where = null) => Write(new(LogLevel.Warning, text, where?.ToString(), null));

    public static void Error(string text, object? where = null) => Write(new(LogLevel.Error, text, where?.ToString(), null));

    public static void Exception(Exception exception, object? where = null) =>
        Write(new(LogLevel.Exception, exception.Message, where?.ToString(), exception));

    private static void Write(LogEntry entry)
    {
        Output?.WriteLine(entry);
        if (telling || Written is null)
            return;
        telling = true;
        try
        {
            Written(entry);
        }
        catch (Exception exception)
        {
            Output?.WriteLine($"A listener of the log failed: {exception}");
        }
        finally
        {
            telling = false;
        }
    }
}
