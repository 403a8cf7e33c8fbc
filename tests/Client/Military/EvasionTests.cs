/*
 * Taps the evasion switch on tab 4 of the rally point and checks the player's flag in the
 * simulated world after each tap, first with the gold club and then without it.
 */
namespace Velmora.Tests.Client.Military;

public sealed class EvasionTests
{
    [Fact]
    public void The_page_names_the_price_and_whoever_is_not_in_the_gold_club_is_offered_it()
    {
        using var client = new HeadlessClient();
        client.Open(DetailWindows.RallyPoint).SetWindowTab(4);
        client.Run(seconds: 0.5);
        client.Program.Find("They leave before an attack and come back afterwards. Each time costs 5 gold.");
        Toggle(client);
        Assert.True(client.World.With(static world => world.Human.Evades));
        Toggle(client);
        Assert.False(client.World.With(static world => world.Human.Evades));

        // The flag is changed in the world only; the client learns of it by fetching the player
        // again.
        client.World.With(static world => world.Human.GoldClub = false);
        client.Wait(OwnPlayer.PromiseGet());
        Toggle(client);
        Assert.True(client.Windows.InstantiatedWindows[DetailWindows.GoldActivationPopup].IsRunning);
        // The first two taps sent one request each; the third opened the popup and sent none.
        Assert.Equal(2, client.World.Received("troop/evasion").Count());
    }

    private static void Toggle(HeadlessClient client)
    {
        var control = client.Windows.InstantiatedWindows[DetailWindows.RallyPoint].Node.GetInChildren<Velmora.Screens.Kit.Switch>().Single();
        client.Program.Tap(control.Sibling<Box>().WorldRect.Center);
        client.Run(seconds: 1);
    }
}
