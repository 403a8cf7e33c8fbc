/*
 * Forwards its members to one inner IAuthorizationService, so whoever holds this component keeps a
 * working reference when Init exchanges the service behind it.
 */
using RestAPI.Client;
using RestAPI.Model;

namespace DODezade.Services;

/// <summary>Puts the authorisation among the services of the registry.</summary>
public sealed class AuthorizationServiceSceneBehaviour : Component, IAuthorizationService
{
    /// <summary>
    /// Not null at any time: it starts with an AuthorizationService of its own, and Init, the only
    /// other place that sets it, refuses null.
    /// </summary>
    public IAuthorizationService AuthorizationService { get; private set; } = new AuthorizationService();

    /// <summary>
    /// Read from the inner service at each access and not stored here, so after Init the answer is
    /// that of the new service.
    /// </summary>
    public bool IsLoggedIn => AuthorizationService.IsLoggedIn;

    public string CurrentServer => AuthorizationService.CurrentServer;

    public string CurrentServerUuid => AuthorizationService.CurrentServerUuid;

    public string CurrentCookie => AuthorizationService.CurrentCookie;

    /// <summary>
    /// Carries nothing over: cookie, tokens and a registration for cookie refresh stay with the
    /// former service.
    /// </summary>
    public void Init(IAuthorizationService authorizationService)
    {
        // Comes before the assignment, so a null leaves the former service in place.
        ArgumentNullException.ThrowIfNull(authorizationService);
        AuthorizationService = authorizationService;
    }

    public Promise Login(string restApiUrl, string username, string password, string serverUuid) =>
        AuthorizationService.Login(restApiUrl, username, password, serverUuid);

    public Promise<ApiResponse<LogoutResponseBody>> Logout() => AuthorizationService.Logout();

    public Promise<AuthorisationSuccess> GetAuthorisationTokens(string restApiUrl, string username, string password) =>
        AuthorizationService.GetAuthorisationTokens(restApiUrl, username, password);

    public void UpdateCookie(string newCookie) => AuthorizationService.UpdateCookie(newCookie);

    public void SetTokens(string cookieJwt) => AuthorizationService.SetTokens(cookieJwt);

    public void RegisterForCookieRefresh() => AuthorizationService.RegisterForCookieRefresh();

    public void UpdateCurrentServerUuid(string serverUuid) => AuthorizationService.UpdateCurrentServerUuid(serverUuid);
}
