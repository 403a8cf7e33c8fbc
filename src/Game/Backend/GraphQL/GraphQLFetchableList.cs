/*
 * Fetches and holds a list of server objects under one request. Update queues a variant with
 * CacheService; FillWithDTO has the answer parsed into records, and Take decides whether they may
 * be merged, must be asked for again or are passed over. Fill then compares place by place,
 * removes what is beyond the end and appends what is new. What concerns the class of the entries,
 * such as query text, variants and parsing, is asked of one static sample object.
 */
using DODezade.Interfaces;
using RADadedudev.GraphQL.BackendCommunication;
using Velmora.Contract;
using Velmora.Game.Backend.GraphQL;

namespace RADadedudev.GraphQL;

/// <summary>A list that is asked for as a whole. An answer is merged into it by place, so that what did not change stays the same object.</summary>
public class GraphQLFetchableList<T> : Collection<T>, IFillable, IBackendUpdateable where T : GraphQLServerObject, new()
{
    /// <summary>
    /// Stands for the class and is no entry of any list. Being static in a generic class, there is
    /// one for each T.
    /// </summary>
    private static readonly T help = new();
    /// <summary>
    /// Null when entries can't be asked for by themselves. Replace and NewElement choose their way
    /// by this.
    /// </summary>
    private static readonly GraphQLFetchable? fetchable = help as GraphQLFetchable;
    private readonly OneTimeObservers observers;
    private string[]? namesInResponse;

    public GraphQLFetchableList() => observers = new(this, GraphQlObjectInfos);

    public override bool isCollection => false;

    public int NestedDepth { get; set; }

    public ServerObjectInfos ObjectInfos => objectInfos;

    public GraphQLObjectInfos GraphQlObjectInfos { get; } = new();

    /// <summary>Any variant brings all entries that there are.</summary>
    [ObservableValue] public bool isKnown => isFilled;

    public string[]? GetNamesInNestedResponse() => namesInResponse;

    /// <summary>The root knows the way to the list; its request path can hold anything that a player typed.</summary>
    internal void SetNamesInNestedResponse(string[]? names)
    {
        namesInResponse = names;
        // Kept in step with the names: two names give a depth of 2, null gives 0.
        NestedDepth = names?.Length ?? 0;
    }

    public override string GetServerId() => objectInfos.serverId;

    public string GetGraphQLBody(int queryType) => help.GetGraphQLBody(queryType);

    public void Update(int queryType)
    {
        if (!GraphQlObjectInfos.OutstandingQueryTypes.Contains(queryType))
            GraphQlObjectInfos.OutstandingQueryTypes.Add(queryType);
        CacheService.AddToServerRequest(GetServerId(), this);
    }

    public void ObserveOnce(int queryType, Action callback, bool onlyReactOnServerData = true) => observers.Add(queryType, callback, onlyReactOnServerData);

    public void StopObserveOnce(int queryType, Action callback) => observers.Remove(queryType, callback);

    public void ResolveOneTimeObservers(int queryType) => observers.Resolve(queryType);

    public void CallCallback(Action callback) => observers.Call(callback);

    public override void FillWithDTO(object? dtObj, bool beSilent = false)
    {
        var response = (GraphQLResponse)dtObj!;
        var expected = GraphQlObjectInfos.ExpectedResponses.First(item => item.RequestAlias == response.Alias);
        help.ParseDtoObjectsList(response.Data, records => Take(records, expected), failure => ServerRoots.Fail(this, expected, failure));
    }

    private void Take(List<ServerRecord?> records, ExpectedResponse expected)
    {
        var fields = GraphQlObjectInfos.TakeTurn(expected, help.Variants);
        // Compared by reference, not by content: the variant's own array means that the answer may
        // be used in full. Another array means that only some fields may be taken, and null that
        // none may.
        if (fields == help.Variants[expected.Query])
        {
            Fill(records, expected);
        }
        else if (fields is not null)
        {
            // The later answer has all the entries that there are, but says less of each.
            GraphQlObjectInfos.ExpectedResponses.Remove(expected);
            // The same variant is asked for anew. Success and the one-time observers are left to
            // that answer, hence the return.
            Update(expected.Query);
            return;
        }

        // Also reached when TakeTurn gave null: the list stays as it is, but the request counts as
        // answered.
        ServerRoots.Succeed(this, expected);
        ResolveOneTimeObservers(expected.Query);
    }

    private void Fill(List<ServerRecord?> records, ExpectedResponse expected)
    {
        // Notifying is off during the whole merge and comes back in the finally block, so an entry
        // that throws while being copied doesn't leave the list mute.
        StopNotifying();
        try
        {
            // Both lists describe the latest merge only.
            addedElements.Clear();
            removedElements.Clear();
            // The length before the merge, because the second loop starts there. With 2 held and 4
            // records, places 1 and 0 are compared, and 2 and 3 appended. With 5 held and 3
            // records, places 4 and 3 are removed and nothing is appended.
            var count = Count;
            // Runs backwards, since RemoveAt moves up whatever stands behind the place.
            for (var index = count - 1; index >= 0; index--)
            {
                if (index >= records.Count)
                {
                    removedElements.Add(this[index]);
                    RemoveAt(index);
                }
                else if (this[index] is { } held ? !held.EqualToDTO(records[index], expected.Query) : records[index] is not null)
                {
                    // Entries equal to their record are not touched. A place that holds null
                    // differs only if the answer has a record for it.
                    Replace(index, records[index], expected.Query);
                }
            }

            for (var index = count; index < records.Count; index++)
                Append(records[index], expected.Query);

            // An empty answer fills the list as well: from then on it is known to have no entries.
            if (!isFilled)
            {
                isFilled = hasChanges = true;
                NotifyObservers(nameof(isKnown));
            }

            // The times are set even if no entry differed, as the answer confirmed them.
            foreach (var variant in help.Variants.CoveredBy(expected.Query))
                GraphQlObjectInfos.SetLastUpdateTime(variant, GameHelper.GetTimestamp());
        }
        finally
        {
            ResumeNotifying(notifySilentChanges: true);
        }
    }

    private void Replace(int index, ServerRecord? record, int query)
    {
        // An object that belongs to the list alone is filled where it is; one with an identity or a kind of its own makes way.
        var element = record is null ? null : fetchable is null && help.Variants.Kinds is null && this[index] is { } held ? held : NewElement(record);
        // NewElement may return the very object that stands here, when others know it already;
        // then only its contents are copied. A null record puts null in the place, so later
        // entries keep theirs.
        if (!ReferenceEquals(element, this[index]))
            this[index] = element!;
        element?.CopyValuesFromDTO(record!, query, beSilent: false);
        // Set by hand, because an entry filled where it is changes nothing in the list itself.
        hasChanges = true;
    }

    private void Append(ServerRecord? record, int query)
    {
        // Unlike Replace, this leaves no gap: the records a, null, b appended to an empty list
        // give two entries.
        if (record is null || NewElement(record) is not { } element)
            return;
        // Filled before it is added, so that the list takes in a finished entry.
        element.CopyValuesFromDTO(record, query, beSilent: false);
        Add(element);
        addedElements.Add(element);
    }

    /// <summary>
    /// Entries with an identity are looked up or made by the sample object, the others by the name
    /// of their kind. The cast throws if that kind is not a T, while null passes through to the
    /// caller.
    /// </summary>
    private static T? NewElement(ServerRecord record) => (T?)(fetchable is not null ? fetchable.GetNewObject(record)
        // A list of one kind doesn't name it.
        : string.IsNullOrEmpty(record.TypeName) ? new T()
        : help.NewObject(record.TypeName));
}
