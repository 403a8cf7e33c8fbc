/*
 * Keeps one army of a simulated battle as observable state and turns it into the data the
 * simulation is asked with. A new tribe, through SetTribe or the constructor, leads to
 * TakeFromTribe, which recomputes the stored values that follow from the tribe. Methods that
 * change amounts or levels also call UpdateZeroFlags, because those numbers change inside
 * troopAmounts and no setter notices it. Convert reads the finished state for the request, and
 * ApplyLosses later subtracts the outcome from the same troops. SetTribe and SetupForOwnVillage
 * also change what the hero wears, so they must keep to their order of steps.
 */
using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows;
using DODezade.VillageView;
using RestAPI.Model;
using Velmora.Rules;

namespace DODezade.UIComponents.Popups.CombatSimulator;

/// <summary>One army of a battle on paper: its tribe, its troops and their levels, its hero and what he carries.</summary>
public partial class CombatSimulatorParticipant : ObservableModel
{
    /// <summary>
    /// The upper bound to which SetTroops, LevelIn and TakeTroops cut smithy levels; the lower one
    /// is 0.
    /// </summary>
    public const int HighestLevel = Units.HighestLevel;

    /// <summary>
    /// Leaves troopAmounts and hero null. TakeLevels and RemoveTroops need the troops, and Convert
    /// needs both, so they must be set before.
    /// </summary>
    public CombatSimulatorParticipant()
    {
    }

    public CombatSimulatorParticipant(Role role, OwnPlayer.TribeId tribeId)
    {
        (this.role, this.tribeId) = (role, tribeId);
        // The troops have to exist before TakeFromTribe looks for the chief among them and
        // UpdateZeroFlags counts them.
        troopAmounts = MakeEmptyTroops((int)tribeId);
        hero = new(tribeId);
        TakeFromTribe();
        UpdateZeroFlags();
    }

    /// <summary>
    /// Starts at 1, so an army made without arguments has the role 0, which equals none of these.
    /// </summary>
    public enum Role
    {
        Attacker = 1,
        Defender = 2,
        Reinforcement = 3,
    }

    /// <summary>
    /// Setting it alone changes neither the troops nor the values that follow from the tribe;
    /// SetTribe does both.
    /// </summary>
    [ObservableValue] public OwnPlayer.TribeId tribeId { get; set => Set(ref field, value); }

    /// <summary>
    /// Setting it alone leaves breweryAvailable as it was; SetRole recomputes that, too.
    /// </summary>
    [ObservableValue] public Role role { get; set => Set(ref field, value); }

    /// <summary>The ten units of the tribe, each with its smithy level; the hero stands for himself.</summary>
    [ObservableValue] public TroopAmounts? troopAmounts { get; set => Set(ref field, value); }

    /// <summary>Who can take villages; animals have none.</summary>
    [ObservableValue] public TroopInfo? chief { get; set => Set(ref field, value); }

    [ObservableValue] public bool allLevelZero { get; set => Set(ref field, value); }

    /// <summary>
    /// The hero's enabled flag plays no part here, so this can be true while he fights alone.
    /// </summary>
    [ObservableValue] public bool allAmountsZero { get; set => Set(ref field, value); }

    /// <summary>Two kinds of buildings; 0 for none.</summary>
    [ObservableValue] public ObservableList<int> catapultTargets { get; set => Set(ref field, value); } = [0, 0];

    /// <summary>The same as the player reads them.</summary>
    [ObservableValue] public string firstTarget => NameOf(catapultTargets[0]);

    [ObservableValue] public string secondTarget => NameOf(catapultTargets[1]);

    [ObservableValue] public bool hasCatapults { get; private set => Set(ref field, value); }

    [ObservableValue] public int catapultId { get; set => Set(ref field, value); }

    [ObservableValue] public bool hasWall { get; private set => Set(ref field, value); }

    [ObservableValue] public bool hasTraps { get; private set => Set(ref field, value); }

    [ObservableValue] public int wallSpriteId { get; set => Set(ref field, value); }

    [ObservableValue] public int palaceSpriteId { get; set => Set(ref field, value); }

    [ObservableValue] public int stonemasonSpriteId { get; set => Set(ref field, value); }

    [ObservableValue] public bool breweryAvailable { get; set => Set(ref field, value); }

    /// <summary>Whose troops it was filled with last.</summary>
    public OwnVillage? ownVillage { get; private set; }

