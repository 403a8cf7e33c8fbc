namespace Velmora.LocalWorld.Simulation;

/// <summary>The days on which a world changes.</summary>
internal static class Calendar
{
    public const int Artefacts = 58;
    public const int Plans = 120;
    public const int End = 220;

    public static long EndOf(long foundedAt) => foundedAt + End * 86_400L;
}
