/*
 * Carries out what the player chooses on the sheet. Most actions first test flags such as
 * foundVillagePossible, which SetMapCell and the Judge methods keep up to date, and answer a
 * refusal with a toast. Those that wait for the server remember the cell beforehand and go on only
 * if IsStillAt confirms it afterwards. Sending troops ends in GetSendTroopMainController, which
 * hides the sheet before it opens the sending window. Hiding leads to OnDisabled, which clears
 * mapCellData, so whatever is needed of the cell has to be read before Hide.
 */
using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.Interfaces;
using DODezade.UIComponents.Popups.CombatSimulator;
using DODezade.UIComponents.Windows.MarketplaceBuilding;
using DODezade.UIComponents.Windows.RallyPoint;
using DODezade.UIComponents.Windows.RallyPoint.RaidListWindow;
using DODezade.Utilities;
using RestAPI.Model;
using Velmora.Game.Backend.Rest;

namespace DODezade.UIComponents.Windows;

// What can be done with the cell. Whatever is refused says why and changes nothing.
public partial class MapCellInfoWindowController
{
    /// <summary>
    /// Handed over as the preselected amount by SendToVillage; settling passes
    /// SettlersNeededToFoundVillage instead.
    /// </summary>
    private const int AllOfThem = -1;

    [UICallable]
    public async Promise SendTroopsToRaid()
    {
        // The empty village is checked first, so its warning also comes on wild land; with troops
        // at home and villageId 0, nothing happens.
        if (troopsAvailable < 1)
            WarnOfEmptyVillage();
        else if (villageId >= 1)
            await SendToVillage(UnitType.None, AttackType.Raid);
    }

    /// <param name="unitToPreSelect">The hero goes to take an oasis.</param>
    [UICallable]
    public async Promise SendTroopsToVillage(UnitType unitToPreSelect)
    {
        // canOccupyOasis combines a free oasis slot with an available hero, and
        // ObstaclesToOccupying tests the opposite of each, so a refusal here has one or two toasts
        // to show. Other unit types skip this check.
        if (unitToPreSelect == UnitType.Hero && !canOccupyOasis)
        {
            foreach (var obstacle in ObstaclesToOccupying())
                Warn(obstacle);
        }
        else if (troopsAvailable <= 0)
            WarnOfEmptyVillage();
        else if (villageId >= 1)
            await SendToVillage(unitToPreSelect, AttackType.NoSelection);
    }

    [UICallable]
    public void SendTroopsToSettle()
    {
        // JudgeHome sets this flag only for a valley, with enough settlers at home, enough
        // resources and culture points for another village. That is why the window can start at
        // the checkout with the number of settlers already fixed.
        if (foundVillagePossible)
        {
            OpenSendTroopWindow(mapCellData!, UnitType.Settler, AttackType.Settle, SettlersNeededToFoundVillage, SendTroopsView.Checkout);
            return;
        }

        foreach (var obstacle in ObstaclesToSettling())
            Warn(obstacle);
    }

    /// <summary>How many villages the player may have, and what he lacks for the next.</summary>
    [UICallable]
    public void ShowSettlementInfo() => Opener.OpenResidenceSettleInfoPopup();

