using DODezade.UIComponents.Windows;

namespace Velmora.Screens.Shell;

/// <summary>Tells the player what the connection can't mend by itself.</summary>
public sealed class ConnectionMessages : Component
{
    protected override void OnCreated()
    {
        var responses = Sibling<IServerResponseService>();
        responses.GivenUp += static isOrderUnknown => Toasts.Error(isOrderUnknown ? "orderWithoutAnswer" : "networkIssues");
        responses.AnswersAgain += static () => Toasts.Success("answersAgain");
        responses.VersionRefused += static () =>
        {
            // Every answer says so again.
            if (StageServiceProvider.Get<IWindowsService>().GetWindow<DetailWindowController>(DetailWindows.ForceUpdatePopup) is not { IsRunning: true })
                Opener.ShowPopup(DetailWindows.ForceUpdatePopup);
        };
    }
}
