using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows.GoldShop;
using DODezade.Utilities;
using Velmora.Rules;

namespace DODezade.UIComponents.Windows.RallyPoint;

public enum SendTroopsView
{
    SelectTarget = 1,
    SelectUnits = 2,
    Checkout = 3,
}

/// <summary>Sends troops in three steps: where to, who, and what for. The steps share one record of what is being sent.</summary>
public class SendTroopsMainController : DetailWindowTabController
{
    /// <summary>The cell for which the waves were put together.</summary>
    private int targetOfWaves;

    /// <summary>The village that was on the screen when this sending began.</summary>
    private int preparedIn;

    [ObservableValue] public SendTroopInfo? sendTroopInfo { get; private set => Set(ref field, value); }

    [ObservableValue]
    public SendTroopsView activeView
    {
        get;
        private set
        {
            if (Set(ref field, value))
                NotifyObservers(nameof(step));
        }
    }

    /// <summary>For the row of steps, from 0; nobody jumps ahead there.</summary>
    [ObservableValue]
    public int step
    {
        get => Math.Max(0, (int)activeView - 1);
        set
        {
            if (value == 0 && step > 0)
                ShowTargetSelection();
            else if (value == 1 && step > 1)
                EditWave(sendTroopInfo!.lastEditedWaveIndex);
            RequestLateNotifyObservers(nameof(step));
        }
    }

    /// <summary>Leads to where the player was when he decided to send them: the map, a report. Set by who opens the page.</summary>
    public Action? goBack { get; set; }

    [ObservableValue] public SendTroopsTargetSelection targetSelection => field ??= Node.GetInChildren<SendTroopsTargetSelection>(includeInactive: true).First();

    public GenericUnitsSelection unitsSelection => field ??= Node.GetInChildren<GenericUnitsSelection>(includeInactive: true).First();

    public SendTroopsCheckout troopsCheckout => field ??= Node.GetInChildren<SendTroopsCheckout>(includeInactive: true).First();

    public override void OnOpen(int tabNumber)
    {
        goBack = null;
        ResetState();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
    }

    public void ResetState()
    {
        if (OwnVillage.GetCurrent() is null)
            return;
        StartFromHome();
        ChangeActiveView(SendTroopsView.SelectTarget);
    }

    /// <summary>Goes on from another window, such as that of a cell of the map.</summary>
    /// <param name="preselectAllOfUnit">All of these go, or as many as the next argument says.</param>
    public void StartSendingTroopsWithPreselectedType(
        Village targetVillage, AttackType preselectedAttackType, UnitType preselectAllOfUnit, int preselectedAmount, SendTroopsView viewToOpenImmediately)
    {
        ArgumentNullException.ThrowIfNull(targetVillage);
        StartFromHome().SetAttackType(preselectedAttackType);
        targetSelection.Setup(targetVillage);
        Begin(PreselectUnits(preselectAllOfUnit, preselectedAmount), viewToOpenImmediately);
    }

    /// <summary>The same for a place where nobody lives yet. Settlers take along what a village begins with.</summary>
    public void StartSendingTroopsWithPreselectedType(
        MapCell targetMapCell, AttackType preselectedAttackType, UnitType preselectAllOfUnit, int preselectedAmount, SendTroopsView viewToOpenImmediately)
    {
        ArgumentNullException.ThrowIfNull(targetMapCell);
        StartFromHome().SetAttackType(preselectedAttackType).SetTargetMapCell(targetMapCell);
        targetSelection.Setup((Village?)null);
        if (preselectedAttackType == AttackType.Settle)
            sendTroopInfo!.resourceAmounts = new(Settling.Baggage);
        Begin(PreselectUnits(preselectAllOfUnit, preselectedAmount), viewToOpenImmediately);
    }

    /// <summary>Troops that stand elsewhere go on to another village, which the player chooses.</summary>
    public virtual void ForwardTroops(TroopAmounts troopAmounts, int troopsCurrentMapId, int originVillageId, int troopsCurrentVillageId)
    {
        TakeFromElsewhere(AttackType.Forward, troopAmounts, troopsCurrentMapId, originVillageId, troopsCurrentVillageId);
        targetSelection.Setup((Village?)null);
        ShowTargetSelection();
    }

    /// <summary>Troops that stand elsewhere go home.</summary>
    public virtual void WithdrawTroops(TroopAmounts troopAmounts, int troopsCurrentMapId, int originVillageId, int troopsCurrentVillageId)
    {
        TakeFromElsewhere(AttackType.SendHome, troopAmounts, troopsCurrentMapId, originVillageId, troopsCurrentVillageId);
        sendTroopInfo!.SetTargetVillage(Village.Get(originVillageId));
        ShowTroopSelectionWithPreselectedTroops();
    }

