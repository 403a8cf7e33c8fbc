using SkiaSharp;

namespace Velmora.Engine;

/// <summary>What a window is drawn on.</summary>
internal abstract class WindowSurface : IDisposable
{
    /// <summary>In pixels, which may be finer than the window's own units.</summary>
    public int Width { get; protected set; }

    public int Height { get; protected set; }

    public abstract SKCanvas Canvas { get; }

    /// <summary>What was drawn is still there after it was shown, so only changes have to be drawn.</summary>
    public virtual bool KeepsPicture => false;

    /// <summary>Takes over the size that the window has now.</summary>
    public abstract void Fit();

    /// <param name="changes">Where it differs from what was shown last; without them, everywhere.</param>
    public abstract void Show(IReadOnlyList<SKRectI>? changes);

    public abstract SKImage Picture();

    public abstract void Dispose();
}
