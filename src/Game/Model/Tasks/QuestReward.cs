namespace DODezade.Generated.GraphQL;

public partial class QuestReward
{
    /// <summary>How far the player has come from the step below to this one, as a fraction; the ladder sets it.</summary>
    [ObservableValue] public float percentFulfilled { get; set => Set(ref field, value); }

    [ObservableValue] public rewardType showRewardIcon { get; set => Set(ref field, value); }

    /// <summary>What stands for such a reward.</summary>
    [ObservableValue] public string symbol { get; private set => Set(ref field, value); } = "wheat";

    /// <summary>Which item it is, when the reward is one.</summary>
    [ObservableValue] public int secondaryRewardIcon { get; set => Set(ref field, value); }

    [ObservableValue] public int showRewardValue { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        if (reward is not { Count: > 0 })
            return;

        showRewardIcon = reward[0].type;
        symbol = showRewardIcon switch { rewardType.xp => "laurel-crown", rewardType.itemId => "round-bottom-flask", _ => "wheat" };
        secondaryRewardIcon = reward[0].value;

        // Of an item the first entry says which one, the second how many.
        showRewardValue = showRewardIcon == rewardType.itemId && reward.Count > 1 ? reward[1].value : reward[0].value;
    }
}
