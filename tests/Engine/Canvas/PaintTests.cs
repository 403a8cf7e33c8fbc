/*
 * Small scenes are drawn into bitmaps and checked at single pixels, and counters show how much
 * work a frame or a picture took. The canvas is 600 x 960, boxes stand in its middle unless placed
 * otherwise, and pixel rows count from the top, so (300, 480) is the centre where the boxes
 * overlap. Each picture from Stand.Draw belongs to the test, which disposes of it. Several tests
 * draw, change one thing and draw again, so their steps build on each other.
 */
using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Tests.Engine;

public sealed class PaintTests : IDisposable
{
    private readonly Stand stand = new();

    public void Dispose() => stand.Dispose();

    [Fact]
    public void Later_and_higher_things_cover_earlier_ones_and_groups_fade_as_a_whole()
    {
        var back = stand.Add("back", width: 200, height: 200, color: SKColors.Red);
        var group = new Node("group", stand.Root).Add<OpacityGroup>();
        group.Alpha = 0.5f;
        stand.Add("a", group.Node, 100, 100, SKColors.Blue);
        stand.Add("b", group.Node, 50, 50, SKColors.Lime);
        using var picture = stand.Draw();
        // The red square covers 200 to 400 across and 380 to 580 down, so this point lies outside
        // the group. The next one lies in the blue box but not in the lime one.
        Assert.Equal(SKColors.Red, picture.GetPixel(205, 385));
        Assert.Equal(new SKColor(126, 0, 128), picture.GetPixel(255, 435));
        // The blue below it doesn't shine through: only the group as a whole is half there.
        Assert.Equal(new SKColor(126, 128, 0), picture.GetPixel(300, 480));

        // Now the red square comes after the group and hides it.
        back.Node.SiblingIndex = 1;
        using var next = stand.Draw();
        Assert.Equal(SKColors.Red, next.GetPixel(300, 480));

        // InFront lifts the group over the red square although the order of the siblings stays the
        // same.
        group.Node.Get<Box>()!.InFront = true;
        using var last = stand.Draw();
        Assert.Equal(new SKColor(126, 128, 0), last.GetPixel(300, 480));
    }

    [Fact]
    public void Groups_within_groups_fade_twice_also_in_what_was_remembered_of_them()
    {
        stand.Add("back", width: 200, height: 200, color: SKColors.Red);
        var outer = new Node("outer", stand.Root).Add<OpacityGroup>();
        var inner = new Node("inner", outer.Node).Add<OpacityGroup>();
        outer.Alpha = inner.Alpha = 0.5f;
        stand.Add("a", inner.Node, 100, 100, SKColors.Blue);
        using var seen = stand.Draw();
        var color = seen.GetPixel(300, 480);
        // Two halves make a quarter: 255 * 0.25 is about 64.
        Assert.InRange(color.Blue, 62, 66);

        // Taken while the group is still active, as the group is switched off on the next line and
        // can't be seen from then on. The remembered picture has to keep the quarter opacity, or
        // the red below would come out differently.
        var still = Still.Of(outer.Node);
        outer.Node.SetActive(false);
        using var remembered = stand.Draw();
        Assert.Equal(color, remembered.GetPixel(300, 480));

        // It fades with its own group, through the same sheets.
        still.Node.Add<OpacityGroup>().Alpha = 0.5f;
        using var fading = stand.Draw();
        // Half of the quarter is left: 255 * 0.125 is about 32.
        Assert.InRange(fading.GetPixel(300, 480).Blue, 30, 34);
    }

    [Fact]
    public void A_canvas_on_another_one_is_a_part_of_it_and_stands_in_its_own_order_alone()
    {
        stand.Add("front", width: 100, height: 100, color: SKColors.Red);
        var page = new Node("page");
        page.Add<Canvas>().Order = 5;
        stand.Add("patch", page, 50, 50, SKColors.Blue);
        page.EnterScene(stand.Scene);
        // The page is a canvas of its own here, and its order of 5 puts it above the stand's
        // canvas.
        Assert.Equal(SKColors.Blue, Middle());

        page.SetParent(stand.Root);
        page.SiblingIndex = 0;
        // Below another canvas it leaves the list of canvases and its order of 5 no longer counts.
        // As first sibling it is drawn before the red box and covered by it.
        Assert.Single(Canvas.All);
        Assert.Equal(SKColors.Red, Middle());

        page.SetParent(null);
        page.Get<Canvas>()!.Order = -1;
        Assert.Equal(["page", "canvas"], Canvas.All.Select(canvas => canvas.Node.Name));
        Assert.Equal(SKColors.Red, Middle());
        // The page no longer hangs below the stand's root, so the test destroys it itself.
        page.DestroyNow();

        SKColor Middle()
        {
            using var picture = stand.Draw();
            return picture.GetPixel(300, 480);
        }
    }

