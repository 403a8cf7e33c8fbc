/*
 * Turns the name of a part and its line of sizes, words and colour into calls on a Builder. Find
 * looks the name up and returns an action, which the caller runs with a builder and the line. An
 * entry reads sizes by position, often adds some growth per Stage, and passes the rest on. Entries
 * do not move to the place of the line themselves; they build where the builder stands, and a few
 * read the place to work out a length or a number.
 */
namespace Velmora.Pictures;

/// <summary>The parts that the table of buildings can name. Many grow with the stage of the building.</summary>
public static class BuildingParts
{
    /// <summary>
    /// Keys must match the name exactly, also in case. The materials at the end of the class are
    /// set after this table, which works because entries read them when they run, not when the
    /// table is filled.
    /// </summary>
    private static readonly Dictionary<string, Action<Builder, PartLine>> All = new()
    {
        // Houses: width, depth, height.
        ["house"] = House,
        ["tower"] = (b, p) =>
        {
            // Stage adds height but no width, so the bell, hung 1.12 times the half width before
            // the middle, stays in front of the wall. Its own heights are fixed from 1.95 to 2.25
            // and do not follow the tower.
            b.Tower(p[0], p[1] + 0.15f * b.Stage);
            if (p.Has("bell"))
                b.Turned(0, -p[0] * 1.12f, [(0.17f, 1.95f), (0.12f, 2.06f), (0.10f, 2.2f), (0.02f, 2.25f)], Stock.Gold, 9);
        },
        ["shed"] = (b, p) => b.Shed(p[0] + 0.1f * b.Stage, p[1], p[2]),
        ["stalls"] = (b, p) => b.Stalls(p[0], p[1], p[2]),
        ["vault"] = (b, p) => b.Vault(p[0] + 0.1f * b.Stage, p[1], p[2] + 0.1f * b.Stage),
        ["frame"] = (b, p) => b.Frame(p[0], p[1], p[2]),
        ["scaffold"] = (b, p) => b.Scaffold(p[0], p[1]),
        ["wonder"] = (b, p) => b.Wonder((int)p[0]),
        ["dome"] = (b, p) =>
        {
            // Climbs 0.1 per stage, as much as the height of "vault" grows, so a crown set on a
            // vault keeps its seat. Change both together.
            using var _ = b.At(0, 0, 0.1f * b.Stage);
            b.Crown(p[0]);
        },
        ["box"] = (b, p) => b.Layer(p[0], p[1], 0, p[2], b.Look.Stone, 0.08f),

        // Cloth: the height of a flag and the width of its cloth; width, depth, height.
        ["flag"] = (b, p) => b.Flag(p[0] + 0.07f * b.Stage, Cloth(p), p.Count > 1 ? p[1] : 0.75f),
        ["flagrow"] = (b, p) => b.Flags(p[0], (int)p[1] + b.Stage),
        ["flagarc"] = (b, p) => b.FlagArc(p[0], (int)p[1] + b.Stage),
        ["awning"] = (b, p) => b.Awning(p[0], p[1], p[2], Stripes(p)),
        ["stall"] = (b, p) =>
        {
            b.Awning(p[0], p[1], p[2], Stripes(p));
            // Moves the table and the wares forward under the awning, which is built before the
            // move and stays where it was.
            using var _ = b.At(0, -0.1f);
            b.Table(p[0] - 0.2f, 0.5f);
            // The number comes from the place, so a stall gets the same one each time while stalls
            // further along get others. At x 1.5 it is 40, as the cast drops the half.
            b.Wares(p[0] - 0.2f, 0.5f, (int)(p.Place.X * 7 + 30));
        },
        ["tent"] = (b, _) => b.Tent(),

        // Goods: number, length, radius.
        ["barrel"] = (b, p) => b.Barrel(p.Has("water")),
        ["casks"] = (b, _) => b.Casks(),
        ["crate"] = (b, p) => b.Crate(p[0]),
        ["sacks"] = (b, p) => b.Sacks((int)p[0]),
        ["logs"] = (b, p) => b.Logs((int)p[0], p[1], p[2]),
        ["planks"] = (b, p) => b.Planks((int)p[0], p[1]),
        ["bricks"] = (b, p) => b.Bricks((int)p[0]),
        ["ingots"] = (b, p) => b.Ingots((int)p[0] + (p[0] > 1 ? b.Stage : 0)),
        ["stones"] = (b, p) => b.Boulders((int)p[0]),
        ["block"] = (b, p) => b.Layer(p[0], p[1], 0, p[2], Stock.White),
        ["heap"] = (b, p) => b.Heap(p[0], p[1], p[2], Load(p) ?? Stock.Hay),
        ["pot"] = (b, p) => b.Pot(p.Colour ?? "#c0673c"),
        ["chest"] = (b, _) => b.Chest(),
        ["gold"] = (b, p) => b.GoldHeap(p[0]),
        ["wheel"] = (b, p) => b.Wheel(p[0]),
        ["cart"] = (b, p) => b.Cart(Load(p)),
        ["table"] = Table,

        // Crafts: radius, height.
        ["kiln"] = (b, p) => b.Kiln(p[0], p[1] + 0.1f * b.Stage),
        ["furnace"] = (b, p) => b.Furnace(p[0] + 0.12f * b.Stage),
        ["forge"] = (b, p) => b.Forge(p[0] + 0.1f * b.Stage),
        ["oven"] = (b, p) => b.Oven(p[0]),
        ["anvil"] = (b, _) => b.Anvil(),
        ["sawbench"] = (b, _) => b.SawBench(0.52f + 0.03f * b.Stage),
        ["windmill"] = (b, p) => b.Windmill(p[0] + 0.05f * b.Stage, p[1] + 0.12f * b.Stage, 1.5f + 0.08f * b.Stage),
        ["silo"] = (b, p) => b.Silo(p[0], p[1] + 0.08f * b.Stage),
        ["vat"] = (b, p) => b.Vat(p[0], p[1]),
        ["crane"] = (b, _) => b.Crane(),

        // The living.
        ["man"] = (b, p) => b.Man(p.Has("spear"), p.Has("hammer")),
        ["horse"] = (b, p) => b.Horse(p.Colour ?? "#9a6a3c"),
        ["statue"] = (b, p) => b.Statue(p[0], p.Has("white") ? Stock.White : Stock.Gold),
        ["tree"] = (b, _) => b.Tree(1),
        ["fir"] = (b, _) => b.Fir(1),
        ["oak"] = (b, p) => b.Broadleaf(1, p.Has("dark") ? Stock.DarkLeaves : Stock.Leaves),
        ["stump"] = (b, _) => b.Stump(),
        ["corn"] = (b, p) => b.Corn(p[0], p[1]),
        ["bush"] = (b, _) => b.Bush(1),
        ["tuft"] = (b, _) => b.Tuft(),
        ["garden"] = (b, p) => b.Garden(p[0], p[1]),

        // Arms.
        ["rack"] = (b, _) => b.Rack(),
        ["dummy"] = (b, _) => b.Dummy(),
        ["shield"] = (b, p) => b.Shield(p[0]),
        ["torch"] = (b, _) => b.Torch(),
        ["fire"] = (b, _) => b.Campfire(),
        ["catapult"] = (b, _) => b.Catapult(),
        ["rampart"] = (b, p) => b.Rampart(p[0]),
        ["pits"] = (b, p) => b.Pits(p[0], (int)p[1] + b.Stage),
        ["cage"] = (b, _) => b.Cage(),

        // Places. A fence and a pier end at the point that their sizes name.
        ["plot"] = (b, p) => b.Plot(p[0]),
        ["fence"] = (b, p) => b.Fence(p[0] - p.Place.X, p[1] - p.Place.Y),
        ["pier"] = (b, p) => b.Pier(p[0] - p.Place.X, p[1] - p.Place.Y),
        ["ring"] = (b, p) => b.Ring(p[0]),
        ["stands"] = (b, p) => b.Stands(p[0], (int)p[1]),
        ["steps"] = (b, p) => b.Steps(p[0], (int)p[1]),
        ["disc"] = (b, p) => b.Turned(0, 0, [(p[0], 0), (p[0], p[1]), (0.001f, p[1])], p.Has("base") ? b.Look.Base : b.Look.Paving, 24),
        ["column"] = (b, p) => b.Turned(0, 0, [(p[0] * 1.4f, 0), (p[0] * 1.4f, 0.08f), (p[0], 0.12f), (p[0] * 0.92f, p[1] + 0.06f * b.Stage)], Stock.White, 14),
        ["globe"] = (b, p) => b.Globe(p[0] + 0.02f * b.Stage),
        ["mound"] = (b, p) => b.Ball(default, V(p[0] + 0.1f * b.Stage, p[0] + 0.1f * b.Stage, p[1] + 0.1f * b.Stage), Stock.Turf, 0.10f, 1.6f, 16, -0.02f),
        ["rocks"] = (b, p) =>
        {
            // Centres the row: three rocks stand at x -0.62, 0 and 0.62. Odd ones stand 0.25
            // further back and are taller, 1.45 against 1.05. A size of 0 builds nothing.
            for (var i = 0; i < (int)p[0]; i++)
                b.Boulder(V(0.62f * (i - (p[0] - 1) / 2), 0.25f * (i % 2), 0.3f), V(0.62f, 0.55f, i % 2 == 0 ? 1.05f : 1.45f), Stock.Rock);
        },
        ["cellar"] = (b, _) =>
        {
            // A house gains 0.08 of depth per stage, which brings its front forward by 0.04.
            // Moving by the full 0.08 keeps the cellar ahead of that wall.
            using var away = b.At(0, -0.08f * b.Stage);
            b.Cellar();
        },
        ["bed"] = (b, _) => b.Bed(),
        ["well"] = (b, _) => b.Well(),
        ["trough"] = (b, p) => b.Trough(p[0], p[1], p[2]),
        ["aqueduct"] = (b, p) => b.Aqueduct(p[0], p[1]),
        ["basin"] = (b, p) => b.Basin(p[0]),
        ["pool"] = (b, p) => b.Pool(p[0]),
        ["ship"] = (b, _) => b.Ship(),
    };

