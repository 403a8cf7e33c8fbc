namespace DODezade.UIComponents.Windows;

/// <summary>Who eats the crop of a village, and what is left of it.</summary>
public class CropBalanceTabController : ResourceOverviewTabController
{
    [ObservableValue] public ProductionOverviewBalance? overviewBalance { get; private set => Set(ref field, value); }

    [ObservableValue] public int buildingsAndOases { get; private set => Set(ref field, value); }

    [ObservableValue] public int populationAndConstructions { get; private set => Set(ref field, value); }

    [ObservableValue] public int freeCrop { get; private set => Set(ref field, value); }

    [ObservableValue] public int incompleteConstructions { get; private set => Set(ref field, value); }

    [ObservableValue] public int productionInterimBalanceWithPopulationAndConstructionOrders { get; private set => Set(ref field, value); }

    /// <summary>When all that is being built is done.</summary>
    [ObservableValue] public int cropBalance { get; private set => Set(ref field, value); }

    /// <summary>What the village has left until then.</summary>
    [ObservableValue] public int balanceNow { get; private set => Set(ref field, value); }

    /// <summary>What the troops eat, below zero.</summary>
    [ObservableValue] public int ownTroops { get; private set => Set(ref field, value); }

    [ObservableValue] public int foreignTroops { get; private set => Set(ref field, value); }

    public override void OnOpen(int tabNumber)
    {
        if (tabNumber != 4)
            throw new InvalidOperationException("tabNumber value should be 4.");
        base.OnOpen(tabNumber);
        type = ResourceTypes.Crop;
        // An order that was just given counts already.
        currentVillage?.Update((int)OwnVillage.Query.All);
    }

    public override void CalculateAllValues()
    {
        base.CalculateAllValues();
        if (currentVillage?.productionOverview?.balance is not { } balance)
            return;
        overviewBalance = balance;
        buildingsAndOases = balance.totalProductionPerHour + balance.totalProductionPerHourBonus;
        incompleteConstructions = balance.cropConsumptionsOfBuildingsInQueue;
        populationAndConstructions = -currentVillage.population - incompleteConstructions;
        freeCrop = buildingsAndOases + populationAndConstructions;
        productionFromHero = balance.heroProduction;
        productionFromGoldFeature = balance.productionBoost;
        productionWithBonus = buildingsAndOases + productionFromGoldFeature;
        // The server's gold counts from the same moment as the rest of its balance.
        productionInterimBalanceWithPopulationAndConstructionOrders = freeCrop + productionFromHero + productionFromGoldFeature;
        (ownTroops, foreignTroops) = (-(balance.ownTroopsConsumption?.total ?? 0), -(balance.foreignTroopsConsumption?.total ?? 0));
        cropBalance = productionInterimBalanceWithPopulationAndConstructionOrders + ownTroops + foreignTroops;
        balanceNow = cropBalance + incompleteConstructions;
    }
}
