/*
 * Draws felt tents on plank floors, with watchtowers, plank walls and carts to go with them. Raise
 * picks one tent or two from the shape of the house and lets Tent draw each around the origin of
 * its own frame, so the tents need no positions of their own. Tent works from the ground up in
 * terms of its radius and height, and adds the doorway last. Wall chooses between planks and a
 * cart by the number of the span, and Any varies the plank heights.
 */
namespace Velmora.Pictures;

/// <summary>Round tents of felt on floors of planks.</summary>
public sealed class TentRiders(int seed, int stage) : Builder(Own, seed, stage)
{
    private static readonly Material Beams = new(Plain.Timber, "#7a3f22", "#94502c");
    private static readonly Material PaintedPlanks = new(Plain.Planks, "#9a6a3a", "#7c5229");
    private static readonly Material Felt = new(Plain.Felt, "#d8c39a", "#b99c6c");
    private static readonly Material Patterned = new(Plain.Cloth, "#b5382a", "#e0a03a") { Size = 0.45f };
    private static readonly Material Skirt = new(Masonry.Plaster, "#8a5a34", "#7a4a2a");
    private static readonly Material Rubble = new(Masonry.Rubble, "#a39a88", "#857b6c", "#b09a70");
    private static readonly Material RoofSide = new(Plain.Timber, "#7a4a28", "#925c34");

    private static readonly Roof Blanket = new(Stock.Cloth("#d8c39a", "#c2a470"), RoofSide, Beams)
    {
        Pitch = 0.5f,
        Overhang = 0.24f,
        Flare = 0.04f,
        Thickness = 0.03f,
        RidgeRadius = 0,
    };

    /// <summary>
    /// Several values replace fallbacks in Style that would not suit: ThinWall would be felt like
    /// Wall, and Stone and Chimney would be planks like Base. The fields used here must be declared
    /// above it.
    /// </summary>
    private static readonly Style Own = new()
    {
        Wall = new(Plain.Felt, "#eadbb8", "#d3bd90"),
        SecondWall = PaintedPlanks,
        ThinWall = PaintedPlanks,
        Base = new(Plain.Planks, "#8d6034", "#744c26"),
        Stone = Rubble,
        Roof = new(Felt, RoofSide, Beams) { Pitch = 0.7f, RidgeRadius = 0 },
        ShedRoof = Blanket,
        Beam = Beams,
        Trim = Patterned,
        Frame = Beams,
        Cloth = Stock.Cloth("#d07a1e"),
        Stripes = Stock.Cloth("#b5382a", "#efc873"),
        Chimney = Rubble,
        Plot = new(Nature.Dirt, "#bf9f66", "#a38350"),
        Paving = new(Nature.Cobble, "#a89c86", "#8f836e", "#6a5f4a"),
    };

    protected override bool HasChimneys => false;

    /// <summary>A long house is a row of two tents.</summary>
    protected override float Raise(House house)
    {
        var (width, depth) = (house.Width, house.Depth);
        // For example, 4 by 2 is longer than 2 * 1.45 = 2.9, so it becomes two tents with a radius
        // of 2 * 0.53 = 1.06.
        var count = width > depth * 1.45f ? 2 : 1;
        var radius = MathF.Min(depth, width / count) * 0.53f;
        Layer(width + 0.24f, depth + 0.24f, 0, 0.12f, Look.Base);
        for (var i = 0; i < count; i++)
        {
            var size = i == 0 ? 1 : 0.9f;
            // Two tents stand a quarter of the width to either side of the middle, at -1 and 1 for
            // a width of 4. The second is drawn at 0.9 of the size.
            using var _ = At(count == 1 ? 0 : (i - 0.5f) * width / 2, 0, 0.12f);
            // Only the presence of a door counts, not its place: the doorway is put in the middle
            // of the first tent's front.
            Tent(radius * size, house.Height * 0.72f * size, house.Door is not null && i == 0);
        }
        // The felt of the larger tent ends at 0.12 for the floor plus its height plus radius *
        // 0.72; the result adds another 0.20 for what rises above that. Keep it in step with top
        // in Tent.
        return 0.32f + house.Height * 0.72f + radius * 0.72f;
    }

    /// <summary>Four leaning posts with a platform under a felt cone.</summary>
    public override void Tower(float half, float height)
    {
        foreach (var (x, y) in Corners(2, 2))
            Pole(V(x * half * 1.1f, y * half * 1.1f, 0), V(x * half * 0.8f, y * half * 0.8f, height), 0.075f, 0.06f, Look.Beam, 7);
        // Two braces, on the front and on one side, end at 0.6 of the height, just under the
        // platform at 0.62.
        Beam(V(-half, -half, 0.3f), V(half * 0.8f, -half * 0.9f, height * 0.6f), 0.05f, 0.05f, Look.Beam);
        Beam(V(half, -half, 0.3f), V(half * 0.9f, half * 0.8f, height * 0.6f), 0.05f, 0.05f, Look.Beam);
        var platform = height * 0.62f;
        Layer(half * 2, half * 2, platform, platform + 0.08f, Stock.Plank);
        for (var i = 0; i < 4; i++)
        {
            // Turning the frame by a quarter each time lets one box serve as the rail on all four
            // sides.
            using var _ = At(0, 0, platform + 0.08f, i * 90);
            Box(-half, -half - 0.02f, 0, half, -half + 0.04f, 0.30f, Patterned);
        }
        Turned(0, 0, [(half * 1.5f, height - 0.05f), (half * 0.9f, height + half * 0.45f), (0.04f, height + half * 1.35f)], Felt, 10, isSmooth: false);
    }

    public override void Mill(float radius, float height) => SquareMill(radius, height);

