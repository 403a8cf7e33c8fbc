namespace Velmora.Pictures;

public partial class Model
{
    /// <summary>Four corners, anticlockwise as seen from outside, the first two along the bottom. The pattern is measured on it.</summary>
    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Material material, int seed = -1, float u = 0, float v = 0)
    {
        if (seed < 0)
            seed = NextSeed();
        var along = (b - a).Length() > 1e-6f ? Vector3.Normalize(b - a) : Vector3.UnitX;
        var up = d - a - along * Vector3.Dot(d - a, along);
        up = up.Length() > 1e-6f ? Vector3.Normalize(up) : Vector3.UnitZ;
        Vector2 On(Vector3 p) => new(u + Vector3.Dot(p - a, along), v + Vector3.Dot(p - a, up));
        Face(a, b, c, On(a), On(b), On(c), material, seed);
        Face(a, c, d, On(a), On(c), On(d), material, seed);
    }

    /// <summary>From corner to corner, without a floor. A taper of 0.1 draws the top in by a tenth.</summary>
    public void Box(float x0, float y0, float z0, float x1, float y1, float z1, Material material, float taper = 0, Material? top = null)
    {
        var inset = MathF.Min(x1 - x0, y1 - y0) / 2 * taper;
        Span<Vector3> low = [V(x0, y0, z0), V(x1, y0, z0), V(x1, y1, z0), V(x0, y1, z0)];
        Span<Vector3> high = [V(x0 + inset, y0 + inset, z1), V(x1 - inset, y0 + inset, z1), V(x1 - inset, y1 - inset, z1), V(x0 + inset, y1 - inset, z1)];
        Span<float> starts = [x0, y0, -x1, -y1];
        for (var i = 0; i < 4; i++)
        {
            var next = (i + 1) % 4;
            Quad(low[i], low[next], high[next], high[i], material, u: starts[i], v: z0);
        }
        Quad(high[0], high[1], high[2], high[3], top ?? material, u: x0, v: y0);
    }

    /// <summary>A box that stands on a place: its middle, then its width along x, its depth and its height.</summary>
    public void Block(Vector3 foot, float width, float depth, float height, Material material, float taper = 0) =>
        Box(foot.X - width / 2, foot.Y - depth / 2, foot.Z, foot.X + width / 2, foot.Y + depth / 2, foot.Z + height, material, taper);

    /// <summary>A box around the middle, from one height to another: walls, floors and cornices.</summary>
    public void Layer(float width, float depth, float from, float to, Material material, float taper = 0) =>
        Box(-width / 2, -depth / 2, from, width / 2, depth / 2, to, material, taper);

    /// <summary>Four posts or pegs around a middle.</summary>
    public static IEnumerable<(float X, float Y)> Corners(float width, float depth) =>
        [(-width / 2, -depth / 2), (width / 2, -depth / 2), (width / 2, depth / 2), (-width / 2, depth / 2)];

    /// <summary>A square timber from one point to another; its height is measured towards <paramref name="up"/>.</summary>
    public void Beam(Vector3 a, Vector3 b, float width, float height, Material material, Vector3? up = null)
    {
        var along = b - a;
        if (along.Length() < 1e-5f)
            return;
        along = Vector3.Normalize(along);
        var side = Vector3.Normalize(Vector3.Cross(along, up ?? (MathF.Abs(along.Z) > 0.9f ? Vector3.UnitY : Vector3.UnitZ)));
        var above = Vector3.Cross(side, along) * (height / 2);
        side *= width / 2;
        Span<Vector3> around = [-side - above, side - above, side + above, above - side];
        var seed = NextSeed();
        for (var i = 0; i < 4; i++)
        {
            var next = (i + 1) % 4;
            Quad(a + around[i], b + around[i], b + around[next], a + around[next], material, seed + i);
        }
        Quad(a + around[0], a + around[1], a + around[2], a + around[3], material, seed);
        Quad(b + around[3], b + around[2], b + around[1], b + around[0], material, seed);
    }

    /// <summary>A disc or any other outline that looks to -y, as a fan around its middle.</summary>
    public void Fan(Vector3 middle, int sides, Func<float, Vector3> outline, Material material, int seed = 3)
    {
        for (var i = 0; i < sides; i++)
        {
            var (a, b) = (outline(i * MathF.Tau / sides), outline((i + 1) * MathF.Tau / sides));
            Face(middle, a, b, On(middle), On(a), On(b), material, seed);
        }
        static Vector2 On(Vector3 p) => new(p.X, p.Z);
    }

    /// <summary>One slope of a roof from its eaves to its ridge, sagging a little, with a thickness that shows at the sides.</summary>
    public void Slope(Vector3 eavesLeft, Vector3 eavesRight, Vector3 ridgeLeft, Vector3 ridgeRight, Material material, float flare = 0.12f, float thickness = 0.10f, Material? side = null)
    {
        const int strips = 6;
        var seed = NextSeed();
        side ??= material;
        var along = Vector3.Normalize(eavesRight - eavesLeft);
        var down = V(0, 0, -thickness);
        Vector3 On(Vector3 eaves, Vector3 ridge, float t) => Mix(eaves, ridge, t) - V(0, 0, 1.6f * flare * t * (1 - t));
        var length = 0f;
        for (var i = 0; i < strips; i++)
        {
            var (t0, t1) = (i / (float)strips, (i + 1) / (float)strips);
            var (a, b) = (On(eavesLeft, ridgeLeft, t0), On(eavesRight, ridgeRight, t0));
            var (c, d) = (On(eavesRight, ridgeRight, t1), On(eavesLeft, ridgeLeft, t1));
            var next = length + ((c + d - a - b) / 2).Length();
            var (pa, pb) = (new Vector2(Vector3.Dot(a - eavesLeft, along), length), new Vector2(Vector3.Dot(b - eavesLeft, along), length));
            var (pc, pd) = (new Vector2(Vector3.Dot(c - eavesLeft, along), next), new Vector2(Vector3.Dot(d - eavesLeft, along), next));
            Face(a, b, c, pa, pb, pc, material, seed);
            Face(a, c, d, pa, pc, pd, material, seed);
            length = next;
            if (thickness <= 0)
                continue;
            Quad(a + down, a, d, d + down, side, seed);
            Quad(b, b + down, c + down, c, side, seed);
        }
        if (thickness > 0)
            Quad(eavesLeft + down, eavesRight + down, eavesRight, eavesLeft, side, seed);
    }
}
