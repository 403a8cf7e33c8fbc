using DODezade.VillageView;

namespace DODezade.Generated.GraphQL;

public partial class TaskMetadata
{
    /// <summary>The building as the tribe of the current village builds it. That village may be loaded later than the task.</summary>
    [ObservableValue] public int buildingImageIndex => BuildingInfo.GetSpriteIndex(OwnVillage.GetCurrent()?.tribeId ?? 0, buildingId ?? 0, level: 0);

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        NotifyObservers(nameof(buildingImageIndex));
    }
}
