/*
 * Checks how a TextField edits, by handing key events straight to OnKey without a running program.
 * The constructor places a field and gives it the focus, Press sends a key with modifiers, and
 * Type sends text without a key. Tests then read Text or State, where State also tells the caret.
 */
using Velmora.Engine;

namespace Velmora.Tests.Engine.Text;

public sealed class TextFieldTests : IDisposable
{
    private readonly TextField field = Drawn.Place<TextField>(200, 40);

    public TextFieldTests() => field.OnFocus();

    public void Dispose() => Stage.Clear();

    private void Press(Key key, Modifiers modifiers = Modifiers.None) => field.OnKey(new(key, modifiers));

    private void Type(string text) => field.OnKey(new(Key.None, Text: text));

    [Fact]
    public void Keys_edit_whole_signs_and_words()
    {
        Type("Oak 👍🏽 water");
        // Goes to the start of "water". The first Backspace then takes the space, the second the
        // whole thumb with its skin tone, which is four characters long.
        Press(Key.Left, Modifiers.Control);
        Press(Key.Backspace);
        Press(Key.Backspace);
        Assert.Equal("Oak water", field.Text);

        Press(Key.Home, Modifiers.Shift);
        // Typing replaces the selected "Oak " and counts as one step, so a single undo brings it
        // back.
        Type("Salt");
        Assert.Equal("Saltwater", field.Text);

        Press(Key.Delete, Modifiers.Control);
        Assert.Equal("Salt", field.Text);
        Press(Key.Z, Modifiers.Control);
        Press(Key.Z, Modifiers.Control);
        Assert.Equal("Oak water", field.Text);
        Press(Key.Y, Modifiers.Control);
        Assert.Equal("Saltwater", field.Text);
    }

    [Fact]
    public void What_is_typed_may_be_put_right_at_once()
    {
        // The handler writes to the field from within the field's own event: "12" becomes "5"
        // while the key is still being handled. Neither typing on nor undoing may get stuck or
        // bring back the longer text.
        field.TextChanged += text => field.Text = text.Length > 1 ? "5" : text;
        Type("1");
        Type("2");
        Type("3");
        Press(Key.Z, Modifiers.Control);
        Assert.Equal("5", field.Text);
    }

    [Fact]
    public void The_clipboard_takes_and_gives_but_never_a_password()
    {
        Device.Clipboard = "two\r\nlines";
        Press(Key.V, Modifiers.Control);
        // The field has one line, so the line break, two characters long, turns into one space.
        Assert.Equal("two lines", field.Text);
        Press(Key.A, Modifiers.Control);
        Press(Key.X, Modifiers.Control);
        Assert.Equal(("", "two lines"), (field.Text, Device.Clipboard));

        field.IsPassword = true;
        Type("secret");
        Press(Key.A, Modifiers.Control);
        Press(Key.C, Modifiers.Control);
        Press(Key.X, Modifiers.Control);
        // Cutting must do nothing at all here: if it only spared the clipboard, the password would
        // be lost.
        Assert.Equal(("secret", "two lines"), (field.Text, Device.Clipboard));
    }

    [Fact]
    public void A_full_field_takes_what_fits_and_a_filter_has_the_last_word()
    {
        field.MaxLength = 5;
        Type("12");
        Press(Key.Home);
        Type("abcdef");
        // With "12" there is room for three more, so "abc" goes in at the start and the caret
        // stands behind it at 3.
        Assert.Equal(new EditState("abc12", 3, 3), field.State);

        // The filter gets the state after and before the edit and returns the one that holds. An
        // empty text passes, since All is true for it.
        field.Filter = (next, before) => next.Text.All(char.IsDigit) ? next : before;
        field.Text = "";
        Type("x");
        Type("7");
        Assert.Equal(new EditState("7", 1, 1), field.State);
    }

    [Fact]
    public void A_pasted_book_is_cut_where_typing_would_stand_still()
    {
        field.IsMultiline = true;
        Device.Clipboard = string.Concat(Enumerable.Repeat("Ärger 😀 שלום ", 8000));
        Press(Key.V, Modifiers.Control);
        // About 112,000 characters are pasted. The limit is 10,000, and the range leaves room for
        // a cut that ends slightly earlier so as not to split a sign.
        Assert.InRange(field.Text.Length, 9_998, 10_000);
    }

    [Fact]
    public void It_tells_what_happened_and_leaves_unwanted_keys_to_the_window()
    {
        var told = new List<string>();
        field.TextChanged += text => told.Add("changed " + text);
        field.EditEnded += text => told.Add("ended " + text);
        var enter = new KeyEvent(Key.Enter);
        field.OnKey(enter);
        // Nobody listens to Submitted yet, so Enter stays unused and others can have it.
        Assert.False(enter.Used);

        field.Submitted += text => told.Add("submitted " + text);
        Type("a");
        // Setting the text that is already there tells nothing, hence only one "changed a" in the
        // list.
        field.Text = "a";
        Press(Key.Enter);
        field.Node.SetActive(false);

        Assert.Equal(["changed a", "submitted a", "ended a"], told);
    }

    [Fact]
    public void The_caret_walks_through_lines_the_last_empty_one_included()
    {
        field.IsMultiline = true;
        Type("first");
        Press(Key.Enter);
        Type("second");
        Press(Key.Enter);
        // 5 + 1 + 6 + 1: the caret stands on the empty line behind the second break.
        Assert.Equal(13, field.State.Caret);

        Press(Key.Up);
        // "second" begins at 6 and ends at 12, before its line break.
        Assert.Equal(6, field.State.Caret);
        Press(Key.End);
        Assert.Equal(12, field.State.Caret);
        Press(Key.Up);
        Press(Key.Home);
        Assert.Equal(0, field.State.Caret);
        Press(Key.Down);
        Press(Key.Down);
        Assert.Equal(13, field.State.Caret);
    }

    [Fact]
    public void What_is_composed_shows_but_counts_only_when_it_is_done()
    {
        Type("日");
        // Text that is still being composed is left out of Text, and the next finished text takes
        // its place instead of following it.
        field.OnKey(new(Key.None, Text: "ほ", IsComposing: true));
        Assert.Equal("日", field.Text);
        Type("本");
        Assert.Equal("日本", field.Text);
    }
}
