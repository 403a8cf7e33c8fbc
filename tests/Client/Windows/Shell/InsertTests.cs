/*
 * Follows where a popup with two text fields puts a text that is inserted from outside. It has to
 * remember the field and the caret used last, even for a while after the focus has gone, and
 * showButton tells whether there is such a field. The steps build on each other, so their order
 * matters.
 */
using DODezade.UIComponents.Windows;
using Velmora.Screens.Shell;

namespace Velmora.Tests.Client.Shell;

public sealed class InsertTests
{
    [Fact]
    public void A_name_goes_where_the_player_wrote_last()
    {
        using var screen = new WindowScreen();
        screen.UseViews(("letter", """
            <Popup controller="GenericPopupWithInsertInEditButton" title="Letter" onClose="{Hide()}">
              <Input text="" /> <Input text="Hello !" />
            </Popup>
            """));
        screen.Windows.SetAvailableWindowsBlueprints(new Dictionary<DetailWindows, ViewBlueprint> { [DetailWindows.NewMessage] = new("letter") }, checkWindowsBlueprintExistance: false);
        var letter = screen.Opener.ShowPopup<GenericPopupWithInsertInEditButton>(DetailWindows.NewMessage)!;
        screen.Run(0.5);
        // No field has had the focus yet, so this text must not turn up in either of them.
        letter.InsertInActiveInputField("nowhere");
        Assert.False(letter.showButton);

        var body = letter.inputFields[1];
        Focus.Set(body.Node);
        // Position 6 lies behind "Hello ", so the name lands in front of the exclamation mark.
        body.State = body.State.Move(6);
        screen.Run(0.1);
        Assert.True(letter.showButton);

        Focus.Set(null);
        screen.Run(0.3);
        Assert.True(letter.showButton);
        letter.InsertInActiveInputField("Maren");
        letter.ReselectInputField();
        screen.Run(0.1);
        screen.Program.Type(",");
        Assert.Equal(("", "Hello Maren,!"), (letter.inputFields[0].Text, body.Text));
        // Inserted words are set apart by a space: one comes after the comma and one between the
        // two links, but none before the exclamation mark.
        foreach (var link in new[] { "[player]1[/player]", "[x|y]1|2[/x|y]" })
            letter.InsertWordInActiveInputField(link);
        Assert.Equal("Hello Maren, [player]1[/player] [x|y]1|2[/x|y]!", body.Text);

        Focus.Set(null);
        // The button outlasts a lost focus by 0.3 seconds, as seen above, but not by 0.7.
        screen.Run(0.7);
        Assert.False(letter.showButton);
    }
}
