/*
 * Adds to the server's record of a unit the values that the game derives from it: its number, its
 * costs as ResourceAmounts and the building types that train it. The cost objects are made when
 * first read and then kept. After each server answer AfterServerDataCallback brings the derived
 * values in line with the new data, so code that changes the raw fields elsewhere has to do the
 * same.
 */
using DODezade.Scripts.DataManagementHelpers;
using Velmora.Contract;
using Velmora.Rules;

namespace DODezade.Generated.GraphQL;

public partial class Unit
{
    /// <summary>
    /// Null until the matching property is first read; read the property, not the field.
    /// </summary>
    private ResourceAmounts? trainCost;
    private ResourceAmounts? researchCost;
    private ResourceAmounts? upgradeCost;

    /// <summary>The number within the tribe, 1 to 10.</summary>
    [ObservableValue] public int id { get; private set => Set(ref field, value); }

    /// <summary>The buildings that train this unit.</summary>
    [ObservableValue] public ObservableList<Building.TypeId> trainedAtEnums { get; } = [];

    [ObservableValue] public ResourceAmounts trainCostObject => trainCost ??= new(trainingCost);

    [ObservableValue] public ResourceAmounts researchCostObject => researchCost ??= new(researchingCost);

    [ObservableValue] public ResourceAmounts upgradeCostObject => upgradeCost ??= new(upgradingCost);

    /// <summary>Hospitals take in whoever comes from a barracks or a stable.</summary>
    public bool CanBeHealed() => trainedAt?.Exists(static type => (Building.TypeId)type is Building.TypeId.Barracks or Building.TypeId.Stable) == true;

    /// <summary>What a research needs is built anew with every answer, so a whole unit never counts as unchanged.</summary>
    public override bool EqualToDTO(ServerRecord? dtoValue, int queryType) => queryType != (int)Query.All && base.EqualToDTO(dtoValue, queryType);

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        id = Units.Number(idString, id);
        Renew(ref trainCost, trainingCost, nameof(trainCostObject));
        Renew(ref researchCost, researchingCost, nameof(researchCostObject));
        Renew(ref upgradeCost, upgradingCost, nameof(upgradeCostObject));
        // Sets the flag on each building, not just the last, so a repeated run also clears old
        // ones. Three buildings get false, false and true.
        foreach (var alternative in requiredBuildings ?? [])
        {
            foreach (var building in alternative)
                building.isLastInList = building == alternative[^1];
        }

        TakeTrainedAt();
    }

    /// <summary>
    /// Takes the field by reference but the name of the public property, so that Set announces the
    /// property that observers know. The cost is replaced by a new object, not changed in place.
    /// </summary>
    private void Renew(ref ResourceAmounts? cost, ResourcesAmount? answer, string name)
    {
        if (IsWanted(cost, name))
            Set(ref cost, new(answer), name);
    }

    private void TakeTrainedAt()
    {
        // An answer without this list keeps the types known so far.
        if (trainedAt is null)
            return;

        trainedAtEnums.StopNotifying();
        trainedAtEnums.Clear();
        // The cast checks nothing: a number without a name in the enum is added as it is.
        foreach (var type in trainedAt)
            trainedAtEnums.Add((Building.TypeId)type);
        trainedAtEnums.ResumeNotifying();
    }
}
