using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows.Reports;

namespace DODezade.UIComponents.Windows;

public static class ReportWindowOpener
{
    /// <param name="list">Where its neighbours are; none for a report by itself.</param>
    public static ReportDetailWindowController? OpenReportWindow(this DetailWindowsShowController opener, ReportInterface report, PaginatedListProvider<ReportInterface>? list = null)
    {
        ArgumentNullException.ThrowIfNull(report);
        return opener.ShowPopup<ReportDetailWindowController>(DetailWindows.ReportDetail, window => window.Setup(report, list));
    }

    /// <summary>
    /// For when the player has left an open report, and all that was below it: opens it again, with the list and its page as they were.
    /// </summary>
    public static Action RememberReportWindow(this DetailWindowsShowController opener, ReportInterface report)
    {
        var windows = StageServiceProvider.Get<IWindowsService>();
        var neighbours = windows.GetWindow<ReportDetailWindowController>(DetailWindows.ReportDetail)?.ReportsPaginateData;
        var page = windows.GetWindow<ReportsWindowController>(DetailWindows.ReportsWindow) is { IsRunning: true, currentWindowTab: var shown } ? shown : -1;
        return () =>
        {
            if (page >= 0)
                opener.ShowWindowAndTab(DetailWindows.ReportsWindow, page);
            opener.OpenReportWindow(report, neighbours);
        };
    }
}
