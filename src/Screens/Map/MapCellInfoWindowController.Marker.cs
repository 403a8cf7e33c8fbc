using System.Numerics;
using DODezade.Map;
using Velmora.Screens.Map;

namespace DODezade.UIComponents.Windows;

// The cell stays in sight above the sheet, in a frame.
public partial class MapCellInfoWindowController
{
    /// <summary>The part of the screen that no bar, button or sheet covers, in canvas units; the upper edge counts from above.</summary>
    private const float FreeFrom = 70;
    private const float FreeTo = 490;
    private const float FreeAbove = 580;
    private const float FreeBelow = 270;

    private const float SecondsToCome = 0.24f;

    private SpawnAnimator? marker;
    private Tween? coming;

    protected override void OnDisabled()
    {
        base.OnDisabled();
        if (!IsMissing(marker))
            marker.Node.SetActive(false);
        // Whoever opens the sheet next has another cell in mind.
        mapCellData = null;
        coming?.Kill();
    }

    private void MarkCell()
    {
        if (StageServiceProvider.Get<ISceneService>().CurrentSceneStatus != SceneStatus.MapView || StageServiceProvider.Get<ICameraService>().CurrentCamera is not { } camera)
            return;
        if (IsMissing(marker))
            marker = CellMarker.Make();
        var (width, height) = BootstrapData.Get().mapConfiguration is { } map ? (map.width, map.height) : (0, 0);
        // The world goes on over its edge; the copy next to the camera is meant.
        var place = new Vector3(Near(mapCellData!.x, camera.Node.WorldPosition.X, width), Near(mapCellData.y, camera.Node.WorldPosition.Y, height), 0);
        if (marker is null || (marker.Node.ActiveSelf && marker.Node.Position == place))
            return;
        marker.Node.Position = place;
        marker.Node.SetActive(true);
        marker.PlaySpawnAnimation();
        BringIntoSight(camera, new(place.X + 0.5f, place.Y + 0.5f));

        static float Near(int cell, float eye, int size) => cell + (size * MathF.Round((eye - cell) / Math.Max(size, 1)));
    }

    private void BringIntoSight(Camera camera, Vector2 cell)
    {
        coming?.Kill();
        var onScreen = camera.ToScreen(cell);
        var wanted = Vector2.Clamp(onScreen, new(FreeFrom, FreeAbove), new(FreeTo, Screen.Height - FreeBelow));
        var way = (onScreen - wanted) / camera.Zoom;
        if (way == Vector2.Zero)
            return;
        var gone = 0f;
        coming = Tween.To(() => gone, now =>
        {
            StageServiceProvider.Get<IMapPositionService>().MoveCamera(way.X * (now - gone), way.Y * (now - gone));
            gone = now;
        }, 1, SecondsToCome).With(Ease.OutCubic);
        coming.For(this);
    }
}
