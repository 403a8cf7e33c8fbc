namespace Velmora.Engine;

public sealed partial class Node
{
    // How many nodes and components the last copy had; the next one has as many.
    private int copied;

    /// <summary>
    /// A copy of the node with all below it: stored members are carried over, references inside the subtree lead to the copies,
    /// and nothing that came about while running comes along. Without a parent the copy is asleep.
    /// </summary>
    public Node Copy(Node? under = null)
    {
        var copies = new Dictionary<EngineObject, EngineObject>(copied, ReferenceEqualityComparer.Instance);
        var copy = CopyShape(copies);
        copied = copies.Count;
        foreach (var (from, to) in copies)
        {
            if (from is Component component)
                StoredMembers.Copy(component, (Component)to, copies);
        }
        if (under is not null)
            copy.SetParent(under);
        return copy;
    }

    /// <summary>
    /// Puts a copy of another node's content into this one. Components that both have stay here and take over the stored members,
    /// so what they have become while running is kept; the others come and go.
    /// </summary>
    public void Renew(Node template)
    {
        var wasActive = activeSelf;
        SetActive(false);
        while (children.Count > 0)
            children[^1].DestroyNow();
        var copies = new Dictionary<EngineObject, EngineObject>(ReferenceEqualityComparer.Instance) { [template] = this };
        var old = components.ToList();
        foreach (var component in template.components)
        {
            var own = old.Find(other => other.GetType() == component.GetType()) ?? Add(StoredMembers.Make(component.GetType()));
            old.Remove(own);
            copies.Add(component, own);
        }
        old.ForEach(Remove);
        var newChildren = template.children.ConvertAll(child => child.CopyShape(copies));
        foreach (var (from, to) in copies)
        {
            if (from is Component component)
                StoredMembers.Copy(component, (Component)to, copies);
        }
        newChildren.ForEach(child => child.SetParent(this));
        SetActive(wasActive);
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
