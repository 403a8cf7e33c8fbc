/*
 * Plays pointer, touch and key input into a Stand and checks which nodes hear of it and in what
 * order. The small behaviours at the top write a line such as "button click" into Told, and the
 * tests compare these lines. Input is reported through the Stand or InputState and has its effect
 * when a frame runs, so the place of stand.Frame and stand.Run between two reports is part of each
 * case. Most tests share a centre at (300, 480), where Stand.Add puts a box unless it is pinned
 * elsewhere.
 */
using System.Numerics;
using Velmora.Engine;

namespace Velmora.Tests.Engine;

public sealed class InputTests : IDisposable
{
    /// <summary>
    /// Static because the behaviours have no reference to the test. It outlives the instance, so
    /// the constructor empties it before each test.
    /// </summary>
    private static readonly List<string> Told = [];
    private readonly Stand stand = new();

    public InputTests() => Told.Clear();

    public void Dispose() => stand.Dispose();

    private class Ear : Behaviour, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick
    {
        public void OnPointerEnter(PointerEvent pointer) => Told.Add($"{Node.Name} enter");

        public void OnPointerExit(PointerEvent pointer) => Told.Add($"{Node.Name} exit");

        public void OnPointerDown(PointerEvent pointer) => Told.Add($"{Node.Name} down");

        public void OnPointerUp(PointerEvent pointer) => Told.Add($"{Node.Name} up");

        public void OnPointerClick(PointerEvent pointer) => Told.Add($"{Node.Name} click");
    }

    private sealed class Holder : Behaviour, ILongPress
    {
        public void OnLongPress(PointerEvent pointer) => Told.Add($"{Node.Name} held");
    }

    private sealed class Mover : Behaviour, IBeginDrag, IDrag, IEndDrag
    {
        public void OnBeginDrag(PointerEvent pointer) => Told.Add($"{Node.Name} begins");

        /// <summary>
        /// Follows the pointer by its steps, so the final position shows which of them were handed
        /// on.
        /// </summary>
        public void OnDrag(PointerEvent pointer) => Node.WorldPosition += new Vector3(pointer.Delta, 0);

        public void OnEndDrag(PointerEvent pointer) => Told.Add($"{Node.Name} ends");
    }

    private sealed class Basket : Behaviour, IDrop
    {
        public void OnDrop(PointerEvent pointer) => Told.Add($"{Node.Name} gets {pointer.Dragged}");
    }

    private sealed class Closing : Behaviour, ICancel
    {
        public void OnCancel() => Node.SetActive(false);
    }

    private sealed class Field : Behaviour, IFocusable, IKeys
    {
        public bool CanFocus { get; set; } = true;

        public void OnFocus() => Told.Add($"{Node.Name} on");

        public void OnBlur() => Told.Add($"{Node.Name} off");

        public void OnKey(KeyEvent key)
        {
            // Enter, Escape and Tab carry no text and stay unused, which lets them go on to
            // submit, cancel and the change of focus. Typed text is marked as used.
            if (key.Text is null)
                return;
            key.Used = true;
            Told.Add($"{Node.Name} types {key.Text}");
        }
    }

    private sealed class Popup : Behaviour, ISubmit, ICancel
    {
        public void OnSubmit() => Told.Add($"{Node.Name} submits");

        public void OnCancel() => Told.Add($"{Node.Name} closes");
    }

    [Fact]
    public void A_press_too_quick_for_a_frame_still_clicks_the_topmost_listener()
    {
        stand.Add("back").Node.Add<Ear>();
        var button = stand.Add("button", width: 100, height: 50);
        button.Node.Add<Ear>();
        // The label lies on top of the button but listens to nothing, so the events must find
        // their way to its parent, and not to "back" behind both.
        stand.Add("label", button.Node, 40, 20);

        stand.Click(300, 480);

        Assert.Equal(["button enter", "button down", "button up", "button click"], Told);
        Told.Clear();
        // Leaving is told before entering, so no two nodes count as entered at the same time.
        stand.Move(10, 10);
        stand.Frame();
        Assert.Equal(["button exit", "back enter"], Told);
    }

