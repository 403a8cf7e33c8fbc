using RADadedudev.GraphQL;
using RADadedudev.GraphQL.BackendCommunication;

namespace Velmora.Game.Backend.GraphQL;

/// <summary>What the fetching operations of all generated classes have in common.</summary>
public static class ServerRoots
{
    /// <summary>The one object of a request path, asked for where that is due.</summary>
    /// <param name="isPassing">A page that nobody asks for again: lists that grow have other cursors each time.</param>
    public static T Fetch<T>(string path, int depth, int source, int query, bool fetchIfMissing, ServerObject? newObjectToUse, bool forceRefresh, bool isPassing = false)
        where T : GraphQLFetchable, new() =>
        Ask((T)(CacheService.GetWithoutCheck(path) ?? Remember(path, newObjectToUse ?? new T(), isPassing)), depth, source, query, fetchIfMissing, forceRefresh);

    /// <summary>The same where the server chooses the class. One that the client doesn't have cannot be asked for.</summary>
    public static T Fetch<T>(string path, string typeName, Func<string?, T> make, int depth, int source, int query, bool fetchIfMissing, ServerObject? newObjectToUse, bool forceRefresh)
        where T : GraphQLFetchable =>
        Ask((T)(CacheService.GetWithoutCheck(path) ?? Remember(path, newObjectToUse ?? Known(make(typeName), typeName))), depth, source, query, fetchIfMissing, forceRefresh);

    public static GraphQLFetchableList<T> FetchList<T>(string path, string[]? names, int query, bool fetchIfMissing, ServerObject? newObjectToUse, bool forceRefresh)
        where T : GraphQLServerObject, new()
    {
        var found = (GraphQLFetchableList<T>)(CacheService.GetWithoutCheck(path) ?? Remember(path, newObjectToUse ?? new GraphQLFetchableList<T>()));
        found.SetNamesInNestedResponse(names);
        return Ask(found, query, fetchIfMissing, forceRefresh);
    }

    /// <summary>The one object of an identity whose class the server names. No root leads to it, so it is known as long as somebody holds it.</summary>
    public static T Same<T>(string identity, string? typeName, Func<string?, T> make) where T : GraphQLServerObject
    {
        if (CacheService.GetWithoutCheck(identity) is T known && known.GetType().Name == typeName)
            return known;
        var made = make(typeName);
        CacheService.KeepWhileHeld(identity, made);
        return made;
    }

    /// <summary>Resolved once the variant is filled: now, or with the next answer if fresh data is insisted on.</summary>
    public static Promise<T> Filled<T>(T found, int query, bool forceFetch) where T : IFillable
    {
        var promise = new Promise<T>();
        found.ObserveOnce(query, Resolve, onlyReactOnServerData: forceFetch);
        if (promise.IsPending)
            GraphQLErrorHandler.HandleNext(query, found, Fail);
        return promise;

        void Resolve()
        {
            GraphQLErrorHandler.RemoveErrorHandle(query, found, Fail);
            promise.Resolve(found);
        }

        void Fail(GraphQLServerError error)
        {
            found.StopObserveOnce(query, Resolve);
            promise.Reject(new GraphQLException(error.message, error.IsAnswer) { IsGone = error.IsGone, IsSilence = error.IsSilence, Status = error.Status });
        }
    }

    /// <summary>The same for an object whose class the server has to name first.</summary>
    public static Promise<T> FilledKind<T>(string path, string[]? names, Func<string, T> fetch, int query, bool forceFetch) where T : IFillable =>
        InterfaceTypeName.GetTypeName(path, names?.Length ?? 0, names).Then(typeName => Filled(fetch(typeName), query, forceFetch));

    internal static void Succeed(IGraphQLFetchable asked, ExpectedResponse expected)
    {
        asked.GraphQlObjectInfos.ExpectedResponses.Remove(expected);
        GraphQLErrorHandler.NotifyAboutSuccess(expected.Query, asked);
    }

    /// <summary>An answer that cannot be read is a failure like any other: nobody goes on waiting.</summary>
    internal static void Fail(IGraphQLFetchable asked, ExpectedResponse expected, Exception failure)
    {
        asked.GraphQlObjectInfos.ExpectedResponses.Remove(expected);
        GraphQLErrorHandler.NotifyAboutError(expected.Query, asked, new(failure.Message));
    }

    private static T Known<T>(T made, string typeName) where T : GraphQLFetchable =>
        made.GetType().Name == typeName ? made : throw new GraphQLException($"The server names a kind of {typeof(T).Name} that this client doesn't know: {typeName}.", isAnswer: true);

    private static ServerObject Remember(string path, ServerObject made, bool isPassing = false)
    {
        if (!isPassing)
            return CacheService.Get(path, () => made, fetchIfMissing: false)!;
        made.objectInfos.serverId = path;
        CacheService.KeepWhileHeld(path, made);
        return made;
    }

    private static T Ask<T>(T found, int depth, int source, int query, bool fetchIfMissing, bool forceRefresh) where T : GraphQLFetchable
    {
        found.SourceNumber = source;
        found.NestedDepth = depth;
        return Ask(found, query, fetchIfMissing, forceRefresh);
    }

    private static T Ask<T>(T found, int query, bool fetchIfMissing, bool forceRefresh) where T : IGraphQLFetchable
    {
        if (found.GraphQlObjectInfos.IsKnown(query) ? forceRefresh : fetchIfMissing)
            found.Update(query);
        return found;
    }
}
