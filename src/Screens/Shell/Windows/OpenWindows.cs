namespace DODezade.Interfaces.Services;

public static class OpenWindows
{
    /// <summary>Nothing is left over the main screen.</summary>
    public static void HideAll(this IWindowsService windows)
    {
        ArgumentNullException.ThrowIfNull(windows);
        foreach (var window in windows.InstantiatedWindows.Values.Where(static window => window.Node.Active).ToArray())
            window.Hide();
    }
}
