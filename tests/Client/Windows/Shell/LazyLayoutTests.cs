/*
 * Tries layout helpers that react to place, size or time: rows that fill themselves only near the
 * visible part, a panel that gives way to a picture of itself, and boxes that take their measures
 * from others. Each test puts its nodes on the canvas of a WindowScreen, sets sizes and places by
 * hand, and lets time run before it reads the result.
 */
using System.Numerics;
using DODezade.Utilities;
using Velmora.Framework;

namespace Velmora.Tests.Client.Shell;

public sealed class LazyLayoutTests : IDisposable
{
    private readonly WindowScreen screen = new();

    public void Dispose() => screen.Dispose();

    [Fact]
    public void Rows_hold_their_content_only_near_the_part_that_is_seen()
    {
        screen.UseViews(
            ("lazy-list", """
                <ScrollView with="LazyRenderingParent">
                  <Column>
                    <Repeat count="100">
                      <Box controller="LazyRenderingObject" instantiationType="SingleBlueprint" singleBlueprint="lazy-content" minHeight="50" />
                    </Repeat>
                  </Column>
                </ScrollView>
                """),
            ("lazy-content", """<Box height="50" />"""));
        var list = ViewLibrary.Make("lazy-list", screen.Canvas);
        list.Get<Box>()!.Pin(Vector2.Zero, new(300, 400));
        var (firstSeen, lastSeen) = (0, 0);
        var parent = list.Get<LazyRenderingParent>()!;
        (parent.firstElementVisibleCallback, parent.lastElementVisibleCallback) = (() => firstSeen++, () => lastSeen++);
        screen.Run(0.2);
        var rows = list.GetInChildren<LazyRenderingObject>().ToList();
        // A list 400 high has room for eight rows of 50; a ninth at the edge is allowed.
        Assert.InRange(rows.Count(static row => row.isVisible), 8, 9);
        Assert.Equal((1, 0), (firstSeen, lastSeen));
        // Content is the only child of a row, so a row out of sight has none.
        Assert.All(rows, static row => Assert.Equal(row.isVisible ? 1 : 0, row.Node.Children.Count));

        // Position 0 is the end of the list, so the last row is now seen. The first one is far
        // away and stays filled only because of preventCleanup.
        rows[0].preventCleanup = true;
        list.Get<ScrollView>()!.Position = 0;
        screen.Run(0.2);
        Assert.Equal((true, true, false), (rows[0].isVisible, rows[^1].isVisible, rows[20].isVisible));
        Assert.Equal((1, 1), (firstSeen, lastSeen));
        // 100 rows of 50 make 5000. The minimum height keeps the empty rows at full size, so the
        // list does not shrink as content comes and goes.
        Assert.Equal(5000, list.Get<ScrollView>()!.Content!.Height);
    }

    /// <summary>As in a window that grows: nobody has to scroll before there is something to see.</summary>
    [Fact]
    public void Rows_come_when_their_list_has_grown_wide_enough()
    {
        screen.UseViews(("lazy-list", """
            <ScrollView with="LazyRenderingParent">
              <Column> <Repeat count="20"> <Box controller="LazyRenderingObject" minHeight="50"> <Box /> </Box> </Repeat> </Column>
            </ScrollView>
            """));
        var list = ViewLibrary.Make("lazy-list", screen.Canvas);
        // The expected numbers are the rows that fit and one more: 100 / 50 + 1 = 3 and 400 / 50 +
        // 1 = 9.
        foreach (var (height, rows) in (ReadOnlySpan<(int, int)>)[(100, 3), (400, 9)])
        {
            list.SetActive(true);
            list.Get<Box>()!.Pin(Vector2.Zero, new(10, height));
            screen.Run(0.2);
            for (var width = 30; width <= 300; width += 30)
            {
                // The height grows along with the width: for a final height of 400, a width of 150
                // gives 200.
                list.Get<Box>()!.Pin(Vector2.Zero, new(width, height * width / 300));
                screen.Run(0.01);
            }

            screen.Run(0.2);
            Assert.Equal(rows, list.GetInChildren<LazyRenderingObject>().Count(static row => row.isVisible));
            // The next round switches the list on again, so the larger size is tried on a list
            // that has been shown before.
            list.SetActive(false);
        }
    }

