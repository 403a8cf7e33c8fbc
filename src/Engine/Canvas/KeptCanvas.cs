using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// The pixels of a canvas, kept while the world behind it moves: so a finger on the map doesn't draw all bars and buttons again
/// with every step.
/// </summary>
internal sealed class KeptCanvas
{
    private const int Tile = 60;

    private readonly List<SKRectI> filled = [];
    private SKImage? pixels;
    private bool hasJustChanged;

    /// <summary>The canvas looks different now.</summary>
    public void Forget()
    {
        hasJustChanged = true;
        Release();
    }

    public void Release()
    {
        pixels?.Dispose();
        pixels = null;
    }

    /// <summary>Draws the canvas over a world that has moved. One that changes all the time is not worth keeping.</summary>
    public void Draw(SKCanvas surface, Node node, SKRect area)
    {
        if (hasJustChanged || surface.Context is not null)
        {
            hasJustChanged = false;
            Paint(surface, node, area);
            return;
        }

        if (pixels is null)
            Keep(node, area);
        surface.ResetMatrix();
        foreach (var part in filled)
            surface.DrawImage(pixels, part, (SKRect)part, SKSamplingOptions.Default);
    }

    private static void Paint(SKCanvas surface, Node node, SKRect area) =>
        Painter.Paint(surface, node, Painter.WorldPlaceOf(node.Parent) * Screen.View, area, area);

    private void Keep(Node node, SKRect area)
    {
        var size = SKRectI.Ceiling(area);
        using var target = SKSurface.Create(new SKImageInfo(size.Right, size.Bottom, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        target.Canvas.ClipRect(area);
        Paint(target.Canvas, node, area);
        pixels = target.Snapshot();
        FindFilled();
    }

    /// <summary>Most of what lies over a world is empty.</summary>
    private void FindFilled()
    {
        filled.Clear();
        using var map = pixels!.PeekPixels();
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
