/*
 * Two popups that edit trade routes. The first gathers what the given routes have in common, lets
 * the player change it, and sends one bulk update in which values that still differ are left out.
 * The second edits only the amounts of goods and hands them back through the callback given to its
 * Setup. Call Setup on either before it is used: it fills the values and observes the merchants'
 * data, from which CountMerchants works out how many are needed.
 */
using DODezade.Scripts.DataManagementHelpers;
using RestAPI.Model;

namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>Changes one or several routes to one destination together.</summary>
public class TradeRouteEditController : DetailWindowController
{
    /// <summary>
    /// Lies outside the range 1 to 3 of SetRepeatAmount, so ConfirmUpdate can tell it from a choice
    /// by asking for more than 0.
    /// </summary>
    private const int Differing = -1;

    private MerchantsInfo? merchantsInfo;
    private Action? deleteCallback;

    [ObservableValue] public ObservableList<TradeRoute> tradeRoutes { get; } = [];

    [ObservableValue] public Destination? destination { get; private set => Set(ref field, value); }

    [ObservableValue] public bool desiredPausedState { get; set => Set(ref field, value); }

    [ObservableValue] public bool allResourceAmountsSame { get; private set => Set(ref field, value); }

    [ObservableValue] public ResourceAmounts? resourceAmounts { get; private set => Set(ref field, value); }

    /// <summary>-1 while the routes differ.</summary>
    [ObservableValue] public int desiredRepeats { get; set => Set(ref field, value); }

    [ObservableValue] public int requiredMerchants { get; private set => Set(ref field, value); }

    [ObservableValue] public int totalMerchants { get; private set => Set(ref field, value); }

    [ObservableValue] public int capacityTotal { get; private set => Set(ref field, value); }

    /// <summary>Where the routes lead from now on.</summary>
    [ObservableValue] public TradeRouteInfoModel tradeRouteInfo { get; } = new();

    /// <summary>The page for the destination is open.</summary>
    [ObservableValue] public bool isChangingTarget { get; private set => Set(ref field, value); }

    public void Setup(IReadOnlyList<TradeRoute> routes, Destination? to, Action callback)
    {
        // Marks a new use of the window; ConfirmUpdate compares against it through Begun and
        // HideIfStill.
        BeginAnew();
        (destination, deleteCallback, isChangingTarget) = (to, callback, false);
        // Copied into this window's own list, so ConfirmUpdate works on the routes given here,
        // whatever is ticked in the list behind it later.
        tradeRoutes.SyncWith([.. routes]);
        (allResourceAmountsSame, resourceAmounts, desiredRepeats) = (true, null, Differing);
        if (routes.Count > 0)
        {
            // The first route is the measure for goods and repeats. Routes repeating 2, 2 and 2
            // give 2, while 2, 3 and 2 give Differing.
            var first = routes[0].resourceAmounts;
            (resourceAmounts, desiredPausedState) = (new(first), !routes[^1].enabled);
            allResourceAmountsSame = routes.All(route => EqualityComparer<ResourceAmounts?>.Default.Equals(route.resourceAmounts, first));
            desiredRepeats = routes.All(route => route.repeat == routes[0].repeat) ? routes[0].repeat : Differing;
        }

        StopObserving(merchantsInfo);
        var market = OwnVillage.GetCurrent()?.GetBuilding(Generated.GraphQL.Building.TypeId.Marketplace);
        // Counts one merchant for each level of the marketplace, and none without one.
        totalMerchants = market?.level ?? 0;
        merchantsInfo = market is null ? null : MerchantsInfo.Get(market.id);
        ObserveWhole(merchantsInfo, CountMerchants, deepObserve: true, instantlyCallWhenFilled: true);
    }

    /// <summary>
    /// Values outside are drawn to the nearest end: 0 becomes 1 and 5 becomes 3. The player can't
    /// get back to Differing this way.
    /// </summary>
    [UICallable]
    public void SetRepeatAmount(int amount) => desiredRepeats = Math.Clamp(amount, 1, 3);

    /// <summary>
    /// Confirmed amounts are meant for all the routes, so allResourceAmountsSame becomes true even
    /// if they differed before; only then does ConfirmUpdate send them.
    /// </summary>
    [UICallable]
    public void OpenResourcesPopup() => Opener.ShowPopup<TradeRouteEditResourcesController>(
        DetailWindows.TradeRouteEditResourcesPopup, popup => popup.Setup(resourceAmounts, () =>
        {
            (resourceAmounts, allResourceAmountsSame) = (new(popup.resourceAmounts), true);
            CountMerchants();
        }));

