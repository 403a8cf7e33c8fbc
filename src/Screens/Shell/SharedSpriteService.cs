/*
 * Builds the tables that lead from a number to the path of a picture, for general signs, troops
 * and buildings. The tables are filled once, when the service is made. Both building tables start
 * from the types in Silhouettes: the large one asks BuildingPicture for a number for each tribe
 * and type, the small one uses the silhouette's name.
 */
using System.Globalization;
using Velmora.Rules;

namespace DODezade.Services;

/// <inheritdoc cref="ISharedSpriteService"/>
public sealed class SharedSpriteService : Component, ISharedSpriteService
{
    private const int Tribes = 8;
    private const int UnitsOfTribe = 10;

    /// <summary>
    /// Keyed by building type. Types may share a picture, as 19 and 29 do. A type without an entry
    /// here, such as 12, is missing from the small icons and isn't asked for in the large ones.
    /// </summary>
    private static readonly Dictionary<int, string> Silhouettes = new()
    {
        [1] = "axe-in-stump",
        [2] = "clay-brick",
        [3] = "mine-wagon",
        [4] = "wheat",
        [5] = "hand-saw",
        [6] = "brick-pile",
        [7] = "furnace",
        [8] = "windmill",
        [9] = "bread",
        [10] = "wooden-crate",
        [11] = "granary",
        [13] = "anvil",
        [14] = "laurels",
        [15] = "claw-hammer",
        [16] = "tattered-banner",
        [17] = "trade",
        [18] = "banner",
        [19] = "barracks-tent",
        [20] = "horse-head",
        [21] = "catapult",
        [22] = "open-book",
        [23] = "cave-entrance",
        [24] = "lyre",
        [25] = "family-house",
        [26] = "queen-crown",
        [27] = "chest",
        [28] = "scales",
        [29] = "barracks-tent",
        [30] = "horse-head",
        [31] = "stone-wall",
        [32] = "hills",
        [33] = "wooden-fence",
        [34] = "stone-block",
        [35] = "barrel",
        [36] = "wolf-trap",
        [37] = "crested-helmet",
        [38] = "wooden-crate",
        [39] = "granary",
        [40] = "great-pyramid",
        [41] = "well",
        [42] = "stone-wall",
        [43] = "wooden-fence",
        [44] = "tower-flag",
        [45] = "aqueduct",
        [46] = "bandage-roll",
        [49] = "anchor",
    };

    /// <summary>0 people, 1 a village, 2 something that the player has.</summary>
    public SpriteCfg GeneralIcons { get; } = new() { name = "GeneralIcons", sprites = { [0] = "signs/pop", [1] = "symbols/village", [2] = "glyphs/check" } };

    /// <summary>
    /// The upper end counts 0 as well: 8 * 10 + 1 gives 81 numbers, from "units/0" to "units/80".
    /// </summary>
    public SpriteCfg TroopIcons { get; } = Numbered("TroopIcons", "units", Enumerable.Range(0, (Tribes * UnitsOfTribe) + 1));

    public SpriteCfg BuildingIcons { get; } = Numbered("BuildingIcons", "buildings",
        from tribe in Enumerable.Range(1, Tribes) from type in Silhouettes.Keys select BuildingPicture.Number(tribe, type, level: 1));

    public SpriteCfg BuildingIconsSmall { get; } = new() { name = "BuildingIconsSmall", sprites = Silhouettes.ToDictionary(static entry => entry.Key, static entry => $"symbols/{entry.Value}") };

    /// <summary>
    /// The number is both key and file name, so 17 in "units" becomes "units/17". Distinct is
    /// needed because ToDictionary throws on a repeated key, should two tribes yield the same
    /// picture number.
    /// </summary>
    private static SpriteCfg Numbered(string name, string folder, IEnumerable<int> numbers) => new()
    {
        name = name,
        sprites = numbers.Distinct().ToDictionary(static number => number, number => string.Create(CultureInfo.InvariantCulture, $"{folder}/{number}")),
    };
}