    /// <summary>As many of these as are at home.</summary>
    /// <param name="targetVillage">Without one the player chooses it first.</param>
    public void StartSendingTroopsWithPreselectedTroops(
        Village? targetVillage, AttackType preselectedAttackType, TroopAmounts troopsToPreselect, SendTroopsView viewToOpenImmediately)
    {
        ArgumentNullException.ThrowIfNull(troopsToPreselect);
        StartFromHome().SetAttackType(preselectedAttackType);
        targetSelection.Setup(targetVillage);
        var selection = MakeSelection();
        foreach (var unit in selection.selectableUnits)
            selection.SetUnitSelectedAmount(unit.info!.tid, Math.Clamp(troopsToPreselect.GetUnitAmount(unit.info.tid), 0, unit.info.amount));
        Begin(selection, viewToOpenImmediately);
    }

    /// <summary>Troops that go home have only one: the player comes back to the list from which he called them.</summary>
    [UICallable]
    public void ShowTargetSelection()
    {
        if (sendTroopInfo!.attackType == AttackType.SendHome)
            parentWindowController?.SetWindowTab((int)RallyPointWindowController.RallyPointTabs.Overview);
        else
            ChangeActiveView(SendTroopsView.SelectTarget);
    }

    /// <summary>Whoever has only had another look at the target finds his waves as they were.</summary>
    [UICallable]
    public void ConfirmTarget()
    {
        if (sendTroopInfo!.TargetMapId == targetOfWaves && sendTroopInfo.waves!.Exists(static wave => wave.selectableAmounts.GetTotalSelectedUnits() > 0))
            EditWave(sendTroopInfo.lastEditedWaveIndex);
        else
            ShowTroopSelection();
    }

    [UICallable]
    public void ShowTroopSelection()
    {
        if (sendTroopInfo!.attackType == AttackType.Forward)
            ShowTroopSelectionWithPreselectedTroops();
        else
            StartSendingTroopsWithPreselectedType(sendTroopInfo.targetVillage!, AttackType.NoSelection, UnitType.None, -1, SendTroopsView.SelectUnits);
    }

    [UICallable]
    public void SelectAllTroops() => Choose(static unit => unit.info!.amount);

    [UICallable]
    public void ClearSelection() => Choose(static _ => 0);

    [UICallable]
    public void Checkout()
    {
        // The wave is whole now, and going back doesn't take it away.
        sendTroopInfo!.waveEditType = SendTroopInfo.WaveEditType.None;
        if (sendTroopInfo.waves is [.., var last])
            CalculateRemainingUnits(last.selectableAmounts);
        troopsCheckout.PrepareView();
        ChangeActiveView(SendTroopsView.Checkout);
    }

    [UICallable]
    public void GoBackFromUnitSelectionPage()
    {
        if (sendTroopInfo!.waveEditType == SendTroopInfo.WaveEditType.Add)
        {
            DeleteWave(sendTroopInfo.lastEditedWaveIndex);
            Checkout();
            return;
        }

        sendTroopInfo.lastEditedWaveIndex = 0;
        ShowTargetSelection();
    }

    [UICallable]
    public void AddNewWave()
    {
        if (!MayAddWave())
            return;
        var selection = MakeSelection();
        CalculateRemainingUnits(selection);
        if (selection.GetFirstAvailableUnit() is null)
        {
            Toasts.Warning("rallyPoint_sendTroops_noTroopsAvailable");
            return;
        }

        sendTroopInfo!.waves!.Add(new(selection));
        OpenWave(sendTroopInfo.waves.Count - 1, SendTroopInfo.WaveEditType.Add);
    }

    /// <summary>The same troops once more, with the same aims; the server refuses what is not at home.</summary>
    [UICallable]
    public void CopyLastWave()
    {
        if (!MayAddWave())
            return;
        var last = sendTroopInfo!.waves![^1];
        var copy = MakeSelection();
        foreach (var unit in last.selectableAmounts.selectableUnits)
        {
            copy.SetAvailableAmount(unit.info!.tid, unit.info.amount);
            copy.SetUnitSelectedAmount(unit.info.tid, unit.selectedAmount);
        }

        sendTroopInfo.waves.Add(new(copy) { selectedKata = last.selectedKata, selectedKata2 = last.selectedKata2, scoutingTarget = last.scoutingTarget });
        sendTroopInfo.lastEditedWaveIndex = sendTroopInfo.waves.Count - 1;
        CalculateRemainingUnits(copy);
        troopsCheckout.PrepareView();
    }

    [UICallable]
    public void EditWave(int index) => OpenWave(index, SendTroopInfo.WaveEditType.Edit);

    [UICallable]
    public void DeleteWave(int index)
    {
        if (sendTroopInfo?.waves is not { Count: > 1 } waves || index < 0 || index >= waves.Count)
            return;
        waves.RemoveAt(index);
        (sendTroopInfo.lastEditedWaveIndex, sendTroopInfo.waveEditType) = (0, SendTroopInfo.WaveEditType.None);
        Toasts.Success("rallyPoint_sendTroops_WaveRemoved");
        CalculateRemainingUnits(waves[^1].selectableAmounts);
        troopsCheckout.PrepareView();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        targetSelection.LeaveMap();
    }

