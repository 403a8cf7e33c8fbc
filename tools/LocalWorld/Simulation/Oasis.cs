using Velmora.LocalWorld.Land;

namespace Velmora.LocalWorld.Simulation;

/// <summary>A place where something grows by itself. Free ones have animals, taken ones a village.</summary>
public sealed class Oasis
{
    /// <summary>A world gives out more than a million numbers in its months.</summary>
    private const int IdsFrom = 1_000_000_000;

    private const int Share = 25;

    /// <summary>Which animals live where: wood, clay, iron, crop.</summary>
    private static readonly int[][] Animals = [[3, 4, 6, 8], [2, 4, 5, 9], [1, 3, 7, 10], [1, 2, 8, 9]];

    private Oasis(Cell cell) => (Cell, Type) = (cell, cell.OasisType);

    public Cell Cell { get; }

    /// <summary>1 to 16: four kinds for each resource.</summary>
    public int Type { get; }

    /// <summary>Oases are places to go to like villages, so their numbers never meet.</summary>
    public int Id => IdsFrom + Cell.Id;

    public int? VillageId { get; private init; }

    public long TakenAt { get; private init; }

    /// <summary>The resource that it is known for: 1 wood to 4 crop.</summary>
    public int Resource => Oases.MainResource(Type);

    /// <summary>1, or 2 for one that adds to something twice.</summary>
    public int Richness => Oases.SecondResource(Type) == 0 ? 1 : 2;

    /// <summary>What it adds to wood, clay, iron and crop, in per cent.</summary>
    public int[] Bonus
    {
        get
        {
            var bonus = new int[4];
            bonus[Resource - 1] = Share;
            if (Oases.SecondResource(Type) is > 0 and var second)
                bonus[second - 1] += Share;
            return bonus;
        }
    }

    public static Oasis? At(Cell cell, TakenOasis? taken = null) => cell.Kind == CellKind.Oasis
        ? new Oasis(cell) { VillageId = taken?.VillageId, TakenAt = taken?.TakenAt ?? 0 }
        : null;

    public static bool IsId(int id) => id > IdsFrom;

    public static int CellId(int id) => id - IdsFrom;

    /// <summary>The animals of a free oasis that nobody has touched for some days: units 1 to 10 of the wild.</summary>
    public int[] AnimalsAfter(int days)
    {
        var units = new int[10];
        var kinds = Animals[Resource - 1];
        for (var i = 0; i < kinds.Length; i++)
            units[kinds[i] - 1] = Richness * (6 + 2 * Math.Min(days, 30)) / ((i + 1) * (i + 1));
        return units;
    }
}
