/*
 * Plays smoke at the chimney of the building it is given, if that kind of building has an entry in
 * Chimneys. The setter of buildingInfo and CurrentVillageChanged both lead to PlayAnimation, which
 * hides the smoke that is shown and then starts the fitting one, if any. Smoke objects are kept
 * and reused, and smoking remembers what the present one was started for.
 * VillageBuildingController makes this object and switches its node on and off.
 */
using System.Numerics;
using Velmora.Rules;
using Velmora.Screens.VillageViews;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.VillageView;

/// <summary>Smoke over the chimney of a building that is at work.</summary>
public class FireAndSmokeAnimationController : InjectableViewModel
{
    private const int OrderOverBuilding = 3;

    /// <summary>So much lower ends the chimney of each earlier stage.</summary>
    private const float Growth = 3.7f;
    private const int LastStage = 3;

    /// <summary>Where the chimneys end in the last stage, from the middle of the plot. A sawmill's smoke comes through the roof.</summary>
    private static readonly Dictionary<TypeId, Vector2> Chimneys = new()
    {
        [TypeId.Brickyard] = new(-3, 56),
        [TypeId.IronFoundry] = new(-1, 60),
        [TypeId.Bakery] = new(22, 66),
        [TypeId.Smithy] = new(33, 60),
        [TypeId.Sawmill] = new(10, 55),
    };

    /// <summary>
    /// By sprite index at level 0, so one smoke serves a kind of building through all its stages.
    /// </summary>
    private readonly Dictionary<int, Smoke> instantiatedBlueprints = [];
    private Smoke? currentActiveAnimation;
    private OwnVillage? ownVillage;
    /// <summary>
    /// Stays at its default while nothing smokes, so the next assignment of a building tries again.
    /// </summary>
    private (int Id, int Type, int Stage) smoking;

    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public BuildingInfo? buildingInfo
    {
        get;
        set
        {
            // The comparison below takes the stage and not the level, so a level gained within a
            // stage lets the smoke run on. Null goes to PlayAnimation too, which then hides the
            // smoke.
            SetObject(ref field, value);
            // The same building is told again with each answer about the village.
            if (value?.building is not { } building || (building.id, building.buildingTypeId, BuildingPicture.Stage(building.level)) != smoking)
                PlayAnimation();
        }
    }

    public void PlayAnimation()
    {
        currentActiveAnimation?.Node.SetActive(false);
        (currentActiveAnimation, smoking) = (null, default);
        // From type 5 on, the village must be known first; CurrentVillageChanged calls again when
        // it is.
        if (buildingInfo?.building is not { } building || (building.buildingTypeId >= 5 && ownVillage is null)
            || !Chimneys.TryGetValue((TypeId)building.buildingTypeId, out var chimney))
            return;

        var key = BuildingInfo.GetSpriteIndex(ownVillage?.tribeId ?? 0, building.buildingTypeId, level: 0);
        if (!instantiatedBlueprints.TryGetValue(key, out var smoke))
        {
            smoke = new Node("smoke", Node).Add<Smoke>();
            // Of the smoke's width of 40 this leaves 6 to the left and 34 to the right, where the
            // oldest puffs reach 22 of drift, 2 of sway and 10 of radius.
            smoke.Pivot = new(0.15f, 0);
            instantiatedBlueprints.Add(key, smoke);
        }

        var stage = BuildingPicture.Stage(building.level);
        // A bakery in stage 1 has its smoke at 66 - (3 - 1) * 3.7 = 58.6.
        smoke.Node.Position = new(chimney.X, chimney.Y - (LastStage - stage) * Growth, 0);
        smoke.Order = (buildingInfo.villagePosition?.sortingOrder ?? 0) + OrderOverBuilding;
        smoke.Node.SetActive(true);
        smoke.Play();
        smoking = (building.id, building.buildingTypeId, stage);
        currentActiveAnimation = smoke;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
    }

    private void CurrentVillageChanged(OwnVillage village)
    {
        ownVillage = village;
        // Starts the smoke anew even for the same building, since another tribe can mean another
        // key.
        PlayAnimation();
    }
}
