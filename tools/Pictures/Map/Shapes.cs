/*
 * Models the lakes, hills, clay pits and the volcano that span several cells, and renders them at
 * a given scale. Inside gives the uneven outline of the first three, while the volcano has an
 * ellipse of its own. Hill, ClayPit and Volcano each define a height and a look over the cells and
 * hand them to Raise, which builds the terrain, lets an optional step add plants or boulders, and
 * draws it. Lake goes through Cell instead. Heights and outlines take y running south, but the
 * scene has it running north, hence the many sign changes.
 */
namespace Velmora.Pictures;

/// <summary>Lakes, hills and pits that lie on several cells.</summary>
internal static class Shapes
{
    /// <summary>
    /// Used by Raise, and so for hills, pits and the volcano but not for lakes.
    /// </summary>
    private static readonly Quality Quality = new() { Samples = 2, SkyRays = 36, SunRays = 8, Ink = 0, Edge = 0 };

    private static readonly Vector3 Grass = Light("#66883a"), LightGrass = Light("#7f9a45"), Rock = Light("#b3a48e"), DarkRock = Light("#8d7f70"), Snow = Light("#f4f4f2");
    private static readonly Vector3 Clay = Light("#c98d58"), DarkClay = Light("#b3704a"), Wall = Light("#9a4c2c"), LightWall = Light("#b5633c"), Rim = Light("#8b9a4e");
    private static readonly Vector3 Ash = Light("#7d6f68"), DarkAsh = Light("#5a4e4c"), Crust = Light("#2e2424"), Lava = Light("#ff5a1a"), HotLava = Light("#ffc63a"), Foot = Light("#6b8a3d");
    private static readonly Material ClayRock = new(Nature.Rock, "#b5714a", "#96563a", "#c98d68");
    private static readonly Material Reed = new(Plain.Paint, "#6f8f3a");

    /// <summary>
    /// The frames stand apart from the drawing because MapPictures needs size and pivot before
    /// anything is drawn. Rows come first here, whereas MapFrame takes columns first.
    /// </summary>
    public static MapFrame LakeFrame(int rows, int columns) => new(columns, rows, Above: 0.1f);

    /// <summary>
    /// The extra 0.9 to the north holds the peaks: two rows and three columns give a picture of 3.6
    /// by 3.5 cells.
    /// </summary>
    public static MapFrame HillFrame(int rows, int columns) => new(columns, rows, 0.3f, 0.9f);

    public static MapFrame ClayFrame(int rows, int columns) => new(columns, rows, 0.3f, 0.1f);

    /// <summary>
    /// Five columns and four rows have to agree with the entry in MapPictures and with the centre
    /// and axes in Volcano, since none of these is derived from another.
    /// </summary>
    public static readonly MapFrame VolcanoFrame = new(5, 4, 0.3f, 1.3f);

    public static SKBitmap Lake(int rows, int columns, int seed, Lighting light, float scale) =>
        new Cell((x, y) => Coast.Lake(x, y, Inside(x, y, columns, rows, seed)))
        {
            Frame = LakeFrame(rows, columns),
            Relief = 0.3f,
            Grow = builder =>
            {
                // Three tries for each cell of the lake. Most of the surface fails the test below,
                // so fewer things appear.
                for (var i = 0; i < columns * rows * 3; i++)
                {
                    var (x, y) = (Chance(i, seed, 3) * columns, Chance(i, seed, 4) * rows);
                    // Inside is 0 at the shore, so this keeps a narrow band along it, a little
                    // wider on the land side.
                    if (Inside(x, y, columns, rows, seed) is <= -0.04f or >= 0.03f)
                        continue;
                    if (Chance(i, seed, 5) < 0.5f)
                        builder.Boulder(V(x, -y, 0), V(0.045f, 0.04f, 0.045f), Stock.Rock);
                    else
                    {
                        // A tuft of five reeds: the feet stand 0.02 apart and the tips 0.024, so
                        // it fans out.
                        for (var j = 0; j < 5; j++)
                            builder.Pole(V(x + 0.02f * j, 0.01f * (j & 1) - y, 0), V(x + 0.024f * j, -y, 0.09f), 0.006f, 0.003f, Reed, 4);
                    }
                }
            },
        }.Draw(light, scale);

