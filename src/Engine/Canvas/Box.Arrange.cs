using System.Numerics;

namespace Velmora.Engine;

// How a box comes to its size and place. Marks say where something has to be done; a pass from the top does only that.
public sealed partial class Box
{
    private static int placing;

    /// <summary>Somewhere a size or place may still change; the layout tells.</summary>
    internal static bool IsAnyMarked { get; private set; }

    private Vector2 size;
    private Box? takenBy;
    private Vector2 takenPoint;
    private (Vector2 Size, Vector2 Point)? held;
    private bool isMirrored;

    internal bool IsMirrored => isMirrored;

    private bool mustArrange = true;
    private bool mustLookBelow;

    protected internal override void OnAdding() => Above(Node)?.Remeasure();

    protected internal override void OnCreated()
    {
        // A plain node in between would cut the chain from the canvas down.
        if (Node.Parent is { } parent && parent.Get<Box>() is null && parent.GetInParents<Canvas>() is not null)
            parent.Add<Box>();
    }

    protected internal override void OnDestroyed() => Above(Node)?.Remeasure();

    /// <summary>Its children must be placed again, when the layout has its turn.</summary>
    internal void Rearrange()
    {
        IsAnyMarked = true;
        if (mustArrange)
            return;
        mustArrange = true;
        for (var above = Above(Node); above is { mustLookBelow: false }; above = Above(above.Node))
            above.mustLookBelow = true;
    }

    /// <summary>It may want another size or place now, so all above have to look again.</summary>
    internal void Remeasure()
    {
        if (!IsAttached)
            return;
        IsAnyMarked = true;
        for (var box = this; box is not null;)
        {
            var above = Above(box.Node);
            if (!box.isMeasured && box.mustArrange && above is null or { mustArrange: true, isMeasured: false })
                return;
            box.ForgetMeasures();
            box.Rearrange();
            box = above;
        }
    }

    /// <summary>Up to date, with all above it.</summary>
    internal void Settle()
    {
        if (placing > 0 || !IsAttached)
            return;
        var top = this;
        while (Above(top.Node) is { } above)
            top = above;
        top.SettleTree();
    }

    /// <summary>As the top of a tree: of its own size, or of the one that its canvas has.</summary>
    internal void SettleTree()
    {
        if (!mustArrange && !mustLookBelow)
            return;
        placing++;
        try
        {
            // What hears of a new size may ask for another one; whoever never agrees is left alone.
            for (var round = 0; round < 4 && (mustArrange || mustLookBelow); round++)
            {
                isMirrored = Screen.IsRightToLeft && !KeepsSides;
                if (Node.Get<Canvas>() is { IsInWorld: false })
                {
                    // So the world places of all on it are places on the screen.
                    SetSize(new(Screen.Width, Screen.Height));
                    Node.Position = new(size * pivot, 0);
                }
                else
                    SetSize(OwnSize(Vector2.Zero));
                ArrangeMarked();
            }
        }
        finally
        {
            placing--;
        }
    }

    /// <summary>Called by the layout above; y up, from the lower left corner of the parent.</summary>
    internal void Take(Box parent, Rect place, bool byLayout)
    {
        if (isMirrored != (parent.isMirrored && !KeepsSides))
        {
            isMirrored = !isMirrored;
            mustArrange = true;
        }
        if (isMirrored)
            place = place with { X = parent.size.X - place.Right };
        SetSize(place.Size);
        var point = new Vector2(place.X, place.Y) + size * pivot - parent.size * parent.pivot;
        if (byLayout)
        {
            point += Toward(offset);
            // What was moved by hand or by a tween stays there until the layout has another place for it.
            if (ReferenceEquals(takenBy, parent) && takenPoint == point)
                return;
        }
        if (byLayout)
            held = null;
        takenBy = byLayout ? parent : null;
        takenPoint = point;
        Node.Position = new(point, Node.Position.Z);
    }

    /// <summary>Called from <see cref="Stage"/>: nodes under it came, left, changed order or were switched.</summary>
    internal static void ChildrenChanged(Node? parent)
    {
        Canvas.Rearranged();
        if (IsMissing(parent) || parent.Get<Box>() is not { } box)
            return;
        box.Remeasure();
        box.ForgetReach();
        if (parent.Active)
            Damage.Add(box);
    }

