/*
 * Exchanges a user name and password for the session cookie and hands that cookie to the GraphQL
 * and REST clients. Login runs in a fixed order: GetAuthorisationTokens fetches the cookie,
 * SetTokens spreads it, and RegisterForCookieRefresh lets later answers replace it by way of
 * UpdateCookieCallback and UpdateCookie. CurrentCookie keeps the latest value, which Logout sends
 * along. SetTokens leaves the protected preferences alone; UpdateCookie writes the cookie there
 * and Logout deletes it.
 */
using DODezade.Interfaces.Services;
using RADadedudev;
using RADadedudev.GraphQL;
using RADadedudev.GraphQL.BackendCommunication;
using RestAPI.Api;
using RestAPI.Client;
using RestAPI.Model;
using Velmora.Engine;
using Velmora.Game.Backend;

namespace DODezade.Services;

/// <inheritdoc cref="IAuthorizationService"/>
public sealed class AuthorizationService : IAuthorizationService
{
    private const string CookieKey = "lastCookie";
    private const string LanguageWithoutServices = "en-US";

    public AuthorizationService() : this(new AuthenticationApi(new(new Dictionary<string, string>(), "not set")))
    {
    }

    public AuthorizationService(IAuthenticationApi loginApi)
    {
        ArgumentNullException.ThrowIfNull(loginApi);
        AuthenticationApi = loginApi;
    }

    public IAuthenticationApi AuthenticationApi { get; }

    public bool IsLoggedIn { get; private set; }

    public string CurrentServer => Config.ServerUrl;

    public string CurrentServerUuid { get; private set; } = "";

    public string CurrentCookie { get; private set; } = "";

    public Promise Login(string restApiUrl, string username, string password, string serverUuid)
    {
        // Checked outside the async local function, so a null argument throws at the call itself
        // and not through the promise.
        CheckArguments(restApiUrl, username, password);
        return LogIn();

        async Promise LogIn()
        {
            SetTokens((await GetAuthorisationTokens(restApiUrl, username, password)).cookieJwt);
            RegisterForCookieRefresh();
        }
    }

    public Promise<AuthorisationSuccess> GetAuthorisationTokens(string restApiUrl, string username, string password)
    {
        CheckArguments(restApiUrl, username, password);
        return Ask();

        async Promise<AuthorisationSuccess> Ask()
        {
            // The login calls go to the address given here; SetTokens later points the same client
            // to ConfigGraphQL.BackendRestApiUrl.
            AuthenticationApi.Configuration.BasePath = restApiUrl;
            var login = new LoginRequestBody(username, password, language: CurrentLanguage());
            // The first call only yields a nonce; the second sends it with the same login body,
            // and its answer brings the cookie.
            var nonce = (await AuthenticationApi.AuthLogin(login)).ResponseBody!.Nonce!;
            var answer = await AuthenticationApi.AuthAuth(nonce, nonce, login, redirect: false, responseType: "token");
            // From "JWT=abc; path=/" this takes "abc". If the header holds no JWT the result is
            // empty, which SetTokens refuses with an exception.
            return new(SessionCookie.Extract(answer.Headers["set-cookie"][0]));
        }
    }

    public void SetTokens(string cookieJwt)
    {
        if (string.IsNullOrEmpty(cookieJwt))
            throw new ArgumentNullException(nameof(cookieJwt));
        CurrentCookie = cookieJwt;
        GraphQLRequest.SetTokens(Config.BackendApiUrl, cookieJwt);
        StageServiceProvider.Get<IRestApiService>().Configure(ConfigGraphQL.BackendRestApiUrl, cookieJwt);
        AuthenticationApi.Configuration.BasePath = ConfigGraphQL.BackendRestApiUrl;
        IsLoggedIn = true;
    }

    /// <summary>
    /// Both clients share one callback, and assigning it replaces the earlier one, so a repeated
    /// login doesn't refresh twice.
    /// </summary>
    public void RegisterForCookieRefresh() =>
        ApiClient.CookieRefreshCallback = GraphQLRequestsManager.CookieRefreshCallback = UpdateCookieCallback;

    public void UpdateCookie(string newCookie)
    {
        if (string.IsNullOrEmpty(newCookie))
            throw new ArgumentNullException(nameof(newCookie));
        CurrentCookie = newCookie;
        GraphQLRequest.UpdateCookie(newCookie);
        StageServiceProvider.Get<IRestApiService>().UpdateCookie(newCookie);
        Velmora.Engine.Preferences.Protected.SetText(CookieKey, newCookie);
    }

    public Promise<ApiResponse<LogoutResponseBody>> Logout()
    {
        IsLoggedIn = false;
        Velmora.Engine.Preferences.Protected.Delete(CookieKey);
        // Without it the server wouldn't know whose session ends.
        AuthenticationApi.Configuration.DefaultHeader["Cookie"] = SessionCookie.Header(CurrentCookie);
        return AuthenticationApi.AuthLogout();
    }

    public void UpdateCurrentServerUuid(string serverUuid) => CurrentServerUuid = serverUuid;

    private void UpdateCookieCallback(string cookiesString)
    {
        // Cookies without a JWT leave the session as it is; UpdateCookie would throw on an empty
        // value.
        if (SessionCookie.Extract(cookiesString) is { Length: > 0 } cookie)
            UpdateCookie(cookie);
    }

    /// <summary>
    /// Null when there is a registry but no language service in it; the constant serves only while
    /// there is no registry.
    /// </summary>
    private static string? CurrentLanguage() => StageServiceProvider.Instance is { } registry
        ? registry.Node.Get<ILanguageService>()?.GetCurrentLanguage()
        : LanguageWithoutServices;

    private static void CheckArguments(string restApiUrl, string username, string password)
    {
        ArgumentNullException.ThrowIfNull(restApiUrl);
        ArgumentNullException.ThrowIfNull(username);
        ArgumentNullException.ThrowIfNull(password);
    }
}