    /// <summary>A group of peaks with ridges, snow on the highest and firs at their feet.</summary>
    public static SKBitmap Hill(int rows, int columns, int seed, Lighting light, float scale)
    {
        var peaks = Peaks(rows, columns, seed);
        // Peaks grow with the smaller side of the hill, so from 12 cells on the snow begins
        // higher.
        var snow = columns * rows >= 12 ? 0.98f : 0.84f;
        // The 0.12 more than makes up for the 0.10 that Inside takes off. The shifted seed gives
        // hills outlines of their own.
        float Edge(float x, float y) => Inside(x, y, columns, rows, seed + 40) + 0.12f;
        float Height(float x, float y)
        {
            var height = 0f;
            // Taking the highest cone at a place, not the sum, leaves sharp valleys between the
            // peaks.
            foreach (var peak in peaks)
            {
                var way = new Vector2(x, y) - peak.Place;
                var angle = MathF.Atan2(way.Y, way.X);
                // The slope swings between 0.8 and 1.5 around the peak, which makes ridges. The
                // factors 4 and 7 must stay whole numbers, or a seam would show where the angle
                // jumps from pi to -pi.
                height = MathF.Max(height, peak.Height - way.Length() * 1.15f * (1 + 0.20f * Cos(angle * 4 + peak.Turn) + 0.10f * Cos(angle * 7 + peak.Turn * 2)));
            }
            // Roughness fades in with height, so the flat foot stays smooth.
            height += (Clouds(x * 3.2f, y * 3.2f, seed, 3) - 0.5f) * 0.10f * Step(0, 0.2f, height);
            return height * Step(-0.02f, 0.30f, Edge(x, y)) - 0.012f;
        }
        void Look(Material _, ref Surface point)
        {
            var (tone, layers) = (Clouds(point.Place * 7), Clouds(point.Place * V(9, 9, 22), 2));
            var rock = Mix(Rock, DarkRock, layers) * (0.86f + 0.28f * tone);
            // Slopes that lean east turn darker and bluer, from none at a normal of -0.3 to full
            // at 0.2.
            rock = Mix(rock, rock * V(0.80f, 0.82f, 0.95f), Step(0.3f, -0.2f, -point.Normal.X));
            var color = Mix(Mix(Grass, LightGrass, tone) * (0.9f + 0.2f * layers), rock, Step(0.14f, 0.34f, point.Place.Z + (tone - 0.5f) * 0.26f));
            point.Color = Mix(color, Snow, Step(snow - 0.05f, snow + 0.05f, point.Place.Z + (tone - 0.5f) * 0.30f));
            // The tone moves the outline by up to about a tenth of a cell, so that the hill frays
            // into the land around it.
            point.Alpha = Step(-0.02f, 0.10f, Edge(point.Place.X, -point.Place.Y) + (tone - 0.5f) * 0.22f);
            point.Height = layers * 0.02f + tone * 0.02f;
        }
        return Raise(HillFrame(rows, columns), 0.035f, Height, Look, 0.6f, light, scale, builder =>
        {
            for (var i = 0; i < columns * rows * 10; i++)
            {
                var (x, y) = (Chance(i, seed, 13) * columns, Chance(i, seed, 14) * rows);
                // Firs stand inside the outline, on low ground where the rock barely begins, and
                // where the spots are dense, which gathers them in groups.
                if (Edge(x, y) <= 0.04f || Height(x, y) >= 0.16f || Spots(x * 2, y * 2, seed) <= 0.40f)
                    continue;
                using var _ = builder.At(x, -y);
                builder.Fir(0.13f + 0.03f * Chance(i, 1));
            }
        });
    }

