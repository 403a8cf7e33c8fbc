using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Popups.DropdownList;
using Velmora.Game.Model;

namespace DODezade.UIComponents.Windows.RallyPoint.RaidListWindow;

/// <summary>What the popups of raid lists have in common.</summary>
internal static class RaidUnits
{
    private const int NamesToTell = 3;

    /// <summary>All ten units of a tribe to choose from. Raids are planned for later, so it doesn't matter how many are at home.</summary>
    public static SelectableAmounts Choose(UnitsAmount? units, int tribeId)
    {
        var troops = new TroopAmounts(units, tribeId, filterZero: false, includeHero: false, allowUnknown: units is null);
        var selectable = new SelectableAmounts(troops);
        selectable.SetAvailableAmountForAllUnits(int.MaxValue);
        foreach (var unit in selectable.selectableUnits)
            selectable.SetUnitSelectedAmount(unit.info!.tid, Math.Max(0, TroopAmounts.AmountOf(units, unit.info.tid) ?? 0));
        return selectable;
    }

    /// <summary>The village whose troops raid for a list.</summary>
    public static OwnVillage HomeOf(FarmList list) => OwnVillage.Get(list.ownerVillage?.id ?? 0);

    /// <summary>Why a place can't stand on a list; nothing if it can.</summary>
    /// <param name="others">What stands there, as far as it is known.</param>
    public static string? WhyNot(Village place, IEnumerable<Target>? others) =>
        OwnPlayer.Get().GetRelationToPlayer(place.player) == TargetRelation.Own ? Translate.DoTranslate("sendTroops_ownVillage")
        : others?.Any(raid => raid.target?.id == place.id) == true ? Translate.DoTranslate("rallyPoint_farmList_targetAlreadyOnList")
        : null;

    /// <summary>Which of several targets can't go to a list, as they are there already; nothing if all can.</summary>
    public static string? WhyNot(IEnumerable<Target> raids, IReadOnlyCollection<Target> others)
    {
        string[] there = [.. raids.Where(raid => others.Any(other => other.target?.id == raid.target?.id)).Select(static raid => NameOf(raid.target))];
        return there.Length == 0 ? null : Translate.DoTranslate("raids_someOnList", new Dictionary<string, string?>
        {
            ["names"] = string.Join(", ", there.Take(NamesToTell)),
            ["others"] = Math.Max(0, there.Length - NamesToTell).ToString(System.Globalization.CultureInfo.InvariantCulture),
        });
    }

    /// <summary>Each list beside its village; those of the current one come first.</summary>
    public static ObservableList<DropdownOption> ToChoose(IEnumerable<FarmList> lists) =>
        [.. InOrder(lists).Select(static list => new DropdownOption(list.id, TitleOf(list), ignoreTranslate: true, icon: null, rightSideText: HomeOf(list).nameDecoded))];

    public static IEnumerable<FarmList> InOrder(IEnumerable<FarmList> lists) =>
        lists.OrderBy(static list => list.ownerVillage?.id != OwnPlayer.Get().currentVillageId);

    // All oases are called alike.
    private static string NameOf(Village? place) => place is { typeEnum: OwnVillage.Type.FreeOasis or OwnVillage.Type.OccupiedOasis }
        ? $"{place.nameDecoded} {WrittenPlace.Write(place.x, place.y)}"
        : place?.nameDecoded ?? "";

    // An option needs a title, and a name may consist of blanks.
    private static string TitleOf(FarmList list) => string.IsNullOrWhiteSpace(list.nameDecoded) ? $"#{list.id}" : list.nameDecoded;
}
