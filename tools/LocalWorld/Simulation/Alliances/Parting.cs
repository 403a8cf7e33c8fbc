namespace Velmora.LocalWorld.Simulation.Alliances;

/// <summary>An alliance has left a union, and the men whom both sides have lent each other come home a day later.</summary>
public sealed record Parting(int AllianceId, IReadOnlyList<int> FormerFriends, long HomeAt);
