namespace Velmora.LocalWorld.Land;

/// <summary>What covers a cell, by the numbers of the map file.</summary>
public enum Ground : byte
{
    Hill = 2,
    Lake = 3,
    Grassland = 4,
    Clay = 5,
    Forest = 6,
    Volcano = 7,
    Sea = 8,
    Desert = 9,
    DesertWild = 10,
}
