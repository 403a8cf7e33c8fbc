namespace DODezade.Interfaces.Services;

/// <summary>Sees every answer first: sends again what can still succeed, and renews the session.</summary>
public interface IServerResponseService : IService
{
    /// <summary>Called once, at the next failure of that kind.</summary>
    void RegisterCallbackForError(FailureType failureType, Action callback);

    void ResendFailedRequests(FailureType failureType);

    bool HasFailedRequests(FailureType failureType);
}

/// <summary>Why a request waits to be sent again.</summary>
public enum FailureType
{
    Timeout = 0,
    UnAuthorized = 1,
    ForceUpdate = 2,
    TokenRefresh = 3,
    NetworkIssue = 4,
}