    /// <summary>
    /// Never returns null: an unknown name throws, and the message lists the known names in order,
    /// so a typing error in the table can be mended from it.
    /// </summary>
    public static Action<Builder, PartLine> Find(string name) =>
        All.TryGetValue(name, out var build) ? build : throw new FormatException($"There is no part \"{name}\". There are: {string.Join(", ", All.Keys.Order())}.");

    private static void House(Builder builder, PartLine line)
    {
        // Grows all three sizes before anything is placed. At stage 3 a house is 0.42 wider, 0.24
        // deeper and 0.45 higher than its line says. The word "gate" also takes away the door,
        // since the gate fills that spot.
        var house = new House(line[0] + 0.14f * builder.Stage, line[1] + 0.08f * builder.Stage, line[2] + 0.15f * builder.Stage)
        {
            Door = line.Has("no-door") || line.Has("gate") ? null : line.Door,
            HasWindows = !line.Has("no-windows"),
            HasColumns = line.Has("columns"),
            HasChimney = line.Has("chimney"),
            IsHipped = line.Has("hipped"),
        };
        builder.House(house);
        if (!line.Has("gate"))
            return;
        // Uses the depth of the grown house, not of the line, so the gate stays 0.03 before the
        // front wall at every stage. It starts 0.02 below the top of the plinth, which leaves no
        // gap under it.
        using var _ = builder.At(0, -house.Depth / 2 - 0.03f, 0.2f);
        builder.Gate();
    }

