using System.Numerics;
using DODezade.Utilities;
using DODezade.VillageView;
using Velmora.Screens.Main;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace Velmora.Screens.VillageViews;

/// <summary>What stands at a building or field: its level, whether it can grow, and when it will have grown.</summary>
public class BuildingSignController : InjectableBuildingInfo
{
    /// <summary>A countdown is wide, and at the edges of the screen lie the handles of the side panels.</summary>
    private const float FarthestCountdown = 214;

    /// <summary>The signs of the gate and of the rally point stand side by side; a countdown of one gives way to the other.</summary>
    private const float AsideAtGate = 28;

    /// <summary>The tunnel of a mine lies in the middle of its field, and stays in sight.</summary>
    private const float BelowTunnel = 20;

    private BuildingInfo? followed;
    private WorldEndController? world;

    /// <summary>Server time; 0 while nobody builds there.</summary>
    [ObservableValue] public int endsAt { get; private set => Set(ref field, value); }

    [ObservableValue] public bool canUpgrade { get; private set => Set(ref field, value); }

    /// <summary>From the middle of the plot.</summary>
    [Stored] public Vector2 Shift { get; set; }

    protected override void OnCreated()
    {
        base.OnCreated();
        ObserveProperty(nameof(buildingInfo), Follow);
        Follow();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        world = GetInstanceOf<WorldEndController>();
        world?.ObservePropertyByName(nameof(WorldEndController.hasEnded), Show);
    }

    protected override void OnDisabled()
    {
        world?.StopObserving(nameof(WorldEndController.hasEnded), Show);
        base.OnDisabled();
    }

    private void Follow()
    {
        StopObserving(followed);
        followed = buildingInfo;
        ObserveWhole(followed, Show, deepObserve: true, instantlyCallWhenFilled: true);
    }

    private void Show()
    {
        if (followed is not { building: { } building } info)
            return;
        endsAt = info.isUpgrading
            ? OwnVillage.GetCurrent()?.buildEvents?.Find(order => order.slotId == building.slotId && order.typeEnum == BuildEvent.BuildEventType.BuildTask)?.timestamp ?? 0
            : 0;
        canUpgrade = info.upgradeError == GeneralErrorType.None && info.currentBuildingData is not null && world is not { hasEnded: true };
        if (info.villagePosition is { } place)
        {
            var (x, y) = (place.position.X + Shift.X, place.position.Y + Shift.Y - (building.typeIdEnum == TypeId.IronMine ? BelowTunnel : 0));
            var aside = building.slotId switch { VillageSlotIds.RallyPoint => AsideAtGate, VillageSlotIds.CityWall => -AsideAtGate, _ => 0 };
            Sibling<Box>().Offset = new(endsAt > 0 ? Math.Clamp(x + aside, -FarthestCountdown, FarthestCountdown) : x, y);
        }
    }
}
