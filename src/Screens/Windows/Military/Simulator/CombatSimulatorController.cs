/*
 * Puts an attacking and a defending side together, sends them to the server and shows what comes
 * back. The parameterless Setup brings both sides to their starting state; the other setups run it
 * first and then lay role, tribe, troops and target over it, so their order matters. Simulate
 * turns the sides into a request and HandleServerResponse opens the result, which can call back
 * into ApplyLosses, to go on with the survivors, or SendTroops, to take the player's army to the
 * rally point. Place 0 of a side is its main army, and further defenders are reinforcements.
 */
using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Popups.DropdownList;
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.RallyPoint;
using RestAPI.Model;
using Velmora.Rules;
using Role = DODezade.UIComponents.Popups.CombatSimulator.CombatSimulatorParticipant.Role;
using TribeId = DODezade.Generated.GraphQL.OwnPlayer.TribeId;

namespace DODezade.UIComponents.Popups.CombatSimulator;

/// <summary>A battle on paper: the player puts two sides together, the server fights it.</summary>
public class CombatSimulatorController : DetailWindowController
{
    private const float ScrollSeconds = 0.3f;

    /// <summary>
    /// Found by its place among the child nodes: the first side is the attacker and the last the
    /// defender, so changing their order in the layout would swap them. Each is looked up once and
    /// then kept.
    /// </summary>
    [ObservableValue] public CombatSimulatorSideController attackerController => field ??= Sides.First();

    [ObservableValue] public CombatSimulatorSideController defenderController => field ??= Sides.Last();

    [ObservableValue] public Role yourRole { get; private set => Set(ref field, value); } = Role.Attacker;

    /// <summary>Stays as it is from one opening to the next.</summary>
    [ObservableValue] public AttackType attackType { get; set => Set(ref field, value); } = AttackType.Attack;

