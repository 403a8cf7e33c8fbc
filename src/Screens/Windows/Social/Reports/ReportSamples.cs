/*
 * Opens the given window first, then loads a page of the player's own reports in descending order
 * and hands the first raid or attack to setup.
 */
namespace DODezade.UIComponents.Windows.Reports;

/// <summary>Opens a window with the player's newest battle.</summary>
internal static class ReportSamples
{
    public static void WithBattle<T>(DetailWindows window, Action<T, ReportInterface> setup) where T : DetailWindowController
    {
        var popup = Opener.ShowPopup<T>(window);
        ReportInterfacePagination.PromiseGetFromOwnPlayerReports(SortOrder.DESC, 20).Then(page =>
        {
            var reports = page.edges?.Select(static edge => edge.node).OfType<ReportInterface>().ToList() ?? [];
            // The window may have closed during loading; if the page holds no battle, setup isn't
            // called.
            if (popup is { IsRunning: true } && reports.Find(static report => report is RaidReport or AttackReport) is { } report)
                setup(popup, report);
        }).Done();
    }
}
