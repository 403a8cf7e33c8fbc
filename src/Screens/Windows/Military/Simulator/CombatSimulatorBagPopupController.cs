/*
 * Lets the player choose one thing for the hero's bag and how many of it. Setup turns the given
 * groups into rows under expanded headings and marks the row that was chosen before. SelectItem
 * and ChangeSelectedValue then work on selectedOption, and Save hides the popup and hands kind and
 * amount to the callback that Setup stored. The amount lives in the row itself, so a row keeps its
 * number while the player looks at others, until the next Setup builds new rows.
 */
using DODezade.UIComponents.Popups.DropdownList;
using DODezade.UIComponents.Windows;

namespace DODezade.UIComponents.Popups.CombatSimulator;

/// <summary>One thing for the bag; its value is how many of it.</summary>
public class BagDropDownOption : DropdownOption
{
    public BagDropDownOption()
    {
    }

    public BagDropDownOption(int id, string titleTranslateKey, string? icon = null, bool isCategoryTitle = false)
        : base(0, titleTranslateKey, icon, isCategoryTitle: isCategoryTitle) => this.id = id;

    [ObservableValue] public int id { get; set => Set(ref field, value); }
}

public class InjectableBagDropDownOption : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public BagDropDownOption? bagDropDownOption { get; set => SetObject(ref field, value); }
}

/// <summary>What the hero has in his bag, and how many.</summary>
public class CombatSimulatorBagPopupController : DetailWindowController
{
    private Action<int, int>? callback;

    [ObservableValue] public string title { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public ObservableList<BagDropDownOption> options { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public BagDropDownOption? selectedOption { get; private set => Set(ref field, value); }

    /// <param name="whenSaved">Gets the kind and how many; zeros for an empty bag.</param>
    public void Setup(IReadOnlyList<DefaultInventoryItem> bag, string titleKey, int selectedId, int selectedValue, Action<int, int> whenSaved)
    {
        ArgumentNullException.ThrowIfNull(bag);
        (callback, title, selectedOption) = (whenSaved, titleKey, null);
        // The first row has id 0, which is also what Save reports when nothing is selected.
        ObservableList<BagDropDownOption> rows = [new(0, "none")];
        foreach (var group in bag)
        {
            var heading = new BagDropDownOption(0, "hero.heroInventory", isCategoryTitle: true) { expanded = true };
            foreach (var item in group.data)
            {
                var row = new BagDropDownOption(item.id, DefaultInventoryItem.KeyOf(item.id), DefaultInventoryItem.PictureOf(item.id));
                heading.AddSubOption(row);
                // An id that is in none of the groups leaves selectedOption null, as set above,
                // and Save then gives 0 and 0.
                if (item.id == selectedId)
                    (row.value, selectedOption) = (selectedValue, row);
            }

            rows.Add(heading);
        }

        options = rows;
    }

    [UICallable]
    public void SelectItem(BagDropDownOption option) => selectedOption = option;

    /// <summary>
    /// Adds to the amount but stops at zero: 5 with a change of -8 becomes 0. There is no upper
    /// limit here, and without a selection nothing happens.
    /// </summary>
    [UICallable]
    public void ChangeSelectedValue(int change) => selectedOption?.value = Math.Max(0, selectedOption.value + change);

    [UICallable]
    public void Save()
    {
        Hide();
        callback?.Invoke(selectedOption?.id ?? 0, selectedOption?.value ?? 0);
    }

    [WindowSample(DetailWindows.CombatSimulatorBagPopup)]
    private static void ShowSample() => Opener.ShowPopup<CombatSimulatorBagPopupController>(
        DetailWindows.CombatSimulatorBagPopup,
        static popup => popup.Setup(CombatSimulatorDefaultInventoryItem.Bag, "combatSimulator_inventoryItem", 112, 5, static (_, _) => { }));
}
