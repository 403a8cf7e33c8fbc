using DODezade.Scripts.DataManagementHelpers;
using Velmora.Rules;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.UIComponents.Windows.SmithyWindow;

// What the next level of each unit costs. The server counts the same, but tells it only when an order is under way.
public partial class SmithyResearchTabController
{
    /// <summary>The next step of a unit: its amount is the level that it leads to.</summary>
    /// <param name="level">The unit's own; below 0 when it isn't researched.</param>
    /// <param name="next">The same with all that is ordered.</param>
    public static TroopInfo MakeStep(int tribeId, int unit, int level, int next, Building? smithy)
    {
        var reached = Math.Max(next, 0) + 1;
        TroopInfo step = new(tribeId, unit, reached, includeResearchInfo: true) { unitLevel = level };
        step.researchAvailable = next >= 0 && smithy is not null && next < smithy.level;
        if (step.unitInfo is not { } known)
            return step;

        step.upgradeTime = Units.UpgradeSeconds(reached, smithy?.level ?? 0, known.baseTrainingDuration);
        step.upgradeCost = new(Units.UpgradeCost(reached, (known.trainCostObject ?? new()).GetAsArray(), known.upkeepCost));
        return step;
    }

    private IEnumerable<TroopInfo> GetResearchableUnits()
    {
        if (currentVillage?.GetBuilding(TypeId.Smithy) is not { } building)
            yield break;

        foreach (var unit in currentVillage.researchedUnits ?? [])
        {
            var next = unit.level + (smithy?.unitsUnderResearch?.Count(order => order.id == unit.id) ?? 0);
            if (unit.id <= Units.LastImproved && next < Units.HighestLevel)
                yield return MakeStep(currentVillage.tribeId, unit.id, unit.level, next, building);
        }
    }
}
