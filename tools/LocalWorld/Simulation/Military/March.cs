using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>Troops of a village on their way. The village that they belong to keeps and feeds them.</summary>
public sealed class March
{
    public int Id { get; set; }
    public MarchKind Kind { get; set; }
    public int FromCell { get; set; }
    public int ToCell { get; set; }

    /// <summary>Units 1 to 10, then the hero.</summary>
    public int[] Units { get; set; } = new int[11];

    public long StartedAt { get; set; }
    public long ArrivesAt { get; set; }

    /// <summary>What they bring home.</summary>
    public Goods Loot { get; set; }

    /// <summary>Caught animals that come along.</summary>
    public int[]? Animals { get; set; }

    /// <summary>The types of building that catapults aim at: 0 for none, 99 for any.</summary>
    public int[] Targets { get; set; } = new int[2];

    /// <summary>Scouts look at walls and houses instead of stores.</summary>
    public bool LooksAtDefences { get; set; }

    public bool IsFromAdventure { get; set; }

    /// <summary>They have turned round, and do so only once.</summary>
    public bool IsRecalled { get; set; }

    /// <summary>The hero will live where he arrives.</summary>
    public bool MovesHero { get; set; }

    /// <summary>0 to 3: how the one who is attacked has marked it.</summary>
    public int Mark { get; set; }

    public bool IsHostile => Kind is MarchKind.Attack or MarchKind.Raid or MarchKind.Scouting;
}
