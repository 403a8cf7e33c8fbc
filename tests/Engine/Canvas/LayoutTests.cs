/*
 * Each test builds a small tree on a canvas of 600 x 960 units, changes it and checks the
 * resulting places in numbers that can be worked out by hand. Places are read straight after most
 * changes, without a frame in between, so reading one has to bring the layout up to date.
 * Stand.PlaceOf gives the left edge, the distance down from the top, the width and the height,
 * while WorldPosition and WorldRect count upwards from the bottom. Words measure 10 units a letter
 * and 20 a line.
 */
using System.Numerics;
using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Tests.Engine;

public sealed class LayoutTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test and disposes of it afterwards, so each
    /// test starts with its own stand.
    /// </summary>
    private readonly Stand stand = new();

    public void Dispose() => stand.Dispose();

    [Fact]
    public void Anchors_hold_a_box_to_its_parent_when_the_window_changes()
    {
        var fills = stand.Add().Box.Stretch(14);
        // Pin puts the pivot on the anchor, here the upper right corner. The left edge is 600 - 10
        // - 50 = 540, and the pivot lies at 600 - 10 and 960 - 20, which is the world position
        // checked below.
        var corner = stand.Add().Box.Pin(new(1, 1), new(50, 40), new(-10, -20));
        Assert.Equal((14, 14, 572, 932), Stand.PlaceOf(fills));
        Assert.Equal((540, 20, 50, 40), Stand.PlaceOf(corner));
        Assert.Equal(new Vector3(590, 940, 0), corner.Node.WorldPosition);

        // From here on the canvas is 1200 high: the stretched box gets 1200 - 2 * 14 = 1172, and
        // the pinned one stays 20 below the top, at 1180.
        Screen.Resize(600, 1200);

        Assert.Equal(1172, fills.Height);
        Assert.Equal(1180, corner.WorldRect.Top);
    }

    /// <summary>
    /// The height follows the window between 960 and 1340 units. At 300 x 960 the scale is 300 /
    /// 600 = 0.5, which would give 1920 units, so it stops at 1340. At 1920 x 960 the canvas stays
    /// 600 wide and doesn't fill the window.
    /// </summary>
    [Theory]
    [InlineData(600, 960, 600, 960, 1)]
    [InlineData(1200, 2400, 600, 1200, 2)]
    [InlineData(600, 2000, 600, 1340, 1)]
    [InlineData(1920, 960, 600, 960, 1)]
    [InlineData(300, 960, 600, 1340, 0.5)]
    public void The_canvas_is_600_wide_in_every_window(int width, int height, float canvasWidth, float canvasHeight, float scale)
    {
        Screen.Resize(width, height);
        Assert.Equal(new Vector2(canvasWidth, canvasHeight), stand.Root.Get<Box>()!.Size);
        Assert.Equal(scale, Screen.Scale);
        // The middle of the window has to meet the middle of the canvas even where the canvas is
        // smaller than the window, so the space left over is shared evenly between both sides.
        var middle = Screen.ToCanvas(width / 2f, height / 2f);
        Assert.Equal(canvasWidth / 2, middle.X, 1f);
        Assert.Equal(canvasHeight / 2, middle.Y, 1f);
    }

    [Fact]
    public void In_a_wide_window_the_canvas_is_whole_pixels_wide_and_as_high_as_the_window()
    {
        Screen.Resize(1400, 900);
        // At 900 high, 600 to 960 would give a width of 562.5 pixels, and 562 is expected. The
        // scale then isn't a round number, so the height below is checked against the scale that
        // came out.
        Assert.Equal(new SKSize(562, 900), Screen.Area.Size);
        Assert.Equal(900 / Screen.Scale, stand.Root.Get<Box>()!.Height, 0.01f);
    }

    [Fact]
    public void The_stored_values_of_a_box_mean_the_same_in_every_order()
    {
        var from = stand.Add().Box;
        (from.AnchorMin, from.AnchorMax, from.Pivot) = (new(0.25f, 0), new(0.75f, 0.5f), new(0, 1));
        (from.SizeDelta, from.Offset) = (new(-20, 10), new(5, 7));
        var to = stand.Add().Box;

        // Setting a position also writes the offset of the box, so it comes first here and the
        // values set after it have to win. The remaining ones follow in another order than above.
        to.Node.Position = from.Node.Position;
        (to.Offset, to.AnchorMax, to.AnchorMin) = (from.Offset, from.AnchorMax, from.AnchorMin);
        (to.Pivot, to.SizeDelta) = (from.Pivot, from.SizeDelta);

        Assert.Equal(from.WorldRect, to.WorldRect);
        Assert.Equal(from.WorldRect, from.Node.Copy(stand.Root).Get<Box>()!.WorldRect);
    }

    [Fact]
    public void Moving_a_node_by_hand_moves_its_box_for_good()
    {
        var box = stand.Add(width: 100, height: 100).Box;
        box.Node.WorldPosition = new(100, 200, 0);
        // The box hangs on the middle of the canvas at (300, 480), so (100, 200) is stored as
        // (-200, -280). With a height of 1160 the middle moves to 580, and 580 - 280 gives the 300
        // checked at the end.
        Assert.Equal(new Vector2(-200, -280), box.Offset);
        Screen.Resize(600, 1160);
        Assert.Equal(new Vector3(100, 300, 0), box.Node.WorldPosition);
    }

    [Fact]
    public void A_row_gives_what_is_left_to_the_flexible_and_takes_what_is_missing_from_those_that_can_wrap()
    {
        var row = stand.Root.Add<Row>();
        (row.Gap, row.Padding) = (10, new(20, 0, 20, 0));
        var icon = stand.Add(width: 50, height: 50);
        var text = new Node("text", stand.Root).Add<Words>();
        text.Letters = 10;
        var spring = new Node("spring", stand.Root).Add<LayoutElement>();
        spring.FlexibleWidth = 1;
        var button = stand.Add(width: 80, height: 60);

        // Of the 560 units inside the padding, 50 + 100 + 80 go to the parts and 30 to three gaps.
        // The spring gets the remaining 300, which pushes the button to 600 - 20 - 80 = 500.
        Assert.Equal((20, 455, 50, 50), Stand.PlaceOf(icon));
        Assert.Equal((80, 470, 100, 20), Stand.PlaceOf(text));
        Assert.Equal(500, Stand.PlaceOf(button).X);

        // Eighty letters would need 800 units. The spring shrinks to nothing and the text gets 560
        // - 50 - 80 - 30 = 400, which makes two lines of 40 letters.
        text.Letters = 80;

        Assert.Equal((80, 400), (Stand.PlaceOf(text).X, Stand.PlaceOf(text).Width));
        Assert.Equal(40, Stand.PlaceOf(text).Height);
        Assert.Equal(500, Stand.PlaceOf(button).X);
    }

    [Fact]
    public void A_column_wraps_its_texts_and_everything_above_follows_a_change_far_below()
    {
        var window = stand.Add("window").Box.Pin(new(0.5f, 0.5f), new(200, 0));
        window.FitHeight = true;
        var column = window.Node.Add<Column>();
        (column.Gap, column.Padding) = (5, 10);
        var card = stand.Add("card", window.Node);
        var inner = new Node("inner", card.Node).Add<Column>();
        // The card itself has no layout. Its height has to come from the stretched column inside
        // it, plus 15 at either end.
        inner.Node.GetOrAdd<Box>().Stretch(15);
        var text = new Node("text", inner.Node).Add<Words>();
        text.Letters = 15;
        var foot = stand.Add("foot", window.Node, height: 30);
        Assert.Equal(10 + 15 + 20 + 15 + 5 + 30 + 10, window.Height);

        // The text is 200 - 2 * 10 - 2 * 15 = 150 wide, which holds exactly 15 letters. One more
        // starts a second line, and those 20 units have to pass through inner and card up to the
        // window.
        text.Letters = 16;

        Assert.Equal(150, text.Node.Get<Box>()!.Width);
        Assert.Equal(10 + 15 + 40 + 15 + 5 + 30 + 10, window.Height);
        Assert.Equal(Stand.PlaceOf(window).Down + 85, Stand.PlaceOf(foot).Down);

        card.Node.SetActive(false);
        // A hidden child takes its gap with it: 10 + 30 + 10. Without the foot it is likewise 10 +
        // 70 + 10 = 90.
        Assert.Equal(50, window.Height);
        card.Node.SetActive(true);
        foot.Node.DestroyNow();
        Assert.Equal(90, window.Height);
    }

    [Fact]
    public void Words_and_links_flow_and_the_last_field_fills_its_line()
    {
        var flow = stand.Root.Add<Flow>();
        (flow.Gap, flow.GapY) = (10, 4);
        var parts = Enumerable.Range(0, 4).Select(i => stand.Add($"{i}", width: 250, height: 20 + i * 10)).ToArray();
        var field = stand.Add("field");
        var wish = field.Node.Add<LayoutElement>();
        (wish.FlexibleWidth, wish.MinHeight) = (999999, 40);

        // Two parts end at 510, and a third would reach 770, so it starts a new line. That line
        // begins at 34, the taller height of 30 plus GapY.
        Assert.Equal([(0, 0), (260, 0), (0, 34), (260, 34)], parts.Select(part => (Stand.PlaceOf(part).X, Stand.PlaceOf(part).Down)));
        // However large the wish, the field gets what its line has left: 600 - 520 = 80.
        Assert.Equal((520, 34, 80, 40), Stand.PlaceOf(field));
    }

    [Fact]
    public void A_grid_fills_the_width_with_equal_cells()
    {
        var grid = stand.Root.Add<Grid>();
        (grid.Columns, grid.Gap) = (3, 15);
        var cells = Enumerable.Range(0, 5).Select(i => stand.Add($"{i}", height: 40 + i)).ToArray();
        // Cells are (600 - 2 * 15) / 3 = 190 wide. Each row is as high as its highest cell, 42 and
        // then 44, so the second row starts at 42 + 15 = 57.
        Assert.Equal((205, 0, 190, 42), Stand.PlaceOf(cells[1]));
        Assert.Equal((205, 57, 190, 44), Stand.PlaceOf(cells[4]));

        (grid.Columns, grid.CellWidth, grid.AlignX) = (0, 100, Align.Centre);
        // With no column count, as many cells of 100 as fit stand side by side. All five need 560
        // with their gaps, and half of the 40 left over is the margin of 20.
        Assert.Equal((20, 0), (Stand.PlaceOf(cells[0]).X, Stand.PlaceOf(cells[4]).Down));
    }

    [Fact]
    public void From_right_to_left_rows_and_anchors_are_mirrored_but_not_what_keeps_its_sides()
    {
        var row = new Node("row", stand.Root).Add<Row>();
        var first = stand.Add("first", row.Node, 50, 50);
        var pinned = stand.Add("pinned").Box.Pin(new(0, 1), new(30, 30), new(10, 0));
        var clock = stand.Add("clock").Box.Pin(new(0, 1), new(30, 30), new(10, 0));
        clock.KeepsSides = true;
        Assert.Equal((0, 10, 10), (Stand.PlaceOf(first).X, Stand.PlaceOf(pinned).X, Stand.PlaceOf(clock).X));

        Screen.IsRightToLeft = true;

        // The mirrored places are 600 - 50 = 550 and 600 - 10 - 30 = 560.
        Assert.Equal((550, 560, 10), (Stand.PlaceOf(first).X, Stand.PlaceOf(pinned).X, Stand.PlaceOf(clock).X));
    }

    [Fact]
    public void A_row_lifted_out_of_its_list_keeps_place_and_size_and_finds_back()
    {
        var list = stand.Add("list").Box.Pin(new(0.5f, 0.5f), new(400, 300)).Node;
        list.Add<Column>();
        var rows = Enumerable.Range(0, 3).Select(i => stand.Add($"{i}", list, height: 50)).ToArray();
        var before = Stand.PlaceOf(rows[1]);

        rows[1].Node.SetParent(stand.Root, keepWorldPlace: true);
        Assert.Equal(before, Stand.PlaceOf(rows[1]));
        // The list closes up at once, so the row below takes the place the lifted one came from,
        // while the lifted one is still there too.
        Assert.Equal(before, Stand.PlaceOf(rows[2]));
        rows[1].Node.WorldPosition += new Vector3(30, -200, 0);
        stand.Frame();
        Assert.Equal((before.X + 30, before.Down + 200, 400, 50), Stand.PlaceOf(rows[1]));

        rows[1].Node.SetParent(list, keepWorldPlace: true);
        rows[1].Node.SiblingIndex = 0;
        stand.Frame();
        // The list reaches from 330 to 630 down. Back inside it, the place is the layout's to
        // give, so the row drops its kept world place and goes to the top.
        Assert.Equal((100, 330, 400, 50), Stand.PlaceOf(rows[1]));
    }

    [Fact]
    public void A_thing_dragged_out_of_a_layout_stays_in_the_hand_until_the_layout_has_another_place_for_it()
    {
        stand.Root.Add<Column>();
        var head = stand.Add("head", height: 20);
        var item = stand.Add("item", height: 20);
        var other = stand.Add("other", height: 20);
        stand.Frame();

        item.Node.WorldPosition += new Vector3(0, -300, 0);
        // The part below grows and the column has to work again, but the place it has for the item
        // stays at 20. It must therefore leave the item at 20 + 300 = 320.
        other.Grow(new(5, 5));
        stand.Frame();
        Assert.Equal(320, Stand.PlaceOf(item).Down);

        // Now the item's own place changes from 20 to 30, and with that the layout takes it back.
        head.Box.Height = 30;
        Assert.Equal(30, Stand.PlaceOf(item).Down);
    }
}
