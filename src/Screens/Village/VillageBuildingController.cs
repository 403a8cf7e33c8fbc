/*
 * Shows one building: its picture, order and place, the animation of its upgrade and its smoke.
 * Assigning buildingInfo moves the observation to the new object, and changes in it run
 * BuildingChanged, which ends in InitAnimations and the two Update methods. For a smithy the
 * research data is observed as well, and its changes touch the smoke alone. The effects sit on
 * child nodes that are kept and switched on or off.
 */
using Velmora.Screens.VillageViews;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.VillageView;

/// <summary>Decides which effects a building shows. Each is made when it is first needed.</summary>
public class VillageBuildingController : InjectableViewModel
{
    /// <summary>
    /// The object under observation. The setter has already overwritten its own field when the
    /// former object must be let go, so that one is remembered here.
    /// </summary>
    private BuildingInfo? currentBuildingInfo;
    private Smithy? smithy;
    private FireAndSmokeAnimationController? currentFireAndSmokeAnimation;
    private BuildingUpgradeAnimationController? currentBuildingUpgradeAnimation;

    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public BuildingInfo? buildingInfo
    {
        get;
        set
        {
            SetObject(ref field, value);
            // The same object is already observed, and its changes arrive through that.
            if (ReferenceEquals(currentBuildingInfo, value))
                return;
            StopObserving(currentBuildingInfo);
            currentBuildingInfo = value;
            ObserveWhole(currentBuildingInfo, BuildingChanged, deepObserve: true, instantlyCallWhenFilled: true);
        }
    }

    [Stored] public bool showAnimations { get; set; } = true;

    /// <summary>The building by day and at night.</summary>
    [Stored] public DayNightSprite? image { get; set; }

    /// <summary>
    /// A smithy smokes only while units are being researched, so it counts as idle until its data
    /// is there; the other four kinds work all the time.
    /// </summary>
    private bool isAtWork => (TypeId?)buildingInfo?.building?.buildingTypeId switch
    {
        TypeId.Sawmill or TypeId.Brickyard or TypeId.IronFoundry or TypeId.Bakery => true,
        TypeId.Smithy => smithy?.unitsUnderResearch is { Count: > 0 },
        _ => false,
    };

    public void InitAnimations()
    {
        if (!showAnimations || buildingInfo?.building is not { } building)
            return;
        if (building.buildingTypeId == (int)TypeId.Smithy)
        {
            // This runs on every change of the building, so the former smithy is let go before
            // another is observed.
            StopObserving(smithy);
            smithy = Smithy.GetFromOwnVillageSmithy(forceRefresh: true, OwnPlayer.Get().currentVillageId);
            // No immediate call is needed, as the smoke is updated below anyway.
            ObserveWhole(smithy, UpdateFireAndSmokeAnimation, deepObserve: true, instantlyCallWhenFilled: false);
        }

        UpdateBuildingUpgradeAnimation();
        UpdateFireAndSmokeAnimation();
    }

    public void UpdateBuildingUpgradeAnimation()
    {
        // Needs a buildingInfo, which InitAnimations has checked before it calls.
        if (buildingInfo!.isUpgrading)
            CheckForInitAnimation(ref currentBuildingUpgradeAnimation).buildingInfo = buildingInfo;
        currentBuildingUpgradeAnimation?.Node.SetActive(buildingInfo.isUpgrading);
    }

    public void UpdateFireAndSmokeAnimation()
    {
        if (isAtWork)
            CheckForInitAnimation(ref currentFireAndSmokeAnimation).buildingInfo = buildingInfo;
        // Also reached when work has ended: the node is switched off, but kept for the next time.
        // If no smoke was ever needed, nothing happens.
        currentFireAndSmokeAnimation?.Node.SetActive(isAtWork);
    }

    /// <summary>
    /// Fills the caller's field through the reference, so a second call gives back the same object.
    /// </summary>
    public T CheckForInitAnimation<T>(ref T? instance) where T : InjectableViewModel, new() =>
        instance ??= new Node(typeof(T).Name, Node).Add<T>();

    private void BuildingChanged()
    {
        // Without an image or a building, picture and place stay as they are, but InitAnimations
        // still runs.
        if (image is not null && currentBuildingInfo is { building: { } building } info)
        {
            var isWonder = building.buildingTypeId == (int)TypeId.WonderOfTheWorld;
            image.IsFreeSpot = building.buildingTypeId == 0;
            image.Source = VillageBuildings.PictureOf(OwnVillage.GetCurrent()?.tribeId ?? 0, info.spriteIndex, building.level);
            image.Order = info.villagePosition?.sortingOrder ?? 0;
            Node.Position = info.villagePosition?.position ?? default;
            // The wonder is drawn at twice the size; since the node is scaled, its effects and tap
            // area grow with it.
            Node.Scale = new(isWonder ? 2 : 1, isWonder ? 2 : 1, 1);
        }

        InitAnimations();
    }
}
