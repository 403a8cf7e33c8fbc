/*
 * Holds the data of one building level and wraps its raw cost in an object that can be calculated
 * with. Both an answer from the server and the copy constructor lead through the callback that
 * builds it.
 */
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.Generated.GraphQL;

public partial class BootstrapBuildingLevel
{
    public BootstrapBuildingLevel()
    {
    }

    /// <summary>A copy that shares the cost of its source.</summary>
    public BootstrapBuildingLevel(BootstrapBuildingLevel source)
    {
        level = source.level;
        buildingCost = source.buildingCost;
        cropUsage = source.cropUsage;
        producedCulture = source.producedCulture;
        producedPopulation = source.producedPopulation;
        effectValue = source.effectValue;
        // Must come last, since it builds the cost object from the buildingCost copied above.
        AfterServerDataCallback();
    }

    [ObservableValue] public ResourceAmounts? buildCostObject { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        buildCostObject = new(buildingCost);
    }
}
