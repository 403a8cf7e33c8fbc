using DODezade.UIComponents.Windows.Reports;

namespace DODezade.UIComponents.Windows;

public static class ReportWindowOpener
{
    /// <summary>One report by itself, without its neighbours in a list.</summary>
    public static ReportDetailWindowController? OpenReportWindow(this DetailWindowsShowController opener, ReportInterface report)
    {
        ArgumentNullException.ThrowIfNull(report);
        return opener.ShowPopup<ReportDetailWindowController>(DetailWindows.ReportDetail, window => window.Setup(report, null));
    }
}
