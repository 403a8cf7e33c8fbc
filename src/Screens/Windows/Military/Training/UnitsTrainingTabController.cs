using DODezade.Scripts.DataManagementHelpers;
using RestAPI.Model;
using Velmora.Rules;
using Building = DODezade.Generated.GraphQL.Building;
using Resource = DODezade.Generated.GraphQL.Resource;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.UIComponents.Windows.Barracks;

/// <summary>Trains the units of one building. All buildings that train share the page, so it takes everything from the one at hand.</summary>
public partial class UnitsTrainingTabController : GenericUnitsSelection
{
    private TrainingBonus? trainingBonus;
    private string preferenceKey = "";

    /// <summary>Of the chosen amount, as all costs here; of one unit while nothing is chosen.</summary>
    [ObservableValue] public int timeToTrain { get; private set => Set(ref field, value); }

    [ObservableValue] public ResourceAmounts resourcesToTrainCosts { get; protected set => Set(ref field, value); } = new();

    /// <summary>Crop an hour.</summary>
    [ObservableValue] public int freeCropCost { get; private set => Set(ref field, value); }

    /// <summary>Crop an hour that the village will lack when all who are in training eat there, and the chosen ones; 0 while there is enough.</summary>
    [ObservableValue] public int missingCrop { get; private set => Set(ref field, value); }

    [ObservableValue] public bool trainingInProgress { get; protected set => Set(ref field, value); }

    [ObservableValue] public long enoughResourcesTimestamp { get; protected set => Set(ref field, value); }

    [ObservableValue] public GeneralErrorType generalErrorType { get; protected set => Set(ref field, value); }

    /// <summary>The building has no place for another unit of the kind at hand, whatever the stock.</summary>
    [ObservableValue] public bool noMorePossible { get; protected set => Set(ref field, value); }

    /// <summary>What this building is training now.</summary>
    [ObservableValue] public ObservableList<TrainingBatch> batches { get; } = [];

    [ObservableValue] public int unitsInTraining { get; private set => Set(ref field, value); }

    /// <summary>Server time at which the next one is ready.</summary>
    [ObservableValue] public int nextReadyAt { get; private set => Set(ref field, value); }

    /// <summary>How many of the unit at hand are in the village.</summary>
    [ObservableValue] public int amountAtHome { get; private set => Set(ref field, value); }

    /// <summary>It may be at work on a unit that can't be trained yet.</summary>
    [ObservableValue] public Academy? academy { get; private set => Set(ref field, value); }

    [ObservableValue] public Resource? resources { get; protected set => Set(ref field, value); }

    [ObservableValue] public TypeId buildingType { get; private set => Set(ref field, value); }

    /// <summary>Everything costs three times as much there.</summary>
    [ObservableValue] public bool isGreatBuilding { get; private set => Set(ref field, value); }

    protected OwnVillage? currentVillage { get; set; }

    protected Building? building { get; private set; }

    public override void OnOpen(int tabNumber)
    {
        StopObserving();
        resourcesToTrainCosts = new();
        (selectedAmount, filledFor) = (0, default);
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
    }

    [UICallable]
    public override void SelectTroop(SelectedTroopInfo troopInfo)
    {
        ArgumentNullException.ThrowIfNull(troopInfo);
        if (selectedUnit is { } before && before != troopInfo)
            before.selectedAmount = 0;
        base.SelectTroop(troopInfo);
        SetAmount();
        troopInfo.info?.UpdateBuildingRequirements();
        CountAtHome();
    }

    public override void SetAmount()
    {
        if (selectedUnit is not { info: { unitInfo: { } unit } info } entry || currentVillage is null)
            return;

        selectedAmount = Math.Clamp(selectedAmount, 0, Math.Max(0, info.amount));
        entry.selectedAmount = selectedAmount;
        SetTrainingTime();
        var amount = Math.Max(1, selectedAmount);
        ResourceAmounts cost = new(unit.trainCostObject);
        cost.Multiply(isGreatBuilding ? amount * Units.GreatHallPrice : amount);
        resourcesToTrainCosts = cost;
        freeCropCost = amount * unit.upkeepCost;
        CheckResources();
        SetupTrainableUnits();
    }

    /// <summary>Takes as many as can be paid for.</summary>
    [UICallable]
    public virtual void Fill() => selectedAmount = selectedUnit?.info?.amount ?? 0;

    [UICallable]
    public void ShowQueue() => Opener.ShowTrainingList(buildingType);

    [UICallable]
    public void ExchangeResources()
    {
        var before = (filledFor, Choice);
        Opener.ShowExchangeResourcesForTroops(selectedUnitInfo!, amount =>
        {
            // Whom the player has chosen meanwhile stays.
            if ((filledFor, Choice) == before)
                selectedAmount = amount;
        });
    }

    [UICallable]
    public void ShowUnit() => Opener.ShowUnitInfo(selectedUnitInfo!);

    [UICallable]
    public virtual async Promise Train()
    {
        var (trained, chosen, village, key) = (selectedUnitInfo?.uidForTroop ?? 0, Choice, currentVillage!.id, preferenceKey);
        await StageServiceProvider.Get<IRestApiService>().BuildingApi.BuildingTrainUnits(
            building!.id, new(BuildingTrainUnitsRequestBody.ActionEnum.TrainTroops, selectableAmounts!.GetUnitSet()));
        Forget(chosen);
        OwnVillage.Get(forceRefresh: true, village, OwnVillage.Query.TroopsTraining);
        Preferences.Plain.SetInt(key, trained);
        Tell("training_started");
    }

    /// <summary>How many of a unit the stock pays for after something was put aside; below 0 when not even that is there.</summary>
    public virtual int CalculateAvailableToBuild(Resource currentResources, Unit unit, ResourceAmounts blockedResources, float costMultiplicator)
    {
        ArgumentNullException.ThrowIfNull(currentResources);
        ArgumentNullException.ThrowIfNull(unit);
        ArgumentNullException.ThrowIfNull(blockedResources);
        ResourceAmounts cost = new(unit.trainCostObject);
        cost.Multiply(costMultiplicator, roundFactor: 1);
        var result = int.MaxValue;
        for (var type = 1; type <= 4; type++)
        {
            if (cost.Get(type) > 0)
                result = Math.Min(result, (currentResources.resourceAmounts.Get(type) - blockedResources.Get(type)) / cost.Get(type));
        }

        return result;
    }

    protected static void Tell(string key) =>
        Toasts.Success(key);

    /// <summary>Crop an hour that must be free for them.</summary>
    protected virtual int CropUsage => 0;

    protected void CheckResources()
    {
        if (currentVillage?.resources is not { } stock)
            return;
        (generalErrorType, enoughResourcesTimestamp) = stock.GetObstacle(resourcesToTrainCosts, CropUsage);
        missingCrop = selectedAmount > 0 && freeCropCost > 0 ? Math.Max(0, freeCropCost + CountUpkeepInTraining() - stock.cropBalance) : 0;
    }

    /// <summary>In all buildings of the village: nobody eats before he is ready.</summary>
    private int CountUpkeepInTraining() => (currentVillage!.trainingTroops ?? [])
        .Concat(Hospital.GetNoFetchFromOwnVillageHospital(currentVillage.id).healingTroops ?? [])
        .Sum(static batch => (batch.unitsLeft ?? 0) * (batch.troopInfo?.unitInfo?.upkeepCost ?? 0));
}
