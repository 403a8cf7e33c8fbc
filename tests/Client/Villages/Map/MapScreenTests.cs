/*
 * Checks the map screen as a player sees it: taps, rulers, the world beyond its edge, and how
 * cells keep up with changes in the simulated world. Most tests begin with OpenMap, which leaves
 * the client looking at the current village, and then move the camera, change the world or make
 * its answers fail before they let time pass. Map, Sheet and Cameras look up shared services, so
 * they are of use only once a client exists. Several tests hold on to a cell object from the start
 * and expect the client to update that very object.
 */
using System.Numerics;
using DODezade.Map;
using DODezade.UIComponents.Windows;
using SkiaSharp;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Land;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Military;
using Velmora.Screens.Kit;
using Velmora.Screens.Map;

namespace Velmora.Tests.Client.Map;

public sealed class MapScreenTests
{
    /// <summary>
    /// Looked up at each use and not kept, because each test has a client of its own.
    /// </summary>
    private static MapBlocksManager Map => ViewModel.GetInstanceOf<MapBlocksManager>()!;

    private static MapCellInfoWindowController Sheet => ViewModel.GetInstanceOf<MapCellInfoWindowController>()!;

    private static ICameraService Cameras => StageServiceProvider.Get<ICameraService>();

    [Theory]
    [InlineData(null)]
    [InlineData(0.03)]
    [InlineData(0.1)]
    [InlineData(0.2)]
    public void A_tap_on_a_cell_opens_its_sheet_and_so_does_a_double_click(double? pause)
    {
        using var client = OpenMap();
        var village = OwnVillage.GetCurrent()!;

        // OpenMap has centred the current village, so the middle of the screen is its cell.
        client.Program.Tap(new(Screen.Width / 2, Screen.Height / 2));
        // Without a pause there is one tap. Otherwise a second one follows at the same spot after
        // 0.03 to 0.2 seconds, and the outcome must be the same.
        if (pause is { } between)
        {
            client.Run(between);
            client.Program.Tap(new(Screen.Width / 2, Screen.Height / 2));
        }

        client.Run(seconds: 1);

        Assert.Equal((village.id, village.nameDecoded, TargetRelation.Own, 0f), (Sheet.villageId, Sheet.title, Sheet.relation, Sheet.distance));
        // The sheet covers the middle of the screen, so the map has moved up.
        Assert.InRange(Cameras.CurrentCamera!.ToScreen(new(village.x + 0.5f, village.y + 0.5f)).Y, 520, Screen.Height - 137);
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>From close by each cell has a number, from afar every fifth or tenth.</summary>
    [Theory]
    [InlineData(8.4f, 1)]
    [InlineData(15, 5)]
    [InlineData(24, 10)]
    public void The_rulers_number_the_cells_beside_them(float zoom, int step)
    {
        using var client = OpenMap();
        Cameras.SafeSetNewOrthoSize(zoom);
        // 20 and -30 can be divided by 1, 5 and 10, so the cell in the middle has a number at each
        // of the three steps.
        StageServiceProvider.Get<IMapPositionService>().GoToCell(20, -30);
        client.Run(seconds: 2);
        client.Program.Find("20 | −30");
        foreach (var (isVertical, middle) in new[] { (false, "20"), (true, "−30") })
        {
            var ruler = Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<MapAxisLabelRenderer>()).Single(ruler => ruler.IsVertical == isVertical);
            Assert.Equal(step, ruler.Multiply);
            // Maps the text of each label to its place on the screen. ToDictionary throws on a key
            // that comes twice, so two labels with the same number would fail here too.
            var numbers = Enumerable.Range(0, ruler.Count).ToDictionary(label => MapAxisLabelRenderer.GetText(ruler.First + label, step), ruler.GetMiddle);
            Assert.Equal(isVertical ? Screen.Height / 2 : Screen.Width / 2, numbers[middle], tolerance: 1f);
        }
    }

