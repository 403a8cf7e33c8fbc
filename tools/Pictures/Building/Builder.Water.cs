/*
 * Builds troughs, channels, basins, pools, piers and a ship from plain faces and blocks. Water is
 * a thin sheet or disc laid a little above or inside stone, and raised rims make it look sunk.
 * Most are centred on the current place, but Pier grows from it as a corner. Ship takes every hull
 * point from one local function, so planks, deck, rails and shields fit together.
 */
namespace Velmora.Pictures;

/// <summary>Whatever has to do with water.</summary>
public abstract partial class Builder
{
    /// <summary>A long basin for horses with a spout behind.</summary>
    public void Trough(float width, float depth, float height)
    {
        var (x, y) = (width / 2, depth / 2);
        Layer(width, depth, 0, height, Look.Base);
        // The block below is solid, so the water lies on top of it. The end trims rise to height +
        // 0.08 and hide how shallow it is.
        Layer(width - 0.26f, depth - 0.24f, height + 0.01f, height + 0.015f, Stock.Water);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Block(V(side * x, 0, height - 0.04f), 0.2f, depth + 0.14f, 0.12f, Look.Trim);
        Box(-0.2f, y - 0.05f, 0, 0.2f, y + 0.25f, 1, Look.Trim);
        Ball(V(0, y - 0.1f, 0.78f), V(0.12f, 0.1f, 0.12f), Stock.Bronze, 0.1f, 2, 7);
    }

    /// <summary>Four piers with arches carry a channel, from which water falls in the middle.</summary>
    public void Aqueduct(float width, float height)
    {
        const int spans = 3;
        const int stones = 8;
        const float radius = 0.34f;
        var half = width / 2;
        // Pier centres stand 0.15 inside both ends. At a width of 3.3 the step is 1.0, and piers
        // of 0.32 leave 0.68, just the width of an arch of radius 0.34.
        var step = (width - 0.3f) / spans;
        for (var i = 0; i <= spans; i++)
            Block(V(0.15f - half + i * step, 0, 0), 0.32f, 0.6f, height, Look.Stone);
        Box(-half - 0.05f, -0.35f, height - 0.28f, half + 0.05f, 0.35f, height + 0.05f, Look.Stone);
        for (var i = 0; i < spans; i++)
        {
            using var _ = At(0.15f - half + (i + 0.5f) * step, -0.3f);
            for (var j = 0; j < stones; j++)
            {
                Vector3 On(int at) => V(radius * Cos(at * MathF.PI / stones), 0, height - 0.62f + radius * Sin(at * MathF.PI / stones));
                var (a, b) = (On(j), On(j + 1));
                // The crown of the arch touches the underside of the beam at height - 0.28. These
                // faces go on to height - 0.25, into the beam, so no slit shows.
                Quad(b, a, a with { Z = height - 0.25f }, b with { Z = height - 0.25f }, Look.Stone, 3, a.X, a.Z);
                Quad(a, b, b + V(0, 0.6f, 0), a + V(0, 0.6f, 0), Look.Stone);
            }
        }
        Layer(width, 0.46f, height + 0.05f, height + 0.06f, Stock.Water);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Block(V(0, side * 0.3f, height), width + 0.14f, 0.14f, 0.15f, Look.Trim);
        // Hangs at y -0.38, just before the outer face of the trim at -0.37, and ends 0.3 above
        // the ground, a little over the water of a Basin at 0.28.
        Quad(V(0.05f, -0.38f, 0.3f), V(0.35f, -0.38f, 0.3f), V(0.35f, -0.39f, height + 0.08f), V(0.05f, -0.39f, height + 0.08f), Fall);
    }

    public void Basin(float radius)
    {
        Turned(0, 0, [(radius, 0), (radius, 0.36f), (radius - 0.15f, 0.36f), (radius - 0.15f, 0.26f)], Look.Stone, 16, isSmooth: false);
        // The disc is 0.01 wider than the inner wall, so its edge is hidden in the stone. The
        // radius must be above 0.15.
        Disc(0, 0, 0.28f, radius - 0.14f, Stock.Water, 16);
    }

