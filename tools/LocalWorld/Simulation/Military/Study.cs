namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>What an academy or a smithy works on.</summary>
public sealed class Study : IQueued
{
    public int Id { get; set; }
    public int Unit { get; set; }

    /// <summary>The smithy level that it brings; 0 when the academy researches the unit itself.</summary>
    public int Level { get; set; }

    public long StartsAt { get; set; }
    public long EndsAt { get; set; }

    public bool IsResearch => Level == 0;
}