    [UICallable]
    public async Promise StartAdventure()
    {
        var hero = OwnHero.GetFromOwnPlayerHero();
        // A null reason means that the status is Idle, so hero.status is known to exist when the
        // body is built below.
        if (WhyNoAdventure(hero) is { } why)
        {
            Toasts.Warning(why);
            return;
        }

        // Two villages are named here: the outer villageId is where the hero is now, the one
        // within troops is his home, and they may differ.
        var body = new SendTroopsRequestBody(
            SendTroopsRequestBody.ActionEnum.TroopsSend, villageId: hero.status!.inVillage?.id, troopType: SendTroopsRequestBody.TroopTypeEnum.NUMBER_1,
            targetMapId: mapCellData!.id, eventType: SendTroopsRequestBody.EventTypeEnum.NUMBER_50,
            troops: [new(t11: 1, catapultTarget1: 0, catapultTarget2: 0, villageId: hero.homeVillage?.id)]);
        var troops = StageServiceProvider.Get<IRestApiService>().TroopApi;
        // The first request fetches a one-time token and the second confirms with it, both with
        // the same body. The refreshes and the success toast below wait for this to finish.
        await TwoStepCommand.Send(troops.SendTroopsGetOneTimeToken(body), nonce => troops.SendTroopsConfirmAction(nonce, body));

        // The departure changes the hero, the adventures, the movements and the troops at home, so
        // each is asked for again. heroIsAvailable is set by hand because JudgeHome recalculates
        // it only once new village data is in.
        OwnHero.GetFromOwnPlayerHero(forceRefresh: true);
        Adventure.CollectionGetFromOwnPlayerHeroAdventures(forceRefresh: true);
        TroopsMovementOverview.Get().Update(0);
        OwnVillage.Get(forceRefresh: true, ownVillage!.id, OwnVillage.Query.TroopOverview);
        heroIsAvailable = false;
        Toasts.Success("hero_adventures_sent");
    }

    [UICallable]
    public async Promise AddToRaidList()
    {
        // The flag needs a villageId above 0 and an owner who isn't the player.
        if (!addRaidlistPossible)
        {
            Toasts.Warning("mapCell_cantAddOwn");
            return;
        }

        // Kept for the comparison after the await, since mapCellData may by then be null or
        // another cell. RefreshRaidLists goes along as the callback for the window that opens.
        var cell = mapCellData;
        var target = await Village.PromiseGet(villageId, forceFetch: false);
        if (IsStillAt(cell))
            Opener.ShowAddRaidTarget(target, RefreshRaidLists);
    }

    [UICallable]
    public async Promise EditExistingRaidList()
    {
        if (existingRaidLists is not { Count: > 0 } lists)
            return;
        // The first list is the one edited, even if several hold the place. villageId is copied
        // too, because SetMapCell may change it while the raids are loading.
        var (list, place, cell) = (lists[0], villageId, mapCellData);
        var raids = await Target.PromiseCollectionGetFromFarmListTargetsByFarmList(list.id);
        if (!IsStillAt(cell))
            return;
        // The list was said to hold this place but has no raid for it, so the lists are loaded
        // anew instead of opening an editor with nothing to edit.
        if (raids.FirstOrDefault(raid => raid.target?.id == place) is not { } raid)
        {
            LogsHelper.LogError("Cannot edit an existing raid because it wasn't found.", nameof(MapCellInfoWindowController));
            RefreshRaidLists();
            return;
        }

        Opener.ShowPopup<RaidsEditController>(DetailWindows.RaidsMultiEditPopup, popup =>
        {
            popup.Setup(detailView: null, [raid], list, RaidsFiltersController.FilterOption.None);
            // The raid may have been deleted there.
            popup.OnHide += RefreshRaidLists;
        });
    }

    [UICallable]
    public void SendMerchants()
    {
        // A true flag implies a cell of type Village with an owned village, so the village can be
        // read without a check. It is taken before Hide, as the popup still needs it afterwards.
        if (sendMerchantsPossible)
        {
            var target = mapCellData!.village!;
            Hide();
            Opener.ShowPopup<SendResourcesController>(DetailWindows.SendResourcesPopup, popup => popup.SelectTarget(target));
            return;
        }

        Warn(merchantsReason);
    }

    [UICallable]
    public void OpenReport(ReportInterface report) =>
        Opener.OpenReportWindow(report);

    /// <summary>The village on the cell becomes the current one.</summary>
    [UICallable]
    public async Promise GoToOwnVillage()
    {
        if (villageId == ownVillage?.id)
        {
            Toasts.Warning("mapCell_alreadyInVillage");
            return;
        }

        // The change of village makes CurrentVillageChanged set the same cell object again. The
        // reference therefore still matches afterwards, and the sheet closes unless the player has
        // moved on.
        var cell = mapCellData;
        await StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(villageId);
        if (IsStillAt(cell))
            Hide();
    }

