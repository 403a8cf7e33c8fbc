using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.Interfaces;
using DODezade.Scripts.DataManagementHelpers;
using Velmora.Rules;

namespace DODezade.UIComponents.Windows.RallyPoint;

// Where players come from: the map, a report, the simulator, or troops that stand elsewhere.
public partial class SendTroopsMainController
{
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
            sendTroopInfo!.SetResourceAmounts(new(Settling.Baggage));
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
        // The way home is measured as soon as that village is known.
        targetSelection.Setup((Village?)null);
        var (home, info) = (Village.Get(originVillageId), sendTroopInfo!);
        info.SetTargetVillage(home);
        home.ObserveOnce((int)Village.Query.All, () =>
        {
            if (ReferenceEquals(info, sendTroopInfo))
                targetSelection.Setup(home);
        }, onlyReactOnServerData: false);
        ShowTroopSelectionWithPreselectedTroops();
    }

    /// <summary>As many of these as are at home.</summary>
    /// <param name="targetVillage">Without one the player chooses it first.</param>
    /// <param name="catapultTargets">Two kinds of buildings, 0 for none.</param>
    public void StartSendingTroopsWithPreselectedTroops(
        Village? targetVillage, AttackType preselectedAttackType, TroopAmounts troopsToPreselect, SendTroopsView viewToOpenImmediately, IReadOnlyList<int>? catapultTargets = null)
    {
        ArgumentNullException.ThrowIfNull(troopsToPreselect);
        StartFromHome().SetAttackType(preselectedAttackType);
        targetSelection.Setup(targetVillage);
        var selection = MakeSelection();
        foreach (var unit in selection.selectableUnits)
            selection.SetUnitSelectedAmount(unit.info!.tid, Math.Clamp(troopsToPreselect.GetUnitAmount(unit.info.tid), 0, unit.info.amount));
        TellOfMissing(selection.selectableUnits.Sum(static unit => unit.selectedAmount), troopsToPreselect.infos.Values.Sum(static info => info.amount));
        Begin(selection, viewToOpenImmediately, catapultTargets);
    }

    private static void TellOfMissing(int atHome, int wanted)
    {
        if (atHome < wanted)
            Toasts.Show(Translate.DoTranslate("sendTroops_notAllAtHome", new Dictionary<string, string?> { ["home"] = $"{atHome}", ["all"] = $"{wanted}" }), ToastMessageType.Warning);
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

    private void TakeFromElsewhere(AttackType type, TroopAmounts troops, int mapId, int originVillageId, int villageId)
    {
        ArgumentNullException.ThrowIfNull(troops, "troopAmounts");
        ResetState();
        sendTroopInfo!.SetAttackType(type).SetOriginVillageId(originVillageId).SetMapFromId(mapId).SetVillageFromId(villageId);
        var selection = new SelectableAmounts(troops);
        selection.SetAvailableAsSelectedForAllUnits();
        sendTroopInfo.InitializeWaves(selection);
    }

    private void Begin(SelectableAmounts selection, SendTroopsView viewToOpenImmediately, IReadOnlyList<int>? catapultTargets = null)
    {
        sendTroopInfo!.InitializeWaves(selection);
        if (catapultTargets is [var first, var second])
            (sendTroopInfo.waves![0].selectedKata, sendTroopInfo.waves[0].selectedKata2) = (first, second);
        targetOfWaves = sendTroopInfo.TargetMapId;
        // Also whoever is led on at once passes the first step.
        ChangeActiveView(SendTroopsView.SelectTarget);
        switch (viewToOpenImmediately)
        {
            case SendTroopsView.SelectTarget:
                break;
            case SendTroopsView.SelectUnits:
                ShowTroopSelectionWithPreselectedTroops();
                break;
            case SendTroopsView.Checkout:
                Checkout();
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(viewToOpenImmediately), viewToOpenImmediately, message: null);
        }
    }
}
