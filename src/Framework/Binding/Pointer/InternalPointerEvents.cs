using Velmora.Engine;

namespace RADadedudev.PointerExtension;

/// <summary>Hands one kind of pointer event of its node to callbacks. Of the kinds below a node gets just those that it has components for.</summary>
public abstract class InternalPointerEventParent : Behaviour
{
    private readonly List<Action<PointerEvent?>> callbacks = [];

    public bool isPointerOver { get; protected internal set; }

    public void AddCallback(Action<PointerEvent?> callback) => callbacks.Add(callback);

    public void AddCallbackAtIndex(Action<PointerEvent?> callback, int index) => callbacks.Insert(Math.Min(index, callbacks.Count), callback);

    public void RemoveCallback(Action<PointerEvent?> callback) => callbacks.Remove(callback);

    protected void CallCallbacks(PointerEvent? pointer)
    {
        for (var i = 0; i < callbacks.Count; i++)
            Guard.Run(callbacks[i], pointer, this);
    }
}

public sealed class InternalPointerClick : InternalPointerEventParent, IPointerClick
{
    public void OnPointerClick(PointerEvent pointer)
    {
        CallCallbacks(pointer);
        MouseInfo.instance.ConsumeClick();
    }
}

public sealed class InternalPointerDown : InternalPointerEventParent, IPointerDown
{
    public void OnPointerDown(PointerEvent pointer) => CallCallbacks(pointer);
}

public sealed class InternalPointerUp : InternalPointerEventParent, IPointerUp
{
    public void OnPointerUp(PointerEvent pointer) => CallCallbacks(pointer);
}

public sealed class InternalPointerEnter : InternalPointerEventParent, IPointerEnter
{
    public void OnPointerEnter(PointerEvent pointer)
    {
        isPointerOver = true;
        CallCallbacks(pointer);
    }
}

/// <summary>Being switched off under the pointer is an exit, too, without a pointer event.</summary>
public sealed class InternalPointerExit : InternalPointerEventParent, IPointerExit
{
    public Action? callOnDisable { get; set; }

    public void OnPointerExit(PointerEvent pointer)
    {
        Leave();
        CallCallbacks(pointer);
    }

    protected override void OnDisabled()
    {
        if (Leave())
            CallCallbacks(null);
        callOnDisable?.Invoke();
    }

    private bool Leave()
    {
        if (Node.Get<InternalPointerEnter>() is not { isPointerOver: true } enter)
            return false;
        enter.isPointerOver = false;
        return true;
    }
}
