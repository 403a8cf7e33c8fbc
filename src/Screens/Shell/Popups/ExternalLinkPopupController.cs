using DODezade.UIComponents.Windows;
using Velmora.Screens.Texts;

namespace DODezade;

/// <summary>Asks before a link from somebody's text leads out of the game.</summary>
public sealed class ExternalLinkPopupController : DetailWindowController, ILinkTarget<string>
{
    [ObservableValue] public string linkTarget { get; private set => Set(ref field, value); } = "";

    /// <summary>Who is really at the other end, whatever else stands in the address.</summary>
    [ObservableValue] public string host { get; private set => Set(ref field, value); } = "";

    public void Setup(string link) => (linkTarget, host) = (link, Uri.TryCreate(link, UriKind.Absolute, out var address) ? address.IdnHost : "");

    [UICallable]
    public void OpenLink()
    {
        Opener.ShowWebViewPage(linkTarget);
        Hide();
    }

    [UICallable]
    public void CopyToClipboard()
    {
        Device.Clipboard = linkTarget;
        Toasts.Success("copiedToClipboard");
    }

    [WindowSample(DetailWindows.ExternalLink)]
    private static void ShowSample() => Opener.ShowPopup<ExternalLinkPopupController>(
        DetailWindows.ExternalLink, static popup => popup.Setup("https://forum.example/oak-league?page=4"));
}
