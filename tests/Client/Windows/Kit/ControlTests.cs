/*
 * Checks the controls of the kit the way a player uses them: by tap, drag, keyboard and typed
 * text. Each test opens markup on a KitStand, whose model is bound to it; "{both:...}" carries a
 * value in both directions, and Press() adds one to amount, which is how tests count clicks. Input
 * reaches the model at once, while a change made in the model shows in the controls only after the
 * client has run. The test runner makes a new instance for each case, so every case starts with a
 * fresh stand and model.
 */
using System.Numerics;
using SkiaSharp;
using Velmora.Framework;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Kit;

public sealed partial class ControlTests : IDisposable
{
    private readonly KitStand stand = new();

    public void Dispose() => stand.Dispose();

    /// <summary>
    /// The markup uses single quotes to stay readable inside C# strings; they are turned into
    /// double quotes before it is opened.
    /// </summary>
    [Theory]
    [InlineData("<Button name='it' text='Train' onClick='{Press()}' />")]
    [InlineData("<IconButton name='it' icon='glyphs/plus' onClick='{Press()}' />")]
    [InlineData("<SealButton name='it' seal='anvil' text='Smithy' onClick='{Press()}' />")]
    [InlineData("<ListRow name='it' onClick='{Press()}'> <Titles title='Oakwater' /> </ListRow>")]
    [InlineData("<Tile name='it' onClick='{Press()}'> <Text text='Stable' /> </Tile>")]
    [InlineData("<TextButton name='it' text='All' onClick='{Press()}' />")]
    [InlineData("<Chip name='it' removable='true' text='Sunna' onClick='{Press()}' />")]
    [InlineData("<ItemCell name='it' picture='symbols/anvil' onClick='{Press()}' />")]
    public void Finger_and_keyboard_press_the_same_thing_and_one_that_is_off_says_why(string part)
    {
        stand.Open(part.Replace('\'', '"'));
        var before = stand.Model.amount;
        stand.Tap("it");
        Assert.Equal(before + 1, stand.Model.amount);

        stand.Client.Press(Key.Tab);
        Assert.True(stand.Find<Control>().IsFocusShown);
        stand.Client.Press(Key.Enter);
        stand.Client.Press(Key.Space);
        // One tap, Enter and Space make three. Tab has to come first, because it gives the control
        // a visible focus and Enter goes there.
        Assert.Equal(before + 3, stand.Model.amount);

        var control = stand.Find<Control>();
        (control.Interactable, control.Reason) = (false, "The queue is full.");
        // Whoever pressed it twice had no question.
        stand.Tap("it");
        Assert.Empty(stand.View.Root.GetInChildren<Tooltip>());
        // Half a second separates this tap from the presses before, so it counts as a question and
        // brings the reason.
        stand.Client.Run(0.5);
        stand.Tap("it");
        stand.Client.Press(Key.Enter);
        Assert.Equal(before + 3, stand.Model.amount);
        Assert.Equal("The queue is full.", stand.Find<Tooltip>("tooltip").Text);
        stand.Client.Run(6);
        Assert.Empty(stand.View.Root.GetInChildren<Tooltip>());
    }

    /// <summary>A panel that is pushed aside hears of the next village, too.</summary>
    [Fact]
    public void A_card_that_is_switched_on_while_it_is_hidden_comes_back_with_dark_words()
    {
        stand.Open("""<Box name="panel"> <Tile name="it" onClick="{Press()}"> <Text name="words" text="Stable" /> </Tile> </Box>""");
        var (panel, tile, words) = (stand.Find<Box>("panel").Node, stand.Find<Tile>(), stand.Find<Text>("words"));
        var dark = words.Color;
        tile.Interactable = false;
        Assert.NotEqual(dark, words.Color);
        panel.SetActive(false);
        // Switched on while its panel is hidden. No frame runs before the check, so the colour has
        // to be right as soon as the panel is back.
        tile.Interactable = true;
        panel.SetActive(true);
        Assert.Equal(dark, words.Color);
    }

