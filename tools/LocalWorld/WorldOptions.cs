using System.Net.Sockets;
using System.Security.Cryptography;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld;

/// <summary>How a local world is started.</summary>
public sealed record WorldOptions
{
    /// <summary>The port on the loopback address; 0 takes any free one.</summary>
    public int Port { get; init; }

    /// <summary>What the player types to log in; without one that somebody chose, another one each time.</summary>
    public string Password { get; init; } = NewPassword();

    public WorldSettings Settings { get; init; } = new();

    public WorldClock Clock { get; init; } = WorldClock.Machine();

    /// <summary>
    /// No world begins before that, whatever the clock shows: one from years ago would have ended as soon as somebody puts the clock right.
    /// </summary>
    public DateTimeOffset Earliest { get; init; }

    /// <summary>
    /// What the player speaks now. Without it the world keeps to the language of his last login. Called on the threads of requests.
    /// </summary>
    public Func<string>? Language { get; init; }

    /// <summary>Where the world is kept between two starts; none keeps nothing.</summary>
    public string? File { get; init; }

    /// <summary>
    /// Whether another program keeps worlds in that folder by now: whoever has deleted it while this one is open has begun anew there.
    /// From then on nothing is written. Asked on a thread of its own.
    /// </summary>
    public Func<bool>? IsReplaced { get; init; }

    /// <summary>Told true when the file cannot be written, and false when it can again. Called on a thread of its own.</summary>
    public Action<bool>? SavingFailed { get; init; }

    /// <summary>Told when a world could not go on as it was left. Called on a thread of its own.</summary>
    public Action<KeptWorld>? WasKept { get; init; }

    /// <summary>Told how far a world is that lives through days in which nobody was there: 0 to 1. Called on the thread of whoever waits for it.</summary>
    public Action<double>? CatchesUp { get; init; }

    /// <summary>Where it answers, if somebody listens there for it already; <see cref="Port"/> doesn't count then.</summary>
    public Socket? Door { get; init; }

    /// <summary>Puts a new version of the file in the old one's place. Some systems refuse that while another program reads the old one.</summary>
    internal Action<string, string> Replace { get; init; } = static (fresh, path) => System.IO.File.Move(fresh, path, overwrite: true);

    /// <summary>Seconds for which a file is tried again that another program holds: longer than most do, shorter than a client waits for an answer.</summary>
    internal double Patience { get; init; } = 5;

    /// <summary>The first day of a new world as a list has told it already; see <see cref="WorldState.KnownSince"/>.</summary>
    internal long? KnownSince { get; init; }

    public static string NewPassword() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(8));
}
