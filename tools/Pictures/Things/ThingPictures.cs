/*
 * Turns a picture name into a Recipe that draws the thing at whatever scale is asked for. Find
 * sends "things/" names to Thing.Find and looks item numbers up in Goods, Bag, Gear and at last
 * Weapons; an unknown name gives null. Nothing is drawn at that point: the lambdas keep the
 * builder and quality until the Recipe calls them. OwnerOf and QualityOf split a weapon's number
 * into its soldier and its grade.
 */
namespace Velmora.Pictures;

/// <summary>"things/wood" and the like are goods and values, "items/82" what a hero finds, by the number of its kind.</summary>
public static class ThingPictures
{
    private const float Size = 64;

    /// <summary>Items come in threes, each better than the last, from these numbers on.</summary>
    private static readonly (int First, Action<Thing> Build)[] Gear =
    [
        (1, static t => t.Wreath()), (4, static t => t.Hood()), (7, static t => t.Circlet()), (10, static t => t.WarHelm()), (13, static t => t.RoadHat()),
        (61, static t => t.Pouch()), (64, static t => t.Pennant()), (67, static t => t.Map()), (70, static t => t.Horse(isBridle: true)),
        (73, static t => t.Standard()), (76, static t => t.ShieldOf()), (79, static t => t.Horn()),
        (82, static t => t.Coat(Armour.Leather)), (85, static t => t.Coat(Armour.Scales)), (88, static t => t.Coat(Armour.Muscle)), (91, static t => t.Coat(Armour.Bands)),
        (94, static t => t.Horse(isBridle: false)), (97, static t => t.Boots()), (100, static t => t.Spurs()), (103, static t => t.Sandals()),
    ];

    /// <summary>
    /// Single items without grades; Find draws them at quality 0.
    /// </summary>
    private static readonly Dictionary<int, Action<Thing>> Bag = new()
    {
        [106] = static t => t.Salve(),
        [107] = static t => t.Scroll(),
        [108] = static t => t.Bucket(),
        [109] = static t => t.Tablets(),
        [110] = static t => t.Book(),
        [111] = static t => t.Jar(),
        [112] = static t => t.Bandage(hasCross: false),
        [113] = static t => t.Bandage(hasCross: true),
        [114] = static t => t.Cage(),
    };

    private static readonly Dictionary<int, string> Goods = new() { [145] = "wood", [146] = "clay", [147] = "iron", [148] = "crop" };

    /// <summary>Weapons belong to a kind of soldier and look like his: tribe and number, in threes from these numbers on.</summary>
    private static readonly (int First, (int Tribe, int Number)[] Soldiers)[] Weapons =
    [
        (16, [(1, 1), (1, 2), (1, 3), (1, 5), (1, 6), (3, 1), (3, 2), (3, 4), (3, 5), (3, 6), (2, 1), (2, 2), (2, 3), (2, 5), (2, 6)]),
        (115, [(6, 1), (6, 2), (6, 3), (6, 5), (6, 6), (7, 1), (7, 2), (7, 4), (7, 5), (7, 6)]),
        (149, [(8, 1), (8, 2), (8, 3), (8, 5), (8, 6)]),
    ];

    public static Recipe? Find(string name)
    {
        if (name.StartsWith("things/", StringComparison.Ordinal))
            return Thing.Find(name["things/".Length..]) is { } draw ? Make(draw) : null;
        // The name has to yield exactly one number; none or several give null.
        if (Name.Numbers(name, "items/") is not [var item])
            return null;
        // The names in Goods must be keys of Thing.All, since the result is used without a null
        // check.
        if (Goods.TryGetValue(item, out var good))
            return Make(Thing.Find(good)!);
        if (Bag.TryGetValue(item, out var build))
            return Make(size => Thing.Draw(0, build, size));
        foreach (var (first, make) in Gear)
        {
            // The distance from the first number is the quality: 5 lies in the three from 4, so it
            // is a hood of quality 1.
            if (item >= first && item < first + 3)
                return Make(size => Thing.Draw(item - first, make, size));
        }
        return OwnerOf(item) is { } soldier ? Make(size => Thing.Draw(QualityOf(item), thing => thing.WeaponOf(soldier), size)) : null;
    }

    /// <summary>What an item of this kind is in a hand.</summary>
    internal static Weapon WeaponOf(int item) => OwnerOf(item)?.Weapon ?? Weapon.None;

    private static Soldier? OwnerOf(int item)
    {
        foreach (var (first, soldiers) in Weapons)
        {
            if (item < first || item >= first + soldiers.Length * 3)
                continue;
            // Three numbers per soldier: item 120 is 5 past 115, and 5 / 3 = 1 gives the second
            // entry, tribe 6 number 2. First throws if Soldier.All has no such soldier, so the
            // table may only list existing ones.
            var (tribe, number) = soldiers[(item - first) / 3];
            return Soldier.All.First(soldier => soldier.Tribe == tribe && soldier.Number == number);
        }
        return null;
    }

    /// <summary>
    /// Last relies on Weapons being sorted by first number, and throws for items below 16. For item
    /// 120 it finds 115, and 5 % 3 makes quality 2.
    /// </summary>
    internal static int QualityOf(int item) => (item - Weapons.Last(weapons => item >= weapons.First).First) % 3;

    /// <summary>
    /// Rounds to whole pixels: a scale of 1.5 gives 96.
    /// </summary>
    private static Recipe Make(Func<int, SKBitmap> draw) => new(new(Size, Size), scale => draw((int)MathF.Round(Size * scale)));
}
