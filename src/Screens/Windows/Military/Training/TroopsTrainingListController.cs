/*
 * Lists the batches in work in one building and closes its window when there are none. Setup notes
 * the kind of building and subscribes to the current village; CurrentVillageChanged then observes
 * the source that fits, the trapper, the hospital or the village's own training list.
 * UpdateTrainingTroops turns that source into batches through QueueOf and takes the next ready
 * time from NextOf. Both are static and hold no state, so the training pages use them for their
 * own queues too.
 */
using Velmora.Rules;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.UIComponents.Windows.Barracks;

/// <summary>What a building of the current village is working on: troops, wounded or traps.</summary>
public class TroopsTrainingListController : DetailWindowController
{
    private OwnVillage? currentVillage;
    private Hospital? hospital;
    private Trapper? trapper;

    [ObservableValue] public ObservableList<TrainingBatch> trainingTroops { get; } = [];

    /// <summary>Server time at which the next one is ready.</summary>
    [ObservableValue] public int nextSolderReadyAt { get; private set => Set(ref field, value); }

    [ObservableValue] public TypeId buildingType { get; private set => Set(ref field, value); }

    /// <summary>
    /// The building type has to be set before the subscription, because CurrentVillageChanged
    /// chooses by it what to observe.
    /// </summary>
    public void Setup(TypeId buildingTypeId)
    {
        buildingType = buildingTypeId;
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
    }

    /// <summary>
    /// Traps are turned into batches of the common form, the wounded are given the village's tribe,
    /// and for other buildings the village's batches are filtered by building type. Missing data
    /// give an empty queue.
    /// </summary>
    internal static IEnumerable<TrainingBatch> QueueOf(OwnVillage village, TypeId building, Hospital? hospital = null, Trapper? trapper = null) => building switch
    {
        TypeId.Trapper => (trapper?.inProduction ?? []).Select((traps, i) => BatchOf(traps, village.tribeId, i == 0 ? trapper!.nextTrapIsReadyAt : null)),
        TypeId.Hospital => (hospital?.healingTroops ?? []).Select(batch =>
        {
            // Changes the hospital's own batch, not a copy.
            batch.TakeTribe(village.tribeId);
            return batch;
        }),
        _ => (village.trainingTroops ?? []).Where(batch => batch.building?.buildingTypeId == (int)building),
    };

    /// <summary>
    /// The earliest time above 0, or 0 when no batch has one: of null, 1200 and 1100 it is 1100.
    /// </summary>
    internal static int NextOf(IEnumerable<TrainingBatch> batches) => batches.Select(static batch => batch.nextUnitReadyAt ?? 0).Where(static time => time > 0).DefaultIfEmpty().Min();

    /// <param name="next">When its next trap is ready: told of the first batch only.</param>
    private static TrainingBatch BatchOf(TrapInProductionEntry traps, int tribe, int? next)
    {
        // The trap is listed under a tribe of its own, not the village's, which is why the batch
        // below is handed its unitInfo outright. If it isn't found, the batch has unit 0 and no
        // duration.
        var trap = BootstrapData.Get().tribes?.Find(static other => other.id == Tribes.Trappers)?.units?.Find(static unit => unit.trainedAt?.Contains((int)TypeId.Trapper) == true);
        TrainingBatch batch = new()
        {
            unit = trap,
            timePerUnit = trap?.baseTrainingDuration,
            unitsLeft = traps.trapsAmount,
            nextUnitReadyAt = next ?? traps.finishedAt,
            lastUnitReadyAt = traps.finishedAt,
            troopInfo = new(tribe, trap?.id ?? 0, traps.trapsAmount) { unitInfo = trap },
            isRepairing = traps.repairing,
        };
        // The batch is made here and not read from an answer, so this has to be called by hand,
        // once the fields are filled.
        batch.AfterServerDataCallback();
        return batch;
    }

    private void CurrentVillageChanged(OwnVillage newVillage)
    {
        // The news of another village can come when the window is no longer running.
        if (!IsRunning)
            return;
        StopObserving(currentVillage);
        StopObserving(hospital);
        StopObserving(trapper);
        (currentVillage, hospital, trapper) = (newVillage, null, null);
        // Only one source is observed; the other fields stay null, and QueueOf doesn't look at
        // them for this building type.
        if (buildingType == TypeId.Trapper)
            ObserveWhole(trapper = Trapper.GetFromOwnVillageTrapper(newVillage.id), UpdateTrainingTroops);
        else if (buildingType == TypeId.Hospital)
            ObserveWhole(hospital = Hospital.GetFromOwnVillageHospital(newVillage.id), UpdateTrainingTroops);
        else
            ObserveProperty(newVillage, nameof(OwnVillage.trainingTroops), UpdateTrainingTroops);
        UpdateTrainingTroops();
    }

    private void UpdateTrainingTroops()
    {
        // The list object stays the same and only its content is matched to the queue, so whoever
        // is bound to it stays bound.
        trainingTroops.SyncWith([.. QueueOf(currentVillage!, buildingType, hospital, trapper)]);
        nextSolderReadyAt = NextOf(trainingTroops);
        if (trainingTroops.Count == 0)
            Hide();
    }
}

/// <summary>
/// Two windows share the one controller: the hospital has its own, the other buildings use the
/// common list.
/// </summary>
public static class TrainingListOpener
{
    /// <summary>What this building of the current village is working on.</summary>
    public static TroopsTrainingListController? ShowTrainingList(this DetailWindowsShowController opener, TypeId buildingType) =>
        opener.ShowPopup<TroopsTrainingListController>(
            buildingType == TypeId.Hospital ? DetailWindows.HospitalHealingListPopup : DetailWindows.TrainingTroopsList, popup => popup.Setup(buildingType));
}