    [Fact]
    public void A_panel_is_shown_as_a_picture_some_time_after_its_value_changed()
    {
        screen.UseViews(("kept-panel", """
            <Column width="200">
              <Panel name="first" height="60" color="#FF0000" />
              <Panel name="alive" height="40" />
            </Column>
            """));
        var panel = ViewLibrary.Make("kept-panel", screen.Canvas);
        panel.Get<Box>()!.Pin(Vector2.Zero, new(200, 100));
        var kept = new ReplaceWithStaticTexture { delayToBake = 0.5f, skippedObjects = [panel.Find("alive")!] };
        panel.Add(kept);
        // Time alone changes nothing: a full second is longer than the delay, but changeWatcher
        // has not changed yet.
        screen.Run(1);
        Assert.True(panel.Find("first")!.Active);

        kept.changeWatcher = 1;
        screen.Run(0.3);
        // A second change starts the delay anew. After 0.6 seconds in all the panel is still live,
        // and 0.7 seconds after this change it has become a picture.
        kept.changeWatcher = 2;
        screen.Run(0.3);
        Assert.True(panel.Find("first")!.Active);
        using var before = SkiaSharp.SKBitmap.FromImage(screen.Program.Picture());
        screen.Run(0.4);
        // The node in skippedObjects stays active beside the picture, while the other one is
        // switched off.
        Assert.Equal((false, true), (panel.Find("first")!.Active, panel.Find("alive")!.Active));
        Assert.Equal(100, panel.Get<Box>()!.Height);
        using var after = SkiaSharp.SKBitmap.FromImage(screen.Program.Picture());
        // The same point has to keep its colour when the picture takes the place of the nodes.
        Assert.Equal(before.GetPixel(100, 890), after.GetPixel(100, 890));
        kept.Revert();
        Assert.True(panel.Find("first")!.Active);
    }

    [Fact]
    public void Heights_and_widths_follow_other_boxes()
    {
        var (line, scaled) = (new Node("line", screen.Canvas), new Node("scaled", screen.Canvas));
        scaled.Add<Box>().Pin(default, new(1, 1));
        scaled.Add(new UIScaler { biggerScale = new(100, 50), lowerScale = new(20, 10) });
        line.Add<UIScalingHorizontalLine>();
        line.WorldPosition = new(0, 300, 0);
        scaled.WorldPosition = new(0, 300, 0);
        screen.Run(0.1);
        // With the line at the same height as the box the lower scale applies; one unit further
        // down, at 299, the bigger one does.
        Assert.Equal(new(20, 10), scaled.Get<Box>()!.Size);
        line.WorldPosition = new(0, 299, 0);
        screen.Run(0.1);
        Assert.Equal(new(100, 50), scaled.Get<Box>()!.Size);

        var follower = new Node("follower", screen.Canvas);
        follower.Add(new LayoutElementHeightScaler { rectToObserve = scaled.Get<Box>(), maxHeight = 40 });
        screen.Run(0.1);
        // The observed box is 50 high, so the limit of 40 decides.
        Assert.Equal(40, follower.Get<LayoutElement>()!.PreferredHeight);

        var pager = new Node("pager");
        pager.Add<Box>();
        _ = (new Node("page", pager), new Node("page", pager), new Node("page", pager));
        pager.Add<ContentResizer>();
        pager.SetParent(screen.Canvas);
        screen.Run(0.1);
        // One parent's width for each of the three pages.
        Assert.Equal(3, pager.Get<Box>()!.AnchorMax.X);
    }
}
