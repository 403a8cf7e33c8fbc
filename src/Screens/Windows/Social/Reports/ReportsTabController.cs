using DODezade.Scripts.DataManagementHelpers;
using RestAPI.Api;
using RestAPI.Model;
using Velmora.Game.Backend.Rest;

namespace DODezade.UIComponents.Windows.Reports;

/// <summary>A list of reports that can be ticked, read and deleted.</summary>
public abstract class ReportsTabController : DetailWindowTabControllerWithPagination<ReportInterface>
{
    // The list may begin anew, with other objects for the same reports or without those of its later pages.
    private readonly List<ReportInterface> ticked = [];

    /// <summary>How many are ticked.</summary>
    [ObservableValue] public int selectedReports { get; private set => Set(ref field, value); }

    /// <summary>What is asked before all of the list goes: the key of a text.</summary>
    protected abstract string QuestionForAll { get; }

    protected static IReportsApi Api => StageServiceProvider.Get<IRestApiService>().ReportsApi;

    protected List<int> SelectedIds => [.. ticked.Select(static report => report.id)];

    private IEnumerable<ReportInterface> Listed => paginatedData?.items.OfType<ReportInterface>() ?? [];

    [UICallable]
    public void ToggleItemSelection(ReportInterface? item)
    {
        if (item is null)
            throw new ArgumentNullException(nameof(item), "The report is not set in the view");
        if (ticked.RemoveAll(report => report.id == item.id) == 0)
            ticked.Add(item);
        CheckSelectedAfterRefresh();
    }

    [UICallable]
    public void OpenReport(ReportInterface report) => Opener.OpenReportWindow(report, paginatedData);

    /// <summary>The ticked ones, or without a tick all that the list stands for.</summary>
    [UICallable]
    public void DeleteReports()
    {
        // What the question names is what goes, whatever arrives while it is open.
        var ids = SelectedIds;
        ReportsDeleteConfirmPopup.Ask(ids.Count, () => (ids.Count > 0 ? DeleteSelectedReports(ids) : DeleteAllReports(Api)).Done(), QuestionForAll);
    }

    /// <summary>Reports stay ticked until they are gone, also while the list is fetched again.</summary>
    public void CheckSelectedAfterRefresh()
    {
        var listed = Listed.ToList();
        if (paginatedData is { hasData: true } list)
            ticked.RemoveAll(report => !listed.Exists(other => other.id == report.id) && (!list.HasMore || listed.Exists(other => other.time < report.time)));
        foreach (var report in listed)
            report.selected = ticked.Exists(other => other.id == report.id);
        selectedReports = ticked.Count;
    }

    protected abstract void Init();

    protected abstract Promise DeleteAllReports(IReportsApi reportsApi);

    protected void ShowList(IPaginatedDataQuery<ReportInterface> query, int size)
    {
        paginatedData?.StopObserving(nameof(paginatedData.items), CheckSelectedAfterRefresh);
        ticked.Clear();
        SetPaginatedDataWithQuery(query, size);
        paginatedData!.ObservePropertyByName(nameof(paginatedData.items), CheckSelectedAfterRefresh);
        CheckSelectedAfterRefresh();
    }

    protected void Refresh()
    {
        paginatedData?.Refresh();
        OwnPlayer.Get(forceRefresh: true, OwnPlayer.Query.UnreadReportsCount);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Init();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ticked.Clear();
        CheckSelectedAfterRefresh();
        paginatedData?.Refresh();
    }

    protected static async Promise Delete(List<int> ids)
    {
        var body = new ReportBulkDeleteRequestBody(ids);
        await TwoStepCommand.Send(Api.BulkDeleteGetOneTimeToken(body), nonce => Api.BulkDeleteConfirmAction(nonce, body));
    }

    private async Promise DeleteSelectedReports(List<int> ids)
    {
        await Delete(ids);
        Toasts.Success("reports_deleted_selected", "X", ids.Count);
        Refresh();
    }
}
