using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

// What keys and the pointer do to the text.
public partial class TextField : IFocusable, IKeys, IPointerDown, IBeginDrag, IDrag, IDragFilter, IWheel
{
    private const int StepsToUndo = 100;
    private const double SecondPress = 0.4;
    private const float WheelStep = 90;

    private readonly List<EditState> undo = [];
    private readonly List<EditState> redo = [];
    private bool isReturning;
    private int focusFrame = -1;
    private SKPoint placeBeforeFocus;
    private (double Time, int Index, int Count) lastPress = (double.NegativeInfinity, -1, 0);

    /// <summary>Where the last typed letter ended; -1 when something else has happened since.</summary>
    private int typedUntil = -1;

    public bool CanFocus => IsEditable;

    public void OnFocus()
    {
        IsEditing = true;
        focusFrame = Clock.FrameCount;
        placeBeforeFocus = scroll;
        // Who comes by a key wants another text, and presses the next key to keep this one.
        state = (Focus.IsByKeyboard && !IsMultiline ? CaretStart.SelectAll : CaretStart) switch
        {
            CaretStart.Start => state.Move(0),
            CaretStart.SelectAll => new(state.Text, 0, state.Text.Length),
            CaretStart.End => state.Move(state.Text.Length),
            _ => state,
        };
        ShowCaret();
    }

    public void OnBlur() => EndEdit();

