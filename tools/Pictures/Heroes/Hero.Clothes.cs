/*
 * Dresses the hero from the numbers of his things: Clothes covers the shoulders of the portrait,
 * Hat, Hood, Helmet and HeadBand the head, and Shoes the feet of the standing body. A number
 * chooses the form by its range and mostly the metal or cloth by its place in a group of three.
 * Helmet adds horns, a ridge or a Plume, and Shoes first lets Legs draw the feet. The front is
 * towards negative Y.
 */
namespace Velmora.Pictures;

internal sealed partial class Hero
{
    private static readonly Material LeatherHem = Wear.Rough("#6b4024");
    private static readonly Material Horn = Wear.Smooth("#efe3c8", 0.5f);
    private static readonly Material Ruby = Wear.Smooth("#b52a2a", 0.9f);

    /// <summary>Shoulders that are a little thicker, with an opening for the neck.</summary>
    private void Clothes()
    {
        var isCloth = look.Armour == 0;
        var thickness = isCloth ? 0.055f : 0.09f;
        // 0 is cloth, below 85 leather, 85 to 87 scales, 88 to 90 the muscle plate and from 91 on
        // bands. The order of the cases matters, as each range begins where the one before it
        // ends.
        var material = look.Armour switch { 0 => Woven(), < 85 => MaterialOf(Armour.Leather), < 88 => Thing.Forged(ScaleCoat, ArmourQuality), < 91 => MaterialOf(Armour.Muscle), _ => Thing.Forged(BandCoat, ArmourQuality) };
        Solid(p =>
        {
            // The neckline lies at -1.40 and dips in front to a point: in the middle it is 0.55 *
            // 0.42 = 0.23 lower, from 0.42 outwards level.
            var opening = p.Z + 1.40f + 0.55f * MathF.Max(0, 0.42f - MathF.Abs(p.X)) * (p.Y < 0.1f ? 1 : 0);
            return MathF.Max(shape.Shoulders(p) - thickness, opening * 0.8f);
        }, V(-1.9f, -0.8f, -3), V(1.9f, 1.2f, -1.1f), 0.045f * coarseness, material);

        // 40 steps go once around, and the last point repeats the first to close the ring.
        var hem = new Vector3[41];
        for (var i = 0; i < hem.Length; i++)
        {
            var angle = i * MathF.Tau / (hem.Length - 1);
            var p = V(Sin(angle) * 0.6f, 0.20f - Cos(angle) * 0.52f, 0);
            // A few steps towards the skin of the shoulders are enough.
            for (var step = 0; step < 12; step++)
            {
                // The same neckline as in the solid above; both must change together or the hem
                // leaves the edge. It depends on X, so it is found anew after each step.
                p.Z = -1.40f - 0.55f * MathF.Max(0, 0.42f - MathF.Abs(p.X)) * (p.Y < 0.1f ? 1 : 0);
                // Goes almost level towards the surface or back out of it, by 0.9 of the distance,
                // and settles 0.01 outside. The small Z keeps the vector from being zero.
                p -= Vector3.Normalize(V(p.X, p.Y - 0.2f, 0.0001f)) * ((shape.Shoulders(p) - thickness - 0.01f) * 0.9f);
            }
            hem[i] = p;
        }
        Tube(hem, static _ => 0.052f, isCloth ? Wear.Gold : LeatherHem, 120);
        // Cloth and leather get a brooch; heavier armour goes on to three plates on each shoulder.
        if (look.Armour < 85)
        {
            Ball(V(-0.62f, -0.26f, -1.60f), V(0.13f, 0.08f, 0.13f), Wear.Gold, rows: 14);
            Ball(V(-0.62f, -0.33f, -1.60f), V(0.06f, 0.06f, 0.06f), Ruby, rows: 10);
            return;
        }
        Pair(side =>
        {
            for (var i = 0; i < 3; i++)
                Ball(V(side * (1.18f + 0.10f * i), 0.26f, -1.66f - 0.22f * i), V(0.42f, 0.46f, 0.26f), material, rows: 14);
        });
    }

