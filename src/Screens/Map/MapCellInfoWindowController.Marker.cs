using System.Numerics;
using DODezade.Generated.GraphQL;
using DODezade.Interfaces.Services;
using DODezade.Map;
using DODezade.Services;
using Velmora.Engine;
using Velmora.Screens.Map;

namespace DODezade.UIComponents.Windows;

// The cell stays in sight above the sheet, in a frame.
public partial class MapCellInfoWindowController
{
    private const float SheetHeight = 520;
    private const float BarsHeight = 142;
    private const float Margin = 60;
    private const float SecondsToCome = 0.24f;

    private SpawnAnimator? marker;

    protected override void OnDisabled()
    {
        base.OnDisabled();
        if (!IsMissing(marker))
            marker.Node.SetActive(false);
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
        var onScreen = camera.ToScreen(cell);
        var wanted = Vector2.Clamp(onScreen, new(Margin, SheetHeight + Margin), new(Screen.Width - Margin, Screen.Height - BarsHeight - Margin));
        var way = (onScreen - wanted) / camera.Zoom;
        if (way == Vector2.Zero)
            return;
        var gone = 0f;
        Tween.To(() => gone, now =>
        {
            StageServiceProvider.Get<IMapPositionService>().MoveCamera(way.X * (now - gone), way.Y * (now - gone));
            gone = now;
        }, 1, SecondsToCome).With(Ease.OutCubic).For(this);
    }
}
