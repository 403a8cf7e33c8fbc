/*
 * Puts one kind of headgear around the head, in the same measure and with the same front, -y, as
 * the head itself. Wears first stores whether there is a head and then builds by kind, partly
 * inline and partly through helpers. HairCap, FullHelmet and Hood read that stored flag instead of
 * taking a parameter, so they depend on Wears having set it. Bowl, Cheeks and NoseGuard are pieces
 * shared by several helmets.
 */
namespace Velmora.Pictures;

public enum Headgear
{
    None,
    Hair,
    Crested,
    CrossCrested,
    Banded,
    Horned,
    Wolf,
    BronzeCap,
    Winged,
    Striped,
    WhiteCap,
    Tall,
    FurHat,
    Pointed,
    Full,
    HighCrest,
    Conical,
    Hood,
    Wreath,
    Scarf,
    Straw,
}

public partial class Figure
{
    /// <summary>
    /// False until Wears sets it, so a helper run earlier would build as if for an empty helmet. It
    /// keeps the value of the last call.
    /// </summary>
    private bool hasHead;

    private static readonly Material TallBlue = Wear.Smooth("#2a7f8c", 0.5f);
    private static readonly Material HoodCloth = Wear.Rough("#6b5136");
    private static readonly Material WolfEye = Wear.Smooth("#e8b83a", 0.5f);

    /// <param name="isWorn">False for a helmet that lies there without a head.</param>
    public void Wears(Headgear headgear, bool isWorn = true)
    {
        // This has to come before the switch, because the helpers called from there read it. There
        // is no default case: None builds nothing.
        hasHead = isWorn;
        switch (headgear)
        {
            case Headgear.Hair:
                HairCap();
                break;
            case Headgear.Crested or Headgear.CrossCrested:
                CrestedHelmet(headgear == Headgear.Crested);
                break;
            case Headgear.Banded:
                BandedHelmet();
                break;
            case Headgear.Horned:
                HornedHelmet();
                break;
            case Headgear.Wolf:
                WolfHead();
                break;
            case Headgear.BronzeCap:
                HairCap(0.97f);
                // The rim at 0.30 instead of the usual 0.14 leaves a strip of hair visible below
                // the metal. The hair is shrunk to 0.97 so that it stays under the bowl of 1.05.
                Bowl(Wear.Bronze, 1.05f, 0.30f);
                Turned(0, 0, [(0.12f, 1.2f), (0.16f, 1.36f), (0.002f, 1.5f)], Wear.Bronze, 9);
                Pair(x => Ball(V(x * 0.86f, -0.30f, -0.20f), V(0.12f, 0.26f, 0.34f), Wear.Bronze, rows: 9));
                break;
            case Headgear.Winged:
                HairCap(0.97f);
                Bowl(Wear.Gold, 1.05f, 0.26f);
                for (var i = 0; i < 4; i++)
                {
                    // A lambda that caught i would share the loop's single variable; the copy
                    // gives each pass its own. The tips fan out from (1.35, 0.30, 1.75) for the
                    // first feather to (1.65, 0.66, 0.85) for the last.
                    var feather = i;
                    Pair(x => Beam(V(x * 1.02f, 0.05f, 0.45f), V(x * (1.35f + 0.10f * feather), 0.30f + 0.12f * feather, 1.75f - 0.30f * feather), 0.30f, 0.06f, Wear.White, V(x, 0, 0)));
                }
                break;
            case Headgear.Striped:
                StripedCloth();
                break;
            case Headgear.WhiteCap:
                Ball(V(0, 0.12f, 0.34f), V(1.04f, 1.03f, 0.86f), Wear.Linen, rows: 14);
                Ball(V(0, 0.62f, -0.35f), V(0.95f, 0.45f, 0.75f), Wear.Linen, rows: 12);
                Beam(V(-0.92f, -0.66f, 0.42f), V(0.92f, -0.66f, 0.42f), 0.12f, 0.10f, Cloth, -Vector3.UnitY);
                break;
            case Headgear.Tall:
                Turned(0, 0.06f, [(1.08f, 0.16f), (1.18f, 0.6f), (1.22f, 0.95f), (0.85f, 1.42f), (0.25f, 1.62f), (0.001f, 1.64f)], TallBlue, 20);
                Turned(0, 0.06f, [(1.12f, 0.14f), (1.13f, 0.30f)], Wear.Gold, 20);
                Ball(V(0, -1.16f, 0.55f), V(0.12f, 0.14f, 0.26f), Wear.Gold);
                break;
            case Headgear.FurHat:
                Ball(V(0, 0.04f, 0.66f), V(0.92f, 0.92f, 0.72f), Cloth, rows: 14);
                Turned(0, 0, [(1, 0.22f), (1.24f, 0.36f), (1.22f, 0.62f), (0.95f, 0.72f)], Wear.LightFur, 20);
                Leaves(V(0, 0, 0.47f), V(1.22f, 1.22f, 0.28f), Wear.LightHairs, 240, 0.18f);
                Turned(0, 0, [(0.10f, 1.3f), (0.002f, 1.6f)], Wear.Gold, 7);
                break;
            case Headgear.Pointed:
                Turned(0, 0, [(1.06f, 0.15f), (1.02f, 0.55f), (0.70f, 1.05f), (0.22f, 1.6f), (0.002f, 1.9f)], Wear.DarkSteel, 16);
                Turned(0, 0, [(1.16f, 0.12f), (1.18f, 0.34f)], Wear.LightFur, 20);
                Leaves(V(0, 0, 0.22f), V(1.16f, 1.16f, 0.16f), Wear.LightHairs, 150, 0.16f);
                // The copy changes Size for this piece alone; Wear.Mail itself stays as the body
                // uses it.
                Ball(V(0, 0.5f, -0.42f), V(0.98f, 0.60f, 0.62f), Wear.Mail with { Size = 3.7f }, rows: 12);
                Pole(V(0, 0, 1.8f), V(0, 0.5f, 1.6f), 0.10f, 0.02f, Cloth, 7);
                break;
            case Headgear.Full or Headgear.HighCrest:
                // The number is the outer radius of the crest. Its feathers start at 1.14, so they
                // are 0.38 or 0.71 long.
                FullHelmet(headgear == Headgear.Full ? 1.52f : 1.85f);
                break;
            case Headgear.Conical:
                HairCap(0.96f);
                Turned(0, 0, [(1.16f, 0.25f), (1.02f, 0.34f), (0.88f, 0.8f), (0.45f, 1.3f), (0.001f, 1.5f)], Wear.Bronze, 20);
                break;
            case Headgear.Hood:
                Hood();
                break;
            case Headgear.Wreath:
                HairCap();
                for (var i = 0; i < 26; i++)
                {
                    var way = OnCircle(i, 26);
                    var leaf = way * 1.03f + V(0, 0, 0.50f);
                    // (-way.Y, way.X) points along the circle, and the changing z tilts the leaves
                    // up and down in turn. Leaf 0 runs from (1.03, 0, 0.50) to about (1.03, 0.28,
                    // 0.70); as the leaves start only 0.25 apart, they overlap into a closed
                    // wreath.
                    Beam(leaf, leaf + Vector3.Normalize(V(-way.Y, way.X, i % 2 == 0 ? 0.7f : -0.3f)) * 0.34f, 0.14f, 0.05f, Wear.Gold, way);
                }
                break;
            case Headgear.Scarf:
                Ball(V(0, 0.12f, 0.30f), V(1.04f, 1.04f, 0.92f), Cloth, rows: 14);
                Ball(V(0, 0.3f, -0.9f), V(1, 0.8f, 0.5f), Cloth, rows: 12);
                break;
            case Headgear.Straw:
                HairCap(0.97f);
                Turned(0, 0, [(1.75f, 0.34f), (0.95f, 0.50f), (0.85f, 0.92f), (0.001f, 1.05f)], Stock.Hay with { Size = 3.7f }, 20);
                break;
        }
    }

