/*
 * Shows the units that can be healed, with the number of wounded as the amount of each, and sends
 * the order to heal them. CurrentVillageChanged moves the observers to the new village and asks
 * for its hospital; each change there runs SetupCurrentVillage, which builds the rows anew and
 * puts the player's choice back. SetupTrainableUnits then limits the chosen unit by wounded and by
 * stock, and runs again when the resources change. Train orders, clears the choice and has
 * hospital and resources fetched again, which brings the page up to date.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows.Barracks;

namespace DODezade.UIComponents.Windows.HospitalWindow;

/// <summary>Heals the wounded of the village, at the price of new ones.</summary>
public class HospitalWoundedTabController : UnitsTrainingTabController
{
    /// <summary>Each battle brings more wounded.</summary>
    [ObservableValue, PollForUpdates(30, (int)Hospital.Query.All)]
    public Hospital? hospital { get; private set => Set(ref field, value); }

    /// <summary>Of the unit at hand, as many as are wounded and can be paid for.</summary>
    [ObservableValue] public int maxHealable { get; private set => Set(ref field, value); }

    /// <summary>All wounded who can be healed here; -1 until they are known.</summary>
    [ObservableValue] public int allUnitsCount { get; private set => Set(ref field, value); } = -1;

    /// <summary>
    /// Relies on maxHealable, which SetupTrainableUnits keeps within both the wounded and the
    /// stock.
    /// </summary>
    [UICallable]
    public override void Fill() => selectedAmount = maxHealable;

    [UICallable]
    public override async Promise Train()
    {
        // Taken before the wait: by the time the answer comes, the player may have changed the
        // village or the amount.
        var (chosen, choice, village) = (selectableAmounts!.GetUnitSet(), Choice, currentVillage!.id);
        await StageServiceProvider.Get<IRestApiService>().HospitalApi.HealTroops(
            new(village, new(chosen.T1, chosen.T2, chosen.T3, chosen.T4, chosen.T5, chosen.T6)));
        // Reached only when the order went through; if the call throws, the choice stays for
        // another try.
        Forget(choice);
        Hospital.GetFromOwnVillageHospital(forceRefresh: true, village);
        OwnVillage.Get(forceRefresh: true, village, OwnVillage.Query.Resources);
        Tell("hospital_healing_started");
    }

    protected override void CurrentVillageChanged(OwnVillage newVillage)
    {
        if (!IsRunning)
            return;
        // The old objects have to be let go before the fields are overwritten, or their changes
        // would go on filling this page.
        StopObserving(hospital);
        StopObserving(currentVillage);
        StopObserving(currentVillage?.resources);
        currentVillage = newVillage;
        ObserveProperty(newVillage, nameof(OwnVillage.troops), CountAtHome);
        hospital = Hospital.GetFromOwnVillageHospital(forceRefresh: true, newVillage.id);
        ObserveWhole(hospital, SetupCurrentVillage);
        // Called directly as well, so that the rows stand there with zero wounded while the
        // hospital is still being fetched.
        SetupCurrentVillage();
    }

    protected override void SetupCurrentVillage()
    {
        // Needs currentVillage; it gives up without touching the rows when the village has no such
        // building or its tribe is not known yet.
        var village = currentVillage!;
        if (!TakeBuilding() || village.tribeId == 0)
            return;
        TroopAmounts wounded = new(hospital?.woundedTroops, village.tribeId, filterZero: true, includeHero: true, allowUnknown: false);
        var healable = (BootstrapData.Get().tribes?.Find(tribe => tribe.id == village.tribeId)?.units ?? []).Where(static unit => unit.CanBeHealed()).Select(static unit => unit.id);
        // What is at hand before the wounded are known was nobody's choice.
        var choice = hospital?.isFilled == true ? TakeChoice() : default;
        selectableAmounts ??= new();
        // The union keeps healable units without wounded and also wounded that the tribe's list
        // doesn't name. With 12 wounded of unit 3 and none of unit 4, the rows hold 12 and 0.
        selectableAmounts.Replace(healable.Union(wounded.infos.Values.Select(static info => info.tid)).Select(unit =>
            new TroopInfo(village.tribeId, unit, wounded.infos.Values.FirstOrDefault(info => info.tid == unit)?.amount ?? 0, includeResearchInfo: false)
            {
                unitLevel = Math.Max(0, village.researchedUnits?.Find(researched => researched.id == unit)?.level ?? 0),
            }));
        // Nothing is chosen yet in the new rows, so all of each amount remains;
        // SetupTrainableUnits takes the chosen ones off later.
        foreach (var entry in selectableAmounts.selectableUnits)
            entry.remainingAmount = entry.info!.amount;
        resources = village.resources;
        FollowTrainingBonus();
        if (FindPreselectedUnit(choice.Unit) is { } first)
            Choose(first, choice);
        ObserveWhole(village.resources, SetupTrainableUnits);
        ShowQueue(TroopsTrainingListController.QueueOf(village, buildingType, hospital));
        allUnitsCount = hospital?.isFilled != true ? -1 : selectableAmounts.selectableUnits.Sum(static entry => entry.remainingAmount);
    }

    /// <summary>
    /// Replaces the base method without calling it: there an amount is what the stock pays for,
    /// here it has to stay the number of wounded.
    /// </summary>
    protected override void SetupTrainableUnits()
    {
        if (selectedUnitInfo is not { unitInfo: { } unit } info || currentVillage?.resources is not { } stock)
            return;
        selectedUnit!.remainingAmount = info.amount - selectedAmount;
        // With 12 wounded and stock for 5 this gives 5; with 3 wounded and stock for 5 it gives 3.
        maxHealable = Math.Max(0, Math.Min(info.amount, CalculateAvailableToBuild(stock, unit, new(), costMultiplicator: 1)));
        CheckResources();
    }

    /// <summary>
    /// Takes the unit chosen before, else the first with wounded, else the first row. It is null
    /// without rows, and then nothing is selected.
    /// </summary>
    private SelectedTroopInfo? FindPreselectedUnit(int chosen) => selectableAmounts!.GetUnit(chosen)
        ?? selectableAmounts.GetFirstUnitWithCondition(static entry => entry.info!.amount > 0)
        ?? selectableAmounts.selectableUnits.FirstOrDefault();
}
