/*
 * Registers the marketplace for renewal whenever its data arrives, timed by the merchants under
 * way and by the enabled trade routes.
 */
using DODezade.Interfaces;
using DODezade.Services;

namespace DODezade.Generated.GraphQL;

public partial class Marketplace : IBackendUpdateable
{
    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        // Without a stage or its updating service nothing is registered, and the data is kept as
        // it came.
        if (StageServiceProvider.Instance?.GetService<IServerObjectUpdatingService>() is not { } timers)
            return;
        timers.RegisterEarliest(this, ownMerchantsMovements, (int)Query.OwnMerchants);
        // Merchants set out by themselves, too.
        timers.RegisterEarliest(this, tradeRoutes?.SelectMany(static set => set.routes ?? []).Where(static route => route.enabled), (int)Query.All);
    }
}
