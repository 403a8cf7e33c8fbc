/*
 * Lets the player choose what the hero of an army holds, wears and carries in his bag.
 * SetupAndOpenItemSelection remembers the army and the category before it opens a list, because
 * UpdateItem later gets just the chosen option and takes the rest from these fields. Bag items
 * have a popup of their own, which answers through UpdateBag. A new weapon, armour or utility
 * makes the army measure the strength of its hero's things again.
 */
using DODezade.UIComponents.Popups.DropdownList;
using Category = DODezade.Generated.GraphQL.HeroInventoryItem.HeroItemCategory;

namespace DODezade.UIComponents.Popups.CombatSimulator;

// What the hero of an army holds and wears.
public partial class CombatSimulatorSideController
{
    /// <summary>
    /// The place in GeneralIcons.sprites of the icon shown beside things the player has.
    /// </summary>
    private const int Owned = 2;

    private int lastSelectedParticipant;
    private Category lastSelectedCategory;
    /// <summary>
    /// Kept for UpdateItem, which looks up the quality of the chosen item in it.
    /// </summary>
    private IReadOnlyList<DefaultInventoryItem> lastSelectedData = [];
    private IEnumerable<HeroInventoryItem> inventory = [];

    /// <param name="participant">Its place on this side.</param>
    [UICallable]
    public async Promise SetupAndOpenItemSelection(Category category, int participant)
    {
        if (GetParticipant(participant) is not { } army)
            return;
        (lastSelectedParticipant, lastSelectedCategory) = (participant, category);
        // Things in the inventory and things being worn are joined, so that both are marked as
        // owned.
        inventory = [.. await HeroInventoryItem.PromiseCollectionGetFromOwnPlayerHeroInventory(forceFetch: false), .. HeroEquipment.GetFromOwnPlayerHeroEquipment().GetAsArray()];
        // The window may have stopped running during the wait; then no list is opened.
        if (!IsRunning)
            return;
        switch (category)
        {
            case Category.Utility:
                OpenItems(CombatSimulatorDefaultInventoryItem.Utility, "combatSimulator_leftHand", army.selectedUtility);
                break;
            case Category.Weapon:
                // For a tribe without weapons no list opens at all.
                if (CombatSimulatorDefaultInventoryItem.WeaponsOf(army.tribeId) is { Count: > 0 } weapons)
                    OpenItems(weapons, "combatSimulator_rightHand", army.selectedWeapon);
                break;
            case Category.Armour:
                OpenItems(CombatSimulatorDefaultInventoryItem.Armour, "combatSimulator_bodyItem", army.selectedArmor);
                break;
            case Category.Consumable:
                // Takes the place of OpenItems, so lastSelectedData stays that of an earlier list;
                // UpdateBag does not use it.
                if (StageServiceProvider.Get<IWindowsService>().ShowWindow(DetailWindows.CombatSimulatorBagPopup, deactivateLastWindow: false) is CombatSimulatorBagPopupController bag)
                    bag.Setup(CombatSimulatorDefaultInventoryItem.Bag, "combatSimulator_inventoryItem", army.selectedBagItemId, army.selectedBagItemAmount, UpdateBag);
                break;
        }
    }

    public void SetupInventoryPopupController(IReadOnlyList<DefaultInventoryItem> data, string title)
    {
        ArgumentNullException.ThrowIfNull(data);
        var owned = StageServiceProvider.Get<ISharedSpriteService>().GeneralIcons.sprites[Owned];
        // Comes first with the value 0, which UpdateItem stores like an item and which leaves the
        // place empty.
        ObservableList<DropdownOption> options = [new(0, "none", icon: null)];
        foreach (var (group, i) in data.Select(static (group, i) => (group, i)))
        {
            // A heading's value is its place in the list, not an item, and could equal an item's
            // id.
            var heading = new DropdownOption(i, group.heading, icon: null, isCategoryTitle: true) { expanded = true, expandedNotToggleable = true };
            foreach (var item in group.data)
            {
                // Just the player's side shows what is owned, as the inventory is his even when an
                // enemy's hero is being dressed.
                var isOwned = simulatorSide!.isPlayer && inventory.Any(thing => thing.typeId == item.id);
                heading.AddSubOption(new(item.id, DefaultInventoryItem.KeyOf(item.id), DefaultInventoryItem.PictureOf(item.id), rightSideIcon: isOwned ? owned : null));
            }

            options.Add(heading);
        }

        popupSelection.popupTitle = Translate.DoTranslate(title);
        popupSelection.SetOptions(options);
    }

    /// <summary>
    /// Searches below the headings alone, so a heading's value is not taken for an item. The entry
    /// for none is not found either: for 0 nothing is preselected.
    /// </summary>
    public void PreselectInventoryItemOption(int id) =>
        popupSelection.selectedOption = popupSelection.options.SelectMany(static option => option.subOptions ?? []).FirstOrDefault(option => option.value == id);

    public void UpdateItem(DropdownOption? selectedOption)
    {
        // The army may have left this side while the list was open; then the choice is dropped.
        if (selectedOption is null || GetParticipant(lastSelectedParticipant) is not { } army)
            return;
        var (item, quality) = (selectedOption.value, CombatSimulatorDefaultInventoryItem.FindQuality(lastSelectedData, selectedOption.value));
        switch (lastSelectedCategory)
        {
            case Category.Utility:
                (army.selectedUtility, army.selectedUtilityQuality) = (item, quality);
                break;
            case Category.Weapon:
                (army.selectedWeapon, army.selectedWeaponQuality) = (item, quality);
                break;
            case Category.Armour:
                (army.selectedArmor, army.selectedArmorQuality) = (item, quality);
                break;
        }
    }

    public void UpdateBag(int id, int value)
    {
        if (GetParticipant(lastSelectedParticipant) is { } army)
            (army.selectedBagItemId, army.selectedBagItemAmount) = (id, value);
    }

    /// <summary>
    /// The order counts: the preselection searches the options just set, and UpdateItem needs the
    /// data once the list is open.
    /// </summary>
    private void OpenItems(IReadOnlyList<DefaultInventoryItem> data, string title, int chosen)
    {
        lastSelectedData = data;
        SetupInventoryPopupController(data, title);
        PreselectInventoryItemOption(chosen);
        popupSelection.OpenDropdown(UpdateItem);
    }
}
