namespace Velmora.LocalWorld.Simulation.Alliances;

/// <summary>How far gifts have brought a bonus.</summary>
internal static class BonusSteps
{
    public const int Highest = 5;
    private const int FirstStep = 19_200;
    private const double Growth = 2.5;

    /// <summary>Resources in all that a step needs.</summary>
    public static int NeededFor(int step) => (int)Enumerable.Range(0, step).Sum(earlier => FirstStep * Math.Pow(Growth, earlier));

    public static int Reached(long donated) => Enumerable.Range(1, Highest).Count(step => donated >= NeededFor(step));

    /// <summary>In per cent.</summary>
    public static int Effect(BonusKind kind, int step) => step * (kind == BonusKind.MerchantCapacity ? 20 : 2);
}
