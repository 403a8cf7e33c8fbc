/*
 * Measures tasks against the present state of the world and pays for each step once. Progress is
 * never stored; the only memory is the set of keys in player.Collected, which IsCollected reads
 * and Collect and CollectOldOnes fill. A null village stands for the whole account throughout, and
 * Of picks the tasks that suit it. Collect checks a step through IsReady, marks it and then pays,
 * while CollectOldOnes marks without paying.
 */
using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Simulation.Quests;

/// <summary>Tasks of villages and of the whole account, and what has been collected for them.</summary>
public sealed class TaskBook(GameWorld world)
{
    private const string LowestField = "lowest field";
    /// <summary>
    /// In per cent, one for each level of the hero.
    /// </summary>
    private const int MostBonus = 25;
    private const int MostNext = 5;

    internal static IEnumerable<TaskType> Of(Village? village) => TaskType.All.Where(task => task.IsOfAccount == village is null);

    /// <summary>Those that somebody has begun, and the next few that he could work on now: nobody is to choose among twenty on his first day.</summary>
    internal List<TaskType> Open(Player player, Village? village)
    {
        // Counts only tasks that are not begun but possible, as the conditions before it cut the
        // evaluation short. Begun ones stay in the list without using up a place, even when all
        // their rewards are taken.
        var next = 0;
        return [.. Of(village).Where(task => Progress(task, player, village) >= task.Steps[0] || (IsPossible(task, player, village) && next++ < MostNext))];
    }

    /// <summary>
    /// Measures of a village need one that is not null, so a task must be asked with the village
    /// that Of was given. The lowest field also needs at least one field, as Min fails on none. An
    /// unknown measure stays at 0.
    /// </summary>
    internal int Progress(TaskType task, Player player, Village? village) => task.Measure switch
    {
        LowestField => Fields(village!).Min(building => building.Level),
        "level" => BuildingTypes.IsSeat(task.Building) ? village!.LordsHouse : village!.LevelOf(task.Building),
        "wall level" => village!.OnSlot(Village.WallSlot)?.Level ?? 0,
        "population" => village!.People,
        "troops trained" => player.Deeds.Trained,
        "adventures finished" => player.Deeds.Adventures,
        "hero level" => Hero.LevelFor(player.HeroExperience),
        "villages" => world.VillagesOf(player).Count(),
        _ => 0,
    };

    /// <summary>How far a step is, and how far it goes. Where all fields have to come along, they are counted.</summary>
    internal (int Done, int All) Road(TaskType task, int goal, Player player, Village? village) => task.Measure == LowestField
        ? (Fields(village!).Count(field => field.Level >= goal), Fields(village!).Count())
        : (Progress(task, player, village), goal);

    /// <param name="level">From 1.</param>
    internal static bool IsCollected(TaskType task, int level, Player player, Village? village) => player.Collected.Contains(Key(task, level, village));

    /// <summary>
    /// Levels count from 1 and steps from 0. A level outside the steps fails here, which is why
    /// Collect checks the range first.
    /// </summary>
    internal bool IsReady(TaskType task, int level, Player player, Village? village) =>
        !IsCollected(task, level, player, village) && Progress(task, player, village) >= task.Steps[level - 1];

    /// <summary>
    /// Counts steps, not tasks: three steps reached with one collected make two.
    /// </summary>
    public int Waiting(Player player, Village? village) =>
        Of(village).Sum(task => Enumerable.Range(1, task.Steps.Count).Count(level => IsReady(task, level, player, village)));

    /// <summary>What a step pays: later villages bring half, an experienced hero a little more.</summary>
    internal static (int Resources, int Experience) Reward(TaskType task, int level, Player player, Village? village)
    {
        // For a later village and a hero of level 30 this is 0.5 * 1.25 = 0.625, so 400 resources
        // become 250. Tasks of the account are never halved.
        var factor = (village is { FoundedFrom: > 0 } ? 0.5 : 1) * (1 + Math.Min(MostBonus, Hero.LevelFor(player.HeroExperience)) / 100.0);
        return (Rounding.Whole(task.Resources[level - 1] * factor), Rounding.Whole(task.Experience[level - 1] * factor));
    }

    public void Collect(Player player, Village? village, string key, int level)
    {
        if (Of(village).FirstOrDefault(task => task.Key == key) is not { } task || level < 1 || level > task.Steps.Count)
            throw new RefusedException("Nobody has set this task.");
        if (!IsReady(task, level, player, village))
            throw new RefusedException(IsCollected(task, level, player, village) ? "You have this reward already." : "This task is not finished yet.");

        // Reward depends on the hero's experience, so it is worked out before Learn adds to it.
        player.Collected.Add(Key(task, level, village));
        var (resources, experience) = Reward(task, level, player, village);
        world.Bag.Give(player, Goods.All(resources));
        HeroBook.Learn(player, experience);
    }

    /// <summary>Whoever has played for some time has collected all but his newest rewards.</summary>
    internal void CollectOldOnes(Player player)
    {
        // The null at the end stands for the tasks of the account.
        foreach (var village in world.VillagesOf(player).Select(village => (Village?)village).Append(null).ToList())
        {
            foreach (var task in Of(village))
            {
                // Takes steps to be in rising order, so that their count is also the highest level
                // reached. With steps 1, 3 and 5 and a progress of 4 it is 2; a key whose length
                // divides by 4 then leaves level 2 to be collected, others leave nothing.
                var reached = task.Steps.Count(step => Progress(task, player, village) >= step);
                for (var level = 1; level <= reached - (task.Key.Length % 4 == 0 ? 1 : 0); level++)
                    player.Collected.Add(Key(task, level, village));
            }
        }
    }

    private bool IsPossible(TaskType task, Player player, Village? village) => task.Measure switch
    {
        "level" or "wall level" => Catalogue.Buildings.Any(type => IsAbout(task, type) && type.Tribes.Contains(village!.Tribe) && BuildingSites.Missing(village, type) is null),
        "troops trained" => world.VillagesOf(player).Any(own => own.LevelOf(BuildingTypes.Barracks) > 0),
        _ => true,
    };

    private static IEnumerable<Building> Fields(Village village) => village.Buildings.Where(building => building.Slot <= Village.LastFieldSlot);

    /// <summary>
    /// A task without a building number is about whichever wall the tribe can build.
    /// </summary>
    private static bool IsAbout(TaskType task, BuildingType type) => task.Building > 0 ? type.Id == task.Building : BuildingTypes.IsWall(type.Id);

    /// <summary>
    /// Level 2 in village 17 ends in ":2:17", and in ":2:0" for the account. Another format would
    /// make rewards already taken collectable again.
    /// </summary>
    private static string Key(TaskType task, int level, Village? village) =>
        string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{task.Key}:{level}:{village?.Id ?? 0}");
}
