/*
 * Plays through the combat simulator as a user would, in a client without a screen that talks to a
 * simulated world. Tests prepare the world through client.World.With, fill the attacker and
 * defender of the open simulator, start a battle by button or by a direct call to Simulate, and
 * then read the report from the result popup or the request that the world received. Client time
 * passes only while Run or Wait is called, so an input is usually followed by one of them before
 * its effect is checked. World and client hold separate data: after a change in the world, a test
 * has the client fetch again, or checks that the simulator does so itself. The private helpers at
 * the end build troops, load map cells and look up windows.
 */
using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.GraphQL.DTO;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Popups.CombatSimulator;
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.RallyPoint;
using DODezade.UIComponents.Windows.Reports;
using Velmora.LocalWorld.Simulation.Heroes;
using Velmora.Screens.Kit;
using Role = DODezade.UIComponents.Popups.CombatSimulator.CombatSimulatorParticipant.Role;
using Things = Velmora.LocalWorld.Data.ItemType;
using TribeId = DODezade.Generated.GraphQL.OwnPlayer.TribeId;

namespace Velmora.Tests.Client.Military;

/// <summary>
/// xUnit creates a new instance for each test case, theory rows included, and disposes of it
/// afterwards. World, client and simulator therefore start afresh, and a test may change them
/// without putting anything back.
/// </summary>
public sealed class SimulatorTests : IDisposable
{
    private readonly HeadlessClient client = new();
    /// <summary>
    /// Stays the same controller for the whole test. Calls of Setup, SetupWithMapCell or
    /// SetupTroops refill it, and so does opening it from a report, which is why tests can go on
    /// reading this field.
    /// </summary>
    private readonly CombatSimulatorController simulator;

    public SimulatorTests()
    {
        simulator = (CombatSimulatorController)client.Open(DetailWindows.CombatSimulator);
        // Lets a second of client time pass after opening, so tests start from a filled page and
        // may use Attacker and Defender at once.
        client.Run(seconds: 1);
    }

    /// <summary>
    /// Looked up anew at every use, because a change of sides puts another participant in this
    /// place. A test that wants to follow one participant across such a change must keep the
    /// reference in a variable first.
    /// </summary>
    private CombatSimulatorParticipant Attacker => simulator.attackerController.GetParticipant(0)!;

    /// <summary>
    /// Index 0 is the defender himself; reinforcements follow from index 1 in the order in which
    /// they were added.
    /// </summary>
    private CombatSimulatorParticipant Defender => simulator.defenderController.GetParticipant(0)!;

    public void Dispose() => client.Dispose();

    /// <summary>
    /// Sends a single soldier, so the outcome is plain: losses are reported as negative numbers, 0
    /// means that he met nobody and -1 that he died. Only the population differs between the two
    /// battles.
    /// </summary>
    [Fact]
    public void Nobody_defends_an_empty_oasis_that_belongs_to_a_village()
    {
        // Needs a village of somebody else that holds an oasis; First throws if the world has
        // none.
        var taken = client.World.With(static world => world.OasesOf(world.State.Villages.First(village => village.PlayerId != world.Human.Id && world.OasesOf(village).Any())).First().Cell);
        simulator.SetupWithMapCell(CellAt(taken.X, taken.Y));
        Attacker.SetTroops(Troops((int)Attacker.tribeId, (1, 1)), includeHero: false);
        Assert.Equal(0, Fallen());

        // Those who live in a village do.
        simulator.defenderController.simulatorSide!.population = 20;
        Assert.Equal(-1, Fallen());

        // Fights with the values set at the time of the call and gives the losses of the
        // attacker's first unit. It calls Simulate directly and waits for it, so no button is
        // needed.
        int? Fallen()
        {
            client.Wait(simulator.Simulate());
            return ((RaidReport)Window<CombatSimulatorResultController>(DetailWindows.CombatSimulatorResultPopup).report!).attackerTroop!.casualties!.t1;
        }
    }

