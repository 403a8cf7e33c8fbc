using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.UIComponents.Windows;

/// <summary>A page with a long list: it grows when the player comes near its end, and where it may, at its beginning too.</summary>
public abstract class DetailWindowTabControllerWithPagination<T> : DetailWindowTabController
{
    private const int FramesToLock = 5;
    private const float NearTheEnd = 0.05f;
    private const double SecondsUntilOld = 120;

    private int autoFetchLockFrame = -FramesToLock;
    private bool isAskingBefore;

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
        isAskingBefore = false;
        paginatedData = new(newQuery, newPageSize) { Changes = KeepPlace, IsReadFromTop = () => IsRunning && scrollRect is { Scrolled: <= 0 } };
        paginatedData.ObservePropertyByName(nameof(paginatedData.items), ItemsChanged);
        ItemsChanged();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        scrollRect ??= Node.GetInChildren<ScrollView>(includeInactive: true).FirstOrDefault();
        scrollRect?.PositionChanged += ScrollChanged;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        RepeatedCallHelper.RepeatedCallingUnique(RefreshOldList, SecondsUntilOld, Node);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        RepeatedCallHelper.StopRepeatedCalling(RefreshOldList);
    }

    protected override void OnDestroyed()
    {
        paginatedData?.StopLoading();
        base.OnDestroyed();
    }

    /// <summary>The world goes on while somebody reads.</summary>
    private void RefreshOldList()
    {
        if (paginatedData is { hasData: true, IsLoading: false } list && Device.IsWatched)
            list.Refresh();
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
        if (!IsRunning || IsLocked || paginatedData is not { IsLoading: false } list || scrollRect is not { } view)
            return;
        var isShort = view.Content is not { } content || content.Height <= view.Sibling<Box>().Height;
        if ((isShort || position < NearTheEnd) && list.HasMore)
        {
            list.AskMore();
        }
        else if (AllowBackwardLoading && (isShort || position >= 1) && list.HasBefore)
        {
            isAskingBefore = true;
            list.AskBefore();
        }
    }

    // What comes or goes above must not push away what the player looks at. At the very top he sees what is new.
    private void KeepPlace(Action change)
    {
        if (!IsRunning || scrollRect is not { } view || !(isAskingBefore || view.Scrolled > 0))
        {
            change();
            return;
        }

        isAskingBefore = false;
        var top = view.Sibling<Box>().WorldRect.Top;
        var seen = view.Node.GetInChildren<Repeatable>().Select(static row => row.Sibling<Box>()).Where(row => row.WorldRect.Y < top);
        // The first row may lose the heading above it, so one that is cut off comes last.
        view.KeepInPlace([.. seen.OrderBy(row => row.WorldRect.Top > top)], change);
    }
}
