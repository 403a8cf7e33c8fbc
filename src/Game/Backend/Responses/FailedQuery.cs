/*
 * Carries one GraphQL question through its attempts: each resend moves the queries without a
 * response back among the outstanding ones and builds a new request from the same infos.
 * ServerResponseService recognises the question by comparing Request with the request that came
 * back, so Request has to be the latest one.
 */
using DODezade.Services;
using RADadedudev.GraphQL;
using RADadedudev.GraphQL.BackendCommunication;

namespace Velmora.Game.Backend;

internal sealed class FailedQuery(GraphQLRequest first) : FailedRequest
{
    public GraphQLRequest Request { get; private set; } = first;

    /// <summary>What the objects are told when no attempt succeeds.</summary>
    public string Error { get; set; } = "";

    public override HttpRequest LastAttempt => Request.HttpRequest;

    /// <summary>Asks anew for what the last attempt still owes. The cookie is the client's own.</summary>
    public override void Resend(string cookie)
    {
        // An alias whose expectation is gone is skipped: of a, b and c with only b still expected,
        // only b's query becomes outstanding.
        foreach (var (alias, info) in Request.RequestedAliases)
        {
            var infos = ((IGraphQLFetchable)info.currentObject).GraphQlObjectInfos;
            if (infos.ExpectedResponses.Find(expected => expected.RequestAlias == alias) is not { } owed)
                continue;
            // The expectation names an alias of the request that is about to be replaced, so the
            // query moves to the outstanding ones, where it is listed once.
            infos.ExpectedResponses.Remove(owed);
            if (!infos.OutstandingQueryTypes.Contains(owed.Query))
                infos.OutstandingQueryTypes.Add(owed.Query);
        }
        Request = GraphQLRequestsManager.CreateNewGraphQLRequest([.. Request.RequestedAliases.Values.Distinct()]);
        LogsHelper.Log("Scheduled to resent the GraphQL request!", nameof(ServerResponseService));
    }

    /// <summary>What the last attempt still owes.</summary>
    public IEnumerable<(IGraphQLFetchable Asked, int Query)> Owed => Request.RequestedAliases
        .Select(static asked => (Asked: (IGraphQLFetchable)asked.Value.currentObject, Alias: asked.Key))
        .SelectMany(static asked => asked.Asked.GraphQlObjectInfos.ExpectedResponses.Where(owed => owed.RequestAlias == asked.Alias).Select(owed => (asked.Asked, owed.Query)));

    public override void GiveUp() => GraphQLRequestsManager.ProcessRequestError(Request, Error);

    public override string ToString() => $"a query with {Request.RequestedAliases.Count} aliases";
}
