/*
 * Describes a hero's head, lids, ears and shoulders as distances, below 0 inside the shape and
 * above 0 outside, and tells how much of a point is lip or mouth line. The constructor picks the
 * measures for the look, then walks to the plain face with Front to learn where nose and lips must
 * sit. Head starts from Plain, carves the sockets and adds nose and lips at those stored places.
 * No field changes after the constructor, so the shape can be asked in any order.
 */
namespace Velmora.Pictures;

/// <summary>
/// The shape of a head that looks to -y and is about 2 high. Both halves are alike, so all of it is told for x above 0.
/// Every feature is set on the plain face, wherever that lies for this jaw.
/// </summary>
internal sealed class HeroShape
{
    /// <summary>
    /// Width, Chin and Cheek are factors, but Length is added: 0.06 sets the chin that much lower,
    /// from -0.86 to -0.92.
    /// </summary>
    private static readonly (float Width, float Chin, float Length, float Cheek)[] Jaws = [(0.96f, 1, -0.02f, 1), (1.04f, 1.25f, -0.01f, 0.98f), (0.90f, 0.75f, 0.02f, 1.05f), (1, 1.1f, -0.07f, 1.12f), (0.92f, 1, 0.06f, 0.92f)];
    private static readonly (float Width, float Length, float Tip, float Hump)[] Noses = [(1, 1, 1, 0), (1.25f, 1, 1.25f, 0), (0.85f, 1.12f, 0.85f, 0.05f), (1, 0.82f, 1.05f, -0.03f), (1.1f, 1.2f, 1, 0.08f)];
    private static readonly (float Width, float Opening, float Tilt)[] Eyes = [(1, 1, 0), (1.05f, 0.78f, -0.05f), (0.95f, 1.12f, 0.05f), (1.1f, 0.95f, 0.09f), (1, 0.66f, 0)];
    private static readonly (float Width, float Fullness, float Smile)[] Mouths = [(1, 0.9f, 0.028f), (1.15f, 0.8f, 0.045f), (0.92f, 1.12f, 0.018f), (1.05f, 0.68f, -0.012f), (1.18f, 0.95f, 0.035f)];
    private static readonly float[] EarSizes = [1, 1.18f, 0.88f, 1.05f, 1.1f];

    /// <summary>
    /// The lids are built around this middle, which does not move with the jaw. Head carves the
    /// sockets at nearly the same x and z, so they must move along with it.
    /// </summary>
    public static readonly Vector3 EyeMiddle = new(0.325f, -0.665f, 0.062f);
    private static readonly Vector3 Skull = new(0.80f, 0.93f, 0.84f);
    private static readonly Vector3 SkullMiddle = new(0, 0.12f, 0.30f);

    private readonly HeroLook look;
    private readonly bool isWoman;
    private readonly (float Width, float Chin, float Length, float Cheek) jaw;
    private readonly (float Width, float Length, float Tip, float Hump) nose;
    private readonly (float Width, float Opening, float Tilt) eye;
    private readonly (float Width, float Fullness, float Smile) mouth;
    private readonly Vector3 noseRoot, noseMiddle, noseTip;
    private readonly float noseBase, noseSize, lipFront, lipCorner, hollowTop, hollowLow, lipWidth, lipHeight, lipFullness;
    private readonly Vector3[] upperLip, lowerLip;

