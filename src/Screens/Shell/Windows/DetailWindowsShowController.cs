namespace DODezade.UIComponents.Windows;

/// <summary>
/// Opens windows by their id, from anywhere. Openers that also fill their window are extension methods of this class and stand
/// beside it.
/// </summary>
public class DetailWindowsShowController : ViewModel
{
    private IWindowsService? windowsService;

    /// <summary>A window or a popup is open.</summary>
    [ObservableValue] public bool detailWindowIsOpen { get; private set => Set(ref field, value); }

    /// <summary>It takes the place of everything that is open.</summary>
    public virtual DetailWindowController? ShowWindow(DetailWindows detailWindowId) => windowsService?.ShowWindow(detailWindowId, deactivateLastWindow: true);

    public virtual DetailWindowController? ShowWindowAndTab(DetailWindows detailWindowId, int tab)
    {
        var window = ShowWindow(detailWindowId);
        window?.SetWindowTab(tab);
        return window;
    }

    /// <summary>It lies on top of what is open.</summary>
    public virtual DetailWindowController? ShowPopup(DetailWindows detailWindowId) => windowsService?.ShowWindow(detailWindowId, deactivateLastWindow: false);

    /// <summary>Opens a popup and fills it; none, and nothing is filled, when it is of another kind.</summary>
    public T? ShowPopup<T>(DetailWindows detailWindowId, Action<T>? setup = null) where T : DetailWindowController =>
        ShowFilled(ShowPopup, detailWindowId, setup);

    /// <inheritdoc cref="ShowPopup{T}(DetailWindows, Action{T})"/>
    public T? ShowWindow<T>(DetailWindows detailWindowId, Action<T>? setup = null) where T : DetailWindowController =>
        ShowFilled(ShowWindow, detailWindowId, setup);

    /// <summary>Remembers whether the player wants to be asked by this window again.</summary>
    public virtual void SetDoNotShowAgain(DetailWindows window, bool doNotShow) => Preferences.Plain.SetInt(KeyOf(window), doNotShow ? 1 : 0);

    public virtual bool ShouldShow(DetailWindows window) => Preferences.Plain.GetInt(KeyOf(window)) != 1;

    public void ShowToastWarning(string translationKey) =>
        Toasts.Warning(translationKey);

    protected override void OnCreated()
    {
        base.OnCreated();
        StageServiceProvider.Get<ISharedUIService>().DetailWindowsShowController = this;
        windowsService = StageServiceProvider.Get<IWindowsService>();
    }

    protected override void OnFrame() => detailWindowIsOpen = windowsService?.GetOpenWindowAmount(ignorePopups: false) > 0;

    private static string KeyOf(DetailWindows window) => $"DoNotShowAgain_{window}";

    private static T? ShowFilled<T>(Func<DetailWindows, DetailWindowController?> show, DetailWindows detailWindowId, Action<T>? setup) where T : class
    {
        using var rows = Repeat.PostponeRows();
        if (show(detailWindowId) is not T window)
            return null;
        setup?.Invoke(window);
        return window;
    }
}
