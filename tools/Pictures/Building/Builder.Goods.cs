/*
 * Builds yard goods around the local origin, from primitives such as Box, Pole, Ball and Turned.
 * Pieces that need their own origin open a scope with At, which must end before the next piece is
 * placed. Logs, planks, boulders and coins take small shifts from Any, so the order of those calls
 * affects the picture. Cart reuses Wheel for both sides.
 */
namespace Velmora.Pictures;

/// <summary>What lies and stands around in a yard.</summary>
public abstract partial class Builder
{
    public void Barrel(bool hasWater = false) => Barrel(0.19f, 0.44f, hasWater ? Stock.Water : Stock.Plank);

    protected void Barrel(float radius, float height, Material lid)
    {
        Turned(0, 0, [(radius * 0.82f, 0), (radius, height * 0.5f), (radius * 0.82f, height)], Stock.Stave, 10);
        // The hoops must be wider than the staves beneath: at 0.16 of the height a straight stave
        // has 0.88 of the radius, the hoop 0.95. The upper hoop mirrors the lower one, 0.16 and
        // 0.26 becoming 0.84 and 0.74.
        Turned(0, 0, [(radius * 0.95f, height * 0.16f), (radius * 0.985f, height * 0.26f)], Stock.Iron, 10);
        Turned(0, 0, [(radius * 0.985f, height * 0.74f), (radius * 0.95f, height * 0.84f)], Stock.Iron, 10);
        Disc(0, 0, height, radius * 0.82f, lid, 10);
    }