    private Material Woven()
    {
        var color = Light(look.ClothColor);
        return new((Material _, ref Surface point) =>
        {
            var folds = Clouds(point.Place * 6);
            point.Color = color * (0.78f + 0.3f * folds + 0.14f * Spots(point.Place.X * 60, point.Place.Z * 60, 3));
            point.Height = folds * 0.04f;
        });
    }

    /// <summary>
    /// GearOf chooses by number: 0 is none, 1 to 3 and 7 to 9 a band, 4 to 6 a hood, 10 to 12 a
    /// helmet, and higher ones a hat.
    /// </summary>
    private enum Gear
    {
        None,
        Band,
        Hood,
        Helmet,
        Hat,
    }

    /// <summary>In threes, as he finds them: wreaths, hoods, circlets, helmets and hats.</summary>
    private static Gear GearOf(int item) => item switch { 0 => Gear.None, <= 3 => Gear.Band, <= 6 => Gear.Hood, <= 9 => Gear.Band, <= 12 => Gear.Helmet, _ => Gear.Hat };

    /// <summary>A felt hat with a broad brim and a feather, as it lies in his bag.</summary>
    private void Hat()
    {
        var quality = (look.Helmet - 1) % 3;
        Turned(0, 0.12f, [(1.58f, 0.40f), (1.55f, 0.47f), (1.04f, 0.56f), (0.96f, 1.16f), (0.66f, 1.42f), (0.001f, 1.47f)], Thing.ClothOf(quality), 48, depth: 1.06f);
        Turned(0, 0.12f, [(1.07f, 0.58f), (1.05f, 0.80f)], Wear.DarkLeather, 48, depth: 1.06f);
        // The feather is thin at both ends and widest near the middle, because the sine runs from
        // 0.08 to 0.98 of a half turn and so stays above 0.
        Tube([V(0.84f, -0.50f, 0.66f), V(1.30f, -0.50f, 1.20f), V(1.16f, -0.34f, 1.86f)], static t => 0.16f * Sin(MathF.PI * (0.08f + 0.9f * t)), quality == 0 ? Wear.White : Thing.MetalOf(quality), 20, 10, 0.3f);
    }

    /// <summary>A hood that leaves the face free.</summary>
    private void Hood()
    {
        var cloth = Thing.ClothOf((look.Helmet - 1) % 3);
        Solid(p =>
        {
            var head = Distance.Join(Distance.Ellipsoid(p, V(0, 0.20f, 0.20f), V(1.06f, 1.16f, 1.16f)), Distance.Ellipsoid(p, V(0, 0.22f, -1.05f), V(0.98f, 0.86f, 0.52f)), 0.3f);
            // Takes the space before the face out of the hood; the factor keeps the stretched
            // shapes from changing faster than a true distance.
            return MathF.Max(head, -Distance.Ellipsoid(p, V(0, -1.10f, -0.16f), V(0.78f, 1.16f, 0.94f))) * 0.9f;
        }, V(-1.3f, -1.2f, -1.7f), V(1.3f, 1.5f, 1.5f), 0.032f * coarseness, cloth);
    }

