/*
 * Describes one kind of unit by tribe, number and amount, and derives the rest from these. The
 * constructor and ChangeTribe both end in TakeFromTribe, which sets the unique number, the text
 * key and the unit's rules from the bootstrap data. With includeResearchInfo it goes on to
 * UpdateBuildingRequirements, which compares the rules with the buildings of the current village.
 * The results are a snapshot: setting tribeId, tid or amount directly derives nothing anew, and
 * later building changes need another call of UpdateBuildingRequirements.
 */
using DODezade.Generated.GraphQL;
using DODezade.UIComponents.Windows.Barracks;
using Velmora.Rules;

namespace DODezade.Scripts.DataManagementHelpers;

/// <summary>One kind of unit of one tribe, and how many there are.</summary>
public class TroopInfo : ObservableModel
{
    public const int HeroUid = Units.HeroId;
    public const int CatapultTroopId = Units.Catapult;

    public TroopInfo()
    {
    }

    /// <param name="includeResearchInfo">Compare with the current village what the unit's research needs.</param>
    public TroopInfo(int tribeId, int tid, int amount, bool includeResearchInfo = false)
    {
        (this.tribeId, this.tid, this.amount, this.includeResearchInfo) = (tribeId, tid, amount, includeResearchInfo);
        // Comes last because it reads the four values assigned above.
        TakeFromTribe();
    }

    [ObservableValue] public int tribeId { get; set => Set(ref field, value); }

    /// <summary>1 to 10, the hero is 11.</summary>
    [ObservableValue] public int tid { get; set => Set(ref field, value); }

    /// <summary>One number for each kind of unit of all tribes; the hero is 0.</summary>
    [ObservableValue] public int uidForTroop { get; set { if (Set(ref field, value)) NotifyObservers(nameof(picture)); } }

    /// <summary>
    /// Has no setter of its own, so the setter of uidForTroop announces it. Number 13 gives
    /// "units/13", and 0 gives the hero.
    /// </summary>
    [ObservableValue] public string picture => uidForTroop > 0 ? $"units/{uidForTroop}" : "units/hero";

    /// <summary>
    /// Made for the amount at the time of TakeFromTribe, since the text depends on how many there
    /// are.
    /// </summary>
    [ObservableValue] public string translateKey { get; set => Set(ref field, value); } = "";

    /// <summary>-1 when the server keeps it secret.</summary>
    [ObservableValue] public int amount { get; set => Set(ref field, value); }

    /// <summary>What the world's rules say of this unit; nothing for a hero.</summary>
    [ObservableValue] public Unit? unitInfo { get; set => Set(ref field, value); }

    [ObservableValue] public int unitLevel { get; set => Set(ref field, value); }

    [ObservableValue] public bool researchAvailable { get; set => Set(ref field, value); }

    [ObservableValue] public ObservableList<UnitResearchRequirement> researchRequiredBuildings { get; set => Set(ref field, value); } = [];

    /// <summary>The first building that the research still waits for; none when it can begin.</summary>
    [ObservableValue] public RequiredBuilding? missingBuilding { get; private set => Set(ref field, value); }

    [ObservableValue] public int upgradeTime { get; set => Set(ref field, value); }

    [ObservableValue] public ResourceAmounts? upgradeCost { get; set => Set(ref field, value); }

    /// <summary>
    /// Read only when TakeFromTribe runs. Setting it afterwards takes effect with the next
    /// ChangeTribe.
    /// </summary>
    public bool includeResearchInfo { get; set; }

    public static int GetUniqueIdForTroops(int tribeId, int tid) => Units.UniqueId(tribeId, tid);

    public static string GetTranslateKey(int tribeId, int tid, int amount) => Units.TextKey(Units.UniqueId(tribeId, tid), amount);

    public static string GetTranslateKey(int tuid, int amount) => Units.TextKey(tuid, amount);

    public static int GetScoutingTroopUnitId(int tribeId) => Units.Scout(tribeId);

    public static bool IsAllowedToMerge(int tid) => Units.CanMerge(tid);

