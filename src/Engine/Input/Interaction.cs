using System.Numerics;

namespace Velmora.Engine;

/// <summary>
/// Tells components what the pointers and keys do to them. Called once a frame, after <see cref="InputState.Advance"/>
/// and before the frame updates, so that whoever looks at the pointer there knows whether somebody took it.
/// </summary>
public static partial class Interaction
{
    private const double DoubleClickTime = 0.4;
    private const double LongestAnswer = 2;
    private const float SamePlace = 24;

    internal static readonly List<PointerEvent> Active = [];
    private static PointerEvent mouse = new();
    private static int hoveredAt = -1;
    private static PointerEvent? lastClick;
    private static double lastClickTime;
    private static Vector2 lastPress;
    private static double movedOnAt;

    /// <summary>The pointers that are down, and the mouse.</summary>
    public static IReadOnlyList<PointerEvent> Pointers => Active;

    /// <summary>What is under the mouse, or was under the last finger.</summary>
    public static Node? Hovered => mouse.Hovered;

    /// <summary>In this frame something else may have come under the mouse, which isn't pressed: it has moved, or the screen has.</summary>
    public static bool HasMouseMoved { get; private set; }

    /// <summary>Nobody hears of pointers and keys.</summary>
    public static bool IsSuspended { get; set; }

    /// <summary>The pointer whose press ended in this frame.</summary>
    internal static PointerEvent? LastReleased { get; private set; }

    internal static bool WasWheelUsed { get; private set; }

    /// <summary>Where a click or tap ends in this frame; with the keyboard, where the pointer rests.</summary>
    public static Vector2 PressedPlace => InputState.Touches.FirstOrDefault(static touch => touch.Ended) is { Ended: true } touch ? touch.Position : InputState.PointerPosition;

    /// <summary>
    /// Who clicks twice out of habit means the first click. A press that comes this soon after it, or after what it brought, at the
    /// same place wasn't meant for what lies there now. Who has pressed elsewhere in between comes back on purpose.
    /// </summary>
    /// <param name="first">The <see cref="Clock.GameTime"/> of the first click, or of what it brought.</param>
    /// <param name="place">Of the first click; without one any place is the same.</param>
    /// <param name="within">So many seconds after the first click.</param>
    public static bool IsSecondClick(double first, Vector2? place = null, double within = DoubleClickTime) =>
        Clock.GameTime - first < within && (place is not { } there || (movedOnAt <= first && Vector2.Distance(PressedPlace, there) < SamePlace));

    /// <summary>What the last click has led to comes only now, as when a window closes after an answer: the second press of two may still come.</summary>
    public static void ClickTookEffect()
    {
        if (lastClick is not null && Clock.GameTime - lastClickTime < LongestAnswer)
            lastClickTime = Clock.GameTime;
    }

    /// <summary>The last click was meant to be followed by others at the same place.</summary>
    public static void ForgetClick() => lastClick = null;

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
        if (InputState.WasInterrupted)
        {
            while (Active.Count > 0)
                Cancel(Active[^1]);
        }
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
        if (InputState.WasRightClicked && !mouse.IsPressed)
            Send<IRightClick>(TargetAt(InputState.PointerPosition), new() { Position = InputState.PointerPosition }, static (handler, pointer) => handler.OnRightClick(pointer));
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
        HasMouseMoved = false;
        lastClick = null;
        movedOnAt = 0;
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
        HasMouseMoved = false;
        if (mouse.IsPressed || !InputState.HasMouse)
            return;
        if (InputState.IsMouseAway)
        {
            (HasMouseMoved, hoveredAt) = (hoveredAt >= 0, -1);
            SetHovered(mouse, null);
            return;
        }
        // Where neither the mouse nor the screen has changed, the same thing is still there.
        if (mouse.Position == InputState.PointerPosition && hoveredAt == Damage.Changes)
        {
            mouse.Delta = default;
            return;
        }
        hoveredAt = Damage.Changes;
        HasMouseMoved = true;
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

    internal static bool IsWithin(Node? node, Node above)
    {
        for (; node is not null; node = node.Parent)
        {
            if (ReferenceEquals(node, above))
                return true;
        }
        return false;
    }

    /// <summary>The second tap of a quick pair was meant for what the first one closed or covered, not for what lies there now.</summary>
    private static bool IsEcho(Touch touch) =>
        lastClick is { ClickTarget: var target } && IsSecondClick(lastClickTime) && Vector2.Distance(touch.Position, lastClick.PressPosition) < SamePlace
        && !ReferenceEquals(FindHandler<IPointerClick>(TargetAt(lastClick.PressPosition)), target);

    private static void Scroll()
    {
        // There it pulls the world nearer, and moves no page.
        if (mouse.Hovered?.Get<WorldPane>() is not null)
            return;
        mouse.Wheel = InputState.Wheel;
        mouse.Used = false;
        var first = FindHandler<IWheel>(mouse.Hovered);
        for (var node = first; node is not null && !mouse.Used; node = FindHandler<IWheel>(node.Parent))
            Tell<IWheel>(node, mouse, static (handler, pointer) => handler.OnWheel(pointer));
        // On the head of a window, on its buttons and beside it the wheel means its page.
        if (first is null && Focus.TopScope()?.GetInChildren<ScrollView>().FirstOrDefault(static page => page is { IsRunning: true, Vertical: true, HasMore: true }) is IWheel page)
            page.OnWheel(mouse);
        WasWheelUsed = mouse.Used;
    }
}
