/*
 * Builds small models out of simple solids: turned profiles, balls, boxes and tubes. Each method
 * adds one thing, standing near the origin with z up, and the side with the details faces toward
 * negative y. Where a part is to be turned or moved, At or In sets the place and its disposal
 * brings the old one back, so the span of each using decides which parts move along.
 */
namespace Velmora.Pictures;

/// <summary>What a hero carries in the bag and uses up.</summary>
internal sealed partial class Thing
{
    private static readonly Material GreenGlass = Wear.Smooth("#5f9a78", 0.8f);
    private static readonly Material Cork = new(Plain.Paint, "#c99a62");
    private static readonly Material Parchment = new(Plain.Paint, "#f0dfb0");
    private static readonly Material Seal = Wear.Smooth("#b52a2a", 0.5f);
    private static readonly Material Slate = Wear.Rough("#b5ab98");
    private static readonly Material Letters = Wear.Rough("#5a5044");
    private static readonly Material Cover = Wear.Rough("#8a2f2a", 0.2f);
    private static readonly Material Cross = Wear.Rough("#4f8a4a");

    public void Salve()
    {
        Turned(0, 0, [(0.26f, 0), (0.34f, 0.10f), (0.36f, 0.52f), (0.22f, 0.72f), (0.20f, 0.86f), (0.26f, 0.90f)], GreenGlass, 20);
        // The cork starts at 0.86 with a radius of 0.17, inside the neck of 0.20. The last radius
        // is almost nothing and closes the top.
        Turned(0, 0, [(0.17f, 0.86f), (0.18f, 1.06f), (0.001f, 1.08f)], Cork);
        // The glass is less than 0.36 wide at this height, so the front of the label at 0.38 stays
        // clear of it.
        Box(-0.20f, -0.38f, 0.20f, 0.20f, -0.34f, 0.48f, Wear.Linen);
    }

