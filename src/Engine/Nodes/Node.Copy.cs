namespace Velmora.Engine;

public sealed partial class Node
{
    /// <summary>
    /// A copy of the node with all below it: stored members are carried over, references inside the subtree lead to the copies,
    /// and nothing that came about while running comes along. Without a parent the copy is asleep.
    /// </summary>
    public Node Copy(Node? under = null)
    {
        var copies = new Dictionary<EngineObject, EngineObject>(ReferenceEqualityComparer.Instance);
        var copy = CopyShape(copies);
        foreach (var (from, to) in copies)
        {
            if (from is Component component)
                StoredMembers.Copy(component, (Component)to, copies);
        }
        if (under is not null)
            copy.SetParent(under);
        return copy;
    }

    private Node CopyShape(Dictionary<EngineObject, EngineObject> copies)
    {
        var copy = new Node(Name)
        {
            Tag = Tag,
            Layer = Layer,
            activeSelf = activeSelf,
            position = position,
            angles = angles,
            scale = scale,
        };
        copies.Add(this, copy);
        foreach (var component in components)
            copies.Add(component, copy.Add(StoredMembers.Make(component.GetType())));
        foreach (var child in children)
            child.CopyShape(copies).SetParent(copy);
        return copy;
    }
}
