/*
 * Checks the progress shown for tasks, daily quests, rewards and the stages of the game world.
 * Answers are filled into the models, and the tests read values that the server does not send,
 * such as shares, current levels, picture names and numbers taken out of ids. Game state is there
 * because a task's building picture depends on the tribe of the player's current village.
 */
using DODezade.GraphQL.DTO;

namespace Velmora.Tests.Client.Model;

public sealed class TaskTests : IDisposable
{
    private readonly GameState state = new();

    public void Dispose() => state.Dispose();

    /// <summary>
    /// The part is value over target, held between 0 and 1; nextLevelValue serves where no target
    /// is given. A target of 0 is never divided by: a value of 1 counts as done and 0 as not begun.
    /// </summary>
    [Theory]
    [InlineData(""" "progressValue":5,"progressTarget":20 """, 0.25f)]
    [InlineData(""" "progressValue":30,"progressTarget":20 """, 1)]
    [InlineData(""" "progressValue":-5,"progressTarget":20 """, 0)]
    [InlineData(""" "progressValue":5,"nextLevelValue":10 """, 0.5f)]
    [InlineData(""" "progressValue":1,"progressTarget":0 """, 1)]
    [InlineData(""" "progressValue":0,"progressTarget":0 """, 0)]
    public void A_task_is_done_to_this_part(string answer, float part) =>
        Assert.Equal(part, Answers.Filled<Task, TaskDTO>($"{{{answer}}}").calculatedCompletionPercent);

    [Fact]
    public void A_task_stands_at_the_first_level_that_is_not_collected()
    {
        var task = Answers.Filled<Task, TaskDTO>("""
            {"name":"a &amp; b","levels":[{"level":1,"wasCollected":true},{"level":2},{"level":3}],"metadata":{"buildingId":10}}
            """);
        Assert.Equal(("a & b", 2), (task.nameDecoded, task.currentLevelInfo!.level));

        GameState.Player("""{"currentVillageId":5}""");
        GameState.Village("""{"id":5,"tribeId":3}""");
        // Tribe 3 times 1000 plus building 10 gives 3010. Player and village arrive after the task
        // was filled, so the index cannot be settled during the fill.
        Assert.Equal(3010, task.metadata!.buildingImageIndex);

        task.Fill<TaskDTO>("""{"levels":[{"level":1,"wasCollected":true},{"level":2,"wasCollected":true}]}""");
        // When no level is left to collect, the last one stays current.
        Assert.Same(task.levels![1], task.currentLevelInfo);
        task.Fill<TaskDTO>("{}");
        // An answer without levels keeps the level known before.
        Assert.Equal(2, task.currentLevelInfo.level);
    }

    /// <summary>
    /// Each reward measures the stretch from the one before it: with 120 points the third stands at
    /// (120 - 100) / (150 - 100) = 0.4. At 50 points the first reward is reached but already
    /// redeemed, so nothing is left to fetch; at 120 the second one is.
    /// </summary>
    [Theory]
    [InlineData(0, "0 0 0", false)]
    [InlineData(50, "1 0 0", false)]
    [InlineData(120, "1 1 0.4", true)]
    [InlineData(200, "1 1 1", true)]
    public void The_points_of_a_day_lead_up_a_ladder_of_rewards(int points, string parts, bool anythingToRedeem)
    {
        var quests = Answers.Filled<DailyQuests, DailyQuestsDTO>($$"""
            {"achievedPoints":{{points}},"rewards":[{"points":50,"awardRedeemed":true},{"points":100},{"points":150}]}
            """);
        // Invariant formatting keeps the decimal point whatever the culture of the machine.
        Assert.Equal((parts, anythingToRedeem), (FormattableString.Invariant($"{quests.rewards![0].percentFulfilled} {quests.rewards[1].percentFulfilled} {quests.rewards[2].percentFulfilled}"), quests.anythingToRedeem));
    }

    /// <summary>
    /// The digits of the id are joined wherever they stand, so "1quest2" gives 12, and an id
    /// without digits gives 0. The name suffix is what follows the underscore, and the points are 3
    /// times 10.
    /// </summary>
    [Theory]
    [InlineData("quest5", 5, "05")]
    [InlineData("1quest2", 12, "12")]
    [InlineData("quest", 0, "00")]
    public void A_daily_quest_has_a_number(string id, int number, string text)
    {
        var quest = Answers.Filled<QuestData, QuestDataDTO>($$"""{"id":"{{id}}","name":"achievementQuests.achQuest_7","maxTimes":3,"pointsPerTask":10}""");
        Assert.Equal((number, text, "7", 30), (quest.questId, quest.questIdTwoDigits, quest.nameSuffix, quest.totalAchievablePoints));
    }

    /// <summary>
    /// The first entry decides the icon and the secondary number. A separate amount entry supplies
    /// the shown value; without one the value itself is shown, as with 250 xp. An empty list falls
    /// back to allResources and zeros.
    /// </summary>
    [Theory]
    [InlineData("""[{"type":"itemId","value":101},{"type":"amount","value":3}]""", rewardType.itemId, 101, 3)]
    [InlineData("""[{"type":"xp","value":250}]""", rewardType.xp, 250, 250)]
    [InlineData("[]", rewardType.allResources, 0, 0)]
    public void A_reward_shows_what_it_is_and_how_much(string reward, rewardType icon, int item, int value)
    {
        var step = Answers.Filled<QuestReward, QuestRewardDTO>($$"""{"reward":{{reward}}}""");
        Assert.Equal((icon, item, value), (step.showRewardIcon, step.secondaryRewardIcon, step.showRewardValue));
    }

    /// <summary>
    /// The picture name raises the first letter of a known id and ends with the tribe, or with
    /// nothing if there is none. Ids are matched by case, so "Start" gets the Error picture. The
    /// text key keeps the id as sent and lowers the status, which is LOCKED when missing.
    /// </summary>
    [Theory]
    [InlineData("""{"id":"artifacts","status":"UNLOCKED"}""", "Artifacts_UNLOCKED_", "artifacts_unlocked")]
    [InlineData("""{"id":"start","status":"ACHIEVED","tribeId":3}""", "Start_ACHIEVED_3", "start_achieved")]
    [InlineData("""{"id":"Start"}""", "Error_LOCKED_", "Start_locked")]
    public void A_stage_of_the_world_has_a_picture_and_a_text(string answer, string picture, string text)
    {
        var stage = Answers.Filled<GameWorldProgressStage, GameWorldProgressStageDTO>(answer);
        Assert.Equal((picture, text), (stage.spriteName, stage.translateKey));
    }

    /// <summary>
    /// Each share is the count over the sum of the counts, 1 / 4 = 0.25. A world without players
    /// must give 0 and not the NaN of 0 / 0.
    /// </summary>
    [Theory]
    [InlineData("1 1 2", "0.25 0.25 0.5")]
    [InlineData("0 0 0", "0 0 0")]
    public void Tribes_share_a_world(string players, string shares)
    {
        var tribes = string.Join(",", players.Split(' ').Select(count => $$"""{"distribution":{{count}}}"""));
        var world = Answers.Filled<GameWorldProgress, GameWorldProgressDTO>($$"""{"tribeDistribution":[{{tribes}}]}""");
        Assert.Equal(shares, string.Join(' ', world.tribeDistribution!.Select(tribe => FormattableString.Invariant($"{tribe.distributionPercentage}"))));
    }
}
