/*
 * Builds the gear a hero can find, from wreaths and helms to boots and weapons, by adding simple
 * solids to the figure. Thing.Draw makes a fresh Thing, sets its Cloth, runs the builder that
 * ThingPictures picked, and hands the result to Portrait. The quality given to the constructor, 0
 * to 2, selects metals, woods, leathers and colours. Builders that shift, turn or scale their
 * parts hold the transform in a using variable, so it covers what is drawn up to the end of the
 * enclosing block. The static helpers give out the same materials without needing a Thing.
 */
namespace Velmora.Pictures;

/// <summary>What a hero wears or holds.</summary>
internal sealed partial class Thing
{
    /// <summary>
    /// Indexed by quality, like the tables below it, so each needs three entries in rising order.
    /// With fewer, nothing fails until an item of the missing quality is drawn.
    /// </summary>
    private static readonly Headgear[] WarHelms = [Headgear.Horned, Headgear.Banded, Headgear.HighCrest];
    private static readonly Shield[] Shields = [Shield.Wicker, Shield.Hexagon, Shield.Great];
    private static readonly Material[] Woods = [Wear.Wood, Wear.Rough("#5a3826"), Wear.Rough("#8a2f24", 0.4f)];
    private static readonly Material[] Leathers = [Wear.Leather, Wear.Rough("#4a3222", 0.3f), Wear.Rough("#8a2f24", 0.4f)];
    private static readonly string[] Coats = ["#8a5a34", "#4a3222", "#efe6d4"];
    private static readonly Material[] HornStuff = [Wear.Rough("#b08a5a"), Wear.White, Wear.Gold];
    private static readonly Material Ruby = Wear.Smooth("#b5302c", 0.9f);
    private static readonly Material Route = Wear.Smooth("#a83a2a");

    /// <summary>
    /// Works in the sheet's U and V: the river is a waving band 0.06 wide, the road a thinner one
    /// that the Part test breaks into dashes. The river is tested first, so it covers the road
    /// wherever both match.
    /// </summary>
    private static readonly Material Chart = new(static (Material m, ref Surface point) =>
    {
        var (x, y) = (point.U, point.V);
        var river = MathF.Abs(y - 0.2f - 0.08f * Sin(x * 5 + 2)) < 0.03f;
        var road = MathF.Abs(y - 0.45f - 0.14f * Sin(x * 7)) < 0.018f && Part(x * 9) < 0.6f;
        point.Color = river ? m.C : road ? Route.A : Mix(m.A, m.B, Clouds(x * 4, y * 4, 3, 3));
    }, "#efdcaa", "#d8bc80", "#6f9fae")
    {
        Relief = 0,
    };

    /// <summary>Rings are seen a little from above.</summary>
    private static readonly Matrix4x4 Tilt = Matrix4x4.CreateRotationX(0.55f);

    public void Wreath()
    {
        var leaf = quality == 0 ? Wear.Smooth("#6f8f3a") : quality == 1 ? Silver : Wear.Gold;
        using var _ = In(Tilt);
        for (var i = 0; i < 30; i++)
        {
            // A unit direction from the centre, used three times: scaled by 0.62 as the leaf's
            // foot, turned a quarter as its tangent, and as the direction the leaf faces.
            var way = OnCircle(i, 30, 1, 0.1f);
            var foot = way * 0.62f + V(0, 0, 0.45f);
            // Even leaves point up (0.9) and odd ones down (-0.5) along the ring. Normalizing
            // before the 0.30 keeps both kinds equally long.
            Beam(foot, foot + Vector3.Normalize(V(-way.Y, way.X, i % 2 == 0 ? 0.9f : -0.5f)) * 0.30f, 0.13f, 0.05f, leaf, way);
        }
    }

    public void Hood() => OnStand(Headgear.Hood);

    public void Circlet()
    {
        using var _ = In(Tilt);
        // The profile ends on the point it started from, which makes a closed band with an open
        // middle instead of a cap.
        Turned(0, 0, [(0.60f, 0.36f), (0.63f, 0.42f), (0.63f, 0.54f), (0.60f, 0.60f), (0.57f, 0.54f), (0.57f, 0.42f), (0.60f, 0.36f)], Metal, 32);
        for (var i = 0; i < 5; i++)
        {
            // Subtracting 2 centres the five points on -Y, the front: i = 2 gives step 0, and the
            // others lie one or two fourteenths of a circle to either side. That middle point is
            // also the tall one.
            var way = OnCircle(i - 2, 14, 0.62f, -MathF.PI / 2);
            Ball(way + V(0, 0, i == 2 ? 0.70f : 0.62f), V(0.07f, 0.07f, i == 2 ? 0.17f : 0.11f), Metal);
            Ball(way * 1.05f + V(0, 0, 0.49f), 0.055f, Ruby);
        }
    }

