/*
 * Sorts the units of the current village into those still to be learned and the full list, for the
 * tabs of the window. UpdateBuildingData observes the village's academy, and both a change there
 * and new village data lead to UpdateResearchableTroops, which fills the two lists again. A
 * negative level means that a unit isn't learned yet.
 */
using DODezade.Scripts.DataManagementHelpers;
using Velmora.Rules;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.UIComponents.Windows.AcademyWindow;

/// <summary>The academy's window: it knows which units the village has learned and which it can still learn.</summary>
public class AcademyWindowController : BuildingDetailWindowController
{
    private readonly SelectableAmounts unknownUnits = new();
    private Academy? academyInfo;

    /// <summary>None when the village knows everything.</summary>
    [ObservableValue] public SelectableAmounts? researchableUnits { get; private set => Set(ref field, value); }

    [ObservableValue] public SelectableAmounts allUnits { get; } = new();

    /// <summary>
    /// The count is checked because All is true for an empty list: a village whose units aren't
    /// loaded would seem to know everything.
    /// </summary>
    internal static bool KnowsAll(OwnVillage village) => village.researchedUnits is { Count: > 0 } && Learnable(village).All(static unit => unit.level >= 0);

    protected override void UpdateBuildingData(OwnVillage village)
    {
        if (village.GetBuilding(TypeId.Academy) is not null)
        {
            var academy = Academy.GetFromOwnVillageAcademy(village.id);
            // The observation is renewed only for another academy object. It doesn't call back at
            // once, because the lists are filled at the end of this method anyway.
            if (academy != academyInfo)
            {
                StopObserving(academyInfo);
                academyInfo = academy;
                ObserveWhole(academy, UpdateResearchableTroops, instantlyCallWhenFilled: false);
            }
        }

        UpdateResearchableTroops();
    }

    /// <summary>
    /// Settlers and the hero are left out, so they neither appear in the lists nor count in
    /// KnowsAll.
    /// </summary>
    private static IEnumerable<ResearchedUnit> Learnable(OwnVillage village) =>
        (village.researchedUnits ?? []).Where(static unit => unit.id is not ((int)Enums.UnitType.Settler or Units.Hero));

    private void UpdateResearchableTroops()
    {
        if (currentVillage is not { } village)
            return;
        var units = Learnable(village).OrderBy(static unit => unit.id).ToList();
        var unknown = units.FindAll(static unit => unit.level < 0);
        // The same object is filled again each time; researchableUnits only switches between it
        // and null.
        unknownUnits.Replace(unknown.Select(Describe));
        researchableUnits = unknown.Count > 0 ? unknownUnits : null;
        allUnits.Replace(units.Select(Describe));

        // Learned units in allUnits get level -1 here as well, whatever their real level is.
        TroopInfo Describe(ResearchedUnit unit) => new(village.tribeId, unit.id, amount: 1, includeResearchInfo: true) { unitLevel = -1 };
    }
}
