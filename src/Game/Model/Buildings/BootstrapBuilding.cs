namespace DODezade.Generated.GraphQL;

public partial class BootstrapBuilding
{
    public BootstrapBuilding()
    {
    }

    /// <summary>A copy that shares the lists of its source. It knows no restrictions.</summary>
    public BootstrapBuilding(BootstrapBuilding source)
    {
        type = source.type;
        validTribes = source.validTribes;
        validVillageTypes = source.validVillageTypes;
        maxPerVillage = source.maxPerVillage;
        maxLevel = source.maxLevel;
        requiredBuildings = source.requiredBuildings;
        category = source.category;
        sortIndex = source.sortIndex;
        baseBuildingTime = source.baseBuildingTime;
        buildingTimeFactor = source.buildingTimeFactor;
        additionalBuildingTime = source.additionalBuildingTime;
        levels = source.levels;
        AfterServerDataCallback();
    }

    [ObservableValue] public Category categoryEnum { get; set => Set(ref field, value); }

    /// <summary>The highest level in this village: the fields of the main village grow beyond the limit that holds for all others.</summary>
    public int LastLevelIn(OwnVillage village) =>
        village.typeEnum == OwnVillage.Type.MainVillage && Building.IsResourceField((Building.TypeId)type) && levels is { Count: > 0 } all ? all.Count : maxLevel;

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        categoryEnum = (Category)category;
    }
}
