/*
 * Builds trees, crops, grass and flower beds from trunks, balls and single leaf faces. Crowns are
 * made by Foliage, which puts loose leaves around a solid core, while firs, palms, tufts and corn
 * place their triangles one by one. Shapes vary through Any, and NextSeed gives leaf faces their
 * seeds, so adding or moving a call can alter plants built after it. Trees with many parts set
 * their scale once with In; the others multiply each size themselves.
 */
namespace Velmora.Pictures;

public abstract partial class Builder
{
    public void Broadleaf(float scale, Material leaves)
    {
        using var _ = In(Matrix4x4.CreateScale(scale));
        Pole(default, V(0.03f, 0, 0.87f), 0.125f, 0.08f, Stock.Trunk, 7);
        // The branches leave the trunk at 0.5 and end at height 1, inside the lower leaves.
        for (var i = 0; i < 3; i++)
            Pole(V(0, 0, 0.5f), OnCircle(i, 3, 0.34f) + V(0, 0, 1), 0.06f, 0.04f, Stock.Trunk, 5);
        Foliage(V(0, 0, 1.40f), V(0.50f, 0.50f, 0.50f), leaves, 190);
        // One turn for all six clusters keeps them evenly spread; the small extra shift of each
        // only loosens the pattern.
        var turn = Any(0, 6);
        for (var i = 0; i < 6; i++)
        {
            var size = Any(0.30f, 0.38f);
            Foliage(OnCircle(i, 6, Any(0.40f, 0.50f), turn + Any(-0.2f, 0.2f)) + V(0, 0, Any(0.92f, 1.24f)), V(size, size, size * 0.9f), leaves, 100);
        }
    }

    public void Fir(float scale)
    {
        const int rings = 5;
        const int tips = 13;
        using var _ = In(Matrix4x4.CreateScale(scale));
        Pole(default, V(0, 0, 0.5f), 0.10f, 0.08f, Stock.Trunk, 6);
        for (var i = 0; i < rings; i++)
        {
            var t = i / (float)rings;
            // Higher rings are smaller: the radius falls from 0.82 to 0.292 while z rises from
            // 0.30 to 1.70. Each ring's top reaches well above the start of the next, 1.15 against
            // 0.65 for the first two, so no trunk shows between them.
            var (z, radius, top) = (0.30f + t * 1.75f, 0.66f * (1 - t) + 0.16f, V(0, 0, 0.30f + t * 1.75f + 0.85f - 0.25f * t));
            var (turn, seed) = (Any(0, 6), NextSeed());
            for (var j = 0; j < tips; j++)
            {
                // Takes fractions too: j and j + 1 are the sides of a bough and j + 0.5 is its
                // tip.
                Vector3 On(float at, float size) => OnCircle(0, 1, size, turn + at * MathF.Tau / tips);
                var (a, b) = (On(j, radius * 0.74f) + V(0, 0, z + 0.10f), On(j + 1, radius * 0.74f) + V(0, 0, z + 0.10f));
                var tip = On(j + 0.5f, radius * (1 + 0.22f * (Chance(j, i, seed) - 0.5f))) + V(0, 0, z - 0.05f);
                // These directions spread outwards and up from the trunk. Neighbouring boughs use
                // the same one at their common edge.
                var (outA, outB, outTip) = (On(j, 1) + V(0, 0, 0.55f), On(j + 1, 1) + V(0, 0, 0.55f), On(j + 0.5f, 1) + V(0, 0, 0.35f));
                Face(a, tip, top, default, new(0.3f, 0), new(0, 0.3f), Stock.Needles, seed, outA, outTip, Vector3.UnitZ);
                Face(tip, b, top, default, new(0.3f, 0), new(0, 0.3f), Stock.Needles, seed, outTip, outB, Vector3.UnitZ);
                // Closes the bough from below, between its two sides and the tip.
                Face(a, b, tip, default, new(0.3f, 0), new(0, 0.3f), Stock.Needles, seed);
            }
        }
    }

