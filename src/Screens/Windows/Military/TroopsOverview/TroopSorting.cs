/*
 * Decides which orders a list of movements offers and translates the chosen one into a
 * MovingTroopsSortOrder. For picks the options by category; lists of standing troops get none. The
 * custom list starts with the two arrival orders and adds more only if the filters agree: outgoing
 * attacks with outgoing reinforcements add both orders by sending time, incoming attacks alone add
 * Flagged, and a mix of outgoing and incoming attacks adds nothing, just as no filter does.
 */
using static DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.RallyPointTroopsOverviewDetailsController;
using static DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.RallyPointTroopsOverviewItem;

namespace DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;

/// <summary>The orders in which movements can be read.</summary>
public static class TroopSorting
{
    /// <summary>The first one is the usual one.</summary>
    public static SortingOption[] For(Category category, IReadOnlyCollection<FilterOption>? filters) => category switch
    {
        Category.IncomingAttacksAndRaids => [SortingOption.EarliestArriving, SortingOption.LastArriving, SortingOption.Flagged],
        Category.OutgoingAttacksAndRaids or Category.OutgoingReinforcements =>
            [SortingOption.RecentlySent, SortingOption.OldestSent, SortingOption.EarliestArriving, SortingOption.LastArriving],
        Category.ReturningTroops or Category.IncomingReinforcement => [SortingOption.EarliestArriving, SortingOption.LastArriving],
        Category.AdvancedCustomDetails => [SortingOption.EarliestArriving, SortingOption.LastArriving, .. ForAll(filters)],
        _ => [],
    };

    /// <summary>
    /// EarliestArriving has no arm of its own and comes out of the last one, so an option added
    /// without an arm would silently sort by earliest arrival.
    /// </summary>
    public static MovingTroopsSortOrder OrderOf(SortingOption option) => option switch
    {
        SortingOption.Flagged => MovingTroopsSortOrder.markerStatusDesc,
        SortingOption.LastArriving => MovingTroopsSortOrder.latestArrivingFirst,
        SortingOption.RecentlySent => MovingTroopsSortOrder.latestSentFirst,
        SortingOption.OldestSent => MovingTroopsSortOrder.earliestSentFirst,
        _ => MovingTroopsSortOrder.earliestArrivingFirst,
    };

    // What only some movements have can't put all of them in order.
    private static SortingOption[] ForAll(IReadOnlyCollection<FilterOption>? filters) =>
        filters is not { Count: > 0 } ? []
        : filters.All(static filter => filter is FilterOption.OutgoingAttacksAndRaids or FilterOption.OutgoingReinforcements) ? [SortingOption.RecentlySent, SortingOption.OldestSent]
        : filters.All(static filter => filter == FilterOption.IncomingAttacksAndRaids) ? [SortingOption.Flagged]
        : [];
}
