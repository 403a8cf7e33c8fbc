/*
 * Has the list of merchant movements renewed by the time of its movements, registering itself
 * again with each answer from the server.
 */
using DODezade.Interfaces;
using DODezade.Services;

namespace DODezade.Generated.GraphQL;

public partial class OwnMerchantMovementConnection : IBackendUpdateable
{
    /// <summary>Who has arrived is no longer on his way.</summary>
    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        // A connection with an empty server id is not registered.
        if (GetServerId().Length > 0)
        {
            StageServiceProvider.Instance?.GetService<IServerObjectUpdatingService>()
                ?.RegisterEarliest(this, edges?.Select(static edge => edge.node), (int)Query.All, overrideCurrentTimer: true);
        }
    }
}
