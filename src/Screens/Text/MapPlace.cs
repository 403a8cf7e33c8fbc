using DODezade.Utilities;

namespace Velmora.Screens.Texts;

/// <summary>A cell of the map, as it stands in texts and as they lead to it.</summary>
public static class MapPlace
{
    // Coordinates read from left to right, whatever stands around them.
    private const char IsolateStart = '\u2066';
    private const char IsolateEnd = '\u2069';

    public static string Write(int x, int y) => FormattableString.Invariant($"{IsolateStart}({x}|{y}){IsolateEnd}").Replace('-', '−');

    public static string Write(int cellId)
    {
        var (x, y) = MapIdUtility.IdToCoordinates(cellId);
        return Write(x, y);
    }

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
