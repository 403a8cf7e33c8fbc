using RADadedudev.GraphQL;
using Velmora.Game.Backend.GraphQL;
using Velmora.Game.Session;

namespace DODezade.Scripts.DataManagementHelpers;

/// <summary>Makes one growing list of a list that the server gives away page by page.</summary>
public class PaginatedListProvider<T> : ObservableModel
{
    /// <summary>A server that always promises another page would be asked for ever.</summary>
    private const int MostPagesInVain = 3;

    /// <summary>A thousand rows in one answer would take one long frame.</summary>
    private const int MostAtOnce = 100;

    /// <summary>All of them are fetched again and again. Only a list that was forgotten overnight grows so long by itself.</summary>
    private const int LongestToGrow = 1000;

    private readonly IPaginatedDataQuery<T>? paginatedDataQuery;
    private IPaginatedObject<T>? startPageResult;
    private IPaginatedObject<T>? lastResult;
    private int placeholdersAdded;
    // In a row, without anything new.
    private int pagesInVain;
    // What was asked for last; answers to anything else come too late.
    private Promise<IFillable>? request;
    private Action? again;

    public PaginatedListProvider()
    {
    }

    public PaginatedListProvider(IPaginatedDataQuery<T> paginatedDataQuery, int pageSize)
    {
        ArgumentNullException.ThrowIfNull(paginatedDataQuery);
        (this.paginatedDataQuery, this.pageSize) = (paginatedDataQuery, pageSize);
        var first = paginatedDataQuery.GetPaginationPage(null, pageSize, forceRefresh: false);
        BeginWith(first);
        Fetch(first, TakeFirst, Refresh);
        // What is known from an earlier visit is shown until the answer comes.
        if (IsLoading && first.Fetched.isKnown)
            Show(first, first.CreateListItems());
    }

    /// <summary>The first page has come.</summary>
    [ObservableValue] public bool hasData { get; private set => Set(ref field, value); }

    /// <summary>What was asked for last did not come.</summary>
    [ObservableValue] public bool isDataError { get; private set => Set(ref field, value); }

    /// <summary>With empty elements at the end while a page is on its way.</summary>
    [ObservableValue] public ObservableList<T?> items { get; } = [];

    /// <summary>The length of the whole list on the server; where that doesn't tell it, of what has come.</summary>
    [ObservableValue] public int totalCount { get; private set => Set(ref field, value); }

    public int pageSize { get; } = 10;

    public bool IsLoading { get; private set; }

    public bool HasMore => pagesInVain < MostPagesInVain && lastResult?.GetPageInfo()?.hasNextPage == true;

    public bool HasBefore => pagesInVain < MostPagesInVain && startPageResult?.GetPageInfo()?.hasPreviousPage == true;

    /// <summary>Told instead of a change of the elements; whoever takes it makes the change, and can keep the player's place meanwhile.</summary>
    public Action<Action>? Changes { get; set; }

    /// <summary>Asked when the list is fetched again: may what is new push others out at the end? Only where the player sees the new ones and nothing else.</summary>
    public Func<bool> IsReadFromTop { get; set; } = static () => false;

    /// <param name="amount">0 for the usual size of a page.</param>
    public void AskMore(int amount = 0)
    {
        if (!HasMore)
            return;
        amount = amount == 0 ? pageSize : amount;
        var page = paginatedDataQuery!.GetPaginationPage(lastResult!.GetPageInfo()!.endCursor, amount, forceRefresh: false);
        Fetch(page, Append, () => AskMore(amount));
        // A page that is known from an earlier visit is there at once.
        if (!IsLoading || !page.SupportsPlaceholders)
            return;
        var placeholders = page.CreatePlaceHolders(amount);
        placeholdersAdded = placeholders.Count;
        Change(() => items.AddRange(placeholders));
    }

    /// <summary>Asks for all that follows.</summary>
    /// <param name="whenAll">Called once there is nothing more.</param>
    public void AskRest(Action whenAll)
    {
        if (!HasMore)
        {
            whenAll();
            return;
        }

        var page = paginatedDataQuery!.GetPaginationPage(lastResult!.GetPageInfo()!.endCursor, MostAtOnce, forceRefresh: false);
        Fetch(page, next =>
        {
            Append(next);
            AskRest(whenAll);
        }, () => AskRest(whenAll));
    }

    /// <inheritdoc cref="AskMore"/>
    public void AskBefore(int amount = 0)
    {
        if (!HasBefore)
            return;
        var page = paginatedDataQuery!.GetPaginationPageBefore(startPageResult!.GetPageInfo()!.startCursor, amount == 0 ? pageSize : amount, forceRefresh: false);
        Fetch(page, before =>
        {
            BeginWith(before);
            var news = NewsOf(before, items);
            Change(() => items.InsertRange(0, news));
        }, () => AskBefore(amount));
    }

    /// <summary>Fetches again all that has been loaded. What is still there keeps its row.</summary>
    [UICallable]
    public void Refresh()
    {
        if (startPageResult is not { } first)
            return;
        first.Update();
        Fetch(first, TakeFirst, Refresh);
    }

    /// <summary>Asks once more for what did not come.</summary>
    [UICallable]
    public void TryAgain() => again?.Invoke();

