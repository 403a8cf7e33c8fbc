namespace Velmora.Engine;

// Whoever closes a window is again where he was before it.
public static partial class Focus
{
    /// <summary>The last place in each window that lies below another one, and on the screen below them all.</summary>
    private static readonly List<(Node Node, bool ByKeyboard)> Left = [];

    private static void Remember(Node before, Node? next, bool byKeyboard)
    {
        // A press beside everything gives the focus up for good. Whoever only used the mouse looks for no place.
        var scope = ScopeOf(before);
        if ((next is null ? before.Active : ScopeOf(next) == scope) || !(byKeyboard || before.Get<TextField>() is not null))
            return;
        Left.RemoveAll(place => Node.IsMissing(place.Node) || ScopeOf(place.Node) == scope);
        // Closed windows are kept for a while, and begin anew when they open again.
        if (scope is { Active: false })
            return;
        Left.Add((before, byKeyboard));
    }

    private static void Return()
    {
        if (Current is { IsDestroyed: false, Active: true } || Left.Count == 0)
            return;
        Left.RemoveAll(static place => Node.IsMissing(place.Node) || ScopeOf(place.Node) is { Active: false });
        var top = TopScope();
        var index = Left.FindLastIndex(place => CanFocus(place.Node) && place.Node.Active && ScopeOf(place.Node) == top);
        if (index < 0)
            return;
        var (node, byKeyboard) = Left[index];
        Left.RemoveAt(index);
        Set(node, byKeyboard);
    }

    private static Node? ScopeOf(Node node) => node.GetInParents<FocusScope>()?.Node;
}