    /// <summary>
    /// Without onClick these parts must let the tap through; a part that swallowed it would leave a
    /// dead spot on the card.
    /// </summary>
    [Theory]
    [InlineData("<Chip name='it' text='Possible now' />")]
    [InlineData("<ItemCell name='it' picture='symbols/anvil' />")]
    public void What_does_nothing_itself_is_a_part_of_the_card_below(string part)
    {
        stand.Open($"<Card onClick='{{Press()}}'> <Row> {part} </Row> </Card>".Replace('\'', '"'));
        var before = stand.Model.amount;
        stand.Tap("it");
        Assert.Equal(before + 1, stand.Model.amount);
    }

    /// <summary>
    /// In the last case the numbers differ from the positions: "other" stands third but carries 1,
    /// so the model must get the number and not the index.
    /// </summary>
    [Theory]
    [InlineData("<Tabs chosen='{both:tab}'> <Tab text='A' /> <Tab name='other' text='B' /> </Tabs>")]
    [InlineData("<Segments chosen='{both:tab}'> <Segment text='A' /> <Segment name='other' text='B' /> </Segments>")]
    [InlineData("<Segments chosen='{both:tab}'> <Segment text='A' number='0' /> <Segment text='C' number='7' /> <Segment name='other' text='B' number='1' /> </Segments>")]
    public void A_choice_goes_both_ways(string choices)
    {
        stand.Open(choices.Replace('\'', '"'));
        stand.Tap("other");
        Assert.Equal(1, stand.Model.tab);
        Assert.True(stand.Find<Choice>("other").IsChosen);

        stand.Model.tab = 0;
        stand.Client.Run(0.1);
        Assert.Equal("A", stand.View.GetInChildren<Choice>().Single(static choice => choice.IsChosen).Node.GetInChildren<Label>().Single().Text);

        stand.Client.Press(Key.Tab);
        stand.Client.Press(Key.Right);
        // The next choice is 1 in the first two cases but may be 7 in the third, so only leaving 0
        // is asked for.
        Assert.NotEqual(0, stand.Model.tab);
    }

    [Fact]
    public void A_long_page_squeezes_nothing_below_it_and_a_popup_is_as_high_as_its_content()
    {
        var window = ViewLibrary.MakeFrom("""
            <Column anchor="wide high"> <Page> <Box height="9000" /> </Page> <Row name="bar" minHeight="60"> <Box height="90" /> </Row> </Column>
            """, stand.Canvas);
        var popup = ViewLibrary.MakeFrom("""<Popup title="Orders"> <Box name="content" height="300" /> </Popup>""", stand.Canvas);
        stand.Client.Run(1);
        // The page holds 9000 and would take all the room; the bar still gets the 90 its content
        // needs, not just its minimum of 60.
        Assert.Equal(90, HeightOf(window, "bar"));
        // 300 for the content, and 100 to 160 for what the popup puts around it.
        Assert.InRange(HeightOf(popup, "body"), 400, 460);

        static float HeightOf(Node view, string name) => view.GetInChildren<Box>().Single(box => box.Node.Name == name).Height;
    }

    [Fact]
    public void Steps_lead_back_but_not_ahead()
    {
        stand.Open("""<Steps chosen="{both:tab}"> <Step name="first" text="Target" /> <Step text="Troops" /> <Step name="last" text="Check" /> </Steps>""");
        stand.Model.tab = 1;
        stand.Client.Run(0.1);
        // From step 1 a tap on step 2 changes nothing; only steps already passed can be chosen.
        stand.Tap("last");
        Assert.Equal(1, stand.Model.tab);
        stand.Tap("first");
        Assert.Equal(0, stand.Model.tab);
    }

