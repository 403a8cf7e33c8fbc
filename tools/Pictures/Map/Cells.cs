/*
 * Makes the cells of flat land by pairing two functions: one gives colour, alpha and height for a
 * point of the ground, the other, Grow, sets up models on it. y runs south in the first and north
 * in the second, so a model at -0.5 stands on ground at 0.5. Directions name the sides where the
 * same land goes on: Border measures how far a point lies inside, noise frays that distance into
 * alpha, and Cut leaves the rest to the neighbour. Grass has no border and fills its cell.
 */
namespace Velmora.Pictures;

/// <summary>The kinds of flat land. All patterns repeat with the cell.</summary>
internal static class Cells
{
    private const int TreesPerRow = 4;

    private static readonly Vector3 Green = Light("#5c7e3a"), LightGreen = Light("#728f43"), Gleam = Light("#1a1e00");
    private static readonly Vector3 Corn = Light("#c9ae58"), DarkCorn = Light("#a8934a"), Clay = Light("#b07c4c"), DarkClay = Light("#9c6a40");
    private static readonly Vector3 Dune = Light("#dcbd7c"), DuneShade = Light("#c9a360"), DuneLight = Light("#ecd49a");
    private static readonly Vector3 Ash = Light("#57504a"), PaleAsh = Light("#6f665a"), Crack = Light("#2a2022"), Lava = Light("#ff7a2a");
    private static readonly Vector3 Moss = Light("#4c6c2e"), PaleMoss = Light("#5f7d38");

    private static readonly Material DesertRock = new(Nature.Rock, "#c08a58", "#a06a40", "#d8a870");
    private static readonly Material DarkRock = new(Nature.Rock, "#5a5450", "#453f40", "#6a6258");
    private static readonly Material DeadWood = new(Plain.Timber, "#3a302c", "#4a3e38");
    private static readonly Material Cactus = new(Plain.Paint, "#5f8a3a");

    /// <summary>What shows on each of the twelve kinds of grassland: the resource that it has most of.</summary>
    private static readonly string[] Riches = ["corn", "rocks", "", "clay", "trees", "much corn", "corn", "corn", "corn", "clay", "rocks", "trees"];

    public static Cell Grass(int kind, int variant)
    {
        // kind must lie from 0 to 11, or the index fails.
        var riches = Riches[kind];
        // Six places in two rows of three, each shifted by chance: columns at 0.20, 0.50 and 0.80
        // by up to 0.12, rows at 0.32 and 0.70 by up to 0.15.
        var all = Enumerable.Range(0, 6).Select(i => new Vector2(
            0.20f + 0.30f * (i % 3) + 0.24f * (Chance(i, variant, kind) - 0.5f),
            (i < 3 ? 0.32f : 0.70f) + 0.30f * (Chance(i, variant, kind + 50) - 0.5f))).ToArray();
        Vector2 Place(int i) => all[(i * (variant * 2 + 1) + variant) % all.Length];
        // The cell's frame would cut crowns above and shadows at the right.
        Vector2 PlaceOfTree(int i) => new(Place(i).X * 0.78f, -0.09f - Place(i).Y * 0.9f);

        return new((x, y) =>
        {
            var color = Meadow(x, y, out var height);
            if (riches.EndsWith("corn", StringComparison.Ordinal))
            {
                for (var i = 0; i < (riches == "corn" ? 2 : 4); i++)
                    color = Patch(color, x, y, Place(i), 0.135f, 0.3f + i * 1.3f + variant, Corn, DarkCorn, 16, 0.80f);
            }
            else if (riches == "clay")
            {
                color = Patch(color, x, y, Place(0), 0.12f, variant, Clay, DarkClay, 5, 0.75f);
                color = Patch(color, x, y, Place(2), 0.08f, variant, Clay, DarkClay, 5, 0.75f);
            }
            return (color, 1, height);
        })
        {
            Frame = new(Margin: 0),
            Grow = builder =>
            {
                for (var i = 0; i < 3; i++)
                {
                    var (x, y) = (PlaceOfTree(i).X, PlaceOfTree(i).Y);
                    if (riches == "trees")
                    {
                        for (var j = 0; j < 2; j++)
                            MapTree(builder, x + 0.05f * j, y - 0.04f * j, 0.115f, i == 1 ? Stock.DarkLeaves : Stock.Leaves);
                    }
                    else if (riches == "rocks")
                    {
                        builder.Boulder(V(x, y, 0), V(0.05f, 0.045f, 0.055f), Stock.Rock);
                        builder.Boulder(V(x + 0.06f, y - 0.03f, 0), V(0.03f, 0.03f, 0.035f), Stock.Rock);
                    }
                }
                // The pattern ends before &&, so variant 0 has no lone tree, be the riches empty
                // or clay.
                if (riches is "" or "clay" && variant > 0)
                    MapTree(builder, PlaceOfTree(3).X, PlaceOfTree(3).Y, 0.09f, Stock.Leaves);
            },
        };
    }

