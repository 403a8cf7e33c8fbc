using System.Numerics;
using Velmora.Engine;

namespace RADadedudev;

/// <summary>Something in the world that a <see cref="Layout3D"/> stacks. Its size is that of its picture or box, unless one is given.</summary>
public class Layout3DElement : Behaviour
{
    [Stored] public float overwriteWidth { get; set; }

    [Stored] public float overwriteHeight { get; set; }

    public virtual float preferredWidth => overwriteWidth > 0 ? overwriteWidth : Own.X;

    public virtual float preferredHeight => overwriteHeight > 0 ? overwriteHeight : Own.Y;

    private Vector2 Own => Node.Get<WorldGraphic>()?.Extent ?? Node.Get<Box>()?.Size ?? new(Node.Scale.X, Node.Scale.Y);
}

/// <summary>
/// Stacks nodes that lie in the world and not on a canvas, side by side or from top to bottom. Layouts may stand in each other; a
/// change below reaches the ones above one frame later.
/// </summary>
public sealed class Layout3D : Layout3DElement
{
    private readonly List<Vector2> saved = [];
    private (float, Direction, Positioning)? last;

    public enum Direction
    {
        Horizontal = 0,
        Vertical = 1,
    }

    public enum Positioning
    {
        Start = 0,
        Center = 1,
        End = 2,
    }

    [Stored] public float spacing { get; set; }

    [Stored] public Direction direction { get; set; }

    [Stored] public Positioning positioning { get; set; }

    /// <summary>Of the greatest size across: where the elements stand there. An enclosing layout sets it.</summary>
    public float otherDirectionForcedFactor { get; set; }

    /// <summary>Looks in the next frame whether something has another size.</summary>
    public void RequestUpdateCheck() => Enabled = true;

    protected override void OnCreated()
    {
        foreach (var binding in Elements().Append(this).SelectMany(static element => element.Node.GetAll<Databinding>()))
            binding.OnUpdateTarget += RequestUpdateCheck;
    }

    protected override void OnFrame()
    {
        Enabled = false;
        LayOut();
    }

    protected override void OnDestroyed()
    {
        foreach (var binding in Elements().Append(this).Where(static element => !IsMissing(element)).SelectMany(static element => element.Node.GetAll<Databinding>()))
            binding.OnUpdateTarget -= RequestUpdateCheck;
    }

    private IEnumerable<Layout3DElement> Elements() => Node.Children.Select(static child => child.Get<Layout3DElement>()).OfType<Layout3DElement>();

    private void LayOut()
    {
        var elements = Elements().ToList();
        var sizes = elements.ConvertAll(element => !element.Node.ActiveSelf ? Vector2.Zero
            : direction == Direction.Vertical ? new Vector2(element.preferredHeight, element.preferredWidth) : new(element.preferredWidth, element.preferredHeight));
        if (last == (spacing, direction, positioning) && saved.SequenceEqual(sizes))
            return;
        last = (spacing, direction, positioning);
        saved.Clear();
        saved.AddRange(sizes);

        var count = elements.Count(static element => element.Node.ActiveSelf);
        var total = sizes.Sum(static size => size.X) + spacing * (count - 1);
        var across = sizes.Count == 0 ? 0 : sizes.Max(static size => size.Y);
        (overwriteWidth, overwriteHeight) = direction == Direction.Vertical ? (across, total) : (total, across);
        var at = -total * (int)positioning * 0.5f;
        for (var i = 0; i < elements.Count; i++)
        {
            if (!elements[i].Node.ActiveSelf || sizes[i].X == 0)
                continue;
            Place(elements[i], at, sizes[i].X, across * otherDirectionForcedFactor);
            at += sizes[i].X + spacing;
        }

        Node.Parent?.Get<Layout3D>()?.RequestUpdateCheck();
    }

    private void Place(Layout3DElement element, float at, float size, float cross)
    {
        var isVertical = direction == Direction.Vertical;
        var half = size / 2;
        if (element.Node.Get<Box>() is { } box)
            (box.Pivot, half) = (isVertical ? new(0.5f, 1) : new(0, 0.5f), 0);
        if (element is Layout3D inner)
        {
            half = 0;
            if (inner.direction == direction)
                (inner.positioning, inner.otherDirectionForcedFactor) = (Positioning.Start, 0);
            else
                inner.otherDirectionForcedFactor = isVertical ? -0.5f : 0.5f;
        }

        element.Node.Position = isVertical ? new(cross, -at - half, element.Node.Position.Z) : new(at + half, cross, element.Node.Position.Z);
    }
}
