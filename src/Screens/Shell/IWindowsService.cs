using DODezade.Enums;

namespace DODezade.Interfaces.Services;

/// <summary>Makes, shows and hides the windows by their id.</summary>
public interface IWindowsService : IService
{
    event Action OnWindowsChanged;

    void HideWindow(DetailWindows windowToHide);

    void DestroyWindow(DetailWindows windowToDestroy);

    int GetOpenWindowAmount(bool ignorePopups);
}
