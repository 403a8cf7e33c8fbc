/*
 * A view 500 units high holds a list of twenty rows of 100, and wheel, keys, drags and code move
 * it. Each test feeds input through the stand or InputState, lets frames pass and reads Top, the
 * place of the list relative to the view. Top is 0 at the beginning and 500 - 2000 = -1500 at the
 * end, while view.Position runs from 1 down to 0. Pointer heights count upwards, so a drag to a
 * larger y moves the list on.
 */
using Velmora.Engine;

namespace Velmora.Tests.Engine;

public sealed class ScrollViewTests : IDisposable
{
    private readonly Stand stand = new();
    private readonly ScrollView view;
    private readonly Column list;
    /// <summary>
    /// Shared by all rows, so a drag that clicks any one of them is noticed.
    /// </summary>
    private int clicks;

    public ScrollViewTests()
    {
        view = stand.Add("view", width: 400, height: 500).Node.Add<ScrollView>();
        list = new Node("list", view.Node).Add<Column>();
        for (var i = 0; i < 20; i++)
            stand.Add($"{i}", list.Node, height: 100).Node.Add<Button>().Clicked = () => clicks++;
    }

    public void Dispose() => stand.Dispose();

    /// <summary>
    /// It takes the press as well as the click, so a drag starting on it has to reach the view
    /// although the row has an interest in the pointer.
    /// </summary>
    private sealed class Button : Behaviour, IPointerClick, IPointerDown
    {
        public Action? Clicked;

        public void OnPointerClick(PointerEvent pointer) => Clicked?.Invoke();

        public void OnPointerDown(PointerEvent pointer)
        {
        }
    }

    /// <summary>
    /// Negative once the list has moved on, positive while it is pulled beyond its beginning. It is
    /// worked out anew at each reading.
    /// </summary>
    private float Top => Stand.PlaceOf(list).Down - Stand.PlaceOf(view).Down;

    [Fact]
    public void The_wheel_moves_ninety_units_a_notch_and_stops_at_both_ends()
    {
        stand.Move(300, 480);
        stand.Frame();
        Wheel(-1);
        Assert.Equal(-90, Top);
        // Far more than there is to scroll, so this checks the stop and not the step.
        Wheel(-1000);
        Assert.Equal((-1500, 0), (Top, view.Position));
        Wheel(1000);
        Assert.Equal((0, 1), (Top, view.Position));
    }

    [Fact]
    public void Keys_that_nobody_with_the_focus_wants_move_the_page_of_the_topmost_window()
    {
        Assert.Equal(0, After(Key.Down));
        // Keys reach the view once its parent is a focus scope. Before that the same key moved
        // nothing.
        view.Node.Parent!.Add<FocusScope>();
        Assert.Equal(-90, After(Key.Down));
        // A page is 425 of the 500 units in view, so some of the old rows stay visible: -90 - 425
        // = -515.
        Assert.Equal(-515, After(Key.PageDown));
        Assert.Equal(-425, After(Key.Up));
        Assert.Equal(-1500, After(Key.End));
        Assert.Equal(0, After(Key.Home));
    }

    [Fact]
    public void Beside_the_page_of_a_window_the_wheel_moves_it_too()
    {
        // The view reaches from 100 to 500 across, so this point on its right edge already counts
        // as beside it.
        stand.Move(500, 700);
        stand.Frame();
        Wheel(-1);
        Assert.Equal(0, Top);
        view.Node.Parent!.Add<FocusScope>();
        Wheel(-1);
        Assert.Equal(-90, Top);
    }

    [Fact]
    public void The_wheel_moves_it_between_two_rows_as_well()
    {
        // The view's own patch takes no hits now, and at height 350 the pointer is 380 units down
        // the list, in the gap from 300 to 400. Nothing below it can be hit, yet the wheel has to
        // find the view.
        view.Node.Get<Patch>()!.IsTarget = false;
        list.Gap = 100;
        stand.Move(300, 350);
        stand.Frame();
        Wheel(-1);
        Assert.Equal(-90, Top);
    }

    [Fact]
    public void A_drag_that_starts_on_a_button_scrolls_with_inertia_and_clicks_nothing()
    {
        Drag(from: 300, to: 500, steps: 5);
        var released = Top;
        stand.Run(0.2);
        Assert.True(Top < released - 20, $"went on from {released} to {Top}");
        // Pressing while the list still rolls stops it, and this press must not count as a click
        // on the row below. The same click at the end, with the list at rest, does count.
        stand.Click(300, 480);
        var stopped = Top;
        stand.Run(0.5);
        Assert.Equal((stopped, 0), (Top, clicks));
        Drag(from: 300, to: 500, steps: 5);
        stand.Run(5);
        var still = Top;
        stand.Run(1);
        Assert.Equal(still, Top);
        Assert.Equal(0, clicks);

        stand.Click(300, 480);
        Assert.Equal(1, clicks);
    }

