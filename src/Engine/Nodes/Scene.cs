/*
 * Holds root nodes in order and reports changes to Stage with a null parent. Node calls Take and
 * Drop and keeps its own scene field in step with them.
 */
namespace Velmora.Engine;

/// <summary>A set of root nodes that come and go together.</summary>
public sealed class Scene(string name)
{
    private readonly List<Node> roots = [];

    public string Name { get; } = name;

    public bool IsLoaded { get; internal set; }

    public IReadOnlyList<Node> Roots => roots;

    public override string ToString() => Name;

    internal void Take(Node node)
    {
        roots.Add(node);
        Stage.HierarchyChanged(null);
    }

    internal void Drop(Node node)
    {
        if (roots.Remove(node))
            Stage.HierarchyChanged(null);
    }

    internal int IndexOf(Node node) => roots.IndexOf(node);

    /// <summary>
    /// Clamped after the removal, so 9 among three roots means 2, the last place.
    /// </summary>
    internal void Move(Node node, int index)
    {
        roots.Remove(node);
        roots.Insert(Math.Clamp(index, 0, roots.Count), node);
        Stage.HierarchyChanged(null);
    }
}
