using SkiaSharp;

namespace Velmora.Engine;

// What keys do to the text.
public partial class TextField : IFocusable, IKeys
{
    private const int StepsToUndo = 100;

    private readonly List<EditState> undo = [];
    private readonly List<EditState> redo = [];
    private bool isReturning;
    private int focusFrame = -1;
    private SKPoint placeBeforeFocus;

    /// <summary>Where the last typed letter ended; -1 when something else has happened since.</summary>
    private int typedUntil = -1;

    public bool CanFocus => IsEditable;

    public void OnFocus()
    {
        IsEditing = true;
        focusFrame = Clock.FrameCount;
        placeBeforeFocus = scroll;
        // Who comes by a key wants another text, and presses the next key to keep this one.
        state = ((Focus.IsByKeyboard && !IsMultiline) || IsPassword ? CaretStart.SelectAll : CaretStart) switch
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

    private EditLayout ShownLayout => Layout(Box.Width);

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
        var backwards = key.Key == Key.Left != RunsLeft();
        if (state.HasSelection && !key.Shift)
            Move(backwards ? state.Start : state.End, key);
        else
            Move(backwards ? state.Previous(key.Control) : state.Next(key.Control), key);
    }

    /// <summary>Whether one reads on to the left. The first letter says it for the whole paragraph: if each word had its own direction, the caret would turn back between two of them.</summary>
    private bool RunsLeft()
    {
        var paragraph = state.Text.AsSpan(state.Text.AsSpan(0, state.Caret).LastIndexOf('\n') + 1);
        foreach (var sign in paragraph)
        {
            if (sign == '\n')
                break;
            if (char.IsLetter(sign))
                return !IsPassword && Letters.RunsLeft(sign);
        }

        return false;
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
