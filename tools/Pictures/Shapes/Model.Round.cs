/*
 * Builds round bodies out of triangles. Most shapes set points on rings around an axis, a middle
 * or a bent line and hand each cell between two rings to Face as two triangles, corners
 * anticlockwise as seen from outside; Leaves scatters loose pairs of triangles instead. Post, Disc
 * and the ball with a single radius only fill in arguments for Pole, Turned and the fuller Ball,
 * and Tube asks Bend for points on its line. A body takes one seed from NextSeed, Leaves one per
 * leaf. What should look round gives Face a normal for each corner, what should look flat gives
 * none.
 */
namespace Velmora.Pictures;

public partial class Model
{
    /// <summary>
    /// In radians, about 137.5 degrees. Turning by it from leaf to leaf keeps the leaves from
    /// lining up in columns.
    /// </summary>
    private const float GoldenAngle = 2.39996f;

    /// <summary>A pole, a log or a cone from one point to another. The pattern runs along it.</summary>
    public void Pole(Vector3 a, Vector3 b, float radiusA, float radiusB, Material material, int sides = 10, Material? ends = null)
    {
        // The two points must differ, or there is no direction to normalize and the corners become
        // NaN.
        var along = Vector3.Normalize(b - a);
        // A pole that is nearly upright takes Y as its helper, because the cross product with Z
        // would shrink to nothing.
        var x = Vector3.Normalize(Vector3.Cross(MathF.Abs(along.Z) > 0.9f ? Vector3.UnitY : Vector3.UnitZ, along));
        var y = Vector3.Cross(along, x);
        var (length, seed) = ((b - a).Length(), NextSeed());
        for (var i = 0; i < sides; i++)
        {
            var (from, to) = (i * MathF.Tau / sides, (i + 1) * MathF.Tau / sides);
            var (n0, n1) = (x * Cos(from) + y * Sin(from), x * Cos(to) + y * Sin(to));
            var (p0, p1, q0, q1) = (a + n0 * radiusA, a + n1 * radiusA, b + n0 * radiusB, b + n1 * radiusB);
            // Both ends measure the pattern by the radius at a, so its lines run straight along a
            // cone instead of drawing together. With radius 0.5 and 10 sides each strip is 0.314
            // wide from end to end.
            var (low, high) = (from * radiusA, to * radiusA);
            Face(p0, p1, q1, new(0, low), new(0, high), new(length, high), material, seed, n0, n1, n1);
            Face(p0, q1, q0, new(0, low), new(length, high), new(length, low), material, seed, n0, n1, n0);
            Face(b, q0, q1, default, new(Cos(from) * radiusB, Sin(from) * radiusB), new(Cos(to) * radiusB, Sin(to) * radiusB), ends ?? material, seed);
            // The corners go round the other way than at b, since this end looks back along the
            // pole.
            Face(a, p1, p0, default, new(Cos(to) * radiusA, Sin(to) * radiusA), new(Cos(from) * radiusA, Sin(from) * radiusA), ends ?? material, seed);
        }
    }

    public void Post(float x, float y, float z0, float z1, float radius, Material material, int sides = 7) =>
        Pole(V(x, y, z0), V(x, y, z1), radius, radius * 0.88f, material, sides);

