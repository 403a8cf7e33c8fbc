/*
 * Builds the two-level choice of report kinds by which the list is filtered. SetupOptions makes
 * four main groups, and GetMainCategoryOption fills each with one option per ReportIcon, which
 * GetSubCategoryOption dresses with its text and seal. ChosenGroups later reads the same options
 * to tell in how many groups a kind is chosen.
 */
using DODezade.UIComponents.Popups.DropdownList;
using DODezade.UIComponents.Popups.MainMenu.MultiSelectableList;
using DODezade.Utilities;
using Velmora.Screens.Social.Reports;

namespace DODezade.UIComponents.Windows.Reports;

/// <summary>Which kinds of reports the list shows; none chosen means all.</summary>
public class ReportFilterPopup : MultiSelectableListControllerWithPersistedState<ReportIcon>
{
    public enum ReportFilterMainCategory
    {
        None = -1,
        Offensive = 400,
        Defensive = 401,
        Scouting = 402,
        Other = 403,
    }

    /// <summary>In how many groups something is chosen.</summary>
    public virtual int ChosenGroups => options.Count(static group => group.subOptions!.Exists(static kind => kind.expanded));

    protected override string StatePrefStoreKey => "ReportsFilterState";

    /// <summary>
    /// Each kind stands in just one group, so that its option exists once. The order of the
    /// arguments is the order in which the options are added.
    /// </summary>
    public override ObservableList<DropdownOption> SetupOptions() =>
    [
        GetMainCategoryOption(
            ReportFilterMainCategory.Offensive, "berichte.report_tab_offensive",
            ReportIcon.ATTACKER_WON_WITHOUT_LOSSES, ReportIcon.ATTACKER_WON_WITH_LOSSES, ReportIcon.ATTACKER_LOST),
        GetMainCategoryOption(
            ReportFilterMainCategory.Defensive, "berichte.report_tab_defensive",
            ReportIcon.DEFENDER_WON_WITHOUT_LOSSES, ReportIcon.DEFENDER_WON_WITH_LOSSES, ReportIcon.DEFENDER_LOST_WITH_LOSSES,
            ReportIcon.DEFENDER_LOST_WITHOUT_LOSSES, ReportIcon.REINFORCEMENT),
        GetMainCategoryOption(
            ReportFilterMainCategory.Scouting, "berichte.report_tab_scouting",
            ReportIcon.SPY_NO_SCOUTS_LOST, ReportIcon.SPY_SOME_SCOUTS_LOST, ReportIcon.SPY_ALL_SCOUTS_LOST,
            ReportIcon.SPY_ALL_SCOUTS_DEFEATED, ReportIcon.SPY_SOME_SCOUTS_DEFEATED),
        GetMainCategoryOption(
            ReportFilterMainCategory.Other, "berichte.report_tab_other",
            ReportIcon.TRADER_DELIVERED_LUMBER, ReportIcon.TRADER_DELIVERED_CLAY, ReportIcon.TRADER_DELIVERED_IRON,
            ReportIcon.TRADER_DELIVERED_CROP, ReportIcon.ANIMALS_IN_CAGE, ReportIcon.HERO_ADVENTURE, ReportIcon.VILLAGE_FOUNDED,
            ReportIcon.VILLAGE_NOT_FOUNDED, ReportIcon.GREETING),
    ];

    private static DropdownOption GetMainCategoryOption(ReportFilterMainCategory category, string translateKey, params ReadOnlySpan<ReportIcon> icons)
    {
        // The enum's number serves as the option's first and third argument, so the values of
        // ReportFilterMainCategory matter beyond telling the groups apart.
        var option = new DropdownOption((int)category, translateKey, (int)category) { expanded = true };
        foreach (var icon in icons)
            option.AddSubOption(GetSubCategoryOption(icon));
        return option;
    }

    private static DropdownOption GetSubCategoryOption(ReportIcon reportCat)
    {
        // The option is identified by the enum value, while its text and seal go by the icon
        // number, and the two must not be mixed up. Number 15, for example, gives the key
        // berichte.report_icon_15 and the spyglass in ink with the result Won. The expanded flag
        // is what ChosenGroups counts as chosen, and it starts out set.
        var number = ReportIconUtil.GetCorrectIndex(reportCat);
        var (symbol, kind, result) = ReportLook.Of(number);
        return new SealedOption((int)reportCat, $"berichte.report_icon_{number}", number) { symbol = symbol, kind = kind, result = result, expanded = true };
    }
}
