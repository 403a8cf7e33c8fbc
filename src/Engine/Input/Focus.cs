namespace Velmora.Engine;

/// <summary>Who gets the keys.</summary>
public static partial class Focus
{
    public static Node? Current { get; private set; }

    /// <summary>It came there by a key, so the player must be shown where it is.</summary>
    public static bool IsByKeyboard { get; private set; }

    /// <summary>The topmost window has something that Enter does wherever the focus is.</summary>
    public static bool CanSubmit => Topmost<ISubmit>(TopScope()) is not null;

    /// <summary>Tells the new one; none when the focus was given up.</summary>
    public static event Action<Node?>? Changed;

    public static void Set(Node? node) => Set(node, byKeyboard: false);

    /// <summary>To the next one in reading order inside the topmost window, or the one before.</summary>
    public static void Step(bool backwards)
    {
        var stops = new List<Node>();
        var scope = TopScope();
        CollectStops(scope, stops);
        if (stops.Count == 0)
            return;
        var next = NextStop(stops, scope, backwards);
        Set(stops[next], byKeyboard: true);
        lastStep = (scope, next);
        if (stops[next].Get<Box>() is { } box)
            stops[next].GetInParents<ScrollView>()?.Reveal(box);
    }

    /// <summary>A press gives the focus to what can have it, and takes it from all others.</summary>
    internal static void Press(Node? target)
    {
        lastStep = (null, -1);
        var node = Interaction.FindHandler<IFocusable>(target);
        Set(node is not null && CanFocus(node) ? node : null, byKeyboard: false);
    }

    internal static void Dispatch()
    {
        if (Current is { IsDestroyed: true } or { Active: false })
            Set(null);
        var keys = InputState.Keys;
        for (var i = 0; i < keys.Count; i++)
        {
            // A window may have closed since the last one.
            Return();
            SendUp(keys[i]);
            if (!keys[i].Used)
                Fall(keys[i]);
        }
        if (keys.Count > 0)
            Return();
    }

    internal static void Clear()
    {
        Changed = null;
        Current = null;
        Left.Clear();
        lastStep = (null, -1);
        IsByKeyboard = false;
    }

    /// <param name="byKeyboard">The player works with the keyboard, and has to see where it went.</param>
    public static void Set(Node? node, bool byKeyboard)
    {
        var wasByKeyboard = IsByKeyboard;
        IsByKeyboard = byKeyboard && node is not null;
        if (ReferenceEquals(Current, node))
        {
            // What was pressed before is now reached by a key, and has to show it.
            if (IsByKeyboard && !wasByKeyboard)
                Tell(node!, static focusable => focusable.OnFocus());
            return;
        }
        var before = Current;
        if (!Node.IsMissing(before))
            Remember(before, node, wasByKeyboard);
        // Whoever was led to another place there doesn't come back to the one that he left.
        if (node is not null && Left.Count > 0)
            Forget(node);
        Current = node;
        if (!Node.IsMissing(before))
            Tell(before, static focusable => focusable.OnBlur());
        // Whoever lost it may have handed it on.
        if (!ReferenceEquals(Current, node))
            return;
        if (node is not null)
            Tell(node, static focusable => focusable.OnFocus());
        if (Changed is not null)
            Guard.Run(Changed, node);
    }

    private static void Tell(Node node, Action<IFocusable> tell)
    {
        for (var i = 0; i < node.ComponentList.Count; i++)
        {
            if (node.ComponentList[i] is IFocusable focusable)
                Guard.Run(tell, focusable, focusable);
        }
    }

    private static bool CanFocus(Node node)
    {
        foreach (var component in node.ComponentList)
        {
            if (component is IFocusable { CanFocus: true } and not Behaviour { IsRunning: false })
                return true;
        }
        return false;
    }

