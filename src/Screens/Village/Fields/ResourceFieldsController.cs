/*
 * Keeps the current village and makes from its buildings a list of resource fields, with their
 * positions and whether they can be upgraded. OnEnabled asks the village service for the village,
 * CurrentVillageChanged moves the observation to it, and later changes in it run
 * InitializeResourceFields again. slotPositions is filled once in OnCreated and read by slot
 * number, here as well as by FieldPictures and ResourceFieldUpgradeAnimation.
 */
using System.Numerics;
using DODezade.UIComponents.Windows;
using DODezade.VillageView;

namespace DODezade.ResourceFields;

/// <summary>The eighteen fields round the current village, and whether each can grow.</summary>
public class ResourceFieldsController : ViewModelWithPolling
{
    /// <summary>The markers of fields 1 to 18, in this order.</summary>
    [Stored] public List<Node>? slotIdToPositionList { get; set; }

    /// <summary>Its colour 0 flashes over a field on which is being built.</summary>
    [Stored] public ColorCfg? flashColor { get; set; }

    [ObservableValue, PollForUpdates(10, (int)OwnVillage.Query.All)]
    public OwnVillage? currentVillage { get; private set => Set(ref field, value); }

    /// <summary>By the number of the field; there is none with 0.</summary>
    [ObservableValue] public ObservableList<Vector3> slotPositions { get; } = [];

    [ObservableValue] public ObservableList<BuildingInfo> resourceFields { get; } = [];

    [UICallable]
    public void OpenMenu(Building? building) => BuildingDetailWindowController.Show(building!);

    [UICallable]
    public void OpenMenuBySlotId(int slotId) => OpenMenu(currentVillage?.buildings?.Find(building => building.slotId == slotId));

    /// <summary>
    /// Does nothing while there is no MainUIStateController.
    /// </summary>
    [UICallable]
    public void SwitchToVillageView() => StageServiceProvider.Get<ISharedUIService>().MainUIStateController?.SwitchToVillageView();

    protected override void OnCreated()
    {
        base.OnCreated();
        if (slotIdToPositionList is null)
            throw new NullReferenceException($"The reference to slotIdToPositionList is missing in ResourceFieldsController. Please check the {Node.Name} scenenode");
        // Observers are not told while the list is still half filled.
        slotPositions.StopNotifying();
        // Fills index 0, so that a slot number is its own index: the first marker becomes
        // slotPositions[1].
        slotPositions.Add(Vector3.Zero);
        slotPositions.AddRange(slotIdToPositionList.Select(static marker => marker.WorldPosition));
        slotPositions.ResumeNotifying();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
    }

    private void CurrentVillageChanged(OwnVillage village)
    {
        // Has to come before the assignment, while currentVillage still is the former one;
        // otherwise that one would go on triggering updates.
        StopObserving(currentVillage);
        currentVillage = village;
        ObserveWhole(currentVillage, InitializeResourceFields, deepObserve: true, instantlyCallWhenFilled: true);
    }

    private void InitializeResourceFields()
    {
        var village = currentVillage!;
        // Entries are matched by the Building instance and not by slot number, so views keep their
        // BuildingInfo as long as the instance stays the same. A missing list counts as an empty
        // one.
        resourceFields.SyncWith(
            village.buildings?.ToArray() ?? [],
            static building => building.IsResourceField(),
            static (field, building) => ReferenceEquals(field.building, building),
            building => new(village.tribeId, building));
        foreach (var field in resourceFields)
        {
            // With 18 markers the list has 19 entries, so slot 18 gets its position and a slot 19
            // would be passed over.
            if (field.building is { slotId: > 0 and var slot } && slot < slotPositions.Count)
                field.SetPosition(slotPositions[slot], 0);
            field.UpdateUpgradeAvailability(village);
        }
    }
}
