/*
 * Drives the academy and smithy pages through a simulated client and checks what they offer,
 * refuse and explain. A test usually sets up the village inside client.World.With, lets the client
 * fetch it again where the page depends on it, opens the page with Open and then taps or calls the
 * controller. Results are read from the controller, from the shown labels and buttons, or from the
 * world itself. Changes to the world reach the page only through an answer, so the order of
 * change, fetch and check matters.
 */
using DODezade.UIComponents.Windows.AcademyWindow;
using DODezade.UIComponents.Windows.Barracks;
using DODezade.UIComponents.Windows.SmithyWindow;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Military;

// What the academy and the smithy work on.
public sealed partial class TrainingTests
{
    [Fact]
    public void The_academy_judges_the_unit_that_was_just_chosen()
    {
        // With no study under way, the button depends only on whether the chosen unit can be
        // researched.
        client.World.With(static world => world.State.Villages.ForEach(static village => village.Studies.Clear()));
        var page = Open<AcademyResearchTabController>(DetailWindows.Academy);
        // The list is walked twice, so the first unit is also chosen right after the last one and
        // nothing may linger from the choice before. ToArray fixes the order before the first tap.
        foreach (var unit in page.selectableAmounts!.selectableUnits.Concat(page.selectableAmounts.selectableUnits).ToArray())
        {
            client.Program.TapText(Translate.DoTranslate(unit.info!.translateKey));
            Assert.Equal((unit.info.tid, !unit.info.researchAvailable), (page.selectedUnitInfo!.tid, page.researchButtonDisabled));
        }
    }

    /// <summary>
    /// Follows one study from the order to its end, with the list of studies open when it ends.
    /// </summary>
    [Fact]
    public void The_academy_researches_one_unit_at_a_time()
    {
        client.World.With(static world => world.State.Villages.ForEach(static village => village.Studies.Clear()));
        var page = Open<AcademyResearchTabController>(DetailWindows.Academy);
        // The page chooses a unit by itself on opening. If that one can't be researched, only the
        // disabled button is left to check.
        if (page.selectedUnitInfo is not { researchAvailable: true } unit)
        {
            Assert.True(page.researchButtonDisabled);
            return;
        }

        page.ResearchUnit().Done();
        client.Run(seconds: 2);
        Assert.Equal(unit.tid, page.academyInfo!.unitInDevelopment!.id);
        Assert.True(page.researchButtonDisabled);
        Assert.Contains(page.Node.GetInChildren<Label>(), static label => label.Text == "at work");

        page.ShowResearch();
        client.Run(seconds: 1);
        // The study now ends in two seconds, well within the ten that are run below. The forced
        // refresh then tells the client about the new end.
        client.World.With(static world => world.State.Villages.ForEach(village => village.Studies.ForEach(study => study.EndsAt = world.Now + 2)));
        Academy.GetFromOwnVillageAcademy(forceRefresh: true, OwnVillage.GetCurrent()!.id);
        client.Run(seconds: 10);
        // Nobody closes the list here. It has to close itself once its last study has ended.
        Assert.False(client.Windows.InstantiatedWindows[DetailWindows.ResearchListPopup].IsRunning);
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>
    /// Fresh answers about the academy and the village must not move the choice to another unit.
    /// </summary>
    [Fact]
    public void A_locked_unit_stays_chosen_while_the_player_reads_what_it_needs()
    {
        var page = Open<AcademyResearchTabController>(DetailWindows.Academy);
        var locked = page.selectableAmounts!.selectableUnits.Last(static unit => !unit.info!.researchAvailable);
        client.Program.TapText(Translate.DoTranslate(locked.info!.translateKey));
        // Each round brings both answers anew, so the choice has to outlive repeated updates and
        // not just the first.
        for (var answers = 0; answers < 3; answers++)
        {
            Academy.GetFromOwnVillageAcademy(forceRefresh: true, OwnVillage.GetCurrent()!.id);
            client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id, forceFetch: true));
            client.Run(seconds: 5);
        }

