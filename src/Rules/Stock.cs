using System.Numerics;

namespace Velmora.Rules;

/// <summary>
/// Stocks that grow or shrink by an hourly production. The screen counts in single precision;
/// the world counts in double, so that thousands of small steps lose nothing.
/// </summary>
public static class Stock
{
    /// <summary>How much more the crannies of Gauls hide.</summary>
    public const float GaulsCranny = 1.5f;

    public static T After<T>(T stock, int production, int capacity, T seconds) where T : IFloatingPoint<T> =>
        T.Clamp(stock + T.CreateChecked(production) / T.CreateChecked(3600) * seconds, T.Zero, T.CreateChecked(capacity));

    /// <summary>Seconds until the store is full, or empty when the production is negative; -1 when it never comes to that.</summary>
    public static int SecondsUntilSettled(float stock, int production, int capacity)
    {
        var remaining = production > 0 ? capacity - stock : stock;
        if (remaining <= 0 || production == 0)
            return -1;

        return (int)MathF.Ceiling(MathF.Abs(remaining / production) * 3600);
    }

    /// <summary>
    /// Seconds until a stock covers a cost; the largest number there is when nothing is produced. The fraction of the stock counts:
    /// without it a slow field would be said to need minutes more, and more again after each answer.
    /// </summary>
    public static int SecondsUntilEnough(float stock, int cost, int production)
    {
        if (stock >= cost)
            return 0;

        return production < 1 ? int.MaxValue : (int)MathF.Ceiling((cost - stock) / production * 3600);
    }
}