    [Theory]
    [InlineData(false, -100)]
    [InlineData(true, 100)]
    public void Sideways_it_begins_where_reading_begins(bool rightToLeft, float way)
    {
        Screen.IsRightToLeft = rightToLeft;
        // Just the column component goes. Its node and rows stay and get a Row instead.
        list.DestroyNow();
        (view.Horizontal, view.Vertical) = (true, false);
        list.Node.Add<Row>();
        foreach (var child in list.Node.Children)
            child.Get<Box>()!.Width = 100;
        var first = list.Node.Children[0].Get<Box>()!;
        var before = Stand.PlaceOf(first).X;
        // The view covers 100 to 500, so the first part starts at 100, or at 500 - 100 = 400 from
        // right to left.
        Assert.Equal(rightToLeft ? 400 : 100, before);

        stand.Press(300, 480);
        stand.Frame();
        // The first 10 units go into telling a drag from a click and are not passed on. The
        // pointer travels 110, and the content follows for 100.
        foreach (var part in new[] { 0.1f, 0.5f, 1.1f })
        {
            stand.Move(300 + way * part, 480);
            stand.Frame();
        }
        Assert.Equal(before + way, Stand.PlaceOf(first).X);
    }

    [Fact]
    public void Pulled_beyond_the_end_it_swings_back()
    {
        Drag(from: 700, to: 400, steps: 5);
        // The pointer pulls 300 units down, but the list gives way by much less beyond its end.
        Assert.InRange(Top, 10, 120);
        stand.Run(2);
        Assert.Equal((0, 1), (Top, view.Position));
    }

    [Fact]
    public void Its_position_is_set_from_outside_and_holds_for_a_list_filled_in_the_same_frame()
    {
        var told = new List<float>();
        view.PositionChanged += told.Add;
        view.Position = 0.5f;
        Assert.Equal(-750, Top);
        for (var i = 0; i < 10; i++)
            stand.Add($"more {i}", list.Node, height: 100);
        view.Position = 0;
        // Thirty rows make 3000 units, so the end is now at -2500. This has to hold without a
        // frame between adding the rows and setting the position.
        Assert.Equal(-2500, Top);
        Assert.Equal([0.5f, 0], told);

        view.Reveal(list.Node.Children[3].Get<Box>()!, margin: 0);
        // Row 3 starts 300 units down the list and lay above the view, so it is brought to the
        // upper edge.
        Assert.Equal(-300, Top);
        // DestroyNow takes the child out of the list at once, which is what lets this loop end.
        // The two rows left are shorter than the view, so it has to return to the beginning.
        while (list.Node.Children.Count > 2)
            list.Node.Children[^1].DestroyNow();
        stand.Frame();
        Assert.Equal((0, 1), (Top, view.Position));
    }

    [Fact]
    public void Rows_that_come_above_leave_the_others_in_place_even_under_the_finger()
    {
        stand.Press(300, 300);
        stand.Frame();
        for (var y = 310; y <= 400; y += 10)
        {
            stand.Move(300, y);
            stand.Frame();
        }
        var row = list.Node.Children[3].Get<Box>()!;
        var before = Stand.PlaceOf(row);
        // The new row pushes the others down by 70, and the view has to scroll by the same amount
        // while the finger is still down.
        view.KeepInPlace([row], () => stand.Add("new", list.Node, height: 70).Node.SiblingIndex = 0);
        Assert.Equal(before, Stand.PlaceOf(row));
        stand.Move(300, 405);
        stand.Frame();
        // Five units further up lift the row by five. If the drag still reckoned from the old
        // scroll place, the row would jump by the 70 as well.
        Assert.Equal(before.Down - 5, Stand.PlaceOf(row).Down);
    }

    [Fact]
    public void What_is_scrolled_away_is_neither_seen_nor_hit_nor_drawn()
    {
        stand.Draw().Dispose();
        Assert.Equal(1, list.Node.Children[0].Get<Patch>()!.Drawn);
        // Row 12 starts 1200 units down the list, far below the 500 in view.
        Assert.Equal(0, list.Node.Children[12].Get<Patch>()!.Drawn);
        // The lower edge of the view is at 230. A row does lie at 200, but outside the view, so it
        // must not be hit.
        Assert.Null(Hits.Top(new(300, 200)));
    }

    private float After(Key key)
    {
        // Down and up are both reported before time passes, so a short tap has to count even
        // though the key is already up when the frames run.
        InputState.ReportKey(key, down: true);
        InputState.ReportKey(key, down: false);
        stand.Run(0.05);
        return Top;
    }

    private void Wheel(float notches)
    {
        InputState.ReportWheel(0, notches);
        stand.Frame();
    }

    private void Drag(float from, float to, int steps)
    {
        stand.Press(300, from);
        stand.Frame();
        for (var i = 1; i <= steps; i++)
        {
            // Multiplying before dividing makes the last step land exactly on the target: 300 to
            // 500 in five steps gives 340, 380, 420, 460 and 500. Each step gets its own frame, so
            // the view sees a movement with a speed and not one jump.
            stand.Move(300, from + (to - from) * i / steps);
            stand.Frame();
        }
        // Let go right after the last step, without a pause, so the speed is still there for the
        // list to roll on.
        stand.Release(300, to);
        stand.Frame();
    }
}
