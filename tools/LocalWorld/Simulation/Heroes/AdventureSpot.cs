namespace Velmora.LocalWorld.Simulation.Heroes;

/// <summary>A place where something waits for a player's hero.</summary>
public sealed class AdventureSpot
{
    public int Id { get; set; }
    public int CellId { get; set; }

    /// <summary>0, or 1 for a hard one.</summary>
    public int Difficulty { get; set; }
}
