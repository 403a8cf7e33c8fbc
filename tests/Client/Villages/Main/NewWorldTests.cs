/*
 * Follows a new player through a fresh world: pages that open on an empty village, tasks with
 * their rewards and links, the advice on what to do best, and help inside the program. A test
 * makes a world, often changes it through With, acts by tapping texts, and then looks at the
 * screen, the controllers or the world itself. What is written into the world behind a running
 * client doesn't show there at once, so a test then runs the client for some seconds or fetches
 * the village with PromiseGet.
 */
using DODezade.MainUI;
using DODezade.MainUI.SwipeableMenus;
using DODezade.Scripts.UIComponents.Windows.PlayerTasks;
using DODezade.UIComponents.Windows;
using Velmora.Game.Session;
using Velmora.Rules;
using Velmora.Screens.Kit;
using Velmora.Screens.Main;

namespace Velmora.Tests.Client.Main;

public sealed class NewWorldTests
{
    /// <summary>Whatever a player can reach on his first day copes with a village that has nothing yet.</summary>
    [Fact]
    public void Every_page_of_the_first_day_opens()
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101 });
        using var client = new HeadlessClient(world: world);
        foreach (var window in new[]
        {
            DetailWindows.PlayerTasks, DetailWindows.DailyQuests, DetailWindows.HeroWindow, DetailWindows.Statistics, DetailWindows.ReportsWindow, DetailWindows.Messages,
            DetailWindows.AllianceInfo, DetailWindows.Resources, DetailWindows.NewBuildingConstruction, DetailWindows.RallyPoint, DetailWindows.VillageOverview,
            DetailWindows.ResourceOverview, DetailWindows.CropFinderPopup, DetailWindows.GoldShop, DetailWindows.MainMenuPopup, DetailWindows.Settings,
        })
        {
            client.Open(window);
            client.Windows.HideWindow(window);
            // Half a second with the window hidden gives late work of that page the time to fail
            // before the next one opens.
            client.Run(seconds: 0.5);
        }

        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void The_first_task_is_done_within_minutes()
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101 });
        using var client = new HeadlessClient(world: world);
        // Orders type 1 on slot 2 through the client's own service. An Error in the answer means
        // that the order was refused, and the run below would wait for nothing.
        Assert.Null(client.Wait(StageServiceProvider.Get<IRestApiService>().BuildingApi.BuildingBuild(2, new(buildingId: 1))).Error);
        client.Run(seconds: 150);

        client.Open(DetailWindows.PlayerTasks);
        client.Program.Find("Timber!");
        client.Program.TapText("Collect");
        client.Run(seconds: 1);
        // The reward lies in the hero's bag, not in the village. Without any wood there the amount
        // is null, which also fails against 80.
        Assert.Equal(80, client.World.With(static it => it.Human.Hero.Items.Find(static item => item.Type == LocalWorld.Simulation.Heroes.Bag.Wood)?.Amount));
    }

    [Fact]
    public void Tasks_that_come_later_show_their_own_symbols()
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101 });
        using var client = new HeadlessClient(world: world);
        client.Open(DetailWindows.PlayerTasks);
        // A new world already has a reward to collect. Taking it and raising a field bring up
        // later tasks, of which Room to spare is one.
        client.Program.TapText("Collect");
        client.Wait(StageServiceProvider.Get<IRestApiService>().BuildingApi.BuildingBuild(2, new(buildingId: 1)));
        client.Windows.HideWindow(DetailWindows.PlayerTasks);
        client.Run(seconds: 150);
        client.Open(DetailWindows.PlayerTasks);
        client.Program.Find("Room to spare");

        // A missing building id compares as false with > 0, so tasks without a building drop out
        // here and the ! below can't meet a null.
        var subjects = Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<TaskSubject>()).Where(static subject => subject.IsRunning && subject.task?.metadata?.buildingId > 0).ToList();
        // Assert.All passes on an empty list, so at least one subject has to be there.
        Assert.NotEmpty(subjects);
        // The subject holds its symbol without the folder, which BuildingSymbols.Of includes.
        Assert.All(subjects, static subject => Assert.Equal(BuildingSymbols.Of(subject.task!.metadata!.buildingId!.Value), "symbols/" + subject.symbol));
    }

    [Fact]
    public void A_task_tells_whether_its_next_step_can_be_ordered()
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101 });
        using var client = new HeadlessClient(world: world);
        client.Open(DetailWindows.PlayerTasks);
        client.Program.Find("Possible now");

        // Any of those that are as high.
        var woodland = OwnVillage.GetCurrent()!.buildings!.Last(static field => field.buildingTypeId == 1).slotId;
        client.Wait(StageServiceProvider.Get<IRestApiService>().BuildingApi.BuildingBuild(woodland, new(buildingId: 1)));
        // Fetches the village again so that the new order is among its buildEvents when Single
        // reads them.
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        client.Run(seconds: 0.5);
        var until = OwnVillage.GetCurrent()!.buildEvents!.Single().timestamp;
        // The expected text is made from the translation key and the order's own timestamp, so a
        // new wording doesn't break the test.
        client.Program.Find(Translate.DoTranslate("tasks_orderedUntil", new Dictionary<string, string?> { ["level"] = "1", ["time"] = until.ToString(System.Globalization.CultureInfo.InvariantCulture) }));
        Assert.Contains(
            Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<TaskSubject>()),
            static subject => subject.IsRunning && subject.possibleAt > GameHelper.GetTimestamp());
        Assert.Throws<InvalidOperationException>(() => client.Program.Find("Possible now"));
    }

    [Fact]
    public void A_finished_task_waits_for_its_reward_alone()
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101, IsQuiet = true });
        using var client = new HeadlessClient(world: world);
        client.Open(DetailWindows.PlayerTasks);
        client.Program.TapText("Best to do now");
        client.Run(seconds: 1);
        client.Program.TapText("Upgrade");
        client.Run(seconds: 1);
        client.Open(DetailWindows.PlayerTasks);
        // The builders are busy with the first order, so this page offers Queue instead of
        // Upgrade, and the master builder takes the second one.
        client.Program.TapText("A plan for everything");
        client.Run(seconds: 1);
        client.Program.TapText("Queue");
        client.Run(seconds: 1);
        client.Program.Find("Your builders are busy, and the master builder has their next order.");
        client.Program.Press(Key.Escape);
        // Long enough for finished work to have its reward ready while other tasks still have to
        // wait.
        client.Run(seconds: 122);

        client.Open(DetailWindows.PlayerTasks);
        client.Run(seconds: 1);
        var cards = Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<TaskSubject>()).Where(static card => card.IsRunning).ToList();
        // Some card must show a time to wait for, or the zeros asserted for the ready ones would
        // mean little.
        Assert.Contains(cards, static card => card.possibleAt > 0);
        var ready = cards.FindAll(static card => card.task!.currentLevelInfo!.readyToBeCollected);
        Assert.Equal(2, ready.Count);
        Assert.All(ready, static card => Assert.Equal(0, card.possibleAt));
    }

    [Theory]
    [InlineData(54, true)]
    [InlineData(2, false)]
    public void Where_no_oasis_is_near_the_page_of_the_hero_s_hall_says_so(int seed, bool isAlone)
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101, IsQuiet = true, Seed = seed });
        using var client = new HeadlessClient(world: world);
        // Checks in the world itself what the seed was chosen for: whether any cell among the ids
        // 1 to 10,201 (101 times 101) is both in reach of the home and an oasis. If worlds come to
        // be made differently, this fails before the page is blamed, and other seeds are needed.
        // The pattern with var always matches here; it names the village inside the expression.
        Assert.Equal(isAlone, world.With(static it => it.VillagesOf(it.Human).First() is var home && !Enumerable.Range(1, 101 * 101).Select(it.Terrain.ById)
            .Any(cell => Oases.IsInReach((home.X, home.Y), (cell.X, cell.Y)) && it.OasisAt(cell) is not null)));
        var window = client.Opener.ShowNewBuilding(30)!;
        window.Choose(Building.TypeId.HeroMansion);
        client.Run(seconds: 0.5);
        // Compares both ways, so the hint must also be missing where an oasis is near.
        Assert.Equal(isAlone, client.Shown<Label>().Any(static label => label.Text == Translate.DoTranslate("newBuilding_noOasis")));
    }

    /// <summary>Whoever follows the advice has his stores and fields grow along with everything else.</summary>
    [Fact]
    public void The_best_to_do_now_can_be_done_now()
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101, IsQuiet = true });
        world.With(static it =>
        {
            var home = it.VillagesOf(it.Human).First();
            // The fields stand on slots 1 to 18, so 17 and 18 stay behind at level 0 and are what
            // the advice has to find.
            foreach (var field in home.Buildings.Where(static building => building.Slot <= 16))
                field.Level = 1;
            home.Buildings.First(static building => building.Type == BuildingTypes.MainBuilding).Level = 3;
            (it.Human.PlusUntil, home.Stock) = (it.Now + 100_000, [300, 300, 300, 300]);
        });
        using var client = new HeadlessClient(world: world);
        client.Open(DetailWindows.PlayerTasks);
        var page = ViewModel.GetInstanceOf<PlayerTasksController>()!;
        HashSet<int> fields = [];
        for (var i = 0; i < 2; i++)
        {
            // Both rounds give the same advice, yet the second must lead to the other field, since
            // the first is already ordered.
            Assert.Equal("Raise every field to level 1.", page.best?.descriptionDecoded);
            client.Program.Tap(page.Node.GetInChildren<Label>().First(static label => label.Text == "Best to do now").Box.WorldRect.Center);
            client.Run(seconds: 0.5);
            client.Program.Find("Upgrade to level 1");
            // The window opened last has to be that of a building, or the cast throws. If the same
            // field came up twice, the set would hold one slot and the comparison with 17 and 18
            // would fail.
            fields.Add(((BuildingDetailWindowController)client.Windows.OpenWindows[^1]).building!.slotId);
            client.Program.TapText("Upgrade");
            client.Run(seconds: 1);
            client.Open(DetailWindows.PlayerTasks);
        }

        Assert.Equal([17, 18], fields.Order());
        // With both fields ordered, nothing is left that could be done now.
        Assert.Null(page.best);

        // Without orders the builders are free again, and 990 wood beside 300 of the rest turns
        // the advice to the warehouse.
        world.With(static it =>
        {
            var home = it.VillagesOf(it.Human).First();
            home.Orders.Clear();
            home.Stock = [990, 300, 300, 300];
        });
        // The client still has the village as it was before this change, so it is fetched again
        // before the advice is read.
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        client.Run(seconds: 0.5);
        Assert.Equal(BuildingTypes.Warehouse, page.best?.metadata?.buildingId);
    }

    [Fact]
    public void What_a_building_needs_leads_to_where_it_grows()
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101 });
        using var client = new HeadlessClient(world: world);
        client.Open(DetailWindows.NewBuildingConstruction);
        client.Program.TapText("Military 1 / 8");
        client.Run(seconds: 0.5);
        // Tapping a requirement that isn't met goes to the building it names, here to the upgrade
        // that is wanted.
        client.Program.TapText("Rally point 2");
        client.Run(seconds: 1);
        client.Program.Find("Upgrade to level 2");
        Assert.True(client.Windows.InstantiatedWindows[DetailWindows.RallyPoint].Node.Active);
    }

    [Fact]
    public void A_reward_that_lifts_the_hero_brings_his_points_at_once()
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101 });
        // One point short of level 1, so any experience that the first reward brings is enough.
        world.With(static it => it.Human.HeroExperience = LocalWorld.Simulation.Hero.ExperienceFor(1) - 1);
        using var client = new HeadlessClient(world: world);
        var points = OwnHero.GetFromOwnPlayerHero().availablePoints;
        client.Open(DetailWindows.PlayerTasks);
        client.Program.TapText("Collect");
        client.Run(seconds: 1);
        // The hero is asked for again, as points holds the number from before the reward; the new
        // level adds 3 to it.
        Assert.Equal((1, points + 3), (OwnHero.GetFromOwnPlayerHero().level, OwnHero.GetFromOwnPlayerHero().availablePoints));
        client.Program.Find("Your hero has reached level 1 and has new points to use");
    }

    /// <summary>Nobody has to look for the place where a task is done, nor for its reward.</summary>
    [Fact]
    public void Tasks_lead_to_their_places_and_to_what_the_hero_carries()
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101 });
        using var client = new HeadlessClient(world: world);
        client.Open(DetailWindows.PlayerTasks);
        // The order matters: Collect puts the reward into the hero's bag, Unpack leads there, and
        // the last one moves it into the stores.
        foreach (var text in new[] { "Collect", "Unpack", "Unpack what fits" })
        {
            client.Program.TapText(text);
            client.Run(seconds: 1);
        }

        Assert.Equal(830, (int)OwnVillage.GetCurrent()!.resources!.lumberStock);
        Assert.Throws<InvalidOperationException>(() => client.Program.Find("Your hero carries resources"));

        // Each row has the page to choose, the task to tap and a text to be found at its place.
        // The tasks are opened anew in each round because tapping one leads away from them.
        foreach (var (page, task, place) in new[]
        {
            ("Tasks of this village", "Raise a cropland to level 1.", "Fields that feed people, troops and animals."),
            ("Tasks of your realm", "Own 2 villages.", "You need first"),
            ("Tasks of your realm", "Reach level 1 with your hero.", "Your hero sets out from here"),
        })
        {
            client.Open(DetailWindows.PlayerTasks);
            client.Run(seconds: 1);
            client.Program.TapText(page);
            client.Program.TapText(task);
            client.Run(seconds: 1);
            client.Program.Find(place);
        }

        client.Open(DetailWindows.AllianceInfo);
        client.Run(seconds: 1);
        client.Program.TapText("To the embassy");
        client.Run(seconds: 1);
        client.Program.Find("Members of an alliance");
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void A_task_for_all_fields_counts_them()
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101 });
        world.With(static it =>
        {
            // Slots 1 to 5 are done out of 18 fields, which gives the 5/18 below.
            foreach (var field in it.VillagesOf(it.Human).First().Buildings.Where(static building => building.Slot <= 5))
                field.Level = 1;
        });
        using var client = new HeadlessClient(world: world);
        client.Open(DetailWindows.PlayerTasks);
        client.Run(seconds: 1);
        client.Program.Find("Raise every field to level 1.");
        client.Program.Find("5/18");
    }

    /// <summary>A new player stays in his only village, so nothing may wait for a change of it.</summary>
    [Fact]
    public void The_first_barracks_and_academy_are_known_as_soon_as_they_stand()
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101 });
        using var client = new HeadlessClient(world: world);
        client.Run(seconds: 1);
        var panel = ViewModel.GetInstanceOf<VillageOverviewMenuController>()!;
        Assert.Null(panel.buildingAvailable[Building.TypeId.Barracks]);

        world.With(static it =>
        {
            var village = it.VillagesOf(it.Human).First();
            // Type and level are written straight into the world, so the client gets no answer to
            // an order of its own and has to notice the buildings by itself.
            foreach (var (slot, type) in new[] { (19, Rules.BuildingTypes.Barracks), (20, Rules.BuildingTypes.Academy) })
                (village.OnSlot(slot)!.Type, village.OnSlot(slot)!.Level) = (type, 1);
            // The study lasts 500 seconds while the test runs about 50 more, so it can't simply
            // run out before it is cleared.
            village.Studies.Add(new() { Unit = 2, StartsAt = it.Now, EndsAt = it.Now + 500 });
        });
        client.Run(seconds: 15);
        Assert.Equal(1, panel.buildingAvailable[Building.TypeId.Barracks]?.level);
        // As its window does.
        Academy.GetFromOwnVillageAcademy(forceRefresh: true, OwnPlayer.Get().currentVillageId);
        client.Run(seconds: 1);
        Assert.NotNull(ViewModel.GetInstanceOf<BuildingQueueController>()!.study);
        // Gold has finished it in another window.
        world.With(static it => it.VillagesOf(it.Human).First().Studies.Clear());
        // Nothing the client did has ended the study, so within 35 seconds it has to find out by
        // asking again.
        client.Run(seconds: 35);
        Assert.Null(ViewModel.GetInstanceOf<BuildingQueueController>()!.study);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void The_name_of_the_only_village_opens_the_list_of_villages()
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = false, Size = 101 });
        using var client = new HeadlessClient(world: world);
        client.Program.TapText(OwnVillage.GetCurrent()!.nameDecoded);
        client.Run(seconds: 1);
        Assert.Equal(MainUIStateController.VisibleSidePanel.Right, StageServiceProvider.Get<ISharedUIService>().MainUIStateController!.currentVisibleSidePanel);
    }

    /// <summary>The game's site knows nothing of a world on this device.</summary>
    [Fact]
    public void Help_for_a_world_on_this_device_is_in_the_program()
    {
        using var client = new HeadlessClient();
        // Takes host and port out of the address, whatever its scheme: the part after :// is kept,
        // or the whole text if there is none, and http is put before it so that Uri can read it.
        OwnWorlds.Know(new Uri($"http://{StoredSession.Address.Split("://")[^1]}").Authority, "", "");
        // What OwnWorlds knows would outlast this test, so it has to be forgotten even if an
        // assertion fails.
        try
        {
            client.Open(DetailWindows.MainMenuPopup);
            client.Program.TapText("Help");
            client.Run(seconds: 1);
            client.Program.Find("How to begin");
            // Help has to open inside the program, so no page may have gone to the browser.
            Assert.Empty(client.Program.Pages);

            // Nor is there a page in the browser, or silver to be found.
            client.Windows.HideAll();
            client.Open(DetailWindows.GoldShopAdvantagesPopup);
            client.Run(seconds: 1);
            client.Program.Find("Merchants who go twice");
            Assert.Throws<InvalidOperationException>(() => client.Program.Find("This works in the browser only."));
            client.Windows.HideAll();
            client.Open(DetailWindows.HeroWindow);
            client.Program.TapText("Adventures");
            client.Run(seconds: 1);
            client.Program.Find(Translate.DoTranslate("hero_adventures_why_here"));
        }
        finally
        {
            OwnWorlds.Forget();
        }
    }
}
