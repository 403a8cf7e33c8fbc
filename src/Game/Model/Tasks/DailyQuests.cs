using DODezade.Interfaces;
using DODezade.Services;
using Velmora.Rules;

namespace DODezade.Generated.GraphQL;

public partial class DailyQuests : IBackendUpdateable
{
    /// <summary>A reward that has been reached still waits for the player.</summary>
    [ObservableValue] public bool anythingToRedeem { get; set => Set(ref field, value); }

    /// <summary>How far the player has come on the road to the last reward. The first one stands half a step behind its beginning.</summary>
    [ObservableValue] public float shareOfRoad { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        // The next day brings new ones.
        StageServiceProvider.Instance?.GetService<IServerObjectUpdatingService>()?.Register(this, new Moment(resetAt), (int)Query.All);
        if (rewards is null)
            return;

        var (previous, steps) = (0, 0f);
        foreach (var step in rewards)
        {
            step.percentFulfilled = Amounts.Share(achievedPoints - previous, step.points - previous);
            steps += step.percentFulfilled * (previous == 0 ? 0.5f : 1);
            previous = step.points;
        }

        shareOfRoad = steps / Math.Max(1, rewards.Count - 0.5f);
        anythingToRedeem = rewards.Exists(step => step.points <= achievedPoints && !step.awardRedeemed);
    }
}
