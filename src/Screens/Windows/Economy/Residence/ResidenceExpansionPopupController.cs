/*
 * Shows which places for new villages the seat of the current village opens, and which are taken.
 * A change of village finds the seat, the units of its tribe and the expansion data; each change
 * of that data rebuilds the slots. The needed levels set the number of slots, and the seat's level
 * decides which are open.
 */
using DODezade.Scripts.DataManagementHelpers;
using Velmora.Rules;

namespace DODezade.UIComponents.Windows;

/// <summary>The places for new villages that a residence, palace or command centre opens, and who went out from here.</summary>
public class ResidenceExpansionPopupController : DetailWindowController
{
    /// <summary>
    /// ShowSlots compares with its level, so it has to be set before the expansion data is
    /// observed.
    /// </summary>
    [ObservableValue] public Building? currentBuilding { get; private set => Set(ref field, value); }

    [ObservableValue] public Expansion? expansionInfo { get; private set => Set(ref field, value); }

    /// <summary>One for each village that can set out from here.</summary>
    [ObservableValue] public ObservableList<SettlementSlot> slots { get; } = [];

    [ObservableValue] public int settlerUnitId { get; private set => Set(ref field, value); }

    [ObservableValue] public int senatorUnitId { get; private set => Set(ref field, value); }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Instance?.GetService<IVillageChangeService>()?.CallWithNewVillageData(CurrentVillageChanged);
    }

    private void CurrentVillageChanged(OwnVillage village)
    {
        currentBuilding = village.GetSeat();
        // Without a seat there is nothing to show: the popup closes, and no expansion data is
        // asked for.
        if (currentBuilding is null)
        {
            Hide();
            return;
        }

        // Each tribe has its own ids for these units, so both are looked up again for each
        // village.
        settlerUnitId = TroopInfo.GetUniqueIdForTroops(village.tribeId, Units.Settler);
        senatorUnitId = TroopInfo.GetUniqueIdForTroops(village.tribeId, Units.Chief);
        expansionInfo = Expansion.GetFromOwnVillageExpansion(forceRefresh: true, village.id);
        ObserveWholeOnly(expansionInfo, ShowSlots);
    }

    private void ShowSlots()
    {
        // Slots can't change once they are made, so the list is built anew each time.
        slots.Clear();
        var levels = expansionInfo?.levels?.ToArray() ?? [];
        // With needed levels 10 and 20 and a seat at 12, slot 1 is open and slot 2 isn't. What
        // takes a slot stands at the same index; past the end of that list it is null.
        for (var index = 0; index < levels.Length; index++)
            slots.Add(new(index + 1, levels[index], isOpen: levels[index] <= currentBuilding?.level, expansionInfo!.slots?.ElementAtOrDefault(index)));
    }
}

/// <summary>Room for a village that sets out from here.</summary>
public class SettlementSlot(int number, int neededLevel, bool isOpen, ExpansionSlot? taken) : ObservableModel
{
    /// <summary>
    /// Counts from 1, one more than the index in the expansion data.
    /// </summary>
    [ObservableValue] public int number { get; } = number;

    /// <summary>
    /// The level that the seat must have reached for this slot; reaching it exactly is enough.
    /// </summary>
    [ObservableValue] public int neededLevel { get; } = neededLevel;

    [ObservableValue] public bool isOpen { get; } = isOpen;

    /// <summary>The village, and since when.</summary>
    [ObservableValue] public ExpansionSlot? taken { get; } = taken;
}
