using DODezade.UIComponents.Windows;

namespace DODezade;

/// <summary>The world wants the player to log in with the browser first.</summary>
public sealed class UserLoginBlockedPopupController : DetailWindowController
{
    [ObservableValue] public ServerInfo? serverInfo { get; private set => Set(ref field, value); }

    public void Init(ServerInfo? info) => serverInfo = info;

    [UICallable]
    public void OpenBrowserLogin() => Opener.ShowWebViewPage(serverInfo?.url ?? "");
}
