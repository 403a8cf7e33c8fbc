/*
 * Lets the player set amount and smithy level for each unit of an army. Setup hands the copied
 * troops to UnitsSelection and keeps the callback; the buttons then change whichever unit is
 * selected there, with all levels going through SetLevel. Only Confirm passes the units on, so
 * closing the window in another way leaves the army as it was.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Popups.DropdownList;
using DODezade.UIComponents.Windows;
using Role = DODezade.UIComponents.Popups.CombatSimulator.CombatSimulatorParticipant.Role;

namespace DODezade.UIComponents.Popups.CombatSimulator;

/// <summary>Any number of troops of any smithy level, on a copy that counts when the player confirms.</summary>
public class CombatSimulatorTroopSelectionController : DetailWindowController
{
    /// <summary>
    /// Built when the list is first opened, then used again, as the levels are the same for every
    /// unit.
    /// </summary>
    private ObservableList<DropdownOption>? sortDropdownOptions;
    private Action<IReadOnlyCollection<SelectedTroopInfo>>? confirmCallback;
    private TroopAmounts? defaultTroops;

    /// <summary>There is a village whose troops can be taken again.</summary>
    [ObservableValue] public bool defaultTroopsAvailable { get; private set => Set(ref field, value); }

    public GenericUnitsSelection UnitsSelection => field ??= Node.GetInChildren<GenericUnitsSelection>(includeInactive: true).First();

    public DropdownListController popupSelection => field ??= Node.GetOrAdd<DropdownListController>();

    /// <summary>
    /// The changes go straight into the given amounts, so the caller has to pass a copy. Without
    /// troops of a village, ResetToDefault has no effect.
    /// </summary>
    public void Setup(SelectableAmounts copy, Action<IReadOnlyCollection<SelectedTroopInfo>> whenConfirmed, TroopAmounts? villageDefault)
    {
        confirmCallback = whenConfirmed;
        UnitsSelection.Setup(copy, originVillage: null, overrideNonResearchedUnitLevel: false, overrideSelectUnit: false);
        (defaultTroops, defaultTroopsAvailable) = (villageDefault, villageDefault is not null);
    }

    [UICallable]
    public void ChangeLevel(int diff) => SetLevel((UnitsSelection.selectedUnitInfo?.unitLevel ?? 0) + diff);

    [UICallable]
    public void SetSmithyLevel()
    {
        sortDropdownOptions ??= CombatSimulatorSideController.MakeLevels();
        popupSelection.OpenDropdown("combatSimulator_selectTroopLevel", sortDropdownOptions, UnitsSelection.selectedUnitInfo?.unitLevel, option => SetLevel(option.value));
    }

    [UICallable]
    public void ResetToDefault()
    {
        // Comparing with true also covers missing default troops, where the lookup gives null. A
        // unit that the village doesn't list keeps its values.
        if (UnitsSelection.selectedUnitInfo is not { } unit || defaultTroops?.infos.TryGetValue(unit.uidForTroop, out var held) != true)
            return;
        UnitsSelection.selectedAmount = held!.amount;
        SetLevel(held.unitLevel);
    }

    [UICallable]
    public void ResetToZero()
    {
        UnitsSelection.selectedAmount = 0;
        SetLevel(0);
    }

    [UICallable]
    public void Confirm()
    {
        confirmCallback?.Invoke(UnitsSelection.selectableAmounts!.selectableUnits);
        Hide();
    }

    /// <summary>
    /// Does nothing while no unit is selected. The limits let ChangeLevel pass any difference: -1
    /// at level 0 stays 0.
    /// </summary>
    private void SetLevel(int level) => UnitsSelection.selectedUnitInfo?.unitLevel = Math.Clamp(level, 0, CombatSimulatorParticipant.HighestLevel);

    [WindowSample(DetailWindows.CombatSimulatorTroopSelection)]
    private static void ShowSample()
    {
        var army = new CombatSimulatorParticipant(Role.Attacker, OwnPlayer.TribeId.Romans);
        if (OwnVillage.GetCurrent() is { } village)
            army.SetupForOwnVillage(village);
        army.OpenTroopSelection(0);
    }
}