    public static Cell Sea(string directions, int variant) => new((x, y) =>
    {
        var distance = Border.Distance(x, y, directions);
        // Beyond its cell only open water is drawn: shores would lie over those of the neighbour.
        return Border.Cut(x, y, directions, Coast.Sea(x, y, distance), distance < 0.05f ? 0 : Border.Overlap);
    })
    {
        Relief = 0.3f,
        Grow = builder =>
        {
            if (variant == 1)
            {
                builder.Boulder(V(0.55f, -0.45f, 0), V(0.07f, 0.06f, 0.07f), Stock.Rock);
                builder.Boulder(V(0.64f, -0.50f, 0), V(0.04f, 0.04f, 0.04f), Stock.Rock);
            }
            else if (variant == 2)
            {
                using var _ = builder.At(0.5f, -0.55f, -0.015f, 20, 0.13f);
                builder.Ship();
            }
        },
    };

    /// <summary>A corner of land between two cells of sea, laid over the third one. East and south are 1.</summary>
    public static Cell SeaCorner(int east, int south) => new((x, y) =>
    {
        // Beyond the two sides that meet in this corner nothing is drawn, apart from an overlap of
        // 0.02. The other two sides need no cut, since the alpha below has faded out by 0.34.
        if ((east == 0 ? x < -0.02f : x > 1.02f) || (south == 0 ? y < -0.02f : y > 1.02f))
            return default;
        // The land is a mere point in the corner, so the distance from it serves as that from a
        // shore: Coast.Sea gives sand up to about 0.02 and water from about 0.034.
        var distance = new Vector2(x - east, y - south).Length();
        var (color, alpha, _) = Coast.Sea(x, y, distance);
        return (color, alpha * Step(0.34f, 0.20f, distance), 0);
    })
    {
        Relief = 0.3f,
    };

