/*
 * Builds the goods and values, such as wood, coins and the hourglass, that Thing.Find looks up by
 * name. Each private method is the Build entry of a name in All and adds its solids to a fresh
 * Thing, so none depends on another having run. Most shapes are profiles of radius and height
 * turned around the upright axis, joined by balls, tubes and beams placed by hand to touch or
 * overlap. Ear and Coin are the repeated pieces, called by Sheaf and Coins. The materials are
 * shared by all Things and, in the case of BlackGlaze, by the horn too.
 */
namespace Velmora.Pictures;

internal sealed partial class Thing
{
    private static readonly Material PaleRings = new(Plain.Rings, "#eac48c", "#c8935a") { Relief = 0 };
    private static readonly Material BrickRed = new(Plain.Paint, "#c9683c") { Size = 0.4f, Relief = 0.6f };
    private static readonly Material BrickMark = new(Plain.Paint, "#a8502c");
    private static readonly Material RawIron = new(Plain.Paint, "#7f8b98") { Size = 0.5f, Relief = 0.1f, Gloss = 0.95f };
    private static readonly Material Straw = new(Plain.Paint, "#c9962e");
    private static readonly Material Grain = new(Plain.Paint, "#e9b53e") { Relief = 0, Gloss = 0.1f };
    private static readonly Material RedBand = Wear.Rough("#b8302c");
    private static readonly Material Crumb = new(Plain.Paint, "#f6dfae") { Relief = 0.2f };
    private static readonly Material Glass = Wear.Smooth("#bfe0e6", 0.9f);
    private static readonly Material Sand = Wear.Smooth("#e8bf62");
    private static readonly Material BlackGlaze = Wear.Smooth("#2a1c1a", 0.5f);

    /// <summary>
    /// The same noise sets colour and height, so light patches are also the raised ones. Adding
    /// part of the upward normal shifts the top of the loaf towards the second, lighter colour, as
    /// if browned from below.
    /// </summary>
    private static readonly Material Crust = new(static (Material m, ref Surface point) =>
    {
        var tone = Clouds(point.Place * 5);
        point.Color = Mix(m.A, m.B, Step(0.3f, 0.75f, tone + point.Normal.Z * 0.35f));
        point.Height = tone * 0.03f;
    }, "#a8642a", "#e0a457")
    {
        Grain = 0.02f,
    };

    /// <summary>Black figures on red clay, with a meander around the belly.</summary>
    private static readonly Material PaintedClay = new(static (Material m, ref Surface point) =>
    {
        // The meander lies between these heights, across the belly of the profile in PaintedJar,
        // which is widest from 0.55 to 0.78. Change the one together with the other.
        const float low = 0.56f;
        const float high = 0.90f;
        // Measured from -Y, the front, so the jump from pi to -pi falls at the back of the jar.
        var (z, angle) = (point.Place.Z, MathF.Atan2(point.Place.X, -point.Place.Y));
        // Solid black foot and neck, and a thin line below and above the meander.
        var isBlack = z is < 0.18f or > 1.08f or (> 0.50f and < low) or (> high and < 0.95f);
        if (z is > low and < high)
        {
            var (across, up) = (Part(angle * 2.2f), (z - low) / (high - low));
            // Each cell joins an upright, a top bar, a bottom bar that stops short, and an inner
            // hook. At z = 0.764, up is 0.6, and only the upright (across below 0.16) and the
            // hook's stem (0.36 to 0.5) are black.
            isBlack = across < 0.16f || up > 0.84f || (up < 0.16f && across < 0.84f) || (across is > 0.36f and < 0.5f && up > 0.35f) || (across is > 0.36f and < 0.78f && up is > 0.36f and < 0.5f);
        }
        point.Color = isBlack ? m.B : m.A;
        point.Gloss = 0.5f;
    }, "#d4703a", "#2a1c1a")
    {
        Relief = 0,
    };