    public HeroShape(HeroLook look)
    {
        this.look = look;
        isWoman = look.IsWoman;
        // The remainder makes numbers past the table start over, so 5 gives the first jaw again.
        // Numbers must not be below 0, as a negative remainder is no valid index.
        jaw = Jaws[look.Jaw % Jaws.Length];
        nose = Noses[look.Nose % Noses.Length];
        eye = Eyes[look.Eyes % Eyes.Length];
        mouth = Mouths[look.Mouth % Mouths.Length];

        var low = 0.05f - 0.27f * nose.Length;
        noseSize = nose.Width * (isWoman ? 0.84f : 1);
        // Front measures the plain face, so jaw and isWoman must be set before this first call.
        noseBase = Front(0, low);
        noseRoot = V(0, Front(0, 0.20f) + 0.02f, 0.21f);
        noseTip = V(0, noseBase - 0.165f, low);
        // Half way between face and tip; the 0.02 that sank the root into the face is taken off
        // again first.
        noseMiddle = V(0, (noseRoot.Y - 0.02f + noseTip.Y) / 2 + 0.005f - nose.Hump, 0.05f);

        lipHeight = -0.515f - 0.02f * nose.Length;
        lipWidth = 0.262f * mouth.Width * (isWoman ? 0.90f : 1);
        lipFullness = mouth.Fullness * (isWoman ? 1.16f : 1);
        // OnLip reads mouth, lipWidth, lipHeight and lipFullness, so these come first. The points
        // run from the middle to the corner, as Chain thins the lip in that order.
        upperLip = [OnLip(0, 0.026f), OnLip(0.22f, 0.036f), OnLip(0.60f, 0.022f), OnLip(1, 0.004f)];
        lowerLip = [OnLip(0, -0.046f), OnLip(0.3f, -0.043f), OnLip(0.65f, -0.028f), OnLip(0.97f, -0.004f)];
        (lipFront, lipCorner) = (Front(0, lipHeight), Front(lipWidth, lipHeight));
        (hollowTop, hollowLow) = (Front(0, -0.36f), Front(0, -0.42f));
    }

    /// <summary>
    /// Half the width of the slit: Lids measures it from the middle of the eye to either corner.
    /// </summary>
    public float EyeWidth => 0.186f * eye.Width;

    public float EyeOpening => 0.090f * eye.Opening * (isWoman ? 1.10f : 1);

    /// <summary>How much higher the outer corner lies at this distance from the middle of the eye.</summary>
    public float EyeTilt(float x) => eye.Tilt * x * 2.2f;

    /// <summary>A point on the skull, or a little above it: down from the top, and around from the front.</summary>
    public static Vector3 OnSkull(float down, float around, float above) =>
        SkullMiddle + V((Skull.X + above) * Sin(down) * Sin(around), -(Skull.Y + above) * Sin(down) * Cos(around), (Skull.Z + above) * Cos(down));

    public static float SkullDistance(Vector3 p) => Distance.Ellipsoid(p, SkullMiddle, Skull);

    /// <summary>Where the plain face lies: y at this x and z.</summary>
    public float Front(float x, float z)
    {
        // Walks from before the face towards +y by the distance that is left. Steps are cut to
        // 0.9, because blended ellipsoids give only approximate distances and a full step could
        // land inside. A line that misses the face ends at -0.15.
        var y = -1.6f;
        for (var i = 0; i < 60; i++)
        {
            var distance = Plain(V(MathF.Abs(x), y, z));
            if (distance < 0.0005f)
                break;
            y += distance * 0.9f;
            if (y > -0.15f)
                return -0.15f;
        }
        return y;
    }

    /// <summary>The head without ears and hair.</summary>
    public float Head(Vector3 place)
    {
        var p = place with { X = MathF.Abs(place.X) };
        var distance = Plain(p);
        // Sockets, nose and lips lie at the front, so the rest of the head is spared their cost.
        if (p.Y > -0.2f)
            return distance;
        // Sockets are carved before the nose is added, or they would cut into its sides.
        distance = Distance.Carve(distance, Distance.Ellipsoid(p, V(0.325f, -0.93f, 0.065f), V(0.20f, 0.20f, 0.135f)), 0.13f);
        return Lips(p, Nose(p, distance));
    }

