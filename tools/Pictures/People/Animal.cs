/*
 * Builds one of ten animal busts from balls, tubes, poles and turned shapes while the constructor
 * runs. The number picks a build method, and related animals hand their differences to a shared
 * one: Beast for wolf, bear and lynx, Reptile for crocodile and lizard, Neck for stag and bull.
 * Places are literal coordinates with z up, the face towards -y and the middle plane at x = 0.
 * Paired parts are written once and mirrored through Pair. Many parts sink into their neighbours
 * to hide the joint, so moving one often means moving the others by hand.
 */
namespace Velmora.Pictures;

/// <summary>The wild animals, each a head and shoulders made of balls, with fur as leaves.</summary>
internal sealed class Animal : Model
{
    private static readonly Material Tooth = Wear.Rough("#f2ead8");
    private static readonly Material Black = Wear.Smooth("#1c1614", 0.8f);
    private static readonly Material EyeWhite = Wear.Smooth("#fbf4e2", 0.6f);
    private static readonly Material Pupil = Wear.Smooth("#0c0808", 0.9f);

    private static readonly Material SnakeSkin = new(static (Material _, ref Surface point) =>
    {
        // The product of two sines stays between -1 and 1, so 0.5 + 0.5 * scales is a proper share
        // for Mix. 62.8 is close to ten times 2π, so V from 0 to 1 covers ten whole waves and the
        // pattern meets itself there. Where Sin(U * 16) passes 0.55, the colour moves 70 percent
        // of the way to yellow.
        var scales = Sin(point.U * 40) * Sin(point.V * 62.8f);
        point.Color = Mix(Mix(DarkScale, LightScale, 0.5f + 0.5f * scales), YellowScale, Sin(point.U * 16) > 0.55f ? 0.7f : 0);
        point.Height = scales * 0.01f;
        point.Gloss = 0.4f;
    })
    {
        Grain = 0.01f,
    };

    private static readonly Material Hide = new(static (Material m, ref Surface point) =>
    {
        var (nearest, next, plate) = Stones(point.Place.X * 11, (point.Place.Y + point.Place.Z) * 11, 5);
        // The gap between the two distances shrinks towards the border of two plates. At 0.03 or
        // less the point is pure seam colour m.C, at 0.2 or more pure plate colour, and at 0.115
        // half of each. The same value lifts the plate above the seam. Colours are read from m,
        // not from fixed fields, so a recoloured copy such as Lizard's works.
        var face = Step(0.03f, 0.2f, next - nearest);
        point.Color = Mix(m.C, Mix(m.A, m.B, Chance(plate)), face);
        point.Height = face * 0.03f;
        point.Gloss = 0.3f;
    }, "#6f8a42", "#8aa04e", "#3f5a2c")
    {
        Grain = 0.01f,
    };

    /// <summary>
    /// Static fields are filled in textual order, so these are set after SnakeSkin. Its lambda can
    /// still use them because it reads them when it runs; an initializer further up that read them
    /// directly would get zero vectors.
    /// </summary>
    private static readonly Vector3 DarkScale = Light("#4f7f34"), LightScale = Light("#86a842"), YellowScale = Light("#d0b848");

    /// <param name="number">1 to 10, each stronger than the last.</param>
    public Animal(int number) : base(seed: 3)
    {
        // Only 1 to 9 are matched by value. 10 reaches Lizard through the default, and so does any
        // other number, such as 0 or 11, without an error.
        Action build = number switch
        {
            1 => Bat,
            2 => Snake,
            3 => Wolf,
            4 => Boar,
            5 => Crocodile,
            6 => Bear,
            7 => Lynx,
            8 => Stag,
            9 => Bull,
            _ => Lizard,
        };
        build();
    }