    /// <summary>A helmet with cheek guards, and horns, a ridge or a plume by its quality; only the war helmets hide the hair.</summary>
    private void Helmet()
    {
        const float thickness = 0.115f;
        // Helmet 10 gives a remainder of 1, 11 gives 2 and 12 gives 0, so the best comes last. The
        // switch on the form below uses the same order.
        var metal = (look.Helmet % 3) switch { 1 => Wear.DarkSteel, 2 => Wear.Steel, _ => Wear.Gold };
        Solid(p =>
        {
            var distance = HeroShape.SkullDistance(p);
            // Positive where metal stays. In front the edge is at the brow, about 0.40; behind it
            // starts at -0.30 and sinks towards the neck, to -0.70 where Y is 0.9.
            var rim = p.Y > -0.25f ? p.Z + 0.30f + 0.5f * MathF.Max(0, p.Y - 0.1f) : p.Z - 0.40f + (p.Y + 0.6f) * 0.18f;
            // It reaches into the skull: a thin sheet would get holes in small pictures.
            return MathF.Max(MathF.Max(distance - thickness, -0.06f - distance), rim * -0.8f);
        }, V(-1.1f, -1.2f, -0.9f), V(1.1f, 1.3f, 1.4f), 0.032f * coarseness, metal);
        // Points 0 to 28 along the brow, 1.1 radians to either side of the front; the 28 poles
        // need one point more than their number.
        Vector3 OnRim(int i)
        {
            var angle = (i / 28f - 0.5f) * 2.2f;
            return V(Sin(angle) * 0.93f, 0.12f - Cos(angle) * 1.06f, 0.44f);
        }
        for (var i = 0; i < 28; i++)
            Pole(OnRim(i), OnRim(i + 1), 0.06f, 0.06f, Wear.Gold, 8);
        Pair(side => Ball(V(side * 0.70f, -0.34f, -0.26f), V(0.13f, 0.27f, 0.42f), metal, rows: 14));
        switch (look.Helmet % 3)
        {
            case 1:
                Pair(side => Tube([V(side * 0.84f, 0.06f, 0.46f), V(side * 1.26f, 0.02f, 0.62f), V(side * 1.40f, -0.06f, 1.16f)], static t => Mix(0.17f, 0.03f, t), Horn, 20, 14));
                break;
            case 2:
                // The ridge runs over the middle of the head from -1.3 radians in front to 1.8
                // behind, so it reaches farther down at the back.
                Tube([.. Enumerable.Range(0, 15).Select(static i => (i / 14f - 0.42f) * 3.1f).Select(static angle => V(0, 0.12f + Sin(angle) * 1.05f, 0.30f + Cos(angle) * 0.96f))], static _ => 0.085f, Wear.Gold, 40);
                break;
            default:
                Plume();
                break;
        }
    }

    private void Plume()
    {
        var plume = Wear.Rough(look.ClothColor);
        for (var i = 0; i < 30; i++)
        {
            var angle = (i / 29f - 0.42f) * 3.1f;
            var way = V(0, Sin(angle), Cos(angle));
            // The tufts stand on the same arc as the ridge, slightly lower, so that their roots
            // are hidden in the metal.
            var root = V(0, 0.12f, 0.30f) + way * V(0, 1.03f, 0.94f);
            for (var side = -1; side <= 1; side++)
                Tube([root + V(side * 0.05f, 0, 0), root + way * 0.25f + V(side * 0.07f, 0.02f, 0), root + way * 0.46f + V(side * 0.06f, 0.08f, 0)], static t => Mix(0.075f, 0.045f, t) * MathF.Sqrt(MathF.Max(0.0005f, Sin(MathF.PI * (0.025f + 0.975f * t)))), plume, 8, 7);
        }
    }

    /// <summary>Wreaths and circlets lie on the hair.</summary>
    private void HeadBand()
    {
        var metal = (look.Helmet % 3) switch { 1 => Wear.Bronze, 2 => Wear.Steel, _ => Wear.Gold };
        // Hair lifts the band off the skull; on a bald head it would float at that height.
        var above = Style == Bald ? 0.03f : 0.14f;
        Vector3 On(float i) => HeroShape.OnSkull(1.02f, i * MathF.Tau / 32, above);
        for (var i = 0; i < 32; i++)
        {
            // Leaves of a wreath: each reaches 1.3 steps on, so they overlap, and they point up
            // and down by turns. Circlets, from 7 on, are a plain ring.
            if (look.Helmet <= 3)
                Beam(On(i), On(i + 1.3f) + V(0, 0, i % 2 == 0 ? 0.16f : -0.10f), 0.15f, 0.05f, metal, On(i) - V(0, 0.12f, 0.3f));
            else
                Pole(On(i), On(i + 1), 0.055f, 0.055f, metal, 8);
        }
        if (look.Helmet > 3)
            Ball(On(0), 0.11f, Ruby, 12);
    }

