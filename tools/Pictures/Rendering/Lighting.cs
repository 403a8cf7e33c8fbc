namespace Velmora.Pictures;

/// <summary>Sun, sky and what the ground throws back; colours are light, not paint.</summary>
public sealed record Lighting
{
    public Vector3 Sun { get; init; } = V(1, 0.88f, 0.68f) * 1.62f;

    public Vector3 Sky { get; init; } = V(0.50f, 0.62f, 1) * 0.66f;

    public Vector3 Bounce { get; init; } = V(0.50f, 0.40f, 0.26f) * 0.42f;

    public Vector3 Shadow { get; init; } = V(0.010f, 0.006f, 0.016f);

    /// <summary>Windows and fires shine.</summary>
    public bool IsNight { get; init; }

    public static readonly Lighting Day = new();

    public static readonly Lighting Night = new()
    {
        Sun = V(0.36f, 0.54f, 1) * 0.60f,
        Sky = V(0.18f, 0.32f, 1) * 0.34f,
        Bounce = V(0.2f, 0.2f, 0.4f) * 0.08f,
        Shadow = V(0.002f, 0.002f, 0.008f),
        IsNight = true,
    };

    /// <summary>A night without moon: only what shines by itself.</summary>
    public static readonly Lighting Dark = new() { Sun = default, Sky = default, Bounce = default, Shadow = default, IsNight = true };

    /// <summary>Brighter in the shade, for small pictures of things and people.</summary>
    public static readonly Lighting Studio = new()
    {
        Sun = V(1, 0.88f, 0.68f) * 1.75f,
        Sky = V(0.50f, 0.62f, 1) * 0.75f,
        Bounce = V(0.50f, 0.42f, 0.32f) * 1.1f,
    };

    /// <summary>The sun stands at the upper left of every picture and a little in front.</summary>
    public static Vector3 SunFor(Viewpoint view)
    {
        var right = Vector3.Normalize(V(view.Right.X, view.Right.Y, 0));
        var front = Vector3.Normalize(V(view.Eye.X, view.Eye.Y, 0));
        return Vector3.Normalize(right * -0.74f + front * 0.44f + V(0, 0, 1.10f));
    }
}
