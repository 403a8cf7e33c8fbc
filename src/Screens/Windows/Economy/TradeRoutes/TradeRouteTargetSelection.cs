/*
 * Adapts the general target selection to trade routes: it narrows which villages are allowed,
 * copies the outcome of each check into the shared tradeRouteInfo, and passes a confirmed village
 * to the parent that adds routes. When enabled, it shows the destination of a route being edited
 * and fetches the artefact lists anew, since those decide whether a friend's village is allowed.
 */
using System.Globalization;

namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>Routes lead to one's own villages, and to those of friends that hold an artefact or build the wonder.</summary>
public class TradeRouteTargetSelection : SendResourcesTargetSelectionController
{
    private static readonly int[] Intervals = [1, 2, 3, 4, 6, 8, 12, 24];

    [ObservableValue] public TradeRouteInfoModel? tradeRouteInfo { get; set => Set(ref field, value); }

    [UICallable]
    public void SetIntervalString(string text)
    {
        // Parsed with the invariant culture, so the player's language doesn't affect how the
        // page's text is read.
        if (!int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var interval))
            throw new ArgumentException("Invalid number", nameof(text));
        // All of these divide 24, so a route runs at the same hours each day: 8 gives three runs,
        // 24 gives one.
        if (!Intervals.Contains(interval))
            throw new ArgumentException("Selected interval is invalid", nameof(text));
        tradeRouteInfo?.repeatEvery = interval;
    }

    /// <param name="isStart">1 for the time of departure.</param>
    [UICallable]
    public void SetTimeType(int isStart) => tradeRouteInfo?.timeIsStartTime = isStart == 1;

    public override void DoAfterChangeChecks()
    {
        base.DoAfterChangeChecks();
        // Both values are results of the base check, so they are copied after it; before it they
        // would be those of the previous target.
        tradeRouteInfo?.targetVillage = targetVillage;
        tradeRouteInfo?.targetValid = enableConfirmButton;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (GetParentViewModel<TradeRouteEditController>()?.destination is { } destination)
            ShowDestination(destination.id).Done();
        RefreshArtefacts().Done();
    }

    /// <summary>
    /// Null means that the village is allowed, otherwise the result is the key of a text. An own
    /// village passes at once; a friendly one needs the wonder or an artefact as well.
    /// </summary>
    protected override string? ObstacleTo(Village village) =>
        relationToTarget == TargetRelation.Own || (relationToTarget >= TargetRelation.Friendly && (village.isWW || HoldsArtefact(village)))
            ? null
            : "market_tradeRoutes_invalidTarget";

    protected override void Confirm(Village village) => GetParentViewModel<TradeRouteAddController>()?.SelectTradeRouteTarget(village);

    private static bool HoldsArtefact(Village village) =>
        Artefact.CollectionGetByLargeArtefacts().Concat(Artefact.CollectionGetBySmallArtefacts()).Any(artefact => artefact?.village?.id == village.id);

    /// <summary>Routes that exist lead somewhere: whoever only looks leaves them there.</summary>
    private async Promise ShowDestination(int id)
    {
        var village = await Village.PromiseGet(id, forceFetch: false);
        // The answer may come late: it is dropped if the tab has stopped, a place has been chosen
        // meanwhile, or the popup now edits a route to another village.
        if (IsRunning && !HasPlace && GetParentViewModel<TradeRouteEditController>()?.destination?.id == id)
            Setup(village);
    }

    // They change hands, and the lists may be as old as the login.
    private async Promise RefreshArtefacts()
    {
        // Started without awaiting, so that both requests run side by side.
        var large = Artefact.PromiseCollectionGetByLargeArtefacts(forceFetch: true);
        await Artefact.PromiseCollectionGetBySmallArtefacts(forceFetch: true);
        await large;
        // HoldsArtefact reads the lists just fetched, so a village judged by the old ones has to
        // be checked once more.
        CheckAgain();
    }
}
