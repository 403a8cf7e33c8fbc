namespace Velmora.Rules;

/// <summary>What the types of oases are good for. There are four for each resource: 1 to 4 for wood, up to 13 to 16 for crop.</summary>
public static class Oases
{
    private const int Crop = 4;

    /// <summary>How far from its village an oasis may lie, along both axes.</summary>
    public const int Reach = 3;

    /// <summary>Whether a village can hold an oasis. Nobody holds one across the world's edge.</summary>
    public static bool IsInReach((int X, int Y) village, (int X, int Y) oasis) =>
        Math.Max(Math.Abs(village.X - oasis.X), Math.Abs(village.Y - oasis.Y)) <= Reach;

    public static int MainResource(int type) => (type - 1) / 4 + 1;

    /// <summary>The resource that it helps besides: more of the same, or crop; 0 for none.</summary>
    public static int SecondResource(int type) => ((type - 1) % 4) switch
    {
        1 => MainResource(type),
        2 => Crop,
        _ => 0,
    };
}