    /// <summary>The village's own troops at home with their smithy levels.</summary>
    public static TroopAmounts GetTroopAmountsForVillage(OwnVillage ownVillage)
    {
        ArgumentNullException.ThrowIfNull(ownVillage);
        var troops = MakeEmptyTroops(ownVillage.tribeId);
        foreach (var info in troops.infos.Values)
        {
            // A unit without a number in the village counts as 0, and a negative number is raised
            // to 0.
            troops.SetUnitAmount(info.tribeId, info.tid, Math.Max(0, TroopAmounts.AmountOf(ownVillage.troops?.ownTroopsAtTown?.units, info.tid) ?? 0));
            info.unitLevel = LevelIn(ownVillage, info.tid);
        }

        return troops;
    }

    /// <summary>All units stay as many as they were, but of another tribe.</summary>
    public void SetTribe(OwnPlayer.TribeId tribe)
    {
        // The tribe and the changed troops come before TakeFromTribe, which reads tribeId and
        // takes the chief from troopAmounts.
        tribeId = tribe;
        troopAmounts?.ChangeTribe((int)tribe);
        // This also forgets the player's own things, so MeasureItems finds the hero wearing just
        // what is noted, nothing, and sets a strength of 0 instead of null.
        TakeEverythingOff();
        hero?.ChangeTribe(tribe);
        TakeFromTribe();
        // The troops changed in place, so the setter did not run and observers have to be told
        // here.
        NotifyObservers(nameof(troopAmounts));
    }

    /// <summary>Takes over how many there are; the given troops stay whose they are.</summary>
    public void SetTroops(TroopAmounts amounts, bool includeHero)
    {
        ArgumentNullException.ThrowIfNull(amounts);
        // The units are those of the given tribe, while tribeId stays as it is; a caller with
        // troops of another tribe has to call SetTribe, too, as SetupForOwnVillage does.
        var troops = MakeEmptyTroops(amounts.tribeId);
        foreach (var info in troops.infos.Values)
        {
            var given = amounts.GetUnit(info.tid);
            troops.SetUnitAmount(info.tribeId, info.tid, Math.Max(0, given?.amount ?? 0));
            info.unitLevel = Math.Clamp(given?.unitLevel ?? 0, 0, HighestLevel);
        }

        troopAmounts = troops;
        // The former chief belongs to the troops just replaced, so he is looked up again.
        chief = troopAmounts.GetUnit(Units.Chief);
        UpdateZeroFlags();
        hero?.enabled = includeHero;
    }

    /// <summary>Everybody who fights here, the hero, too, if he takes part.</summary>
    internal TroopAmounts TroopsWithHero()
    {
        // The hero is counted in a new object, so troopAmounts itself stays without him.
        var all = new TroopAmounts((int)tribeId, filterZero: true, includeHero: true);
        all.Add(troopAmounts);
        all.SetUnitAmount((int)tribeId, Units.Hero, hero?.fights == true ? 1 : 0);
        return all;
    }

    public void SetRole(Role newRole)
    {
        role = newRole;
        DetermineBreweryAvailability();
    }

    public void SetupForOwnVillage(OwnVillage village)
    {
        ArgumentNullException.ThrowIfNull(village);
        ownVillage = village;
        // SetTribe goes first because it takes off whatever the hero wears; run after
        // SetOwnHeroItems, it would undo that.
        SetTribe((OwnPlayer.TribeId)village.tribeId);
        hero?.SetupForOwnHero();
        SetOwnHeroItems();
        SetTroops(GetTroopAmountsForVillage(village), includeHero: false);
    }

    /// <summary>The troops stay, and fight as well as those of the village.</summary>
    internal void TakeLevels(OwnVillage village)
    {
        foreach (var info in troopAmounts!.infos.Values)
            info.unitLevel = LevelIn(village, info.tid);
        UpdateZeroFlags();
    }

    /// <summary>Nobody is left; whoever comes next fights as well as those before.</summary>
    [UICallable]
    public void RemoveTroops()
    {
        // The values are copied first, so the loop does not depend on what SetUnitAmount does to
        // the collection.
        foreach (var info in troopAmounts!.infos.Values.ToArray())
            troopAmounts.SetUnitAmount(info.tribeId, info.tid, 0);
        hero?.enabled = false;
        UpdateZeroFlags();
    }

    /// <summary>Nobody is left, and nobody has anything.</summary>
    public void Clear()
    {
        troopAmounts?.Clear(setEverythingToZero: true);
        foreach (var info in troopAmounts?.infos.Values.ToArray() ?? [])
            info.unitLevel = 0;
        hero?.enabled = false;
        UpdateZeroFlags();
    }

