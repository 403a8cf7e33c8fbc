/*
 * Dresses the body in a breastplate, leather straps, shoulder bands and a cloak. The breastplate
 * and the collar of the cloak are the distance of Trunk moved outwards, so a change to the trunk
 * changes them too. The front is towards negative Y, and coarseness scales the step of the solids.
 */
namespace Velmora.Pictures;

// What a standing hero wears over the tunic. It follows the body, so that nobody looks like a barrel in it.
internal sealed partial class Hero
{
    private const float Thickness = 0.018f;

    /// <summary>
    /// Counts 0, 1, 2 within each group of three from 82 on: 85 gives 0 again. Below 82 the
    /// remainder can be negative, so it has a meaning only for real armour.
    /// </summary>
    private int ArmourQuality => (look.Armour - 82) % 3;

    protected override Material MaterialOf(Armour armour) => Thing.ArmourOf(armour, ArmourQuality) ?? base.MaterialOf(armour);

    private void WearArmour(Armour armour)
    {
        var metal = MaterialOf(armour);
        var (low, high) = (V(-0.42f, -0.34f, 0), V(0.42f, 0.34f, 0.72f));
        Solid(p =>
        {
            var x = MathF.Abs(p.X);
            // The plate ends 0.045 inside the shoulder; below a height of 0.40 it widens by 1.2
            // for each unit down, which is 0.12 at 0.30.
            var armhole = x - ShoulderWidth + 0.045f - 1.2f * MathF.Max(0, 0.40f - p.Z);
            // The slanted armhole rises faster than a true distance, by about 1.56, so 0.6 brings
            // it back under 1.
            return Distance.Common(Breastplate(p, armour), MathF.Max(armhole * 0.6f, MathF.Max(p.Z - 0.58f, 0.02f - p.Z)), 0.02f);
        }, low, high, 0.015f * coarseness, metal);
        if (armour is not Armour.Scales)
            Straps();
        if (armour == Armour.Bands)
            Pair(side =>
            {
                for (var i = 0; i < 3; i++)
                    Ball(V(side * (ShoulderWidth + 0.005f + 0.030f * i), 0.01f, 0.535f - 0.052f * i), V(0.108f, 0.112f, 0.062f), Thing.MetalOf(ArmourQuality), rows: 14);
            });
        Cloak();
    }

    private float Breastplate(Vector3 p, Armour armour)
    {
        var distance = Trunk(p);
        if (armour == Armour.Muscle && p.Y < 0)
        {
            // Mirrored, so that one ellipsoid shapes both sides.
            var half = p with { X = MathF.Abs(p.X) };
            if (!look.IsWoman)
                distance = Distance.Join(distance, Distance.Ellipsoid(half, V(0.100f, -0.120f, 0.405f), V(0.095f, 0.052f, 0.070f)), 0.025f);
            foreach (var z in (ReadOnlySpan<float>)[0.13f, 0.21f, 0.29f])
                distance = Distance.Join(distance, Distance.Ellipsoid(half, V(0.045f, -0.125f, z), V(0.040f, 0.024f, 0.034f)), 0.02f);
        }

        // Subtracting moves the surface outwards by the thickness of the metal.
        return distance - Thickness;
    }

    /// <summary>Strips of leather that hang from the belt.</summary>
    private void Straps()
    {
        const int count = 16;
        for (var i = 0; i < count; i++)
        {
            // Flattened by 0.78 like the skirt, whose radii the next line repeats; the straps
            // would sink in or float if one changed alone.
            var way = OnCircle(i, count) * V(1, 0.78f, 0);
            var (top, end) = (way * ((look.IsWoman ? 0.195f : 0.225f) + 0.025f), way * ((look.IsWoman ? 0.195f : 0.225f) + 0.115f));
            Beam(top + V(0, 0, 0.02f), end - V(0, 0, 0.26f), 0.088f, 0.022f, Wear.Leather, way);
            Ball(end + way * 0.012f - V(0, 0, 0.235f), 0.017f, Wear.Gold, 8);
        }
    }

    /// <summary>It lies around the shoulders and falls down behind.</summary>
    private void Cloak()
    {
        var width = ShoulderWidth;
        Solid(p =>
        {
            var down = Clamp((0.56f - p.Z) / 1.2f);
            var across = p.X / width;
            // The cloth moves away from the back on its way down, bends forward at the sides and
            // gets deeper waves towards the bottom.
            var behind = 0.165f + 0.15f * down - 0.07f * across * across + 0.022f * down * Sin(p.X * 30 + 1);
            return Distance.Common(MathF.Abs(p.Y - behind) - 0.022f, MathF.Max(MathF.Abs(p.X) - width - 0.07f * down, MathF.Max(p.Z - 0.56f, -0.62f - p.Z)), 0.03f) * 0.8f;
        }, V(-0.48f, 0, -0.68f), V(0.48f, 0.42f, 0.62f), 0.016f * coarseness, Cloth);
        Solid(p =>
        {
            var edge = p.Y < 0 ? 0.475f + 0.20f * MathF.Abs(p.X) : 0.40f;
            var neck = 0.115f - V(p.X, p.Y - 0.02f, 0).Length();
            return Distance.Common(Trunk(p) - 0.040f, MathF.Max(edge - p.Z, neck), 0.03f);
        }, V(-0.5f, -0.3f, 0.36f), V(0.5f, 0.3f, 0.76f), 0.015f * coarseness, Cloth);
        var front = -0.3f;
        // Steps from the front towards the chest until 0.042 is left, just outside the collar's
        // 0.040, so that the clasp lies on the cloth.
        while (Trunk(V(-0.13f, front, 0.52f)) > 0.042f)
            front += 0.005f;
        Ball(V(-0.13f, front, 0.52f), V(0.042f, 0.024f, 0.042f), Wear.Gold, rows: 12);
    }
}
