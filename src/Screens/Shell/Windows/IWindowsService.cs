using DODezade.UIComponents.Windows;

namespace DODezade.Interfaces.Services;

/// <summary>Makes, shows and hides the windows by their id.</summary>
public interface IWindowsService : IService
{
    /// <summary>After every showing, hiding and destroying.</summary>
    event Action OnWindowsChanged;

    IReadOnlyDictionary<DetailWindows, ViewBlueprint> AvailableWindows { get; }

    /// <summary>Each is kept when it is hidden, and shown again the next time, unless nobody has opened it for long.</summary>
    IReadOnlyDictionary<DetailWindows, DetailWindowController> InstantiatedWindows { get; }

    /// <summary>False, with everything as it was, when there is nothing in the table.</summary>
    bool SetAvailableWindowsBlueprints(IReadOnlyDictionary<DetailWindows, ViewBlueprint>? blueprints, bool checkWindowsBlueprintExistance);

    /// <summary>The open ones, the topmost last.</summary>
    IReadOnlyList<DetailWindowController> OpenWindows { get; }

    /// <param name="windowToOpen">Its instance is made when it is first shown.</param>
    /// <param name="deactivateLastWindow">True for a window, which takes the place of all that is open; false for a popup.</param>
    /// <param name="parentObject">Without one, the container of the windows or that of the popups.</param>
    DetailWindowController? ShowWindow(DetailWindows windowToOpen, bool deactivateLastWindow, Node? parentObject = null);

    void HideWindow(DetailWindows windowToHide);

    void DestroyWindow(DetailWindows windowToDestroy);

    int GetOpenWindowAmount(bool ignorePopups);

    /// <summary>The window, shown or not; none when it is of another kind.</summary>
    T? GetWindow<T>(DetailWindows window) where T : DetailWindowController;
}
