using RADadedudev.GraphQL;
using RestAPI.Api;
using RestAPI.Client;
using Velmora.Game.Backend;
using Velmora.Game.Session;

namespace DODezade.Services;

// Renewing the session when the server rejects its cookie.
public sealed partial class ServerResponseService
{
    private const float PauseBetweenRenewals = 1;
    private const int Unauthorized = 401;
    private const int RequestTimeout = 408;
    private const int TooManyRequests = 429;
    private const int ServerError = 500;

    private IAuthenticationApi? authApi;

    /// <summary>The session that is being renewed; all that is rejected meanwhile waits for it.</summary>
    private int renewed = -1;

    private static string CurrentCookie => Authorization.CurrentCookie;

    private static IAuthorizationService Authorization => StageServiceProvider.Get<IAuthorizationService>();

    private async Promise RefreshTokens()
    {
        var session = Http.Session;
        if (renewed == session)
            return;
        renewed = session;
        LogsHelper.Log("Unauthorized request detected. Refreshing tokens ...", nameof(ServerResponseService));
        for (var attempt = 0; ; attempt++)
        {
            var failure = await TryToRefresh();
            if (IsDestroyed || Http.Session != session)
                return;
            if (failure is null || IsRefusal(failure) || attempt >= maxRetryCount)
            {
                renewed = -1;
                EndRenewal(failure);
                return;
            }
            await PromiseHelper.Delay(PauseBetweenRenewals);
        }
    }

    private async Promise<Exception?> TryToRefresh()
    {
        try
        {
            // The player may have chosen another world since the last time.
            authApi!.Configuration.BasePath = ConfigGraphQL.BackendRestApiUrl;
            authApi.Configuration.DefaultHeader["Cookie"] = SessionCookie.Header(CurrentCookie);
            // Never what they say.
            LogsHelper.DebugLog($"Trying to refresh the tokens in ServerResponseService:Headers:\n{string.Join('\n', authApi.Configuration.DefaultHeader.Keys)}", nameof(ServerResponseService));
            var answer = await authApi.AuthRefresh();
            var cookie = SessionCookie.Extract(SessionCookie.FindHeader(answer.Headers) ?? "");
            SanityCheckUtil.CheckForStringEmpty<InvalidOperationException>(cookie, "The answer brought no new session cookie.");
            Authorization.UpdateCookie(cookie);
            return null;
        }
        catch (Exception exception)
        {
            LogsHelper.LogWarning($"The session could not be renewed: {exception.Message}", nameof(ServerResponseService));
            return IsRefusal(exception) && Authorization.IsLoggedIn && OwnWorlds.LoginFor(ConfigGraphQL.BackendRestApiUrl) is var (name, password) ? await TryToBeginAnew(name, password) : exception;
        }
    }

    /// <summary>Into a world of this device the player finds without a login. Another window may have ended the session, or a long sleep.</summary>
    private static async Promise<Exception?> TryToBeginAnew(string name, string password)
    {
        try
        {
            var cookie = (await Authorization.GetAuthorisationTokens(ConfigGraphQL.BackendRestApiUrl, name, password)).cookieJwt;
            SanityCheckUtil.CheckForStringEmpty<InvalidOperationException>(cookie, "The answer brought no session cookie.");
            SanityCheckUtil.CheckForCondition<InvalidOperationException>(Authorization.IsLoggedIn, "The player has logged out meanwhile.");
            // Not as a login does it: all that waits goes on.
            Authorization.UpdateCookie(cookie);
            return null;
        }
        catch (Exception exception)
        {
            LogsHelper.LogWarning($"No new session could be begun: {exception.Message}", nameof(ServerResponseService));
            return exception;
        }
    }

    /// <summary>The server has decided about the session; else it is only in trouble, or out of reach.</summary>
    private static bool IsRefusal(Exception failure) => failure switch
    {
        ApiException refused => refused.ErrorCode is not (RequestTimeout or TooManyRequests or >= ServerError),
        // Any other page comes from a network that wants something first, such as that of a hotel.
        IrregularApiException unreadable => unreadable.ErrorCode == Unauthorized,
        _ => true,
    };

    private void EndRenewal(Exception? failure)
    {
        if (failure is null)
        {
            LogsHelper.Log("Tokens refreshed successfully! Resending failed requests.", nameof(ServerResponseService));
            ResendFailedRequests(FailureType.UnAuthorized);
        }
        else if (IsRefusal(failure))
        {
            LogsHelper.LogError($"Failed to refresh the tokens!:\n{failure}", nameof(ServerResponseService));
            EndSession(LoginAttempts.StatusOf(failure) == LoginAttempts.Banned ? SessionLoss.Banned : SessionLoss.Refused);
        }
        else
        {
            GiveUpUnauthorized();
            TellGivenUp();
        }
    }

    /// <summary>All are told while there is still somebody to hear it: leaving to the login ends every service, this one too.</summary>
    private void EndSession(SessionLoss reason)
    {
        (LostSession.Reason, StoredSession.Cookie) = (reason, "");
        registeredCallbacks.Remove(FailureType.TokenRefresh, out var callbacks);
        foreach (var callback in callbacks ?? [])
            Guard.Run(callback, this);
        GiveUpUnauthorized();
        StageServiceProvider.Get<ISceneService>()?.ExitToLogin();
    }

    private void GiveUpUnauthorized()
    {
        foreach (var request in failed.Where(static request => request is { IsWaiting: true, Reason: FailureType.UnAuthorized }).ToArray())
            GiveUp(request);
    }
}
