using System.Numerics;
using DODezade.Enums;
using DODezade.Generated.GraphQL;
using Velmora.Game.Model;
using Velmora.Rules;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.VillageView;

/// <summary>
/// A building slot as the views of a village show it: its picture and place, what the next level brings, and why it can't be
/// ordered now. <see cref="UpdateUpgradeAvailability"/> judges; it stands in a file of its own.
/// </summary>
public partial class BuildingInfo : ObservableModel
{
    private const float TimeBoostFactor = Construction.AfterVideo;

    private const int LevelsPerWonderStage = 20;
    private const int WonderStages = 90;

    public BuildingInfo()
    {
    }

    public BuildingInfo(int tribeId, Building building) => Setup(tribeId, building);

    /// <summary>One that is not built yet.</summary>
    public BuildingInfo(int tribeId, int buildingTypeId)
    {
        var planned = new Building { buildingTypeId = buildingTypeId };
        planned.AfterServerDataCallback();
        Setup(tribeId, planned);
    }

    private int tribe;

    [ObservableValue] public int spriteIndex { get; set => Set(ref field, value); }

    /// <summary>The building's type, but for a wonder of the world that has grown: its stages count on from 90.</summary>
    [ObservableValue] public int adjustedBuildingType { get; set => Set(ref field, value); }

    [ObservableValue] public Building? building { get; set => Set(ref field, value); }

    [ObservableValue] public BootstrapBuilding? currentBuildingData { get; set => Set(ref field, value); }

    /// <summary>Of the level that it has, or will have after all that is ordered.</summary>
    [ObservableValue] public BootstrapBuildingLevel? currentBuildingLevelData { get; set => Set(ref field, value); }

    [ObservableValue] public BootstrapBuildingLevel? nextBuildingLevelData { get; set { if (Set(ref field, value)) NotifyObservers(nameof(canGrow)); } }

    /// <summary>There is a level to order, now or later. The rules also know levels that a field only has in a capital.</summary>
    [ObservableValue] public bool canGrow => nextBuildingLevelData is not null && upgradeError is not (GeneralErrorType.MaxReached or GeneralErrorType.MaxWillBeReached);

    /// <summary>What the next level adds.</summary>
    [ObservableValue] public BootstrapBuildingLevel? levelDifferenceData { get; set => Set(ref field, value); }

    [ObservableValue] public int buildingTime { get; set => Set(ref field, value); }

    [ObservableValue] public int buildingTimeWithBoost { get; set => Set(ref field, value); }

    [ObservableValue]
    public GeneralErrorType upgradeError
    {
        get;
        set
        {
            if (!Set(ref field, value))
                return;
            NotifyObservers(nameof(obstacle));
            NotifyObservers(nameof(canGrow));
        }
    }

    /// <summary>
    /// What the player is told. The error also speaks of resources when the master builder's gold is missing, and of crop when it
    /// is wood that is short.
    /// </summary>
    [ObservableValue]
    public BuildingObstacle obstacle
    {
        get
        {
            if (refusal.Length > 0)
                return BuildingObstacle.RefusedByWorld;
            var error = upgradeError is GeneralErrorType.NotEnoughResources or GeneralErrorType.NegativeCropProduction ? withoutMasterBuilder : upgradeError;
            return error == GeneralErrorType.QueueFull && possibleAt == 0 ? BuildingObstacle.BuildersArePromised : (BuildingObstacle)error;
        }
    }

