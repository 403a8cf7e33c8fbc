using System.Numerics;

namespace Velmora.Screens.Kit;

public enum DrawerSide
{
    Start,
    End,
    Bottom,
}

/// <summary>
/// A panel that comes in from an edge of the screen, follows the finger and settles by itself. One at the bottom can be pulled
/// up until all that scrolls in it is seen. Its corners at the edge lie outside, so its node is <see cref="Hidden"/> larger than
/// what is seen; the first child holds the content.
/// </summary>
public sealed class Drawer : Behaviour, IBeginDrag, IDrag, IEndDrag, IDragFilter
{
    public const float Hidden = 24;
    private const float SettleTime = 0.24f;

    /// <summary>What always stays free above it: a press there closes it.</summary>
    private const float LeastAbove = 60;

    private float open;
    private float pulled;
    private float seenAtPress;
    private float most;
    private Tween? settling;

    [Stored] public DrawerSide Side { get; set; } = DrawerSide.End;

    /// <summary>Width at the sides, height at the bottom.</summary>
    [Stored] public float Size { get; set; } = 472;

    /// <summary>The finger has pushed it out: whoever opened it closes it now.</summary>
    public event Action<bool>? IsOpenChanged;

    /// <summary>How much of it is seen, while somebody else follows the finger.</summary>
    public float Share
    {
        get => open;
        set
        {
            settling?.Kill();
            Place(value);
        }
    }

    public bool IsOpen
    {
        get => open > 0.5f;
        set => Settle(value);
    }

    private Vector2 Way => Side switch
    {
        DrawerSide.Bottom => new(0, -1),
        DrawerSide.End => new(Screen.IsRightToLeft ? -1 : 1, 0),
        _ => new(Screen.IsRightToLeft ? 1 : -1, 0),
    };

    public void OnBeginDrag(PointerEvent pointer)
    {
        settling?.Kill();
        seenAtPress = open * Size + pulled;
        most = pulled + Waiting();
    }

    public void OnDrag(PointerEvent pointer)
    {
        var seen = seenAtPress - Vector2.Dot(pointer.Position - pointer.DragPosition, Way);
        Pull(Math.Clamp(seen - Size, 0, most));
        Place(Math.Clamp(seen / Size, 0, 1));
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        var speed = Vector2.Dot(pointer.Delta, Way);
        Settle(speed < 6 && (speed < -6 || open > 0.6f));
    }

    public bool TakesDrag(PointerEvent pointer)
    {
        var way = pointer.Position - pointer.PressPosition;
        return MathF.Abs(way.Y) > MathF.Abs(way.X) == (Side == DrawerSide.Bottom);
    }

    protected override void OnEnabled()
    {
        var box = Sibling<Box>();
        var point = Side switch { DrawerSide.Bottom => new(0.5f, 0), DrawerSide.End => new(1, 0.5f), _ => new Vector2(0, 0.5f) };
        var isBottom = Side == DrawerSide.Bottom;
        (box.AnchorMin, box.AnchorMax, box.Pivot) = isBottom ? (Vector2.Zero, new(1, 0), point) : (point with { Y = 0 }, point with { Y = 1 }, point);
        (box.FitWidth, box.FitHeight) = (false, false);
        pulled = 0;
        box.SizeDelta = isBottom ? new(0, Size + Hidden) : new(Size + Hidden, 0);
        if (Node.Children.Count > 0 && Node.Children[0].Get<Box>() is { } content)
        {
            content.Stretch();
            content.OffsetMin = new(Side == DrawerSide.Start ? Hidden : 0, isBottom ? Hidden : 0);
            content.OffsetMax = new(Side == DrawerSide.End ? -Hidden : 0, 0);
        }

        Place(0);
        Settle(true);
    }

    /// <summary>How much higher it could be: what a list in it hides, as far as the screen reaches.</summary>
    private float Waiting()
    {
        if (Side != DrawerSide.Bottom || Node.GetInChildren<ScrollView>().FirstOrDefault() is not { } list)
            return 0;
        return Math.Clamp(list.Scrolled + list.Below, 0, MathF.Max(0, Screen.Height - LeastAbove - Size - pulled));
    }

    private void Pull(float height)
    {
        if (pulled == height)
            return;
        pulled = height;
        Sibling<Box>().SizeDelta = new(0, Size + pulled + Hidden);
    }

    private void Settle(bool toOpen)
    {
        var wasOpen = open > 0;
        settling?.Kill();
        settling = Tween.To(() => open, Place, toOpen ? 1 : 0, SettleTime).With(Ease.OutCubic).For(this);
        if (!toOpen && wasOpen)
            settling.Then(() => IsOpenChanged?.Invoke(false));
    }

    private void Place(float share)
    {
        open = share;
        // Offsets count from the start, as anchors do.
        var way = Side switch { DrawerSide.Bottom => new(0, -1), DrawerSide.End => new(1, 0), _ => new Vector2(-1, 0) };
        Sibling<Box>().Offset = way * (Hidden + (1 - share) * Size);
    }
}
