/*
 * Draws houses, towers, mills and palisades in timber, plaster and thatch out of simple solids.
 * Own gathers the materials and roof shapes, goes to the Builder constructor and is read back
 * through Look. Raise stacks base, wall and roof, then enters a frame for the front and one for
 * the side, where TimberFrame and the openings are placed relative to that wall. Each using scope
 * bounds such a frame, so a piece moved out of its scope lands elsewhere. StrawRoof supplies the
 * ridge height that Raise returns.
 */
namespace Velmora.Pictures;

/// <summary>Timber frames filled with plaster under thick straw.</summary>
public sealed class Greencloaks(int seed, int stage) : Builder(Own, seed, stage)
{
    private static readonly Material Beams = new(Plain.Timber, "#5e3d22", "#7a5230");

    /// <summary>
    /// Pitch is rise per unit of run, so a run of 1.36 climbs 1.36 * 1.05 = 1.43. StrawRoof lays
    /// its own roll along the ridge and does not read RidgeRadius.
    /// </summary>
    private static readonly Roof Thatched = new(new(Roofing.Thatch, "#e6bd68", "#9c7038", "#7f8a44"), new(Plain.Hay, "#b88a44", "#7e5a2c"), Stock.Hay)
    {
        Pitch = 1.05f,
        Overhang = 0.36f,
        Flare = 0.20f,
        Thickness = 0.20f,
        RidgeRadius = 0,
    };

    /// <summary>
    /// Static fields are set from top to bottom, so this one must stay below Beams and Thatched or
    /// it would read them before they have a value. ShedRoof is a copy of Thatched, so a change to
    /// the thatch material there reaches the sheds too.
    /// </summary>
    private static readonly Style Own = new()
    {
        Wall = new(Masonry.Plaster, "#efdcae", "#ddbf82", "#9a7a48"),
        SecondWall = new(Plain.Planks, "#8d6034", "#744c26"),
        Base = new(Masonry.Rubble, "#aaa191", "#8f8676", "#8f9a62"),
        Roof = Thatched,
        ShedRoof = Thatched with { Pitch = 0.8f, Overhang = 0.24f, Flare = 0.04f, Thickness = 0.12f, RidgeRadius = 0.11f },
        Beam = Beams,
        Trim = new(Plain.Timber, "#7a5230", "#8f6238"),
        Frame = Beams,
        Cloth = Stock.Cloth("#3f8a3c"),
        Stripes = Stock.Cloth("#3f8a3c", "#f0dfae"),
        Plot = new(Nature.Dirt, "#b39460", "#94764a"),
        Paving = new(Nature.Cobble, "#a89c86", "#8f836e", "#6a5f4a"),
    };

    protected override float Raise(House house)
    {
        var (width, depth, height) = (house.Width, house.Depth, house.Height);
        // The base ends at Plinth + 0.12 and the wall begins at Plinth + 0.1, so the two overlap
        // by 0.02 and no gap shows between them.
        Layer(width + 0.20f, depth + 0.20f, 0, Plinth + 0.12f, Look.Base, 0.02f);
        Layer(width, depth, Plinth + 0.1f, Plinth + height, Look.Wall);
        var ridge = StrawRoof(width, depth, Plinth + height);

        using (Front(depth))
        {
            TimberFrame(width, height);
            // A null Door means no door; otherwise x is its place along the wall. The opening
            // stays 0.20 below the wall height: 0.9 gives 0.70, and from 1.0 upwards it is 0.80.
            if (house.Door is { } x)
                Door(x, 0.48f, MathF.Min(0.80f, height - 0.20f));
            if (house.HasWindows)
            {
                // The count uses the same formula as the bays in TimberFrame, so change both
                // together. A width of 3 gives 3, and a width of 1.2 gives 1, which is raised to
                // 2.
                foreach (var place in Spread(width, Math.Max(2, (int)(width / 0.85f)), house.Door))
                    Window(place, 0.42f, 0.30f, 0.36f, hasShutters: true);
            }
        }
        using (Side(width))
        {
            TimberFrame(depth, height);
            if (house.HasWindows)
            {
                foreach (var place in Spread(depth, Math.Max(2, (int)(depth / 0.85f))))
                    Window(place, 0.42f, 0.28f, 0.34f);
            }
        }
        return ridge;
    }

    /// <summary>Round, of stone below and plaster above.</summary>
    public override void Tower(float half, float height)
    {
        var waist = height * 0.45f;
        Turned(0, 0, [(half * 1.1f, 0), (half * 1.04f, waist)], Look.Base, 14);
        Turned(0, 0, [(half * 1.02f, waist), (half * 1.02f, height)], Look.Wall, 14);
        for (var i = 0; i < 8; i++)
        {
            var foot = OnCircle(i, 8, half * 1.03f);
            Beam(foot + V(0, 0, waist), foot + V(0, 0, height), 0.07f, 0.09f, Look.Beam);
        }
        // This belt is wider than both the stone (1.04) and the plaster (1.02) where they meet, so
        // it hides the step between them.
        Turned(0, 0, [(half * 1.06f, waist - 0.05f), (half * 1.08f, waist + 0.06f)], Look.Beam, 14);
        Cone(height - 0.12f, half * 1.5f, half * 1.9f);
        using var _ = At(0, -half * 1.02f);
        Window(0, height * 0.62f, 0.22f, 0.32f);
    }

    public override void Mill(float radius, float height) => RoundMill(radius, height, Look.Wall);

