/*
 * Lists the alliance's reports page by page, narrowed by a filter popup. Follow hands ApplyFilters
 * to the popup as callback; ApplyFilters turns the chosen icons and the switch for small attacks
 * into a filter, and Show starts a new paginated query with it. The controller remembers the
 * filter and the alliance last shown, so that enabling the page can either refresh the list or
 * start over for another alliance. Opening a report is a separate request, whose answer counts
 * only while it is still wanted.
 */
using System.Globalization;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows.Reports;
using RADadedudev.GraphQL;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>What happened to members lately.</summary>
public sealed class AllianceReportsController : DetailWindowTabControllerWithPagination<AllianceReport>
{
    private const int ReportsAPage = 20;

    /// <summary>
    /// The popup that already holds ApplyFilters as callback; its counts and its switch are read
    /// from here.
    /// </summary>
    private AllianceReportFilterPopup? filterPopup;
    private AllianceReportsFilter shownFilter = new();
    /// <summary>
    /// The id of the alliance that the list was last built for, or 0 for none.
    /// </summary>
    private int shownAlliance;
    /// <summary>
    /// The id of the report asked for last, by which a late answer is recognised.
    /// </summary>
    private int expected;

    [ObservableValue] public int activeFiltersCount { get; private set => Set(ref field, value); }

    /// <summary>In how many groups of the filter, as the player sees it.</summary>
    [ObservableValue] public int chosenGroups { get; private set => Set(ref field, value); }

    [UICallable]
    public void OpenFilters() => Opener.ShowPopup<AllianceReportFilterPopup>(DetailWindows.AllianceReportFilterPopup, Follow);

    [UICallable]
    public void ShowAllKinds()
    {
        if (StageServiceProvider.Get<IWindowsService>().GetWindow<AllianceReportFilterPopup>(DetailWindows.AllianceReportFilterPopup) is not { } popup)
            return;
        // Comes before the reset, so that the popup already has this page's callback when its
        // filters change.
        Follow(popup);
        popup.ResetFilters();
    }

    [UICallable]
    public void OpenReport(AllianceReport report)
    {
        // What has no number cannot be asked for.
        if (!int.TryParse(report.objectId, NumberStyles.None, CultureInfo.InvariantCulture, out var id))
            return;
        // If report 5 is chosen and then 7, this holds 7 when the answer for 5 arrives, and that
        // answer is dropped.
        expected = id;
        ReportInterface.PromiseGetByAllianceReport(id).Then(whole =>
        {
            // An answer that was lost comes again, and by then the player may have chosen another one, or left.
            if (IsRunning && expected == id)
                Opener.OpenReportWindow(whole);
        }).Done();
    }

    /// <summary>
    /// The icons come as argument, but the switch for small attacks is no icon and has to be read
    /// from the popup.
    /// </summary>
    public void ApplyFilters(GraphQLObservableList<ReportIcon> icons)
    {
        (activeFiltersCount, chosenGroups) = (filterPopup?.selectedFilters ?? 0, filterPopup?.ChosenGroups ?? 0);
        Show(new() { type = icons, hideAttacks = filterPopup?.hideSmallAttacks == true });
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // The popup may exist before this page does, and then its choice should count from the
        // start.
        if (StageServiceProvider.Get<IWindowsService>().GetWindow<AllianceReportFilterPopup>(DetailWindows.AllianceReportFilterPopup) is { } popup)
            Follow(popup);
        else
            Show(new());
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Without an alliance the left side is null, which never equals a number, so Show runs and
        // merely notes 0. For the same alliance a refresh is enough.
        if (OwnPlayer.Get().alliance?.id == shownAlliance)
            paginatedData?.Refresh();
        else
            Show(shownFilter);
    }

    // While nobody plays a closed popup goes, and the next one knows nothing of this page.
    private void Follow(AllianceReportFilterPopup popup)
    {
        // A popup that is followed already is not set up a second time.
        if (popup == filterPopup)
            return;
        filterPopup = popup;
        popup.Setup(ApplyFilters);
    }

    private void Show(AllianceReportsFilter filter)
    {
        shownFilter = filter;
        // Noted even when there is no alliance, so that one joined later differs from it and gets
        // a new query.
        shownAlliance = OwnPlayer.Get().alliance?.id ?? 0;
        if (OwnPlayer.Get().alliance is { } own)
            SetPaginatedDataWithQuery(new AllianceReportQuery(own.id, filter), ReportsAPage);
    }

    /// <summary>
    /// Alliance and filter are fixed when the query is made, so a change of either needs a new one;
    /// only cursor and amount vary from page to page.
    /// </summary>
    private sealed class AllianceReportQuery(int allianceId, AllianceReportsFilter filter) : ForwardPages<AllianceReport>((cursor, amount) =>
        AllianceReportPagination.GetFromOwnAllianceReports(forceRefresh: true, allianceId, amount, cursor, filter));
}
