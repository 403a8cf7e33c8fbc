namespace DODezade.Interfaces.Services;

/// <summary>All commands to the game server, one group an area.</summary>
public interface IRestApiService : IService
{
    bool Configured { get; set; }

    void Configure(string restApiUrl, string cookieJwt);

    void UpdateCookie(string newCookie);
}
