/*
 * Carries a panel over a drop target and checks when it is taken and when it goes back to its
 * place. The constructor builds a list with the sword in the middle and a Bag in the opposite
 * corner. Carry presses, waits and moves but does not let go, so each test can look at the state
 * in between and end the drag in its own way. Bag answers with Takes and records what the drag
 * passes to it.
 */
using System.Numerics;
using DODezade.Utilities;
using Velmora.Framework;

namespace Velmora.Tests.Client.Shell;

public sealed class DragAndDropTests : IDisposable
{
    private readonly WindowScreen screen = new();
    private readonly DraggableObject sword;
    private readonly Bag bag;

    public DragAndDropTests()
    {
        screen.UseViews(("bag-view", """
            <View>
              <Column name="list" anchor="top start" width="300" height="400">
                <Panel height="50" />
                <Panel name="sword" height="50" with="DraggableObject" />
                <Panel height="50" />
              </Column>
              <Panel name="bag" anchor="bottom end" width="200" height="200" with="Bag" />
            </View>
            """));
        var view = ViewLibrary.Make("bag-view", screen.Canvas);
        view.SiblingIndex = 0;
        (sword, bag) = (view.Find("sword")!.Get<DraggableObject>()!, view.Find("bag")!.Get<Bag>()!);
        screen.Run(0.1);
    }

    /// <summary>
    /// Worked out at each use, so it follows the sword when that has moved.
    /// </summary>
    private Vector2 Start => sword.Node.Get<Box>()!.WorldRect.Center;

    private Vector2 OverBag => bag.Node.Get<Box>()!.WorldRect.Center;

    public void Dispose() => screen.Dispose();

    [Fact]
    public void Held_carried_and_taken()
    {
        bag.Takes = true;
        Carry(Start, OverBag, hold: 0.5);
        // These have to be read before the release, while the sword still hovers over the bag.
        Assert.Equal((DraggableObject.DropStatus.Possible, sword.Node), (bag.activeDropStatus, bag.Hovering));
        Assert.Equal(PointerShape.Push, Device.Pointer);
        screen.Program.Release(OverBag);
        screen.Run(0.1);
        Assert.Equal(PointerShape.Arrow, Device.Pointer);
        Assert.Same(sword, bag.Taken);
        Assert.Equal(bag.Node, sword.Node.Parent);
        Assert.Null(screen.Canvas.Find("DragParent"));
        Assert.Empty(screen.Program.Errors);
    }

    /// <summary>
    /// Each case fails for one reason only: in the first the hold is long enough but the bag
    /// refuses, in the second the bag is willing but 0.1 seconds are too short to pick anything up.
    /// </summary>
    [Theory]
    [InlineData(0.5, false)]
    [InlineData(0.1, true)]
    public void What_nobody_takes_goes_back_and_a_short_press_picks_up_nothing(double hold, bool takes)
    {
        bag.Takes = takes;
        var place = sword.Node.Get<Box>()!.WorldRect;
        Carry(Start, OverBag, hold);
        screen.Program.Release(OverBag);
        screen.Run(0.1);
        Assert.Null(bag.Taken);
        // Index 1 is the place between the two plain panels of the list.
        Assert.Equal((place, 1), (sword.Node.Get<Box>()!.WorldRect, sword.Node.SiblingIndex));
        Assert.Null(screen.Canvas.Find("DragParent"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Escape_and_another_window_put_back_what_is_carried(bool leaves)
    {
        bag.Takes = true;
        var place = sword.Node.Get<Box>()!.WorldRect;
        Carry(Start, OverBag, hold: 0.5);
        if (leaves)
            InputState.ReportInterruption();
        else
            screen.Program.Press(Key.Escape);
        // The finger still goes up over a bag that would take the sword, but a drag that has ended
        // must not turn into a drop.
        screen.Program.Release(OverBag);
        screen.Run(0.1);
        Assert.Equal((null, place), (bag.Taken, sword.Node.Get<Box>()!.WorldRect));
        Assert.Null(screen.Canvas.Find("DragParent"));
    }

    private void Carry(Vector2 from, Vector2 to, double hold)
    {
        screen.Program.Press(from);
        screen.Run(hold);
        // Ten moves with a frame after each let the drag follow the path instead of one jump; the
        // fifth is half way.
        for (var i = 1; i <= 10; i++)
        {
            var place = Vector2.Lerp(from, to, i / 10f);
            // Touch moves count Y from the opposite edge to Press, so the height is turned round:
            // on a screen 1000 high, 300 is reported as 700.
            InputState.ReportTouchMove(0, place.X, Screen.Height - place.Y);
            screen.Program.Frame();
        }
    }
}

public sealed class Bag : Droppable
{
    public bool Takes { get; set; }

    public Node? Hovering { get; private set; }

    public DraggableObject? Taken { get; private set; }

    public override bool IsDroppable(DraggableObject draggedObj)
    {
        // Noted before the answer, so a refused sword is recorded as well.
        Hovering = draggedObj.Node;
        return Takes;
    }

    public override void OnDropped(DraggableObject draggedObj, Action cleanupDraggedElement)
    {
        Taken = draggedObj;
        // The sword gets its new parent before the clean-up runs, and has to be still in the bag
        // after it.
        draggedObj.Node.SetParent(Node);
        cleanupDraggedElement();
    }
}
