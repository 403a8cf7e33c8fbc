using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Popups.CombatSimulator;
using DODezade.Utilities;
using RADadedudev.GraphQL;

namespace DODezade.UIComponents.Windows.RallyPoint;

/// <summary>Where the troops shall go.</summary>
public class SendTroopsTargetSelection : GenericTargetSelection
{
    private GraphQLFetchableList<OwnAllianceMember>? allies;

    [ObservableValue] public bool sameVillage { get; private set => Set(ref field, value); }

    [ObservableValue] public bool permissibleTarget { get; private set => Set(ref field, value); }

    /// <summary>Troops that stand elsewhere go on to own villages and to those of the alliance only.</summary>
    [ObservableValue] public bool canForwardToVillage { get; private set => Set(ref field, value); }

    [ObservableValue] public bool targetSelectedAndUnitsAvailable { get; private set => Set(ref field, value); }

    /// <summary>Why the target can't be confirmed: the key of a text, or nothing.</summary>
    [ObservableValue] public string obstacle { get; private set => Set(ref field, value); } = "";

    /// <summary>The player is protected himself, and may attack nobody but wild animals.</summary>
    [ObservableValue] public bool cannotAttackYet { get; private set => Set(ref field, value); }

    [ObservableValue] public int totalUnitsAvailable { get; private set => Set(ref field, value); }

    [ObservableValue] public SendTroopInfo? sendTroopInfo { get; private set => Set(ref field, value); }

    protected override (int X, int Y)? Start =>
        sendTroopInfo is { attackType: AttackType.Forward or AttackType.SendHome } sent ? MapIdUtility.IdToCoordinates(sent.fromMapId) : base.Start;

    /// <summary>A new sending begins with the target of the last one, unless that was a way home.</summary>
    public virtual void Setup(SendTroopInfo info)
    {
        var last = sendTroopInfo?.attackType == AttackType.SendHome ? null : targetVillage;
        sendTroopInfo = info;
        Setup(last);
    }

    public override void DoAfterChangeChecks()
    {
        if (sendTroopInfo is null || OwnVillage.GetCurrent() is not { } home)
            return;
        var isForward = sendTroopInfo.attackType == AttackType.Forward;
        if (isForward)
            CheckForwardTarget();
        totalUnitsAvailable = isForward
            ? sendTroopInfo.GetCurrentWaveObject()?.selectableAmounts.GetSelectableUnitsCount() ?? 0
            : new TroopAmounts(home.troops?.ownTroopsAtTown?.units, home.tribeId, filterZero: true, includeHero: true, allowUnknown: false).GetTotalAmount();
        targetSelectedAndUnitsAvailable = targetVillage is not null && totalUnitsAvailable > 0;
        var isTheirs = isForward && targetVillage?.id == sendTroopInfo.originVillageId;
        sameVillage = targetVillage is not null && (targetVillage.id == home.id || (isForward && targetVillage.id == sendTroopInfo.fromVillageId));
        permissibleTarget = OwnPlayer.Get().IsValidTargetToSendTroops(relationToTarget, targetVillage);
        enableConfirmButton = targetSelectedAndUnitsAvailable && !sameVillage && !isTheirs && (isForward ? canForwardToVillage : permissibleTarget);
        obstacle = totalUnitsAvailable == 0 ? "rallyPoint_sendTroops_noTroopsAvailable"
            : targetVillage is null ? isForward ? "sendTroops_chooseNext" : "sendTroops_chooseTarget"
            : isTheirs ? "sendTroops_callThemBack"
            : sameVillage ? "targetSelection_alreadyThere_troops"
            : isForward && !canForwardToVillage ? "rallyPoint_sendTroops_forwardingVillageError"
            : !isForward && !permissibleTarget ? "sendTroops_sitterMayNot"
            : "";
        cannotAttackYet = OwnPlayer.Get().noobProtectionActive && targetVillage?.player is not null && relationToTarget == TargetRelation.Neutral
            && (OwnPlayer.TribeId)targetVillage.tribeId != OwnPlayer.TribeId.Nature;
        sendTroopInfo.SetTargetVillage(targetVillage);
        if (targetVillage is null && HasPlace && !string.IsNullOrEmpty(villageFetchServerError))
            TellOfSettlers().Catch(Failures.Forgive);
    }

    /// <summary>Tries the battle for this target out first, whether one is chosen or not.</summary>
    [UICallable]
    public async Promise OpenCombatSimulatorWithTarget()
    {
        var cell = targetVillage is { } village ? await MapCell.PromiseGet(new Coordinate { x = village.x, y = village.y }, forceFetch: false) : null;
        if (!IsRunning)
            return;
        Opener.ShowPopup<CombatSimulatorController>(DetailWindows.CombatSimulator, simulator =>
        {
            if (cell is null)
                simulator.Setup(CombatSimulatorParticipant.Role.Attacker, OwnPlayer.TribeId.Romans);
            else
                simulator.SetupWithMapCell(cell);
        });
    }

    // The map stays below the other steps; the page gives it back when it is left.
    internal override void HideMap()
    {
    }

    protected override void OnEnabled()
    {
        clickOnDisabledVillageTranslationKey = "targetSelection_alreadyThere_troops";
        base.OnEnabled();
    }

    /// <summary>Where nobody lives troops find nothing to do, but the player may want to found a village there.</summary>
    private async Promise TellOfSettlers()
    {
        var place = (x, y);
        var cell = await MapCell.PromiseGet(new Coordinate { x = x, y = y }, forceFetch: false);
        if (place == (x, y) && targetVillage is null && cell.typeEnum == MapCell.Type.Valley)
            villageFetchServerError = Translate.DoTranslate("sendTroops_freeValley");
    }

    private void CheckForwardTarget()
    {
        var player = OwnPlayer.Get();
        var owner = targetVillage?.player?.id ?? 0;
        if (owner != 0 && owner != player.id && player.alliance?.id > 0 && allies is null)
        {
            allies = OwnAllianceMember.CollectionGetFromOwnAllianceMembers(player.alliance.id);
            // Who belongs to the alliance may be known only later.
            ObserveWhole(allies, DoAfterChangeChecks, deepObserve: false, instantlyCallWhenFilled: false);
        }

        canForwardToVillage = owner != 0 && (owner == player.id || allies?.Any(member => member.player?.id == owner) == true);
    }
}