    private void Bat()
    {
        var (body, wing) = (Wear.Rough("#4a3a40", 0.1f), Wear.Smooth("#6a4a50", 0.1f));
        Ball(V(0, 0, 0.55f), V(0.26f, 0.24f, 0.34f), body, rows: 14);
        Fur(V(0, 0, 0.55f), V(0.29f, 0.27f, 0.37f), "#3c2e34", "#6f565c", 260, 0.07f);
        Ball(V(0, -0.10f, 0.98f), V(0.24f, 0.22f, 0.22f), body, rows: 12);
        Fur(V(0, -0.08f, 0.99f), V(0.25f, 0.23f, 0.24f), "#3c2e34", "#6f565c", 180, 0.055f);
        Ball(V(0, -0.32f, 0.92f), V(0.09f, 0.08f, 0.07f), Wear.Rough("#8a6468"), rows: 9);
        Eyes(V(0.10f, -0.28f, 1.03f), 0.048f, "#e0a020");
        Ears(0.14f, -0.04f, 1.12f, 0.12f, 0.30f, body, "#a87478");
        Pair(x =>
        {
            var shoulder = V(x * 0.20f, 0.02f, 0.72f);
            // Five wing points from the upper finger round to the flank, giving four panels of
            // skin. The loop puts a bone on the first four; the last point only closes the skin
            // near the body.
            Span<Vector3> fingers = [V(x * 0.62f, 0.05f, 1.28f), V(x * 1.02f, 0.08f, 0.92f), V(x * 0.88f, 0.06f, 0.34f), V(x * 0.55f, 0.04f, 0.22f), V(x * 0.25f, 0.02f, 0.30f)];
            for (var i = 0; i + 1 < fingers.Length; i++)
            {
                // The middle of the outer edge is pulled a tenth of the way to the shoulder, so
                // the skin is scalloped between fingers. For the first panel at x = 1 the middle
                // (0.82, 0.065, 1.10) becomes (0.758, 0.0605, 1.062). Both triangles use this
                // point, so they share an edge.
                var fold = Mix((fingers[i] + fingers[i + 1]) / 2, shoulder, 0.10f);
                Face(shoulder, fingers[i], fold, default, new(1, 0), new(0, 1), wing, 3);
                Face(shoulder, fold, fingers[i + 1], default, new(1, 0), new(0, 1), wing, 3);
                Beam(shoulder, fingers[i], 0.035f, 0.035f, body);
            }
            Beam(fingers[0], fingers[1], 0.03f, 0.03f, body);
            // Only the centre is multiplied by x, not the half width of 0.012. The lower bound
            // thus stays below the upper one on both sides: -0.047 to -0.023 for x = -1.
            Box(x * 0.035f - 0.012f, -0.40f, 0.80f, x * 0.035f + 0.012f, -0.38f, 0.88f, Tooth);
        });
    }

    private void Snake()
    {
        // With i = 0 the angle in OnCircle is just the turn, so t alone drives the spiral: 11.5
        // radians, about 1.8 rounds, while the radius shrinks from 0.60 to 0.36 and the body
        // climbs from 0.10 to 0.40. The factor 0.8 flattens the coils from front to back.
        var line = Enumerable.Range(0, 27).Select(static i =>
        {
            var t = i / 26f;
            return OnCircle(0, 1, 0.60f - 0.24f * t, t * 11.5f + 1.2f) * V(1, 0.8f, 0) + V(0, 0.1f, 0.10f + 0.30f * t);
        });
        // Three more points raise the neck, and the last one, at y -0.34, lies inside the head
        // ball, which hides the open end. The thickness starts at 0.015 for the tail and reaches
        // its full 0.125 at t of about 0.126.
        Tube([.. line, V(-0.10f, 0.05f, 0.72f), V(-0.02f, -0.12f, 1), V(0, -0.34f, 1.05f)], static t => 0.125f * MathF.Min(1, 0.12f + t * 7), SnakeSkin, 150, 12);
        Ball(V(0, -0.48f, 1.04f), V(0.17f, 0.25f, 0.115f), Wear.Rough("#6f9438", 0.4f), rows: 14);
        Eyes(V(0.12f, -0.56f, 1.11f), 0.048f, "#d8a020");
        Beam(V(0, -0.70f, 1.01f), V(0, -0.88f, 0.98f), 0.03f, 0.012f, Wear.Smooth("#d03a3a"));
    }

