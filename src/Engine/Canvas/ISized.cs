using SkiaSharp;

namespace Velmora.Engine;

/// <summary>A component that knows how much room its content wants: a text, a picture.</summary>
public interface ISized
{
    /// <summary>
    /// The room it wants if it may be this wide: infinity for its natural width, 0 for the least it can live with.
    /// </summary>
    SKSize Measure(float widthLimit);
}
