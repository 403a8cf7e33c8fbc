using RADadedudev.GraphQL.BackendCommunication;
using RestAPI.Api;

namespace DODezade.Interfaces.Services;

/// <summary>Sees every answer first: sends again what can still succeed, and renews the session.</summary>
public interface IServerResponseService : IService
{
    /// <summary>The server no longer speaks to clients of this version.</summary>
    event Action VersionRefused;

    /// <summary>
    /// Requests were sent again too often and have been given up; their callers know, and the player should. True when an order is among
    /// them that may have been carried out all the same.
    /// </summary>
    event Action<bool> GivenUp;

    /// <summary>After such an order the server answers again: what the player looks at is being asked for anew.</summary>
    event Action AnswersAgain;

    /// <summary>The server answers, but with errors only: told once until it is well again.</summary>
    event Action InTrouble;

    /// <summary>Somebody picks up who can't prove to be the server: told once, while all is tried again as ever.</summary>
    event Action ServerDoubted;

    /// <summary>That is why there has been no answer of late.</summary>
    bool IsServerDoubted { get; }

    /// <summary>Begins anew. Without operations of its own for the login it makes some for the chosen world.</summary>
    void Init(int maximumAttempts, IAuthenticationApi? authenticationApi = null);

    /// <summary>Called once, at the next failure of that kind.</summary>
    void RegisterCallbackForError(FailureType failureType, Action callback);

    void ResendFailedRequests(FailureType failureType);

    /// <summary>Whether requests of that kind wait, or are on their way again.</summary>
    bool HasFailedRequests(FailureType failureType);

    /// <summary>Whether the player waits for this order, which is sent again and again.</summary>
    bool IsRepeated(HttpRequest order);

    /// <param name="request">A question that has ended in whatever way.</param>
    /// <param name="parseResponse">Reads the answer, if it is worth reading.</param>
    void HandleGraphQLResponse(GraphQLRequest request, Action<GraphQLRequest> parseResponse);

    /// <param name="request">A command that has ended in whatever way.</param>
    /// <param name="response">None when no answer came.</param>
    /// <param name="parseResponse">Tells the caller, now or after further attempts.</param>
    void HandleRestAPIResponse(HttpRequest request, HttpAnswer? response, Action<HttpRequest, HttpAnswer?> parseResponse);
}

/// <summary>Why a request waits to be sent again.</summary>
public enum FailureType
{
    Timeout = 0,
    UnAuthorized = 1,
    ForceUpdate = 2,
    TokenRefresh = 3,
    NetworkIssue = 4,
}
