/*
 * Checks screen measuring, box geometry, scene cameras and canvas order on a screen of 600 by 960.
 * The constructor sets that size and creates a canvas, and At hangs boxes under it for the tests
 * to measure, clamp or copy. Screen and Device hold static values, so Dispose puts them back
 * before the base class cleans up.
 */
using System.Numerics;
using RADadedudev;
using Velmora.Engine;

namespace Velmora.Tests.Framework.Observable;

public sealed class ScreenTests : TestFrames
{
    private readonly Box canvas;

    public ScreenTests()
    {
        Screen.Resize(600, 960);
        canvas = NewNode("canvas").Add<Canvas>().Box;
    }

    public override void Dispose()
    {
        Screen.Resize(600, 960);
        (Device.Dpi, Device.HasTouch) = (0, false);
        base.Dispose();
    }

    /// <summary>
    /// For a direct child of the canvas, x, y, width and height are also its rectangle on the
    /// screen; under a scaled parent they are multiplied.
    /// </summary>
    private Box At(float x, float y, float width, float height, Box? parent = null)
    {
        var box = new Node("box", (parent ?? canvas).Node).Add<Box>();
        return box.Pin(Vector2.Zero, new(width, height), new(x, y));
    }

    /// <summary>
    /// The inches are the diagonal in pixels divided by the dpi: 1080 by 1920 gives about 2203, and
    /// 2203 / 420 = 5.25. With a dpi of 0 or 2000 the expected 23.58 is 2264 / 96, so such values
    /// are replaced by 96.
    /// </summary>
    [Theory]
    [InlineData(1080, 1920, 420, 5.25f, true)]
    [InlineData(1200, 1920, 160, 14.15f, false)]
    [InlineData(1200, 1920, 0, 23.58f, false)]
    [InlineData(1200, 1920, 2000, 23.58f, false)]
    public void The_screen_is_measured_when_its_size_changes(int width, int height, int dpi, float inch, bool isMobile)
    {
        var sizes = new List<float>();
        ScreenInfo.instance.OnResolutionChanged += () => sizes.Add(ScreenInfo.instance.inch);
        Device.Dpi = dpi;
        Screen.Resize(width, height);
        Frame(count: 2);

        Assert.Equal(inch, ScreenInfo.instance.inch, 0.01f);
        Assert.Equal(isMobile, ScreenInfo.instance.isMobile);
        // One resize raises the event once, even over two frames. The handler reads 22 and not the
        // inches asserted above, so it runs before the new value is set.
        Assert.Equal([22], sizes);
    }

    /// <summary>
    /// The upper limits are exclusive: the box from 80 to 100 has just its corner at (80, 80)
    /// inside. A box that reaches past the area both below and above counts as 4 wherever its x
    /// lies, one that reaches past both sides counts as 0.
    /// </summary>
    [Theory]
    [InlineData(50, 50, 20, 20, 4)]
    [InlineData(90, 50, 20, 20, 2)]
    [InlineData(80, 80, 20, 20, 1)]
    [InlineData(50, -50, 20, 200, 4)]
    [InlineData(500, -50, 20, 200, 4)]
    [InlineData(-50, 50, 200, 20, 0)]
    public void Corners_inside_an_area_tell_how_much_of_a_box_is_seen(float x, float y, float width, float height, int corners)
    {
        var seen = At(x, y, width, height).GetScreenSpaceIntersection(new(0, 0, 100, 100));
        Assert.Equal((corners, new Rect(x, y, width, height)), (seen.IntersectingCorners, seen.OwnScreenRect));
    }

    [Fact]
    public void A_box_that_reaches_off_the_screen_is_pushed_back_under_any_parent()
    {
        var padding = new Vector4(24);
        var scaled = At(0, 0, 600, 960);
        scaled.Node.Scale = new(2, 2, 1);
        foreach (var parent in new[] { canvas, scaled })
        {
            // The second parent doubles its children, so a size of 50 there also covers 100 on the
            // screen and both rounds expect the same numbers.
            var size = parent == canvas ? 100 : 50;
            var box = At(0, 0, size, size, parent);
            box.Node.WorldPosition = new(580, 500, 0);
            // The box would end at 680 on a screen 600 wide. Less the padding of 24 and its own
            // 100 it has to start at 476, and a second call finds nothing left to push.
            Assert.Equal(new Vector4(0, 1, 0, 0), box.ClampInScreen(padding));
            Assert.Equal(new Rect(476, 500, 100, 100), box.GetScreenSpaceRect());
            Assert.Equal(Vector4.Zero, box.ClampInScreen(padding));
        }
    }

    [Fact]
    public void The_place_of_a_box_can_be_given_to_another()
    {
        var from = At(10, 20, 30, 40);
        // A pivot at the right edge and a doubled width make the rectangle differ from plain
        // position and size, so copying those two alone would fail.
        from.Pivot = new(1, 0);
        from.Node.Scale = new(2, 1, 1);
        var to = At(0, 0, 1, 1);
        new RectTransformHelper(from).CopyTo(to);
        Assert.Equal(from.WorldRect, to.WorldRect);
        to.StretchInParent();
        to.Node.Scale = Vector3.One;
        Assert.Equal(canvas.WorldRect, to.WorldRect);
    }

    [Fact]
    public void A_line_stays_as_thick_as_it_was_on_every_screen()
    {
        var line = new Node("line", canvas.Node);
        line.Add<LineScaler>().multiplyBy = 2;
        Screen.Resize(1500, 2400);
        // The screen grew 2.5 times from 600 by 960, so the thickness of 2 shrinks to 2 / 2.5 =
        // 0.8.
        Assert.Equal(0.8f, line.Get<Box>()!.SizeDelta.Y, 0.0001f);
    }

    [Fact]
    public void One_world_is_looked_at_at_a_time()
    {
        var (village, map) = (new Scene("village"), new Scene("map"));
        Camera CameraIn(Scene scene)
        {
            var node = new Node("camera") { Tag = "MainCamera" };
            var camera = node.Add<Camera>();
            node.EnterScene(scene);
            return camera;
        }

        var (first, second) = (CameraIn(village), CameraIn(map));
        // The first argument is the scene to look at, the second the one to leave; the second call
        // therefore undoes the first.
        GameHelper.SetSceneCam(map, village);
        GameHelper.SetSceneCam(village, map);
        Assert.Equal((true, false, first), (first.Enabled, second.Enabled, Scheduler.currentSceneCam));
        // The new scene has no camera, so the one in the village has to stay on.
        GameHelper.SetSceneCam(new("empty"), village);
        Assert.True(first.Enabled);
    }

    [Fact]
    public void The_topmost_canvas_leaves_room_for_what_must_lie_higher_still()
    {
        var high = NewNode("high").Add<Canvas>();
        // An order of 10,000 still counts, while 10,001 is passed over.
        high.Order = 10_000;
        NewNode("highest").Add<Canvas>().Order = 10_001;
        Assert.Same(high, GameHelper.GetTopmostCanvas());
    }
}
