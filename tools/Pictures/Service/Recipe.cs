namespace Velmora.Pictures;

/// <summary>How a picture is made.</summary>
/// <param name="Size">Its natural size in canvas units.</param>
/// <param name="Draw">Draws it with so many pixels per canvas unit, on any thread; the same number gives the same pixels.</param>
public sealed record Recipe(SKSize Size, Func<float, SKBitmap> Draw)
{
    /// <summary>The name of what stands there until this one is ready.</summary>
    public string? StandIn { get; init; }
}
