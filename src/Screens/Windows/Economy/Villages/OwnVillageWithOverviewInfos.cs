/*
 * Gathers what the overview pages show about one village and derives figures from it: full stores,
 * the ends of training, healing and trap building, and the strength of the troops at home. The
 * constructor asks for merchants and the trapper and observes the village deeply; from then on
 * each change runs UpdateEverything, which recomputes all figures. Town hall, expansion, smithy
 * and hospital are set from outside. Whoever drops a row has to call Destroy, which ends the
 * observing.
 */
using DODezade.Scripts.DataManagementHelpers;
using Velmora.Game.Backend;
using Velmora.Rules;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.UIComponents.Windows.VillageOverview;

/// <summary>One village in the overview, with what its pages ask for.</summary>
public class OwnVillageWithOverviewInfos : ObservableModel
{
    /// <summary>
    /// The resourceIndex of crop, which is left out of the figures on full stores.
    /// </summary>
    private const int Crop = 4;
    /// <summary>
    /// Differs from 0, which stands for a building that exists but trains nobody.
    /// </summary>
    private const int NoBuilding = -1;

    private static readonly TypeId[] TrainingBuildings = [TypeId.Barracks, TypeId.Stable, TypeId.Workshop, TypeId.GreatBarracks, TypeId.GreatStable, TypeId.Hospital];

    public OwnVillageWithOverviewInfos()
    {
    }

    public OwnVillageWithOverviewInfos(OwnVillage village)
    {
        ownVillage = village;
        settlerSpriteIndex = TroopInfo.GetUniqueIdForTroops(village.tribeId, Units.Settler);
        chiefSpriteIndex = TroopInfo.GetUniqueIdForTroops(village.tribeId, Units.Chief);
        // The out value is at hand at once and fills the row below, until the answer replaces it.
        // If the request fails, what is known stays, and an empty object is set just where there
        // is none, so the page doesn't wait forever.
        Marketplace.PromiseGetFromOwnVillageMarketplace(out var known, village.id, Marketplace.Query.OnlyInfos)
            .Then(market => merchantsInfo = market.merchantsInfo).Catch(_ => merchantsInfo ??= new());
        merchantsInfo = known.merchantsInfo;
        AskTrapper();
        // Comes last, since it may call UpdateEverything at once, which reads the fields set
        // above.
        village.ObserveWhole(UpdateEverything, instantlyCallWhenFilled: true, deepObserve: true);
    }

    [ObservableValue] public OwnVillage? ownVillage { get; set => Set(ref field, value); }

    [ObservableValue] public bool isExpanded { get; set => Set(ref field, value); }

    [ObservableValue] public MerchantsInfo? merchantsInfo { get; set => Set(ref field, value); }

    [ObservableValue] public TownHall? townHall { get; set => Set(ref field, value); }

    [ObservableValue] public Expansion? expansion { get; set => Set(ref field, value); }

    [ObservableValue] public Smithy? smithy { get; set => Set(ref field, value); }

    [ObservableValue] public bool hasSmithy { get; set => Set(ref field, value); }

    /// <summary>Server time at which wood, clay or iron first reaches the brim; -1 for never.</summary>
    [ObservableValue] public int firstResourceCapacityFull { get; set => Set(ref field, value); } = -1;

    /// <summary>How many of wood, clay and iron are at the brim.</summary>
    [ObservableValue] public int resourceTypesFull { get; set => Set(ref field, value); }

    /// <summary>When the last unit in each building is ready: 0 when none is in training, -1 without such a building.</summary>
    [ObservableValue] public ObservableDictionary<TypeId, int> trainingUntil { get; } = [];

    [ObservableValue] public ObservableList<int> troopTypesInTraining { get; } = [];

    [ObservableValue] public int settlerSpriteIndex { get; set => Set(ref field, value); }

    [ObservableValue] public int chiefSpriteIndex { get; set => Set(ref field, value); }

    [ObservableValue] public TroopAmounts? smithyLevels { get; set => Set(ref field, value); }

    [ObservableValue] public Hospital? hospital { get; set => Set(ref field, value); }

    [ObservableValue] public bool hasHospital { get; set => Set(ref field, value); }

    [ObservableValue] public TroopAmounts? hospitalWounded { get; set => Set(ref field, value); }

    [ObservableValue] public TroopsPower stationaryTroopsPower { get; } = new();

    [ObservableValue] public Trapper? trapper { get; set => Set(ref field, value); }

    /// <summary>How many lie in the hospital and are being looked after.</summary>
    [ObservableValue] public int inHealing { get; private set => Set(ref field, value); }

    [ObservableValue] public int trapsInWork { get; private set => Set(ref field, value); }

    /// <summary>Server time at which the last of them is ready.</summary>
    [ObservableValue] public int trapsReadyAt { get; private set => Set(ref field, value); }

    /// <summary>
    /// Must pass the same method that the constructor registered, or the village would go on
    /// updating a row that nobody shows.
    /// </summary>
    public void Destroy() => ownVillage?.StopObserving(UpdateEverything);

