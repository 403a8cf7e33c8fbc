/*
 * Lists the units that the smithy of the current village can improve, and works out cost, gain and
 * any obstacle for the chosen one. CurrentVillageChanged observes the village, its smithy and its
 * academy. News of the first two runs UpdateList, which rebuilds the list, picks a unit and ends
 * in UpdateUIState; news of the academy or another choice needs only UpdateUIState. UpgradeUnit
 * places the order, then fetches smithy and village anew, so that its result comes back through
 * the same observers.
 */
using DODezade.Interfaces;
using RestAPI.Model;
using Velmora.Rules;
using Velmora.Screens.Military;
using Resource = DODezade.Generated.GraphQL.Resource;

namespace DODezade.UIComponents.Windows.SmithyWindow;

/// <summary>Improves the weapons of one unit by a level.</summary>
public partial class SmithyResearchTabController : GenericUnitsSelection
{
    private OwnVillage? currentVillage;
    /// <summary>
    /// Created by the first UpdateList, which it also gets as its callback. While it reports the
    /// village as old, whyNot says that the smithy is busy.
    /// </summary>
    private FinishedOrders? finished;
    private Academy? academy;

    [ObservableValue] public bool researchButtonDisabled { get; private set => Set(ref field, value); }

    /// <summary>The key of the reason, with the time at which it is gone as its value; empty while the chosen unit can be improved.</summary>
    [ObservableValue] public string whyNot { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public GeneralErrorType resourceError { get; private set => Set(ref field, value); }

    /// <summary>
    /// Comes from the check of the resources; -1 without a chosen unit that has a cost, and the end
    /// of the research while the academy studies this very unit.
    /// </summary>
    [ObservableValue] public long enoughResourcesTime { get; private set => Set(ref field, value); }

    [ObservableValue] public Smithy? smithy { get; private set => Set(ref field, value); }

    /// <summary>
    /// Counts the orders under way: a unit at level 3 with one order goes to 5. Without a chosen
    /// unit the last value stays.
    /// </summary>
    [ObservableValue] public int nextLevelForSelectedUnit { get; private set => Set(ref field, value); }

    /// <summary>What the next level of the chosen unit brings.</summary>
    [ObservableValue] public ObservableList<SmithyGain> gains { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public Resource? resources { get; private set => Set(ref field, value); }

    [ObservableValue] public bool isQueueFull { get; private set => Set(ref field, value); }

    /// <summary>Or will be, when what is under way is done.</summary>
    [ObservableValue] public bool isAllImproved { get; private set => Set(ref field, value); }

    public override void OnOpen(int tabNumber)
    {
        resourceError = GeneralErrorType.None;
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
    }

    [UICallable]
    public override void SelectTroop(SelectedTroopInfo troopInfo)
    {
        if (troopInfo is null)
            return;
        base.SelectTroop(troopInfo);
        UpdateUIState();
    }

    /// <summary>
    /// Needs a chosen unit with a known cost.
    /// </summary>
    [UICallable]
    public void ExchangeResources() =>
        Opener.ShowExchangeResourcesForResearch(selectedUnitInfo!.upgradeCost!);

    [UICallable]
    public async Promise UpgradeUnit()
    {
        // Taken before the wait, because the player may choose another unit or village until the
        // answer comes.
        var (unit, village) = (selectedUnitInfo!, currentVillage!.id);
        await StageServiceProvider.Get<IRestApiService>().UnitsApi.UnitImprove(
            new(village, ImproveUnitRequestBody.ActionEnum.Research, (ImproveUnitRequestBody.UnitEnum)unit.tid));
        // Reached only when the order went through; if the call fails, neither the refresh nor the
        // message follows.
        Smithy.GetFromOwnVillageSmithy(forceRefresh: true, village);
        OwnVillage.Get(forceRefresh: true, village);
        Toasts.Show(
            Translate.DoTranslate("smithy_upgradeStarted", new Dictionary<string, string?> { ["unitId"] = $"{unit.uidForTroop}" }), ToastMessageType.Success);
    }

    private void CurrentVillageChanged(OwnVillage newVillage)
    {
        if (!IsRunning)
            return;
        // The former objects have to be released before the fields are overwritten, or their
        // changes would go on updating this page.
        StopObserving(smithy);
        StopObserving(academy);
        StopObserving(currentVillage);
        (currentVillage, resources) = (newVillage, newVillage.resources);
        smithy = Smithy.GetFromOwnVillageSmithy(forceRefresh: true, newVillage.id);
        academy = Academy.GetFromOwnVillageAcademy(forceRefresh: true, newVillage.id);
        ObserveWhole(smithy, UpdateList);
        // No call at once is needed here, since UpdateList ends in UpdateUIState anyway.
        ObserveWhole(academy, UpdateUIState, instantlyCallWhenFilled: false);
        ObserveWhole(newVillage, UpdateList);
    }

    [UICallable]
    public void ShowOrders() => Opener.ShowPopup(DetailWindows.SmithyUpgradeListPopup);

    private void UpdateList()
    {
        (finished ??= new(UpdateList)).Count(currentVillage!.id, smithy?.unitsUnderResearch?.Count ?? 0);
        selectableAmounts ??= new();
        selectableAmounts.Replace(GetResearchableUnits());
        // Keeps the chosen unit while it is still listed, then takes the first that can be
        // improved now, then simply the first. Chosen is null only when the list is empty.
        var chosen = selectableAmounts.GetUnit(selectedUnitInfo?.tid ?? 0)
            ?? selectableAmounts.GetFirstUnitWithCondition(static unit => unit.info!.researchAvailable)
            ?? selectableAmounts.selectableUnits.FirstOrDefault();
        (selectedUnit, selectedUnitInfo) = (chosen, chosen?.info);
        // An empty list alone proves nothing: it is also empty when no unit is researched, and the
        // smithy's orders are unknown until it is filled.
        isAllImproved = chosen is null && currentVillage!.researchedUnits is { Count: > 0 } && smithy is { isFilled: true };
        UpdateUIState();
    }

    private void UpdateUIState()
    {
        (resourceError, enoughResourcesTime, gains) = (GeneralErrorType.None, -1, SmithyGain.Of(selectedUnitInfo));
        var orders = smithy?.unitsUnderResearch;
        // While the orders are missing the comparison with null is false, so the queue doesn't
        // count as full.
        isQueueFull = orders?.Count >= GoldLimits.MostOrders(OwnPlayer.Get().goldFeatures?.velmoraPlus?.isActive == true);
        if (selectedUnitInfo is { upgradeCost: { } cost } unit && currentVillage?.resources is { } stock)
        {
            (resourceError, enoughResourcesTime) = stock.GetObstacle(cost, 0);
            nextLevelForSelectedUnit = unit.amount;
        }

        var isUnderResearch = academy?.unitInDevelopment is { } study && study.id == selectedUnitInfo?.tid;
        if (isUnderResearch)
            enoughResourcesTime = academy!.unitInDevelopment!.finishedAt;
        // The first match wins, so the order matters. A unit below level 0 also has
        // researchAvailable false and would be told that the smithy's level is too low if that
        // case came first. With a full queue and too few resources, the queue is named.
        whyNot = selectedUnitInfo switch
        {
            null => "",
            { unitLevel: < 0 } when isUnderResearch => "academy_researchesThis",
            { unitLevel: < 0 } => "smithy_researchFirst",
            { researchAvailable: false } => "smithy_levelTooLow",
            _ when isQueueFull || finished?.IsVillageOld == true => "smithy_busy",
            _ when resourceError != GeneralErrorType.None => $"notPossible{(int)resourceError}",
            _ => "",
        };
        researchButtonDisabled = selectedUnitInfo is null || whyNot.Length > 0;
    }
}
