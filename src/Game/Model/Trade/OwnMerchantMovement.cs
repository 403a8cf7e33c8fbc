using DODezade.Interfaces;
using DODezade.Scripts.DataManagementHelpers;
using RADadedudev;

namespace DODezade.Generated.GraphQL;

/// <summary>A trip of the player's merchants, or one that leads to him.</summary>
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
