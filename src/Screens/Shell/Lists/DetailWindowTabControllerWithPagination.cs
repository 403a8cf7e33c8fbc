using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.UIComponents.Windows;

/// <summary>A page with a long list: it grows when the player comes near its end, and where it may, at its beginning too.</summary>
public abstract class DetailWindowTabControllerWithPagination<T> : DetailWindowTabController
{
    private const int FramesToLock = 5;
    private const float NearTheEnd = 0.05f;

    private int autoFetchLockFrame = -FramesToLock;
    private (Box Row, float Top)? oldFirstElement;

    /// <summary>Where the list is; without one, the first scroll view of the page.</summary>
    [Stored] public ScrollView? scrollRect { get; set; }

    [Stored] public int pageSize { get; set; } = 10;

    [ObservableValue] public PaginatedListProvider<T>? paginatedData { get; private set => Set(ref field, value); }

    /// <summary>The list may begin in the middle.</summary>
    protected virtual bool AllowBackwardLoading => false;

    public void SetPaginatedDataWithQuery(IPaginatedDataQuery<T> newQuery) => SetPaginatedDataWithQuery(newQuery, pageSize);

    public void SetPaginatedDataWithQuery(IPaginatedDataQuery<T> newQuery, int newPageSize)
    {
        paginatedData?.StopObserving(nameof(paginatedData.items), ItemsChanged);
        paginatedData?.StopLoading();
        paginatedData = new(newQuery, newPageSize);
        paginatedData.ObservePropertyByName(nameof(paginatedData.items), ItemsChanged);
        ItemsChanged();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        scrollRect ??= Node.GetInChildren<ScrollView>(includeInactive: true).FirstOrDefault();
        scrollRect?.PositionChanged += ScrollChanged;
    }

    protected override void OnFrame()
    {
        if (oldFirstElement is not var (row, top) || EngineObject.IsMissing(row) || scrollRect is null)
            return;
        // What came above must not push away what the player looks at.
        scrollRect.Scrolled += top - row.WorldRect.Top;
        if (!IsLocked && paginatedData is { IsLoading: false })
            oldFirstElement = null;
    }

    protected override void OnDestroyed()
    {
        paginatedData?.StopLoading();
        base.OnDestroyed();
    }

    private bool IsLocked => Clock.FrameCount - FramesToLock < autoFetchLockFrame;

    /// <summary>Rows need some frames to find their places; then it shows whether they fill the page.</summary>
    private void ItemsChanged()
    {
        autoFetchLockFrame = Clock.FrameCount;
        RepeatedCallHelper.CallDelayed(CheckAgain, FramesToLock + 1, Node);
    }

    private void CheckAgain()
    {
        // After a failure the player decides, by scrolling on, when it is tried again.
        if (IsRunning && scrollRect is { } view && paginatedData is { isDataError: false })
            ScrollChanged(view.Position);
    }

    private void ScrollChanged(float position)
    {
        if (IsLocked || paginatedData is not { IsLoading: false } list || scrollRect is not { } view)
            return;
        var isShort = view.Content is not { } content || content.Height <= view.Sibling<Box>().Height;
        if ((isShort || position < NearTheEnd) && list.HasMore)
            list.AskMore();
        else if (AllowBackwardLoading && (isShort || position >= 1) && list.HasBefore)
            AskBefore(list, view);
    }

    private void AskBefore(PaginatedListProvider<T> list, ScrollView view)
    {
        if (view.Node.GetInChildren<Repeatable>().FirstOrDefault()?.Node.Get<Box>() is { } first)
            oldFirstElement = (first, first.WorldRect.Top);
        list.AskBefore();
    }
}
