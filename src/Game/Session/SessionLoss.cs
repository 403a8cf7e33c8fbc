using Velmora.Framework;

namespace Velmora.Game.Session;

/// <summary>Why somebody stands before the login who hasn't logged out.</summary>
public enum SessionLoss
{
    None,

    /// <summary>Nobody answered. The session may still be good.</summary>
    NoAnswer,

    /// <summary>The server is in trouble, or closed for a while. The session may still be good.</summary>
    InTrouble,

    /// <summary>The server no longer knows it.</summary>
    Refused,

    /// <summary>The player's account is banned.</summary>
    Banned,

    /// <summary>The server no longer speaks to this version. The session waits for the next one.</summary>
    TooOld,
}

/// <summary>Goes with the player to the login, where he is told.</summary>
public static class LostSession
{
    static LostSession() => ProcessState.OnReset(static () => Reason = SessionLoss.None);

    public static SessionLoss Reason { get; set; }

    /// <summary>What a failure on the way into the game means.</summary>
    public static SessionLoss After(Exception failure) => LoginAttempts.StatusOf(failure) switch
    {
        LoginAttempts.Banned => SessionLoss.Banned,
        LoginAttempts.TooOld => SessionLoss.TooOld,
        _ => LoginAttempts.IsSilence(failure) ? SessionLoss.NoAnswer : SessionLoss.InTrouble,
    };
}
