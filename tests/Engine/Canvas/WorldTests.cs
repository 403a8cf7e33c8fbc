/*
 * Checks how the world's camera, tiles, hit areas and in-world canvases land on a screen of 600 x
 * 960. xUnit makes a new instance for each test, so the constructor gives each one its own stand
 * and camera, and Dispose takes them down. Thing and Add put nodes straight into the stand's
 * scene. The drawing tests keep one bitmap up to date through Screen.DrawChanges and compare it,
 * byte for byte, with a picture from stand.Draw. Pixels count downwards, while world and canvas
 * coordinates count upwards.
 */
using System.Numerics;
using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Tests.Engine;

public sealed class WorldTests : IDisposable
{
    private readonly Stand stand = new();
    private readonly Camera camera;

    public WorldTests()
    {
        // 48 canvas units to one of the world: what it sees is 12.5 wide and 20 high.
        camera = Thing("camera", 100, 50).Add<Camera>();
        // Size is half the height of the view: 10 gives 20 units on 960 pixels, which is the 48
        // that the numbers in the tests rest on.
        camera.Size = 10;
    }

    public void Dispose()
    {
        // ToArray takes a snapshot, so that destroying a root cannot disturb the loop over the
        // roots. The nodes go first, while the stand that holds their scene still exists.
        foreach (var root in stand.Scene.Roots.ToArray())
            root.DestroyNow();
        stand.Dispose();
    }

    [Fact]
    public void The_screen_and_the_world_lead_to_each_other()
    {
        Assert.Equal(new Rect(93.75f, 40, 12.5f, 20), camera.View);
        Assert.Equal(new Vector2(100, 50), camera.ToWorld(new(300, 480)));
        // One unit right and one down from the middle: 300 + 48 = 348 and 480 - 48 = 432, as y
        // grows upwards here.
        Assert.Equal(new Vector2(348, 432), camera.ToScreen(new(101, 49)));
    }

    [Fact]
    public void Sprites_lie_in_their_order_under_the_canvas_wherever_their_pivot_is()
    {
        var back = Add(100, 50, SKColors.Green, size: 4);
        var front = Add(100, 50, SKColors.Red, size: 1);
        // With its pivot in the upper left corner the red tile hangs from (100, 50) to the right
        // and down, over the pixels 300 to 348 and 480 to 528. So (345, 525) is just inside it,
        // and (350, 525) just outside but still on the green one.
        front.Pivot = new(0, 1);
        stand.Add(width: 10, height: 10, color: SKColors.Blue);
        using (var picture = stand.Draw())
        {
            Assert.Equal(SKColors.Blue, picture.GetPixel(300, 480));
            Assert.Equal(SKColors.Red, picture.GetPixel(345, 525));
            Assert.Equal(SKColors.Green, picture.GetPixel(290, 470));
            Assert.Equal(SKColors.Green, picture.GetPixel(350, 525));
        }
        Assert.Equal(new Rect(100, 49, 1, 1), front.WorldBounds);

        // Order 1 lifts the green tile over the red one, which has kept its order. Its layer 3
        // matters further down, where the camera's mask leaves out bit 3 and the red one shows
        // again.
        back.Order = 1;
        back.Node.Layer = 3;
        using (var picture = stand.Draw())
            Assert.Equal(SKColors.Green, picture.GetPixel(345, 525));
        camera.Layers = ~(1 << 3);
        using (var picture = stand.Draw())
            Assert.Equal(SKColors.Red, picture.GetPixel(345, 525));
    }

    [Fact]
    public void Of_areas_on_top_of_each_other_the_pointer_hits_the_one_in_front()
    {
        var back = Add(100, 50, SKColors.Green, size: 4).Node.Add<BoxArea>();
        back.Size = new(4, 4);
        var front = Add(100, 50, SKColors.Red, size: 1);
        front.Order = 2;
        var corner = front.Node.Add<PolygonArea>();
        // A thin hook along the right edge. At (0.95, 0.3) the slanting side lies at x = 0.92, so
        // the point is inside; (0.5, 0.5) is within the red tile but outside the polygon, and the
        // hit falls through to the area behind.
        corner.Points = [new(0, 0), new(1, 0), new(1, 1), new(0.9f, 0.1f)];

        Assert.Same(corner, camera.HitAt(camera.ToScreen(new(100.95f, 50.3f))));
        Assert.Same(back, camera.HitAt(camera.ToScreen(new(100.5f, 50.5f))));
        Assert.Null(camera.HitAt(camera.ToScreen(new(103, 50))));
        // Scaled by 5, the polygon reaches to x = 105. The point (104.9, 51) becomes (0.98, 0.2)
        // in its own measure and is inside, though it lies beyond the area behind, which ends at
        // 102.
        front.Node.Scale = new(5, 5, 1);
        Assert.Same(corner, camera.HitAt(camera.ToScreen(new(104.9f, 51))));
    }

