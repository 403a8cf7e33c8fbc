/*
 * Decides what becomes of REST and GraphQL answers. MustWait sorts them by status and Store keeps
 * in failed what may be tried again; the rest goes to the caller. The check that runs each second
 * resends what got no answer, while a rejected cookie starts RefreshTokens, whose end resends or
 * gives up what waits for it. Every resent request comes back through Handle or
 * HandleGraphQLResponse with its attempts counted on. Init has to run first, as it sets the
 * attempt limit, the GraphQL handlers and authApi.
 */
using RADadedudev.GraphQL;
using RADadedudev.GraphQL.BackendCommunication;
using RADadedudev.GraphQL.Web;
using RestAPI.Api;
using Velmora.Game.Backend;

namespace DODezade.Services;

/// <summary>
/// Keeps what failed for a reason that can pass, and sends it again: without an answer once a second, after a rejected
/// cookie as soon as that is renewed. Whatever it gives up, it tells those who wait.
/// </summary>
public sealed partial class ServerResponseService : Component, IServerResponseService
{
    /// <summary>In the order of their failures.</summary>
    private readonly List<FailedRequest> failed = [];
    /// <summary>
    /// Reasons for which a request has run out of attempts. The next ResendFailedRequests for such
    /// a reason gives up what waits instead of sending it.
    /// </summary>
    private readonly HashSet<FailureType> requestsExpired = [];
    private readonly Dictionary<FailureType, List<Action>> registeredCallbacks = [];
    private int maxRetryCount;

    /// <summary>The player knows of the silence, and nobody has answered since.</summary>
    private bool isSilenceTold;
    private bool isCommandLost;
    private bool isOrderUnknown;
    private bool isTruthWanted;

    public event Action? VersionRefused;

    public event Action<bool>? GivenUp;

    /// <summary>
    /// Raised by AskForTheTruth, so only when isTruthWanted was set before a GraphQL request
    /// succeeds, not after every silence.
    /// </summary>
    public event Action? AnswersAgain;

    /// <summary>
    /// Raised when troublesInARow reaches its limit, and not again until a readable answer or a new
    /// session has reset the count.
    /// </summary>
    public event Action? InTrouble;

    public event Action? ServerDoubted;

    public bool IsServerDoubted { get; private set; }

    public void Init(int maximumAttempts, IAuthenticationApi? authenticationApi = null)
    {
        maxRetryCount = maximumAttempts;
        requestsExpired.Clear();
        isTruthWanted = false;
        DropAll();
        GraphQLRequestsManager.GraphQLResponseHandler = HandleGraphQLResponse;
        GraphQLRequestsManager.AnswerRead = HandleRead;
        GraphQLRequestsManager.RequestTimeout = ConfigGraphQL.Current.webRequestsTimeout;
        // TryToRefresh writes the address and the cookie anew before each call, so these need not
        // stay current.
        authApi = authenticationApi ?? new AuthenticationApi(new(
            new Dictionary<string, string> { ["Authorization"] = "Bearer", ["Cookie"] = SessionCookie.Header("") }, ConfigGraphQL.BackendRestApiUrl));
    }

    /// <summary>
    /// EndSession takes the TokenRefresh callbacks out as it runs them, so such a registration
    /// serves for one lost session.
    /// </summary>
    public void RegisterCallbackForError(FailureType failureType, Action callback)
    {
        if (!registeredCallbacks.TryGetValue(failureType, out var callbacks))
            registeredCallbacks[failureType] = callbacks = [];
        callbacks.Add(callback);
    }

    /// <summary>
    /// Counts requests that are under way too, because they stay in failed until their answer is
    /// handled.
    /// </summary>
    public bool HasFailedRequests(FailureType failureType) => failed.Exists(request => request.Reason == failureType && !request.IsForgotten);

    public bool IsRepeated(HttpRequest order) => failed.Exists(request => request is FailedCommand { IsOrder: true, IsForgotten: false } && request.LastAttempt == order);

