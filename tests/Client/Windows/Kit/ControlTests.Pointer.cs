/*
 * Checks what follows from where the mouse rests or a finger taps: the shape of the pointer and
 * the tooltips. Each test opens a small view on the shared stand, moves the pointer, lets the
 * client run for a stretch of time and then reads Device.Pointer or looks for Tooltip nodes.
 * Tooltips are sought from the canvas and not from the view, since they need not lie inside the
 * view they explain. The running time matters: too short a run would make a missing tooltip prove
 * nothing.
 */
using System.Globalization;
using System.IO;
using RADadedudev.PointerExtension;
using Velmora.Framework;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Kit;

// What the pointer looks like, and what things say when it rests on them.
public sealed partial class ControlTests
{
    [Fact]
    public void The_pointer_is_a_hand_where_a_click_does_something()
    {
        stand.Open("""<Row> <Button name="it" text="Go" onClick="{Press()}" /> <Text name="other" role="name" text="Oak" /> </Row>""");
        stand.Client.Hover(KitStand.MiddleOf(stand.View.Find("it")!));
        stand.Client.Run(0.1);
        Assert.Equal(PointerShape.Hand, Device.Pointer);
        stand.Client.Hover(KitStand.MiddleOf(stand.View.Find("other")!));
        stand.Client.Run(0.1);
        Assert.Equal(PointerShape.Arrow, Device.Pointer);
    }

    [Fact]
    public void The_hand_stays_on_the_card_around_a_button_and_goes_with_what_was_under_it()
    {
        stand.Open("""<Card name="card" onClick="{Press()}"> <Button name="it" text="Go" onClick="{Press()}" /> <Text name="words" text="Oak" /> </Card> <Text name="other" text="Elm" />""");
        // Button and card can both be clicked, and the words have no click of their own: they show
        // the hand because the card around them does.
        Assert.Equal(PointerShape.Hand, ShapeOver("it"));
        Assert.Equal(PointerShape.Hand, ShapeOver("words"));

        // Carried away from here and let go elsewhere.
        MouseInfo.instance.mouseDragging = true;
        // During a drag the hand stays, although the text below would give an arrow.
        Assert.Equal(PointerShape.Hand, ShapeOver("other"));
        MouseInfo.instance.mouseDragging = false;
        // No frame runs in between, so ending the drag must itself bring the pointer up to date.
        Assert.Equal(PointerShape.Arrow, Device.Pointer);

        stand.Find<Control>().Clicked += static () => { };
        // Called only to rest the mouse on the button, so that what is destroyed next lies under
        // it.
        ShapeOver("it");
        stand.View.Find("card")!.Destroy();
        stand.Client.Run(0.1);
        Assert.Equal(PointerShape.Arrow, Device.Pointer);

        PointerShape ShapeOver(string name)
        {
            stand.Client.Hover(KitStand.MiddleOf(stand.View.Find(name)!));
            stand.Client.Run(0.1);
            return Device.Pointer;
        }
    }

    /// <summary>As when a window closes: the mouse still lies where its cross was.</summary>
    [Fact]
    public void What_comes_to_lie_under_a_resting_mouse_says_nothing_until_it_moves()
    {
        // Both buttons have the same corner and size. The later one lies on top and takes the
        // hover until it is switched off.
        stand.Open("""
            <View width="300" height="100">
              <Button text="Silver" Tip.text="Your hero finds it." anchor="top start" width="200" height="60" />
              <Button name="over" text="Close" anchor="top start" width="200" height="60" />
            </View>
            """);
        var middle = KitStand.MiddleOf(stand.View.Find("over")!);
        stand.Client.Hover(middle);
        stand.Client.Run(0.2);
        stand.View.Find("over")!.SetActive(false);
        // Two seconds are more than a tooltip needs elsewhere (0.6), so the silence is not for
        // want of time.
        stand.Client.Run(2);
        Assert.Empty(stand.Canvas.GetInChildren<Tooltip>());
        // Twelve units aside is still the same button; the movement alone makes it speak.
        stand.Client.Hover(middle + new System.Numerics.Vector2(12, 0));
        stand.Client.Run(1);
        Assert.Equal("Your hero finds it.", stand.Find<Tooltip>("tooltip").Text);

        stand.Client.Leave();
        stand.Client.Run(1);
        Assert.Empty(stand.Canvas.GetInChildren<Tooltip>());
    }

    [Fact]
    public void A_name_that_was_cut_can_be_read_in_a_tooltip()
    {
        const string name = "Oakwater on the river behind the hills";
        stand.Open($"""<Row> <Text name="it" role="name" text="{name}" width="150" /> <Text name="short" role="name" text="Oak" /> </Row>""");
        // The picture itself is thrown away; the view only has to be drawn once before the hover.
        stand.Client.Picture().Dispose();
        stand.Client.Run(0.1);
        stand.Client.Hover(KitStand.MiddleOf(stand.View.Find("it")!));
        stand.Client.Run(0.6);
        Assert.Equal(name, stand.Find<Tooltip>("tooltip").Text);
        // "Oak" has all the room it needs, so the same wait brings no tooltip, and the one before
        // is gone.
        stand.Client.Hover(KitStand.MiddleOf(stand.View.Find("short")!));
        stand.Client.Run(0.6);
        Assert.Empty(stand.Canvas.GetInChildren<Tooltip>());

        stand.Client.Hover(KitStand.MiddleOf(stand.View.Find("it")!));
        stand.Client.Run(0.6);
        Assert.Single(stand.Canvas.GetInChildren<Tooltip>());
        // The tooltip must go with the view it belongs to, though the mouse has not moved.
        stand.View.SetActive(false);
        stand.Client.Run(0.1);
        Assert.Empty(stand.Canvas.GetInChildren<Tooltip>());
    }

    [Fact]
    public void A_sign_explains_itself_at_a_tap_until_the_next_one()
    {
        stand.Open("""<Icon name="it" source="glyphs/info" size="40" TapTip.text="Your people are hungry." />""");
        stand.Tap("it");
        // Unlike the reason of a disabled control, which is gone after six seconds, this one has
        // no time limit. A tap on the tooltip does not close it either, only one on the sign.
        stand.Client.Run(10);
        Assert.Equal("Your people are hungry.", stand.Find<Tooltip>("tooltip").Text);
        stand.Client.Tap(stand.Find<Tooltip>("tooltip").Box.WorldRect.Center);
        Assert.Single(stand.Canvas.GetInChildren<Tooltip>());
        stand.Tap("it");
        Assert.Empty(stand.Canvas.GetInChildren<Tooltip>());
    }

    [Fact]
    public void A_tooltip_can_hold_a_view_of_a_value()
    {
        stand.Open("""<Icon name="it" source="glyphs/info" size="40" TapTip.view="amount-tip" TapTip.value="{amount}" />""");
        var folder = Directory.CreateTempSubdirectory("velmora-");
        File.WriteAllText(Path.Combine(folder.FullName, "amount-tip.xml"), """<Column controller="TooltipContent"> <Text text="{tooltipParameterObject}" onInk="true" /> </Column>""");
        // Set after the view was opened and before the tap, so amount-tip is looked up only when
        // the tooltip is made. The value arrives there as tooltipParameterObject.
        ViewLibrary.Folder = folder.FullName;
        stand.Tap("it");
        stand.Client.Run(0.2);
        Assert.Equal(stand.Model.amount.ToString(CultureInfo.InvariantCulture), stand.Find<Tooltip>("tooltip").Node.GetInChildren<Label>().Single().Text);
        folder.Delete(recursive: true);
    }
}
