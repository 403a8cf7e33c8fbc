using System.Globalization;
using System.Numerics;
using DODezade.MainUI;
using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using RADadedudev.PointerExtension;
using Velmora.Screens.VillageViews;

namespace DODezade.VillageView;

/// <summary>The centre of the current village: what stands on each slot, where, and whether it can grow.</summary>
public class VillageController : ViewModelWithPolling
{
    private const int FirstSlot = 19;

    /// <summary>Above the middle of its plot.</summary>
    private const float HouseMiddle = 20;

    private readonly ObservableList<BuildingInfo> allConstructedBuildings = [];

    /// <summary>One for each slot, called like it; how far in front its sprite lies, its building will lie.</summary>
    [Stored] public List<Node>? slotIdToPositionList { get; set; }

    public Dictionary<int, Vector3> SlotIdToPosition { get; } = [];

    public Dictionary<int, int> SlotIdToOrderInLayer { get; } = [];

    /// <summary>Made when a slot is first seen, and kept, so that views keep what they show.</summary>
    public ObservableDictionary<int, BuildingInfo> allSlots { get; } = [];

    [ObservableValue] public ObservableList<BuildingInfo> buildings { get; } = [];

    [ObservableValue] public ObservableList<BuildingInfo> emptySlots { get; } = [];

    [ObservableValue] public BuildingInfo? wall { get; private set => Set(ref field, value); }

    /// <summary>The people here could build one.</summary>
    [ObservableValue] public bool isWallMissing { get; private set => Set(ref field, value); }

    /// <summary>Names are shown while a finger is down.</summary>
    [ObservableValue] public float buildingNameRibbonOpacity { get; private set => Set(ref field, value); }

    /// <summary>The house under the mouse, or the last one.</summary>
    [ObservableValue] public BuildingInfo? pointedAt { get; private set => Set(ref field, value); }

    /// <summary>1 while the mouse rests on it.</summary>
    [ObservableValue] public float pointedOpacity { get; private set => Set(ref field, value); }

    /// <summary>The one that was last opened here; while it is open, no level shines through it.</summary>
    [ObservableValue] public BuildingRadialMenuController? ring { get; private set => Set(ref field, value); }

    [ObservableValue, PollForUpdates(10, (int)OwnVillage.Query.All)]
    public OwnVillage? ownVillage { get; private set => Set(ref field, value); }

    [UICallable]
    public void OpenMenu(Building building) => BuildingDetailWindowController.Show(building);

    /// <summary>Where the level stands with an arrow, a tap on it leads to the page on which the building grows.</summary>
    [UICallable]
    public void OpenSign(BuildingInfo slot)
    {
        var canGrow = slot is { upgradeError: GeneralErrorType.None, currentBuildingData: not null };
        OpenSlot(slot);
        if (canGrow && StageServiceProvider.Get<IWindowsService>().GetWindow<BuildingDetailWindowController>(slot.building!.GetDetailWindowID()) is { IsRunning: true } window)
            window.SetWindowTab(0);
    }

    [UICallable]
    public void OpenNewBuildingMenu(int slotId)
    {
        LogsHelper.Log($"Opening new building construction window for slotId = {slotId}", nameof(VillageController));
        if (StageServiceProvider.Get<IWindowsService>().ShowWindow(DetailWindows.NewBuildingConstruction, deactivateLastWindow: true) is NewBuildingConstructionController window)
            window.Init(slotId);
    }

    /// <summary>What a tap on a slot opens.</summary>
    [UICallable]
    public void OpenSlot(BuildingInfo slot)
    {
        if (slot.building is { buildingTypeId: 0 } empty)
            OpenNewBuildingMenu(empty.slotId);
        else
            OpenMenu(slot.building!);
    }

    /// <summary>Names the house under the mouse; the ring round a building says it itself.</summary>
    public void PointAt(BuildingInfo? slot)
    {
        var isNamed = slot is { building: { buildingTypeId: > 0, slotId: not VillageSlotIds.CityWall } }
            && StageServiceProvider.Get<ISharedUIService>().BuildingRadialMenuController is not { isOpen: true };
        if (isNamed)
            pointedAt = slot;
        pointedOpacity = isNamed ? 1 : 0;
    }