    /// <summary>
    /// Depends on role and tribeId, so it must run after either changes. Defenders and
    /// reinforcements get false; an attacker who is not German gets true when the server reports
    /// keepVidOnConquer, and a missing setting counts as no.
    /// </summary>
    public void DetermineBreweryAvailability() => breweryAvailable = role == Role.Attacker
        && (tribeId == OwnPlayer.TribeId.Germans || BootstrapData.Get().serverSupportedFeatures?.keepVidOnConquer == true);

    /// <param name="place">0 for the first target, 1 for the second.</param>
    internal void Aim(int place, int building)
    {
        // Changing an element does not run the setter of catapultTargets, so the text computed
        // from it is announced by hand.
        catapultTargets[place] = building;
        NotifyObservers(place == 0 ? nameof(firstTarget) : nameof(secondTarget));
    }

    /// <summary>Animals never attack.</summary>
    public bool FilterNatureForAttackers(OwnPlayer.TribeId tribe) => role != Role.Attacker || tribe != OwnPlayer.TribeId.Nature;

    public void ChangeCatapultID() => catapultId = TroopInfo.GetUniqueIdForTroops((int)tribeId, TroopInfo.CatapultTroopId);

    public void SetSpriteIds()
    {
        var tribe = (int)tribeId;
        // For a tribe without a wall id, wallSpriteId keeps its former value.
        if (Building.GetWallId(tribeId) is { } wall)
            wallSpriteId = BuildingInfo.GetSpriteIndex(tribe, (int)wall, level: 0);
        palaceSpriteId = BuildingInfo.GetSpriteIndex(tribe, (int)Building.TypeId.Palace, level: 0);
        stonemasonSpriteId = BuildingInfo.GetSpriteIndex(tribe, (int)Building.TypeId.StonemasonsLodge, level: 0);
    }

    /// <summary>
    /// Needs troopAmounts and hero to be set. The hero is not among the troops; he is sent as T11,
    /// 1 or 0, and again with his own values and things.
    /// </summary>
    public CombatSimulatorForce Convert(AttackType attackType)
    {
        var chosen = new SelectableAmounts(troopAmounts!);
        chosen.SetAvailableAsSelectedForAllUnits();
        var amounts = SendTroopsRestApiDataHelper.TransformToRestApiInput(chosen.selectableUnits);
        amounts.T11 = hero!.enabled ? 1 : 0;

        var fighter = hero.ConvertToApi();
        CombatSimulatorEquippedItem? bag = selectedBagItemId > 0 || selectedBagItemAmount > 0 ? new(selectedBagItemId, selectedBagItemAmount) : null;
        var (body, left, right) = (Worn(selectedArmor), Worn(selectedUtility), Worn(selectedWeapon));
        // One chosen thing is enough to send the set, with null for the empty places; with none,
        // SelectedItems is not touched. Mind the order: the right hand goes in before the left.
        if ((bag ?? body ?? left ?? right) is not null)
            fighter.SelectedItems = new(bag, body, right, left);

        var levels = new CombatSimulatorForceTroopsLevels(LevelOf(1), LevelOf(2), LevelOf(3), LevelOf(4), LevelOf(5), LevelOf(6), LevelOf(7), LevelOf(8));
        // For an attack, [0, 10] becomes [10] and [0, 0] an empty list; other attack types send
        // null.
        var targets = attackType == AttackType.Attack ? catapultTargets.Where(static target => target > 0).ToList() : null;
        return new((int)tribeId, new(amounts, levels), targets, fighter);

        int LevelOf(int tid) => troopAmounts!.GetUnit(tid)?.unitLevel ?? 0;

        static CombatSimulatorEquippedItem? Worn(int item) => item >= 1 ? new(item, 0) : null;
    }

    /// <param name="preselectedUid">The unit that is at hand first.</param>
    [UICallable]
    public void OpenTroopSelection(int preselectedUid)
    {
        if (Opener.ShowPopup(DetailWindows.CombatSimulatorTroopSelection) is not CombatSimulatorTroopSelectionController popup)
            return;
        // The popup works on its own selection, and the choice comes back through TakeTroops.
        var copy = new SelectableAmounts(new SelectableAmounts(troopAmounts!));
        copy.SetAvailableAsSelectedForAllUnits();
        // Raised after the selection is made: the other way round, int.MaxValue of each unit would
        // be selected instead of what the army has.
        copy.SetAvailableAmountForAllUnits(int.MaxValue);
        // The village's troops are offered just while the army is still of its tribe, as
        // ownVillage survives a later SetTribe.
        popup.Setup(copy, TakeTroops, ownVillage?.tribeId == (int)tribeId ? GetTroopAmountsForVillage(ownVillage) : null);
        if (copy.TryGetUnit(preselectedUid) is { } unit)
            popup.UnitsSelection.SelectTroop(unit);
    }