    /// <param name="answer">It may have closed only after an answer.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(0.6)]
    public void The_second_tap_of_a_quick_pair_reaches_nothing_behind_what_the_first_one_closed(double answer)
    {
        stand.Add("back").Node.Add<Ear>();
        var window = stand.Add("window");
        window.Node.Add<Ear>();
        stand.Click(300, 480);
        stand.Run(answer);
        window.Node.SetActive(false);
        // Tells the input that the click has just changed the screen. In the case of 0.6 the
        // second tap comes 0.7 seconds after the first and is still held back, so the time counts
        // from here and not from the first click.
        Interaction.ClickTookEffect();
        stand.Run(seconds: 0.1);
        stand.Click(302, 480);
        Assert.DoesNotContain("back click", Told);

        // After half a second more, the same place can be clicked again.
        stand.Run(seconds: 0.5);
        stand.Click(300, 480);
        Assert.Contains("back click", Told);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Nor_does_it_reach_what_the_first_one_opened(bool isOnCanvas)
    {
        // Without "back" the first click hits nothing on the canvas, and the window that opens
        // must be protected all the same.
        if (isOnCanvas)
            stand.Add("back").Node.Add<Ear>();
        stand.Click(300, 480);
        var window = stand.Add("window");
        window.Node.Add<Ear>();
        stand.Run(seconds: 0.1);
        stand.Click(302, 480);
        Assert.DoesNotContain("window click", Told);

        stand.Run(seconds: 0.5);
        stand.Click(300, 480);
        // Two clicks 0.1 seconds apart both count here, because the window was there for both.
        // Being quick alone does not hold back a click; the change of what lies under the pointer
        // does.
        stand.Run(seconds: 0.1);
        stand.Click(300, 480);
        Assert.Equal(2, Told.Count(static what => what == "window click"));
    }

    [Fact]
    public void A_press_that_ends_elsewhere_clicks_nobody()
    {
        stand.Add("button", width: 100, height: 50).Node.Add<Ear>();
        stand.Press(300, 480);
        stand.Frame();
        // The node that heard the press also hears the release, wherever it happens, so that it
        // can drop its pressed look. A click needs both on the same node.
        stand.Release(10, 10);
        stand.Frame();
        Assert.DoesNotContain("button click", Told);
        Assert.Contains("button up", Told);
    }

    [Fact]
    public void Groups_that_do_not_answer_cover_what_is_behind_and_those_that_let_through_do_not()
    {
        stand.Add("back").Node.Add<Ear>();
        var cover = stand.Add("cover");
        cover.Node.Add<Ear>();
        var group = cover.Node.Add<OpacityGroup>();
        // The group still blocks hits at this point, so the click ends at the cover: neither it
        // nor "back" hears anything.
        group.Interactable = false;
        stand.Click(300, 480);
        Assert.Empty(Told);

        group.BlocksHits = false;
        stand.Click(300, 480);
        Assert.Contains("back click", Told);
        Assert.DoesNotContain("cover click", Told);
    }

    [Fact]
    public void A_small_sign_is_hit_beside_its_edge_and_a_turned_one_where_it_is_seen()
    {
        var sign = stand.Add("sign", width: 20, height: 20);
        // Half of 20 plus the margin of 14 reaches 24 from the centre at 300, so 322 hits and 326
        // does not.
        sign.HitMargin = 14;
        Assert.Same(sign.Node, Hits.Top(new(322, 480)));
        Assert.Null(Hits.Top(new(326, 480)));

        sign.HitMargin = 0;
        sign.Box.Width = 200;
        // Turned by 90 degrees, the width of 200 stands upright: y = 570 lies within 480 + 100,
        // while x = 390 is far outside the 10 left to each side.
        sign.Node.Angles = new(0, 0, 90);
        Assert.Same(sign.Node, Hits.Top(new(300, 570)));
        Assert.Null(Hits.Top(new(390, 480)));
    }

    [Fact]
    public void Holding_still_is_a_long_press_and_no_click()
    {
        var node = stand.Add("card").Node;
        node.Add<Ear>();
        node.Add<Holder>();
        stand.Press(300, 480);
        // Not yet held after 0.3 seconds, but held after 0.2 more. The release is then still told
        // as "up", while the click is left out.
        stand.Run(0.3);
        Assert.DoesNotContain("card held", Told);
        stand.Run(0.2);
        stand.Release(300, 480);
        stand.Frame();
        Assert.Equal(["card enter", "card down", "card held", "card up", "card exit"], Told);
    }

    [Fact]
    public void A_thing_is_dragged_and_dropped_and_clicks_nothing_on_the_way()
    {
        stand.Add("basket").Box.Pin(new(0, 0), new(100, 100)).Node.Add<Basket>();
        var thing = stand.Add("thing", width: 50, height: 50);
        thing.IsTarget = true;
        thing.Node.Add<Ear>();
        thing.Node.Add<Mover>();
        stand.Press(300, 480);
        stand.Frame();
        // Otherwise the thing, which travels with the pointer, would cover the basket at the drop.
        // The drag goes on although the thing can no longer be hit.
        thing.IsTarget = false;
        stand.Move(250, 400);
        stand.Frame();
        stand.Move(50, 50);
        stand.Frame();
        stand.Release(50, 50);
        stand.Frame();

        // The first move, to (250, 400), just begins the drag. The second brings (-200, -350),
        // which takes the thing from (300, 480) to (100, 130).
        Assert.Equal(new Vector2(100, 130), new Vector2(thing.Node.WorldPosition.X, thing.Node.WorldPosition.Y));
        // The order matters to listeners: the release comes first, then the basket receives the
        // thing, and the end of the drag is told last.
        Assert.Equal(["thing begins", "thing up", "basket gets canvas/thing", "thing ends"], Told.Where(line => !line.Contains("enter") && !line.Contains("exit") && !line.Contains("down")));
    }

    [Fact]
    public void Nothing_comes_of_a_press_when_the_player_leaves_the_window()
    {
        var pans = new List<Pan>();
        Gestures.Panned += pans.Add;
        var thing = stand.Add("thing", width: 50, height: 50);
        thing.Node.Add<Ear>();
        stand.Press(300, 480);
        stand.Frame();
        // The pressed node hears "up" at once but no click. The real release that follows finds no
        // press any more, so there is no second "up".
        InputState.ReportInterruption();
        stand.Frame();
        stand.Release(300, 480);
        stand.Frame();
        Assert.Equal(["thing up"], Told.Where(static line => line is "thing up" or "thing click"));

        stand.Press(100, 100);
        stand.Frame();
        stand.Move(100, 200);
        stand.Frame();
        InputState.ReportInterruption();
        stand.Move(100, 300);
        stand.Frame();
        // The pan ends with no velocity, so nothing is left to glide on. Later moves without a new
        // press add no further steps.
        Assert.Equal((GestureState.Ended, new Vector2(0, 0)), (pans[^1].State, pans[^1].Velocity));
        var steps = pans.Count;
        stand.Move(100, 400);
        stand.Frame();
        Assert.Equal(steps, pans.Count);
    }

    [Fact]
    public void Tab_walks_inside_the_topmost_window_and_keys_reach_who_has_the_focus()
    {
        var names = new[] { "below", "first", "second", "off" };
        var popup = new Node("popup");
        var fields = names.Select((name, i) => new Node(name, i == 0 ? stand.Root : popup).Add<Field>()).ToArray();
        fields[3].CanFocus = false;
        popup.Add<FocusScope>();
        popup.Add<Popup>();
        stand.Root.Add<Popup>();
        // The popup joins the canvas last, when its fields, scope and listeners are in place.
        popup.SetParent(stand.Root);

        Type(Key.Tab);
        Type(Key.Tab);
        Type(Key.Tab);
        // The third Tab went round from "second" to "first", passing over "off", which cannot take
        // the focus. With Shift it goes round the other way, back to "second". "below" is not
        // visited, since it lies outside the scope of the popup.
        Type(Key.Tab, Modifiers.Shift);
        InputState.ReportText("é");
        stand.Frame();
        Type(Key.Enter);
        Type(Key.Escape);
        Assert.Equal(
            ["first on", "first off", "second on", "second off", "first on", "first off", "second on", "second types é", "popup submits", "popup closes"], Told);

        // What lies under the window has the focus, and hears nothing.
        Focus.Set(fields[0].Node);
        Told.Clear();
        InputState.ReportText("x");
        Type(Key.Enter);
        Assert.Equal(["popup submits"], Told);

        Focus.Set(null);
        Told.Clear();
        // With the popup gone, Escape reaches the listener on the canvas, which had heard nothing
        // while the popup lay above it.
        popup.DestroyNow();
        Type(Key.Escape);
        Assert.Equal(["canvas closes"], Told);
        Assert.Null(Focus.Current);
    }

    [Fact]
    public void Who_closes_a_window_is_where_he_was_before_it()
    {
        var below = new[] { "one", "two", "three" }.Select(name => new Node(name, stand.Root).Add<Field>()).ToArray();
        Type(Key.Tab);
        Type(Key.Tab);
        var popup = new Node("popup", stand.Root);
        popup.Add<FocusScope>();
        var inside = new Node("inside", popup).Add<Field>();
        Type(Key.Tab);
        Assert.Same(inside.Node, Focus.Current);

        popup.Add<Closing>();
        // Closing hides the popup while "inside" has the focus, so the focus goes back to "two",
        // which had it before, and still counts as set by keyboard.
        Type(Key.Escape);
        Assert.Same(below[1].Node, Focus.Current);
        Assert.True(Focus.IsByKeyboard);

        // One that opens again begins anew.
        popup.SetActive(true);
        Focus.Set(null);
        // A key that moves no focus: the frames it runs show that the reopened popup neither takes
        // the focus itself nor gives it to an earlier field.
        Type(Key.F12);
        Assert.Null(Focus.Current);
        popup.SetActive(false);

        // A list that was made anew takes nobody back to its beginning.
        Type(Key.Tab);
        Assert.Same(below[1].Node, Focus.Current);
        // The field is destroyed while it has the focus. Its place in the order is remembered, so
        // the next Tab goes on to "three" and does not start again at "one".
        below[1].Node.DestroyNow();
        Type(Key.Tab);
        Assert.Same(below[2].Node, Focus.Current);
    }

    [Fact]
    public void Two_fingers_pinch_and_push_the_world()
    {
        var pans = new List<Pan>();
        var pinches = new List<Pinch>();
        Gestures.Panned += pans.Add;
        Gestures.Pinched += pinches.Add;
        InputState.ReportTouch(0, true, 200, 400);
        InputState.ReportTouch(1, true, 400, 400);
        stand.Frame();
        InputState.ReportTouchMove(0, 150, 420);
        InputState.ReportTouchMove(1, 450, 420);
        stand.Frame();
        stand.Frame();
        InputState.ReportTouchMove(0, 150, 440);
        InputState.ReportTouchMove(1, 450, 440);
        stand.Frame();
        InputState.ReportTouch(1, false, 450, 440);
        InputState.ReportTouch(0, false, 150, 440);
        stand.Frame();
        stand.Frame();

        // The fingers move from 200 to 300 apart, a factor of 1.5. It is the product of the moved
        // steps, as each gives its factor relative to the one before.
        Assert.Equal(1.5f, pinches.Where(pinch => pinch.State == GestureState.Moved).Aggregate(1f, (all, pinch) => all * pinch.Factor), 0.001f);
        // Touches count y from the top and the focus counts it from the bottom, so the middle of
        // the fingers at 400 becomes 560.
        Assert.Equal(new Vector2(300, 560), pinches[0].Focus);
        // The fingers go down by 20 twice, but the pans add up to a single step of 20, negative
        // because y points up here.
        Assert.Equal(new Vector2(0, -20), pans.Aggregate(Vector2.Zero, (all, pan) => all + pan.Delta));
        Assert.Equal(GestureState.Ended, pans[^1].State);
        Assert.Equal(GestureState.Ended, pinches[^1].State);
    }

    /// <summary>
    /// Reports down and up before a frame runs, so the key is as short as it can be. Text reported
    /// just before the call is handled in the same frames.
    /// </summary>
    private void Type(Key key, Modifiers modifiers = Modifiers.None)
    {
        InputState.ReportKey(key, true, modifiers);
        InputState.ReportKey(key, false, modifiers);
        stand.Frame();
        stand.Frame();
    }
}
