/*
 * Builds roofs and chimneys around the place that is set when they are called. Gable and Hip work
 * out eaves and ridge from the Roof, lay slopes between them and return the height of the ridge,
 * so that a caller can set a chimney or an ornament by it. Cone, Dome and Chimney return nothing
 * and take their heights from the caller.
 */
namespace Velmora.Pictures;

public abstract partial class Builder
{
    /// <summary>Two slopes with the ridge along x. Returns the height of the ridge.</summary>
    public float Gable(Roof roof, float width, float depth, float wallTop, Material? gable = null)
    {
        var (halfWidth, run) = (width / 2 + roof.Overhang, depth / 2 + roof.Overhang);
        var eaves = roof.Eaves(wallTop, run);
        var ridge = eaves + run * roof.Pitch;
        var (left, right) = (V(-halfWidth, 0, ridge), V(halfWidth, 0, ridge));
        Slope(V(-halfWidth, -run, eaves), V(halfWidth, -run, eaves), left, right, roof.Cover, roof.Flare, roof.Thickness, roof.Side);
        // The back hangs over less: it would only hide what stands behind the house.
        var back = run - roof.Overhang * 0.8f;
        // Reckoned down from the ridge, so both slopes keep one pitch. With depth 2, overhang 0.2
        // and pitch 1, run is 1.2 and back 1.04, and this edge lies 0.16 above the front eaves.
        Slope(V(halfWidth, back, ridge - back * roof.Pitch), V(-halfWidth, back, ridge - back * roof.Pitch), right, left, roof.Cover, roof.Flare, roof.Thickness, roof.Side);
        if (gable is not null)
        {
            foreach (var side in (ReadOnlySpan<int>)[1, -1])
            {
                var x = side * width / 2;
                var tip = ridge - roof.Thickness * 1.2f - 0.03f;
                // The sign of side swaps the two lower corners, so that each triangle looks
                // outward. It starts 0.02 below the wall top to leave no gap.
                Face(V(x, -depth / 2 * side, wallTop - 0.02f), V(x, depth / 2 * side, wallTop - 0.02f), V(x, 0, tip), default, new(depth, 0), new(depth / 2, tip - wallTop), gable, NextSeed());
            }
        }
        if (roof.RidgeRadius > 0)
            Pole(left, right, roof.RidgeRadius, roof.RidgeRadius, roof.Ridge, 7);
        return ridge;
    }

    /// <summary>Four slopes. Returns the height of the ridge.</summary>
    public float Hip(Roof roof, float width, float depth, float wallTop)
    {
        var (x, y) = (width / 2 + roof.Overhang, depth / 2 + roof.Overhang);
        var run = MathF.Min(x, y);
        var eaves = roof.Eaves(wallTop, run);
        var ridge = eaves + run * roof.Pitch;
        // The shorter half decides the run, and the ridge takes what is left. Halves of 1.75 and
        // 1.25 give a ridge from x -0.5 to 0.5 at y 0; equal halves give one point.
        var (from, to) = (V(run - x, run - y, ridge), V(x - run, y - run, ridge));
        Span<Vector3> low = [V(-x, -y, eaves), V(x, -y, eaves), V(x, y, eaves), V(-x, y, eaves)];
        // Pairs each low corner with its ridge end. Two slopes get the same end twice and become
        // triangles: left and right on a wide house, front and back on a deep one.
        var high = width >= depth ? (ReadOnlySpan<Vector3>)[from, to, to, from] : [from, from, to, to];
        for (var i = 0; i < 4; i++)
            Slope(low[i], low[(i + 1) % 4], high[i], high[(i + 1) % 4], roof.Cover, roof.Flare, roof.Thickness, roof.Side);
        if (roof.RidgeRadius <= 0)
            return ridge;

        if (from != to)
            Pole(from, to, roof.RidgeRadius, roof.RidgeRadius, roof.Ridge, 7);
        for (var i = 0; i < 4; i++)
        {
            const int pieces = 5;
            var (a, b) = (low[i], high[i]);
            // Sags with the flare, by nothing at the ends and most halfway. A flare of 0.1 puts
            // the joints at t 0.4 and 0.6 about 0.028 below the straight line.
            Vector3 On(float t) => Mix(a, b, t) + V(0, 0, 0.01f - 1.6f * roof.Flare * t * (1 - t));
            for (var j = 0; j < pieces; j++)
                Pole(On(j / (float)pieces), On((j + 1) / (float)pieces), roof.RidgeRadius * 0.8f, roof.RidgeRadius * 0.8f, roof.Ridge, 7);
        }
        return ridge;
    }

    /// <summary>A pointed round roof.</summary>
    public void Cone(float z, float radius, float height)
    {
        Turned(0, 0, [(radius * 0.93f, z - 0.14f), (radius, z), (radius * 0.72f, z + height * 0.26f), (radius * 0.38f, z + height * 0.60f), (radius * 0.10f, z + height * 0.94f), (0.001f, z + height * 1.02f)], Look.Roof.Cover, 20, uneven: 0.03f);
        Turned(0, 0, [(radius * 0.13f, z + height * 0.88f), (radius * 0.10f, z + height), (0.001f, z + height * 1.12f)], Stock.Hay, 8);
    }

    public void Dome(float z, float radius, Material material, float steepness = 1)
    {
        var rise = radius * steepness;
        Turned(0, 0, [(radius * 1.06f, z), (radius * 1.06f, z + 0.08f), (radius, z + 0.10f), (radius * 0.96f, z + 0.10f + rise * 0.34f), (radius * 0.78f, z + 0.10f + rise * 0.66f), (radius * 0.46f, z + 0.10f + rise * 0.90f), (0.02f, z + 0.10f + radius)], material, 20);
        Turned(0, 0, [(0.06f, z + 0.08f + rise), (0.09f, z + 0.2f + rise), (0.01f, z + 0.42f + rise)], Stock.Gold, 8);
    }

    public void Chimney(float x, float y, float from, float to, float width = 0.34f, bool isHot = false)
    {
        // The shaft is to - from high, so both are heights, not lengths; cap and opening add 0.105
        // above to.
        Block(V(x, y, from), width, width, to - from, Look.Chimney, 0.05f);
        Block(V(x, y, to), width * 1.2f, width * 1.2f, 0.1f, Look.Base);
        Block(V(x, y, to + 0.1f), width * 0.7f, width * 0.7f, 0.005f, isHot ? Stock.Embers : Stock.Dark);
    }
}
