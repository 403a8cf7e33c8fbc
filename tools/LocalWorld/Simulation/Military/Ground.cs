namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>The place that is fought for.</summary>
internal sealed record Ground
{
    /// <summary>The type of building; 0 where there is no wall.</summary>
    public int Wall { get; init; }

    public int WallLevel { get; init; }

    /// <summary>How well the wall stands up to rams.</summary>
    public double Hardness { get; init; } = 1;

    /// <summary>The household guard.</summary>
    public int Guard { get; init; }

    /// <summary>Traps with nobody in them.</summary>
    public int FreeTraps { get; init; }

    /// <summary>How many people the two sides have; a small defender fights with more courage.</summary>
    public int AttackingPeople { get; init; }

    public int DefendingPeople { get; init; }

    /// <summary>Animals know no raids: one fights with them to the end.</summary>
    public bool IsWild { get; init; }
}
