using DODezade.UIComponents.Windows;

namespace DODezade.Interfaces.Services;

public static class OpenWindows
{
    /// <summary>None over the main screen. Take it before an answer is awaited: whoever has another one before him then has gone on.</summary>
    public static DetailWindowController? Topmost(this IWindowsService windows)
    {
        ArgumentNullException.ThrowIfNull(windows);
        return windows.OpenWindows.LastOrDefault();
    }

    /// <summary>Nothing is left over the main screen.</summary>
    /// <param name="windows">Those of the game.</param>
    /// <param name="exceptUnsaved">But what the player writes stays.</param>
    public static void HideAll(this IWindowsService windows, bool exceptUnsaved = false)
    {
        ArgumentNullException.ThrowIfNull(windows);
        foreach (var window in windows.InstantiatedWindows.Values.Where(window => window.Node.Active && !(exceptUnsaved && window.HasUnsaved)).ToArray())
            window.Hide();
    }
}
