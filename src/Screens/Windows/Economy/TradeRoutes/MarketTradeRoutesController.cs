/*
 * Keeps the trade routes of the current village's marketplace in lists for the screen, and sends
 * the player's orders about them to the server. CurrentVillageChanged loads and observes the
 * marketplace; its changes lead to UpdateTradeRoutes, which rebuilds the lists from the chosen
 * destination and sub-tab. Ticks live on the routes themselves as isSelected, so code that changes
 * them must call CountSelected or UpdateTradeRoutes afterwards. Pausing shows its result before
 * the server answers and takes it back on failure, while deleting waits for the server and then
 * asks for the marketplace again.
 */
using DODezade.Interfaces;
using DODezade.Utilities;
using RestAPI.Model;

namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>What merchants carry day after day: by destinations, then the routes to one of them.</summary>
public class MarketTradeRoutesController : DetailWindowTabController
{
    public enum SubTab
    {
        Overview,
        ActiveRoutes,
        PausedRoutes,
    }

    private OwnVillage? village;

    [ObservableValue] public Marketplace? marketplace { get; private set => Set(ref field, value); }

    /// <summary>The one that sets out next.</summary>
    [ObservableValue] public TradeRoute? nextRoute { get; private set => Set(ref field, value); }

    /// <summary>
    /// chosenSubTab is computed from this and stores nothing, so its observers have to be told from
    /// here, and only after a real change.
    /// </summary>
    [ObservableValue] public SubTab currentSubTab { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(chosenSubTab)); } }

    /// <summary>The same for the two segments over the routes.</summary>
    [ObservableValue] public int chosenSubTab { get => (int)currentSubTab; set => SetSubTab((SubTab)value); }

    /// <summary>The destination that is looked at; none in the overview.</summary>
    [ObservableValue] public TradeRoutesSet? selectedRoutesSet { get; private set => Set(ref field, value); }

    [ObservableValue] public ObservableList<TradeRoute> activeRoutes { get; } = [];

    [ObservableValue] public ObservableList<TradeRoute> pausedRoutes { get; } = [];

    [ObservableValue] public ObservableList<TradeRoute> visibleRoutes { get; } = [];

    [ObservableValue] public int selectedAmount { get; private set => Set(ref field, value); }

    /// <summary>In spite of its name: the paused ones were chosen last.</summary>
    [ObservableValue] public bool lookingAtActiveRoutes { get; private set => Set(ref field, value); }

    [ObservableValue] public bool showMerchantRow { get; private set => Set(ref field, value); } = true;

    [ObservableValue] public bool showResourceRow { get; private set => Set(ref field, value); } = true;

    [ObservableValue] public int activeFiltersCount { get; private set => Set(ref field, value); }

    /// <summary>
    /// Worked out anew at each reading from the visible routes. Keep the result in a local when the
    /// ticks or the lists change before it is used again.
    /// </summary>
    private List<TradeRoute> Selected => [.. visibleRoutes.Where(static route => route.isSelected)];

    [UICallable]
    public void SelectRouteSet(TradeRoutesSet set)
    {
        (currentSubTab, selectedRoutesSet) = (SubTab.ActiveRoutes, set);
        // Reads both values set above: without a chosen destination the lists of routes would stay
        // empty.
        UpdateTradeRoutes();
    }

    [UICallable]
    public void BackToOverview()
    {
        // The ticks would outlive the lists, since they belong to the routes and not to this view.
        Untick();
        (currentSubTab, selectedRoutesSet) = (SubTab.Overview, null);
        UpdateTradeRoutes();
    }

    [UICallable]
    public void SetSubTab(SubTab tab)
    {
        if (tab == currentSubTab)
            return;
        Untick();
        (currentSubTab, lookingAtActiveRoutes) = (tab, tab == SubTab.PausedRoutes);
        UpdateTradeRoutes();
    }

    [UICallable]
    public void ToggleRouteSelection(TradeRoute route)
    {
        route.isSelected = !route.isSelected;
        CountSelected();
    }

    [UICallable]
    public void ToggleAllRouteSelection()
    {
        // Clears the ticks only when all are set: with 2 of 3 ticked it ticks the third, with 3 of
        // 3 it unticks them all.
        var selects = selectedAmount != visibleRoutes.Count;
        foreach (var route in visibleRoutes)
            route.isSelected = selects;
        CountSelected();
    }

    [UICallable]
    public async Promise TogglePauseOnSelected()
    {
        // Held for the whole call, because Flip unticks these routes and moves them to the other
        // list, after which Selected no longer finds them.
        var changed = Selected;
        if (changed.Count == 0)
            return;
        // Must be built before Flip: it asks for the opposite of enabled, and after the flip that
        // would be the state the server already has.
        var body = new TradeRoutesBulkUpdateRequestBody(
            [.. changed.Select(static route => new TradeRoutesBulkUpdateRequestBodyRoutes(route.id, enabled: !route.enabled))], TradeRoutesBulkUpdateRequestBody.ActionEnum.Traderoute);
        // Shows the outcome at once, without waiting for the answer.
        Flip(stayTicked: false);
        var isDone = false;
        try
        {
            // Stays false when the call throws, so the finally block undoes the flip for an
            // exception just as for a refusal.
            isDone = await Change(body);
        }
        finally
        {
            // Whoever was refused can try the same again.
            if (!isDone)
                Flip(stayTicked: true);
            // One refusal makes Change return false although other routes may have been changed.
            // The flip back covers them all, so the true state has to come from the server.
            marketplace?.Update((int)Marketplace.Query.All);
        }

        void Flip(bool stayTicked)
        {
            // Its own inverse for enabled: a second call restores what the first one changed. That
            // holds only while both calls work on the same list.
            foreach (var route in changed)
                (route.enabled, route.isSelected) = (!route.enabled, stayTicked);
            UpdateTradeRoutes();
        }
    }

    /// <summary>
    /// The popup gets the routes ticked now, but the deletion reads Selected again when it is
    /// confirmed. The ticks therefore have to last until then.
    /// </summary>
    [UICallable]
    public void DeleteSelected() => Opener.ShowPopup<TradeRouteEditDeleteController>(
        DetailWindows.TradeRouteEditDeletePopup, popup => popup.Setup(Selected, selectedRoutesSet?.to, () => ActuallyDeleteSelected().Done()));

    [UICallable]
    public async Promise ActuallyDeleteSelected()
    {
        // Taken before the request, so that ticks changed while it runs don't alter what is
        // deleted.
        var ids = Selected.ConvertAll(static route => route.id);
        if (ids.Count == 0)
            return;
        await StageServiceProvider.Get<IRestApiService>().TradeRoutesApi.TradeRoutesBulkDelete(new(ids, TradeRoutesBulkDeleteRequestBody.ActionEnum.Traderoute));
        Tell("market_tradeRoutes_deleted");
        // Nothing is taken out of the lists here: the deleted routes go when the new data reaches
        // UpdateTradeRoutes.
        marketplace?.Update((int)Marketplace.Query.All);
    }

    [UICallable]
    public void EditSelectedRoutes() => Opener.ShowPopup<TradeRouteEditController>(
        DetailWindows.TradeRouteEditPopup, window => window.Setup(Selected, selectedRoutesSet?.to, () => ActuallyDeleteSelected().Done()));

    [UICallable]
    public void OpenFilterPopup() => Opener.ShowPopup<TradeRouteFilterPopupController>(DetailWindows.TradeRouteFilterPopup, popup =>
    {
        (popup.showMerchantRow, popup.showResourceRow) = (showMerchantRow, showResourceRow);
        // The popup works on its own copies of the two switches; they come back here only through
        // OnClose.
        popup.OnClose = () =>
        {
            (showMerchantRow, showResourceRow) = (popup.showMerchantRow, popup.showResourceRow);
            UpdateFilersCount();
        };
    });

    public void UpdateFilersCount() => activeFiltersCount = (showMerchantRow ? 1 : 0) + (showResourceRow ? 1 : 0);

    public override void OnOpen(int tabNumber)
    {
        base.OnOpen(tabNumber);
        UpdateFilersCount();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
        Untick();
        CountSelected();
    }

    internal static void Tell(string key) =>
        Toasts.Success(key);

    /// <summary>The answer tells for each route whether it was changed. Says how it went; false when one was refused.</summary>
    internal static async Promise<bool> Change(TradeRoutesBulkUpdateRequestBody body)
    {
        var answer = await StageServiceProvider.Get<IRestApiService>().TradeRoutesApi.TradeRoutesBulkUpdate(body);
        // Looks for the first route with an error text and shows only that one, even if several
        // were refused. An exception from the request itself is left to the caller.
        if (answer.ResponseBody?.Routes?.Find(static route => !string.IsNullOrEmpty(route.Error)) is { Error: { } refusal })
        {
            Toasts.Show(refusal.DecodeBrowserHtmlString(), ToastMessageType.Error);
            return false;
        }

        Tell("market_tradeRoutes_updated");
        return true;
    }

    private void CurrentVillageChanged(OwnVillage newVillage)
    {
        village = newVillage;
        // The old marketplace has to be let go before the field is replaced, or its changes would
        // go on rebuilding the lists of the new village.
        StopObserving(marketplace);
        marketplace = Marketplace.GetFromOwnVillageMarketplace(forceRefresh: true, village.id);
        ObserveWhole(marketplace, UpdateTradeRoutes, deepObserve: true, instantlyCallWhenFilled: true);
    }

    /// <summary>An order is for what the player sees ticked, never for what he ticked the last time.</summary>
    private void Untick()
    {
        foreach (var route in (marketplace?.tradeRoutes ?? []).SelectMany(static set => set.routes ?? []))
            route.isSelected = false;
    }

    private void CountSelected() => selectedAmount = visibleRoutes.Count(static route => route.isSelected);

    private void UpdateTradeRoutes()
    {
        if (marketplace?.tradeRoutes is not { } sets)
            return;
        // The open destination can be missing from new data, for instance after its last route was
        // deleted. BackToOverview clears the choice and calls this method again, which then passes
        // this check, so it doesn't go round in circles.
        if (selectedRoutesSet is { } open && !sets.Contains(open))
        {
            BackToOverview();
            return;
        }

        // With now at 100 and departures at 90, 100 and 130, the next route is the one at 130, and
        // the one at 90 causes the update below. Without a later departure nextRoute becomes null.
        var now = GameHelper.GetTimestamp();
        // In a destination only its own routes count for the next departure; with none chosen,
        // those of all destinations do.
        var running = (selectedRoutesSet is { } shown ? [shown] : sets.ToList()).SelectMany(static set => set.routes ?? []).Where(static route => route.enabled).ToList();
        nextRoute = running.Where(route => route.departureAt > now).MinBy(static route => route.departureAt);
        // The device slept through a departure: only the server knows the next one.
        if (running.Exists(route => route.departureAt < now))
            marketplace.Update((int)Marketplace.Query.All);

        // Without a chosen destination both lists are emptied.
        activeRoutes.SyncWith([.. (selectedRoutesSet?.routes ?? []).Where(static route => route.enabled)]);
        pausedRoutes.SyncWith([.. (selectedRoutesSet?.routes ?? []).Where(static route => !route.enabled)]);
        visibleRoutes.SyncWith(currentSubTab == SubTab.ActiveRoutes ? [.. activeRoutes] : [.. pausedRoutes]);
        // Routes may have entered or left the visible list, and the count covers only those in it.
        CountSelected();
    }
}