    [Fact]
    public void Whoever_looks_at_one_cell_after_another_reads_the_last_one()
    {
        using var client = OpenMap();
        var cells = StageServiceProvider.Get<IMapCellDataFetcherService>();
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(0.5f, 0.7f), (0.3f, 0.73f), (0.7f, 0.74f), (0.4f, 0.65f)])
        {
            var place = new Vector2(Screen.Width * x, Screen.Height * y);
            // Worked out before the tap, because the sheet that opens moves the map, and the same
            // spot on the screen would then be another cell.
            var tapped = Cameras.CurrentCamera!.ToWorld(place);
            client.Program.Tap(place);
            client.Run(seconds: 0.2);
            // Floor and not a cast, because cells go below zero: a tap at -0.3 belongs to cell -1,
            // where a cast would give 0.
            Assert.Same(cells.GetStaticCellOnCoords((int)MathF.Floor(tapped.X), (int)MathF.Floor(tapped.Y), sanitize: true), Sheet.mapCellData);
        }
    }

    [Fact]
    public void Beyond_the_edge_the_world_begins_anew_with_all_its_villages()
    {
        using var client = OpenMap();
        var cells = StageServiceProvider.Get<IMapCellDataFetcherService>();
        // A corner, places past the edge, and wide views that reach over it. In a world of 101
        // cells a side, from -50 to 50, column -51 is column 50 again, and -170 is 32 after two
        // turns.
        foreach (var (x, y, zoom) in (ReadOnlySpan<(int, int, float)>)[(50, 50, 8.4f), (-51, -50, 8.4f), (-170, 60, 8.4f), (49, 0, 24), (-50, 151, 50)])
        {
            Cameras.SafeSetNewOrthoSize(zoom);
            StageServiceProvider.Get<IMapPositionService>().GoToCell(x, y);
            client.Run(seconds: 2);

            var view = Cameras.CurrentCamera!.View;
            // Steps through the middles of the cells, so that no probe falls on the border between
            // two blocks.
            for (var column = MathF.Floor(view.X) + 0.5f; column < view.Right; column++)
            {
                for (var row = MathF.Floor(view.Y) + 0.5f; row < view.Top; row++)
                {
                    // The block is looked for as a tap would find it, through the screen. A gap in
                    // the map gives null and fails with the place in the message.
                    var block = Cameras.CurrentCamera.HitAt(Cameras.CurrentCamera.ToScreen(new(column, row)))?.Node.Get<MapBlockContainer>();
                    Assert.True(block is { IsInitialized: true }, $"No block at {column}, {row}, seen from {x}, {y}");
                }
            }

            foreach (var village in client.World.With(static world => world.State.Villages.ToArray()))
            {
                // Only villages in visible blocks are compared, as the others need not be loaded.
                if (Map.VisibleBlocks.Values.Any(block => block.Cells.Any(cell => (cell.x, cell.y) == (village.X, village.Y))))
                    Assert.Equal(village.Id, cells.GetStaticCellOnCoords(village.X, village.Y, sanitize: false)!.village?.id);
            }
        }

        Assert.Empty(client.Program.Errors);
    }

    /// <summary>Some worlds have villages in their forests. Of many, a few were behind the wood.</summary>
    [Fact]
    public void No_village_is_hidden_by_its_own_trees()
    {
        // The test reads colours from a picture, so the world has to be drawn. OpenMap does not
        // ask for that, hence a client made here.
        using var client = new HeadlessClient(drawsWorld: true);
        var home = DODezade.Generated.GraphQL.Village.Get(OwnVillage.GetCurrent()!.id);
        StageServiceProvider.Get<ISceneService>().SwitchToMapView(home.x, home.y);
        client.Run(seconds: 2);
        // The colours in open land are the measure. If trees stood before a wall, the colour at
        // that point would differ in the forest.
        var inOpenLand = Walls(MapCell.GroundType.Grassland);
        Assert.Equal(inOpenLand, Walls(MapCell.GroundType.Forest));

        // Puts the same village on each visible cell with the given ground, draws the blocks again
        // and returns the colours at one point in each of 30 cells: columns -2 to 2 and rows -3 to
        // 2 around home. The camera must not move between two calls, or the points would not
        // match.
        List<SKColor> Walls(MapCell.GroundType ground)
        {
            foreach (var block in Map.VisibleBlocks.Values)
            {
                foreach (var cell in block.Cells)
                    (cell.village, cell.shapes, cell.groundTypeEnum, cell.sameGroundTypeInDirections) = (home, null, ground, "nwse");
                block.ShowAgain();
            }

            client.Run(seconds: 4);
            using var picture = client.Program.Picture();
            using var pixels = SKBitmap.FromImage(picture);
            // Screen places count from the bottom and rows of the bitmap from the top, so Y is
            // turned over.
            return [.. from column in Enumerable.Range(-2, 5) from row in Enumerable.Range(-3, 6) select Cameras.CurrentCamera!.ToScreen(new(home.x + column + 0.35f, home.y + row + 0.45f)) into place select pixels.GetPixel((int)place.X, (int)(Screen.Height - place.Y))];
        }
    }

    [Fact]
    public void Villages_are_asked_for_again_only_when_something_has_changed()
    {
        // In a quiet world nothing else should change the villages, so the count of questions
        // depends on the test alone. The client is declared after the world and is therefore
        // disposed before it.
        using var quiet = HeadlessGame.MakeWorld(new() { Size = 101, IsQuiet = true });
        using var client = OpenMap(quiet);
        var village = OwnVillage.GetCurrent()!;
        var cell = StageServiceProvider.Get<IMapCellDataFetcherService>().GetStaticCellOnCoords(village.x, village.y, sanitize: true)!;
        Assert.Equal((MapCell.Type.Village, village.id), (cell.typeEnum, cell.village!.id));

        var asked = Questions(client);
        // A little more than the two minutes between two looks at the map, so one falls due in
        // this time. With nothing changed it must not ask for the villages.
        client.Run(seconds: 125);
        Assert.Equal(asked, Questions(client));

        client.World.With(world => world.State.Villages.First(place => place.Id == village.id).Name = "Newford");
        client.Run(seconds: 125);
        // One change costs exactly one more question, and the cell that was fetched at the start
        // carries the new name.
        Assert.Equal(asked + 1, Questions(client));
        Assert.Equal("Newford", cell.village.nameDecoded);
    }

    [Fact]
    public void The_open_sheet_of_an_oasis_follows_its_animals()
    {
        using var quiet = HeadlessGame.MakeWorld(new() { Size = 101, IsQuiet = true });
        using var client = OpenMap(quiet);
        var own = OwnVillage.GetCurrent()!;
        // Goes through the ids of all cells, 1 to the square of the size, and takes the free oasis
        // nearest to the village, counted in columns plus rows. The pattern also drops cells that
        // have no oasis.
        var oasis = client.World.With(world => Enumerable.Range(1, world.Terrain.Size * world.Terrain.Size).Select(world.Terrain.ById).Select(world.OasisAt)
            .Where(static oasis => oasis is { VillageId: null }).MinBy(oasis => Math.Abs(oasis!.Cell.X - own.x) + Math.Abs(oasis.Cell.Y - own.y))!);
        client.Opener.ShowMapCell(StageServiceProvider.Get<IMapCellDataFetcherService>().GetStaticCellOnCoords(oasis.Cell.X, oasis.Cell.Y, sanitize: true)!);
        client.Run(seconds: 1);
        Assert.Equal(client.World.With(world => world.Wilderness.Animals(oasis).Sum()), Sheet.freeOasisTroopAmounts!.totalAmount);

        // The animals are given by kind, here 2 and 3, so the open sheet must come to 5 in all
        // after the next look at the map.
        client.World.With(world => world.Wilderness.Disturb(oasis, [0, 0, 0, 0, 0, 0, 0, 0, 2, 3]));
        client.Run(seconds: 125);
        Assert.Equal(5, Sheet.freeOasisTroopAmounts.totalAmount);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void A_village_that_joins_the_players_own_shows_at_once()
    {
        using var client = OpenMap();
        var own = OwnVillage.GetCurrent()!;
        // The owner must have another village, so that he is not left without one when this is
        // handed over.
        var near = client.World.With(world => world.State.Villages
            .Where(village => village.PlayerId != world.Human.Id && world.VillagesOf(world.Owner(village)).Count() > 1).MinBy(village => Math.Abs(village.X - own.x) + Math.Abs(village.Y - own.y))!);
        StageServiceProvider.Get<IMapPositionService>().GoToCell(near.X, near.Y);
        client.Run(seconds: 2);
        var cell = StageServiceProvider.Get<IMapCellDataFetcherService>().GetStaticCellOnCoords(near.X, near.Y, sanitize: true)!;
        Assert.NotEqual(OwnPlayer.Get().id, cell.village!.player!.id);

        client.World.With(world => world.HandOver(near, world.Human, world.FindVillage(own.id)!));
        // The fresh list of own villages is what must make the map look again. Two seconds are far
        // too few for its regular look after two minutes.
        OwnVillage.CollectionGetFromOwnPlayerVillages(forceRefresh: true);
        client.Run(seconds: 2);
        Assert.Equal(OwnPlayer.Get().id, cell.village!.player!.id);
    }

    [Fact]
    public void A_village_that_was_founded_meanwhile_shows_when_the_map_opens()
    {
        using var quiet = HeadlessGame.MakeWorld(new() { Size = 101, IsGrown = false, IsQuiet = true });
        using var client = OpenMap(quiet);
        var own = OwnVillage.GetCurrent()!;
        var place = client.World.With(world => Enumerable.Range(1, world.Terrain.Size * world.Terrain.Size).Select(world.Terrain.ById)
            .Where(cell => cell.Kind == CellKind.Valley && world.VillageAt(cell.Id) is null).MinBy(cell => Math.Abs(cell.X - own.x) + Math.Abs(cell.Y - own.y))!);
        // Fetched before the village is founded, so that the test can watch the same cell object
        // throughout.
        var cell = StageServiceProvider.Get<IMapCellDataFetcherService>().GetStaticCellOnCoords(place.X, place.Y, sanitize: true)!;

        StageServiceProvider.Get<ISceneService>().SwitchToVillageView();
        client.Run(seconds: 60);
        client.World.With(world => world.Add(Settlement.Build(world.NextId(), world.Human, place, "Newford", strength: 0, world.Now)));
        client.Run(seconds: 20);
        // With the map closed the cell stays as it was. The 80 seconds up to here are also less
        // than the two minutes, so it is the opening of the map that must bring the village.
        Assert.Null(cell.village);

        StageServiceProvider.Get<ISceneService>().SwitchToMapView(own.x, own.y);
        client.Run(seconds: 3);
        Assert.Equal("Newford", cell.village?.nameDecoded);
    }

    [Fact]
    public void Where_the_hero_goes_shows_as_soon_as_he_sets_out()
    {
        using var quiet = HeadlessGame.MakeWorld(new() { Size = 101, IsGrown = false, IsQuiet = true });
        using var client = OpenMap(quiet);
        // The march starts in the world and not by a tap, so the client has to learn of it by
        // itself. Of the eleven counts only the last is set, which sends the hero alone.
        var target = client.World.With(static world =>
        {
            var (home, spot) = (world.VillagesOf(world.Human).Single(), world.Human.Adventures[0]);
            world.Marches.Start(home, home.Troops, world.TroopOrders.Plan(home, MarchKind.Adventure, world.PlaceAt(spot.CellId), [0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1]));
            return spot.CellId;
        });
        // Ten seconds are well short of the map's two minutes, so the news cannot have waited for
        // its regular look.
        client.Run(seconds: 10);
        Assert.Equal(["spy"], Map.Knowledge.PlayerData[target].movementTypes);
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>Not after two more minutes.</summary>
    [Fact]
    public void Who_comes_back_after_a_long_time_sees_what_has_changed()
    {
        using var client = OpenMap();
        var own = OwnVillage.GetCurrent()!;
        var near = client.World.With(world => world.State.Villages
            .Where(village => village.PlayerId != world.State.Players[0].Id).MinBy(village => Math.Abs(village.X - own.x) + Math.Abs(village.Y - own.y))!);
        StageServiceProvider.Get<IMapPositionService>().GoToCell(near.X, near.Y);
        client.Run(seconds: 2);
        var cell = StageServiceProvider.Get<IMapCellDataFetcherService>().GetStaticCellOnCoords(near.X, near.Y, sanitize: true)!;
        Assert.Equal(near.Name, cell.village!.nameDecoded);

        // Fifty columns away the cell is out of sight. The name changes only just before the
        // return, so the two seconds after it must be enough for a new question.
        StageServiceProvider.Get<IMapPositionService>().GoToCell(near.X + 50, near.Y);
        client.Run(seconds: 300);
        client.World.With(_ => near.Name = "Oldford");
        StageServiceProvider.Get<IMapPositionService>().GoToCell(near.X, near.Y);
        client.Run(seconds: 2);
        Assert.Equal("Oldford", cell.village.nameDecoded);
    }

    [Fact]
    public void A_map_that_does_not_come_is_said_and_can_be_asked_for_again()
    {
        using var world = HeadlessGame.MakeWorld();
        // Set before the client is made, because OpenMap already asks for the map.
        world.Faults.AnswerWith(503, times: 9, to: "map.bin");
        using var client = OpenMap(world);
        Assert.NotNull(client.Program.Find("The map did not come"));
        Assert.Empty(Map.VisibleBlocks.First().Value.Cells);

        // Takes away what may be left of the nine failures, so that the next try can succeed.
        world.Faults.Clear();
        client.Program.TapText("Try again");
        client.Run(seconds: 1);
        Assert.All(Map.VisibleBlocks.Values, static block => Assert.NotEmpty(block.Cells));
    }

    [Fact]
    public void Trouble_with_many_parts_of_the_map_is_told_once_and_soon_over()
    {
        using var client = OpenMap();
        client.World.Faults.AnswerWith(500, int.MaxValue, to: "");
        // Leads to a part of the map that is not loaded yet, so that several blocks ask and fail
        // together.
        StageServiceProvider.Get<IMapPositionService>().GoToCell(30, -30);
        client.Run(seconds: 1);
        Assert.Contains(Map.VisibleBlocks.Values, static block => !block.IsInitialized);
        // Several blocks may be in trouble, but Single allows one toast for them all.
        Assert.Single(Toasts());

        // Also while it goes on.
        client.Run(seconds: 5);
        // Looked at each second, because a toast that came and went in between would be missed by
        // one look at the end.
        for (var second = 0; second < 40; second++)
        {
            client.Run(seconds: 1);
            Assert.Empty(Toasts());
        }

        // Nobody taps anything here: the blocks must ask again by themselves once the answers are
        // good.
        client.World.Faults.Clear();
        client.Run(seconds: 20);
        Assert.All(Map.VisibleBlocks.Values, static block => Assert.True(block.IsInitialized));

        static IEnumerable<Toast> Toasts() => Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<Toast>());
    }

    [Fact]
    public void The_sign_of_an_adventure_stays_its_own_whatever_becomes_of_the_others()
    {
        using var client = OpenMap();
        // Each round adds an adventure, and from the second on the last but one goes first. From
        // a, b, c the second round makes a, c, d, so c moves up a place and must still keep its
        // own sign. The player needs an adventure at the start, or the first removal would have no
        // index to take.
        for (var time = 0; time < 3; time++)
        {
            client.World.With(world =>
            {
                var (known, free) = (world.Human.Adventures, Enumerable.Range(1, 99).First(cell => !world.Human.Adventures.Exists(spot => spot.CellId == cell)));
                if (time > 0)
                    known.RemoveAt(known.Count - 2);
                known.Add(new() { Id = world.NextId(), CellId = free, Difficulty = time % 2 });
            });
            client.Wait(Adventure.PromiseCollectionGetFromOwnPlayerHeroAdventures());
            client.Run(seconds: 0.5);
            Assert.NotEmpty(Map.Knowledge.Adventures);
            // Signs are kept by the cell of their adventure, so a key that differs from the mapId
            // would mean that a sign had passed to another one.
            Assert.All(Map.Knowledge.Adventures, static sign => Assert.Equal(sign.Key, sign.Value.mapId));
        }
    }

    /// <summary>
    /// Counts only those mapBlock queries whose text speaks of villages, so that other questions
    /// about the blocks do not disturb the comparison.
    /// </summary>
    private static int Questions(HeadlessClient client) => client.World.ReceivedQueries("mapBlock").Count(query => query.Body.Contains("villages", StringComparison.Ordinal));

    /// <summary>
    /// Gives back a client that has had two seconds to load the map around the current village. The
    /// caller has to dispose it, and also a world that he passes in.
    /// </summary>
    private static HeadlessClient OpenMap(WorldServer? world = null)
    {
        var client = new HeadlessClient(world: world);
        var village = OwnVillage.GetCurrent()!;
        StageServiceProvider.Get<ISceneService>().SwitchToMapView(village.x, village.y);
        client.Run(seconds: 2);
        return client;
    }
}
