namespace Velmora.Engine;

/// <summary>
/// A thing in the scene: a name, a place among others, and components.
/// A new node without a parent is asleep, as is all below it, until it gets a place in a scene;
/// so a tree is put together in peace, and one that stays asleep serves as a blueprint.
/// </summary>
public sealed partial class Node : EngineObject
{
    private readonly List<Node> children = [];
    private Node? parent;
    private Scene? scene;
    private bool activeSelf = true;
    private bool active;

    /// <summary>How often a component or a child has left its place.</summary>
    private int departures;

    public Node(string name = "Node", Node? parent = null)
    {
        Name = name;
        if (parent is not null)
            SetParent(parent);
    }

    public string Name { get; set; }

    public string Tag { get; set; } = "";

    /// <summary>0 to 31.</summary>
    public int Layer { get; set; }

    public IReadOnlyList<Node> Children => children;

    public Node? Parent => parent;

    public Node Root => parent is null ? this : parent.Root;

    public Scene? Scene => parent is null ? scene : Root.scene;

    /// <summary>Raised after the node became active or inactive, by itself or with a parent.</summary>
    public event Action<bool>? ActiveChanged;

    /// <summary>The node's own switch.</summary>
    public bool ActiveSelf
    {
        get => activeSelf;
        set => SetActive(value);
    }

    /// <summary>The node and all its parents are switched on, and they stand in a scene.</summary>
    public bool Active => active;

    public string Path => parent is null ? Name : $"{parent.Path}/{Name}";

    public int SiblingIndex
    {
        get => parent is not null ? parent.children.IndexOf(this) : scene?.IndexOf(this) ?? 0;
        set
        {
            if (parent is null)
            {
                scene?.Move(this, value);
                return;
            }
            var siblings = parent.children;
            siblings.Remove(this);
            parent.departures++;
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Stage.HierarchyChanged(parent);
        }
    }

    public void SetActive(bool value)
    {
        if (activeSelf == value || IsDestroyed)
            return;
        activeSelf = value;
        UpdateActive();
        Box.Switched(this);
    }

    /// <summary>Moves the node with all below it. Without a parent it becomes a root of the scene it stands in.</summary>
    public void SetParent(Node? newParent, bool keepWorldPlace = false)
    {
        if (newParent == parent && !IsMissing(newParent))
            return;
        for (var above = newParent; above is not null; above = above.parent)
        {
            if (ReferenceEquals(above, this))
                throw new InvalidOperationException($"\"{Path}\" cannot move below itself.");
        }
        var place = keepWorldPlace ? WorldPlace : default;
        if (keepWorldPlace)
            Box.Hold(this);
        var home = Scene;
        Leave();
        parent = newParent;
        if (newParent is not null)
            newParent.children.Add(this);
        else if (home is not null)
            EnterRoots(home);
        if (keepWorldPlace)
            WorldPlace = place;
        Stage.HierarchyChanged(newParent);
        UpdateActive();
    }

    /// <summary>Gives the node a place among the roots of a scene; this wakes it.</summary>
    public void EnterScene(Scene target)
    {
        Leave();
        parent = null;
        EnterRoots(target);
        UpdateActive();
    }

    /// <summary>At the end of this frame.</summary>
    public void Destroy() => Stage.DestroyAtFrameEnd(this);

    public void DestroyNow()
    {
        if (IsDestroyed)
            return;
        if (active)
        {
            activeSelf = false;
            UpdateActive();
        }
        while (children.Count > 0)
            children[^1].DestroyNow();
        while (components.Count > 0)
            Remove(components[^1]);
        var above = parent;
        Leave();
        IsDestroyed = true;
        Stage.HierarchyChanged(above);
    }

    public override string ToString() => Path;

    private void Leave()
    {
        if (parent is not null)
        {
            parent.children.Remove(this);
            parent.departures++;
            Stage.HierarchyChanged(parent);
        }
        scene?.Drop(this);
        scene = null;
    }

    private void EnterRoots(Scene target)
    {
        scene = target;
        target.Take(this);
    }

    private void UpdateActive()
    {
        var now = activeSelf && !IsDestroyed && (parent is not null ? parent.active : scene is not null);
        if (now == active)
            return;
        active = now;
        // Callbacks may add, remove, move or switch whatever they like, so each step looks again. When something has left its place,
        // others have come nearer: it begins anew, and who has been told already stays as he is.
        var seen = departures;
        for (var i = 0; i < components.Count && active == now; i++)
        {
            Refresh(components[i]);
            if (seen != departures)
                (seen, i) = (departures, -1);
        }
        for (var i = 0; i < children.Count && active == now; i++)
        {
            children[i].UpdateActive();
            if (seen != departures)
                (seen, i) = (departures, -1);
        }
        if (active == now && ActiveChanged is not null)
            Guard.Run(ActiveChanged, now, this);
    }
}
