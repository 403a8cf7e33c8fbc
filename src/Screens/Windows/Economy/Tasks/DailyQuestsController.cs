/*
 * Shows the daily quests with their rewards, and serves as the controller of the detail popup for
 * one quest too. OnEnabled fetches the quests, and ShowQuestDetails opens the popup and hands it
 * the quest through SelectQuest. Both ways of collecting start their request and pass the promise
 * to Take, which refreshes what a reward may have changed.
 */
using DODezade.UIComponents.Windows;
using RestAPI.Client;
using RestAPI.Model;
using Velmora.Screens.Windows;

namespace DODezade.Scripts.UIComponents.Windows.DailyQuestsWindow;

/// <summary>The quests of a day and the ladder of rewards that their points lead up; also one quest alone.</summary>
public class DailyQuestsController : DetailWindowController
{
    [ObservableValue] public DailyQuests? dailyQuests { get; private set => Set(ref field, value); }

    [ObservableValue] public QuestData? selectedQuest { get; private set => Set(ref field, value); }

    /// <summary>
    /// False sorts before true, so unfinished quests come first; two quests in the same state
    /// compare as 0.
    /// </summary>
    [UICallable]
    public int SortQuests(QuestData a, QuestData b) => IsDone(a).CompareTo(IsDone(b));

    [UICallable]
    public bool IsDone(QuestData quest) => quest.pointsAchieved >= quest.totalAchievablePoints;

    [UICallable]
    public Promise CollectRewards() =>
        Take(StageServiceProvider.Get<IRestApiService>().DailyQuestApi.AwardBulkReward(new(DailyQuestBulkRequestBody.ActionEnum.DailyQuest)));

    [UICallable]
    public Promise CollectReward(QuestReward questReward) =>
        Take(StageServiceProvider.Get<IRestApiService>().DailyQuestApi.AwardReward(new(DailyQuestRequestBody.ActionEnum.DailyQuest, questReward.id!)));

    /// <summary>A tap on a step of the ladder.</summary>
    [UICallable]
    public Promise CollectIfReached(QuestReward step) =>
        !step.awardRedeemed && dailyQuests?.achievedPoints >= step.points ? CollectReward(step) : Promise.Resolved();

    [UICallable]
    public void ShowQuestDetails(QuestData data) => Opener.ShowPopup<DailyQuestsController>(DetailWindows.DailyQuestsDetailPopup, popup => popup.SelectQuest(data));

    /// <summary>
    /// Needs a quest chosen through SelectQuest beforehand.
    /// </summary>
    [UICallable]
    public void GoToQuest() => QuestWay.Follow(selectedQuest!);

    [UICallable]
    public void SelectQuest(QuestData data) => selectedQuest = data;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (StageServiceProvider.Instance is not null)
            dailyQuests = DailyQuests.GetFromOwnPlayerDailyQuests(forceRefresh: true);
    }

    /// <summary>
    /// The request is already under way when it arrives here. If it fails, the quests are still
    /// updated, but the exception leaves the method, so the refreshes below and the message are
    /// skipped.
    /// </summary>
    private async Promise Take(Promise<ApiResponse<object>> award)
    {
        try
        {
            await award;
        }
        finally
        {
            // After a refusal too: a new day has begun.
            dailyQuests?.Update((int)DailyQuests.Query.All);
        }

        // Player, hero and inventory are fetched separately, because the update above covers just
        // the quests.
        OwnPlayer.Get(forceRefresh: true);
        OwnHero.GetFromOwnPlayerHero(forceRefresh: true);
        HeroInventoryItem.CollectionGetFromOwnPlayerHeroInventory(forceRefresh: true);
        Rewards.TellCollected("dailyQuests_alreadyClaimed");
    }

    [WindowSample(DetailWindows.DailyQuestsDetailPopup)]
    private static void ShowSample()
    {
        var quests = DailyQuests.GetFromOwnPlayerDailyQuests();
        // The popup waits until the quests are reported, as the first one is picked from them.
        quests.ObserveOnce((int)DailyQuests.Query.All, () => Opener.ShowPopup<DailyQuestsController>(DetailWindows.DailyQuestsDetailPopup, popup =>
        {
            // With an empty or missing list the popup opens without a selected quest.
            if (quests.quests is [var first, ..])
                popup.SelectQuest(first);
        }), onlyReactOnServerData: false);
    }
}
