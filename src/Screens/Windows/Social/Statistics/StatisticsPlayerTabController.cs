/*
 * Supplies the player side of the shared ranking flow. Sub-tabs and searches are handed to the
 * base class as an index counted from 0, and it calls back for ranks, queries and the weekly best.
 * The player is fetched anew on each visit and kept, so that switching between rankings needs no
 * further request for his ranks.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Popups.Search;
using DODezade.Utilities;
using static DODezade.UIComponents.Windows.Statistics.RankedPlayerPaginationQuery;

namespace DODezade.UIComponents.Windows.Statistics;

/// <summary>The players of the world by people, attack and defence, and the best of the week.</summary>
public sealed class StatisticsPlayerTabController : RankingsTabController<RankedPlayer>
{
    private Player? ownPlayerObject;

    /// <summary>
    /// The enum is one ahead of the index: index 0 is the ranking with value 1, and SetSubTab takes
    /// the 1 off again.
    /// </summary>
    public Ranking currentSubTab => (Ranking)(chosenRanking + 1);

    [ObservableValue] public PlayerStatistics? top10 { get; private set => Set(ref field, value); }

    [ObservableValue] public Player? searchForPlayer { get; private set => Set(ref field, value); }

    [ObservableValue] public override int ownId => OwnPlayer.Get().id;

    protected override string? OwnName => OwnPlayer.Get().name.DecodeBrowserLine();

    [UICallable]
    public void SetSubTab(Ranking subTab)
    {
        // The choice shows the player's own place again, so the person searched for before is
        // forgotten.
        searchForPlayer = null;
        Choose((int)subTab - 1);
    }

    [UICallable]
    public void OpenPlayerSearch() => Opener
        .ShowPopup<PlayerSearchPopupController>(DetailWindows.PlayerSearchPopup, popup => popup.Setup(player =>
        {
            searchForPlayer = player;
            Seek(player.id, player.name.DecodeBrowserLine());
        }));

    protected override int IdOf(RankedPlayer row) => row.player?.id ?? 0;

    /// <summary>
    /// Each ranking has a rank of its own. An attacker rank of 40 makes the list begin at 35; null,
    /// while the ranks are unknown, makes the base search by name. The best of the week never gets
    /// here, as the base handles it first.
    /// </summary>
    protected override int? OwnRank(int ranking) => (Ranking)(ranking + 1) switch
    {
        Ranking.Attackers => ownPlayerObject?.ranks?.attackerRank,
        Ranking.Defenders => ownPlayerObject?.ranks?.defenderRank,
        _ => ownPlayerObject?.ranks?.populationRank,
    };

    /// <summary>
    /// If the request fails, the player from an earlier visit stays and his ranks are used.
    /// </summary>
    protected override Promise FetchOwnRanks() => Player.PromiseGet(ownId, forceFetch: true).Then(player => { ownPlayerObject = player; });

    protected override IPaginatedDataQuery<RankedPlayer> QueryOf(int ranking, int? startRank, string? name) =>
        new RankedPlayerPaginationQuery((Ranking)(ranking + 1), startRank, name);

    protected override void FetchBestOfWeek() => top10 = PlayerStatistics.GetFromStatisticsPlayersRank(forceRefresh: true);
}
