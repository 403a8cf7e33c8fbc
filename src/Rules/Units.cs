using System.Globalization;

namespace Velmora.Rules;

/// <summary>How units are numbered: 1 to 10 in each tribe, 11 the hero, and one number that is unique over all tribes.</summary>
public static class Units
{
    public const int Ram = 7;
    public const int Catapult = 8;

    /// <summary>He persuades villages, and the next one founds them.</summary>
    public const int Chief = 9;

    public const int Settler = 10;
    public const int Hero = 11;

    /// <summary>The last one that a smithy makes stronger, and how far.</summary>
    public const int LastImproved = 8;

    public const int HighestLevel = 20;

    /// <summary>What everything costs in great barracks and great stables, times the usual.</summary>
    public const int GreatHallPrice = 3;

    public const int HeroId = 0;

    private static readonly int[] UpgradeExtra = [100, 100, 200, 160];

    /// <summary>The number in a server's identifier: one letter, then the number. <paramref name="known"/> when there is none.</summary>
    public static int Number(string? identifier, int known) =>
        identifier is { Length: > 1 } ? int.Parse(identifier.AsSpan(1), NumberStyles.None, CultureInfo.InvariantCulture) : known;

    public static int UniqueId(int tribe, int unit) => unit == Hero ? HeroId : (tribe - 1) * 10 + unit;

    /// <summary>The text key of a unit's name; amounts below two, unknown ones too, read as one.</summary>
    public static string TextKey(int uniqueId, int amount) => uniqueId == HeroId
        ? "truppen.hero"
        : "truppen.tid" + uniqueId.ToString(CultureInfo.InvariantCulture) + (amount >= 2 ? "p" : "");

    /// <summary>The unit that scouts for a tribe.</summary>
    public static int Scout(int tribe) => tribe switch
    {
        1 or 2 or 5 or 6 or 8 => 4,
        3 or 7 => 3,
        _ => throw new InvalidOperationException($"Unknown tribe id {tribe}"),
    };

    /// <summary>Merging troops costs their training so many times.</summary>
    public const int MergeFactor = 2;

    /// <summary>The last one that may be merged into another village's troops.</summary>
    public const int LastMerged = 6;

    public static bool CanMerge(int unit) => unit is >= 1 and <= LastMerged;

    /// <summary>Gold for merging troops whose training cost this many resources in all.</summary>
    public static int MergePrice(int resources, int divider, int multiplier, int minimum) =>
        Math.Max(minimum, multiplier * (int)MathF.Ceiling((float)resources / divider));

    /// <summary>What a smithy's level makes of a unit's attack or defence.</summary>
    public static double Sharpened(double strength, int level) => strength * (1 + 0.015 * Math.Max(0, level));

    /// <summary>Seconds that a smithy needs to bring a unit to a level.</summary>
    public static int UpgradeSeconds(int level, int smithyLevel, int trainingTime) =>
        (int)Math.Round((double)(MathF.Pow(level, 0.8f) * (Construction.LevelBonus(smithyLevel) * (3 * trainingTime + 1800))));

    /// <summary>What such an upgrade costs, in wood, clay, iron and crop.</summary>
    public static int[] UpgradeCost(int level, IReadOnlyList<int> trainingCost, int upkeep) =>
        [.. trainingCost.Zip(UpgradeExtra, (cost, extra) => Amounts.Scale(cost * 7 + extra, MathF.Pow(level, 0.8f) / Math.Max(1, upkeep), 5))];
}
