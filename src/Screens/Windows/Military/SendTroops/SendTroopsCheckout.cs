/*
 * Drives the page on which the player checks his troops and sends them. Setup takes the order and
 * observes the current village and the player; UpdateInfo then asks for walking times and the
 * forecast, and each answer ends in UpdateWarningAndError, which in turn calls
 * UpdateUIElementsStatus to derive what the page shows and whether the button works. SendTroops
 * turns the order into a request, sends it in two steps and opens a summary of what left. Answers
 * can come after the player has moved on, so the order in sendTroopInfo is compared by reference
 * before they are shown.
 */
using System.Globalization;
using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.Utilities;
using RestAPI.Client;
using RestAPI.Model;
using Velmora.Game.Backend;
using Velmora.Game.Backend.Rest;
using PermissionMask = DODezade.Generated.GraphQL.OwnPlayer.PermissionMask;

namespace DODezade.UIComponents.Windows.RallyPoint;

/// <summary>The last look before troops leave: what for, in which waves, and when they arrive.</summary>
public partial class SendTroopsCheckout : VDMViewModel
{
    /// <summary>
    /// The current village as of the last Setup that found a new one; null until then, and the
    /// warnings that need it are left out.
    /// </summary>
    private OwnVillage? ownVillage;

    /// <summary>
    /// Setup puts another object here for a new order, which is how SendTroops notices that its own
    /// is no longer shown.
    /// </summary>
    [ObservableValue] public SendTroopInfo? sendTroopInfo { get; private set => Set(ref field, value); }

    [ObservableValue] public bool confirmButtonEnabled { get; private set => Set(ref field, value); }

    /// <summary>Why the server refused.</summary>
    [ObservableValue] public string sendTroopsResponseError { get; private set => Set(ref field, value); } = "";

    /// <summary>Why nobody can leave now.</summary>
    [ObservableValue] public string errorMessage { get; private set => Set(ref field, value); } = "";

    /// <summary>What the player should know, a line each; he may go on.</summary>
    [ObservableValue] public string warningMessage { get; private set => Set(ref field, value); } = "";

    /// <summary>The last of several waves could leave a second time; a single one may be copied, and shared out then.</summary>
    [ObservableValue] public bool enoughTroopsToCopyWave { get; private set => Set(ref field, value); }

    /// <summary>
    /// Set only in UpdateInfo; the obstacles and the preselected attack type are worked out from
    /// it.
    /// </summary>
    [ObservableValue] public TargetRelation relationToTargetVillage { get; private set => Set(ref field, value); }

    [ObservableValue] public bool userMaySelectAttackType { get; private set => Set(ref field, value); }

    /// <summary>
    /// Only a wish: MakeCommand passes it on just for reinforcements with the hero among them.
    /// </summary>
    [ObservableValue] public bool changeHeroVillageSelected { get; set => Set(ref field, value); }

    /// <summary>Waves of any number may go there.</summary>
    [ObservableValue] public bool mayHaveMoreWaves { get; private set => Set(ref field, value); }

    [ObservableValue] public bool destinationSummaryEnabled { get; private set => Set(ref field, value); }

    /// <summary>A single wave has something to choose; of several each has its own.</summary>
    [ObservableValue] public bool showOptionsBox { get; private set => Set(ref field, value); }

    /// <summary>The player may send somebody there; a sitter may lack the right.</summary>
    [ObservableValue] public bool permissibleTarget { get; private set => Set(ref field, value); }

    [ObservableValue] public bool showNoPermissionsHint { get; private set => Set(ref field, value); }

    [ObservableValue] public bool reinforceableTarget { get; private set => Set(ref field, value); }