    private static void Pair(Action<int> build)
    {
        build(-1);
        build(1);
    }

    /// <summary>
    /// Size widens the rings but leaves their heights alone. The second ring is fixed at z 0.35, so
    /// a rim above that would fold the profile back on itself. The second shape is a band round the
    /// rim, slightly wider than the bowl.
    /// </summary>
    private void Bowl(Material metal, float size = 1.08f, float rim = 0.14f)
    {
        Turned(0, 0.02f, [(size, rim), (1.02f * size, 0.35f), (0.92f * size, 0.72f), (0.62f * size, 1.04f), (0.25f * size, 1.18f), (0.001f, 1.2f)], metal, 22);
        Turned(0, 0.02f, [(1.06f * size, rim - 0.03f), (1.07f * size, rim + 0.10f)], metal, 22);
    }

    private void Cheeks(Material metal)
    {
        Pair(x => Ball(V(x * 0.80f, -0.42f, -0.30f), V(0.16f, 0.34f, 0.46f), metal, rows: 10));
        Ball(V(0, 0.55f, -0.42f), V(0.88f, 0.50f, 0.30f), metal, rows: 10);
    }

    private void CrestedHelmet(bool isLengthwise)
    {
        const int feathers = 13;
        var metal = isLengthwise ? Wear.Steel : Wear.Bronze;
        Bowl(metal);
        Cheeks(metal);
        Beam(V(-0.9f, -0.92f, 0.30f), V(0.9f, -0.92f, 0.30f), 0.16f, 0.08f, Wear.Bronze);
        for (var i = 0; i < feathers; i++)
        {
            // Dividing by feathers - 1 puts the first and last feather right at the ends: -1.25
            // and 1.25 radians, about 72 degrees to each side, with number 6 upright. The f also
            // keeps the division from being done in whole numbers.
            var angle = (i / (feathers - 1f) - 0.5f) * 2.5f;
            var way = isLengthwise ? V(0, -Sin(angle), Cos(angle)) : V(Sin(angle), 0, Cos(angle));
            // This is at right angles to way, in the plane of the crest, so each feather turns
            // with the arc.
            var along = isLengthwise ? V(0, Cos(angle), Sin(angle)) : V(Cos(angle), 0, -Sin(angle));
            Beam(V(0, 0, 0.10f) + way * 1.10f, V(0, 0, 0.10f) + way * 1.62f, 0.30f, 0.27f, Cloth, along);
        }
    }

