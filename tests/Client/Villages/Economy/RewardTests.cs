using DODezade.Scripts.UIComponents.Windows.Hero;
using DODezade.Scripts.UIComponents.Windows.PlayerTasks;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation.Quests;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Economy;

/// <summary>Rewards of the day and of tasks, taken with a finger.</summary>
public sealed class RewardTests : IDisposable
{
    private readonly HeadlessClient client = new(static world =>
    {
        world.Human.Collected.Clear();
        foreach (var quest in (string[])[QuestBook.Raid, QuestBook.House, QuestBook.Adventure, QuestBook.Gift, QuestBook.Field])
            world.Quests.Count(world.Human, quest, 100);
    });

    public void Dispose() => client.Dispose();

    [Theory]
    [InlineData("50", "R2")]
    [InlineData("Take your rewards", "R1 R2 R3")]
    public void One_reward_of_the_day_or_all_that_were_reached(string tapped, string taken)
    {
        client.Open(DetailWindows.DailyQuests);
        client.Program.TapText(tapped);
        client.Run(seconds: 1);
        Assert.Equal(taken, client.World.With(static world => string.Join(' ', world.Human.Today.Prizes)));
    }

    [Fact]
    public void Tasks_that_were_just_looked_at_are_brought_up_to_date_while_one_reads()
    {
        client.Open(DetailWindows.PlayerTasks).Hide();
        var people = client.World.With(static world =>
        {
            var village = world.VillagesOf(world.Human).First();
            village.Buildings.Find(static building => building.Type == Rules.BuildingTypes.Woodcutter)!.Level++;
            return village.People;
        });
        client.Open(DetailWindows.PlayerTasks);
        var page = ViewModel.GetInstanceOf<PlayerTasksController>()!;
        client.Run(seconds: 35);
        Assert.Equal(people, page.villageTasks!.Single(static task => task!.type == "people")!.progressValue);
    }

    [Fact]
    public void What_was_collected_on_another_device_is_in_the_bag_below_the_tasks()
    {
        client.Open(DetailWindows.PlayerTasks);
        var page = ViewModel.GetInstanceOf<PlayerTasksController>()!;
        var bag = ViewModel.GetInstanceOf<HeroLoadController>()!;
        client.Run(seconds: 1);
        var (before, ready) = (bag.load.sum, page.villageTasks!.First(static task => task!.currentLevelInfo is { readyToBeCollected: true })!);
        client.World.With(world => world.Tasks.Collect(world.Human, world.FindVillage(world.Human.CurrentVillageId), ready.type!, ready.currentLevelInfo!.level));
        client.RunUntil(() => bag.load.sum > before, atMost: 30);
    }

    [Fact]
    public void What_a_hero_carries_after_months_leaves_room_for_the_button_that_unpacks_it()
    {
        client.World.With(static world => world.Bag.Give(world.Human, Goods.All(460_000)));
        client.Open(DetailWindows.DailyQuests);
        client.Run(seconds: 1);
        var button = client.Shown<Button>().Single(static button => button.Text == "Unpack").Box;
        var row = button.Node.GetInParents<ListRow>()!.Box;
        Assert.InRange(button.WorldRect.Right, row.WorldRect.X, row.WorldRect.Right);
    }

    /// <summary>With empty stores nothing can be begun.</summary>
    [Fact]
    public void Nobody_is_told_that_there_is_nothing_to_do_while_a_reward_waits()
    {
        client.World.With(static world => world.VillagesOf(world.Human).ToList().ForEach(static village => village.Stock = new double[4]));
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        client.Open(DetailWindows.PlayerTasks);
        var page = ViewModel.GetInstanceOf<PlayerTasksController>()!;
        client.Reads(Translate.DoTranslate("tasks_ready"), Translate.DoTranslate("tasks_ready_where"));
        Assert.Equal((null, false), (page.best, page.isWaiting));

        // In some worlds the hero has no part in it.
        BootstrapData.Get().serverSupportedFeatures!.resourcesInHeroBag = false;
        client.Tap("tasks_collect");
        client.Program.Find("Reward collected");
        while (page.isReady)
            client.Tap("tasks_collect");
        client.Reads(Translate.DoTranslate("tasks_waiting"));
    }

