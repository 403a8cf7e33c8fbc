namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>A free oasis that somebody has disturbed: the animals that were left, and since when it recovers.</summary>
public sealed class WildOasis
{
    public int CellId { get; set; }
    public long TouchedAt { get; set; }
    public int[] Animals { get; set; } = new int[10];

    /// <summary>What was left of its resource.</summary>
    public int Stock { get; set; }
}
