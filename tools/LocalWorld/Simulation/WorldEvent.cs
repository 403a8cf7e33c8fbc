namespace Velmora.LocalWorld.Simulation;

/// <summary>Something that is due.</summary>
/// <param name="GiveUp">Takes out what it came from, if it could not happen. None where that is gone by then in any case.</param>
internal sealed record WorldEvent(long At, Action Happen, Action? GiveUp = null);