    [ObservableValue] public ObservableList<TribeId> possibleAttackTribes { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public ObservableList<TribeId> possibleDefendTribes { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public ObservableList<TribeId> possibleReinforceTribes { get; private set => Set(ref field, value); } = [];

    /// <summary>A conquered village stays one of its tribe, so any tribe can have a brewery.</summary>
    [ObservableValue] public bool keepTribeOnConquer { get; private set => Set(ref field, value); }

    [ObservableValue] public Village? targetVillage { get; private set => Set(ref field, value); }

    /// <summary>Scouts have seen wall and residence, or that there are none: nobody has to set them.</summary>
    [ObservableValue] public bool areBuildingsKnown { get; private set => Set(ref field, value); }

    /// <summary>Natives always fight to the end, whatever is chosen.</summary>
    internal bool IsRaid => attackType != AttackType.Attack && attackerController.simulatorSide!.mainParticipant!.tribeId != TribeId.Natives;

    private IEnumerable<CombatSimulatorSideController> Sides => Node.GetInChildren<CombatSimulatorSideController>(includeInactive: true);

    /// <summary>
    /// Forgets target and known buildings, makes the player the attacker and fills that side from
    /// the current village. Whatever a caller wants otherwise has to be set after this.
    /// </summary>
    public void Setup()
    {
        var world = BootstrapData.Get();
        (targetVillage, areBuildingsKnown) = (null, false);
        // Nature and Natives are taken out here and added again per list, so neither appears
        // twice: Nature can defend and reinforce but not attack, Natives can attack and defend but
        // not reinforce.
        var tribes = (world.tribes ?? []).Select(static tribe => (TribeId)tribe.id).Where(static tribe => tribe is not (TribeId.Nature or TribeId.Natives)).ToList();
        possibleAttackTribes = [.. tribes, TribeId.Natives];
        possibleDefendTribes = [.. tribes, TribeId.Natives, TribeId.Nature];
        possibleReinforceTribes = [.. tribes, TribeId.Nature];
        keepTribeOnConquer = world.serverSupportedFeatures?.keepVidOnConquer == true;
        yourRole = Role.Attacker;
        attackerController.Setup(yourRole, Role.Attacker);
        defenderController.Setup(yourRole, Role.Defender);
        attackerController.SetupForOwnVillage(OwnVillage.GetCurrent());
    }

    /// <param name="otherTribeId">Of whoever the player fights.</param>
    public void Setup(Role ownRole, TribeId otherTribeId)
    {
        // Has to come first, as it makes the player the attacker again and would undo the role set
        // below.
        Setup();
        yourRole = ownRole;
        attackerController.SetPlayerRole(ownRole);
        defenderController.SetPlayerRole(ownRole);
        var (own, other, otherRole) = ownRole == Role.Attacker
            ? (attackerController, defenderController, Role.Defender)
            : (defenderController, attackerController, Role.Attacker);
        own.SetupForOwnVillage(OwnVillage.GetCurrent());
        // For a defending player this is the attacking side, which the plain Setup has already
        // filled from the own village, so it has to be set anew.
        other.ResetSide(otherRole, otherTribeId);
    }

    /// <summary>Against whoever lives there; in an own village the player defends himself.</summary>
    public void SetupWithMapCell(MapCell mapCellData)
    {
        ArgumentNullException.ThrowIfNull(mapCellData);
        if (mapCellData.village is { } village)
        {
            var isOwn = village.player?.id == OwnPlayer.Get().id;
            // In an own village the cell's tribe is the player's and says nothing about the enemy,
            // who therefore starts as Romans until the player chooses another tribe.
            Setup(isOwn ? Role.Defender : Role.Attacker, isOwn ? TribeId.Romans : (TribeId)village.tribeId);
            // Comes after Setup, which clears the target. An own village gives no target, so
            // SendTroops will later ask for one.
            SetupTargetVillage(isOwn ? null : village);
        }
        else if (mapCellData.oasis is FreeOasis oasis)
        {
            // The counts start from zero, so what the defender gets is just the animals that the
            // oasis reports.
            var animals = new TroopAmounts((int)TribeId.Nature, filterZero: false, includeHero: false);
            animals.Clear(setEverythingToZero: true);
            animals.Add(oasis.GetFreeOasisTroopInfos());
            Setup(Role.Attacker, TribeId.Nature);
            SetupTroops(Role.Defender, animals, includeHero: false);
            // Set after Setup, which would clear it. The oasis is looked up as a village by its
            // own id, so that SendTroops has somewhere to go.
            targetVillage = Village.Get(oasis.id);
            // Setup leaves the attack type alone, so the raid stays chosen in later openings until
            // something sets another.
            attackType = AttackType.Raid;
        }
        else
        {
            Setup();
            // Nobody lives in an oasis, whoever it belongs to.
            if (mapCellData.oasis is not null)
                defenderController.simulatorSide!.population = 0;
        }
    }

    /// <summary>How many people live there counts: against a much larger village they fight harder.</summary>
    public void SetupTargetVillage(Village? village)
    {
        // A null village clears the target, but without a population above zero the number that
        // the side already has stays.
        targetVillage = village;
        if (village?.population > 0)
            defenderController.simulatorSide!.population = village.population;
    }

    /// <param name="buildings">Wall and residence, as far as there are any; none if nobody knows.</param>
    internal void SetupTargetBuildings(IReadOnlyCollection<RequiredBuilding>? buildings)
    {
        // Null means that nobody knows, while an empty collection counts as known. In both cases
        // the loop has nothing to do and the levels of the side stay as they are; buildings that
        // are neither wall nor residence are passed over.
        areBuildingsKnown = buildings is not null;
        foreach (var building in buildings ?? [])
        {
            if (BuildingTypes.IsWall(building.buildingTypeId))
                defenderController.simulatorSide!.wallLevel = building.level;
            else if (BuildingTypes.IsSeat(building.buildingTypeId))
                defenderController.simulatorSide!.palaceLevel = building.level;
        }
    }

    public void SetupTroops(Role side, TroopAmounts troops, bool includeHero)
    {
        ArgumentNullException.ThrowIfNull(troops);
        var army = (side == Role.Attacker ? attackerController : defenderController).GetParticipant(0)!;
        // Whoever belongs to it already keeps the things of his hero.
        if (army.tribeId != (TribeId)troops.tribeId)
            army.SetTribe((TribeId)troops.tribeId);
        // The tribe has to be right before the troops go in, because the amounts are counted by
        // the units of that tribe.
        army.SetTroops(troops, includeHero);
    }

    public void SetAttackType(AttackType type) => attackType = type;

    public void AddReinforcement(TribeId tribeId)
    {
        defenderController.SetParticipant(new(Role.Reinforcement, tribeId), -1);
        // Waits a frame, so that the row of the new army can be there before the list scrolls to
        // its end.
        GameHelper.PleaseCallNextFrame(SmoothScrollToBottom);
    }

    [UICallable]
    public void ReversePlayerRole() => SetOwnRole(yourRole == Role.Attacker ? Role.Defender : Role.Attacker);

    /// <summary>The armies change places with their villages and bonuses; who helps the defender stays.</summary>
    [UICallable]
    public void SetOwnRole(Role role)
    {
        // Everything below swaps the sides without looking at the role, so choosing the same role
        // twice would otherwise exchange the armies while the player kept his role.
        if (role == yourRole)
            return;
        attackerController.ExchangeVillages(defenderController);

        // Both armies are read before either is put in place; after the first SetParticipant,
        // place 0 of the attacker would already give the new army. With Romans attacking Gauls,
        // the Gauls are attacker from here on and the Romans defender.
        var (attacker, defender) = (defenderController.GetParticipant(0)!, attackerController.GetParticipant(0)!);
        attackerController.SetParticipant(attacker, 0);
        defenderController.SetParticipant(defender, 0);
        // The armies carry their role themselves and ChooseTribe picks its list by it, so they
        // have to be told as well as the sides.
        attacker.SetRole(Role.Attacker);
        defender.SetRole(Role.Defender);
        attackerController.SetRole(Role.Attacker);
        defenderController.SetRole(Role.Defender);
        yourRole = role;
        attackerController.SetPlayerRole(role);
        defenderController.SetPlayerRole(role);
    }

    /// <summary>Asks for another tribe of an army.</summary>
    [UICallable]
    public void ChooseTribe(CombatSimulatorParticipant army)
    {
        ArgumentNullException.ThrowIfNull(army);
        var tribes = army.role switch
        {
            Role.Attacker => possibleAttackTribes,
            Role.Defender => possibleDefendTribes,
            _ => possibleReinforceTribes,
        };
        ChooseTribe(tribes.Where(army.FilterNatureForAttackers), army.tribeId, army.SetTribe);
    }

    [UICallable]
    public void OpenTroops(CombatSimulatorParticipant army, int unit) => army.OpenTroopSelection(unit);

    [UICallable]
    public void OpenHero(CombatSimulatorParticipant army) => army.SetupAndOpenAdjustHeroStats();

    /// <param name="place">0 for the first target, 1 for the second.</param>
    [UICallable]
    public void ChooseCatapultTarget(CombatSimulatorParticipant army, int place)
    {
        ArgumentNullException.ThrowIfNull(army);
        // Depends on the tribe of the main defender at this moment, so the list is made anew at
        // each opening.
        var buildings = (BootstrapData.Get().buildings ?? []).Select(static building => building.type)
            .Where(type => CatapultTargets.CanBeHit(type, defenderController.GetTribeId(0), false, false, false));
        // The value of an option is the type of the building, with 0 for no target, so it can go
        // straight to Aim. Type 10 is shown by the key allgemein.gid10.
        attackerController.popupSelection.OpenDropdown(
            "combatSimulator_catapultTarget",
            buildings.Select(static type => new DropdownOption(type, FormattableString.Invariant($"allgemein.gid{type}"), icon: null)).Prepend(new(0, "combatSimulator_noTarget", icon: null)),
            army.catapultTargets[place],
            option => army.Aim(place, option.value));
    }

    /// <summary>
    /// Nothing is marked as chosen, because each choice adds another army instead of changing one.
    /// </summary>
    [UICallable]
    public void ChooseReinforcement() => ChooseTribe(possibleReinforceTribes, chosen: null, AddReinforcement);

    [UICallable]
    public async Promise Simulate()
    {
        // Remembered before the wait and compared after it, so an answer that comes too late for
        // this opening is logged but not shown.
        var begun = Begun;
        var (attackers, defenders) = (attackerController.simulatorSide!, defenderController.simulatorSide!);
        // The server knows two kinds of battle. IsRaid decides for both the request and the
        // attackers, so they agree: Natives set to raid are sent as an attack, while attackType
        // itself keeps the player's choice.
        var request = new CombatSimulatorRequest(
            yourRole == Role.Attacker ? CombatSimulatorRequest.MyRoleEnum.Attack : CombatSimulatorRequest.MyRoleEnum.Defence,
            IsRaid ? CombatSimulatorRequest.TypeEnum.Raid : CombatSimulatorRequest.TypeEnum.Attack,
            attackers.ConvertToApiAttacker(IsRaid ? AttackType.Raid : AttackType.Attack),
            defenders.ConvertToApiDefender());
        var answer = await StageServiceProvider.Get<IRestApiService>().RallyPointApi.CombatSimulator(request);
        Log.Info(answer.ResponseBody?.ToJson() ?? "", this);
        if (IsStill(begun))
            HandleServerResponse(answer.ResponseBody);
    }

    public void HandleServerResponse(CombatSimulatorResponse? response)
    {
        // Catches a missing answer as well as one where either side is missing or empty; the
        // result popup is opened with at least one army on each side.
        if (response is not { Attackers.Count: > 0, Defenders.Count: > 0 })
        {
            Toasts.Error("combatSimulator_noResult");
            return;
        }

        Opener.ShowPopup<CombatSimulatorResultController>(
            DetailWindows.CombatSimulatorResultPopup, popup => popup.Setup(response, this, SendTroops, ApplyLosses, targetVillage));
    }

    /// <summary>Goes on to the rally point with the player's side of this battle.</summary>
    private void SendTroops()
    {
        // The simulator closes before the rally point is asked for, so it stays closed even if
        // that window can't be opened.
        Hide();
        StageServiceProvider.Get<ISharedUIService>().MainUIStateController?.SwitchToVillageView();
        if (Opener.ShowSendTroops() is not { } sending)
            return;
        var army = (yourRole == Role.Attacker ? attackerController : defenderController).simulatorSide!.mainParticipant!;
        var troops = army.TroopsWithHero();
        // If the troops of the current village aren't known, home is empty, and an army with units
        // in it then leads to the choice of units.
        var home = OwnVillage.GetCurrent() is { troops.ownTroopsAtTown.units: { } units } village
            ? new TroopAmounts(units, village.tribeId, filterZero: true, includeHero: true, allowUnknown: false)
            : new();
        // Without a target the player has to pick one first. With one, an army that is fully at
        // home goes straight to the last step; 30 wanted with 20 at home leads to the choice of
        // units.
        var view = targetVillage is null ? SendTroopsView.SelectTarget
            : home.ContainsFully(troops) ? SendTroopsView.Checkout
            : SendTroopsView.SelectUnits;
        sending.StartSendingTroopsWithPreselectedTroops(targetVillage, attackType, troops, view, army.catapultTargets);
    }

    /// <param name="defenders">The main army first, then those who help it.</param>
    private void ApplyLosses(ArmyLosses attacker, IReadOnlyList<ArmyLosses> defenders)
    {
        // Losses are matched by place: entry 0 of the defenders is the main army, 1 the first
        // reinforcement. An entry without an army at its place is passed over.
        attackerController.GetParticipant(0)!.ApplyLosses(attacker);
        foreach (var (losses, i) in defenders.Select(static (losses, i) => (losses, i)))
            defenderController.GetParticipant(i)?.ApplyLosses(losses);
    }

    /// <summary>
    /// Each time the window is enabled it starts afresh, so a setup with role or target lasts only
    /// if it comes afterwards.
    /// </summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        Setup();
    }

    /// <summary>
    /// The number of the tribe serves as the option's value and is cast back when chosen; tribe 3
    /// is shown by the key allgemein.v3.
    /// </summary>
    private void ChooseTribe(IEnumerable<TribeId> tribes, TribeId? chosen, Action<TribeId> whenChosen) => defenderController.popupSelection.OpenDropdown(
        "combatSimulator_tribe",
        tribes.Select(static tribe => new DropdownOption((int)tribe, FormattableString.Invariant($"allgemein.v{(int)tribe}"), icon: null)),
        (int?)chosen,
        option => whenChosen((TribeId)option.value));

    private void SmoothScrollToBottom()
    {
        // Takes the first active scroll view, and throws if there is none.
        var scrollRect = Node.GetInChildren<ScrollView>(includeInactive: false).First();
        Tween.To(() => scrollRect.Position, position => scrollRect.Position = position, 0, ScrollSeconds).For(this);
    }

    [WindowSample(DetailWindows.CombatSimulator)]
    private static void ShowSample() => Opener.ShowPopup<CombatSimulatorController>(
        DetailWindows.CombatSimulator,
        static popup =>
        {
            var enemies = new TroopAmounts((int)TribeId.Germans, filterZero: false, includeHero: false);
            enemies.SetUnitAmount((int)TribeId.Germans, 1, 30);
            enemies.SetUnitAmount((int)TribeId.Germans, 2, 12);
            // Gives the defender the tribe of these troops, so SetupTroops needn't change it and
            // just fills in the amounts.
            popup.Setup(Role.Attacker, TribeId.Germans);
            popup.SetupTroops(Role.Defender, enemies, includeHero: false);
        });
}
