/*
 * Takes each press through its steps on one PointerEvent held in Active. Dispatch calls Press when
 * a touch begins, unless it is an echo, then Move in that frame and the later ones, and Release
 * once the touch has ended; interruption or suspension leads to Cancel instead. Press settles who
 * may get the release and the click, and Move may turn the press into a drag or a long press,
 * which can cost it the click. A press with the mouse's Id also becomes the mouse field, so Hover
 * rests until it ends.
 */
using System.Numerics;

namespace Velmora.Engine;

// A press from its beginning to its end: click, long press or drag.
public static partial class Interaction
{
    /// <summary>
    /// Canvas units in a straight line from the press: exactly 8 is still no drag, and 5 out and 5
    /// back count as 0.
    /// </summary>
    private const float DragDistance = 8;
    private const double HoldTime = 0.4;

    private static void Press(Touch touch)
    {
        // IsSecondClick compares this time with the first click's: a press 24 or more away in
        // between makes the return count as meant.
        if (Vector2.Distance(touch.Position, lastPress) >= SamePlace)
            movedOnAt = Clock.GameTime;
        lastPress = touch.Position;
        // Hovered is carried over from the mouse, so SetHovered doesn't send enter again to nodes
        // the pointer was already over.
        var pointer = new PointerEvent
        {
            Id = touch.Id,
            Position = touch.Position,
            PressPosition = touch.Position,
            PressTime = Clock.GameTime,
            LastMoveTime = Clock.GameTime,
            IsPressed = true,
            EligibleForClick = true,
            Hovered = touch.Id == mouse.Id ? mouse.Hovered : null,
        };
        Active.RemoveAll(other => other.Id == touch.Id);
        Active.Add(pointer);
        if (touch.Id == mouse.Id)
            mouse = pointer;
        var target = TargetAt(pointer.Position);
        SetHovered(pointer, target);
        pointer.Pressed = target;
        pointer.ClickTarget = FindHandler<IPointerClick>(target);
        Focus.Press(target);
        Send<IDragReady>(target, pointer, static (handler, pointer) => handler.OnDragReady(pointer));
        // Where no node hears OnPointerDown, the click target becomes the taker and gets
        // OnPointerUp.
        pointer.Taker = Send<IPointerDown>(target, pointer, static (handler, pointer) => handler.OnPointerDown(pointer)) ?? pointer.ClickTarget;
    }

    /// <summary>
    /// Runs for a resting finger too, with a zero Delta, because the hold time is checked here.
    /// </summary>
    private static void Move(PointerEvent pointer, Vector2 position)
    {
        pointer.Delta = position - pointer.Position;
        pointer.Position = position;
        pointer.Used = false;
        if (pointer.Delta != default)
        {
            pointer.LastMoveTime = Clock.GameTime;
            SetHovered(pointer, TargetAt(position));
        }
        if (pointer.IsDragging)
        {
            if (pointer.Delta != default && !Node.IsMissing(pointer.Dragged))
                Tell<IDrag>(pointer.Dragged, pointer, static (handler, pointer) => handler.OnDrag(pointer));
        }
        else if (Vector2.Distance(position, pointer.PressPosition) > DragDistance)
            BeginDrag(pointer);
        else if (!pointer.WasHeld && Clock.GameTime - pointer.PressTime >= HoldTime)
        {
            // Set even where nobody listens, so the search is made once and the click survives.
            pointer.WasHeld = true;
            if (FindHandler<ILongPress>(pointer.Pressed) is { } holder)
            {
                // Cleared before the call, so that a handler can set it again.
                pointer.EligibleForClick = false;
                Tell<ILongPress>(holder, pointer, static (handler, pointer) => handler.OnLongPress(pointer));
            }
        }
    }

    private static void BeginDrag(PointerEvent pointer)
    {
        // Stays set even if no node takes the drag: no second search and no long press follow.
        pointer.IsDragging = true;
        pointer.DragPosition = pointer.Position;
        var node = FindHandler<IDrag>(pointer.Pressed);
        while (node is not null && !TakesDrag(node, pointer))
            node = FindHandler<IDrag>(node.Parent);
        pointer.Dragged = node;
        if (node is null)
        {
            // What stands in the world goes along with the finger that moves the world, and would take its release for a click.
            if (pointer.Pressed?.GetInParents<Canvas>()?.Root is { IsInWorld: true })
                pointer.EligibleForClick = false;
            return;
        }
        pointer.EligibleForClick = false;
        // A taker that isn't dragged gets its release now; without a taker, Release won't send it
        // twice.
        if (!ReferenceEquals(pointer.Taker, node))
        {
            Up(pointer);
            pointer.Taker = null;
        }
        Tell<IBeginDrag>(node, pointer, static (handler, pointer) => handler.OnBeginDrag(pointer));
    }

    private static bool TakesDrag(Node node, PointerEvent pointer)
    {
        foreach (var component in node.ComponentList)
        {
            if (component is IDrag and not Behaviour { IsRunning: false } && (component is not IDragFilter filter || filter.TakesDrag(pointer)))
                return true;
        }
        return false;
    }

    /// <summary>
    /// Also true for no node at all, or one without a canvas.
    /// </summary>
    private static bool IsInWorld(Node? node) => node?.GetInParents<Canvas>()?.Root is null or { IsInWorld: true };

    private static void Up(PointerEvent pointer)
    {
        if (!Node.IsMissing(pointer.Taker))
            Tell<IPointerUp>(pointer.Taker, pointer, static (handler, pointer) => handler.OnPointerUp(pointer));
    }

    /// <summary>
    /// The target is looked up before any handler runs, as handlers may change what lies there.
    /// </summary>
    private static void Release(PointerEvent pointer)
    {
        pointer.IsPressed = false;
        var under = TargetAt(pointer.Position);
        Up(pointer);
        // Two nulls match as well, so a tap on the bare world is noted as the last click. Noting
        // comes before the handler, so its ForgetClick holds.
        if (pointer.EligibleForClick && ReferenceEquals(FindHandler<IPointerClick>(under), pointer.ClickTarget))
        {
            // What stands in the world has no handler where it hears of taps as gestures.
            if (pointer.ClickTarget is not null || IsInWorld(pointer.Pressed))
                (lastClick, lastClickTime) = (pointer, Clock.GameTime);
            if (!Node.IsMissing(pointer.ClickTarget))
                Tell<IPointerClick>(pointer.ClickTarget, pointer, static (handler, pointer) => handler.OnPointerClick(pointer));
        }
        // The drop comes first, while the drag hasn't yet ended for the dragged node.
        if (!Node.IsMissing(pointer.Dragged))
        {
            Send<IDrop>(under, pointer, static (handler, pointer) => handler.OnDrop(pointer));
            Tell<IEndDrag>(pointer.Dragged, pointer, static (handler, pointer) => handler.OnEndDrag(pointer));
        }
        Active.Remove(pointer);
        LastReleased = pointer;
        // A lifted finger is over nothing, while a mouse still rests where it was.
        if (!InputState.HasMouse || pointer.Id != mouse.Id)
            SetHovered(pointer, null);
    }

    /// <summary>The press ends, and nothing comes of it.</summary>
    private static void Cancel(PointerEvent pointer)
    {
        // Dispatch cancels until Active is empty, so this removal ends its loop.
        Active.Remove(pointer);
        pointer.IsPressed = pointer.EligibleForClick = false;
        Up(pointer);
        if (!Node.IsMissing(pointer.Dragged))
            Tell<IEndDrag>(pointer.Dragged, pointer, static (handler, pointer) => handler.OnEndDrag(pointer));
    }
}
