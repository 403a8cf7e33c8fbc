/*
 * Fills the first page with one item for each of eight categories, taken from the shared
 * TroopsMovementOverview. OnEnabled fetches that object, asks it to update and observes its
 * movementInfos; each notification runs SetTroopsInfoForCategories, which passes every category to
 * InitTroopsItem. Items are created once and then updated in place, so whoever holds one sees the
 * new values. OnDisabled ends the observation.
 */
using DODezade.Utilities;
using static DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.RallyPointTroopsOverviewItem;

namespace DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;

/// <summary>The first page: how many troops of each kind there are, and when the first arrive.</summary>
public class TroopsOverviewCategoriesController : VDMViewModel
{
    private TroopsMovementOverview? troopsMovementOverview;

    [ObservableValue] public ObservableDictionary<Category, RallyPointTroopsOverviewItem> rallyPointTroopsOverviewItems { get; } = [];

    public void SetTroopsInfoForCategories()
    {
        // Both come with the first answer.
        if (troopsMovementOverview is not { troopsOverview: { } powers, movementInfos.Count: > 0 })
            return;
        // Held back until all eight are in, so that observers of the dictionary are not called for
        // each item added.
        rallyPointTroopsOverviewItems.StopNotifying();
        AddMovingCategory(Category.IncomingAttacksAndRaids);
        AddMovingCategory(Category.OutgoingAttacksAndRaids);
        AddMovingCategory(Category.ReturningTroops);
        AddStaticCategory(Category.OwnTroopsInVillage, powers.ownTroopsPower);
        AddStaticCategory(Category.ForeignTroopsInVillage, powers.foreignTroopsPower);
        AddStaticCategory(Category.TroopsInOtherVillagesOrOases, powers.standingOutOfTownPower);
        AddMovingCategory(Category.IncomingReinforcement);
        AddMovingCategory(Category.OutgoingReinforcements);
        rallyPointTroopsOverviewItems.ResumeNotifying();
    }

    public void AddMovingCategory(Category category)
    {
        // First throws when no entry has this type, so the answer must hold one for each moving
        // category.
        var info = troopsMovementOverview!.movementInfos.First(info => info.type == category);
        InitTroopsItem(category, new() { amount = info.amount }, info.firstArriving ?? -1);
    }

    /// <summary>
    /// Standing troops have no arrival, hence the fixed -1.
    /// </summary>
    public void AddStaticCategory(Category category, TroopsPower? powerObject) => InitTroopsItem(category, powerObject, firstArrivalTime: -1);

    public RallyPointTroopsOverviewItem InitTroopsItem(Category troopOverviewItemCategory, TroopsPower? powerObject, int firstArrivalTime)
    {
        if (!rallyPointTroopsOverviewItems.TryGetValue(troopOverviewItemCategory, out var item))
            rallyPointTroopsOverviewItems.Add(troopOverviewItemCategory, item = new());
        // Must precede UpdateIsStandingTroop, which reads the category.
        item.overviewItemCategory = troopOverviewItemCategory;
        item.UpdateIsStandingTroop();
        item.power = powerObject;
        // A category with nothing in it is hidden: a null power or three zeros hide it, while a
        // defence of 40 alone is enough to show it.
        item.visible = item.clickable = powerObject is not null && (powerObject.attack > 0 || powerObject.defence > 0 || powerObject.amount > 0);
        item.firstArrivalTime = firstArrivalTime;
        return item;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        troopsMovementOverview = TroopsMovementOverview.Get();
        troopsMovementOverview.Update(0);
        // The direct call that follows shows data already at hand, without waiting for the next
        // notification.
        troopsMovementOverview.ObservePropertyByName(nameof(TroopsMovementOverview.movementInfos), SetTroopsInfoForCategories);
        SetTroopsInfoForCategories();
    }

    protected override void OnDisabled()
    {
        troopsMovementOverview?.StopObserving(nameof(TroopsMovementOverview.movementInfos), SetTroopsInfoForCategories);
        base.OnDisabled();
    }
}