    [Fact]
    public void A_canvas_can_stand_in_the_world()
    {
        var node = Thing("plate", 102, 50);
        // 200 x 100 canvas units at 0.01 make 2 x 1 in the world, or 96 x 48 pixels around (396,
        // 480). The plate thus ends 48 pixels to each side and 24 above and below: 20 below the
        // middle is yellow, 30 below is background.
        node.Scale = new(0.01f, 0.01f, 1);
        node.Add<Canvas>().IsInWorld = true;
        node.Get<Box>()!.Size = new(200, 100);
        var plate = stand.Add("face", node, color: SKColors.Yellow);
        using var picture = stand.Draw();
        Assert.Equal(SKColors.Yellow, picture.GetPixel(300 + 96 + 45, 480 + 20));
        Assert.Equal(Screen.Background, picture.GetPixel(300 + 96 + 45, 480 + 30));
        Assert.Same(plate.Node, Hits.Top(new(300 + 96 - 45, 480)));
    }

    [Fact]
    public void Where_sprites_move_the_world_is_drawn_again_and_nowhere_else()
    {
        // The fixed seed repeats the same moves in each run, so a failure can be reproduced. The
        // mask 0xFF000000 makes the random colours opaque.
        var random = new Random(1);
        var tiles = Enumerable.Range(0, 12).Select(i => Add(95 + i, 45 + i % 5, new((uint)random.Next() | 0xFF000000), size: 2)).ToArray();
        // Tile 3 now hangs on tile 2, so moving or switching off the parent must also redraw the
        // place of the child.
        tiles[3].Node.SetParent(tiles[2].Node, keepWorldPlace: true);
        using var kept = new SKBitmap(600, 960);
        using var surface = new SKCanvas(kept);
        Screen.DrawChanges(surface);
        // A mark that no node knows about. It survives as long as this corner is not painted
        // again, which shows that the steps below redraw parts and not the whole screen.
        kept.SetPixel(5, 5, SKColors.Pink);
        for (var step = 0; step < 60; step++)
        {
            var tile = tiles[random.Next(tiles.Length)];
            tile.Node.Position += new Vector3(random.Next(-2, 3), random.Next(-1, 2), 0);
            tile.Node.SetActive(random.Next(4) > 0);
            tiles[random.Next(tiles.Length)].Order = random.Next(5);
            Screen.DrawChanges(surface);
        }
        Assert.Equal(SKColors.Pink, kept.GetPixel(5, 5));
        // The mark has done its work and must go, or the comparison with the whole picture would
        // fail at this pixel.
        kept.SetPixel(5, 5, Screen.Background);
        using var whole = stand.Draw();
        Assert.True(kept.GetPixelSpan().SequenceEqual(whole.GetPixelSpan()));

        // Half the size doubles the scale, so this time the kept pixels have to be replaced
        // throughout the view.
        camera.Size = 5;
        Screen.DrawChanges(surface);
        using var near = stand.Draw();
        Assert.True(kept.GetPixelSpan().SequenceEqual(near.GetPixelSpan()));
    }

    /// <summary>A push moves the pixels that are there, and a zoom stretches them for a while.</summary>
    [Fact]
    public void When_the_camera_rests_the_world_looks_as_if_it_had_always_stood_there()
    {
        var random = new Random(2);
        var tiles = Enumerable.Range(0, 30).Select(i => Add(88 + i % 6 * 4, 35 + i / 6 * 6, new((uint)random.Next() | 0xFF000000), size: 2.3f)).ToArray();
        using var kept = new SKBitmap(600, 960);
        using var surface = new SKCanvas(kept);
        for (var move = 0; move < 12; move++)
        {
            for (var step = 0; step < 8; step++)
            {
                // The moves take turns: remainder 0 zooms, 1 zooms and pushes, 2 pushes. A push
                // goes by ninths of a unit, 5.33 pixels at 48 to one, so it seldom falls on whole
                // pixels. A zoom multiplies the size by 0.90 to 1.09.
                if (move % 3 > 0)
                    camera.Node.Position += new Vector3(random.Next(-9, 10) / 9f, random.Next(-9, 10) / 9f, 0);
                if (move % 3 < 2)
                    camera.Size *= 0.9f + random.Next(20) / 100f;
                tiles[random.Next(tiles.Length)].Node.Position += new Vector3(random.Next(-1, 2), 0, 0);
                stand.Frame();
                Screen.DrawChanges(surface);
            }
            // While the camera moves the picture may be approximate, so the exact comparison has
            // to wait until the screen asks for no more drawing. The limit of 60 frames turns an
            // endless refinement into a failure.
            for (var frames = 0; Screen.NeedsDrawing; frames++)
            {
                Assert.True(frames < 60, "It never rests.");
                stand.Frame();
                Screen.DrawChanges(surface);
            }

            using var whole = stand.Draw();
            Assert.True(kept.GetPixelSpan().SequenceEqual(whole.GetPixelSpan()), $"after move {move}");
            // The other surface has taken over.
            Screen.DrawChanges(surface);
        }
    }

