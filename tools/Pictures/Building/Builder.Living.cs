/*
 * Builds people, horses, a statue and a stable from rounded primitives, each figure in its own
 * scaled scope. The field men is the state kept between calls: every Man reads and raises it to
 * choose a tunic, and After sets it so that a picture can start elsewhere in the sequence. Horse
 * looks along x, so Stalls has to turn its horses to face the front.
 */
namespace Velmora.Pictures;

/// <summary>Small people and animals, as seen from above.</summary>
public abstract partial class Builder
{
    private static readonly Material Brown = new(Plain.Paint, "#8a6a44") { Relief = 0 };
    private static readonly Material Mane = new(Plain.Paint, "#3a2416");
    /// <summary>
    /// Number of the next man. It only influences the tunic's colour.
    /// </summary>
    private int men;

    /// <summary>Lets the next man be another one of the crowd.</summary>
    public Builder After(int others)
    {
        men = others;
        return this;
    }

    public void Man(bool hasSpear = false, bool hasHammer = false, float armLift = 0)
    {
        // The number is read before it is raised, so numbers 1, 4, 7 and so on wear brown and the
        // others the tribe's cloth. After(1) therefore makes the next man a brown one. The cloth
        // is copied by the with expression, which leaves the Look itself unchanged.
        var tunic = men++ % 3 == 1 ? Brown : Look.Cloth with { Pattern = Plain.Paint, A = Look.Cloth.A * 1.1f, Relief = 0 };
        // The scope lasts to the end of the method, so tools and shield shrink along with the
        // body.
        using var _ = In(Matrix4x4.CreateScale(0.78f));
        Pole(V(-0.07f, 0, 0), V(-0.06f, 0, 0.3f), 0.05f, 0.06f, Stock.Leather, 6);
        Pole(V(0.07f, 0.02f, 0), V(0.06f, 0, 0.3f), 0.05f, 0.06f, Stock.Leather, 6);
        Turned(0, 0, [(0.19f, 0.22f), (0.14f, 0.48f), (0.16f, 0.68f), (0.07f, 0.76f)], tunic, 10, depth: 0.8f);
        Turned(0, 0, [(0.152f, 0.44f), (0.15f, 0.49f)], Stock.Leather, 10, depth: 0.82f);
        Ball(V(0, 0, 0.90f), V(0.115f, 0.115f, 0.13f), Stock.Skin);
        Ball(V(0, 0.025f, 0.95f), V(0.125f, 0.12f, 0.11f), Stock.Hair, 0.1f, 2);

        // Only the right hand is lifted. The hammer is built from this point and rises with it.
        var hand = V(0.24f, -0.14f, 0.5f + armLift);
        Pole(V(-0.16f, 0, 0.66f), V(-0.22f, -0.12f, 0.42f), 0.045f, 0.04f, Stock.Skin, 6);
        Pole(V(0.16f, 0, 0.66f), hand, 0.045f, 0.04f, Stock.Skin, 6);
        if (hasSpear)
        {
            Beam(V(0.24f, -0.14f, 0.2f), V(0.26f, -0.2f, 1.15f), 0.035f, 0.035f, Stock.Log);
            Turned(0.26f, -0.2f, [(0.001f, 1.12f), (0.05f, 1.18f), (0.001f, 1.36f)], Stock.Iron, 5);
            // This scope ends with the if block, so the hammer below is still placed relative to
            // the man.
            using var shield = At(-0.22f, -0.16f, 0.5f);
            Shield(0.17f);
        }
        if (hasHammer)
        {
            Beam(hand - V(0, 0, 0.05f), hand + V(0.10f, -0.16f, 0.35f), 0.03f, 0.03f, Stock.Log);
            // The head is centred on the handle's upper end: its x runs from 0.03 to 0.17, around
            // 0.10.
            Beam(hand + V(0.03f, -0.14f, 0.35f), hand + V(0.17f, -0.18f, 0.35f), 0.07f, 0.07f, Stock.Iron);
        }
    }

