using DODezade.MainUI;
using DODezade.UIComponents.Windows;

namespace DODezade.Interfaces.Services;

/// <summary>
/// Where the parts of the main screen find each other. Each part registers itself when it starts;
/// setting null changes nothing.
/// </summary>
public interface ISharedUIService : IService
{
    /// <summary>The ring of buttons around a building. It closes when the view changes.</summary>
    BuildingRadialMenuController? BuildingRadialMenuController { get; set; }

    /// <summary>None before the main screen is there.</summary>
    MainUIStateController? MainUIStateController { get; set; }

    Node? DetailWindowsContainer { get; set; }

    Node? PopupWindowsContainer { get; set; }

    WaitForBackendScreenController? WaitForBackendScreenController { get; set; }

    IToastMessageController? ToastMessageController { get; set; }

    DetailWindowsShowController? DetailWindowsShowController { get; set; }

    void Init();

    void OnChangeView(string? viewName);
}
