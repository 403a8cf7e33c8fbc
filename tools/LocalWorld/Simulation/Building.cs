namespace Velmora.LocalWorld.Simulation;

/// <summary>What stands on a slot of a village: fields on 1 to 18, houses on 19 to 39, the wall on 40, a harbour on 44.</summary>
public sealed class Building
{
    public int Slot { get; set; }

    /// <summary>The type; 0 on an empty slot.</summary>
    public int Type { get; set; }

    /// <summary>0 while its first level is being built.</summary>
    public int Level { get; set; }

    public long ChangedAt { get; set; }
}
