/*
 * Registers healingTroops with the updating service after each server answer that has them, asking
 * it to override the timer already running for this object.
 */
using DODezade.Interfaces;
using DODezade.Services;

namespace DODezade.Generated.GraphQL;

public partial class Hospital : IBackendUpdateable
{
    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        if (healingTroops is not null)
        {
            StageServiceProvider.Instance?.GetService<IServerObjectUpdatingService>()
                ?.RegisterEarliest(this, healingTroops, (int)Query.All, overrideCurrentTimer: true);
        }
    }
}
