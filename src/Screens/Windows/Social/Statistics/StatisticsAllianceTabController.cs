using DODezade.UIComponents.Popups.Search;
using static DODezade.UIComponents.Windows.Statistics.RankedAlliancePaginationQuery;

namespace DODezade.UIComponents.Windows.Statistics;

/// <summary>The alliances of the world by people, attack and defence, and the best of the week.</summary>
public sealed class StatisticsAllianceTabController : DetailWindowTabControllerWithPagination<RankedAlliance>
{
    private Alliance? ownAllianceObject;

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

    [ObservableValue] public AllianceStatistics? top10 { get; private set => Set(ref field, value); }

    [ObservableValue] public Alliance? searchForAlliance { get; private set => Set(ref field, value); }

    [ObservableValue] public int ownId => OwnPlayer.Get().alliance?.id ?? 0;

    protected override bool AllowBackwardLoading => true;

    [UICallable]
    public void SetSubTab(Ranking subTab)
    {
        (searchForAlliance, currentSubTab) = (null, subTab);
        if (subTab == Ranking.Top10)
        {
            top10 = AllianceStatistics.GetFromStatisticsAlliancesRank();
            return;
        }

        scrollRect?.Position = 1;
        var start = StatisticsWindowMainController.StartRank(ownAllianceObject?.rank ?? 1);
        SetPaginatedDataWithQuery(new RankedAlliancePaginationQuery(subTab, start, null), StatisticsWindowMainController.PageSize);
    }

    [UICallable]
    public void OpenAllianceSearch() => Opener.ShowPopup<AllianceSearchPopupController>(DetailWindows.AllianceSearchPopup, popup => popup.Setup(Show));

    protected override void OnCreated()
    {
        base.OnCreated();
        if (ownId == 0)
        {
            SetSubTab(Ranking.Overview);
            return;
        }

        Alliance.PromiseGet(ownId, forceFetch: false).Then(alliance =>
        {
            ownAllianceObject = alliance;
            SetSubTab(Ranking.Overview);
        }).Done();
    }

    private void Show(Alliance alliance)
    {
        if (currentSubTab == Ranking.Top10)
            currentSubTab = Ranking.Overview;
        searchForAlliance = alliance;
        SetPaginatedDataWithQuery(new RankedAlliancePaginationQuery(currentSubTab, null, alliance.nameDecoded), StatisticsWindowMainController.PageSize);
    }
}
