namespace Velmora.Engine;

/// <summary>How far a request has come; callers read the numbers too.</summary>
public enum HttpState
{
    Initial = 0,
    Queued = 1,
    Processing = 2,
    Finished = 3,
    Error = 4,
    Aborted = 5,
    ConnectionTimedOut = 6,
    TimedOut = 7,

    /// <summary>Somebody picked up who could not prove to be the server.</summary>
    Doubtful = 8,
}
