/*
 * Adds up stock and production of all villages and sorts the village list as the player chooses.
 * GatherVillageInformation runs when the page opens or the list changes: it applies the chosen
 * order again and recalculates the sums, which a repeated call also does while the page is
 * enabled. The order is applied to the main controller's own list and not to a copy, so OnDisabled
 * sets it back for the other pages.
 */
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.UIComponents.Windows.VillageOverview;

/// <summary>What lies in the stores of all villages, and which of them needs its owner first.</summary>
public class VillageOverviewResourcesController : VillageOverviewTabController
{
    /// <summary>
    /// The place of crop in additionalInfo, counted from 0.
    /// </summary>
    private const int Crop = 3;

    public enum SortBy
    {
        None = 0,
        VillageList = 1,
        GranaryLowest = 2,
        GranaryHighest = 3,
        WarehouseLowest = 4,
        WarehouseHighest = 5,
        NegativeProduction = 6,
    }

    [ObservableValue] public ResourceAmounts resourceSum { get; private set => Set(ref field, value); } = new();

    [ObservableValue] public ResourceAmounts productionSum { get; private set => Set(ref field, value); } = new();

    /// <summary>A value of <see cref="SortBy"/>.</summary>
    [ObservableValue]
    public int sorting
    {
        get;
        set
        {
            // Set tells whether the value has changed, so choosing the same order twice sorts
            // once. New rows therefore need the direct call in GatherVillageInformation.
            if (Set(ref field, value))
                SortingChanged();
        }
    } = (int)SortBy.VillageList;

    protected override void GatherVillageInformation(bool forceFetch)
    {
        if (forceFetch)
        {
            // The results aren't used here; one request goes out for each village, and only when
            // the base class says that a fetch is due.
            foreach (var row in mainController?.ownVillages ?? [])
                Marketplace.GetFromOwnVillageMarketplace(forceRefresh: true, row.ownVillage!.id, Marketplace.Query.OnlyInfos);
        }

        SortingChanged();
        UpdateAllVillageValues();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        RepeatedCallHelper.RepeatedCalling(UpdateAllVillageValues, 5.0, Node);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        RepeatedCallHelper.StopRepeatedCalling(UpdateAllVillageValues);
        // All pages show the same list.
        sorting = (int)SortBy.VillageList;
    }

    private void UpdateAllVillageValues()
    {
        if (mainController is null)
            return;
        // The sums start from zero in new objects and are published at the end. Adding to the
        // published ones would count each village again at every run.
        var (stock, production) = (new ResourceAmounts(), new ResourceAmounts());
        foreach (var row in mainController.ownVillages)
        {
            // Runs before the check, so a row without resources is updated too and is only left
            // out of the sums.
            row.UpdateResourceValues();
            if (row.ownVillage?.resources is not { } resources)
                continue;
            stock.Add(resources.growingAmounts);
            production.Add(resources.productionAmounts);
        }

        (resourceSum, productionSum) = (stock, production);
    }

    private void SortingChanged()
    {
        // The two "highest" orders are the "lowest" ones with a and b exchanged.
        // NegativeProduction puts the smallest crop balance first, -20 before 15, and a missing
        // one counts as 0. None or an unknown number gives null, which leaves the list in its
        // present order.
        Comparison<OwnVillageWithOverviewInfos>? comparison = (SortBy)sorting switch
        {
            SortBy.VillageList => static (a, b) => (a.ownVillage?.sortIndex ?? 0) - (b.ownVillage?.sortIndex ?? 0),
            SortBy.GranaryLowest => ByGranary,
            SortBy.GranaryHighest => static (a, b) => ByGranary(b, a),
            SortBy.WarehouseLowest => ByWarehouse,
            SortBy.WarehouseHighest => static (a, b) => ByWarehouse(b, a),
            SortBy.NegativeProduction => static (a, b) => (a.ownVillage?.resources?.cropBalance ?? 0).CompareTo(b.ownVillage?.resources?.cropBalance ?? 0),
            _ => null,
        };
        if (comparison is not null)
            mainController?.SortVillageList(comparison);
    }

    /// <summary>
    /// Sorts by the time at which the granary needs attention, the earliest first. Production 0
    /// counts as int.MaxValue and comes last, while a village without crop data counts as 0 and
    /// comes first.
    /// </summary>
    private static int ByGranary(OwnVillageWithOverviewInfos a, OwnVillageWithOverviewInfos b) => GranaryLastsUntil(a).CompareTo(GranaryLastsUntil(b));

    /// <summary>Full or empty, the village needs its owner then; never where everybody eats just what grows.</summary>
    private static int GranaryLastsUntil(OwnVillageWithOverviewInfos row) =>
        row.ownVillage?.resources?.additionalInfo.ElementAtOrDefault(Crop) is not { } crop ? 0 : crop.production == 0 ? int.MaxValue : crop.timeWhenFull;

    /// <summary>
    /// The village with more full resource types comes first: 2 against 0 gives 0 - 2 = -2, so a
    /// leads. Only with equal numbers does the earlier firstResourceCapacityFull decide.
    /// </summary>
    private static int ByWarehouse(OwnVillageWithOverviewInfos a, OwnVillageWithOverviewInfos b) => a.resourceTypesFull != b.resourceTypesFull
        ? b.resourceTypesFull - a.resourceTypesFull
        : a.firstResourceCapacityFull.CompareTo(b.firstResourceCapacityFull);
}
