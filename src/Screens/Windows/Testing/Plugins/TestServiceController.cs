/*
 * Turns the pages in a circle and copies device log entries into the log element below them. While
 * the listeners are attached, each Log.Written event reaches Show, which leaves out what that
 * element wrote itself. The others get a time and a level of the screen's own.
 */
using System.Globalization;
using PluginFramework.Blueprints;
using Screen = PluginFramework.Blueprints.LogElementController.LogLevel;

namespace PluginFramework.Core.Code;

/// <summary>Leads through the pages of the plug-in modules, and shows below them whatever the device logs.</summary>
public sealed class TestServiceController : ViewModel
{
    private const int Pages = 8;

    private LogElementController? logElementController;

    [ObservableValue] public int page { get; private set => Set(ref field, value); }

    [ObservableValue] public bool isLogShown { get; private set => Set(ref field, value); } = true;

    /// <summary>
    /// Adding Pages first keeps the number from going negative, as % keeps the sign in C#: from
    /// page 0, (0 + 7) % 8 gives 7.
    /// </summary>
    [UICallable]
    public void Previous() => page = (page + Pages - 1) % Pages;

    [UICallable]
    public void Next() => page = (page + 1) % Pages;

    [UICallable]
    public void ToggleLog() => isLogShown = !isLogShown;

    protected override void AddEventListeners()
    {
        // Found before Show is attached, since Show relies on it not being null. First throws if
        // there is no log element.
        logElementController = Node.GetInChildren<LogElementController>(includeInactive: true).First();
        Log.Written += Show;
    }

    protected override void RemoveEventListeners() => Log.Written -= Show;

    private void Show(LogEntry entry)
    {
        // What the pages say stands there already.
        if (entry.Where == nameof(LogElementController))
            return;
        logElementController!.Show(string.Create(CultureInfo.CurrentCulture, $"[{Clock.Now.DateTime}] - {entry.Text}"), entry.Level switch
        {
            LogLevel.Info => Screen.Info,
            LogLevel.Warning => Screen.Warning,
            _ => Screen.Error,
        });
        // Shown after the message, and the newest line comes first, so the trace stands above its
        // message.
        if (entry.Exception?.StackTrace is { Length: > 0 } trace)
            logElementController.Show(trace, Screen.Info);
    }
}
