/*
 * Moves the shared camera over the map and converts screen points into cells. GoToCell moves it at
 * once, or only stores the cell as the opening position while another view is shown. When the view
 * changes, GoToCurrentPosition takes the camera to that stored position if the map may be moved by
 * then. GetMouseCellPosition works the other way, from camera and screen size to a cell. OnEnabled
 * ties this to view and village changes.
 */
using System.Numerics;
using DODezade.Generated.GraphQL;
using DODezade.Services;

namespace DODezade.Map.Services;

/// <inheritdoc cref="IMapPositionService"/>
public sealed class MapPositionService : Behaviour, IMapPositionService
{
    public (int X, int Y) CurrentOpeningPosition { get; private set; }

    private static ICameraService Cameras => StageServiceProvider.Get<ICameraService>();

    /// <summary>All views share one camera, so while another one is shown it must not be moved.</summary>
    private bool IsOtherViewShown =>
        TrySibling<ISceneService>(out var scenes) && scenes.CurrentSceneStatus is not (SceneStatus.MapView or SceneStatus.NotLogged);

    /// <summary>
    /// Half a cell is added to aim at the middle: (3, -2) puts the camera at (3.5, -1.5), which
    /// GetMouseCellPosition floors back to (3, -2).
    /// </summary>
    public void GoToCell(int x, int y)
    {
        // The village would fly away before the map is there, which opens at this place then.
        if (IsOtherViewShown)
            SetOpeningMapPosition(x, y);
        else
            MoveCameraToPosition(new(x + 0.5f, y + 0.5f));
    }

    /// <summary>
    /// Keeps the camera's Z and replaces only X and Y; without a camera nothing happens.
    /// </summary>
    public void MoveCameraToPosition(Vector2 cellPosition)
    {
        if (Cameras.CurrentCamera is { } camera)
            camera.Node.WorldPosition = new(cellPosition, camera.Node.WorldPosition.Z);
    }

    public void MoveCamera(float xMovement, float yMovement) => Cameras.SafeTranslateCamera(new(xMovement, yMovement, 0));

    public void SetOpeningMapPosition(int x, int y) => CurrentOpeningPosition = (x, y);

    /// <summary>While the map is still loading the camera waits for it.</summary>
    public void GoToCurrentPosition()
    {
        if (!IsOtherViewShown)
            GoToCell(CurrentOpeningPosition.X, CurrentOpeningPosition.Y);
    }

    public float GetDistance((int X, int Y) source, (int X, int Y) destination, BootstrapData bootstrap) =>
        MapIdUtility.GetDistance(source, destination, bootstrap);

    public (int X, int Y) GetMouseCellPosition(Vector2 currentMousePosition, Vector2 offset)
    {
        if (Cameras.CurrentCamera is not { } camera)
            return default;
        var (width, height) = Cameras.GetScreenDimensions();
        var view = new Vector2(2 * camera.Size * camera.Aspect, 2 * camera.Size);
        var centre = new Vector2(camera.Node.WorldPosition.X, camera.Node.WorldPosition.Y);
        // With Size 5 and Aspect 2 the view is 20 by 10. Centred on (0.5, 0.5), a mouse at three
        // quarters of the width and half the height gives (5.5, 0.5) at offset zero, so cell (5,
        // 0).
        var place = centre - (view / 2) + ((currentMousePosition / new Vector2(width, height)) - offset) * view;
        // Floor comes before the cast because a cast alone cuts towards zero: -0.5 lies in cell
        // -1, not 0.
        return (MapIdUtility.SanitizeCoordinateToWorld((int)MathF.Floor(place.X), 0), MapIdUtility.SanitizeCoordinateToWorld((int)MathF.Floor(place.Y), 1));
    }

    /// <summary>While another view is shown its camera says nothing about the map, so the village stands in.</summary>
    public (int X, int Y) GetCenterOfTheScreenCellPosition() =>
        IsOtherViewShown && OwnVillage.GetCurrent() is { } village ? (village.x, village.y) : GetMouseCellPosition(GetScreenCenter(), default);

    public Vector2 GetScreenCenter()
    {
        var (width, height) = Cameras.GetScreenDimensions();
        return new(width * 0.5f, height * 0.5f);
    }

    protected override void OnEnabled()
    {
        if (TrySibling<ISceneService>(out var scenes))
            scenes.ViewChanged += ViewChanged;
        if (TrySibling<IVillageChangeService>(out var villages))
            villages.CallWithNewVillageData(VillageChanged);
    }

    protected override void OnDisabled()
    {
        if (TrySibling<ISceneService>(out var scenes))
            scenes.ViewChanged -= ViewChanged;
    }

    private void ViewChanged(string view) => GoToCurrentPosition();

    private void VillageChanged(OwnVillage village)
    {
        // Stricter than IsOtherViewShown, which also lets NotLogged pass: a village change moves
        // the camera only on the map itself.
        if (TrySibling<ISceneService>(out var scenes) && scenes.CurrentSceneStatus == SceneStatus.MapView)
            GoToCell(village.x, village.y);
    }
}
