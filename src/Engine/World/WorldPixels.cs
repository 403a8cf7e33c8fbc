using System.Runtime.InteropServices;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>A part of the world as pixels, of which some may be missing.</summary>
internal sealed class WorldPixels
{
    /// <summary>Of this height at a time, when a frame can end in between.</summary>
    private const int Strip = 120;

    private readonly SKBitmap pixels;
    private readonly SKCanvas canvas;
    private readonly List<Missing> missing = [];
    private readonly List<WorldGraphic> stirring = [];

    /// <param name="IsBlank">What stands there belongs to another place; otherwise it is only a little old.</param>
    private readonly record struct Missing(SKRectI Part, bool IsBlank);

    /// <param name="size">In pixels.</param>
    /// <param name="corner">Where it begins on the surface that is shown.</param>
    public WorldPixels(SKSizeI size, SKPoint corner)
    {
        pixels = new(new SKImageInfo(size.Width, size.Height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque));
        canvas = new(pixels);
        Corner = corner;
        Bounds = new(0, 0, size.Width, size.Height);
    }

    public SKPoint Corner { get; }

    public SKRectI Bounds { get; }

    public WorldPlace Place { get; private set; }

    public double PaintedAt { get; private set; }

    /// <summary>All of it looks different now.</summary>
    public void Miss()
    {
        missing.Clear();
        missing.Add(new(Bounds, IsBlank: true));
    }

    /// <summary>The world looks different there; in pixels from its middle.</summary>
    public void Miss(SKRect part)
    {
        part = SKRect.Intersect(Place.ToSurface(part), Bounds);
        // Soft edges reach into the next pixel.
        if (!part.IsEmpty)
            Add(SKRectI.Ceiling(SKRect.Inflate(part, 1, 1), true), isBlank: false);
    }

    /// <summary>Only this looks different.</summary>
    public void Stir(WorldGraphic graphic) => stirring.Add(graphic);

    /// <summary>The world lies elsewhere now. What can still be seen is moved; only what comes into view is missing.</summary>
    public void MoveTo(WorldPlace place)
    {
        var (right, down) = (place.Left - Place.Left, place.Top - Place.Top);
        if (place.Scale != Place.Scale || Math.Abs(right) >= Bounds.Width || Math.Abs(down) >= Bounds.Height)
            Miss();
        else if (right != 0 || down != 0)
            Move((int)right, (int)down);
        Place = place;
    }

    /// <summary>Draws what is missing; false when the seconds are over while something is blank.</summary>
    public bool Paint(Camera camera, double seconds = double.PositiveInfinity)
    {
        var end = Clock.Precise + seconds;
        PaintedAt = Clock.RealTime;
        Painter.Corner = new((float)Place.Left, (float)Place.Top);
        foreach (var graphic in stirring)
        {
            if (!WorldPainter.PaintAlone(canvas, camera, Place, Bounds, graphic))
                Miss(graphic.Seen);
        }
        stirring.Clear();
        var painted = 0;
        for (; painted < missing.Count && Clock.Precise < end; painted++)
        {
            var (part, isBlank) = missing[painted];
            if (seconds < double.PositiveInfinity && part.Height > Strip)
            {
                missing.Insert(painted + 1, new(part with { Top = part.Top + Strip }, isBlank));
                part.Bottom = part.Top + Strip;
            }
            canvas.Save();
            canvas.ClipRect(part);
            canvas.Clear(Screen.Background);
            camera.Paint(canvas, Place, Bounds, part);
            canvas.Restore();
        }
        missing.RemoveRange(0, painted);
        Painter.Corner = default;
        return !missing.Exists(static missing => missing.IsBlank);
    }

    /// <summary>Where this lies on the surface that is shown when the world has another place there.</summary>
    public SKRect On(WorldPlace place)
    {
        var scale = place.Scale / Place.Scale;
        return SKRect.Create((float)(Place.Left * scale - place.Left), (float)(Place.Top * scale - place.Top), (float)(Bounds.Width * scale), (float)(Bounds.Height * scale));
    }

    /// <summary>Copies them to a place, stretched if it has another size.</summary>
    public void Draw(SKCanvas surface, SKRect target)
    {
        // Not copied; whoever records this drawing keeps the pixels alive.
        using var image = SKImage.FromPixels(pixels.PeekPixels(), static (_, _) => { }, pixels);
        surface.ResetMatrix();
        surface.DrawImage(image, target, target.Width == Bounds.Width ? SKSamplingOptions.Default : new(SKFilterMode.Linear));
    }

    private void Add(SKRectI part, bool isBlank)
    {
        part.Intersect(Bounds);
        if (part.IsEmpty)
            return;
        for (var i = missing.Count - 1; i >= 0; i--)
        {
            if (missing[i].Part.Contains(part))
                return;
            if (isBlank || missing[i].IsBlank || !missing[i].Part.IntersectsWith(part))
                continue;
            part.Union(missing[i].Part);
            missing.RemoveAt(i);
        }
        missing.Add(new(part, isBlank));
    }

    private void Move(int right, int down)
    {
        var all = MemoryMarshal.Cast<byte, uint>(pixels.GetPixelSpan());
        var way = down * Bounds.Width + right;
        if (way > 0)
            all[way..].CopyTo(all);
        else
            all[..^-way].CopyTo(all[-way..]);

        var before = missing.ToArray();
        missing.Clear();
        foreach (var (part, isBlank) in before)
            Add(new(part.Left - right, part.Top - down, part.Right - right, part.Bottom - down), isBlank);
        if (right != 0)
            Add(right > 0 ? new(Bounds.Width - right, 0, Bounds.Width, Bounds.Height) : new(0, 0, -right, Bounds.Height), isBlank: true);
        if (down != 0)
            Add(down > 0 ? new(0, Bounds.Height - down, Bounds.Width, Bounds.Height) : new(0, 0, Bounds.Width, -down), isBlank: true);
    }
}
