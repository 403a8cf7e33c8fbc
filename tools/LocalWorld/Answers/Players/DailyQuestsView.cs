/*
 * Shows the quests of the day, their points and the prizes they lead to. DailyQuestsView asks
 * world.Quests for the state of the player and wraps each open quest and each prize. The quest's
 * fixed data comes from QuestType, while progress is read from the world at each access.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

internal sealed class DailyQuestsView(GameWorld world, Player player)
{
    /// <summary>
    /// The world's age starts one lower, so age 0 is day 1.
    /// </summary>
    public int day => world.Age + 1;
    public int achievedPoints => world.Quests.Points(player);
    public long resetAt => world.Quests.EndsAt;
    /// <summary>
    /// The prizes are the same for everybody; only whether one is redeemed depends on the player.
    /// </summary>
    public IEnumerable<QuestRewardView> rewards => QuestType.Prizes.Select(prize => new QuestRewardView(world, player, prize));
    public IEnumerable<QuestDataView> quests => world.Quests.Open(player).Select(quest => new QuestDataView(world, player, quest));
}

internal sealed class QuestDataView(GameWorld world, Player player, QuestType quest)
{
    public string id => quest.Id;

    /// <summary>The key by which clients know its texts.</summary>
    public string name => $"achievementQuests.achQuest_{quest.Id}";

    public bool isEnabled => true;
    public string description => quest.Description;
    public string requirement => quest.Description;
    public string difficulty => quest.Difficulty;
    public int maxTimes => quest.Times;
    public int completedTimesToday => world.Quests.Done(player, quest);
    public int pointsPerTask => quest.Points;
    /// <summary>
    /// Only finished rounds count: 2 rounds at 5 points make 10, and a begun one adds nothing.
    /// </summary>
    public int pointsAchieved => completedTimesToday * quest.Points;
    public int amountNeeded => quest.Amount;

    /// <summary>What already counts for the next time.</summary>
    public string? additionalInfo =>
        world.Quests.Begun(player, quest) is > 0 and var begun ? Wire.Encode(Sentences.Translate($"So far {begun} of {quest.Amount}.")) : null;
}

/// <summary>A step of the ladder that the points of a day lead up.</summary>
internal sealed class QuestRewardView(GameWorld world, Player player, QuestPrize prize)
{
    public string id => prize.Id;
    public string name => prize.Name;
    /// <summary>
    /// A prize can hold several parts, each with its kind as key and its number as value.
    /// </summary>
    public IEnumerable<SingleRewardView> reward => prize.Rewards.Select(part => new SingleRewardView(part.Key, part.Value));
    /// <summary>
    /// The next reward is the same as the present one, as the prizes don't change from day to day.
    /// </summary>
    public IEnumerable<SingleRewardView> nextReward => reward;
    public string description => prize.Name;
    public string awardDescription => prize.Name;
    public string nextAwardDescription => prize.Name;
    public int points => prize.Points;
    /// <summary>
    /// Looks only at today's record, so a prize redeemed on an earlier day doesn't count.
    /// </summary>
    public bool awardRedeemed => world.Quests.Today(player).Prizes.Contains(prize.Id);
}

internal sealed class SingleRewardView(string kind, int number)
{
    public string type => kind;
    public int value => number;
}
