namespace Velmora.LocalWorld.Simulation;

/// <summary>What makes one world different from the next. It never changes once the world exists.</summary>
public sealed record WorldSettings
{
    public string Name { get; set; } = "Amber Coast";

    /// <summary>The number that the ground, the neighbours and all their names come from.</summary>
    public int Seed { get; set; } = 5;

    /// <summary>Cells along one side: 101, 201 and so on to 801.</summary>
    public int Size { get; set; } = 201;

    /// <summary>How many times as fast fields yield and builders work.</summary>
    public int Speed { get; set; } = 1;

    /// <summary>The player's name and password. Neighbours have none, so nobody can log in as one of them.</summary>
    public string PlayerName { get; set; } = "Maren";

    public int Tribe { get; set; } = 3;

    /// <summary>It begins some weeks old: the player has three villages, and so have his neighbours. Else everybody begins with one, now.</summary>
    public bool IsGrown { get; set; } = true;

    /// <summary>With this text clients prove that a video was watched. Their setting has to say the same.</summary>
    public string AdvertSalt { get; set; } = "the-town-crier-has-spoken";

    /// <summary>The neighbours do nothing by themselves, so that a test sees only what it orders.</summary>
    public bool IsQuiet { get; set; }
}
