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
        var place = CellMarker.PlaceOf(mapCellData!.x, mapCellData.y, camera);
        if (marker is null)
            return;
        if (!marker.Node.ActiveSelf || marker.Node.Position != place)
            CellMarker.Show(marker, place);
        // Also when it was marked before: the map goes along to another village.
        coming?.Kill();
        coming = CellMarker.BringIntoSight(camera, new(place.X, place.Y), new(FreeFrom, FreeAbove), new(FreeTo, Screen.Height - FreeBelow))?.For(this);
    }
}