    /// <summary>Head with neither eyes, nose nor mouth.</summary>
    public float Plain(Vector3 place)
    {
        var p = place with { X = MathF.Abs(place.X) };
        var slim = isWoman ? 0.93f : 1;
        // Skull and lower face come first, then chin, jawbone, cheekbone, brow and the rise behind
        // the mouth are blended on. Front reads this shape, so a new number here moves nose and
        // lips too, while eyes and ears keep their places.
        var distance = Distance.Join(SkullDistance(p), Distance.Ellipsoid(p, V(0, -0.12f, -0.28f), V(0.62f * jaw.Width * slim, 0.72f, 0.74f)), 0.34f);
        distance = Distance.Join(distance, Distance.Capsule(p, V(0, -0.60f, -0.86f - jaw.Length), V((isWoman ? 0.05f : 0.11f) * jaw.Chin, -0.57f, -0.85f - jaw.Length), isWoman ? 0.14f : 0.175f, isWoman ? 0.12f : 0.155f), 0.30f);
        distance = Distance.Join(distance, Distance.Capsule(p, V(0.47f * jaw.Width * slim, 0.02f, -0.50f), V(0.24f * jaw.Chin * slim, -0.44f, -0.82f - jaw.Length), isWoman ? 0.08f : 0.125f, isWoman ? 0.07f : 0.11f), 0.28f);
        distance = Distance.Join(distance, Distance.Ellipsoid(p, V(0.38f * jaw.Cheek * slim, -0.56f, -0.16f), V(0.21f, 0.13f, 0.17f)), 0.30f);
        distance = Distance.Join(distance, Distance.Capsule(p, V(0, -0.74f, 0.25f), V(0.40f, -0.64f, 0.27f), isWoman ? 0.095f : 0.125f, 0.09f), 0.16f);
        return Distance.Join(distance, Distance.Ellipsoid(p, V(0, -0.62f, -0.52f), V(0.28f, 0.17f, 0.24f)), 0.26f);
    }

    /// <summary>Two shells around the eyeballs with a slit between them.</summary>
    public float Lids(Vector3 place)
    {
        var p = place with { X = MathF.Abs(place.X) } - EyeMiddle;
        var away = p.Length();
        var shell = MathF.Max(away - 0.213f, 0.160f - away);
        if (p.Y > 0)
            return shell;
        var across = Clamp(p.X / EyeWidth, -1, 1);
        var arc = MathF.Sqrt(1 - across * across) * EyeOpening;
        // Below 0 within the slit, whose upper edge rises to 1.05 of the arc and whose lower one
        // sinks to 0.80. The greater of the shell and its negative then leaves the slit open.
        var opening = MathF.Max(MathF.Max(p.Z - arc * 1.05f - EyeTilt(p.X), EyeTilt(p.X) - arc * 0.80f - p.Z), MathF.Abs(p.X) - EyeWidth);
        return MathF.Max(shell, -opening);
    }

    public float Ears(Vector3 place)
    {
        var size = EarSizes[look.Ears % EarSizes.Length];
        // Divided by the size here and multiplied by it at the end, so that the ear grows and its
        // distance stays true.
        var p = (place with { X = MathF.Abs(place.X) } - V(0.78f, 0.10f, 0.02f)) / size;
        p.X -= 0.10f * p.Y;
        var distance = Distance.Carve(Distance.Ellipsoid(p, V(0.04f, 0.05f, 0.02f), V(0.075f, 0.16f, 0.235f)), Distance.Ellipsoid(p, V(0.11f, 0.02f, 0.03f), V(0.055f, 0.095f, 0.155f)), 0.04f);
        return Distance.Join(distance, Distance.Ellipsoid(p, V(0.045f, 0, -0.17f), V(0.05f, 0.08f, 0.075f)), 0.05f) * size;
    }

    public float Shoulders(Vector3 place)
    {
        var p = place with { X = MathF.Abs(place.X) };
        var neck = isWoman ? 0.30f : 0.43f;
        var distance = Distance.Capsule(p, V(0, 0.16f, -0.55f), V(0, 0.22f, -1.55f), neck, neck * 1.04f);
        distance = Distance.Join(distance, Distance.Capsule(p, V(0.16f, 0.24f, -1.36f), V(isWoman ? 0.98f : 1.22f, 0.34f, -1.86f), isWoman ? 0.20f : 0.30f, isWoman ? 0.26f : 0.36f), 0.28f);
        return Distance.Join(distance, Distance.Ellipsoid(p, V(0, 0.18f, -2.15f), V(isWoman ? 0.98f : 1.15f, 0.50f, 0.75f)), 0.25f);
    }

