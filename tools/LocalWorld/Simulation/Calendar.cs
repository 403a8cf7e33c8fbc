namespace Velmora.LocalWorld.Simulation;

/// <summary>The days on which a world changes.</summary>
internal static class Calendar
{
    public const int Artefacts = 58;
    public const int Plans = 120;
    public const int End = 220;

    /// <summary>A finished wonder ends a world before its last day.</summary>
    public static long EndOf(long foundedAt, Victory? victory) => victory?.Time ?? foundedAt + End * (long)Duration.Day;
}
