using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// The surface in canvas units: always 600 wide and 960 to 1,340 high, however large the window is.
/// What a window has left over stays quiet background.
/// </summary>
public static class Screen
{
    public const float Width = 600;
    private const float LowestHeight = 960;
    private const float GreatestHeight = 1340;
    private static nint lastSurface;

    public static float Height { get; private set; } = LowestHeight;

    /// <summary>Surface pixels to one canvas unit.</summary>
    public static float Scale { get; private set; } = 1;

    /// <summary>The part of the surface that the canvas covers, in pixels, y down.</summary>
    public static SKRect Area { get; private set; } = new(0, 0, Width, LowestHeight);

    /// <summary>Counts up when things that were drawn for the old scale must be drawn again.</summary>
    public static int Version { get; private set; }

    /// <summary>Counts up with each picture that is drawn.</summary>
    public static int Pictures { get; private set; }

    /// <summary>Colour of what the canvas doesn't cover.</summary>
    public static SKColor Background { get; set; } = new(0xFF101825);

    /// <summary>Layouts and anchors run from right to left.</summary>
    public static bool IsRightToLeft
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Renew();
        }
    }

    /// <summary>Something that can be seen has changed since the last <see cref="Draw"/>.</summary>
    public static bool NeedsDrawing => Damage.IsAny || Box.IsAnyMarked || WorldPainter.IsAnySoft;

    public static event Action? Resized;

    public static void Resize(int pixelWidth, int pixelHeight)
    {
        if (pixelWidth <= 0 || pixelHeight <= 0)
            return;
        var height = Math.Clamp(Width * pixelHeight / pixelWidth, LowestHeight, GreatestHeight);
        var scale = MathF.Min(pixelWidth / Width, pixelHeight / height);
        // In a wide window, too, the screen is whole pixels wide: otherwise the scene looks out beside the bars.
        var across = MathF.Floor(Width * scale + 0.01f);
        if (across > 0)
            (scale, height) = (across / Width, Math.Clamp(pixelHeight * Width / across, LowestHeight, GreatestHeight));
        var (left, top) = (MathF.Round((pixelWidth - Width * scale) / 2), MathF.Round((pixelHeight - height * scale) / 2));
        var area = new SKRect(left, top, left + Width * scale, top + height * scale);
        if (area == Area && height == Height)
            return;
        (Height, Scale, Area) = (height, scale, area);
        Renew();
        if (Resized is not null)
            Guard.Run(Resized);
    }

    /// <summary>From the lower left corner of the screen, y down as in all drawing, to surface pixels.</summary>
    internal static Matrix3x2 View =>
        Matrix3x2.CreateTranslation(0, Height) * Matrix3x2.CreateScale(Scale) * Matrix3x2.CreateTranslation(Area.Left, Area.Top);

    /// <summary>From surface pixels (y down) to canvas units (y up).</summary>
    public static Vector2 ToCanvas(float pixelX, float pixelY) =>
        new((pixelX - Area.Left) / Scale, Height - (pixelY - Area.Top) / Scale);

    /// <summary>Asks for a wholly new picture. Graphics ask for their own part by themselves.</summary>
    public static void Redraw() => Damage.Everything();

    /// <summary>Brings all places and sizes up to date; before each drawing, and whenever somebody can't wait for it.</summary>
    public static void Layout() => Box.SettleAll();

    /// <summary>Draws the worlds of all cameras and over them the canvases.</summary>
    public static void Draw(SKCanvas surface)
    {
        Damage.Everything();
        KeptWorld.Settle();
        surface.Clear(Background);
        DrawChanges(surface);
    }

    /// <summary>The same for a surface that still shows the picture drawn last: only what changed is drawn again.</summary>
    /// <returns>The pixels that were drawn.</returns>
    public static IReadOnlyList<SKRectI> DrawChanges(SKCanvas surface)
    {
        Layout();
        if (lastSurface != surface.Handle)
            Damage.Everything();
        lastSurface = surface.Handle;
        Pictures++;
        WorldPainter.Sharpen();
        var view = View;
        var isWorldMoved = Damage.IsWorldMoved;
        var kept = KeptCamera(surface);
        if (kept is not null)
            KeptWorld.Follow(kept);
        var parts = Damage.Take(view, Area, kept?.OnSurface);
        if (kept is not null)
            KeptWorld.Paint(kept);
        Layers.Serve(surface);
        foreach (var part in parts)
        {
            surface.Save();
            surface.ClipRect(part);
            surface.ClipRect(Area);
            surface.Clear(Background);
            DrawWorld(surface, part);
            foreach (var canvas in Canvas.Roots)
            {
                if (canvas.IsInWorld)
                    continue;
                if (isWorldMoved)
                {
                    canvas.Kept.Draw(surface, canvas.Node, Area);
                    WorldPane.Renew(surface, canvas);
                }
                else
                    Painter.Paint(surface, canvas.Node, Painter.WorldPlaceOf(canvas.Node.Parent) * view, Area, part);
            }
            surface.Restore();
        }
        Layers.Serve(null);
        if (kept is not null && !KeptWorld.IsFine)
            Damage.MoveWorld();
        return parts;
    }

    /// <summary>What the cameras see; to be called while a picture is drawn.</summary>
    internal static void DrawWorld(SKCanvas surface, SKRect part)
    {
        if (KeptCamera(surface) is { } kept)
        {
            KeptWorld.Draw(surface, kept);
            return;
        }
        foreach (var camera in Camera.Running)
            camera.Paint(surface, camera.OnSurface, Area, part);
    }

    /// <summary>A graphics card draws the world faster than it would move pixels.</summary>
    private static Camera? KeptCamera(SKCanvas surface) => Camera.Running.Count == 1 && surface.Context is null ? Camera.Running[0] : null;

    internal static void Clear()
    {
        Resized = null;
        (Height, Scale, Area) = (LowestHeight, 1, new(0, 0, Width, LowestHeight));
        Canvas.Clear();
        Camera.Running.Clear();
        WorldGraphic.Running.Clear();
        HitArea.Clear();
        BakedGraphic.Clear();
        KeptWorld.Clear();
        Layers.Clear();
        WorldPainter.Clear();
        WorldPane.Clear();
        IsRightToLeft = false;
        lastSurface = 0;
        Damage.Everything();
    }

    /// <summary>Everything is laid out and drawn again: what is written in numbers may read differently now.</summary>
    public static void Renew()
    {
        Version++;
        Damage.Everything();
        foreach (var canvas in Canvas.Roots)
            canvas.Box.Rearrange();
    }
}
