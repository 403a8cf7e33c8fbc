/*
 * Checks that an open window keeps up with the world, mostly by comparing it with a fresh one. The
 * usual path is to open a page, change the world or the village, let the client run, read the
 * texts, close the window, open the same page again and expect equal texts. Open, GoTo and Texts
 * carry these steps, and Texts leaves out what changes by itself. Other tests look at windows that
 * must close or stay when a village is lost, and at what a player finds who was away while
 * Device.IsWatched was false.
 */
using System.Text.RegularExpressions;
using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using Velmora.Rules;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Economy;

/// <summary>A window that stays open shows the same as one that is opened later.</summary>
public sealed class OpenWindowTests : IDisposable
{
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void It_goes_along_to_another_village()
    {
        var villages = OwnVillage.CollectionGetFromOwnPlayerVillages();
        (DetailWindows Window, int Tab)[] pages =
        [
            (DetailWindows.MultiBuilding, 0), (DetailWindows.Marketplace, 0), (DetailWindows.Marketplace, 1), (DetailWindows.Marketplace, 2), (DetailWindows.ResourceOverview, 1),
            (DetailWindows.ResourceOverview, 4), (DetailWindows.TownHall, 1), (DetailWindows.Residence, 1), (DetailWindows.Residence, 2), (DetailWindows.ResidenceExpansionPopup, 0),
            (DetailWindows.HeroMansion, 1), (DetailWindows.Embassy, 1), (DetailWindows.PlayerTasks, 0), (DetailWindows.Smithy, 1), (DetailWindows.Academy, 1), (DetailWindows.Hospital, 1),
        ];
        foreach (var (id, tab) in pages)
        {
            // The round before ended in the second village, so each page has to start from the
            // first one again.
            GoTo(villages[0]);
            var before = Open(id, tab);
            GoTo(villages[1]);
            var followed = Texts();
            // If the page said the same in both villages, the comparison below would prove nothing
            // about following.
            Assert.NotEqual(before, followed);
            client.Windows.OpenWindows[^1].Hide();
            // Texts reads all canvases, so the old window gets time to go before the new one is
            // read.
            client.Run(seconds: 0.5);
            Assert.Equal(Open(id, tab), followed);
            client.Windows.OpenWindows[^1].Hide();
        }

        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void It_closes_when_the_village_is_taken_from_the_player()
    {
        var lost = OwnVillage.GetCurrent()!;
        client.Open(DetailWindows.Marketplace);
        client.Opener.ShowNewMessagePopup()!.message = "Shall we";
        client.World.With(world =>
        {
            // The village goes to the last player who has any, and his first village is named as
            // the one that takes it.
            var enemy = world.State.Players.Last(player => world.VillagesOf(player).Any());
            world.HandOver(world.FindVillage(lost.id)!, enemy, world.VillagesOf(enemy).First());
        });
        // A letter belongs to no village.
        client.RunUntil(() => client.Windows.OpenWindows is [{ WindowID: DetailWindows.NewMessage }], atMost: 40);
        client.Run(seconds: 0.5);
        client.Program.Find($"{lost.nameDecoded} is no longer yours.");
        Assert.NotEqual(lost.id, OwnVillage.GetCurrent()!.id);

        // Whoever goes to another village himself keeps what is open.
        client.Open(DetailWindows.Marketplace);
        GoTo(OwnVillage.CollectionGetFromOwnPlayerVillages().First(static village => village.id != OwnVillage.GetCurrent()!.id));
        Assert.Single(client.Windows.OpenWindows);
    }

    [Fact]
    public void It_stays_when_another_village_is_taken_from_the_player_who_hears_of_it()
    {
        var lost = OwnVillage.CollectionGetFromOwnPlayerVillages().First(static village => village.id != OwnVillage.GetCurrent()!.id);
        var said = $"{lost.nameDecoded} is no longer yours.";
        client.Open(DetailWindows.Marketplace);
        client.World.With(world =>
        {
            var enemy = world.State.Players.Last(player => world.VillagesOf(player).Any());
            world.HandOver(world.FindVillage(lost.id)!, enemy, world.VillagesOf(enemy).First());
        });
        // Waits for the message itself, because the window is expected to stay and gives no sign
        // of when the news has arrived.
        client.RunUntil(() => Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<Label>()).Any(label => label.Text == said), atMost: 30);
        Assert.Single(client.Windows.OpenWindows);
    }