    /// <summary>What the world says against the next level; empty if it says nothing.</summary>
    [ObservableValue] public string refusal { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(obstacle)); } } = "";

    /// <summary>Server time at which the obstacle is gone; 0 where waiting doesn't help.</summary>
    [ObservableValue] public long possibleAt { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(obstacle)); } }

    /// <summary>Server time at which it can begin, if it is ordered now; 0 if that is at once, or can't be ordered.</summary>
    [ObservableValue] public long beginsAt { get; private set => Set(ref field, value); }

    /// <summary>Server time at which the stocks suffice; brought up to date only while they don't.</summary>
    [ObservableValue] public long enoughResourcesTime { get; set => Set(ref field, value); }

    [ObservableValue] public int usedPopulation { get; set => Set(ref field, value); }

    [ObservableValue] public PositionInfo? villagePosition { get; set => Set(ref field, value); }

    /// <summary>Where one of several buildings would do, the first of them.</summary>
    [ObservableValue] public ObservableList<RequiredBuilding>? requiredBuildings { get; set => Set(ref field, value); }

    [ObservableValue] public bool masterBuilderButtonActivated { get; set => Set(ref field, value); }

    [ObservableValue] public bool masterBuilderDisabled { get; set => Set(ref field, value); }

    [ObservableValue] public bool boostButtonDisabled { get; set => Set(ref field, value); }

    [ObservableValue] public bool isUpgrading { get; set => Set(ref field, value); }

    /// <summary>The master builder will begin there as soon as he can.</summary>
    [ObservableValue] public bool isPlanned { get; private set => Set(ref field, value); }

    [ObservableValue] public bool enoughGoldToQueueMasterBuilderTasks { get; set => Set(ref field, value); }

    [ObservableValue] public BuildingHitboxTypes hitboxType { get; set => Set(ref field, value); }

    /// <summary>For which the level data was looked up last.</summary>
    public int currentLevelData { get; private set; } = -1;

    /// <summary>The number of the picture for a building of this tribe, type and level.</summary>
    public static int GetSpriteIndex(int tribeId, int buildingTypeId, int level) => BuildingPicture.Number(tribeId, buildingTypeId, level);

    public void Setup(int tribeId, Building building)
    {
        ArgumentNullException.ThrowIfNull(building);
        (this.building, tribe) = (building, tribeId);
        var (type, level) = (building.buildingTypeId, building.level);
        spriteIndex = GetSpriteIndex(tribeId, type, level);
        adjustedBuildingType = type == (int)TypeId.WonderOfTheWorld && level > LevelsPerWonderStage ? level / LevelsPerWonderStage + WonderStages : type;
        UpdateHitboxType();
        TryFetchBoostrapData(type, level);
    }

    public void UpdateBuildingInfo(int tribeId, Building building) => Setup(tribeId, building);

    public void UpdateHitboxType() => hitboxType = (TypeId?)building?.buildingTypeId switch
    {
        TypeId.RallyPoint => BuildingHitboxTypes.RallyPoint,
        TypeId.WonderOfTheWorld => BuildingHitboxTypes.WonderOfTheWorld,
        _ => BuildingHitboxTypes.Standard,
    };

    /// <summary>Equal places keep the object, so whoever follows it hears only of real moves.</summary>
    public void SetPosition(Vector3 position, int sortingOrder)
    {
        if (villagePosition is { } old && old.sortingOrder == sortingOrder && Vector3.DistanceSquared(old.position, position) < 1e-10f)
            return;
        villagePosition = new() { position = position, sortingOrder = sortingOrder };
    }

    /// <summary>Looks up what is known of a building at a level. Without the rules of the game world nothing changes.</summary>
    public void TryFetchBoostrapData(int buildingType, int currentLevel)
    {
        currentLevelData = currentLevel;
        var rules = BootstrapData.Get();
        if (rules.GetBuilding(buildingType) is not { } found)
            return;

        currentBuildingData = found;
        levelDifferenceData ??= new();
        var levels = found.levels ?? [];
        if (currentLevel > levels.Count)
            currentBuildingLevelData = null;
        else if (currentLevel < 1)
        {
            currentBuildingLevelData = new()
            {
                effectValue = Building.IsResourceField((TypeId)buildingType) ? Yields.OnBareGround * rules.serverConfiguration?.speed : null,
            };
        }
        else
        {
            currentBuildingLevelData = levels[currentLevel - 1];
            usedPopulation = levels.Take(currentLevel).Sum(static level => level.cropUsage);
        }

        nextBuildingLevelData = currentLevel < levels.Count ? levels[Math.Max(currentLevel, 0)] : null;
        if (nextBuildingLevelData is { } next && currentBuildingLevelData is { } current)
        {
            levelDifferenceData.cropUsage = next.cropUsage - current.cropUsage;
            levelDifferenceData.producedCulture = next.producedCulture - current.producedCulture;
            levelDifferenceData.producedPopulation = next.producedPopulation - current.producedPopulation;
            levelDifferenceData.effectValue = next.effectValue - current.effectValue;
        }

        requiredBuildings ??= [];
        requiredBuildings.SyncWith((found.requiredBuildings ?? []).Where(static group => group.Count > 0).Select(static group => group[0]).Where(IsKnownToTribe).ToArray());

        // Nobody is told to do without a house that he can't build.
        bool IsKnownToTribe(RequiredBuilding needed) => needed.buildingTypeId > 0 || rules.GetBuilding(-needed.buildingTypeId)?.validTribes?.Contains(tribe) != false;
    }
}

/// <summary>The shape that a finger can hit.</summary>
public enum BuildingHitboxTypes
{
    Standard = 1,
    RallyPoint = 2,
    WonderOfTheWorld = 3,
}

public class InjectableBuildingInfo : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public BuildingInfo? buildingInfo { get; set => SetObject(ref field, value); }
}
