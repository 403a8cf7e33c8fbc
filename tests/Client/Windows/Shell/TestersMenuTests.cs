/*
 * Runs a whole headless client and works the testers' menu by tapping its texts. The main menu is
 * opened first without and then with the test environment flag, and the commands sent from it are
 * checked against the player and village the client holds. Calls to client.Run between the steps
 * give windows and answers time to arrive.
 */
namespace Velmora.Tests.Client.Shell;

public sealed class TestersMenuTests
{
    [Fact]
    public void Testers_change_the_world_from_a_menu_that_players_never_see()
    {
        using var client = new HeadlessClient();
        var program = client.Program;
        client.Opener.ShowPopup(DetailWindows.MainMenuPopup);
        client.Run(seconds: 1);
        // Find throws when the text is not on the screen, so the exception proves that the entry
        // is missing.
        Assert.Throws<InvalidOperationException>(() => program.Find("Testers' menu"));
        client.Windows.InstantiatedWindows[DetailWindows.MainMenuPopup].Hide();
        client.Run(seconds: 1);

        // Set while the popup is hidden, so that its next showing has to take up the changed flag.
        StageServiceProvider.Get<IBuildSettingsService>().IsTestEnvironment = true;
        client.Opener.ShowPopup(DetailWindows.MainMenuPopup);
        client.Run(seconds: 1);
        program.TapText("Testers' menu");
        client.Run(seconds: 1);

        program.TapText("Values");
        program.TapText("Gold …");
        client.Run(seconds: 1);
        // Selects what the field already holds, so that the typed 7 replaces it instead of joining
        // older digits.
        program.Press(Key.A, Modifiers.Control);
        program.Type("7");
        program.TapText("Send");
        client.Run(seconds: 2);
        Assert.Equal(7, OwnPlayer.Get().wallet!.goldAmount);

        // A refusal leaves the menu open and its buttons free.
        program.TapText("Any command …");
        client.Run(seconds: 1);
        program.Type("sing");
        program.TapText("Send");
        client.Run(seconds: 2);
        program.TapText("World");
        program.TapText("Whole village");
        client.Run(seconds: 2);
        var village = OwnVillage.GetCurrent()!;
        Assert.Equal((int)Building.TypeId.Treasury, village.buildings!.First(static slot => slot.slotId == 30).buildingTypeId);
        // Slots of type 0 hold no building and are left out, as the range of levels starts at 1.
        Assert.All(village.buildings!.Where(static slot => slot.buildingTypeId != 0), static slot => Assert.InRange(slot.level, 1, 20));

        program.TapText("Client");
        program.TapText("Plug-ins …");
        client.Run(seconds: 1);
        program.TapText("Testing Endpoint");
    }
}
