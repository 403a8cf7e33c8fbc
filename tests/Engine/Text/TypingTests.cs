/*
 * Checks typing as a user does it, in a headless program that turns taps, drags, wheel and keys
 * into input for the field on the stage. Most tests place a field, focus it with a tap or
 * Focus.Set, send input and read Text or State. Heights grow upwards, so 955 is near the top of a
 * field and 870 further down. Each test disposes its program at the end.
 */
using System.Numerics;
using SDL;
using Velmora.Engine;

namespace Velmora.Tests.Engine.Text;

public sealed class TypingTests
{
    [Fact]
    public void A_press_puts_the_caret_there_and_typing_goes_on_from_it()
    {
        using var program = new Headless();
        var typed = Drawn.Place<TextField>(300, 40);
        typed.Text = "Oak water";
        // Sits on the parent node, where it would hear keys that the field leaves unused.
        var shortcuts = typed.Node.Parent!.Add<Shortcuts>();

        program.Tap(new(30, 940));
        program.Type("1");
        program.Press(Key.D1);
        // The exact place depends on the font, so any gap from the first letter to the start of
        // the second word will do.
        Assert.InRange(typed.Text.IndexOf('1'), 1, 4);
        Assert.Equal(10, typed.Text.Length);
        // The key of the digit arrives besides its text. While the field is being edited it must
        // not set off a shortcut as well.
        Assert.Equal(0, shortcuts.Count);

        // Lets time pass, so that the next tap begins a new series instead of adding to the last
        // one.
        program.Run(1);
        program.Tap(new(80, 940));
        program.Tap(new(80, 940));
        program.Type("land");
        // Two quick taps select the second word, and typing replaces it, with the "1" if that
        // landed at its front.
        Assert.EndsWith(" land", typed.Text);

        program.Drag(new(2, 940), new(290, 938));
        Assert.Equal(typed.Text, typed.State.Selected);

        // Far outside the field, which ends the editing.
        program.Tap(new(300, 300));
        Assert.False(typed.IsEditing);
        program.Press(Key.D1);
        Assert.Empty(program.Errors);
    }

    /// <summary>As keyboards report them: the other key of Alt comes with Control on Windows, and types letters that others lack.</summary>
    [Theory]
    [InlineData(SDL_Keycode.SDLK_A, SDL_Keymod.SDL_KMOD_LCTRL | SDL_Keymod.SDL_KMOD_RALT, false, "Oak tree ą")]
    [InlineData(SDL_Keycode.SDLK_A, SDL_Keymod.SDL_KMOD_LCTRL, false, "ą")]
    [InlineData(SDL_Keycode.SDLK_LEFT, SDL_Keymod.SDL_KMOD_LCTRL, false, "Oak ątree ")]
    [InlineData(SDL_Keycode.SDLK_LEFT, SDL_Keymod.SDL_KMOD_LGUI, true, "ąOak tree ")]
    [InlineData(SDL_Keycode.SDLK_LEFT, SDL_Keymod.SDL_KMOD_LALT, true, "Oak ątree ")]
    [InlineData(SDL_Keycode.SDLK_BACKSPACE, SDL_Keymod.SDL_KMOD_RALT, true, "Oak ą")]
    [InlineData(SDL_Keycode.SDLK_A, SDL_Keymod.SDL_KMOD_RGUI, true, "ą")]
    [InlineData(SDL_Keycode.SDLK_A, SDL_Keymod.SDL_KMOD_LALT, true, "Oak tree ą")]
    public void Keys_held_together_mean_what_they_mean_on_that_system(SDL_Keycode code, SDL_Keymod held, bool isMac, string expected)
    {
        using var program = new Headless();
        var field = Drawn.Place<TextField>(300, 40);
        field.Text = "Oak tree ";
        // To the right of the text, which puts the caret at its end, behind the space.
        program.Tap(new(280, 940));
        // The same key differs by system and side. Control with the right Alt is a way to type a
        // letter, so it selects nothing, while Control alone selects everything and the letter
        // replaces it. On a Mac the left arrow goes to the start of the line with the command key
        // and back by one word with Alt.
        var (key, modifiers) = Keys.From(code, held, isMac);
        program.Press(key, modifiers);
        program.Type("ą");
        Assert.Equal(expected, field.Text);
    }

