using System.Numerics;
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
        var shortcuts = typed.Node.Parent!.Add<Shortcuts>();

        program.Tap(new(30, 940));
        program.Type("1");
        program.Press(Key.D1);
        Assert.InRange(typed.Text.IndexOf('1'), 1, 4);
        Assert.Equal(10, typed.Text.Length);
        Assert.Equal(0, shortcuts.Count);

        program.Run(1);
        program.Tap(new(80, 940));
        program.Tap(new(80, 940));
        program.Type("land");
        Assert.EndsWith(" land", typed.Text);

        program.Drag(new(2, 940), new(290, 938));
        Assert.Equal(typed.Text, typed.State.Selected);

        program.Tap(new(300, 300));
        Assert.False(typed.IsEditing);
        program.Press(Key.D1);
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

        program.Press(Key.Home, Modifiers.Control);
        program.Tap(top);
        Assert.Equal(0, field.State.Caret);
    }

    private sealed class Shortcuts : Component, IKeys
    {
        public int Count { get; private set; }

        public void OnKey(KeyEvent key) => Count++;
    }
}
