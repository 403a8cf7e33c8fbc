namespace Velmora.LocalWorld.Simulation.Military;

/// <summary>Why troops are on their way. The numbers are those that clients send and read.</summary>
public enum MarchKind
{
    Attack = 3,
    Raid = 4,
    Reinforcement = 5,
    Scouting = 6,
    Return = 9,
    Settling = 10,
    Escape = 40,
    Adventure = 50,
    Forwarding = 72,
}
