/*
 * Derives from a feature's expiry both the days left and the time of its next update.
 */
using DODezade.Interfaces;
using Velmora.Rules;

namespace DODezade.Generated.GraphQL;

public partial class SubscriptionFeature : ITimedUpdater
{
    /// <summary>Counted from the beginning of today: 0 is today, 1 is tomorrow.</summary>
    [ObservableValue] public int daysRemaining { get; set => Set(ref field, value); }

    public int GetRequiredUpdateTime() => isActive && expiresAt >= 1 ? expiresAt : int.MaxValue;

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        var now = GameHelper.GetTimestamp();
        // Adding the part of today already gone counts from midnight: at 10:00, expiry tomorrow at
        // 09:00 gives (10 + 23) / 24 = 1.
        daysRemaining = expiresAt < 1 ? 0 : (now % Duration.Day + expiresAt - now) / Duration.Day;
    }
}