    private void Wolf() => Beast(V(0.17f, 0.36f, 0.155f), 0.70f, "#6f7378", "#b4b6b4", "#a9aaa6", "#e0b030", coat =>
        Ears(0.25f, 0.05f, 0.98f, 0.15f, 0.36f, coat, "#4f4a4a", 0.12f));

    private void Bear() => Beast(V(0.23f, 0.27f, 0.19f), 0.62f, "#5f3f28", "#8f6440", "#b48a60", "#4a2a18", coat => Pair(x =>
    {
        Ball(V(x * 0.34f, 0.1f, 1.06f), V(0.15f, 0.08f, 0.15f), coat, rows: 11);
        // The inner ball reaches y -0.01 and the outer one only 0.02, so the lighter inside shows
        // at the front. Moving it back by more than 0.03 would bury it.
        Ball(V(x * 0.34f, 0.04f, 1.06f), V(0.095f, 0.05f, 0.095f), Wear.Rough("#c09468"), rows: 9);
    }));

    private void Lynx() => Beast(V(0.20f, 0.24f, 0.16f), 0.60f, "#a87a4a", "#dcb88a", "#f0e0c8", "#8fae3a", coat =>
    {
        Ears(0.27f, 0.05f, 0.98f, 0.14f, 0.38f, coat, "#5a3a28", 0.10f);
        // Brushes on the ears and whiskers at the cheeks.
        Pair(x =>
        {
            // The brush starts in the tip of the ear, which Ears puts at x 0.27 + 0.38 * 0.10 *
            // 1.3 = 0.319 and z 1.36. These numbers don't follow by themselves when the ear is
            // changed.
            Pole(V(x * 0.31f, 0.03f, 1.34f), V(x * 0.34f, 0.03f, 1.52f), 0.03f, 0.004f, Black, 6);
            Fur(V(x * 0.38f, -0.10f, 0.46f), V(0.14f, 0.12f, 0.22f), "#e8d4b4", "#fff4e0", 120, 0.10f);
        });
    });

    /// <summary>Wolf, bear and lynx: the same build with another muzzle, coat and ears.</summary>
    private void Beast(Vector3 muzzle, float nose, string dark, string light, string snout, string iris, Action<Material> ears)
    {
        // The same coat material goes to the ears callback below, so the ears match the head
        // whatever colours the caller gives.
        var coat = Wear.Rough(dark);
        Ball(V(0, 0.12f, 0.68f), V(0.42f, 0.40f, 0.40f), coat, rows: 14);
        // The fur's radii are a little larger than those of the ball beneath, 0.46 against 0.42
        // across. The ball fills the gaps between the leaves; grown alone, it would swallow them.
        Fur(V(0, 0.12f, 0.68f), V(0.46f, 0.43f, 0.44f), dark, light, 560, 0.10f);
        Ball(V(0, -0.36f, 0.52f), muzzle, Wear.Rough(snout), rows: 13);
        // The nose distance has to follow the muzzle, whose front lies at 0.36 + muzzle.Y: 0.72
        // for the wolf, 0.63 for the bear and 0.60 for the lynx, against noses at 0.70, 0.62 and
        // 0.60.
        Ball(V(0, -nose, 0.60f), V(0.085f, 0.065f, 0.06f), Black, rows: 9);
        Ball(V(0, -0.40f, 0.36f), V(0.12f, 0.24f, 0.06f), Wear.Rough("#3a1c1c"), rows: 9);
        Pair(x =>
        {
            // Three teeth a side, at y -0.60, -0.50 and -0.40, each a little further out. The
            // pairs are radius and height from the bottom up, so a small first radius makes the
            // tooth point down.
            for (var i = 0; i < 3; i++)
                Turned(x * (0.09f + 0.01f * i), 0.1f * i - 0.60f, [(0.002f, 0.34f), (0.022f, 0.43f)], Tooth, 6);
        });
        Eyes(V(0.18f, -0.22f, 0.80f), 0.058f, iris);
        ears(coat);
        Ball(V(0, 0.35f, 0.16f), V(0.56f, 0.42f, 0.40f), coat, rows: 12);
        Fur(V(0, 0.35f, 0.18f), V(0.62f, 0.46f, 0.45f), dark, light, 520, 0.13f);
    }