    /// <summary>
    /// The callback handed to Setup does the deleting; this window only closes itself first.
    /// </summary>
    [UICallable]
    public void OpenDeletePopup() => Opener.ShowPopup<TradeRouteEditDeleteController>(
        DetailWindows.TradeRouteEditDeletePopup, popup => popup.Setup([.. tradeRoutes], destination, () =>
        {
            Hide();
            deleteCallback?.Invoke();
        }));

    /// <summary>Chooses another destination for the routes.</summary>
    [UICallable]
    public void ChangeTarget() => isChangingTarget = true;

    [UICallable]
    public async Promise ConfirmUpdate()
    {
        var (begun, changed) = (Begun, tradeRoutes.ToList());
        // Null unless the page for the destination was opened and holds a valid village. Setup
        // closes that page, so a village left from an earlier use isn't sent unasked.
        var target = isChangingTarget && tradeRouteInfo is { targetValid: true, targetVillage: { } village } ? new TradeRoutesUpdateRequestBodyTargetCoordinates(village.x, village.y) : null;
        // Null while the routes carry different goods, so that one route's amounts don't overwrite
        // those of the others.
        var goods = allResourceAmountsSame && resourceAmounts is { } same ? new TradeRoutesBulkUpdateRequestBodyResources(same.wood, same.clay, same.iron, same.crop) : null;
        var isDone = await MarketTradeRoutesController.Change(new(
            [.. changed.Select(route => new TradeRoutesBulkUpdateRequestBodyRoutes(
                route.id,
                targetCoordinates: target,
                resources: goods,
                deliveries: desiredRepeats > 0 ? (TradeRoutesBulkUpdateRequestBodyRoutes.DeliveriesEnum)desiredRepeats : null,
                enabled: !desiredPausedState))],
            TradeRoutesBulkUpdateRequestBody.ActionEnum.Traderoute));
        // Comes before the check, since some routes may have been changed although another was
        // refused.
        Marketplace.GetFromOwnVillageMarketplace(forceRefresh: true, OwnPlayer.Get().currentVillageId);
        if (!isDone)
            return;
        // Done only after success: after a refusal the window stays open and the ticks remain for
        // another try.
        changed.ForEach(static route => route.isSelected = false);
        HideIfStill(begun);
    }

    private void CountMerchants()
    {
        // With 10 merchants and a capacity of 500 the total is 5000. Until the merchants' data is
        // there, it is 0.
        capacityTotal = totalMerchants * (int)(merchantsInfo?.capacity ?? 0);
        requiredMerchants = Merchants.NeededFor(resourceAmounts?.sum ?? 0, merchantsInfo) ?? 0;
    }
}

/// <summary>What the merchants of a route carry.</summary>
public class TradeRouteEditResourcesController : DetailWindowController
{
    private Action? afterConfirmCallback;

    /// <summary>
    /// The same object for the life of the window: Setup fills it with new values, and the opener
    /// reads it in its callback.
    /// </summary>
    [ObservableValue] public ResourceAmounts resourceAmounts { get; } = new();

    [ObservableValue] public int requiredMerchants { get; private set => Set(ref field, value); }

    [ObservableValue] public MerchantsInfo? merchantsInfo { get; private set => Set(ref field, value); }

    public void Setup(ResourceAmounts? resources, Action callback)
    {
        // Both are released before the values change, so CountMerchants doesn't run with new goods
        // and the old marketplace's merchants.
        StopObserving(merchantsInfo);
        StopObserving(resourceAmounts);
        resourceAmounts.Set(new ResourceAmounts(resources));
        afterConfirmCallback = callback;
        merchantsInfo = OwnVillage.GetCurrent()?.GetBuilding(Generated.GraphQL.Building.TypeId.Marketplace) is { } market ? MerchantsInfo.Get(market.id) : null;
        ObserveWhole(merchantsInfo, CountMerchants, deepObserve: true, instantlyCallWhenFilled: true);
        ObserveWhole(resourceAmounts, CountMerchants, deepObserve: true, instantlyCallWhenFilled: true);
    }

    /// <param name="resourceType">1 to 4.</param>
    [UICallable]
    public void AddOneCapacityToResource(int resourceType) => resourceAmounts.Add(resourceType, (int)(merchantsInfo?.capacity ?? 0), updateAmountArray: true);

    [UICallable]
    public void ConfirmResources()
    {
        // The callback reads the amounts from this popup, so it runs before the popup is hidden.
        afterConfirmCallback?.Invoke();
        Hide();
    }

    private void CountMerchants()
    {
        // Brings the sum up to date first, because the number of merchants is worked out from it.
        resourceAmounts.UpdateAmountAndSum();
        requiredMerchants = Merchants.NeededFor(resourceAmounts.sum, merchantsInfo) ?? 0;
    }
}
