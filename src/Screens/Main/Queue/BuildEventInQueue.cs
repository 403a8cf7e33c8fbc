using DODezade.Utilities;

namespace DODezade.MainUI.UpgradeQueue;

/// <summary>An order that is being built, with what the server doesn't say of it: when it began, and how far it is.</summary>
public class BuildEventInQueue : ObservableModel
{
    public BuildEventInQueue()
    {
    }

    public BuildEventInQueue(BuildEvent buildEvent)
    {
        ArgumentNullException.ThrowIfNull(buildEvent);
        if (buildEvent.typeEnum == BuildEvent.BuildEventType.MasterBuilderTask)
            throw new InvalidOperationException("Can not create a BuildEventInQueue for a master builder BuildEvent");

        this.buildEvent = buildEvent;
        var rules = BootstrapData.Get();
        if (rules.GetBuilding(buildEvent.buildingTypeId) is not { } definition)
            return;
        var mainBuilding = OwnVillage.GetCurrent()?.GetBuilding(Building.TypeId.MainBuilding);
        duration = BuildingsCalculation.GetBuildingConstructionTime(
            buildEvent.aspiredLevel,
            mainBuilding is not null,
            mainBuilding?.level ?? 0,
            definition.baseBuildingTime,
            definition.additionalBuildingTime,
            definition.buildingTimeFactor,
            rules.serverConfiguration?.speed ?? 1);
        startTime = buildEvent.timestamp - duration;
        UpdateProgress(GameHelper.GetTimestamp());
    }

    [ObservableValue] public BuildEvent? buildEvent { get; set => Set(ref field, value); }

    [ObservableValue] public int startTime { get; set => Set(ref field, value); }

    [ObservableValue] public int duration { get; set => Set(ref field, value); }

    /// <summary>0 to 1.</summary>
    [ObservableValue] public float progress { get; set => Set(ref field, value); }

    /// <summary>Brings the rows in line with a village's orders; those that go on keep theirs.</summary>
    public static void Sync(ObservableList<BuildEventInQueue> rows, OwnVillage? village) => rows.SyncWith(
        village?.buildEvents?.ToArray() ?? [],
        static order => order.typeEnum == BuildEvent.BuildEventType.BuildTask,
        static (row, order) => ReferenceEquals(row.buildEvent, order),
        static order => new(order));

    public void UpdateProgress(int timestamp) =>
        progress = duration > 0 ? Math.Clamp(1 - (float)((buildEvent?.timestamp ?? 0) - timestamp) / duration, 0, 1) : 0;
}

public class InjectableBuildEventInQueue : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public BuildEventInQueue? buildEventInQueue { get; set => SetObject(ref field, value); }
}
