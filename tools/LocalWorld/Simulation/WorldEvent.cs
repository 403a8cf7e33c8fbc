namespace Velmora.LocalWorld.Simulation;

/// <summary>Something that is due.</summary>
internal sealed record WorldEvent(long At, Action Happen);