    /// <summary>Minimised, behind another window, or without a hand on it.</summary>
    [Fact]
    public void Whoever_comes_back_after_his_village_was_taken_from_him_hears_of_it_then()
    {
        var lost = OwnVillage.GetCurrent()!;
        Device.IsWatched = false;
        client.World.With(world =>
        {
            var enemy = world.State.Players.Last(player => world.VillagesOf(player).Any());
            world.HandOver(world.FindVillage(lost.id)!, enemy, world.VillagesOf(enemy).First());
        });
        // As when the attack arrives that has taken it.
        TroopsMovementOverview.Get().Update(0);
        // Compares the objects, so this ends as soon as the client has another current village,
        // even though nobody is watching.
        client.RunUntil(() => OwnVillage.GetCurrent() != lost, atMost: 70);
        // The message has to wait for the player's return. Had it been shown and gone while nobody
        // looked, it would not be found below.
        client.Run(seconds: 100);
        Device.IsWatched = true;
        client.Run(seconds: 1.5);
        client.Program.Find($"{lost.nameDecoded} is no longer yours.");
        Assert.Empty(client.Program.Errors);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(3)]
    public void It_counts_merchants_who_set_out_by_themselves(int tab)
    {
        var free = client.World.With(static world =>
        {
            var villages = world.VillagesOf(world.Human).ToList();
            villages[0].Routes.Clear();
            world.TradeRoutes.Add(villages[0], new() { ToId = villages[1].Id, Goods = new(1500, 0, 0, 0), EveryHours = 24, Hour = 5, IsEnabled = true });
            // Overrides the hour of the route. Opening the page takes 2 seconds, so the first
            // reading comes before the departure at 15 and the second, 20 seconds later, comes
            // after it.
            villages[0].Routes[0].NextAt = world.Now + 15;
            return world.Market.Merchants(villages[0]).Free;
        });
        Open(DetailWindows.Marketplace, tab);
        client.Reads("Marketplace", $"Level 10 · {free} of 10 merchants free · Oakwater");
        client.Run(seconds: 20);
        // The 1500 wood of the route take three merchants, and all tabs tried here have to show it
        // in their heading.
        client.Reads("Marketplace", $"Level 10 · {free - 3} of 10 merchants free · Oakwater");
    }

    [Fact]
    public void It_sees_an_artefact_begin_to_work()
    {
        client.World.With(static world =>
        {
            var home = world.VillagesOf(world.Human).First();
            (world.State.Artefacts[0].VillageId, world.State.Artefacts[0].TakenAt) = (home.Id, world.Now - Duration.Day + 20);
        });
        client.Open(DetailWindows.Treasury);
        client.World.With(static world => world.VillagesOf(world.Human).First().Buildings.Find(static house => house.Type == BuildingTypes.Treasury)!.Level = 20);
        // On a list this compares whole labels, so a longer text that contains the words would not
        // count.
        Assert.DoesNotContain("At work", Open(DetailWindows.Treasury, 2));
        client.Run(seconds: 22);
        client.Program.Find("At work");
    }

    [Fact]
    public void It_keeps_up_with_the_world()
    {
        (DetailWindows Window, int Tab)[] pages =
        [
            (DetailWindows.VillageOverview, 0), (DetailWindows.VillageOverview, 1), (DetailWindows.VillageOverview, 2), (DetailWindows.Marketplace, 0), (DetailWindows.ResourceOverview, 1),
            (DetailWindows.TownHall, 1), (DetailWindows.Residence, 1), (DetailWindows.HeroMansion, 1), (DetailWindows.PlayerTasks, 0), (DetailWindows.Hospital, 1),
        ];
        // The changes add up from page to page, as each round works on the world that the last one
        // left.
        foreach (var (id, tab) in pages)
        {
            Open(id, tab);
            client.World.With(static world =>
            {
                foreach (var village in world.VillagesOf(world.Human))
                {
                    // Settled before the levels change, so that the time already past is not
                    // reckoned with the new ones.
                    world.Settle(village);
                    village.Troops[0]++;
                    village.Wounded[0]++;
                    foreach (var building in village.Buildings.Where(static building => building.Type is BuildingTypes.Marketplace or BuildingTypes.TownHall || BuildingTypes.IsField(building.Type)))
                        building.Level = Math.Min(building.Level + 1, 10);
                }

                world.State.Oases.ForEach(static oasis => oasis.Loyalty--);
            });
            // The page gets 65 seconds, a little more than a minute, to notice the changes by
            // itself.
            client.Run(seconds: 65);
            var stayed = Texts();
            client.Windows.OpenWindows[^1].Hide();
            client.Run(seconds: 0.5);
            Assert.Equal(Open(id, tab), stayed);
            client.Windows.OpenWindows[^1].Hide();
        }
    }

    /// <summary>Else a press that is under way when an answer comes would be lost.</summary>
    [Fact]
    public void Its_buttons_outlast_the_answers()
    {
        (DetailWindows Window, int Tab)[] pages =
        [
            (DetailWindows.VillageOverview, 0), (DetailWindows.VillageOverview, 1), (DetailWindows.VillageOverview, 2), (DetailWindows.MultiBuilding, 0), (DetailWindows.Marketplace, 1),
            (DetailWindows.Marketplace, 2), (DetailWindows.Marketplace, 3), (DetailWindows.TownHall, 1), (DetailWindows.Residence, 1), (DetailWindows.Residence, 2), (DetailWindows.HeroMansion, 1),
            (DetailWindows.PlayerTasks, 0), (DetailWindows.Smithy, 1), (DetailWindows.Hospital, 1), (DetailWindows.Barracks, 1), (DetailWindows.Embassy, 1),
            (DetailWindows.DailyQuests, 0), (DetailWindows.AllianceInfo, 0), (DetailWindows.AllianceInfo, 2), (DetailWindows.RallyPoint, 1), (DetailWindows.RallyPoint, 3),
        ];
        foreach (var (id, tab) in pages)
        {
            Open(id, tab);
            // Keeps the controls themselves, not their texts, since a rebuilt button could look
            // the same and still lose the press.
            var buttons = client.Shown<Control>().ToList();
            client.World.With(static world => world.VillagesOf(world.Human).ToList().ForEach(village => (village.Troops[0], village.Wounded[0]) = (village.Troops[0] + 1, village.Wounded[0] + 1)));
            client.Run(seconds: 65);
            // Each control from before has to be among those shown now. New ones may have been
            // added, and the message names the page that failed.
            Assert.True(buttons.TrueForAll(client.Shown<Control>().Contains), $"{id}, page {tab}");
            client.Windows.OpenWindows[^1].Hide();
            client.Run(seconds: 0.5);
        }
    }

