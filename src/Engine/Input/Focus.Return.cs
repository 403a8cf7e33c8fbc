namespace Velmora.Engine;

// Whoever closes a window is again where he was before it, and nobody begins anew because a list was.
public static partial class Focus
{
    /// <summary>The last place in each window that lies below another one, and on the screen below them all.</summary>
    private static readonly List<Place> Left = [];

    /// <summary>The last step with the Tab key: where it led, and to which of the stops there.</summary>
    private static (Node? Scope, int Index) lastStep = (null, -1);

    private readonly record struct Place(Node? Scope, Node Node, int Index, bool ByKeyboard);

    private static void Remember(Node before, Node? next, bool byKeyboard)
    {
        // A press beside everything gives the focus up for good. Whoever only used the mouse looks for no place.
        var scope = ScopeOf(before);
        if ((next is null ? before.Active : ScopeOf(next) == scope) || !(byKeyboard || before.Get<TextField>() is not null))
            return;
        Left.RemoveAll(place => place.Scope == scope);
        // Closed windows are kept for a while, and begin anew when they open again.
        if (scope is not { Active: false })
            Left.Add(new(scope, before, ReferenceEquals(lastStep.Scope, scope) ? lastStep.Index : -1, byKeyboard));
    }

    private static void Forget(Node next)
    {
        var scope = ScopeOf(next);
        Left.RemoveAll(place => place.Scope == scope);
    }

    private static void Return()
    {
        if (Current is { IsDestroyed: false, Active: true } || Left.Count == 0)
            return;
        Left.RemoveAll(static place => place.Scope is { IsDestroyed: true } or { Active: false });
        var top = TopScope();
        var index = Left.FindLastIndex(place => place.Scope == top && (place.Node.IsDestroyed || (place.Node.Active && CanFocus(place.Node))));
        if (index < 0)
            return;
        var left = Left[index];
        Left.RemoveAt(index);
        lastStep = (top, left.Index);
        if (!left.Node.IsDestroyed)
            Set(left.Node, left.ByKeyboard);
    }

    /// <summary>Where the next step leads. From something that has gone it goes to what has taken its place.</summary>
    private static int NextStop(List<Node> stops, Node? scope, bool backwards)
    {
        var index = Current is null ? -1 : stops.IndexOf(Current);
        if (index >= 0)
            return (index + (backwards ? stops.Count - 1 : 1)) % stops.Count;
        if (ReferenceEquals(lastStep.Scope, scope) && lastStep.Index >= 0)
            return (lastStep.Index + (backwards ? stops.Count - 1 : 0)) % stops.Count;
        return backwards ? stops.Count - 1 : 0;
    }

    private static Node? ScopeOf(Node node) => node.GetInParents<FocusScope>()?.Node;
}
