using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.UIComponents.Windows.Statistics;

/// <summary>A ranking of the world. It begins where somebody stands, brings his row into sight and can be read in both directions.</summary>
public abstract class RankingTabController<T> : DetailWindowTabControllerWithPagination<T>
{
    private const float RoomAroundRow = 200;

    private int awaitedId;

    /// <summary>Whose row is the player's own.</summary>
    [ObservableValue] public abstract int ownId { get; }

    /// <summary>Whom the player has searched for; 0 for nobody.</summary>
    [ObservableValue] public int soughtId { get; private set => Set(ref field, value); }

    protected override bool AllowBackwardLoading => true;

    protected abstract int IdOf(T row);

    protected void ShowOwn(IPaginatedDataQuery<T> query) => Show(query, ownId, searched: 0);

    protected void ShowSought(IPaginatedDataQuery<T> query, int id) => Show(query, id, searched: id);

    protected override void OnLateFrame()
    {
        if (awaitedId == 0 || scrollRect is not { } view || paginatedData is not { hasData: true, IsLoading: false })
            return;
        var row = view.Node.GetInChildren<Repeatable>().FirstOrDefault(row => row.repeatObject is T ranked && IdOf(ranked) == awaitedId);
        awaitedId = 0;
        if (row is not null)
            view.Reveal(row.Sibling<Box>(), RoomAroundRow);
    }

    private void Show(IPaginatedDataQuery<T> query, int id, int searched)
    {
        (awaitedId, soughtId) = (id, searched);
        scrollRect?.Position = 1;
        SetPaginatedDataWithQuery(query, StatisticsWindowMainController.PageSize);
    }
}
