/*
 * Gives orders through the screens of a headless client and compares the simulated world and the
 * texts shown afterwards. The constructor keeps the human player's first village, and later checks
 * read that same object, so it shows what an order changed. Tests that alter the world directly do
 * so inside World.With before opening the window concerned.
 */
using Velmora.Screens.Kit;
using Village = Velmora.LocalWorld.Simulation.Village;

namespace Velmora.Tests.Client;

/// <summary>An order is done for whom or what the player has chosen, neither the first nor the current one, and the screen says so.</summary>
public sealed class WhatOrdersBringTests : IDisposable
{
    private readonly HeadlessClient client = new();
    private readonly Village home;

    public WhatOrdersBringTests() => home = client.World.With(static world => world.VillagesOf(world.Human).First());

    public void Dispose() => client.Dispose();

    [Fact]
    public void The_wounded_whom_he_chose_are_healed()
    {
        Open(DetailWindows.Hospital);
        client.Reads("Swordsman", "4 wounded");
        client.Program.TapText("Swordsman");
        client.Tap("As many as possible: 4");
        client.Tap("Heal 4");
        // Index 0 is the spearmen and index 1 the swordsmen: the second entry was chosen, so the
        // first must keep its 12 wounded.
        Assert.Equal([12, 0], home.Wounded[..2]);
        client.Reads("Spearman", "12 wounded", "Swordsman", "0 wounded");
    }

    [Fact]
    public void The_unit_that_he_chose_is_improved_and_the_stores_are_asked_for_what_is_left()
    {
        client.World.With(_ =>
        {
            // Assert.Single below needs an empty list, so that the one study found is the one
            // ordered here.
            home.Studies.Clear();
            home.Stock = [9_000, 9_000, 9_000, 9_000];
        });
        Open(DetailWindows.Smithy);
        client.Run(seconds: 31);
        client.Program.TapText("Scout");
        client.Tap(client.Shown<Button>().Last(static button => button.Kind == ButtonKind.Main));
        Assert.Equal(3, Assert.Single(home.Studies).Unit);
        var left = client.World.With(world =>
        {
            // The stock is settled up to the present before it is read, as the cells on the screen
            // go on counting.
            world.Settle(home);
            return home.Stock;
        });
        // Without this check the comparison below would also pass if nothing had been paid and
        // both sides still stood at 9,000.
        Assert.True(left[0] < 9_000);
        var shown = client.Shown<StockCell>().Select(static cell => cell.Value).ToList();
        Assert.All(shown.Zip(left), static pair => Assert.InRange(pair.First, pair.Second - 20, pair.Second + 20));
    }

    [Fact]
    public void The_village_that_he_chose_gets_the_new_name()
    {
        client.Open(DetailWindows.PlayerDetailsPopup);
        client.Tap(client.Shown<Tab>().ElementAt(1));
        client.Tap("player_renameVillage", which: 1);
        client.Write(0, "Thornwick");
        client.Tap("profile_save");
        client.Reads("497", "Thornwick");
        // The whole list is compared in order, so renaming the first village or a neighbour would
        // fail too.
        Assert.Equal(["Oakwater", "Thornwick", "Ashford"], client.World.With(static world => world.VillagesOf(world.Human).Select(static village => village.Name).ToList()));
    }

    [Fact]
    public void Only_free_places_are_free()
    {
        client.World.With(static world => world.Add(new() { Id = world.NextId(), PlayerId = world.State.Players[3].Id, Tribe = 1, Name = "Cropton", X = -13, Y = 49 }));
        client.Open(DetailWindows.CropFinderPopup);
        // Each pass checks one state of the toggle and then flips it, so both are covered
        // whichever it starts with: ticked, the settled place (−13|49) must be missing; unticked,
        // it must be listed.
        for (var times = 0; times < 2; times++)
        {
            client.Run(seconds: 1.5);
            var places = client.Windows.OpenWindows[^1].Node.Says().ToList();
            Assert.Equal(client.Shown<Toggle>().First().IsOn, !places.Contains("(−13|49)"));
            Assert.Contains("Nobody lives here", places);
            client.Tick("Unoccupied");
        }
    }

    private void Open(DetailWindows building)
    {
        client.Open(building).SetWindowTab(1);
        client.Run(seconds: 1);
    }
}
