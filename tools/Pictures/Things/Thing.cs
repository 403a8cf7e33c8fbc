namespace Velmora.Pictures;

/// <summary>Things that are shown by themselves: goods, values and what a hero finds. Each is about 1.6 wide and stands on the ground.</summary>
/// <param name="quality">0 to 2: the same thing of leather and iron, of bronze and steel, or of gold.</param>
internal sealed partial class Thing(int quality) : Figure(tribe: 1, seed: 3)
{
    private static readonly Material Silver = Wear.Smooth("#aab4be", 0.95f);
    private static readonly Material[] Metals = [Wear.DarkSteel, Wear.Steel, Wear.Gold];
    private static readonly string[] Cloths = ["#7a5a3a", "#2f5f9a", "#b5302c"];

    private static readonly Dictionary<string, (Action<Thing> Build, float Turn, float Height)> All = new()
    {
        ["wood"] = (static t => t.Wood(), -30, 26),
        ["clay"] = (static t => t.Bricks(), -30, 26),
        ["iron"] = (static t => t.Ingots(), -30, 26),
        ["crop"] = (static t => t.Sheaf(), -14, 12),
        ["upkeep"] = (static t => t.Bread(), -14, 12),
        ["gold"] = (static t => t.Coins(Wear.Gold), -30, 26),
        ["silver"] = (static t => t.Coins(Silver), -30, 26),
        ["culture"] = (static t => t.PaintedJar(), -14, 12),
        ["pop"] = (static t => t.Villager(), -14, 12),
        ["time"] = (static t => t.Hourglass(), -14, 12),
        ["attack"] = (static t => t.Swords(), -14, 12),
        ["defence"] = (static t => t.Large(Shield.Round, "#2f5f9a"), -14, 12),
        ["speed"] = (static t => t.Boots(), -14, 12),
        ["carry"] = (static t => t.Sack(), -14, 12),
    };

    private Material Metal => Metals[quality];

    internal static Material ClothOf(int quality) => Wear.Smooth(Cloths[quality]);

    public static IEnumerable<string> Names => All.Keys;

    /// <summary>One of the goods and values; null if there is none of that name.</summary>
    public static Func<int, SKBitmap>? Find(string name) =>
        All.TryGetValue(name, out var thing) ? size => Draw(0, thing.Build, size, thing.Turn, thing.Height) : null;

    public static SKBitmap Draw(int quality, Action<Thing> build, int size, float turn = -14, float height = 12)
    {
        var thing = new Thing(quality) { Cloth = ClothOf(quality) };
        build(thing);
        return Portrait.Draw(thing, size, turn, height);
    }

    /// <summary>A shield by itself, in a colour of its own if wanted.</summary>
    private void Large(Shield shield, string? colour = null)
    {
        if (colour is not null)
            Cloth = Wear.Smooth(colour, 0.2f);
        using var _ = At(0, 0, 0.7f, 0, 1.7f);
        Bear(shield);
    }
}
