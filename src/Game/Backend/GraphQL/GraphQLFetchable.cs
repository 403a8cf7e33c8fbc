/*
 * Gives a server object its own way to the server and back. Update notes the wanted variant and
 * hands the object to CacheService; the answer arrives in FillWithDTO, is read into a record by
 * JsonThreadService, and is copied by Take, which then reports success and resolves the one-time
 * observers. GraphQlObjectInfos carries the state between these steps: variants still to be sent,
 * responses expected, and the time of each variant's last update. A response must be expected
 * under its alias before FillWithDTO is called.
 */
using DODezade.Services;
using RADadedudev.GraphQL.BackendCommunication;
using Velmora.Contract;
using Velmora.Game.Backend.GraphQL;

namespace RADadedudev.GraphQL;

/// <summary>The base of generated classes whose objects can be asked for by themselves.</summary>
public abstract class GraphQLFetchable : GraphQLServerObject, IFetchableServerObject, IFillable
{
    private OneTimeObservers? observers;

    public int NestedDepth { get; set; }

    public ServerObjectInfos ObjectInfos => objectInfos;

    public GraphQLObjectInfos GraphQlObjectInfos => field ??= new();

    /// <inheritdoc/>
    [ObservableValue] public bool isKnown => GraphQlObjectInfos.IsKnown(0);

    /// <summary>
    /// Made at the first use through this property. StopObserveOnce and ResolveOneTimeObservers
    /// read the field instead, so that an object nobody observes doesn't get one.
    /// </summary>
    private OneTimeObservers Observers => observers ??= new(this, GraphQlObjectInfos);

    /// <summary>The root through which the object was last asked for, as a number.</summary>
    protected internal abstract int SourceNumber { get; set; }

    public abstract string[]? GetNamesInNestedResponse();

    /// <summary>The object that an entry of a list becomes: one that others know already, or a new one.</summary>
    public virtual GraphQLServerObject? GetNewObject(ServerRecord dtoObject) => NewObject(dtoObject.TypeName);

    public virtual string GetServerId() => objectInfos.serverId;

    public virtual void Update(int queryType)
    {
        // A variant asked for repeatedly before it is sent stands in the list once, while the
        // object is handed to the cache each time.
        if (!GraphQlObjectInfos.OutstandingQueryTypes.Contains(queryType))
            GraphQlObjectInfos.OutstandingQueryTypes.Add(queryType);
        CacheService.AddToServerRequest(GetServerId(), this);
    }

    public void UpdateIfOlderThan(int ensureNotOlderThan, int queryType)
    {
        // The age must exceed the limit. At time 1000 with a last update at 940, a limit of 60
        // asks for nothing, and 59 does.
        if (ensureNotOlderThan < GameHelper.GetTimestamp() - GraphQlObjectInfos.GetLastUpdateTime(queryType))
            Update(queryType);
    }

    public void ObserveOnce(int queryType, Action callback, bool onlyReactOnServerData = true) => Observers.Add(queryType, callback, onlyReactOnServerData);

    public void StopObserveOnce(int queryType, Action callback) => observers?.Remove(queryType, callback);

    public void ResolveOneTimeObservers(int queryType) => observers?.Resolve(queryType);

    public void CallCallback(Action callback) => Observers.Call(callback);

    /// <summary>Takes an answer: it is read on a worker and copied in a later frame.</summary>
    public override void FillWithDTO(object? dtObj, bool beSilent = false)
    {
        var response = (GraphQLResponse)dtObj!;
        // Throws when no response is expected under this alias. Found before the reading starts,
        // because both outcomes below need it.
        var expected = GraphQlObjectInfos.ExpectedResponses.First(item => item.RequestAlias == response.Alias);
        JsonThreadService.Add(
            () =>
            {
                // Only a new record is filled here. The object's own fields wait for the next
                // delegate, since observers are told when they change.
                var record = NewRecord();
                record.Read(response.Data);
                return record;
            },
            record => Take(record, expected, response, beSilent),
            failure => ServerRoots.Fail(this, expected, failure));
    }

    protected override bool Stamp(int queryType)
    {
        // Whether this is the first time must be read before the loop, which sets the times that
        // IsKnown goes by.
        var (now, isFirst) = (GameHelper.GetTimestamp(), !GraphQlObjectInfos.IsKnown(queryType));
        // An answer counts for the smaller variants it covers too, so UpdateIfOlderThan doesn't
        // ask for those again right away.
        foreach (var variant in Variants.CoveredBy(queryType))
            GraphQlObjectInfos.SetLastUpdateTime(variant, now);
        if (isFirst)
            NotifyObservers(nameof(isKnown));
        return isFirst;
    }

    protected string[] UnknownSource(Enum source)
    {
        LogsHelper.LogWarning($"{source} is not supported", GetType().Name);
        return [""];
    }

    private void Take(ServerRecord record, ExpectedResponse expected, GraphQLResponse response, bool beSilent)
    {
        // Gold that was spent meanwhile must not come back.
        if (GraphQlObjectInfos.TakeTurn(expected, Variants) is { } fields)
        {
            // The fields array says, place by place, which variant to copy, and a negative entry
            // leaves that field as it is. When TakeTurn gives null, nothing is copied at all.
            CopyValuesFromDTO(record, expected.Query, beSilent, fields);
            if (GraphQlObjectInfos.saveLastRawData)
                (GraphQlObjectInfos.lastReceivedJsonString, GraphQlObjectInfos.lastReceivedDtoObject) = (response.Data, record);
        }

        // Reached even if nothing was copied: the request has been answered, and whoever waits for
        // it must be released.
        ServerRoots.Succeed(this, expected);
        ResolveOneTimeObservers(expected.Query);
    }
}
