/*
 * Sends three equal waves of catapults through the texts on the screen and holds the number of
 * taps under a limit. Tap counts itself, and Aim costs three taps for each building.
 */
namespace Velmora.Tests.Client.Military;

/// <summary>What is done a hundred times a day takes few taps.</summary>
public sealed class FewTapsTests : IDisposable
{
    private readonly HeadlessClient client = new(static world =>
    {
        world.Human.PlusUntil = world.Now + 100000;
        foreach (var village in world.VillagesOf(world.Human))
            village.Troops[7] = 100;
    });

    private int taps;

    public void Dispose() => client.Dispose();

    [Fact]
    public void Three_waves_of_catapults_with_two_aims_each()
    {
        client.Open(DetailWindows.MapCellInfo);
        // The window is opened without Tap, so its tap is counted by hand.
        taps = 1;
        Tap("Send troops");
        Tap("Catapults");
        client.Program.Type("30");
        Tap("Next");
        Aim("Main building");
        Aim("Marketplace");
        Tap("Duplicate wave");
        // It is still on the screen, below the new wave.
        Tap("Duplicate wave");
        Tap("Send troops");

        var waves = client.World.With(static world => world.VillagesOf(world.Human).SelectMany(static village => village.Marches).Where(static march => march.Units[7] == 30).ToList());
        // Assert.All also passes on an empty list, so the count of 3 below is needed as well.
        Assert.All(waves, static wave => Assert.Equal([15, 17], wave.Targets.Order()));
        Assert.Equal(3, waves.Count);
        // One for the window, three up to "Next", two aims of three, two copies and one to send
        // make 13; typing is not counted.
        Assert.InRange(taps, 1, 17);
        Assert.Empty(client.Program.Errors);
    }

    private void Aim(string building)
    {
        Tap("Select building");
        Tap("Infrastructure buildings");
        Tap(building);
    }

    private void Tap(string text)
    {
        taps++;
        client.Program.TapText(text);
        client.Run(seconds: 1);
    }
}