    [Fact]
    public void Steps_between_the_last_and_the_first_lose_their_tick()
    {
        stand.Open("""<Steps chosen="{both:tab}"> <Step text="Target" /> <Step text="Troops" /> <Step text="Check" /> </Steps>""");
        // One surface serves all looks and is never cleared, so anything a step forgets to redraw
        // stays visible and spoils the comparison.
        using var surface = SKSurface.Create(new SKImageInfo(600, 200));
        var atFirst = LookAt(0);
        var second = LookAt(1);
        // Proves that the pictures do differ by step; otherwise the equal ones would say nothing.
        Assert.NotEqual(second, LookAt(2));
        // Going from 2 to 0, the middle step is neither the old nor the new choice, yet it has to
        // lose its tick and be drawn again.
        Assert.Equal(atFirst, LookAt(0));
        LookAt(2);
        // Step 1 reached from 2 must look just as it did when reached from 0.
        Assert.Equal(second, LookAt(1));

        // Like the window, which draws only what has changed.
        byte[] LookAt(int step)
        {
            stand.Model.tab = step;
            stand.Client.Run(0.1);
            Screen.DrawChanges(surface.Canvas);
            using var picture = surface.Snapshot();
            using var pixels = SKBitmap.FromImage(picture);
            return pixels.Bytes;
        }
    }

    [Theory]
    [InlineData("Switch")]
    [InlineData("TickBox")]
    public void Switches_turn_by_finger_and_keyboard(string part)
    {
        stand.Open($"<{part} name=\"it\" isOn=\"{{both:isOn}}\" />");
        Assert.True(stand.Find<Toggle>().IsOn);
        stand.Tap("it");
        Assert.False(stand.Model.isOn);
        // The tap has left the focus on the switch, so Space turns it back.
        stand.Client.Press(Key.Space);
        Assert.True(stand.Model.isOn);
    }

    [Fact]
    public void The_text_beside_a_tick_box_ticks_it()
    {
        stand.Open("""<TickLine text="Do not ask again" isOn="{both:isOff}" />""");
        // The label is tapped, not the box, and must turn the same value that the box turns back
        // afterwards.
        stand.Tap(stand.View.GetInChildren<Label>().Single().Node);
        Assert.True(stand.Model.isOff);
        stand.Tap("box");
        Assert.False(stand.Model.isOff);
    }

    [Fact]
    public void How_many_is_chosen_by_slider_buttons_number_and_all_at_once()
    {
        stand.Open("""<AmountInput name="it" value="{both:amount}" max="118" />""");
        var slider = KitStand.MiddleOf(stand.View.Find("slider")!);
        // Both drags end near an edge of the canvas, past the slider's own end, so the value has
        // to stop at 118 and at 0.
        stand.Client.Drag(slider, slider with { X = 599 });
        Assert.Equal(118, stand.Model.amount);

        stand.Client.Drag(slider, slider with { X = 1 });
        Assert.Equal(0, stand.Model.amount);
        stand.Tap("more");
        Assert.Equal(1, stand.Model.amount);

        // Held for three seconds, the button repeats: from 1 the amount must climb to at least 20
        // without passing the maximum.
        stand.Client.Press(KitStand.MiddleOf(stand.View.Find("more")!));
        stand.Client.Run(3);
        stand.Client.Release(KitStand.MiddleOf(stand.View.Find("more")!));
        Assert.InRange(stand.Model.amount, 20, 118);

        stand.Tap("field");
        // A letter makes the entry invalid: "42x" must not be read as 42 with the rest dropped. A
        // number that is too large becomes the maximum, so 99999 gives 118.
        stand.Client.Type("42x");
        Assert.NotEqual(42, stand.Model.amount);
        stand.Client.Type("42");
        Assert.Equal(42, stand.Model.amount);
        stand.Client.Type("99999");
        Assert.Equal(118, stand.Model.amount);

        stand.Model.amount = 5;
        stand.Client.Run(0.1);
        Assert.Equal("5", stand.Find<Input>("number").Text);
        stand.Tap("all");
        Assert.Equal(118, stand.Model.amount);
    }

    [Fact]
    public void A_password_is_hidden_until_its_eye_is_pressed()
    {
        stand.Open("""<Input name="it" password="true" text="{both:name}" />""");
        Assert.True(stand.Find<Input>().Field.IsPassword);
        stand.Tap("eye");
        Assert.False(stand.Find<Input>().Field.IsPassword);
    }

