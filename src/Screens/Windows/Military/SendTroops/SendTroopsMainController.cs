using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.Utilities;

namespace DODezade.UIComponents.Windows.RallyPoint;

public enum SendTroopsView
{
    SelectTarget = 1,
    SelectUnits = 2,
    Checkout = 3,
}

/// <summary>Sends troops in three steps: where to, who, and what for. The steps share one record of what is being sent.</summary>
public partial class SendTroopsMainController : DetailWindowTabController
{
    /// <summary>The cell for which the waves were put together; 0 for any.</summary>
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

    /// <summary>Troops that go home have only one: the player comes back to the list from which he called them.</summary>
    [UICallable]
    public void ShowTargetSelection()
    {
        if (sendTroopInfo!.attackType == AttackType.SendHome)
            parentWindowController?.SetWindowTab((int)RallyPointWindowController.RallyPointTabs.Overview);
        else
            ChangeActiveView(SendTroopsView.SelectTarget);
    }

    /// <summary>Whoever has only had another look at the target, or came with troops but without one, finds his waves as they were.</summary>
    [UICallable]
    public void ConfirmTarget()
    {
        var target = sendTroopInfo!.TargetMapId;
        if (targetOfWaves is not 0 && targetOfWaves != target || !sendTroopInfo.waves!.Exists(static wave => wave.selectableAmounts.GetTotalSelectedUnits() > 0))
        {
            ShowTroopSelection();
            return;
        }

        targetOfWaves = target;
        EditWave(sendTroopInfo.lastEditedWaveIndex);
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
        var isNew = sendTroopInfo!.waveEditType == SendTroopInfo.WaveEditType.Add;
        sendTroopInfo.waveEditType = SendTroopInfo.WaveEditType.None;
        if (sendTroopInfo.waves is [.., var last])
            CalculateRemainingUnits(last.selectableAmounts);
        troopsCheckout.PrepareView();
        ChangeActiveView(SendTroopsView.Checkout);
        if (isNew)
            ShowLastWave();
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

        ShowTargetSelectionWithPreselectedVillage();
    }

    /// <summary>Waves are looked through from the first one again.</summary>
    [UICallable]
    public void ShowTargetSelectionWithPreselectedVillage()
    {
        sendTroopInfo!.lastEditedWaveIndex = 0;
        ShowTargetSelection();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        targetSelection.LeaveMap();
    }

    private static SelectableAmounts MakeSelection()
    {
        var village = OwnVillage.GetCurrent();
        return village?.troops?.ownTroopsAtTown?.units is { } units ? new(new TroopAmounts(units, village.tribeId, filterZero: false, includeHero: true, allowUnknown: false)) : new();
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

    private void ShowTroopSelectionWithPreselectedTroops()
    {
        unitsSelection.Setup(sendTroopInfo!.GetCurrentWaveObject()?.selectableAmounts ?? MakeSelection(), OwnVillage.GetCurrent());
        ChangeActiveView(SendTroopsView.SelectUnits);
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
