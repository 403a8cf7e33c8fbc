/*
 * Lets the player choose how much of the carried resources goes into the current village, and
 * moves it by using the things that hold them. Inventory, village and the player's input each lead
 * to UpdateValues, which works out every resource again through UpdateResource and cuts the choice
 * down to what is carried and fits. TransferSelected then spreads the choice over the single
 * things.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows;
using RADadedudev.GraphQL;

namespace DODezade.Scripts.UIComponents.Windows.Hero;

/// <summary>Unloads what the hero carries into the stores of the current village, as far as there is room.</summary>
public class HeroResourceTransferPopupController : DetailWindowController
{
    /// <summary>
    /// The carried sum for each type, from which UpdateResource starts. It stays at 0 until the
    /// inventory is filled, so everything is locked until then.
    /// </summary>
    private readonly ResourceAmounts initialResourcesInInventory = new();
    private List<HeroInventoryItem> resourcesInInventory = [];

    [ObservableValue] public OwnVillage? ownVillage { get; private set => Set(ref field, value); }

    /// <summary>What he carries.</summary>
    [ObservableValue] public ResourceAmounts resourcesMax { get; } = new();

    [ObservableValue] public GraphQLFetchableList<HeroInventoryItem>? inventory { get; private set => Set(ref field, value); }

    /// <summary>Chosen by the player; whatever is too much is put right at once.</summary>
    [ObservableValue] public ResourceAmounts resourcesSelected { get; } = new();

    /// <summary>What he keeps.</summary>
    [ObservableValue] public ResourceAmounts resourcesLeft { get; } = new();

    /// <summary>The stock afterwards.</summary>
    [ObservableValue] public ResourceAmounts newResources { get; } = new();

    /// <summary>By type, nothing stands at 0: none of it can be moved.</summary>
    [ObservableValue] public ObservableList<bool> resourcesLocked { get; } = [false, false, false, false, false];

    /// <summary>The same, or the store would be full.</summary>
    [ObservableValue] public ObservableList<bool> resourcesAtMax { get; } = [false, false, false, false, false];

    [ObservableValue] public bool someStorageFull { get; private set => Set(ref field, value); }

    [ObservableValue] public bool storageFull { get; private set => Set(ref field, value); }

    /// <summary>There is something that still fits.</summary>
    [ObservableValue] public bool canTransfer { get; private set => Set(ref field, value); }

    [UICallable]
    public async Promise TransferSelected()
    {
        // Read before the wait, because HideIfStill needs to know which opening of the popup this
        // transfer belongs to.
        var begun = Begun;
        // One resource can lie in several places.
        var left = new ResourceAmounts(resourcesSelected);
        var transfers = new List<Promise>();
        foreach (var item in resourcesInInventory)
        {
            // Each thing gives as much as is still wanted: for 500 chosen and things of 300 and
            // 400, the first gives 300, the second 200, and any further one 0, which sends
            // nothing.
            var amount = Math.Min(item.amount, left.Get(item.ItemResourceType()));
            left.Add((int)item.ItemResourceType(), -amount, updateAmountArray: false);
            if (amount > 0)
                transfers.Add(item.Use(amount));
        }

        try
        {
            await Promise.All(transfers);
        }
        finally
        {
            // After a refusal too: some of it may have arrived.
            HeroInventoryItem.CollectionGetFromOwnPlayerHeroInventory(forceRefresh: true);
            ownVillage?.Update((int)OwnVillage.Query.All);
        }

        // Reached only if every transfer succeeded; after a refusal the error goes on and the
        // popup stays open.
        HideIfStill(begun);
    }

    [UICallable]
    public Promise TransferMaximum()
    {
        // This may ask for more than fits. The handler from OnCreated runs UpdateValues on the
        // change and cuts it down before TransferSelected reads it.
        resourcesSelected.Set(resourcesMax);
        return TransferSelected();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        resourcesSelected.amount!.PropertyChanged += (_, _) => UpdateValues();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // The choice from the last opening must not come back.
        resourcesSelected.Multiply(0);
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
        inventory = HeroInventoryItem.CollectionGetFromOwnPlayerHeroInventory(forceRefresh: true);
        ObserveWhole(inventory, FindResourcesInHeroInventory, deepObserve: true, instantlyCallWhenFilled: true);
    }

    private void CurrentVillageChanged(OwnVillage newVillage)
    {
        StopObserving(ownVillage);
        ownVillage = newVillage;
        // Another village has other stock and room, so the choice is cut to fit again as soon as
        // its data is there.
        ObserveWhole(ownVillage, UpdateValues, deepObserve: true, instantlyCallWhenFilled: true);
    }

    private void FindResourcesInHeroInventory()
    {
        resourcesInInventory = [.. inventory!.Where(static item => item.ItemResourceType() != ResourceTypes.None)];
        initialResourcesInInventory.Set(HeroInventoryItem.ResourcesAmong(resourcesInInventory));
        UpdateValues();
    }

    private void UpdateValues()
    {
        // Inventory or input can come before the village; its observer calls this again once it is
        // filled.
        if (ownVillage?.resources is not { } stores)
            return;
        var stock = new ResourceAmounts(stores, takeProductionInsteadOfStock: false);
        for (var type = ResourceTypes.Wood; type <= ResourceTypes.Crop; type++)
            UpdateResource(type, stock.Get(type), type == ResourceTypes.Crop ? stores.maxCropStorageCapacity : stores.maxStorageCapacity);
        // Index 0 is never set and stays false, so the count runs from 0 to 4, and above 3 means
        // all four stores.
        var full = resourcesAtMax.Count(static isFull => isFull);
        (someStorageFull, storageFull) = (full > 0, full > 3);
        // Leaves out index 0, which is always false and would make this true with nothing to move.
        // It tells whether something could be moved, not whether anything is chosen.
        canTransfer = resourcesLocked.Skip(1).Contains(false);
    }

    /// <summary>
    /// With 500 carried, a stock of 700 and a capacity of 1000, limit is 300: a choice of 400
    /// becomes 300, he keeps 200, and the new stock of 1000 counts as full. With a stock of 1100
    /// the room is -100, so limit becomes 0 and the resource is locked; without that floor
    /// Math.Clamp would throw.
    /// </summary>
    private void UpdateResource(ResourceTypes type, int stock, int capacity)
    {
        var carried = initialResourcesInInventory.Get(type);
        // A store can hold more than it should.
        var limit = Math.Max(0, Math.Min(carried, capacity - stock));
        var selected = Math.Clamp(resourcesSelected.Get(type), 0, limit);
        resourcesMax.Set(type, carried, updateAmountArray: true);
        resourcesLeft.Set(type, carried - selected, updateAmountArray: true);
        newResources.Set(type, stock + selected, updateAmountArray: true);
        resourcesLocked[(int)type] = limit == 0;
        resourcesAtMax[(int)type] = limit == 0 || stock + selected >= capacity;
        // Last, because it calls all this again.
        if (resourcesSelected.Get(type) != selected)
            resourcesSelected.Set(type, selected, updateAmountArray: true);
    }
}
