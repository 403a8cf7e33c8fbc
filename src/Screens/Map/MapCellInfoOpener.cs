/*
 * Opens the sheet for a map cell as a popup and gives it the cell through the popup's setup
 * callback. The sample does this twice on one window: at once with the player's own cell, then,
 * when the map block has arrived, with the nearest foreign village in it.
 */
using DODezade.UIComponents.Windows;

namespace Velmora.Screens.Map;

public static class MapCellInfoOpener
{
    /// <summary>The scene stays in use above the sheet.</summary>
    public static MapCellInfoWindowController? ShowMapCell(this DetailWindowsShowController opener, MapCell cell) =>
        opener.ShowPopup<MapCellInfoWindowController>(DetailWindows.MapCellInfo, window => window.SetMapCell(cell));

    /// <summary>The nearest village of somebody else.</summary>
    [WindowSample(DetailWindows.MapCellInfo)]
    private static void ShowSample()
    {
        var (own, player) = (OwnVillage.GetCurrent()!, OwnPlayer.Get());
        StageServiceProvider.Get<ISceneService>().SwitchToMapView(own.x, own.y);
        var window = Opener.ShowMapCell(CellAt(own.x, own.y));
        // The block reaches from 10 below to 9 above the own coordinates, so for a village at
        // (0|0) it runs from -10 to 9, 20 cells along each axis.
        MapBlock.PromiseGet(own.x - 10, own.y - 10, own.x + 9, own.y + 9, forceFetch: false).Then(block =>
        {
            // Distance is the sum of both axes: 3 across and 4 down counts 7.
            var village = block.villages!.Where(village => village.player?.id != player.id).MinBy(village => Math.Abs(village.x - own.x) + Math.Abs(village.y - own.y))!;
            var cell = CellAt(village.x, village.y);
            (cell.village, cell.typeEnum) = (village, MapCell.Type.Village);
            window?.SetMapCell(cell);
        }).Done();

        static MapCell CellAt(int x, int y) => StageServiceProvider.Get<IMapCellDataFetcherService>().GetStaticCellOnCoords(x, y, sanitize: true)!;
    }
}
