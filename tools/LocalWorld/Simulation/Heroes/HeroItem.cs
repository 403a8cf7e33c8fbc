namespace Velmora.LocalWorld.Simulation.Heroes;

/// <summary>Things of one kind that a hero has.</summary>
public sealed class HeroItem
{
    public int Id { get; set; }
    public int Type { get; set; }
    public int Amount { get; set; }

    /// <summary>A place in his bag from 1; below 0 for what he wears.</summary>
    public int Place { get; set; }

    public bool IsWorn => Place < 0;
}
