namespace Velmora.Game.Backend;

/// <summary>One question or command across all its attempts, from the first failure to its end.</summary>
internal abstract class FailedRequest
{
    /// <summary>Why the last attempt failed.</summary>
    public FailureType Reason { get; set; }

    /// <summary>How often it was kept to be sent again.</summary>
    public int Attempts { get; set; }

    /// <summary>When it failed for the first time.</summary>
    public double Since { get; } = Clock.RealTime;

    /// <summary>Not under way.</summary>
    public bool IsWaiting { get; set; }

    /// <summary>The session that asked has ended, and nobody waits any more.</summary>
    public bool IsForgotten => LastAttempt.Session != Http.Session;

    public abstract HttpRequest LastAttempt { get; }

    public abstract void Resend(string cookie);

    /// <summary>Tells the caller of the failure.</summary>
    public abstract void GiveUp();
}
