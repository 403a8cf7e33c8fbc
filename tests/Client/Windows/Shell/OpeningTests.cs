/*
 * Checks the way from a tap, a key or a call to an open window, and what the opener remembers
 * about it. Most tests put a small view with buttons on a WindowScreen and read from screen.Seen
 * or the opener what was opened. The last one needs villages with names and distances and
 * therefore starts a whole client.
 */
using DODezade.UIComponents.Windows;
using Velmora.Framework;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Shell;

public sealed class OpeningTests
{
    [Fact]
    public void A_tap_shows_the_window_in_the_next_frame()
    {
        using var screen = new WindowScreen();
        screen.UseViews(("opening-buttons", """
            <Column>
              <Button text="Shop" Opens.popup="GoldShop" />
              <Button text="Troops" Opens.window="RallyPoint" />
            </Column>
            """));
        // Puts the buttons first among the children of the canvas, so that windows come to lie
        // above them.
        ViewLibrary.Make("opening-buttons", screen.Canvas).SiblingIndex = 0;
        screen.Run(0.1);

        screen.Program.Press(screen.Program.Find("Shop").Box.WorldRect.Center);
        // Pressing alone opens nothing. The window comes with the release, and no further time is
        // run before it is checked.
        Assert.Equal("", screen.Seen);
        screen.Program.Release(screen.Program.Find("Shop").Box.WorldRect.Center);
        Assert.Equal("GoldShop", screen.Seen);
        Assert.True(screen.Opener.detailWindowIsOpen);
    }

    [Fact]
    public void A_tip_does_not_lie_above_the_window_that_a_key_opens()
    {
        using var screen = new WindowScreen();
        screen.UseViews(("opening-buttons", """<Column> <Button text="Shop" Tip.text="All for gold" Opens.popup="GoldShop" /> </Column>"""));
        ViewLibrary.Make("opening-buttons", screen.Canvas).SiblingIndex = 0;
        screen.Run(0.1);
        screen.Program.Hover(screen.Program.Find("Shop").Box.WorldRect.Center);
        screen.Run(1);
        Assert.Single(Tips());
        // The pointer still rests on the button. The tip has to go because a window opens, not
        // because the pointer has left.
        screen.Opener.ShowPopup(DetailWindows.GoldShop);
        screen.Run(0.1);
        Assert.Empty(Tips());

        static IEnumerable<Tooltip> Tips() => Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<Tooltip>());
    }

    [Fact]
    public void Whether_to_ask_again_is_remembered_for_each_window()
    {
        using var screen = new WindowScreen();
        screen.Opener.SetDoNotShowAgain(DetailWindows.CancelPopup, true);
        // The choice is stored under a key that ends with the name of the window, so other windows
        // keep asking.
        Assert.Equal(1, Preferences.Plain.GetInt("DoNotShowAgain_CancelPopup"));
        Assert.False(screen.Opener.ShouldShow(DetailWindows.CancelPopup));
        Assert.True(screen.Opener.ShouldShow(DetailWindows.Default));
        screen.Opener.SetDoNotShowAgain(DetailWindows.CancelPopup, false);
        Assert.True(screen.Opener.ShouldShow(DetailWindows.CancelPopup));
    }

    [Fact]
    public void The_player_chooses_one_of_his_villages()
    {
        using var client = new HeadlessClient();
        OwnVillage? chosen = null;
        // The callback is handed over while the popup opens. It is the only way in which the test
        // learns of the choice.
        var popup = client.Opener.ShowPopup<MyOtherVillagesController>(DetailWindows.MyOtherVillagesPopup, popup => popup.Setup(village => chosen = village))!;
        client.Run(1);
        var current = OwnVillage.GetCurrent()!;
        Assert.Equal(current.id, popup.lockedVillageId);
        Assert.Equal(0, popup.villagesWithDistances.Single(row => row.village == current).distance);
        // The current village is the only one at distance 0.
        Assert.All(popup.villagesWithDistances, row => Assert.True(row.village == current || row.distance > 0));

        client.Program.TapText(current.nameDecoded);
        // The village in which the player already is counts as locked, so a tap on it chooses
        // nothing.
        Assert.Null(chosen);
        client.Program.TapText("Hollowfield");
        Assert.Equal("Hollowfield", chosen?.nameDecoded);
        // A valid choice closes the popup by itself.
        Assert.False(popup.Node.Active);
        Assert.Empty(client.Program.Errors);
    }
}
