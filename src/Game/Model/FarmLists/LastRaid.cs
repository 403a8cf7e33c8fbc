using DODezade.Scripts.DataManagementHelpers;
using RADadedudev;

namespace DODezade.Generated.GraphQL;

public partial class LastRaid
{
    /// <summary>What was brought home, in whole resources.</summary>
    [ObservableValue] public ResourceAmounts usedCapacityAmount { get; private set => Set(ref field, value); } = new();

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        usedCapacityAmount = new(raidedResources);
    }
}
