/*
 * Builds the hair in the style that look.Hair picks. Features calls BackHair for what hangs behind
 * the head and then, unless a hood or helmet covers it, FrontHair, which lays the cap and goes on
 * to the locks of the style. Volumes are distance functions given to Solid, where MathF.Max cuts
 * and Distance.Join blends; strands are tubes, many of them made by Lock. Places on the head come
 * from HeroShape.OnSkull, as an angle down from the crown, an angle around from the front and a
 * height above the skull.
 */
namespace Velmora.Pictures;

/// <summary>Hair is a thicker skull above the hairline, with locks laid on it.</summary>
internal sealed partial class Hero
{
    private const int Bald = 0;
    private const int Short = 1;
    private const int SweptBack = 2;
    private const int Long = 3;
    private const int Curls = 4;
    private const int Crest = 5;
    private const int Plaits = 6;
    private const int Knot = 7;
    private const int Styles = 8;

    /// <summary>
    /// Numbers past the last style wrap round, so 10 gives SweptBack. Styles is the count and has
    /// to grow with the list, which changes what larger numbers show.
    /// </summary>
    private int Style => look.Hair % Styles;

    private Material MakeHair(Vector3 color) => new((Material _, ref Surface point) =>
    {
        var p = OnHead(point.Place);
        var around = MathF.Atan2(p.X, 0.1f - p.Y);
        // The noise changes at least ten times faster around the head than down it, which draws it
        // out into strands; a coarse and a fine layer count half each.
        var strands = Spots(around * 14 + p.Y * 3, p.Z * 1.4f + 3, 5) * 0.5f + Spots(around * 34 + p.X * 5, p.Z * 2.2f, 6) * 0.5f;
        point.Color = Mix(color * 0.62f, color * 1.60f, strands);
        point.Height = strands * 0.05f;
        point.Gloss = 0.30f;
    })
    {
        Grain = 0.012f * scale,
        Joint = Joint.Flesh,
    };

    /// <summary>What falls over neck and shoulders.</summary>
    private void BackHair()
    {
        if (Style is not (Long or Curls or Plaits))
            return;
        const float top = 0.35f;
        // The hair ends at top − length: −0.95 for Long, −0.60 for Curls and −1.20 for Plaits. The
        // locks further down start from the same end.
        var length = Style == Long ? 1.30f : Style == Curls ? 0.95f : 1.55f;
        Solid(p =>
        {
            // Zero at the back, unlike in MakeHair, so the seam of the angle falls at the front,
            // where the hair is cut open for the face.
            var around = MathF.Atan2(p.X, p.Y - 0.02f);
            var down = Clamp((top - p.Z) / length);
            var (width, depth) = (0.90f + 0.10f * down - 0.30f * down * down * down, 0.80f + 0.06f * down - 0.22f * down * down * down);
            var distance = MathF.Max((new Vector2(p.X / width, (p.Y - 0.26f) / depth).Length() - 1) * 0.75f, p.Z - 0.42f);
            distance = Distance.Join(distance, Distance.Ellipsoid(p, V(0, 0.16f, 0.34f), V(0.88f, 0.98f, 0.88f)), 0.12f);
            // Cuts the lower edge in waves. The next cut takes away what lies in front of y =
            // 0.02, give or take 0.10, and so keeps the face free.
            distance = MathF.Max(distance, (top - length - p.Z + 0.10f * Sin(around * 9)) * 0.8f);
            distance = MathF.Max(distance, 0.02f - p.Y - 0.10f * Sin(p.Z * 5));
            return distance + Groove(around * 13 + p.Z * 0.8f, 0.035f);
        }, V(-1.2f, -0.3f, -1.7f), V(1.2f, 1.35f, 1.3f), 0.035f * coarseness, hair);
        for (var i = 0; i < 26; i++)
        {
            // Runs from −1.6 to 1.6 radians, about half a circle round the back; the tips hang
            // below the cut edge and break it up.
            var angle = (i / 25f - 0.5f) * 3.2f;
            var (x, y, end) = (Sin(angle), Cos(angle), top - length);
            Lock(0.13f, 0.03f, V(x * 0.92f, 0.24f + y * 0.80f, end + 0.75f), V(x * 0.90f, 0.24f + y * 0.80f, end + 0.32f), V(x * (0.80f + Any(-0.06f, 0.06f)), 0.24f + y * 0.72f, end - 0.02f), V(x * (0.74f + Any(-0.1f, 0.1f)), 0.24f + y * 0.66f, end - 0.24f + Any(-0.08f, 0.08f)));
        }
    }