    [Fact]
    public void A_wrong_text_keeps_its_reason_until_it_is_changed()
    {
        stand.Open("""<Input name="it" label="Name" text="{both:name}" />""");
        var input = stand.Find<Input>();
        input.Error = "There is such a village already.";
        stand.Client.Run(0.1);
        Assert.Contains("There is such a village already.", stand.View.GetInChildren<Label>().Select(static label => label.Text));
        stand.Tap("frame");
        stand.Client.Type("s");
        // The letter is added to the name in the model, "Oakwater", and the change empties the
        // error. Its label is gone without another frame.
        Assert.Equal(("Oakwaters", ""), (stand.Model.name, input.Error));
        Assert.DoesNotContain("There is such a village already.", stand.View.GetInChildren<Label>().Select(static label => label.Text));
    }

    [Fact]
    public void A_dropdown_opens_over_everything_and_closes_with_a_choice_or_a_press_beside_it()
    {
        stand.Open("""
            <Dropdown name="it" chosen="{both:order}"> <Option text="Arrival" /> <Option text="Distance" /> <Option text="Owner" /> </Dropdown>
            <Button text="Below" onClick="{Press()}" />
            """);
        var before = stand.Model.amount;
        stand.Tap("it");
        Assert.True(stand.Find<Dropdown>().IsOpen);
        var place = KitStand.MiddleOf(stand.View.Find("it")!);
        // Y grows upwards, so this is 108 below the middle of the field, where the second option
        // lies.
        stand.Client.Tap(place with { Y = place.Y - 56 - 52 });
        stand.Client.Run(0.1);
        // The unchanged amount shows that the tap chose an option and did not also press the
        // button.
        Assert.Equal((1, false, before), (stand.Model.order, stand.Find<Dropdown>().IsOpen, stand.Model.amount));
        Assert.Equal("Distance", stand.View.Find("it")!.Find("text")!.Get<Label>()!.Text);

        // After the choice the focus is still on the dropdown, so Enter opens it again.
        stand.Client.Press(Key.Enter);
        Assert.True(stand.Find<Dropdown>().IsOpen);
        stand.Client.Press(Key.Escape);
        Assert.False(stand.Find<Dropdown>().IsOpen);
        stand.Tap("it");
        stand.Client.Tap(new Vector2(300, 100));
        Assert.False(stand.Find<Dropdown>().IsOpen);
    }

    [Fact]
    public void Enter_presses_the_main_button_and_Escape_closes()
    {
        stand.Open("""
            <CloseButton name="close" onClick="{Close()}" />
            <Button kind="main" text="Train" onClick="{Press()}" />
            """);
        var before = stand.Model.amount;
        // Nothing has the focus here, so Enter falls to the button of kind "main" and Escape to
        // the close button.
        stand.Client.Press(Key.Enter);
        Assert.Equal(before + 1, stand.Model.amount);
        stand.Client.Press(Key.Escape);
        Assert.True(stand.Model.isClosed);
    }

    [Fact]
    public void Enter_after_a_tap_on_a_tick_presses_the_main_button_and_leaves_the_tick()
    {
        stand.Open("""
            <TickBox name="it" isOn="{both:isOn}" />
            <Button kind="main" text="Log in" onClick="{Press()}" />
            """);
        var (before, wasOn) = (stand.Model.amount, stand.Model.isOn);
        stand.Tap("it");
        // A tap, unlike Tab, does not make Enter belong to the control: the main button is pressed
        // and the tick stays as the tap left it.
        stand.Client.Press(Key.Enter);
        Assert.Equal((before + 1, !wasOn), (stand.Model.amount, stand.Model.isOn));
    }

    [Fact]
    public void A_number_reaches_its_field_wherever_the_player_tapped_before()
    {
        stand.Open("""
            <Column with="DigitsTo" DigitsTo.amount="it"> <AmountInput name="it" value="{both:amount}" max="100" /> </Column>
            <Button name="off" kind="main" text="Next" enabled="false" reason="Choose somebody first." />
            """);
        // The last tap lands on a disabled button outside the column. The digits must still find
        // the field that DigitsTo names.
        stand.Tap("off");
        stand.Client.Type("40");
        Assert.Equal(40, stand.Model.amount);
    }

