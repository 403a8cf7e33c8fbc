namespace DODezade.UIComponents;

/// <summary>Something hangs on the pointer: Escape puts it back, and what is open below stays open.</summary>
internal sealed class Carried : Component, ICancel
{
    private Action? putBack;

    /// <param name="node">Above all windows, for as long as it is carried.</param>
    public static void On(Node node, Action putBack)
    {
        node.Add<FocusScope>();
        node.Add<Carried>().putBack = putBack;
    }

    public void OnCancel() => putBack?.Invoke();
}
