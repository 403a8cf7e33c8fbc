namespace DODezade.Generated.GraphQL;

/// <summary>A building that something else needs or, with a negative type, that must not stand in the village.</summary>
public partial class RequiredBuilding
{
    [ObservableValue] public int absoluteBuildingTypeId { get; set => Set(ref field, value); }

    [ObservableValue] public Building.TypeId buildingTypeIdEnum { get; set => Set(ref field, value); }

    /// <summary>Set by whoever compares it with a village.</summary>
    [ObservableValue] public bool requiredBuildingAvailable { get; set => Set(ref field, value); }

    [ObservableValue] public bool isLastInList { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        absoluteBuildingTypeId = Math.Abs(buildingTypeId);
        buildingTypeIdEnum = (Building.TypeId)absoluteBuildingTypeId;
        requiredBuildingAvailable = false;
    }
}