    private static readonly Material ScaleCoat = new(static (Material m, ref Surface point) =>
    {
        var p = point.Place;
        var row = p.Z / 0.13f;
        // Odd rows are moved by half a scale. The test with & 1 also holds for negative rows: -3
        // gives 1.
        var across = MathF.Atan2(p.X, 0.3f - p.Y) / 0.13f + (Floor(row) & 1) * 0.5f;
        // 1 at the lower edge of a row and falling upwards, so the lower edge stands out and seems
        // to lie over the next row.
        var up = 1 - Part(row);
        // The last step draws a dark line between neighbours: full colour up to 0.42 from the
        // middle of a scale, none at 0.5.
        point.Color = Mix(m.B, m.A, Step(0, 0.5f, up) * (0.7f + 0.3f * Chance(Floor(across), Floor(row)))) * Step(0.5f, 0.42f, MathF.Abs(Part(across) - 0.5f));
        point.Height = up * 0.06f;
        point.Gloss = 0.7f;
    }, "#e0b65c", "#8a6a34");

    private static readonly Material BandCoat = new(static (Material m, ref Surface point) =>
    {
        var up = Part(point.Place.Z / 0.21f);
        point.Color = Mix(m.B, m.A, Step(0, 0.3f, up));
        // Half a sine wave makes each band bulge in its middle and meet the next one at height 0.
        point.Height = Sin(up * MathF.PI) * 0.07f;
        point.Gloss = 0.95f;
    }, "#c3cbd2", "#646d76");

    /// <summary>Boots with a cuff, spurs or sandals; the better they are, the nobler is their metal.</summary>
    private void Shoes()
    {
        var isSandal = look.Boots >= 103;
        // Sandals leave the foot bare, so the boot is drawn in skin and the straps are added
        // below.
        Legs(isSandal ? Skin : Wear.Leather);
        if (look.Boots == 0)
            return;
        var metal = (look.Boots % 3) switch { 1 => Wear.Bronze, 2 => Wear.Steel, _ => Wear.Gold };
        Pair(x =>
        {
            // The placement that Legs uses too, so that the metal turns and moves with the foot.
            using var leg = Leg(x);
            if (isSandal)
            {
                Ball(V(x * 0.15f, -0.07f, -0.98f), V(0.105f, 0.165f, 0.04f), Wear.DarkLeather, rows: 7);
                // Of the three straps the top one, at -0.66, is metal.
                foreach (var z in (ReadOnlySpan<float>)[-0.66f, -0.75f, -0.84f])
                    Pole(V(x * 0.142f, -0.01f, z), V(x * 0.143f, -0.01f, z - 0.025f), 0.102f, 0.1f, z > -0.7f ? metal : Wear.DarkLeather);
                return;
            }

            Pole(V(x * 0.13f, 0, BootTop + 0.02f), V(x * 0.132f, 0, BootTop - 0.05f), 0.106f, 0.102f, metal, 20);
            // Boots below 100 get a cap on the toes; 100 to 102 go on to a ring at the ankle and a
            // spur.
            if (look.Boots < 100)
            {
                Ball(V(x * 0.16f, -0.165f, -0.943f), V(0.070f, 0.078f, 0.053f), metal, rows: 12);
                return;
            }

            Pole(V(x * 0.146f, 0, -0.86f), V(x * 0.146f, 0, -0.90f), 0.1f, 0.1f, metal);
            Ball(V(x * 0.2f, 0.14f, -0.88f), V(0.05f, 0.06f, 0.06f), metal, rows: 7);
        });
    }
}
