/*
 * Shapes trunk, skirt, arms, hands and legs as distance functions that Solid turns into surfaces.
 * A Limb holds the three joints of an arm; Raised, Hanging and OnHip make one, Tunic draws the
 * sleeves from it and Arm the skin, so both must get the same limbs. Trunk and Skirt also serve to
 * place the belt, its buckle and the armour. Up is positive Z and the front is negative Y.
 */
namespace Velmora.Pictures;

// A standing body, built around the middle of the hips. Like the head it is told by distances, so that no joint shows.
internal sealed partial class Hero
{
    private const float Hem = -0.39f;
    private const float BootTop = -0.62f;

    private readonly record struct Limb(Vector3 Shoulder, Vector3 Elbow, Vector3 Wrist)
    {
        /// <summary>
        /// The direction of the forearm, from which the hands take their axis. Elbow and wrist must
        /// differ, or there is no direction.
        /// </summary>
        public Vector3 Along => Vector3.Normalize(Wrist - Elbow);

        /// <summary>
        /// The share says how far down to the elbow it reaches: 1 for the skin, 0.72 for a sleeve.
        /// </summary>
        public float UpperArm(Vector3 p, float share, float radius) => Distance.Capsule(p, Shoulder, Mix(Shoulder, Elbow, share), radius, radius * 0.92f);
    }

    /// <summary>
    /// Measured from the middle to one shoulder joint, so it is half of the whole width.
    /// </summary>
    private float ShoulderWidth => look.IsWoman ? 0.265f : 0.325f;

    /// <summary>An arm that holds something up.</summary>
    private Limb Raised(int side, Vector3 hand)
    {
        var shoulder = V(side * ShoulderWidth, 0.01f, 0.50f);
        // The elbow starts halfway to the hand and is moved outwards, back and down, so that the
        // arm looks bent wherever the hand is.
        return new(shoulder, (shoulder + hand) / 2 + V(side * 0.09f, 0.06f, -0.12f), hand);
    }

    /// <summary>The arm hangs down.</summary>
    private Limb Hanging(int side) =>
        new(V(side * ShoulderWidth, 0.01f, 0.50f), V(side * (ShoulderWidth + 0.11f), 0.05f, 0.17f), V(side * (ShoulderWidth + 0.13f), -0.07f, -0.10f));

    /// <summary>The hand rests on the hip.</summary>
    private Limb OnHip(int side) =>
        new(V(side * ShoulderWidth, 0.01f, 0.50f), V(side * (ShoulderWidth + 0.24f), 0.10f, 0.22f), V(side * 0.295f, -0.03f, 0.075f));

    /// <param name="over">How thick the things are that the belt lies over.</param>
    private void Tunic(Limb right, Limb left, float over)
    {
        float Skirted(Vector3 p) => Distance.Join(Trunk(p), Skirt(p), 0.07f);
        var (low, high) = (V(-0.75f, -0.42f, -0.48f), V(0.75f, 0.42f, 0.72f));
        // The sleeves have a radius of 0.083 against 0.066 for the arm, so the skin stays hidden
        // beneath them.
        Solid(p => Distance.Join(Skirted(p), MathF.Min(right.UpperArm(p, 0.72f, 0.083f), left.UpperArm(p, 0.72f, 0.083f)), 0.06f), low, high, 0.019f * coarseness, Cloth);
        // The belt is the clothed body, thickened by what lies under it, and cut to a band of
        // 0.034 above and below 0.035.
        Solid(p => Distance.Common(Skirted(p) - over - 0.014f, MathF.Abs(p.Z - 0.035f) - 0.034f, 0.012f), V(-0.4f, -0.4f, -0.04f), V(0.4f, 0.4f, 0.11f), 0.012f * coarseness, Wear.DarkLeather);
        Solid(p => Distance.Common(Skirt(p) - 0.014f, MathF.Abs(p.Z - Hem - 0.028f) - 0.026f, 0.014f), V(-0.45f, -0.42f, Hem - 0.04f), V(0.45f, 0.42f, Hem + 0.09f), 0.012f * coarseness, Wear.Gold);
        var front = -0.4f;
        // Moves the buckle in from the front until it touches the belt, whose surface is at over +
        // 0.014.
        while (Skirted(V(0, front, 0.035f)) > over + 0.012f)
            front += 0.005f;
        Ball(V(0, front, 0.035f), V(0.048f, 0.024f, 0.044f), Wear.Gold, rows: 12);
    }

