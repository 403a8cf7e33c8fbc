using DODezade.Interfaces;
using DODezade.Scripts.DataManagementHelpers;
using Velmora.Rules;

namespace DODezade.Generated.GraphQL;

public partial class TradeRoute : ITimedUpdater
{
    /// <summary>Server time at which the merchants are back home from their last run.</summary>
    [ObservableValue] public int returnAt { get; set => Set(ref field, value); }

    /// <summary>The load in whole pieces.</summary>
    [ObservableValue] public ResourceAmounts? resourceAmounts { get; set => Set(ref field, value); }

    /// <summary>Ticked in a list; answers leave it alone.</summary>
    [ObservableValue] public bool isSelected { get; set => Set(ref field, value); }

    public int GetRequiredUpdateTime() => departureAt;

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        var late = GameHelper.GetTimestamp() - departureAt;
        if (late > 0)
        {
            // The times may be those of an earlier day.
            var days = (late - 1) / Duration.Day + 1;
            (departureAt, arrivalAt) = (departureAt + days * Duration.Day, arrivalAt + days * Duration.Day);
        }

        returnAt = departureAt + (Math.Max(repeat, 1) * 2 * (arrivalAt - departureAt));
        resourceAmounts = new(carriedResources);
    }
}
