/*
 * Sums culture, settlers, chiefs and expansion slots over the villages of the overview.
 * GatherVillageInformation gives each row its town hall and expansion; as each expansion answers,
 * its available slots are worked out and new sums are scheduled. UpdateSums then reads all rows in
 * a later frame, so many answers in one frame cost a single pass.
 */
using DODezade.Scripts.DataManagementHelpers;
using Velmora.Rules;
using Velmora.Screens.Windows;

namespace DODezade.UIComponents.Windows.VillageOverview;

/// <summary>Culture, feasts, and the settlers and chiefs who wait for a place.</summary>
public class VillageOverviewCultureController : VillageOverviewTabController
{
    /// <summary>
    /// True from the scheduling of a pass until it starts, so that further requests join it.
    /// </summary>
    private bool updateScheduled;

    [ObservableValue] public int cpProductionSum { get; private set => Set(ref field, value); }

    [ObservableValue] public int settlerSum { get; private set => Set(ref field, value); }

    [ObservableValue] public int chiefSum { get; private set => Set(ref field, value); }

    [ObservableValue] public int slotsUsedSum { get; private set => Set(ref field, value); }

    [ObservableValue] public int slotsTotalSum { get; private set => Set(ref field, value); }

    /// <summary>Every village has said how many slots it has.</summary>
    [ObservableValue] public bool areSlotsKnown { get; private set => Set(ref field, value); }

    /// <summary>The house that makes room for more of them, and at which level it begins.</summary>
    [ObservableValue] public int seat { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(levelOfFirstSlot)); } } = BuildingTypes.Residence;

    /// <summary>
    /// Has no store of its own and follows seat, whose setter therefore notifies for it as well.
    /// </summary>
    [ObservableValue] public int levelOfFirstSlot => Settling.Levels(seat)[0];

    [ObservableValue] public int settlerSpriteIndex { get; private set => Set(ref field, value); }

    [ObservableValue] public int chiefSpriteIndex { get; private set => Set(ref field, value); }

    protected override void GatherVillageInformation(bool forceFetch)
    {
        var tribe = OwnPlayer.Get().tribeId;
        (settlerSpriteIndex, chiefSpriteIndex) = (TroopInfo.GetUniqueIdForTroops(tribe, Units.Settler), TroopInfo.GetUniqueIdForTroops(tribe, Units.Chief));
        // Before the main controller has its villages there is nothing to go through, and the sums
        // come out as 0.
        foreach (var row in mainController?.ownVillages ?? [])
        {
            var village = row.ownVillage!;
            row.townHall = forceFetch ? TownHall.GetFromOwnVillageTownHall(forceRefresh: true, village.id) : TownHall.GetFromOwnVillageTownHall(village.id);
            var expansion = forceFetch ? Expansion.GetFromOwnVillageExpansion(forceRefresh: true, village.id) : Expansion.GetFromOwnVillageExpansion(village.id);
            row.expansion = expansion;
            // Slots can be worked out only once the expansion has its data. After a forced fetch
            // just a server answer counts, as older data would use up the single call.
            expansion.ObserveOnce((int)Expansion.Query.All, () =>
            {
                // The number depends on the level of the village's seat; a village without one
                // counts as level 0.
                expansion.UpdateAvailableSlots(village.GetSeat()?.level ?? 0);
                ScheduleSums();
            }, onlyReactOnServerData: forceFetch);
        }

        // Culture and troops are known without the expansions, so a first pass doesn't wait for
        // their answers.
        ScheduleSums();
    }

    private void ScheduleSums()
    {
        if (updateScheduled)
            return;
        updateScheduled = true;
        GameHelper.PleaseCallNextFrame(UpdateSums);
    }

    /// <summary>What opens the next one.</summary>
    [UICallable]
    public void ShowSlots() => Opener.OpenResidenceSettleInfoPopup();

    private void UpdateSums()
    {
        // Cleared before the reading, so a change during this pass can schedule the next one.
        updateScheduled = false;
        var rows = mainController?.ownVillages ?? [];
        // The first village decides for the whole page; with no rows the seat stays what it was.
        if (rows.FirstOrDefault()?.ownVillage is { } first)
            seat = NextPlace.SeatOf(first);
        cpProductionSum = rows.Sum(static row => row.ownVillage?.cpProduction ?? 0);
        // Settlers stand in t10 and chiefs in t9. Just own troops that are in their village count,
        // and missing data adds 0.
        settlerSum = rows.Sum(static row => row.ownVillage?.troops?.ownTroopsAtTown?.units?.t10 ?? 0);
        chiefSum = rows.Sum(static row => row.ownVillage?.troops?.ownTroopsAtTown?.units?.t9 ?? 0);
        slotsUsedSum = rows.Sum(static row => row.expansion?.slots?.Count ?? 0);
        slotsTotalSum = rows.Sum(static row => row.expansion?.availableSlots ?? 0);
        // All is true for an empty list, so the count is checked too; otherwise the slots would
        // pass as known before any village is there. A single row without an answer keeps this
        // false, though the sums above already include the others.
        areSlotsKnown = rows.Count > 0 && rows.All(static row => row.expansion?.isKnown == true);
    }
}
