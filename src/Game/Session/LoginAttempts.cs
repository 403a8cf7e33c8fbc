using DODezade.Services;
using RADadedudev.GraphQL;
using RestAPI.Client;

namespace Velmora.Game.Session;

/// <summary>Logging in over a connection that may be poor.</summary>
public static class LoginAttempts
{
    /// <summary>Status of an answer to somebody whose account is banned.</summary>
    public const int Banned = 463;

    /// <summary>Status of an answer to a client whose version the server no longer speaks to.</summary>
    public const int TooOld = 470;

    private const int TooManyRequests = 429;
    private const int ServerError = 500;
    private const float Pause = 1;

    /// <summary>Tries again while no answer comes; what the server says counts at once.</summary>
    /// <param name="beforeNext">Told before each further attempt.</param>
    public static Promise Login(string name, string password, string worldId, Action<Exception>? beforeNext = null) => PromiseHelper.RetryNTimes(
        () => StageServiceProvider.Get<IAuthorizationService>().Login(ConfigGraphQL.BackendRestApiUrl, name, password, worldId),
        failure =>
        {
            if (!IsSilence(failure))
                return false;
            beforeNext?.Invoke(failure);
            return true;
        },
        ConfigGraphQL.Current.poorConnectionRetryAttempts,
        Pause);

    /// <summary>Nobody has refused anything: there was no answer.</summary>
    public static bool IsSilence(Exception failure) => failure is IrregularApiException { RequestState: not (int)HttpState.Finished } or GraphQLException { IsSilence: true };

    /// <summary>
    /// What the server answered in place of what was wanted; 0 for nothing. Whatever stands between player and world answers with pages of its own:
    /// of those only the number says something.
    /// </summary>
    public static int StatusOf(Exception failure) => failure switch
    {
        ApiException refused => refused.ErrorCode,
        IrregularApiException unreadable when !IsSilence(unreadable) => unreadable.ErrorCode,
        GraphQLException unanswered => unanswered.Status,
        _ => 0,
    };

    /// <summary>The server has a bad moment, such as a break to be mended.</summary>
    public static bool IsTrouble(int status) => status is TooManyRequests or >= ServerError;

    /// <summary>Somebody picked up, but could not prove to be the server.</summary>
    public static bool IsDoubtful(Exception failure) => failure is IrregularApiException { RequestState: (int)HttpState.Doubtful };

    /// <summary>With what the player had remembered, or needn't.</summary>
    public static Promise Login(Credentials credentials, string worldId) =>
        OwnWorlds.LoginFor(ConfigGraphQL.BackendRestApiUrl) is var (name, known) ? Login(name, known, worldId)
        : credentials.Password is { Length: > 0 } password ? Login(credentials.Name, password, worldId)
        : Promise.Rejected(new InvalidOperationException("No password is remembered."));
}