    public void WarHelm() => OnStand(WarHelms[quality]);

    /// <summary>A felt hat with a broad brim and a feather.</summary>
    public void RoadHat()
    {
        Turned(0, 0, [(0.80f, 0.22f), (0.78f, 0.26f), (0.44f, 0.30f), (0.40f, 0.62f), (0.26f, 0.74f), (0.001f, 0.76f)], Cloth, 24);
        Turned(0, 0, [(0.45f, 0.32f), (0.44f, 0.42f)], Wear.DarkLeather, 24);
        // The radius swells and shrinks along the feather: about 0.021 at t = 0, the full 0.085 a
        // little before the middle, and 0.005 at the tip. Starting at 0.08 instead of 0 keeps the
        // quill from vanishing where it meets the hat.
        Tube([V(0.36f, -0.22f, 0.36f), V(0.58f, -0.22f, 0.70f), V(0.52f, -0.14f, 1.10f)], static t => 0.085f * Sin(MathF.PI * (0.08f + 0.9f * t)), quality == 0 ? Wear.White : Metal, 14, 8, 0.3f);
    }

    /// <summary>What this soldier fights with: riders' blades are slender.</summary>
    public void WeaponOf(Soldier soldier)
    {
        var weapon = soldier.Weapon;
        // Replaces the cloth that Draw chose by quality. It has to come before the next statement,
        // which copies Cloth into Band.
        Cloth = Wear.Smooth(soldier.TribeColour);
        (Blades, Shafts, Band, Breadth) = (Metal, ShaftOf(quality), Cloth, soldier.IsRiding ? 0.8f : 1.25f);
        // Long weapons are thin, and get a little more flesh.
        var thickness = weapon is Weapon.Bow or Weapon.CurvedSword or Weapon.Club ? 1.25f
            : weapon is Weapon.Spear or Weapon.Pike or Weapon.Lance or Weapon.Javelin or Weapon.Staff ? 2.2f : 1.7f;
        // Matrices apply from left to right, so the weapon is thickened across while still upright
        // and only then leaned by 0.72 radians, about 41 degrees. Swapping the two would stretch
        // the leaning weapon sideways and skew it.
        using var _ = In(Matrix4x4.CreateScale(thickness, thickness, 1) * Matrix4x4.CreateRotationY(0.72f));
        Carry(weapon);
    }

    public void ShieldOf() => Large(Shields[quality]);

    public void Coat(Armour armour)
    {
        using var _ = At(0, 0, 0.34f, 0, 1.45f);
        Body(armour);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Ball(V(side * 0.36f, 0, 0.50f), V(0.15f, 0.14f, 0.13f), armour == Armour.Scales ? Wear.Leather : MaterialOf(armour), rows: 12);
    }

    /// <summary>
    /// Quality must be 0, 1 or 2; anything else throws from the array.
    /// </summary>
    internal static Material MetalOf(int quality) => Metals[quality];

    internal static Material ShaftOf(int quality) => Woods[quality];

    /// <summary>What a hero's armour is made of, on him as well as in his bag; null for what he never wears.</summary>
    internal static Material? ArmourOf(Armour armour, int quality) => armour switch
    {
        Armour.Leather => Leathers[quality],
        Armour.Scales => Forged(Wear.Scales, quality),
        Armour.Bands => Forged(Wear.Bands, quality),
        Armour.Muscle => Metals[quality],
        _ => null,
    };

    /// <summary>The same pattern in another metal.</summary>
    internal static Material Forged(Material pattern, int quality) => pattern with { A = Metals[quality].A, B = Metals[quality].A * 0.4f };

    /// <summary>
    /// Armour that ArmourOf answers with null falls back to the figure's own material, so a new
    /// kind of armour still draws before it gets a case there.
    /// </summary>
    protected override Material MaterialOf(Armour armour) => ArmourOf(armour, quality) ?? base.MaterialOf(armour);