    private float Trunk(Vector3 place)
    {
        // Mirrored, so that the shapes below are given for one side and hold for both.
        var p = place with { X = MathF.Abs(place.X) };
        var (chest, waist) = look.IsWoman ? (0.225f, 0.165f) : (0.285f, 0.225f);
        var distance = Distance.Join(Distance.Ellipsoid(p, V(0, 0, 0.36f), V(chest, 0.155f, 0.25f)), Distance.Ellipsoid(p, V(0, 0, 0.07f), V(waist, 0.135f, 0.22f)), 0.12f);
        if (look.IsWoman)
            distance = Distance.Join(distance, Distance.Ellipsoid(p, V(0.095f, -0.105f, 0.37f), V(0.085f, 0.075f, 0.085f)), 0.07f);
        // A slope from the neck to the shoulder joint, joined softly so that chest and arms run
        // into each other.
        return Distance.Join(distance, Distance.Capsule(p, V(0.04f, 0.02f, 0.60f), V(ShoulderWidth, 0.01f, 0.50f), 0.07f, 0.085f), 0.09f);
    }

    private float Skirt(Vector3 p)
    {
        // 0 at the hips and 1 at the hem: a height of -0.195 gives 0.5. The folds and the flare
        // both grow with it.
        var down = Clamp(-p.Z / -Hem);
        // Nine whole folds meet without a seam where the angle jumps by a full turn.
        var folds = 0.016f * down * Sin(MathF.Atan2(p.Y, p.X) * 9 + 1);
        var around = V(p.X, p.Y / 0.78f, 0).Length() - (look.IsWoman ? 0.195f : 0.225f) - 0.105f * down - folds;
        // The factor 0.75 makes up for the flattened and folded shape, which changes faster than a
        // true distance; the rest cuts the skirt at hem and waist.
        return MathF.Max(around * 0.75f, MathF.Max(Hem - p.Z, p.Z - 0.03f));
    }

    /// <param name="held">The way in which what the hand holds points; none for an open hand.</param>
    private void Arm(Limb arm, Vector3? held)
    {
        // The box around the three joints gets a margin of 0.12, more than the radius of the arm,
        // or the surface would be cut off.
        var low = Vector3.Min(Vector3.Min(arm.Shoulder, arm.Elbow), arm.Wrist) - V(0.12f, 0.12f, 0.12f);
        var high = Vector3.Max(Vector3.Max(arm.Shoulder, arm.Elbow), arm.Wrist) + V(0.12f, 0.12f, 0.12f);
        Solid(p => Distance.Join(arm.UpperArm(p, 1, 0.066f), Distance.Capsule(p, arm.Elbow, arm.Wrist, 0.064f, 0.043f), 0.05f), low, high, 0.017f * coarseness, Skin);
        Pole(Mix(arm.Elbow, arm.Wrist, 0.45f), Mix(arm.Elbow, arm.Wrist, 0.92f), 0.066f, 0.056f, Wear.DarkLeather, 16);
        var reach = V(0.21f, 0.21f, 0.21f);
        // Without a held thing the hand is open. Both shapes get the point relative to the wrist,
        // and a direction for the fist must not be zero.
        Solid(held is { } way ? p => Fist(p - arm.Wrist, arm.Along, Vector3.Normalize(way)) : p => OpenHand(p - arm.Wrist, arm), arm.Wrist - reach, arm.Wrist + reach, 0.0095f * coarseness, Skin);
    }

    private static float OpenHand(Vector3 p, Limb arm)
    {
        var along = arm.Along;
        // The thumb is in front, the palm towards the body.
        var thumb = Vector3.Normalize(-Vector3.UnitY + along * along.Y);
        // The cross product points to opposite sides of the two arms' bodies, so the sign follows
        // the side of the shoulder.
        var palm = Vector3.Cross(along, thumb) * (arm.Shoulder.X < 0 ? 1 : -1);
        // From here on X points to the thumb, Y to the palm and Z along the fingers.
        p = V(Vector3.Dot(p, thumb), Vector3.Dot(p, palm), Vector3.Dot(p, along));
        var distance = Distance.Join(Distance.Capsule(p, default, V(0, 0, 0.03f), 0.040f, 0.036f), Distance.Ellipsoid(p, V(0, 0, 0.060f), V(0.060f, 0.032f, 0.058f)), 0.03f);
        for (var i = 0; i < 4; i++)
        {
            // The fingers lie 0.030 apart from 0.045 to -0.045; number 0 is next to the thumb and
            // number 3 is the shortest.
            var (x, length) = (0.045f - 0.030f * i, i switch { 0 => 0.070f, 3 => 0.055f, _ => 0.080f });
            var knuckle = V(x, 0, 0.10f);
            var joint = knuckle + V(0, 0.012f, length * 0.55f);
            distance = Distance.Join(distance, MathF.Min(Distance.Capsule(p, knuckle, joint, 0.0165f, 0.015f), Distance.Capsule(p, joint, joint + V(0, 0.028f, length * 0.4f), 0.015f, 0.013f)), 0.010f);
        }
        return Distance.Join(distance, Distance.Capsule(p, V(0.045f, 0.01f, 0.035f), V(0.082f, 0.025f, 0.095f), 0.021f, 0.016f), 0.02f);
    }

