/*
 * Turns a comma-separated list of keys into an immutable description of a hero. Parse starts from
 * the defaults and has With read one key after another, each time into a changed copy, so a later
 * key overrides an earlier one that sets the same property. Unknown parts are skipped and unknown
 * colours keep the one already there, so neither makes a list fail.
 */
using System.Globalization;

namespace Velmora.Pictures;

/// <summary>How a hero looks, as numbers of variants and names of colours. What is not known falls back to the first variant.</summary>
public sealed record HeroLook
{
    /// <summary>
    /// The property defaults index these tables directly, so light, brown, blue and red have to
    /// stay in their tables, or no look can be created.
    /// </summary>
    private static readonly Dictionary<string, string> SkinColors = new() { ["light"] = "#e9b58f", ["tanned"] = "#c98a60", ["dark"] = "#8a5636" };
    private static readonly Dictionary<string, string> HairColors = new() { ["red"] = "#a05c2c", ["brown"] = "#4f3220", ["black"] = "#241a16", ["blond"] = "#c9974a", ["grey"] = "#a8a49c" };
    private static readonly Dictionary<string, string> EyeColors = new() { ["green"] = "#4f8a4a", ["brown"] = "#5a3a20", ["blue"] = "#4a7a9a", ["grey"] = "#6a7480" };
    private static readonly Dictionary<string, string> ClothColors = new()
    {
        ["red"] = "#b5342c",
        ["brown"] = "#7a5230",
        ["green"] = "#3f7f4a",
        ["grey"] = "#7a7f86",
        ["white"] = "#e8dfc8",
        ["blue"] = "#2f5f8a",
        ["bronze"] = "#a8703a",
    };

    public bool IsWoman { get; init; }

    public int Jaw { get; init; }

    public int Eyes { get; init; }

    public int Nose { get; init; }

    public int Mouth { get; init; }

    public int Ears { get; init; }

    public int Hair { get; init; }

    public int Brows { get; init; }

    /// <summary>
    /// Null means none, whereas 0 is a variant. A key without digits, such as "scar", gives 0 and
    /// not null; the same goes for Scar and Tattoo.
    /// </summary>
    public int? Beard { get; init; }

    public int? Scar { get; init; }

    public int? Tattoo { get; init; }

    public string SkinColor { get; init; } = SkinColors["light"];

    public string HairColor { get; init; } = HairColors["brown"];

    public string EyeColor { get; init; } = EyeColors["blue"];

    public string ClothColor { get; init; } = ClothColors["red"];

    /// <summary>Kinds of the items that the hero wears; 0 for none.</summary>
    public int Helmet { get; init; }

    public int Armour { get; init; }

    public int Boots { get; init; }

    public int Weapon { get; init; }

    public int LeftHand { get; init; }

    /// <summary>Reads the keys of the hero's layers, in any order: "female,base-light,jaw2-light,front-hair3-red,armor-85".</summary>
    public static HeroLook Parse(string keys)
    {
        var look = new HeroLook();
        foreach (var key in keys.Split(',', StringSplitOptions.RemoveEmptyEntries))
            look = look.With(key.Trim());
        return look;
    }

    private HeroLook With(string key)
    {
        // The part, its number and its colour.
        var end = key.IndexOfAny(['0', '1', '2', '3', '4', '5', '6', '7', '8', '9']);
        // From "front-hair3-red" this takes "front-hair", and the number 3 and the colour red
        // follow below. In "armor-85" the dash before the number is trimmed away.
        var part = (end < 0 ? key : key[..end]).TrimEnd('-');
        var rest = end < 0 ? "" : key[end..];
        var digits = rest.TakeWhile(char.IsAsciiDigit).Count();
        // Without digits, or with a number too large for int, parsing fails and gives 0. A sign is
        // not read either, so a parsed number is never negative and can pick an array entry by
        // remainder.
        var number = int.TryParse(rest.AsSpan(0, digits), NumberStyles.None, CultureInfo.InvariantCulture, out var found) ? found : 0;
        // Without a dash LastIndexOf gives −1 and this is the whole key, as in "eyes3"; the table
        // does not hold that, so the colour stays.
        var color = key[(key.LastIndexOf('-') + 1)..];
        // Weapons and things for the left hand share the part "itm" and are told apart by number:
        // 20 is a weapon, 77 goes to the left hand. Keys such as "base-light" have no digits, so
        // their part still holds the colour and they are matched by how they begin.
        return part switch
        {
            "female" => this with { IsWoman = true },
            "jaw" => this with { Jaw = number },
            "eyes" => this with { Eyes = number, EyeColor = EyeColors.GetValueOrDefault(color, EyeColor) },
            "nose" => this with { Nose = number },
            "mouth" => this with { Mouth = number },
            "ears" => this with { Ears = number },
            "brows" => this with { Brows = number },
            "front-hair" or "back-hair" => this with { Hair = number, HairColor = HairColors.GetValueOrDefault(color, HairColor) },
            "front-beard" => this with { Beard = number },
            "scar" => this with { Scar = number },
            "tattoo" => this with { Tattoo = number },
            "helmet" => this with { Helmet = number },
            "boots" => this with { Boots = number },
            "armor" => this with { Armour = number },
            "itm" when number is (>= 16 and <= 60) or >= 115 => this with { Weapon = number },
            "itm" => this with { LeftHand = number },
            _ when key.StartsWith("base-", StringComparison.Ordinal) => this with { SkinColor = SkinColors.GetValueOrDefault(color, SkinColor) },
            _ when key.StartsWith("basic-clothing-", StringComparison.Ordinal) => this with { ClothColor = ClothColors.GetValueOrDefault(color, ClothColor) },
            _ => this,
        };
    }
}