    /// <summary>A turned body: its outline as radius and height, from the foot up. Uneven ones are drawn by a shaky hand.</summary>
    public void Turned(float x, float y, (float Radius, float Height)[] outline, Material material, int sides = 12, bool isSmooth = true, float uneven = 0, float width = 1, float depth = 1)
    {
        var seed = NextSeed();
        // The pattern is as wide everywhere as at the widest ring, so its columns stay upright
        // where the body narrows.
        var widest = outline.Max(static point => point.Radius);
        var slopes = new Vector2[outline.Length - 1];
        for (var j = 0; j < slopes.Length; j++)
            slopes[j] = new(outline[j + 1].Radius - outline[j].Radius, outline[j + 1].Height - outline[j].Height);
        var length = 0f;
        for (var j = 0; j < slopes.Length; j++)
        {
            var (low, high, step) = (outline[j], outline[j + 1], slopes[j].Length());
            // A point given twice has no direction to normalize. Leaving the piece out adds
            // nothing to the length, so the pattern goes on unbroken.
            if (step < 1e-6f)
                continue;
            var (lowSlope, highSlope) = (Bend(j, j - 1), Bend(j, j + 1));
            for (var i = 0; i < sides; i++)
            {
                var (a, b, c, d) = (On(i, low, j), On(i + 1, low, j), On(i + 1, high, j + 1), On(i, high, j + 1));
                var (left, right) = (i * MathF.Tau / sides * widest, (i + 1) * MathF.Tau / sides * widest);
                var (pa, pb, pc, pd) = (new Vector2(left, length), new Vector2(right, length), new Vector2(right, length + step), new Vector2(left, length + step));
                if (isSmooth)
                {
                    Face(a, b, c, pa, pb, pc, material, seed, Out(i, lowSlope), Out(i + 1, lowSlope), Out(i + 1, highSlope));
                    Face(a, c, d, pa, pc, pd, material, seed, Out(i, lowSlope), Out(i + 1, highSlope), Out(i, highSlope));
                }
                else
                {
                    // Each side has its own seed and no normals, so it stands as a separate flat
                    // face.
                    Face(a, b, c, pa, pb, pc, material, seed + i);
                    Face(a, c, d, pa, pc, pd, material, seed + i);
                }
            }
            length += step;
        }

        // Gentle bends of the outline are smooth, sharp ones stay edges.
        Vector2 Bend(int piece, int next)
        {
            // The cosine of about 44 degrees. Below that angle both pieces come to the same sum at
            // their common point, so their normals agree and no edge shows.
            const float sharp = 0.72f;
            var own = Vector2.Normalize(slopes[piece]);
            // The first and last pieces have no neighbour. A point given twice also ends here, and
            // so keeps an edge even in a gentle bend.
            if (next < 0 || next >= slopes.Length || slopes[next].Length() < 1e-6f)
                return own;
            var other = Vector2.Normalize(slopes[next]);
            return Vector2.Dot(own, other) > sharp ? Vector2.Normalize(own + other) : own;
        }

        Vector3 On(int i, (float Radius, float Height) point, int j)
        {
            // The remainder gives the last column the same chance as the first, which closes the
            // ring. j counts points of the outline, not pieces, so the pieces above and below meet
            // in the same uneven ring.
            var around = OnCircle(i, sides, point.Radius * (1 + uneven * (Chance(i % sides, j, seed) - 0.5f)));
            return new(x + around.X * width, y + around.Y * depth, point.Height);
        }

        // The slope turned by a right angle: a wall going straight up (0, 1) looks outwards, a
        // piece running inwards (-1, 0) looks up. This holds only for outlines given from the foot
        // up.
        Vector3 Out(int i, Vector2 slope) => OnCircle(i, sides, slope.Y) + V(0, 0, -slope.X);
    }

    /// <summary>
    /// An outline that runs inwards at one height looks straight up, so the disc has no underside.
    /// </summary>
    public void Disc(float x, float y, float z, float radius, Material material, int sides = 12) =>
        Turned(x, y, [(radius, z), (0.001f, z)], material, sides);

