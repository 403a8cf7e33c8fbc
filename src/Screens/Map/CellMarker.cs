using System.Numerics;
using DODezade.Map;
using SkiaSharp;

namespace Velmora.Screens.Map;

/// <summary>A golden frame round a cell.</summary>
public sealed class CellMarker : WorldGraphic
{
    internal const int InFront = 1100;
    private const float Radius = 0.17f;
    private const float SecondsToCome = 0.24f;

    public override Vector2 Extent => new(1.14f);

    /// <summary>Makes a hidden one on the map; its node stands at the lower left corner of the cell. None before the map is there.</summary>
    public static SpawnAnimator? Make()
    {
        if (!StageServiceProvider.Get<ISceneService>().LoadedViewParentObjects.TryGetValue(SceneService.MapViewObjectContainerName, out var map))
            return null;
        var marker = new Node("marker", map);
        marker.SetActive(false);
        var frame = new Node("frame", marker) { Position = new(0.5f, 0.5f, 0) };
        frame.Add<CellMarker>().Order = InFront;
        var animator = marker.Add<SpawnAnimator>();
        animator.animationTransform = frame;
        return animator;
    }

    /// <summary>There is one chosen cell: whoever marked another before gives way.</summary>
    public static void Show(SpawnAnimator marker, Vector3 place)
    {
        ArgumentNullException.ThrowIfNull(marker);
        foreach (var other in marker.Node.Parent!.Children.Where(node => node != marker.Node && node.GetInChildren<CellMarker>().Any()))
            other.SetActive(false);
        marker.Node.Position = place;
        marker.Node.SetActive(true);
        marker.PlaySpawnAnimation();
    }

    /// <summary>Moves the map so far that the middle of a cell lies in this part of the screen; none if it does already.</summary>
    public static Tween? BringIntoSight(Camera camera, Vector2 cell, Vector2 from, Vector2 to)
    {
        ArgumentNullException.ThrowIfNull(camera);
        var onScreen = camera.ToScreen(cell + new Vector2(0.5f));
        var way = (onScreen - Vector2.Clamp(onScreen, from, to)) / camera.Zoom;
        if (way == Vector2.Zero)
            return null;
        var gone = 0f;
        return Tween.To(() => gone, now =>
        {
            StageServiceProvider.Get<IMapPositionService>().MoveCamera(way.X * (now - gone), way.Y * (now - gone));
            gone = now;
        }, 1, SecondsToCome).With(Ease.OutCubic);
    }

    /// <summary>The lower left corner of a cell. The world goes on over its edge; the copy next to the camera is meant.</summary>
    public static Vector3 PlaceOf(int x, int y, Camera camera)
    {
        var (width, height) = BootstrapData.Get().mapConfiguration is { } map ? (map.width, map.height) : (0, 0);
        return new(Near(x, camera.Node.WorldPosition.X, width), Near(y, camera.Node.WorldPosition.Y, height), 0);

        static float Near(int cell, float eye, int size) => cell + (size * MathF.Round((eye - cell) / Math.Max(size, 1)));
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        var width = area.Width * 0.085f;
        Frame(new(0xFF33231A), width * 1.6f);
        Frame(new(0xFFFFC93C), width);

        void Frame(SKColor color, float line)
        {
            using var paint = new SKPaint { Color = color, Style = SKPaintStyle.Stroke, StrokeWidth = line, IsAntialias = true };
            canvas.DrawRoundRect(SKRect.Inflate(area, -width * 0.8f, -width * 0.8f), Radius * area.Width, Radius * area.Height, paint);
        }
    }
}
