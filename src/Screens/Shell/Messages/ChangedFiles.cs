using Velmora.Framework;

namespace Velmora.Screens.Shell;

/// <summary>Whoever puts the next version in the place of the game while it runs finds pages that don't open, and reads why.</summary>
public static class ChangedFiles
{
    private static bool isTold;

    static ChangedFiles() => ProcessState.OnReset(static () => isTold = false);

    /// <summary>Once is enough. Any thread may call it.</summary>
    public static void Tell() => Later.Soon(static () =>
    {
        if (isTold || StageServiceProvider.Instance is null)
            return;
        isTold = true;
        Toasts.Error("shell_filesChanged");
    });
}
