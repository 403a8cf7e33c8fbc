namespace Velmora.LocalWorld.Simulation;

/// <summary>A time in which the player wasn't there.</summary>
public sealed record Absence(long From, long Until);
