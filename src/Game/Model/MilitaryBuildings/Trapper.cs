/*
 * Registers itself with the updating service, as both the object to update and its timer, while
 * nextTrapIsReadyAt is above 0.
 */
using DODezade.Interfaces;
using DODezade.Services;

namespace DODezade.Generated.GraphQL;

public partial class Trapper : IBackendUpdateable, ITimedUpdater
{
    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        if (nextTrapIsReadyAt > 0)
            StageServiceProvider.Instance?.GetService<IServerObjectUpdatingService>()?.Register(this, this, (int)Query.All);
    }

    /// <summary>
    /// Null becomes the latest possible time.
    /// </summary>
    public int GetRequiredUpdateTime() => nextTrapIsReadyAt ?? int.MaxValue;
}
