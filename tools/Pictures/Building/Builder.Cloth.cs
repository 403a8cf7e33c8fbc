/*
 * Makes flags, an awning and a tent out of thin faces on poles and posts. Flags and FlagArc only
 * choose places and colours: they move the frame for one flag at a time and leave the drawing to
 * Flag. Where a caller names no cloth, Flag and Awning take theirs from Look. The front is towards
 * -y, and heights count from the current origin.
 */
namespace Velmora.Pictures;

/// <summary>Flags, roofs of cloth and tents.</summary>
public abstract partial class Builder
{
    public void Flag(float height, Material? cloth = null, float width = 0.75f)
    {
        const int folds = 6;
        cloth ??= Look.Cloth;
        Pole(default, V(0, 0, height), 0.045f, 0.035f, Look.Beam, 6);
        Ball(V(0, 0, height + 0.04f), V(0.075f, 0.075f, 0.09f), Look.Accent, rows: 5);
        var (along, drop) = (Vector3.Normalize(V(1, 0.35f, 0)), width * 0.62f);
        // A point on the cloth: t runs from 0 at the pole to 1 at the free end, down is the
        // distance below the upper edge. Wave and sag are both multiplied by t, so the cloth stays
        // fast at the pole.
        Vector3 On(float t, float down) => along * (t * width) + V(-along.Y, along.X, 0) * (0.10f * Sin(t * 6.5f) * t) + V(0, 0, height - 0.06f - down - 0.10f * t);
        for (var i = 0; i < folds; i++)
        {
            var (from, to) = (i / (float)folds, (i + 1) / (float)folds);
            // The cloth narrows outwards: at the pole it takes all of drop, at the free end only
            // from 0.12 to 0.65 of it.
            Quad(On(from, drop * (1 - 0.35f * from)), On(to, drop * (1 - 0.35f * to)), On(to, 0.12f * to * drop), On(from, 0.12f * from * drop), cloth, 11, from * width);
        }
    }

    /// <summary>Flags of many peoples in a row.</summary>
    public void Flags(float length, int count)
    {
        for (var i = 0; i < count; i++)
        {
            // Needs a count of two or more, as the length is shared among count - 1 gaps. The row
            // starts at the origin and bends back at both ends: five flags over a length of 4
            // stand at x 0 to 4, with y 0.24, 0.12, 0, 0.12 and 0.24.
            using var _ = At(length * i / (count - 1), 0.12f * MathF.Abs(i - (count - 1) / 2f));
            Flag(1.75f, Many[i % Many.Length], 0.55f);
        }
    }

    /// <summary>Flags behind a round place.</summary>
    public void FlagArc(float radius, int count)
    {
        for (var i = 0; i < count; i++)
        {
            // Spreads the flags from 0.2 to 2.6 radians, where the sine is positive, so they stand
            // behind the middle. Here too count has to be two or more.
            var angle = 0.2f + i * 2.4f / (count - 1);
            using var _ = At(radius * 1.02f * Cos(angle), radius * 0.93f * Sin(angle));
            Flag(1.5f, i % 2 == 0 ? Look.Cloth : Yellow, 0.5f);
        }
    }

    /// <summary>Striped cloth on four posts, falling to the front, with a fringe.</summary>
    public void Awning(float width, float depth, float height, Material? cloth = null)
    {
        const float fall = 0.22f;
        cloth ??= Look.Stripes;
        foreach (var (x, y) in Corners(width, depth))
            Post(x, y, 0, height - (y < 0 ? fall + 0.06f : 0.07f), 0.04f, Look.Beam, 6);
        // The front edge hangs 0.26 below height, so the front posts end at 0.28 below it and stay
        // under the cloth.
        var (half, front, low) = (width / 2 + 0.08f, -depth / 2 - 0.12f, height - fall - 0.04f);
        Slope(V(-half, front, low), V(half, front, low), V(-half, depth / 2 + 0.06f, height + 0.03f), V(half, depth / 2 + 0.06f, height + 0.03f), cloth, 0.10f, 0);
        // A whole number of points fits the edge exactly: a width of 1.5 gives 1.66 / 0.21,
        // rounded to 8.
        var points = (int)MathF.Round(half * 2 / 0.21f);
        for (var i = 0; i < points; i++)
        {
            var (a, b) = (half * 2 * i / points, half * 2 * (i + 1) / points);
            Face(V(a - half, front, low), V((a + b) / 2 - half, front - 0.01f, low - 0.13f), V(b - half, front, low), new(a, 0), new((a + b) / 2, 0.1f), new(b, 0), cloth, 3);
        }
    }

    public void Tent()
    {
        const float ridge = 0.85f;
        var (left, right) = (V(-0.5f, 0, ridge), V(0.5f, 0, ridge));
        Slope(V(-0.5f, -0.48f, 0), V(0.5f, -0.48f, 0), left, right, Look.Stripes, 0.05f, 0.02f);
        // The corners run the other way round than on the first slope, so that this one faces
        // outwards too.
        Slope(V(0.5f, 0.48f, 0), V(-0.5f, 0.48f, 0), right, left, Look.Stripes, 0.05f, 0.02f);
        // The ends stand just inside the slopes. Multiplying y by side turns the order of the
        // corners, so both face outwards; the dark one looks like the way in.
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
            Face(V(side * 0.49f, -0.46f * side, 0), V(side * 0.49f, 0.46f * side, 0), V(side * 0.49f, 0, 0.82f), new(0, 0), new(0.9f, 0), new(0.45f, 0.8f), side > 0 ? Stock.Dark : Look.Stripes, 4);
    }

    private static readonly Material Yellow = Stock.Cloth("#e7b94a");
    private static readonly Material[] Many = [Stock.Cloth("#c4382c"), Stock.Cloth("#e2a93a"), Stock.Cloth("#3f7fae"), Stock.Cloth("#4f8f3c"), Stock.Cloth("#7a4a8f"), Stock.Cloth("#e8dcc0")];
}
