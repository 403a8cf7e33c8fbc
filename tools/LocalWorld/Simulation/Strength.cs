using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation;

/// <summary>What a group of troops is worth, by the plain values of its units and the strength of its owner's hero.</summary>
internal static class Strength
{
    public static int Attack(Player owner, int tribe, IReadOnlyList<int> amounts) => Sum(tribe, amounts, static unit => unit.Attack) + OfHero(owner, amounts);

    /// <summary>The mean of the defences against foot and riders.</summary>
    public static int Defence(Player owner, int tribe, IReadOnlyList<int> amounts) =>
        Sum(tribe, amounts, static unit => unit.DefenceFoot + unit.DefenceRiders) / 2 + OfHero(owner, amounts);

    /// <summary>Crop an hour; the hero brings his own.</summary>
    public static int Upkeep(int tribe, IReadOnlyList<int> amounts) => Sum(tribe, amounts, static unit => unit.Upkeep);

    private static int OfHero(Player owner, IReadOnlyList<int> amounts) => amounts.ElementAtOrDefault(Units.Hero - 1) > 0 ? HeroBook.Power(owner) : 0;

    private static int Sum(int tribe, IReadOnlyList<int> amounts, Func<UnitType, int> value)
    {
        var sum = 0L;
        for (var i = 0; i < Math.Min(Units.Hero - 1, amounts.Count); i++)
            sum += amounts[i] == 0 ? 0 : (long)amounts[i] * value(Catalogue.Unit(tribe, i + 1));
        return Amounts.Together([sum]);
    }
}
