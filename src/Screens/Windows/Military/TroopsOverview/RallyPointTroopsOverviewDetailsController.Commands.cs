using DODezade.Scripts.DataManagementHelpers;
using RestAPI.Model;
using Velmora.Game.Backend.Rest;
using Velmora.Screens.Texts;

namespace DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;

// What the player can do with the troops of a line.
public partial class RallyPointTroopsOverviewDetailsController
{
    private const int Marks = 4;

    [UICallable]
    public async Promise MarkTroops(RallyPointTroopsOverviewDetailsItem item)
    {
        var (troop, way) = (item.movingTroop!, item.movingTroop!.troopEvent!);
        var next = (way.markStatus + 1) % Marks;
        await StageServiceProvider.Get<IRestApiService>().TroopApi.TroopMark(troop.id ?? 0, new(next));
        // The next tap goes on from there, whether the list has come again or not.
        way.markStatus = next;
        paginatedData?.Refresh();
    }

    /// <summary>Leads to the village from which an attack comes: how strong it is, who lives there, and what can be done to it.</summary>
    [UICallable]
    public void ShowOrigin(RallyPointTroopsOverviewDetailsItem item) => MapPlace.Show(item.movingTroop!.originVillage!.mapId);

    [UICallable]
    public async Promise CancelMovement(RallyPointTroopsOverviewDetailsItem item)
    {
        // Refresh after a refusal too: the troops were out of earshot, so it is our list that is old.
        try
        {
            await StageServiceProvider.Get<IRestApiService>().TroopApi.TroopRecall(item.movingTroop!.id ?? 0);
        }
        finally
        {
            ForceUpdateTroopOverview();
        }
    }

    [UICallable]
    public void ForwardTroops(RallyPointTroopsOverviewDetailsItem item)
    {
        item.actionPanelOpen = false;
        var troop = item.standingTroop!;
        OpenSending()?.ForwardTroops(item.troopAmounts, troop.currentVillage?.mapId ?? 0, troop.originVillage?.id ?? 0, troop.currentVillage?.id ?? 0);
    }

    [UICallable]
    public void WithdrawTroops(RallyPointTroopsOverviewDetailsItem item)
    {
        item.actionPanelOpen = false;
        var troop = item.standingTroop!;
        OpenSending()?.WithdrawTroops(item.troopAmounts, troop.currentVillage?.mapId ?? 0, troop.originVillage?.id ?? 0, troop.currentVillage?.id ?? 0);
    }

    [UICallable]
    public void MergeTroops(RallyPointTroopsOverviewDetailsItem item)
    {
        item.actionPanelOpen = false;
        var list = paginatedData;
        mergeTroopsController!.Setup(item.standingTroop!, () => list?.Refresh());
        troopsOverviewNavigation!.GoToPage(TroopsOverviewPageState.MergeTroops);
    }

    /// <summary>Prisoners go home.</summary>
    [UICallable]
    public Promise ReleaseTroops(RallyPointTroopsOverviewDetailsItem item) =>
        GiveUp(item, new SendTroopTarget(item.standingTroop!.originVillage?.mapId), "rallyPoint_troopsOverview_released");

    /// <summary>The player's own troops, caught elsewhere, eat his crop no longer.</summary>
    [UICallable]
    public Promise KillTroops(RallyPointTroopsOverviewDetailsItem item) => GiveUp(item, new SendTroopTarget(), "rallyPoint_troopsOverview_killed");

    public void ForceUpdateTroopOverview()
    {
        OwnVillage.Get(forceRefresh: true, OwnPlayer.Get().currentVillageId, OwnVillage.Query.TroopOverview);
        // He may be among them.
        OwnHero.GetFromOwnPlayerHero(forceRefresh: true);
        paginatedData?.Refresh();
    }

    private static SendTroopsMainController? OpenSending() => StageServiceProvider.Get<IWindowsService>().GetWindow<RallyPointWindowController>(DetailWindows.RallyPoint)
        ?.SetWindowTab((int)RallyPointWindowController.RallyPointTabs.SendTroops) as SendTroopsMainController;

    private async Promise GiveUp(RallyPointTroopsOverviewDetailsItem item, SendTroopTarget target, string textKey)
    {
        var troop = item.standingTroop!;
        var all = new SelectableAmounts(item.troopAmounts);
        all.SetAvailableAsSelectedForAllUnits();
        var group = SendTroopsRestApiDataHelper.ComposeTroopsDataRequestObject(
            SendTroopsRestApiDataHelper.TransformToRestApiInput(all.selectableUnits), ScoutingTarget.NoSelection, catapultTarget1: 0, catapultTarget2: 0);
        group.VillageId = troop.originVillage?.id;
        var body = new SendTroopsRequestBody(
            SendTroopsRequestBody.ActionEnum.TroopsSend, villageId: troop.currentVillage?.id, troopType: SendTroopsRequestBody.TroopTypeEnum.NUMBER_4,
            target: target, redeployHero: false, eventType: SendTroopsRequestBody.EventTypeEnum.NUMBER_9, troops: [group]);
        var api = StageServiceProvider.Get<IRestApiService>().TroopApi;
        await TwoStepCommand.Send(api.SendTroopsGetOneTimeToken(body), nonce => api.SendTroopsConfirmAction(nonce, body));
        ForceUpdateTroopOverview();
        Toasts.Success(textKey);
    }
}