    private void FrontHair(bool isUnderHat)
    {
        if (Style == Bald)
            return;
        Cap();
        // Under a hat only the cap is left, without locks that would stand out from it. BackHair
        // is called on its own and stays.
        if (isUnderHat)
            return;
        switch (Style)
        {
            case Short:
                for (var i = 0; i < 30; i++)
                {
                    var around = (i / 29f - 0.5f) * 2.3f;
                    var down = 0.93f + 0.05f * around * around;
                    Lock(0.080f, 0.015f, HeroShape.OnSkull(down - 0.46f, around * 0.80f - 0.08f, 0.055f), HeroShape.OnSkull(down - 0.20f, around * 0.95f + 0.02f, 0.085f), HeroShape.OnSkull(down + Any(-0.02f, 0.10f), around + Any(0.05f, 0.20f), 0.030f));
                }
                break;
            case SweptBack:
                Sweep();
                break;
            case Long or Plaits:
                Pair(LongHair);
                break;
            case Curls:
                for (var i = 0; i < 150; i++)
                    Curl(i);
                break;
            case Crest:
                for (var i = 0; i < 24; i++)
                    CrestRow(i / 23f);
                break;
            case Knot:
                TiedUp();
                break;
        }
    }

    /// <summary>Lies on the skull and thins out towards the hairline.</summary>
    private void Cap()
    {
        var thickness = Style == Crest ? 0.012f : Style == Short ? 0.06f : 0.085f;
        var isParted = Style is Long or Plaits;
        Solid(p =>
        {
            var x = MathF.Abs(p.X);
            // The height of the hairline: for a man 0.64 in the middle and 0.535 at x = 0.5. A
            // parting adds a narrow peak of 0.10 that has almost faded at x = 0.3.
            var line = (look.IsWoman ? 0.62f : 0.64f) - 0.42f * x * x + (isParted ? 0.10f * MathF.Exp(x * x * -40) : 0);
            var front = (p.Z - line) * 0.85f + MathF.Max(0, p.Y + 0.45f) * 1.1f;
            var side = p.Y < 0.10f ? p.Z + (p.Y + 0.42f) * 0.55f : p.Z + 0.20f + MathF.Max(0, p.Y - 0.12f) * 1.9f;
            // Positive only where a point is past both the forehead line and the side line.
            // Thickness and grooves grow with it, and the last Max removes the cap where it is
            // negative.
            var inside = MathF.Min(front, side);
            // The grooves follow the combing: front to back for Knot and SweptBack, downwards for
            // Short, and from the middle to the sides for the others.
            var groove = Style switch
            {
                Knot or SweptBack => Groove(MathF.Atan2(p.X, p.Z - 0.1f) * 15, 0.020f),
                Short => Groove(MathF.Atan2(p.X, 0.35f - p.Y) * 17 + Sin(p.Z * 7), 0.016f),
                _ => Groove(p.Y * 17 + x * 2, 0.016f),
            };
            var distance = MathF.Min(HeroShape.SkullDistance(p), shape.Plain(p) + 0.012f);
            return MathF.Max(distance - thickness * Step(-0.01f, 0.20f, inside) - 0.010f + groove * Step(0, 0.2f, inside), inside * -0.75f);
        }, V(-1.05f, -1.15f, -0.75f), V(1.05f, 1.25f, 1.35f), 0.027f * coarseness, hair);
    }

