namespace Velmora.Pictures;

/// <summary>
/// The wall around a village, in two halves: the one at the back lies behind all buildings, the one with the gate in front of them.
/// </summary>
public static class VillageWall
{
    private const int Spans = 64;
    private const int SpansPerTower = 8;

    /// <summary>Half axes of the ring in units: to the right, and into the picture.</summary>
    private static readonly Vector2 Ring = new(14.1f, 27.2f);

    // The ring is large, so its light is measured on few and fine maps.
    private static readonly Quality Quality = new() { Samples = 2, SkyRays = 20, SkyMap = 512, SunRays = 5, SunMap = 2048, FadesAtFrame = false };

    public static SKBitmap Draw(Tribe tribe, int stage, bool isFront, Lighting light, float scale)
    {
        var builder = tribe.MakeBuilder(9, stage);
        var height = 0.95f + 0.14f * stage;
        for (var i = 0; i < Spans; i++)
        {
            var number = i;
            if (IsFront(i + 0.5f) == isFront && i is > 0 and < Spans - 1)
                builder.Wall(new(i, height, (along, outwards) => On(number + along, outwards)));
            if (i % SpansPerTower != 0 || i == 0 || IsFront(i) != isFront)
                continue;
            using var _ = builder.At(On(i));
            builder.Tower(0.52f, height + 1.05f);
        }
        if (isFront)
            Gate(builder, height);
        return new Shot(builder, VillageLayout.View(scale)) { Quality = Quality }.Draw(light);
    }

    private static void Gate(Builder builder, float height)
    {
        foreach (var side in (ReadOnlySpan<float>)[-1.15f, 1.15f])
        {
            using var _ = builder.At(On(side));
            builder.Tower(0.55f, height + 1.35f);
        }
        using var middle = builder.At(On(0), 45);
        builder.GateBeam((On(0.95f) - On(-0.95f)).Length(), height + 0.15f);
    }

    /// <summary>A point of the ring, counted in spans from the gate, and so far outside of it.</summary>
    private static Vector3 On(float span, float outwards = 0)
    {
        var way = Way(span);
        var place = way * Ring + Vector2.Normalize(way / Ring) * outwards;
        return VillageLayout.OnGround(place.X, place.Y);
    }

    private static bool IsFront(float span) => Way(span).Y <= 0.06f;

    private static Vector2 Way(float span)
    {
        var angle = MathF.Tau * span / Spans - MathF.PI / 2;
        return new(Cos(angle), Sin(angle));
    }
}
