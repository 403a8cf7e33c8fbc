/*
 * Lets a list treat moving and standing troops alike. The constructor sorts the object it gets
 * into one of two fields, and the other members forward to whichever is set. CreateListItems turns
 * the edges into lines with the TroopLines handed in, and CreatePlaceHolders fills the list as
 * long as there are no edges yet.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.Utilities;
using RADadedudev.GraphQL;

namespace DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.TroopsPagination;

/// <summary>A page of movements, or of troops that stand somewhere, as lines of the overview.</summary>
public class TroopsPagination : IPaginatedObject<RallyPointTroopsOverviewDetailsItem>
{
    /// <summary>
    /// When this is null, standingTroopConnection is not: the constructor sees to it, and the uses
    /// of standingTroopConnection with an exclamation mark rely on it.
    /// </summary>
    private readonly MovingTroopConnection? movingTroopConnection;
    private readonly StandingTroopConnection? standingTroopConnection;
    /// <summary>
    /// Handed in by the query so that its pages share it; a page made without one gets its own.
    /// </summary>
    private readonly TroopLines lines;

    /// <param name="lines">Those of the list that the page belongs to.</param>
    public TroopsPagination(MovingTroopConnection movingTroopConnection, TroopLines? lines = null)
        : this((ServerObject)movingTroopConnection ?? throw new ArgumentNullException(nameof(movingTroopConnection)), lines)
    {
    }

    /// <inheritdoc cref="TroopsPagination(MovingTroopConnection, TroopLines)"/>
    public TroopsPagination(StandingTroopConnection standingTroopConnection, TroopLines? lines = null)
        : this((ServerObject)standingTroopConnection ?? throw new ArgumentNullException(nameof(standingTroopConnection)), lines)
    {
    }

    /// <inheritdoc cref="TroopsPagination(MovingTroopConnection, TroopLines)"/>
    public TroopsPagination(ServerObject serverObject, TroopLines? lines = null)
    {
        (movingTroopConnection, standingTroopConnection) = (serverObject as MovingTroopConnection, serverObject as StandingTroopConnection);
        // A null object ends here too, since both casts give null for it.
        if (movingTroopConnection is null && standingTroopConnection is null)
            throw new ArgumentException("A page of troops is wanted.", nameof(serverObject));
        this.lines = lines ?? new();
    }

    public int? TotalCount => movingTroopConnection?.totalCount ?? standingTroopConnection?.totalCount;

    public bool SupportsPlaceholders => true;

    /// <summary>
    /// The object that the page is read from, for those who need to know whether it is filled.
    /// </summary>
    public IFillable Fetched => movingTroopConnection is { } moving ? moving : standingTroopConnection!;

    public void ObserveWhole(Action<ServerObject> observer, bool instantlyCallWhenFilled = true, bool deepObserve = true)
    {
        ArgumentNullException.ThrowIfNull(observer);
        movingTroopConnection?.ObserveWhole(observer, instantlyCallWhenFilled: true, deepObserve: true);
        standingTroopConnection?.ObserveWhole(observer, instantlyCallWhenFilled: true, deepObserve: true);
    }

    public void ObserveOnce(Action<ServerObject> observer, bool onlyReactOnServerData = false)
    {
        ArgumentNullException.ThrowIfNull(observer);
        // The callback of the connection brings no argument, so the connection itself is passed on
        // to the observer.
        movingTroopConnection?.ObserveOnce((int)MovingTroopConnection.Query.All, () => observer(movingTroopConnection), onlyReactOnServerData);
        standingTroopConnection?.ObserveOnce((int)StandingTroopConnection.Query.All, () => observer(standingTroopConnection), onlyReactOnServerData);
    }

    public PageInfo? GetPageInfo() => movingTroopConnection is { } moving ? moving.pageInfo : standingTroopConnection!.pageInfo;

    public void Update()
    {
        movingTroopConnection?.Update((int)MovingTroopConnection.Query.All);
        standingTroopConnection?.Update((int)StandingTroopConnection.Query.All);
    }

    /// <summary>
    /// Gives one line for an edge, in the order of the edges, and an empty list while there are
    /// none. An edge or node that is null still becomes an empty line, so the number of lines
    /// equals the number of edges.
    /// </summary>
    public List<RallyPointTroopsOverviewDetailsItem?> CreateListItems() => movingTroopConnection is { } moving
        ? [.. (moving.edges ?? []).Select(edge => Make(edge?.node, lines.Of))]
        : [.. (standingTroopConnection!.edges ?? []).Select(edge => Make(edge?.node, lines.Of))];

    /// <summary>
    /// What counts is whether edges is null, not whether it is empty. With a count of 5 there are
    /// five empty lines before the answer, and none after it, even if the answer holds no troops.
    /// </summary>
    public List<RallyPointTroopsOverviewDetailsItem?> CreatePlaceHolders(int count) =>
        (movingTroopConnection is { } moving ? moving.edges is null : standingTroopConnection!.edges is null)
            ? [.. Enumerable.Range(0, count).Select(static _ => new RallyPointTroopsOverviewDetailsItem())]
            : [];

    // One record that lacks something must not cost the player the whole list.
    private static RallyPointTroopsOverviewDetailsItem Make<T>(T? troop, Func<T, RallyPointTroopsOverviewDetailsItem> make) where T : class
    {
        // Catches just the two kinds that incomplete data brings, with the subclasses of
        // ArgumentException among them. Other exceptions go on to the caller.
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