    public void Pouch()
    {
        Ball(V(0, 0, 0.40f), V(0.40f, 0.30f, 0.38f), Wear.Leather, 0.05f, 1.5f, 16);
        Turned(0, 0, [(0.18f, 0.70f), (0.13f, 0.78f), (0.22f, 0.94f)], Wear.Leather);
        Turned(0, 0, [(0.15f, 0.75f), (0.15f, 0.81f)], Wear.Gold);
        Ball(V(0, -0.30f, 0.42f), V(0.12f, 0.05f, 0.12f), Metal, rows: 10);
    }

    public void Pennant()
    {
        const int folds = 7;
        Pennon();
        // Gives a point on the upper (side 1) or lower (side -1) edge. The half height shrinks
        // from 0.27 at the pole to 0 at i = 7, so the last quad closes to a point. The cast
        // matters: whole-number division would give 0 for each i below 7 and leave the cloth
        // square until its last fold.
        Vector3 On(int i, int side) => V(0.92f * i / folds - 0.25f, -0.05f * Sin(i), 1.06f + side * 0.27f * (1 - i / (float)folds));
        for (var i = 0; i < folds; i++)
            Quad(On(i, -1), On(i + 1, -1), On(i + 1, 1), On(i, 1), Cloth, 3);
    }

    public void Standard()
    {
        Pennon();
        Beam(V(-0.34f, -0.02f, 1.22f), V(0.52f, -0.02f, 1.22f), 0.05f, 0.05f, Wear.Wood);
        Quad(V(-0.20f, -0.05f, 0.46f), V(0.46f, -0.05f, 0.46f), V(0.46f, -0.05f, 1.2f), V(-0.20f, -0.05f, 1.2f), Cloth, 3);
        // The emblem and the bar below lie at -0.07 and -0.06, just in front of the cloth at
        // -0.05; at the same depth they would be partly buried in it.
        Ball(V(0.13f, -0.07f, 0.84f), V(0.16f, 0.03f, 0.16f), Wear.Gold, rows: 12);
        Beam(V(-0.20f, -0.06f, 0.50f), V(0.46f, -0.06f, 0.50f), 0.05f, 0.03f, Wear.Gold);
    }

    public void Map()
    {
        const int folds = 10;
        // Adjoining strips ask for the same i and so share an edge without gaps. The last argument
        // of the Quad below grows by 0.124 per strip, exactly a strip's width, so the river and
        // road run on across the folds.
        Vector3 On(int i, float y, float z) => V(1.24f * i / folds - 0.62f, 0.07f * Sin(i * 1.2f) + y, z);
        for (var i = 0; i < folds; i++)
            Quad(On(i, -0.1f, 0.18f), On(i + 1, -0.1f, 0.18f), On(i + 1, 0, 1.08f), On(i, 0, 1.08f), Chart, 3, 1.24f * i / folds);
        Tube([V(-0.66f, -0.1f, 0.14f), V(0.66f, -0.1f, 0.14f)], static _ => 0.055f, Wear.Wood, 4);
        Tube([V(-0.66f, 0, 1.12f), V(0.66f, 0, 1.12f)], static _ => 0.055f, Metal, 4);
    }

    /// <summary>A horse's head in its harness; without one it is the horse itself.</summary>
    public void Horse(bool isBridle)
    {
        using var _ = At(0, 0.05f, 0.92f, -40, 1.05f);
        // A bridle shows its quality in the metal on an unchanging coat. The horse shows it in the
        // coat, and only the best one gets red harness.
        HorseHead(Coats[isBridle ? 0 : quality], isBridle ? Metal : quality == 2 ? Ruby : Wear.DarkLeather);
    }

    public void Horn()
    {
        Tube([V(-0.55f, 0, 0.95f), V(-0.35f, 0, 0.50f), V(0.10f, 0, 0.32f), V(0.55f, 0, 0.62f)], static t => 0.06f + 0.17f * t, HornStuff[quality], 24, 14);
        // A dark ball of radius 0.20 inside the mouth, where the tube has widened to 0.23, makes
        // the horn look hollow.
        Ball(V(0.56f, 0, 0.63f), 0.20f, BlackGlaze, 12);
        Tube([V(-0.45f, 0, 0.75f), V(-0.1f, 0.05f, 0.05f), V(0.38f, 0, 0.48f)], static _ => 0.022f, Wear.Leather, 14, 6);
    }