    private void BandedHelmet()
    {
        const int pieces = 10;
        Bowl(Wear.DarkSteel);
        // The turns are about 60 degrees apart. Each arch runs from one side over the top to the
        // other, so three arches make six ribs.
        foreach (var turn in (ReadOnlySpan<float>)[0, 1.05f, 2.1f])
        {
            Vector3 On(int i)
            {
                // From 0 to half a circle as i goes from 0 to pieces; the loop asks for On(i + 1),
                // so i = pieces is a valid input. The arch peaks at z 1.21, just above the bowl's
                // 1.2.
                var up = i * MathF.PI / pieces;
                return V(Cos(turn) * Cos(up) * 1.13f, Sin(turn) * Cos(up) * 1.13f, 0.16f + Sin(up) * 1.05f);
            }
            for (var i = 0; i < pieces; i++)
                Beam(On(i), On(i + 1), 0.10f, 0.10f, Wear.Bronze);
        }
        NoseGuard(Wear.DarkSteel);
        Cheeks(Wear.DarkSteel);
    }

    private void NoseGuard(Material metal) => Beam(V(0, -1.14f, 0.25f), V(0, -1.16f, -0.21f), 0.16f, 0.07f, metal, -Vector3.UnitY);

    private void HornedHelmet()
    {
        Bowl(Wear.DarkSteel);
        NoseGuard(Wear.Bronze);
        Pair(x =>
        {
            var place = V(x * 0.95f, 0, 0.55f);
            for (var i = 0; i < 5; i++)
            {
                // The sideways step shrinks from 0.30 to 0.02 while the upward one grows from 0.08
                // to 0.48, which bends the horn from outwards to upwards. It ends at (1.75, -0.15,
                // 1.95) for x = 1.
                var next = place + V(x * (0.30f - 0.07f * i), -0.03f, 0.08f + 0.10f * i);
                // Each piece ends with the radius the next one starts with, 0.165 after the first,
                // so the horn tapers without steps. Both formulas must keep the same 0.035.
                Pole(place, next, 0.20f - 0.035f * i, 0.165f - 0.035f * i, Wear.White, 9);
                place = next;
            }
        });
    }

    private void WolfHead()
    {
        var fur = Wear.Fur with { Size = 2.2f };
        HairCap(0.98f);
        // The pelt sits on top of the hair, with the wolf's muzzle and eyes above the wearer's own
        // face, which stays free.
        Ball(V(0, 0.05f, 0.62f), V(1.08f, 1.05f, 0.62f), fur, rows: 14);
        Leaves(V(0, 0.05f, 0.62f), V(1.1f, 1.08f, 0.66f), Wear.DarkHairs, 190, 0.20f);
        Ball(V(0, -1, 0.72f), V(0.40f, 0.42f, 0.26f), fur, rows: 10);
        Ball(V(0, -1.36f, 0.74f), V(0.13f, 0.10f, 0.09f), Dark, rows: 7);
        Pair(x =>
        {
            Ball(V(x * 0.30f, -0.92f, 0.98f), V(0.08f, 0.06f, 0.06f), WolfEye, rows: 7);
            Turned(x * 0.62f, 0.05f, [(0.24f, 1.02f), (0.002f, 1.62f)], fur, 6);
        });
        Ball(V(0, 0.55f, -0.5f), V(1.15f, 0.55f, 0.8f), fur, rows: 10);
    }

