/*
 * Lists the archived reports in descending order, a page at a time, and can empty the whole
 * archive.
 */
using RestAPI.Api;
using Velmora.Game.Backend.Rest;

namespace DODezade.UIComponents.Windows.Reports;

/// <summary>What the player keeps.</summary>
public sealed class ReportsArchiveTabController : ReportsTabController
{
    private const int ArchivePageSize = 20;

    protected override string QuestionForAll => "reports_emptyArchiveQuestion";

    protected override void Init() => ShowList(new ArchivedReportsQuery(SortOrder.DESC), ArchivePageSize);

    protected override async Promise DeleteAllReports(IReportsApi reportsApi)
    {
        // The message and the refresh wait for this command, so the list isn't reloaded before the
        // archive was emptied.
        await TwoStepCommand.Send(reportsApi.CleanArchiveGetOneTimeToken(), reportsApi.CleanArchiveConfirmAction);
        Toasts.Success("reports_archiveEmptied");
        Refresh();
    }
}