    [Fact]
    public void It_begins_the_next_day_with_the_world()
    {
        (DetailWindows Window, int Tab)[] pages =
            [(DetailWindows.DailyQuests, 0), (DetailWindows.AllianceInfo, 0), (DetailWindows.MyOffersPopup, 0), (DetailWindows.Treasury, 1)];
        foreach (var (id, tab) in pages)
        {
            // Set again in each round, because the clock moves on a day every time and the count
            // has to belong to the day that ends.
            client.World.With(static world => world.Human.Today.Counts["Q2"] = 1);
            Open(id, tab);
            client.Program.ShiftClock(TimeSpan.FromHours(24));
            // The page stays open across the change of day and gets 130 seconds to catch up before
            // it is compared.
            client.Run(seconds: 130);
            var stayed = Texts();
            client.Windows.OpenWindows[^1].Hide();
            client.Run(seconds: 0.5);
            Assert.Equal(Open(id, tab), stayed);
            client.Windows.OpenWindows[^1].Hide();
        }
    }

    /// <summary>Even where a page asks only when it opens.</summary>
    [Fact]
    public void It_says_what_is_true_by_now_to_whoever_comes_back()
    {
        (DetailWindows Window, int Tab)[] pages =
            [(DetailWindows.DailyQuests, 0), (DetailWindows.AllianceInfo, 0), (DetailWindows.Embassy, 1), (DetailWindows.Treasury, 1)];
        foreach (var (id, tab) in pages)
        {
            Open(id, tab);
            Device.IsWatched = false;
            client.World.With(static world =>
            {
                world.Human.Today.Counts["Q2"] = 1;
                // The names grow by a letter in each round, so there is something new to learn for
                // every page.
                world.State.Alliances.ForEach(static alliance => alliance.Name += "x");
            });
            client.Run(seconds: 125);
            // Clears the record just before the player returns, so that the queries counted below
            // are those that his return has caused.
            client.World.ForgetReceived();
            Device.IsWatched = true;
            client.Run(seconds: 2);
            // Read before he looks away again, so the comparison at the end rests on the first
            // return.
            var stayed = Texts();
            if (id == DetailWindows.DailyQuests)
            {
                // Once, though he looks elsewhere for a moment.
                Device.IsWatched = false;
                client.Run(seconds: 2);
                Device.IsWatched = true;
                client.Run(seconds: 2);
                // One query for two returns: the first one asks, and the second, a few seconds
                // later, must not ask again.
                Assert.Single(client.World.ReceivedQueries("dailyQuests {"));
            }

            client.Windows.OpenWindows[^1].Hide();
            client.Run(seconds: 0.5);
            Assert.Equal(Open(id, tab), stayed);
            client.Windows.OpenWindows[^1].Hide();
        }
    }

    [Fact]
    public void An_artefact_that_was_won_just_now_lies_in_the_treasury()
    {
        Assert.Contains("You have no artefact yet", Open(DetailWindows.Treasury, tab: 2));
        client.Windows.OpenWindows[^1].Hide();
        client.World.With(static world => world.State.Artefacts[0].VillageId = world.VillagesOf(world.Human).First().Id);
        // The page was filled once before the artefact came. Had it kept that answer, it would
        // still say that there is none.
        Assert.DoesNotContain("You have no artefact yet", Open(DetailWindows.Treasury, tab: 2));
    }

    private void GoTo(OwnVillage village)
    {
        // Waits until the change of village is done, then gives open pages 2 seconds to fetch and
        // show the new one.
        client.Wait(StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(village.id));
        client.Run(seconds: 2);
    }

    private List<string> Open(DetailWindows id, int tab)
    {
        client.Open(id).SetWindowTab(tab);
        // The first texts may stand there before the answers have come, so these 2 seconds pass
        // before anything is read.
        client.Run(seconds: 2);
        return Texts();
    }

    /// <summary>Without stocks and times, which go on.</summary>
    private static List<string> Texts() => [.. Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<Label>())
        .Where(static label => label.IsRunning && !Regex.IsMatch(label.Text, @"^[\d,]*$|\d:\d")).Select(static label => label.Text)];
}
