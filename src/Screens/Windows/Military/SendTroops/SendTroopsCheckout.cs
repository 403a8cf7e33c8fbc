using DODezade.Enums;
using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.Generated.GraphQL;
using DODezade.Interfaces;
using DODezade.Interfaces.Services;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.Services;
using DODezade.Utilities;
using RADadedudev;
using RestAPI.Client;
using RestAPI.Model;
using Velmora.Engine;
using Velmora.Game.Backend.Rest;
using PermissionMask = DODezade.Generated.GraphQL.OwnPlayer.PermissionMask;

namespace DODezade.UIComponents.Windows.RallyPoint;

/// <summary>The last look before troops leave: what for, in which waves, and when they arrive.</summary>
public class SendTroopsCheckout : VDMViewModel
{
    [ObservableValue] public SendTroopInfo? sendTroopInfo { get; private set => Set(ref field, value); }

    [ObservableValue] public bool confirmButtonEnabled { get; private set => Set(ref field, value); }

    /// <summary>Why the server refused.</summary>
    [ObservableValue] public string sendTroopsResponseError { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public TargetRelation relationToTargetVillage { get; private set => Set(ref field, value); }

    [ObservableValue] public bool userMaySelectAttackType { get; private set => Set(ref field, value); }

    [ObservableValue] public bool changeHeroVillageSelected { get; set => Set(ref field, value); }

    public void Setup(SendTroopInfo sendTroopInfo)
    {
        ArgumentNullException.ThrowIfNull(sendTroopInfo);
        (this.sendTroopInfo, changeHeroVillageSelected) = (sendTroopInfo, false);
        ResetErrorState();
    }

    public void PrepareView()
    {
        ResetErrorState();
        UpdateInfo();
    }

    public void ResetErrorState()
    {
        sendTroopsResponseError = "";
        foreach (var wave in sendTroopInfo?.waves ?? [])
            wave.sendTroopsResponseError = null;
    }

    public void UpdateInfo()
    {
        relationToTargetVillage = OwnPlayer.Get().GetRelationToPlayer(sendTroopInfo?.targetVillage?.player);
        foreach (var wave in sendTroopInfo?.waves ?? [])
            wave.UpdateInfos(sendTroopInfo!);
        UpdateUIElementsStatus();
    }

    [UICallable]
    public void SetAttackType(AttackType attackType)
    {
        sendTroopInfo!.SetAttackType(attackType);
        ResetErrorState();
        UpdateUIElementsStatus();
    }

    [UICallable]
    public void SetScoutingTarget(SelectedAmountWithSendInfo wave, ScoutingTarget target)
    {
        wave.scoutingTarget = target;
        ResetErrorState();
        UpdateUIElementsStatus();
    }

    [UICallable]
    public async Promise SendTroops()
    {
        var info = sendTroopInfo!;
        var body = MakeCommand(info);
        var api = StageServiceProvider.Get<IRestApiService>().TroopApi;
        try
        {
            await TwoStepCommand.Send(api.SendTroopsGetOneTimeToken(body), nonce => api.SendTroopsConfirmAction(nonce, body));
        }
        catch (ApiException exception)
        {
            sendTroopsResponseError = SendTroopsRestApiDataHelper.MessageOf(exception);
            UpdateUIElementsStatus();
            return;
        }

        OwnVillage.Get(forceRefresh: true, info.fromVillageId, OwnVillage.Query.TroopOverviewAndResources);
        TroopsMovementOverview.Get().Update(0);
        StageServiceProvider.Get<ISharedUIService>().ToastMessageController?.ShowMessage(
            Translate.DoTranslate("rallyPoint_sendTroops_troopsSent"), ToastMessageType.Success);
        Node.GetInParents<DetailWindowController>()?.SetWindowTab((int)RallyPointWindowController.RallyPointTabs.Overview);
    }

    private SendTroopsRequestBody MakeCommand(SendTroopInfo info)
    {
        var groups = info.waves!.Select(wave =>
        {
            var units = SendTroopsRestApiDataHelper.TransformToRestApiInput(wave.selectableAmounts.selectableUnits);
            var group = SendTroopsRestApiDataHelper.ComposeTroopsDataRequestObject(
                units, wave.scoutingOptionsAvailable ? wave.scoutingTarget : ScoutingTarget.NoSelection, catapultTarget1: 0, catapultTarget2: 0);
            group.VillageId = info.originVillageId;
            return group;
        }).ToList();
        var isElsewhere = info.attackType is AttackType.SendHome or AttackType.Forward;
        return new(
            SendTroopsRequestBody.ActionEnum.TroopsSend,
            villageId: info.fromVillageId,
            troopType: isElsewhere ? SendTroopsRequestBody.TroopTypeEnum.NUMBER_2 : SendTroopsRequestBody.TroopTypeEnum.NUMBER_1,
            target: new(info.TargetMapId),
            redeployHero: changeHeroVillageSelected && info.attackType == AttackType.Reinforcement && info.waves!.Exists(static wave => wave.heroSelected),
            eventType: (SendTroopsRequestBody.EventTypeEnum)info.attackType,
            troops: groups);
    }

    private void UpdateUIElementsStatus()
    {
        if (sendTroopInfo is not { } info)
            return;
        if (info.attackType == AttackType.NoSelection && info.targetVillage is not null)
            info.SetAttackType(PreselectAttackType(info.targetVillage));
        foreach (var wave in info.waves ?? [])
            wave.SetScoutingMissionOptionsAvailable(info.attackType, OwnVillage.GetCurrent()?.tribeId ?? 0);
        userMaySelectAttackType = info.attackType is AttackType.Attack or AttackType.Raid or AttackType.Reinforcement
            && info.targetVillage?.typeEnum != OwnVillage.Type.FreeOasis;
        confirmButtonEnabled = info.attackType != AttackType.NoSelection && sendTroopsResponseError.Length == 0
            && info.waves?.Exists(static wave => wave.scoutingOptionsAvailable && wave.scoutingTarget == ScoutingTarget.NoSelection) == false;
    }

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