    [Fact]
    public void Arrows_change_tabs_unless_somebody_needs_them()
    {
        stand.Open("""
            <Tabs chosen="{both:tab}"> <Tab text="A" /> <Tab text="B" enabled="false" /> <Tab text="C" /> </Tabs>
            <Input text="{both:name}" />
            """);
        stand.Client.Press(Key.Right);
        // The disabled tab B is skipped, so one press leads from 0 to 2.
        Assert.Equal(2, stand.Model.tab);
        stand.Tap("field");
        // While the text field has the focus, the arrows belong to it.
        stand.Client.Press(Key.Left);
        Assert.Equal(2, stand.Model.tab);
        Screen.IsRightToLeft = true;
        // Takes the focus from the text field, which would otherwise keep the arrow. From right to
        // left, Right means back: from 2 over the disabled tab to 0.
        Focus.Set(null);
        stand.Client.Press(Key.Right);
        Assert.Equal(0, stand.Model.tab);
    }

    /// <summary>
    /// U+2066 and U+2069 open and close a left-to-right isolate. It takes in the number and a sign
    /// directly before it, so "+#/h" isolates "+5" and leaves "/h" outside, while "Max #" isolates
    /// only the 5.
    /// </summary>
    [Theory]
    [InlineData("+#/h", "\u2066+5\u2069/h")]
    [InlineData("Max #", "Max \u20665\u2069")]
    [InlineData("#", "\u20665\u2069")]
    public void A_number_keeps_its_sign_before_it_where_texts_run_from_right_to_left(string pattern, string written)
    {
        Assert.Equal(pattern.Replace("#", "5", StringComparison.Ordinal), Amount.Write(pattern, "5"));
        Screen.IsRightToLeft = true;
        Assert.Equal(written, Amount.Write(pattern, "5"));
    }

    [Fact]
    public void A_countdown_stays_at_zero_and_shows_that_it_waits()
    {
        stand.Open("""<Countdown name="it" endsAt="0" />""");
        var countdown = stand.Find<Countdown>();
        countdown.EndsAt = GameHelper.GetTimestamp() + (52 * 3600) + 2;
        stand.Client.Run(1);
        // Hours are not turned into days: 52 hours and 2 seconds, less the second that has run, is
        // 52:00:01.
        Assert.Equal("52:00:01", countdown.Text);
        countdown.EndsAt = GameHelper.GetTimestamp() + 1;
        stand.Client.Run(3);
        // Two seconds past the end the text must not go below zero, and a spinner shows that
        // something is still awaited.
        Assert.Equal("00:00:00", countdown.Text);
        Assert.Single(stand.View.GetInChildren<Spinner>());
    }

    [Fact]
    public void A_button_text_is_as_large_as_it_can_be_and_never_cut()
    {
        stand.Open("""
            <Row> <Button name="short" small="true" text="Max 118" /> <Button name="also" small="true" text="Small" /> <Button text="Abbrechen" /> </Row>
            <Row> <Button name="long" text="Alle Truppen sofort zurückrufen" width="180" /> </Row>
            """);
        foreach (var label in stand.View.Children[0].GetInChildren<Label>())
            Assert.Equal((false, false), (IsInTwoLines(label), label.IsCut));
        var text = stand.View.Find("long")!.GetInChildren<Label>().Single();
        // At a width of 180 the long text wraps instead of being cut; at 500 the same label must
        // return to one line.
        Assert.Equal((true, false), (IsInTwoLines(text), text.IsCut));
        stand.View.Find("long")!.Get<Box>()!.Width = 500;
        stand.Client.Run(0.1);
        Assert.Equal((false, false), (IsInTwoLines(text), text.IsCut));

        // Tells by height alone: one line is taken to be at most 30 high, so larger button letters
        // would need another limit.
        static bool IsInTwoLines(Label label) => label.Box.Height > 30;
    }
}
