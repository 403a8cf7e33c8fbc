namespace Velmora.LocalWorld.Simulation;

/// <summary>All of a world that cannot be worked out again: what the file keeps.</summary>
public sealed class WorldState
{
    public WorldSettings Settings { get; set; } = new();
    public long FoundedAt { get; set; }

    /// <summary>Its first day as clients heard of it before anybody came; the identifier keeps it. None if that was <see cref="FoundedAt"/>.</summary>
    public long? KnownSince { get; set; }

    /// <summary>Nobody has logged in yet.</summary>
    public bool IsUntouched { get; set; }

    /// <summary>The moment until which everything has happened.</summary>
    public long Now { get; set; }

    /// <summary>Hours or days in which nobody asked for anything. Those that ended more than a day ago are forgotten.</summary>
    public List<Absence> Absences { get; set; } = [];

    public int LastId { get; set; }
    public Victory? Victory { get; set; }

    /// <summary>In which the player wants to be spoken to.</summary>
    public string Language { get; set; } = "en";

    public List<Player> Players { get; set; } = [];
    public List<Village> Villages { get; set; } = [];
    public List<Alliance> Alliances { get; set; } = [];

    /// <summary>The names of those that are gone: news speak of them for some time.</summary>
    public List<Alliance> Dissolved { get; set; } = [];

    public List<TakenOasis> Oases { get; set; } = [];
    public List<WildOasis> Wild { get; set; } = [];
    public List<Report> Reports { get; set; } = [];
    public List<Happening> Happenings { get; set; } = [];
    public List<Artefact> Artefacts { get; set; } = [];
    public List<Auction> Auctions { get; set; } = [];
    public List<Letter> Letters { get; set; } = [];
    public List<Relation> Relations { get; set; } = [];
    public List<Union> Unions { get; set; } = [];
    public List<Parting> Partings { get; set; } = [];

    /// <summary>A line for each day that the player has seen.</summary>
    public List<DayRecord> History { get; set; } = [];

    /// <summary>The player's place at the last midnight; 0 before the first.</summary>
    public int LastPlace { get; set; }

    /// <summary>The number of the week that runs; -1 before the first.</summary>
    public int Week { get; set; } = -1;

    public List<Session> Sessions { get; set; } = [];

    /// <summary>Those of the last minutes, so that no order happens twice.</summary>
    public List<GivenAnswer> GivenAnswers { get; set; } = [];
}
