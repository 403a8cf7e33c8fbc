/*
 * Fills a window about one unit with its data and the buildings its research asks for, each marked
 * as present or missing in the current village. ShowUnitInfo opens the window and passes the unit
 * to Setup, which takes the village once and builds both collections from the unit's groups of
 * requirements. The village isn't observed, so the marks show the state at the time of Setup.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows.Barracks;

namespace DODezade.UIComponents.Windows;

/// <summary>What a unit can do, what it costs, and which buildings its research needs.</summary>
public class UnitInfoController : DetailWindowController
{
    /// <summary>
    /// This unit and the next one, 9 and 10, are those with the extra requirement.
    /// </summary>
    private const int FirstUnitWithSpecialLevel = 9;

    private OwnVillage? currentVillage;

    [ObservableValue] public TroopInfo? troopInfo { get; private set => Set(ref field, value); }

    /// <summary>Sets of buildings, of which one is enough.</summary>
    [ObservableValue] public ObservableList<UnitResearchRequirement> prerequisitesForResearch { get; } = [];

    /// <summary>
    /// One entry for each requirement, shared by the groups that name it.
    /// </summary>
    [ObservableValue] public ObservableDictionary<RequiredBuilding, bool> buildingIsAlreadyInVillage { get; } = [];

    /// <summary>Chiefs and settlers also need a residence of some level.</summary>
    [ObservableValue] public bool unitWithSpecialBuildingLevelRequirement { get; private set => Set(ref field, value); }

    public virtual void Setup(TroopInfo troop)
    {
        ArgumentNullException.ThrowIfNull(troop);
        // Has to come before the groups are gone through, since IsRequiredBuildingAvailable looks
        // into this village.
        currentVillage = OwnVillage.GetCurrent();
        troopInfo = troop;
        unitWithSpecialBuildingLevelRequirement = troop.tid is FirstUnitWithSpecialLevel or FirstUnitWithSpecialLevel + 1;

        // Held back until both collections are complete, so that nobody sees a group whose
        // buildings have no mark yet.
        prerequisitesForResearch.StopNotifying();
        buildingIsAlreadyInVillage.StopNotifying();
        prerequisitesForResearch.Clear();
        buildingIsAlreadyInVillage.Clear();
        IReadOnlyList<ObservableList<RequiredBuilding>> groups = troop.unitInfo?.requiredBuildings ?? [];
        foreach (var group in groups)
        {
            // The filter is evaluated while the loop runs, so a requirement that occurs twice, in
            // one group or in two, is added only once.
            foreach (var required in group.Where(required => !buildingIsAlreadyInVillage.ContainsKey(required)))
                buildingIsAlreadyInVillage.Add(required, IsRequiredBuildingAvailable(required));
            // The last group is marked for the display; without groups the loop isn't entered and
            // groups[^1] isn't read.
            prerequisitesForResearch.Add(new() { requiredBuildings = group, isLastElement = group == groups[^1] });
        }

        buildingIsAlreadyInVillage.ResumeNotifying();
        prerequisitesForResearch.ResumeNotifying();
    }

    /// <summary>
    /// One building of the type at the level or above is enough: if 10 is required, 12 will do and
    /// 9 won't. Without a village or its buildings the answer is no.
    /// </summary>
    public bool IsRequiredBuildingAvailable(RequiredBuilding requiredBuilding) =>
        currentVillage?.buildings?.Exists(building => building.typeIdEnum == requiredBuilding.buildingTypeIdEnum && building.level >= requiredBuilding.level) == true;

    [WindowSample(DetailWindows.UnitInfoPopup)]
    private static void ShowSample() => Opener.ShowUnitInfo(new(OwnPlayer.Get().tribeId, tid: 4, amount: 1));
}

public static class UnitInfoOpener
{
    /// <summary>A hero has a window of his own, so nothing opens for him.</summary>
    public static UnitInfoController? ShowUnitInfo(this DetailWindowsShowController opener, TroopInfo troopInfo)
    {
        ArgumentNullException.ThrowIfNull(troopInfo);
        // Numbers up to 10 open the window; above that the result is null, which callers have to
        // expect.
        return troopInfo.tid > 10 ? null : opener.ShowPopup<UnitInfoController>(DetailWindows.UnitInfoPopup, popup => popup.Setup(troopInfo));
    }
}
