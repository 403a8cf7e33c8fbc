using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation;

/// <summary>What a hero's experience makes of him.</summary>
internal static class Hero
{
    public const int Speed = 7;

    /// <summary>Health that comes back in a day, in per cent.</summary>
    public const int Recovery = 12;

    private const int PointsAtFirst = 4;
    private const int PointsForLevel = 3;

    /// <summary>Experience in all that a level needs.</summary>
    public static int ExperienceFor(int level) => (int)Rounding.To(40 * Math.Pow(level, 1.9), 10);

    public static int LevelFor(int experience)
    {
        var level = 0;
        while (ExperienceFor(level + 1) <= experience)
            level++;
        return level;
    }

    public static int PointsFor(int level) => PointsAtFirst + PointsForLevel * level;
}
