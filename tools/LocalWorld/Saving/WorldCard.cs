/*
 * Repeats some of WorldState's properties under the same names, so that WorldJson can read a card
 * straight from a world's file and skip the rest; renaming one here alone would leave it unfilled.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Saving;

/// <summary>The little of a world that a list tells, without opening it.</summary>
internal sealed record WorldCard
{
    public WorldSettings Settings { get; set; } = new();
    public long FoundedAt { get; set; }
    public long? KnownSince { get; set; }
    public long Now { get; set; }
    public bool IsUntouched { get; set; }
    public Victory? Victory { get; set; }

    public static WorldCard Of(WorldState state) =>
        new() { Settings = state.Settings, FoundedAt = state.FoundedAt, KnownSince = state.KnownSince, Now = state.Now, IsUntouched = state.IsUntouched, Victory = state.Victory };
}
