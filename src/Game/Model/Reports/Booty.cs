/*
 * Sums up loot and extra resources after each server answer and rates how full the bags are.
 */
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.Generated.GraphQL;

public partial class Booty
{
    /// <summary>How full the bags are; what came on top of the loot doesn't count.</summary>
    [ObservableValue] public BountyStatus bountyStatus { get; set => Set(ref field, value); }

    [ObservableValue] public ResourceAmounts? normalResourceAmounts { get; set => Set(ref field, value); }

    [ObservableValue] public ResourceAmounts? additionalResourceAmounts { get; set => Set(ref field, value); }

    [ObservableValue] public int carrySum { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        normalResourceAmounts = new(resources);
        additionalResourceAmounts = new(extraResources);
        carrySum = normalResourceAmounts.sum + additionalResourceAmounts.sum;
        // Has to follow normalResourceAmounts, from which the status is computed.
        bountyStatus = GetBountyStatus();
    }

    public BountyStatus GetBountyStatus()
    {
        // Checked first, as no loot would otherwise count as Empty even where nothing can be
        // carried.
        if (carryMax == 0)
            return BountyStatus.None;
        // With carryMax 100, loot 60 and extras 40, carrySum is 100 but the status is WithBounty,
        // since only the 60 count.
        var loot = normalResourceAmounts?.sum ?? 0;
        return loot == 0 ? BountyStatus.Empty : loot == carryMax ? BountyStatus.Full : BountyStatus.WithBounty;
    }
}
