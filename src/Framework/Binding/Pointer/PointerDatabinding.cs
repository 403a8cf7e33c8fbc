using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev.PointerExtension;

/// <summary>
/// Calls a method of a view model when the pointer does something to this node, on a canvas or in the world. The first slot
/// holds the method, the next ones what it is given. While a promise that the method returned is pending, nothing is called again,
/// nor by the second half of a double click.
/// </summary>
public sealed partial class PointerDatabinding : Databinding, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, IRightClick, IFillsBox
{
    /// <summary>What the pointer does.</summary>
    public enum BindingTarget
    {
        PointerDown = 7,
        PointerUp = 8,
        PointerClick = 9,
        PointerEnter = 10,
        PointerExit = 11,
        LongPress = 12,

        /// <summary>Told to callbacks after a long press succeeded; calls no method.</summary>
        InternalLongPress = 13,
    }

    private const float EnterDelay = 100;

    private readonly Dictionary<BindingTarget, List<Action<PointerEvent?>>> callbacks = [];
    private LongPressInput? longPress;
    private IClickable? control;
    private bool isPointerOver;
    private bool isWired;

    [Stored] public BindingTarget targetType { get; set; } = BindingTarget.PointerClick;

    /// <summary>The button whose clicks call the method: left or right.</summary>
    [Stored] public MouseInfo.MouseButton inputButton { get; set; }

    /// <summary>Both buttons do.</summary>
    [Stored] public bool useAllMouseButtons { get; set; }

    [Stored] public bool isDisabled { get; private set; }

    /// <summary>How long the pointer must stay after it entered; negative for the usual tenth of a second.</summary>
    [Stored] public float delayMilliseconds { get; set; } = -1;

    [Stored] public int delayLongPressMs { get; set; } = 400;

    public override bool isMethodCaller => true;

    /// <summary>Switches the control on this node off, too.</summary>
    public bool disabled
    {
        get => isDisabled;
        set
        {
            if (isDisabled == value)
                return;
            isDisabled = value;
            if (Node.Get<IClickable>() is { } clickable)
                clickable.Interactable = !value;
            if (Node.Get<ToggledButton>() is { } button)
                button.isDisabled = value;
            if (value)
                OnClickableExit();
        }
    }

    /// <summary>What a view switches with enabled="...".</summary>
    public bool Interactable
    {
        get => !disabled;
        set => disabled = !value;
    }

    public bool FillsBox => IsRunning && !isDisabled && targetType == BindingTarget.PointerClick;

    public override void Start()
    {
        thisComponentReallyNeedsUpdateLoop = true;
        base.Start();
        if (IsForRightButton)
            return;
        if (Node.GetAll<PointerDatabinding>().First(static other => !other.IsForRightButton) is var first && first != this && first.targetType == targetType)
            first.AddCallback(targetType, CallMethod);
        else
            SearchTargetComponent();
    }

    /// <summary>Adds a callback for one kind of event, unless an equal one is there.</summary>
    public void AddCallback(BindingTarget kind, Action<PointerEvent?> callback) => InsertCallback(kind, callback, CallbacksOf(kind).Count);

    public void InsertCallback(BindingTarget kind, Action<PointerEvent?> callback, int index)
    {
        var list = CallbacksOf(kind);
        if (!list.Contains(callback) && index <= list.Count)
            list.Insert(index, callback);
    }

    public void RemoveCallback(BindingTarget kind, Action<PointerEvent?> callback) => CallbacksOf(kind).Remove(callback);

    public void RemoveAllCallbacks(BindingTarget kind) => callbacks.Remove(kind);

    /// <summary>Makes this a binding for that kind of event and adds a callback to it.</summary>
    public void AddClickCallback(Action<PointerEvent?> callback, BindingTarget kind = BindingTarget.PointerClick)
    {
        targetType = kind;
        callbackAddedViaScript = true;
        SearchTargetComponent();
        AddCallback(kind, callback);
    }

    public void InsertClickCallback(Action<PointerEvent?> callback, int index)
    {
        targetType = BindingTarget.PointerClick;
        callbackAddedViaScript = true;
        SearchTargetComponent();
        InsertCallback(BindingTarget.PointerClick, callback, index);
    }

    public void OnPointerEnter(PointerEvent pointer)
    {
        isPointerOver = true;
        CallCallbacks(BindingTarget.PointerEnter, pointer);
    }