    [Theory]
    [InlineData("")]
    [InlineData("Oak\n")]
    public void Quick_presses_where_nothing_stands_yet_disturb_nobody(string text)
    {
        using var program = new Headless();
        var field = Drawn.Place<TextField>(300, 100);
        (field.IsMultiline, field.Text) = (true, text);
        // Three quick presses would select a line, but here they hit an empty one. The caret must
        // end up behind the text and nothing may be replaced.
        for (var press = 0; press < 3; press++)
            program.Tap(new(200, 870));
        program.Type("1");
        Assert.Equal(text + "1", field.Text);
        Assert.Empty(program.Errors);
    }

    [Theory]
    [InlineData("\u05E9\u05DC\u05D5\u05DD", 1, 2)]
    [InlineData("Oak", 0, 0)]
    [InlineData("Oak \u05E9\u05DC\u05D5\u05DD", 0, 0)]
    public void The_arrow_to_the_left_goes_left_in_either_direction(string text, int first, int second)
    {
        using var program = new Headless();
        var field = Drawn.Place<TextField>(300, 40);
        field.Text = text;
        Focus.Set(field.Node);
        // Home leads to caret 0, which is on the right in a Hebrew text. Left then goes forward to
        // 1 and 2. In a text that begins with Latin letters, 0 is already the left end, so the
        // caret stays.
        program.Press(Key.Home);
        program.Press(Key.Left);
        Assert.Equal(first, field.State.Caret);
        program.Press(Key.Left);
        Assert.Equal(second, field.State.Caret);
    }

    [Theory]
    [InlineData("Oak \u05E9\u05DC\u05D5\u05DD oak", Key.Right, Key.Left)]
    [InlineData("\u05E9\u05DC\u05D5\u05DD 123 \u05E9\u05DC", Key.Left, Key.Right)]
    [InlineData("12 \u05E9\u05DC\u05D5\u05DD oak", Key.Left, Key.Right)]
    public void The_arrows_pass_words_of_the_other_direction(string text, Key onwards, Key back)
    {
        using var program = new Headless();
        var field = Drawn.Place<TextField>(300, 40);
        field.Text = text;
        Focus.Set(field.Node);
        program.Press(Key.Home);
        // One step per character must be enough to get from end to end and back. A caret that
        // bounces where the direction changes would not arrive. Digits have no strong direction,
        // so the row that begins with 12 follows its Hebrew word and goes on to the left.
        foreach (var (key, end) in new[] { (onwards, text.Length), (back, 0) })
        {
            for (var step = 0; step < text.Length; step++)
                program.Press(key);
            Assert.Equal(end, field.State.Caret);
        }
    }

    /// <summary>Hebrew and Arabic signs may stand for three characters.</summary>
    [Fact]
    public void The_caret_of_the_text_before_stands_in_no_letter_of_the_next_one()
    {
        using var program = new Headless();
        var field = Drawn.Place<TextField>(300, 40);
        field.Text = "ok";
        program.Tap(new(2, 940));
        program.Press(Key.Home);
        // The caret stands at 1. In the next text, one letter with two marks, that would be inside
        // the sign.
        program.Press(Key.Right);
        field.Text = "\u05E9\u05B8\u05C1";
        program.Tap(new(290, 940));
        program.Type("1");
        // The digit may come before or after the three characters but must not separate them.
        Assert.Contains("\u05E9\u05B8\u05C1", field.Text, StringComparison.Ordinal);
        Assert.Empty(program.Errors);
    }

    [Fact]
    public void A_long_text_scrolls_with_the_wheel_and_returns_to_the_caret()
    {
        using var program = new Headless();
        var field = Drawn.Place<TextField>(300, 100);
        field.IsMultiline = true;
        field.Text = string.Join('\n', Enumerable.Range(0, 30));
        var top = new Vector2(2, 955);

        program.Tap(top);
        program.Wheel(top, -3);
        program.Tap(top);
        Assert.InRange(field.State.Caret, 15, 60);

        // Moving the caret to the start has to scroll back too, or the next tap at the top would
        // hit a later line again.
        program.Press(Key.Home, Modifiers.Control);
        program.Tap(top);
        Assert.Equal(0, field.State.Caret);
    }