    /// <summary>How many it holds, and the traps in work.</summary>
    public void AskTrapper()
    {
        // Without the building there is nothing to ask, and the figures on traps stay 0.
        if (ownVillage?.GetBuilding(TypeId.Trapper) is null)
            return;
        Trapper.PromiseGetFromOwnVillageTrapper(ownVillage.id).Then(found =>
        {
            trapper = found;
            // The trapper isn't part of the observed village, so its arrival has to start the
            // update itself: the troops at home and the traps in work depend on it.
            UpdateEverything();
        }).Catch(Forgiven.Failure);
    }

    public void UpdateEverything()
    {
        UpdateResourceValues();
        UpdateTrainingTimes();
        var (own, foreign) = (ownVillage?.troopOverview?.ownTroopsPower, ownVillage?.troopOverview?.foreignTroopsPower);
        // Men in the traps aren't stationed here.
        stationaryTroopsPower.amount = (own?.amount ?? 0) + (foreign?.amount ?? 0) - (trapper?.occupied ?? 0);
        stationaryTroopsPower.attack = (own?.attack ?? 0) + (foreign?.attack ?? 0);
        stationaryTroopsPower.defence = (own?.defence ?? 0) + (foreign?.defence ?? 0);
        // Unlike the sums above, this one has no fallback to 0: if either side is missing, the
        // result is null.
        stationaryTroopsPower.cropConsumption = own?.cropConsumption + foreign?.cropConsumption;
    }

    public void UpdateResourceValues()
    {
        // Goes on just when there is at least one stock; otherwise the last figures stand.
        if (ownVillage?.resources is not { additionalInfo: { Count: > 0 } stocks } resources)
            return;
        // Brings the stocks up to the present moment, so it has to precede the reading of
        // fillPercent and timeWhenFull below.
        resources.UpdateValues(resetFirstCalculation: false);
        var dry = stocks.Where(static stock => stock.resourceIndex != Crop).ToList();
        // A share of 1 is a full store: with wood at 1, clay at 0.8 and iron at 1, the count is 2.
        resourceTypesFull = dry.Count(static stock => stock.fillPercent >= 1);
        // Times that have passed are left out, so a store that is already full doesn't count here.
        // At time 1000, the times 900, 1500 and 1200 give 1200; if none is left, DefaultIfEmpty
        // gives -1 and Min doesn't throw.
        firstResourceCapacityFull = dry.Select(static stock => stock.timeWhenFull).Where(static time => time > GameHelper.GetTimestamp()).DefaultIfEmpty(-1).Min();
    }

    public void UpdateTrainingTimes()
    {
        // Each entry is reset before the batches are read, so a batch that has ended leaves no old
        // time behind and a building torn down turns to -1.
        foreach (var building in TrainingBuildings)
        {
            trainingUntil.TryAdd(building, 0);
            trainingUntil[building] = ownVillage?.GetBuilding(building) is null ? NoBuilding : 0;
        }

        // Settlers and chiefs are trained in a residence, which has no entry here.
        foreach (var batch in (ownVillage?.trainingTroops ?? []).Concat(hospital?.healingTroops ?? []))
        {
            var building = batch.building?.typeIdEnum ?? default;
            // Keeps the latest time for each building: batches ready at 500 and 800 give 800 in
            // either order. Batches without a time, or whose building is missing here or marked
            // -1, are passed over.
            if (trainingUntil.TryGetValue(building, out var until) && until != NoBuilding && batch.lastUnitReadyAt is { } ready && until < ready)
                trainingUntil[building] = ready;
            // One type may be in several batches, but is listed once.
            if (batch.troopInfo is { } unit && !troopTypesInTraining.Contains(unit.uidForTroop))
                troopTypesInTraining.Add(unit.uidForTroop);
        }

        // Counts units rather than batches: two batches with 3 and 4 left give 7. Without a
        // hospital it is 0.
        inHealing = hospital?.healingTroops?.Sum(static batch => batch.unitsLeft ?? 0) ?? 0;
        trapsInWork = trapper?.inProduction?.Sum(static entry => entry.trapsAmount) ?? 0;
        // DefaultIfEmpty puts a 0 into an empty queue, for which Max would throw.
        trapsReadyAt = trapper?.inProduction?.Select(static entry => entry.finishedAt).DefaultIfEmpty().Max() ?? 0;
        // Traps are shown among the units in training, under an id made from the Trappers tribe
        // and its trap. The "is var id" part matches whatever the value, and serves to name the id
        // for the check and the line after it.
        if (trapper?.inProduction is { Count: > 0 } && BootstrapData.Get().tribes?.Find(static tribe => tribe.id == Tribes.Trappers)?.trap is { } trap
            && TroopInfo.GetUniqueIdForTroops(Tribes.Trappers, trap.id) is var id && !troopTypesInTraining.Contains(id))
            troopTypesInTraining.Add(id);
    }
}

public class InjectableOwnVillageWithOverviewInfos : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public OwnVillageWithOverviewInfos? ownVillageWithOverviewInfos { get; set => SetObject(ref field, value); }
}
