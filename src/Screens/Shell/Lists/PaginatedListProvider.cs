using RADadedudev.GraphQL;
using RADadedudev.GraphQL.BackendCommunication;

namespace DODezade.Scripts.DataManagementHelpers;

/// <summary>Makes one growing list of a list that the server gives away page by page.</summary>
public class PaginatedListProvider<T> : ObservableModel
{
    private readonly IPaginatedDataQuery<T>? paginatedDataQuery;
    private IPaginatedObject<T>? startPageResult;
    private IPaginatedObject<T>? lastResult;
    private int placeholdersAdded;
    // What was asked for last; answers to anything else come too late.
    private object? request;
    private ServerObject? observedPage;

    public PaginatedListProvider()
    {
    }

    public PaginatedListProvider(IPaginatedDataQuery<T> paginatedDataQuery, int pageSize)
    {
        ArgumentNullException.ThrowIfNull(paginatedDataQuery);
        (this.paginatedDataQuery, this.pageSize) = (paginatedDataQuery, pageSize);
        startPageResult = paginatedDataQuery.GetPaginationPage(null, pageSize, forceRefresh: false);
        observedPage = startPageResult as ServerObject;
        var current = Begin();
        HandleNextError(startPageResult, () => End(current, Fail));
        startPageResult.ObserveWhole(FirstPageUpdated, instantlyCallWhenFilled: true, deepObserve: true);
    }

    /// <summary>The first page has come.</summary>
    [ObservableValue] public bool hasData { get; private set => Set(ref field, value); }

    /// <summary>The last page that was asked for did not come.</summary>
    [ObservableValue] public bool isDataError { get; private set => Set(ref field, value); }

    /// <summary>With empty elements at the end while a page is on its way.</summary>
    [ObservableValue] public ObservableList<T?> items { get; } = [];

    /// <summary>The length of the whole list on the server.</summary>
    [ObservableValue] public int totalCount { get; private set => Set(ref field, value); }

    public int pageSize { get; } = 10;

    public bool IsLoading { get; private set; }

    public bool HasMore => lastResult?.GetPageInfo()?.hasNextPage == true;

    public bool HasBefore => startPageResult?.GetPageInfo()?.hasPreviousPage == true;

    /// <param name="amount">0 for the usual size of a page.</param>
    public void AskMore(int amount = 0)
    {
        if (!HasMore)
            return;
        amount = amount == 0 ? pageSize : amount;
        var page = paginatedDataQuery!.GetPaginationPage(lastResult!.GetPageInfo()!.endCursor, amount, forceRefresh: false);
        var current = Begin();
        if (page.SupportsPlaceholders)
        {
            var placeholders = page.CreatePlaceHolders(amount);
            placeholdersAdded = placeholders.Count;
            Change(() => items.AddRange(placeholders));
        }

        HandleNextError(page, () => End(current, Fail));
        // A page that is known from an earlier visit is there at once.
        page.ObserveOnce(data => End(current, () => Append(paginatedDataQuery.GetPageForResult(data))));
    }

    /// <inheritdoc cref="AskMore"/>
    public void AskBefore(int amount = 0)
    {
        if (!HasBefore)
            return;
        var page = paginatedDataQuery!.GetPaginationPageBefore(startPageResult!.GetPageInfo()!.startCursor, amount == 0 ? pageSize : amount, forceRefresh: false);
        var current = Begin();
        HandleNextError(page, () => End(current, Fail));
        page.ObserveOnce(data => End(current, () =>
        {
            startPageResult = paginatedDataQuery.GetPageForResult(data);
            Change(() => items.InsertRange(0, startPageResult.CreateListItems()));
        }));
    }

    /// <summary>Fetches the first page again; the list begins anew with it.</summary>
    public void Refresh()
    {
        isDataError = false;
        startPageResult?.Update();
    }

    /// <summary>Nobody shows the list any more.</summary>
    public void StopLoading()
    {
        request = null;
        observedPage?.StopObserving(FirstPageUpdated);
    }

    private void FirstPageUpdated(ServerObject page)
    {
        (lastResult, request, placeholdersAdded, IsLoading) = (startPageResult, null, 0, false);
        (hasData, isDataError) = (true, false);
        totalCount = startPageResult!.TotalCount ?? 0;
        Change(() =>
        {
            items.Clear();
            items.AddRange(startPageResult.CreateListItems());
        });
    }

    private void Append(IPaginatedObject<T> page)
    {
        lastResult = page;
        totalCount = page.TotalCount ?? 0;
        Change(() =>
        {
            RemovePlaceholders();
            items.AddRange(page.CreateListItems());
        });
    }

    private void Fail()
    {
        Change(RemovePlaceholders);
        (isDataError, IsLoading) = (true, false);
        Toasts.Error("genericError");
    }

    private object Begin()
    {
        (IsLoading, isDataError) = (true, false);
        return request = new();
    }

    private void End(object asked, Action step)
    {
        if (!ReferenceEquals(asked, request))
            return;
        (request, IsLoading) = (null, false);
        step();
    }

    private void RemovePlaceholders()
    {
        items.RemoveRange(items.Count - placeholdersAdded, placeholdersAdded);
        placeholdersAdded = 0;
    }

    // One change for a page, however many rows it has.
    private void Change(Action change)
    {
        items.StopNotifying();
        change();
        items.ResumeNotifying();
    }

    private static void HandleNextError(IPaginatedObject<T> page, Action callback)
    {
        if (page is IGraphQLFetchable serverObject)
            GraphQLErrorHandler.HandleNextIfNotFilled(0, serverObject, _ => callback());
    }
}
