using RADadedudev.Backend.GraphQL.LogsHandling;
using Velmora.Framework;

namespace RADadedudev.GraphQL.BackendCommunication;

/// <summary>Sends for the objects that the cache gathered during a frame, a few in each request.</summary>
public static partial class GraphQLRequestsManager
{
    /// <summary>Objects in one request: small answers come soon and are quickly read.</summary>
    public const int RequestLimit = 3;

    static GraphQLRequestsManager() => ProcessState.OnReset(static () =>
    {
        RequestSent = RequestFinished = null;
        (GraphQLResponseHandler, AnswerRead, CookieRefreshCallback, RequestTimeout, HooksRegistered) = (null, null, null, 10, false);
    });

    /// <summary>A request is about to leave.</summary>
    public static event Action<GraphQLRequest>? RequestSent;

    /// <summary>A request has ended in whatever way; its answer has not been read yet.</summary>
    public static event Action<GraphQLRequest>? RequestFinished;

    public static bool HooksRegistered { get; private set; }

    /// <summary>Seconds, for new requests.</summary>
    public static int RequestTimeout { get; set; } = 10;

    /// <summary>Sees each request that has ended before its answer is read, and hands it on to be read if that makes sense.</summary>
    public static Action<GraphQLRequest, Action<GraphQLRequest>>? GraphQLResponseHandler { get; set; }

    /// <summary>Told whether the answer to a request could be read, before those who wait hear of it.</summary>
    public static Action<GraphQLRequest, bool>? AnswerRead { get; set; }

    /// <summary>Told of the session's cookie when an answer sets it, or else of the first.</summary>
    public static Action<string>? CookieRefreshCallback { get; set; }

    public static void RegisterHooks()
    {
        HooksRegistered = false;
        SanityCheckUtil.CheckForNull<NullReferenceException>(GameHelper.instance, "GameHelper instance is null. Can't register hook for GraphQLRequestsManager.");
        CacheService.RequestObjectsFromServer = RequestObjectsFromServer;
        HooksRegistered = true;
    }

    public static void RequestObjectsFromServer(IReadOnlyList<CacheService.ObjectRequestInfo> waiting)
    {
        // A failed request that was sent again has taken along what waited here: an empty question would only be refused.
        var asking = waiting.Where(static info => info.currentObject is not IGraphQLFetchable { GraphQlObjectInfos.OutstandingQueryTypes.Count: 0 });
        foreach (var entries in asking.Chunk(RequestLimit))
        {
            try
            {
                CreateNewGraphQLRequest(entries);
            }
            catch (Exception exception)
            {
                LogsBroadcast.Instance.RegisterError($"A request could not be made: {exception}");
                foreach (var fetchable in entries.Select(static entry => entry.currentObject).OfType<IGraphQLFetchable>())
                    FailOutstanding(fetchable, exception);
            }
        }
    }

    public static GraphQLRequest CreateNewGraphQLRequest(IReadOnlyList<CacheService.ObjectRequestInfo> entries)
    {
        var request = new GraphQLRequest(entries, RequestTimeout);
        Raise(RequestSent, request, nameof(RequestSent));
        request.Send(ProcessSingleRequest);
        return request;
    }

    private static void FailOutstanding(IGraphQLFetchable fetchable, Exception exception)
    {
        var queries = fetchable.GraphQlObjectInfos.OutstandingQueryTypes.ToArray();
        fetchable.GraphQlObjectInfos.OutstandingQueryTypes.Clear();
        foreach (var query in queries)
            GraphQLErrorHandler.NotifyAboutError(query, fetchable, new(exception.Message));
    }

    private static void Raise(Action<GraphQLRequest>? subscribers, GraphQLRequest request, string name)
    {
        try
        {
            subscribers?.Invoke(request);
        }
        catch (Exception exception)
        {
            LogsBroadcast.Instance.RegisterError($"On of the subscribers to {name} threw an exception:\n{exception}");
        }
    }
}
