/*
 * Lets the player pick a report from a paged list and hands it to whoever asked. The list
 * controller keeps the choice in selectedReport, set by a tap on a row or taken over from the
 * detail window when that hides, and drops it once the loaded rows prove it gone. ConfirmSelection
 * passes the chosen report to the callback and closes the window, so Setup has to come first for
 * the choice to be heard.
 */
namespace DODezade.UIComponents.Windows.Reports;

/// <summary>Lets the player choose one of his battles, to show it to others.</summary>
public class LinkReportsController : DetailWindowController
{
    private Action<IShareableReportInterface?>? callback;

    public virtual void Setup(Action<IShareableReportInterface?>? whenChosen) => callback = whenChosen;

    [UICallable]
    public virtual void ConfirmSelection(ReportInterface? selectedObject)
    {
        // Null passes the cast and reaches the callback as null, while a report that is not
        // shareable throws, and the window then stays open.
        callback?.Invoke((IShareableReportInterface?)selectedObject);
        Hide();
    }
}

/// <summary>The player's battles and scouting, the newest first.</summary>
public sealed class LinkReportsControllerWithPagination : DetailWindowTabControllerWithPagination<ReportInterface>
{
    private const int RowsOfAPage = 20;

    [ObservableValue] public ReportInterface? selectedReport { get; private set => Set(ref field, value); }

    [UICallable]
    public void SelectObject(ReportInterface report) => selectedReport = report;

    /// <summary>To look at it first. Whichever the player has gone on to is the one he means.</summary>
    [UICallable]
    public void OpenReport(ReportInterface report) => Opener.ShowPopup<ReportDetailWindowController>(DetailWindows.ReportDetail, window =>
        {
            window.Setup(report, paginatedData);
            window.OnHide += () => selectedReport = window.report;
        });

    // He may have deleted it while he looked at it.
    private void DropWhatIsGone()
    {
        // Absence from the loaded rows proves nothing while older pages are missing. With a choice
        // from time 500 and rows loaded down to 700, it is kept; once a row of 500 or older is
        // there, or no page is left, a missing id means that it is gone. This relies on the
        // descending order of the query.
        if (selectedReport is { } chosen && paginatedData is { hasData: true, items: var listed } list
            && !listed.Exists(report => report?.id == chosen.id) && (!list.HasMore || listed.Exists(report => report?.time <= chosen.time)))
            selectedReport = null;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        SetPaginatedDataWithQuery(new ReportsQuery(
            new()
            {
                type =
                [
                    ReportIcon.ATTACKER_LOST, ReportIcon.ATTACKER_WON_WITH_LOSSES, ReportIcon.ATTACKER_WON_WITHOUT_LOSSES,
                    ReportIcon.DEFENDER_LOST_WITH_LOSSES, ReportIcon.DEFENDER_LOST_WITHOUT_LOSSES,
                    ReportIcon.DEFENDER_WON_WITH_LOSSES, ReportIcon.DEFENDER_WON_WITHOUT_LOSSES,
                    ReportIcon.SPY_NO_SCOUTS_LOST, ReportIcon.SPY_ALL_SCOUTS_LOST, ReportIcon.SPY_SOME_SCOUTS_LOST,
                    ReportIcon.SPY_ALL_SCOUTS_DEFEATED, ReportIcon.SPY_SOME_SCOUTS_DEFEATED,
                ],
            },
            SortOrder.DESC), RowsOfAPage);
        paginatedData!.ObservePropertyByName(nameof(paginatedData.items), DropWhatIsGone);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        selectedReport = null;
        paginatedData?.Refresh();
    }
}