    /// <summary>A ball or an egg, smooth or with dents. What would lie under <paramref name="floor"/> (−1 to 1) is pressed flat.</summary>
    public void Ball(Vector3 middle, Vector3 radii, Material material, float dents = 0, float dentSize = 1.6f, int rows = 8, float floor = -1)
    {
        // Twice as many columns as rows make both steps equal: 22.5 degrees with 8 rows.
        var (columns, seed) = (rows * 2, NextSeed());
        var points = new Vector3[(rows + 1) * columns];
        for (var i = 0; i <= rows; i++)
        {
            for (var j = 0; j < columns; j++)
            {
                var ring = MathF.Sin(MathF.PI * i / rows);
                var way = OnCircle(j, columns, ring) + V(0, 0, MathF.Cos(MathF.PI * i / rows));
                // Dents depend on the direction alone, so all columns meet in one point at the
                // poles. The seed shifts the place in Clouds, which gives other balls other dents.
                var out_ = dents > 0 ? 1 + dents * 2 * (Clouds(way * dentSize + V(seed % 97, seed % 31, seed % 13)) - 0.5f) : 1;
                var point = way * out_ * radii;
                // Points are still measured from the middle here: a floor of -0.5 with a height
                // radius of 2 lets nothing below -1. At -1 nothing is pressed, not even dents that
                // bulge lower.
                point.Z = MathF.Max(point.Z, floor > -1 ? floor * radii.Z : point.Z);
                points[i * columns + j] = point;
            }
        }
        Vector3 At(int i, int j) => points[Math.Clamp(i, 0, rows) * columns + (j + columns) % columns];
        Vector3 Out(int i, int j)
        {
            var normal = Vector3.Cross(At(i + 1, j) - At(i - 1, j), At(i, j + 1) - At(i, j - 1));
            // At the poles the neighbours along the ring coincide and the product vanishes; the
            // point itself, seen from the middle, then tells the way out.
            if (normal.Length() < 1e-7f)
                return At(i, j);
            return Vector3.Dot(normal, At(i, j)) < 0 ? -normal : normal;
        }
        for (var i = 0; i < rows; i++)
        {
            for (var j = 0; j < columns; j++)
            {
                // Steps of the pattern are fixed whatever the radii, so it stretches with the
                // ball.
                var (left, right, top, low) = (j * 0.3f, j * 0.3f + 0.3f, i * 0.3f, i * 0.3f + 0.3f);
                Face(middle + At(i, j), middle + At(i + 1, j), middle + At(i + 1, j + 1), new(left, top), new(left, low), new(right, low), material, seed, Out(i, j), Out(i + 1, j), Out(i + 1, j + 1));
                Face(middle + At(i, j), middle + At(i + 1, j + 1), middle + At(i, j + 1), new(left, top), new(right, low), new(right, top), material, seed, Out(i, j), Out(i + 1, j + 1), Out(i, j + 1));
            }
        }
    }

    public void Ball(Vector3 middle, float radius, Material material, int rows = 8) => Ball(middle, new Vector3(radius), material, rows: rows);

    /// <summary>A stone with flat faces.</summary>
    public void Boulder(Vector3 middle, Vector3 radii, Material material)
    {
        const int rows = 5;
        const int columns = 8;
        var seed = NextSeed();
        Vector3 On(int i, int j)
        {
            var ring = MathF.Sin(MathF.PI * i / rows);
            // Every other ring is turned by half a column, so corners stand above the middles of
            // edges.
            var way = OnCircle(j, columns, ring, i % 2 == 0 ? MathF.PI / columns : 0) + V(0, 0, MathF.Cos(MathF.PI * i / rows));
            // Cells work out their shared corners anew, so the chance must rest only on ring,
            // column and seed. The poles use column 0 throughout to stay one point.
            var point = way * (1 + 0.42f * (Chance(i, i is 0 or rows ? 0 : j % columns, seed) - 0.5f)) * radii;
            return middle + point with { Z = MathF.Max(point.Z, radii.Z * -0.25f) };
        }
        static Vector2 Pattern(Vector3 p) => new(p.X, p.Z);
        for (var i = 0; i < rows; i++)
        {
            for (var j = 0; j < columns; j++)
            {
                var (a, b, c, d) = (On(i, j), On(i + 1, j), On(i + 1, j + 1), On(i, j + 1));
                Face(a, b, c, Pattern(a), Pattern(b), Pattern(c), material, seed + i);
                Face(a, c, d, Pattern(a), Pattern(c), Pattern(d), material, seed + i);
            }
        }
    }

    /// <summary>Small leaves on the skin of a ball, lit as if they were the ball: crowns, hedges, fur and plumes.</summary>
    public void Leaves(Vector3 middle, Vector3 radii, Material material, int count, float size)
    {
        for (var i = 0; i < count; i++)
        {
            // Equal steps in height cover equal areas of a ball. Of 100 leaves the 12 lowest fall
            // under -0.75 and are left out, so fewer are drawn than counted.
            var height = 1 - 2 * (i + 0.5f) / count;
            if (height < -0.75f)
                continue;
            var angle = i * GoldenAngle + Any(-0.3f, 0.3f);
            var ring = MathF.Sqrt(1 - height * height);
            var way = V(ring * Cos(angle), ring * Sin(angle), height);
            var normal = Vector3.Normalize(way / radii);
            var place = middle + way * radii * Any(0.86f, 1.08f);
            var along = Vector3.Normalize(Vector3.Cross(normal, V(Any(-1f, 1), Any(-1f, 1), Any(-0.6f, 0.6f))));
            // Taken before the leaf is tilted, so its width stays along the skin while its tip
            // rises or sinks.
            var side = Vector3.Cross(normal, along) * 0.55f;
            along = Vector3.Normalize(along + normal * Any(-0.45f, 0.45f));
            var length = size * Any(0.75f, 1.3f);
            var (stem, tip) = (place - along * length * 0.7f, place + along * length - V(0, 0, length * 0.25f));
            // Both halves get the normal of the ball, bent upwards a little, and not their own;
            // otherwise the crown would flicker with every tilt.
            var (seed, light) = (NextSeed(), normal * 0.85f + V(0, 0, 0.25f));
            Face(stem, place + side * length, tip, new(0, 0), new(0.5f, 0.5f), new(0, 1), material, seed, light, light, light);
            Face(stem, tip, place - side * length, new(0, 0), new(0, 1), new(0.5f, 0.5f), material, seed, light, light, light);
        }
    }

