using Velmora.Engine;

namespace RADadedudev.PointerExtension;

/// <summary>Calls a method when Enter is released while this node has the keyboard's focus.</summary>
public sealed class OnEnter : Databinding
{
    public override bool isMethodCaller => true;

    public override void Start()
    {
        thisComponentReallyNeedsUpdateLoop = true;
        base.Start();
    }

    public void CallMethod() => BoundMethod.Call(this);

    protected override bool BindingSuccessful() => true;

    protected override void OnFrame()
    {
        if (Focus.Current == Node && (InputState.WasReleased(Key.Enter) || InputState.WasReleased(Key.KeypadEnter)))
            CallMethod();
    }
}
