/*
 * Builds yard fittings and larger places such as wells, arenas, vaults and building plots, around
 * the local origin with the front at -y. Most are fixed lists of boxes and beams. Curved or
 * sagging parts use a small local function On that gives a point for an index or share, and join
 * neighbouring points with straight beams. Thin faces such as doors are set slightly in front of
 * the body behind them, so that they stay visible.
 */
namespace Velmora.Pictures;

/// <summary>Places that are more than a house: gardens, rings, basins, vaults.</summary>
public abstract partial class Builder
{
    /// <summary>From here to another point.</summary>
    public void Fence(float x, float y)
    {
        const float height = 0.44f;
        var end = V(x, y, 0);
        // This is the number of gaps, one less than the posts built. A fence 2 long gives 3.64,
        // rounded to 4 gaps of 0.5 and five posts. The minimum of 1 keeps a very short fence from
        // dividing by zero below.
        var posts = Math.Max(1, (int)MathF.Round(end.Length() / 0.55f));
        for (var i = 0; i <= posts; i++)
        {
            var foot = end * (i / (float)posts);
            Post(foot.X, foot.Y, 0, height + Any(-0.03f, 0.05f), 0.05f, Look.Beam, 6);
        }
        foreach (var z in (ReadOnlySpan<float>)[height * 0.42f, height * 0.78f])
            Beam(V(0, 0, z), end + V(0, 0, z), 0.04f, 0.06f, Stock.Log);
    }

    public void Table(float width, float depth)
    {
        Layer(width, depth, 0.34f, 0.42f, Stock.Plank);
        CornerPosts(width - 0.12f, depth - 0.12f, 0.08f, 0, 0.34f, Stock.Log);
    }

    /// <summary>Fruit and cloth in bright colours, on a table.</summary>
    public void Wares(float width, float depth, int first)
    {
        // The integer division i / 2 gives four columns of two pieces, and both pieces of a column
        // share a colour. With first = 3 the columns take colours 3, 4, 0 and 1. First must not be
        // negative, or the index would be too. The middle at 0.47 sinks each ball slightly into a
        // table top at 0.42.
        for (var i = 0; i < 8; i++)
            Ball(V(0.12f - width / 2 + (width - 0.24f) * (i / 2) / 3f, depth * (i % 2 == 0 ? -0.2f : 0.2f), 0.47f), V(0.09f, 0.09f, 0.08f), Colours[(first + i / 2) % Colours.Length], 0.1f, 2, 6);
    }

    public void Well()
    {
        // The outline goes up outside, over the rim and down inside to 0.2, below the water at
        // 0.26. The water's disc is 0.01 wider than the shaft, so no gap shows at its edge.
        Turned(0, 0, [(0.36f, 0), (0.36f, 0.42f), (0.26f, 0.42f), (0.26f, 0.2f)], Look.Base, 12, isSmooth: false);
        Disc(0, 0, 0.26f, 0.27f, Stock.Water);
        foreach (var x in (ReadOnlySpan<float>)[-0.33f, 0.33f])
            Post(x, 0, 0, 1.05f, 0.045f, Look.Beam, 6);
        Pole(V(-0.38f, 0, 0.86f), V(0.38f, 0, 0.86f), 0.05f, 0.05f, Stock.Log, 7);
        Gable(Look.ShedRoof with { Pitch = 1, Overhang = 0.1f, Flare = 0, Thickness = 0.06f, RidgeRadius = 0 }, 0.8f, 0.52f, 1);
    }

    /// <summary>Six posts under a gable roof.</summary>
    public void Shed(float width, float depth, float height)
    {
        foreach (var x in (ReadOnlySpan<float>)[-width / 2, 0, width / 2])
        {
            Post(x, -depth / 2, 0, height, 0.075f, Look.Beam);
            Post(x, depth / 2, 0, height, 0.075f, Look.Beam);
        }
        // Beams lie on the front and the right side only; the posts at the back carry no beam of
        // their own.
        Box(-width / 2 - 0.05f, -depth / 2 - 0.05f, height - 0.10f, width / 2 + 0.05f, -depth / 2 + 0.05f, height, Look.Beam);
        Box(width / 2 - 0.05f, -depth / 2, height - 0.10f, width / 2 + 0.05f, depth / 2, height, Look.Beam);
        Gable(Look.ShedRoof, width, depth, height);
    }