    /// <summary>The one that is on the other views already.</summary>
    [UICallable]
    public void ShowVillage()
    {
        Hide();
        StageServiceProvider.Get<ISharedUIService>().MainUIStateController?.SwitchToVillageView();
    }

    [UICallable]
    public void OpenCombatSimulator() =>
        Opener.ShowPopup<CombatSimulatorController>(DetailWindows.CombatSimulator, simulator => simulator.SetupWithMapCell(mapCellData!));

    /// <summary>Nothing is left over the map.</summary>
    [UICallable]
    public void CenterMap() => CenterMap(mapCellData!.x, mapCellData.y);

    /// <summary>
    /// Also run by the way back from the sending window, long after the sheet is gone; hence it
    /// takes coordinates and doesn't read mapCellData.
    /// </summary>
    private static void CenterMap(int x, int y)
    {
        StageServiceProvider.Get<ISceneService>().SwitchToMapView(x, y);
        StageServiceProvider.Get<IMapPositionService>().GoToCell(x, y);
        StageServiceProvider.Get<IWindowsService>().HideAll();
    }

    private static void WarnOfEmptyVillage() => Toasts.Warning("api.v1.sendTroops.noTroopsInVillage");

    /// <summary>
    /// Expects finished text, such as Say returns, whereas Toasts.Warning is given translation keys
    /// in this class.
    /// </summary>
    private static void Warn(string text) => Toasts.Show(text, ToastMessageType.Warning);

    /// <summary>
    /// Needs mapCellData to be set, even though the target is passed in, because the way back leads
    /// to the sheet's cell. Returns null if no sending window opens; the sheet is hidden all the
    /// same.
    /// </summary>
    public SendTroopsMainController? OpenSendTroopWindow(
        MapCell target, UnitType unitToPreSelect, AttackType preselectedAttackType, int preselectedAmount, SendTroopsView sendTroopsView)
    {
        var sending = GetSendTroopMainController();
        sending?.StartSendingTroopsWithPreselectedType(target, preselectedAttackType, unitToPreSelect, preselectedAmount, sendTroopsView);
        return sending;
    }

    public SendTroopsMainController? OpenSendTroopWindow(
        Village target, UnitType unitToPreSelect, AttackType preselectedAttackType, int preselectedAmount, SendTroopsView sendTroopsView)
    {
        var sending = GetSendTroopMainController();
        sending?.StartSendingTroopsWithPreselectedType(target, preselectedAttackType, unitToPreSelect, preselectedAmount, sendTroopsView);
        return sending;
    }

    private async Promise SendToVillage(UnitType unit, AttackType attack)
    {
        var cell = mapCellData;
        var target = await Village.PromiseGet(villageId, forceFetch: false);
        if (IsStillAt(cell))
            OpenSendTroopWindow(target, unit, attack, AllOfThem, SendTroopsView.SelectUnits);
    }

    /// <summary>While an answer is on its way the player may have closed the sheet, or gone on to another cell.</summary>
    private bool IsStillAt(MapCell? cell) => cell is not null && ReferenceEquals(cell, mapCellData);

    /// <summary>Troops leave from the rally point of the village; where there is none, it can be built.</summary>
    private SendTroopsMainController? GetSendTroopMainController()
    {
        // Copied into locals because goBack runs when mapCellData has long been cleared.
        var (x, y) = (mapCellData!.x, mapCellData.y);
        var cameras = StageServiceProvider.Get<ICameraService>();
        // The zoom is remembered only when coming from the map. Elsewhere it stays null, and
        // goBack centres the map without touching the zoom.
        var height = StageServiceProvider.Get<ISceneService>().CurrentSceneStatus == SceneStatus.MapView ? cameras.CurrentCamera?.Size : null;
        Hide();
        StageServiceProvider.Get<ISharedUIService>().MainUIStateController?.SwitchToVillageView();
        var sending = Opener.ShowSendTroops();
        sending?.goBack = () =>
        {
            CenterMap(x, y);
            // Whoever looks for targets from afar goes on from there.
            if (height is { } before)
                cameras.SafeSetNewOrthoSize(before);
        };
        return sending;
    }
}
