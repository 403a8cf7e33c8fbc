namespace Velmora.Rules;

/// <summary>What it takes to found a village.</summary>
public static class Settling
{
    public const int Settlers = 3;

    /// <summary>Of each resource.</summary>
    public const int Baggage = 750;

    /// <summary>At which levels a residence, palace or command centre opens a place for one more village.</summary>
    public static IReadOnlyList<int> Levels(int seat) => seat == BuildingTypes.Palace ? [10, 15, 20] : [10, 20];
}