    public void ResendFailedRequests(FailureType failureType)
    {
        var cookie = CurrentCookie;
        failed.RemoveAll(static request => request.IsForgotten);
        // False sorts before true, so queries go before commands, and within each group the order
        // of failure stays. The array is needed because giving up removes from failed.
        var due = failed.Where(request => request.IsWaiting && request.Reason == failureType).OrderBy(static request => request is FailedCommand).ToArray();
        // One request that ran out of attempts ends the waiting of all others with the same
        // reason. Remove also clears the mark, so later failures are resent again.
        if (requestsExpired.Remove(failureType))
        {
            LogsHelper.LogError($"EXPIRED REQUESTS: Requests with {failureType} have been resent too many times!", nameof(ServerResponseService));
            foreach (var request in due)
            {
                Lose(request);
                GiveUp(request);
            }
            TellGivenUp();
            return;
        }
        LogsHelper.Log($"Total requests to be resent: {due.Length}", nameof(ServerResponseService));
        foreach (var request in due)
        {
            // Must be set before sending, or the check a second later would send the request again
            // while it is under way. Store sets it back.
            request.IsWaiting = false;
            Guard.Run(request.Resend, cookie, this);
        }
    }

    public void HandleRestAPIResponse(HttpRequest request, HttpAnswer? response, Action<HttpRequest, HttpAnswer?> parseResponse)
    {
        ArgumentNullException.ThrowIfNull(parseResponse);
        // Handle is also what Resend calls with each new answer, so the same object returns and
        // keeps its Attempts.
        Handle(new FailedCommand(request, parseResponse, Handle) { Answer = response });
    }

    public void HandleGraphQLResponse(GraphQLRequest request, Action<GraphQLRequest> parseResponse)
    {
        ArgumentNullException.ThrowIfNull(request);
        ArgumentNullException.ThrowIfNull(parseResponse);
        // A resent query is found by its latest request and goes on counting; any other request
        // starts with no attempts.
        var query = failed.OfType<FailedQuery>().FirstOrDefault(known => known.Request == request) ?? new(request);
        var hasFailed = WebRequestHelper.HasRequestErrors(request, out var error);
        query.Error = error ?? "";
        // Called for successes too, since it notes that the server answers. It looks only at the
        // status: an error inside an answer with status 200 is not kept, but given up below.
        if (MustWait(query, request.HttpResponse))
            return;
        failed.Remove(query);
        if (hasFailed)
        {
            // Both calls read what the query still owes, so they come before GiveUp. A 503, for
            // example, is not stored in failed; its questions go into troubled, and AskAgain
            // repeats them after a later success.
            RememberIfNobodyAnswers(query);
            if (request.HttpResponse is { Status: TooManyRequests or >= ServerError })
                RememberTrouble(query);
            query.GiveUp();
        }
        else
        {
            parseResponse(request);
            AskAgain();
            AskForTheTruth();
        }
    }

    protected override void OnCreated()
    {
        InputState.FocusChanged += ForgetTheOldOnes;
        RepeatedCallHelper.RepeatedCalling(CheckForFailedNetworkRequests, 1.0, Node);
    }

    protected override void OnDestroyed()
    {
        InputState.FocusChanged -= ForgetTheOldOnes;
        // Another instance may have put in its own handlers by now, and those have to stay.
        if (GraphQLRequestsManager.GraphQLResponseHandler != HandleGraphQLResponse)
            return;
        GraphQLRequestsManager.GraphQLResponseHandler = null;
        GraphQLRequestsManager.AnswerRead = null;
    }

    private void HandleRead(GraphQLRequest request, bool isReadable)
    {
        // The new FailedQuery only serves to list what the request still owes; it does not enter
        // failed.
        if (isReadable)
            troublesInARow = 0;
        else
            RememberTrouble(new(request));
    }

    /// <summary>Questions are asked again and again by themselves: of those the player hears once. What he ordered himself always counts.</summary>
    private void TellGivenUp()
    {
        // Read before the next line resets them. isSilenceTold then stays true until MustWait sees
        // an answer.
        var (isNews, isUnknown) = (!isSilenceTold || isCommandLost, isOrderUnknown);
        (isSilenceTold, isCommandLost, isOrderUnknown) = (true, false, false);
        isTruthWanted |= isUnknown;
        if (isNews)
            GivenUp?.Invoke(isUnknown);
    }