    /// <summary>
    /// A smooth tube along a bent line, as thick as <paramref name="radius"/> says between its start (0) and end (1).
    /// A flat one lies with its back away from <paramref name="inside"/>, as a lock of hair does.
    /// </summary>
    public void Tube(Vector3[] line, Func<float, float> radius, Material material, int rings = 14, int sides = 9, float flat = 1, Vector3? inside = null)
    {
        var seed = NextSeed();
        var points = new Vector3[(rings + 1) * sides];
        var normals = new Vector3[(rings + 1) * sides];
        var back = Vector3.Zero;
        for (var i = 0; i <= rings; i++)
        {
            var t = i / (float)rings;
            var middle = Bend(line, t);
            var along = Vector3.Normalize(Bend(line, t + 0.02f) - Bend(line, t - 0.02f));
            // With a core each ring turns its back away from it; without one the back of the ring
            // before is carried on, so the tube does not twist.
            if (inside is { } core)
                back = Vector3.Normalize(middle - core);
            else if (i == 0)
                back = MathF.Abs(along.Z) > 0.8f ? Vector3.UnitY : Vector3.UnitZ;
            // Only the part at right angles to the line is kept, so the back must not point along
            // it.
            back = Vector3.Normalize(back - along * Vector3.Dot(back, along));
            var side = Vector3.Cross(along, back);
            for (var j = 0; j < sides; j++)
            {
                var angle = j * MathF.Tau / sides;
                points[i * sides + j] = middle + (side * Cos(angle) + back * (Sin(angle) * flat)) * radius(t);
                // The flattening moves to the other axis, as the normal of an ellipse demands: a
                // flat tube looks mostly towards its back and front.
                normals[i * sides + j] = side * Cos(angle) * flat + back * Sin(angle);
            }
        }
        for (var i = 0; i < rings; i++)
        {
            for (var j = 0; j < sides; j++)
            {
                var (a, b) = (i * sides + j, (i + 1) * sides + j);
                var (c, d) = ((i + 1) * sides + (j + 1) % sides, i * sides + (j + 1) % sides);
                var (u0, u1, v0, v1) = (i * 0.05f, i * 0.05f + 0.05f, j * 0.1f, j * 0.1f + 0.1f);
                Face(points[a], points[b], points[c], new(u0, v0), new(u1, v0), new(u1, v1), material, seed, normals[a], normals[b], normals[c]);
                Face(points[a], points[c], points[d], new(u0, v0), new(u1, v1), new(u0, v1), material, seed, normals[a], normals[c], normals[d]);
            }
        }
    }

    /// <summary>A smooth line through all points; a little beyond its ends it goes straight on.</summary>
    private static Vector3 Bend(Vector3[] line, float t)
    {
        var last = line.Length - 1;
        var place = Clamp(t) * last;
        // The line needs two points or more. With four, t = 0.5 gives place 1.5, halfway between
        // the second and third; at t = 1 the last piece is used to its end.
        var i = Math.Min(last - 1, (int)place);
        var f = place - i;
        var (b, c) = (line[i], line[i + 1]);
        // A missing neighbour is mirrored through the end point, so two points alone give a
        // straight line.
        var (a, d) = (i > 0 ? line[i - 1] : 2 * b - c, i + 2 <= last ? line[i + 2] : 2 * c - b);
        return 0.5f * (2 * b + (c - a) * f + (2 * a - 5 * b + 4 * c - d) * f * f + (3 * b - a - 3 * c + d) * f * f * f);
    }
}
