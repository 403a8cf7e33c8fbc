/*
 * Takes the player from a target village through the goods to a confirmation, then sends the
 * merchants with a two-step request. Entering a village resets the choices and fetches its market;
 * merchants and stock together give the maximum for each good. Changes to the observed selection
 * run through ResourcesChanged, which clamps the amounts and works out merchants, overflow and
 * validity. Until the merchants info has arrived nothing is counted, so those handlers return
 * early. The chosen target decides only the travel time and what would overflow there.
 */
using DODezade.Scripts.DataManagementHelpers;
using RestAPI.Model;
using Velmora.Game.Backend.Rest;

namespace DODezade.UIComponents.Windows.MarketplaceBuilding;

/// <summary>Sends merchants to another village: whereto, what, and a last look before they go.</summary>
public class SendResourcesController : DetailWindowController
{
    public enum Step
    {
        TargetSelection,
        ResourceSelection,
        Confirmation,
    }

    /// <summary>More runs than he had a right to when he chose them.</summary>
    private int wantedRuns;

    /// <summary>
    /// The village that the merchants leave from, set by InitForCurrentVillage and null before
    /// that; a late market answer is checked against this very object.
    /// </summary>
    protected OwnVillage? village { get; private set; }

    [ObservableValue] public Village? targetVillage { get; private set => Set(ref field, value); }

