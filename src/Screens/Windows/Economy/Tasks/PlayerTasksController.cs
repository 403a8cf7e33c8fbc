using DODezade.UIComponents.Windows;
using RADadedudev.GraphQL;
using RestAPI.Model;
using Velmora.Game.Model;
using Velmora.Screens.Windows;
using Task = DODezade.Generated.GraphQL.Task;

namespace DODezade.Scripts.UIComponents.Windows.PlayerTasks;

/// <summary>What the player can work towards, in this village and everywhere, and the rewards that wait for him.</summary>
public class PlayerTasksController : DetailWindowTabController
{
    private const int SecondsBetweenFetches = 31;

    private int lastForceFetch;
    private (int Village, int? Here, int? Everywhere, string Language) known;
    private bool hasSaidWhoCarriesIt;

    public enum Category
    {
        Village,
        Global,
    }

    [ObservableValue] public Category selectedCategory { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(category)); } }

    /// <summary>The same as a number, for the choice on the page.</summary>
    [ObservableValue]
    public int category
    {
        get => (int)selectedCategory;
        set => SwitchCategory((Category)value);
    }

    /// <summary>Both count the rewards that wait.</summary>
    [ObservableValue] public OwnPlayer? player { get; private set => Set(ref field, value); }

    [ObservableValue] public OwnVillage? village { get; private set => Set(ref field, value); }

    [ObservableValue] public GraphQLFetchableList<Task>? globalTasks { get; private set => Set(ref field, value); }

    [ObservableValue] public GraphQLFetchableList<Task>? villageTasks { get; private set => Set(ref field, value); }

    /// <summary>What the village should do now; none when its builders have no time, or nothing can be paid for.</summary>
    [ObservableValue] public Task? best { get; private set => Set(ref field, value); }

    /// <summary>There is none, and something is still to be done.</summary>
    [ObservableValue] public bool isWaiting { get; private set => Set(ref field, value); }

    /// <summary>Resources are missing for one of them.</summary>
    [ObservableValue] public bool lacksResources { get; private set => Set(ref field, value); }

    /// <summary>The village has none that could be shown.</summary>
    [ObservableValue] public bool hasNoneHere { get; private set => Set(ref field, value); }

    /// <summary>The same for the tasks of the whole realm.</summary>
    [ObservableValue] public bool hasNoneEverywhere { get; private set => Set(ref field, value); }

    /// <summary>There is none, but a reward to collect.</summary>
    [ObservableValue] public bool isReady { get; private set => Set(ref field, value); }

    [UICallable]
    public void SwitchCategory(Category category) => selectedCategory = category;

    /// <summary>What can be collected first, what was collected last; the rest by name.</summary>
    [UICallable]
    public int Compare(Task x, Task y)
    {
        var (left, right) = (x.currentLevelInfo, y.currentLevelInfo);
        var byCollected = (left?.wasCollected == true).CompareTo(right?.wasCollected == true);
        var byReady = (right?.readyToBeCollected == true).CompareTo(left?.readyToBeCollected == true);
        return byCollected != 0 ? byCollected : byReady != 0 ? byReady : string.Compare(x.nameDecoded, y.nameDecoded, StringComparison.CurrentCulture);
    }

    [UICallable]
    public bool Filter(Task task) => task.currentLevelInfo?.wasTakenOver != true;

    [UICallable(IsForEachPress = true)]
    public async Promise CollectReward(Task task)
    {
        if (!Enum.IsDefined(task.scope))
            throw new InvalidOperationException($"Cannot parse {task.scope} to RestAPI enum!");
        var (isGlobal, home) = (selectedCategory == Category.Global, village?.id ?? 0);
        var tasks = isGlobal ? globalTasks : villageTasks;
        try
        {
            await StageServiceProvider.Get<IRestApiService>().TasksApi.TasksCollectReward(new(
                task.type, (TaskCollectRewardRequestBody.ScopeEnum)((int)task.scope + 1), task.currentLevelInfo!.level, task.metadata?.buildingId ?? 0));
        }
        finally
        {
            // After a refusal too: the player has taken it elsewhere.
            tasks?.Update((int)Task.Query.All);
        }

        // Whoever collects many of them sees at the foot of the page how it grows.
        if (!hasSaidWhoCarriesIt)
            Rewards.TellCollected("tasks.collected");
        hasSaidWhoCarriesIt = true;
        OwnHero.GetFromOwnPlayerHero(forceRefresh: true, OwnHero.Query.ExperienceAndLevel);
        HeroInventoryItem.CollectionGetFromOwnPlayerHeroInventory(forceRefresh: true);
        OwnPlayer.Get(forceRefresh: true, OwnPlayer.Query.NotCollectedTasks);
        OwnVillage.Get(forceRefresh: true, OwnPlayer.Get().currentVillageId, OwnVillage.Query.NotCollectedTasks);
        // Until the card shows the next reward, there is nothing to press on it.
        await (isGlobal ? Task.PromiseCollectionGetFromOwnPlayerTasks() : Task.PromiseCollectionGetFromOwnVillageTasks(home));
    }

    [UICallable]
    public void ShowWay(Task task)
    {
        if (task.currentLevelInfo is { readyToBeCollected: false, wasCollected: false })
            TaskWay.Follow(task);
    }

    public void Setup(OwnVillage village)
    {
        (player, this.village) = (OwnPlayer.Get(), village);
        var now = GameHelper.GetTimestamp();
        var counted = State(village);
        var isDue = now - lastForceFetch >= SecondsBetweenFetches || counted != known;
        known = counted;
        if (isDue)
            lastForceFetch = now;
        // What he reads now may be as old as his last look, so it is brought up to date while he reads.
        RepeatedCallHelper.StopRepeatedCalling(LookAgain);
        if (!isDue)
            RepeatedCallHelper.CallDelayed(LookAgain, (double)(lastForceFetch + SecondsBetweenFetches - now), Node);
        globalTasks = isDue ? Task.CollectionGetFromOwnPlayerTasks(forceRefresh: true) : Task.CollectionGetFromOwnPlayerTasks();
        ObserveWholeOnly(globalTasks, GlobalTasksChanged);
        // The badge is counted more often than the tasks are fetched.
        ObserveWholeOnly(village, CountChanged);
        villageTasks = isDue ? Task.CollectionGetFromOwnVillageTasks(forceRefresh: true, village.id) : Task.CollectionGetFromOwnVillageTasks(village.id);
        TasksChanged();
        ObserveWholeOnly(villageTasks, TasksChanged);
    }

    private void LookAgain()
    {
        if (IsRunning && village is not null)
            BringUpToDate(village);
    }

    /// <summary>He may have collected something on another device, and his hero carries it.</summary>
    private void BringUpToDate(OwnVillage village)
    {
        Setup(village);
        HeroInventoryItem.CollectionGetFromOwnPlayerHeroInventory(forceRefresh: true);
    }

    private void TasksChanged()
    {
        hasNoneHere = villageTasks!.isKnown && !villageTasks!.Any(Filter!);
        best = BestTask.Of(village!, villageTasks!);
        isReady = best is null && villageTasks!.Any(static task => task!.currentLevelInfo is { readyToBeCollected: true, wasCollected: false, wasTakenOver: false });
        isWaiting = best is null && !isReady && villageTasks!.Any(static task => task!.currentLevelInfo is { wasCollected: false, wasTakenOver: false });
        lacksResources = isWaiting && villageTasks!.Any(task => task!.currentLevelInfo is { wasCollected: false, wasTakenOver: false }
            && TaskWay.NextOrder(task, village!)?.obstacle is BuildingObstacle.NotEnoughResources or BuildingObstacle.NegativeCropProduction);
    }

    private void GlobalTasksChanged() => hasNoneEverywhere = globalTasks!.isKnown && !globalTasks!.Any(Filter!);

    private void CountChanged()
    {
        if (villageTasks is not null)
            TasksChanged();
        if (OwnVillage.GetCurrent() is { } village && State(village) != known)
            BringUpToDate(village);
    }

    /// <summary>With another of these the tasks are others, or have other names.</summary>
    private static (int Village, int? Here, int? Everywhere, string Language) State(OwnVillage village) =>
        (village.id, village.notCollectedTasks, OwnPlayer.Get().notCollectedTasks, StageServiceProvider.Get<ILanguageService>().GetCurrentLanguage());

    protected override void OnEnabled()
    {
        base.OnEnabled();
        (selectedCategory, hasSaidWhoCarriesIt) = (Category.Village, false);
        StageServiceProvider.Instance?.GetService<IVillageChangeService>()?.CallWithNewVillageData(Setup);
    }
}

/// <summary>The way in from the notebook, whose badge counts the rewards of both pages.</summary>
public static class TasksOpener
{
    public static void ShowTasks(this DetailWindowsShowController opener)
    {
        var page = opener.ShowWindow(DetailWindows.PlayerTasks)?.SetWindowTab(0) as PlayerTasksController;
        if (OwnPlayer.Get().notCollectedTasks > 0 && OwnVillage.GetCurrent()?.notCollectedTasks == 0)
            page?.SwitchCategory(PlayerTasksController.Category.Global);
    }
}
