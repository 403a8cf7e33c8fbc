/*
 * Works out, after the server's data has arrived, what a raid brought home and how full the
 * raiders were.
 */
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.Generated.GraphQL;

public partial class LastRaid
{
    public enum Load
    {
        Nothing,
        Some,

        /// <summary>The raiders could not carry more.</summary>
        Full,
    }

    /// <summary>What was brought home, in whole resources.</summary>
    [ObservableValue] public ResourceAmounts usedCapacityAmount { get; private set => Set(ref field, value); } = new();

    [ObservableValue] public Load load { get; private set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        usedCapacityAmount = new(raidedResources);
        // Needs the amounts set just above. With a bootyMax of 500, 0 is Nothing, 499 Some and 500
        // Full.
        load = usedCapacityAmount.sum <= 0 ? Load.Nothing : usedCapacityAmount.sum < bootyMax ? Load.Some : Load.Full;
    }
}