    public void OnPointerExit(PointerEvent pointer)
    {
        isPointerOver = false;
        longPress?.LeaveContext();
        CallCallbacks(BindingTarget.PointerExit, pointer);
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (!PassOn<IPointerDown>(pointer, static (handler, pointer) => handler.OnPointerDown(pointer), BindingTarget.PointerDown, BindingTarget.LongPress))
            CallCallbacks(targetType == BindingTarget.LongPress ? BindingTarget.LongPress : BindingTarget.PointerDown, pointer);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        longPress?.LeaveContext(pointer);
        if (!PassOn<IPointerUp>(pointer, static (handler, pointer) => handler.OnPointerUp(pointer), BindingTarget.PointerDown, BindingTarget.PointerUp, BindingTarget.LongPress))
            CallCallbacks(BindingTarget.PointerUp, pointer);
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (PassOn<IPointerClick>(pointer, static (handler, pointer) => handler.OnPointerClick(pointer), BindingTarget.PointerClick)
            || !Wants(BindingTarget.PointerClick) || !MouseInfo.instance.IsEligibleForClick())
            return;
        CallCallbacks(BindingTarget.PointerClick, pointer);
        MouseInfo.instance.ConsumeClick();
    }

    /// <summary>Where nobody wants something else of it, the right button does at once what holding does.</summary>
    public void OnRightClick(PointerEvent pointer)
    {
        var bindings = Node.GetAll<PointerDatabinding>().ToList();
        var hasOwn = bindings.Exists(static binding => binding.IsForRightButton || binding.useAllMouseButtons);
        if (IsForRightButton || useAllMouseButtons)
            CallMethod(pointer);
        else if (!hasOwn && longPress is not null && !isDisabled)
            CallAfterLongPressSuccess(pointer);
        else if (!hasOwn && bindings[0] == this && bindings.TrueForAll(static binding => binding.longPress is null) && Node.Get<Box>() is not null)
            Interaction.Send<IRightClick>(Node.Parent, pointer, static (handler, pointer) => handler.OnRightClick(pointer));
    }

    protected override void OnDisabled()
    {
        longPress?.LeaveContext();
        if (!isPointerOver)
            return;
        isPointerOver = false;
        CallCallbacks(BindingTarget.PointerExit, null);
    }

    protected override void OnDestroyed()
    {
        if (control is not null)
            control.Clicked -= OnControlClicked;
        base.OnDestroyed();
    }

    private bool IsForRightButton => inputButton == MouseInfo.MouseButton.Right && !useAllMouseButtons;

    private List<Action<PointerEvent?>> CallbacksOf(BindingTarget kind)
    {
        if (!callbacks.TryGetValue(kind, out var list))
            callbacks.Add(kind, list = []);
        return list;
    }

    private bool Wants(BindingTarget kind) => callbacks.TryGetValue(kind, out var list) && list.Count > 0;

    // A callback may add another one, which is then called too.
    private void CallCallbacks(BindingTarget kind, PointerEvent? pointer)
    {
        if (!callbacks.TryGetValue(kind, out var list))
            return;
        for (var i = 0; i < list.Count; i++)
            Guard.Run(list[i], pointer, this);
    }

    // An event that nobody on this node has a use for belongs to whoever is above, as if no binding were here.
    private bool PassOn<T>(PointerEvent pointer, Action<T, PointerEvent> tell, params ReadOnlySpan<BindingTarget> kinds) where T : class
    {
        // In the world the whole chain of nodes is told anyway.
        if (Node.Get<Box>() is null)
            return false;
        foreach (var handler in Node.GetAll<T>())
        {
            if (handler is not PointerDatabinding other || other.WantsAny(kinds))
                return false;
        }

        // Of several bindings the first speaks for the node.
        if (Node.Get<PointerDatabinding>() == this)
            Interaction.Send(Node.Parent, pointer, tell);
        return true;
    }

    private bool WantsAny(ReadOnlySpan<BindingTarget> kinds)
    {
        foreach (var kind in kinds)
        {
            if (Wants(kind))
                return true;
        }

        return false;
    }

    private void SearchTargetComponent()
    {
        if (isWired)
            return;
        isWired = true;
        if (targetType == BindingTarget.PointerClick)
            FollowHover();
        if (targetType == BindingTarget.LongPress)
        {
            longPress = new();
            longPress.Setup(CallAfterLongPressSuccess, delayLongPressMs);
        }

        control = targetType == BindingTarget.PointerClick ? Node.Get<IClickable>() : null;
        if (control is null)
            AddCallback(targetType, CallMethod);
        else
            control.Clicked += OnControlClicked;
    }

    private void OnControlClicked()
    {
        CallMethod(null);
        CallCallbacks(BindingTarget.PointerClick, null);
        MouseInfo.instance.ConsumeClick();
    }
}
