/*
 * Pages through the rankings of players, alliances, heroes and villages. RankedQuery turns a
 * request for the next or the previous page into one call of the delegate that a subclass gives
 * through Read. The starting rank or name goes along with the first call only, and later calls
 * find their place by the cursor. A query therefore remembers whether it has begun, and a jump to
 * another place needs a new one.
 */
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.UIComponents.Windows.Statistics;

/// <summary>Reads one page of a ranking: after a cursor or before one, or around a place or a name.</summary>
public delegate IPaginatedObject<T> RankingPage<T>(bool forceRefresh, int? first, string? after, int? last, string? before, int? rank, string? name);

/// <summary>A ranking that begins somewhere in its middle; from there on it is read by cursor. Places change all day, so each page is asked for anew.</summary>
public abstract class RankedQuery<T>(int? startFromRank, string? askForName) : IPaginatedDataQuery<T>
{
    protected abstract RankingPage<T> Read { get; }

    /// <summary>
    /// Forwards, the amount and the cursor travel as first and after. The forceRefresh given here
    /// has no effect, as Get forces each read.
    /// </summary>
    public IPaginatedObject<T> GetPaginationPage(string? cursor, int amount, bool forceRefresh) => Get(amount, cursor, null, null);

    /// <summary>
    /// Backwards, the same two values travel as last and before, and the forward pair stays null.
    /// </summary>
    public IPaginatedObject<T> GetPaginationPageBefore(string? cursor, int amount, bool forceRefresh) => Get(null, null, amount, cursor);

    /// <summary>
    /// The object must be a page of the same T, or the cast throws.
    /// </summary>
    public IPaginatedObject<T> GetPageForResult(ServerObject obj) => (IPaginatedObject<T>)obj;

    private IPaginatedObject<T> Get(int? first, string? after, int? last, string? before)
    {
        // With a start at rank 250, the first call sends 250 whichever direction it reads in, and
        // the next one sends null together with its cursor. The two values are cleared only after
        // Read has returned, so they survive if it throws.
        var page = Read(forceRefresh: true, first, after, last, before, startFromRank, askForName);
        (startFromRank, askForName) = (null, null);
        return page;
    }
}

public sealed class RankedPlayerPaginationQuery(RankedPlayerPaginationQuery.Ranking rankingToUse, int? startFromRank, string? askForName)
    : RankedQuery<RankedPlayer>(startFromRank, askForName)
{
    public enum Ranking
    {
        Overview = 1,
        Attackers = 2,
        Defenders = 3,
        Top10 = 4,
    }

    /// <summary>
    /// Overview and Top10 both end in the default branch and read the same ranking; a new member
    /// would do so too until it has a branch of its own. The lambdas are static and capture
    /// nothing, so the ranking is settled by the switch.
    /// </summary>
    protected override RankingPage<RankedPlayer> Read => rankingToUse switch
    {
        Ranking.Attackers => static (force, first, after, last, before, rank, name) =>
            RankedPlayerPagination.GetFromStatisticsPlayersRankAttackers(force, first, after, last, before, rank, name),
        Ranking.Defenders => static (force, first, after, last, before, rank, name) =>
            RankedPlayerPagination.GetFromStatisticsPlayersRankDefenders(force, first, after, last, before, rank, name),
        _ => static (force, first, after, last, before, rank, name) =>
            RankedPlayerPagination.GetFromStatisticsPlayersRankOverview(force, first, after, last, before, rank, name),
    };
}

public sealed class RankedAlliancePaginationQuery(RankedAlliancePaginationQuery.Ranking rankingToUse, int? startFromRank, string? askForName)
    : RankedQuery<RankedAlliance>(startFromRank, askForName)
{
    /// <summary>
    /// A type apart from the players' Ranking, although names and numbers match, so one can't be
    /// passed for the other without a cast.
    /// </summary>
    public enum Ranking
    {
        Overview = 1,
        Attackers = 2,
        Defenders = 3,
        Top10 = 4,
    }

    /// <summary>
    /// Chosen as for players: Top10 shares the overview.
    /// </summary>
    protected override RankingPage<RankedAlliance> Read => rankingToUse switch
    {
        Ranking.Attackers => static (force, first, after, last, before, rank, name) =>
            RankedAlliancePagination.GetFromStatisticsAlliancesRankAttackers(force, first, after, last, before, rank, name),
        Ranking.Defenders => static (force, first, after, last, before, rank, name) =>
            RankedAlliancePagination.GetFromStatisticsAlliancesRankDefenders(force, first, after, last, before, rank, name),
        _ => static (force, first, after, last, before, rank, name) =>
            RankedAlliancePagination.GetFromStatisticsAlliancesRankOverview(force, first, after, last, before, rank, name),
    };
}

/// <summary>
/// Heroes are read from one ranking, so there is nothing to choose besides the start.
/// </summary>
public sealed class RankedHeroPaginationQuery(int? startFromRank, string? askForName) : RankedQuery<RankedHero>(startFromRank, askForName)
{
    protected override RankingPage<RankedHero> Read => static (force, first, after, last, before, rank, name) =>
        RankedHeroPagination.GetFromStatisticsHeroesRankOverview(force, first, after, last, before, rank, name);
}

/// <summary>
/// Villages likewise have just the overview, and the cursor and start rules come from RankedQuery.
/// </summary>
public sealed class RankedVillagePaginationQuery(int? startFromRank, string? askForName) : RankedQuery<RankedVillage>(startFromRank, askForName)
{
    protected override RankingPage<RankedVillage> Read => static (force, first, after, last, before, rank, name) =>
        RankedVillagePagination.GetFromStatisticsVillagesRankOverview(force, first, after, last, before, rank, name);
}
