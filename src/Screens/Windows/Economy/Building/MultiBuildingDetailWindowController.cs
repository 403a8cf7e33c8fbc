/*
 * Adds up the number and the effect of all buildings in the village that count as the same kind as
 * the opened one, each time UpdateBuildingData is called with a village.
 */
using DODezade.UIComponents.Windows;
using Velmora.Screens.Windows;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.Scripts.UIComponents.Windows;

/// <summary>The window of buildings that can stand several times in a village, and what all of them do together.</summary>
public class MultiBuildingDetailWindowController : BuildingDetailWindowController
{
    [ObservableValue] public float totalEffectValue { get; private set => Set(ref field, value); }

    [ObservableValue] public int totalBuildingsBuilt { get; private set => Set(ref field, value); }

    [ObservableValue] public ObservableList<float> adjustedEffectValues { get; } = [];

    protected override void UpdateBuildingData(OwnVillage village)
    {
        // The opened building must be set by now. Its type decides which others are counted.
        var types = TypesLike((TypeId)building!.buildingTypeId);
        var all = (village.buildings ?? []).Where(other => types.Contains((TypeId)other.buildingTypeId)).ToList();
        totalBuildingsBuilt = all.Count;
        // A building without a known effect adds 0 but still counts in totalBuildingsBuilt.
        totalEffectValue = all.Sum(static other => BuildingEffects.Of(other) ?? 0);
        if (building.typeIdEnum == TypeId.Trapper)
            levelEffectCurrentKey = "infoTab_trapperCurrently";
    }

    /// <summary>
    /// Normal and great stores share one total: two warehouses and one great warehouse give 3,
    /// whichever of them is opened. Other types count only themselves.
    /// </summary>
    private static TypeId[] TypesLike(TypeId type) => type switch
    {
        TypeId.Warehouse or TypeId.GreatWarehouse => [TypeId.Warehouse, TypeId.GreatWarehouse],
        TypeId.Granary or TypeId.GreatGranary => [TypeId.Granary, TypeId.GreatGranary],
        _ => [type],
    };
}
