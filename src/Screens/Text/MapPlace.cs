using DODezade.Utilities;

namespace Velmora.Screens.Texts;

/// <summary>A cell of the map, as texts lead to it.</summary>
public static class MapPlace
{
    /// <summary>Leaves all windows for the map, and shows what is there.</summary>
    public static void Show(int cellId)
    {
        var (x, y) = MapIdUtility.IdToCoordinates(cellId);
        // The other views share the map's camera: it is moved only where the map is shown already.
        if (!StageServiceProvider.Get<ISceneService>().SwitchToMapView(x, y))
            StageServiceProvider.Get<IMapPositionService>().GoToCell(x, y);
        StageServiceProvider.Get<IWindowsService>().HideAll();
        Open(cellId);
    }

    /// <summary>Shows what is there now, unless the player has gone on before it is known.</summary>
    public static void Open(int cellId)
    {
        var windows = StageServiceProvider.Get<IWindowsService>();
        var ((x, y), before) = (MapIdUtility.IdToCoordinates(cellId), windows.Topmost());
        MapCell.PromiseGet(new() { x = x, y = y }).Then(cell =>
        {
            if (windows.Topmost() == before)
                LinkTargets.Open(DetailWindows.MapCellInfo, cell);
        }).Done();
    }
}
