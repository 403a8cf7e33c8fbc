/*
 * Drives the number, text, password and dropdown controls of the kit and compares what the player
 * sees with what reaches the view model. Open puts new markup with a fresh TenAtMost on the stand,
 * and the tests then tap, drag and press keys through its client. The model may keep less than a
 * control asks for, so most checks read the two sides together. Leave takes the focus away, which
 * is when a field returns to the value that counts.
 */
using Velmora.Framework;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Kit;

/// <summary>Takes ten at most, whatever a control says.</summary>
public sealed class TenAtMost : ViewModel
{
    /// <summary>
    /// The setter keeps the smaller of the value and 10, so 99999 is stored as 10. There is no
    /// lower limit.
    /// </summary>
    [ObservableValue] public int amount { get; set => Set(ref field, Math.Min(value, 10)); } = 3;

    [ObservableValue] public int troops { get; set => Set(ref field, value); } = 250;

    [ObservableValue] public int most { get; set => Set(ref field, value); } = 300;

    [UICallable]
    public void Choose(int wanted) => amount = wanted;
}

/// <summary>The player sees what counts, and nobody but him changes what he chose.</summary>
public sealed class LimitedInputTests : IDisposable
{
    private readonly KitStand stand = new();
    private TenAtMost model = null!;
    private Node? view;

    public void Dispose() => stand.Dispose();

    [Fact]
    public void A_choice_stays_when_the_most_changes_before_or_after_it()
    {
        Open("""<AmountInput name="it" value="{both:troops}" max="{most}" />""");
        Assert.Equal((250, 250, "250"), (model.troops, stand.Find<AmountInput>().Value, stand.Find<Input>("number").Text));

        // The next kind of troops: first its amount comes, then how many there are.
        (model.troops, model.most) = (400, 25);
        // The tuple assigns from left to right: 400 arrives while the maximum is still 300, then
        // the maximum falls to 25. Neither step may cut the 400 that was chosen.
        stand.Client.Run(0.1);
        Assert.Equal((400, "400"), (model.troops, stand.Find<Input>("number").Text));

        // Only the player's own press brings the number under the maximum, so 400 becomes 25 and
        // not 399.
        stand.Tap("less");
        Assert.Equal(25, model.troops);
    }

    [Theory]
    [InlineData("<AmountInput value='{both:amount}' max='100' />")]
    [InlineData("<Slider name='slider' value='{both:amount}' max='100' />")]
    public void A_knob_stands_where_the_amount_was_cut(string control)
    {
        Open(control.Replace('\'', '"'));
        var slider = stand.Find<Slider>("slider");
        var middle = KitStand.MiddleOf(slider.Node);
        // On a scale up to 100 the drag asks for more than 10. The model cuts it, and the slider
        // has to take over the 10 instead of staying where the finger left it.
        stand.Client.Drag(middle, middle with { X = 599 });
        Assert.Equal((10, 10), (model.amount, slider.Value));
    }

    [Fact]
    public void A_field_shows_what_counts_when_it_is_left()
    {
        Open("""<Input name="it" label="Villages" text="{both:amount}" />""");
        // The label is part of the field.
        stand.Tap(view!.GetInChildren<Label>().First().Node);
        // The field starts with the 3 of the model. One Backspace empties it, so the typed digits
        // stand alone.
        stand.Client.Press(Key.Backspace);
        stand.Client.Type("99999");
        // While the field has the focus it keeps the typed text, although the model already holds
        // 10.
        Assert.Equal((10, "99999"), (model.amount, stand.Find<Input>().Text));
        Leave();
        Assert.Equal("10", stand.Find<Input>().Text);

        stand.Tap("field");
        // Two presses remove both digits of 10. The empty text does not change the model, so the
        // 10 is there to come back when the field is left.
        stand.Client.Press(Key.Backspace);
        stand.Client.Press(Key.Backspace);
        Assert.Equal((10, ""), (model.amount, stand.Find<Input>().Text));
        Leave();
        Assert.Equal("10", stand.Find<Input>().Text);
    }

    [Fact]
    public void A_tap_on_a_number_that_was_typed_means_another_one_and_a_second_tap_a_digit_of_it()
    {
        Open("""<AmountInput name="it" value="{both:troops}" max="{most}" />""");
        stand.Tap("field");
        stand.Client.Type("120");
        stand.Client.Run(1);
        // After typing, a new tap makes the next digit start a new number: 7 replaces 120 and does
        // not give 1207.
        stand.Tap("field");
        stand.Client.Type("7");
        Assert.Equal(7, model.troops);
        stand.Client.Run(1);
        // Nothing is typed between these two taps, so the second one goes into the number. End
        // then puts the caret behind the 7, and the 5 makes it 75.
        stand.Tap("field");
        stand.Client.Run(1);
        stand.Tap("field");
        stand.Client.Press(Key.End);
        stand.Client.Type("5");
        Assert.Equal(75, model.troops);

        // Where there is nothing to choose, no noughts gather.
        model.most = 0;
        // Each digit is typed by itself, so the field can cut it to the maximum of 0 before the
        // next one comes.
        foreach (var digit in "500")
            stand.Client.Type($"{digit}");
        Assert.Equal("0", stand.Find<Input>("number").Text);
    }

