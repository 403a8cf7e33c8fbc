/*
 * Tests the map screen with the camera placed over the player's own village. OpenMap prepares that
 * state and hands the client to the caller, who disposes it. The static properties look up the
 * current map, sheet and cameras on each use, so they are meaningful only while a client is
 * running, and Sheet only once a cell has been opened.
 */
using DODezade.Enums;
using DODezade.Generated.GraphQL;
using DODezade.Interfaces.Services;
using DODezade.Map;
using DODezade.Services;
using DODezade.UIComponents.Windows;
using RADadedudev;
using Velmora.Desktop;
using Velmora.Engine;

namespace Velmora.Tests.Client.Map;

public sealed class MapScreenTests
{
    private static MapBlocksManager Map => ViewModel.GetInstanceOf<MapBlocksManager>()!;

    private static MapCellInfoWindowController Sheet => ViewModel.GetInstanceOf<MapCellInfoWindowController>()!;

    private static ICameraService Cameras => StageServiceProvider.Get<ICameraService>();

    [Fact]
    public void A_tap_on_a_cell_opens_its_sheet()
    {
        using var client = OpenMap();
        var village = OwnVillage.GetCurrent()!;

        // The map opens centred on the own village, so the middle of the screen hits its cell.
        client.Program.Tap(new(Screen.Width / 2, Screen.Height / 2));
        client.Run(seconds: 1);

        Assert.Equal((village.id, village.nameDecoded, TargetRelation.Own, 0f), (Sheet.villageId, Sheet.title, Sheet.relation, Sheet.distance));
        // The sheet covers the middle of the screen, so the map has moved up.
        Assert.InRange(Cameras.CurrentCamera!.ToScreen(new(village.x + 0.5f, village.y + 0.5f)).Y, 520, Screen.Height - 137);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void Blocks_follow_the_camera_over_the_edge_of_the_world()
    {
        using var client = OpenMap();
        // Moves 210 cells to the right and 150 down in thirty small steps, with time between them
        // for blocks to be exchanged on the way.
        for (var i = 0; i < 30; i++)
        {
            Cameras.SafeTranslateCamera(new(7, -5, 0));
            client.Run(seconds: 0.05);
        }

        client.Run(seconds: 1);
        var place = Cameras.CurrentCamera!.Node.WorldPosition;
        // Both sides are sorted, because only the set of visible blocks matters and not the order
        // in which they were loaded.
        Assert.Equal(Map.GetVisibleArea(((int)place.X, (int)place.Y)).Blocks().Order(), Map.VisibleBlocks.Keys.Order());
        Assert.All(Map.VisibleBlocks.Values, block => Assert.True(block.IsInitialized));
        // The first cell of each block must match the start its key stands for, so a block still
        // holding cells of another place fails.
        Assert.All(Map.VisibleBlocks, block => Assert.Equal(Map.GetCellsStartXY(block.Key), (block.Value.Cells[0].x, block.Value.Cells[0].y)));
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void Villages_are_asked_for_again_only_when_something_has_changed()
    {
        using var client = OpenMap();
        var village = OwnVillage.GetCurrent()!;
        var cell = StageServiceProvider.Get<IMapCellDataFetcherService>().GetStaticCellOnCoords(village.x, village.y, sanitize: true)!;
        Assert.Equal((MapCell.Type.Village, village.id), (cell.typeEnum, cell.village!.id));

        // Counted after the map has loaded, so its first questions are part of the baseline.
        var asked = Questions(client);
        client.Run(seconds: 125);
        Assert.Equal(asked, Questions(client));

        client.World.With(world => world.State.Villages.First(place => place.Id == village.id).Name = "Newford");
        client.Run(seconds: 125);
        // Over the same 125 seconds, the rename must lead to exactly one more question.
        Assert.Equal(asked + 1, Questions(client));
        // Read through the cell fetched at the start, so the new name has to reach the object
        // already in use.
        Assert.Equal("Newford", cell.village.nameDecoded);
    }

    /// <summary>
    /// Counts only those mapBlock queries whose body mentions villages; others for the same blocks
    /// are left out.
    /// </summary>
    private static int Questions(HeadlessClient client) => client.World.ReceivedQueries("mapBlock").Count(query => query.Body.Contains("villages", StringComparison.Ordinal));

    private static HeadlessClient OpenMap()
    {
        // The client comes first, because the village and the scene service are then reached
        // through static access.
        var client = new HeadlessClient();
        var village = OwnVillage.GetCurrent()!;
        StageServiceProvider.Get<ISceneService>().SwitchToMapView(village.x, village.y);
        client.Run(seconds: 2);
        return client;
    }
}