    private void Sweep()
    {
        for (var i = 0; i < 34; i++)
        {
            var around = (i / 33f - 0.5f) * 2.5f;
            var (down, lift) = (0.98f + 0.07f * around * around, 0.17f * MathF.Exp(around * around * -1.1f));
            // In the middle, down − 0.95 is only 0.03; the floor of 0.06 keeps the ends off the
            // crown, where the angle around loses its meaning.
            Lock(0.115f + Any(-0.01f, 0.02f), 0.03f, HeroShape.OnSkull(down, around, 0), HeroShape.OnSkull(down - 0.20f, around * 0.96f + 0.08f, 0.09f + lift), HeroShape.OnSkull(down - 0.55f, around * 0.9f + 0.26f, 0.13f + lift * 1.15f), HeroShape.OnSkull(MathF.Max(0.06f, down - 0.95f), around * 0.8f + 0.6f, 0.10f + lift / 2));
        }
        for (var i = 0; i < 26; i++)
        {
            // Runs from 1.3 to 5.0 radians, from one side round the back to the other, and covers
            // what the first row leaves open.
            var around = 1.3f + i / 25f * 3.7f;
            Lock(0.12f, 0.03f, HeroShape.OnSkull(0.15f, around * 0.8f, 0.07f), HeroShape.OnSkull(0.6f, around, 0.10f), HeroShape.OnSkull(1.05f, around, 0.10f), HeroShape.OnSkull(1.48f + Any(-0.05f, 0.08f), around, 0.05f));
        }
    }

    /// <summary>One half of hair that is parted in the middle.</summary>
    private void LongHair(int side)
    {
        for (var i = 0; i < 16; i++)
        {
            var t = i / 15f;
            var y = (t * 1.2f - 0.62f) * 0.98f + 0.05f;
            // Follows the curve of the skull along the parting. The first lock starts at 0.76
            // instead of about 0.94, so that it begins lower, near the hairline.
            var part = V(side * 0.01f, y, i == 0 ? 0.76f : 0.37f + 0.84f * MathF.Sqrt(MathF.Max(0, 1 - (y - 0.12f) * (y - 0.12f) / 0.865f)));
            var around = side * (0.92f + t * 1.5f);
            Lock(0.12f, 0.07f, part, HeroShape.OnSkull(0.62f, around * 0.86f, 0.125f), HeroShape.OnSkull(1.05f, around, 0.13f), HeroShape.OnSkull(1.50f, around * 1.02f, 0.13f), V(Sin(around) * 0.93f, 0.16f - Cos(around) * 0.86f, -0.42f));
        }
        // Strands that frame the face.
        for (var i = 0; i < 4; i++)
            Lock(0.10f, 0.03f, V(side * 0.03f, 0.05f * i - 0.70f, 0.80f + 0.03f * i), V(side * (0.52f + 0.02f * i), 0.08f * i - 0.70f, 0.52f), V(side * (0.82f + 0.02f * i), 0.10f * i - 0.42f, 0.02f), V(side * (0.80f + 0.05f * i), 0.14f * i - 0.30f, -0.55f), V(side * (0.76f + 0.07f * i), 0.16f * i - 0.26f, (Style == Plaits ? -1.25f : -1.02f) + Any(-0.08f, 0.08f)));
        if (Style != Plaits)
            return;
        // Nine balls 0.12 apart, from −0.55 down to −1.51, sway a little in x; the gold one ends
        // the plait at −1.62.
        for (var i = 0; i < 9; i++)
            Ball(V(side * (0.80f + 0.03f * Sin(i * 1.3f)), -0.34f, -0.55f - 0.12f * i), new Vector3(0.085f), hair, 0.05f, 3, 9);
        Ball(V(side * 0.80f, -0.34f, -1.62f), V(0.07f, 0.07f, 0.05f), Wear.Gold, rows: 9);
    }

    private void Curl(int number)
    {
        // Counts the points of the line: seven points 1.15 radians apart make a little more than
        // one turn.
        const int turns = 7;
        // Equal steps in the cosine give equal areas, and the golden angle keeps neighbours apart,
        // so the curls spread evenly. Number 0 lies 0.09 radians from the crown, number 149 lies
        // 1.87 from it. The 150 has to match the loop in FrontHair.
        var (down, around) = (MathF.Acos(1 - 1.30f * (number + 0.5f) / 150), number * 2.39996f);
        // Brings the growing angle back to between −π and π, so that its size tells how far the
        // curl is from the front. Low curls there are left out to keep the face free.
        var front = MathF.Abs(MathF.IEEERemainder(around, MathF.Tau));
        if (front < 1.15f && down > 1 + 0.1f * front)
            return;
        var middle = HeroShape.OnSkull(down, around, 0.10f);
        var out_ = Vector3.Normalize(middle - V(0, 0.12f, 0.3f));
        var side = Vector3.Normalize(Vector3.Cross(out_, V(0.3f, 0.2f, 1)));
        var up = Vector3.Cross(out_, side);
        var size = 0.085f * Any(0.85f, 1.2f);
        var line = new Vector3[turns];
        for (var i = 0; i < turns; i++)
            line[i] = middle + (side * Cos(i * 1.15f) + up * Sin(i * 1.15f)) * (size * (1 - 0.06f * i)) + out_ * (0.012f * i);
        Tube(line, static t => 0.052f * MathF.Sqrt(MathF.Max(0.01f, Sin(MathF.PI * (0.12f + 0.88f * t)))), hair, 14, 7);
    }

