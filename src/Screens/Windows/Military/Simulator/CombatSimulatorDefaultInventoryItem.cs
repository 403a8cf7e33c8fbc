namespace DODezade.UIComponents.Popups.CombatSimulator;

/// <param name="id">The kind of the item.</param>
/// <param name="quality">1 to 3; 0 in the bag.</param>
public readonly record struct ItemData(int id, int quality);

/// <param name="title">The key of what these have in common.</param>
public sealed record DefaultInventoryItem(string title, IReadOnlyList<ItemData> data)
{
    /// <summary>What stands above them, where the title is also the name of one of them.</summary>
    public string heading { get; init; } = title;

    public static string KeyOf(int item) => FormattableString.Invariant($"items.item{item}");

    public static string PictureOf(int item) => FormattableString.Invariant($"items/{item}");
}

/// <summary>All things that a hero can take into a battle on paper, whether the player has them or not.</summary>
public static class CombatSimulatorDefaultInventoryItem
{
    public static readonly DefaultInventoryItem ArmourHealthIds = Three("items.item83", 82, "combatSimulator_mendingCoats");
    public static readonly DefaultInventoryItem ArmourScaleIds = Three("items.item86", 85, "combatSimulator_scaleCoats");
    public static readonly DefaultInventoryItem ArmourPlateIds = Three("items.item89", 88, "combatSimulator_breastplates");
    public static readonly DefaultInventoryItem ArmourSegmentedIds = Three("items.item92", 91, "combatSimulator_bandArmour");
    public static readonly DefaultInventoryItem UtilityShield = Three("items.item77", 76, "combatSimulator_shields");
    public static readonly DefaultInventoryItem UtilityHorn = Three("items.item80", 79, "combatSimulator_horns");

    public static readonly IReadOnlyList<DefaultInventoryItem> Bag = [new("hero.heroInventory", [new(112, 0), new(113, 0)])];
    public static readonly IReadOnlyList<DefaultInventoryItem> Utility = [UtilityShield, UtilityHorn];
    public static readonly IReadOnlyList<DefaultInventoryItem> Armour = [ArmourScaleIds, ArmourPlateIds, ArmourSegmentedIds, ArmourHealthIds];

    // Each weapon makes one unit of its tribe stronger.
    public static readonly IReadOnlyList<DefaultInventoryItem> Tribe1Weapons = Weapons(16, 1, 2, 3, 5, 6);
    public static readonly IReadOnlyList<DefaultInventoryItem> Tribe2Weapons = Weapons(46, 11, 12, 13, 15, 16);
    public static readonly IReadOnlyList<DefaultInventoryItem> Tribe3Weapons = Weapons(31, 21, 22, 24, 25, 26);
    public static readonly IReadOnlyList<DefaultInventoryItem> Tribe6Weapons = Weapons(115, 51, 52, 53, 55, 56);
    public static readonly IReadOnlyList<DefaultInventoryItem> Tribe7Weapons = Weapons(130, 61, 62, 64, 65, 66);
    public static readonly IReadOnlyList<DefaultInventoryItem> Tribe8Weapons = Weapons(149, 71, 72, 73, 75, 76);

    /// <summary>None for animals and the old people.</summary>
    public static IReadOnlyList<DefaultInventoryItem> WeaponsOf(OwnPlayer.TribeId tribe) => tribe switch
    {
        OwnPlayer.TribeId.Romans => Tribe1Weapons,
        OwnPlayer.TribeId.Germans => Tribe2Weapons,
        OwnPlayer.TribeId.Gauls => Tribe3Weapons,
        OwnPlayer.TribeId.Egyptians => Tribe6Weapons,
        OwnPlayer.TribeId.Huns => Tribe7Weapons,
        OwnPlayer.TribeId.Spartans => Tribe8Weapons,
        _ => [],
    };

    /// <summary>1 for what is nowhere in the list.</summary>
    public static int FindQuality(IEnumerable<DefaultInventoryItem> data, int id) =>
        data.SelectMany(static group => group.data).Where(item => item.id == id).Select(static item => item.quality).LastOrDefault(1);

    private static DefaultInventoryItem Three(string title, int first, string? heading = null) =>
        new(title, [new(first, 1), new(first + 1, 2), new(first + 2, 3)]) { heading = heading ?? title };

    private static DefaultInventoryItem[] Weapons(int first, params ReadOnlySpan<int> units)
    {
        var groups = new DefaultInventoryItem[units.Length];
        for (var i = 0; i < units.Length; i++)
            groups[i] = Three(FormattableString.Invariant($"truppen.tid{units[i]}"), first + i * 3);
        return groups;
    }
}