    /// <summary>A horse that looks along x.</summary>
    public void Horse(string colour, float scale = 0.58f)
    {
        var coat = new Material(Plain.Paint, colour) { Size = 0.6f, Relief = 0.3f };
        using var _ = In(Matrix4x4.CreateScale(scale));
        Ball(V(0, 0, 1), V(0.62f, 0.27f, 0.33f), coat, 0.05f, 1, 10);
        Ball(V(0.42f, 0, 1.06f), V(0.30f, 0.25f, 0.32f), coat, 0.05f, 1);
        Ball(V(-0.42f, 0, 1.05f), V(0.30f, 0.28f, 0.34f), coat, 0.05f, 1);
        Pole(V(0.55f, 0, 1.1f), V(0.92f, 0, 1.62f), 0.21f, 0.13f, coat, 8);
        Ball(V(1.03f, 0, 1.62f), V(0.24f, 0.11f, 0.13f), coat);
        Ball(V(1.2f, 0, 1.53f), V(0.12f, 0.08f, 0.09f), coat, rows: 6);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            Beam(V(0.93f, side * 0.06f, 1.72f), V(0.92f, side * 0.08f, 1.84f), 0.05f, 0.04f, coat);
            foreach (var x in (ReadOnlySpan<float>)[0.42f, -0.45f])
            {
                // Each knee is shifted on its own, so the legs of one horse differ, as do two
                // horses of the same colour.
                var knee = V(x + Any(-0.08f, 0.08f), side * 0.145f, 0.45f);
                Pole(V(x, side * 0.145f, 0.95f), knee, 0.11f, 0.065f, coat, 7);
                // The foot follows the knee by 0.6 of its shift, which bends the leg: from x 0.42,
                // a knee at 0.50 puts the foot at 0.468.
                Pole(knee, V(Mix(x, knee.X, 0.6f), side * 0.145f, 0.03f), 0.06f, 0.065f, coat, 7);
            }
        }
        // The mane climbs beside the neck's line but about 0.2 above it, so it shows on the ridge.
        for (var i = 0; i < 5; i++)
            Ball(V(0.56f + i * 0.08f, 0, 1.32f + i * 0.10f), V(0.08f, 0.05f, 0.12f), Mane, 0.1f, 2, 5);
        Pole(V(-0.68f, 0, 1.15f), V(-0.82f, 0, 0.55f), 0.07f, 0.10f, Mane, 6);
    }

    /// <summary>A hero of gold or marble on a pedestal.</summary>
    public void Statue(float scale, Material? material = null)
    {
        const float pedestal = 0.55f;
        var metal = material ?? Stock.Gold;
        // Scale widens the pedestal but doesn't raise it. The figure thus stands at 0.60, the top
        // of the upper slab, at every scale.
        Layer(0.68f * scale, 0.68f * scale, 0, 0.12f, Look.Base);
        Layer(0.52f * scale, 0.52f * scale, 0.12f, pedestal, Stock.White);
        Layer(0.62f * scale, 0.62f * scale, pedestal - 0.03f, pedestal + 0.05f, Stock.White);
        using var _ = At(0, 0, pedestal + 0.05f, 0, scale);
        Pole(V(-0.08f, 0, 0), V(-0.07f, 0, 0.42f), 0.07f, 0.085f, metal, 7);
        Pole(V(0.09f, -0.05f, 0), V(0.07f, 0, 0.42f), 0.07f, 0.085f, metal, 7);
        Turned(0, 0, [(0.20f, 0.34f), (0.14f, 0.55f), (0.19f, 0.80f), (0.07f, 0.92f)], metal, 10, depth: 0.75f);
        Ball(V(0, 0, 1.04f), V(0.11f, 0.11f, 0.13f), metal);
        Ball(V(0, 0.03f, 1.16f), V(0.04f, 0.15f, 0.08f), metal, rows: 6);
        Pole(V(0.18f, 0, 0.84f), V(0.34f, -0.06f, 1.05f), 0.055f, 0.05f, metal, 6);
        Beam(V(0.34f, -0.06f, 0.3f), V(0.34f, -0.06f, 1.65f), 0.035f, 0.035f, metal);
        Pole(V(-0.18f, 0, 0.84f), V(-0.26f, -0.14f, 0.6f), 0.055f, 0.05f, metal, 6);
        using var shield = At(-0.27f, -0.2f, 0.57f);
        // A flat disc in the x-z plane serves as the shield's face, turned to the front.
        Fan(V(0, -0.05f, 0), 12, static angle => V(0.2f * Cos(angle), 0, 0.2f * Sin(angle)), metal);
    }

    /// <summary>Pens under a long roof, with two horses.</summary>
    public void Stalls(float width, float depth, float height)
    {
        Box(-width / 2, 0.1f, 0, width / 2, depth / 2, height, Look.ThinWall);
        // Three pens need four posts, and the last post has no rail after it. For width 3 they
        // stand at -1.5, -0.5, 0.5 and 1.5.
        for (var i = 0; i <= 3; i++)
        {
            var x = width * i / 3 - width / 2;
            Box(x - 0.06f, -depth / 2, 0, x + 0.06f, depth / 2, height, Look.Beam);
            if (i < 3)
                Beam(V(x, -depth / 2, 0.45f), V(x + width / 3, -depth / 2, 0.45f), 0.05f, 0.1f, Stock.Log);
        }
        Box(-width / 2, -depth / 2 - 0.04f, height - 0.1f, width / 2, -depth / 2 + 0.06f, height + 0.03f, Look.Beam);
        Gable(Look.ShedRoof with { Overhang = 0.25f, Flare = 0.05f }, width, depth, height, Look.ThinWall);
        // These places are fixed and don't follow the width. At width 3 the horses stand in the
        // left and middle pens, and the right one stays empty.
        foreach (var (x, coat) in (ReadOnlySpan<(float, string)>)[(-0.95f, "#9a6a3c"), (0.05f, "#5a3a24")])
        {
            // A turn of -90 degrees takes the horse's x direction to -y, so it looks out over the
            // rail.
            using var _ = At(x, 0.05f, 0, -90);
            Horse(coat, 0.5f);
        }
    }
}
