using DODezade.UIComponents.Popups.Search;
using static DODezade.UIComponents.Windows.Statistics.RankedPlayerPaginationQuery;

namespace DODezade.UIComponents.Windows.Statistics;

/// <summary>The players of the world by people, attack and defence, and the best of the week.</summary>
public sealed class StatisticsPlayerTabController : DetailWindowTabControllerWithPagination<RankedPlayer>
{
    private Player? ownPlayerObject;

    [ObservableValue]
    public Ranking currentSubTab
    {
        get;
        private set
        {
            if (Set(ref field, value))
                NotifyObservers(nameof(chosenRanking));
        }
    } = Ranking.Overview;

    /// <summary>The same for a row of choices, which counts from 0.</summary>
    [ObservableValue]
    public int chosenRanking
    {
        get => (int)currentSubTab - 1;
        set
        {
            if (value != chosenRanking)
                SetSubTab((Ranking)(value + 1));
        }
    }

    [ObservableValue] public PlayerStatistics? top10 { get; private set => Set(ref field, value); }

    [ObservableValue] public Player? searchForPlayer { get; private set => Set(ref field, value); }

    [ObservableValue] public int ownId => OwnPlayer.Get().id;

    protected override bool AllowBackwardLoading => true;

    [UICallable]
    public void SetSubTab(Ranking subTab)
    {
        (searchForPlayer, currentSubTab) = (null, subTab);
        if (subTab == Ranking.Top10)
        {
            top10 = PlayerStatistics.GetFromStatisticsPlayersRank();
            return;
        }

        var ranks = ownPlayerObject?.ranks;
        var own = subTab switch
        {
            Ranking.Attackers => ranks?.attackerRank,
            Ranking.Defenders => ranks?.defenderRank,
            _ => ranks?.populationRank,
        };
        scrollRect?.Position = 1;
        SetPaginatedDataWithQuery(new RankedPlayerPaginationQuery(subTab, StatisticsWindowMainController.StartRank(own ?? 1), null), StatisticsWindowMainController.PageSize);
    }

    [UICallable]
    public void OpenPlayerSearch() => Opener.ShowPopup<PlayerSearchPopupController>(DetailWindows.PlayerSearchPopup, popup => popup.Setup(Show));

    protected override void OnCreated()
    {
        base.OnCreated();
        Player.PromiseGet(OwnPlayer.Get().id, forceFetch: false).Then(player =>
        {
            ownPlayerObject = player;
            SetSubTab(Ranking.Overview);
        }).Done();
    }

    private void Show(Player player)
    {
        // The best ten have no page on which he could be.
        if (currentSubTab == Ranking.Top10)
            currentSubTab = Ranking.Overview;
        searchForPlayer = player;
        SetPaginatedDataWithQuery(new RankedPlayerPaginationQuery(currentSubTab, null, player.nameDecoded), StatisticsWindowMainController.PageSize);
    }
}