    public static Cell Desert(string directions, int variant) => new((x, y) =>
        Border.Cut(x, y, directions, Dunes(x, y, Border.Distance(x, y, directions))))
    {
        Frame = new(Above: 0.1f),
        Grow = builder =>
        {
            if (variant == 1)
            {
                using var _ = builder.At(0.5f, -0.55f);
                builder.Palm(0.13f);
            }
            else if (variant == 2)
            {
                foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(0.4f, -0.4f), (0.62f, -0.66f)])
                {
                    builder.Pole(V(x, y, 0), V(x, y, 0.11f), 0.02f, 0.018f, Cactus, 6);
                    builder.Pole(V(x + 0.035f, y, 0.04f), V(x + 0.035f, y, 0.085f), 0.013f, 0.012f, Cactus, 6);
                }
            }
            else if (variant == 3)
                builder.Boulder(V(0.45f, -0.5f, 0), V(0.06f, 0.05f, 0.06f), DesertRock);
        },
    };

    /// <summary>Rocks in the sand that nobody can settle on.</summary>
    public static Cell WildDesert() => new(static (x, y) => Dunes(x, y, MathF.Min(MathF.Min(x, 1 - x), MathF.Min(y, 1 - y)) + 0.12f))
    {
        Frame = new(Above: 0.1f),
        Grow = static builder =>
        {
            builder.Boulder(V(0.3f, -0.62f, 0), V(0.11f, 0.09f, 0.15f), DesertRock);
            builder.Boulder(V(0.42f, -0.68f, 0), V(0.06f, 0.06f, 0.07f), DesertRock);
            builder.Boulder(V(0.70f, -0.35f, 0), V(0.08f, 0.07f, 0.12f), DesertRock);
        },
    };

    /// <summary>The burnt land in the middle of the world.</summary>
    public static Cell Dark(string directions, int variant) => new((x, y) =>
    {
        var alpha = Ragged(x, y, Border.Distance(x, y, directions), 81);
        // Between two stones the nearest and the next are about equally far, so a small difference
        // marks a crack: full up to 0.02, gone from 0.10. 5 is both the factor and the period, or
        // the pattern would not meet itself at the cell's sides.
        var (nearest, next, _) = Stones(x * 5, y * 5, 83, 5);
        var crack = Step(0.10f, 0.02f, next - nearest);
        var color = Mix(Ash, PaleAsh, RepeatingClouds(x, y, 3, 84)) * (0.88f + 0.2f * RepeatingSpots(x * 30, y * 30, 30, 85));
        color = Mix(color, Crack, crack * 0.8f);
        color = Mix(color, Lava, crack * Step(0.58f, 0.72f, RepeatingClouds(x, y, 2, 86, 2)) * 0.75f);
        return Border.Cut(x, y, directions, (color, alpha, (next - nearest) * 0.6f));
    })
    {
        Frame = new(Above: 0.1f),
        Relief = 0.6f,
        Grow = builder =>
        {
            if (variant == 2)
                builder.Boulder(V(0.55f, -0.5f, 0), V(0.09f, 0.08f, 0.10f), DarkRock);
            for (var i = 0; i < 3 && variant == 1; i++)
            {
                // i * 7 % 3 is counted in whole numbers and gives 0, 1 and 2, which sets the feet
                // at y -0.4, -0.5 and -0.6.
                var foot = V(0.35f + i * 0.13f, -0.4f - i * 7 % 3 * 0.1f, 0);
                builder.Pole(foot, foot + V(0.02f, 0, 0.17f), 0.014f, 0.007f, DeadWood, 5);
                builder.Beam(foot + V(0.01f, 0, 0.10f), foot + V(0.07f, 0, 0.16f), 0.01f, 0.01f, DeadWood);
            }
        },
    };

    public static Cell Forest(string directions, int variant) => new((x, y) =>
    {
        var ragged = (RepeatingSpots(x * 14, y * 14, 14, 91) - 0.5f) * 0.14f;
        var alpha = Step(-0.06f, 0.08f, Border.Distance(x, y, directions) + ragged) * 0.95f;
        return Border.Cut(x, y, directions, (Mix(Moss, PaleMoss, RepeatingClouds(x, y, 4, 92)), alpha, 0));
    })
    {
        Frame = new(Above: 0.25f),
        Relief = 0.4f,
        Grow = builder =>
        {
            for (var row = 0; row < TreesPerRow; row++)
            {
                for (var column = 0; column < TreesPerRow; column++)
                {
                    // Odd rows are shifted by half a step, so trees do not line up in columns.
                    // Even the outermost stay within 0 to 1: column 3 of an odd row lies between
                    // 3.5 / 4 = 0.875 and 4 / 4 = 1.
                    var x = (column + 0.25f + row % 2 * 0.5f + 0.5f * (Chance(column, row, 93 + variant) - 0.5f)) / TreesPerRow;
                    var y = (row + 0.5f + 0.5f * (Chance(column, row, 94 + variant) - 0.5f)) / TreesPerRow;
                    var distance = Border.Distance(x, y, directions, 0.34f);
                    // A tree nearer to the border would stand where the ground frays out. From
                    // here up to 0.2 trees are drawn at 0.86 of their size.
                    if (distance < 0.075f)
                        continue;
                    var size = (0.185f + 0.035f * Chance(column, row, 96 + variant)) * (distance < 0.2f ? 0.86f : 1);
                    // Gives 0 to 9: 0 to 5 become firs, 6 a dark tree, 7 and 8 green ones and 9 an
                    // autumn one.
                    var kind = (int)(Chance(column, row, 97 + variant) * 10);
                    if (kind >= 6)
                        MapTree(builder, x, -y, size, kind == 9 ? Stock.AutumnLeaves : kind == 6 ? Stock.DarkLeaves : Stock.Leaves);
                    else
                    {
                        using var _ = builder.At(x, -y);
                        builder.Fir(size);
                    }
                }
            }
        },
    };

    private static Vector3 Meadow(float x, float y, out float height)
    {
        // The factor 24 equals the period passed with it, which lets the meadow repeat with the
        // cell; change both together, as with 40 and 26 below.
        var (patches, fine) = (RepeatingClouds(x, y, 3, 3), RepeatingSpots(x * 24, y * 24, 24, 5));
        var color = Mix(Green, LightGreen, Step(0.3f, 0.7f, patches)) * (0.92f + 0.14f * fine);
        height = patches * 0.3f + fine * 0.05f;
        return Mix(color, color * 1.2f + Gleam, Step(0.62f, 0.85f, RepeatingSpots(x * 40, y * 26, 40, 26, 7)) * 0.35f);
    }

    /// <summary>A small field in rows, turned by an angle.</summary>
    private static Vector3 Patch(Vector3 land, float x, float y, Vector2 place, float radius, float turn, Vector3 a, Vector3 b, float rows, float strength)
    {
        var way = new Vector2(x, y) - place;
        // Turns the point into the field's own axes, where 1 is the edge; the field is 0.72 as
        // wide across its rows as along them.
        var along = (way.X * Cos(turn) + way.Y * Sin(turn)) / radius;
        var across = (way.Y * Cos(turn) - way.X * Sin(turn)) / (radius * 0.72f);
        // The fourth power makes a rectangle with round corners, where a square would give an
        // ellipse, and the noise frays its edge by up to 0.15.
        var distance = MathF.Pow(MathF.Pow(along, 4) + MathF.Pow(across, 4), 0.25f) + (Spots(x * 7, y * 7, 51) - 0.5f) * 0.30f;
        var share = Step(1.06f, 0.86f, distance);
        if (share <= 0)
            return land;
        // rows is the pace of the sine, not a count: 16 over -1 to 1 gives 32 / 6.28, about five
        // stripes.
        var soil = Mix(a, b, 0.5f + 0.5f * Sin(across * rows)) * (0.92f + 0.16f * Spots(x * 30, y * 30, 52));
        // The last factor darkens the rim alone: a share of 0.5 gives 1 - 0.88 * 0.25 = 0.78,
        // while 0 and 1 give 1.
        return Mix(land, soil, share * strength) * (1 - 0.88f * share * (1 - share));
    }

    private static (Vector3 Color, float Alpha, float Height) Dunes(float x, float y, float distance)
    {
        var alpha = Ragged(x, y, distance, 71);
        // y and x have whole factors, 3 and 1, so the waves close over the cell's sides.
        var wave = Sin((y * 3 + x + RepeatingClouds(x, y, 2, 73) * 1.2f) * MathF.Tau);
        var color = Mix(Mix(Dune, DuneShade, Step(-0.2f, 0.9f, wave) * 0.75f), DuneLight, Step(0.55f, 1, -wave) * 0.5f);
        return (color * (0.95f + 0.12f * RepeatingSpots(x * 30, y * 30, 30, 74)), alpha, wave * 0.35f);
    }

    /// <summary>
    /// Alpha is 0 up to -0.10 and 1 from 0.02, after two noises have moved the distance by at most
    /// 0.06 + 0.03. WildDesert adds 0.12 to its distance, so its sand is still full at its own
    /// sides: 0.12 - 0.09 = 0.03. The seed after the given one is used too.
    /// </summary>
    private static float Ragged(float x, float y, float distance, int seed) =>
        Step(-0.10f, 0.02f, distance + (RepeatingSpots(x * 14, y * 14, 14, seed) - 0.5f) * 0.12f + (RepeatingSpots(x * 40, y * 40, 40, seed + 1) - 0.5f) * 0.06f);

    /// <summary>A tree with a low round crown, which still looks like one when it is ten pixels high.</summary>
    private static void MapTree(Builder builder, float x, float y, float size, Material leaves)
    {
        builder.Pole(V(x, y, 0), V(x, y, 0.6f * size), 0.11f * size, 0.08f * size, Stock.Trunk, 5);
        var crown = V(x, y, 1.25f * size);
        // A plain, darker ball fills the crown, so gaps between the leaves show shade rather than
        // what lies behind. "with" makes a copy, so the shared material keeps its pattern and
        // joint.
        builder.Ball(crown, V(0.62f, 0.62f, 0.60f) * size, leaves with { Pattern = Plain.Paint, A = leaves.A * 0.85f, Joint = Joint.None }, 0.1f, 2, 6);
        builder.Leaves(crown, V(0.70f, 0.70f, 0.66f) * size, leaves, 90, 0.15f * size);
    }
}
