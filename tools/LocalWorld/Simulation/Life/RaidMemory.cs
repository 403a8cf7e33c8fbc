namespace Velmora.LocalWorld.Simulation.Life;

/// <summary>What a village knows of another that it has raided.</summary>
public sealed class RaidMemory
{
    public int VillageId { get; set; }

    /// <summary>Nobody sets out for it before.</summary>
    public long NotBefore { get; set; }

    /// <summary>How long it was avoided after the last bad raid; 0 after a good one.</summary>
    public int DaysAvoided { get; set; }
}