    /// <summary>How much of a point belongs to the lips.</summary>
    public float LipShare(Vector3 place)
    {
        var p = place with { X = MathF.Abs(place.X) };
        // The radii are 0.004 wider than in Lips, so the colour reaches a little beyond the raised
        // shape.
        return Step(0.022f, -0.004f, MathF.Min(Chain(p, upperLip, 0.044f * lipFullness, 0.014f, 0.004f), Chain(p, lowerLip, 0.051f * lipFullness, 0.014f, 0.006f)));
    }

    /// <summary>How much of a point belongs to the line between the lips, which is too fine for the mesh.</summary>
    public float MouthLine(Vector3 place)
    {
        var x = MathF.Abs(place.X);
        return Step(0.017f, 0.004f, MathF.Abs(place.Z - lipHeight - Bend(x))) * Step(lipWidth * 1.02f, lipWidth * 0.75f, x);
    }

    /// <summary>
    /// The same curve as in OnLip, 0.006 lower, and both must change together. A smile of 0.028
    /// lifts the corner by 0.028 * 2.2 = 0.0616, less 0.006.
    /// </summary>
    private float Bend(float x) => mouth.Smile * x * x / (lipWidth * lipWidth) * 2.2f - 0.006f;

    private float Nose(Vector3 p, float distance)
    {
        var low = noseTip.Z;
        distance = Distance.Join(distance, Distance.Capsule(p, noseRoot, noseMiddle, 0.070f * noseSize, 0.082f * noseSize), 0.11f);
        // The tip has its own factor, so the width inside noseSize is divided out: the second nose
        // of a man gets 0.112 * 1.25 = 0.14.
        distance = Distance.Join(distance, Distance.Capsule(p, noseMiddle, noseTip, 0.082f * noseSize, 0.112f * nose.Tip * noseSize / nose.Width), 0.08f);
        distance = Distance.Join(distance, Distance.Ellipsoid(p, V(0.100f * noseSize, noseBase - 0.075f, low - 0.025f), V(0.072f * noseSize, 0.09f, 0.064f)), 0.055f);
        return Distance.Carve(distance, Distance.Ellipsoid(p, V(0.055f * noseSize, noseBase - 0.115f, low - 0.095f), V(0.030f, 0.045f, 0.026f)), 0.03f);
    }

    private float Lips(Vector3 p, float distance)
    {
        distance = Distance.Join(distance, Chain(p, upperLip, 0.040f * lipFullness, 0.010f, 0.004f), 0.040f);
        distance = Distance.Join(distance, Chain(p, lowerLip, 0.047f * lipFullness, 0.010f, 0.006f), 0.040f);
        // Carved after both lips are added, or they would fill the mouth again. Taking Bend off z
        // makes the straight capsule follow the smile.
        distance = Distance.Carve(distance, Distance.Capsule(p with { Z = p.Z - Bend(p.X) }, V(0, lipFront - 0.075f, lipHeight), V(lipWidth * 0.90f, lipCorner - 0.045f, lipHeight), 0.022f, 0.010f), 0.05f);
        return Distance.Carve(distance, Distance.Capsule(p, V(0, hollowTop - 0.035f, -0.34f), V(0, hollowLow - 0.045f, -0.42f), 0.016f, 0.022f), 0.045f);
    }

    private Vector3 OnLip(float share, float above)
    {
        var (x, z) = (share * lipWidth, lipHeight + mouth.Smile * share * share * 2.2f + above * lipFullness);
        return V(x, Front(x, z), z);
    }

    /// <summary>
    /// Finds the nearest of a row of capsules that thin from one radius to the other: four points
    /// with 0.040 to 0.010 have 0.040, 0.030, 0.020 and 0.010. Neighbours share a point and its
    /// radius, so no step shows.
    /// </summary>
    private static float Chain(Vector3 p, Vector3[] points, float from, float to, float push)
    {
        var nearest = 9f;
        var forward = V(0, -push, 0);
        for (var i = 0; i + 1 < points.Length; i++)
            nearest = MathF.Min(nearest, Distance.Capsule(p, points[i] + forward, points[i + 1] + forward, Mix(from, to, i / (points.Length - 1f)), Mix(from, to, (i + 1) / (points.Length - 1f))));
        return nearest;
    }
}