    /// <summary>Stakes side by side with a walk behind them.</summary>
    public override void Wall(WallSpan span)
    {
        // The half step centres each stake in its ninth of the span, from 0.056 to 0.944, so the
        // spacing carries on evenly into a neighbouring span.
        for (var i = 0; i < 9; i++)
            Stake(span.At((i + 0.5f) / 9, Any(-0.03f, 0.03f)), span.Height + 0.28f + Any(-0.06f, 0.10f), 0.13f);
        foreach (var side in (ReadOnlySpan<float>)[-0.15f, 0.15f])
            Beam(span.At(0, side, span.Height * 0.62f), span.At(1, side, span.Height * 0.62f), 0.08f, 0.10f, Look.Beam);
        var walk = span.Height * 0.5f;
        Quad(span.At(0, -0.14f, walk), span.At(1, -0.14f, walk), span.At(1, -0.5f, walk), span.At(0, -0.5f, walk), Stock.Plank);
    }

    /// <summary>
    /// Works in the frame of one wall, with its middle at x = 0 and outwards along negative y.
    /// Raise calls it with the width for the front and the depth for the side.
    /// </summary>
    private void TimberFrame(float width, float height)
    {
        const float beam = 0.11f;
        const float foot = 0.10f;
        var bays = Math.Max(2, (int)(width / 0.85f));
        Box(-width / 2 - 0.03f, -0.05f, foot, width / 2 + 0.03f, 0.02f, foot + beam, Look.Beam);
        Box(-width / 2 - 0.03f, -0.05f, height - beam, width / 2 + 0.03f, 0.02f, height, Look.Beam);
        for (var i = 0; i <= bays; i++)
        {
            // There is one post more than there are bays: a width of 3 has 3 bays and posts at
            // -1.5, -0.5, 0.5 and 1.5. Their faces lie 0.005 behind the rails, so the two never
            // share a plane.
            var x = width * i / bays - width / 2;
            Box(x - beam / 2, -0.045f, foot, x + beam / 2, 0.02f, height, Look.Beam);
        }
        // Each brace starts near a corner and leans inwards over 85% of the end bay. With a width
        // of 3 it runs from x = 1.45 at the foot to 0.65 at the top.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Beam(V(side * (width / 2 - 0.05f), -0.02f, foot + 0.1f), V(side * (width / 2 - width / bays * 0.85f), -0.02f, height - 0.1f), 0.05f, 0.09f, Look.Beam, Vector3.UnitY);
    }

    /// <summary>A gable whose upper end is cut by a small slope, with a roll of straw and crossed sticks along the ridge.</summary>
    private float StrawRoof(float width, float depth, float wallTop)
    {
        const float inset = 0.42f;
        var roof = Look.Roof;
        var (x, run) = (width / 2 + roof.Overhang, depth / 2 + roof.Overhang);
        var eaves = roof.Eaves(wallTop, run) - 0.02f;
        var ridge = eaves + run * roof.Pitch;
        var (left, right) = (V(inset - x, 0, ridge), V(x - inset, 0, ridge));
        Slope(V(-x, -run, eaves), V(x, -run, eaves), left, right, roof.Cover, roof.Flare, roof.Thickness, roof.Side);
        // The back slope keeps the same pitch but stops short by 80% of the overhang. Its lower
        // edge is therefore worked out down from the ridge, not taken from the eaves.
        var back = run - roof.Overhang * 0.8f;
        Slope(V(x, back, ridge - back * roof.Pitch), V(-x, back, ridge - back * roof.Pitch), right, left, roof.Cover, roof.Flare, roof.Thickness, roof.Side);

        // At 62% of the rise the main slopes are still 38% of the run away from the middle, which
        // is why half uses 0.38. The two factors must add up to 1 for the small slope to meet the
        // big ones.
        var cut = eaves + (ridge - eaves) * 0.62f;
        var half = run * 0.38f;
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
        {
            // The roof's end edge moves in by inset over the full rise, so at 62% it has moved by
            // inset * 0.62; the 0.10 lets the straw stick out beyond it.
            var edge = side * (x - inset * 0.62f + 0.10f);
            var tip = V(side * (x - inset), 0, ridge);
            Slope(V(edge, -half * side, cut - 0.10f), V(edge, half * side, cut - 0.10f), tip, tip, roof.Side, 0, 0.16f);
            // The gable wall follows the pitch as well: at 66% of its rise, 34% of the half depth
            // is left, which is the depth * 0.17 below. Multiplying y by side turns the corner
            // order round, so both ends face outwards.
            var (wall, high) = (side * width / 2, wallTop + depth / 2 * roof.Pitch * 0.66f);
            Quad(V(wall, -depth / 2 * side, wallTop - 0.02f), V(wall, depth / 2 * side, wallTop - 0.02f), V(wall, depth * 0.17f * side, high), V(wall, -depth * 0.17f * side, high), Look.SecondWall);
        }

        Pole(left - V(0.02f, 0, 0.02f), right + V(0.02f, 0, -0.02f), 0.13f, 0.13f, Stock.Hay, 8);
        var sticks = (int)(width / 0.45f);
        for (var i = 0; i <= sticks; i++)
        {
            // The cast keeps the division from being a whole-number one, which would put every
            // stick but the last at the left end.
            var at = Mix(left, right, i / (float)sticks);
            Beam(at + V(-0.05f, -0.22f, -0.13f), at + V(0.05f, 0, 0.13f), 0.05f, 0.05f, Look.Beam);
        }
        return ridge;
    }
}
