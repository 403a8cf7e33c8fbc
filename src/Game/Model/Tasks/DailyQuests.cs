using Velmora.Rules;

namespace DODezade.Generated.GraphQL;

public partial class DailyQuests
{
    /// <summary>A reward that has been reached still waits for the player.</summary>
    [ObservableValue] public bool anythingToRedeem { get; set => Set(ref field, value); }

    /// <summary>How far the player has come to the last reward.</summary>
    [ObservableValue] public float shareOfRoad { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        if (rewards is null)
            return;

        var previous = 0;
        foreach (var step in rewards)
        {
            step.percentFulfilled = Amounts.Share(achievedPoints - previous, step.points - previous);
            previous = step.points;
        }

        shareOfRoad = Amounts.Share(achievedPoints, previous);
        anythingToRedeem = rewards.Exists(step => step.points <= achievedPoints && !step.awardRedeemed);
    }
}