    private static void Table(Builder builder, PartLine line)
    {
        // Cups, books and paper start from this height, but the loaves, the foam and the two
        // pieces on the plan use numbers of their own, such as 0.5 and 0.61. Move those too if it
        // changes.
        const float top = 0.42f;
        builder.Table(line[0], line[1]);
        // One kind of load per table: the first word that matches, in this order, wins, and a line
        // without any leaves the table bare.
        if (line.Has("bread"))
        {
            // Spreads five loaves over 72% of the table's width, from -0.36 to 0.36 on a table of
            // 1, and sets them in turn 0.05 before and behind the middle.
            for (var i = 0; i < 5; i++)
                builder.Ball(V(line[0] * (i * 0.18f - 0.36f), 0.1f * (i & 1) - 0.05f, 0.5f), V(0.13f, 0.09f, 0.08f), Bread, 0.05f, 2, 7);
        }
        else if (line.Has("mugs"))
        {
            // Gives mugs at -0.32, 0 and 0.32. The limit of 0.4 leaves room for rounding in the
            // sums, which could lose the last mug if it were 0.32. They do not scale, so the table
            // must be wider than about 0.81.
            for (var x = -0.32f; x < 0.4f; x += 0.32f)
            {
                builder.Turned(x, 0, [(0.08f, top), (0.085f, 0.6f)], Stock.Plank, 8);
                builder.Ball(V(x, 0, 0.61f), V(0.09f, 0.09f, 0.06f), Foam, 0.1f, 3, 6);
            }
        }
        else if (line.Has("books"))
        {
            // Two books lie side by side with a gap of 0.05, one 0.08 thick and one 0.05; like the
            // mugs they ignore the size of the table.
            builder.Box(-0.25f, -0.1f, top, 0, 0.1f, 0.5f, Red);
            builder.Box(0.05f, -0.1f, top, 0.3f, 0.1f, 0.47f, Stock.Paper);
        }
        else if (line.Has("plan"))
        {
            builder.Layer(0.72f, 0.44f, top, top + 0.015f, Stock.Paper);
            builder.Ball(V(0.1f, 0.05f, 0.46f), V(0.05f, 0.05f, 0.06f), builder.Look.Cloth, rows: 5);
            builder.Ball(V(-0.15f, -0.08f, 0.46f), V(0.05f, 0.05f, 0.06f), Blue, rows: 5);
        }
    }