    public void Boots()
    {
        var leather = quality == 1 ? Wear.Rough("#8a5a30", 0.2f) : Wear.Leather;
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
        {
            using var _ = At(side * 0.24f, side * 0.14f, 0.06f, -50);
            Turned(0, 0, [(0.19f, 0.10f), (0.20f, 0.40f), (0.24f, 0.86f), (0.23f, 0.9f)], leather, 16);
            Ball(V(0, -0.16f, 0.10f), V(0.17f, 0.36f, 0.13f), leather, rows: 13);
            Turned(0, 0, [(0.25f, 0.84f), (0.27f, 0.92f), (0.22f, 0.94f)], quality == 2 ? Wear.Gold : Wear.DarkLeather, 16);
            Box(-0.17f, -0.48f, -0.06f, 0.17f, 0.17f, 0.02f, Wear.DarkLeather);
            // Plain boots get no metal rings. The rings below follow the widening shaft and stand
            // about 0.02 to 0.03 off it; a change to the shaft's profile needs the same change
            // there.
            if (quality == 0)
                continue;
            foreach (var z in (ReadOnlySpan<float>)[0.35f, 0.58f])
                Turned(0, 0, [(0.215f + 0.03f * z, z), (0.22f + 0.03f * z, z + 0.06f)], Metal, 14);
        }
    }

    public void Spurs()
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            using var _ = At(side * 0.26f, side * 0.1f, 0.45f, side * 8);
            // Nine points 22.5 degrees apart make a half circle hanging down. Its lowest point, z
            // = -0.28, is where the shank below begins, and the star then sits at the shank's end.
            Tube([.. Enumerable.Range(0, 9).Select(static i => V(0.22f * Cos(i * MathF.PI / 8), 0, -0.28f * Sin(i * MathF.PI / 8)))], static _ => 0.05f, Metal, 18);
            Beam(V(0, 0, -0.28f), V(0, -0.05f, -0.46f), 0.06f, 0.06f, Metal);
            for (var i = 0; i < 8; i++)
                Beam(V(0, -0.06f, -0.5f), V(0.14f * Cos(i * MathF.Tau / 8), -0.06f, 0.14f * Sin(i * MathF.Tau / 8) - 0.5f), 0.035f, 0.03f, Wear.Gold, -Vector3.UnitY);
        }
    }

    /// <summary>Soles with straps, and wings on the best.</summary>
    public void Sandals()
    {
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
        {
            using var _ = At(side * 0.26f, side * 0.14f, 0, -40);
            Ball(V(0, -0.08f, 0.06f), V(0.19f, 0.46f, 0.06f), Wear.DarkLeather, rows: 12);
            foreach (var y in (ReadOnlySpan<float>)[-0.34f, -0.16f, 0.04f])
                Tube([V(-0.18f, y, 0.06f), V(-0.10f, y, 0.24f), V(0.10f, y, 0.24f), V(0.18f, y, 0.06f)], static _ => 0.035f, quality == 0 ? Wear.Leather : Metal, 12, 7);
            Turned(0, 0.22f, [(0.17f, 0.06f), (0.18f, 0.36f)], Wear.Leather, 14);
            Turned(0, 0.22f, [(0.19f, 0.32f), (0.19f, 0.40f)], Metal, 14);
            if (quality < 2)
                continue;
            // Each feather starts 0.05 higher than the last and reaches further out and up, from
            // 0.30 and 0.46 to 0.42 and 0.70. Multiplying by side mirrors the wing, so both point
            // away from the wearer.
            for (var i = 0; i < 3; i++)
                Beam(V(side * 0.18f, 0.22f, 0.26f + 0.05f * i), V(side * (0.30f + 0.06f * i), 0.40f, 0.46f + 0.12f * i), 0.13f, 0.03f, Wear.White, V(side, 0, 0));
        }
    }

    /// <summary>
    /// Shrinks headgear to half size and lifts it, with no head drawn beneath; Villager, by
    /// contrast, draws a Head before it calls Wears.
    /// </summary>
    private void OnStand(Headgear headgear)
    {
        using var _ = At(0, 0, 0.62f, 0, 0.50f);
        Wears(headgear, isWorn: false);
    }

    /// <summary>
    /// The pole shared by Pennant and Standard. It stands at x = -0.28, so cloth has to start near
    /// there to look fastened.
    /// </summary>
    private void Pennon()
    {
        Pole(V(-0.28f, 0, 0), V(-0.28f, 0, 1.38f), 0.035f, 0.035f, Wear.Wood, 8);
        Ball(V(-0.28f, 0, 1.44f), V(0.07f, 0.07f, 0.09f), Metal, rows: 9);
    }
}
