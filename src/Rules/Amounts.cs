namespace Velmora.Rules;

/// <summary>Rounding of costs, refunds and loads, one resource at a time; shares.</summary>
public static class Amounts
{
    /// <summary>An amount times a factor, to the nearest multiple of <paramref name="step"/>.</summary>
    public static int Scale(int amount, float factor, int step) =>
        step * (int)Math.Round((double)(amount * factor / step));

    /// <summary>What an upgrade of a unit to this level costs, or gives back, of the unit's base cost.</summary>
    public static int AtUnitLevel(int amount, int level) => level == 0 ? amount : Scale(amount, MathF.Pow(level, 0.8f), 5);

    /// <summary>How often a cost fits into a stock; the largest number there is for a cost of nothing.</summary>
    public static int HowOften(int stock, int cost) => cost == 0 ? int.MaxValue : stock / cost;

    /// <summary>All together. Who tries out what cannot be may choose the largest number there is, and more than once.</summary>
    public static int Together(IEnumerable<long> amounts) => (int)Math.Min(amounts.Sum(), int.MaxValue);

    /// <summary>How much of the whole a part is, from 0 to 1; 0 of nothing at all.</summary>
    public static float Share(float part, float whole) => part / whole is var share && float.IsNaN(share) ? 0 : Math.Clamp(share, 0, 1);
}
