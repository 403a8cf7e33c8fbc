/*
 * Works out what it costs to turn a standing group's troops into troops of the current village,
 * and sends the order. Setup takes the group and makes the selection; from then on changes of the
 * selection or of the village's resources run UpdateMergeData, which derives the resource cost,
 * from it the gold cost, and from both the payment state. The two merge commands share Merge,
 * which gets a token, confirms with it and then fetches village and wallet anew. Setup must come
 * before the commands, as they use its selection unchecked.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;
using DODezade.Utilities;
using RestAPI.Model;
using Velmora.Game.Backend.Rest;
using Velmora.Rules;

namespace DODezade.UIComponents.Windows.RallyPoint;

/// <summary>Troops of another own village become troops of this one, for resources or gold.</summary>
public class RallyPointMergeTroopsController : VDMViewModel
{
    private const int TroopsResourceCostMultiplier = Units.MergeFactor;

    private OwnVillage? currentVillage;
    private StandingTroop? selectedStandingTroop;
    private Action? OnMergeSuccessfulCallback;

    public enum LimitInfo
    {
        ShowGoldLimitOnly = 0,
        ResourceAvailable = 1,
    }

    public RallyPointTroopsOverviewNavigation? rallyPointTroopsOverviewNavigation { get; set; }

    [Stored] public GenericUnitsSelection? genericUnitsSelection { get; set; }

    [ObservableValue] public SelectableAmounts? selectableAmounts { get; private set => Set(ref field, value); }

    [ObservableValue] public ResourceAmounts mergeCosts { get; private set => Set(ref field, value); } = new();

    [ObservableValue] public Wallet? wallet { get; private set => Set(ref field, value); }

    /// <summary>A day.</summary>
    [ObservableValue] public int maxAllowedGold { get; private set => Set(ref field, value); }

    [ObservableValue] public int remainingGold { get; private set => Set(ref field, value); }

    [ObservableValue] public int mergeGoldCost { get; private set => Set(ref field, value); }

    [ObservableValue] public LimitInfo paymentState { get; private set => Set(ref field, value); }

    [ObservableValue] public bool enoughResources { get; private set => Set(ref field, value); }

    [ObservableValue] public bool canSpendGold { get; private set => Set(ref field, value); }

    /// <summary>Somebody is chosen.</summary>
    [ObservableValue] public bool anySelected { get; private set => Set(ref field, value); }

    /// <summary>The key of the reason why gold can't pay for them.</summary>
    [ObservableValue] public string whyNoGold { get; private set => Set(ref field, value); } = "";

    private static MergingTroopsFeature? Rules => BootstrapData.Get().serverSupportedFeatures?.mergingTroops;

    public virtual void Setup(StandingTroop standingTroop, Action? onSuccessfulMerge)
    {
        ArgumentNullException.ThrowIfNull(standingTroop);
        // OnEnabled may have delivered the village already; if not, it is fetched here, since
        // UpdateMergeData does nothing without one.
        currentVillage ??= OwnVillage.GetCurrent();
        (selectedStandingTroop, OnMergeSuccessfulCallback) = (standingTroop, onSuccessfulMerge);
        wallet = OwnPlayer.Get().wallet;
        maxAllowedGold = Rules?.goldLimit ?? 0;
        var selection = new SelectableAmounts(new TroopAmounts(standingTroop.units, standingTroop.tribeId ?? 0, filterZero: false, includeHero: true, allowUnknown: false));
        // Must come before everything is selected below: with an amount of 0, a unit that may not
        // merge has nothing to select.
        foreach (var unit in selection.selectableUnits.Where(static unit => !TroopInfo.IsAllowedToMerge(unit.info!.tid)))
            unit.info!.amount = 0;
        selection.SetAvailableAsSelectedForAllUnits();
        selectableAmounts = selection;
        selection.ObservePropertyByName(nameof(SelectableAmounts.selectableUnits), UpdateMergeData);
        UpdateMergeData();
    }

    [UICallable]
    public virtual Promise MergeTroopsWithResources() => Merge(withGold: false);

    [UICallable]
    public virtual Promise MergeTroopsWithGold() => Merge(withGold: true);

    [UICallable]
    public virtual void EditTroops()
    {
        rallyPointTroopsOverviewNavigation!.GoToPage(TroopsOverviewPageState.EditMergeTroops);
        // Passes on the very object that Setup observes, so changes of its selectableUnits update
        // the costs here.
        genericUnitsSelection!.Setup(selectableAmounts!, currentVillage, overrideNonResearchedUnitLevel: true, overrideSelectUnit: false);
    }

    [UICallable]
    public void ShowInfo() => Opener.ShowPopup(DetailWindows.MergeTroopsInfoPopup);

    [UICallable]
    public void OpenNPCTrader() =>
        Opener.ShowExchangeResourcesForMerge(mergeCosts);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Instance?.GetService<IVillageChangeService>()?.CallWithNewVillageData(CurrentVillageChanged);
    }

    private void CurrentVillageChanged(OwnVillage village)
    {
        // Let go of the old village first, or its resources would go on triggering updates after
        // the switch.
        StopObserving(currentVillage);
        currentVillage = village;
        ObserveProperty(village, nameof(OwnVillage.resources), UpdateMergeData);
        UpdateMergeData();
    }

    private void UpdateMergeData()
    {
        // Village and selection arrive in either order; whichever comes second brings the first
        // calculation.
        if (selectableAmounts is null || currentVillage is null)
            return;
        mergeCosts = CalculateResourcesCost();
        anySelected = selectableAmounts.GetTotalSelectedUnits() > 0;
        // Without merging rules the divider is 0. The gold cost is then 0 too, which means not for
        // sale rather than free: isGoldPossible keeps canSpendGold false.
        var divider = Rules?.costDivider ?? 0;
        mergeGoldCost = divider <= 0 ? 0 : Units.MergePrice(mergeCosts.sum, divider, Rules?.costMultiplier ?? 0, Rules?.minimumCost ?? 0);
        UpdatePaymentState(isGoldPossible: divider > 0);
    }

    /// <summary>
    /// Adds up unit price times chosen amount times the merge factor, with the prices of the
    /// current village's tribe: 10 units at 120 wood add 1200 wood times the factor. A unit without
    /// a known price adds nothing.
    /// </summary>
    private ResourceAmounts CalculateResourcesCost()
    {
        var units = BootstrapData.Get().tribes?.Find(tribe => tribe.id == currentVillage!.tribeId)?.units;
        var (wood, clay, iron, crop) = (0, 0, 0, 0);
        for (var tid = 1; tid <= Units.LastMerged; tid++)
        {
            if (units?.Find(unit => unit.id == tid)?.trainCostObject is not { } cost)
                continue;
            var times = selectableAmounts!.GetUnitSelectedAmount(tid) * TroopsResourceCostMultiplier;
            (wood, clay, iron, crop) = (wood + (times * cost.wood), clay + (times * cost.clay), iron + (times * cost.iron), crop + (times * cost.crop));
        }

        return new([wood, clay, iron, crop]);
    }

    private void UpdatePaymentState(bool isGoldPossible)
    {
        enoughResources = currentVillage!.resources?.resourceAmounts is { } stock
            && stock.wood >= mergeCosts.wood && stock.clay >= mergeCosts.clay && stock.iron >= mergeCosts.iron && stock.crop >= mergeCosts.crop;
        // Null in goldLeftToMergeTroops means that no remainder is known: the daily limit is shown
        // and does not hold back the payment. With 50 left, a cost of 50 passes and 60 does not.
        remainingGold = currentVillage.goldLeftToMergeTroops ?? maxAllowedGold;
        canSpendGold = isGoldPossible && (currentVillage.goldLeftToMergeTroops is not { } left || mergeGoldCost <= left);
        // Set even while gold can pay, so it has meaning only when canSpendGold is false. With 50
        // left and a cost of 60 it is troops_mergeGoldLeft, with 0 left troops_mergeGold.
        whyNoGold = !anySelected ? "troops_mergeNobody" : remainingGold > 0 ? "troops_mergeGoldLeft" : "troops_mergeGold";
        // When neither way of paying is open, the state is ShowGoldLimitOnly as well.
        paymentState = enoughResources && !canSpendGold ? LimitInfo.ResourceAvailable : LimitInfo.ShowGoldLimitOnly;
    }

    private async Promise Merge(bool withGold)
    {
        // Held before the first await, because Setup or a change of village may replace the fields
        // while the server answers.
        var (troop, village, whenMerged) = (selectedStandingTroop!, currentVillage!.id, OnMergeSuccessfulCallback);
        // Amounts are read once, here; the token request and the confirmation send the same body
        // even if the selection changes in between.
        var body = new MergeTroopsRequestBody(MergeTroopsRequestBody.ActionEnum.PremiumFeature, troop.originVillage?.id ?? 0, new(Of(1), Of(2), Of(3), Of(4), Of(5), Of(6)));
        var api = StageServiceProvider.Get<IRestApiService>().PremiumApi;
        await TwoStepCommand.Send(api.MergeTroopGetOneTimeToken(body), nonce =>
            withGold ? api.MergeTroopConfirmActionByGold(nonce, body) : api.MergeTroopConfirmActionByResources(nonce, body));

        // The player may have gone back since, or on to others.
        if (selectedStandingTroop == troop && rallyPointTroopsOverviewNavigation!.currentState >= TroopsOverviewPageState.MergeTroops)
            rallyPointTroopsOverviewNavigation.GoToPage(TroopsOverviewPageState.TroopsDetail);
        // An exception from Send ends the method before this point. After a success it runs even
        // if the player has moved on.
        whenMerged?.Invoke();
        // What was paid is gone, and with gold a part of what may be spent today.
        OwnVillage.Get(forceRefresh: true, village);
        OwnPlayer.Get(forceRefresh: true, OwnPlayer.Query.OnlyWallet);
        Toasts.Success("rallyPoint_troopsMerge_troopsMergedToast");

        int Of(int tid) => selectableAmounts!.GetUnitSelectedAmount(tid);
    }
}
