using System.Numerics;

namespace Velmora.Engine;

/// <summary>
/// Tells components what the pointers and keys do to them. Called once a frame, after <see cref="InputState.Advance"/>
/// and before the frame updates, so that whoever looks at the pointer there knows whether somebody took it.
/// </summary>
public static class Interaction
{
    private const float DragDistance = 8;
    private const double HoldTime = 0.4;
    private const double EchoTime = 0.3;
    private const float EchoDistance = 30;

    internal static readonly List<PointerEvent> Active = [];
    private static PointerEvent mouse = new();
    private static int hoveredAt = -1;
    private static PointerEvent? lastClick;
    private static double lastClickTime;

    /// <summary>The pointers that are down, and the mouse.</summary>
    public static IReadOnlyList<PointerEvent> Pointers => Active;

    /// <summary>What is under the mouse, or was under the last finger.</summary>
    public static Node? Hovered => mouse.Hovered;

    /// <summary>Nobody hears of pointers and keys.</summary>
    public static bool IsSuspended { get; set; }

    /// <summary>The pointer whose press ended in this frame.</summary>
    internal static PointerEvent? LastReleased { get; private set; }

    internal static bool WasWheelUsed { get; private set; }

    public static void Dispatch()
    {
        if (IsSuspended)
        {
            while (Active.Count > 0)
                Cancel(Active[^1]);
            return;
        }
        LastReleased = null;
        WasWheelUsed = false;
        Screen.Layout();
        Hover();
        foreach (var touch in InputState.Pressed)
        {
            if (touch.Began && !IsEcho(touch))
                Press(touch);
            if (Find(touch.Id) is not { } pointer)
                continue;
            Move(pointer, touch.Position);
            if (touch.Ended)
                Release(pointer);
        }
        if (InputState.Wheel != default)
            Scroll();
        Gestures.Update();
        Focus.Dispatch();
    }

    /// <summary>The nearest node from here upwards with a running component of this kind.</summary>
    public static Node? FindHandler<T>(Node? from) where T : class
    {
        for (var node = from; node is not null; node = node.Parent)
        {
            foreach (var component in node.ComponentList)
            {
                if (component is T and not Behaviour { IsRunning: false })
                    return node;
            }
        }
        return null;
    }

    /// <summary>Tells the nearest node from here upwards that listens; all its components of this kind hear it, in order.</summary>
    public static Node? Send<T>(Node? from, PointerEvent pointer, Action<T, PointerEvent> tell) where T : class
    {
        var node = FindHandler<T>(from);
        if (node is not null)
            Tell(node, pointer, tell);
        return node;
    }

    internal static void Clear()
    {
        Active.Clear();
        mouse = new();
        hoveredAt = -1;
        lastClick = null;
        IsSuspended = false;
        Focus.Clear();
        Gestures.Clear();
    }

    private static PointerEvent? Find(int id)
    {
        foreach (var pointer in Active)
        {
            if (pointer.Id == id)
                return pointer;
        }
        return null;
    }

