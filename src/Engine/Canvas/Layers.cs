using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// Draws what is half transparent as a whole: first by itself, then that over the rest. Skia takes new memory for this each time,
/// which the system has to find and to empty, and a window that opens does it in every picture. So sheets for it are kept.
/// </summary>
internal static class Layers
{
    private static readonly List<Sheet> Sheets = [];
    private static readonly SKPaint Brush = new();
    private static SKCanvas? screen;
    private static int inUse;

    /// <summary>To be called when a picture begins, with what it is drawn on, and with null when it is done.</summary>
    public static void Serve(SKCanvas? surface) => (screen, inUse) = (surface?.Context is null ? surface : null, 0);

    /// <returns>On which to draw until <see cref="End"/>, at the same places.</returns>
    public static SKCanvas Begin(SKCanvas surface, SKRectI area, float alpha)
    {
        // What is only recorded may be drawn when the sheet shows something else.
        if (surface != (inUse > 0 ? Sheets[inUse - 1].Canvas : screen))
        {
            surface.Save();
            surface.ResetMatrix();
            surface.SaveLayer(area, Faded(alpha));
            return surface;
        }

        if (inUse == Sheets.Count)
            Sheets.Add(new());
        return Sheets[inUse++].Clean(area);
    }

    public static void End(SKCanvas surface, SKCanvas layer, SKRectI area, float alpha)
    {
        if (layer == surface)
            surface.Restore();
        else
        {
            surface.Save();
            surface.ResetMatrix();
            surface.ClipRect(area);
            surface.DrawImage(Sheets[--inUse].Image, 0, 0, SKSamplingOptions.Default, Faded(alpha));
        }
        surface.Restore();
    }

    public static void Clear()
    {
        Sheets.ForEach(static sheet => sheet.Release());
        Sheets.Clear();
    }

    private static SKPaint Faded(float alpha)
    {
        Brush.Color = SKColors.White.WithAlpha((byte)MathF.Round(alpha * 255));
        return Brush;
    }

    private sealed class Sheet
    {
        private SKBitmap? pixels;

        public SKCanvas? Canvas { get; private set; }

        public SKImage? Image { get; private set; }

        public SKCanvas Clean(SKRectI area)
        {
            var size = SKRectI.Ceiling(Screen.Area);
            if (pixels?.Width != size.Right || pixels.Height != size.Bottom)
            {
                Release();
                pixels = new(new SKImageInfo(size.Right, size.Bottom, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
                Canvas = new(pixels);
                using var map = pixels.PeekPixels();
                // Not copied: it shows whatever is drawn there.
                Image = SKImage.FromPixels(map);
            }

            Canvas!.RestoreToCount(1);
            Canvas.Save();
            Canvas.ResetMatrix();
            Canvas.ClipRect(area);
            Canvas.Clear();
            return Canvas;
        }

        public void Release()
        {
            Image?.Dispose();
            Canvas?.Dispose();
            pixels?.Dispose();
            pixels = null;
        }
    }
}