    /// <summary>Four fingers around a pole, the thumb over them.</summary>
    private static float Fist(Vector3 p, Vector3 along, Vector3 held)
    {
        // The part of the forearm's direction that is square to the pole. It vanishes if both are
        // parallel, so the pole must cross the forearm.
        var front = Vector3.Normalize(along - held * Vector3.Dot(along, held));
        var side = Vector3.Cross(held, front);
        p = V(Vector3.Dot(p, side), Vector3.Dot(p, front), Vector3.Dot(p, held));
        var distance = Distance.Ellipsoid(p, default, V(0.055f, 0.055f, 0.066f));
        for (var i = 0; i < 4; i++)
        {
            var z = 0.050f - 0.033f * i;
            distance = Distance.Join(distance, Distance.Capsule(p, V(-0.050f, 0.035f, z), V(0.050f, 0.045f, z), 0.021f, 0.019f), 0.010f);
        }
        return Distance.Join(distance, Distance.Capsule(p, V(0.05f, 0, 0.05f), V(0.015f, 0.068f, 0.055f), 0.020f, 0.017f), 0.012f);
    }

    /// <summary>One foot before the other, the toes a little outwards.</summary>
    private Placement Leg(int side) => At(V(0, side > 0 ? -0.06f : 0.02f, 0), side * 14);

    /// <summary>
    /// Draws skin and boots in the placement from Leg. What is added to a foot elsewhere must use
    /// the same placement to sit on it.
    /// </summary>
    private void Legs(Material boots)
    {
        Pair(side =>
        {
            using var leg = Leg(side);
            var (low, high) = (V(MathF.Min(0, side * 0.34f), -0.34f, -1), V(MathF.Max(0, side * 0.34f), 0.22f, -0.26f));
            Solid(place =>
            {
                // Turns the other leg into this one, so that the shapes are given once, for
                // positive X.
                var p = place with { X = place.X * side };
                var distance = Distance.Join(Distance.Capsule(p, V(0.115f, 0.01f, -0.22f), V(0.125f, -0.015f, -0.53f), 0.112f, 0.068f), Distance.Capsule(p, V(0.125f, -0.01f, -0.53f), V(0.13f, 0.01f, -0.75f), 0.062f, 0.058f), 0.04f);
                return Distance.Join(distance, Distance.Ellipsoid(p, V(0.124f, -0.062f, -0.525f), V(0.038f, 0.026f, 0.045f)), 0.03f);
            }, low, high, 0.017f * coarseness, Skin);
            Solid(place =>
            {
                var p = place with { X = place.X * side };
                var shaft = Distance.Join(Distance.Capsule(p, V(0.13f, 0, -0.60f), V(0.14f, 0.02f, -0.90f), 0.084f, 0.054f), Distance.Ellipsoid(p, V(0.135f, 0.035f, -0.70f), V(0.072f, 0.074f, 0.12f)), 0.06f);
                var foot = Distance.Join(Distance.Ellipsoid(p, V(0.142f, 0.02f, -0.935f), V(0.062f, 0.075f, 0.055f)), Distance.Ellipsoid(p, V(0.15f, -0.12f, -0.945f), V(0.066f, 0.115f, 0.046f)), 0.07f);
                // Cuts the boot off at its top and makes a flat sole at -0.98.
                return MathF.Max(Distance.Join(shaft, foot, 0.07f), MathF.Max(p.Z - BootTop, -0.98f - p.Z));
            }, low, high, 0.016f * coarseness, boots);
            Pole(V(side * 0.13f, 0, BootTop + 0.015f), V(side * 0.131f, 0, BootTop - 0.035f), 0.096f, 0.096f, Wear.DarkLeather, 20);
        });
    }
}
