/*
 * Fetches pages of troops for the village the player is in, with one query class for a kind of
 * list. A subclass picks the connection and its filter; PageOf then wraps the answer in a
 * TroopsPagination together with the TroopLines of the query. The village is read anew for every
 * request, so a query that outlives a change of village asks for the new one.
 */
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.TroopsPagination.TroopsPaginatedData;

/// <summary>Where the pages of one kind of troops come from. They always begin with the first one.</summary>
public abstract class TroopsPaginatedDataQuery : IPaginatedDataQuery<RallyPointTroopsOverviewDetailsItem>
{
    /// <summary>
    /// Lives as long as the query, so the pages it makes share it and a later page builds its lines
    /// with the same object as the first.
    /// </summary>
    private readonly TroopLines lines = new();

    protected static int CurrentVillageId => OwnPlayer.Get().currentVillageId;

    public abstract IPaginatedObject<RallyPointTroopsOverviewDetailsItem> GetPaginationPage(string? cursor, int amount, bool forceRefresh);

    public virtual IPaginatedObject<RallyPointTroopsOverviewDetailsItem> GetPaginationPageBefore(string? cursor, int amount, bool forceRefresh) =>
        throw new NotImplementedException($"{GetType().Name} has no pages before its first one.");

    /// <summary>
    /// For an object that is there already. One that is neither a MovingTroopConnection nor a
    /// StandingTroopConnection makes the constructor of the page throw an ArgumentException.
    /// </summary>
    public virtual IPaginatedObject<RallyPointTroopsOverviewDetailsItem> GetPageForResult(ServerObject obj) => PageOf(obj);

    protected TroopsPagination PageOf(ServerObject connection) => new(connection, lines);
}

/// <summary>Troops on their way, of some kinds or of all.</summary>
/// <param name="types">Numbers of <see cref="MovingTroopsType"/>; none for all.</param>
/// <param name="sorting">A number of <see cref="MovingTroopsSortOrder"/>; negative for the next arrival first.</param>
public class MovingTroopDataQuery(IEnumerable<int>? types, int sorting) : TroopsPaginatedDataQuery
{
    /// <summary>
    /// Null gives no filter at all, an empty list gives a filter without types. The numbers are
    /// copied here, so a later change to the caller's list has no effect.
    /// </summary>
    private readonly MovingTroopsFilter? currentFilter = types is null ? null : new() { types = [.. types.Select(static type => (MovingTroopsType)type)] };
    /// <summary>
    /// Numbers below zero become 0, so -1 asks for the order numbered 0, while 2 stays 2.
    /// </summary>
    private readonly MovingTroopsSortOrder currentSorting = (MovingTroopsSortOrder)Math.Max(0, sorting);

    public override IPaginatedObject<RallyPointTroopsOverviewDetailsItem> GetPaginationPage(string? cursor, int amount, bool forceRefresh) =>
        PageOf(MovingTroopConnection.GetFromOwnVillageTroopsMoving(forceRefresh, CurrentVillageId, cursor, amount, currentFilter, currentSorting));
}

public class IncomingTroopsPaginatedDataQuery(MovingTroopsType filterType, int sorting) : MovingTroopDataQuery([(int)filterType], sorting);

public class OutgoingAttacksPaginatedDataQuery(int sorting) : MovingTroopDataQuery([(int)MovingTroopsType.OUTGOING_ATTACK], sorting);

/// <summary>
/// Two kinds make up this list, as forwarded troops are shown among the outgoing reinforcements.
/// </summary>
public class OutgoingReinforcementsPaginatedDataQuery(int sorting)
    : MovingTroopDataQuery([(int)MovingTroopsType.OUTGOING_REINFORCEMENT, (int)MovingTroopsType.FORWARDED], sorting);

public class StandingAtTownTroopsPaginatedDataQuery(IEnumerable<StandingAtTownTroopsType> filterTypes) : TroopsPaginatedDataQuery
{
    private readonly StandingAtTownTroopsFilter standingAtTownTroopsFilter = new() { types = [.. filterTypes] };

    public override IPaginatedObject<RallyPointTroopsOverviewDetailsItem> GetPaginationPage(string? cursor, int amount, bool forceRefresh) =>
        PageOf(StandingTroopConnection.GetFromOwnVillageTroopsStandingAtTown(forceRefresh, CurrentVillageId, cursor, amount, standingAtTownTroopsFilter));
}

public class TroopsInOtherVillagesOrOasesPaginatedDataQuery : TroopsPaginatedDataQuery
{
    public override IPaginatedObject<RallyPointTroopsOverviewDetailsItem> GetPaginationPage(string? cursor, int amount, bool forceRefresh) =>
        PageOf(StandingTroopConnection.GetFromOwnVillageTroopsStandingOutOfTown(forceRefresh, CurrentVillageId, cursor, amount));
}
