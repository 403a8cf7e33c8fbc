/*
 * Shows one report and lets the player step through the list it came from. Setup has the content
 * read, swaps the observed list if another one is given, looks for the neighbours and marks the
 * report as read. OpenDifferentReport goes through Setup again with the same list, so stepping
 * keeps the list and its observer. Each change of the list's items makes SearchNeighboringReports
 * work out place and neighbours anew, and near the end of the loaded rows it asks for more.
 */
using DODezade.Scripts.DataManagementHelpers;
using RestAPI.Model;
using Velmora.Screens.Social.Reports;
using Velmora.Screens.Texts;

namespace DODezade.UIComponents.Windows.Reports;

/// <summary>One report, with the way to its neighbours in the list that it was opened from.</summary>
public class ReportDetailWindowController : DetailWindowController, ILinkTarget<ReportInterface>
{
    private const int RowsBeforeTheNextPage = 3;

    private PaginatedListProvider<ReportInterface>? reportsPaginatedData;

    [ObservableValue] public ReportInterface? report { get; private set => Set(ref field, value); }

    /// <summary>What there is to read in it.</summary>
    [ObservableValue] public ReportContent? content { get; private set => Set(ref field, value); }

    [ObservableValue] public bool showMoreOptions { get; private set => Set(ref field, value); }

    /// <summary>The older one.</summary>
    [ObservableValue] public ReportInterface? prevReport { get; private set => Set(ref field, value); }

    /// <summary>The newer one.</summary>
    [ObservableValue] public ReportInterface? nextReport { get; private set => Set(ref field, value); }

    /// <summary>It was opened from a list with others. Without one nobody knows whether it is the newest.</summary>
    [ObservableValue] public bool hasNeighbours { get; private set => Set(ref field, value); }

    /// <summary>Its place in the list, from 1; 0 without a list.</summary>
    [ObservableValue] public int position { get; private set => Set(ref field, value); }

    [ObservableValue] public int count { get; private set => Set(ref field, value); }

    public PaginatedListProvider<ReportInterface>? ReportsPaginateData => reportsPaginatedData;

    public void Setup(ReportInterface thing) => Setup(thing, null);

    public void Setup(ReportInterface reportToShow, PaginatedListProvider<ReportInterface>? paginatedData)
    {
        ArgumentNullException.ThrowIfNull(reportToShow);
        BeginAnew();
        // Has to be set before the list is observed or searched, because SearchNeighboringReports
        // reads its id without a null check.
        report = reportToShow;
        content = ReportReader.Read(reportToShow);
        showMoreOptions = ReportMoreOptionsPopupController.HasAny(reportToShow);
        // Stepping to a neighbour passes the same list again; without this check each step would
        // take the observer off and put it on once more.
        if (!ReferenceEquals(reportsPaginatedData, paginatedData))
        {
            reportsPaginatedData?.StopObserving(nameof(paginatedData.items), SearchNeighboringReports);
            reportsPaginatedData = paginatedData;
            paginatedData?.ObservePropertyByName(nameof(paginatedData.items), SearchNeighboringReports);
        }

        // Needed even when the list is unchanged, since the new report has another place in it.
        SearchNeighboringReports();
        MarkAsRead();
    }

    [UICallable]
    public void OpenDifferentReport(ReportInterface? other)
    {
        if (other is null)
            return;
        Setup(other, reportsPaginatedData);
        ScrollView.ShowBeginning(Node);
    }

    [UICallable]
    public void ShowMoreOptions() => Opener.ShowPopup<ReportMoreOptionsPopupController>(DetailWindows.ReportMoreOptionsPopup, popup => popup.Setup(report));

    protected override void OnDisabled()
    {
        base.OnDisabled();
        reportsPaginatedData?.Refresh();
    }

    private void SearchNeighboringReports()
    {
        var items = reportsPaginatedData?.items ?? [];
        // Gives -1 without a list or when the report is not among the loaded rows; position is
        // then 0 and both neighbours are null.
        var index = items.FindIndex(other => other?.id == report!.id);
        (position, count) = (index + 1, reportsPaginatedData?.totalCount ?? 0);
        // The newest report stands first, so the newer neighbour has the smaller index: at index 4
        // of 20 rows, nextReport is row 3 and prevReport row 5.
        nextReport = index > 0 ? items[index - 1] : null;
        prevReport = index >= 0 && index < items.Count - 1 ? items[index + 1] : null;
        hasNeighbours = nextReport is not null || prevReport is not null;
        // With 20 rows loaded, index 17 leaves 3 and asks for the next page, while index 16 leaves
        // 4 and does not. IsLoading keeps a second request from starting meanwhile.
        if (index >= 0 && reportsPaginatedData is { HasMore: true, IsLoading: false } list && items.Count - index <= RowsBeforeTheNextPage)
            list.AskMore();
    }

    // A report has one status: read, an archived one would leave the archive. That a new one stays unread is nothing to tell the player.
    private void MarkAsRead()
    {
        if (report!.ownerId == OwnPlayer.Get().id && report.readStatusEnum != ReportInterface.ReadStatus.Archived)
            StageServiceProvider.Get<IRestApiService>().ReportsApi.ReportBulkStatusUpdate(new([report.id], ReportBulkStatusUpdateRequestBody.StatusEnum.Read)).Catch(static _ => { });
    }

    [WindowSample(DetailWindows.ReportDetail)]
    private static void ShowSample() =>
        ReportSamples.WithBattle(DetailWindows.ReportDetail, static (ReportDetailWindowController window, ReportInterface report) => window.Setup(report));
}
