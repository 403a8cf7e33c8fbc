/*
 * Builds the trunk, cape and arms of a figure, and a separate horse's head, from turned shells,
 * balls, poles and leaves. Body works from the inside out: cloth skirt, hanging strips, trunk,
 * belt, then what the armour or cape adds. MaterialOf turns an armour into a material for both
 * Body and SleeveOf, so an override changes trunk and sleeves together. Arm doesn't look at the
 * armour; its caller passes the sleeve material. The front is towards -y.
 */
namespace Velmora.Pictures;

/// <summary>
/// Tunic and Robe have no case in the mapping of MaterialOf, so both come out as Cloth, and Body
/// gives them no extra parts. A new value would do the same until it is added there and to the
/// tests in Body.
/// </summary>
public enum Armour
{
    Tunic,
    Leather,
    Mail,
    Bands,
    Scales,
    Linen,
    Muscle,
    Fur,
    Robe,
}

/// <summary>Bodies are built around the middle of the hips.</summary>
public partial class Figure
{
    /// <summary>Round enough that no edge shows where the light ends.</summary>
    private const int Sides = 44;

    public void Body(Armour armour, bool hasCape = false)
    {
        var material = MaterialOf(armour);
        // The skirt runs up to z 0.10 while the trunk starts at 0, so the overlap leaves no gap at
        // the waist.
        Turned(0, 0, [(0.30f, -0.42f), (0.27f, -0.05f), (0.255f, 0.10f)], Cloth, Sides, depth: 0.8f);
        if (armour is Armour.Bands or Armour.Muscle or Armour.Leather or Armour.Linen)
        {
            for (var i = 0; i < 12; i++)
            {
                // Twelve strips, 30 degrees apart, hang from an ellipse and lean out by 0.03 to
                // clear the widening skirt. For i = 3 the way is (0, 1, 0), so the strip runs from
                // (0, 0.235, 0.02) to (0, 0.265, -0.34).
                var way = OnCircle(i, 12);
                var top = way * V(0.285f, 0.235f, 0);
                Beam(top + V(0, 0, 0.02f), top + way * 0.03f - V(0, 0, 0.34f), 0.115f, 0.035f, Wear.Leather, way);
            }
        }
        Turned(0, 0, [(0.255f, 0), (0.27f, 0.14f), (0.335f, 0.40f), (0.33f, 0.54f), (0.22f, 0.64f), (0.13f, 0.68f)], material, Sides, width: 1.06f, depth: 0.78f);
        // The belt's radius of 0.275 is larger than the trunk's at that height, at most about
        // 0.263, so it stands out and covers the waist.
        Turned(0, 0, [(0.275f, 0), (0.275f, 0.075f)], Wear.DarkLeather, 20, width: 1.06f, depth: 0.8f);
        Ball(V(0, -0.225f, 0.04f), V(0.055f, 0.03f, 0.05f), Wear.Gold);
        if (armour == Armour.Muscle)
            Pair(x => Ball(V(x * 0.13f, -0.185f, 0.46f), V(0.14f, 0.07f, 0.10f), material, rows: 10));
        if (armour == Armour.Fur)
            Leaves(V(0, 0, 0.5f), V(0.40f, 0.32f, 0.18f), Wear.DarkHairs, 260, 0.085f);
        if (hasCape)
            Cape();
    }

    public Material SleeveOf(Armour armour) => armour is Armour.Mail or Armour.Bands or Armour.Fur ? MaterialOf(armour) : Cloth;

    public void Arm(Vector3 shoulder, Vector3 hand, Material sleeve)
    {
        // The elbow is the midpoint pushed out, back and down. The shoulder's side decides, not
        // the hand's, so an arm across the chest still bends outwards. Shoulder (0.3, 0, 0.55) and
        // hand (0.3, -0.3, 0.15) give (0.4, -0.10, 0.25).
        var elbow = (shoulder + hand) / 2 + V(shoulder.X < 0 ? -0.10f : 0.10f, 0.05f, -0.10f);
        Ball(shoulder, V(0.135f, 0.13f, 0.13f), sleeve, rows: 12);
        Pole(shoulder, elbow, 0.10f, 0.085f, sleeve, 12);
        Ball(elbow, 0.085f, Skin, 9);
        Pole(elbow, hand, 0.078f, 0.062f, Wear.DarkLeather, 11);
        Ball(hand, V(0.08f, 0.08f, 0.085f), Skin, rows: 10);
    }

