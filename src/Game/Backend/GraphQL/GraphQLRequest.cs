using System.Buffers;
using System.Globalization;
using System.Text;
using RADadedudev.Backend.GraphQL.LogsHandling;
using Velmora.Framework;

namespace RADadedudev.GraphQL.BackendCommunication;

/// <summary>One question to the server: for each waiting query variant of each of its objects an alias of its own.</summary>
public sealed class GraphQLRequest : IDisposable
{
    public const string RequestedObjectPrefix = "requestedObject_";

    /// <summary>From this size on the log marks a request.</summary>
    private const int RemarkableLength = 11 * 1024;

    private static readonly SearchValues<char> Escaped = SearchValues.Create([.. Enumerable.Range(0, ' ').Select(code => (char)code), '"', '\\']);

    private static ulong requestCounter;

    private readonly OrderedDictionary<string, CacheService.ObjectRequestInfo> requestedAliases = [];
    private Action<GraphQLRequest>? requestFinishedCallback;
    private double sentAt;

    static GraphQLRequest() => ProcessState.OnReset(static () => SetTokens("", ""));

    public GraphQLRequest(IReadOnlyList<CacheService.ObjectRequestInfo> requestInfos, int timeout)
    {
        ArgumentNullException.ThrowIfNull(requestInfos);
        if (GraphQLUrl.Length == 0)
            throw new InvalidOperationException("Nothing can be asked before a login has called SetTokens.");
        // All or none: an object that cannot be fetched must not leave the others waiting for a request that never leaves.
        if (requestInfos.Any(info => info.currentObject is not IGraphQLFetchable))
            throw new ArgumentException("Expected graphQlFetchable for requested ServerObject");
        // Before the objects count as asked: an odd address or cookie fails here, and they can still be told.
        HttpRequest = CreateWebRequest(timeout);

        var body = new StringBuilder("""{ "query": " query {""");
        var paths = new StringBuilder();
        foreach (var info in requestInfos)
            Ask(info, body, paths);
        body.Append("""}"}""");

        var isRemarkable = body.Length >= RemarkableLength;
        LogsBroadcast.Instance.RegisterLog(string.Create(CultureInfo.InvariantCulture,
            $"{(isRemarkable ? "<color=red>" : "")}Formed request ({body.Length / 1024}kb){(isRemarkable ? "</color>" : "")} for {paths}"));
        HttpRequest.Body = Encoding.UTF8.GetBytes(body.ToString());
    }

    /// <summary>Where all requests go.</summary>
    public static string GraphQLUrl { get; private set; } = "";

    /// <summary>The session cookie that new requests carry.</summary>
    public static string CookieJwt { get; private set; } = "";

    /// <summary>Who asked for what, in the order of the question and of the answer.</summary>
    public IReadOnlyDictionary<string, CacheService.ObjectRequestInfo> RequestedAliases => requestedAliases;

    public HttpRequest HttpRequest { get; }

    public HttpAnswer? HttpResponse { get; set; }

    public static void SetTokens(string graphQLUrl, string cookie)
    {
        ArgumentNullException.ThrowIfNull(graphQLUrl);
        ArgumentNullException.ThrowIfNull(cookie);
        (GraphQLUrl, CookieJwt) = (graphQLUrl, cookie);
    }

    public static void UpdateCookie(string newCookie)
    {
        ArgumentNullException.ThrowIfNull(newCookie);
        CookieJwt = newCookie;
    }

    public void Send(Action<GraphQLRequest> callback)
    {
        requestFinishedCallback = callback;
        sentAt = Clock.Precise;
        HttpRequest.Send((_, answer) => OnRequestFinished(answer));
    }

    /// <summary>Lets go of the answer. What was asked stays known, for those who ask again.</summary>
    public void Dispose() => HttpResponse = null;

    private static HttpRequest CreateWebRequest(int timeout)
    {
        var settings = ConfigGraphQL.Current;
        var request = new HttpRequest("POST", new(GraphQLUrl))
        {
            Timeout = timeout,
            ConnectTimeout = settings.connectionTimeout,
        };
        request.SetHeader("Content-Type", "application/json; charset=UTF-8");
        request.SetHeader("Cookie", $"JWT={CookieJwt}");
        if (settings.XVersionEnabled)
            request.SetHeader("X-Version", settings.BackendReleaseVersion);
        return request;
    }

    private static void AppendAsJson(StringBuilder body, ReadOnlySpan<char> piece)
    {
        // Field lists hold nothing to escape, only some paths do.
        for (int next; (next = piece.IndexOfAny(Escaped)) >= 0; piece = piece[(next + 1)..])
        {
            body.Append(piece[..next]);
            if (piece[next] < ' ')
                body.Append(CultureInfo.InvariantCulture, $"\\u{(int)piece[next]:x4}");
            else
                body.Append('\\').Append(piece[next]);
        }
        body.Append(piece);
    }

    private void Ask(CacheService.ObjectRequestInfo info, StringBuilder body, StringBuilder paths)
    {
        var fetchable = (IGraphQLFetchable)info.currentObject;
        var pathStart = info.uniqueId.IndexOf('|', 1) + 1;
        var path = info.uniqueId[pathStart..];
        // Where several kinds can be the answer, the fields of one kind are only known under its name.
        var isOneOfSeveralKinds = fetchable.GetType().BaseType?.Name is { } general && info.uniqueId.AsSpan(1, pathStart - 2).SequenceEqual(general);
        // Arguments may be texts that a player typed, or keys.
        var loggedPath = info.uniqueId.IndexOf('(') is >= 0 and var arguments ? info.uniqueId[..arguments] : info.uniqueId;
        foreach (var query in fetchable.GraphQlObjectInfos.OutstandingQueryTypes)
        {
            var alias = string.Create(CultureInfo.InvariantCulture, $"{RequestedObjectPrefix}{++requestCounter}");
            fetchable.GraphQlObjectInfos.ExpectedResponses.Add(new(alias, query));
            requestedAliases.Add(alias, info);
            body.Append(alias).Append(": ");
            AppendAsJson(body, path);
            if (isOneOfSeveralKinds)
                body.Append("... on ").Append(fetchable.GetType().Name).Append('{');
            AppendAsJson(body, fetchable.GetGraphQLBody(query));
            if (isOneOfSeveralKinds)
                body.Append('}');
            body.Append('}', fetchable.NestedDepth + 1).Append(',');
            paths.Append(loggedPath).Append(", ");
        }
        fetchable.GraphQlObjectInfos.OutstandingQueryTypes.Clear();
    }

    private void OnRequestFinished(HttpAnswer? answer)
    {
        HttpResponse = answer;
        Log.Info(string.Create(CultureInfo.InvariantCulture, $"Finished graphql in {(Clock.Precise - sentAt) * 1000:0}ms"));
        requestFinishedCallback?.Invoke(this);
    }
}
