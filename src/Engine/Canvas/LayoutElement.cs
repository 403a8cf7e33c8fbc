namespace Velmora.Engine;

/// <summary>What a node asks of the layout above it, in place of what its content wants. A negative number asks nothing.</summary>
public class LayoutElement : Behaviour
{
    internal enum Kind
    {
        LeastWidth,
        LeastHeight,
        PreferredWidth,
        PreferredHeight,
        FlexibleWidth,
        FlexibleHeight,
        GreatestWidth,
        GreatestHeight,
    }

    [Stored] public virtual float MinWidth { get; set => Set(ref field, value); } = -1;

    [Stored] public virtual float MinHeight { get; set => Set(ref field, value); } = -1;

    [Stored] public virtual float PreferredWidth { get; set => Set(ref field, value); } = -1;

    [Stored] public virtual float PreferredHeight { get; set => Set(ref field, value); } = -1;

    /// <summary>Its share of the room that is left over, compared with the shares of the others.</summary>
    [Stored] public virtual float FlexibleWidth { get; set => Set(ref field, value); } = -1;

    [Stored] public virtual float FlexibleHeight { get; set => Set(ref field, value); } = -1;

    /// <summary>Content may ask for this much at most.</summary>
    [Stored] public virtual float MaxWidth { get; set => Set(ref field, value); } = -1;

    [Stored] public virtual float MaxHeight { get; set => Set(ref field, value); } = -1;

    /// <summary>The layout above leaves the node alone; it hangs on its anchors.</summary>
    [Stored] public bool Ignore { get; set => Set(ref field, value); }

    /// <summary>Of several on one node the highest wins; of equal ones the greater size.</summary>
    [Stored] public virtual int Priority { get; set => Set(ref field, value); } = 1;

    /// <summary>Call this when an overridden size has changed.</summary>
    protected void SizeChanged()
    {
        if (IsAttached)
            Node.Get<Box>()?.Remeasure();
    }

    protected internal override void OnAdding() => Node.GetOrAdd<Box>();

    protected internal override void OnEnabled() => SizeChanged();

    protected internal override void OnDisabled() => SizeChanged();

    internal static bool IsIgnored(Node node)
    {
        foreach (var component in node.ComponentList)
        {
            if (component is LayoutElement { Ignore: true, Enabled: true })
                return true;
        }
        return false;
    }

    internal static float? Wish(Node node, Kind kind)
    {
        float? best = null;
        var priority = int.MinValue;
        foreach (var component in node.ComponentList)
        {
            if (component is not LayoutElement { Enabled: true } element || element.Priority < priority)
                continue;
            var wish = element.Get(kind);
            if (wish < 0)
                continue;
            best = element.Priority > priority || best is null ? wish : MathF.Max(best.Value, wish);
            priority = element.Priority;
        }
        return best;
    }

    private float Get(Kind kind) => kind switch
    {
        Kind.LeastWidth => MinWidth,
        Kind.LeastHeight => MinHeight,
        Kind.PreferredWidth => PreferredWidth,
        Kind.PreferredHeight => PreferredHeight,
        Kind.FlexibleWidth => FlexibleWidth,
        Kind.FlexibleHeight => FlexibleHeight,
        Kind.GreatestWidth => MaxWidth,
        _ => MaxHeight,
    };

    private void Set<T>(ref T member, T value) where T : struct, IEquatable<T>
    {
        if (member.Equals(value))
            return;
        member = value;
        SizeChanged();
    }
}
