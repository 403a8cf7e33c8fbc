using System.Globalization;
using DODezade.Utilities;

namespace DODezade.UIComponents.Windows;

/// <summary>
/// The base of every window and popup: it knows its id, shows its pages and closes itself. Whoever opened it fills it right
/// after the call that showed it.
/// </summary>
public partial class DetailWindowController : VDMViewModel
{
    /// <summary>Called once each, when the window is closed next.</summary>
    public event Action? OnHide;

    /// <summary>What it was opened as; 0 for one that was never opened by its id.</summary>
    [ObservableValue] public DetailWindows WindowID { get; set => Set(ref field, value); }

    /// <summary>How often it was opened, or begun anew while it was open.</summary>
    protected internal int Begun { get; private set; }

    [UICallable]
    public virtual void Hide()
    {
        // Closed windows go after a while. What one of them still waited for must not close the next one of its kind.
        if (IsDestroyed)
            return;
        StageServiceProvider.Get<IWindowsService>().HideWindow(WindowID);
        var handlers = OnHide;
        OnHide = null;
        foreach (var handler in handlers?.GetInvocationList() ?? [])
            Guard.Run((Action)handler, this);
        Report(AnalyticsHelper.DetailWindowClose, currentWindowTab);
    }

    /// <summary>For a window that others led to: the arrow goes one step back, this leaves them all.</summary>
    [UICallable]
    public void HideAll() => StageServiceProvider.Get<IWindowsService>().HideAll();

    /// <summary>
    /// Whether the player is still at what he gave an order for. Take <see cref="Begun"/> before an answer is awaited: by the
    /// time it comes he may have closed the window, opened it again and written something else.
    /// </summary>
    protected internal bool IsStill(int begun) => IsRunning && begun == Begun;

    /// <summary>Closes the window after an answer, if he is.</summary>
    protected internal void HideIfStill(int begun)
    {
        if (IsStill(begun))
            Hide();
    }

    /// <summary>Whoever fills an open window with something else says so.</summary>
    protected void BeginAnew() => (Begun, begunWith) = (Begun + 1, null);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Interaction.ClickTookEffect();
        BeginAnew();
        ScrollView.ShowBeginning(Node);
        if (WindowID != 0)
            Report(AnalyticsHelper.DetailWindowOpen);
        if (tabsOnlyWithPlus.Count + tabsOnlyWithGold.Count > 0)
            ObserveWhole(OwnPlayer.GetNoFetch(), MarkTabsThatCost, deepObserve: true);
        // Whoever opens the window can still choose another page in this frame.
        GameHelper.PleaseCallNextFrame(OpenDefaultTab);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Interaction.ClickTookEffect();
        // Also when another window took its place. It is still open when only the screen around it sleeps.
        if (!Node.ActiveSelf)
            skipDefaultTab = false;
    }

    private void Report(string eventName, int? tab = null)
    {
        var parameters = new Dictionary<string, object?> { [AnalyticsHelper.WindowId] = WindowID.ToString() };
        if (tab is not null)
            parameters.Add(AnalyticsHelper.TabIndex, tab.Value.ToString(CultureInfo.InvariantCulture));
        AnalyticsHelper.Log(eventName, parameters);
    }
}