    /// <summary>A double door for carts, on the front of a store.</summary>
    public void Gate()
    {
        Box(-0.62f, -0.10f, 0, 0.62f, 0.05f, 1.05f, Look.Beam);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var (left, right) = side < 0 ? (-0.54f, 0f) : (0f, 0.54f);
            // The leaves lie 0.005 in front of the frame's face at -0.10.
            Quad(V(left, -0.105f, 0.02f), V(right, -0.105f, 0.02f), V(right, -0.105f, 0.97f), V(left, -0.105f, 0.97f), GateWood);
            // Multiplying by side mirrors the brace, which climbs from the middle at the bottom to
            // the outer edge at the top.
            Beam(V(side * 0.06f, -0.12f, 0.08f), V(side * 0.5f, -0.12f, 0.9f), 0.05f, 0.07f, Look.Beam, Vector3.UnitY);
        }
    }

    /// <summary>A ring of sand with a fence that is open in front.</summary>
    public void Ring(float radius)
    {
        const int posts = 18;
        Turned(0, 0, [(radius, 0), (radius, 0.10f), (radius * 0.93f, 0.10f), (radius * 0.93f, 0.03f)], Look.Base, 32, width: 1.08f, depth: 0.95f);
        Turned(0, 0, [(radius * 0.93f, 0.035f), (0.001f, 0.035f)], Stock.Sand, 32, width: 1.08f, depth: 0.95f);
        for (var i = 0; i < posts; i++)
        {
            // The factors stretch the circle to an oval that follows the width and depth given to
            // the rim. Change them together, or the fence leaves the rim.
            Vector3 On(int at) => OnCircle(at, posts, radius) * V(1.085f, 0.955f, 0);
            Pole(On(i), On(i) + V(0, 0, 0.5f), 0.045f, 0.04f, Look.Beam, 6);
            // No rails join posts 12 and 13: that is the entrance. The check comes after the post
            // is built, so both of its posts stand.
            if (i == 12)
                continue;
            foreach (var z in (ReadOnlySpan<float>)[0.42f, 0.24f])
                Beam(On(i) + V(0, 0, z), On(i + 1) + V(0, 0, z), 0.04f, 0.06f, Stock.Log);
        }
    }

    /// <summary>Benches, one behind and above the other.</summary>
    public void Stands(float width, int rows)
    {
        for (var i = 0; i < rows; i++)
            Box(-width / 2, i * 0.3f - 0.1f, 0.1f, width / 2, i * 0.3f + 0.2f, 0.25f + i * 0.24f, Stock.Plank);
    }

    public void Steps(float width, int count)
    {
        for (var i = 0; i < count; i++)
            Box(i * 0.08f - width / 2, i * 0.12f - 0.35f, 0, width / 2 - i * 0.08f, 0.4f, 0.08f + i * 0.07f, Look.Base);
    }

    /// <summary>A ball of the world inside three golden rings.</summary>
    public void Globe(float radius)
    {
        Layer(0.46f, 0.46f, 0, 0.3f, Look.Base);
        Pole(V(0, 0, 0.3f), V(0, 0, 0.6f), 0.10f, 0.05f, Stock.Bronze, 8);
        // The largest ring's lowest possible point is the top of the foot. The three sizes differ
        // a little, so the rings pass inside each other where they cross.
        var middle = V(0, 0, 0.6f + radius);
        Ring(V(1, -0.9f, 0.1f), radius);
        Ring(V(0.25f, -0.1f, 1), radius * 0.98f);
        Ring(V(0.2f, 1, 0.35f), radius * 0.96f);
        Ball(middle, radius * 0.3f, Sea, 9);

        // Within Globe this local function hides the arena's Ring.
        void Ring(Vector3 axis, float size)
        {
            const int pieces = 22;
            axis = Vector3.Normalize(axis);
            // Two directions at right angles to the axis span the ring's plane. The axis must not
            // be parallel to the helper vector, because the cross product would be zero and could
            // not be normalized. As axis and a have length 1, b has it too.
            var a = Vector3.Normalize(Vector3.Cross(axis, V(0.3f, 0.2f, 1)));
            var b = Vector3.Cross(axis, a);
            Vector3 On(int i) => middle + (a * Cos(i * MathF.Tau / pieces) + b * Sin(i * MathF.Tau / pieces)) * size;
            for (var i = 0; i < pieces; i++)
                Beam(On(i), On(i + 1), 0.05f, 0.06f, Stock.Gold, axis);
        }
    }

    /// <summary>A door into the side of a hill.</summary>
    public void Cellar()
    {
        Box(-0.5f, -0.15f, 0, 0.5f, 0.9f, 0.78f, Look.Base);
        Box(-0.58f, -0.2f, 0.74f, 0.58f, 0.9f, 0.9f, Look.Beam);
        // The door lies 0.01 in front of the stone at -0.15.
        Quad(V(-0.34f, -0.16f, 0), V(0.34f, -0.16f, 0), V(0.34f, -0.16f, 0.68f), V(-0.34f, -0.16f, 0.68f), Look.Door);
        Box(0.18f, -0.2f, 0.32f, 0.26f, -0.15f, 0.42f, Stock.Gold);
    }

    /// <summary>Thick walls with a golden gate.</summary>
    public void Vault(float width, float depth, float height)
    {
        Layer(width + 0.3f, depth + 0.3f, 0, 0.25f, Look.Base);
        Layer(width, depth, 0.25f, height, Look.Base, 0.08f);
        Layer(width, depth, height - 0.08f, height + 0.06f, Look.Trim);
        VaultRoof(width, depth, height);
        using var _ = At(0, 0.02f - depth / 2, 0.2f);
        Arch(0, 0.8f, 1, Stock.Gold, Stock.Iron);
        // Three iron bars cross the gate, their heights measured from the gate's own origin.
        for (var i = 0; i < 3; i++)
            Box(-0.36f, -0.06f, 0.15f + i * 0.25f, 0.36f, 0, 0.20f + i * 0.25f, Stock.Iron);
    }

    public void Bed()
    {
        Box(-0.2f, -0.38f, 0.14f, 0.2f, 0.37f, 0.22f, Stock.Plank);
        Box(-0.19f, -0.33f, 0.22f, 0.19f, 0.32f, 0.28f, Linen);
        // The blanket starts 0.01 below the top of the linen and ends at y 0.02, so the rest of
        // the linen shows.
        Box(-0.19f, -0.33f, 0.27f, 0.19f, 0.02f, 0.31f, Look.Cloth);
    }

    /// <summary>Stakes with a rope around a free place.</summary>
    public void Plot(float half)
    {
        var stakes = Corners(half * 2, half * 2).Select(static corner => V(corner.X, corner.Y, 0.3f)).ToArray();
        for (var i = 0; i < 4; i++)
        {
            var (start, end) = (stakes[i], stakes[(i + 1) % 4]);
            Post(start.X, start.Y, 0, 0.42f, 0.055f, Stock.Log, 6);
            Ball(start with { Z = 0.43f }, V(0.06f, 0.06f, 0.05f), Look.Cloth, rows: 5);
            // The rope sags by nothing at the stakes and by 0.10 halfway, as 0.40 * 0.5 * 0.5
            // shows. Six straight pieces follow the curve.
            Vector3 On(float t) => Mix(start, end, t) - V(0, 0, 0.40f * t * (1 - t));
            for (var j = 0; j < 6; j++)
                Beam(On(j / 6f), On((j + 1) / 6f), 0.025f, 0.025f, Stock.Rope);
        }
    }

    /// <summary>A house of which only the timber stands, with the first pieces of wall.</summary>
    public void Frame(float width, float depth, float height)
    {
        var (x, y) = (width / 2, depth / 2);
        Layer(width + 0.2f, depth + 0.2f, 0, 0.22f, Look.Base);
        foreach (var across in (ReadOnlySpan<float>)[-x, 0, x])
        {
            foreach (var along in (ReadOnlySpan<float>)[-y, y])
            {
                Block(V(across, along, 0.2f), 0.14f, 0.14f, height - 0.2f, Stock.Log);
                // Rafters rise from each post to the ridge at y = 0, where the two of a pair meet
                // under the ridge beam.
                Beam(V(across, along, height), V(across, 0, height + 0.75f), 0.08f, 0.08f, Stock.Log);
            }
        }
        Box(-x - 0.07f, -y - 0.07f, height - 0.06f, x + 0.07f, -y + 0.07f, height + 0.06f, Stock.Log);
        Box(x - 0.07f, -y - 0.07f, height - 0.06f, x + 0.07f, y + 0.07f, height + 0.06f, Stock.Log);
        Beam(V(-x - 0.1f, 0, height + 0.75f), V(x + 0.1f, 0, height + 0.75f), 0.08f, 0.08f, Stock.Log);
        // The begun walls stop short of the full height: one on the left half of the front, one in
        // the right back corner.
        Box(-x, -y, 0.2f, -0.05f, -y + 0.08f, 0.85f, Look.ThinWall);
        Box(x - 0.05f, 0, 0.2f, x, y, 0.7f, Look.ThinWall);
    }

    private static readonly Material GateWood = new(Plain.Planks, "#8d5a2e", "#73471f");
    private static readonly Material Sea = new(Plain.Paint, "#2f7f9f");
    private static readonly Material Linen = new(Plain.Paint, "#f6efe0");
    /// <summary>
    /// Wares picks from these by index and wraps around at the end.
    /// </summary>
    private static readonly Material[] Colours = [Stock.Paint("#c8402e"), Stock.Paint("#e0a030"), Stock.Paint("#6fa03a"), Stock.Paint("#8a4a8a"), Stock.Paint("#e8d8a8")];
}
