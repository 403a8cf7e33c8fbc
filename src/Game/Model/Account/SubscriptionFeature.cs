using DODezade.Interfaces;

namespace DODezade.Generated.GraphQL;

public partial class SubscriptionFeature : ITimedUpdater
{
    private const int Day = 86400;

    /// <summary>Counted from the beginning of today: 0 is today, 1 is tomorrow.</summary>
    [ObservableValue] public int daysRemaining { get; set => Set(ref field, value); }

    public int GetRequiredUpdateTime() => isActive && expiresAt >= 1 ? expiresAt : int.MaxValue;

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        var now = GameHelper.GetTimestamp();
        daysRemaining = expiresAt < 1 ? 0 : (now % Day + expiresAt - now) / Day;
    }
}