    private void Boar()
    {
        var coat = Wear.Rough("#5f4636");
        Ball(V(0, 0.25f, 0.55f), V(0.52f, 0.50f, 0.50f), coat, rows: 14);
        Fur(V(0, 0.25f, 0.57f), V(0.55f, 0.52f, 0.53f), "#46332a", "#80624c", 520, 0.11f);
        Ball(V(0, -0.28f, 0.46f), V(0.28f, 0.42f, 0.27f), coat, rows: 13);
        Fur(V(0, -0.16f, 0.5f), V(0.30f, 0.34f, 0.29f), "#46332a", "#80624c", 240, 0.08f);
        // The disc starts inside the head ball, which ends at y -0.70, and comes out to -0.74. The
        // nostrils reach -0.77 and so stay visible on it.
        Pole(V(0, -0.62f, 0.44f), V(0, -0.74f, 0.43f), 0.19f, 0.17f, Wear.Rough("#b98070", 0.2f), 14);
        Pair(x =>
        {
            Ball(V(x * 0.06f, -0.75f, 0.45f), V(0.035f, 0.02f, 0.045f), Black, rows: 7);
            Tube([V(x * 0.20f, -0.50f, 0.32f), V(x * 0.34f, -0.60f, 0.36f), V(x * 0.36f, -0.62f, 0.60f)], static t => 0.055f * (1 - 0.85f * t), Tooth, 10, 8);
        });
        Eyes(V(0.20f, -0.36f, 0.68f), 0.05f, "#3a1c10");
        Ears(0.28f, -0.05f, 0.88f, 0.14f, 0.30f, coat, "#8a6458");
    }

    private void Crocodile() => Reptile(Hide, crest: 0.18f);

    /// <summary>Grey as the hill it lies on, with moss on its back and horns.</summary>
    private void Lizard()
    {
        // The copy changes three colours and keeps the plate pattern; the shared Hide stays as it
        // is for the crocodile.
        Reptile(Hide with { A = Light("#8a8578"), B = Light("#77804e"), C = Light("#3a3630") }, crest: 0.34f);
        Pair(x => Tube([V(x * 0.24f, 0.14f, 0.80f), V(x * 0.38f, 0.24f, 1.02f), V(x * 0.36f, 0.10f, 1.28f)], static t => 0.07f * (1 - 0.9f * t), Tooth, 12, 8));
    }

