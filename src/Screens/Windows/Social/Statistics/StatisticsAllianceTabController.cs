/*
 * Supplies the alliance side of the shared ranking flow. A sub-tab or a search result becomes an
 * index counted from 0, and the base class then asks back here for the own rank, the query or the
 * best of the week. On each visit the player's alliance is fetched first, because its rank decides
 * where the list begins.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Popups.Search;
using DODezade.Utilities;
using static DODezade.UIComponents.Windows.Statistics.RankedAlliancePaginationQuery;

namespace DODezade.UIComponents.Windows.Statistics;

/// <summary>The alliances of the world by people, attack and defence, and the best of the week.</summary>
public sealed class StatisticsAllianceTabController : RankingsTabController<RankedAlliance>
{
    private Alliance? ownAllianceObject;

    public Ranking currentSubTab => (Ranking)(chosenRanking + 1);

    [ObservableValue] public AllianceStatistics? top10 { get; private set => Set(ref field, value); }

    [ObservableValue] public Alliance? searchForAlliance { get; private set => Set(ref field, value); }

    [ObservableValue] public override int ownId => OwnPlayer.Get().alliance?.id ?? 0;

    protected override string? OwnName => OwnPlayer.Get().alliance?.name.DecodeBrowserLine();

    [UICallable]
    public void SetSubTab(Ranking subTab)
    {
        // Choosing a ranking leads back to the player's own alliance, so the name of an earlier
        // search must go.
        searchForAlliance = null;
        Choose((int)subTab - 1);
    }

    [UICallable]
    public void OpenAllianceSearch() => Opener
        .ShowPopup<AllianceSearchPopupController>(DetailWindows.AllianceSearchPopup, popup => popup.Setup(alliance =>
        {
            searchForAlliance = alliance;
            Seek(alliance.id, alliance.name.DecodeBrowserLine());
        }));

    /// <summary>
    /// A row without an alliance gives 0, which matches nobody, since the base doesn't look for a
    /// row while the awaited id is 0.
    /// </summary>
    protected override int IdOf(RankedAlliance row) => row.alliance?.id ?? 0;

    /// <summary>
    /// Without an alliance the list begins at the top, as rank 1 gives start rank 1. Null, while
    /// the alliance hasn't come, makes the base look for the name instead.
    /// </summary>
    protected override int? OwnRank(int ranking) => ownId == 0 ? 1 : ownAllianceObject?.rank;

    /// <summary>
    /// Without an alliance there is nothing to ask for, and the resolved promise lets the base go
    /// straight on to its query.
    /// </summary>
    protected override Promise FetchOwnRanks() =>
        ownId == 0 ? Promise.Resolved() : Alliance.PromiseGet(ownId, forceFetch: true).Then(alliance => { ownAllianceObject = alliance; });

    protected override IPaginatedDataQuery<RankedAlliance> QueryOf(int ranking, int? startRank, string? name) =>
        new RankedAlliancePaginationQuery((Ranking)(ranking + 1), startRank, name);

    protected override void FetchBestOfWeek() => top10 = AllianceStatistics.GetFromStatisticsAlliancesRank(forceRefresh: true);
}
