/*
 * Logs a test client in over the REST authentication API and shares the cookie it gets with the
 * GraphQL and the REST side. Login fetches the cookie, SetTokens configures both sides with it,
 * and then the refresh callback is set, through which later cookies reach both sides by
 * UpdateCookie. Each cookie is stored through Remember, so the current one is also in the list of
 * secrets.
 */
using RADadedudev.GraphQL;
using RADadedudev.GraphQL.BackendCommunication;
using RestAPI.Api;
using RestAPI.Client;
using RestAPI.Model;
using Velmora.Game.Backend;

namespace Velmora.Tests.Client;

/// <summary>What the connection needs of the shell: who is logged in, and the way out.</summary>
internal sealed class LoginOnly : Component, IAuthorizationService, IAnimationsToolboxService
{
    private readonly AuthenticationApi api = new(new(new Dictionary<string, string>(), "not set"));

    /// <summary>
    /// Follows from the cookie alone, so it turns true once a cookie that is not empty has been
    /// remembered.
    /// </summary>
    public bool IsLoggedIn => CurrentCookie.Length > 0;

    public string CurrentServer => Config.ServerUrl;

    public string CurrentServerUuid { get; private set; } = "";

    public string CurrentCookie { get; private set; } = "";

    /// <summary>Every secret that there ever was.</summary>
    public List<string> Secrets { get; } = [];

    public ICloudsController? CloudsController => null;

    public async Promise Login(string restApiUrl, string username, string password, string serverUuid)
    {
        SetTokens((await GetAuthorisationTokens(restApiUrl, username, password)).cookieJwt!);
        RegisterForCookieRefresh();
    }

    public Promise<ApiResponse<LogoutResponseBody>> Logout() => api.AuthLogout();

    public async Promise<AuthorisationSuccess> GetAuthorisationTokens(string restApiUrl, string username, string password)
    {
        api.Configuration.BasePath = restApiUrl;
        var code = (await api.AuthLogin(new(username, password))).ResponseBody!.Code!;
        var answer = await api.AuthAuth(code, code, new LoginRequestBody(username, password), redirect: false, responseType: "token");
        // Comes after both awaits, so an exception in either call leaves the list as it was.
        Secrets.AddRange([password, code]);
        return new(SessionCookie.Extract(answer.Headers["set-cookie"][0]));
    }

    public void SetTokens(string cookieJwt)
    {
        Remember(cookieJwt);
        GraphQLRequest.SetTokens(Config.BackendApiUrl, cookieJwt);
        StageServiceProvider.Get<IRestApiService>().Configure(ConfigGraphQL.BackendRestApiUrl, cookieJwt);
    }

    public void UpdateCookie(string newCookie)
    {
        Remember(newCookie);
        GraphQLRequest.UpdateCookie(newCookie);
        StageServiceProvider.Get<IRestApiService>().UpdateCookie(newCookie);
    }

    /// <summary>
    /// Both hooks are static, so the instance that registers last receives the refreshed cookies.
    /// </summary>
    public void RegisterForCookieRefresh() => ApiClient.CookieRefreshCallback = GraphQLRequestsManager.CookieRefreshCallback = text =>
    {
        // A text that yields no cookie is passed over, and the current one stays in force.
        if (SessionCookie.Extract(text) is { Length: > 0 } cookie)
            UpdateCookie(cookie);
    };

    public void UpdateCurrentServerUuid(string serverUuid) => CurrentServerUuid = serverUuid;

    public void SetLoadingAnimationState(bool visible)
    {
    }

    private void Remember(string cookie) => Secrets.Add(CurrentCookie = cookie);
}