    private void Reptile(Material hide, float crest)
    {
        Ball(V(0, 0.30f, 0.52f), V(0.44f, 0.46f, 0.30f), hide, rows: 16);
        Ball(V(0, -0.36f, 0.46f), V(0.24f, 0.56f, 0.13f), hide, rows: 16);
        Ball(V(0, -0.34f, 0.24f), V(0.22f, 0.52f, 0.085f), Wear.Rough("#c8b070"), rows: 14);
        Pair(x =>
        {
            // A bump for the eye to sit in. It reaches y -0.11 and the eyeball placed below
            // reaches about -0.136, so the eye looks out of it.
            Ball(V(x * 0.21f, 0.02f, 0.74f), V(0.11f, 0.13f, 0.11f), hide, rows: 10);
            for (var i = 0; i < 8; i++)
            {
                // Eight upper teeth a side run from y -0.84 to 0 and move outwards as the jaw
                // widens. The lower ones point up, shifted by half the spacing, 0.06, and drawn in
                // by 5 percent, so the two rows interlock.
                var (side, y) = (x * (0.10f + 0.016f * i), 0.12f * i - 0.84f);
                Turned(side, y, [(0.002f, 0.27f), (0.026f, 0.37f)], Tooth, 6);
                Turned(side * 0.95f, y + 0.06f, [(0.024f, 0.28f), (0.002f, 0.38f)], Tooth, 6);
            }
            Ball(V(x * 0.08f, -0.82f, 0.56f), V(0.04f, 0.05f, 0.035f), hide);
        });
        Eyes(V(0.22f, -0.09f, 0.77f), 0.058f, "#d8b020");
        // Each spike starts 0.02 higher than the one before but ends only 0.01 higher, so its
        // height is crest - 0.01 * i: 0.18 down to 0.14 for the crocodile. A crest of 0.04 or less
        // would turn the last one flat or upside down.
        for (var i = 0; i < 5; i++)
            Turned(0, 0.1f + 0.16f * i, [(0.07f, 0.76f + 0.02f * i), (0.002f, 0.76f + crest + 0.01f * i)], hide, 5);
    }

    private void Stag()
    {
        var (coat, horn) = (Wear.Rough("#8f6038"), Wear.Rough("#d8c4a0"));
        Neck(coat, "#7a5030", "#a87848");
        Ball(V(0, -0.02f, 0.86f), V(0.25f, 0.30f, 0.25f), coat, rows: 14);
        Pole(V(0, -0.12f, 0.82f), V(0, -0.56f, 0.60f), 0.20f, 0.12f, coat, 14);
        Ball(V(0, -0.58f, 0.59f), V(0.13f, 0.12f, 0.11f), Wear.Rough("#c9a27a"), rows: 12);
        Ball(V(0, -0.69f, 0.62f), V(0.075f, 0.05f, 0.055f), Black, rows: 9);
        Eyes(V(0.19f, -0.22f, 0.90f), 0.055f, "#3a2010");
        Ears(0.26f, 0.06f, 0.94f, 0.10f, 0.30f, coat, "#d8b48c", 0.9f);
        Pair(x =>
        {
            Tube([V(x * 0.12f, 0.04f, 1.06f), V(x * 0.34f, 0.10f, 1.28f), V(x * 0.46f, 0.08f, 1.56f), V(x * 0.36f, 0, 1.82f)], static t => 0.05f * (1 - 0.7f * t), horn, 16, 8);
            // The branches are written for the side x = 1, and multiplying by V(x, 1, 1) mirrors
            // them. Their first points lie close to the stem drawn above, so they must move along
            // with its points.
            foreach (var (from, to) in (ReadOnlySpan<(Vector3, Vector3)>)[(V(0.28f, 0.09f, 1.22f), V(0.30f, -0.16f, 1.40f)), (V(0.43f, 0.09f, 1.44f), V(0.66f, 0, 1.62f)), (V(0.44f, 0.06f, 1.62f), V(0.58f, -0.02f, 1.84f))])
                Pole(from * V(x, 1, 1), to * V(x, 1, 1), 0.036f, 0.008f, horn, 7);
        });
    }

