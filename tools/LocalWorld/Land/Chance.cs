namespace Velmora.LocalWorld.Land;

/// <summary>Chance that always falls the same way: a number from 0 to 1 for a seed and a place.</summary>
internal static class Chance
{
    public static float Of(int seed, int x, int y) => (Hash(seed, x, y) >> 8) / (float)(1 << 24);

    public static uint Hash(uint seed, string text) => text.Aggregate(seed, (hash, letter) => Hash((int)hash, letter, 0));

    public static uint Hash(int seed, int x, int y)
    {
        var h = (uint)seed * 0x9E3779B1u ^ (uint)x * 0x85EBCA77u ^ (uint)y * 0xC2B2AE3Du;
        h = (h ^ h >> 15) * 0x2C1B3C6Du;
        h = (h ^ h >> 12) * 0x297A2D39u;
        return h ^ h >> 15;
    }
}