    [Fact]
    public void Whoever_has_opened_one_password_sees_them_all()
    {
        Open("""<Input name="it" password="true" text="abc" /> <Input name="other" password="true" text="def" />""");
        stand.Tap(view!.GetInChildren<RevealButton>().First().Node);
        // This field is new, yet it starts readable: the choice outlives the view in which it was
        // made. The tap on the eye below turns it back to hidden.
        Open("""<Input name="it" password="true" text="ghi" />""");
        Assert.False(view!.GetInChildren<TextField>().Single().IsPassword);
        stand.Tap("eye");
        Assert.True(view!.GetInChildren<TextField>().Single().IsPassword);
    }

    [Fact]
    public void The_keyboard_chooses_in_an_open_dropdown()
    {
        // Nine: not all of them are seen at once.
        var options = string.Concat(Enumerable.Repeat("<Option text='Arrival' />", 9));
        Open($$"""<Dropdown name="it" chosen="{both:amount}"> {{options}} </Dropdown>""");
        // Tab reaches the dropdown and Enter opens it at the chosen 3. Up moves only the mark, so
        // the model keeps 3 until the next Enter takes 2 and closes the list.
        stand.Client.Press(Key.Tab);
        stand.Client.Press(Key.Enter);
        stand.Client.Press(Key.Up);
        Assert.Equal((3, true), (model.amount, stand.Find<Dropdown>().IsOpen));
        stand.Client.Press(Key.Enter);
        Assert.Equal((2, false), (model.amount, stand.Find<Dropdown>().IsOpen));

        // Escape closes the list without a new choice, and the dropdown still shows that it has
        // the focus.
        stand.Client.Press(Key.Enter);
        stand.Client.Press(Key.Escape);
        Assert.Equal((2, false, true), (model.amount, stand.Find<Dropdown>().IsOpen, stand.Find<Dropdown>().IsFocusShown));
    }

    /// <summary>The seventh row is seen in part, so everybody knows that there are more.</summary>
    [Theory]
    [InlineData(6, 6)]
    [InlineData(9, 6.5)]
    public void A_dropdown_shows_that_its_list_goes_on(int options, float rows)
    {
        Open($$"""<Dropdown name="it" chosen="{both:amount}"> {{string.Concat(Enumerable.Repeat("<Option text='Arrival' />", options))}} </Dropdown>""");
        stand.Tap("it");
        // The open list need not be on the canvas of the dropdown, so the scroll views of all
        // canvases are searched and the last one is taken.
        var list = Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<ScrollView>()).Last();
        // Rows are 52 high: six options fill 312 units, while nine are held at 338, which is six
        // and a half rows.
        Assert.Equal(rows, list.Node.Get<Box>()!.Height / 52, 0.01f);
    }

    [Fact]
    public void Each_mouse_button_does_its_own()
    {
        // The first button has no right click of its own, so that click goes on to the column and
        // gives 8. The second one has both, and its 7 must not be overwritten by the column.
        Open("""<Column onRightClick="{Choose(8)}"> <Button name="it" text="Send" onClick="{Choose(5)}" /> <Button name="both" text="Send" onClick="{Choose(6)}" onRightClick="{Choose(7)}" /> </Column>""");
        stand.Tap("it");
        Assert.Equal(5, model.amount);
        stand.Client.RightClick(KitStand.MiddleOf(stand.Canvas.Find("it")!));
        Assert.Equal(8, model.amount);
        stand.Tap("both");
        Assert.Equal(6, model.amount);
        stand.Client.RightClick(KitStand.MiddleOf(stand.Canvas.Find("both")!));
        Assert.Equal(7, model.amount);
    }

    private void Open(string content)
    {
        // The old view goes first, otherwise a search for a name such as "it" could still find its
        // parts.
        view?.DestroyNow();
        view = ViewLibrary.MakeFrom($"<Column controller=\"TenAtMost\" gap=\"20\" padding=\"30\">{content}</Column>", stand.Canvas);
        model = view.Get<TenAtMost>()!;
        stand.Client.Run(0.2);
    }

    private void Leave()
    {
        // The focus is taken without a tap or a key; the short run gives the field time to put its
        // text right.
        Focus.Set(null);
        stand.Client.Run(0.1);
    }
}