    /// <summary>
    /// Without a colour this is null rather than a stock cloth, so the choice is left to the part
    /// that is called.
    /// </summary>
    private static Material? Cloth(PartLine line) => line.Colour is { } colour ? Stock.Cloth(colour) : null;

    private static Material? Stripes(PartLine line) => line.Colour is { } colour ? Stock.Cloth(colour, "#f4e6c4") : null;

    /// <summary>
    /// The first word that matches wins, so "hay" goes before "ore" if a line has both. With none
    /// of them it is null: "heap" then falls back to hay, while "cart" passes the null on.
    /// </summary>
    private static Material? Load(PartLine line) =>
        line.Has("hay") ? Stock.Hay : line.Has("clay") ? Stock.Clay : line.Has("ore") ? Stock.Ore : line.Has("sack") ? Stock.Sack : null;

    /// <summary>
    /// Shared by the tables of all builders, so these colours do not follow a tribe's Look, unlike
    /// the first piece on the plan, which takes its cloth.
    /// </summary>
    private static readonly Material Bread = new(Plain.Paint, "#d99a4a");
    private static readonly Material Foam = new(Plain.Paint, "#fff6e0");
    private static readonly Material Red = new(Plain.Paint, "#a83a2a");
    private static readonly Material Blue = new(Plain.Paint, "#3f7fae");
}
