namespace Velmora.Engine;

/// <summary>
/// The top of a tree of boxes. It covers the screen, or lies in the world of the cameras with a size of its own.
/// A canvas below another one is only a part of it.
/// </summary>
public sealed class Canvas : Behaviour
{
    internal static readonly List<Canvas> Roots = [];

    /// <summary>Those that stand on no other one, lowest first.</summary>
    public static IReadOnlyList<Canvas> All => Roots;

    /// <summary>Higher ones lie in front; of equal ones the later.</summary>
    [Stored]
    public int Order
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (Roots.Remove(this))
                Insert();
        }
    }

    /// <summary>It stands at its node's place in the world, and one unit of it is one unit there, times the node's scale.</summary>
    [Stored] public bool IsInWorld { get; set; }

    public Box Box => Sibling<Box>();

    /// <summary>The canvas that this one is a part of; itself when it stands alone.</summary>
    public Canvas Root => Node.Parent?.GetInParents<Canvas>()?.Root ?? this;

    internal override void OnAdding() => Node.GetOrAdd<Box>();

    protected internal override void OnEnabled()
    {
        Box.Remeasure();
        if (ReferenceEquals(Root, this))
            Insert();
    }

    protected internal override void OnDisabled()
    {
        Roots.Remove(this);
        Screen.Redraw();
    }

    private void Insert()
    {
        var index = Roots.Count;
        while (index > 0 && Roots[index - 1].Order > Order)
            index--;
        Roots.Insert(index, this);
        Screen.Redraw();
    }
}
