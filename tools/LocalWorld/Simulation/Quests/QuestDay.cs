namespace Velmora.LocalWorld.Simulation.Quests;

/// <summary>What a player has done today.</summary>
public sealed class QuestDay
{
    /// <summary>Days since 1970.</summary>
    public int Number { get; set; }

    /// <summary>How much of each quest, by its name.</summary>
    public Dictionary<string, int> Counts { get; set; } = [];

    public List<string> Prizes { get; set; } = [];
}
