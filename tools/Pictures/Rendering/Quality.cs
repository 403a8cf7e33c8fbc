namespace Velmora.Pictures;

/// <summary>How exactly a model is drawn. The defaults are those of a building.</summary>
public sealed record Quality
{
    private const int Small = 160;

    /// <summary>For land without anything on it.</summary>
    public static readonly Quality Ground = new() { Samples = 1, SkyRays = 8, SkyMap = 8, SunRays = 1, SunMap = 8, FadesAtFrame = false };

    /// <summary>Samples per pixel, in each direction.</summary>
    public int Samples { get; init; } = 3;

    /// <summary>From so many directions the light of the sky comes.</summary>
    public int SkyRays { get; init; } = 44;

    public int SkyMap { get; init; } = 256;

    public int SunRays { get; init; } = 10;

    public int SunMap { get; init; } = 768;

    /// <summary>How wide the sun is: small for sharp shadows.</summary>
    public float SunSize { get; init; } = 0.045f;

    /// <summary>Strength of the dark contour.</summary>
    public float Ink { get; init; } = 0.55f;

    /// <summary>Strength of the light on edges.</summary>
    public float Edge { get; init; } = 0.34f;

    /// <summary>Shadows fall on the ground around the model, though no ground is drawn there.</summary>
    public bool CastsShadow { get; init; } = true;

    /// <summary>Shadows fade before they reach the frame; false where the picture lies edge to edge with others.</summary>
    public bool FadesAtFrame { get; init; } = true;

    /// <summary>Maps no finer than the picture: small ones are drawn many times faster.</summary>
    public Quality For(int width) => this with { SunMap = Math.Clamp(width * 3, 192, SunMap), SkyMap = width <= Small ? Math.Min(128, SkyMap) : SkyMap, SkyRays = width <= Small ? Math.Min(28, SkyRays) : SkyRays };
}
