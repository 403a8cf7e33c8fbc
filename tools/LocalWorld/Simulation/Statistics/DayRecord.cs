namespace Velmora.LocalWorld.Simulation.Statistics;

/// <summary>How the player stood at the end of a day.</summary>
/// <param name="Day">Of the world.</param>
public sealed record DayRecord(int Day, long Time, int Rank, int? AllianceRank, int Culture, int CultureADay)
{
    /// <summary>What the alliance had: attack and defence of its troops, points of attackers and defenders, enemies killed and own resources lost.</summary>
    public int[]? Allies { get; init; }
}
