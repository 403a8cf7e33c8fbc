using Velmora.Framework;

namespace Velmora.Screens.Shell;

/// <summary>Stays on the screen as long as a world on this device cannot be saved.</summary>
public static class SavingNotice
{
    private static Node? notice;

    public static void Show(bool isNeeded)
    {
        notice?.Destroy();
        if (!isNeeded)
        {
            if (notice is not null && StageServiceProvider.Instance is not null)
                Toasts.Success("shell_savedAgain");
            notice = null;
            return;
        }

        notice = new("Saving notice");
        ViewLibrary.Make("saving-notice", notice);
        notice.EnterScene(Scenes.Lasting);
    }
}
