/*
 * Logs a player in and out and hands the session's cookie to the GraphQL and REST clients. Login
 * gets a cookie through GetAuthorisationTokens, passes it to SetTokens and then registers for
 * refreshes; from then on UpdateCookieCallback takes newer cookies until Logout clears IsLoggedIn.
 * GetAuthorisationTokens alone changes the configuration of AuthenticationApi but not the login
 * state. SetTokens and UpdateCookie need a live StageServiceProvider, because they fetch the REST
 * service from it.
 */
using System.Text.Json.Nodes;
using RADadedudev.GraphQL;
using RADadedudev.GraphQL.BackendCommunication;
using RestAPI.Api;
using RestAPI.Client;
using RestAPI.Model;
using Velmora.Game.Backend;
using Velmora.Game.Session;

namespace DODezade.Services;

/// <inheritdoc cref="IAuthorizationService"/>
public sealed class AuthorizationService : IAuthorizationService
{
    private const string UsualLanguage = "en-US";

    public AuthorizationService()
        : this(new AuthenticationApi(new(new Dictionary<string, string>(), "not set")))
    {
    }

    public AuthorizationService(IAuthenticationApi loginApi)
    {
        ArgumentNullException.ThrowIfNull(loginApi);
        AuthenticationApi = loginApi;
    }

    public IAuthenticationApi AuthenticationApi { get; }

    public bool IsLoggedIn { get; private set; }

    public string CurrentServerUuid { get; private set; } = "";

    public string CurrentCookie { get; private set; } = "";

    public string CurrentServer => Config.ServerUrl;

    /// <summary>The session's cookie in a "Set-Cookie" header; null for none.</summary>
    public static string? ExtractCookie(string cookieString)
    {
        ArgumentNullException.ThrowIfNull(cookieString);
        return SessionCookie.Extract(cookieString) is { Length: > 0 } cookie ? cookie : null;
    }

    public Promise Login(string restApiUrl, string username, string password, string serverUuid)
    {
        // Checked outside the async function, so a null argument throws at the call itself and not
        // through the promise.
        Check(restApiUrl, username, password);
        return Begin();

        async Promise Begin()
        {
            // An answer without a session cookie gives null here, and SetTokens then throws before
            // it changes anything.
            SetTokens((await GetAuthorisationTokens(restApiUrl, username, password)).cookieJwt!);
            RegisterForCookieRefresh();
        }
    }

    public Promise<AuthorisationSuccess> GetAuthorisationTokens(string restApiUrl, string username, string password)
    {
        Check(restApiUrl, username, password);
        return Ask();

        async Promise<AuthorisationSuccess> Ask()
        {
            AuthenticationApi.Configuration.BasePath = restApiUrl;
            // Whoever was logged in before has no part in this.
            AuthenticationApi.Configuration.DefaultHeader.Remove("Cookie");
            // Without a registry UsualLanguage is sent; a registry without a language service
            // gives null.
            var language = StageServiceProvider.Instance is { } registry ? registry.GetService<ILanguageService>()?.GetCurrentLanguage() : UsualLanguage;
            var login = await AuthenticationApi.AuthLogin(new(username, password, language: language));
            // The login takes two calls: the first trades name and password for a nonce, the
            // second trades the nonce for the cookie. Without a nonce the second is never made.
            var nonce = login.ResponseBody?.Nonce ?? throw new InvalidOperationException("The answer brought no code to log in with.");
            var answer = await AuthenticationApi.AuthAuth(nonce, nonce, new JsonObject(), redirect: false, responseType: "token");
            return new(ExtractCookie(SessionCookie.FindHeader(answer.Headers) ?? ""));
        }
    }

    public void SetTokens(string cookieJwt)
    {
        ArgumentNullException.ThrowIfNull(cookieJwt);
        Http.BeginSession();
        CurrentCookie = cookieJwt;
        GraphQLRequest.SetTokens(Config.BackendApiUrl, cookieJwt);
        StageServiceProvider.Get<IRestApiService>().Configure(ConfigGraphQL.BackendRestApiUrl, cookieJwt);
        // The login may have used another address; later calls such as Logout go to this one.
        AuthenticationApi.Configuration.BasePath = ConfigGraphQL.BackendRestApiUrl;
        // Comes last, so that a step above that throws can't turn a logged-out state into a
        // logged-in one.
        IsLoggedIn = true;
    }

    /// <summary>
    /// Assigned rather than added, so a further login replaces the handler and doesn't make it run
    /// twice.
    /// </summary>
    public void RegisterForCookieRefresh() => ApiClient.CookieRefreshCallback = GraphQLRequestsManager.CookieRefreshCallback = UpdateCookieCallback;

    public void UpdateCookieCallback(string cookiesString)
    {
        // An answer that comes after the logout must not bring the session back.
        if (IsLoggedIn && ExtractCookie(cookiesString) is { } cookie)
            UpdateCookie(cookie);
    }

    public void UpdateCookie(string newCookie)
    {
        ArgumentNullException.ThrowIfNull(newCookie);
        CurrentCookie = newCookie;
        GraphQLRequest.UpdateCookie(newCookie);
        StageServiceProvider.Get<IRestApiService>().UpdateCookie(newCookie);
        // Within this class only this method and Logout write the stored cookie; SetTokens leaves
        // it alone.
        StoredSession.Cookie = newCookie;
    }

    public Promise<ApiResponse<LogoutResponseBody>> Logout()
    {
        // Cleared before the request goes out, so that UpdateCookieCallback already ignores a
        // cookie in the answer to the logout.
        IsLoggedIn = false;
        StoredSession.Cookie = "";
        // The server ends the session that the cookie names.
        AuthenticationApi.Configuration.DefaultHeader["Cookie"] = SessionCookie.Header(CurrentCookie);
        // The new HTTP session begins whether the logout call succeeds or fails.
        return AuthenticationApi.AuthLogout().Finally(Http.BeginSession);
    }

    public void UpdateCurrentServerUuid(string serverUuid) => CurrentServerUuid = serverUuid;

    private static void Check(string restApiUrl, string username, string password)
    {
        ArgumentNullException.ThrowIfNull(restApiUrl);
        ArgumentNullException.ThrowIfNull(username);
        ArgumentNullException.ThrowIfNull(password);
    }
}