    /// <summary>Called by a node that was switched on or off.</summary>
    internal static void Switched(Node node)
    {
        if (node.Get<Box>() is not { } box || Above(node) is not { } above)
            return;
        above.Remeasure();
        above.ForgetReach();
        Damage.Add(box);
    }

    /// <summary>Called by whoever asks for a node's place.</summary>
    internal static void SettleOf(Node node)
    {
        if (IsAnyMarked && placing == 0)
            node.Get<Box>()?.Settle();
    }

    /// <summary>All that can be seen is up to date.</summary>
    internal static void SettleAll()
    {
        // What hears of a new size may open or close a canvas.
        for (var i = 0; IsAnyMarked && i < Canvas.Roots.Count; i++)
            Canvas.Roots[i].Box.SettleTree();
        IsAnyMarked = false;
    }

    /// <summary>Called from <see cref="Stage"/>: a node was moved, turned or scaled.</summary>
    internal static void PlaceChanged(Node node)
    {
        if (!node.Active)
            return;
        if (node.Get<Box>() is { } box)
            Damage.Add(box);
        else
            Damage.AddWorld(node);
        Above(node)?.ForgetReach();
    }

    /// <summary>Called by the node's position. Moving a node by hand moves its box.</summary>
    internal static void NodeMoved(Node node, Vector3 by)
    {
        if (placing > 0 || node.Get<Box>() is not { } box || Above(node) is not { } above || above.Drives(box))
            return;
        var way = box.Toward(new(by.X, by.Y));
        if (box.held is { } hold)
            box.held = (hold.Size, hold.Point + way);
        else
            box.offset += way;
    }

    /// <summary>
    /// Called when a node goes to another parent and keeps its place: what was as large as a layout or its parent made it
    /// keeps that size, too, until a layout takes it again or somebody gives it a new one.
    /// </summary>
    internal static void Hold(Node node)
    {
        if (node.Get<Box>() is { } box && (box.takenBy is not null || box.anchorMin != box.anchorMax))
            box.held = (box.Size, Vector2.Zero);
    }

    private static Box? Above(Node node) => node.Parent?.Get<Box>();

    private bool Drives(Box child) => Node.Get<Layout>() is { Enabled: true } && !LayoutElement.IsIgnored(child.Node);

    private Vector2 Toward(Vector2 way) => isMirrored ? way with { X = -way.X } : way;

    private void SetSize(Vector2 wanted)
    {
        wanted = Vector2.Max(wanted, Vector2.Zero);
        if (wanted == size)
            return;
        size = wanted;
        mustArrange = true;
        ForgetReach();
        if (Node.Active)
            Damage.Add(this);
        foreach (var component in Node.ComponentList)
        {
            if (component is Graphic graphic)
                graphic.Resized();
        }
        if (Resized is not null)
            Guard.Run(Resized, this);
    }

    private void ArrangeMarked()
    {
        var all = mustArrange;
        mustArrange = mustLookBelow = false;
        var children = Node.ChildList;
        if (all)
        {
            var layout = Node.Get<Layout>();
            if (layout is { Enabled: true })
                layout.Arrange(this);
            else
                layout = null;
            for (var i = 0; i < children.Count; i++)
            {
                if (children[i].Get<Box>() is { } child && (layout is null || LayoutElement.IsIgnored(children[i])))
                    child.Take(this, child.ByAnchors(size), byLayout: false);
            }
        }
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i].Get<Box>() is { } child && (child.mustArrange || child.mustLookBelow))
                child.ArrangeMarked();
        }
    }

    private Rect ByAnchors(Vector2 room)
    {
        if (held is { } hold)
        {
            var place = room / 2 + hold.Point - hold.Size * pivot;
            return new(place.X, place.Y, hold.Size.X, hold.Size.Y);
        }
        var own = OwnSize(room);
        var corner = room * (anchorMin + (anchorMax - anchorMin) * pivot) + offset - own * pivot;
        return new(corner.X, corner.Y, own.X, own.Y);
    }

    private Vector2 OwnSize(Vector2 room)
    {
        var own = (anchorMax - anchorMin) * room + sizeDelta;
        if (FitWidth)
            own.X = PreferredWidth;
        if (FitHeight)
            own.Y = GetPreferredHeight(own.X);
        return own;
    }
}
