namespace Velmora.Pictures;

/// <summary>Solids told by the distance to their skin, below 0 inside. They melt into each other, which no other shape does.</summary>
internal static class Distance
{
    public static float Ellipsoid(Vector3 p, Vector3 middle, Vector3 radii)
    {
        p -= middle;
        var (near, slope) = ((p / radii).Length(), (p / (radii * radii)).Length());
        return slope < 1e-6f ? -MathF.Min(radii.X, MathF.Min(radii.Y, radii.Z)) : near * (near - 1) / slope;
    }

    /// <summary>A stick with round ends that may get thinner.</summary>
    public static float Capsule(Vector3 p, Vector3 a, Vector3 b, float radiusA, float radiusB)
    {
        var way = b - a;
        var t = Clamp(Vector3.Dot(p - a, way) / way.LengthSquared());
        return (p - a - way * t).Length() - Mix(radiusA, radiusB, t);
    }

    /// <summary>Both together; the larger the softness, the rounder the place where they meet.</summary>
    public static float Join(float a, float b, float softness)
    {
        var near = MathF.Max(softness - MathF.Abs(a - b), 0) / softness;
        return MathF.Min(a, b) - near * near * softness / 4;
    }

    /// <summary>What belongs to both, with round edges.</summary>
    public static float Common(float a, float b, float softness) => -Join(-a, -b, softness);

    /// <summary>The first without the second.</summary>
    public static float Carve(float a, float b, float softness) => -Join(-a, b, softness);
}
