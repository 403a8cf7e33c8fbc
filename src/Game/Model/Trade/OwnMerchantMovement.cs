/*
 * Gives a merchant movement its arrival as the time for an update, and rebuilds its load from
 * carriedResources with each answer from the server.
 */
using DODezade.Interfaces;
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.Generated.GraphQL;

public partial class OwnMerchantMovement : ITimedUpdater
{
    /// <summary>The load in whole pieces.</summary>
    [ObservableValue] public ResourceAmounts? resourceAmounts { get; set => Set(ref field, value); }

    public int GetRequiredUpdateTime() => arrivalAt;

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        resourceAmounts = new(carriedResources);
    }
}
