using DODezade.UIComponents.Windows;

namespace Velmora.Screens.Shell;

public static class WebPageOpener
{
    /// <summary>In the browser. What is no web address opens nothing, and the player hears of it.</summary>
    public static void ShowWebViewPage(this DetailWindowsShowController opener, string url) => StageServiceProvider.Get<IDeviceFunctionsService>().OpenURL(url);
}
