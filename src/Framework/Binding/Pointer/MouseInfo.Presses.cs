/*
 * Turns presses into clicks, swipes and status events, after Evaluate has settled what lies under
 * the pointer. Press runs frame after frame while something touches, and records where, when and
 * over what the press began and how far it moves. Release runs in the first frame without a touch
 * and judges by these. Interrupt ends the presses of both buttons without a click. The right
 * button is followed apart, by comparing its state with the last one known.
 */
using System.Numerics;
using Velmora.Engine;

namespace RADadedudev.PointerExtension;

// What becomes of a press: a click, a swipe, or nothing.
public sealed partial class MouseInfo
{
    private const double RightClickSeconds = 0.2;
    private const float SwipeWay = 30;

    private Vector2 oldMousePos;

    /// <summary>The second press of a quick pair, which no canvas has heard of either.</summary>
    private bool isEcho;

    private void Press(PointerEvent pointer)
    {
        if (!mouseDown)
        {
            mouseDown = true;
            isEcho = Interaction.Pointers.Count == 0;
            mouseDownStartTime = Clock.GameTime;
            mouseDownPos = oldMousePos = mousePosition;
            startedOverUi = isOverUi;
            // The player has thought of something else.
            keptClick = null;
            if (startedOverUi == null)
                Tell<PointerDatabinding>(mouseOver, binding => binding.OnPointerDown(pointer));
            TellStatus(MouseButton.Left, true);
        }
        else if (mouseOverChanged && startedOverUi == null && IsEligibleForClick())
        {
            // What is solid there may be known only a frame later, when its picture comes back into memory.
            Tell<PointerDatabinding>(mouseOver, binding => binding.OnPointerDown(pointer));
        }

        // Adds up the path, not the straight way: a finger that goes 15 out and 15 back has moved
        // 30, over the 20 of ClickWay, and no longer clicks.
        movedDistance += Vector2.Distance(oldMousePos, mousePosition);
        oldMousePos = mousePosition;
    }

    private void Release(PointerEvent pointer)
    {
        mouseDown = false;
        var way = mousePosition - mouseDownPos;
        // The longer axis decides, a tie goes to the vertical, and Y grows upwards. A way of (-40,
        // 10) is about 41 long, over 30, and gives Left.
        if (wasTouchInput && way.Length() > SwipeWay)
            FireSwipe(MathF.Abs(way.X) > MathF.Abs(way.Y) ? way.X < 0 ? Direction.Left : Direction.Right : way.Y < 0 ? Direction.Down : Direction.Up);

        // Asked before mouseOver is looked at, since a hidden world may have nothing there yet.
        // For an echo KeepsClick is not called, so its place is not stored.
        var isKept = isEcho || KeepsClick();
        if (mouseOver != null)
        {
            if (!isKept && IsEligibleForClick())
                Click(pointer);
            Tell<PointerDatabinding>(mouseOver, binding => binding.OnPointerUp(pointer));
        }

        // Reset only now, because KeepsClick and IsEligibleForClick read it above.
        movedDistance = 0;
        TellStatus(MouseButton.Left, false);
    }

    /// <summary>The presses end, and nothing comes of them.</summary>
    private void Interrupt(PointerEvent pointer)
    {
        movedDistance = 0;
        if (mouseDown)
        {
            mouseDown = false;
            Tell<PointerDatabinding>(mouseOver, binding => binding.OnPointerUp(pointer));
            TellStatus(MouseButton.Left, false);
        }

        if (mouseDownRight)
        {
            mouseDownRight = false;
            TellStatus(MouseButton.Right, false);
        }
    }

    /// <summary>The press began and ended where no canvas keeps it.</summary>
    private bool IsInWorld => (isOverUi == null && startedOverUi == null) || UILayerAllows3DRaycast(isOverUi);

    private void Click(PointerEvent pointer)
    {
        mouseClicked = true;
        if (IsInWorld)
        {
            // One PointerDatabinding on an active node here or above is enough to consume the
            // click, which sets mouseClicked back to false.
            if (Tell<PointerDatabinding>(mouseOver, binding => binding.OnPointerClick(pointer)))
                ConsumeClick();
        }

        if (OnElementClicked is not null)
            Guard.Run(OnElementClicked, isOverUi ?? mouseOver);
    }

    private void FollowRightButton()
    {
        if (InputState.IsRightButtonDown == mouseDownRight)
            return;
        if (!mouseDownRight)
        {
            mouseDownRight = true;
            mouseDownStartTimeRight = Clock.GameTime;
            mouseDownPosRight = mousePosition;
        }
        else
        {
            mouseDownRight = false;
            // Released after 0.15 seconds and 12 units away it is a click; after 0.2 seconds or at
            // 30 units it is none.
            mouseClickedRight = Clock.GameTime - mouseDownStartTimeRight < RightClickSeconds
                && Vector2.Distance(mousePosition, mouseDownPosRight) < SwipeWay;
        }

        if (mouseClickedRight)
            ClickRight();
        TellStatus(MouseButton.Right, mouseDownRight);
    }

    private void ClickRight()
    {
        // Looks afresh, because Evaluate tests for hits only on a touch or a move. Canvas elements
        // on LayersOverWorld stop a right click too.
        if (IsPointerOverUIObject(force: true) != null || WorldAt(SceneCamera) is not { } hit)
            return;
        var pointer = new PointerEvent { Position = mousePosition };
        Tell<PointerDatabinding>(hit.Node.Get<OtherPointerTarget>()?.realTarget ?? hit.Node, binding => binding.OnRightClick(pointer));
    }
}
