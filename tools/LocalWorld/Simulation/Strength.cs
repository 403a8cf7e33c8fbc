using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation;

/// <summary>What a group of troops is worth, by the plain values of its units.</summary>
internal static class Strength
{
    public static int Attack(int tribe, IReadOnlyList<int> amounts) => Sum(tribe, amounts, unit => unit.Attack);

    /// <summary>The mean of the defences against foot and riders.</summary>
    public static int Defence(int tribe, IReadOnlyList<int> amounts) =>
        Sum(tribe, amounts, unit => unit.DefenceFoot + unit.DefenceRiders) / 2;

    /// <summary>Crop an hour; the hero brings his own.</summary>
    public static int Upkeep(int tribe, IReadOnlyList<int> amounts) => Sum(tribe, amounts, static unit => unit.Upkeep, units: 10);

    private static int Sum(int tribe, IReadOnlyList<int> amounts, Func<UnitType, int> value, int units = Units.Hero)
    {
        var sum = 0;
        for (var i = 0; i < Math.Min(units, amounts.Count); i++)
            sum += amounts[i] == 0 ? 0 : amounts[i] * value(Catalogue.Unit(tribe, i + 1));
        return sum;
    }
}
