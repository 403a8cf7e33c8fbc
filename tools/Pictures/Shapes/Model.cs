using System.Runtime.InteropServices;

namespace Velmora.Pictures;

/// <summary>
/// Faces that make up a thing. x runs to the lower right of the screen, y to the upper right, z up; a man is 0.8 high.
/// Everything is built in the place that <see cref="At(float, float, float, float, float)"/> has set last.
/// </summary>
public partial class Model(int seed)
{
    private const float Steepest = 4;

    private readonly List<Triangle> faces = [];
    private readonly Random random = new(seed);
    private int lastSeed = seed * 131;
    private Matrix4x4 place = Matrix4x4.Identity;

    public Span<Triangle> Faces => CollectionsMarshal.AsSpan(faces);

    /// <summary>Until it is disposed of, everything is built at this place, turned (in degrees) and scaled.</summary>
    public Placement At(float x, float y, float z = 0, float turn = 0, float scale = 1) =>
        In(Matrix4x4.CreateScale(scale) * Matrix4x4.CreateRotationZ(turn * MathF.PI / 180) * Matrix4x4.CreateTranslation(x, y, z));

    public Placement At(Vector3 point, float turn = 0, float scale = 1) => At(point.X, point.Y, point.Z, turn, scale);

    public Placement In(Matrix4x4 movement)
    {
        var placement = new Placement(this, place);
        place = movement * place;
        return placement;
    }

    /// <summary>A number by chance, the same for each model that is built the same way.</summary>
    public float Any(float from, float to) => from + (to - from) * random.NextSingle();

    public int Any(int count) => random.Next(count);

    /// <summary>A seed for the next thing of its own: a plank, a stone, a roof.</summary>
    protected internal int NextSeed() => lastSeed += 17;

    /// <summary>A flat face.</summary>
    public void Face(Vector3 a, Vector3 b, Vector3 c, Vector2 patternA, Vector2 patternB, Vector2 patternC, Material material, int seed)
    {
        var normal = Vector3.Cross(b - a, c - a);
        Face(a, b, c, patternA, patternB, patternC, material, seed, normal, normal, normal);
    }

    /// <summary>A face that is lit as a part of something round.</summary>
    public void Face(Vector3 a, Vector3 b, Vector3 c, Vector2 patternA, Vector2 patternB, Vector2 patternC, Material material, int seed, Vector3 normalA, Vector3 normalB, Vector3 normalC)
    {
        (a, b, c) = (Vector3.Transform(a, place), Vector3.Transform(b, place), Vector3.Transform(c, place));
        var normal = Vector3.Cross(b - a, c - a);
        var size = normal.Length();
        if (size < 1e-9f)
            return;
        normal /= size;
        var face = new Triangle
        {
            A = a,
            B = b,
            C = c,
            NormalA = Turn(normalA),
            NormalB = Turn(normalB),
            NormalC = Turn(normalC),
            PatternA = patternA,
            PatternB = patternB,
            PatternC = patternC,
            Material = material,
            Seed = seed,
        };
        face.Normal = Vector3.Dot(face.NormalA + face.NormalB + face.NormalC, normal) < 0 ? -normal : normal;

        var (first, second) = (patternB - patternA, patternC - patternA);
        var area = first.X * second.Y - second.X * first.Y;
        face.Along = ((b - a) * second.Y - (c - a) * first.Y) / area;
        face.Up = ((c - a) * first.X - (b - a) * second.X) / area;
        // Where a pattern is seen from its edge, a step along it would lead far away.
        if (!(face.Along.Length() + face.Up.Length() < Steepest))
        {
            face.Along = Vector3.Normalize(b - a);
            face.Up = Vector3.Cross(normal, face.Along);
        }
        faces.Add(face);
    }

    private Vector3 Turn(Vector3 normal) => Vector3.Normalize(Vector3.TransformNormal(normal, place));

    public readonly struct Placement(Model model, Matrix4x4 before) : IDisposable
    {
        public void Dispose() => model.place = before;
    }
}