    /// <summary>A rich village only waits for its builders.</summary>
    [Theory]
    [InlineData(0, true, true)]
    [InlineData(0, false, false)]
    [InlineData(60_000, true, false)]
    public void Whoever_lacks_resources_is_told_to_unpack_those_that_his_hero_carries(int stock, bool carries, bool isTold)
    {
        client.World.With(static world =>
        {
            world.Tasks.CollectOldOnes(world.Human);
            world.VillagesOf(world.Human).First().Stock = new double[4];
        });
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        client.Open(DetailWindows.PlayerTasks);
        while (ViewModel.GetInstanceOf<PlayerTasksController>()!.isReady)
            client.Tap("tasks_collect");
        client.World.With(world =>
        {
            if (!carries)
                world.Human.Hero.Items.Clear();
            var home = world.VillagesOf(world.Human).First();
            home.Stock = [60_000, 60_000, 60_000, 60_000];
            foreach (var house in home.Buildings.Where(static house => house.Type is Rules.BuildingTypes.Academy or Rules.BuildingTypes.Smithy).ToList())
                world.Builders.Order(home, house.Slot, house.Type, masterBuilder: false);
            home.Stock = [stock, stock, stock, stock];
        });
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        client.Open(DetailWindows.PlayerTasks);
        client.Reads(Translate.DoTranslate("tasks_waiting"), Translate.DoTranslate(isTold ? "tasks_waiting_unpack" : "tasks_waiting_why"));
    }

    /// <summary>The next one takes the place of the last. The way to a task that lies there when all are gone wasn't asked for, until he has stopped.</summary>
    [Theory]
    [InlineData(0.25)]
    [InlineData(0.55)]
    public void Quick_taps_at_one_place_collect_a_reward_each(double pause)
    {
        // Each task has one at most, so a row goes with every tap.
        client.World.With(static world => world.Tasks.CollectOldOnes(world.Human));
        client.Open(DetailWindows.PlayerTasks);
        client.Run(seconds: 1);
        var page = client.Windows.OpenWindows[^1];
        var place = client.Shown<Button>().First(static button => button.Text == Translate.DoTranslate("tasks_collect")).Box.WorldRect.Center;
        var ready = Waiting();
        Assert.InRange(ready, 3, 10);
        for (; ready >= -2; ready--)
        {
            Assert.Equal(Math.Max(0, ready), Waiting());
            client.Program.Tap(place);
            client.Run(pause);
        }

        Assert.Same(page, Assert.Single(client.Windows.OpenWindows));
        client.Run(seconds: 0.8 - pause);
        client.Program.Tap(place);
        client.Run(seconds: 0.5);
        Assert.NotSame(page, client.Windows.OpenWindows[^1]);

        int Waiting() => client.World.With(static world => world.Tasks.Waiting(world.Human, world.FindVillage(world.Human.CurrentVillageId)));
    }

    [Theory]
    [InlineData(PlayerTasksController.Category.Village)]
    [InlineData(PlayerTasksController.Category.Global)]
    public void The_second_finished_task_is_paid(PlayerTasksController.Category category)
    {
        client.Open(DetailWindows.PlayerTasks);
        var page = ViewModel.GetInstanceOf<PlayerTasksController>()!;
        page.SwitchCategory(category);
        client.Run(seconds: 1);
        var before = Collected();
        var ready = (category == PlayerTasksController.Category.Village ? page.villageTasks : page.globalTasks)!.Where(static task => task!.currentLevelInfo is { readyToBeCollected: true }).ToList();
        ready.Sort(page.Compare!);
        var (task, level) = (ready[1]!.type, ready[1]!.currentLevelInfo!.level);
        client.Tap("tasks_collect", which: 1);
        var village = category == PlayerTasksController.Category.Village ? OwnPlayer.Get().currentVillageId : 0;
        Assert.Equal([$"{task}:{level}:{village}"], Collected().Except(before));

        string[] Collected() => client.World.With(static world => world.Human.Collected.ToArray());
    }
}
