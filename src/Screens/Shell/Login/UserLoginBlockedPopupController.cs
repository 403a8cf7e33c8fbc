using DODezade.UIComponents.Windows;

namespace DODezade;

/// <summary>The world wants the player to log in with the browser first.</summary>
public sealed class UserLoginBlockedPopupController : DetailWindowController
{
    [ObservableValue] public ServerInfo? serverInfo { get; private set => Set(ref field, value); }

    /// <summary>Why, in the server's own words, if it gave any.</summary>
    [ObservableValue] public string? reason { get; private set => Set(ref field, value); }

    public void Init(ServerInfo? info, string? why = null) => (serverInfo, reason) = (info, why);

    [UICallable]
    public void OpenBrowserLogin() => Opener.ShowWebViewPage(serverInfo?.url ?? "");
}