    /// <summary>A pit in steps.</summary>
    public static SKBitmap ClayPit(int rows, int columns, int seed, Lighting light, float scale)
    {
        float Edge(float x, float y) => Inside(x, y, columns, rows, seed + 80) + 0.10f;
        float Height(float x, float y)
        {
            var edge = Edge(x, y);
            var uneven = Clouds(x * 1.7f + seed, y * 1.7f, seed, 3) - 0.5f;
            // Counts the terraces from 0 at the rim to 3.2 at the deepest. Unevenness sets in a
            // little way inside, so the rim itself keeps its line.
            var steps = Clamp((edge - 0.07f) * 2.2f + uneven * 0.9f * Step(0.05f, 0.25f, edge), 0, 3.2f);
            // Each terrace is flat for 62 percent of its width and then drops by 0.15. At 1.5
            // steps the height is -0.154, and at 2 it is -0.304. The drop ends just where the next
            // whole number begins, so there is no jump.
            return -0.15f * (Floor(steps) + Step(0.62f, 1, Part(steps))) - 0.004f;
        }
        void Look(Material _, ref Surface point)
        {
            var (x, y) = (point.Place.X, point.Place.Y);
            var (tone, grain) = (Clouds(x * 5, y * 5, 7, 3), Spots(x * 30, y * 30, 3));
            // Steep faces take the colours of the wall and flat ones those of the clay. The spots
            // change quickly with height, which draws thin layers on the walls.
            var color = Mix(Mix(Clay, DarkClay, tone), Mix(Wall, LightWall, Spots(x * 6, point.Place.Z * 60, 4)), Step(0.95f, 0.70f, point.Normal.Z));
            var edge = Edge(x, -y);
            point.Color = Mix(color, Rim, Step(0.10f, 0, edge + (tone - 0.5f) * 0.16f) * 0.8f) * (0.88f + 0.2f * grain);
            point.Alpha = Step(-0.01f, 0.07f, edge + (tone - 0.5f) * 0.14f);
            point.Height = grain * 0.01f + tone * 0.02f;
        }
        return Raise(ClayFrame(rows, columns), 0.03f, Height, Look, 0.8f, light, scale, builder =>
        {
            for (var i = 0; i < columns * rows * 3; i++)
            {
                var (x, y) = (Chance(i, seed, 23) * columns, Chance(i, seed, 24) * rows);
                // Boulders keep away from the rim and stand at the pit's own height, so that they
                // do not float over it.
                if (Edge(x, y) > 0.12f)
                    builder.Boulder(V(x, -y, Height(x, y)), V(0.055f, 0.05f, 0.06f), ClayRock);
            }
        });
    }

    /// <summary>A cone with a crater, from which three streams of lava run.</summary>
    public static SKBitmap Volcano(Lighting light, float scale)
    {
        static (float Radius, float Angle) Around(float x, float y)
        {
            // Measures in an ellipse around (2.5, 2.1), where a radius of 1 is the foot of the
            // cone: (4.8, 2.1) lies exactly on it.
            var way = new Vector2((x - 2.5f) / 2.3f, (y - 2.1f) / 1.9f);
            return (way.Length(), MathF.Atan2(way.Y, way.X));
        }
        static float Height(float x, float y)
        {
            var (radius, angle) = Around(x, y);
            var ridge = 0.5f + 0.5f * Cos(angle * 9 + 2 * Sin(angle * 2));
            var r = radius * (1 + 0.10f * (ridge - 0.5f));
            // This must come before the power below, because a negative base with a broken
            // exponent gives NaN.
            if (r > 1)
                return -0.012f;
            var height = 2.1f * MathF.Pow(1 - r, 1.7f) + 0.30f * (1 - r) + 0.16f * ridge * radius * (1 - radius);
            var crater = 1.30f + (Spots(angle * 3, 1, 5) - 0.5f) * 0.16f;
            // Whatever rises above the crater's rim is folded down. In the middle the cone would
            // reach 2.4, far over the rim at about 1.3, so the floor lies 0.55 below the rim, near
            // 0.75.
            if (height > crater)
                height = crater - 0.55f * Step(0, 0.5f, height - crater);
            return height + (Clouds(x * 3, y * 3, 4, 3) - 0.5f) * 0.05f;
        }
        static void Look(Material _, ref Surface point)
        {
            var (radius, angle) = Around(point.Place.X, -point.Place.Y);
            var (tone, layers) = (Clouds(point.Place * 6), Clouds(point.Place * V(8, 8, 20), 2));
            var color = Mix(Ash, DarkAsh, layers) * (0.85f + 0.3f * tone);
            color = Mix(color, Foot * (0.9f + 0.2f * tone), Step(0.74f, 0.95f, radius + (tone - 0.5f) * 0.3f));
            float Stream(float way, float seed, float end) =>
                Step(0.060f, 0.028f, MathF.Abs(angle - way - (Spots(radius * 5, seed, 3) - 0.5f) * 0.7f) * MathF.Max(radius, 0.12f)) * Step(end, end - 0.2f, radius);
            // Direction in radians from east towards south, seed and end of the three streams.
            // Stream multiplies the angle by the radius, so a stream keeps its width on the way
            // down and does not spread like a wedge.
            var lava = MathF.Max(Stream(1.25f, 1, 0.85f), MathF.Max(Stream(2.5f, 9, 0.6f), Stream(0.25f, 4, 0.5f)));
            lava = MathF.Max(lava, Step(0.17f, 0.13f, radius + (tone - 0.5f) * 0.04f));
            var glowing = Mix(Lava, HotLava, Step(0.4f, 0.65f, tone));
            color = Mix(color, glowing * 1.5f, lava);
            // The product peaks at 0.25 where lava is one half and is 0 where it is 0 or 1, so the
            // dark crust follows the borders of the streams.
            point.Color = Mix(color, Crust, Step(0.02f, 0.3f, lava * (1 - lava)) * 0.6f);
            point.Glow = glowing * lava * 2;
            point.Alpha = Step(1.02f, 0.90f, radius + (tone - 0.5f) * 0.14f);
            point.Height = layers * 0.03f + tone * 0.02f;
        }
        return Raise(VolcanoFrame, 0.04f, Height, Look, 0.6f, light, scale);
    }

