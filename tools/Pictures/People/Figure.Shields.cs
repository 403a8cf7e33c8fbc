/*
 * Builds the shield of a figure as a bent plate with a rim and a boss. Bear picks an outline and a
 * painting rule for the kind of shield and hands both to Plate, which makes the mesh. Plate wraps
 * the rule in a material and gives the faces their flat positions as coordinates, so U and V in a
 * rule are model units from the middle. Shield.None matches no case and builds nothing.
 */
namespace Velmora.Pictures;

public enum Shield
{
    None,
    Curved,
    Round,
    Oval,
    Tall,
    Hexagon,
    Small,
    Great,
    Wicker,
}

/// <summary>Shields look to -y.</summary>
public partial class Figure
{
    private static readonly Vector3 Pale = Light("#f0dfb4"), Ray = Light("#f0c04a"), BronzeRim = Light("#c9923e"), WickerDark = Light("#8a6334"), WickerLight = Light("#c99a56");

    public void Bear(Shield shield)
    {
        // Read once here, so setting Cloth after this call does not repaint a shield already
        // built.
        var cloth = Cloth.A;
        switch (shield)
        {
            case Shield.Curved:
                Plate(0.30f, 0.46f, squareness: 8, bend: 0.16f, (ref Surface p) =>
                {
                    // The absolute values mirror one quarter into all four: a slanted band and
                    // half of an upright bar. At z = 0.2 the middle of the band lies at x = 0.134.
                    var (x, z) = (MathF.Abs(p.U), MathF.Abs(p.V));
                    var isRay = z > 0.12f && (MathF.Abs(x - z * 0.42f - 0.05f) < 0.022f || (x < 0.03f && z < 0.36f));
                    p.Color = isRay ? Ray : cloth;
                    p.Gloss = 0.2f;
                });
                break;
            case Shield.Oval or Shield.Tall:
                Plate(0.27f, shield == Shield.Tall ? 0.50f : 0.42f, 2, 0.08f, (ref Surface p) =>
                {
                    // The radius shifts the phase, so the four sectors wind into a spiral: 0.2
                    // further out, their borders have turned by 1.4 radians.
                    var (angle, radius) = (MathF.Atan2(p.V * 0.6f, p.U), MathF.Sqrt(p.U * p.U + p.V * p.V * 0.4f));
                    p.Color = Sin(angle * 2 + radius * 14) > 0 ? cloth : Pale;
                });
                break;
            case Shield.Hexagon:
                Plate(0.27f, 0.40f, 0, 0.06f, (ref Surface p) => p.Color = MathF.Abs(p.U) < 0.05f || MathF.Abs(p.V) < 0.05f ? Pale : cloth);
                break;
            case Shield.Wicker:
                Plate(0.27f, 0.33f, 2, 0.06f, static (ref Surface p) => p.Color = Mix(WickerDark, WickerLight, 0.5f + 0.5f * Sin(p.U * 90) * Sin(p.V * 90)));
                break;
            case Shield.Great:
                const float size = 0.39f;
                Plate(size, size, 2, 0.05f, (ref Surface p) =>
                {
                    // Dividing by size makes the radius 1 at the edge. The cosine peaks eight
                    // times around, and the bar it must pass rises from about 0.30 at radius 0.36
                    // to 0.76 at 0.78, so the rays narrow outwards.
                    var (radius, rays) = (MathF.Sqrt(p.U * p.U + p.V * p.V) / size, Cos(MathF.Atan2(p.V, p.U) * 8));
                    p.Color = radius < 0.34f || (radius is > 0.36f and < 0.78f && rays > radius * 1.1f - 0.1f) ? Ray : radius > 0.86f ? BronzeRim : cloth;
                    p.Gloss = 0.6f;
                });
                break;
            case Shield.Round or Shield.Small:
                var round = shield == Shield.Small ? 0.23f : 0.33f;
                // Adding a half centres the quarters on the axes. The angles −π and π give 0 and
                // 4, both even, so no seam shows where the angle wraps.
                Plate(round, round, 2, 0.05f, (ref Surface p) => p.Color = ((int)MathF.Floor((MathF.Atan2(p.V, p.U) + MathF.PI) / (MathF.PI / 2) + 0.5f) & 1) == 0 ? cloth : Pale);
                break;
        }
    }

    private delegate void Paint(ref Surface point);

    /// <param name="squareness">2 for an oval, more for a rounded rectangle, 0 for six corners.</param>
    /// <param name="bend">How far the sides bend back.</param>
    private void Plate(float width, float height, float squareness, float bend, Paint paint)
    {
        const int sides = 28;
        const int rings = 4;
        var material = new Material((Material _, ref Surface point) => paint(ref point)) { Relief = 0 };
        Vector2 Outline(int i)
        {
            var angle = i * MathF.Tau / sides;
            var (x, z) = (Cos(angle), Sin(angle));
            // How far the outline is overshot in this direction; dividing by it puts the point on
            // the outline. For six corners the greatest of three sines gives straight edges, and
            // at angle 0 it is 0.866, so the side corners stand at 1.155 times the width.
            var reach = squareness > 0
                ? MathF.Pow(MathF.Pow(MathF.Abs(x), squareness) + MathF.Pow(MathF.Abs(z), squareness), 1 / squareness)
                : MathF.Max(MathF.Abs(z), MathF.Max(MathF.Abs(Sin(angle - MathF.PI / 3)), MathF.Abs(Sin(angle + MathF.PI / 3))));
            return new Vector2(x * width, z * height) / reach;
        }
        // The bend grows with the square of x: with 0.16, y goes from -0.10 in the middle to 0.06
        // at x = width.
        Vector3 On(Vector2 p) => V(p.X, bend * p.X * p.X / (width * width) - 0.10f, p.Y);
        for (var i = 0; i < sides; i++)
        {
            var (a, b) = (Outline(i), Outline(i + 1));
            // Several rings let the plate follow the bend, which a single flat triangle from
            // middle to rim could not.
            for (var ring = 0; ring < rings; ring++)
            {
                var (inner, outer) = (ring / (float)rings, (ring + 1) / (float)rings);
                // The innermost ring shrinks to a point in the middle, so there one triangle per
                // side is enough.
                if (ring > 0)
                    Face(On(a * inner), On(b * inner), On(b * outer), a * inner, b * inner, b * outer, material, 5);
                Face(On(a * inner), On(b * outer), On(a * outer), a * inner, b * outer, a * outer, material, 5);
            }
            Beam(On(a), On(b), 0.045f, 0.05f, Rim, Flat);
        }
        Ball(V(0, -0.12f, 0), V(width * 0.28f, 0.07f, width * 0.28f), Rim, rows: 10);
    }
}
