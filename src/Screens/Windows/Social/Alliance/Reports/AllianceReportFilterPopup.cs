/*
 * Adds a switch for hiding small attacks to the common filter of reports and keeps its own state
 * in the preferences. Each override lets the base class do its part first and then adds the
 * switch, so that counting, clearing, saving and loading treat it like the other filters.
 */
using DODezade.UIComponents.Popups.DropdownList;

namespace DODezade.UIComponents.Windows.Reports;

/// <summary>Which of the alliance's reports the list shows.</summary>
public sealed class AllianceReportFilterPopup : ReportFilterPopup
{
    private const string HideSmallAttacksPrefsKey = "AllianceReportsHideSmallAttacks";

    [ObservableValue] public bool hideSmallAttacks { get; private set => Set(ref field, value); }

    /// <summary>
    /// The switch is a group of its own: 2 groups chosen in the base class become 3 while it is on.
    /// </summary>
    public override int ChosenGroups => base.ChosenGroups + (hideSmallAttacks ? 1 : 0);

    protected override string StatePrefStoreKey => "AllianceReportsFilter";

    [UICallable]
    public void ToggleHideAttacks()
    {
        // Has to change before the count, which reads it.
        hideSmallAttacks = !hideSmallAttacks;
        CountSelectedFilters();
    }

    /// <summary>
    /// The category Other is not offered for the alliance's reports.
    /// </summary>
    public override ObservableList<DropdownOption> SetupOptions() =>
        [.. base.SetupOptions().Where(static option => option.value != (int)ReportFilterMainCategory.Other)];

    public override void CountSelectedFilters()
    {
        base.CountSelectedFilters();
        if (hideSmallAttacks)
            selectedFilters++;
    }

    public override void DisableEveryFilterOption()
    {
        base.DisableEveryFilterOption();
        hideSmallAttacks = false;
    }

    protected override void PersistFiltersState()
    {
        base.PersistFiltersState();
        // Stored as 1 or 0, and loading takes any number above 0 as on.
        Preferences.Plain.SetInt(HideSmallAttacksPrefsKey, hideSmallAttacks ? 1 : 0);
    }

    protected override void LoadStateFromPrefStore()
    {
        base.LoadStateFromPrefStore();
        hideSmallAttacks = Preferences.Plain.GetInt(HideSmallAttacksPrefsKey) > 0;
        // The switch is known only now, so the filters are counted once more with it included.
        CountSelectedFilters();
    }
}
