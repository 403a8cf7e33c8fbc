/*
 * Draws the box around a text field in one of four looks, picked at each drawing from the error
 * flag, the focus and whether it can be edited. Between OnEnabled and OnDisabled it follows
 * Focus.Changed, and it redraws when the field inside gains or loses the focus. A tap on the box
 * passes the focus on to that field.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>The white box round a text: blue while the player writes, red while something is wrong.</summary>
public sealed class InputFrame : Graphic, IPointerDown
{
    private static readonly PanelLook Resting = new()
    {
        Radius = 12,
        Fill = SKColors.White,
        Border = Palette.StrongLine,
        BorderWidth = 1.5f,
        InnerShadow = new(0, 2, 4, new(0x1F503719)),
    };

    private static readonly Padding Room = new(16, 8, 16, 8);

    private bool hasFocus;

    [Stored]
    public bool IsWrong
    {
        get;
        set
        {
            // The sign is centred 24 from the edge, so an end padding of 42 keeps the text 18 away
            // from that centre.
            if (!Set(ref field, value))
                return;
            // The warning has its place after the text.
            Sibling<Row>().Padding = value ? Room with { End = 42 } : Room;
        }
    }

    [Stored] public bool Interactable { get; set => Set(ref field, value); } = true;

    protected override float Overhang => 6;

    public void OnPointerDown(PointerEvent pointer)
    {
        if (Interactable)
            Focus.Set(Node.GetInChildren<TextField>().FirstOrDefault()?.Node);
    }

    protected override void OnAdding()
    {
        base.OnAdding();
        Node.GetOrAdd<LayoutElement>().MinHeight = 56;
        var row = Node.GetOrAdd<Row>();
        (row.Padding, row.Gap, row.AlignY) = (Room, 10, Align.Stretch);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Focus.Changed += Look;
        // The event tells only of later moves, and the focus may have moved while this was
        // disabled.
        Look(Focus.Current);
    }

    protected override void OnDisabled()
    {
        Focus.Changed -= Look;
        base.OnDisabled();
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        // The first match wins: a wrong text stays red even while the player writes in it.
        var look = this switch
        {
            { IsWrong: true } => Resting with { Border = Meaning.Missing.Fill(), BorderWidth = 2.5f },
            { hasFocus: true } => Resting with { Border = new(0xFF2B70A8), BorderWidth = 2.5f, Ring = new(0x332B70A8), RingWidth = 4 },
            { Interactable: false } => Resting with { Fill = new(0xFFF1E8D5), InnerShadow = default },
            _ => Resting,
        };
        look.Draw(canvas, area);
        if (IsWrong)
            Signs.DrawWarning(canvas, new(Screen.IsRightToLeft ? 24 : area.Right - 24, area.MidY));
    }

    private void Look(Node? focused)
    {
        // The eye is a child of the frame as well, but it has no TextField, so focus on it doesn't
        // turn the frame blue.
        var isInside = ReferenceEquals(focused?.Parent, Node) && focused.Get<TextField>() is not null;
        if (hasFocus == isInside)
            return;
        hasFocus = isInside;
        Changed();
    }
}