    private void CrestRow(float t)
    {
        // Runs from −1.05 above the forehead, through 0 straight up, to 2.25 at the back of the
        // head.
        var angle = t * 3.3f - 1.05f;
        var way = V(0, Sin(angle), Cos(angle));
        var root = V(0, 0.12f, 0.30f) + way * V(0, 0.93f, 0.84f);
        var height = Sin(t * 3.1f);
        for (var side = -1; side <= 1; side++)
            Lock(0.095f, 0.02f, root + V(side * 0.075f, 0, 0) - way * 0.05f, root + V(side * 0.10f, 0.03f, 0) + way * 0.16f, root + V(side * 0.085f, 0.11f, 0) + way * (0.34f + 0.07f * height), root + V(side * 0.06f, 0.20f, 0) + way * (0.42f + 0.08f * height));
    }

    /// <summary>All hair goes up into a knot with a golden band.</summary>
    private void TiedUp()
    {
        for (var i = 0; i < 40; i++)
        {
            var around = (i / 39f - 0.5f) * 5.4f;
            // In front the roots follow the hairline; at the sides and back they drop to 1.50. The
            // locks all end on a small circle under the knot.
            var down = MathF.Abs(around) < 1.2f ? 0.98f + 0.05f * around * around : 1.50f;
            Lock(0.115f, 0.05f, HeroShape.OnSkull(down, around, 0.005f), HeroShape.OnSkull(down * 0.78f, around * 0.98f, 0.085f), HeroShape.OnSkull(down * 0.46f, around * 0.94f + 0.02f, 0.115f), V(0.10f * Sin(around), 0.52f - 0.10f * Cos(around), 1.13f));
        }
        for (var i = 0; i < 9; i++)
        {
            var start = i * MathF.Tau / 9;
            Tube([.. Enumerable.Range(0, 6).Select(j => V(Cos(start + j * 0.75f) * 0.20f, 0.56f + Sin(start + j * 0.75f) * 0.20f, 1.19f + 0.27f * Sin(j * 0.6f)))], static t => 0.105f * MathF.Sqrt(MathF.Max(0.01f, Sin(MathF.PI * (0.1f + 0.9f * t)))), hair);
        }
        Ball(V(0, 0.56f, 1.28f), V(0.24f, 0.24f, 0.20f), hair, rows: 12);
        // Thirteen points over twelve steps bring the last back to the first, which closes the
        // ring.
        Tube([.. Enumerable.Range(0, 13).Select(static i => OnCircle(i, 12, 0.27f) + V(0, 0.56f, 1.12f))], static _ => 0.04f, Wear.Gold, 36, 8);
        Pair(side => Lock(0.05f, 0.015f, V(side * 0.70f, -0.42f, 0.36f), V(side * 0.82f, -0.42f, 0.05f), V(side * 0.78f, -0.46f, -0.35f), V(side * 0.84f, -0.42f, -0.66f)));
    }

    /// <summary>A flat lock that lies on the head and gets thinner.</summary>
    private void Lock(float from, float to, params Vector3[] line) =>
        Tube(line, t => Mix(from, to, t) * MathF.Sqrt(MathF.Max(0.0005f, Sin(MathF.PI * (0.025f + 0.975f * t)))), hair, 13, 9, 0.62f, V(0, 0.15f, 0.1f));

    /// <summary>
    /// Swings between −0.6 and 0.4 of depth. Added to a distance, a depth of 0.035 moves the
    /// surface out by up to 0.021 and in by up to 0.014.
    /// </summary>
    private static float Groove(float place, float depth) => depth * (MathF.Abs(Sin(place)) - 0.6f);
}
