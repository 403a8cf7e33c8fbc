using DODezade.Interfaces;
using DODezade.Services;

namespace DODezade.Generated.GraphQL;

public partial class HeroMansion : IBackendUpdateable
{
    /// <summary>An oasis that is being given up is gone at a known moment.</summary>
    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        StageServiceProvider.Instance?.GetService<IServerObjectUpdatingService>()
            ?.RegisterEarliest(this, annexedOases, (int)Query.All, overrideCurrentTimer: true);
    }
}
