/*
 * Fills the row of a building with what that building is doing. Apart from AddPossibleWIPstatus,
 * each AddPossible method leaves rows of other building types alone, so MakeRow can pass a row to
 * them one after the other. Trainings are read from the village at once; the rest write to the row
 * when their promise is fulfilled, and until then it keeps its earlier values.
 */
using DODezade.UIComponents.Windows.AcademyWindow;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.MainUI.BuildingActivities;

// What each kind of building is doing. Answers that come later fill their own row, each with all that it tells.
public partial class BuildingActivitiesController
{
    public void AddPossibleTrainings(OwnVillage village, BuildingActivity row)
    {
        if (row.building!.typeIdEnum is not (TypeId.Barracks or TypeId.GreatBarracks or TypeId.Stable or TypeId.GreatStable or TypeId.Workshop))
            return;
        var batches = village.trainingTroops?.Where(batch => batch.building?.typeIdEnum == row.building.typeIdEnum) ?? [];
        // Max skips batches without a time and gives null when there are none, which becomes 0 for
        // idle.
        row.busyUntil = batches.Max(static batch => batch.lastUnitReadyAt) ?? 0;
    }

    public void AddPossibleRallyPointInfo(OwnVillage village, BuildingActivity row)
    {
        if (row.building!.typeIdEnum != TypeId.RallyPoint)
            return;
        // The lists belong to the player, so only those owned by this village are summed.
        FarmList.PromiseCollectionGetFromOwnPlayerFarmLists().Then(lists =>
            (row.busyUntil, row.actionsOngoing) = (0, lists.Where(list => list.ownerVillage?.id == village.id).Sum(static list => list.runningRaidsAmount))).Done();
    }

    public void AddPossibleAcademyInfo(OwnVillage village, BuildingActivity row)
    {
        if (row.building!.typeIdEnum != TypeId.Academy)
            return;
        Academy.PromiseGetFromOwnVillageAcademy(village.id).Then(academy =>
        {
            row.showAdditionalText = AcademyWindowController.KnowsAll(village);
            ShowResearch(row, academy.unitInDevelopment);
        }).Done();
    }

    public void AddPossibleSmithyInfo(OwnVillage village, BuildingActivity row)
    {
        // The unit that is finished first speaks for the smithy; without a list the row becomes
        // idle.
        if (row.building!.typeIdEnum == TypeId.Smithy)
            Smithy.PromiseGetFromOwnVillageSmithy(village.id).Then(smithy => ShowResearch(row, smithy.unitsUnderResearch?.MinBy(static unit => unit.finishedAt))).Done();
    }

    public void AddPossibleTownhallInfo(OwnVillage village, BuildingActivity row)
    {
        if (row.building!.typeIdEnum != TypeId.TownHall)
            return;
        // The timestamp counts only while a celebration is listed.
        TownHall.PromiseGetFromOwnVillageTownHall(village.id).Then(townHall =>
            row.busyUntil = townHall.ongoingCelebrations is { Count: > 0 } ? Math.Max(0, townHall.lastCelebrationTimestamp) : 0).Done();
    }

    public void AddPossibleMarketInfo(OwnVillage village, BuildingActivity row)
    {
        if (row.building!.typeIdEnum != TypeId.Marketplace)
            return;
        // With 3 of 5 merchants at home the row gets 3, 5 and -1, as no time of return is read
        // here. With all at home it gets zeros.
        Marketplace.PromiseGetFromOwnVillageMarketplace(village.id).Then(market =>
        {
            // Only enabled routes count. Without the gold club the amount is -1, as in a new row.
            var routes = market.tradeRoutes?.Sum(static set => set.routes?.Count(static route => route.enabled) ?? 0) ?? 0;
            (row.showAdditionalText, row.additionalAmount) = HasGoldClub ? (true, routes) : (false, -1);
            (row.actionsOngoing, row.maxActionsPossible, row.busyUntil) =
                market.merchantsInfo is { } merchants && merchants.available < merchants.total ? (merchants.available, merchants.total, -1) : (0, 0, 0);
        }).Done();
    }

    public void AddPossibleHospitalInfo(OwnVillage village, BuildingActivity row)
    {
        if (row.building!.typeIdEnum != TypeId.Hospital)
            return;
        Hospital.PromiseGetFromOwnVillageHospital(village.id).Then(hospital =>
        {
            // The last batch in the list stands for the whole queue, so the result depends on the
            // order of the list.
            var healing = hospital.healingTroops is { Count: > 0 } batches ? batches[^1] : null;
            row.busyUntil = Math.Max(0, healing?.lastUnitReadyAt ?? 0);
            row.showAdditionalText = healing is null && hospital.woundedTroops is not { totalAmount: > 0 };
        }).Done();
    }

    public void AddPossibleWIPstatus(BuildingActivity row) => row.unsupportedWIP = !BuildingsDisplayOrder.Contains(row.building!.typeIdEnum);

    /// <summary>
    /// No unit means idle: it clears a finished research from a row that is used again.
    /// </summary>
    private static void ShowResearch(BuildingActivity row, UnitInDevelopment? unit) =>
        (row.canInstantComplete, row.busyUntil) = (unit is not null, unit?.finishedAt ?? 0);
}
