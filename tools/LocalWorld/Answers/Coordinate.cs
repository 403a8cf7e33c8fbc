namespace Velmora.LocalWorld.Answers;

/// <summary>A place on the map, as clients write it.</summary>
internal sealed record Coordinate(int x, int y);
