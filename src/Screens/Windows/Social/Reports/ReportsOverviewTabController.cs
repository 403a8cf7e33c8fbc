using DODezade.Utilities;
using RADadedudev.GraphQL;
using RestAPI.Api;
using RestAPI.Model;
using Velmora.Game.Backend.Rest;

namespace DODezade.UIComponents.Windows.Reports;

/// <summary>All reports that are not in the archive, or those of some kinds.</summary>
public sealed class ReportsOverviewTabController : ReportsTabController
{
    private const int ReportsToName = 100;

    // Those that the list shows. The popup may hold others that were never applied.
    private List<ReportIcon> shownKinds = [];
    private ReportFilterPopup? filterPopup;
    private int unread;

    /// <summary>How many kinds are chosen.</summary>
    [ObservableValue] public int activeFiltersCount { get; private set => Set(ref field, value); }

    /// <summary>In how many groups of the filter, as the player sees it.</summary>
    [ObservableValue] public int chosenGroups { get; private set => Set(ref field, value); }

    protected override string QuestionForAll => shownKinds.Count > 0 ? "reports_deleteShownQuestion" : "reports_deleteAllQuestion";

    [UICallable]
    public void OpenFilters() => Opener.ShowPopup<ReportFilterPopup>(DetailWindows.ReportFilterPopup, Follow);

    [UICallable]
    public void ShowAllKinds()
    {
        if (StageServiceProvider.Get<IWindowsService>().GetWindow<ReportFilterPopup>(DetailWindows.ReportFilterPopup) is not { } popup)
            return;
        Follow(popup);
        popup.ResetFilters();
    }

    [UICallable]
    public void RefreshReports()
    {
        Refresh();
        Toasts.Success("reports_refreshed");
    }

    /// <summary>The ticked ones, or without a tick all that the filter shows.</summary>
    [UICallable]
    public async Promise MarkReportsAsRead()
    {
        if (SelectedIds is { Count: > 0 } ids)
        {
            await Api.ReportBulkStatusUpdate(new(ids, ReportBulkStatusUpdateRequestBody.StatusEnum.Read));
            Toasts.Success("reports_markedRead_selected", "X", ids.Count);
        }
        else
        {
            // He may choose other kinds while the first answer is on its way.
            var kinds = shownKinds;
            if (TryGetIcons<MarkAllAsReadRequestBody.IconsEnum>(out var icons))
            {
                var body = new MarkAllAsReadRequestBody(icons);
                await TwoStepCommand.Send(Api.MarkAllAsReadGetOneTimeToken(body), nonce => Api.MarkAllAsReadConfirmAction(nonce, body));
            }

            if (await WithoutNumber(kinds) is { Count: > 0 } others)
                await Api.ReportBulkStatusUpdate(new(others, ReportBulkStatusUpdateRequestBody.StatusEnum.Read));
            Toasts.Success(kinds.Count > 0 ? "reports_markedRead_shown" : "reports_markedRead_all");
        }

        Refresh();
    }

    protected override void Init()
    {
        unread = OwnPlayer.Get().unreadReportsCount;
        ObserveProperty(OwnPlayer.Get(), nameof(OwnPlayer.unreadReportsCount), UnreadChanged);
        if (StageServiceProvider.Get<IWindowsService>().GetWindow<ReportFilterPopup>(DetailWindows.ReportFilterPopup) is { } popup)
            Follow(popup);
        else
            ApplyFilters([]);
    }

    protected override async Promise DeleteAllReports(IReportsApi reportsApi)
    {
        var kinds = shownKinds;
        if (TryGetIcons<ReportDeleteByIconsRequestBody.IconsEnum>(out var icons))
        {
            var body = new ReportDeleteByIconsRequestBody(icons);
            await TwoStepCommand.Send(reportsApi.DeleteByIconsGetOneTimeToken(body), nonce => reportsApi.DeleteByIconsConfirmAction(nonce, body));
        }

        if (await WithoutNumber(kinds) is { Count: > 0 } others)
            await Delete(others);
        Toasts.Success(kinds.Count > 0 ? "reports_deleted_shown" : "reports_deleted_all");
        Refresh();
    }

    // The list shows what the head of the window counts.
    private void UnreadChanged()
    {
        var before = unread;
        unread = OwnPlayer.Get().unreadReportsCount;
        if (unread > before)
            paginatedData?.Refresh();
    }

    // While nobody plays a closed popup goes, and the next one knows nothing of this page.
    private void Follow(ReportFilterPopup popup)
    {
        if (popup == filterPopup)
            return;
        filterPopup = popup;
        popup.Setup(ApplyFilters);
    }

    private void ApplyFilters(GraphQLObservableList<ReportIcon> filters)
    {
        if (paginatedData is not null && filters.SequenceEqual(shownKinds))
            return;
        shownKinds = [.. filters];
        (activeFiltersCount, chosenGroups) = (filters.Count, filterPopup?.ChosenGroups ?? 0);
        ShowList(new ReportsQuery(new() { type = filters }, SortOrder.DESC), pageSize);
    }

    /// <summary>
    /// The kinds on the screen as commands number them. Some kinds have no number there; an empty list means all reports, so nothing
    /// may be sent when only such kinds are chosen.
    /// </summary>
    private bool TryGetIcons<T>(out List<T> icons) where T : struct, Enum
    {
        icons = [.. shownKinds.Select(static icon => (T)(object)ReportIconUtil.GetCorrectIndex(icon)).Where(Enum.IsDefined)];
        return icons.Count > 0 || shownKinds.Count == 0;
    }

    /// <summary>The reports of these kinds whose kind commands can't name: these are named one by one.</summary>
    private static async Promise<List<int>> WithoutNumber(IEnumerable<ReportIcon> shown)
    {
        var ids = new List<int>();
        var kinds = new GraphQLObservableList<ReportIcon>();
        kinds.AddRange(shown.Where(static icon => !Enum.IsDefined((ReportDeleteByIconsRequestBody.IconsEnum)ReportIconUtil.GetCorrectIndex(icon))));
        if (kinds.Count == 0)
            return ids;
        ReportInterfacePagination page;
        string? cursor = null;
        do
        {
            page = await ReportInterfacePagination.PromiseGetFromOwnPlayerReports(SortOrder.DESC, ReportsToName, cursor, new() { type = kinds });
            ids.AddRange(page.edges?.Select(static edge => edge?.node?.id ?? 0).Where(static id => id > 0) ?? []);
            cursor = page.pageInfo?.endCursor;
        }
        while (page.pageInfo?.hasNextPage == true);
        return ids;
    }
}
