using Velmora.Engine;

namespace DODezade.Interfaces.Services;

/// <summary>
/// Where the parts of the main screen find each other. Each part registers itself when it starts;
/// setting null changes nothing.
/// </summary>
public interface ISharedUIService : IService
{
    Node? DetailWindowsContainer { get; set; }

    Node? PopupWindowsContainer { get; set; }

    IToastMessageController? ToastMessageController { get; set; }

    void Init();

    void OnChangeView(string viewName);
}
