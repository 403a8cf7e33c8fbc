namespace Velmora.Rules;

/// <summary>The tribes by their numbers.</summary>
public static class Tribes
{
    public const int Romans = 1;
    public const int Germans = 2;
    public const int Gauls = 3;

    /// <summary>Wild animals.</summary>
    public const int Nature = 4;

    public const int Natives = 5;
    public const int Egyptians = 6;
    public const int Huns = 7;
    public const int Spartans = 8;

    /// <summary>Only they know how to build traps.</summary>
    public static int Trappers => Gauls;

    /// <summary>Those that players can choose.</summary>
    public static IReadOnlyList<int> Playable { get; } = [Romans, Germans, Gauls, Egyptians, Huns, Spartans];
}