    /// <summary>From the focus upwards. What a window lies over keeps the focus for later, and hears no keys until then.</summary>
    private static void SendUp(KeyEvent key)
    {
        if (TopScope() is { } top && Current is not null && !Interaction.IsWithin(Current, top))
            return;
        for (var node = Current; node is not null && !key.Used; node = node.Parent)
        {
            for (var i = 0; i < node.ComponentList.Count && !key.Used; i++)
            {
                if (node.ComponentList[i] is IKeys keys and not Behaviour { IsRunning: false })
                    Guard.Run(keys.OnKey, key, keys);
            }
        }
    }

    /// <summary>What a key means when nobody with the focus wanted it.</summary>
    private static void Fall(KeyEvent key)
    {
        switch (key)
        {
            case { Key: Key.Tab }:
                Step(backwards: key.Shift);
                break;
            case { Key: Key.Enter or Key.KeypadEnter, IsRepeat: false } when Topmost<ISubmit>(TopScope()) is { } submit:
                key.Used = true;
                Guard.Run(submit.OnSubmit, submit);
                break;
            case { IsComposing: false, Text: [(>= '0' and <= '9') or '-', ..] } when FirstDigits() is { } digits:
                Guard.Run(digits.OnKey, key, digits);
                break;
            case { Key: Key.Left or Key.Right } when Topmost<ISideKeys>(TopScope()) is { } tabs:
                Guard.Run(tabs.OnSideKey, key, tabs);
                break;
            case { Key: Key.Left or Key.Right or Key.Up or Key.Down } when TopScope() is null:
                key.Used = StepInWorld(key.Key);
                break;
            case { Key: Key.Up or Key.Down or Key.PageUp or Key.PageDown or Key.Home or Key.End } when TopScope() is { } window:
                if (Topmost<IRowKeys>(window) is { } rows)
                    Guard.Run(rows.OnRowKey, key, rows);
                foreach (var page in window.GetInChildren<ScrollView>())
                {
                    if (!key.Used)
                        page.OnKey(key);
                }
                break;
            case { Key: Key.Escape, IsRepeat: false } when Topmost<ICancel>(TopScope()) is { } cancel:
                Guard.Run(cancel.OnCancel, cancel);
                break;
        }
    }

    private static IDigits? FirstDigits() => TopScope()?.GetInChildren<IDigits>().FirstOrDefault(static digits => digits is { IsFirst: true } and Behaviour { IsRunning: true });

    /// <summary>The topmost window; none: everything on the screen.</summary>
    internal static Node? TopScope() => Topmost<FocusScope>(null)?.Node;

    private static T? Topmost<T>(Node? scope) where T : class
    {
        if (scope is not null)
            return Last<T>(scope);
        for (var i = Canvas.Roots.Count - 1; i >= 0; i--)
        {
            if (!Canvas.Roots[i].IsInWorld && Last<T>(Canvas.Roots[i].Node) is { } found)
                return found;
        }
        return null;
    }

    // What is drawn last lies on top.
    private static T? Last<T>(Node node) where T : class
    {
        if (!Answers(node))
            return null;
        for (var i = node.ChildList.Count - 1; i >= 0; i--)
        {
            if (Last<T>(node.ChildList[i]) is { } found)
                return found;
        }
        foreach (var component in node.ComponentList)
        {
            if (component is T wanted and not Behaviour { IsRunning: false })
                return wanted;
        }
        return null;
    }

    private static void CollectStops(Node? scope, List<Node> stops)
    {
        if (scope is not null)
        {
            AddStops(scope, stops);
            return;
        }
        // What stands in the world comes after all that lies over it.
        foreach (var canvas in Canvas.Roots.Where(static canvas => !canvas.IsInWorld))
            AddStops(canvas.Node, stops);
        stops.AddRange(StopsInWorld());
    }

    private static void AddStops(Node node, List<Node> stops)
    {
        if (!Answers(node))
            return;
        if (CanFocus(node) && !node.ComponentList.Exists(static component => component is IFocusable { IsStop: false }))
            stops.Add(node);
        foreach (var child in node.ChildList)
            AddStops(child, stops);
    }

    private static bool Answers(Node node) =>
        node.Active && node.Get<OpacityGroup>() is not ({ IsRunning: true, Interactable: false } or { IsRunning: true, Alpha: <= 0 });
}
