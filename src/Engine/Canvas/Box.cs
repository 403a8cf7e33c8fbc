using System.Numerics;

namespace Velmora.Engine;

/// <summary>
/// The rectangle of a node on a canvas. Without a layout above it, it hangs on its parent's rectangle by two anchors
/// (0 to 1, y up); a new one fills its parent. Inside a layout its place comes from there, moved by <see cref="Offset"/>.
/// The node's position is where the pivot is. Reading a size or a place first brings the layout up to date.
/// </summary>
public sealed partial class Box : Component
{
    private Vector2 anchorMin;
    private Vector2 anchorMax = Vector2.One;
    private Vector2 pivot = new(0.5f);
    private Vector2 offset;
    private Vector2 sizeDelta;

    [Stored]
    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => Set(ref anchorMin, value);
    }

    [Stored]
    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => Set(ref anchorMax, value);
    }

    /// <summary>The point of the rectangle (0 to 1) that the position means and that it turns and grows about.</summary>
    [Stored]
    public Vector2 Pivot
    {
        get => pivot;
        set => Set(ref pivot, value);
    }

    /// <summary>From the anchors, or from the place that a layout gives, to the pivot.</summary>
    [Stored]
    public Vector2 Offset
    {
        get => offset;
        set => Set(ref offset, value);
    }

    /// <summary>Drawn after its siblings, wherever it stands among them: what a finger carries over a list.</summary>
    [Stored]
    public bool InFront
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Damage.Add(this);
        }
    }

    /// <summary>What the size has more than the distance between the anchors.</summary>
    [Stored]
    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set => Set(ref sizeDelta, value);
    }

    /// <summary>As wide as the content wants, unless a layout decides.</summary>
    [Stored]
    public bool FitWidth
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Remeasure();
            }
        }
    }

    /// <summary>As high as the content wants, unless a layout decides.</summary>
    [Stored]
    public bool FitHeight
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Remeasure();
            }
        }
    }

    /// <summary>Not mirrored where the language runs from right to left: scenes, clocks, what follows the pointer.</summary>
    [Stored]
    public bool KeepsSides
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Remeasure();
            }
        }
    }

    /// <summary>The width there is. Setting one fixes it: anchors that lay apart meet in their middle.</summary>
    public float Width
    {
        get => Size.X;
        set
        {
            var middle = (anchorMin.X + anchorMax.X) / 2;
            (AnchorMin, AnchorMax) = (new(middle, anchorMin.Y), new(middle, anchorMax.Y));
            SizeDelta = new(value, sizeDelta.Y);
            FitWidth = false;
        }
    }

    /// <summary>The height there is. Setting one fixes it: anchors that lay apart meet in their middle.</summary>
    public float Height
    {
        get => Size.Y;
        set
        {
            var middle = (anchorMin.Y + anchorMax.Y) / 2;
            (AnchorMin, AnchorMax) = (new(anchorMin.X, middle), new(anchorMax.X, middle));
            SizeDelta = new(sizeDelta.X, value);
            FitHeight = false;
        }
    }

    public Vector2 Size
    {
        get
        {
            Settle();
            return size;
        }
        set => (Width, Height) = (value.X, value.Y);
    }

    /// <summary>Relative to the pivot.</summary>
    public Rect Rect
    {
        get
        {
            Settle();
            return new(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y);
        }
    }

    /// <summary>Distances of the lower left corner from the lower anchor.</summary>
    public Vector2 OffsetMin
    {
        get => offset - sizeDelta * pivot;
        set => (SizeDelta, Offset) = (OffsetMax - value, value + (OffsetMax - value) * pivot);
    }

    /// <summary>Distances of the upper right corner from the upper anchor.</summary>
    public Vector2 OffsetMax
    {
        get => offset + sizeDelta * (Vector2.One - pivot);
        set => (SizeDelta, Offset) = (value - OffsetMin, OffsetMin + (value - OffsetMin) * pivot);
    }

    /// <summary>The rectangle was given another size.</summary>
    public event Action? Resized;

    /// <summary>Gives the size and leaves the anchors where they are.</summary>
    public void Resize(Vector2 wanted)
    {
        Settle();
        SizeDelta += wanted - size;
    }

    /// <summary>Fills the parent, with this much room left free on every side.</summary>
    public Box Stretch(float margin = 0)
    {
        (AnchorMin, AnchorMax, Offset, SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero, new(-2 * margin));
        return this;
    }

    /// <summary>Hangs with its own point on the same point of the parent: (0, 1) is the upper left corner.</summary>
    public Box Pin(Vector2 point, Vector2 ownSize, Vector2 shift = default)
    {
        (AnchorMin, AnchorMax, Pivot, SizeDelta, Offset) = (point, point, point, ownSize, shift);
        return this;
    }

    /// <summary>Bottom left, top left, top right, bottom right.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var rect = Rect;
        var matrix = Node.WorldMatrix;
        corners[0] = Vector3.Transform(new(rect.X, rect.Y, 0), matrix);
        corners[1] = Vector3.Transform(new(rect.X, rect.Top, 0), matrix);
        corners[2] = Vector3.Transform(new(rect.Right, rect.Top, 0), matrix);
        corners[3] = Vector3.Transform(new(rect.Right, rect.Y, 0), matrix);
    }

    /// <summary>The upright rectangle round the world corners.</summary>
    public Rect WorldRect
    {
        get
        {
            Span<Vector3> corners = stackalloc Vector3[4];
            GetWorldCorners(corners);
            var (low, high) = (corners[0], corners[0]);
            foreach (var corner in corners[1..])
                (low, high) = (Vector3.Min(low, corner), Vector3.Max(high, corner));
            return new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
        }
    }

    /// <summary>A world point, relative to the pivot.</summary>
    public Vector2 ToLocal(Vector2 world)
    {
        Settle();
        if (!Matrix4x4.Invert(Node.WorldMatrix, out var inverse))
            return default;
        var local = Vector3.Transform(new(world, 0), inverse);
        return new(local.X, local.Y);
    }

    public Vector2 ToWorld(Vector2 local)
    {
        Settle();
        var world = Vector3.Transform(new(local, 0), Node.WorldMatrix);
        return new(world.X, world.Y);
    }

    private void Set(ref Vector2 member, Vector2 value)
    {
        if (member == value)
            return;
        member = value;
        held = null;
        Remeasure();
    }
}
