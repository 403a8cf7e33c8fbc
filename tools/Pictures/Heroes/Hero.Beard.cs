/*
 * Builds beards from two parts: a solid that follows the distances of the head, and single locks
 * laid over it or hung alone. Beard chooses the mixture for a kind, while FullBeard and Moustache
 * fit theirs to the face through shape. The front is towards negative Y, and heights below the
 * mouth are more negative.
 */
namespace Velmora.Pictures;

internal sealed partial class Hero
{
    private const float MouthHeight = -0.52f;

    /// <summary>0 short, 1 pointed, 2 moustache, 3 goatee, 4 long with rings, 5 whiskers.</summary>
    private void Beard(int kind)
    {
        // Kinds from 6 on start again: 6 looks like 0.
        switch (kind % 6)
        {
            case 0:
                FullBeard(0.055f, 0.02f, -0.40f);
                Moustache(1.05f, 0.02f, 0.075f);
                break;
            case 1:
                FullBeard(0.09f, 0.34f, -0.36f);
                Moustache(1.25f, 0.08f, 0.09f);
                break;
            case 2:
                Moustache(1.35f, 0.10f, 0.085f);
                break;
            case 3:
                Moustache(1, 0, 0.06f);
                for (var i = 0; i < 12; i++)
                {
                    // Runs from about -0.68 to 0.68, so the goatee is 0.27 wide at its root and
                    // narrows to less than 0.10 at the tip.
                    var x = Sin((i / 11f - 0.5f) * 1.5f);
                    Lock(0.075f, 0.03f, V(x * 0.20f, -0.76f, -0.76f), V(x * 0.18f, -0.84f, -0.95f), V(x * 0.07f, -0.80f, -1.24f));
                }
                break;
            case 4:
                FullBeard(0.09f, 0.62f, -0.36f);
                Moustache(1.4f, 0.20f, 0.09f);
                Pair(side => Turned(side * 0.17f, -0.72f, [(0.09f, -1.42f), (0.10f, -1.36f), (0.09f, -1.30f)], Wear.Gold, 10));
                break;
            default:
                Pair(side =>
                {
                    for (var i = 0; i < 4; i++)
                        Lock(0.06f, 0.02f, V(side * (0.28f + 0.03f * i), -0.80f, MouthHeight + 0.05f), V(side * (0.36f + 0.02f * i), -0.74f, MouthHeight - 0.20f), V(side * (0.36f + 0.02f * i), -0.66f, 0.05f * i - 1.18f));
                });
                Moustache(1.1f, 0.05f, 0.07f);
                break;
        }
    }

    private void Moustache(float width, float drop, float thickness) => Pair(side =>
    {
        // Finds the face at this height and goes 0.05 before it, so that the hair does not sink
        // into the skin.
        Vector3 On(float x, float z) => V(side * MathF.Min(x, 0.50f), shape.Front(x, z) - 0.05f, z);
        for (var i = 0; i < 4; i++)
            Lock(thickness, 0.018f, On(0.015f, MouthHeight + 0.135f - 0.014f * i), On(0.13f * width, MouthHeight + 0.105f - 0.026f * i), On(0.26f * width, MouthHeight + 0.02f - drop * 0.4f - 0.024f * i), On(0.34f * width, MouthHeight - 0.09f - drop - 0.02f * i));
    });

    /// <param name="length">How far it hangs below the chin.</param>
    /// <param name="top">Where it begins on the cheeks.</param>
    private void FullBeard(float thickness, float length, float top)
    {
        Solid(p =>
        {
            var x = MathF.Abs(p.X);
            // Positive above the edge of the beard. Beyond 0.30 from the middle the edge climbs
            // towards the ears: at 0.70 it is 0.30 higher.
            var above = p.Z - top - 0.75f * MathF.Max(0, x - 0.30f);
            // The thickness grows from almost nothing at the edge to its full value 0.22 below, so
            // that no step shows on the cheek.
            var distance = MathF.Min(shape.Plain(p), shape.Head(p)) - thickness * Step(-0.02f, 0.22f, -above) - 0.008f;
            distance = MathF.Max(MathF.Max(distance, above * 0.85f), (p.Y - 0.18f) * 0.9f);
            // Cuts an opening for the mouth out of the solid.
            distance = MathF.Max(distance, -Distance.Ellipsoid(p with { X = x }, V(0, -0.85f, MouthHeight - 0.005f), V(0.20f, 0.3f, 0.085f)));
            return distance + Groove(MathF.Atan2(p.X, 0.05f - p.Y) * 15 + Sin(p.Z * 5) / 2, 0.022f);
        }, V(-1, -1.2f, -1.5f), V(1, 0.4f, 0.3f), 0.032f * coarseness, hair);
        for (var i = 0; i < 44; i++)
        {
            var angle = (i / 43f - 0.5f) * 2.7f;
            var (x, y) = (Sin(angle), Cos(angle));
            var (root, chin) = (V(x * 0.60f, -0.10f - y * 0.56f, -0.62f - 0.18f * y), V(x * 0.60f, -0.14f - y * 0.66f, -0.86f - 0.20f * y));
            // The locks are longest in the middle, where y is 1 and the whole length counts; at
            // the sides y is about 0.22 and half of it remains.
            var end = V(x * (0.46f - 0.1f * length) + Any(-0.04f, 0.04f), -0.16f - y * 0.66f, -1.02f - length * (0.35f + 0.65f * y) + Any(-0.05f, 0.05f));
            Lock(0.105f, 0.04f, root, chin, (chin + end) / 2 - V(0, 0.03f, 0), end);
        }
    }
}
