/*
 * Colours the skin and builds the eyes, lash lines and brows of the head. Both materials are
 * callbacks that work on one surface point at a time: they bring it into head units with OnHead,
 * where x runs sideways, −y is the front of the face and z is up, and mix its colour there. Eyes
 * and EyeBrows add balls and tubes in the same units, one side at a time through Pair. They rely
 * on look and shape, which the constructor sets.
 */
namespace Velmora.Pictures;

internal sealed partial class Hero
{
    /// <summary>
    /// Read with the same number as BrowTilts, so both need the same length for a width to keep its
    /// tilt; brows 7 give entry 2, with a width of 0.044 and a tilt of 0.05.
    /// </summary>
    private static readonly float[] BrowWidths = [0.058f, 0.080f, 0.044f, 0.066f, 0.052f];
    private static readonly float[] BrowTilts = [0, -0.045f, 0.05f, -0.085f, 0.02f];
    private static readonly Material Lash = Wear.Smooth("#2a1a14") with { Joint = Joint.Flesh };
    private static readonly Vector3 EyeWhites = Light("#f6efe4"), Pupil = Light("#1a1210"), Ink = Light("#2f4a78") * 0.7f;

    /// <summary>Redder where blood is near, with lips, stubble, scars and tattoos.</summary>
    private Material MakeSkin(Vector3 color) => new((Material _, ref Surface point) =>
    {
        var p = OnHead(point.Place);
        var half = p with { X = MathF.Abs(p.X) };
        var uneven = Clouds(p * 7) - 0.5f;
        // The edges run from far to near, so each share grows towards its centre: nose, cheeks and
        // ears. Cheeks and ears need one term for both sides, because half drops the sign of x.
        var red = Step(0.34f, 0, (p - V(0, -1, -0.2f)).Length()) * 0.55f
            + Step(0.36f, 0.05f, (half - V(0.44f, -0.66f, -0.16f)).Length()) * 0.42f
            + Step(0.25f, 0.05f, (half - V(0.82f, 0.15f, 0.02f)).Length()) * 0.5f;
        var skin = Mix(color, color * V(1.08f, 0.74f, 0.66f), red);
        if (p.Y < -0.5f)
        {
            skin = Mix(skin, color * (look.IsWoman ? V(0.98f, 0.44f, 0.42f) : V(0.93f, 0.69f, 0.63f)), shape.LipShare(p) * 0.8f);
            skin = Mix(skin, color * V(0.30f, 0.14f, 0.12f), shape.MouthLine(p) * 0.85f);
        }
        skin *= 1 - 0.20f * Step(0.25f, 0.10f, (half - V(0.325f, -0.80f, 0.10f)).Length());
        if (!look.IsWoman && look.Beard is null)
            skin = Mix(skin, skin * V(0.80f, 0.82f, 0.86f), Step(0.30f, -0.05f, p.Z + 0.62f + 0.2f * half.X) * Step(0.25f, -0.05f, p.Y) * 0.55f * Step(-1.1f, -0.95f, p.Z));
        // Set before the scar, which lowers this height further.
        point.Height = uneven * 0.012f;
        if (look.Scar is { } scar && p.Y < 0 && ScarShare(p, scar) is > 0 and var cut)
        {
            skin = Mix(skin, color * V(1.06f, 0.66f, 0.60f), cut);
            point.Height -= cut * 0.02f;
        }
        if (look.Tattoo is { } tattoo && p.Y < -0.1f && IsTattooed(half, p.X, tattoo))
            skin = Mix(skin, Ink, 0.75f);
        point.Color = skin * (1 + uneven * 0.10f);
        point.Gloss = 0.16f;
    })
    {
        Relief = 0.7f,
        Grain = 0.012f * scale,
        Joint = Joint.Flesh,
    };

    private static float ScarShare(Vector3 p, int scar)
    {
        const float top = 0.42f;
        const float low = -0.38f;
        if (p.Z is >= top or <= low)
            return 0;
        // Even numbers put the scar at positive x, odd ones at negative x. It drifts outwards on
        // its way down, from 0.36 at the top to 0.45 at the bottom, before the small wave is
        // added.
        var x = scar % 2 == 0 ? 0.36f : -0.40f;
        return Step(0.030f, 0.012f, MathF.Abs(p.X - Mix(x, x * 1.25f, (top - p.Z) / (top - low)) - 0.02f * Sin(p.Z * 30)));
    }

