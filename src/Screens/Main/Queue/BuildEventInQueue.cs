using DODezade.Utilities;
using Velmora.Rules;

namespace DODezade.MainUI.UpgradeQueue;

/// <summary>An order that is being built, with what the server doesn't say of it: when it began, and how far it is.</summary>
public class BuildEventInQueue : ObservableModel
{
    private const string HurriedKey = "HurriedOrders";

    /// <summary>Nobody has more orders at once.</summary>
    private const int MostHurried = 20;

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
        var village = OwnVillage.GetCurrent();
        var mainBuilding = village?.GetBuilding(Building.TypeId.MainBuilding);
        duration = BuildingsCalculation.GetBuildingConstructionTime(
            buildEvent.aspiredLevel,
            mainBuilding is not null,
            mainBuilding?.level ?? 0,
            definition.baseBuildingTime,
            definition.additionalBuildingTime,
            definition.buildingTimeFactor,
            rules.serverConfiguration?.speed ?? 1);
        if (village is not null && Hurried().Contains(NameOf(village, buildEvent.slotId, buildEvent.aspiredLevel)))
            duration = (int)MathF.Ceiling(duration * Construction.AfterVideo);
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

    /// <summary>To be told before each order of a next level: no answer says whether a video made it shorter.</summary>
    public static void Expect(OwnVillage village, Building building, bool isHurried)
    {
        var ordered = village.buildEvents?.Count(order => order.typeEnum == BuildEvent.BuildEventType.BuildTask && order.slotId == building.slotId) ?? 0;
        var next = NameOf(village, building.slotId, building.level + ordered + 1);
        var before = Hurried();
        if (isHurried || before.Contains(next))
            Preferences.Plain.SetText(HurriedKey, string.Join(' ', before.Where(order => order != next).Concat(isHurried ? [next] : []).TakeLast(MostHurried)));
    }

    public void UpdateProgress(int timestamp) =>
        progress = duration > 0 ? Math.Clamp(1 - (float)((buildEvent?.timestamp ?? 0) - timestamp) / duration, 0, 1) : 0;

    /// <summary>The orders before which a video was watched, here or in another window, the oldest first; they outlive a restart.</summary>
    private static string[] Hurried() => Preferences.Plain.GetLatestText(HurriedKey).Split(' ', StringSplitOptions.RemoveEmptyEntries);

    private static string NameOf(OwnVillage village, int slot, int level) =>
        FormattableString.Invariant($"{StageServiceProvider.Get<IAuthorizationService>().CurrentServerUuid}/{village.id}/{slot}/{level}");
}

public class InjectableBuildEventInQueue : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public BuildEventInQueue? buildEventInQueue { get; set => SetObject(ref field, value); }
}
