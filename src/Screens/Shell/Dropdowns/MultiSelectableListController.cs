/*
 * Lets the player switch options on and off and hands the chosen values to a callback. OnCreated
 * fills options from SetupOptions; Setup then keeps the callback and reports the choice at once.
 * The toggles change only the expanded flags and the count, and the callback hears of it when
 * ApplyFilters or ResetFilters confirms. The flags are the only record of the choice, so
 * selectedFilters has to be counted again after they change.
 */
using DODezade.UIComponents.Popups.DropdownList;
using DODezade.UIComponents.Windows;
using RADadedudev.GraphQL;

namespace DODezade.UIComponents.Popups.MainMenu.MultiSelectableList;

/// <summary>
/// Any number of options of one enumeration: plain ones, or headings with entries below them. An option is chosen when it is
/// <see cref="DropdownOption.expanded"/>; a heading, when all of its entries are.
/// </summary>
public class MultiSelectableListController<T> : DetailWindowController where T : struct, Enum
{
    private Action<GraphQLObservableList<T>>? onFilterApplied;

    [ObservableValue] public ObservableList<DropdownOption> options { get; private set => Set(ref field, value); } = [];

    /// <summary>How many are chosen.</summary>
    [ObservableValue] public int selectedFilters { get; protected set => Set(ref field, value); }

    /// <summary>
    /// A heading adds nothing itself: with three entries, two of them expanded, the count is 2.
    /// </summary>
    public virtual void CountSelectedFilters() => selectedFilters = Selected().Count();

    /// <param name="filterApplied">Gets what is chosen, now and whenever the player confirms.</param>
    public virtual void Setup(Action<GraphQLObservableList<T>>? filterApplied)
    {
        onFilterApplied = filterApplied;
        ReportChoice();
    }

    /// <summary>
    /// OnCreated calls this, so a subclass without an override throws there.
    /// </summary>
    public virtual ObservableList<DropdownOption> SetupOptions() =>
        throw new NotImplementedException($"{GetType().Name} has to say which options there are.");

    [UICallable]
    public virtual void ToggleMainOption(DropdownOption mainOption)
    {
        ArgumentNullException.ThrowIfNull(mainOption);
        mainOption.expanded = !mainOption.expanded;
        // A plain option has no entries, so only its own flag flips and this call does nothing.
        SetAllOptionStates(mainOption.expanded, mainOption.subOptions);
        CountSelectedFilters();
    }

    /// <summary>Confirms without closing.</summary>
    public virtual void ConfirmFiltersChoice() => onFilterApplied?.Invoke(GetSelectedValues());

    /// <param name="mainOption">The heading; for a plain option that itself.</param>
    [UICallable]
    public virtual void ToggleSubOption(DropdownOption mainOption, DropdownOption subOption)
    {
        ArgumentNullException.ThrowIfNull(mainOption);
        ArgumentNullException.ThrowIfNull(subOption);
        subOption.expanded = !subOption.expanded;
        // With two of three entries chosen, choosing the third marks the heading too, and dropping
        // any one unmarks it. A plain option passed as both arguments keeps the flag it has just
        // got.
        mainOption.expanded = AllSubOptionsSelected(mainOption);
        CountSelectedFilters();
    }

    /// <summary>
    /// Leaves selectedFilters untouched; the callers count once they have made all their changes.
    /// </summary>
    public virtual void DisableEveryFilterOption()
    {
        foreach (var option in options)
        {
            option.expanded = false;
            SetAllOptionStates(false, option.subOptions);
        }
    }

    [UICallable]
    public void ApplyFilters()
    {
        ConfirmFiltersChoice();
        Hide();
    }

    [UICallable]
    public void ResetFilters()
    {
        DisableEveryFilterOption();
        CountSelectedFilters();
        ConfirmFiltersChoice();
    }

    public GraphQLObservableList<T> GetSelectedValues()
    {
        var values = new GraphQLObservableList<T>();
        // Enum.ToObject doesn't check that the number is a defined member of T, so an option's
        // value has to be one.
        values.AddRange(Selected().Select(static option => (T)Enum.ToObject(typeof(T), option.value)));
        return values;
    }

    public GraphQLObservableList<int> GetSelectedValuesInt()
    {
        var values = new GraphQLObservableList<int>();
        values.AddRange(Selected().Select(static option => option.value));
        return values;
    }

    /// <summary>
    /// An empty list of entries counts as all selected; without a list, the option's own flag
    /// decides.
    /// </summary>
    public static bool AllSubOptionsSelected(DropdownOption mainOption) =>
        mainOption.subOptions?.TrueForAll(static option => option.expanded) ?? mainOption.expanded;

    public static void SetAllOptionStates(bool toggled, ObservableList<DropdownOption>? among) => among?.ForEach(option => option.expanded = toggled);

    /// <summary>
    /// Invokes the callback directly and not through ConfirmFiltersChoice, which a subclass may
    /// override to store the choice. Setup therefore reports without storing.
    /// </summary>
    protected void ReportChoice()
    {
        onFilterApplied?.Invoke(GetSelectedValues());
        CountSelectedFilters();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        options = SetupOptions();
    }

    // Where there are headings, only what stands below them counts.
    private IEnumerable<DropdownOption> Selected() =>
        (options.Exists(static option => option.subOptions is not null) ? options.SelectMany(static option => option.subOptions ?? []) : options)
            .Where(static option => option.expanded);
}
