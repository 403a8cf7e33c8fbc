/*
 * Collects log lines from any thread and shows them once a frame. WriteLog passes a line to the
 * device log and then to Show; Show and ClearLog change only the list and a flag, under the lock.
 * OnFrame later turns the list into the coloured text on the screen, and PlainText joins the same
 * list for the clipboard.
 */
using System.Threading;

namespace PluginFramework.Blueprints;

/// <summary>The log on the screen, the newest line first. Any thread may write into it.</summary>
public sealed class LogElementController : ViewModel
{
    private const int MaximumLength = 50_000;

    private readonly Lock door = new();
    private readonly List<(string Text, LogLevel Level)> lines = [];
    private bool hasChanged;

    public enum LogLevel
    {
        Info = 0,
        Warning = 1,
        Error = 2,
    }

    [ObservableValue] public string txtLog { get; private set => Set(ref field, value); } = "";

    /// <summary>What is shown, without its colours.</summary>
    public string PlainText
    {
        get
        {
            lock (door)
                return string.Concat(lines.Select(static line => line.Text));
        }
    }

    [UICallable]
    public void CopyLog() => Device.Clipboard = PlainText;

    [UICallable]
    public void ClearLog()
    {
        lock (door)
        {
            lines.Clear();
            hasChanged = true;
        }
    }

    /// <summary>The line goes to the device log, too.</summary>
    public void WriteLog(string log, LogLevel logLevel = LogLevel.Info)
    {
        // The entry carries this class's name, by which TestServiceController recognises it and
        // doesn't show it a second time.
        Log.Info(log, nameof(LogElementController));
        Show(log, logLevel);
    }

    /// <summary>For what stands in the device log already.</summary>
    public void Show(string log, LogLevel logLevel)
    {
        lock (door)
        {
            lines.Insert(0, ($"{log}\n", logLevel));
            Cut();
            hasChanged = true;
        }
    }

    protected override void OnFrame()
    {
        lock (door)
        {
            // Joining the whole log is costly, so ten lines written between two frames cost one
            // rebuild.
            if (!hasChanged)
                return;
            hasChanged = false;
            txtLog = string.Concat(lines.Select(Colour));
        }
    }

    private static string Colour((string Text, LogLevel Level) line)
    {
        // The screen has no tabulators.
        var text = Markup.Escape(line.Text.Replace("\t", "    ", StringComparison.Ordinal));
        // The text is escaped before the tags go round it, so markup inside a message isn't read
        // as markup.
        return line.Level switch
        {
            LogLevel.Warning => $"<color=#FFE08A>{text}</color>",
            LogLevel.Error => $"<color=#FF9C86>{text}</color>",
            _ => text,
        };
    }

    /// <summary>
    /// Walks from the newest line and keeps what fits. With 30,000 characters in the newest line
    /// and 25,000 in the next, room falls to 20,000, the second is cut to that, and all older lines
    /// go. The caller must hold the lock.
    /// </summary>
    private void Cut()
    {
        var room = MaximumLength;
        for (var i = 0; i < lines.Count; i++)
        {
            var (text, level) = lines[i];
            if (text.Length >= room)
            {
                lines[i] = (text[..room], level);
                lines.RemoveRange(i + 1, lines.Count - i - 1);
                return;
            }

            room -= text.Length;
        }
    }
}
