using System.Globalization;

namespace Velmora.Engine;

/// <summary>Where things stand in the room they have. Start is left, and right where the language runs from right to left.</summary>
public enum Align
{
    Start,
    Centre,
    End,
    Stretch,
}

/// <summary>Room left free at the edges.</summary>
public readonly record struct Padding(float Start, float Top, float End, float Bottom)
{
    public float Across => Start + End;

    public float Along => Top + Bottom;

    public static implicit operator Padding(float all) => new(all, all, all, all);

    /// <summary>"16" for all sides, "8 14" for top and bottom, then start and end; "1 2 3 4" for top, end, bottom, start.</summary>
    public static Padding Parse(string text)
    {
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var sides = Array.ConvertAll(parts, static part => float.Parse(part, CultureInfo.InvariantCulture));
        return sides.Length switch
        {
            1 => new(sides[0], sides[0], sides[0], sides[0]),
            2 => new Padding(sides[1], sides[0], sides[1], sides[0]),
            4 => new Padding(sides[3], sides[0], sides[1], sides[2]),
            _ => throw new FormatException($"\"{text}\" is no padding: write 1, 2 or 4 numbers."),
        };
    }
}

/// <summary>Gives the children of its node their sizes and places.</summary>
public abstract class Layout : Behaviour
{
    private readonly List<Box> children = [];

    [Stored] public Padding Padding { get; set => Set(ref field, value); }

    [Stored] public float Gap { get; set => Set(ref field, value); }

    [Stored] public Align AlignX { get; set => Set(ref field, value); }

    [Stored] public Align AlignY { get; set => Set(ref field, value); }

    internal abstract float GetWidth(Want want);

    internal abstract float GetHeight(Want want, float width);

    /// <summary>Places all children that take part.</summary>
    internal abstract void Arrange(Box box);

    protected internal override void OnAdding() => Node.GetOrAdd<Box>();

    protected internal override void OnEnabled() => Changed();

    protected internal override void OnDisabled() => Changed();

    protected void Changed()
    {
        if (IsAttached)
            Node.Get<Box>()?.Remeasure();
    }

    protected void Set<T>(ref T member, T value)
    {
        if (EqualityComparer<T>.Default.Equals(member, value))
            return;
        member = value;
        Changed();
    }

    /// <summary>The children that take part: visible, and not told to stay out.</summary>
    private protected List<Box> Gather()
    {
        children.Clear();
        foreach (var child in Node.ChildList)
        {
            if (child.ActiveSelf && child.Get<Box>() is { } box && !LayoutElement.IsIgnored(child))
                children.Add(box);
        }
        return children;
    }

    private protected static float GetWidth(Box box, Want want) => want switch
    {
        Want.Least => box.LeastWidth,
        Want.Preferred => box.PreferredWidth,
        _ => box.FlexibleWidth,
    };

    private protected static float GetHeight(Box box, Want want, float width) => want switch
    {
        Want.Least => box.GetLeastHeight(width),
        Want.Preferred => box.GetPreferredHeight(width),
        _ => box.FlexibleHeight,
    };

    /// <summary>Where a thing of this size begins in this room.</summary>
    private protected static float Begin(Align align, float room, float size) => align switch
    {
        Align.Centre => (room - size) / 2,
        Align.End => room - size,
        _ => 0,
    };

    /// <summary>Down from the upper edge, as one reads, to a place in the box.</summary>
    private protected static void Put(Box parent, Box child, float x, float down, float width, float height) =>
        child.Take(parent, new(x, parent.Height - down - height, width, height), byLayout: true);
}
