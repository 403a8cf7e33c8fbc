using RestAPI.Api;
using Velmora.Game.Backend;

namespace DODezade.Services;

// Renewing the session when the server rejects its cookie.
public sealed partial class ServerResponseService
{
    private IAuthenticationApi? authApi;

    private static string CurrentCookie => StageServiceProvider.Get<IAuthorizationService>().CurrentCookie;

    private async Promise RefreshTokens()
    {
        try
        {
            LogsHelper.Log("Unauthorized request detected. Refreshing tokens ...", nameof(ServerResponseService));
            authApi!.Configuration.DefaultHeader["Cookie"] = SessionCookie.Header(CurrentCookie);
            var answer = await authApi.AuthRefresh();
            var cookie = answer.Headers.TryGetValue("set-cookie", out var values) ? SessionCookie.Extract(values[0]) : "";
            SanityCheckUtil.CheckForStringEmpty<InvalidOperationException>(cookie, "The answer brought no new session cookie.");
            StageServiceProvider.Get<IAuthorizationService>().UpdateCookie(cookie);
            LogsHelper.Log("Tokens refreshed successfully! Resending failed requests.", nameof(ServerResponseService));
        }
        catch (Exception exception)
        {
            LogsHelper.LogError($"Failed to refresh the tokens!:\n{exception}", nameof(ServerResponseService));
            EndSession();
            return;
        }
        ResendFailedRequests(FailureType.UnAuthorized);
    }

    private void EndSession()
    {
        StageServiceProvider.Get<ISceneService>()?.ExitToLogin();
        registeredCallbacks.Remove(FailureType.TokenRefresh, out var callbacks);
        foreach (var callback in callbacks ?? [])
            Guard.Run(callback, this);
        foreach (var request in failed.Where(static request => request is { IsWaiting: true, Reason: FailureType.UnAuthorized }).ToArray())
            GiveUp(request);
    }
}
