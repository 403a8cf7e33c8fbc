/*
 * Adds this binding to the hovered clickables of MouseInfo on enter and takes it out on exit, and
 * passes both on to the node's data provider and the global callbacks.
 */
using Velmora.Engine;

namespace RADadedudev.PointerExtension;

// What can be clicked shows it under the pointer.
public sealed partial class PointerDatabinding
{
    private bool callbackAddedViaScript;

    public static Action<Node>? globalEnterCallback { get; set; }

    public static Action<Node>? globalExitCallback { get; set; }

    [Stored] public bool changeCursor { get; set; } = true;

    private void FollowHover()
    {
        AddCallback(BindingTarget.PointerEnter, OnHoverEnter);
        AddCallback(BindingTarget.PointerExit, OnHoverExit);
    }

    private void OnHoverEnter(PointerEvent? pointer)
    {
        if (isDisabled)
            return;
        // The binding itself is the key, not its node, so several on one node count separately.
        if ((HasPaths || callbackAddedViaScript) && changeCursor)
            MouseInfo.instance.HoverClickable(this, isOver: true);
        if (Node.Get<PointerDatabindingDataProvider>() is { } provider)
            provider.isHovered = true;
        globalEnterCallback?.Invoke(Node);
    }

    private void OnHoverExit(PointerEvent? pointer)
    {
        // Not held back by isDisabled: a binding disabled under the pointer must still be taken
        // out, or the hand would stay.
        OnClickableExit();
        globalExitCallback?.Invoke(Node);
    }

    private void OnClickableExit()
    {
        MouseInfo.instance.HoverClickable(this, isOver: false);
        if (Node.Get<PointerDatabindingDataProvider>() is { } provider)
            provider.isHovered = false;
    }
}
