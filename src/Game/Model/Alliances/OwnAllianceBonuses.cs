/*
 * Registers the alliance bonuses for a refresh at the next moment at which they change, worked out
 * anew with each answer from the server.
 */
using DODezade.Interfaces;
using DODezade.Services;

namespace DODezade.Generated.GraphQL;

public partial class OwnAllianceBonuses : IBackendUpdateable
{
    /// <summary>A level is finished, or a new day lets everybody give again.</summary>
    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        var now = GameHelper.GetTimestamp();
        // A bonus that is missing or not upgrading counts as 0 and drops out with the times
        // already past. If nothing is left, the result is 0.
        var next = new[] { overview?.recruitment, overview?.philosophy, overview?.metallurgy, overview?.commerce }
            .Select(static bonus => bonus?.progress is { isUpgrading: true, upgradeCompleteAt: { } end } ? end : 0)
            .Append(dailyContributionLimit?.resetTime ?? 0)
            .Where(time => time > now).DefaultIfEmpty(0).Min();
        StageServiceProvider.Instance?.GetService<IServerObjectUpdatingService>()?.Register(this, new Moment(next), (int)Query.All);
    }
}
