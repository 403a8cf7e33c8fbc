using RestAPI.Client;
using RestAPI.Model;

namespace DODezade.Interfaces.Services;

/// <summary>Login, logout and the session cookie.</summary>
public interface IAuthorizationService : IService
{
    bool IsLoggedIn { get; }

    string CurrentServer { get; }

    string CurrentServerUuid { get; }

    string CurrentCookie { get; }

    /// <summary>Resolved when a cookie is installed. Nothing is tried twice.</summary>
    Promise Login(string restApiUrl, string username, string password, string serverUuid);

    /// <summary>Ends the session here at once, and on the server with the answer.</summary>
    Promise<ApiResponse<LogoutResponseBody>> Logout();

    Promise<AuthorisationSuccess> GetAuthorisationTokens(string restApiUrl, string username, string password);

    /// <summary>Puts a renewed cookie in the place of the current one, here and in both clients.</summary>
    void UpdateCookie(string newCookie);

    /// <summary>Begins a session: both clients get their addresses and the cookie, and nobody hears of what was asked before.</summary>
    void SetTokens(string cookieJwt);

    void RegisterForCookieRefresh();

    void UpdateCurrentServerUuid(string serverUuid);
}

public sealed record AuthorisationSuccess(string? cookieJwt)
{
    // A record prints its members, and this one must not reach a log.
    public override string ToString() => nameof(AuthorisationSuccess);
}