    /// <summary>A horse's head and neck, looking to -y.</summary>
    public void HorseHead(string colour, Material bridle)
    {
        var coat = Wear.Rough(colour, 0.1f);
        Pole(V(0, 0.30f, -0.75f), default, 0.34f, 0.21f, coat, 14);
        Ball(V(0, -0.02f, 0.03f), V(0.20f, 0.24f, 0.22f), coat, rows: 12);
        var (brow, muzzle) = (V(0, -0.05f, 0), V(0, -0.48f, -0.36f));
        Pole(brow, muzzle, 0.17f, 0.115f, coat, 12);
        Ball(V(0, -0.50f, -0.38f), V(0.125f, 0.14f, 0.115f), coat, rows: 10);
        Pair(x =>
        {
            Ball(V(x * 0.17f, -0.14f, 0.02f), V(0.035f, 0.05f, 0.045f), EyeDark);
            Turned(x * 0.12f, 0.05f, [(0.055f, 0.16f), (0.05f, 0.27f), (0.002f, 0.40f)], coat, 7);
            Ball(V(x * 0.06f, -0.62f, -0.38f), V(0.025f, 0.02f, 0.03f), Dark, rows: 6);
        });
        Leaves(V(0, 0.12f, 0.16f), V(0.09f, 0.16f, 0.16f), ManeHairs, 60, 0.10f);
        Leaves(V(0, 0.25f, -0.2f), V(0.10f, 0.18f, 0.42f), ManeHairs, 140, 0.11f);
        var along = Vector3.Normalize(muzzle - brow);
        // The strap's radius shrinks by the same 0.055 as the pole of the head, from 0.185 against
        // 0.17, so it stands 0.015 off the coat wherever t puts it. Change both together.
        foreach (var t in (ReadOnlySpan<float>)[0.35f, 0.75f])
            Pole(Mix(brow, muzzle, t) - along * 0.022f, Mix(brow, muzzle, t) + along * 0.022f, 0.185f - 0.055f * t, 0.185f - 0.055f * t, bridle, 14);
        Ball(V(0, -0.30f, 0.08f), V(0.05f, 0.03f, 0.05f), Wear.Gold, rows: 7);
    }

    protected virtual Material MaterialOf(Armour armour) => armour switch
    {
        Armour.Leather => Wear.Leather,
        Armour.Mail => Wear.Mail,
        Armour.Bands => Wear.Bands,
        Armour.Scales => Wear.Scales,
        Armour.Linen => Wear.Linen,
        Armour.Muscle => Wear.Bronze,
        Armour.Fur => Wear.Fur,
        _ => Cloth,
    };

    private void Cape()
    {
        const int folds = 7;
        Vector3 On(int i, float y, float z, float width) => V((i / (float)folds - 0.5f) * 0.68f * width, y, z);
        for (var i = 0; i < folds; i++)
        {
            // The hem swings with the sine of the edge's number. The right edge of fold i is the
            // left edge of fold i + 1, so neighbours meet without a gap; only the hem waves, as
            // the top stays at y 0.20.
            var (left, right) = (0.05f * Sin(i * 1.7f), 0.05f * Sin((i + 1) * 1.7f));
            var (a, b) = (On(i, 0.34f + left, -0.55f, 1.35f), On(i + 1, 0.34f + right, -0.55f, 1.35f));
            var (c, d) = (On(i + 1, 0.20f, 0.60f, 1), On(i, 0.20f, 0.60f, 1));
            var inside = V(0, -0.01f, 0);
            // The two quads take the corners in opposite order and so face opposite ways, one for
            // each side of the cloth. The second lies 0.01 closer to the body, so they don't
            // coincide.
            Quad(b, a, d, c, Cloth, 3);
            Quad(a + inside, b + inside, c + inside, d + inside, Cloth, 3);
        }
        Ball(V(-0.22f, -0.16f, 0.60f), V(0.05f, 0.04f, 0.05f), Wear.Gold);
        Turned(0, 0, [(0.30f, 0.52f), (0.27f, 0.66f), (0.16f, 0.70f)], Cloth, 20, width: 1.08f, depth: 0.86f);
    }

    private static readonly Material ManeHairs = Stock.Leaf("#2a1c14", "#4a3626", "#c9a878");
}