    public void Cypress(float scale)
    {
        Pole(default, V(0, 0, 0.3f * scale), 0.07f * scale, 0.06f * scale, Stock.Trunk, 6);
        Ball(V(0, 0, 1.15f * scale), V(0.27f, 0.27f, 1) * scale, Stock.Needles, 0.18f, 2.4f, 14);
    }

    public void Palm(float scale)
    {
        const int fronds = 13;
        const int leaves = 8;
        using var _ = In(Matrix4x4.CreateScale(scale));
        var (top, lean) = (Vector3.Zero, Any(-0.3f, 0.3f));
        for (var i = 0; i < 7; i++)
        {
            // The sideways step grows with each piece, so the trunk bends more towards the top.
            // With a lean of 0.3 the crown ends 0.48 aside at height 1.75. After the loop, top is
            // where fronds and nuts are attached.
            var next = top + V(lean * (i + 1) / 7 * 0.4f, 0, 0.25f);
            Pole(top, next, 0.125f * (1 - 0.05f * i), 0.095f * (1 - 0.05f * i), Stock.Trunk, 8);
            top = next;
        }
        for (var i = 0; i < fronds; i++)
        {
            // Every second frond rises more steeply and is shorter.
            var isSteep = i % 2 == 1;
            var way = OnCircle(i, fronds, 1, Any(-0.1f, 0.1f));
            var (side, length) = (V(-way.Y, way.X, 0), Any(0.92f, 1.12f) * (isSteep ? 0.82f : 1));
            var (rise, fall) = isSteep ? (1.25f, 1.15f) : (0.72f, 1f);
            // A point along the frond, with t from 0 at the crown to about 1 at the end. A flat
            // frond peaks near t = 0.36 and ends 0.224 below the crown; a steep one peaks near
            // 0.54 and ends 0.08 above it.
            Vector3 On(float t) => top + way * (length * (t - 0.10f * t * t)) + V(0, 0, (rise * t - fall * t * t) * 0.8f);
            for (var j = 0; j < leaves; j++)
            {
                var t = j / (float)leaves;
                // Each leaf reaches one and a half steps along the frond and so overlaps the next.
                // The limit stops the last one at 1.02 instead of 1.0625.
                var (a, b) = (On(t), On(MathF.Min(1.02f, t + 1.5f / leaves)));
                // Narrow at the crown, widest near t = 0.45 at 0.30, then narrower again. The
                // sine's angle stays between 0.10 and 0.87 of pi, so the base is positive and the
                // fractional power is defined.
                var width = 0.30f * MathF.Pow(Sin(MathF.PI * (0.10f + 0.88f * t)), 0.7f);
                var (seed, up) = (NextSeed(), Vector3.Normalize(way * 0.3f + Vector3.UnitZ));
                foreach (var hand in (ReadOnlySpan<int>)[1, -1])
                    Face(a, b, a + side * (width * hand) + (b - a) * 0.9f - V(0, 0, 0.05f), default, new(0, 0.3f), new(0, 1), Stock.PalmLeaves, seed, up, up, up + side * (hand * 0.55f));
            }
        }
        for (var i = 0; i < 4; i++)
            Ball(top + OnCircle(i, 4, 0.10f) - V(0, 0, 0.05f), V(0.07f, 0.07f, 0.08f), Coconut, rows: 6);
    }

    public void Bush(float scale)
    {
        for (var i = 0; i < 4; i++)
        {
            var size = Any(0.20f, 0.30f) * scale;
            Foliage(V(Any(-0.2f, 0.2f) * scale, Any(-0.2f, 0.2f) * scale, size * 0.6f), V(size, size, size * 0.9f), Stock.Leaves, 78, 0.065f * scale);
        }
    }

    /// <summary>Blades of grass.</summary>
    public void Tuft(float scale = 1)
    {
        for (var i = 0; i < 6; i++)
        {
            var way = OnCircle(i, 6, 0.12f * scale);
            var side = V(-way.Y, way.X, 0) * 0.35f;
            // The index serves as seed, so equal scales give equal tufts and no seed is drawn from
            // the sequence.
            Face(-side, side, way + V(0, 0, 0.24f * scale), default, new(1, 0), new(0, 1), Stock.Blades, i);
        }
    }

