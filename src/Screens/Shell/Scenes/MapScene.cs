using DODezade.CameraManagement;
using DODezade.Map;
using Velmora.Framework;
using Velmora.Screens.Map;

namespace Velmora.Screens.Shell;

/// <summary>The world map: its land in blocks, and what lies over it.</summary>
internal static class MapScene
{
    /// <summary>Some ten cells side by side.</summary>
    private const float OpeningSize = 8.4f;

    public static void Build(Scene scene)
    {
        var limits = MapController.GetScreenConfigurationForMap();
        var camera = new Node("Main Camera");
        camera.Add<Camera>().Size = OpeningSize;
        var borders = camera.Add<ViewBorders>();
        (borders.TargetScreenWidth, borders.MinimumOrthoSize, borders.MaximumOrthoSize) = (limits.TargetScreenWidth, limits.MinimumOrthoSize, limits.MaximumOrthoSize);
        camera.EnterScene(scene);

        var map = new Node("map");
        var controller = map.Add<MapController>();
        controller.mapBlocksManager = map.Add<MapBlocksManager>();
        // A high, narrow screen never shows more than 27 cells side by side, and steps in a coast are seen long before.
        controller.mapBlocksManager.zoomedOutVisibleCells = 17;
        controller.mapBlockBlueprint = MakeBlock();
        controller.blockPoolParent = new Node("idle blocks", map);
        map.Add<OwnVillageFlags>();
        map.Add<MapKeys>();

        var canvas = new Node("canvas", map);
        // Below the bars of the main screen.
        canvas.Add<Canvas>().Order = -1;
        ViewLibrary.Make("map-overlay", canvas);
        map.EnterScene(scene);
    }

    private static MapBlockContainer MakeBlock()
    {
        var node = new Node("block");
        var cells = new Node("cells", node);
        var clouds = new Node("clouds", cells);
        var block = node.Add<MapBlockContainer>();
        block.blockCollider = node.Add<BoxArea>();
        (block.cellsContainer, block.land, block.clouds) = (cells, cells.Add<MapLand>(), clouds.Add<MapClouds>());
        block.clouds.Order = 1000;
        return block;
    }
}
