namespace Velmora.Rules;

/// <summary>What it takes to found a village.</summary>
public static class Settling
{
    public const int Settlers = 3;

    /// <summary>Of each resource.</summary>
    public const int Baggage = 750;
}