    [Fact]
    public void A_battle_is_tried_out_its_losses_are_taken_over_and_the_rest_is_sent()
    {
        // Any village that is not the first player's will do. Its id, tribe and people are
        // compared with what the simulator took over from the map cell.
        var target = client.World.With(static world => world.State.Villages.First(village => village.PlayerId != world.State.Players[0].Id));
        simulator.SetupWithMapCell(CellAt(target.X, target.Y));
        // Village and tribe are filled in from the map, but the troops stay at 0 until the test
        // sets them.
        Assert.Equal((target.Id, (TribeId)target.Tribe, 0), (simulator.targetVillage!.id, Defender.tribeId, Defender.troopAmounts!.GetTotalAmount()));
        Assert.Equal(target.People, simulator.defenderController.simulatorSide!.population);
        Defender.SetTroops(Troops(target.Tribe, (1, 20)), includeHero: false);
        Attacker.SetTroops(Troops((int)Attacker.tribeId, (1, 200)), includeHero: false);
        client.Run(seconds: 0.1);
        client.Program.TapText("Simulate");
        client.Run(seconds: 1);

        var result = Window<CombatSimulatorResultController>(DetailWindows.CombatSimulatorResultPopup);
        // Casualties are negative, so the sign is turned: -30 in the report means 30 dead and 170
        // left of the 200.
        var dead = -((RaidReport)result.report!).attackerTroop!.casualties!.t1!.Value;
        // The upper limit leaves at least 50 survivors for the second half of the test, the lower
        // one makes sure that there are losses to take over.
        Assert.InRange(dead, 1, 150);
        // The last line of the attacker's side in the popup holds the survivors, not the dead.
        Assert.Equal(200 - dead, result.content!.sides[0].lines[^1].numbers[0].value);
        client.Program.TapText("Apply losses");
        client.Run(seconds: 0.5);
        // Applying the losses writes the survivors back to the page. The 20 defenders are all
        // dead, which must also show in allAmountsZero.
        Assert.Equal((200 - dead, 0, true), (Attacker.troopAmounts!.GetUnitAmount(1), Defender.troopAmounts!.GetTotalAmount(), Defender.allAmountsZero));

        // The troops have changed, so a second battle is fought; its popup is the one from which
        // the survivors are sent.
        client.Wait(simulator.Simulate());
        client.Run(seconds: 0.5);
        client.Program.TapText("Send these troops");
        client.Run(seconds: 1);
        var sending = Window<RallyPointWindowController>(DetailWindows.RallyPoint).Node.GetInChildren<SendTroopsMainController>(includeInactive: false).First();
        Assert.Equal((SendTroopsView.SelectUnits, target.Id), (sending.activeView, sending.sendTroopInfo!.targetVillage!.id));
        var home = OwnVillage.GetCurrent()!.troops!.ownTroopsAtTown!.units!.t1;
        // More survivors than soldiers at home cannot be selected, so the amount is cut down to
        // those at home and the message below names both numbers.
        Assert.Equal(home, sending.sendTroopInfo.GetCurrentWaveObject()!.selectableAmounts.GetUnitSelectedAmount(1));
        client.Program.Find($"Only {home} of these {200 - dead} troops are at home.");
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void Those_who_fell_as_helpers_are_missing_in_the_next_wave_too()
    {
        simulator.Setup(Role.Attacker, TribeId.Germans);
        Attacker.SetTroops(Troops((int)Attacker.tribeId, (2, 200)), includeHero: false);
        simulator.AddReinforcement(TribeId.Gauls);
        simulator.AddReinforcement(TribeId.Romans);
        // Index 0 is the main defender, so the two helpers are found at 1 and 2. The references
        // are kept to see later that the losses reached these same participants.
        var helpers = new[] { 1, 2 }.Select(simulator.defenderController.GetParticipant).ToList();
        helpers[0]!.SetTroops(Troops((int)TribeId.Gauls, (1, 40)), includeHero: true);
        helpers[1]!.SetTroops(Troops((int)TribeId.Romans, (2, 300)), includeHero: false);
        client.Run(seconds: 0.5);
        client.Tap("combatSimulator_simulate");
        var report = (RaidReport)Window<CombatSimulatorResultController>(DetailWindows.CombatSimulatorResultPopup).report!;
        // Adding the negative casualties gives the survivors: 40 + -15 would be 25. The report
        // lists the reinforcements in the order in which they were added, Gauls first, with their
        // losses under the unit that was set, t1 and t2.
        var left = (40 + report.reinforcements![0].casualties!.t1!.Value, 300 + report.reinforcements[1].casualties!.t2!.Value);
        // At most 39 of 40 proves that somebody fell. The Romans below must also keep at least one
        // man, so that a partial loss is covered too.
        Assert.InRange(left.Item1, 0, 39);
        Assert.InRange(left.Item2, 1, 299);
        client.Tap("combatSimulator_applyLosses");
        Assert.Equal(left, (helpers[0]!.troopAmounts!.GetUnitAmount(1), helpers[1]!.troopAmounts!.GetUnitAmount(2)));
        // The hero came with the Gauls at full health and must have lost some; the page has to
        // show the new value next to his strength.
        Assert.InRange(helpers[0]!.hero!.health, 0, 99);
        client.Program.Find($"Strength 100, health {helpers[0]!.hero!.health}%");
    }

    /// <summary>Soldiers of the line stand against riders three times as well as against those on foot.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_hero_rides_on_paper_if_he_has_a_horse(bool hasHorse)
    {
        // Item type that is put in the horse's place; Things.All supplies its data.
        const int Horse = 95;
        client.World.With(world =>
        {
            // Removes any horse that the hero already owns, so that the two cases differ only in
            // the one given below.
            world.Human.Hero.Items.RemoveAll(static item => Things.All[item.Type].Slot == "horse");
            if (hasHorse)
                world.HeroOrders.Move(world.Human, world.Bag.Give(world.Human, Horse, 1), 1, HeroOrders.PlaceOf(Things.All[Horse]));
        });
        // The horse was changed in the world only. Without this fetch the client would go on with
        // the equipment that it loaded earlier.
        client.Wait(HeroEquipment.PromiseGetFromOwnPlayerHeroEquipment());
        simulator.Setup(Role.Attacker, TribeId.Romans);
        Attacker.hero!.ToggleEnabled();
        client.Run(seconds: 0.5);
        client.Tap("combatSimulator_simulate");
        // Looks at the body of the last request, because the horse matters for what the world is
        // asked, not just for what the page shows.
        Assert.Equal(hasHorse, client.World.Received("combatSimulator").Last().Body.Contains("\"horse\":true", StringComparison.Ordinal));

        // Nobody knows what the hero of another tribe rides.
        Attacker.SetTribe(TribeId.Huns);
        Assert.False(Attacker.hero.horseEnabled);
    }

    /// <summary>Nobody but the world knows what a new sword adds.</summary>
    [Fact]
    public void A_better_sword_makes_no_hero_weaker()
    {
        // The test first sees the strength with the hero's own weapon, then takes another one, for
        // which only his health may be shown, and at last takes the own weapon again, which must
        // bring the first text back.
        Attacker.hero!.ToggleEnabled();
        client.Run(seconds: 0.5);
        var known = $"Strength {Attacker.hero.shownStrength:N0} with equipment, health {Attacker.hero.health}%";
        // The worn weapon must be remembered before the first Take, which overwrites
        // selectedWeapon.
        var (sword, side) = (Attacker.selectedWeapon, simulator.attackerController);
        client.Program.Find(known);
        Take(45);
        client.Program.Find($"Health {Attacker.hero.health}%");
        Take(sword);
        client.Program.Find(known);

        // Chooses a weapon as the popup would. Options may be grouped under headings, so groups
        // are replaced by their sub-options before the value is searched; First throws if the
        // weapon is not offered. The popup is hidden by hand, as UpdateItem is called directly
        // here.
        void Take(int item)
        {
            side.SetupAndOpenItemSelection(HeroInventoryItem.HeroItemCategory.Weapon, 0).Done();
            client.Run(seconds: 0.5);
            side.UpdateItem(side.popupSelection.options.SelectMany(static group => group.isCategoryTitle ? group.subOptions! : [group]).First(option => option.value == item));
            client.Windows.OpenWindows[^1].Hide();
            client.Run(seconds: 0.5);
        }
    }

    [Fact]
    public void What_the_hero_wears_has_its_quality_and_counts_as_his_own()
    {
        var worn = HeroEquipment.GetFromOwnPlayerHeroEquipment().rightHand!;
        // Opening the simulator already takes over the weapon in the hero's right hand, with
        // quality 3 for this one.
        Assert.Equal((worn.typeId, 3), (Attacker.selectedWeapon, Attacker.selectedWeaponQuality));
        var side = simulator.attackerController;
        side.SetupAndOpenItemSelection(HeroInventoryItem.HeroItemCategory.Weapon, 0).Done();
        client.Run(seconds: 0.5);
        // The icon on the right marks the weapon that the hero wears. Options without sub-options
        // are skipped by the empty list.
        Assert.NotNull(side.popupSelection.options.SelectMany(static group => group.subOptions ?? []).First(option => option.value == worn.typeId).rightSideIcon);
    }

    [Theory]
    [InlineData(HeroInventoryItem.HeroItemCategory.Armour, 4)]
    [InlineData(HeroInventoryItem.HeroItemCategory.Utility, 2)]
    public void No_heading_is_called_like_one_of_its_things(HeroInventoryItem.HeroItemCategory category, int headings)
    {
        simulator.attackerController.SetupAndOpenItemSelection(category, 0).Done();
        client.Run(seconds: 1);
        var names = client.Shown<Label>().Select(static label => label.Text).Where(static text => text.Length > 0).ToList();
        // Guards the next check, since an empty or nearly empty list would have no duplicates
        // either. Four headings need more than 16 names, two need more than 8; on failure the
        // names are printed.
        Assert.True(names.Count > headings * 4, string.Join(", ", names));
        // Distinct drops repeated names, so the two lists are equal only if no text appears twice,
        // be it a heading or a thing.
        Assert.Equal(names.Distinct(), names);
    }

    [Fact]
    public void Whoever_has_a_brewery_only_by_conquest_reads_why()
    {
        // The note is searched among the labels that are shown, so the first fold has to be tapped
        // before.
        client.Tap(client.Shown<Fold>().First());
        Assert.True(IsTold());
        // Only the tribe changes. For Germans the note must go, as they need no conquest to have a
        // brewery.
        Attacker.SetTribe(TribeId.Germans);
        client.Run(seconds: 0.5);
        Assert.False(IsTold());

        bool IsTold() => client.Shown<Label>().Any(static label => label.Text == Translate.DoTranslate("combatSimulator_breweryForAll"));
    }

    /// <summary>Some buildings have fewer than the twenty that can be chosen.</summary>
    [Fact]
    public void With_more_levels_than_a_building_has_it_counts_as_the_highest()
    {
        Attacker.SetTroops(Troops((int)Attacker.tribeId, (1, 400), (8, 30)), includeHero: false);
        Defender.SetTroops(Troops((int)Defender.tribeId, (1, 200)), includeHero: false);
        // Holds for all the battles below, so that they differ in nothing but the two levels.
        simulator.attackerController.simulatorSide!.celebration = true;
        // Proves first that the levels change the losses at all; otherwise the equality in the
        // next line would say nothing.
        Assert.NotEqual(Fallen(brewery: 1, lodge: 1), Fallen(brewery: 10, lodge: 15));
        Assert.Equal(Fallen(brewery: 10, lodge: 15), Fallen(brewery: 20, lodge: 20));

        // Sets the brewery of the attacker and the stonemason's lodge of the defender, then fights
        // by the button. The popup has to be the last open window, and it is hidden so that the
        // next call starts from the page again. Its report can still be read afterwards.
        int? Fallen(int brewery, int lodge)
        {
            (simulator.attackerController.simulatorSide!.breweryLevel, simulator.defenderController.simulatorSide!.stonemasonLevel) = (brewery, lodge);
            client.Tap("combatSimulator_simulate");
            var result = Assert.IsType<CombatSimulatorResultController>(client.Windows.OpenWindows[^1]);
            result.Hide();
            return ((RaidReport)result.report!).attackerTroop!.casualties!.t1;
        }
    }

    [Fact]
    public void Only_those_who_build_traps_are_defended_by_them()
    {
        simulator.Setup(Role.Attacker, TribeId.Gauls);
        Attacker.SetTroops(Troops((int)Attacker.tribeId, (1, 20)), includeHero: false);
        simulator.defenderController.simulatorSide!.traps = 10;
        client.Tap(client.Shown<Fold>().Last());
        // For Gauls there is one field for traps, and all 20 attackers are caught.
        Assert.Equal((1, 20), (Fields(), Trapped()));
        // The test does not set the traps back to 0: the change of tribe alone must remove both
        // the field and its effect.
        Defender.SetTribe(TribeId.Huns);
        Assert.Equal((0, 0), (Fields(), Trapped()));

        int Fields()
        {
            client.Run(seconds: 0.5);
            return client.Shown<Label>().Count(static label => label.Text == Translate.DoTranslate("combatSimulator_traps"));
        }

        // Without any prisoners the trapped part of the report may be null, which counts as 0.
        int Trapped()
        {
            client.Wait(simulator.Simulate());
            var result = Window<CombatSimulatorResultController>(DetailWindows.CombatSimulatorResultPopup);
            var caught = ((RaidReport)result.report!).attackerTroop!.trapped?.t1 ?? 0;
            result.Hide();
            return caught;
        }
    }

    [Fact]
    public void The_hero_and_the_aims_of_the_catapults_go_along()
    {
        var target = client.World.With(static world =>
        {
            // The world counts units from 0, the client from 1: index 7 is the unit 8 chosen
            // below. The 30 at home are enough for the 20 that are sent.
            world.VillagesOf(world.Human).First().Troops[7] = 30;
            return world.State.Villages.First(village => village.PlayerId != world.Human.Id && world.Owner(village).AllianceId != world.Human.AllianceId);
        });
        // Loads the own village again, so that the client knows of the 30 before they are to be
        // sent.
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        simulator.SetupWithMapCell(CellAt(target.X, target.Y));
        Attacker.SetTroops(Troops((int)Attacker.tribeId, (1, 5), (8, 20)), includeHero: true);
        Attacker.catapultTargets[0] = Rules.BuildingTypes.MainBuilding;
        client.Run(seconds: 0.2);
        client.Program.TapText("Simulate");
        client.Run(seconds: 1);
        client.Program.TapText("Send these troops");
        client.Run(seconds: 1);
        client.Program.TapText("Send troops");
        client.Run(seconds: 1);
        // Assert.Single returns the one march that matches and fails if there is none or more than
        // one. The 20 of unit 8 tell it from marches that were already under way.
        var march = client.World.With(static world => Assert.Single(world.VillagesOf(world.Human).First().Marches, static march => march.Units[7] == 20));
        // Index 10, after the ten ordinary units, is the hero. The catapult target must have come
        // through the rally point unchanged.
        Assert.Equal((5, 1, Rules.BuildingTypes.MainBuilding), (march.Units[0], march.Units[10], march.Targets[0]));
    }

    [Fact]
    public void Troops_that_were_tried_out_without_a_target_are_still_chosen_when_there_is_one()
    {
        // Only troops are given for the defender and no village, so the rally point cannot know
        // where to send the attackers and has to ask.
        simulator.SetupTroops(Role.Defender, Troops((int)TribeId.Gauls, (1, 5)), includeHero: false);
        Attacker.SetTroops(Troops((int)Attacker.tribeId, (1, 7)), includeHero: false);
        client.Wait(simulator.Simulate());
        client.Run(seconds: 0.5);
        client.Program.TapText("Send these troops");
        client.Run(seconds: 1);
        var sending = Window<RallyPointWindowController>(DetailWindows.RallyPoint).Node.GetInChildren<SendTroopsMainController>(includeInactive: false).First();
        Assert.Equal(SendTroopsView.SelectTarget, sending.activeView);

        var target = client.World.With(static world => world.State.Villages.First(village => village.PlayerId != world.State.Players[0].Id));
        (sending.targetSelection.x, sending.targetSelection.y) = (target.X, target.Y);
        client.Run(seconds: 1);
        client.Program.TapText(Translate.DoTranslate("troops_takeTarget"));
        client.Run(seconds: 0.5);
        // The 7 soldiers must have survived the step in which the target was chosen.
        Assert.Equal((SendTroopsView.SelectUnits, 7), (sending.activeView, sending.unitsSelection.selectableAmounts!.GetUnitSelectedAmount(1)));
    }

    [Fact]
    public void Villages_and_bonuses_change_sides_with_their_armies()
    {
        // Both variables are the controllers of a place, attack or defence. They stay where they
        // are while the contents change, so own is the enemy's side after the swap.
        var (own, other) = (simulator.attackerController, simulator.defenderController);
        // Must be read before the change of sides, which gives the controller another village.
        var village = own.selectedVillage;
        (own.simulatorSide!.metallurgyBonus, own.simulatorSide.population, other.simulatorSide!.wallLevel) = (0.08f, 1234, 12);
        simulator.ReversePlayerRole();
        // What was set for the attack is now found in the defence, and the wall of 12 in turn on
        // the attacking side.
        Assert.Equal((0.08f, 1234, village), (other.simulatorSide.metallurgyBonus, other.simulatorSide.population, other.selectedVillage));
        Assert.Equal((0, 12), (own.simulatorSide.metallurgyBonus, own.simulatorSide.wallLevel));
    }

    [Fact]
    public void A_defence_is_tried_out_again_with_the_walls_of_the_village_that_was_attacked()
    {
        var attacked = OwnVillage.CollectionGetFromOwnPlayerVillages().Last();
        // Raises the level in the world without telling the client, so 13 can only reach the page
        // if the simulator fetches the village that was attacked.
        client.World.With(world => world.FindVillage(attacked.id)!.Buildings.First(static building => building.Type == Rules.BuildingTypes.Residence).Level = 13);
        var foe = client.World.With(static world => world.State.Villages.First(village => village.PlayerId != world.Human.Id && village.People > 600));
        // Loads the enemy's village, so that the report below can refer to it and its people are
        // known.
        client.Wait(Village.PromiseGet(foe.Id));
        var report = new RaidReport { attacker = new() { village = Village.Get(foe.Id) }, defender = new() { playerData = new() { id = OwnPlayer.Get().id }, village = Village.Get(attacked.id) } };
        // Takes the player's path, from the options of a report to the simulator, which fills the
        // controller that this test already holds.
        client.Opener.ShowPopup<ReportMoreOptionsPopupController>(DetailWindows.ReportMoreOptionsPopup, popup => popup.Setup(report))!.OpenCombatSimulator();
        client.Run(seconds: 1);
        // The residence arrives in palaceLevel, which serves both buildings.
        Assert.Equal((13, attacked.id), (simulator.defenderController.simulatorSide!.palaceLevel, simulator.defenderController.selectedVillage!.id));
        Assert.Equal(foe.People, simulator.attackerController.simulatorSide!.population);
    }

    /// <summary>The player may read of it in any of his villages.</summary>
    [Fact]
    public void An_attack_is_tried_out_again_with_the_smithy_of_the_village_that_fought()
    {
        var home = OwnVillage.CollectionGetFromOwnPlayerVillages().Last();
        // Index 1 in the world is the unit that the report calls t2. The level is set for the last
        // own village, while the client is told nothing of it.
        client.World.With(world => world.FindVillage(home.id)!.UnitLevels[1] = 13);
        var report = new RaidReport
        {
            attacker = new() { playerData = new() { id = OwnPlayer.Get().id }, village = Village.Get(home.id) },
            attackerTroop = new() { tribeId = home.tribeId, units = new() { t2 = 30 } },
        };
        client.Opener.ShowPopup<ReportMoreOptionsPopupController>(DetailWindows.ReportMoreOptionsPopup, popup => popup.Setup(report))!.OpenCombatSimulator();
        client.Run(seconds: 1);
        Assert.Equal((30, 13), (Attacker.troopAmounts!.GetUnitAmount(2), Attacker.troopAmounts.GetUnit(2)!.unitLevel));
    }

    [Fact]
    public void Wall_and_residence_are_as_the_scouts_saw_them()
    {
        var target = client.World.With(static world => world.State.Villages.First(village => village.PlayerId != world.Human.Id));
        var report = new ScoutingReport();
        // Building type 25 must end up as palaceLevel and 33 as wallLevel; the different levels, 3
        // and 5, would reveal a mix-up.
        report.Fill<ScoutingReportDTO>("""{"buildings":[{"buildingTypeId":25,"level":3},{"buildingTypeId":33,"level":5}]}""");
        report.defender = new() { village = Village.Get(target.Id) };
        client.Opener.ShowPopup<ReportMoreOptionsPopupController>(DetailWindows.ReportMoreOptionsPopup, popup => popup.Setup(report))!.OpenCombatSimulator();
        client.Run(seconds: 1);
        var side = simulator.defenderController.simulatorSide!;
        Assert.Equal((5, 3), (side.wallLevel, side.palaceLevel));
    }

    [Fact]
    public void Whoever_removes_the_troops_keeps_his_smithy_and_his_village()
    {
        client.World.With(static world => world.VillagesOf(world.Human).First().UnitLevels[0] = 4);
        // Level 4 exists only in the world until the village is fetched. Setup comes after it, so
        // that the simulator fills its page from the new data.
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        simulator.Setup();
        client.Run(seconds: 1);
        var side = simulator.attackerController.simulatorSide!;
        // Kept before clearing, as the test compares the page with its own earlier values.
        var (people, power) = (side.population, side.metallurgyBonus);
        Attacker.hero!.ToggleEnabled();
        client.Tap("combatSimulator_clear");
        // Clearing sets the troops to 0 and takes out the hero who was switched on just before.
        Assert.Equal((0, true, false), (Attacker.troopAmounts!.GetTotalAmount(), Attacker.allAmountsZero, Attacker.hero.enabled));
        Assert.Equal((4, people, power), (Attacker.troopAmounts.GetUnit(1)!.unitLevel, side.population, side.metallurgyBonus));
    }

    [Fact]
    public void The_hero_is_as_strong_as_in_his_own_window_and_lends_nothing_to_the_enemy()
    {
        var power = OwnHero.GetFromOwnPlayerHero().attributes![0];
        // Makes sure that the items add something; with 0 the comparisons below would not notice
        // if they were forgotten.
        Assert.True(power.valueOfItems > 0);
        Assert.Equal((int)power.value, Attacker.hero!.shownStrength);
        // His helmet has no place on the page, and counts in the battle all the same.
        Attacker.hero.ToggleEnabled();
        // With no metallurgy bonus and no troops, the attacker's strength in the statistics is the
        // hero's alone and can be compared with his own window.
        simulator.attackerController.simulatorSide!.metallurgyBonus = 0;
        Attacker.troopAmounts!.Clear(setEverythingToZero: true);
        client.Wait(simulator.Simulate());
        var result = Window<CombatSimulatorResultController>(DetailWindows.CombatSimulatorResultPopup);
        Assert.Equal((int)power.value, ((RaidReport)result.report!).statistics!.attacker!.strength);
        result.Hide();
        // Also with the troops of a report.
        simulator.SetupTroops(Role.Attacker, Troops((int)Attacker.tribeId, (1, 5)), includeHero: true);
        Assert.Equal((int)power.value, Attacker.hero.shownStrength);

        simulator.Setup(CombatSimulatorParticipant.Role.Defender, TribeId.Romans);
        // Now the player defends, so the attacker's hero is a stranger: he has the basic strength
        // of 100 and no points of his own, while the player's values move to the defender.
        Assert.Equal((100, 0, 0), (Attacker.hero!.shownStrength, Attacker.hero.strength, Attacker.hero.offPoints));
        Assert.Equal((int)power.value, Defender.hero!.shownStrength);
    }

    /// <summary>Where only troops are known, the battle looks easier than it is.</summary>
    [Fact]
    public void Whoever_attacks_a_village_is_asked_for_its_wall()
    {
        const string Missing = "Wall and residence are not in it: set them below.";
        simulator.Setup();
        Assert.False(IsAsked());
        var target = client.World.With(static world => world.State.Villages.First(village => village.PlayerId != world.Human.Id));
        simulator.SetupWithMapCell(CellAt(target.X, target.Y));
        Assert.True(IsAsked());
        // One of the two levels is enough to end the question; the wall is still not set.
        simulator.defenderController.simulatorSide!.palaceLevel = 3;
        Assert.False(IsAsked());
        // For the player's own village nothing is asked, even with the levels reset to the state
        // that brought up the question for a foreign one.
        simulator.SetupWithMapCell(CellAt(OwnVillage.GetCurrent()!.x, OwnVillage.GetCurrent()!.y));
        simulator.defenderController.ResetVillageLevels();
        Assert.False(IsAsked());

        bool IsAsked()
        {
            client.Run(seconds: 0.2);
            return client.Shown<Label>().Any(static label => label.Text == Missing);
        }
    }

    [Fact]
    public void A_dead_hero_stays_out_and_says_so()
    {
        // Without troops the hero is the only one who can fight, so the button depends on him
        // alone: it works while he lives and is blocked once his health is 0.
        Attacker.troopAmounts!.Clear(setEverythingToZero: true);
        Attacker.SetTroops(Attacker.troopAmounts, includeHero: true);
        client.Run(seconds: 0.2);
        Assert.True(Simulate().Interactable);
        Attacker.hero!.health = 0;
        client.Run(seconds: 0.2);
        client.Program.Find("Dead: can't fight");
        Assert.False(Simulate().Interactable);

        // Finds the button again at each call, and fails unless exactly one is shown.
        Button Simulate() => client.Shown<Button>().Single(static button => button.Text == "Simulate");
    }

    [Fact]
    public void Another_village_fights_with_the_troops_that_it_has_now()
    {
        var other = OwnVillage.CollectionGetFromOwnPlayerVillages().Last();
        // The assignment returns the new total, which With passes on. The client is not told, so
        // choosing the village has to load its troops.
        var there = client.World.With(world => world.FindVillage(other.id)!.Troops[0] += 70);
        simulator.attackerController.UpdateVillage(new(other.id, other.nameDecoded, icon: null));
        client.Run(seconds: 1);
        Assert.Equal(there, Attacker.troopAmounts!.GetUnitAmount(1));
    }

    [Fact]
    public void Animals_are_raided_and_own_villages_defended()
    {
        // Goes through the cells by id until one is an oasis that nobody holds and that has
        // animals. The sequence is lazy, so the search stops at the first match.
        var spot = client.World.With(static world => Enumerable.Range(1, 9000).Select(world.Terrain.ById)
            .First(cell => !world.State.Oases.Exists(taken => taken.CellId == cell.Id) && world.OasisAt(cell) is { } oasis && world.Wilderness.Animals(oasis).Sum() > 0));
        simulator.SetupWithMapCell(CellAt(spot.X, spot.Y));
        Assert.Equal((TribeId.Nature, AttackType.Raid, Role.Attacker), (Defender.tribeId, simulator.attackType, simulator.yourRole));
        Assert.True(Defender.troopAmounts!.GetTotalAmount() > 0);
        // From them nobody escapes after a defeat.
        client.Wait(simulator.Simulate());
        Assert.False(Window<CombatSimulatorResultController>(DetailWindows.CombatSimulatorResultPopup).isRaid);

        var home = OwnVillage.GetCurrent()!;
        simulator.SetupWithMapCell(CellAt(home.x, home.y));
        // A cell of one's own turns the roles round: the player defends, and there is no target to
        // send troops to.
        Assert.Equal((Role.Defender, TribeId.Romans, null), (simulator.yourRole, Attacker.tribeId, simulator.targetVillage));
        // The enemy has neither the troops nor the things of the player.
        Assert.Equal((0, 0), (Attacker.troopAmounts!.GetTotalAmount(), Attacker.selectedWeapon));
        Assert.Equal(home.troops!.ownTroopsAtTown!.units!.t1, Defender.troopAmounts!.GetUnitAmount(1));
        Assert.True(simulator.defenderController.simulatorSide!.isPlayer);
    }

    [Fact]
    public void The_player_changes_sides_and_back()
    {
        simulator.SetupTroops(Role.Defender, Troops((int)TribeId.Nature, (3, 5)), includeHero: false);
        simulator.AddReinforcement(TribeId.Gauls);
        var (mine, wall) = (Attacker, simulator.attackerController.simulatorSide!.wallLevel);
        client.Program.TapText("Change sides");
        client.Run(seconds: 0.3);
        // The same object has to move to the other side, not a copy of its values.
        Assert.Same(mine, Defender);
        // The player's wall moves with him, and the defence still has two participants: the Gauls
        // who help stay with the defence when the sides change.
        Assert.Equal((Role.Defender, wall, 2), (mine.role, simulator.defenderController.simulatorSide!.wallLevel, simulator.defenderController.simulatorSide.participants!.Count));
        // Animals never attack.
        Assert.Equal((TribeId.Romans, 5), (Attacker.tribeId, Attacker.troopAmounts!.GetUnitAmount(3)));

        simulator.ReversePlayerRole();
        Assert.Same(mine, Attacker);
        Assert.True(simulator.attackerController.simulatorSide.isPlayer);
        Assert.False(simulator.defenderController.simulatorSide.isPlayer);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void Troops_change_only_when_the_player_confirms()
    {
        var before = Attacker.troopAmounts!.GetUnitAmount(2);
        var popup = OpenTroops();
        popup.Hide();
        // Amount and level were already changed in the popup, yet hiding it must leave the page as
        // it was.
        Assert.Equal(before, Attacker.troopAmounts.GetUnitAmount(2));

        OpenTroops().Confirm();
        // The amount is taken over as typed, while the level 30 that was asked for ends at the
        // highest, 20.
        Assert.Equal((70_000, 20), (Attacker.troopAmounts.GetUnitAmount(2), Attacker.troopAmounts.GetUnit(2)!.unitLevel));

        // Opens the selection for unit 2 and changes amount and level without confirming, so that
        // the caller decides between Hide and Confirm.
        CombatSimulatorTroopSelectionController OpenTroops()
        {
            Attacker.OpenTroopSelection(TroopInfo.GetUniqueIdForTroops((int)Attacker.tribeId, 2));
            var opened = Window<CombatSimulatorTroopSelectionController>(DetailWindows.CombatSimulatorTroopSelection);
            client.Run(seconds: 0.3);
            Assert.Equal((2, true), (opened.UnitsSelection.selectedUnitInfo!.tid, opened.defaultTroopsAvailable));
            opened.UnitsSelection.selectedAmount = 70_000;
            opened.ChangeLevel(30);
            return opened;
        }
    }

    [Fact]
    public void Nobody_types_more_troops_than_can_be_counted()
    {
        Attacker.OpenTroopSelection(TroopInfo.GetUniqueIdForTroops((int)Attacker.tribeId, 1));
        var troops = Window<CombatSimulatorTroopSelectionController>(DetailWindows.CombatSimulatorTroopSelection);
        // Two units are needed, because each amount alone still fits. Added as plain int, twice
        // 2,147,483,647 would wrap round to -2.
        foreach (var unit in troops.UnitsSelection.selectableAmounts!.selectableUnits.Take(2))
        {
            troops.UnitsSelection.SelectTroop(unit);
            troops.UnitsSelection.selectedAmount = int.MaxValue;
            client.Run(seconds: 0.3);
        }

        // The sum and the carrying capacity stop at the highest int instead of turning negative,
        // and so does the total after confirming.
        Assert.Equal((int.MaxValue, int.MaxValue), (troops.UnitsSelection.chosenAmount, troops.UnitsSelection.chosenCarry));
        troops.Confirm();
        client.Run(seconds: 0.3);
        Assert.Equal(int.MaxValue, Attacker.troopAmounts!.GetTotalAmount());
        simulator.SetupTroops(Role.Defender, Troops((int)TribeId.Gauls, (1, int.MaxValue), (2, int.MaxValue)), includeHero: false);
        client.Tap("combatSimulator_simulate");
        client.Tap("combatSimulator_applyLosses");
        // Some must have fallen, and the number of survivors must not have become negative on the
        // way through request, report and applied losses.
        Assert.InRange(Defender.troopAmounts!.GetUnitAmount(1), 0, int.MaxValue - 1);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void Whoever_has_closed_it_is_not_shown_how_the_battle_ends()
    {
        Attacker.SetTroops(Troops((int)Attacker.tribeId, (1, 5)), includeHero: false);
        client.Run(seconds: 0.2);
        // Has to be set before the tap, so that the answer is still on its way when the simulator
        // is closed.
        client.World.AnswerAfter(seconds: 1);
        client.Program.TapText("Simulate");
        // Shows that the request had left before Escape; otherwise no popup could have been
        // expected anyway.
        Assert.NotEmpty(client.World.Received("combatSimulator"));
        client.Program.Press(Key.Escape);
        // Four seconds are well beyond the delay of one, so a late popup would have appeared by
        // the check.
        client.Run(seconds: 4);
        Assert.Empty(client.Windows.OpenWindows);
    }

    [Fact]
    public void Weapons_are_not_offered_to_whoever_has_closed_it()
    {
        Attacker.SetTribe(TribeId.Gauls);
        Attacker.hero!.ToggleEnabled();
        client.World.AnswerAfter(seconds: 1);
        // Done does not wait for the answer, so the simulator is hidden in the next line while the
        // weapons are still being loaded.
        simulator.attackerController.SetupAndOpenItemSelection(HeroInventoryItem.HeroItemCategory.Weapon, 0).Done();
        simulator.Hide();
        client.Run(seconds: 4);
        Assert.Empty(client.Windows.OpenWindows);
    }

    [Fact]
    public void A_hero_fights_with_what_he_is_given()
    {
        Attacker.SetTribe(TribeId.Gauls);
        Attacker.hero!.ToggleEnabled();
        simulator.attackerController.SetupAndOpenItemSelection(HeroInventoryItem.HeroItemCategory.Weapon, 0).Done();
        client.Run(seconds: 0.3);
        var list = simulator.attackerController.popupSelection;
        // The Gauls' list starts with the choice of no weapon and then has one heading per unit,
        // with none for unit 23.
        Assert.Equal(["none", "truppen.tid21", "truppen.tid22", "truppen.tid24", "truppen.tid25", "truppen.tid26"], list.options.Select(static option => option.titleTranslateKey));
        // Nobody can fold them.
        Assert.DoesNotContain(client.Shown<Icon>(), static icon => icon.Source is "glyphs/up" or "glyphs/down");
        list.SelectOptionWithValue(33);
        simulator.attackerController.UpdateBag(112, 4);
        // Weapon 33 comes with quality 3 without a separate choice.
        Assert.Equal((33, 3), (Attacker.selectedWeapon, Attacker.selectedWeaponQuality));

        var force = simulator.attackerController.simulatorSide!.ConvertToApiAttacker(AttackType.Raid).Forces![0];
        // Checks what would be sent: the weapon, the bag with its item and amount, and the hero
        // himself, who is counted as one unit in T11.
        Assert.Equal((33, 112, 4, 1), (force.Hero!.SelectedItems!.RightHand!.ItemTypeId, force.Hero.SelectedItems.Bag!.ItemTypeId, force.Hero.SelectedItems.Bag.Amount, force.Troops!.Amounts!.T11));
        Assert.Null(force.CatapultTargets);

        // Another tribe has other weapons, and some have no hero.
        Attacker.SetTribe(TribeId.Natives);
        Assert.Equal((0, false), (Attacker.selectedWeapon, Attacker.hero.enabled));
    }

    /// <summary>
    /// Strong text becomes bold, and the class for losses adds the red colour inside it. Entities
    /// are decoded, but an encoded less-than sign turns into the character U+E03C, so that a tag
    /// written as text, such as the one before Hill, is shown and not obeyed.
    /// </summary>
    [Theory]
    [InlineData("The wall holds.", "The wall holds.")]
    [InlineData("Lost <strong class=\"negative\">-3</strong> &amp; <strong class=\"negative\">-4</strong>", "Lost <b><color=#A51D16>-3</color></b> & <b><color=#A51D16>-4</color></b>")]
    [InlineData("<strong>Orrin</strong> fled to &lt;b&gt;Hill", "<b>Orrin</b> fled to \uE03Cb>Hill")]
    public void Strong_words_in_a_text_are_bold_and_losses_red(string sent, string shown) => Assert.Equal(shown, CombatSimulatorResultController.DecodeBrowserHtmlStyles(sent));

    /// <summary>
    /// Units are numbered from 1, as in the client, and those not named stay at 0. The tribe must
    /// be that of the participant who gets the troops, which is why callers pass his tribeId.
    /// </summary>
    private static TroopAmounts Troops(int tribe, params (int Unit, int Amount)[] units)
    {
        var troops = new TroopAmounts(tribe, filterZero: false, includeHero: false);
        foreach (var (unit, amount) in units)
            troops.SetUnitAmount(tribe, unit, amount);
        return troops;
    }

    /// <summary>
    /// Asks for the cell and lets a second pass, so that its data can arrive before the simulator
    /// is set up with it.
    /// </summary>
    private MapCell CellAt(int x, int y)
    {
        var cell = MapCell.Get(new Coordinate { x = x, y = y });
        client.Run(seconds: 1);
        return cell;
    }

    /// <summary>
    /// Finds a window by its id among those created so far. IsType demands exactly the type T, so a
    /// derived controller fails too.
    /// </summary>
    private static T Window<T>(DetailWindows id) where T : DetailWindowController =>
        Assert.IsType<T>(StageServiceProvider.Get<IWindowsService>().InstantiatedWindows[id]);
}
