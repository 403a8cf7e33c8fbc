namespace Velmora.Pictures;

/// <summary>How a picture is made.</summary>
/// <param name="Size">Its natural size in canvas units.</param>
/// <param name="Draw">
/// Draws it with so many pixels per canvas unit, on any thread; the same number gives the same pixels. What it was given counts
/// when somebody asks whether an older picture is still right, so let it hold just what it needs, and a <see cref="Lazy{T}"/>
/// for what must be looked up first.
/// </param>
public sealed record Recipe(SKSize Size, Func<float, SKBitmap> Draw)
{
    /// <summary>The point of the picture that stands on the place where it is put, from 0 to 1 and y up.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>Names of what may stand there until this one is ready; the first that is at hand is taken.</summary>
    public IReadOnlyList<string> StandIns { get; init; } = [];
}
