namespace Velmora.LocalWorld.Land;

/// <summary>Who can live on a cell, by the numbers of the map file.</summary>
public enum CellKind : byte
{
    Valley = 0,
    Wilderness = 1,
    Oasis = 2,
}
