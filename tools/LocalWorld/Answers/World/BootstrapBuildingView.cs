using Velmora.LocalWorld.Data;

namespace Velmora.LocalWorld.Answers;

internal sealed class BootstrapBuildingView(BuildingType building, int speed)
{
    /// <summary>Villages and capitals; oases take no buildings.</summary>
    private static readonly int[] VillageTypes = [0, 1];

    public int type => building.Id;
    public IEnumerable<int> validTribes => building.Tribes;
    public IEnumerable<int> validVillageTypes => VillageTypes;
    public int maxPerVillage => building.PerVillage;
    public int maxLevel => building.MaxLevel;

    /// <summary>Groups that must all be met, each by one of its buildings.</summary>
    public IEnumerable<IEnumerable<RequiredBuildingView>> requiredBuildings =>
        building.Needs.Select(group => group.Select(need => new RequiredBuildingView(need)));

    public int category => building.Category;
    public int sortIndex => building.SortIndex;
    public int baseBuildingTime => building.BaseTime;
    public float buildingTimeFactor => building.TimeFactor;
    public int additionalBuildingTime => building.AdditionalTime;
    public IEnumerable<BootstrapBuildingLevelView> levels =>
        Enumerable.Range(1, building.Levels).Select(level => new BootstrapBuildingLevelView(building, level, speed));

    public IEnumerable<string> restrictions => [building.Restriction];
}

internal sealed class BootstrapBuildingLevelView(BuildingType building, int number, int speed)
{
    public int level => number;
    public ResourcesAmountView buildingCost => new(building.Cost(number));

    /// <summary>A cropland feeds more than it eats. With its own people counted, a hungry village could never sow.</summary>
    public int cropUsage => building.Id == BuildingTypes.Cropland ? 0 : building.NewPeople(number);

    public int producedCulture => building.Culture(number);
    public int producedPopulation => building.People(number);

    /// <summary>Fields yield faster in a faster world.</summary>
    public double effectValue => building.Effect(number) * (building.IsField ? speed : 1);
}
