/*
 * Fills the training page with a building's units and keeps amounts, time and queue in step with
 * the village. CurrentVillageChanged sets the observers; SetupCurrentVillage then takes the
 * building from the window, builds the rows, restores or preselects a unit and shows the queue.
 * SetupTrainableUnits recounts what the stock pays for whenever resources or building level
 * change. TakeBuilding has to come first in each setup, since choice, bonus and queue depend on
 * the building it sets. Pages for wounded, traps and settlers override single steps and share the
 * rest.
 */
using DODezade.Scripts.DataManagementHelpers;
using Velmora.Rules;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.UIComponents.Windows.Barracks;

// Which units there are to choose from, and how many of them.
public partial class UnitsTrainingTabController
{
    /// <summary>
    /// The count at the last update: a drop from 10 to 8 means that two are ready and the troops
    /// are asked for, a rise from 8 to 12 doesn't.
    /// </summary>
    private int knownInTraining;
    /// <summary>
    /// For which village and building the rows were last filled; TakeChoice compares with it.
    /// </summary>
    private (int Village, TypeId Building) filledFor;

    protected virtual void CurrentVillageChanged(OwnVillage newVillage)
    {
        if (!IsRunning)
            return;
        // Must come before the field is overwritten, while the old village can still be reached.
        StopObserving(currentVillage);
        StopObserving(currentVillage?.resources);
        currentVillage = newVillage;
        academy = Academy.GetFromOwnVillageAcademy(forceRefresh: true, newVillage.id);
        ObserveProperty(newVillage, nameof(OwnVillage.researchedUnits), SetupCurrentVillage);
        ObserveProperty(newVillage, nameof(OwnVillage.trainingTroops), UpdateTrainingList);
        ObserveProperty(newVillage, nameof(OwnVillage.troops), CountAtHome);
        ObserveProperty(newVillage, nameof(OwnVillage.buildings), FollowBuilding);
        SetupCurrentVillage();
    }

    /// <summary>A higher one trains faster, or has places for more.</summary>
    private void FollowBuilding()
    {
        // The list of buildings also changes for reasons that don't matter here; only another
        // level of this very building goes further.
        if (building is null || currentVillage?.buildings?.Find(other => other.id == building.id) is not { } now || now.level == building.level)
            return;
        // Replaced first, so that the bonus is fetched for it and the next comparison starts from
        // the new level.
        building = now;
        FollowTrainingBonus();
        SetupTrainableUnits();
    }

    protected virtual void SetupCurrentVillage()
    {
        var village = currentVillage!;
        // The page is told of another village before its window is, and the window closes when nothing like it stands there.
        if (!TakeBuilding() || village.tribeId == 0)
            return;
        var units = BootstrapData.Get().tribes?.Find(tribe => tribe.id == village.tribeId)?.units ?? [];
        // Read before Choose below selects a unit, and after TakeBuilding, whose building type it
        // compares.
        var choice = TakeChoice();
        selectableAmounts ??= new();
        // A unit that isn't researched gets level -1: it is shown, but SetupTrainableUnits lets
        // none of it be trained.
        selectableAmounts.Replace(units.Where(unit => unit.trainedAt?.Contains((int)buildingType) == true).Select(unit =>
            new TroopInfo(village.tribeId, unit.id, amount: 0, includeResearchInfo: true)
            {
                unitLevel = village.researchedUnits?.Find(researched => researched.id == unit.id)?.level ?? -1,
            }));
        if (selectableAmounts.GetSelectableUnitsCount() == 0)
        {
            throw new InvalidOperationException(
                $"Trying to set up the {nameof(UnitsTrainingTabController)} for a building that can train no troops! Used buildingTypeId is {(int)buildingType}.");
        }

        FollowTrainingBonus();
        // Needs at least one row, which the check above ensures.
        Choose(selectableAmounts.GetUnit(choice.Unit) ?? FindPreselectedUnit(selectableAmounts), choice);
        resources = village.resources;
        ObserveWhole(village.resources, SetupTrainableUnits);
        UpdateTrainingList();
    }

    /// <summary>Counts anew what the stock pays for, the other units with what is left after the chosen ones.</summary>
    protected virtual void SetupTrainableUnits()
    {
        if (selectableAmounts is null || currentVillage?.resources is not { } stock)
            return;

        ResourceAmounts nothing = new();
        var factor = isGreatBuilding ? Units.GreatHallPrice : 1;
        selectableAmounts.selectableUnits.StopNotifying();
        foreach (var entry in selectableAmounts.selectableUnits)
        {
            // Only the other units have to do without what the choice costs; the chosen one is
            // counted against the whole stock.
            var blocked = entry != selectedUnit && selectedAmount != 0 ? resourcesToTrainCosts : nothing;
            var canTrain = entry.info is { unitLevel: >= 0, unitInfo: not null };
            // The amount ignores the choice, the remaining amount doesn't: if the stock pays for
            // 10, but for 6 after the chosen units, they are 10 and 6.
            entry.info!.amount = canTrain ? CalculateAvailableToBuild(stock, entry.info.unitInfo!, nothing, factor) : 0;
            entry.remainingAmount = canTrain ? CalculateAvailableToBuild(stock, entry.info.unitInfo!, blocked, factor) : 0;
        }

        selectableAmounts.selectableUnits.ResumeNotifying();
        // The stock may have shrunk since the choice: with 8 chosen and only 5 still payable, the
        // choice becomes 5.
        if (selectedUnit is { } selected && selected.remainingAmount < selectedAmount)
            selectedAmount = Math.Max(0, selected.remainingAmount);
        else if (selectedUnit is not null)
            CheckResources();
    }

