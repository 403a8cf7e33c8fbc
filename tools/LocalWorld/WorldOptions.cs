using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld;

/// <summary>How a local world is started.</summary>
public sealed record WorldOptions
{
    /// <summary>The port on the loopback address; 0 takes any free one.</summary>
    public int Port { get; init; }

    /// <summary>What the player types to log in. The world is only reached from this machine.</summary>
    public string Password { get; init; } = "hearth";

    public WorldSettings Settings { get; init; } = new();

    public WorldClock Clock { get; init; } = WorldClock.Machine();

    /// <summary>
    /// What the player speaks now. Without it the world keeps to the language of his last login. Called on the threads of requests.
    /// </summary>
    public Func<string>? Language { get; init; }

    /// <summary>Where the world is kept between two starts; none keeps nothing.</summary>
    public string? File { get; init; }
}
