namespace DODezade.UIComponents.Windows.Reports;

/// <summary>The window around the lists: it knows how many reports are new.</summary>
public sealed class ReportsWindowController : DetailWindowController
{
    [ObservableValue] public OwnPlayer? player { get; private set => Set(ref field, value); }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        player = OwnPlayer.Get(forceRefresh: true, OwnPlayer.Query.UnreadReportsCount);
    }
}
