using DODezade.Interfaces;
using DODezade.Services;

namespace DODezade.Generated.GraphQL;

public partial class Marketplace : IBackendUpdateable
{
    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        StageServiceProvider.Instance?.GetService<IServerObjectUpdatingService>()
            ?.RegisterEarliest(this, ownMerchantsMovements, (int)Query.OwnMerchants);
    }
}
