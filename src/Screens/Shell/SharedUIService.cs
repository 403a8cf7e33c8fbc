/*
 * Holds the shared parts of the main screen, such as the radial menu, the window containers and
 * the messages, for whoever needs them. The parts are set from outside; on start the service
 * subscribes to view changes and closes the radial menu at each one.
 */
using DODezade.Interfaces;
using DODezade.MainUI;
using DODezade.UIComponents.Windows;

namespace DODezade.Services;

/// <inheritdoc cref="ISharedUIService"/>
public sealed class SharedUIService : Behaviour, ISharedUIService
{
    /// <summary>
    /// A missing value is ignored and the former one stays, so setting null doesn't clear the
    /// property.
    /// </summary>
    public BuildingRadialMenuController? BuildingRadialMenuController { get; set => field = IsMissing(value) ? field : value; }

    public MainUIStateController? MainUIStateController { get; set => field = IsMissing(value) ? field : value; }

    public Node? DetailWindowsContainer { get; set => field = IsMissing(value) ? field : value; }

    public Node? PopupWindowsContainer { get; set => field = IsMissing(value) ? field : value; }

    public WaitForBackendScreenController? WaitForBackendScreenController { get; set => field = IsMissing(value) ? field : value; }

    public IToastMessageController? ToastMessageController { get; set => field = value ?? field; }

    public DetailWindowsShowController? DetailWindowsShowController { get; set => field = IsMissing(value) ? field : value; }

    public void Init()
    {
        if (StageServiceProvider.Instance is null)
            throw new InvalidOperationException("StageServiceProvider should be initialized before calling this method.");
        if (TrySibling<ISceneService>(out var scenes))
            scenes.ViewChanged += OnChangeView;
        // Called once by hand, so a menu that is already registered begins closed.
        OnChangeView(null);
    }

    public void OnChangeView(string? viewName)
    {
        if (!IsMissing(BuildingRadialMenuController))
            BuildingRadialMenuController.Close();
    }

    protected override void OnStarted() => Init();
}