    /// <summary>An order without any answer may have been carried out; one that the server refused was not.</summary>
    private void Lose(FailedRequest request)
    {
        isCommandLost |= request is FailedCommand;
        isOrderUnknown |= request is FailedCommand { IsOrder: true, Reason: FailureType.NetworkIssue };
    }

    /// <summary>
    /// The copy is needed because ResendFailedRequests removes the reason from the set. Rejected
    /// cookies are not resent from here otherwise; they wait for EndRenewal.
    /// </summary>
    private void CheckForFailedNetworkRequests()
    {
        // Requests that expired are told of now, whether others wait or not.
        foreach (var reason in requestsExpired.ToArray())
            ResendFailedRequests(reason);
        if (failed.Exists(static request => request is { IsWaiting: true, Reason: FailureType.NetworkIssue }))
            ResendFailedRequests(FailureType.NetworkIssue);
    }

    private void Handle(FailedCommand command)
    {
        if (MustWait(command, command.Answer))
            return;
        failed.Remove(command);
        // No event is raised here: the next GraphQL success refreshes what is shown.
        isTruthWanted |= command is { IsOrder: true, LastAttempt.MayBeDone: true };
        command.TellCaller();
    }

    /// <summary>Keeps a request for another attempt, if its answer leaves hope and it was not tried too often.</summary>
    private bool MustWait(FailedRequest request, HttpAnswer? answer)
    {
        // Any status counts as an answer, even 500, and ends both the silence and the doubt.
        if (answer is not null)
            (isSilenceTold, IsServerDoubted, lastAnswer) = (false, false, Clock.RealTime);
        else if (request.LastAttempt.State == HttpState.Doubtful && !IsServerDoubted)
        {
            IsServerDoubted = true;
            ServerDoubted?.Invoke();
        }
        switch (answer?.Status)
        {
            case null:
                return Store(request, FailureType.NetworkIssue);
            case 401 or 403:
                // Stored before the renewal starts, so that its end finds the request waiting. If
                // this session is being renewed already, RefreshTokens returns at once and the
                // request waits for that renewal.
                if (!Store(request, FailureType.UnAuthorized))
                    return false;
                RefreshTokens().Done();
                return true;
            case 470:
                VersionRefused?.Invoke();
                StageServiceProvider.Get<IAnimationsToolboxService>()?.SetLoadingAnimationState(false);
                return false;
            default:
                return false;
        }
    }

    private bool Store(FailedRequest request, FailureType reason)
    {
        // With a limit of 3, the first failure and those of two resends are stored; when the third
        // resend fails, Attempts is 3 and the request is kept no longer.
        if (request.Attempts >= maxRetryCount)
        {
            // The reason has to be set before Lose, which reads it. The caller hears of this
            // request at once, GivenUp follows with the next check.
            requestsExpired.Add(request.Reason = reason);
            Lose(request);
            return false;
        }
        LogsHelper.Log($"{(request.Attempts++ > 0 ? "Stored" : "Storing")} failed request: {request}", nameof(ServerResponseService));
        request.Reason = reason;
        request.IsWaiting = true;
        if (!failed.Contains(request))
            failed.Add(request);
        return true;
    }

    /// <summary>After a pause in the background, what the player wanted before is no longer what they want now.</summary>
    private void ForgetTheOldOnes(bool hasFocus)
    {
        if (!hasFocus)
            return;
        // Has to come before DropAll, which empties the list. If only queries were waiting,
        // isCommandLost stays unset and no event is raised.
        foreach (var request in failed.Where(static request => request is { IsWaiting: true, IsForgotten: false }))
            Lose(request);
        DropAll();
        if (isCommandLost)
            TellGivenUp();
    }

    private void DropAll()
    {
        foreach (var request in failed.ToArray())
        {
            if (request.IsWaiting)
                GiveUp(request);
            // One that is under way comes back as if for the first time.
            request.Attempts = 0;
        }
        failed.Clear();
    }

    private void GiveUp(FailedRequest request)
    {
        failed.Remove(request);
        if (request.IsForgotten)
            return;
        // Comes before the caller is told, as it reads what is still owed. A query that first
        // failed at 100 is remembered if the last answer came at 90, but not if one came at 105.
        RememberIfNobodyAnswers(request);
        Guard.Run(request.GiveUp, this);
    }
}