        Assert.Equal((locked.info.tid, locked.info.tid), (page.selectedUnitInfo!.tid, page.selectedUnit!.info!.tid));
    }

    /// <summary>
    /// The barracks and the smithy must tell a unit that is being researched from one that is
    /// merely unknown.
    /// </summary>
    [Fact]
    public void Whoever_wants_to_train_what_is_being_researched_reads_when_it_is_ready()
    {
        client.World.With(static world =>
        {
            var home = world.VillagesOf(world.Human).First();
            home.Studies.Clear();
            // Levels are counted from index 0 and units from 1, so these are units 1 and 2. A
            // level of -1 means not yet researched. Only unit 2 gets a study, which lasts 600
            // seconds and can't end during the test.
            home.UnitLevels[0] = home.UnitLevels[1] = -1;
            home.Studies.Add(new() { Id = world.NextId(), Unit = 2, StartsAt = world.Now, EndsAt = world.Now + 600 });
        });
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id, forceFetch: true));
        client.Wait(Academy.PromiseGetFromOwnVillageAcademy(OwnVillage.GetCurrent()!.id, forceFetch: true));
        var page = Open<UnitsTrainingTabController>(DetailWindows.Barracks);
        // Each unit must show its own text and not the other one: unit 1 is sent to the academy,
        // unit 2 reads when it will be ready.
        foreach (var (unit, isUnderResearch) in new[] { (1, false), (2, true) })
        {
            page.SelectTroop(page.selectableAmounts!.GetUnit(unit)!);
            client.Run(seconds: 0.5);
            Assert.Equal(isUnderResearch, client.Shown<Label>().Any(static label => label.Text.StartsWith("The academy is researching this. It will be ready in ", StringComparison.Ordinal)));
            Assert.Equal(!isUnderResearch, client.Shown<Label>().Any(static label => label.Text == "Research this in the academy first."));
        }

        Open<SmithyResearchTabController>(DetailWindows.Smithy);
        client.Run(seconds: 1);
        // Tiles count from 0, so this is unit 2, the one under research.
        client.Tap(client.Shown<Tile>().ElementAt(1));
        Assert.StartsWith("The academy is researching this.", client.Shown<Button>().Last().Reason, StringComparison.Ordinal);
    }

    [Fact]
    public void The_smithy_says_how_much_stronger_a_unit_becomes()
    {
        client.World.With(static world =>
        {
            var home = world.VillagesOf(world.Human).First();
            home.Studies.Clear();
            home.UnitLevels[1] = 8;
        });
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        Open<SmithyResearchTabController>(DetailWindows.Smithy);
        client.Run(seconds: 1);
        client.Tap(client.Shown<Tile>().ElementAt(1));
        // Swordsmen attack with 51, and a level adds 1.5 %.
        client.Program.Find("57.12");
        // The gain is taken from the base value and isn't compounded: 51 × (1 + 8 × 0.015) = 57.12
        // at level 8, and 51 × 1.135 = 57.885 at level 9, shown as 57.88.
        client.Program.Find("57.88");
    }

    /// <summary>
    /// Stock and crop are short in all three cases, so the cases also fix which reason wins:
    /// missing research comes before a low smithy, and that before missing resources.
    /// </summary>
    [Theory]
    [InlineData(true, 0, "Research this in the academy first.")]
    [InlineData(false, 20, "Upgrade the smithy first.")]
    [InlineData(false, 0, "You lack resources, and this village eats all the crop that it grows.")]
    public void The_smithy_says_what_it_lacks(bool isUnknown, int level, string reason)
    {
        // The number in level only switches: above 0 the smithy gets level 5, no higher than the
        // unit's own 5, otherwise level 10, which leaves room for an upgrade.
        client.World.With(world =>
        {
            var home = world.VillagesOf(world.Human).First();
            home.Studies.Clear();
            home.Stock = [10, 10, 10, 10];
            home.Troops[0] = 9000;
            (home.UnitLevels[1], home.Buildings.Find(static building => building.Type == Rules.BuildingTypes.Smithy)!.Level) = (isUnknown ? -1 : 5, level > 0 ? 5 : 10);
        });
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        Open<SmithyResearchTabController>(DetailWindows.Smithy);
        client.Run(seconds: 1);
        client.Tap(client.Shown<Tile>().ElementAt(1));
        Assert.Equal(reason, client.Shown<Button>().Last().Reason);
    }

    /// <summary>A catapult takes more than the academy.</summary>
    [Fact]
    public void The_smithy_names_every_building_that_an_unknown_unit_needs()
    {
        client.World.With(static world =>
        {
            var home = world.VillagesOf(world.Human).First();
            home.Studies.Clear();
            home.UnitLevels[7] = -1;
        });
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        var page = Open<SmithyResearchTabController>(DetailWindows.Smithy);
        client.Run(seconds: 1);
        client.Tap(client.Shown<Tile>().ElementAt(7));
        var needs = page.selectedUnitInfo!.researchRequiredBuildings!.Single().requiredBuildings!.Select(static building => Translate.DoTranslate($"allgemein.gid{building.buildingTypeId}")).ToList();
        // With a single building the check below would not show that all of them are named.
        Assert.True(needs.Count > 1);
        Assert.All(needs, need => Assert.Contains(page.Node.Says(), text => text.StartsWith(need, StringComparison.Ordinal)));
        // Going to another unit must take the list of needs away again.
        client.Tap(client.Shown<Tile>().First());
        Assert.DoesNotContain(Translate.DoTranslate("unitInfo_researchPrerequisites"), page.Node.Says());
    }

    /// <summary>
    /// Turns the client's own list of known units round in place, then expects the window to sort
    /// it.
    /// </summary>
    [Fact]
    public void The_academy_lists_units_by_their_number_however_they_come()
    {
        var known = OwnVillage.GetCurrent()!.researchedUnits!;
        var turned = Enumerable.Reverse(known).ToList();
        known.Clear();
        turned.ForEach(known.Add);
        var window = (AcademyWindowController)client.Open(DetailWindows.Academy);
        Assert.Equal(window.allUnits.selectableUnits.Select(static unit => unit.info!.tid).Order(), window.allUnits.selectableUnits.Select(static unit => unit.info!.tid));
        // The source must still be turned round. Otherwise the check above would pass without any
        // sorting in the window.
        Assert.NotEqual(1, known[0].id);
    }

    [Fact]
    public void The_smithy_improves_the_chosen_unit()
    {
        var village = client.World.With(static world =>
        {
            var home = world.VillagesOf(world.Human).First();
            home.Studies.Clear();
            home.Stock = [20_000, 20_000, 20_000, 20_000];
            return home;
        });
        Open<SmithyResearchTabController>(DetailWindows.Smithy);
        client.Run(seconds: 1);
        client.Tap(client.Shown<Tile>().ElementAt(1));
        client.Agree();
        // The second tile must have ordered unit 2, and nothing else may have been started.
        Assert.Equal(2, client.World.With(_ => Assert.Single(village.Studies).Unit));
    }

    [Fact]
    public void The_smithy_improves_a_unit_by_one_level()
    {
        var page = Open<SmithyResearchTabController>(DetailWindows.Smithy);
        // The world may begin with orders in the smithy. The button has to be disabled exactly
        // when there are some.
        var orders = page.smithy!.unitsUnderResearch?.Count ?? 0;
        Assert.Equal(page.researchButtonDisabled, orders > 0);
        // Both are read before the order, because the offered level moves on with it: if 3 was
        // offered, the order leads to 3 and the page then offers 4.
        var (unit, level) = (page.selectedUnitInfo!.tid, page.nextLevelForSelectedUnit);
        page.UpgradeUnit().Done();
        client.Run(seconds: 2);
        Assert.Contains(page.smithy.unitsUnderResearch!, order => order.id == unit && order.upgradeToLevel == level);
        Assert.Equal(level + 1, page.nextLevelForSelectedUnit);
    }

    [Fact]
    public void An_improvement_that_has_just_ended_is_not_offered_again()
    {
        client.World.With(static world => world.State.Villages.ForEach(static village => village.Studies.Clear()));
        var page = Open<SmithyResearchTabController>(DetailWindows.Smithy);
        var (unit, next) = (page.selectedUnitInfo!.tid, page.nextLevelForSelectedUnit);
        page.UpgradeUnit().Done();
        client.Run(seconds: 1);
        client.World.With(static world => world.State.Villages.ForEach(village => village.Studies.ForEach(study => study.EndsAt = world.Now + 3)));
        Smithy.GetFromOwnVillageSmithy(forceRefresh: true, OwnVillage.GetCurrent()!.id);
        // Frames are run one at a time, since a wrong offer might stand for a single frame between
        // the end of the order and the arrival of the new level.
        for (var frame = 0; frame < 900; frame++)
        {
            client.Program.Frame();
            // Once the order is gone, the page may either block the button or offer the level
            // after the finished one, but not the finished one again.
            if (page.smithy!.unitsUnderResearch!.Count == 0 && page.selectedUnitInfo?.tid == unit)
                Assert.True(page.researchButtonDisabled || page.nextLevelForSelectedUnit == next + 1);
        }

        Assert.Equal(next + 1, page.nextLevelForSelectedUnit);
    }
}