    internal void ApplyLosses(ArmyLosses losses)
    {
        // Casualties are negative, so adding them subtracts: 10 and -4 leave 6. Where more fell
        // than are here, 3 and -5, the minimum lifts -2 to 0, and the total is counted after that.
        troopAmounts!.Add(losses.Casualties, force: true);
        troopAmounts.SetMinimumTo(0);
        troopAmounts.totalAmount = troopAmounts.GetTotalAmount();
        UpdateZeroFlags();
        // A hero with 30 per cent who loses 50 ends at 0, not at -20.
        hero!.health = Math.Clamp(hero.health - losses.Health, 0, 100);
    }

    private static string NameOf(int building) => Translate.DoTranslate(building > 0 ? FormattableString.Invariant($"allgemein.gid{building}") : "combatSimulator_noTarget");

    /// <summary>
    /// Gives 0 if the village has no list of research or the unit is not in it.
    /// </summary>
    private static int LevelIn(OwnVillage village, int tid) =>
        Math.Clamp(village.researchedUnits?.Find(unit => unit.id == tid)?.level ?? 0, 0, HighestLevel);

    /// <summary>
    /// Zeros are not filtered out, so units without soldiers stay listed for the loops over infos.
    /// </summary>
    private static TroopAmounts MakeEmptyTroops(int tribe)
    {
        var troops = new TroopAmounts(unitsAmount: null, tribe, filterZero: false, includeHero: false, allowUnknown: true);
        troops.Clear(setEverythingToZero: true);
        return troops;
    }

    /// <summary>
    /// Overwrites amount and level of the units given; those the army does not know are skipped,
    /// and those not given stay as they are.
    /// </summary>
    private void TakeTroops(IReadOnlyCollection<SelectedTroopInfo> units)
    {
        foreach (var unit in units)
        {
            if (troopAmounts!.GetUnit(unit.info!.tid) is not { } held)
                continue;
            troopAmounts.SetUnitAmount(held.tribeId, held.tid, unit.selectedAmount);
            held.unitLevel = Math.Clamp(unit.info.unitLevel, 0, HighestLevel);
        }

        UpdateZeroFlags();
    }

    /// <summary>
    /// Must run after tribeId and troopAmounts have changed, since it reads both.
    /// </summary>
    private void TakeFromTribe()
    {
        chief = tribeId == OwnPlayer.TribeId.Nature ? null : troopAmounts?.GetUnit(Units.Chief);
        hasWall = Building.GetWallOf(tribeId) is not null;
        hasTraps = (int)tribeId == Tribes.Trappers;
        SetSpriteIds();
        DetermineBreweryAvailability();
        ChangeCatapultID();
    }

    /// <summary>
    /// The flags are stored, not computed on reading, so they go stale unless this runs after a
    /// change of amounts or levels. It needs troopAmounts to be set.
    /// </summary>
    private void UpdateZeroFlags()
    {
        allLevelZero = troopAmounts!.infos.Values.All(static info => info.unitLevel < 1);
        allAmountsZero = troopAmounts.GetTotalAmount() == 0;
        hasCatapults = troopAmounts.GetUnitAmount(TroopInfo.CatapultTroopId) > 0;
    }
}

/// <summary>What a battle costs an army.</summary>
/// <param name="Casualties">Negative numbers, the wounded among them.</param>
/// <param name="Health">Of its hero, in per cent.</param>
public sealed record ArmyLosses(TroopAmounts Casualties, int Health);

public class InjectableCombatSimulatorParticipant : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public CombatSimulatorParticipant? combatSimulatorParticipant { get; set => SetObject(ref field, value); }
}

/// <summary>
/// Hands the army on under the name combatSimulatorTroops instead of the name of its property.
/// </summary>
public class InjectableCombatSimulatorTroops : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public CombatSimulatorParticipant? CombatSimulatorParticipant { get; set => SetObject(ref field, value, "combatSimulatorTroops"); }
}
