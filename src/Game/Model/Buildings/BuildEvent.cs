using DODezade.Interfaces;
using DODezade.VillageView;

namespace DODezade.Generated.GraphQL;

/// <summary>An order of the construction queue.</summary>
public partial class BuildEvent : ITimedUpdater
{
    /// <summary>The building as the tribe of the current village builds it. That village may be loaded later than the order.</summary>
    [ObservableValue] public int buildingSpriteIndex => BuildingInfo.GetSpriteIndex(OwnVillage.GetCurrent()?.tribeId ?? 0, buildingTypeId, level: 0);

    [ObservableValue] public BuildEventType typeEnum { get; set => Set(ref field, value); }

    [ObservableValue] public Building.TypeId buildingTypeIdEnum { get; set => Set(ref field, value); }

    /// <summary>What the master builder wants for it and for all that he begins before; told by the queue.</summary>
    [ObservableValue] public int goldUntilThen { get; set => Set(ref field, value); }

    public int GetRequiredUpdateTime() => timestamp;

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        typeEnum = (BuildEventType)type;
        buildingTypeIdEnum = (Building.TypeId)buildingTypeId;
        NotifyObservers(nameof(buildingSpriteIndex));
    }
}
