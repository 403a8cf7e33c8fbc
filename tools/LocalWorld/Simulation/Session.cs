namespace Velmora.LocalWorld.Simulation;

/// <summary>A login that lasts. The cookie itself is never kept, only its fingerprint.</summary>
public sealed class Session
{
    public string Fingerprint { get; set; } = "";
    public int PlayerId { get; set; }

    /// <summary>Until when the cookie opens the world.</summary>
    public long ValidUntil { get; set; }

    /// <summary>Until when it can be exchanged for a fresh one.</summary>
    public long RenewableUntil { get; set; }
}
