using System.Globalization;

namespace Velmora.Pictures;

/// <summary>The small arithmetic that every model and material is made of.</summary>
public static class Numbers
{
    /// <summary>One over the square root of two: a step along the diagonal, measured along an axis.</summary>
    public const float Diagonal = 0.70710678f;

    public static Vector3 V(float x, float y, float z) => new(x, y, z);

    public static float Clamp(float x, float low = 0, float high = 1) => x < low ? low : x > high ? high : x;

    public static int Floor(float x)
    {
        var whole = (int)x;
        return x < whole ? whole - 1 : whole;
    }

    /// <summary>What is left above the next lower whole number.</summary>
    public static float Part(float x) => x - Floor(x);

    public static float Mix(float a, float b, float share) => a + (b - a) * share;

    public static Vector3 Mix(Vector3 a, Vector3 b, float share) => a + (b - a) * share;

    /// <summary>From 0 at <paramref name="from"/> to 1 at <paramref name="to"/>, without a kink; it may run backwards.</summary>
    public static float Step(float from, float to, float x)
    {
        x = Clamp((x - from) / (to - from));
        return x * x * (3 - 2 * x);
    }

    public static float Sin(float x) => MathF.Sin(x);

    public static float Cos(float x) => MathF.Cos(x);

    /// <summary>Point number <paramref name="i"/> of <paramref name="count"/> on a circle around the z axis.</summary>
    public static Vector3 OnCircle(int i, float count, float radius = 1, float turn = 0)
    {
        var angle = i * MathF.Tau / count + turn;
        return new(radius * MathF.Cos(angle), radius * MathF.Sin(angle), 0);
    }

    /// <summary>A colour written #RRGGBB, as light.</summary>
    public static Vector3 Light(string colour)
    {
        float Channel(int at) => MathF.Pow(int.Parse(colour.AsSpan(at, 2), NumberStyles.HexNumber, CultureInfo.InvariantCulture) / 255f, 2.2f);
        return new(Channel(1), Channel(3), Channel(5));
    }
}
