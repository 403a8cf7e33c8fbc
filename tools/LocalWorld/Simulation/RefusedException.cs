namespace Velmora.LocalWorld.Simulation;

/// <summary>The world says no, and nothing has changed. The message is a sentence for the player.</summary>
public sealed class RefusedException(string message, int status = 400) : Exception(message)
{
    /// <summary>The status of the answer. 401 and 403 are kept for rejected sessions.</summary>
    public int Status { get; } = status;

    /// <summary>What exactly was wrong, for clients that can show it in its place.</summary>
    public IReadOnlyDictionary<string, string>? Details { get; init; }
}
