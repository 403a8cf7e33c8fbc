using DODezade.UIComponents.Windows;
using Velmora.Game.Session;

namespace Velmora.Screens.Shell;

public static class WebPageOpener
{
    /// <summary>
    /// In the browser. What is no web address opens nothing, and the player hears of it. For a world on this device the game's site
    /// says nothing: what concerns it is told here.
    /// </summary>
    public static void ShowWebViewPage(this DetailWindowsShowController opener, string url)
    {
        if (OwnWorlds.IsPlayed && OwnWorldPageController.NameOf(url) is { } page)
            opener.ShowPopup<OwnWorldPageController>(DetailWindows.OwnWorldPage, window => window.Setup(page));
        else
            StageServiceProvider.Get<IDeviceFunctionsService>().OpenURL(url);
    }
}
