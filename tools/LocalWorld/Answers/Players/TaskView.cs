/*
 * Presents tasks, their levels and their rewards for an account or for one village. `TaskView.All`
 * makes a view for each open task; a null village means the account throughout. On construction
 * the view fixes how far the player has come and which level is next to collect, and most other
 * members follow from these. `TaskLevelView` asks the task book about one level at a time.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>A goal with several levels, each with a reward.</summary>
internal sealed class TaskView(Viewer viewer, TaskType task, Village? village, int index)
{
    private readonly int reached = viewer.World.Tasks.Progress(task, viewer.Player, village);
    /// <summary>
    /// The first level not yet collected, counted from 1. With three steps and level 1 collected it
    /// is 2; with all collected it falls back to the last, 3. A task needs at least one step, or
    /// the lookup in `nextLevelValue` has no valid index.
    /// </summary>
    private readonly int open = Enumerable.Range(1, task.Steps.Count)
        .FirstOrDefault(level => !TaskBook.IsCollected(task, level, viewer.Player, village), task.Steps.Count);

    private (int Done, int All) Road => viewer.World.Tasks.Road(task, nextLevelValue, viewer.Player, village);

    public string name => task.Name;
    public string description => task.Description(nextLevelValue);
    /// <summary>
    /// 100.0 forces a division with fractions: 1 of 3 gives 33.3, not 0. Progress past the target
    /// is cut to 100.
    /// </summary>
    public double percentageToComplete => Math.Min(100, 100.0 * progressValue / progressTarget);
    public int progressValue => Road.Done;
    /// <summary>
    /// Counts steps reached, collected or not, so it can be ahead of `nextLevel`: with steps 1, 3
    /// and 5 and 4 reached it is 2, while `nextLevel` stays 1 until the first reward is collected.
    /// </summary>
    public int currentLevel => task.Steps.Count(step => reached >= step);
    public int nextLevelValue => task.Steps[open - 1];
    public int nextLevel => open;
    public int progressTarget => Road.All;
    public string type => task.Key;
    public string scope => village is null ? "account" : village.FoundedFrom > 0 ? "settledVillage" : "spawnVillage";
    public TaskMetadataView? metadata => task.Building > 0 ? new TaskMetadataView(task) : null;
    public IEnumerable<TaskLevelView> levels => Enumerable.Range(1, task.Steps.Count).Select(level => new TaskLevelView(viewer, task, village, level));
    public int taskIndex => index;

    /// <summary>
    /// The index is the place among the tasks open now, so it can change when another task is
    /// finished.
    /// </summary>
    public static IEnumerable<TaskView> All(Viewer viewer, Village? village) => viewer.World.Tasks.Open(viewer.Player, village).Select((task, i) => new TaskView(viewer, task, village, i));
}

internal sealed class TaskLevelView(Viewer viewer, TaskType task, Village? village, int number)
{
    public string title => task.Name;
    public TaskMetadataView? metadata => task.Building > 0 ? new TaskMetadataView(task) : null;
    public bool wasCollected => TaskBook.IsCollected(task, number, viewer.Player, village);
    public bool readyToBeCollected => viewer.World.Tasks.IsReady(task, number, viewer.Player, village);
    /// <summary>
    /// Levels count from 1, the list from 0.
    /// </summary>
    public int levelValue => task.Steps[number - 1];
    public int level => number;
    public TaskRewardView rewardValues => new(TaskBook.Reward(task, number, viewer.Player, village));
    public string questId => task.Key;
}

internal sealed class TaskMetadataView(TaskType task)
{
    public int buildingId => task.Building;
}

internal sealed class TaskRewardView((int Resources, int Experience) reward)
{
    public int resources => reward.Resources;
    public int experience => reward.Experience;
}
