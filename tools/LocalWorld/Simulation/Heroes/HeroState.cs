namespace Velmora.LocalWorld.Simulation.Heroes;

/// <summary>What is known of a player's hero, besides his experience.</summary>
public sealed class HeroState
{
    /// <summary>Points in fighting strength, attack bonus, defence bonus and resources.</summary>
    public int[] Points { get; set; } = new int[4];

    /// <summary>In per cent, as it was at <see cref="HealthAt"/>.</summary>
    public double Health { get; set; } = 100;

    public long HealthAt { get; set; }
    public bool IsDead { get; set; }

    /// <summary>When a dead one lives again; 0 while nobody has ordered it.</summary>
    public long RevivedAt { get; set; }

    /// <summary>The village that he comes home to.</summary>
    public int HomeId { get; set; }

    /// <summary>The resource that he makes: 1 to 4, or 0 for some of each.</summary>
    public int Resource { get; set; }

    /// <summary>He stays out of battles at home.</summary>
    public bool Hides { get; set; }

    /// <summary>"male" or "female"; the one that comes with his name until he chooses.</summary>
    public string? Gender { get; set; }

    /// <summary>The numbers of the parts of his face that were chosen, such as "male jaw".</summary>
    public Dictionary<string, int> Face { get; set; } = [];

    /// <summary>By their kind, when the things that help once a day were used last.</summary>
    public Dictionary<int, long> UsedAt { get; set; } = [];

    public Dictionary<string, string> Colours { get; set; } = [];
    public List<HeroItem> Items { get; set; } = [];
}
