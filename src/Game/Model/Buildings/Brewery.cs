/*
 * Publishes when the brewery's celebration ends and has the brewery refreshed for it.
 */
using DODezade.Interfaces;
using DODezade.Services;

namespace DODezade.Generated.GraphQL;

public partial class Brewery : IBackendUpdateable
{
    /// <summary>Server time at which the celebration ends; -1 when there is none.</summary>
    [ObservableValue] public int lastCelebrationTimestamp { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        // Only a running celebration is registered; without one there is nothing to wait for.
        if (ongoingCelebration is { } running)
            StageServiceProvider.Instance?.GetService<IServerObjectUpdatingService>()?.Register(this, running, (int)Query.All);
        // No celebration, or an end below -1, gives -1.
        lastCelebrationTimestamp = Math.Max(-1, ongoingCelebration?.finishedAt ?? -1);
    }
}
