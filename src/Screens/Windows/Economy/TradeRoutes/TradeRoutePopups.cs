/*
 * Keeps the state behind two popups. In the filter popup each toggle flips a flag that the page
 * observes, and OnClose tells the opener when the popup is disabled. The deletion prompt must get
 * its routes, destination and callback through Setup; confirming then runs that callback, as the
 * prompt deletes nothing itself.
 */
namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>Which lines the rows of routes have.</summary>
public class TradeRouteFilterPopupController : DetailWindowController
{
    [ObservableValue] public bool showMerchantRow { get; set => Set(ref field, value); }

    [ObservableValue] public bool showResourceRow { get; set => Set(ref field, value); }

    /// <summary>Called each time the popup goes.</summary>
    public Action? OnClose { get; set; }

    [UICallable]
    public void ToggleMerchants() => showMerchantRow = !showMerchantRow;

    [UICallable]
    public void ToggleResources() => showResourceRow = !showResourceRow;

    protected override void OnDisabled()
    {
        base.OnDisabled();
        OnClose?.Invoke();
    }
}

/// <summary>Asks before routes are deleted.</summary>
public class TradeRouteEditDeleteController : DetailWindowController
{
    private Action? afterConfirmCallback;

    [ObservableValue] public ObservableList<TradeRoute> tradeRoutes { get; } = [];

    [ObservableValue] public Destination? destination { get; private set => Set(ref field, value); }

    public void Setup(IReadOnlyList<TradeRoute> routes, Destination? to, Action callback)
    {
        tradeRoutes.SyncWith([.. routes]);
        (destination, afterConfirmCallback) = (to, callback);
    }

    [UICallable]
    public void ConfirmDeletion()
    {
        // Hiding comes before the callback, which carries out the deletion; closing the prompt in
        // any other way leaves the callback uncalled.
        Hide();
        afterConfirmCallback?.Invoke();
    }
}
