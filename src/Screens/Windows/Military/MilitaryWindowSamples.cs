/*
 * Opens the windows of military buildings as samples, one method for each window. Those of
 * buildings go straight to BuildingWindowSamples. The lists of running orders go through
 * ShowAfter, which shows the list at once if something is under way and otherwise sends an order
 * to the backend, fetches the changed data and then shows it. The orders are real ones for the
 * current village.
 */
using DODezade.UIComponents.Windows.Barracks;
using RestAPI.Model;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace Velmora.Screens.Windows;

/// <summary>Opens the windows of military buildings as a tap on one of them does.</summary>
public static class MilitaryWindowSamples
{
    private static IRestApiService Api => StageServiceProvider.Get<IRestApiService>();

    /// <summary>
    /// Read anew at each use; a current village must exist, or the samples that use it fail.
    /// </summary>
    private static OwnVillage Village => OwnVillage.GetCurrent()!;

    [WindowSample(DetailWindows.Barracks)]
    private static void ShowBarracks() => BuildingWindowSamples.Show(TypeId.Barracks);

    [WindowSample(DetailWindows.Academy)]
    private static void ShowAcademy() => BuildingWindowSamples.Show(TypeId.Academy);

    [WindowSample(DetailWindows.Smithy)]
    private static void ShowSmithy() => BuildingWindowSamples.Show(TypeId.Smithy);

    [WindowSample(DetailWindows.Hospital)]
    private static void ShowHospital() => BuildingWindowSamples.Show(TypeId.Hospital);

    [WindowSample(DetailWindows.Trapper)]
    private static void ShowTrapper() => BuildingWindowSamples.Show(TypeId.Trapper);

    // The lists of what is under way close when that is nothing, so something is ordered first.
    [WindowSample(DetailWindows.TrainingTroopsList)]
    private static void ShowTraining() => ShowAfter(
        Village.trainingTroops is { Count: > 0 }, static () => Api.BuildingApi.BuildingTrainUnits(Village.GetBuilding(TypeId.Barracks)!.id, new(BuildingTrainUnitsRequestBody.ActionEnum.TrainTroops, new(t1: 3))),
        () => Opener.ShowTrainingList(TypeId.Barracks));

    /// <summary>
    /// Whether something is under way is worked out before ShowAfter starts, from the hospital as
    /// it is known then. The order is passed as a function, so it is sent only if it is needed.
    /// </summary>
    [WindowSample(DetailWindows.HospitalHealingListPopup)]
    private static void ShowHealing() => ShowAfter(
        Hospital.GetFromOwnVillageHospital(Village.id).healingTroops is { Count: > 0 }, static () => Api.HospitalApi.HealTroops(new(Village.id, new(1, 0, 0, 0, 0, 0))), () => Opener.ShowTrainingList(TypeId.Hospital));

    [WindowSample(DetailWindows.SmithyUpgradeListPopup)]
    private static void ShowImprovements() => ShowAfter(
        Smithy.GetFromOwnVillageSmithy(Village.id).unitsUnderResearch is { Count: > 0 }, static () => Api.UnitsApi.UnitImprove(new(Village.id, ImproveUnitRequestBody.ActionEnum.Research, (ImproveUnitRequestBody.UnitEnum)1)),
        () => Opener.ShowPopup(DetailWindows.SmithyUpgradeListPopup));

    /// <summary>
    /// A single unit in development is enough here, where the other lists check the count of
    /// theirs.
    /// </summary>
    [WindowSample(DetailWindows.ResearchListPopup)]
    private static void ShowResearch() => ShowAfter(
        Academy.GetFromOwnVillageAcademy(Village.id).unitInDevelopment is not null, static () => Api.UnitsApi.UnitResearch(new(ResearchUnitRequestBody.ActionEnum.Research, Village.id, (ResearchUnitRequestBody.UnitEnum)7)),
        () => Opener.ShowPopup(DetailWindows.ResearchListPopup));

    /// <summary>
    /// WhenSettled goes on after a refused order too, so the list is still opened. The fetch has to
    /// finish before show, because a list that finds nothing under way in old data would close
    /// again.
    /// </summary>
    private static void ShowAfter<T>(bool isUnderWay, Func<Promise<T>> order, Action show)
    {
        if (isUnderWay)
            show();
        else
            order().WhenSettled(() => Fetch().Then(show).Done());
    }

    /// <summary>
    /// The id is read once, so the four answers belong to the same village even if the current one
    /// changes meanwhile. They are awaited one after the other; if one fails, the rest aren't asked
    /// for and the list isn't shown.
    /// </summary>
    private static async Promise Fetch()
    {
        var id = Village.id;
        await Hospital.PromiseGetFromOwnVillageHospital(id);
        await Smithy.PromiseGetFromOwnVillageSmithy(id);
        await Academy.PromiseGetFromOwnVillageAcademy(id);
        await OwnVillage.PromiseGet(id);
    }
}