    /// <summary>Why the player may not help there: the key of a text, or nothing.</summary>
    [ObservableValue] public string helpObstacle { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string raidObstacle { get; private set => Set(ref field, value); } = "";

    /// <summary>Sitters may raid at most.</summary>
    [ObservableValue] public string attackObstacle { get; private set => Set(ref field, value); } = "";

    /// <summary>Why nobody can leave for what is chosen: the key of a text, or nothing.</summary>
    [ObservableValue] public string missionObstacle { get; private set => Set(ref field, value); } = "";

    /// <summary>What the button says while it is off: the key of a text.</summary>
    [ObservableValue] public string notYet { get; private set => Set(ref field, value); } = "sendTroops_notYet";

    /// <summary>During its festival catapults hit at random.</summary>
    [ObservableValue] public Brewery? brewery { get; private set => Set(ref field, value); }

    public void Setup(SendTroopInfo sendTroopInfo)
    {
        ArgumentNullException.ThrowIfNull(sendTroopInfo);
        (this.sendTroopInfo, changeHeroVillageSelected) = (sendTroopInfo, false);
        ResetErrorState();
        // For the same village the observers are already in place, and a second set would do the
        // work twice.
        if (OwnVillage.GetCurrent() is not { } village || ReferenceEquals(village, ownVillage))
            return;
        // Must come before ownVillage is replaced, or the old village would go on triggering
        // updates here.
        StopObserving(ownVillage);
        ownVillage = village;
        brewery = Brewery.GetFromOwnVillageBrewery(village.id);
        ObserveWhole(village, UpdateWarningAndError, deepObserve: true, instantlyCallWhenFilled: false);
        ObserveWhole(OwnPlayer.Get(), UpdateWarningAndError, deepObserve: true, instantlyCallWhenFilled: false);
    }

    public void PrepareView()
    {
        ResetErrorState();
        UpdateInfo();
    }

    public void ResetErrorState()
    {
        (sendTroopsResponseError, errorMessage, warningMessage) = ("", "", "");
        // The waves must forget their errors too, since UpdateWarningAndError copies a wave's
        // error back to the page.
        foreach (var wave in sendTroopInfo?.waves ?? [])
            wave.sendTroopsResponseError = null;
    }

    /// <summary>
    /// Can run again at any time: it starts new questions, and older answers about times and
    /// animals are then ignored.
    /// </summary>
    public void UpdateInfo()
    {
        // Comes first because everything below reads the relation.
        relationToTargetVillage = OwnPlayer.Get().GetRelationToPlayer(sendTroopInfo?.targetVillage?.player);
        foreach (var wave in sendTroopInfo?.waves ?? [])
            wave.UpdateInfos(sendTroopInfo!).Then(UpdateWarningAndError).Done();
        // Without an answer he may go all the same.
        AskForFate().Catch(Forgiven.Failure);
        // WarningOfChiefs reads the expansion without fetching it, so it is fetched here and the
        // warnings are written again once it is there.
        if ((TakesChiefs || sendTroopInfo?.attackType == AttackType.Settle) && ownVillage is { } home)
            Expansion.PromiseGetFromOwnVillageExpansion(home.id).Then(_ => UpdateWarningAndError()).Catch(Forgiven.Failure);
        // Shows at once what is known already; the answers above refine it later.
        UpdateWarningAndError();
    }

    /// <summary>
    /// With resetErrors false an earlier refusal stays, and with it the button stays off.
    /// </summary>
    [UICallable]
    public void SetAttackType(AttackType attackType, bool resetErrors)
    {
        sendTroopInfo!.SetAttackType(attackType);
        if (resetErrors)
            ResetErrorState();
        UpdateInfo();
    }

    [UICallable]
    public void ToggleChangeHeroHomeVillage() => changeHeroVillageSelected = !changeHeroVillageSelected;

    /// <summary>
    /// GetCurrentWaveObject reads this index and gives null when it lies past the last wave.
    /// </summary>
    [UICallable]
    public void SetWaveToEdit(int index) => sendTroopInfo!.lastEditedWaveIndex = index;

    [UICallable]
    public void SetScoutingTargetResources(SelectedAmountWithSendInfo wave) => SetScoutingTarget(wave, ScoutingTarget.ResourcesAndTroops);

    [UICallable]
    public void SetScoutingTargetDefenses(SelectedAmountWithSendInfo wave) => SetScoutingTarget(wave, ScoutingTarget.DefencesAndTroops);

    [UICallable]
    public async Promise SendTroops()
    {
        // Held in a local because sendTroopInfo may be another order after the await.
        var info = sendTroopInfo!;
        // Done before sending, so the targets are remembered even if the server refuses.
        info.waves!.ForEach(static wave => wave.AddRecentCatapultTargets());
        // Made once before the await, so that both steps send the same content whatever the player
        // changes meanwhile.
        var body = MakeCommand(info);
        // The player can go back a step meanwhile, or begin anew.
        var result = new SendTroopInfo(info.attackType, info.originVillageId, info.fromMapId, info.fromVillageId).SetTargetVillage(info.targetVillage);
        var api = StageServiceProvider.Get<IRestApiService>().TroopApi;
        SendTroopsResponseBody? sent;
        try
        {
            // The first call gets a one-time token, the second confirms the same body with it.
            sent = (await TwoStepCommand.Send(api.SendTroopsGetOneTimeToken(body), nonce => api.SendTroopsConfirmAction(nonce, body))).ResponseBody;
        }
        catch (Exception exception)
        {
            SendTroopsRestApiDataHelper.LogFailure(exception, nameof(SendTroopsCheckout));
            // Only a refusal by the server, for an order still on a running page, is shown here;
            // any other failure goes on to the caller.
            if (exception is not ApiException refusal || !IsRunning || !ReferenceEquals(info, sendTroopInfo))
                throw;
            sendTroopsResponseError = SendTroopsRestApiDataHelper.MessageOf(refusal);
            // Turns the confirm button off, since it requires an empty sendTroopsResponseError.
            UpdateUIElementsStatus();
            return;
        }

        LogsHelper.Log("Successfully sent troops!", nameof(SendTroopsCheckout));
        // What is held about the village is outdated now; it is the one the troops stood in, not
        // the one they belong to.
        OwnVillage.Get(forceRefresh: true, info.fromVillageId, OwnVillage.Query.TroopOverviewAndResources);
        TroopsMovementOverview.Get().Update(0);
        if (info.waves!.Exists(static wave => wave.heroSelected))
            OwnHero.GetFromOwnPlayerHero(forceRefresh: true);
        // No such parent counts as still open; only one that has stopped leads to the short
        // message.
        var page = Node.GetInParents<SendTroopsMainController>();
        if (page is { IsRunning: false } || !ReferenceEquals(info, sendTroopInfo))
        {
            // Whoever has gone on to something else is not led away from it.
            Toasts.Success("troops_sent");
            return;
        }

        Opener.ShowPopup<TroopsSentController>(DetailWindows.TroopsSentPopup, popup => popup.Setup(Describe(result, sent), page?.goBack));
        Node.GetInParents<DetailWindowController>()?.SetWindowTab((int)RallyPointWindowController.RallyPointTabs.Overview);
    }

    /// <summary>What has left, as the server tells it.</summary>
    private static SendTroopInfo Describe(SendTroopInfo result, SendTroopsResponseBody? sent)
    {
        // The number comes as text; if it is missing or unreadable, the cell is 0 and so are its
        // coordinates.
        var cell = int.TryParse(sent?.Target?.MapId, CultureInfo.InvariantCulture, out var id) ? id : 0;
        var (x, y) = cell > 0 ? MapIdUtility.IdToCoordinates(cell) : default;
        result.SetTargetMapCell(new() { id = cell, x = x, y = y });
        var groups = sent?.Troops ?? [];
        foreach (var group in groups)
        {
            // T1 lies at index 0, so unit tid is found at tid - 1.
            int[] amounts = [group.T1, group.T2, group.T3, group.T4, group.T5, group.T6, group.T7, group.T8, group.T9, group.T10, group.T11];
            // The first group's tribe is used for all groups; groups[0] exists here, as the loop
            // runs only when there is one.
            var troops = new TroopAmounts(groups[0].TribeId, filterZero: false, includeHero: true);
            for (var tid = 1; tid <= amounts.Length; tid++)
                troops.SetUnitAmount(troops.tribeId, tid, amounts[tid - 1]);
            var selection = new SelectableAmounts(troops);
            // The amounts come in as available troops; all of them have left, so all are marked as
            // selected.
            selection.SetAvailableAsSelectedForAllUnits();
            result.waves!.Add(new(selection) { arrivalTime = group.TimeArrive });
        }

        return result;
    }

    private void SetScoutingTarget(SelectedAmountWithSendInfo wave, ScoutingTarget target)
    {
        // Must be set before PrepareView, which ends by checking whether a scouting wave still
        // lacks its target.
        wave.scoutingTarget = target;
        PrepareView();
    }

    private SendTroopsRequestBody MakeCommand(SendTroopInfo info)
    {
        // A wave can keep a scouting target or catapult aims from an earlier attack type, so they
        // are sent only while they apply, and otherwise as no selection or 0.
        var groups = info.waves!.Select(wave =>
        {
            var units = SendTroopsRestApiDataHelper.TransformToRestApiInput(wave.selectableAmounts.selectableUnits);
            var group = SendTroopsRestApiDataHelper.ComposeTroopsDataRequestObject(
                units, wave.scoutingOptionsAvailable ? wave.scoutingTarget : ScoutingTarget.NoSelection,
                info.validCatapultTarget ? wave.selectedKata : 0, info.validCatapultTarget ? wave.selectedKata2 : 0);
            // The group names the village the troops belong to, while the request as a whole names
            // the one they stand in; for troops standing elsewhere these differ.
            group.VillageId = info.originVillageId;
            return group;
        }).ToList();
        var isElsewhere = info.attackType is AttackType.SendHome or AttackType.Forward;
        // The attack type is cast straight to the event type, so the numbers in AttackType must
        // stay those of the request: Raid goes out as 4.
        return new(
            SendTroopsRequestBody.ActionEnum.TroopsSend,
            villageId: info.fromVillageId,
            troopType: isElsewhere ? SendTroopsRequestBody.TroopTypeEnum.NUMBER_2 : SendTroopsRequestBody.TroopTypeEnum.NUMBER_1,
            target: new(info.TargetMapId),
            redeployHero: changeHeroVillageSelected && info.attackType == AttackType.Reinforcement && info.waves!.Exists(static wave => wave.heroSelected),
            eventType: (SendTroopsRequestBody.EventTypeEnum)info.attackType,
            troops: groups);
    }

    /// <summary>
    /// The steps build on each other: attack type first, then the scouting options of the waves,
    /// then the obstacles, and last the button, which needs them all.
    /// </summary>
    private void UpdateUIElementsStatus()
    {
        if (sendTroopInfo is not { } info)
            return;
        // Only fills a gap, so the player's own choice is kept. It calls the order's
        // SetAttackType, not the one of this page, which would start UpdateInfo and come back
        // here.
        if (info.attackType == AttackType.NoSelection && info.targetVillage is not null)
            info.SetAttackType(PreselectAttackType(info.targetVillage));
        foreach (var wave in info.waves ?? [])
            wave.SetScoutingMissionOptionsAvailable(info.attackType, ownVillage?.tribeId ?? 0);
        var player = OwnPlayer.Get();
        mayHaveMoreWaves = info.attackType is AttackType.Attack or AttackType.Raid or AttackType.Reinforcement;
        // For a free oasis SetTargetVillage has already settled on a raid, so there is nothing to
        // pick.
        userMaySelectAttackType = mayHaveMoreWaves && info.targetVillage?.typeEnum != OwnVillage.Type.FreeOasis;
        // Off only when both the target village and the village on the target cell are of Nature;
        // a missing one counts as different.
        destinationSummaryEnabled = info.targetVillage?.tribeEnum != OwnPlayer.TribeId.Nature || info.targetMapCell?.village?.tribeEnum != OwnPlayer.TribeId.Nature;
        reinforceableTarget = relationToTargetVillage != TargetRelation.Friendly || player.permissions.HasFlag(PermissionMask.SendReinforcement);
        helpObstacle = relationToTargetVillage == TargetRelation.Own || player.permissions.HasFlag(PermissionMask.SendReinforcement) ? "" : "sendTroops_sitterMission";
        // The first reason that fits wins, so an own village is named before missing rights or
        // protection.
        raidObstacle = relationToTargetVillage == TargetRelation.Own ? "sendTroops_ownVillage"
            : !player.permissions.HasFlag(PermissionMask.SendRaids) ? "sendTroops_sitterMission"
            : player.noobProtectionActive ? "sendTroops_protected"
            : info.targetVillage?.player is { id: > 0 } owner && Player.GetNoFetch(owner.id).IsProtected ? "sendTroops_targetProtected"
            : "";
        // What forbids a raid forbids an attack too. A sitter who may raid has an empty
        // raidObstacle but still gets "sendTroops_sitterAttack" here.
        attackObstacle = raidObstacle.Length == 0 && player.isSitter ? "sendTroops_sitterAttack" : raidObstacle;
        // Only attacks and raids can be blocked here, and neither is on a free oasis.
        missionObstacle = info.targetVillage?.typeEnum == OwnVillage.Type.FreeOasis ? ""
            : info.attackType == AttackType.Attack ? attackObstacle
            : info.attackType == AttackType.Raid ? raidObstacle
            : "";
        // "Only help" is said when the chosen mission and raids are both blocked but
        // reinforcements are open. The scouting text is left for when no obstacle or error
        // explains the button.
        notYet = missionObstacle.Length > 0 && raidObstacle.Length > 0 && helpObstacle.Length == 0 ? "sendTroops_onlyHelp"
            : missionObstacle.Length > 0 || sendTroopsResponseError.Length > 0 || errorMessage.Length > 0 ? "sendTroops_notYet"
            : "sendTroops_scoutingFirst";
        permissibleTarget = player.IsValidTargetToSendTroops(relationToTargetVillage, info.targetVillage);
        showNoPermissionsHint = !permissibleTarget;
        // The pattern matches exactly one wave; with none or several the box is hidden.
        showOptionsBox = info.waves is [var only] && (userMaySelectAttackType || (info.validCatapultTarget && only.catapultsSelected) || only.scoutingOptionsAvailable);
        // Fewer than two waves give true. Otherwise each unit of the last wave must be there once
        // more: 20 selected with 20 remaining passes, with 15 it doesn't.
        enoughTroopsToCopyWave = info.waves is not [_, .., var last] || last.selectableAmounts.selectableUnits.TrueForAll(static unit => unit.selectedAmount <= unit.remainingAmount);
        // Comparing with false keeps the button off when waves is null, since null == false
        // doesn't hold.
        confirmButtonEnabled = info.attackType != AttackType.NoSelection && sendTroopsResponseError.Length == 0 && errorMessage.Length == 0 && missionObstacle.Length == 0
            && info.waves?.Exists(static wave => wave.scoutingOptionsAvailable && wave.scoutingTarget == ScoutingTarget.NoSelection) == false;
    }

    /// <summary>
    /// Tried in order: a raid on Nature if the right is there, an attack on neutrals unless a
    /// sitter plays, then help, and a raid if help is ruled out too. A sitter facing a neutral
    /// village thus gets Reinforcement with that right and Raid without it.
    /// </summary>
    private AttackType PreselectAttackType(Village target)
    {
        var player = OwnPlayer.Get();
        if (target.tribeEnum == OwnPlayer.TribeId.Nature && player.permissions.HasFlag(PermissionMask.SendRaids))
            return AttackType.Raid;
        if (relationToTargetVillage == TargetRelation.Neutral && !player.isSitter)
            return AttackType.Attack;
        var mayHelp = target.tribeEnum != OwnPlayer.TribeId.Natives && player.permissions.HasFlag(PermissionMask.SendReinforcement);
        return mayHelp || relationToTargetVillage == TargetRelation.Own ? AttackType.Reinforcement : AttackType.Raid;
    }
}
