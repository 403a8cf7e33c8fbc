using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.MainUI.BuildingActivities;

// What each kind of building is doing. Answers that come later fill their own row.
public partial class BuildingActivitiesController
{
    public void AddPossibleTrainings(OwnVillage village, BuildingActivity row)
    {
        foreach (var batch in village.trainingTroops ?? [])
        {
            if (batch.building?.typeIdEnum == row.building!.typeIdEnum)
                row.busyUntil = Math.Max(row.busyUntil, batch.lastUnitReadyAt ?? 0);
        }
    }

    public void AddPossibleRallyPointInfo(OwnVillage village, BuildingActivity row)
    {
        if (row.building!.typeIdEnum != TypeId.RallyPoint)
            return;
        FarmList.PromiseCollectionGetFromOwnPlayerFarmLists(forceFetch: false).Then(lists =>
            row.actionsOngoing = lists.Where(list => list.ownerVillage?.id == village.id).Sum(static list => list.runningRaidsAmount)).Done();
    }

    public void AddPossibleAcademyInfo(OwnVillage village, BuildingActivity row)
    {
        if (row.building!.typeIdEnum == TypeId.Academy)
            Academy.PromiseGetFromOwnVillageAcademy(village.id).Then(academy => ShowResearch(row, academy.unitInDevelopment)).Done();
    }

    public void AddPossibleSmithyInfo(OwnVillage village, BuildingActivity row)
    {
        if (row.building!.typeIdEnum == TypeId.Smithy)
            Smithy.PromiseGetFromOwnVillageSmithy(village.id).Then(smithy => ShowResearch(row, smithy.unitsUnderResearch?.MinBy(static unit => unit.finishedAt))).Done();
    }

    public void AddPossibleTownhallInfo(OwnVillage village, BuildingActivity row)
    {
        if (row.building!.typeIdEnum != TypeId.TownHall)
            return;
        TownHall.PromiseGetFromOwnVillageTownHall(village.id).Then(townHall =>
        {
            if (townHall.ongoingCelebrations is { Count: > 0 })
                row.busyUntil = Math.Max(0, townHall.lastCelebrationTimestamp);
        }).Done();
    }

    public void AddPossibleMarketInfo(OwnVillage village, BuildingActivity row)
    {
        if (row.building!.typeIdEnum != TypeId.Marketplace)
            return;
        Marketplace.PromiseGetFromOwnVillageMarketplace(village.id).Then(market =>
        {
            if (HasGoldClub)
                (row.showAdditionalText, row.additionalAmount) = (true, market.tradeRoutes?.Sum(static set => set.routes?.Count(static route => route.enabled) ?? 0) ?? 0);
            if (market.merchantsInfo is { } merchants && merchants.available < merchants.total)
                (row.actionsOngoing, row.maxActionsPossible, row.busyUntil) = (merchants.available, merchants.total, -1);
        }).Done();
    }

    public void AddPossibleHospitalInfo(OwnVillage village, BuildingActivity row)
    {
        if (row.building!.typeIdEnum != TypeId.Hospital)
            return;
        Hospital.PromiseGetFromOwnVillageHospital(village.id).Then(hospital =>
        {
            if (hospital.healingTroops is { Count: > 0 } healing)
                row.busyUntil = Math.Max(0, healing[^1].lastUnitReadyAt ?? 0);
            else if (hospital.woundedTroops is not { totalAmount: > 0 })
                row.showAdditionalText = true;
        }).Done();
    }

    public void AddPossibleWIPstatus(BuildingActivity row) => row.unsupportedWIP = !BuildingsDisplayOrder.Contains(row.building!.typeIdEnum);

    private static void ShowResearch(BuildingActivity row, UnitInDevelopment? unit)
    {
        if (unit is not null)
            (row.canInstantComplete, row.busyUntil) = (true, unit.finishedAt);
    }
}