    private void StripedCloth()
    {
        var (cloth, gold, stripe) = (Cloth.A, Light("#edc24e"), 0.082f);
        var striped = new Material((Material _, ref Surface point) =>
        {
            // Part rounds down below zero too, so the stripes keep their width across z = 0. For z
            // = -0.02 the quotient is about -0.244 and place is 0.756, which is gold. Each colour
            // is 0.041 high; the sine raises the cloth stripes, lowers the gold ones and is zero
            // where they meet.
            var place = Part(point.Place.Z / stripe);
            point.Color = place < 0.5f ? cloth : gold;
            point.Height = Sin(place * MathF.Tau) * 0.01f;
        })
        {
            Relief = 0.5f,
            Grain = 0.01f,
        };
        Turned(0, 0.05f, [(1.10f, 0.20f), (1.12f, 0.45f), (0.95f, 0.85f), (0.55f, 1.12f), (0.001f, 1.2f)], striped, 20);
        Pair(x =>
        {
            Beam(V(x * 0.95f, -0.35f, 0.35f), V(x * 1.30f, -0.30f, -0.55f), 0.62f, 0.20f, striped, -Vector3.UnitY);
            // The lower flap starts a little above the end of the upper one and overlaps it, so
            // the bend shows no gap.
            Beam(V(x * 1.28f, -0.34f, -0.5f), V(x * 0.86f, -0.62f, -1.75f), 0.55f, 0.16f, striped, -Vector3.UnitY);
        });
        Ball(V(0, 0.5f, -0.2f), V(1.15f, 0.7f, 0.9f), striped, rows: 12);
        Beam(V(-0.95f, -0.70f, 0.48f), V(0.95f, -0.70f, 0.48f), 0.14f, 0.10f, Wear.Gold, -Vector3.UnitY);
        Ball(V(0, -1.06f, 0.62f), V(0.12f, 0.14f, 0.22f), Wear.Gold);
    }

    /// <summary>Hides the whole face but for the eyes.</summary>
    private void FullHelmet(float crest)
    {
        const int feathers = 14;
        Turned(0, 0.05f, [(1.02f, -0.55f), (1.08f, 0.1f), (1.08f, 0.45f), (0.92f, 0.86f), (0.5f, 1.16f), (0.001f, 1.24f)], Wear.Bronze, 22);
        Pair(x =>
        {
            // The dark ball reaches y -1.10, past the helmet's front at about -1.03, and so looks
            // like an eye hole.
            Ball(V(x * 0.38f, -0.93f, 0.12f), V(0.25f, 0.17f, 0.14f), Dark, rows: 10);
            // This leaves only the callback for one side; the rest of the helmet and its crest are
            // still built. Without a head the holes stay dark.
            if (!hasHead)
                return;
            Ball(V(x * 0.38f, -1.06f, 0.12f), V(0.09f, 0.05f, 0.09f), Wear.White);
            Ball(V(x * 0.38f, -1.10f, 0.12f), V(0.055f, 0.04f, 0.07f), Dark, rows: 7);
        });
        Beam(V(0, -1, -0.25f), V(0, -0.80f, -1), 0.26f, 0.20f, Dark, -Vector3.UnitY);
        Beam(V(0, -1.15f, 0.35f), V(0, -1.14f, -0.20f), 0.16f, 0.08f, Wear.Bronze, -Vector3.UnitY);
        for (var i = 0; i < feathers; i++)
        {
            // The offset 0.38 instead of a half makes the crest uneven: from about 70 degrees
            // towards the brow to about 114 degrees down the back. Here a positive angle leads to
            // the back, unlike in CrestedHelmet, where it leads to the front.
            var angle = (i / (feathers - 1f) - 0.38f) * 3.2f;
            var way = V(0, Sin(angle), Cos(angle));
            Beam(way * 1.14f, way * crest, 0.26f, 0.30f, Cloth, V(0, Cos(angle), -Sin(angle)));
        }
    }

    private void Hood()
    {
        // An empty hood takes the figure's own cloth, a worn one the fixed brown.
        var cloth = hasHead ? HoodCloth : Cloth;
        Ball(V(0, 0.16f, 0.16f), V(1.12f, 1.06f, 1.12f), cloth, rows: 16);
        // Fills the opening with darkness up to y -1.00. That is all an empty hood shows, and it
        // also covers the skull from Head, which ends at -0.96.
        Ball(V(0, -0.60f, -0.05f), V(0.76f, 0.40f, 0.84f), Dark, rows: 12);
        Ball(V(0, -0.1f, -1.1f), V(1.15f, 0.95f, 0.45f), cloth, rows: 12);
        if (!hasHead)
            return;
        // So a worn hood gets its own face, which reaches -1.04 and comes out in front of the dark
        // ball. The eyes and nose must reach further still.
        Ball(V(0, -0.24f, -0.04f), V(0.80f, 0.80f, 0.86f), Skin, rows: 14);
        Pair(x => Ball(V(x * 0.30f, -1, 0.05f), V(0.11f, 0.06f, 0.08f), EyeDark));
        Ball(V(0, -1.06f, -0.18f), V(0.13f, 0.14f, 0.18f), Skin);
    }
}