    /// <summary>The ring of buttons round a building; a free spot has none.</summary>
    [UICallable]
    public void OpenRing(BuildingInfo slot)
    {
        // A finger that moves the village slowly holds nothing.
        if (Interaction.Pointers.Any(static pointer => pointer.IsDragging))
            return;
        PointAt(null);
        if (slot is { building: { buildingTypeId: > 0 } building, villagePosition.position: var place } && Camera.Main is { } camera)
        {
            var middle = building.slotId == VillageSlotIds.CityWall ? WallArea.Gate : new(0, HouseMiddle);
            ring = StageServiceProvider.Get<ISharedUIService>().BuildingRadialMenuController;
            ring?.Open(new(camera.ToScreen(new Vector2(place.X, place.Y) + middle), 0), building);
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        ArgumentNullException.ThrowIfNull(slotIdToPositionList);
        foreach (var marker in slotIdToPositionList)
        {
            if (!int.TryParse(marker.Name, NumberStyles.None, CultureInfo.InvariantCulture, out var slotId))
                throw new InvalidOperationException($"\"{marker.Name}\" cannot be parsed to an integer value. Markers are named after the id of their slot.");
            if (marker.Get<Sprite>() is not { } sprite)
                throw new InvalidOperationException($"The marker \"{marker.Name}\" has no sprite.");
            SlotIdToPosition[slotId] = marker.WorldPosition;
            SlotIdToOrderInLayer[slotId] = sprite.Order;
            marker.SetActive(false);
        }

        MouseInfo.OnMouseDownStatusChanged += PointerStatusChanged;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(ObserveOnOwnVillage);
        Focus.Changed += FocusMoved;
    }

    protected override void OnDisabled()
    {
        Focus.Changed -= FocusMoved;
        base.OnDisabled();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        MouseInfo.OnMouseDownStatusChanged -= PointerStatusChanged;
    }

    private void ObserveOnOwnVillage(OwnVillage village)
    {
        StopObserving(ownVillage);
        ownVillage = village;
        ObserveWhole(ownVillage, OnBuildingsInVillageChanged, deepObserve: true, instantlyCallWhenFilled: true);
    }

    private void OnBuildingsInVillageChanged()
    {
        var village = ownVillage!;
        allConstructedBuildings.Clear();
        foreach (var building in village.buildings ?? [])
        {
            if (building.slotId > VillageSlotIds.CityWall)
                LogsHelper.LogWarning("slotId value of a building can't be higher than 40, some data was corrupted on the server. Ignoring the building data.", nameof(VillageController));
            else if (building.slotId >= FirstSlot)
                SetUp(building, village.tribeId);
        }

        isWallMissing = wall?.building is { buildingTypeId: 0 } && Building.GetWallOf((OwnPlayer.TribeId)village.tribeId) is not null;
        if (village.isWW)
            MakeRoomForWonder();
        emptySlots.SyncWith(allSlots.Values.ToArray(), static slot => slot.building?.buildingTypeId == 0);
        buildings.SyncWith(allSlots.Values.ToArray(), static slot => slot.building?.buildingTypeId != 0);
        foreach (var slot in allConstructedBuildings)
            slot.UpdateUpgradeAvailability(village);
    }

    private void SetUp(Building building, int tribeId)
    {
        BuildingInfo? slot;
        if (building.slotId == VillageSlotIds.CityWall)
            slot = wall ??= new(tribeId, building);
        else if (!allSlots.TryGetValue(building.slotId, out slot))
            allSlots.Add(building.slotId, slot = new());
        slot.SetPosition(SlotIdToPosition[building.slotId], SlotIdToOrderInLayer[building.slotId]);
        slot.Setup(tribeId, building);
        allConstructedBuildings.Add(slot);
    }

    private void MakeRoomForWonder()
    {
        foreach (var slotId in VillageSlotIds.WonderOfWorldOccupiedSlots)
            allSlots.Remove(slotId);
        if (allSlots.TryGetValue(VillageSlotIds.WonderOfTheWorld, out var wonder))
            wonder.SetPosition(SlotIdToPosition[VillageSlotIds.CityWall], SlotIdToOrderInLayer[VillageSlotIds.CityWall]);
    }

    // Whoever comes by a key sees as little as a mouse which house it is.
    private void FocusMoved(Node? node)
    {
        if (Focus.IsByKeyboard || pointedOpacity > 0)
            PointAt(Focus.IsByKeyboard ? node?.Get<BuildingSignController>()?.buildingInfo : null);
    }

    private void PointerStatusChanged(MouseInfo.MouseButton button, bool isDown) => buildingNameRibbonOpacity = isDown ? 1 : 0;
}
