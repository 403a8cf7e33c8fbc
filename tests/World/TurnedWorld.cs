using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;

namespace Velmora.Tests.World;

/// <summary>A world whose clock only the test turns.</summary>
internal static class TurnedWorld
{
    public static WorldServer Start(string? file = null, WorldClock? clock = null, WorldSettings? settings = null) => WorldServer.Start(new WorldOptions
    {
        Clock = clock ?? WorldClock.ByHand(DateTimeOffset.FromUnixTimeSeconds(1_800_000_000)),
        File = file,
        Settings = settings ?? new WorldSettings { Size = 101 },
    });
}
