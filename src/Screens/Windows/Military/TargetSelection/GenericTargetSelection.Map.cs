using System.Numerics;
using DODezade.Utilities;
using Velmora.Screens.Map;

namespace DODezade.UIComponents.Windows.RallyPoint;

// A tap on the map is one way to choose. It is the world's own map, seen through a pane in the page.
public partial class GenericTargetSelection
{
    /// <summary>In cells; what lies farther away is there at once.</summary>
    private const float FarthestGlide = 14;

    private const float SecondsToCome = 0.24f;

    private bool hasOpenedMap;
    private Tween? coming;

    /// <summary>What the map showed before this was opened over it.</summary>
    private Vector2? former;

    /// <summary>The part of the page through which the map is seen; null while there is none.</summary>
    public Box? mapPreviewTransform { get; private set; }

    private static ISceneService Scenes => StageServiceProvider.Get<ISceneService>();

    /// <summary>Shows the target on the map, or the current village while there is none.</summary>
    public void CenterOnVillage()
    {
        if (targetVillage is { } target)
            ShowOnMap(target.x, target.y);
        else
            CenterOnOwnVillage();
    }

    [UICallable]
    public void CenterOnOwnVillage()
    {
        if (OwnVillage.GetCurrent() is { } home)
            ShowOnMap(home.x, home.y);
    }

    [UICallable]
    public void ClickOnMap()
    {
        if (mapPreviewTransform is not { } pane)
            return;
        AnalyticsHelper.Log("TargetSelectionMapClick");
        var offset = (pane.WorldRect.Center / new Vector2(Screen.Width, Screen.Height)) - new Vector2(0.5f);
        var (column, row) = StageServiceProvider.Get<IMapPositionService>().GetMouseCellPosition(InputState.PointerPosition, offset);
        GoTo(column, row);
    }

    internal void OpenMap(Box pane)
    {
        mapPreviewTransform = pane;
        if (Scenes.CurrentSceneStatus == SceneStatus.MapView && StageServiceProvider.Get<ICameraService>().CurrentCamera is { } camera)
            former = new(camera.Node.WorldPosition.X, camera.Node.WorldPosition.Y);
        CenterOnVillage();
    }

    internal virtual void HideMap() => LeaveMap();

    /// <summary>The main screen goes back to the village, or to what its map showed before.</summary>
    internal void LeaveMap()
    {
        if (hasOpenedMap && StageServiceProvider.Instance is { } services)
            services.Sibling<ISharedUIService>().MainUIStateController?.SwitchToVillageView();
        else if (former is { } place && StageServiceProvider.Instance is not null && Scenes.CurrentSceneStatus == SceneStatus.MapView
            && StageServiceProvider.Get<ICameraService>().CurrentCamera is { } camera)
        {
            coming?.Kill();
            StageServiceProvider.Get<IMapPositionService>().MoveCamera(place.X - camera.Node.WorldPosition.X, place.Y - camera.Node.WorldPosition.Y);
        }
        (mapPreviewTransform, hasOpenedMap, former) = (null, false, null);
    }

    private void ShowOnMap(int column, int row)
    {
        if (mapPreviewTransform is null)
            return;
        if (Scenes.CurrentSceneStatus != SceneStatus.MapView)
            hasOpenedMap |= Scenes.SwitchToMapView(column, row);
        // Until the map is there, its camera is that of another view.
        if (Scenes.CurrentSceneStatus != SceneStatus.MapView || StageServiceProvider.Get<ICameraService>().CurrentCamera is not { } camera)
            return;
        // Two ways at once would end somewhere else.
        coming?.Kill();
        var map = StageServiceProvider.Get<IMapPositionService>();
        var way = MiddleOf(column, row, camera) - new Vector2(camera.Node.WorldPosition.X, camera.Node.WorldPosition.Y);
        if (MathF.Abs(way.X) + MathF.Abs(way.Y) > FarthestGlide)
        {
            map.GoToCell(column, row);
            return;
        }

        var gone = 0f;
        coming = Tween.To(() => gone, now =>
        {
            map.MoveCamera(way.X * (now - gone), way.Y * (now - gone));
            gone = now;
        }, 1, SecondsToCome).With(Ease.OutCubic);
        coming.For(this);
    }

    private bool IsInSight((int X, int Y) cell) => mapPreviewTransform is not { } pane || Scenes.CurrentSceneStatus != SceneStatus.MapView
        || (StageServiceProvider.Get<ICameraService>().CurrentCamera is { } camera && pane.WorldRect.Contains(camera.ToScreen(MiddleOf(cell.X, cell.Y, camera))));

    private static Vector2 MiddleOf(int column, int row, Camera camera)
    {
        var corner = CellMarker.PlaceOf(column, row, camera);
        return new(corner.X + 0.5f, corner.Y + 0.5f);
    }
}
