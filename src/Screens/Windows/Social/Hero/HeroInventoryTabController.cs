/*
 * Lays out the things in the hero's bag as a grid, publishes his equipment, and keeps the filter
 * and the one selected thing. Enabling the tab and each observed change of ownHero lead to
 * UpdateHero, which fetches inventory and equipment anew; once the list is filled, UpdateInventory
 * sorts it into cells by place. Picking a thing opens its popup, whose callback
 * DeseletItemAndUpdateEquipment asks for the hero again, so that a change in him runs the same
 * path once more. The filter is only stored and published here: the cells hold things of every
 * category.
 */
using DODezade.UIComponents.Windows;
using RADadedudev.GraphQL;
using Category = DODezade.Generated.GraphQL.HeroInventoryItem.HeroItemCategory;

namespace DODezade.Scripts.UIComponents.Windows.Hero;

/// <summary>What the hero wears, and what lies in his bag, cell by cell.</summary>
public class HeroInventoryTabController : DetailWindowTabController
{
    private GraphQLFetchableList<HeroInventoryItem>? inventory;

    /// <summary>Cells in a row of the grid.</summary>
    [Stored] public int gridSize { get; set; } = 7;

    [ObservableValue] public OwnHero? ownHero { get; private set => Set(ref field, value); }

    /// <summary>Cell i holds the thing of place i + 1, or nothing.</summary>
    [ObservableValue] public ObservableList<HeroInventoryItem?> inventoryItems { get; } = [];

    [ObservableValue]
    public Category currentFilter
    {
        get;
        private set
        {
            if (Set(ref field, value))
                NotifyObservers(nameof(chosenFilter));
        }
    }

    /// <summary>The same as a number, for the choice on the page.</summary>
    [ObservableValue]
    public int chosenFilter
    {
        get => (int)currentFilter;
        set
        {
            // Writing the value it already has does nothing, so the page can echo a notification
            // without losing the selection through SetCurrentFilter.
            if (value != chosenFilter)
                SetCurrentFilter((Category)value);
        }
    }

    [ObservableValue] public ObservableList<Category> inventoryFilters { get; } = [.. Enum.GetValues<Category>()];

    /// <summary>The one whose popup is open.</summary>
    [ObservableValue] public HeroInventoryItem? selectedItem { get; private set => Set(ref field, value); }

    [ObservableValue] public HeroEquipment? equipment { get; private set => Set(ref field, value); }

    [UICallable]
    public void SetCurrentFilter(Category filter)
    {
        currentFilter = filter;
        UnSelectItem();
    }

    [UICallable]
    public void SelectItem(HeroInventoryItem item)
    {
        ArgumentNullException.ThrowIfNull(item);
        // A second pick of the same object takes the selection back and opens no popup.
        if (ReferenceEquals(item, selectedItem))
        {
            UnSelectItem();
            return;
        }

        selectedItem = item;
        Opener.ShowPopup<EquipmentTooltipPopupController>(DetailWindows.EquipmentTooltipPopup, popup =>
        {
            popup.Setup(item, DeseletItemAndUpdateEquipment);
            // Hiding the popup clears the selection too; otherwise the next pick of this thing
            // would only unselect it.
            popup.OnHide += UnSelectItem;
        });
    }

    [UICallable]
    public void UnSelectItem() => selectedItem = null;

    [UICallable]
    public void OpenEquipmentBenefits() => Opener.ShowPopup<EquipmentBenefitsPopupController>(
        DetailWindows.EquipmentBenefitsPopup, static popup => popup.Setup(HeroEquipment.GetFromOwnPlayerHeroEquipment()));

    public void DeseletItemAndUpdateEquipment()
    {
        UnSelectItem();
        ownHero?.Update((int)OwnHero.Query.All);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        ownHero = OwnHero.GetFromOwnPlayerHero();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        UnSelectItem();
        // No instant call, since UpdateHero follows anyway and would run twice for a hero who is
        // already filled.
        ObserveWhole(ownHero, UpdateHero, deepObserve: true, instantlyCallWhenFilled: false);
        UpdateHero();
    }

    protected override void OnDisabled()
    {
        InventoryDroppable.CleanupAnyDraggedObject();
        base.OnDisabled();
    }

    private void UpdateHero()
    {
        StopObserving(inventory);
        inventory = HeroInventoryItem.CollectionGetFromOwnPlayerHeroInventory(forceRefresh: true);
        equipment = HeroEquipment.GetFromOwnPlayerHeroEquipment(forceRefresh: true);
        ObserveWhole(inventory, UpdateInventory, deepObserve: true, instantlyCallWhenFilled: true);
    }

    // Whole rows, and always a free place behind the last thing.
    private void UpdateInventory()
    {
        // An empty bag gives 0. With 7 in a row, last = 0 makes 7 cells and last = 9 makes 9 + 7 -
        // 2 = 14; last = 7 makes 14 too, since a full row needs an empty one behind it.
        var last = inventory!.Select(static item => item.placeId).DefaultIfEmpty().Max();
        var cells = new HeroInventoryItem?[last + gridSize - last % gridSize];
        foreach (var item in inventory!.Where(static item => item.placeId > 0))
            cells[item.placeId - 1] = item;

        // Observers hear nothing until each cell is written, so that none sees a half-laid grid.
        inventoryItems.StopNotifying();
        while (inventoryItems.Count < cells.Length)
            inventoryItems.Add(null);
        if (inventoryItems.Count > cells.Length)
            inventoryItems.RemoveRange(cells.Length, inventoryItems.Count - cells.Length);
        for (var i = 0; i < cells.Length; i++)
            inventoryItems[i] = cells[i];
        inventoryItems.ResumeNotifying();
    }
}