    /// <summary>Barrels on their sides, two below and one on top.</summary>
    public void Casks()
    {
        // The lower casks rest on the ground, as z equals their radius. All three centres are
        // about 0.46 apart, just over two radii of 0.22, so the casks nearly touch without cutting
        // into each other.
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(0, 0.22f), (0.46f, 0.22f), (0.23f, 0.62f)])
        {
            using var _ = At(x, 0, z);
            Pole(V(0, -0.28f, 0), V(0, 0.28f, 0), 0.22f, 0.22f, Stock.Stave, 12, Stock.Plank);
            foreach (var y in (ReadOnlySpan<float>)[-0.2f, 0.13f])
                Pole(V(0, y, 0), V(0, y + 0.07f, 0), 0.232f, 0.232f, Stock.Iron, 12);
        }
    }

    public void Crate(float size)
    {
        const float edge = 0.04f;
        const float band = 0.07f;
        var half = size / 2;
        Layer(size, size, 0, size, Stock.CrateWood);
        // The posts end 0.01 above the crate's top, level with the upper bands, which start at
        // size - 0.06 and are 0.07 high. Bands run along the front and the right side only.
        CornerPosts(size, size, edge * 2, 0, size + 0.01f, Stock.CrateEdge);
        foreach (var z in (ReadOnlySpan<float>)[0, size - 0.06f])
        {
            Box(-half - 0.03f, -half - 0.03f, z, half + 0.03f, -half, z + band, Stock.CrateEdge);
            Box(half, -half - 0.03f, z, half + 0.03f, half + 0.03f, z + band, Stock.CrateEdge);
        }
    }

    public void Sacks(int count)
    {
        // The third place lies midway between the first two and 0.28 higher, so that sack rests on
        // both. Up to four sacks have a place each.
        ReadOnlySpan<Vector3> places = [V(0, 0, 0), V(0.27f, 0.2f, 0), V(0.13f, 0.1f, 0.28f), V(-0.2f, -0.3f, 0)];
        for (var i = 0; i < count; i++)
        {
            using var _ = At(places[i % places.Length]);
            Ball(V(0, 0, 0.17f), V(0.19f, 0.17f, 0.21f), Stock.Sack, 0.08f, 1.5f, 9, -0.8f);
            Turned(0, 0, [(0.05f, 0.34f), (0.085f, 0.44f)], Stock.Sack, 7);
        }
    }

    /// <summary>A pyramid with so many logs in its lowest row.</summary>
    public void Logs(int count, float length, float radius)
    {
        for (var row = 0; row < count; row++)
        {
            for (var i = 0; i < count - row; i++)
            {
                // Rows are centred on y = 0, and each has one log fewer than the row below. With
                // count 3 and radius 0.1, the lowest row lies at y -0.202, 0 and 0.202 with z 0.1,
                // the next at -0.101 and 0.101 with z 0.274. Dividing by 2f keeps the half steps.
                var (y, z, shift) = ((i - (count - row - 1) / 2f) * radius * 2.02f, radius + row * radius * 1.74f, Any(-0.06f, 0.06f));
                Pole(V(shift - length / 2, y, z), V(shift + length / 2, y, z), radius, radius * 0.96f, Stock.Log, 9, Stock.LogEnd);
            }
        }
    }

    public void Planks(int layers, float length)
    {
        for (var layer = 0; layer < layers; layer++)
        {
            for (var i = 0; i < 3; i++)
            {
                // Layers are 0.075 apart but 0.065 thick, and planks 0.2 apart but 0.185 wide,
                // which leaves narrow gaps all round.
                var (shift, z) = (Any(-0.05f, 0.05f), layer * 0.075f + 0.04f);
                Box(shift - length / 2, i * 0.2f - 0.3f, z, shift + length / 2, i * 0.2f - 0.115f, z + 0.065f, Stock.FreshWood);
            }
        }
    }

    public void Bricks(int rows)
    {
        var height = rows * 0.14f;
        Layer(0.84f, 0.52f, 0, height, FreshBrick);
        // A begun layer covers only the left front part of the stack.
        Box(-0.42f, -0.26f, height, 0, 0.1f, height + 0.14f, FreshBrick);
    }

    /// <summary>Bars of iron, side by side and in layers.</summary>
    public void Ingots(int layers)
    {
        for (var layer = 0; layer < layers; layer++)
        {
            for (var i = 0; i < (layer > 2 ? 2 : 3); i++)
                Box(i * 0.24f - 0.32f, -0.24f, layer * 0.11f, i * 0.24f - 0.12f, 0.24f, layer * 0.11f + 0.1f, Stock.Iron);
        }
    }

    /// <summary>
    /// Here x and y are radii, not a place. The ball's middle is at ground level, so only its upper
    /// half shows as the heap.
    /// </summary>
    public void Heap(float x, float y, float height, Material material) => Ball(default, V(x, y, height), material, 0.2f, 2, 10);

    public void Boulders(int count, float size = 0.75f)
    {
        for (var i = 0; i < count; i++)
            Boulder(V(Any(-0.35f, 0.35f), Any(-0.3f, 0.3f), 0.06f) * size, V(Any(0.14f, 0.26f), Any(0.14f, 0.24f), Any(0.14f, 0.24f)) * size, Stock.Rock);
    }

    public void Pot(string colour) => Turned(0, 0, [(0.09f, 0), (0.17f, 0.16f), (0.15f, 0.30f), (0.07f, 0.38f), (0.09f, 0.44f)], new(Plain.Paint, colour), 10);

    /// <summary>An open chest full of gold.</summary>
    public void Chest()
    {
        Layer(0.56f, 0.36f, 0, 0.26f, Stock.Plank);
        foreach (var x in (ReadOnlySpan<float>)[-0.27f, 0, 0.22f])
            Box(x, -0.195f, 0, x + 0.06f, 0.195f, 0.27f, Stock.Gold);
        Ball(V(0, 0, 0.25f), V(0.24f, 0.14f, 0.10f), Stock.Gold, 0.4f, 6);
        Box(-0.28f, 0.14f, 0.26f, 0.28f, 0.20f, 0.56f, Stock.Plank);
    }

    public void GoldHeap(float size)
    {
        Ball(V(0, 0, 0.04f), V(0.34f, 0.28f, 0.2f) * size, Stock.Gold, 0.4f, 5, 12);
        for (var i = 0; i < 14; i++)
        {
            var away = Any(0.1f, 0.42f) * size;
            var place = OnCircle(0, 1, away, Any(0, MathF.Tau));
            // Coins farther out lie lower, following the heap: at size 1, a distance of 0.1 gives
            // height 0.16 and 0.42 gives 0.032. The minimum of 0.02 keeps coins of small heaps
            // above the ground.
            using var _ = At(place with { Z = MathF.Max(0.02f, 0.20f * size - away * 0.4f) });
            Turned(0, 0, [(0.055f, 0), (0.055f, 0.025f), (0.001f, 0.025f)], Stock.Gold, 7);
        }
    }

    /// <summary>A wheel that stands on the ground and looks to -y.</summary>
    public void Wheel(float radius, float z = 0)
    {
        const int rims = 12;
        var middle = V(0, 0, z + radius);
        for (var i = 0; i < rims; i++)
        {
            // The angle of piece 12 is a full turn, so the last rim piece closes the circle at the
            // first point. Every second point gets a spoke, six in all.
            Vector3 On(int at) => middle + V(radius * Cos(at * MathF.Tau / rims), 0, radius * Sin(at * MathF.Tau / rims));
            Beam(On(i), On(i + 1), 0.07f, 0.07f, Stock.Log, Vector3.UnitY);
            if (i % 2 == 0)
                Beam(middle, On(i), 0.04f, 0.045f, Stock.Log, Vector3.UnitY);
        }
        Pole(middle - V(0, 0.08f, 0), middle + V(0, 0.08f, 0), 0.08f, 0.08f, Stock.Iron, 8);
    }

    public void Cart(Material? load)
    {
        Box(-0.7f, -0.36f, 0.34f, 0.7f, 0.36f, 0.42f, Stock.Plank);
        Box(-0.7f, -0.40f, 0.42f, 0.7f, -0.34f, 0.68f, Stock.Plank);
        Box(-0.7f, 0.34f, 0.42f, 0.7f, 0.40f, 0.68f, Stock.Plank);
        Box(0.66f, -0.4f, 0.42f, 0.72f, 0.4f, 0.68f, Stock.Plank);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // This scope must close before the shaft is built, because the shaft's coordinates are
            // relative to the cart, not to the wheel.
            using (At(-0.05f, side * 0.46f))
                Wheel(0.3f);
            Beam(V(-0.7f, side * 0.2f, 0.38f), V(-1.5f, side * 0.12f, 0.12f), 0.06f, 0.06f, Stock.Log);
        }
        // Without a load the cart stays empty. The load's middle lies below the side boards' top
        // at 0.68, so they hide its lower part.
        if (load is not null)
            Ball(V(0, 0, 0.56f), V(0.62f, 0.33f, 0.36f), load, 0.18f, 2, 10);
    }

    private static readonly Material FreshBrick = new(Masonry.Brick, "#cf6a40", "#b04e2c", "#7c3a24") { Size = 0.9f };
}
