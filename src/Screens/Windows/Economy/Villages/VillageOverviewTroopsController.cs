/*
 * Fills the shared village rows with what the smithy, hospital and trapper tell, and adds up the
 * troops of all villages. The base class calls GatherVillageInformation when the page opens or the
 * list changes, and forceFetch says whether the backend is to be asked anew. Most values are set
 * at once, but the wounded come later through a promise that writes into the same row. Apart from
 * that, a repeated call moves in5minTime along with the clock while the page is enabled.
 */
using DODezade.Scripts.DataManagementHelpers;
using Velmora.Game.Backend;
using Velmora.Rules;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.UIComponents.Windows.VillageOverview;

/// <summary>The troops of all villages: who is there, in training, improved or wounded.</summary>
public class VillageOverviewTroopsController : VillageOverviewTabController
{
    private const int SoonSeconds = 300;
    /// <summary>
    /// Units 1 to 6 have an amount of wounded; the array in GatherWounded must have as many
    /// entries.
    /// </summary>
    private const int LastThatHeals = 6;

    public enum SubTab
    {
        None,
        Training,
        Troops,
        Smithy,
        Hospital,
    }

    [ObservableValue] public TroopAmounts? troopsSum { get; private set => Set(ref field, value); }

    /// <summary>
    /// subTab is computed from this value and has no setter call of its own to report it, so its
    /// observers are notified here.
    /// </summary>
    [ObservableValue] public SubTab currentSubTab { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(subTab)); } } = SubTab.Troops;

    /// <summary>The same as a number, for the choice on the page.</summary>
    [ObservableValue]
    public int subTab
    {
        get => (int)currentSubTab;
        set => SetSubTab((SubTab)value);
    }

    [ObservableValue] public int in5minTime { get; private set => Set(ref field, value); }

    /// <summary>Nobody adds up the units of several tribes.</summary>
    [ObservableValue] public bool areTribesMixed { get; private set => Set(ref field, value); }

    [ObservableValue] public ObservableList<TypeId> buildingsToShow { get; } = [];

    [UICallable]
    public void SetSubTab(SubTab subTab) => currentSubTab = subTab;

    protected override void GatherVillageInformation(bool forceFetch)
    {
        var rows = mainController?.ownVillages ?? [];
        // Villages of tribes 1, 1 and 2 give two distinct values and so true; no rows or a single
        // tribe give false.
        areTribesMixed = rows.Select(static row => row.ownVillage?.tribeId).Distinct().Count() > 1;
        // Made once and used again, which is why it must be set to zero before the loop; otherwise
        // each gathering would add the same troops once more.
        troopsSum ??= new(OwnPlayer.Get().tribeId, filterZero: false, includeHero: false);
        troopsSum.Clear(setEverythingToZero: true);
        foreach (var row in rows)
        {
            var village = row.ownVillage!;
            row.smithy = forceFetch ? Smithy.GetFromOwnVillageSmithy(forceRefresh: true, village.id) : Smithy.GetFromOwnVillageSmithy(village.id);
            row.smithyLevels ??= new(village.tribeId, filterZero: false, includeHero: false);
            row.smithyLevels.Clear(setEverythingToZero: true);
            foreach (var unit in village.researchedUnits ?? [])
            {
                // Units above LastImproved are passed over and have no level entered here.
                if (unit.id <= Units.LastImproved)
                    row.smithyLevels.SetUnitAmount(village.tribeId, unit.id, unit.level);
            }

            troopsSum.Add(village.ownTroopsAsAmounts);
            row.hasSmithy = village.GetBuilding(TypeId.Smithy) is not null;
            // Must be set before GatherWounded, which reads it to decide whether to ask for a
            // hospital at all.
            row.hasHospital = village.GetBuilding(TypeId.Hospital) is not null;
            GatherWounded(row, village, forceFetch);
            if (forceFetch)
                row.AskTrapper();
        }

        // These are shown only if at least one village has them, while barracks, stable and
        // workshop are in the list even when no village does.
        TypeId[] rare = [TypeId.Hospital, TypeId.GreatBarracks, TypeId.GreatStable];
        buildingsToShow.SyncWith([TypeId.Barracks, TypeId.Stable, TypeId.Workshop, .. rare.Where(type => rows.Any(row => row.ownVillage?.GetBuilding(type) is not null))]);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        LookAhead();
        RepeatedCallHelper.RepeatedCalling(LookAhead, 1.0, Node);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        RepeatedCallHelper.StopRepeatedCalling(LookAhead);
    }

    private static void GatherWounded(OwnVillageWithOverviewInfos row, OwnVillage village, bool forceFetch)
    {
        var wounded = row.hospitalWounded ??= new(village.tribeId, filterZero: false, includeHero: false) { allowUnknownUnits = true };
        // Until the hospital answers, the amounts are 0. Without a hospital they are Unknown, so
        // the page can tell "no wounded" from "nowhere to heal".
        for (var unit = 1; unit <= LastThatHeals; unit++)
            wounded.SetUnitAmount(village.tribeId, unit, row.hasHospital ? 0 : TroopAmounts.Unknown);
        if (!row.hasHospital)
            return;
        // The answer may come after GatherVillageInformation has returned, so the row and its
        // amounts are captured here. If it holds no wounded troops, the zeros from above remain.
        Hospital.PromiseGetFromOwnVillageHospital(village.id, forceFetch: forceFetch).Then(hospital =>
        {
            row.hospital = hospital;
            row.UpdateTrainingTimes();
            if (hospital.woundedTroops is not { } units)
                return;
            // The array counts from 0 and the units from 1: unit 3 reads amounts[2], which is t3.
            // A missing amount counts as 0.
            int?[] amounts = [units.t1, units.t2, units.t3, units.t4, units.t5, units.t6];
            for (var unit = 1; unit <= LastThatHeals; unit++)
                wounded.SetUnitAmount(village.tribeId, unit, amounts[unit - 1] ?? 0);
        }).Catch(Forgiven.Failure);
    }

    /// <summary>
    /// At timestamp 1000 this gives 1300, so anything that ends before in5minTime ends within five
    /// minutes.
    /// </summary>
    private void LookAhead() => in5minTime = GameHelper.GetTimestamp() + SoonSeconds;
}