    private static SelectableAmounts MakeSelection()
    {
        var troops = OwnVillage.GetCurrent()?.troops?.ownTroopsAtTown;
        return troops?.units is { } units ? new(new TroopAmounts(units, troops.tribeId ?? 0, filterZero: false, includeHero: true, allowUnknown: false)) : new();
    }

    private static SelectableAmounts PreselectUnits(UnitType unit, int amount)
    {
        var selection = MakeSelection();
        if (unit != UnitType.None && amount < 1)
            selection.SetAvailableAsSelectedAmounts((int)unit);
        else if (unit != UnitType.None)
            selection.SetUnitSelectedAmount((int)unit, amount);
        return selection;
    }

    private void Choose(Func<SelectedTroopInfo, int> amountOf)
    {
        foreach (var unit in unitsSelection.selectableAmounts!.selectableUnits)
            unit.selectedAmount = amountOf(unit);
        unitsSelection.selectedAmount = unitsSelection.selectedUnit?.selectedAmount ?? 0;
    }

    /// <summary>Nothing of what was begun before may be left: not the village of troops that were called back, nor what settlers carry.</summary>
    private SendTroopInfo StartFromHome()
    {
        var village = OwnVillage.GetCurrent()!;
        preparedIn = village.id;
        sendTroopInfo = new(AttackType.NoSelection, village.id, village.mapId, village.id);
        troopsCheckout.Setup(sendTroopInfo);
        targetSelection.Setup(sendTroopInfo);
        return sendTroopInfo;
    }

    private void TakeFromElsewhere(AttackType type, TroopAmounts troops, int mapId, int originVillageId, int villageId)
    {
        ArgumentNullException.ThrowIfNull(troops, "troopAmounts");
        ResetState();
        sendTroopInfo!.SetAttackType(type);
        (sendTroopInfo.originVillageId, sendTroopInfo.fromMapId, sendTroopInfo.fromVillageId) = (originVillageId, mapId, villageId);
        var selection = new SelectableAmounts(troops);
        selection.SetAvailableAsSelectedForAllUnits();
        sendTroopInfo.InitializeWaves(selection);
    }

    private void Begin(SelectableAmounts selection, SendTroopsView view)
    {
        sendTroopInfo!.InitializeWaves(selection);
        targetOfWaves = sendTroopInfo.TargetMapId;
        if (view == SendTroopsView.SelectUnits)
            ShowTroopSelectionWithPreselectedTroops();
        else if (view == SendTroopsView.Checkout)
            Checkout();
        else
            ChangeActiveView(SendTroopsView.SelectTarget);
    }

    private bool MayAddWave()
    {
        var hasBuilder = OwnVillage.GetCurrent()?.waveBuilderIsActivated == true;
        if (sendTroopInfo!.waves!.Count < GoldLimits.MostWaves(hasBuilder))
            return true;
        Toasts.Warning("rallyPoint_sendTroops_maxWaves");
        if (!hasBuilder)
            Opener.ShowWaveBuilder();
        return false;
    }

    private void OpenWave(int index, SendTroopInfo.WaveEditType type)
    {
        if (sendTroopInfo?.waves is not { } waves || index < 0 || index >= waves.Count)
            return;
        CalculateRemainingUnits(waves[index].selectableAmounts);
        (sendTroopInfo.lastEditedWaveIndex, sendTroopInfo.waveEditType) = (index, type);
        ShowTroopSelectionWithPreselectedTroops();
    }

    private void ShowTroopSelectionWithPreselectedTroops()
    {
        unitsSelection.Setup(sendTroopInfo!.GetCurrentWaveObject()?.selectableAmounts ?? MakeSelection(), OwnVillage.GetCurrent());
        ChangeActiveView(SendTroopsView.SelectUnits);
    }

    // A wave can have what the others leave at home.
    private void CalculateRemainingUnits(SelectableAmounts selection)
    {
        if (sendTroopInfo!.attackType is AttackType.Forward or AttackType.SendHome)
            return;
        var home = MakeSelection();
        foreach (var unit in selection.selectableUnits)
        {
            var left = home.GetUnitAvailableAmount(unit.info!.tid) - sendTroopInfo!.waves!.Sum(wave => wave.selectableAmounts.GetUnitSelectedAmount(unit.info.tid));
            unit.info.amount = left + unit.selectedAmount;
            unit.remainingAmount = left;
        }
    }

    private void ChangeActiveView(SendTroopsView newView)
    {
        AnalyticsHelper.Log("SendTroopsStateChanged", new Dictionary<string, object?> { ["SendTroopsState"] = newView.ToString() });
        activeView = newView;
        if (newView == SendTroopsView.SelectTarget)
            targetSelection.CenterOnVillage();
    }

    private void CurrentVillageChanged(OwnVillage village)
    {
        if (IsRunning && preparedIn != village.id)
            ResetState();
    }
}
