namespace Velmora.LocalWorld.Simulation;

/// <summary>What a player tells about himself, and what he keeps for himself about others.</summary>
public sealed class PlayerProfile
{
    public const int MostIgnored = 20;

    /// <summary>As the wire names it; none until he chooses one.</summary>
    public string? Gender { get; set; }

    public string Location { get; set; } = "";
    public bool ShowsFlag { get; set; } = true;

    /// <summary>Two columns.</summary>
    public string[] Texts { get; set; } = ["", ""];

    public List<string> Languages { get; set; } = [];

    /// <summary>Notes about others, by their numbers.</summary>
    public Dictionary<int, string> Notes { get; set; } = [];

    public List<int> Ignored { get; set; } = [];
    public List<Sitting> Sitters { get; set; } = [];

    /// <summary>The tabs that windows open with.</summary>
    public Dictionary<string, string> Tabs { get; set; } = [];
}

/// <summary>Somebody who may play for a player.</summary>
public sealed class Sitting
{
    public int Id { get; set; }
    public int PlayerId { get; set; }
    public long Since { get; set; }

    /// <summary>What he may do, by the names of the wire.</summary>
    public List<string> Rights { get; set; } = [];
}
