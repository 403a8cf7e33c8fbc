using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

// What the pointer does to the text.
public partial class TextField : IPointerDown, IBeginDrag, IDrag, IDragFilter, IWheel
{
    private const double SecondPress = 0.4;
    private const float WheelStep = 90;

    private (double Time, int Index, int Count) lastPress = (double.NegativeInfinity, -1, 0);

    public void OnPointerDown(PointerEvent pointer)
    {
        // The press that began the edit puts the caret where the finger is, unless all was selected for replacing.
        if (!IsEditing || ((IsPassword || CaretStart == CaretStart.SelectAll) && focusFrame == Clock.FrameCount))
            return;
        // What was pressed is what could be seen before the focus moved the text.
        if (focusFrame == Clock.FrameCount)
            (scroll, followsCaret) = (placeBeforeFocus, false);
        var index = IndexAt(pointer.Position);
        var isSamePlace = pointer.PressTime - lastPress.Time < SecondPress && index == lastPress.Index;
        lastPress = (pointer.PressTime, index, isSamePlace ? lastPress.Count + 1 : 1);
        var isShift = InputState.Modifiers.HasFlag(Modifiers.Shift);
        Apply(lastPress.Count switch
        {
            // Nobody can aim between dots: what is typed next takes the place of them all.
            _ when IsPassword && !isShift => new(state.Text, 0, state.Text.Length),
            // Whoever has typed a number and taps it means another one; a second tap goes between its digits.
            1 when CaretStart == CaretStart.SelectAll && !state.HasSelection && !isShift => new(state.Text, 0, state.Text.Length),
            1 => state.Move(index, select: isShift),
            2 => state.Move(index).SelectWord(),
            _ => new(state.Text, ShownLayout.LineStart(index), ShownLayout.LineEnd(index, state.Text.Length)),
        });
    }

    public void OnBeginDrag(PointerEvent pointer) => OnDrag(pointer);

    public void OnDrag(PointerEvent pointer)
    {
        if (IsEditing)
            Apply(state.Move(IndexAt(pointer.Position), select: true));
    }

    /// <summary>Up and down, a single line leaves to the list in which it stands.</summary>
    public bool TakesDrag(PointerEvent pointer)
    {
        var way = pointer.Position - pointer.PressPosition;
        return IsEditing && (IsMultiline || MathF.Abs(way.X) >= MathF.Abs(way.Y));
    }

    public void OnWheel(PointerEvent pointer)
    {
        if (!IsMultiline)
            return;
        var area = new SKRect(0, 0, Box.Width, Box.Height);
        Place(area);
        var before = scroll.Y;
        scroll.Y -= pointer.Wheel.Y * WheelStep;
        Place(area);
        // At its end the wheel moves what the field stands in.
        pointer.Used = scroll.Y != before;
        if (pointer.Used)
            Changed();
    }

    private int IndexAt(Vector2 world)
    {
        var rect = Box.Rect;
        var local = Box.ToLocal(world);
        var place = Place(new(0, 0, rect.Width, rect.Height));
        // An empty last line is shown with a sign that the text doesn't have.
        return Math.Min(ShownLayout.IndexAt(local.X - rect.X - place.X, rect.Top - local.Y - place.Y), state.Text.Length);
    }
}