    private static void Tell<T>(Node node, PointerEvent pointer, Action<T, PointerEvent> tell) where T : class
    {
        // Handlers may add and remove components.
        for (var i = 0; i < node.ComponentList.Count; i++)
        {
            if (node.ComponentList[i] is not T handler || handler is Behaviour { IsRunning: false })
                continue;
            try
            {
                tell(handler, pointer);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, handler);
            }
        }
    }

    private static void Hover()
    {
        if (mouse.IsPressed || !InputState.HasMouse)
            return;
        // Where neither the mouse nor the screen has changed, the same thing is still there.
        if (mouse.Position == InputState.PointerPosition && hoveredAt == Damage.Changes)
        {
            mouse.Delta = default;
            return;
        }
        hoveredAt = Damage.Changes;
        mouse.Delta = InputState.PointerPosition - mouse.Position;
        mouse.Position = InputState.PointerPosition;
        SetHovered(mouse, TargetAt(mouse.Position));
    }

    /// <summary>Topmost under the point. A group that doesn't answer hides what it covers, and hands the pointer to who holds it.</summary>
    private static Node? TargetAt(Vector2 point)
    {
        var target = Hits.Top(point);
        for (var node = target; node is not null; node = node.Parent)
        {
            if (node.Get<OpacityGroup>() is { IsRunning: true, Interactable: false })
                target = node.Parent;
        }
        return target;
    }

    private static void SetHovered(PointerEvent pointer, Node? now)
    {
        var before = Node.IsMissing(pointer.Hovered) ? null : pointer.Hovered;
        if (ReferenceEquals(before, now))
            return;
        pointer.Hovered = now;
        for (var node = before; node is not null && !IsWithin(now, node); node = node.Parent)
            Tell<IPointerExit>(node, pointer, static (handler, pointer) => handler.OnPointerExit(pointer));
        for (var node = now; node is not null && !IsWithin(before, node); node = node.Parent)
            Tell<IPointerEnter>(node, pointer, static (handler, pointer) => handler.OnPointerEnter(pointer));
    }

    private static bool IsWithin(Node? node, Node above)
    {
        for (; node is not null; node = node.Parent)
        {
            if (ReferenceEquals(node, above))
                return true;
        }
        return false;
    }

    /// <summary>The second tap of a quick pair was meant for what the first one closed, not for what was behind it.</summary>
    private static bool IsEcho(Touch touch) =>
        lastClick is { ClickTarget: var target } && Clock.GameTime - lastClickTime < EchoTime
        && Vector2.Distance(touch.Position, lastClick.PressPosition) < EchoDistance && (Node.IsMissing(target) || !target.Active);

    private static void Press(Touch touch)
    {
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
        pointer.Taker = Send<IPointerDown>(target, pointer, static (handler, pointer) => handler.OnPointerDown(pointer)) ?? pointer.ClickTarget;
    }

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
            pointer.WasHeld = true;
            if (FindHandler<ILongPress>(pointer.Pressed) is { } holder)
            {
                pointer.EligibleForClick = false;
                Tell<ILongPress>(holder, pointer, static (handler, pointer) => handler.OnLongPress(pointer));
            }
        }
    }

    private static void BeginDrag(PointerEvent pointer)
    {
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

    private static void Up(PointerEvent pointer)
    {
        if (!Node.IsMissing(pointer.Taker))
            Tell<IPointerUp>(pointer.Taker, pointer, static (handler, pointer) => handler.OnPointerUp(pointer));
    }

    private static void Release(PointerEvent pointer)
    {
        pointer.IsPressed = false;
        var under = TargetAt(pointer.Position);
        Up(pointer);
        if (pointer.EligibleForClick && !Node.IsMissing(pointer.ClickTarget) && ReferenceEquals(FindHandler<IPointerClick>(under), pointer.ClickTarget))
        {
            (lastClick, lastClickTime) = (pointer, Clock.GameTime);
            Tell<IPointerClick>(pointer.ClickTarget, pointer, static (handler, pointer) => handler.OnPointerClick(pointer));
        }
        if (!Node.IsMissing(pointer.Dragged))
        {
            Send<IDrop>(under, pointer, static (handler, pointer) => handler.OnDrop(pointer));
            Tell<IEndDrag>(pointer.Dragged, pointer, static (handler, pointer) => handler.OnEndDrag(pointer));
        }
        Active.Remove(pointer);
        LastReleased = pointer;
        if (!InputState.HasMouse || pointer.Id != mouse.Id)
            SetHovered(pointer, null);
    }

    /// <summary>The press ends, and nothing comes of it.</summary>
    private static void Cancel(PointerEvent pointer)
    {
        Active.Remove(pointer);
        pointer.IsPressed = pointer.EligibleForClick = false;
        Up(pointer);
        if (!Node.IsMissing(pointer.Dragged))
            Tell<IEndDrag>(pointer.Dragged, pointer, static (handler, pointer) => handler.OnEndDrag(pointer));
    }

    private static void Scroll()
    {
        mouse.Wheel = InputState.Wheel;
        mouse.Used = false;
        for (var node = FindHandler<IWheel>(mouse.Hovered); node is not null && !mouse.Used; node = FindHandler<IWheel>(node.Parent))
            Tell<IWheel>(node, mouse, static (handler, pointer) => handler.OnWheel(pointer));
        WasWheelUsed = mouse.Used;
    }
}