    [Fact]
    public void Each_line_of_a_letter_begins_at_the_side_where_reading_begins()
    {
        using var program = new Headless();
        var field = Drawn.Place<TextField>(300, 100);
        (field.IsMultiline, field.Text) = (true, "A long line of it\nab");
        // Drawn once before the side changes, so the field already has a layout that must not be
        // used for the taps below.
        program.Picture().Dispose();
        // Another language was chosen while it was open.
        Screen.IsRightToLeft = true;
        // Farther right than the field is wide: it is now reached on the other side of the screen.
        program.Tap(new(560, 926));
        // The text has 20 characters, and "ab" begins at 18.
        Assert.Equal(field.Text.Length - 2, field.State.Caret);
        // Below the last line, which leads to the end of the text.
        program.Tap(new(560, 870));
        Assert.Equal(field.Text.Length, field.State.Caret);
        // Static, so it would otherwise carry over into other tests.
        Screen.IsRightToLeft = false;
    }

    [Fact]
    public void A_step_back_takes_a_word()
    {
        using var program = new Headless();
        var field = Drawn.Place<TextField>(300, 40);
        Focus.Set(field.Node);
        // Letter by letter, as from a keyboard, so the field itself must gather the letters into
        // steps.
        foreach (var letter in "Oak water")
            program.Type(letter.ToString());
        var texts = new List<string>();
        for (var i = 0; i < 3; i++)
        {
            program.Press(Key.Z, Modifiers.Control);
            texts.Add(field.Text);
        }

        // The first step takes "water", the second "Oak " with its space. The third finds nothing
        // left and does no harm.
        Assert.Equal(["Oak ", "", ""], texts);
        program.Press(Key.Y, Modifiers.Control);
        program.Type("s");
        program.Press(Key.Z, Modifiers.Control);
        // What is typed after a redo begins a step of its own. If the "s" joined the one before,
        // undoing it would take "Oak " along.
        Assert.Equal("Oak ", field.Text);
    }

    [Fact]
    public void The_other_keys_of_the_clipboard_work_and_a_paste_without_room_is_told()
    {
        using var program = new Headless();
        var field = Drawn.Place<TextField>(300, 40);
        (field.Text, field.MaxLength) = ("Oakwater", 12);
        var cuts = 0;
        field.PasteCut += () => cuts++;
        Focus.Set(field.Node);
        field.SelectAll();
        // Control with Insert copies, Shift with Delete cuts and Shift with Insert pastes.
        program.Press(Key.Insert, Modifiers.Control);
        program.Press(Key.Delete, Modifiers.Shift);
        Assert.Equal(("", "Oakwater"), (field.Text, Device.Clipboard));
        program.Press(Key.Insert, Modifiers.Shift);
        Assert.Equal(("Oakwater", 0), (field.Text, cuts));
        program.Press(Key.V, Modifiers.Control);
        // 8 of 12 characters are taken, so only "Oakw" still fits, and PasteCut is raised once.
        // The paste before had room and raised nothing.
        Assert.Equal(("OakwaterOakw", 1), (field.Text, cuts));
    }

    [Fact]
    public void A_page_goes_down_and_a_third_press_takes_the_line()
    {
        using var program = new Headless();
        var field = Drawn.Place<TextField>(300, 100);
        field.IsMultiline = true;
        field.Text = string.Join('\n', Enumerable.Range(10, 40).Select(static number => $"{number} oaks"));
        var top = new Vector2(2, 955);
        for (var press = 0; press < 3; press++)
            program.Tap(top);
        // The third press takes the whole line without its break.
        Assert.Equal("10 oaks", field.State.Selected);

        program.Press(Key.PageDown);
        // A line is 8 characters long with its break, so a page has to move the caret by two to
        // eight lines. The way back has to end within the first line, at 7 or less.
        Assert.InRange(field.State.Caret, 2 * 8, 8 * 8);
        program.Press(Key.PageUp);
        Assert.InRange(field.State.Caret, 0, 7);
    }

    /// <summary>Who takes the digits alone and types others would be on the other side of the map.</summary>
    [Theory]
    [InlineData("-100", 3, "-100")]
    [InlineData("at −7 east", 5, "−7")]
    [InlineData("12-15", 4, "15")]
    [InlineData("well-known", 6, "known")]
    public void Two_presses_take_a_word_or_a_number_with_its_minus(string text, int caret, string selected) =>
        Assert.Equal(selected, new EditState(text, caret, caret).SelectWord().Selected);

    /// <summary>
    /// Counts the keys that get past the field, without marking them as used.
    /// </summary>
    private sealed class Shortcuts : Component, IKeys
    {
        public int Count { get; private set; }

        public void OnKey(KeyEvent key) => Count++;
    }
}
