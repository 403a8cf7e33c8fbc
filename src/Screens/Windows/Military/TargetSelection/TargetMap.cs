using DODezade.Map;
using DODezade.Utilities;
using Velmora.Screens.Map;

namespace DODezade.UIComponents.Windows.RallyPoint;

/// <summary>The map in a page where a target is chosen, with a frame round the chosen cell.</summary>
public sealed class TargetMap : VDMViewModel
{
    private const double SecondsBetweenTries = 0.5;

    private GenericTargetSelection? selection;
    private SpawnAnimator? marker;
    private double nextTry;

    /// <summary>The pane shows whatever the main screen does, and the map may still have to be loaded.</summary>
    [ObservableValue] public bool isMapShown { get; private set => Set(ref field, value); }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        selection = Node.GetInParents<GenericTargetSelection>();
        nextTry = Clock.GameTime + SecondsBetweenTries;
        selection?.OpenMap(Node.Get<Box>()!);
    }

    protected override void OnFrame()
    {
        isMapShown = StageServiceProvider.Get<ISceneService>().CurrentSceneStatus == SceneStatus.MapView;
        if (isMapShown)
            MarkTarget();
        else if (Clock.GameTime >= nextTry)
        {
            // While the main screen changes its view, it takes no other one.
            nextTry = Clock.GameTime + SecondsBetweenTries;
            selection?.CenterOnVillage();
        }
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        if (!IsMissing(marker))
            marker.Node.SetActive(false);
        selection?.HideMap();
    }

    private void MarkTarget()
    {
        var isChosen = selection is { HasPlace: true };
        if (isChosen && IsMissing(marker))
            marker = CellMarker.Make();
        if (IsMissing(marker))
            return;
        if (isChosen && StageServiceProvider.Get<ICameraService>().CurrentCamera is { } camera)
            marker.Node.Position = CellMarker.PlaceOf(selection!.x, selection.y, camera);
        if (marker.Node.ActiveSelf == isChosen)
            return;
        marker.Node.SetActive(isChosen);
        marker.PlaySpawnAnimation();
    }
}