    /// <summary>Uneven planks with shields, and now and then a cart.</summary>
    public override void Wall(WallSpan span)
    {
        var (left, right) = (span.At(0.04f, 0.06f), span.At(0.96f, 0.06f));
        // Gives the direction of the span in degrees, the unit At expects, so that cart and shield
        // line up with the wall.
        var turn = MathF.Atan2(right.Y - left.Y, right.X - left.X) * 180 / MathF.PI;
        // Spans 2, 7, 12 and so on hold a cart and no planks. The test comes before the one for
        // shields, so span 12, which fits both, gets only the cart.
        if (span.Number % 5 == 2)
        {
            using var _ = At(span.At(0.5f), turn, 1.05f);
            Cart(Stock.Leather);
            return;
        }
        for (var i = 0; i < 6; i++)
        {
            // Each plank fills 0.82 of its sixth, which leaves narrow gaps between neighbours.
            var (a, b) = (span.At((i + 0.1f) / 6, 0.05f), span.At((i + 0.92f) / 6, 0.05f));
            var up = V(0, 0, span.Height + Any(-0.15f, 0.18f));
            // This is the plank's direction turned by a quarter and cut to a thickness of 0.10:
            // from (0, 0) to (1, 0) it gives (0, 0.10). Height is left at zero so the thickness
            // stays level on sloping ground.
            var back = Vector3.Normalize(V(a.Y - b.Y, b.X - a.X, 0)) * 0.10f;
            Quad(a, b, b + up, a + up, PaintedPlanks);
            // The corners run the other way round from those of the front, so that this face looks
            // backwards.
            Quad(b + back, a + back, a + back + up, b + back + up, PaintedPlanks);
            Quad(a + up, b + up, b + up + back, a + up + back, PaintedPlanks);
        }
        if (span.Number % 3 == 0)
        {
            using var _ = At(span.At(0.5f, 0.2f, span.Height * 0.62f), turn);
            Shield(0.28f);
        }
        Beam(span.At(0, -0.12f, span.Height * 0.7f), span.At(1, -0.12f, span.Height * 0.7f), 0.1f, 0.1f, Stock.Log);
    }

    public override void VaultRoof(float width, float depth, float height) => Dome(height, 0.8f, Look.Cloth, 0.85f);

    private void Tent(float radius, float height, bool hasDoor)
    {
        Turned(0, 0, [(radius, 0), (radius * 1.02f, height * 0.5f), (radius * 0.97f, height)], Look.Wall, 22);
        // The band stands just outside the wall, which is about 1.01 radius wide at 0.60 of the
        // height and 0.98 at 0.92, so the felt does not cover it.
        Turned(0, 0, [(radius * 1.025f, height * 0.60f), (radius, height * 0.92f)], Patterned, 22);
        Turned(0, 0, [(radius * 1.02f, 0), (radius * 1.035f, 0.12f)], Skirt, 22);

        var (eaves, top) = (height - 0.04f, height + radius * 0.72f);
        Turned(0, 0, [(radius * 1.12f, eaves), (radius * 0.80f, eaves + radius * 0.22f), (radius * 0.45f, eaves + radius * 0.47f), (radius * 0.17f, top)], Felt, 22);
        Turned(0, 0, [(radius * 1.12f, eaves - 0.07f), (radius * 1.13f, eaves + 0.01f)], Patterned, 22);
        for (var i = 0; i < 11; i++)
        {
            var way = OnCircle(i, 11, radius, 0.2f);
            // The felt changes slope at 0.80 of the radius, so each rope is made of two straight
            // pieces that meet there, slightly above the cloth. A single piece would not follow
            // the roof.
            var bend = way * 0.80f + V(0, 0, eaves + radius * 0.235f);
            Beam(way * 1.10f + V(0, 0, eaves + 0.03f), bend, 0.035f, 0.025f, Stock.Rope);
            Beam(bend, way * 0.18f + V(0, 0, top + 0.01f), 0.035f, 0.025f, Stock.Rope);
        }
        Turned(0, 0, [(radius * 0.20f, top - 0.05f), (radius * 0.20f, top + 0.08f), (radius * 0.12f, top + 0.08f)], Look.Cloth);
        // The negative radius puts the upper end on the far side of the middle, so the three
        // sticks cross above the smoke ring. Their size is fixed and does not grow with the tent.
        for (var i = 0; i < 3; i++)
            Beam(OnCircle(i, 3, 0.1f) + V(0, 0, top), OnCircle(i, 3, -0.12f) + V(0, 0, top + 0.34f), 0.035f, 0.035f, Look.Beam);
        if (!hasDoor)
            return;

        using var _ = At(0, -radius * 0.985f);
        // The frame reaches 0.12 inwards because the round wall curves away from it: at a radius
        // of 1.06 it has fallen back about 0.04 at x = 0.30.
        Box(-0.30f, -0.06f, 0, 0.30f, 0.12f, height * 0.90f, Look.Beam);
        // The panel lies 0.005 in front of the frame and the strip of light another 0.005 in front
        // of that, so each covers the one behind without sharing its plane.
        Quad(V(-0.22f, -0.065f, 0.02f), V(0.22f, -0.065f, 0.02f), V(0.22f, -0.065f, height * 0.82f), V(-0.22f, -0.065f, height * 0.82f), Patterned);
        // The curtain is open a little.
        Quad(V(0.09f, -0.07f, 0.02f), V(0.22f, -0.07f, 0.02f), V(0.22f, -0.07f, height * 0.82f), V(0.09f, -0.07f, height * 0.82f), Stock.Lamplight);
        Box(-0.36f, -0.16f, height * 0.88f, 0.36f, 0.1f, height * 0.97f, Look.Cloth);
    }
}
