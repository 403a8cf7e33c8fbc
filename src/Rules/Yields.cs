namespace Velmora.Rules;

/// <summary>What is added to the hourly yield of fields, all rounded halves up.</summary>
public static class Yields
{
    /// <summary>What gold adds, in per cent.</summary>
    public const int GoldBonus = 25;

    /// <summary>A field at level 0.</summary>
    public const int OnBareGround = 3;

    /// <summary>
    /// The part of an amount that a percentage adds. Mills and the like add it to each field by itself, and so do oases; what
    /// both add is rounded apart, so that each can be told.
    /// </summary>
    public static int Part(int amount, double percent) => (int)Math.Round(amount * percent / 100, MidpointRounding.AwayFromZero);

    /// <summary>Gold adds to all that a village yields: fields with their helpers and oases, and the hero.</summary>
    public static int ForGold(int amount) => Part(amount, GoldBonus);

    /// <summary>The per cent that waterworks add to an oasis's bonus.</summary>
    /// <param name="effect">Of the waterworks, in per cent.</param>
    public static float ForWaterworks(float bonus, float effect) => (float)Math.Round((double)(bonus / 100 * effect), MidpointRounding.AwayFromZero);
}
