namespace Velmora.LocalWorld.Simulation;

/// <summary>Whose banner flies over an oasis.</summary>
public sealed record TakenOasis(int CellId, int VillageId, long TakenAt);
