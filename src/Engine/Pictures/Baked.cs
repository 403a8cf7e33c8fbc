using SkiaSharp;

namespace Velmora.Engine;

/// <summary>A kept drawing. <paramref name="Corner"/> tells in pixels where its image lies in the whole, when the empty rim was left out.</summary>
public readonly record struct BakedPixels(SKImage Image, SKPointI Corner);

/// <summary>Drawings kept as pixels, for the scale of the screen. Copying pixels is many times faster than drawing shapes.</summary>
public static class Baked
{
    /// <summary>As many screens full of pixels; the village needs about four.</summary>
    private const int Screens = 8;

    /// <summary>What was drawn so lately is needed for the next picture, too.</summary>
    private const double SecondsOfUse = 5;

    private const double SecondsBetweenTidying = 0.5;

    private static readonly Dictionary<Key, Kept> Images = [];
    private static long bytes;
    private static double tidiedAt;

    /// <summary>Counts up whenever something had to be drawn for the first time.</summary>
    internal static int Made { get; private set; }

    /// <summary>More is kept than a view needs: after a zoom, the pictures of all its steps.</summary>
    internal static bool IsFull => bytes > RoomInBytes;

    private static long RoomInBytes => Screens * 4L * Math.Max(600 * 960, (long)(Screen.Area.Width * Screen.Area.Height));

    private sealed record Kept(BakedPixels Pixels, long Bytes)
    {
        public double LastUse { get; set; } = Clock.RealTime;
    }

    private readonly record struct Key(object Look, int Width, int Height);

    /// <summary>
    /// The pixels for this look, drawn by <paramref name="draw"/> in canvas units if they are not there yet.
    /// Looks are compared with Equals; sizes are in canvas units. A stencil keeps no colours and takes that of the paint.
    /// </summary>
    /// <param name="isTrimmed">Leaves out the empty rim, which costs as much to copy as what can be seen.</param>
    public static BakedPixels Get<T>(T look, SKSize size, Action<SKCanvas, SKSize, T> draw, bool isStencil = false, bool isTrimmed = false) where T : notnull
    {
        var (width, height) = (ToPixels(size.Width), ToPixels(size.Height));
        var key = new Key(look, width, height);
        if (Find(key) is { } known)
            return known;
        using var surface = SKSurface.Create(new SKImageInfo(width, height, isStencil ? SKColorType.Alpha8 : SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        surface.Canvas.Scale(width / size.Width, height / size.Height);
        draw(surface.Canvas, size, look);
        var filled = isTrimmed ? Filled(surface) : new(0, 0, width, height);
        var kept = new Kept(new(surface.Snapshot(filled), filled.Location), (long)filled.Width * filled.Height * (isStencil ? 1 : 4));
        if (bytes > RoomInBytes && Clock.RealTime > tidiedAt + SecondsBetweenTidying)
        {
            tidiedAt = Clock.RealTime;
            Forget(SecondsOfUse);
        }
        if (bytes > 2 * RoomInBytes)
            Clear();
        bytes += kept.Bytes;
        Made++;
        Images[key] = kept;
        return kept.Pixels;
    }

    /// <summary>What <see cref="Get"/> has kept for this look, if it still has it.</summary>
    public static BakedPixels? Find(object look, SKSize size) =>
        Find(new Key(look, ToPixels(size.Width), ToPixels(size.Height)));

    /// <summary>Draws kept pixels where they are, pixel for pixel as long as nothing is turned or scaled on the way.</summary>
    public static void Draw(SKCanvas canvas, BakedPixels pixels, SKPoint place, SKPaint? paint = null)
    {
        var (image, scale) = (pixels.Image, Screen.Scale);
        var (x, y) = ((MathF.Round(place.X * scale) + pixels.Corner.X) / scale, (MathF.Round(place.Y * scale) + pixels.Corner.Y) / scale);
        canvas.DrawImage(image, SKRect.Create(x, y, image.Width / scale, image.Height / scale), new SKSamplingOptions(SKFilterMode.Linear), paint);
    }

    /// <summary>Draws a large picture on the same pixels without keeping it in this size.</summary>
    public static void Draw(SKCanvas canvas, SKImage image, SKRect target, SKPaint paint)
    {
        var scale = Screen.Scale;
        var place = SKRect.Create(MathF.Round(target.Left * scale) / scale, MathF.Round(target.Top * scale) / scale, ToPixels(target.Width) / scale, ToPixels(target.Height) / scale);
        canvas.DrawImage(image, place, Scaling(image, place.Width * scale), paint);
    }

    /// <summary>How to draw an image with so many pixels across. Down to the half, its own pixels are enough, and ten times as fast.</summary>
    internal static SKSamplingOptions Scaling(SKImage image, float pixels) =>
        new(SKFilterMode.Linear, image.Width > 2 * pixels ? SKMipmapMode.Linear : SKMipmapMode.None);

    public static void Clear()
    {
        foreach (var kept in Images.Values)
            kept.Pixels.Image.Dispose();
        Images.Clear();
        (bytes, tidiedAt) = (0, 0);
    }

    /// <summary>Makes room. What is still on the screen is held by whoever recorded it, so forgetting is always safe.</summary>
    /// <param name="seconds">What nobody has drawn for so long.</param>
    internal static void Forget(double seconds)
    {
        foreach (var (key, kept) in Images)
        {
            if (kept.LastUse >= Clock.RealTime - seconds)
                continue;
            Images.Remove(key);
            bytes -= kept.Bytes;
            kept.Pixels.Image.Dispose();
        }
    }

    private static BakedPixels? Find(Key key)
    {
        if (!Images.TryGetValue(key, out var kept))
            return null;
        kept.LastUse = Clock.RealTime;
        return kept.Pixels;
    }

    /// <summary>Where anything was drawn, with one pixel around it so that edges stay soft.</summary>
    private static SKRectI Filled(SKSurface surface)
    {
        using var pixels = surface.PeekPixels();
        var (width, height, depth) = (pixels.Width, pixels.Height, pixels.BytesPerPixel);
        var filled = new SKRectI(width, height, 0, 0);
        for (var y = 0; y < height; y++)
        {
            var row = pixels.GetPixelSpan<byte>(0, y)[..(width * depth)];
            var first = row.IndexOfAnyExcept((byte)0);
            if (first < 0)
                continue;
            filled = new(Math.Min(filled.Left, first / depth), Math.Min(filled.Top, y), Math.Max(filled.Right, row.LastIndexOfAnyExcept((byte)0) / depth + 1), y + 1);
        }

        return filled.Right == 0 ? new(0, 0, 1, 1) : SKRectI.Intersect(SKRectI.Inflate(filled, 1, 1), new(0, 0, width, height));
    }

    private static int ToPixels(float units) => Math.Clamp((int)MathF.Ceiling(units * Screen.Scale - 0.01f), 1, 4096);
}
