using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// The pixels of a canvas, kept while the world behind it moves: so a finger on the map doesn't draw all bars and buttons again
/// with every step.
/// </summary>
internal sealed class KeptCanvas
{
    private const int Tile = 60;

    /// <summary>Kept with each picture: all rows of a fine display at once would take more than a frame.</summary>
    private const int RowsAtOnce = 6 * Tile;

    private readonly List<Strip> strips = [];
    private int kept;
    private bool hasJustChanged;

    /// <summary>The canvas looks different now.</summary>
    public void Forget()
    {
        hasJustChanged = true;
        kept = 0;
    }

    public void Release()
    {
        foreach (var strip in strips)
            strip.Dispose();
        strips.Clear();
        kept = 0;
    }

    /// <summary>Draws the canvas over a world that has moved. One that changes all the time is not worth keeping.</summary>
    public void Draw(SKCanvas surface, Node node, SKRect area)
    {
        if (hasJustChanged || surface.Context is not null)
        {
            hasJustChanged = false;
            Paint(surface, node, area, area);
            return;
        }

        var whole = SKRectI.Ceiling(area);
        if (strips.Count == 0 || strips[^1].Place is var last && (last.Right, last.Bottom) != (whole.Right, whole.Bottom))
        {
            Release();
            for (var top = 0; top < whole.Bottom; top += RowsAtOnce)
                strips.Add(new(new(0, top, whole.Right, Math.Min(top + RowsAtOnce, whole.Bottom))));
        }

        if (kept < strips.Count)
            strips[kept++].Keep(node, area);
        surface.ResetMatrix();
        for (var i = 0; i < kept; i++)
            strips[i].Draw(surface);
        if (kept == strips.Count)
            return;
        var rest = area with { Top = strips[kept].Place.Top };
        surface.Save();
        surface.ClipRect(rest);
        Paint(surface, node, area, rest);
        surface.Restore();
    }

    private static void Paint(SKCanvas surface, Node node, SKRect area, SKRect part) =>
        Painter.Paint(surface, node, Painter.WorldPlaceOf(node.Parent) * Screen.View, area, part);

    private sealed class Strip(SKRectI place) : IDisposable
    {
        private readonly SKBitmap pixels = new(new SKImageInfo(place.Width, place.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        private readonly List<SKRectI> filled = [];
        private SKImage? image;

        public SKRectI Place => place;

        public void Keep(Node node, SKRect area)
        {
            image?.Dispose();
            using var canvas = new SKCanvas(pixels);
            canvas.Clear();
            area.Offset(0, -place.Top);
            canvas.ClipRect(area);
            Painter.Corner = new(0, place.Top);
            Painter.Paint(canvas, node, Painter.WorldPlaceOf(node.Parent) * Screen.View * Matrix3x2.CreateTranslation(0, -place.Top), area, new(0, 0, place.Width, place.Height));
            Painter.Corner = default;
            FindFilled();
            // Not copied: nobody draws there while this image is used.
            image = SKImage.FromPixels(pixels.PeekPixels());
        }

        public void Draw(SKCanvas surface)
        {
            foreach (var part in filled)
                surface.DrawImage(image, part, SKRect.Create(part.Left, part.Top + place.Top, part.Width, part.Height), SKSamplingOptions.Default);
        }

        public void Dispose()
        {
            image?.Dispose();
            pixels.Dispose();
        }

        /// <summary>Most of what lies over a world is empty.</summary>
        private void FindFilled()
        {
            filled.Clear();
            using var map = pixels.PeekPixels();
            var colors = map.GetPixelSpan<uint>();
            for (var top = 0; top < map.Height; top += Tile)
            {
                for (var left = 0; left < map.Width; left += Tile)
                {
                    var part = new SKRectI(left, top, Math.Min(left + Tile, map.Width), Math.Min(top + Tile, map.Height));
                    if (IsEmpty(colors, map.Width, part))
                        continue;
                    if (filled.Count > 0 && filled[^1] is { } before && before.Right == left && before.Top == top)
                        filled[^1] = SKRectI.Union(before, part);
                    else
                        filled.Add(part);
                }
            }
        }

        private static bool IsEmpty(ReadOnlySpan<uint> colors, int width, SKRectI part)
        {
            for (var row = part.Top; row < part.Bottom; row++)
            {
                if (colors.Slice((row * width) + part.Left, part.Width).ContainsAnyExcept(0u))
                    return false;
            }

            return true;
        }
    }
}
