/*
 * Turns a celebration's cost into amounts once the server's data is in, and gives the end of a
 * running celebration as the time for its update.
 */
using DODezade.Interfaces;
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.Generated.GraphQL;

public partial class Celebration
{
    /// <summary>The cost in whole pieces.</summary>
    [ObservableValue] public ResourceAmounts? costAmounts { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        costAmounts = new(celebrationCost);
    }
}

public partial class OngoingCelebration : ITimedUpdater
{
    public int GetRequiredUpdateTime() => finishedAt;
}
