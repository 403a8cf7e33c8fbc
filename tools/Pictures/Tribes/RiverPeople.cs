/*
 * Draws mud buildings whose walls lean inwards and end in a flared rim around a flat roof. Raise
 * and Tower both stack a leaning wall, a painted band and a Cornice, and both must work out how
 * far the wall has moved in before they attach anything high up. Windows serves the front and the
 * side from whichever frame its caller has opened. The remaining overrides swap in domes, palms
 * and an egg-shaped silo, mostly in LightPlaster and gold.
 */
namespace Velmora.Pictures;

/// <summary>Leaning walls of mud with flat roofs behind a flared cornice.</summary>
public sealed class RiverPeople(int seed, int stage) : Builder(Own, seed, stage)
{
    private const float Lean = 0.10f;

    private static readonly Material Timber = new(Plain.Timber, "#8a5a30", "#a06d3c");
    private static readonly Material LightPlaster = new(Masonry.Plaster, "#f0d9a6", "#dfbd80", "#b08a58");
    private static readonly Material Band = new(Masonry.Plaster, "#2f9a9a", "#2a8288");
    private static readonly Material Floor = new(Masonry.Plaster, "#e8cb94", "#d4ae72", "#b98f5a");

    /// <summary>
    /// Timber has to be declared above this field and Mud, Band and LightPlaster above Own, because
    /// static fields are set in the order they are written.
    /// </summary>
    private static readonly Roof Reed = new(new(Roofing.Thatch, "#d9bd72", "#b08d48", "#c9ab60"), Timber, Timber)
    {
        Pitch = 0.28f,
        Overhang = 0.24f,
        Flare = 0.04f,
        RidgeRadius = 0,
    };

    private static readonly Material Mud = new(Masonry.Mud, "#e6c084", "#d3a566", "#a87b48") { Relief = 0.8f };

    /// <summary>
    /// GateWall is given because Style would otherwise fall back to SecondWall, and the gates would
    /// be light plaster instead of mud.
    /// </summary>
    private static readonly Style Own = new()
    {
        GateWall = Mud,
        Wall = Mud,
        SecondWall = LightPlaster,
        Base = new(Masonry.Ashlar, "#dcc08e", "#c6a772", "#e8d2a4"),
        Roof = Reed,
        ShedRoof = Reed,
        Beam = Timber,
        Trim = Band,
        Frame = Timber,
        DoorFrame = LightPlaster,
        Cloth = Stock.Cloth("#1f8f97"),
        Stripes = Stock.Cloth("#1f8f97", "#f4dfae"),
        Accent = Stock.Gold,
        Chimney = Stock.ChimneyBrick,
        Plot = new(Nature.Dirt, "#e2c48c", "#cfa96c"),
        Paving = new(Nature.Cobble, "#d3c6a8", "#b9a988", "#8f8060"),
    };

    protected override Material LightWonder => Look.Wall;

    protected override Material DarkWonder => Look.Base;

    protected override Material WonderTrim => Look.Trim;

    protected override float Raise(House house)
    {
        var (width, depth, height) = (house.Width, house.Depth, house.Height);
        var top = Plinth + height * 1.12f;
        // This is how far the top of the wall moves in on each side, taken from the shorter side.
        // A house of 4 by 3 gives 1.5 * 0.10 = 0.15, so the upper width below is 4 - 0.30 + 0.04 =
        // 3.74.
        var inset = MathF.Min(width, depth) / 2 * Lean;
        Layer(width + 0.28f, depth + 0.28f, 0, 0.14f, Look.Base);
        Layer(width + 0.04f, depth + 0.04f, 0.14f, top, Look.Wall, Lean);
        var (upperWidth, upperDepth) = (width - 2 * inset + 0.04f, depth - 2 * inset + 0.04f);
        Layer(upperWidth + 0.06f, upperDepth + 0.06f, top - 0.14f, top - 0.03f, Look.Trim);
        Cornice(upperWidth, upperDepth, top - 0.03f, 0.20f, 0.13f);

        using (At(0, -depth / 2 + 0.015f, Plinth))
        {
            if (house.Door is { } x)
                Door(x, 0.46f, MathF.Min(0.86f, height - 0.20f));
            // There is no lower limit here: a width of 3 gives 3 windows, and a wall narrower than
            // 1.05 asks for none.
            if (house.HasWindows)
                Windows(width, (int)((width - 0.3f) / 0.75f), house.Door);
        }
        if (house.HasWindows)
        {
            using var _ = Side(width);
            Windows(depth, (int)(depth / 0.8f), null);
        }
        // The ends of the roof beams look out under the cornice.
        for (var x = 0.3f - width / 2; x < width / 2 - 0.15f; x += 0.5f)
            Pole(V(x, inset * 0.8f - depth / 2, top - 0.28f), V(x, inset * 0.8f - depth / 2 - 0.14f, top - 0.28f), 0.05f, 0.05f, Stock.Log, 7, Stock.LogEnd);
        // The cornice starts at top - 0.03 and is 0.20 high, so its rim is at top + 0.17. Change
        // this sum along with the Cornice call.
        return top + 0.17f;
    }

