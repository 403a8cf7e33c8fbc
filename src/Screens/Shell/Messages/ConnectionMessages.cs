using DODezade.UIComponents.Windows;

namespace Velmora.Screens.Shell;

/// <summary>Tells the player what the connection can't mend by itself.</summary>
public sealed class ConnectionMessages : Behaviour
{
    private bool isVersionRefused;

    private static bool IsVersionTold => StageServiceProvider.Get<IWindowsService>().GetWindow<DetailWindowController>(DetailWindows.ForceUpdatePopup) is { IsRunning: true };

    protected override void OnCreated()
    {
        var responses = Sibling<IServerResponseService>();
        responses.GivenUp += static isOrderUnknown => Toasts.Error(isOrderUnknown ? "orderWithoutAnswer" : "networkIssues");
        responses.AnswersAgain += static () => Toasts.Success("answersAgain");
        responses.InTrouble += static () => Toasts.Trouble("serverInTrouble_old");
        responses.ServerDoubted += static () => Toasts.Error("serverDoubtful");
        responses.VersionRefused += () => isVersionRefused = true;
    }

    /// <summary>At the start there is nowhere to open a window yet: it waits for the login.</summary>
    protected override void OnFrame()
    {
        if (!isVersionRefused || StageServiceProvider.Get<ISharedUIService>().DetailWindowsShowController is null)
            return;
        isVersionRefused = false;
        // Every answer says so again.
        if (!IsVersionTold)
            Opener.ShowPopup(DetailWindows.ForceUpdatePopup);
    }
}