    /// <summary>Nobody shows the list any more.</summary>
    public void StopLoading()
    {
        request = null;
        (startPageResult?.Fetched as ServerObject)?.StopObserving(FirstPageUpdated);
    }

    private void BeginWith(IPaginatedObject<T> page)
    {
        (startPageResult?.Fetched as ServerObject)?.StopObserving(FirstPageUpdated);
        startPageResult = page;
        page.ObserveWhole(FirstPageUpdated, instantlyCallWhenFilled: false, deepObserve: false);
    }

    // Somebody else may have asked for the same page.
    private void FirstPageUpdated(ServerObject page)
    {
        if (IsLoading || (lastResult is null && !isDataError))
            return;
        var first = startPageResult!.CreateListItems();
        // What follows a full page belongs to the next one; after a last page there is nothing.
        var isWhole = startPageResult.GetPageInfo()?.hasNextPage != true;
        if (!isDataError && items.Take(isWhole ? items.Count : first.Count).SequenceEqual(first))
            return;
        // After an outage it comes by itself.
        isDataError = false;
        TakeFirst(startPageResult);
    }

    private void TakeFirst(IPaginatedObject<T> first)
    {
        pagesInVain = 0;
        Collect(first, [], items.Count - placeholdersAdded, showNoMore: null);
    }

    // All that was loaded is asked for anew, and as much more as has come above it: so the player stays where he is in the list.
    private void Collect(IPaginatedObject<T> page, List<T?> collected, int length, Action? showNoMore)
    {
        collected.AddRange(NewsOf(page, collected));
        var above = CountNewAbove(collected, length);
        if (above is null && showNoMore is null && collected.Count >= length)
        {
            var asLongAsBefore = collected.ToList();
            showNoMore = () => Show(page, asLongAsBefore);
        }

        var wanted = length + (above ?? MostAtOnce);
        if (collected.Count < wanted && pagesInVain < MostPagesInVain && page.GetPageInfo() is { hasNextPage: true } info)
            Fetch(paginatedDataQuery!.GetPaginationPage(info.endCursor, Math.Min(wanted - collected.Count, MostAtOnce), forceRefresh: true), next => Collect(next, collected, length, showNoMore), Refresh);
        else if (above is null && showNoMore is not null)
            showNoMore();
        else
            Show(page, collected);
    }

    /// <summary>By how much the first row that was there before has moved down; none while it has not come. Rows of rankings are others each time.</summary>
    private int? CountNewAbove(List<T?> fresh, int length)
    {
        if (length is 0 or > LongestToGrow || IsReadFromTop())
            return 0;
        var known = items.ToHashSet();
        var first = fresh.FindIndex(element => element is not null && known.Contains(element));
        return first < 0 ? null : Math.Max(0, first - items.IndexOf(fresh[first]));
    }

    private void Show(IPaginatedObject<T> last, List<T?> elements)
    {
        (lastResult, hasData, totalCount) = (last, true, last.TotalCount ?? elements.Count);
        Change(() =>
        {
            placeholdersAdded = 0;
            items.Clear();
            items.AddRange(elements);
        });
    }

    private void Append(IPaginatedObject<T> page)
    {
        lastResult = page;
        var news = NewsOf(page, items.Take(items.Count - placeholdersAdded));
        totalCount = page.TotalCount ?? items.Count - placeholdersAdded + news.Count;
        Change(() =>
        {
            RemovePlaceholders();
            items.AddRange(news);
        });
    }

    // While pages come one by one, what is new at the top pushes others on to the next page.
    private List<T?> NewsOf(IPaginatedObject<T> page, IEnumerable<T?> known)
    {
        var seen = known.ToHashSet();
        var news = page.CreateListItems().FindAll(element => element is null || seen.Add(element));
        pagesInVain = news.Count > 0 ? 0 : pagesInVain + 1;
        return news;
    }

    private void Fail(Exception? failure)
    {
        Change(RemovePlaceholders);
        isDataError = true;
        // A page without rows says so itself, and of silence the connection tells.
        if (hasData && (failure is null || !LoginAttempts.IsSilence(failure)))
            Toasts.Error("genericError");
    }

    private void Fetch(IPaginatedObject<T> page, Action<IPaginatedObject<T>> take, Action tryAgain)
    {
        var fetched = page.Fetched;
        var infos = fetched.GraphQlObjectInfos;
        (IsLoading, isDataError, again) = (true, false, tryAgain);
        var answer = request = ServerRoots.Filled(fetched, query: 0, forceFetch: infos.OutstandingQueryTypes.Count + infos.ExpectedResponses.Count > 0);
        answer.WhenSettled(() =>
        {
            if (!ReferenceEquals(answer, request))
                return;
            IsLoading = false;
            if (answer.IsResolved)
                take(paginatedDataQuery!.GetPageForResult((ServerObject)fetched));
            else
                Fail(answer.Error);
        });
    }

    private void RemovePlaceholders()
    {
        items.RemoveRange(items.Count - placeholdersAdded, placeholdersAdded);
        placeholdersAdded = 0;
    }

    // One change for a page, however many rows it has.
    private void Change(Action change)
    {
        if (Changes is { } keeper)
            keeper(Once);
        else
            Once();

        void Once()
        {
            items.StopNotifying();
            change();
            items.ResumeNotifying();
        }
    }
}
