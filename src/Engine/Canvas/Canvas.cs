namespace Velmora.Engine;

/// <summary>
/// The top of a tree of boxes. It covers the screen, or lies in the world of the cameras with a size of its own.
/// A canvas below another one is only a part of it.
/// </summary>
public sealed class Canvas : Behaviour
{
    private static readonly List<Canvas> Running = [];
    private static readonly List<Canvas> Standing = [];
    private static bool isOrderKnown;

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
            Rearranged();
            Screen.Redraw();
        }
    }

    /// <summary>It stands at its node's place in the world, and one unit of it is one unit there, times the node's scale.</summary>
    [Stored] public bool IsInWorld { get; set; }

    public Box Box => Sibling<Box>();

    internal KeptCanvas Kept { get; } = new();

    /// <summary>The canvas that this one is a part of; itself when it stands alone.</summary>
    public Canvas Root => Node.Parent?.GetInParents<Canvas>()?.Root ?? this;

    protected internal override void OnAdding() => Node.GetOrAdd<Box>();

    protected internal override void OnEnabled()
    {
        Box.Remeasure();
        Running.Add(this);
        Rearranged();
        Screen.Redraw();
    }

    protected internal override void OnDisabled()
    {
        Running.Remove(this);
        Kept.Release();
        Rearranged();
        Screen.Redraw();
    }

    internal static List<Canvas> Roots
    {
        get
        {
            if (!isOrderKnown)
                FindRoots();
            return Standing;
        }
    }

    /// <summary>A node went elsewhere, so a canvas may stand on another one now, or by itself.</summary>
    internal static void Rearranged() => isOrderKnown = false;

    internal static void Clear()
    {
        Running.Clear();
        Standing.Clear();
    }

    private static void FindRoots()
    {
        isOrderKnown = true;
        Standing.Clear();
        foreach (var canvas in Running)
        {
            if (!ReferenceEquals(canvas.Root, canvas))
                continue;
            var index = Standing.Count;
            while (index > 0 && Standing[index - 1].Order > canvas.Order)
                index--;
            Standing.Insert(index, canvas);
        }
    }
}
