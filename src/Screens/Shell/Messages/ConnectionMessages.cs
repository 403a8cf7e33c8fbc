using DODezade.Utilities;
using Velmora.Contract;

namespace Velmora.Screens.Shell;

/// <summary>Tells the player what the connection can't mend by itself.</summary>
public sealed class ConnectionMessages : Component
{
    protected override void OnCreated()
    {
        var responses = Sibling<IServerResponseService>();
        responses.GivenUp += () => Toasts.Error("networkIssues");
        responses.VersionRefused += () => Opener.ShowPopup(DetailWindows.ForceUpdatePopup);
        ServerRecord.Unreadable = LogsHelper.LogError;
    }
}
