namespace Velmora.Pictures;

/// <summary>All light that falls on a model: many rays from the whole sky and a bundle of rays from the sun.</summary>
internal sealed class LightRays : IDisposable
{
    private const float GoldenAngle = 2.39996f;

    private readonly LightRay[] sky, sun;

    public LightRays(Triangle[] model, Vector3 sunDirection, Quality quality)
    {
        var (low, high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (ref readonly var face in model.AsSpan())
        {
            low = Vector3.Min(low, Vector3.Min(face.A, Vector3.Min(face.B, face.C)));
            high = Vector3.Max(high, Vector3.Max(face.A, Vector3.Max(face.B, face.C)));
        }
        var middle = model.Length == 0 ? default : (low + high) / 2;
        var radius = model.Length == 0 ? 1 : (high - low).Length() / 2 + 0.05f;

        sky = new LightRay[quality.SkyRays];
        sun = new LightRay[quality.SunRays];
        Workshop.For(sky.Length + sun.Length, i =>
        {
            // The large maps of the sun come first, so that no worker is left alone with them.
            if (i < sun.Length)
                sun[i] = new(SunRay(sunDirection, i, quality), model, middle, radius, quality.SunMap);
            else
                sky[i - sun.Length] = new(SkyRay(i - sun.Length, sky.Length), model, middle, radius, quality.SkyMap);
        });
    }

    public void Dispose()
    {
        foreach (var ray in sun.Concat(sky))
            ray.Dispose();
    }

    /// <summary>The share of the sun that is seen from a place.</summary>
    public float Sun(Vector3 place, Vector3 face)
    {
        var lit = 0;
        foreach (var ray in sun)
        {
            if (Vector3.Dot(face, ray.Direction) > 0.02f && ray.Reaches(place, face))
                lit++;
        }
        return lit / (float)sun.Length;
    }

    /// <summary>The light of the sky on a bent surface, and how open its face lies.</summary>
    public (float Light, float Openness) Sky(Vector3 place, Vector3 normal, Vector3 face)
    {
        var (light, open, all) = (0f, 0f, 0f);
        foreach (var ray in sky)
        {
            var slant = Vector3.Dot(face, ray.Direction);
            if (slant <= 0)
                continue;
            all += slant;
            if (!ray.Reaches(place, face))
                continue;
            open += slant;
            light += MathF.Max(0, Vector3.Dot(normal, ray.Direction));
        }
        return (light * 2 / sky.Length, all > 0 ? open / all : 0);
    }

    private static Vector3 SkyRay(int i, int count)
    {
        var height = MathF.Sqrt(1 - (i + 0.5f) / count * 0.97f);
        var width = MathF.Sqrt(1 - height * height);
        return new(width * Cos(i * GoldenAngle), width * Sin(i * GoldenAngle), height);
    }

    private static Vector3 SunRay(Vector3 direction, int i, Quality quality)
    {
        var right = Vector3.Normalize(Vector3.Cross(Vector3.UnitZ, direction));
        var top = Vector3.Cross(direction, right);
        var away = quality.SunSize * MathF.Sqrt((i + 0.5f) / quality.SunRays);
        return Vector3.Normalize(direction + (right * Cos(i * GoldenAngle) + top * Sin(i * GoldenAngle)) * away);
    }
}
