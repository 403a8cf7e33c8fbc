using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Drawings kept as pixels, for the scale of the screen. Copying pixels is many times faster than drawing shapes.</summary>
public static class Baked
{
    private const long RoomInBytes = 128 << 20;

    private static readonly Dictionary<Key, SKImage> Images = [];
    private static long bytes;

    /// <summary>Counts up whenever something had to be drawn for the first time.</summary>
    internal static int Made { get; private set; }

    private readonly record struct Key(object Look, int Width, int Height);

    /// <summary>
    /// The pixels for this look, drawn by <paramref name="draw"/> in canvas units if they are not there yet.
    /// Looks are compared with Equals; sizes are in canvas units. A stencil keeps no colours and takes that of the paint.
    /// </summary>
    public static SKImage Get<T>(T look, SKSize size, Action<SKCanvas, SKSize, T> draw, bool isStencil = false) where T : notnull
    {
        var (width, height) = (ToPixels(size.Width), ToPixels(size.Height));
        var key = new Key(look, width, height);
        if (Images.TryGetValue(key, out var image))
            return image;
        using var surface = SKSurface.Create(new SKImageInfo(width, height, isStencil ? SKColorType.Alpha8 : SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        surface.Canvas.Scale(width / size.Width, height / size.Height);
        draw(surface.Canvas, size, look);
        image = surface.Snapshot();
        // What is still on the screen is held by whoever recorded it, so forgetting everything is safe.
        if (bytes > RoomInBytes)
            Clear();
        bytes += (long)width * height * (isStencil ? 1 : 4);
        Made++;
        return Images[key] = image;
    }

    /// <summary>What <see cref="Get"/> has kept for this look, if it still has it.</summary>
    public static SKImage? Find(object look, SKSize size) => Images.GetValueOrDefault(new(look, ToPixels(size.Width), ToPixels(size.Height)));

    /// <summary>Draws kept pixels where they are, pixel for pixel as long as nothing is turned or scaled on the way.</summary>
    public static void Draw(SKCanvas canvas, SKImage image, SKPoint place, SKPaint? paint = null)
    {
        var scale = Screen.Scale;
        var (x, y) = (MathF.Round(place.X * scale) / scale, MathF.Round(place.Y * scale) / scale);
        canvas.DrawImage(image, SKRect.Create(x, y, image.Width / scale, image.Height / scale), new SKSamplingOptions(SKFilterMode.Linear), paint);
    }

    public static void Clear()
    {
        foreach (var image in Images.Values)
            image.Dispose();
        Images.Clear();
        bytes = 0;
    }

    private static int ToPixels(float units) => Math.Clamp((int)MathF.Ceiling(units * Screen.Scale - 0.01f), 1, 4096);
}