    /// <summary>A stalk of corn with its ear.</summary>
    public void Stalk(Vector3 foot, Material corn)
    {
        var side = V(Diagonal, Diagonal, 0) * 0.055f;
        var tip = foot + V(Any(-0.06f, 0.10f), Any(-0.06f, 0.06f), Any(0.26f, 0.36f));
        var up = V(0.1f, -0.25f, 1);
        // All three corners get the same direction, whichever way the stalk leans.
        Face(foot - side, foot + side, tip, new(0, 0.1f), new(0, 0.1f), new(0, 1), corn, NextSeed(), up, up, up);
    }

    /// <summary>Rows of corn around this place.</summary>
    public void Corn(float width, float depth)
    {
        Layer(width, depth, 0, 0.02f, Furrows);
        for (var y = -depth / 2; y < depth / 2; y += 0.20f)
        {
            // The shift of up to 0.05 is half the distance between stalks, enough to break the
            // rows without mixing them up.
            for (var x = -width / 2; x < width / 2; x += 0.10f)
                Stalk(V(x + Any(-0.05f, 0.05f), y + Any(-0.05f, 0.05f), 0), Ripe);
        }
    }

    /// <summary>What is left of a felled tree.</summary>
    public void Stump() => Pole(default, V(0, 0, 0.2f), 0.14f, 0.13f, Stock.Log, 9, Stock.LogEnd);

    /// <summary>A bed of flowers with a hedge on two sides.</summary>
    public void Garden(float width, float depth)
    {
        Layer(width, depth, 0, 0.05f, Lawn);
        // The extra 0.01 lets the ball at the corner survive rounding as x adds up. The hedge runs
        // along the front and the right side.
        for (var x = -width / 2; x <= width / 2 + 0.01f; x += 0.22f)
            Ball(V(x, -depth / 2, 0.13f), V(0.15f, 0.12f, 0.15f), Stock.Hedge, 0.2f, 3, 6);
        for (var y = -depth / 2; y <= depth / 2; y += 0.22f)
            Ball(V(width / 2, y, 0.13f), V(0.12f, 0.15f, 0.15f), Stock.Hedge, 0.2f, 3, 6);
        for (var i = 0; i < 24; i++)
        {
            // The distance is limited to 0.36 of the shorter side, so flowers stay inside the bed
            // even when it is narrow. The first 14 are red, the other ten yellow.
            var place = OnCircle(0, 1, Any(0, MathF.Min(width, depth) * 0.36f), Any(0, MathF.Tau));
            Ball(place + V(0, 0, Any(0.06f, 0.16f)), V(0.05f, 0.05f, 0.045f), i < 14 ? RedFlower : YellowFlower, rows: 4);
        }
    }

    /// <summary>A ball of leaves around a darker one, so that no light shines through.</summary>
    protected void Foliage(Vector3 middle, Vector3 radii, Material leaves, int count, float size = 0.105f)
    {
        // The core has 0.88 of the radii, so the leaves cover it. It is a plain copy at 0.8 of the
        // leaves' first colour; the material passed in stays as it was.
        Ball(middle, radii * 0.88f, leaves with { Pattern = Plain.Paint, A = leaves.A * 0.8f, Joint = Joint.None }, 0.12f, 2, 7);
        Leaves(middle, radii, leaves, count, size);
    }

    public static readonly Material Ripe = Stock.Leaf("#c2954a", "#dab15a", "#f0d58c");
    private static readonly Material Furrows = new(Nature.Dirt, "#b48c48", "#9c7640");
    private static readonly Material Coconut = Stock.Paint("#8a4a20");
    private static readonly Material RedFlower = Stock.Paint("#e05a5a");
    private static readonly Material YellowFlower = Stock.Paint("#f2d05a");
    private static readonly Material Lawn = new(Nature.Grass, "#6d9a3c", "#86ad48", "#9fbe58");
}