    /// <summary>How far a place lies inside an uneven round shape that fills its cells.</summary>
    private static float Inside(float x, float y, int columns, int rows, int seed)
    {
        // Lies between 2, which would give an ellipse, and the large values that approach a
        // rectangle.
        const float squareness = 2.6f;
        var (across, down) = (MathF.Abs(x / columns - 0.5f) * 2, MathF.Abs(y / rows - 0.5f) * 2);
        var smaller = MathF.Min(columns, rows);
        // 1 in the middle, 0 at the sides of the cells and negative beyond.
        var distance = 1 - MathF.Pow(MathF.Pow(across, squareness) + MathF.Pow(down, squareness), 1 / squareness);
        var uneven = Clouds(x * 1.1f + seed * 9, y * 1.1f + seed * 5, seed, 3) - 0.5f;
        // Half the smaller side turns the distance roughly into cells: the middle of a two by four
        // shape has 1 * 2 / 2 - 0.10 = 0.9 before the unevenness. That is damped for shapes one or
        // two cells wide, so that it does not eat them up.
        return distance * smaller / 2 + uneven * 0.42f * MathF.Min(1, 0.5f + 0.2f * smaller) - 0.10f;
    }

    /// <summary>Peaks that keep some room between each other, higher in the middle.</summary>
    private static (Vector2 Place, float Height, float Turn)[] Peaks(int rows, int columns, int seed)
    {
        // Two by three cells give three peaks and four by four give nine.
        var peaks = new (Vector2 Place, float Height, float Turn)[Math.Max(2, (int)(columns * rows * 0.62f))];
        // The seed fixes the sequence. An added or removed draw would move the peaks that follow.
        var chance = new Random(seed * 77 + 5);
        var smaller = MathF.Min(columns, rows);
        for (var i = 0; i < peaks.Length; i++)
        {
            var place = Vector2.Zero;
            // Stops at the first place that is 0.72 cells or more from the earlier peaks. After 40
            // tries the last place is taken even if it is closer, so a crowded hill cannot loop
            // forever.
            for (var trial = 0; trial < 40; trial++)
            {
                place = new(0.45f + (columns - 0.9f) * chance.NextSingle(), 0.55f + (rows - 0.95f) * chance.NextSingle());
                // The entries from i on are still zero and would otherwise push peaks away from
                // the north-west corner.
                if (!peaks.Take(i).Any(peak => Vector2.DistanceSquared(peak.Place, place) < 0.52f))
                    break;
            }
            var central = 1 - MathF.Min(1, (place / new Vector2(columns, rows) - new Vector2(0.5f)).Length() * 2);
            // Height gains from a central place just when the hill is more than one cell wide: a
            // peak can reach 0.99 with a smaller side of 2, and 1.65 with 4.
            peaks[i] = (place, 0.42f + 0.10f * smaller + 0.23f * central * (smaller - 1) + 0.14f * chance.NextSingle(), chance.NextSingle() * MathF.Tau);
        }
        return peaks;
    }

    /// <summary>
    /// Turns a height function into terrain and renders it. The smaller the step, the finer the
    /// grid and the more points there are to compute.
    /// </summary>
    private static SKBitmap Raise(MapFrame frame, float step, Func<float, float, float> height, Pattern look, float relief, Lighting light, float scale, Action<Builder>? grow = null)
    {
        // The terrain runs 0.2 past the cells, inside the frames' margin of 0.3, so its edge is
        // not cut off at the sides.
        const float beyond = 0.2f;
        var builder = Tribe.Greencloaks.MakeBuilder(1);
        // One point more than there are steps, since both ends of the grid need one.
        builder.Terrain((int)((frame.Columns + 2 * beyond) / step) + 1, (int)((frame.Rows + 2 * beyond) / step) + 1, (i, j) =>
        {
            var (x, y) = (i * step - beyond, j * step - beyond);
            return V(x, -y, height(x, y));
        }, new(look) { Relief = relief, Grain = 0.01f });
        // Runs after the terrain on the same builder, so what it adds is part of the same shot.
        grow?.Invoke(builder);
        return frame.Draw(light, scale, builder, null, Quality);
    }
}