    public void Pool(float radius) => Turned(0, 0, [(radius, 0.015f), (0.001f, 0.015f)], Stock.Water, 26, uneven: 0.12f, width: 1.05f, depth: 0.8f);

    /// <summary>Planks on posts, from here to the opposite corner.</summary>
    public void Pier(float width, float depth)
    {
        Box(0, 0, 0.1f, width, depth, 0.22f, Stock.Plank);
        for (var i = 0; i <= 3; i++)
        {
            Post(width * i / 3, 0.05f, -0.05f, 0.36f, 0.055f, Stock.Log, 6);
            Post(width * i / 3, depth - 0.05f, -0.05f, 0.36f, 0.055f, Stock.Log, 6);
        }
    }

    public void Ship()
    {
        const int ribs = 10;
        for (var i = 0; i < ribs; i++)
        {
            Quad(Hull(i, -1, 0), Hull(i + 1, -1, 0), Hull(i + 1, -1, 1), Hull(i, -1, 1), HullWood, 9, i * 0.3f);
            // Starts at i + 1 where the other side starts at i, so that this side looks outward
            // too.
            Quad(Hull(i + 1, 1, 0), Hull(i, 1, 0), Hull(i, 1, 1), Hull(i + 1, 1, 1), Stock.Plank, 9, i * 0.3f);
            var deck = V(0, 0, 0.12f);
            Quad(Hull(i, -1, 1) - deck, Hull(i + 1, -1, 1) - deck, Hull(i + 1, 1, 1) - deck, Hull(i, 1, 1) - deck, Stock.Plank, 9);
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                Beam(Hull(i, side, 1), Hull(i + 1, side, 1), 0.05f, 0.07f, Look.Beam);
        }
        // Leaves out the ribs near both ends, where the hull narrows and climbs, and hangs seven
        // shields on the near side.
        for (var i = 2; i < 9; i++)
        {
            using var _ = At(Hull(i, -1, 1) - V(0, 0.03f, 0.06f));
            Shield(0.12f);
        }
        Post(0, 0, 0.3f, 2.2f, 0.06f, Stock.Log);
        Beam(V(-0.85f, 0, 2), V(0.85f, 0, 2), 0.06f, 0.06f, Stock.Log);
        const int folds = 6;
        for (var i = 0; i < folds; i++)
        {
            // The sail bulges to -y between z 2 and 0.75. The factor 0.9 stops the sine early, so
            // the foot still stands about 0.09 forward.
            Vector3 On(int at, float x) => V(x, -0.28f * Sin(MathF.PI * at / folds * 0.9f), 2 - 1.25f * at / folds);
            Quad(On(i + 1, -0.8f), On(i + 1, 0.8f), On(i, 0.8f), On(i, -0.8f), Look.Stripes, 3);
        }

        // t runs from -1 to 1 along the hull. The width is 0.42 in the middle and 0 at both ends,
        // which closes them; Max keeps the root from a negative number. The rail lies at 0.42 in
        // the middle, 0.80 at the end with -x and 0.92 at the end with +x.
        static Vector3 Hull(int rib, int side, int top)
        {
            var t = rib / (float)ribs * 2 - 1;
            var width = 0.42f * MathF.Sqrt(MathF.Max(0, 1 - t * t * t * t));
            var lift = 0.30f * t * t * t * t * (t > 0 ? 1.5f : 1.1f) + 0.05f * t * t;
            return V(t * 1.45f, side * width * (top > 0 ? 1 : 0.55f), top > 0 ? 0.42f + lift : lift * 0.7f - 0.05f);
        }
    }

    private static readonly Material Fall = new(Plain.Paint, "#a8dbe6");
    private static readonly Material HullWood = new(Plain.Planks, "#9a6434", "#7e4e28") { Size = 0.5f };
}
