/*
 * Builds the log houses, towers and palisaded walls of one tribe from the style in Own, which the
 * constructor hands to Builder and the methods read back through Look. Raise puts up a house from
 * the ground: base, logs, roof, crossed boards, then openings, and returns the ridge height. Logs
 * makes the walls for both houses and towers. GableBoards needs the ridge that Gable returned, so
 * it can only follow the roof.
 */
namespace Velmora.Pictures;

/// <summary>Log houses with steep shingle roofs and crossed boards at the gables.</summary>
public sealed class ForestKin(int seed, int stage) : Builder(Own, seed, stage)
{
    private const float LogRadius = 0.115f;

    /// <summary>
    /// Static fields are set from top to bottom. Shingled reads Beams, and Own reads Beams, Boards
    /// and Shingled, so they have to stay above what uses them.
    /// </summary>
    private static readonly Material Beams = new(Plain.Timber, "#4d311c", "#6b4626");

    private static readonly Material Boards = new(Plain.Planks, "#6c4526", "#55351c");

    private static readonly Roof Shingled = new(new(Roofing.Shingles, "#8a684e", "#6b4e3a", "#8d8a4a"), new(Plain.Timber, "#4d311c", "#62401f"), Beams)
    {
        Pitch = 1.15f,
        Overhang = 0.32f,
        Flare = 0.16f,
        Thickness = 0.12f,
    };

    private static readonly Style Own = new()
    {
        Wall = new(Plain.Timber, "#7d5430", "#96693c") { Relief = 1.2f },
        SecondWall = Boards,
        ThinWall = Boards,
        Base = new(Masonry.Rubble, "#8e8a84", "#746f69", "#7f8a5e"),
        Roof = Shingled,
        ShedRoof = Shingled with { Pitch = 0.8f, Overhang = 0.24f, Flare = 0.04f },
        Beam = Beams,
        Trim = new(Plain.Timber, "#8a5a2e", "#a06d3a"),
        Frame = Beams,
        Cloth = Stock.Cloth("#2f5f8a"),
        Stripes = Stock.Cloth("#2f5f8a", "#e6d9b8"),
        Accent = Stock.Iron,
        Plot = new(Nature.Dirt, "#9a7a4e", "#80623c"),
        Paving = new(Nature.Cobble, "#a89c86", "#8f836e", "#6a5f4a"),
    };

    private static readonly Material Turf = new(Nature.Grass, "#5a7838", "#6f8a40", "#8f8450");
    private static readonly Material Path = new(Nature.Dirt, "#a3824f", "#8a6b40");

    protected override Material SiloWall { get; } = new(Plain.Planks, "#96693c", "#7d5430");

    protected override float Raise(House house)
    {
        var (width, depth, height) = (house.Width, house.Depth, house.Height);
        var top = Plinth + height;
        // The base reaches 0.18 past each wall, enough to carry the log ends, which stand out by
        // 0.16 at most.
        Layer(width + 0.36f, depth + 0.36f, 0, Plinth, Look.Base, 0.02f);
        Logs(width, depth, Plinth, top);
        var ridge = Gable(Look.Roof, width, depth, top, Look.SecondWall);
        GableBoards(width, depth, ridge);

        // The logs are centred on the wall line and bulge 0.115 beyond it, so openings are moved
        // off that line, here and at the front, to keep them from sinking into the timber.
        using (Side(width))
        using (At(0, -0.08f))
        {
            // Higher than the wall itself: it sits in the gable, which this side faces because the
            // ridge runs along the width.
            Window(0, height + 0.18f, 0.30f, 0.34f);
            if (house.HasWindows)
            {
                Window(-depth * 0.22f, 0.38f, 0.32f, 0.40f);
                Window(depth * 0.22f, 0.38f, 0.32f, 0.40f);
            }
        }
        using (Front(depth))
        using (At(0, -0.09f))
        {
            // Keeps 0.20 of wall above the door: a wall 0.9 high gets a door of 0.70, and from
            // 1.02 up the door stays at 0.82.
            if (house.Door is { } x)
                Door(x, 0.50f, MathF.Min(0.82f, height - 0.20f));
            if (house.HasWindows)
            {
                // About one window per 0.85 of width but at least two: a width of 3 asks for 3, a
                // width of 1.2 still for 2.
                foreach (var place in Spread(width, Math.Max(2, (int)(width / 0.85f)), house.Door))
                    Window(place, 0.38f, 0.32f, 0.38f);
            }
        }
        return ridge;
    }

