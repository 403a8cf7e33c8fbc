using System.Runtime.Intrinsics;

namespace Velmora.Pictures;

/// <summary>Chance that is the same every time: the same place always gives the same number from 0 to 1.</summary>
public static class Noise
{
    private const float OctaveStep = 2.03f;

    public static float Chance(int x, int y = 0, int seed = 0)
    {
        var bits = (uint)(x * 73856093) ^ (uint)(y * 19349663) ^ (uint)(seed * 83492791) ^ 0x9e3779b9u;
        bits = (bits ^ (bits >> 16)) * 0x7feb352d;
        bits = (bits ^ (bits >> 15)) * 0x846ca68b;
        return ((bits ^ (bits >> 16)) & 0xffffff) / 16777216f;
    }

    /// <summary>Soft spots, one unit wide.</summary>
    public static float Spots(float x, float y, int seed = 0)
    {
        var (i, j) = (Floor(x), Floor(y));
        return Blend(x - i, y - j, i, i + 1, j, j + 1, seed);
    }

    /// <summary>Soft spots that repeat every <paramref name="period"/> units, for whatever lies side by side.</summary>
    public static float RepeatingSpots(float x, float y, int period, int seed = 0) => RepeatingSpots(x, y, period, period, seed);

    /// <summary>The same with another period upwards.</summary>
    public static float RepeatingSpots(float x, float y, int across, int up, int seed)
    {
        var (i, j) = (Floor(x), Floor(y));
        return Blend(x - i, y - j, Wrap(i, across), Wrap(i + 1, across), Wrap(j, up), Wrap(j + 1, up), seed);
    }

    public static int Wrap(int x, int period) => (x % period + period) % period;

    /// <summary>Spots of several sizes on top of each other.</summary>
    public static float Clouds(float x, float y, int seed = 0, int octaves = 4)
    {
        var (sum, weight, total) = (0f, 0.5f, 0f);
        for (var i = 0; i < octaves; i++)
        {
            sum += weight * Spots(x, y, seed + i * 13);
            total += weight;
            weight /= 2;
            (x, y) = (x * OctaveStep + 11.3f, y * OctaveStep + 5.7f);
        }
        return sum / total;
    }

    /// <summary>Clouds over a square of side 1 that fits to itself on all sides.</summary>
    public static float RepeatingClouds(float x, float y, int spots, int seed, int octaves = 3)
    {
        var (sum, weight, total) = (0f, 0.5f, 0f);
        for (var i = 0; i < octaves; i++, spots *= 2)
        {
            sum += weight * RepeatingSpots(x * spots, y * spots, spots, seed + i);
            total += weight;
            weight /= 2;
        }
        return sum / total;
    }

    /// <summary>Clouds in space.</summary>
    public static float Clouds(Vector3 place, int octaves = 3)
    {
        var (sum, weight, total) = (0f, 0.5f, 0f);
        for (var i = 0; i < octaves; i++)
        {
            var floor = Floor(place.Z);
            var share = place.Z - floor;
            var (below, above) = (Spots(place.X, place.Y, floor * 7 + 3), Spots(place.X, place.Y, floor * 7 + 10));
            sum += weight * Mix(below, above, share * share * (3 - 2 * share));
            total += weight;
            weight /= 2;
            place = place * OctaveStep + V(3.1f, 7.7f, 1.3f);
        }
        return sum / total;
    }

    /// <summary>Stones of uneven shape: how far it is to the nearest and to the next middle, and which stone it is.</summary>
    public static (float Nearest, float Next, int Stone) Stones(float x, float y, int seed = 0, int period = 0)
    {
        var (i, j) = (Floor(x), Floor(y));
        var (nearest, next, stone) = (9f, 9f, 0);
        for (var v = -1; v <= 1; v++)
        {
            for (var u = -1; u <= 1; u++)
            {
                var (column, row) = period > 0 ? (Wrap(i + u, period), Wrap(j + v, period)) : (i + u, j + v);
                var across = i + u + 0.5f + 0.8f * (Chance(column, row, seed) - 0.5f) - x;
                var up = j + v + 0.5f + 0.8f * (Chance(column, row, seed + 1) - 0.5f) - y;
                var distance = across * across + up * up;
                if (distance < nearest)
                    (next, nearest, stone) = (nearest, distance, column * 7919 + row * 104729);
                else if (distance < next)
                    next = distance;
            }
        }
        return (MathF.Sqrt(nearest), MathF.Sqrt(next), stone);
    }

    /// <summary>The four corners of a spot at once: this is where most of the time goes.</summary>
    private static float Blend(float x, float y, int left, int right, int low, int high, int seed)
    {
        var bits = Vector128.Create(left, right, left, right) * 73856093 ^ Vector128.Create(low, low, high, high) * 19349663 ^ Vector128.Create(seed * 83492791 ^ unchecked((int)0x9e3779b9));
        var mixed = bits.AsUInt32();
        mixed = (mixed ^ (mixed >>> 16)) * 0x7feb352d;
        mixed = (mixed ^ (mixed >>> 15)) * 0x846ca68b;
        mixed = (mixed ^ (mixed >>> 16)) & Vector128.Create(0xffffffu);
        x = x * x * (3 - 2 * x);
        y = y * y * (3 - 2 * y);
        var shares = Vector128.Create(1 - x, x, 1 - x, x) * Vector128.Create(1 - y, 1 - y, y, y);
        return Vector128.Dot(Vector128.ConvertToSingle(mixed.AsInt32()), shares) / 16777216;
    }
}