    /// <summary>
    /// Keeps tid and amount, so the entry becomes the unit with the same number in the other tribe.
    /// </summary>
    public void ChangeTribe(int tribe)
    {
        tribeId = tribe;
        TakeFromTribe();
    }

    /// <summary>Marks which buildings the current village has, and whether they allow the research.</summary>
    public void UpdateBuildingRequirements()
    {
        // An unknown unit has no alternatives here. The line that first sets isMet tells it apart
        // from a unit that needs nothing.
        IReadOnlyList<ObservableList<RequiredBuilding>> alternatives = unitInfo?.requiredBuildings ?? [];
        // Without a current village there are no buildings, so a required building counts as
        // absent.
        var buildings = OwnVillage.GetCurrent()?.buildings ?? [];

        researchRequiredBuildings.StopNotifying();
        researchRequiredBuildings.Clear();
        foreach (var alternative in alternatives)
            researchRequiredBuildings.Add(new() { requiredBuildings = alternative, isLastElement = alternative == alternatives[^1] });

        // A known unit without requirements can be researched at once; an unknown one can't.
        var isMet = unitInfo is not null && alternatives.Count == 0;
        // One complete alternative is enough, so the loop ends at the first that is met, and those
        // after it are not marked in this run. If a set asks for type 5 at level 3 and type 6 at
        // level 5, and the village has them at levels 3 and 1, the marks are true and false and
        // the set is not met.
        foreach (var alternative in alternatives)
        {
            foreach (var required in alternative)
                required.requiredBuildingAvailable = Has(Math.Abs(required.buildingTypeId), required.level);

            isMet = alternative.TrueForAll(required => Has(required.buildingTypeId, required.level));
            if (isMet)
                break;
        }

        researchAvailable = isMet;
        // Takes the first unmarked building across all alternatives in their order, and only one
        // with a positive type number. In the example above that is type 6.
        missingBuilding = isMet ? null : alternatives.SelectMany(static alternative => alternative)
            .FirstOrDefault(static required => required is { buildingTypeId: > 0, requiredBuildingAvailable: false });
        // Resumed only now, when researchAvailable and missingBuilding already fit the new list.
        researchRequiredBuildings.ResumeNotifying();

        // A higher level also counts, and with several buildings of one type a single one that is
        // high enough will do.
        bool Has(int type, int level) => buildings.Exists(building => building.buildingTypeId == type && building.level >= level);
    }

    /// <summary>Another entry that says the same; cost and requirements are shared.</summary>
    public TroopInfo Clone() => new()
    {
        tribeId = tribeId,
        tid = tid,
        amount = amount,
        uidForTroop = uidForTroop,
        translateKey = translateKey,
        unitInfo = unitInfo,
        unitLevel = unitLevel,
        researchAvailable = researchAvailable,
        includeResearchInfo = includeResearchInfo,
        researchRequiredBuildings = researchRequiredBuildings,
        missingBuilding = missingBuilding,
        upgradeCost = upgradeCost,
        upgradeTime = upgradeTime,
    };

    private void TakeFromTribe()
    {
        // Must come before the text key, which is looked up by this number.
        uidForTroop = Units.UniqueId(tribeId, tid);
        translateKey = Units.TextKey(uidForTroop, amount);
        // A new list instead of a cleared one, because Clone shares the list and clearing it would
        // empty the clone's too.
        researchRequiredBuildings = [];
        // Uses only what is already loaded. Without the tribes the method stops here, and unitInfo
        // and the research results stay as they are.
        if (BootstrapData.GetNoFetch().tribes is not { } tribes)
            return;

        // Null when the tribe or the number isn't found, which UpdateBuildingRequirements then
        // treats as not available for research.
        unitInfo = tribes.Find(tribe => tribe.id == tribeId)?.units?.Find(unit => unit.id == tid);
        if (includeResearchInfo)
            UpdateBuildingRequirements();
    }
}

public class InjectableTroopInfo : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public TroopInfo? troopInfo { get; set => SetObject(ref field, value); }
}
