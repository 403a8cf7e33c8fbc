using DODezade.Generated.GraphQL;
using Velmora.Rules;

namespace DODezade.Utilities;

/// <summary>How long builders need, and how long one has to save for them.</summary>
public static class BuildingsCalculation
{
    private static readonly string[] Places = ["first", "second", "third", "fourth"];

    public static int GetBuildingConstructionTime(
        int level, bool mainBuildingPresent, int mainBuildingLevel, int baseBuildingTime, int additionalTime, float buildingTimeFactor, float serverSpeed) =>
        Construction.Seconds(level, mainBuildingPresent, mainBuildingLevel, baseBuildingTime, additionalTime, buildingTimeFactor, serverSpeed);

    /// <summary>The Unix time at which the last of the four stocks covers its cost; some 68 years from now for what is not produced.</summary>
    /// <param name="resourcesCost">Wood, clay, iron, crop.</param>
    /// <param name="currentDateTime">The device's date and time.</param>
    public static long GetDateTimeEnoughResources(Resource currentResources, int[] resourcesCost, DateTimeOffset currentDateTime)
    {
        SanityCheckUtil.CheckForNull<ArgumentNullException>(currentResources, "currentResources parameter can't be null.");
        SanityCheckUtil.CheckForNull<ArgumentNullException>(resourcesCost, "resourcesCost parameter can't be null.");
        SanityCheckUtil.CheckForCondition<InvalidOperationException>(resourcesCost.Length >= Places.Length, "resourcesCost array should have 4 elements.");
        for (var index = 0; index < Places.Length; index++)
            SanityCheckUtil.CheckForCondition<InvalidOperationException>(resourcesCost[index] >= 0, $"resourcesCost {Places[index]} element value should be greater than zero.");

        return currentDateTime.ToUnixTimeSeconds() + Enumerable.Range(0, Places.Length).Max(index =>
            Stock.SecondsUntilEnough(currentResources.resourcesStock[index], resourcesCost[index], currentResources.resourcesProduction[index]));
    }
}
