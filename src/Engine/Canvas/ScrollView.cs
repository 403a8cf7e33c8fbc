using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// Shows a part of its content, the first child that takes part in the layout, and moves it: by drag with inertia, by wheel,
/// by keys, or from outside. It goes on receiving drags that start on something inside it.
/// </summary>
public sealed class ScrollView : Layout, IBeginDrag, IDrag, IEndDrag, IDragReady, IWheel, IDragFilter, IKeys
{
    private const float WheelNotch = 90;

    /// <summary>A page further, some of what was seen before is still there.</summary>
    private const float PageShare = 0.85f;
    private const float Decay = 0.135f;
    private const float StopSpeed = 100;
    private const float SettleTime = 0.1f;
    private const float MarkTime = 0.8f;
    private static readonly SKPaint Mark = new() { Color = new(0xFFBDA57B), IsAntialias = true };

    private Vector2 shift;
    private Vector2 range;
    private Vector2 velocity;
    private Vector2 dragStart;
    private float? wanted;
    private bool isDragged;
    private double markUntil;

    /// <summary>Also or only sideways.</summary>
    [Stored] public bool Horizontal { get; set => Set(ref field, value); }

    [Stored] public bool Vertical { get; set => Set(ref field, value); } = true;

    /// <summary>Multiplies the way of the wheel.</summary>
    [Stored] public float Sensitivity { get; set; } = 1;

    /// <summary>1 is the top, 0 the end. It may be set beyond both; the content then swings back.</summary>
    public float Position
    {
        get
        {
            if (IsAttached)
                Node.Get<Box>()?.Settle();
            return range.Y <= 0 ? 1 : 1 - shift.Y / range.Y;
        }
        set
        {
            velocity = default;
            // A list that was filled in this frame has its height only after the layout.
            wanted = value;
            Rearrange();
        }
    }

    /// <summary>How far the content has moved up, in canvas units.</summary>
    public float Scrolled
    {
        get => shift.Y;
        set => MoveTo(shift with { Y = value });
    }

    /// <summary>Tells the new <see cref="Position"/>.</summary>
    public event Action<float>? PositionChanged;

    /// <summary>There is more than can be seen at once.</summary>
    public bool HasMore => range != default;

    /// <summary>How much is hidden below what can be seen.</summary>
    public float Below => range.Y - shift.Y;

    /// <summary>How much room the content leaves free.</summary>
    public float Spare { get; private set; }

    public Box? Content => Gather().FirstOrDefault();

    /// <summary>Everything below this node that scrolls begins anew.</summary>
    public static void ShowBeginning(Node under)
    {
        foreach (var view in under.GetInChildren<ScrollView>(includeInactive: true))
            view.Position = 1;
    }

    /// <summary>Moves just as far as it takes to see all of a thing inside.</summary>
    public void Reveal(Box thing, float margin = 14)
    {
        var view = Sibling<Box>().WorldRect;
        var rect = thing.WorldRect;
        var up = rect.Top + margin > view.Top ? view.Top - rect.Top - margin : rect.Y - margin < view.Y ? view.Y - rect.Y + margin : 0;
        MoveTo(Vector2.Clamp(shift + new Vector2(0, up), Vector2.Zero, range));
    }

    /// <summary>Changes the list and leaves the first of these rows that is still there where the player sees it, whatever came or went above it.</summary>
    public void KeepInPlace(IReadOnlyList<Box> rows, Action change)
    {
        var places = rows.Select(static row => row.WorldRect.Top).ToArray();
        change();
        for (var i = 0; i < rows.Count; i++)
        {
            if (rows[i].IsDestroyed || !rows[i].Node.Active)
                continue;
            var by = new Vector2(0, places[i] - rows[i].WorldRect.Top);
            dragStart += by;
            MoveTo(shift + by);
            return;
        }
    }

    internal override float GetWidth(Want want) => want switch
    {
        Want.Flexible => 1,
        Want.Least when Horizontal => 0,
        _ => Content is { } content ? GetWidth(content, want) + Padding.Across : 0,
    };

    internal override float GetHeight(Want want, float width) => want switch
    {
        Want.Flexible => Vertical ? 1 : 0,
        Want.Least when Vertical => 0,
        _ => Content is { } content ? GetHeight(content, want, width - Padding.Across) + Padding.Along : 0,
    };

    internal override void Arrange(Box box)
    {
        var children = Gather();
        if (children.Count == 0)
            return;
        var content = children[0];
        var room = new Vector2(box.Width - Padding.Across, box.Height - Padding.Along);
        var width = Horizontal ? MathF.Max(room.X, content.PreferredWidth) : room.X;
        var wish = Vertical ? content.GetPreferredHeight(width) : room.Y;
        Spare = MathF.Max(0, room.Y - wish);
        var height = MathF.Max(room.Y, wish);
        range = new(width - room.X, height - room.Y);
        var before = shift;
        if (wanted is { } position)
            shift.Y = (1 - position) * range.Y;
        else if (!isDragged && velocity == default)
            shift = Vector2.Clamp(shift, Vector2.Zero, range);
        wanted = null;
        for (var i = 0; i < children.Count; i++)
            Put(box, children[i], Padding.Start - shift.X, Padding.Top - shift.Y, width, height);
        if (shift != before)
            Tell();
    }

