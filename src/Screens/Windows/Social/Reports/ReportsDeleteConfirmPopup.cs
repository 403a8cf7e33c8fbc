namespace DODezade.UIComponents.Windows.Reports;

/// <summary>Asks before reports are deleted, until the player no longer wants to be asked.</summary>
public sealed class ReportsDeleteConfirmPopup : DetailWindowController
{
    private const string ReportPopupConfirmationKey = "ReportPopupConfirmationKey";
    private const string AllReports = "reports_deleteAllQuestion";

    private Action? confirmDeleteCallback;

    /// <summary>0 for the whole list.</summary>
    [ObservableValue] public int selectedReports { get; private set => Set(ref field, value); }

    /// <summary>What is asked about the whole list: the key of a text.</summary>
    [ObservableValue] public string questionForAll { get; private set => Set(ref field, value); } = AllReports;

    [ObservableValue] public bool doNotAskAgain { get; set { if (Set(ref field, value)) ToggleWarningPopup(value); } }

    public static bool ShouldShowDeleteConfirmPopup() => Preferences.Plain.GetInt(ReportPopupConfirmationKey) == 0;

    /// <summary>Runs the action at once where the player is not to be asked; the whole list never goes without a question.</summary>
    public static void Ask(int count, Action delete, string questionForAll = AllReports)
    {
        if (!SitterRights.Allow(OwnPlayer.PermissionMask.DeleteReportsMessages))
            return;
        if (count == 0 || ShouldShowDeleteConfirmPopup())
        {
            Opener.ShowPopup<ReportsDeleteConfirmPopup>(DetailWindows.ReportsDeleteConfirmPopup, popup => popup.Setup(delete, count, questionForAll));
        }
        else
        {
            delete();
        }
    }

    public void Setup(Action? confirmCallback, int count, string forAll = AllReports)
    {
        (confirmDeleteCallback, selectedReports, questionForAll) = (confirmCallback, count, forAll);
        doNotAskAgain = !ShouldShowDeleteConfirmPopup();
    }

    [UICallable]
    public void ConfirmDeleteReports()
    {
        confirmDeleteCallback?.Invoke();
        Hide();
    }

    public static void ToggleWarningPopup(bool toggled) => Preferences.Plain.SetInt(ReportPopupConfirmationKey, toggled ? 1 : 0);

    [WindowSample(DetailWindows.ReportsDeleteConfirmPopup)]
    private static void ShowSample() =>
        Opener.ShowPopup<ReportsDeleteConfirmPopup>(DetailWindows.ReportsDeleteConfirmPopup, static popup => popup.Setup(null, 3));
}
