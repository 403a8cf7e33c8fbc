/*
 * Checks the map service at two levels: how it turns a byte array into cells, and how it comes by
 * that array from the server or from the copy on the device. The first two tests hand bytes
 * straight to the decoder under the 801 by 801 rules that the constructor sets. The third runs a
 * whole client against a world that can be told to answer wrongly, and judges the service by its
 * state, its cells and the number of requests.
 */
using DODezade.Map.Services;

namespace Velmora.Tests.Client.Map;

public sealed class TerrainTests : IDisposable
{
    private readonly GameState game = new();
    private readonly MapCellDataFetcherService terrain = new();

    public TerrainTests() => GameState.Rules("""{"mapConfiguration":{"width":801,"height":801,"coreRadius":22}}""");

    public void Dispose() => game.Dispose();

    [Fact]
    public void Every_cell_has_its_record_and_is_made_once()
    {
        terrain.DecodeStaticMapData(new byte[801 * 801 * 8]);

        // A record has eight bytes, and records run along x from -400, starting with the row y =
        // 400. For (0, 0) that makes 400 rows of 801 and 400 cells more: 320,800 records, times 8
        // is 2,566,400.
        Assert.Equal((2_566_400, 0), (terrain.GetIndexForPosition(0, 0), terrain.GetIndexForPosition(-400, 400)));
        var last = terrain.DecodeCellAtIndex(5_132_800);
        Assert.Equal((400, -400, 641_601), (last.x, last.y, last.id));
        Assert.Same(last, terrain.GetStaticCellOnCoords(400, -400, sanitize: false));
        // One step past the edge comes in again on the opposite side, so (-401, 401) becomes (400,
        // -400). Without sanitize, a place outside the map gives null.
        Assert.Same(last, terrain.GetStaticCellOnCoords(-401, 401, sanitize: true));
        Assert.Null(terrain.GetStaticCellOnCoords(0, -401, sanitize: false));
        Assert.Equal([396, 397, 398, 399, 400, -400, -399, -398, -397, -396], terrain.GetStaticBlock(396, 0, 10, 1).Select(cell => cell.x));

        var told = 0;
        terrain.MapInstalled += () => told++;
        terrain.DecodeStaticMapData(new byte[801 * 801 * 8]);
        Assert.Equal(1, told);
        // Installing a map drops the cells made from the one before, even if the bytes are equal.
        Assert.NotSame(last, terrain.GetStaticCellOnCoords(400, -400, sanitize: false));
    }

    [Fact]
    public void A_record_tells_all_about_a_cell()
    {
        byte[] map =
        [
            5, 8, 0, 0, 0, 3, 0xFF, 0,
            4, 6, 7, 3, 9, 0, 0x29, 0,
            0, 4, 0, 6, 1, 24, 0, 0,
            0, 4, 0, 6, 25, 0, 0, 0,
        ];
        // These 32 bytes are accepted under rules for 801 by 801 cells, so decoding alone does not
        // hold the length against the size of the world.
        terrain.DecodeStaticMapData(map);
        var cells = Enumerable.Range(0, 3).Select(i => terrain.DecodeCellAtIndex(i * 8)).ToArray();

        Assert.Equal([MapCell.Type.Wilderness, MapCell.Type.FreeOasis, MapCell.Type.Valley], cells.Select(cell => cell.typeEnum));
        Assert.Equal([MapCell.GroundType.Sea, MapCell.GroundType.Forest, MapCell.GroundType.Grassland], cells.Select(cell => cell.groundTypeEnum));
        Assert.Equal([null, 7, null], cells.Select(cell => cell.regionId));
        Assert.Equal([("nwse", "nwse", 15), ("ne", "s", 2), ("", "", 0)], cells.Select(cell => (cell.sameGroundTypeInDirections, cell.sameRegionDirections, cell.neighborRegionInfo)));
        Assert.Null(cells[0].shapes);
        Assert.Equal([("hill0", 2, 3)], cells[1].shapes!.Select(shape => (shape.name!, shape.height, shape.width)));
        Assert.Equal(["lake0", "clay7"], cells[2].shapes!.Select(shape => shape.name!));
        // A bad record is noticed only when its own cell is decoded, whereas an array of 13 bytes
        // is turned down as a whole.
        Assert.Contains("not a map", Assert.Throws<FormatException>(() => terrain.DecodeCellAtIndex(24)).Message);
        Assert.Contains("not a map", Assert.Throws<FormatException>(() => terrain.DecodeStaticMapData(new byte[13])).Message);
        // (-399, 400) is record 1 of the four above: the refused array has not replaced them.
        Assert.NotNull(terrain.GetStaticCellOnCoords(-399, 400, sanitize: false));
    }