    /// <summary>Stripes on the cheeks, a sign on the forehead, or tears under the eyes.</summary>
    private static bool IsTattooed(Vector3 half, float x, int tattoo)
    {
        switch (tattoo % 3)
        {
            case 0:
                // Zero on the middle stripe; the second test adds one stripe 0.085 to either side
                // of it.
                var stripe = half.Z + 0.12f + 0.25f * (half.X - 0.4f);
                return half.X is > 0.40f and < 0.72f && (MathF.Abs(stripe) < 0.022f || MathF.Abs(MathF.Abs(stripe) - 0.085f) < 0.022f);
            case 1:
                // Takes the signed x, since a spiral made from half would be mirrored at the
                // middle of the forehead.
                var way = new Vector2(x, half.Z - 0.62f);
                return way.Length() < 0.20f && Sin(MathF.Atan2(way.Y, way.X) + way.Length() * 28) > 0.25f;
            default:
                // Half the width is about 0.044 at z = 0.10 and shrinks to zero at −0.34, so the
                // tear ends in a point.
                return half.Z is < 0.10f and > -0.34f && MathF.Abs(half.X - 0.34f + (half.Z + 0.1f) * 0.15f) < 0.045f * (half.Z + 0.34f) * 2.2f;
        }
    }

    private void Eyes()
    {
        const float radius = 0.181f;
        var iris = Light(look.EyeColor);
        var eye = new Material((Material _, ref Surface point) =>
        {
            var p = OnHead(point.Place);
            var side = p.X > 0 ? 1 : -1;
            var way = Vector3.Normalize(p - HeroShape.EyeMiddle * V(side, 1, 1));
            // The angle from the line of sight in radians: the pupil reaches to about 0.21, the
            // iris to about 0.53, and beyond 0.55 all is white. The clamp stops rounding from
            // pushing the dot product past 1, where Acos gives NaN.
            var away = MathF.Acos(Clamp(Vector3.Dot(way, Vector3.Normalize(V(side * -0.02f, -1, -0.02f))), -1, 1));
            var rays = 0.4f + 0.2f * Sin(MathF.Atan2(way.Z, way.X) * 17);
            var color = Mix(Mix(iris * 0.75f, iris * 1.9f, Step(0.2f, 0.5f, away) * (rays + 0.2f)), EyeWhites, Step(0.51f, 0.55f, away));
            color = Mix(color, Pupil, Step(0.25f, 0.21f, away));
            color = Mix(color, color * 0.35f, Step(0.06f, 0, MathF.Abs(away - 0.53f)) * 0.8f);
            // This direction is not multiplied by side, so both eyes catch the light on the same
            // side.
            if (MathF.Acos(Clamp(Vector3.Dot(way, Vector3.Normalize(V(-0.28f, -1, 0.26f))), -1, 1)) < 0.10f)
                color = new(1.6f);
            point.Color = color * (1 - 0.42f * Step(-0.02f, 0.085f, p.Z - HeroShape.EyeMiddle.Z));
            point.Gloss = 0.8f;
        })
        {
            Relief = 0,
        };
        Pair(side =>
        {
            Ball(HeroShape.EyeMiddle * V(side, 1, 1), radius, eye, 26);
            Tube([.. Enumerable.Range(0, 9).Select(i => OnLid(i / 4f - 1, side, i == 8))], t => (look.IsWoman ? 0.017f : 0.011f) * (0.45f + 0.75f * t), Lash, 20, 7);
        });
    }

    /// <summary>A point on the upper lid, from the inner corner (−1) to the outer (1).</summary>
    private Vector3 OnLid(float share, int side, bool isLast)
    {
        var x = share * shape.EyeWidth;
        var z = shape.EyeOpening * 1.05f * MathF.Sqrt(MathF.Max(0, 1 - share * share)) + shape.EyeTilt(x) + 0.006f;
        // Solves a sphere of radius 0.216 for its front half. That is 0.035 outside the eyeball,
        // so the lash line lies in front of it.
        var y = -MathF.Sqrt(MathF.Max(0, 0.216f * 0.216f - x * x - z * z));
        var point = (HeroShape.EyeMiddle + V(x, y, z)) * V(side, 1, 1);
        return isLast && look.IsWoman ? point + V(side * 0.035f, 0, 0.022f) : point;
    }

    private void EyeBrows()
    {
        var width = BrowWidths[look.Brows % BrowWidths.Length] * (look.IsWoman ? 0.60f : 1);
        var tilt = BrowTilts[look.Brows % BrowTilts.Length];
        Pair(side =>
        {
            // Three strokes lie apart at the inner end and meet at the outer one, as the offset of
            // the row is multiplied by 1 − t.
            for (var row = -1; row <= 1; row++)
            {
                var line = new Vector3[6];
                for (var i = 0; i < line.Length; i++)
                {
                    var t = i / 5f;
                    var (x, z) = (0.13f + 0.45f * t, 0.265f - tilt * (1 - 2 * t) * 0.8f + 0.07f * Sin(t * 2.6f) - 0.05f * t * t + row * width * 0.55f * (1 - t));
                    line[i] = V(side * x, shape.Front(x, z) - 0.010f, z);
                }
                Tube(line, t => width * 0.62f * MathF.Sqrt(MathF.Max(0.02f, Sin(MathF.PI * (0.16f + 0.84f * t)))), hair, 14, 8, 0.8f);
            }
        });
    }
}