    /// <summary>
    /// Fails both when measured and when drawn, with different messages, so the log shows which of
    /// the two steps was reached.
    /// </summary>
    private sealed class Broken : Graphic, ISized
    {
        public SKSize Measure(float widthLimit) => throw new InvalidOperationException("no size");

        protected override void Draw(SKCanvas canvas, SKRect area) => throw new InvalidOperationException("no picture");
    }

    [Fact]
    public void One_broken_graphic_leaves_all_others_in_place_and_is_named_in_the_log()
    {
        // A set, because the same failure may be logged more than once and it matters just that it
        // is there.
        var lines = new HashSet<string?>();
        void Note(LogEntry entry) => lines.Add($"{entry.Where}: {entry.Text}");
        Log.Written += Note;
        stand.Root.Add<Column>();
        // A fixed height gives this one its place, so its failure shows up in drawing. The next
        // one has no size, so it has to be measured and fails there.
        new Node("broken", stand.Root).Add<Broken>().Box.Height = 50;
        new Node("wrong", stand.Root).Add<Broken>();
        stand.Add("well", height: 50, color: SKColors.Red);
        using var picture = stand.Draw();
        // The event is static and would hold on to the handler after the test. It is released
        // before the checks, since a failing one ends the method.
        Log.Written -= Note;
        // Broken keeps its 50 units and wrong takes up none, so the red box covers 50 to 100 and
        // 75 is its middle.
        Assert.Equal(SKColors.Red, picture.GetPixel(300, 75));
        Assert.Contains("Broken on canvas/wrong: no size", lines);
        Assert.Contains("Broken on canvas/broken: no picture", lines);
    }

    [Fact]
    public void Turned_and_scaled_parts_are_drawn_about_their_pivot_and_clips_cut_what_is_outside()
    {
        var frame = stand.Add("frame", width: 200, height: 200, color: SKColors.White);
        frame.Node.Add<Clip>();
        var hand = stand.Add("hand", frame.Node, color: SKColors.Red);
        hand.Box.Pin(new(0.5f, 0.5f), new(300, 10));
        // Set after Pin, which puts the pivot on the anchor. The hand now hangs by its left end on
        // the middle of the frame and turns about that point.
        hand.Box.Pivot = new(0, 0.5f);
        hand.Node.Angles = new(0, 0, 90);
        using var picture = stand.Draw();
        // Against the clock: it points up, and ends at the frame.
        Assert.Equal(SKColors.Red, picture.GetPixel(300, 385));
        Assert.Equal(SKColors.White, picture.GetPixel(300, 500));
        // The hand is 300 long and would reach up to 180, but the frame ends at 380 and its clip
        // cuts off the rest. Without the clip, 200 is still on the hand.
        Assert.Equal(Screen.Background, picture.GetPixel(300, 370));

        frame.Node.Get<Clip>()!.Enabled = false;
        using var free = stand.Draw();
        Assert.Equal(SKColors.Red, free.GetPixel(300, 200));
    }

    [Fact]
    public void A_still_screen_asks_for_nothing_and_a_change_draws_only_what_changed()
    {
        var still = stand.Add("still", width: 100, height: 100);
        var moving = stand.Add("moving", width: 100, height: 100);
        stand.Frame();
        stand.Draw().Dispose();
        stand.Frame();
        Assert.False(Screen.NeedsDrawing);

        moving.Box.Offset = new(50, 0);
        Assert.True(Screen.NeedsDrawing);
        stand.Draw().Dispose();
        moving.Color = SKColors.Red;
        stand.Draw().Dispose();

        // Three pictures were made, but a shift leaves the content of the box as it was, so the
        // moving one is drawn for the first picture and for its new colour. The still one isn't
        // drawn again although the other overlaps it.
        Assert.Equal((1, 2), (still.Drawn, moving.Drawn));
        // The canvas keeps its 600 x 960 units and nothing moves in it, but each unit now covers
        // two pixels, so even the still box has to be drawn anew.
        Screen.Resize(1200, 1920);
        Assert.True(Screen.NeedsDrawing);
        stand.Draw().Dispose();
        Assert.Equal(2, still.Drawn);
    }

    [Fact]
    public void Still_frames_with_a_thousand_nodes_allocate_nothing()
    {
        for (var i = 0; i < 1000; i++)
            stand.Add($"{i}", width: 10, height: 10);
        // With the pointer over the boxes, the frames measured also include looking for what lies
        // under it.
        stand.Move(300, 480);
        // The first frames may still lay out, fill caches and compile code. They run before the
        // count starts.
        for (var i = 0; i < 5; i++)
            stand.Frame();
        // Counts the allocations of this thread alone, so tests running on other threads don't
        // disturb it.
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            stand.Frame();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