    [ObservableValue] public Step currentStep { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(step)); } }

    /// <summary>The same as a number, for the row of steps; it leads back only.</summary>
    [ObservableValue]
    public int step
    {
        get => (int)currentStep;
        // Takes only a smaller number: from Confirmation (2) a 0 or 1 goes back, while 2 or more
        // is ignored. Going forward needs SelectTarget or SetCurrentStep.
        set
        {
            if (value < step)
                SetCurrentStep(value);
        }
    }

    [ObservableValue] public ResourceAmounts selectedResources { get; private set => Set(ref field, value); } = new();

    [ObservableValue] public ResourceAmounts maxResources { get; private set => Set(ref field, value); } = new();

    /// <summary>How often the merchants go. Who wants more than he may is offered what opens it.</summary>
    [ObservableValue]
    public int repeatAmount
    {
        get;
        set
        {
            // With a limit of 1, a wish for 2 leaves the value alone, is kept in wantedRuns and
            // opens the offer. An allowed number forgets any earlier wish.
            if (value <= MerchantRuns.Most)
            {
                wantedRuns = 0;
                Set(ref field, value);
                return;
            }

            wantedRuns = value;
            MerchantRuns.OfferMore(value);
            // The value hasn't changed, so nothing else would tell the page; without this a
            // control could go on showing the refused number.
            NotifyObservers(nameof(repeatAmount));
        }
    } = 1;

    [ObservableValue] public int requiredMerchants { get; private set => Set(ref field, value); }

    /// <summary>One way, in seconds.</summary>
    [ObservableValue] public int duration { get; private set => Set(ref field, value); }

    [ObservableValue] public bool resourceSelectionValid { get; private set => Set(ref field, value); }

    /// <summary>All that are needed; those on their way count when goods are chosen, but can't leave now.</summary>
    [ObservableValue] public bool areMerchantsAtHome { get; private set => Set(ref field, value); }

    /// <summary>What the stores of the player's own village there have no room for now, and would be lost.</summary>
    [ObservableValue] public int tooMuch { get; private set => Set(ref field, value); }

    [ObservableValue] public string errorMessage { get; protected set => Set(ref field, value); } = "";

    [ObservableValue] public MerchantsInfo? merchantsInfo { get; private set => Set(ref field, value); }

    [UICallable]
    public void SelectTarget(Village targetVillage)
    {
        (this.targetVillage, currentStep) = (targetVillage, Step.ResourceSelection);
        if (village is null)
            return;
        var rules = BootstrapData.Get();
        // Distance over speed gives hours, times 3600 seconds: distance 10 at speed 16 makes 2250.
        // A tribe that isn't found has speed 0, and the duration becomes 0 instead of a division
        // by zero.
        var speed = rules.tribes?.Find(tribe => tribe.id == village.tribeId)?.merchantSpeed ?? 0;
        var distance = DODezade.Utilities.MapIdUtility.GetDistance((village.x, village.y), (targetVillage.x, targetVillage.y), rules);
        duration = speed > 0 ? (int)MathF.Ceiling(distance / speed * 3600) : 0;
        // Goods that were chosen for another village stay.
        tooMuch = CountTooMuch();
    }

    /// <param name="resourceType">1 to 4; 0 for none.</param>
    [UICallable]
    public void AddOneCapacityToResource(int resourceType)
    {
        // Adds one merchant's full load, without its fraction. The total may pass the maximum
        // here; ResourcesChanged brings it down again.
        if (merchantsInfo is { } info)
            selectedResources.Add(resourceType, (int)info.capacity, updateAmountArray: true);
    }

    [UICallable]
    public void SetRepeatAmount(int newAmount) => repeatAmount = Math.Clamp(newAmount, 1, 3);

    [UICallable]
    public void SetCurrentStep(int newStep) => currentStep = (Step)newStep;

    [UICallable]
    public async Promise ConfirmSend()
    {
        var market = StageServiceProvider.Get<IRestApiService>().MarketplaceApi;
        var body = new SendResourcesRequestBody(
            SendResourcesRequestBody.ActionEnum.Traderoute,
            new(selectedResources.wood, selectedResources.clay, selectedResources.iron, selectedResources.crop),
            new(targetVillage!.x, targetVillage.y),
            repeatAmount,
            useTradeShips: false);
        // Both are kept before the wait because the player may change village or close the window
        // meanwhile: the stock to refresh is that of the sender, and only the same opening may be
        // hidden.
        var (home, begun) = (village!.id, Begun);
        // The first call fetches a token and the second confirms the same body with it. An
        // exception that leaves this line skips all that follows, so there is no success message
        // and the window stays.
        await TwoStepCommand.Send(market.SendResourcesGetOneTimeToken(body), nonce => market.SendResourcesConfirmAction(nonce, body));
        Toasts.Success("market_sendResources_sent");
        OwnVillage.Get(forceRefresh: true, home, OwnVillage.Query.Resources);
        if (!IsStill(begun))
            return;
        Hide();
        // The overview is refreshed only if the market window is still running and its tab 1 turns
        // out to be the merchants' overview.
        if (StageServiceProvider.Get<IWindowsService>().GetWindow<BuildingDetailWindowController>(DetailWindows.Marketplace) is { IsRunning: true } window
            && window.SetWindowTab(1) is MarketMerchantsOverviewController overview)
            overview.UpdateOverviewAfterResourceSent();
    }

    /// <summary>The map may have been opened to choose the target.</summary>
    [UICallable]
    public override void Hide()
    {
        if (StageServiceProvider.Instance is not null)
            StageServiceProvider.Get<ISharedUIService>().MainUIStateController?.SwitchToVillageView();
        base.Hide();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (StageServiceProvider.Instance is null)
            return;
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(InitForCurrentVillage);
        // The callback waits for a change of the gold features, since on opening there is no
        // refused wish to fulfil yet.
        ObserveWhole(OwnPlayer.Get().goldFeatures, TakeWantedRuns, instantlyCallWhenFilled: false);
    }

    protected virtual void InitForCurrentVillage(OwnVillage newVill)
    {
        BeginAnew();
        // The old objects have to be let go while the properties still point to them; further down
        // merchantsInfo becomes null.
        StopObserving(merchantsInfo);
        StopObserving(selectedResources);
        (village, currentStep, repeatAmount, wantedRuns, resourceSelectionValid) = (newVill, Step.TargetSelection, 1, 0, false);
        (targetVillage, maxResources, merchantsInfo) = (null, new(), null);
        // An equal object would be kept, and with it whoever observes it.
        selectedResources.Set(new ResourceAmounts());
        // Observed only after it was emptied. Should the callback run before the market has
        // answered, it returns at once because merchantsInfo is null.
        ObserveWhole(selectedResources, ResourcesChanged);
        Marketplace.PromiseGetFromOwnVillageMarketplace(newVill.id, Marketplace.Query.OnlyInfos, forceFetch: true).Then(market =>
        {
            // An answer that was lost comes again, and by then the player may be in another village.
            if (!ReferenceEquals(village, newVill))
                return;
            merchantsInfo = market.merchantsInfo;
            // From here each change of the merchants renews the maxima, and through them the whole
            // calculation.
            ObserveWhole(merchantsInfo, UpdateMerchantInfo);
        }).Done();
    }

    /// <summary>He has bought what opens them.</summary>
    private void TakeWantedRuns()
    {
        // Zero means that no wish is open. After a wish for 3, a limit that rises to 2 changes
        // nothing and the wish goes on waiting; at 3 the setter takes it and clears it.
        if (wantedRuns > 0 && wantedRuns <= MerchantRuns.Most)
            repeatAmount = wantedRuns;
    }

    private void UpdateMerchantInfo()
    {
        if (merchantsInfo is null || village?.resources is not { } resources)
            return;
        var (stock, most) = (new ResourceAmounts(resources, takeProductionInsteadOfStock: false), new ResourceAmounts());
        // Each good is limited by itself: if all merchants carry 5000 and the stock is 8000 wood
        // and 3000 clay, the maxima are 5000 and 3000. Together that is more than they can carry,
        // which resourceSelectionValid catches later. The amount array is updated with the fourth
        // good, when all are in.
        for (var type = 1; type <= 4; type++)
            most.Set(type, Math.Min(merchantsInfo.capacityTotal, stock.Get(type)), updateAmountArray: type == 4);
        maxResources = most;
        ResourcesChanged();
    }

    private void ResourcesChanged()
    {
        if (merchantsInfo is null)
            return;
        // This writes to the object whose changes lead here. Amounts that are in range stay as
        // they are, so a second pass alters none of them.
        for (var type = 1; type <= 4; type++)
            selectedResources.Set(type, Math.Clamp(selectedResources.Get(type), 0, maxResources.Get(type)), updateAmountArray: type == 4);
        // A sum of 1200 at a capacity of 500 needs 3 merchants. With an unknown capacity the
        // result is null: 0 is shown, and both comparisons below are false, so nothing can pass as
        // valid.
        var needed = Merchants.NeededFor(selectedResources.sum, merchantsInfo);
        requiredMerchants = needed ?? 0;
        tooMuch = CountTooMuch();
        // If 3 are needed, 2 are available and the village has 4 in total, the selection is valid
        // but the merchants aren't at home.
        areMerchantsAtHome = needed <= merchantsInfo.available;
        resourceSelectionValid = needed <= merchantsInfo.total && selectedResources.sum > 0;
    }

    private int CountTooMuch()
    {
        // Only villages already loaded are searched. For somebody else's village, or one whose
        // stores aren't known, the answer is 0.
        if (OwnVillage.CollectionGetNoFetchFromOwnPlayerVillages().FirstOrDefault(own => own?.id == targetVillage?.id)?.resources is not { } there)
            return 0;
        // Counted for each good apart, so room for wood doesn't make up for clay. With a store of
        // 1000, 900 in it and 300 chosen, 200 are too much. The inner zero keeps an overfull store
        // from counting as negative room. Types start at 1, the capacity array at 0.
        return Enumerable.Range(1, 4).Sum(type =>
            Math.Max(0, selectedResources.Get(type) - Math.Max(0, there.resourcesStorageCapacity[type - 1] - there.resourceAmounts.Get(type))));
    }
}