    private void Bull()
    {
        var (coat, horn) = (Wear.Rough("#3f2c24"), Wear.Rough("#e8dcc0"));
        Neck(coat, "#30201a", "#5a4034");
        Ball(V(0, -0.05f, 0.74f), V(0.36f, 0.34f, 0.34f), coat, rows: 14);
        Fur(V(0, -0.06f, 0.98f), V(0.28f, 0.24f, 0.16f), "#5a3a28", "#8a6044", 240, 0.11f);
        Pole(V(0, -0.22f, 0.68f), V(0, -0.56f, 0.46f), 0.27f, 0.20f, coat, 14);
        Ball(V(0, -0.60f, 0.44f), V(0.23f, 0.14f, 0.17f), Wear.Rough("#c09a84", 0.2f), rows: 12);
        Pair(x =>
        {
            Ball(V(x * 0.10f, -0.73f, 0.48f), V(0.045f, 0.02f, 0.04f), Black, rows: 7);
            Tube([V(x * 0.24f, 0, 0.96f), V(x * 0.58f, -0.02f, 1.02f), V(x * 0.78f, -0.08f, 1.20f), V(x * 0.74f, -0.14f, 1.44f)], static t => 0.095f * (1 - 0.9f * t), horn, 18, 10);
        });
        // The ring crosses the middle, so it is drawn once, outside Pair. Both ends, at y -0.72,
        // lie just inside the muzzle ball, whose surface is near -0.73 there.
        Tube([V(-0.09f, -0.72f, 0.42f), V(-0.08f, -0.78f, 0.28f), V(0.08f, -0.78f, 0.28f), V(0.09f, -0.72f, 0.42f)], static _ => 0.024f, Wear.Gold, 18, 7);
        Eyes(V(0.27f, -0.27f, 0.80f), 0.055f, "#a83a20");
        Ears(0.36f, 0.06f, 0.82f, 0.09f, 0.26f, coat, "#8a6458", 1.2f);
    }

    private void Neck(Material coat, string dark, string light)
    {
        Pole(V(0, 0.45f, -0.15f), V(0, 0.06f, 0.80f), 0.46f, 0.26f, coat, 16);
        Fur(V(0, 0.28f, 0.22f), V(0.44f, 0.40f, 0.50f), dark, light, 520, 0.12f);
    }

    private void Fur(Vector3 middle, Vector3 radii, string dark, string light, int count, float size) => Leaves(middle, radii, Stock.Leaf(dark, light, light), count, size);

    private void Eyes(Vector3 right, float size, string iris) => Pair(x =>
    {
        // The place is given for the side x = 1 and mirrored here. White, iris and pupil reach
        // 0.80, 0.97 and 1.05 times size to the front, so each shows through the one behind it.
        // The x shift of -0.1 turns both eyes slightly inwards.
        var eye = right * V(x, 1, 1);
        Ball(eye, V(size, size * 0.8f, size), EyeWhite, rows: 10);
        Ball(eye + V(x * size * -0.1f, size * -0.55f, 0), V(0.62f, 0.42f, 0.66f) * size, Wear.Smooth(iris, 0.9f), rows: 9);
        Ball(eye + V(x * size * -0.1f, size * -0.85f, 0), V(0.30f, 0.2f, 0.36f) * size, Pupil, rows: 7);
    });

    /// <param name="lean">How far they stand out to the side.</param>
    private void Ears(float x, float y, float z, float width, float length, Material coat, string inside, float lean = 0.25f) => Pair(side =>
    {
        var root = V(side * x, y, z);
        // The tip ends 1.3 times this far to the side, so lean compares sideways reach with
        // length. The wolf's 0.12 gives upright ears; the bull's 1.2 moves the tip 0.41 out for a
        // height of 0.26.
        var out_ = side * length * lean;
        Tube([root, root + V(out_, 0, length * 0.55f), root + V(out_ * 1.3f, -0.02f, length)], t => width * (1 - t * 0.92f), coat, 8, 9, 0.5f, root + V(0, 3, 0));
        // The lining is narrower and shorter than the ear and is moved towards -y by about a third
        // of the width, so it shows on the front only.
        Tube([root + V(0, width * -0.35f, 0.02f), root + V(out_, width * -0.35f, length * 0.5f), root + V(out_ * 1.2f, width * -0.2f, length * 0.8f)], t => width * 0.62f * (1 - t * 0.92f), Wear.Rough(inside), 8, 9, 0.4f, root + V(0, 3, 0));
    });

    /// <summary>
    /// Calls build with -1 and then 1. Multiplying an x coordinate by that mirrors it; sizes must
    /// stay unmultiplied or they turn negative on one side.
    /// </summary>
    private static void Pair(Action<int> build)
    {
        build(-1);
        build(1);
    }
}
