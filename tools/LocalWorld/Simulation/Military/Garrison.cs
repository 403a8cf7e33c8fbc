namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>Troops that stand in somebody else's place: as helpers, or in his traps.</summary>
public sealed class Garrison
{
    /// <summary>The village that they belong to.</summary>
    public int HomeId { get; set; }

    public int[] Units { get; set; } = new int[11];
    public bool IsCaptive { get; set; }
    public long Since { get; set; }
}
