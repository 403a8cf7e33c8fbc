namespace Velmora.LocalWorld.Simulation;

/// <summary>Whose banner flies over an oasis.</summary>
public sealed record TakenOasis(int CellId, int VillageId, long TakenAt)
{
    public double Loyalty { get; set; } = 100;

    /// <summary>When its village gives it up, if it does.</summary>
    public long? EndsAt { get; set; }

    public List<Garrison> Guests { get; set; } = [];
}
