/*
 * Picks the query that feeds a category of the troops overview. Lists of movements get the sorting
 * passed on, lists of standing troops take none, and the filters count for AdvancedCustomDetails
 * alone, where null stands for movements of all kinds. Create makes a new query at each call, so
 * two lists don't share their TroopLines.
 */
using DODezade.Scripts.DataManagementHelpers;
using static DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.RallyPointTroopsOverviewItem;

namespace DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.TroopsPagination.TroopsPaginatedData;

public interface ITroopsPaginatedDataQueryFactory
{
    /// <param name="sorting">A number of <see cref="MovingTroopsSortOrder"/>; -1 for the usual order.</param>
    /// <param name="filters">Numbers of <see cref="MovingTroopsType"/>, for the detailed view only.</param>
    IPaginatedDataQuery<RallyPointTroopsOverviewDetailsItem> Create(Category category, int sorting, int[]? filters);
}

public class TroopsPaginatedDataQueryFactory : ITroopsPaginatedDataQueryFactory
{
    /// <summary>
    /// Incoming attacks, returning troops and incoming reinforcements use the same class and differ
    /// in the one MovingTroopsType they pass. A new category needs an arm here, or opening it
    /// throws an InvalidOperationException.
    /// </summary>
    public IPaginatedDataQuery<RallyPointTroopsOverviewDetailsItem> Create(Category category, int sorting, int[]? filters) => category switch
    {
        Category.IncomingAttacksAndRaids => new IncomingTroopsPaginatedDataQuery(MovingTroopsType.INCOMING_ATTACK, sorting),
        Category.OutgoingAttacksAndRaids => new OutgoingAttacksPaginatedDataQuery(sorting),
        Category.ReturningTroops => new IncomingTroopsPaginatedDataQuery(MovingTroopsType.INCOMING_RETURNING, sorting),
        Category.OwnTroopsInVillage => new StandingAtTownTroopsPaginatedDataQuery(
            [StandingAtTownTroopsType.OWN, StandingAtTownTroopsType.OASIS_OWN, StandingAtTownTroopsType.NATURE]),
        Category.ForeignTroopsInVillage => new StandingAtTownTroopsPaginatedDataQuery(
            [StandingAtTownTroopsType.SUPPORT, StandingAtTownTroopsType.CAPTURED, StandingAtTownTroopsType.OASIS_SUPPORT]),
        Category.TroopsInOtherVillagesOrOases => new TroopsInOtherVillagesOrOasesPaginatedDataQuery(),
        Category.IncomingReinforcement => new IncomingTroopsPaginatedDataQuery(MovingTroopsType.INCOMING_REINFORCEMENT, sorting),
        Category.OutgoingReinforcements => new OutgoingReinforcementsPaginatedDataQuery(sorting),
        Category.AdvancedCustomDetails => new MovingTroopDataQuery(filters, sorting),
        _ => throw new InvalidOperationException($"Unknown category {category}!"),
    };
}
