using DODezade.Scripts.DataManagementHelpers;
using DODezade.Utilities;

namespace DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.TroopsPagination;

/// <summary>A page of movements, or of troops that stand somewhere, as lines of the overview.</summary>
public class TroopsPagination : IPaginatedObject<RallyPointTroopsOverviewDetailsItem>
{
    private readonly MovingTroopConnection? movingTroopConnection;
    private readonly StandingTroopConnection? standingTroopConnection;

    public TroopsPagination(MovingTroopConnection movingTroopConnection)
    {
        ArgumentNullException.ThrowIfNull(movingTroopConnection);
        this.movingTroopConnection = movingTroopConnection;
    }

    public TroopsPagination(StandingTroopConnection standingTroopConnection)
    {
        ArgumentNullException.ThrowIfNull(standingTroopConnection);
        this.standingTroopConnection = standingTroopConnection;
    }

    public TroopsPagination(ServerObject serverObject)
    {
        (movingTroopConnection, standingTroopConnection) = (serverObject as MovingTroopConnection, serverObject as StandingTroopConnection);
        if (movingTroopConnection is null && standingTroopConnection is null)
            throw new ArgumentException("A page of troops is wanted.", nameof(serverObject));
    }

    public int? TotalCount => movingTroopConnection?.totalCount ?? standingTroopConnection?.totalCount;

    public bool SupportsPlaceholders => true;

    public void ObserveWhole(Action<ServerObject> callback, bool instantlyCallWhenFilled = true, bool deepObserve = true)
    {
        ArgumentNullException.ThrowIfNull(callback);
        movingTroopConnection?.ObserveWhole(callback, instantlyCallWhenFilled: true, deepObserve: true);
        standingTroopConnection?.ObserveWhole(callback, instantlyCallWhenFilled: true, deepObserve: true);
    }

    public void ObserveOnce(Action<ServerObject> observer, bool onlyReactOnServerData = false)
    {
        ArgumentNullException.ThrowIfNull(observer);
        movingTroopConnection?.ObserveOnce((int)MovingTroopConnection.Query.All, () => observer(movingTroopConnection), onlyReactOnServerData);
        standingTroopConnection?.ObserveOnce((int)StandingTroopConnection.Query.All, () => observer(standingTroopConnection), onlyReactOnServerData);
    }

    public PageInfo? GetPageInfo() => movingTroopConnection is { } moving ? moving.pageInfo : standingTroopConnection!.pageInfo;

    public void Update()
    {
        movingTroopConnection?.Update((int)MovingTroopConnection.Query.All);
        standingTroopConnection?.Update((int)StandingTroopConnection.Query.All);
    }

    public List<RallyPointTroopsOverviewDetailsItem?> CreateListItems() => movingTroopConnection is { } moving
        ? [.. (moving.edges ?? []).Select(static edge => Make(edge?.node, static troop => new(troop)))]
        : [.. (standingTroopConnection!.edges ?? []).Select(static edge => Make(edge?.node, static troop => new(troop)))];

    public List<RallyPointTroopsOverviewDetailsItem?> CreatePlaceHolders(int count) =>
        (movingTroopConnection is { } moving ? moving.edges is null : standingTroopConnection!.edges is null)
            ? [.. Enumerable.Range(0, count).Select(static _ => new RallyPointTroopsOverviewDetailsItem())]
            : [];

    // One record that lacks something must not cost the player the whole list.
    private static RallyPointTroopsOverviewDetailsItem Make<T>(T? troop, Func<T, RallyPointTroopsOverviewDetailsItem> make) where T : class
    {
        try
        {
            return troop is null ? new() : make(troop);
        }
        catch (Exception exception) when (exception is ArgumentException or NullReferenceException)
        {
            LogsHelper.LogWarning($"Troops can't be shown: {exception.Message}", nameof(TroopsPagination));
            return new();
        }
    }
}
