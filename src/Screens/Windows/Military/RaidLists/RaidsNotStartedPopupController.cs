namespace DODezade.UIComponents.Windows.RallyPoint.RaidListWindow;

/// <summary>Why raids of a list did not start: each reason once, with the number of targets that had it.</summary>
public class RaidsNotStartedPopupController : DetailWindowController
{
    private Action? openRaidListDetailAction;

    [ObservableValue] public ObservableList<string> errorMessages { get; private set => Set(ref field, value); } = [];

    /// <summary>At the same places as <see cref="errorMessages"/>.</summary>
    [ObservableValue] public ObservableList<int> errorMessagesCount { get; private set => Set(ref field, value); } = [];

    public FarmList? CurrentRaidList { get; private set; }

    public virtual void Init(FarmList raidList, IReadOnlyList<Target> raids, Action? openRaidListDetail)
    {
        ArgumentNullException.ThrowIfNull(raidList);
        ArgumentNullException.ThrowIfNull(raids);
        (CurrentRaidList, openRaidListDetailAction) = (raidList, openRaidListDetail);
        // The same list may have been started again, so what stood here is no longer true.
        (string Text, int Count)[] reasons = raidList.errorMessage.Length > 0
            ? [(raidList.errorMessage, raidList.refusedRaids)]
            : [.. raids.Where(static raid => raid.hadError).GroupBy(static raid => raid.errorMessage ?? "").Select(static reason => (reason.Key, reason.Count()))];
        errorMessagesCount = [.. reasons.Select(static reason => reason.Count)];
        errorMessages = [.. reasons.Select(static reason => reason.Text)];
    }

    [UICallable]
    public void OpenRaidListDetail()
    {
        Hide();
        openRaidListDetailAction?.Invoke();
    }

    [WindowSample(DetailWindows.RaidsNotStartedPopup)]
    private static void ShowSample()
    {
        var raids = new[] { "Not enough troops", "The village is protected", "Not enough troops" }.Select(static reason =>
        {
            var raid = new Target();
            raid.SetError(reason);
            return raid;
        });
        Opener.ShowPopup<RaidsNotStartedPopupController>(DetailWindows.RaidsNotStartedPopup, popup => popup.Init(new(), [.. raids], openRaidListDetail: null));
    }
}
