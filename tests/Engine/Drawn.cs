/*
 * Draws on small bitmaps in memory, so that tests can compare bytes or look at pixels, and sets up
 * single components on a canvas.
 */
using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Tests.Engine;

/// <summary>Small pictures to look into.</summary>
internal static class Drawn
{
    /// <summary>
    /// The canvas is closed here, but the bitmap passes to the caller, who has to dispose of it.
    /// </summary>
    public static SKBitmap On(int width, int height, Action<SKCanvas> draw)
    {
        var bitmap = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        draw(canvas);
        return bitmap;
    }

    public static byte[] Letters(string text, TextFormat? format = null) =>
        On(80, 40, canvas => new TextLayout(text, format ?? new()).Draw(canvas, new(0, 0, 80, 40), SKColors.Black)).Bytes;

    public static bool IsEmpty(this SKBitmap bitmap) => bitmap.Bytes.All(value => value == 0);

    /// <summary>Makes a node of this size with a component, awake on a canvas.</summary>
    public static T Place<T>(float width, float height) where T : Component, new()
    {
        // The root enters its scene first, so the item is born into a living tree. The box is
        // pinned before T is added, so the component finds its size from the start.
        var root = new Node("canvas");
        root.Add<Velmora.Engine.Canvas>();
        root.EnterScene(new("Test"));
        var node = new Node("item", root);
        node.GetOrAdd<Box>().Pin(new(0, 1), new(width, height));
        return node.Add<T>();
    }
}
