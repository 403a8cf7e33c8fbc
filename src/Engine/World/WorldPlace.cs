using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// How the world lies on a surface, both with y down: so many pixels to a unit, counted from the middle of the world, and which of
/// them is the surface's upper left one.
/// </summary>
internal readonly record struct WorldPlace(double Scale, double Left, double Top)
{
    public Matrix3x2 Matrix => new((float)Scale, 0, 0, (float)Scale, (float)-Left, (float)-Top);

    /// <summary>To pixels from the middle of the world, which stay the same wherever the camera goes.</summary>
    public Matrix3x2 FromOrigin => Matrix3x2.CreateScale((float)Scale);

    /// <summary>For a surface that begins elsewhere on this one.</summary>
    public WorldPlace From(SKPoint corner) => this with { Left = Left + corner.X, Top = Top + corner.Y };

    /// <summary>From pixels counted from the middle of the world.</summary>
    public SKRect ToSurface(SKRect part) => SKRect.Create(part.Left - (float)Left, part.Top - (float)Top, part.Width, part.Height);
}
