/*
 * Stores the confirmed values as comma-separated numbers under the subclass's key. They are read
 * back in Setup, before the base class reports the choice, and again in OnEnabled. Loading clears
 * every flag and replays the numbers through ToggleSubOption, so that a heading's flag follows
 * from its entries.
 */
using System.Globalization;
using RADadedudev.GraphQL;

namespace DODezade.UIComponents.Popups.MainMenu.MultiSelectableList;

/// <summary>Remembers on the device what was confirmed last.</summary>
public abstract class MultiSelectableListControllerWithPersistedState<T> : MultiSelectableListController<T> where T : struct, Enum
{
    protected abstract string StatePrefStoreKey { get; }

    public override void Setup(Action<GraphQLObservableList<T>>? filterApplied)
    {
        LoadStateFromPrefStore();
        base.Setup(filterApplied);
    }

    public override void ConfirmFiltersChoice()
    {
        PersistFiltersState();
        base.ConfirmFiltersChoice();
    }

    protected virtual void PersistFiltersState() =>
        Preferences.Plain.SetText(StatePrefStoreKey, string.Join(',', GetSelectedValuesInt().Select(static value => value.ToString(CultureInfo.InvariantCulture))));

    protected virtual void LoadStateFromPrefStore()
    {
        // Toggle flips flags instead of setting them, so all must start cleared: with entry 3
        // still on, a stored "3" would switch it off.
        DisableEveryFilterOption();
        foreach (var piece in Preferences.Plain.GetText(StatePrefStoreKey).Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            // A piece that is no whole number is skipped, and the rest still load.
            if (int.TryParse(piece, CultureInfo.InvariantCulture, out var value))
                Toggle(value);
        }

        CountSelectedFilters();
    }

    /// <summary>What was changed and not confirmed is forgotten.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        LoadStateFromPrefStore();
    }

    private void Toggle(int value)
    {
        foreach (var option in options)
        {
            // Entries are searched before the option's own value. The first match ends the search,
            // and a number that matches nothing changes nothing.
            if ((option.subOptions?.Find(entry => entry.value == value) ?? (option.value == value ? option : null)) is not { } found)
                continue;
            ToggleSubOption(option, found);
            return;
        }
    }
}
