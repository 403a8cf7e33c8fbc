/*
 * Runs village windows in a headless client against a simulated world and checks both ends: what
 * controllers and labels show, and what the world has stored or received. A test usually prepares
 * the world through client.World.With, opens a window, lets time pass with Run, RunUntil or Wait,
 * and then asserts. The client keeps its own picture of player and village, so several tests fetch
 * these anew after changing the world; without that the window would work from older numbers.
 * Other tests leave the picture stale on purpose, or shift the clock to bring an order to its end.
 */
using DODezade.Scripts.UIComponents.Windows.PlayerTasks;
using DODezade.Scripts.UIComponents.Windows.TownHall;
using DODezade.UIComponents.Popups.ConstructImmediately;
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.GoldShop;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation.Feasts;
using Velmora.LocalWorld.Simulation.Quests;
using Velmora.Screens.Kit;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace Velmora.Tests.Client.Economy;

/// <summary>What a player does in the windows of his villages, and what the world then has.</summary>
public sealed partial class EconomyWindowTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each fact and each data row, so one client with
    /// its world serves a single test, and Dispose ends it afterwards, also when the test has
    /// failed.
    /// </summary>
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    /// <summary>
    /// The share of a quarter is not computed here. What is checked is that the total grows by
    /// exactly productionFromGoldFeature, so that figure must not be part of the total while the
    /// feature is off.
    /// </summary>
    [Fact]
    public void Production_is_explained_and_gold_adds_a_quarter()
    {
        var window = client.Open(DetailWindows.ResourceOverview);
        var clay = (ResourceOverviewTabController)window.SetWindowTab(1)!;
        client.Run(seconds: 1);
        var before = clay.productionTotal;
        // Each field's effect is cut to a whole number before it is added, not the sum afterwards:
        // 7.5 and 7.5 would give 14, not 15.
        Assert.Equal(clay.productionFromBuildings, clay.productionBuildings.Sum(static field => (int)field.currentBuildingLevelData!.effectValue!));
        // If the feature were already active, the total noted above would contain its bonus and
        // the comparison below would count it twice.
        Assert.False(clay.goldFeature!.isActive);

        client.Wait(clay.ActivateFeature());
        client.RunUntil(() => clay.goldFeature!.isActive);
        Assert.Equal(before + clay.productionFromGoldFeature, clay.productionTotal);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void What_ends_while_the_player_thinks_about_its_price_leaves_the_offer()
    {
        var offer = (ConstructImmediatelyController)client.Open(DetailWindows.ConstructImmediatelyPopup);
        // Sorted by end, because the list need not be in the order in which the orders finish;
        // ends[0] is the one that has to drop out.
        var ends = offer.constructionEvents.Select(static order => order.endTimestamp).Order().ToList();
        Assert.Equal(2, ends.Count);
        // Moves the clock to one second after the first end: with 300 seconds left it shifts by
        // 301. The second order must outlast this and the three seconds that follow, or Single
        // fails.
        client.Program.ShiftClock(TimeSpan.FromSeconds(ends[0] - GameHelper.GetTimestamp() + 1));
        client.Run(seconds: 3);
        Assert.Equal(ends[1], Assert.Single(offer.constructionEvents).endTimestamp);
        // Paying now covers just the order that is left, and the village must then have nothing
        // under construction.
        client.Wait(offer.CompleteImmediately());
        client.Run(seconds: 1);
        Assert.Empty(OwnVillage.GetCurrent()!.buildEvents!);
    }

    /// <summary>A plan counts wherever its owner keeps it.</summary>
    [Theory]
    [InlineData("Small", "Patient drum", "Small artefacts work in their village only.")]
    [InlineData("Large", "Patient drum", "Large artefacts work in all villages of their owner.")]
    [InlineData("Small", "Plan of the wonder", null)]
    public void An_artefact_says_where_it_works(string page, string name, string? sentence)
    {
        // Gives the last village one artefact of each type. The position in ArtefactType.All
        // serves as the type number, so the order of that list matters here.
        client.World.With(static world => world.State.Artefacts.AddRange(ArtefactType.All.Select((_, type) => new Velmora.LocalWorld.Simulation.Artefacts.Artefact { Id = world.NextId(), Type = type, VillageId = world.State.Villages[^1].Id })));
        client.Open(DetailWindows.Treasury).SetWindowTab(1);
        client.Run(seconds: 1);
        client.Tap(page);
        client.Tap(name);
        // FirstOrDefault yields null when no shown label has such a sentence, which is what the
        // row with the plan expects; the other rows need the exact text.
        Assert.Equal(sentence, client.Shown<Label>().Select(static label => label.Text).FirstOrDefault(static text => text.Contains(" artefacts work in ", StringComparison.Ordinal)));
        // It came long ago, and its owner has no treasury for it.
        Assert.DoesNotContain(client.Shown<Label>(), static label => label.Text.StartsWith("At work", StringComparison.Ordinal));
    }

    [Fact]
    public void A_second_feast_waits_for_the_first()
    {
        client.World.With(static world =>
        {
            // Lets the queue take a second feast. In the test below that sets PlusUntil to 0, a
            // single feast is enough for QueueFull.
            world.Human.PlusUntil = world.Now + 100_000;
            var home = world.FindVillage(world.Human.CurrentVillageId)!;
            home.Feasts.Clear();
            for (var i = 0; i < 2; i++)
            {
                // Filled again before each Begin, so that the price of the first feast can't leave
                // too little for the second.
                home.Stock = [30_000, 30_000, 30_000, 30_000];
                world.Feasts.Begin(home, FeastKind.Small);
            }
        });
        client.Open(DetailWindows.TownHall).SetWindowTab(1);
        client.Run(seconds: 1);
        client.Program.Find("Going on");
        client.Program.Find("Begins afterwards");
    }

    [Fact]
    public void What_is_done_can_not_be_cancelled_any_more()
    {
        var question = client.Open(DetailWindows.CancelPopup);
        var end = OwnVillage.GetCurrent()!.buildEvents!.Min(static order => order.timestamp);
        // Leaves three seconds on the order that ends first: with 200 seconds to go it shifts by
        // 197. After one second the question must still stand; five more take the clock about
        // three seconds past the end, and it must have closed by itself.
        client.Program.ShiftClock(TimeSpan.FromSeconds(end - GameHelper.GetTimestamp() - 3));
        client.Run(seconds: 1);
        Assert.True(question.IsRunning);
        client.Run(seconds: 5);
        Assert.False(question.IsRunning);
    }

    [Fact]
    public void Every_quest_says_how_hard_it_is()
    {
        client.Open(DetailWindows.DailyQuests);
        var quests = DailyQuests.GetFromOwnPlayerDailyQuests().quests!;
        // Assert.All passes on an empty list, so without this line a client that loaded no quests
        // would go unnoticed.
        Assert.NotEmpty(quests);
        // The difficulty is part of the translation key, so a new value needs a text of its own.
        // It is also the failure message, which names the one that lacks it.
        Assert.All(quests, static quest => Assert.True(Translate.Has($"dailyQuests_difficulty_{quest.difficulty}"), quest.difficulty));
    }

    [Fact]
    public void A_quest_for_twenty_troops_tells_how_many_count()
    {
        // One full twenty comes off the 39, and the remaining 39 - 20 = 19 is what the window has
        // to show as progress.
        client.World.With(static world => world.Quests.Count(world.Human, QuestBook.Training, 39));
        client.Open(DetailWindows.DailyQuests);
        client.Program.TapText("Train 20 troops");
        client.Run(seconds: 1);
        client.Reads("Any kind, in any village.", "So far 19 of 20.");
    }

    [Fact]
    public void Who_has_too_little_gold_is_led_to_the_shop_and_finds_his_place_again()
    {
        client.World.With(static world => (world.Human.Gold, world.Human.GoldClub) = (20, false));
        // The client may already hold the player with his former gold; the forced fetch brings the
        // 20 to it before the popup decides between joining and the shop.
        client.Wait(OwnPlayer.PromiseGet(forceFetch: true));
        client.Open(DetailWindows.GoldActivationPopup);
        client.Program.TapText("Join");
        client.Run(seconds: 1);

        var shop = client.Windows.OpenWindows[^1];
        Assert.Equal(DetailWindows.GoldShop, shop.WindowID);
        var packages = shop.Node.GetInChildren<BuyGoldController>().Single();
        Assert.Equal(100, packages.neededGold);
        shop.Hide();
        // Hiding the shop must clear the needed sum, or a later visit would still show packages
        // for this purchase.
        Assert.Null(packages.neededGold);
        // Single proves two things: the shop is gone from the open windows, and the popup that led
        // there is still open. The next line adds that no request to buy went out on the way.
        Assert.Equal(DetailWindows.GoldActivationPopup, Assert.Single(client.Windows.OpenWindows).WindowID);
        Assert.Empty(client.World.Received("premium"));
    }

    [Theory]
    [InlineData(0, FeastKind.Small)]
    [InlineData(1, FeastKind.Great)]
    public void The_chosen_feast_begins(int which, FeastKind kind)
    {
        // The village is kept and used again in the later With calls, so the preparation and the
        // final check look at the same object.
        var home = client.World.With(static world => world.VillagesOf(world.Human).First());
        client.World.With(_ =>
        {
            home.Feasts.Clear();
            // The great feast needs a town hall at level 10, and both rows share this preparation.
            home.Buildings.Find(static building => building.Type == (int)TypeId.TownHall)!.Level = 10;
            home.Stock = [60_000, 60_000, 60_000, 60_000];
        });
        client.Wait(OwnVillage.PromiseGet(home.Id));
        client.Open(DetailWindows.TownHall).SetWindowTab(1);
        client.Run(seconds: 1);
        // Both feasts have a button with the same key; the index picks one, 0 for the small feast
        // and 1 for the great one.
        client.Tap("townHall_start", which);
        Assert.Equal(kind, client.World.With(_ => Assert.Single(home.Feasts).Kind));
    }

    [Fact]
    public void A_great_feast_asks_for_a_higher_hall_before_it_offers_to_buy_resources()
    {
        client.World.With(static world =>
        {
            var home = world.State.Villages.First(village => village.Id == world.Human.CurrentVillageId);
            // Level 5 is below the 10 that the great feast needs, and 10 of each resource pay for
            // neither. The small feast thus lacks one thing and the great feast two, which shows
            // which error wins.
            home.Buildings.First(static building => building.Type == Rules.BuildingTypes.TownHall).Level = 5;
            (home.Stock, home.Feasts) = ([10, 10, 10, 10], []);
        });
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        var window = (TownHallWindowController)client.Open(DetailWindows.TownHall);
        client.RunUntil(() => window.celebrationWithErrors.Count == 2);
        client.Run(seconds: 1);
        // The small feast reports its resources. The great one lacks these too but reports the
        // hall, since bought resources would not let it begin.
        Assert.Equal([GeneralErrorType.NotEnoughResources, GeneralErrorType.RequirementMissing], window.celebrationWithErrors.Select(static row => row.errorType));

        // A feast that is going on ends; the hall stays too low.
        client.World.With(static world => world.FindVillage(world.Human.CurrentVillageId)!.Feasts = [new(LocalWorld.Simulation.Feasts.FeastKind.Small, 10, world.Now + 5000), new(LocalWorld.Simulation.Feasts.FeastKind.Small, 10, world.Now + 9000)]);
        // The feasts were put into the world behind the open window; the forced fetch hands them
        // to it.
        client.Wait(TownHall.PromiseGetFromOwnVillageTownHall(OwnPlayer.Get().currentVillageId, forceFetch: true));
        client.Run(seconds: 1);
        // Resources are still short, so this also fixes the order of the errors: a missing
        // requirement comes before a full queue, and a full queue before missing resources.
        client.Reads("A feast is going on. The next one can begin after it.");
        client.Reads("This feast needs a town hall at level 10.");
    }

    [Fact]
    public void A_feast_begins_and_the_window_goes_on_following_its_building()
    {
        client.World.With(static world =>
        {
            var village = world.State.Villages.First(village => village.Id == world.State.Players[0].CurrentVillageId);
            village.Stock = [.. village.Stock.Select(static _ => 30_000.0)];
            // Without Plus one feast fills the queue, which the last check on the rows relies on.
            world.Human.PlusUntil = 0;
        });
        // Player and village are both asked for anew, and the second that follows gives the
        // answers time to arrive before the window reads them.
        OwnPlayer.Get(forceRefresh: true, OwnPlayer.Query.GoldFeatures);
        OwnVillage.Get(forceRefresh: true, OwnPlayer.Get().currentVillageId);
        client.Run(seconds: 1);
        var window = (TownHallWindowController)client.Open(DetailWindows.TownHall);
        var small = window.celebrationWithErrors[0];
        Assert.Equal(GeneralErrorType.None, small.errorType);
        client.Wait(window.StartCelebration(small.celebration!));
        // Waits on the window's own town hall rather than fetching one, because the point is that
        // the window notices the change itself.
        client.RunUntil(() => window.townHall!.ongoingCelebrations is { Count: 1 });
        client.Run(seconds: 0.5);
        Assert.All(window.celebrationWithErrors, static row => Assert.Equal(GeneralErrorType.QueueFull, row.errorType));
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void A_finished_task_pays_once()
    {
        client.Open(DetailWindows.PlayerTasks);
        var tasks = ViewModel.GetInstanceOf<PlayerTasksController>()!;
        client.RunUntil(() => tasks.villageTasks is { Count: > 0 });
        // First throws if there is no such task, so the starting world has to offer one that is
        // reached but not collected.
        var ready = tasks.villageTasks!.First(static task => task.currentLevelInfo is { readyToBeCollected: true, wasCollected: false });
        // Noted before collecting, because the list may be replaced and the current level may move
        // on. The wait below therefore finds the task by type and the step by level instead of
        // asking the old object.
        var (type, level) = (ready.type, ready.currentLevelInfo!.level);
        client.Wait(tasks.CollectReward(ready));
        client.RunUntil(() => tasks.villageTasks!.First(task => task.type == type).levels!.Find(step => step.level == level)!.wasCollected);
        Assert.Single(client.World.Received("progressive-tasks/collectReward"));
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>Just slowly enough to be no double click.</summary>
    [Fact]
    public void Each_press_on_collect_brings_a_reward()
    {
        client.Open(DetailWindows.PlayerTasks);
        var tasks = ViewModel.GetInstanceOf<PlayerTasksController>()!;
        client.RunUntil(() => tasks.villageTasks is { Count: > 0 });
        client.Run(seconds: 1);
        // Takes the centre of the running Collect button with the largest Y, once. The taps go to
        // this fixed place, so the list has to bring another reward under it after each press.
        var place = tasks.Node.GetInChildren<Button>().Where(static button => button.IsRunning && button.Text == "Collect").Select(static button => button.Box.WorldRect.Center).MaxBy(static place => place.Y);
        for (var press = 0; press < 5; press++)
        {
            client.Program.Tap(place);
            client.Run(seconds: 0.38);
        }

        client.Run(seconds: 1);
        // Five presses must make five requests; a press that was swallowed while the list changed
        // would make it fewer.
        Assert.Equal(5, client.World.Received("progressive-tasks/collectReward").Count());
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void A_task_that_asks_for_a_level_leads_to_where_the_building_grows()
    {
        client.Open(DetailWindows.PlayerTasks);
        var tasks = ViewModel.GetInstanceOf<PlayerTasksController>()!;
        client.RunUntil(() => tasks.villageTasks is { Count: > 0 });
        int[] withWorkOfTheirOwn = [(int)Building.TypeId.Marketplace, (int)Building.TypeId.RallyPoint, (int)Building.TypeId.Smithy, (int)Building.TypeId.Academy];
        // Needs a task for one of these four buildings whose level is neither reached nor
        // collected, because a finished one would have a reward to collect instead of a way to
        // show.
        var task = tasks.villageTasks!.First(task => withWorkOfTheirOwn.Contains(task.metadata?.buildingId ?? 0) && task.currentLevelInfo is { readyToBeCollected: false, wasCollected: false });
        tasks.ShowWay(task);
        client.Run(seconds: 1);
        // A building's window has the building's id times 100 as its number, so id 12 would mean
        // window 1200.
        var window = client.Windows.InstantiatedWindows[(DetailWindows)(task.metadata!.buildingId!.Value * 100)];
        // Tab 0 is where the building grows. These buildings have tabs for their own work too, so
        // an open window alone would not prove enough.
        Assert.Equal((true, 0), (window.IsRunning, window.chosenTab));
    }

    [Fact]
    public void Research_among_the_orders_that_gold_finishes_has_no_level()
    {
        client.Open(DetailWindows.Academy).SetWindowTab(1);
        client.Run(seconds: 1);
        client.Program.TapText(Translate.DoTranslate("academy_start"));
        client.Run(seconds: 1);
        var offer = (ConstructImmediatelyController)client.Open(DetailWindows.ConstructImmediatelyPopup);
        Assert.Single(offer.academyResearchEvents);
        // Research shares this list with orders that do have a target level; a missing level must
        // not be printed as level 0.
        Assert.DoesNotContain(offer.Node.GetInChildren<Label>(), static label => label.IsRunning && label.Text == Translate.DoTranslate("work_toLevel", "level", "0"));
    }
    /// <summary>As when another window of the player was quicker.</summary>
    [Fact]
    public void An_offer_to_finish_what_is_finished_closes()
    {
        var offer = client.Open(DetailWindows.ConstructImmediatelyPopup);
        // Emptied in the world alone, so the open offer still lists orders that no longer exist
        // and learns of it by the press on its last button.
        client.World.With(static world => world.VillagesOf(world.Human).ToList().ForEach(static village =>
        {
            village.Orders.Clear();
            village.Studies.Clear();
        }));
        client.Tap(client.Shown<Button>().Last());
        client.Program.Find("There is nothing that gold could finish now.");
        Assert.False(offer.IsRunning);
    }
}