    internal void PaintMark(SKCanvas canvas, Vector2 size)
    {
        if (range.Y <= 0 || Clock.GameTime >= markUntil)
            return;
        var length = MathF.Max(40, size.Y * size.Y / (size.Y + range.Y));
        var top = 4 + (size.Y - 8 - length) * Math.Clamp(shift.Y / range.Y, 0, 1);
        canvas.DrawRoundRect(Sibling<Box>().IsMirrored ? 4 : size.X - 9, top, 5, length, 2.5f, 2.5f, Mark);
    }

    protected internal override void OnFrame()
    {
        if (isDragged || (velocity == default && shift == Vector2.Clamp(shift, Vector2.Zero, range)))
        {
            if (markUntil != 0 && Clock.GameTime >= markUntil)
            {
                markUntil = 0;
                Damage.Add(Sibling<Box>());
            }
            return;
        }
        var time = Clock.DeltaTime;
        var next = shift + velocity * time;
        velocity *= MathF.Pow(Decay, time);
        if (velocity.Length() < 8)
            velocity = default;
        var inside = Vector2.Clamp(next, Vector2.Zero, range);
        if (inside != next)
        {
            // Beyond the end it runs out quickly and swings back.
            velocity *= MathF.Pow(0.001f, time * 4);
            next = Vector2.Lerp(next, inside, 1 - MathF.Exp(-time / SettleTime));
            if (Vector2.Distance(next, inside) < 0.5f)
                (next, velocity) = (inside, default);
        }
        MoveTo(next);
    }

    void IDragReady.OnDragReady(PointerEvent pointer)
    {
        // Whoever stops a running list doesn't mean what happens to be under the finger.
        if (velocity.Length() > StopSpeed)
            pointer.EligibleForClick = false;
        velocity = default;
    }

    bool IDragFilter.TakesDrag(PointerEvent pointer)
    {
        var way = pointer.Position - pointer.PressPosition;
        // What all fits has nothing to move; somebody above may.
        return MathF.Abs(way.Y) >= MathF.Abs(way.X) ? Vertical && range.Y > 0 : Horizontal && range.X > 0;
    }

    void IBeginDrag.OnBeginDrag(PointerEvent pointer)
    {
        isDragged = true;
        velocity = default;
        dragStart = shift;
    }

    void IDrag.OnDrag(PointerEvent pointer)
    {
        var way = pointer.Position - pointer.DragPosition;
        var free = dragStart + new Vector2(Horizontal ? Forward(-way.X) : 0, Vertical ? way.Y : 0);
        var inside = Vector2.Clamp(free, Vector2.Zero, range);
        // The further beyond the end, the harder it goes.
        var beyond = free - inside;
        var next = inside + new Vector2(Soften(beyond.X), Soften(beyond.Y));
        if (Clock.DeltaTime > 0)
            velocity = Vector2.Lerp(velocity, (next - shift) / Clock.DeltaTime, 0.6f);
        MoveTo(next);
    }

    void IEndDrag.OnEndDrag(PointerEvent pointer)
    {
        isDragged = false;
        if (Clock.GameTime - pointer.LastMoveTime > 0.08)
            velocity = default;
    }

    void IWheel.OnWheel(PointerEvent pointer)
    {
        var way = pointer.Wheel * WheelNotch * Sensitivity;
        var across = Vertical || way.X != 0 ? Forward(way.X) : -way.Y;
        var next = Vector2.Clamp(shift + new Vector2(across, Vertical ? -way.Y : 0), Vector2.Zero, range);
        if (next == shift)
            return;
        pointer.Used = true;
        velocity = default;
        MoveTo(next);
    }

    /// <summary>Whatever inside has the focus hears the key first.</summary>
    public void OnKey(KeyEvent key)
    {
        if (!Vertical || range.Y <= 0)
            return;
        var page = Sibling<Box>().WorldRect.Height * PageShare;
        float? way = key.Key switch
        {
            Key.Up => -WheelNotch,
            Key.Down => WheelNotch,
            Key.PageUp => -page,
            Key.PageDown => page,
            Key.Home => -range.Y,
            Key.End => range.Y,
            _ => null,
        };
        if (way is not { } down)
            return;
        key.Used = true;
        velocity = default;
        MoveTo(Vector2.Clamp(shift + new Vector2(0, down), Vector2.Zero, range));
    }

    /// <summary>Sideways, the content begins where reading begins.</summary>
    private float Forward(float way) => Sibling<Box>().IsMirrored ? -way : way;

    private static float Soften(float way) => MathF.CopySign(120 * (1 - 1 / (MathF.Abs(way) / 200 + 1)), way);

    private void MoveTo(Vector2 next)
    {
        if (next == shift)
            return;
        shift = next;
        markUntil = Clock.GameTime + MarkTime;
        Rearrange();
        Tell();
    }

    private void Tell()
    {
        if (PositionChanged is not null)
            Guard.Run(PositionChanged, Position, this);
    }

    private void Rearrange()
    {
        if (IsAttached)
            Node.Get<Box>()?.Rearrange();
    }
}