    public void Scroll()
    {
        Tube([V(-0.6f, 0, 0.7f), V(0.6f, 0, 0.7f)], static _ => 0.17f, Parchment, 4, 16);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            Ball(V(side * 0.66f, 0, 0.7f), 0.09f, Wear.Wood, 9);
            // A flattened ball as wide as the roll closes each open end.
            Ball(V(side * 0.60f, 0, 0.7f), V(0.05f, 0.17f, 0.17f), Parchment, rows: 12);
        }
        Beam(V(-0.05f, -0.16f, 0.7f), V(0.05f, -0.16f, 0.7f), 0.22f, 0.06f, Seal, -Vector3.UnitY);
        Ball(V(0, -0.2f, 0.60f), V(0.11f, 0.05f, 0.11f), Seal, rows: 10);
    }

    public void Bucket()
    {
        // The profile goes up the outside, over the rim and down the inside to 0.60. The water
        // lies at 0.62 and is a little wider than the inside there, so no gap shows.
        Turned(0, 0, [(0.32f, 0), (0.42f, 0.72f), (0.36f, 0.72f), (0.35f, 0.60f)], Stock.Plank, 18);
        Disc(0, 0, 0.62f, 0.36f, Stock.Water, 18);
        // The hoops widen nearly as the wall does and stay about 0.02 outside it: at z 0.12 the
        // wall is 0.337 wide and the hoop 0.361.
        foreach (var z in (ReadOnlySpan<float>)[0.12f, 0.50f])
            Turned(0, 0, [(0.345f + 0.13f * z, z), (0.355f + 0.13f * z, z + 0.08f)], Wear.DarkSteel, 18);
        // Nine points on half an ellipse, from one side of the rim over the top at 1.18 to the
        // other.
        Tube([.. Enumerable.Range(0, 9).Select(static i => V(0.42f * Cos(i * MathF.PI / 8), 0, 0.70f + 0.48f * Sin(i * MathF.PI / 8)))], static _ => 0.028f, Wear.DarkSteel, 20, 7);
    }

    public void Tablets()
    {
        foreach (var i in (ReadOnlySpan<int>)[1, 0])
        {
            // The tablet with i = 1 stands 0.22 farther back, to the right and turned by 2
            // degrees, the front one by -6. The place is restored after each round, so the moves
            // don't add up.
            using var _ = At(i * 0.16f - 0.06f, i * 0.22f, 0, i * 8 - 6);
            Box(-0.38f, -0.07f, 0, 0.38f, 0.07f, 0.95f, Slate);
            // The lines end unevenly, as line * 7 % 3 gives 0, 1, 2, 0, 1: the right ends lie at
            // 0.28, 0.18, 0.08, 0.28 and 0.18.
            for (var line = 0; line < 5; line++)
                Box(-0.28f, -0.085f, 0.72f - 0.13f * line, 0.28f - 0.1f * (line * 7 % 3), -0.06f, 0.76f - 0.13f * line, Letters);
        }
    }

    public void Book()
    {
        using var _ = At(0, 0, 0, -20);
        Box(-0.44f, -0.10f, 0.05f, 0.44f, 0.22f, 1.1f, Parchment);
        // The covers stand out 0.05 above and below the pages and 0.04 at the open side; the last
        // box joins them as the spine.
        Box(-0.48f, -0.15f, 0, 0.48f, -0.09f, 1.15f, Cover);
        Box(-0.48f, 0.20f, 0, 0.48f, 0.26f, 1.15f, Cover);
        Box(-0.52f, -0.15f, 0, -0.44f, 0.26f, 1.15f, Cover);
        Ball(V(0, -0.17f, 0.58f), V(0.17f, 0.04f, 0.17f), Wear.Gold, rows: 12);
        foreach (var x in (ReadOnlySpan<float>)[-0.40f, 0.40f])
        {
            Ball(V(x, -0.15f, 0.08f), V(0.08f, 0.04f, 0.08f), Wear.Gold);
            Ball(V(x, -0.15f, 1.07f), V(0.08f, 0.04f, 0.08f), Wear.Gold);
        }
    }

    public void Jar() => PaintedJar();

    public void Bandage(bool hasCross)
    {
        using var _ = At(0, 0, 0.45f, -35);
        // Turned builds around z, so a quarter turn about x lays the roll along y, with its closed
        // end at y -0.27. The turn ends with this block, because the loose strip and the cross are
        // given in upright measures.
        using (In(Matrix4x4.CreateRotationX(MathF.PI / 2)))
        {
            Turned(0, 0, [(0.42f, -0.26f), (0.42f, 0.26f), (0.14f, 0.27f)], Wear.Linen, 22);
            Turned(0, 0, [(0.30f, 0.272f), (0.27f, 0.275f)], Parchment, 22);
        }
        // The loose end falls from the side of the roll to -0.44, which is 0.01 above the ground
        // after the lift of 0.45.
        Quad(V(0.40f, -0.26f, 0.05f), V(0.40f, 0.26f, 0.05f), V(0.72f, 0.26f, -0.44f), V(0.72f, -0.26f, -0.44f), Wear.Linen);
        if (!hasCross)
            return;
        Box(-0.08f, -0.30f, -0.2f, 0.08f, -0.27f, 0.2f, Cross);
        Box(-0.2f, -0.30f, -0.08f, 0.2f, -0.27f, 0.08f, Cross);
    }

    public void Cage()
    {
        for (var i = 0; i < 12; i++)
        {
            var way = OnCircle(i, 12);
            // Each bar starts 0.02 deep in the wooden base, rises straight, leans inward and ends
            // in the middle at 1.06, where the golden ball hides the joint.
            Tube([way * 0.42f + V(0, 0, 0.08f), way * 0.42f + V(0, 0, 0.70f), way * 0.22f + V(0, 0, 0.96f), V(0, 0, 1.06f)], static _ => 0.026f, Wear.DarkSteel, 12, 6);
        }
        Turned(0, 0, [(0.46f, 0), (0.46f, 0.10f), (0.001f, 0.10f)], Wear.Wood, 20);
        Turned(0, 0, [(0.44f, 0.56f), (0.44f, 0.62f)], Wear.DarkSteel, 20);
        Ball(V(0, 0, 1.12f), V(0.08f, 0.08f, 0.09f), Wear.Gold, rows: 9);
    }
}
