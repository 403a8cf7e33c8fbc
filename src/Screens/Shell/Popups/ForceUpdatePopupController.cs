using DODezade.UIComponents.Windows;

namespace DODezade;

/// <summary>The server no longer speaks to this version.</summary>
public sealed class ForceUpdatePopupController : DetailWindowController
{
    [UICallable]
    public void GoToStore() => Opener.ShowWebViewPage(WebPages.Store);
}