    private void Wood()
    {
        // Two logs lie side by side with 0.02 between them. The third is 0.583 from each of their
        // centres, just over two radii of 0.29, so it rests in the hollow.
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-0.30f, 0.24f), (0.30f, 0.24f), (0, 0.74f)])
            Pole(V(x, 0.75f, z), V(x, -0.62f, z), 0.29f, 0.28f, Stock.Log, 16, PaleRings);
    }

    private void Bricks()
    {
        // The third brick starts at 0.275, the top of the raised marks on the two beneath it; the
        // fourth lies on the ground in front.
        foreach (var (x, y, z, turn) in (ReadOnlySpan<(float, float, float, float)>)[(-0.42f, 0.1f, 0, 8), (0.45f, 0.05f, 0, -6), (0, 0, 0.275f, 14), (0.02f, -0.52f, 0, 3)])
        {
            using var _ = At(x, y, z, turn);
            Layer(0.84f, 0.48f, 0, 0.27f, BrickRed, 0.03f);
            // Begins inside the brick and ends 0.005 above its top at 0.27, so the mark shows
            // instead of sharing a surface with it.
            Layer(0.60f, 0.26f, 0.262f, 0.275f, BrickMark);
        }
    }

    private void Ingots()
    {
        foreach (var (x, y, z, turn) in (ReadOnlySpan<(float, float, float, float)>)[(-0.38f, 0.18f, 0, 20), (0.42f, 0.12f, 0, 20), (0.02f, -0.38f, 0, 20), (0.02f, 0.04f, 0.275f, -24)])
        {
            using var _ = At(x, y, z, turn);
            Layer(0.92f, 0.44f, 0, 0.27f, RawIron, 0.45f);
        }
    }

    private void Sheaf()
    {
        for (var i = 0; i < 15; i++)
        {
            // Runs from -0.665 to 0.665 over the fifteen straws. Tops spread almost twice as far
            // as feet, which makes the fan, and the square of lean lowers the outer ears by up to
            // 0.115. The sines stand in for chance, so the sheaf comes out the same each time.
            var lean = (i - 7) * 0.095f;
            var y = 0.10f * Sin(i * 2.3f);
            Ear(V(lean * 0.50f, y, 0.05f), V(lean * 0.95f + 0.03f * Sin(i * 3), y * 1.3f, 0.80f - 0.26f * lean * lean + 0.05f * Sin(i * 5)), 1.3f);
        }
        Turned(0, 0, [(0.33f, 0.34f), (0.36f, 0.42f), (0.33f, 0.50f)], RedBand, 14);
    }

    /// <summary>A straw with seven rows of three grains and four hairs.</summary>
    private void Ear(Vector3 foot, Vector3 top, float size)
    {
        // Foot and top must differ, or there is no direction to normalize. Along, side and back
        // are at right angles, so the grains circle the straw however it leans.
        var along = Vector3.Normalize(top - foot);
        var side = Vector3.Normalize(Vector3.Cross(along, V(0.2f, 1, 0.1f)));
        var back = Vector3.Cross(along, side);
        Tube([foot, (foot + top) / 2 + V(0.02f, 0, 0), top], _ => 0.018f * size, Straw, 8, 6);
        for (var row = 0; row < 7; row++)
        {
            for (var i = 0; i < 3; i++)
            {
                // Three grains about 120 degrees apart, each row turned 0.6 radians past the one
                // below, so they wind upwards instead of standing in columns. The seventh row sits
                // 0.30 along, where the hairs begin.
                var angle = i * 2.09f + row * 0.6f;
                Ball(top + (along * (0.05f * row) + (side * Cos(angle) + back * Sin(angle)) * 0.036f) * size, V(0.035f, 0.035f, 0.055f) * size, Grain, rows: 6);
            }
        }
        for (var i = 0; i < 4; i++)
            Beam(top + along * 0.30f * size, top + (along * 0.52f + V(0.05f * (i - 1.5f), 0, 0)) * size, 0.010f * size, 0.010f * size, Grain);
    }

    private void Bread()
    {
        Ball(V(0, 0, 0.42f), V(0.72f, 0.44f, 0.36f), Crust, 0.05f, 1.2f, 18);
        // Three slashes across the crust; the outer two sit 0.07 lower, following the loaf's
        // curve. Their radius goes from about 0.017 at the ends to 0.08 in the middle.
        for (var i = -1; i <= 1; i++)
            Tube([V(i * 0.36f - 0.13f, -0.34f, 0.58f - 0.07f * i * i), V(i * 0.36f, -0.14f, 0.765f - 0.07f * i * i), V(i * 0.36f + 0.13f, 0.16f, 0.755f - 0.07f * i * i)], static t => 0.075f * Sin(MathF.PI * (0.05f + 0.9f * t)) + 0.005f, Crumb, 12, 8);
    }

    private void Coins(Material metal)
    {
        // A coin of radius 0.42 is 0.134 thick, so steps of 0.14 stack them almost touching. The
        // small sideways shift and the turn by i keep the stack from looking like one cylinder.
        for (var i = 0; i < 4; i++)
            Coin(V(0.02f * (i & 1) - 0.30f, 0.05f, 0.07f + 0.14f * i), 0.42f, 0, metal, i);
        for (var i = 0; i < 2; i++)
            Coin(V(0.42f, 0.03f * i - 0.05f, 0.07f + 0.14f * i), 0.42f, 0, metal, i * 2);
        // Leaning by 1.05 radians, about 60 degrees, its lowest edge comes to z = 0.004, just on
        // the ground. A new radius or tilt needs a new height.
        Coin(V(0.14f, -0.42f, 0.44f), 0.46f, 1.05f, metal, 0.25f);
    }

    private void Coin(Vector3 place, float radius, float tilt, Material metal, float turn)
    {
        // Tilt, then turn, then move: the coin leans about its own centre, and the turn decides
        // which way it leans. Moving first would swing it around the origin.
        using var _ = In(Matrix4x4.CreateRotationX(tilt) * Matrix4x4.CreateRotationZ(turn) * Matrix4x4.CreateTranslation(place));
        var half = radius * 0.16f;
        // The profile starts at the sunken face, climbs the rim and closes the underside. The disc
        // below fills the face, with the same radius and height as the first point.
        Turned(0, 0, [(radius * 0.80f, half * 0.62f), (radius * 0.84f, half), (radius, half), (radius, -half), (0.001f, -half)], metal, 26);
        Disc(0, 0, half * 0.62f, radius * 0.80f, metal, 26);
        for (var i = 0; i < 5; i++)
            Beam(V(0, 0, half * 0.7f), OnCircle(i, 5, radius * 0.38f, 0.3f) + V(0, 0, half * 0.7f), radius * 0.16f, radius * 0.10f, metal);
        Ball(V(0, 0, half * 0.7f), V(0.22f, 0.22f, 0.10f) * radius, metal, rows: 9);
    }

    private void PaintedJar()
    {
        Turned(0, 0, [(0.16f, 0), (0.22f, 0.05f), (0.12f, 0.12f), (0.42f, 0.55f), (0.44f, 0.78f), (0.26f, 1.02f), (0.15f, 1.12f), (0.16f, 1.24f), (0.26f, 1.32f), (0.22f, 1.34f)], PaintedClay, 26);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Tube([V(side * 0.15f, 0, 1.16f), V(side * 0.44f, 0, 1.22f), V(side * 0.50f, 0, 1), V(side * 0.40f, 0, 0.84f)], static _ => 0.042f, BlackGlaze, 14, 8);
    }

    private void Villager()
    {
        Turned(0, 0, [(0.56f, 0), (0.55f, 0.22f), (0.42f, 0.42f), (0.20f, 0.52f)], Wear.Smooth("#4f7f3a"), 22, depth: 0.72f);
        Turned(0, 0, [(0.22f, 0.50f), (0.25f, 0.56f), (0.2f, 0.58f)], Wear.Gold, 16);
        // Scales the head alone: the transform lasts to the end of the method, so the shoulders
        // have to be drawn before it.
        using var _ = At(0, -0.02f, 0.98f, 0, 0.42f);
        Head(Beard.None);
        Wears(Headgear.Hair);
    }

    private void Hourglass()
    {
        foreach (var z in (ReadOnlySpan<float>)[0.04f, 1.32f])
            Turned(0, 0, [(0.001f, z - 0.06f), (0.46f, z - 0.06f), (0.48f, z), (0.46f, z + 0.07f), (0.001f, z + 0.07f)], Wear.Gold, 20);
        for (var i = 0; i < 3; i++)
        {
            var foot = OnCircle(i, 3, 0.40f, 0.5f);
            Pole(foot + V(0, 0, 0.05f), foot + V(0, 0, 1.3f), 0.045f, 0.045f, Wear.Wood, 8);
        }
        Turned(0, 0, [(0.32f, 0.12f), (0.34f, 0.30f), (0.05f, 0.68f), (0.34f, 1.06f), (0.32f, 1.26f)], Glass, 22);
        // At 0.30 high the sand is 0.35 wide and the glass 0.34, so the sand covers the lower
        // bulb. From about 0.33 up it narrows faster than the glass and slips inside.
        Turned(0, 0, [(0.34f, 0.10f), (0.35f, 0.30f), (0.12f, 0.50f)], Sand, 20);
    }

    private void Swords()
    {
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
        {
            // The swords stand on opposite sides and lean towards each other, one of them 0.1
            // nearer the front, so the blades cross without running through each other.
            using var _ = In(Matrix4x4.CreateScale(1.9f, 1.4f, 1) * Matrix4x4.CreateRotationY(side * 0.72f) * Matrix4x4.CreateTranslation(-side * 0.34f, side > 0 ? 0 : -0.1f, 0));
            Carry(Weapon.Sword);
        }
    }

    private void Sack()
    {
        Ball(V(0, 0, 0.42f), V(0.50f, 0.42f, 0.46f), Stock.Sack, 0.08f, 1.5f, 16, -0.85f);
        Turned(0, 0, [(0.20f, 0.82f), (0.14f, 0.90f), (0.26f, 1.12f)], Stock.Sack);
        Turned(0, 0, [(0.165f, 0.86f), (0.165f, 0.93f)], Stock.Rope);
    }
}