    [Fact]
    public void A_device_downloads_the_map_once_and_keeps_nothing_else_in_its_place()
    {
        // Dispose runs once more when the test ends, so GameState has to bear a second call.
        game.Dispose();
        using var client = new ConnectedClient(static services => services.Add<MapCellDataFetcherService>());
        client.Wait(BootstrapData.PromiseGet());
        var fetcher = StageServiceProvider.Get<IMapCellDataFetcherService>();
        var right = BootstrapData.GetNoFetch().mapConfiguration!.width * BootstrapData.GetNoFetch().mapConfiguration!.height * 8;

        client.World.Faults.AnswerWith(503, to: "map.bin", body: "16 bytes of text");
        Assert.Equal(MapFileState.Failed, Fetch());
        Assert.Empty(fetcher.GetStaticBlock(0, 0, 10, 10));
        // Even a body of exactly the right length fails here, because it is text: length alone
        // does not make a map.
        foreach (var length in (ReadOnlySpan<int>)[0, 13, 8000, right, right + 8])
        {
            client.World.Faults.AnswerWith(200, to: "map.bin", body: new('x', length));
            Assert.Equal(MapFileState.Failed, Fetch());
        }

        Assert.Equal(MapFileState.Installed, Fetch());
        Assert.Equal(MapFileState.Installed, Fetch());
        Assert.Equal(100, fetcher.GetStaticBlock(0, 0, 10, 10).Count);
        // One 503, five bad bodies and one good map make seven. The second successful fetch asked
        // the server for nothing.
        Assert.Equal(7, client.World.Received("map.bin").Count);

        // The copy on the device is of a smaller world. As long as no other one comes, the last good map stays.
        Preferences.Plain.SetText($"staticMapBinary{StageServiceProvider.Get<IAuthorizationService>().CurrentServerUuid}", Convert.ToBase64String(new byte[8000]));
        client.World.Faults.AnswerWith(503, to: "map.bin");
        Assert.Equal(MapFileState.Installed, Fetch());
        Assert.Equal(100, fetcher.GetStaticBlock(0, 0, 10, 10).Count);
        Assert.Equal(MapFileState.Installed, Fetch());
        // The bad copy cost two requests: the one answered with 503, and another because the copy
        // was still not usable.
        Assert.Equal(9, client.World.Received("map.bin").Count);

        // The device remembers older rules than those of the world.
        BootstrapData.GetNoFetch().mapConfiguration!.width = 11;
        Assert.Equal(MapFileState.Installed, Fetch());
        // The width is back at its old value, so the fetch renewed the rules instead of rejecting
        // a good map for not fitting 11.
        Assert.Equal(right, BootstrapData.GetNoFetch().mapConfiguration!.width * BootstrapData.GetNoFetch().mapConfiguration!.height * 8);
        Assert.Equal(100, fetcher.GetStaticBlock(0, 0, 10, 10).Count);

        // InitAfterLogin only starts the work; the state is worth reading once the client has run
        // for a while.
        MapFileState Fetch()
        {
            fetcher.InitAfterLogin();
            client.Run(seconds: 1);
            return fetcher.State;
        }
    }
}