    protected void SetTrainingTime()
    {
        if (selectedUnit?.info?.unitInfo is not { } unit || trainingBonus is null)
            return;
        // A bonus of practically zero counts as none; otherwise the training would seem to take no
        // time.
        var factor = trainingBonus.value < 0.000001f ? 1 : trainingBonus.value;
        // With nothing chosen, the time for one is shown. A factor of 0.5, three units and a
        // duration of 25 give 37.5, rounded up to 38.
        timeToTrain = (int)MathF.Ceiling(factor * (Math.Max(selectedAmount, 1) * unit.baseTrainingDuration));
    }

    /// <summary>
    /// False when the current village has no building of this type; building is then already
    /// replaced, but type and key are still the old ones, so callers must stop. It needs
    /// currentVillage and throws without a building in the window.
    /// </summary>
    protected bool TakeBuilding()
    {
        building = (parentWindowController as BuildingDetailWindowController)?.building;
        ArgumentNullException.ThrowIfNull(building, "usedBuilding");
        if (currentVillage!.buildings?.Exists(other => other.buildingTypeId == building.buildingTypeId) != true)
            return false;
        buildingType = (TypeId)building.buildingTypeId;
        isGreatBuilding = buildingType is TypeId.GreatBarracks or TypeId.GreatStable;
        // Server, village and building type are all in the key, so each of them remembers a unit
        // of its own.
        preferenceKey = $"previousTrained_s:{StageServiceProvider.Get<IAuthorizationService>().CurrentServerUuid}_v:{currentVillage.id}_b:{building.buildingTypeId}";
        return true;
    }

    /// <summary>What the player has at hand: it stays his when the page is filled anew, unless that is for another building.</summary>
    protected (int Unit, int Amount) TakeChoice()
    {
        // Compared before filledFor is overwritten. Another village or building gives (0, 0),
        // which stands for no choice.
        var isSame = filledFor == (currentVillage!.id, buildingType);
        filledFor = (currentVillage.id, buildingType);
        return isSame && selectedUnitInfo is not null ? Choice : default;
    }

    protected (int Unit, int Amount) Choice => (selectedUnitInfo?.tid ?? 0, selectedAmount);

    /// <summary>Who is in training is no longer chosen; whom the player has chosen since then is.</summary>
    protected void Forget((int Unit, int Amount) ordered)
    {
        // If 20 of unit 3 were ordered and are still chosen, the amount becomes 0; if the player
        // has meanwhile gone to 5, it stays 5.
        if (Choice == ordered)
            selectedAmount = 0;
    }

    protected void Choose(SelectedTroopInfo unit, (int Unit, int Amount) choice)
    {
        SelectTroop(unit);
        // An amount belongs to its unit: if another one had to be selected instead, it isn't
        // carried over.
        if (unit.info!.tid == choice.Unit)
            selectedAmount = choice.Amount;
    }

    protected void FollowTrainingBonus()
    {
        // The old bonus is let go first, or it would still set the training time. Needs the
        // building that TakeBuilding sets.
        StopObserving(trainingBonus);
        trainingBonus = TrainingBonus.Get(forceRefresh: true, building!.id);
        ObserveWhole(trainingBonus, SetTrainingTime);
    }

    /// <summary>
    /// Takes the remembered unit, else the first researched one, else the first row, so a page
    /// without any research still has a selection.
    /// </summary>
    private SelectedTroopInfo FindPreselectedUnit(SelectableAmounts units) =>
        units.TryGetUnit(Preferences.Plain.GetInt(preferenceKey))
        ?? units.GetFirstUnitWithCondition(static unit => unit.info!.unitLevel >= 0)
        ?? units.selectableUnits[0];

    protected virtual void UpdateTrainingList()
    {
        ShowQueue(TroopsTrainingListController.QueueOf(currentVillage!, buildingType));
        // Whoever is ready stands in the village, which is asked for the troops less often.
        if (currentVillage is { } village && unitsInTraining < knownInTraining)
            village.Update((int)OwnVillage.Query.TroopOverview);
        // Stored only after the comparison above, which needs the previous count.
        knownInTraining = unitsInTraining;
        CheckResources();
    }

    /// <summary>
    /// The count and the next ready time are both read from batches, so these have to be matched to
    /// the queue first.
    /// </summary>
    protected void ShowQueue(IEnumerable<TrainingBatch> queue)
    {
        batches.SyncWith([.. queue]);
        trainingInProgress = batches.Count > 0;
        unitsInTraining = batches.Sum(static batch => batch.unitsLeft ?? 0);
        nextReadyAt = TroopsTrainingListController.NextOf(batches);
    }

    /// <summary>
    /// Shows 0 when the troops aren't known or the chosen unit isn't among them.
    /// </summary>
    protected void CountAtHome() => amountAtHome = TroopAmounts.AmountOf(currentVillage?.troops?.ownTroopsAtTown?.units, selectedUnitInfo?.tid ?? 0) ?? 0;
}