    public void OnKey(KeyEvent key)
    {
        if (!IsEditing || !IsEditable)
            return;
        if (key.Text is not null)
        {
            Type(key);
            return;
        }
        key.Used = true;
        switch (key.Key)
        {
            case Key.Left or Key.Right:
                MoveSideways(key);
                break;
            case Key.Up or Key.Down when IsMultiline:
                MoveLine(key, lines: 1);
                break;
            case Key.PageUp or Key.PageDown when IsMultiline:
                MoveLine(key, Math.Max(1, (int)(Box.Height / ShownLayout.CaretAt(state.Caret).Height) - 1));
                break;
            case Key.Home:
                Move(key.Control ? 0 : ShownLayout.LineStart(state.Caret), key);
                break;
            case Key.End:
                Move(key.Control ? state.Text.Length : ShownLayout.LineEnd(state.Caret, state.Text.Length), key);
                break;
            case Key.Backspace:
                Apply((state.HasSelection ? state : state.Move(state.Previous(key.Control), select: true)).Insert(""));
                break;
            case Key.Insert when key.Control:
                Copy();
                break;
            case Key.Insert when key.Shift:
                Paste();
                break;
            case Key.Delete when key.Shift:
                Cut();
                break;
            case Key.Delete:
                Apply((state.HasSelection ? state : state.Move(state.Next(key.Control), select: true)).Insert(""));
                break;
            case Key.Enter or Key.KeypadEnter:
                Enter(key);
                break;
            default:
                // Keys that type a letter belong to the text that follows them.
                key.Used = key.Control ? Command(key) : key.Key is >= Key.Space and <= Key.D3;
                break;
        }
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        // The press that began the edit puts the caret where the finger is, unless all was selected for replacing.
        if (!IsEditing || (CaretStart == CaretStart.SelectAll && focusFrame == Clock.FrameCount))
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

    private EditLayout ShownLayout => Layout(Box.Width);

    private int IndexAt(Vector2 world)
    {
        var rect = Box.Rect;
        var local = Box.ToLocal(world);
        var place = Place(new(0, 0, rect.Width, rect.Height));
        // An empty last line is shown with a sign that the text doesn't have.
        return Math.Min(ShownLayout.IndexAt(local.X - rect.X - place.X, rect.Top - local.Y - place.Y), state.Text.Length);
    }

    private void Type(KeyEvent key)
    {
        key.Used = true;
        if (key.IsComposing && !IsPassword)
        {
            composing = key.Text!;
            Renew();
            return;
        }
        if (composing.Length > 0)
        {
            composing = "";
            Renew();
        }
        if (!key.IsComposing)
            InsertTyped(key.Text!);
    }

    /// <summary>One step back takes a whole word, not its last letter.</summary>
    private void InsertTyped(string text)
    {
        var before = state;
        var isSameWord = !before.HasSelection && before.Caret == typedUntil && (!char.IsWhiteSpace(before.Text[typedUntil - 1]) || text.All(char.IsWhiteSpace));
        Insert(text);
        // Whoever was told of the new text may have set another one, and with it forgotten all steps.
        if (isSameWord && state.Text != before.Text && undo.Count > 0)
            undo.RemoveAt(undo.Count - 1);
        typedUntil = state.Caret > 0 ? state.Caret : -1;
    }

    private void MoveSideways(KeyEvent key)
    {
        var backwards = key.Key == Key.Left;
        if (state.HasSelection && !key.Shift)
            Move(backwards ? state.Start : state.End, key);
        else
            Move(backwards ? state.Previous(key.Control) : state.Next(key.Control), key);
    }

    private void MoveLine(KeyEvent key, int lines)
    {
        var caret = ShownLayout.CaretAt(state.Caret);
        var y = caret.MidY + lines * (key.Key is Key.Up or Key.PageUp ? -caret.Height : caret.Height);
        Move(y < 0 ? 0 : y > ShownLayout.Size.Height ? state.Text.Length : ShownLayout.IndexAt(caret.MidX, y), key);
    }

    private void Move(int caret, KeyEvent key) => Apply(state.Move(caret, select: key.Shift));

    private void Enter(KeyEvent key)
    {
        if (IsMultiline && !key.Control)
            Insert("\n");
        else if (Submitted is not null)
            Guard.Run(Submitted, state.Text, this);
        else
            key.Used = false;
    }

    private bool Command(KeyEvent key)
    {
        switch (key.Key)
        {
            case Key.A:
                SelectAll();
                return true;
            case Key.C:
                Copy();
                return true;
            case Key.X:
                Cut();
                return true;
            case Key.V:
                Paste();
                return true;
            case Key.Z when !key.Shift:
                Return(undo, redo);
                return true;
            case Key.Z or Key.Y:
                Return(redo, undo);
                return true;
            default:
                return false;
        }
    }

    private bool Copy()
    {
        if (!state.HasSelection || IsPassword)
            return false;
        Device.Clipboard = state.Selected;
        return true;
    }

    private void Cut()
    {
        if (Copy())
            Insert("");
    }

    private void Paste()
    {
        var whole = state.Insert(Clean(Device.Clipboard)).Text.Length;
        Insert(Device.Clipboard);
        if (MaxLength > 0 && whole > MaxLength && state.Text.Length < whole && PasteCut is not null)
            Guard.Run(PasteCut, this);
    }

    /// <summary>A text from the keyboard or the clipboard, without what this field can't hold.</summary>
    private string Clean(string text)
    {
        text = text.Replace("\r\n", "\n").Replace('\r', '\n');
        if (!IsMultiline)
            text = text.Trim('\n').Replace('\n', ' ');
        return text.Any(IsUnwanted) ? string.Concat(text.Where(letter => !IsUnwanted(letter))) : text;

        static bool IsUnwanted(char letter) => char.IsControl(letter) && letter != '\n';
    }

    private void Remember(EditState before, bool byPlayer)
    {
        if (isReturning || before.Text == state.Text)
            return;
        redo.Clear();
        if (!byPlayer)
            undo.Clear();
        else
            undo.Add(before);
        if (undo.Count > StepsToUndo)
            undo.RemoveAt(0);
    }

    private void Return(List<EditState> from, List<EditState> to)
    {
        if (from.Count == 0)
            return;
        var wanted = from[^1];
        from.RemoveAt(from.Count - 1);
        to.Add(state);
        isReturning = true;
        Apply(wanted);
        isReturning = false;
    }

    private void EndEdit()
    {
        if (!IsEditing)
            return;
        IsEditing = isCaretShown = false;
        composing = "";
        blinking?.Stop();
        Renew();
        if (EditEnded is not null)
            Guard.Run(EditEnded, state.Text, this);
    }
}