    /// <summary>What stirs is drawn between kept pixels of what lies behind and before it.</summary>
    [Fact]
    public void Flames_flicker_between_the_things_behind_and_before_them()
    {
        var random = new Random(3);
        var tiles = Enumerable.Range(0, 12).Select(i => Add(95 + i, 45 + i % 5, new((uint)random.Next() | 0xFF000000), size: 2)).ToArray();
        var flames = Enumerable.Range(0, 4).Select(i => Thing("flame", 97 + i, 48 + i % 2).Add<Flame>()).ToArray();
        // Neighbouring tiles get the orders 0, 2 and 4 in turn, so overlapping ones lie at
        // different depths.
        for (var i = 0; i < tiles.Length; i++)
            tiles[i].Order = i % 3 * 2;
        using var kept = new SKBitmap(600, 960);
        using var surface = new SKCanvas(kept);
        for (var round = 0; round < 40; round++)
        {
            for (var step = 0; step < 7; step++)
            {
                // In round 0 the tiles and flames stay where they are, so that flickering is tried
                // by itself first. Later a tile moves in about one step of six and a flame in one
                // of twelve, which makes kept pixels out of date.
                if (round > 0 && random.Next(6) == 0)
                    tiles[random.Next(tiles.Length)].Node.Position += new Vector3(random.Next(-1, 2), random.Next(-1, 2), 0);
                if (round > 0 && random.Next(12) == 0)
                    flames[random.Next(flames.Length)].Node.Position += new Vector3(random.Next(-1, 2), 0, 0);
                // At first one flickers alone for a while, and then its neighbour begins.
                flames[round > 0 ? random.Next(flames.Length) : step == 4 ? 1 : 0].Flicker(new((uint)random.Next() | 0xFF000000));
                Screen.DrawChanges(surface);
            }
            using var whole = stand.Draw();
            Assert.True(kept.GetPixelSpan().SequenceEqual(whole.GetPixelSpan()), $"in round {round}");
            // The other surface has taken over.
            Screen.DrawChanges(surface);
        }
    }

    [Fact]
    public void However_many_flicker_nothing_else_is_drawn_and_nobody_draws_those_out_of_sight()
    {
        var flames = Enumerable.Range(0, 100).Select(i => Thing("flame", 95 + i % 10, 42 + i / 10).Add<Flame>()).ToArray();
        // These stand at x = 300 to 399, while the view ends at 106.25.
        var hidden = Enumerable.Range(0, 100).Select(i => Thing("flame", 300 + i, 50).Add<Flame>()).ToArray();
        using var kept = new SKBitmap(600, 960);
        using var surface = new SKCanvas(kept);
        // Five rounds let the drawing settle before the sixth is measured.
        for (var round = 0; round < 5; round++)
            Flicker(flames);
        // They stand in the lower half of the screen, which is 960 high.
        Assert.InRange(Flicker(flames).Max(static part => part.Height), 1, 700);

        foreach (var flame in hidden)
            flame.Flicker(SKColors.Blue);
        Assert.False(Screen.NeedsDrawing);

        IReadOnlyList<SKRectI> Flicker(Flame[] flames)
        {
            foreach (var flame in flames)
                flame.Flicker(SKColors.Yellow);
            return Screen.DrawChanges(surface);
        }
    }

    private Node Thing(string name, float x, float y)
    {
        // The node enters the scene before it gets components, so whatever is added later joins a
        // node that is already there.
        var node = new Node(name) { Position = new(x, y, 0) };
        node.EnterScene(stand.Scene);
        return node;
    }

    private Tile Add(float x, float y, SKColor color, float size)
    {
        var tile = Thing("tile", x, y).Add<Tile>();
        (tile.Color, tile.Size) = (color, new(size));
        return tile;
    }
}
