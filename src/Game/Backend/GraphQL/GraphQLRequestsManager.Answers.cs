/*
 * Takes a request that has ended through to the objects that asked in it. ProcessSingleRequest
 * leaves the choice to GraphQLResponseHandler if one is set, else picks ProcessRequestError or
 * ProcessResponse. A parsed answer goes to Distribute, which fails all objects together or settles
 * alias by alias. Each alias is looked up in its object's ExpectedResponses, the state shared with
 * the question; one without an entry there is passed over.
 */
using DODezade.Services;
using RADadedudev.Backend.GraphQL.LogsHandling;
using RADadedudev.GraphQL.Web;
using Velmora.Game.Backend;

namespace RADadedudev.GraphQL.BackendCommunication;

// What becomes of a request that has ended.
public static partial class GraphQLRequestsManager
{
    public static void ProcessSingleRequest(GraphQLRequest request)
    {
        // Raise catches what a subscriber throws, so the answer is still dealt with below.
        Raise(RequestFinished, request, nameof(RequestFinished));
        try
        {
            if (GraphQLResponseHandler is not null)
                GraphQLResponseHandler(request, ProcessResponse);
            else if (WebRequestHelper.HasRequestErrors(request, out var error))
                ProcessRequestError(request, error!);
            else
                ProcessResponse(request);
        }
        finally
        {
            // Dispose drops HttpResponse but not RequestedAliases. ProcessResponse has taken the
            // body into a local by now, so its later callbacks still work; a handler has to use
            // the answer before it returns.
            request.Dispose();
        }
    }

    /// <summary>Tells everybody who waits for something of this request that it will not come.</summary>
    public static void ProcessRequestError(GraphQLRequest request, string error)
    {
        ArgumentNullException.ThrowIfNull(request);
        ArgumentNullException.ThrowIfNull(error);
        LogsBroadcast.Instance.RegisterError($"A request failed: {Shortened(error)}");
        // Without an HttpResponse the error counts as silence with status 0; an answer with status
        // 500 gives no silence and 500.
        NotifyAll(request, new(error) { IsSilence = request.HttpResponse is null, Status = request.HttpResponse?.Status ?? 0 });
    }

    /// <summary>Reads an answer that arrived whole, beside the main thread, and in a later frame hands each object its value.</summary>
    public static void ProcessResponse(GraphQLRequest request)
    {
        var answer = request.HttpResponse;
        UpdateCookieFromWebRequest(answer);
        // A missing answer becomes an empty body, which makes Read throw, so it ends in the error
        // callback like unreadable text.
        var body = answer?.Body ?? [];
        JsonThreadService.Add(
            () => GraphQLResponseParser.Read(body, request.RequestedAliases),
            parts =>
            {
                AnswerRead?.Invoke(request, true);
                Distribute(request, parts);
            },
            error =>
            {
                if (body.Length == 0)
                    LogsBroadcast.Instance.RegisterError("The parameter webRequestResponse cannot be null. Returning empty string.");
                LogsBroadcast.Instance.RegisterError($"Failed to parse server response!:\n{body.Length} bytes\n{error.Message}");
                AnswerRead?.Invoke(request, false);
                NotifyAll(request, new("Failed to parse server response!"));
            });
    }

    private static void Distribute(GraphQLRequest request, GraphQLAnswer parts)
    {
        // An error without a path belongs to no alias. When all are like that, everybody fails,
        // even if values came along; a single error with a path is enough to have each alias
        // settled by itself.
        if (parts.Errors.Count > 0 && parts.Errors.All(static error => error.path is null))
            NotifyResponseGeneralError(request, parts.Errors);
        else
            FillResponseData(request, parts);
    }

    private static void UpdateCookieFromWebRequest(HttpAnswer? answer)
    {
        // This runs before parsing, so the cookie of an unreadable answer is passed on too.
        if (answer is not null && SessionCookie.FindHeader(answer.Headers) is { } cookie)
            CookieRefreshCallback?.Invoke(cookie);
    }

    private static void NotifyResponseGeneralError(GraphQLRequest request, IReadOnlyList<GraphQLServerError> errors)
    {
        LogsBroadcast.Instance.RegisterError($"Encountered a general GraphQL error with {errors.Count} errors:");
        foreach (var error in errors)
            LogsBroadcast.Instance.RegisterError(Shortened(error.message));
        NotifyAll(request, errors[0]);
    }

    private static void FillResponseData(GraphQLRequest request, GraphQLAnswer parts)
    {
        foreach (var (alias, info) in request.RequestedAliases)
        {
            var fetchable = (IGraphQLFetchable)info.currentObject;
            if (fetchable.GraphQlObjectInfos.ExpectedResponses.Find(expected => expected.RequestAlias == alias) is not { } expected)
            {
                LogsBroadcast.Instance.RegisterError($"The object was not expecting for the data in alias {alias}");
                continue;
            }
            // An error found for the alias wins over a value that came with it. An alias missing
            // from the answer takes the first error whose path starts with it; ReadError turns an
            // empty path into null, so index 0 exists.
            if (GraphQLErrorHandler.GetErrorForGraphQlFetchable(fetchable, alias, parts.Errors) is { } error)
                Fail(fetchable, expected, error);
            else if (!parts.Values.TryGetValue(alias, out var data))
                Fail(fetchable, expected, parts.Errors.FirstOrDefault(error => error.path?[0] == alias) ?? new($"Couldn't find {alias} in the server response!"));
            else if (data is not null)
                Fill(info.currentObject, fetchable, expected, data);
            else
                Fail(fetchable, expected, new($"Response for {alias} was null", [alias]) { IsGone = true });
        }
    }

    /// <summary>The object reads the value beside the main thread, and tells of success or failure when it has.</summary>
    private static void Fill(ServerObject target, IGraphQLFetchable fetchable, ExpectedResponse expected, string data)
    {
        try
        {
            target.Fill(new GraphQLResponse(expected.RequestAlias, data));
        }
        catch (Exception exception)
        {
            LogsBroadcast.Instance.RegisterError($"{target.GetType().Name} did not take its answer:\n{exception}");
            Fail(fetchable, expected, new(exception.Message));
        }
    }

    private static void NotifyAll(GraphQLRequest request, GraphQLServerError error)
    {
        // Aliases whose entry has already gone are skipped, so they are not failed twice.
        foreach (var (alias, info) in request.RequestedAliases)
        {
            var fetchable = (IGraphQLFetchable)info.currentObject;
            if (fetchable.GraphQlObjectInfos.ExpectedResponses.Find(expected => expected.RequestAlias == alias) is { } expected)
                Fail(fetchable, expected, error);
        }
    }

    private static void Fail(IGraphQLFetchable fetchable, ExpectedResponse expected, GraphQLServerError error)
    {
        // Removed first, so whoever is told of the error finds this question no longer under way.
        fetchable.GraphQlObjectInfos.ExpectedResponses.Remove(expected);
        GraphQLErrorHandler.NotifyAboutError(expected.Query, fetchable, error);
    }

    // An error can be a whole page, and pages repeat what was sent.
    private static string Shortened(string text) => text.Length <= 200 ? text : text[..200] + "…";
}
