namespace Velmora.LocalWorld.Simulation;

/// <summary>All of a world that cannot be worked out again: what the file keeps.</summary>
public sealed class WorldState
{
    public WorldSettings Settings { get; set; } = new();
    public long FoundedAt { get; set; }

    /// <summary>The moment until which everything has happened.</summary>
    public long Now { get; set; }

    public int LastId { get; set; }
    public List<Player> Players { get; set; } = [];
    public List<Village> Villages { get; set; } = [];
    public List<Alliance> Alliances { get; set; } = [];
    public List<TakenOasis> Oases { get; set; } = [];
    public List<WildOasis> Wild { get; set; } = [];
    public List<Report> Reports { get; set; } = [];
    public List<Happening> Happenings { get; set; } = [];
    public List<Session> Sessions { get; set; } = [];
}
