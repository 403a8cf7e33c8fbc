using Velmora.Engine;

namespace RADadedudev.PointerExtension;

// What can be clicked shows it under the pointer.
public sealed partial class PointerDatabinding
{
    private static readonly HashSet<PointerDatabinding> hovered = [];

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
        if ((HasPaths || callbackAddedViaScript) && changeCursor && !MouseInfo.instance.mouseDragging && hovered.Add(this))
            MouseInfo.instance.SetCursor(Cursor.Pointer);
        if (Node.Get<PointerDatabindingDataProvider>() is { } provider)
            provider.isHovered = true;
        globalEnterCallback?.Invoke(Node);
    }

    private void OnHoverExit(PointerEvent? pointer)
    {
        OnClickableExit(checkForDisabled: true);
        globalExitCallback?.Invoke(Node);
    }

    // The pointer keeps its shape until the last of several hovered bindings is left.
    private void OnClickableExit(bool checkForDisabled)
    {
        if (!(checkForDisabled && isDisabled) && !MouseInfo.instance.mouseDragging && hovered.Remove(this) && hovered.Count == 0)
            MouseInfo.instance.SetCursor(Cursor.Default);
        if (Node.Get<PointerDatabindingDataProvider>() is { } provider)
            provider.isHovered = false;
    }
}