    /// <summary>Logs below, an open platform with a rail above.</summary>
    public override void Tower(float half, float height)
    {
        var (width, platform) = (half * 2, height * 0.62f);
        Layer(width + 0.2f, width + 0.2f, 0, 0.2f, Look.Base);
        Logs(width, width, 0.2f, platform);
        Layer(width + 0.44f, width + 0.44f, platform, platform + 0.1f, Stock.Plank);
        foreach (var (x, y) in Corners(width + 0.24f, width + 0.24f))
            Post(x, y, platform, height, 0.06f, Look.Beam);
        for (var i = 0; i < 4; i++)
        {
            // One length of rail is drawn four times, a quarter turn further each time, which
            // works because the tower is square.
            using var _ = At(0, 0, platform + 0.1f, i * 90);
            Box(-half - 0.18f, -half - 0.2f, 0, half + 0.18f, -half - 0.13f, 0.34f, Look.SecondWall);
        }
        Hip(Look.Roof with { Overhang = 0.2f, Flare = 0.12f, Thickness = 0.1f }, width + 0.3f, width + 0.3f, height);
    }

    public override void Mill(float radius, float height) => SquareMill(radius, height);

    /// <summary>A bank of earth with stakes on top.</summary>
    public override void Wall(WallSpan span)
    {
        // The bank is a slope, a flat path and a second slope, all meeting at this height. The
        // second slope lists its corners from the far end, so that all three faces wind the same
        // way as seen from outside.
        var crest = span.Height * 0.8f;
        Quad(span.At(0, 1.0f), span.At(1, 1.0f), span.At(1, 0.25f, crest), span.At(0, 0.25f, crest), Turf);
        Quad(span.At(0, 0.25f, crest), span.At(1, 0.25f, crest), span.At(1, -0.25f, crest), span.At(0, -0.25f, crest), Path);
        Quad(span.At(1, -0.9f), span.At(0, -0.9f), span.At(0, -0.25f, crest), span.At(1, -0.25f, crest), Turf);
        // Half steps leave half a gap at both ends, so the spacing carries on into an adjoining
        // span of the same length. Stakes start at 0.7 of the height, below the crest at 0.8, and
        // so stand in the earth.
        for (var i = 0; i < 6; i++)
            Stake(span.At((i + 0.5f) / 6, 0.12f, span.Height * 0.7f), Any(0.62f, 0.74f), 0.095f);
    }

    /// <summary>Courses of logs, lengthwise and across in turn, whose ends stand out at the corners.</summary>
    private void Logs(float width, float depth, float from, float to)
    {
        // Fits a whole number of courses: a wall of 1.5 gives 7.01, so 7 courses of 0.214. That is
        // less than a log's thickness of 0.23, so the courses overlap.
        var count = (int)MathF.Round((to - from) / (LogRadius * 1.86f));
        var step = (to - from) / count;
        for (var i = 0; i < count; i++)
        {
            // Drawn once per course, so its four logs stand out equally while the courses differ.
            var end = 0.13f + Any(-0.03f, 0.03f);
            var (x, y, z) = (width / 2 + end, depth / 2 + end, from + step * (i + 0.5f));
            Log(V(-x, -depth / 2, z), V(x, -depth / 2, z));
            // Runs opposite to the front log, so the thicker ends lie at opposite corners.
            Log(V(x, depth / 2, z), V(-x, depth / 2, z));
            // Cross logs sit half a step higher; on the last course they would be centred on the
            // wall's top edge and stick out above it.
            if (i == count - 1)
                continue;
            Log(V(width / 2, -y, z + step / 2), V(width / 2, y, z + step / 2));
            Log(V(-width / 2, y, z + step / 2), V(-width / 2, -y, z + step / 2));
        }
        // A dark core behind the logs closes the chinks, which would otherwise show through the
        // building.
        Layer(width, depth, from, to, Stock.Dark);
        void Log(Vector3 a, Vector3 b) => Pole(a, b, LogRadius, LogRadius * 0.97f, Look.Wall, 8, Stock.LogEnd);
    }

    private void GableBoards(float width, float depth, float ridge)
    {
        var (roof, run) = (Look.Roof, depth / 2 + Look.Roof.Overhang);
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
        {
            foreach (var front in (ReadOnlySpan<int>)[1, -1])
            {
                var x = side * (width / 2 + roof.Overhang + 0.03f);
                // Each board climbs from the eaves at the roof's pitch and goes 0.16 past the
                // ridge, so it crosses the board from the other slope. At a pitch of 1.15 the tips
                // end 0.184 above the ridge.
                Beam(V(x, -front * run, ridge - run * roof.Pitch - 0.02f), V(x, front * 0.16f, ridge + 0.16f * roof.Pitch), 0.07f, 0.16f, Look.Beam, V(0, front * roof.Pitch, 1));
            }
        }
    }
}
