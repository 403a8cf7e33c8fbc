namespace Velmora.LocalWorld.Simulation.Artefacts;

/// <summary>An old thing of power, and all who have had it.</summary>
public sealed class Artefact
{
    public int Id { get; set; }

    /// <summary>The place of its kind in the table.</summary>
    public int Type { get; set; }

    public int VillageId { get; set; }
    public long TakenAt { get; set; }
    public List<FormerOwner> Former { get; set; } = [];
}

public sealed record FormerOwner(int PlayerId, int VillageId, long TakenAt);
