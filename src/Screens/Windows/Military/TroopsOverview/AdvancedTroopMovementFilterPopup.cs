/*
 * Offers the kinds of troop movements for multiple choice and translates the choice for the list's
 * query. SetupOptions builds one line per FilterOption; MapFilterOptionsToMovingTroopsTypes turns
 * the chosen options into the numbers of MovingTroopsType. The number of an option does several
 * jobs at once: it is cast to Category for the symbol, serves as the value of the line and ends
 * the translation key, so renumbering one changes all of these.
 */
using DODezade.UIComponents.Popups.DropdownList;
using DODezade.UIComponents.Popups.MainMenu.MultiSelectableList;
using static DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.RallyPointTroopsOverviewItem;

namespace DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;

/// <summary>The kinds of movements, with the numbers of their categories.</summary>
public enum FilterOption
{
    IncomingAttacksAndRaids = 1,
    OutgoingAttacksAndRaids = 2,
    ReturningTroops = 3,
    IncomingReinforcements = 7,
    OutgoingReinforcements = 8,
}

/// <summary>Which kinds of movements the detailed view lists. Nothing chosen means all.</summary>
public class AdvancedTroopMovementFilterPopup : MultiSelectableListControllerWithPersistedState<FilterOption>
{
    protected override string StatePrefStoreKey => "RallyPointAdvancedTroopMovementFilter";

    /// <summary>
    /// Null, not an empty array, stands for no restriction. One option can give several types:
    /// OutgoingReinforcements alone yields both OUTGOING_REINFORCEMENT and FORWARDED. A new option
    /// needs an arm here, or choosing it throws.
    /// </summary>
    public static int[]? MapFilterOptionsToMovingTroopsTypes(IReadOnlyCollection<FilterOption>? filterOptions) =>
        filterOptions is not { Count: > 0 } ? null : [.. filterOptions.SelectMany(static filterOption => filterOption switch
        {
            FilterOption.IncomingAttacksAndRaids => new[] { MovingTroopsType.INCOMING_ATTACK },
            FilterOption.OutgoingAttacksAndRaids => [MovingTroopsType.OUTGOING_ATTACK],
            FilterOption.ReturningTroops => [MovingTroopsType.INCOMING_RETURNING],
            FilterOption.IncomingReinforcements => [MovingTroopsType.INCOMING_REINFORCEMENT],
            FilterOption.OutgoingReinforcements => [MovingTroopsType.OUTGOING_REINFORCEMENT, MovingTroopsType.FORWARDED],
            _ => throw new ArgumentOutOfRangeException(nameof(filterOption), "Invalid FilterOption value"),
        }).Select(static type => (int)type)];

    public static string GetTranslationKey(FilterOption option) => $"rallyPoint_troopsOverview_{(int)option}";

    /// <summary>
    /// Enum.GetValues sorts by number, so the lines come as 1, 2, 3, 7, 8 wherever a member is
    /// declared.
    /// </summary>
    public override ObservableList<DropdownOption> SetupOptions() =>
        [.. Enum.GetValues<FilterOption>().Select(static option => new SealedOption((int)option, GetTranslationKey(option), (int)option, rightSideIconIndex: -1, rightSideText: "")
        {
            symbol = TroopSeals.SymbolOf((Category)option),
            kind = TroopSeals.KindOf((Category)option),
        })];

    [WindowSample(DetailWindows.TroopDetailedViewFilter)]
    private static void ShowSample() =>
        Opener.ShowPopup<AdvancedTroopMovementFilterPopup>(DetailWindows.TroopDetailedViewFilter, static popup => popup.Setup(null));
}
