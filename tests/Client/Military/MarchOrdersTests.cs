/*
 * Sends troops from the rally point by writing coordinates, choosing units and tapping, then
 * checks the march that the simulated world has made of it. Send holds the whole path and leaves
 * one step, the choice made before the order is confirmed, to the calling test. One test goes
 * without taps and reaches the choice of units with the Enter key.
 */
using DODezade.UIComponents.Windows.RallyPoint;
using Velmora.LocalWorld.Simulation.Military;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Military;

/// <summary>Troops leave as the player says it with a finger.</summary>
public sealed class MarchOrdersTests : IDisposable
{
    /// <summary>
    /// Both index Troops and Units, and Send also uses them as the position of the unit's tile on
    /// the page.
    /// </summary>
    private const int Scouts = 2, Hero = 10;

    private readonly HeadlessClient client = new(static world =>
    {
        var home = world.VillagesOf(world.Human).First();
        // With no older marches left, Assert.Single in Send can only find the one that the test
        // has sent.
        home.Marches.Clear();
        (home.Troops[Scouts], home.Troops[Hero], world.Human.Hero.Health) = (20, 1, 100);
    });

    public void Dispose() => client.Dispose();

    [Theory]
    [InlineData("sendTroops_scout1", false)]
    [InlineData("sendTroops_scout2", true)]
    public void Scouts_look_at_what_they_were_sent_for(string button, bool atDefences)
    {
        var march = Send(Scouts, toOwn: false, "7", () => client.Tap(button));
        Assert.Equal((MarchKind.Scouting, 7, atDefences), (march.Kind, march.Units[Scouts], march.LooksAtDefences));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_hero_lives_there_if_he_was_told_to(bool isTold)
    {
        var march = Send(Hero, toOwn: true, "1", () =>
        {
            // Without the tick nothing is chosen here, and the hero has to arrive as a plain
            // reinforcement.
            if (isTold)
                client.Tick("The hero will live there");
        });
        Assert.Equal((MarchKind.Reinforcement, 1, isTold), (march.Kind, march.Units[Hero], march.MovesHero));
    }

    [Fact]
    public void Whoever_chose_his_village_with_the_keyboard_goes_on_with_Enter()
    {
        var steps = client.Open(DetailWindows.RallyPoint).SetWindowTab<SendTroopsMainController>()!;
        client.Run(seconds: 1);
        Enter(client.Shown<Button>().First(static button => button.Text == "Own"));
        Enter(client.Shown<ListRow>().Last());
        Enter(on: null);
        Assert.Equal(SendTroopsView.SelectUnits, steps.activeView);

        void Enter(Control? on)
        {
            // With null the focus stays where the step before has left it, which shows that the
            // player needs no further move to go on.
            if (on is not null)
                Focus.Set(on.Node, byKeyboard: true);
            client.Program.Press(Key.Enter);
            client.Run(seconds: 1);
        }
    }

    private March Send(int unit, bool toOwn, string amount, Action choose)
    {
        var (x, y) = client.World.With(world =>
        {
            // An own target is the last village, as the troops leave from the first. A foreign one
            // must be neither a friend's nor still under protection.
            var target = toOwn ? world.VillagesOf(world.Human).Last() : world.State.Villages.First(village => !world.AreFriends(world.Human, world.Owner(village)) && world.Owner(village).ProtectedUntil < world.Now);
            return (target.X, target.Y);
        });
        client.Open(DetailWindows.RallyPoint).SetWindowTab(2);
        client.Run(seconds: 1);
        client.Write(0, FormattableString.Invariant($"{x}"));
        client.Write(1, FormattableString.Invariant($"{y}"));
        client.Run(seconds: 1);
        client.Tap("troops_takeTarget");
        client.Tap(client.Shown<Tile>().ElementAt(unit));
        // Field 0 was the x coordinate a moment ago; after the target is taken and a unit tapped,
        // it is the amount.
        client.Write(0, amount);
        client.Tap("sendTroops_next");
        choose();
        client.Agree();
        return client.World.With(static world => Assert.Single(world.VillagesOf(world.Human).First().Marches));
    }
}
