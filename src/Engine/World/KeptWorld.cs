using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// What the camera sees, kept as pixels. A push moves them and draws only what comes into view. While the zoom changes, a coarse
/// sketch of the world is stretched; when it rests, the world is drawn finely again, a strip after the other.
/// </summary>
internal static class KeptWorld
{
    private const double SecondsUntilZoomRests = 0.1;
    private const double SecondsOfSketch = 0.1;
    private const double SecondsToSharpen = 0.005;

    /// <summary>A larger step at once is no zoom but another view.</summary>
    private const double LargestStep = 1.5;

    /// <summary>More pixels would not be seen in something that moves.</summary>
    private const float SketchWidth = 600;
    private const float LargestSketch = 0.8f;

    /// <summary>A sketch shows more than the screen, so that it still covers it when the camera has gone a little further away.</summary>
    private const float SketchRim = 1.25f;

    private static WorldPixels? fine, sketch, shown;
    private static double scale, secondsToRefine, zoomedAt = double.NegativeInfinity;
    private static bool isFine, isStale, isSketchNeeded;

    public static bool IsZooming => Clock.RealTime < zoomedAt + SecondsUntilZoomRests;

    /// <summary>What is shown is as good as it gets; if not, the next frame has a better picture.</summary>
    public static bool IsFine => isFine;

    /// <summary>Follows the camera, and notes what else has changed; to be called before that is forgotten.</summary>
    public static void Follow(Camera camera)
    {
        var place = camera.OnSurface;
        if (fine is null || fine.Corner != Screen.Area.Location || fine.Bounds.Size != Size)
        {
            Clear();
            fine = new(Size, Screen.Area.Location);
        }
        if (scale != place.Scale)
        {
            zoomedAt = Math.Max(scale, place.Scale) < LargestStep * Math.Min(scale, place.Scale) ? Clock.RealTime : double.NegativeInfinity;
            scale = place.Scale;
        }

        var isNew = Damage.IsEverything || shown is null;
        if (IsZooming)
        {
            (isFine, isStale) = (false, true);
            isSketchNeeded = isNew || Clock.RealTime >= shown!.PaintedAt + SecondsOfSketch || !Covers(shown, place);
            return;
        }
        secondsToRefine = isNew || isFine ? double.PositiveInfinity : SecondsToSharpen;
        isSketchNeeded = !isNew && !isFine && (shown == fine || !Covers(shown!, place));
        fine.MoveTo(place.From(fine.Corner));
        // What changed while the zoom did was not noted.
        if (isStale)
            fine.Miss();
        isStale = false;
        Damage.MarkWorld(fine);
    }

    /// <summary>Draws what has come into view or changed.</summary>
    public static void Paint(Camera camera)
    {
        if (isSketchNeeded)
            Sketch(camera);
        if (!IsZooming && fine!.Paint(camera, secondsToRefine))
            (shown, isFine) = (fine, true);
    }

    /// <summary>Before the first picture there is nothing to show.</summary>
    public static void Draw(SKCanvas surface, Camera camera) => shown?.Draw(surface, shown.On(camera.OnSurface));

    /// <summary>The next picture is a fine one, whatever the zoom does.</summary>
    public static void Settle() => zoomedAt = double.NegativeInfinity;

    public static void Clear()
    {
        fine = sketch = shown = null;
        Settle();
    }

    private static SKSizeI Size => new((int)MathF.Ceiling(Screen.Area.Width), (int)MathF.Ceiling(Screen.Area.Height));

    private static bool Covers(WorldPixels pixels, WorldPlace place) => pixels.On(place).Contains(Screen.Area);

    private static void Sketch(Camera camera)
    {
        var place = camera.OnSurface;
        var share = Math.Min(LargestSketch, SketchWidth / Screen.Area.Width);
        var size = new SKSizeI((int)(Screen.Area.Width * share * SketchRim), (int)(Screen.Area.Height * share * SketchRim));
        if (sketch?.Bounds.Size != size)
            sketch = new(size, default);

        var (middleX, middleY) = ((place.Left + Screen.Area.MidX) * share, (place.Top + Screen.Area.MidY) * share);
        sketch.MoveTo(new(place.Scale * share, Math.Round(middleX - size.Width / 2.0), Math.Round(middleY - size.Height / 2.0)));
        sketch.Miss();
        sketch.Paint(camera);
        shown = sketch;
    }
}
