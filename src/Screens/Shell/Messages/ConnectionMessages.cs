using DODezade.Interfaces;
using DODezade.Utilities;
using Velmora.Contract;

namespace Velmora.Screens.Shell;

/// <summary>Tells the player what the connection can't mend by itself.</summary>
public sealed class ConnectionMessages : Component
{
    private ISharedUIService Screen => Sibling<ISharedUIService>();

    protected override void OnCreated()
    {
        var responses = Sibling<IServerResponseService>();
        responses.GivenUp += () => Screen.ToastMessageController?.ShowMessage(Translate.DoTranslate("networkIssues"), ToastMessageType.Error);
        responses.VersionRefused += () => Screen.DetailWindowsShowController?.ShowPopup(DetailWindows.ForceUpdatePopup);
        ServerRecord.Unreadable = LogsHelper.LogError;
    }
}
