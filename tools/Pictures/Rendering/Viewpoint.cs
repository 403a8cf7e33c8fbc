namespace Velmora.Pictures;

/// <summary>From where a model is seen, and how large. Its ground point (0, 0, 0) lies at <see cref="Origin"/> in the picture.</summary>
public sealed record Viewpoint
{
    private const float Sine = 0.5f;
    private const float Cosine = 0.8660254f;

    public required int Width { get; init; }

    public required int Height { get; init; }

    /// <summary>Pixels per unit.</summary>
    public required float Scale { get; init; }

    public required Vector2 Origin { get; init; }

    /// <summary>What a unit of x, y and z adds to the right, to the top and towards the eye.</summary>
    public required Vector3 Right { get; init; }

    public required Vector3 Top { get; init; }

    public required Vector3 Eye { get; init; }

    /// <summary>From above at an angle, for villages and fields: a square on the ground is a diamond twice as wide as high.</summary>
    public static Viewpoint Village(int width, int height, float scale, float x, float y) => new()
    {
        Width = width,
        Height = height,
        Scale = scale,
        Origin = new(x, y),
        Right = V(Diagonal, Diagonal, 0),
        Top = V(-Diagonal * Sine, Diagonal * Sine, Cosine),
        Eye = V(Diagonal * Cosine, -Diagonal * Cosine, Sine),
    };

    /// <summary>For the map: squares stay squares, and what is high reaches up.</summary>
    public static Viewpoint Map(int width, int height, float scale, float x, float y)
    {
        const float up = 0.92f;
        return new()
        {
            Width = width,
            Height = height,
            Scale = scale,
            Origin = new(x, y),
            Right = Vector3.UnitX,
            Top = V(0, 1, up),
            Eye = Vector3.Normalize(V(0, -up, 1)),
        };
    }

    /// <summary>For things and people that look to -y: turned to the right by <paramref name="turn"/> degrees, seen from <paramref name="height"/> degrees above.</summary>
    public static Viewpoint Portrait(int width, int pictureHeight, float scale, float x, float y, float turn, float height)
    {
        var (angle, lift) = (turn * MathF.PI / 180, height * MathF.PI / 180);
        var eye = V(Sin(angle) * Cos(lift), -Cos(angle) * Cos(lift), Sin(lift));
        var right = V(Cos(angle), Sin(angle), 0);
        return new()
        {
            Width = width,
            Height = pictureHeight,
            Scale = scale,
            Origin = new(x, y),
            Right = right,
            Top = Vector3.Cross(eye, right),
            Eye = eye,
        };
    }

    /// <summary>The same view, moved and scaled so that the whole model is seen, with a twentieth left free on each side.</summary>
    public Viewpoint Fit(Model model)
    {
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var face in model.Faces)
        {
            foreach (var corner in (ReadOnlySpan<Vector3>)[face.A, face.B, face.C])
            {
                var place = new Vector2(Vector3.Dot(corner, Right), Vector3.Dot(corner, Top));
                (low, high) = (Vector2.Min(low, place), Vector2.Max(high, place));
            }
        }
        var size = high - low;
        var scale = 0.9f * MathF.Min(Width / size.X, Height / size.Y);
        var middle = (low + high) / 2;
        return this with { Scale = scale, Origin = new(Width / 2f - scale * middle.X, Height / 2f + scale * middle.Y) };
    }

    /// <summary>The point on the ground, or at another height, that is seen at a place in the picture.</summary>
    public Vector3 OnGround(float x, float y, float height = 0)
    {
        var right = (x - Origin.X) / Scale - Right.Z * height;
        var top = (Origin.Y - y) / Scale - Top.Z * height;
        var area = Right.X * Top.Y - Right.Y * Top.X;
        return new((right * Top.Y - Right.Y * top) / area, (Right.X * top - right * Top.X) / area, height);
    }
}