    public override void Tower(float half, float height)
    {
        var width = half * 1.60f;
        Layer(half * 2 + 0.12f, half * 2 + 0.12f, 0, height, Look.Wall, 0.22f);
        Layer(width + 0.08f, width + 0.08f, height - 0.30f, height - 0.16f, Look.Trim);
        Cornice(width, width, height - 0.04f, 0.22f, 0.14f);
        // Only the front and one side get a window. Both frames close at the end of each pass, the
        // inner one first, so the second turn does not add to the first.
        foreach (var turn in (ReadOnlySpan<float>)[0, 90])
        {
            using var wall = At(0, 0, 0, turn);
            // The wall leans back, so there it is this far from the middle.
            using var _ = At(0, -(half + 0.06f) * (1 - 0.22f * 0.6f));
            // The 0.6 here and the 0.6 in the offset above belong together: a window at another
            // height needs the lean for that height. With half = 1 the wall is 1.06 * 0.868 = 0.92
            // from the middle.
            Window(0, height * 0.6f, 0.2f, 0.4f);
        }
    }

    public override void Mill(float radius, float height)
    {
        Turned(0, 0, [(radius * 1.15f, 0), (radius * 0.92f, height)], LightPlaster, 18);
        Turned(0, 0, [(radius * 0.97f, height - 0.2f), (radius * 0.95f, height - 0.07f)], Look.Trim, 18);
        // The dome is narrower than the wall top (0.88 against 0.92) and starts 0.04 below it, so
        // its lower edge is hidden inside the wall.
        Dome(height - 0.04f, radius * 0.88f, LightPlaster, 0.7f);
    }

    public override void Wall(WallSpan span) => StoneWall(span, Look.Wall, Look.Trim, lean: 0.10f);

    public override void Tree(float scale) => Palm(scale * 1.2f);

    public override void Crown(float radius)
    {
        // Sinks the dome by 0.3, so less than its full height shows above the crown's base level.
        using var _ = At(0, 0, -0.3f);
        Dome(0, radius, Stock.Gold);
    }

    /// <summary>
    /// The dome has a fixed radius of 0.8; width and depth are not used.
    /// </summary>
    public override void VaultRoof(float width, float depth, float height) => Dome(height, 0.8f, Stock.Gold, 0.85f);

    /// <summary>An egg of clay instead of a barrel with a roof.</summary>
    public override void SiloBody(float radius, float floor, float height)
    {
        // The sides are straight up to half the height, then close in. The tip is at 1.42 times
        // height, so the body rises well above the height passed in, and a last radius of 0.001
        // all but closes it.
        Turned(0, 0, [(radius, floor), (radius, floor + height * 0.5f), (radius * 0.82f, floor + height * 0.95f), (radius * 0.50f, floor + height * 1.25f), (radius * 0.16f, floor + height * 1.4f), (0.001f, floor + height * 1.42f)], LightPlaster, 20);
        Turned(0, 0, [(radius * 1.01f, floor + height * 0.52f), (radius * 0.985f, floor + height * 0.64f)], Look.Trim, 20);
    }

    private void Windows(float wall, int count, float? door)
    {
        using var _ = At(0, 0.01f);
        foreach (var x in Spread(wall, count, door))
            Window(x, 0.62f, 0.24f, 0.34f);
    }

    /// <summary>A rim that opens outwards around a sunk roof.</summary>
    private void Cornice(float width, float depth, float from, float height, float flare)
    {
        const float rim = 0.03f;
        // Gives the four corners at height z, pushed out by out_ on each side or drawn in when it
        // is negative. The rings share one corner order, so equal indexes can be joined.
        Vector3[] Ring(float out_, float z) => [.. Corners(width + 2 * out_, depth + 2 * out_).Select(corner => V(corner.X, corner.Y, z))];
        var (foot, outer, inner, floor) = (Ring(0, from), Ring(flare, from + height), Ring(-rim, from + height), Ring(-rim, from + 0.06f));
        for (var i = 0; i < 4; i++)
        {
            // Wraps round so that the fourth side joins corner 3 to corner 0. Each side gets a
            // slanting face, the flat top of the rim and the drop to the sunk floor.
            var next = (i + 1) % 4;
            Quad(foot[i], foot[next], outer[next], outer[i], LightPlaster);
            Quad(outer[i], outer[next], inner[next], inner[i], LightPlaster);
            Quad(inner[i], inner[next], floor[next], floor[i], LightPlaster);
        }
        // The floor is at from + 0.06, so with a height of 0.20 the rim stands 0.14 above it and
        // hides it from low angles.
        Quad(floor[0], floor[1], floor[2], floor[3], Floor);
    }
}
