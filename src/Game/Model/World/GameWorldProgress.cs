/*
 * Gives each tribe its share of all players once server data has come in.
 */
using Velmora.Rules;

namespace DODezade.Generated.GraphQL;

public partial class GameWorldProgress
{
    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        if (tribeDistribution is null)
            return;

        // The sum has to be whole before the first share: 30 players of 120 make 0.25.
        var all = tribeDistribution.Sum(tribe => tribe.distribution);
        foreach (var tribe in tribeDistribution)
            tribe.distributionPercentage = Amounts.Share(tribe.distribution, all);
    }
}

public partial class TribeDistribution
{
    /// <summary>The tribe's share of all players, as a fraction.</summary>
    [ObservableValue] public float distributionPercentage { get; set => Set(ref field, value); }
}
