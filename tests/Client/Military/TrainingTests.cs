/*
 * Checks how troops, traps, settlers and the wounded are ordered, paid for and finished on the
 * training pages of a simulated client. Tests prepare the village in the world, fetch it into the
 * client, open a page and then act by taps, by typing or on the controller directly. Time passes
 * only as the client is run, so each run length decides whether an answer or a finished unit has
 * arrived before the check. Most pages are opened through Open, which goes to tab 1, while the
 * residence tests choose their tab themselves.
 */
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.Barracks;
using DODezade.UIComponents.Windows.Residence;
using DODezade.UIComponents.Windows.TrapperWindow;
using Velmora.LocalWorld.Simulation.Military;
using Velmora.Screens.Kit;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace Velmora.Tests.Client.Military;

public sealed partial class TrainingTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each test case, so each gets its own client,
    /// which Dispose ends afterwards.
    /// </summary>
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Chosen_soldiers_go_into_training_and_are_chosen_again_next_time()
    {
        var page = Open<UnitsTrainingTabController>(DetailWindows.Barracks);
        // The last fitting unit is taken, so that the check after reopening can tell a remembered
        // choice from a default one. More than 2 must be possible, as 2 are ordered.
        var other = page.selectableAmounts!.selectableUnits.Last(static unit => unit.info!.amount > 2);
        page.SelectTroop(other);
        // Read before an amount is chosen, when the page names the costs of one man. Choosing 2
        // must double them.
        var costOfOne = page.resourcesToTrainCosts.wood;
        var before = page.batches.Count;
        page.selectedAmount = 2;
        Assert.Equal(2 * costOfOne, page.resourcesToTrainCosts.wood);
        client.Run(seconds: 0.2);
        client.Program.TapText("Train 2");
        client.Run(seconds: 2);

        Assert.Single(client.World.Received("building"));
        Assert.Equal(before + 1, page.batches.Count);
        // A new batch goes to the end of the list.
        Assert.Equal((2, other.info!.tid), (page.batches[^1].unitsLeft, page.batches[^1].troopInfo!.tid));
        Assert.Equal(0, page.selectedAmount);

        // Opening the page again must bring back the unit that was trained last.
        page.OnOpen(1);
        Assert.Equal(other.info.tid, page.selectedUnitInfo!.tid);
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>
    /// Two batches of three wait in the queue, but only the one being worked on can name its next
    /// man.
    /// </summary>
    [Fact]
    public void The_first_of_several_batches_says_when_its_next_man_is_ready()
    {
        client.World.With(static world =>
        {
            var home = world.VillagesOf(world.Human).First();
            home.Stock = [20_000, 20_000, 20_000, 20_000];
            // Batches left over from the start of the world would otherwise stand before the two
            // ordered here.
            home.Batches.Clear();
        });
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        var page = Open<UnitsTrainingTabController>(DetailWindows.Barracks);
        foreach (var _ in new[] { 1, 2 })
        {
            page.selectedAmount = 3;
            client.Run(seconds: 0.5);
            client.Tap("Train 3");
        }

        page.ShowQueue();
        client.Run(seconds: 1);
        // Single with a condition fails on none as well as on two, so the second batch must not
        // show such a line.
        Assert.Single(client.Shown<Countdown>(), static countdown => countdown.Node.Says().Any(static text => text.StartsWith("Next one ready in 00:", StringComparison.Ordinal)));
    }

    /// <summary>Only two taps in a row may be one that slipped.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.2)]
    public void Whoever_adds_one_more_between_two_quick_orders_gets_both(double answer)
    {
        Open<UnitsTrainingTabController>(DetailWindows.Barracks);
        // The places of both buttons are kept as points, so the later taps land there whatever the
        // buttons say by then.
        var plus = client.Shown<StepButton>().Last().Box.WorldRect.Center;
        client.Program.Tap(plus);
        client.Run(seconds: 0.5);
        var train = client.Program.Find("Train 1").Box.WorldRect.Center;
        client.World.AnswerAfter(answer);
        client.Program.Tap(train);
        // The wait grows with the delay, so the first answer is in before one more is added: 0.1
        // seconds without a delay, 0.3 with 0.2.
        client.Run(seconds: 0.1 + answer);
        client.Program.Tap(plus);
        client.Run(seconds: 0.1);
        client.Program.Tap(train);
        client.Run(seconds: 0.1);
        // This third tap follows the second order after 0.1 seconds with nothing added in between,
        // so it counts as a slip and must order nothing.
        client.Program.Tap(train);
        client.Run(seconds: 2);
        // Three taps on the button, two orders.
        Assert.Equal(2, client.World.Received("building").Count());
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>Nobody eats before he is ready, so those in training count, too.</summary>
    [Theory]
    [InlineData(300, 12, 24, null)]
    [InlineData(24, 0, 24, null)]
    [InlineData(16, 0, 24, "Your village would then lack 8 crop an hour.")]
    [InlineData(16, 12, 24, "Your village would then lack 20 crop an hour.")]
    [InlineData(-20, 0, 3, "Your village would then lack 23 crop an hour.")]
    public void Whoever_trains_more_than_his_fields_feed_is_told(int left, int before, int chosen, string? warning)
    {
        client.World.With(world =>
        {
            var home = world.VillagesOf(world.Human).First();
            home.Batches.Clear();
            home.Troops[0] = 0;
            // The first unit is set to zero above, so that UpkeepOf counts only the others. The
            // rest is then filled up until just the wanted balance is left: with 100 grown, 30
            // eaten and 16 to be left, 54 men are added. The check of cropBalance below confirms
            // it.
            home.Troops[0] = (int)world.Production(home).Amounts[3] - world.UpkeepOf(home) - left;
        });
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        var page = Open<UnitsTrainingTabController>(DetailWindows.Barracks);
        Assert.Equal(left, page.resources!.cropBalance);
        // The men ordered first no longer show in the chosen amount, but still count: 16 left, 12
        // in training and 24 chosen make 16 - 12 - 24 = -20, a lack of 20.
        if (before > 0)
        {
            client.Write(0, $"{before}");
            client.Tap($"Train {before}");
        }

        // With nothing chosen there is no warning, even where the village already lacks crop.
        Assert.Null(Warning());
        client.Write(0, $"{chosen}");
        Assert.Equal(warning, Warning());

        // SingleOrDefault gives null when nothing warns and throws when two texts do.
        string? Warning() => page.Node.Says().SingleOrDefault(static text => text.Contains("would then lack", StringComparison.Ordinal));
    }

    /// <summary>
    /// The answer to the first order must not clear the choice that was made while it was still on
    /// its way.
    /// </summary>
    [Fact]
    public void Who_is_chosen_next_is_not_forgotten_with_the_answer_about_those_before()
    {
        var page = Open<UnitsTrainingTabController>(DetailWindows.Barracks);
        // Both units need room for more than 10, so that neither amount is cut down by what can be
        // paid for.
        var units = page.selectableAmounts!.selectableUnits.Where(static unit => unit.info!.amount > 10).ToList();
        page.SelectTroop(units[0]);
        page.selectedAmount = 2;
        // The choice changes half a second after the order, and so before the answer, which takes
        // one second.
        client.World.AnswerAfter(seconds: 1);
        page.Train().Done();
        client.Run(seconds: 0.5);
        page.SelectTroop(units[1]);
        page.selectedAmount = 3;
        client.Run(seconds: 4);
        Assert.Equal((units[1].info!.tid, 3), (page.selectedUnitInfo!.tid, page.selectedAmount));
    }

    /// <summary>
    /// The trapper has room once the answers are in, the residence has none. Before that both must
    /// offer nothing.
    /// </summary>
    [Theory]
    [InlineData(DetailWindows.Trapper, 1, true)]
    [InlineData(DetailWindows.Residence, 2, false)]
    public void Nothing_can_be_ordered_before_it_is_known_how_many_there_may_be(DetailWindows building, int tab, bool isRoomLeft)
    {
        client.Run(seconds: 1);
        client.World.AnswerAfter(seconds: 1);
        Velmora.Screens.Shell.WindowSamples.Open(building);
        var page = (UnitsTrainingTabController)client.Windows.InstantiatedWindows[building].SetWindowTab(tab)!;
        client.Run(seconds: 0.5);
        Assert.Equal(0, Most());
        // A limit that isn't known yet must not be passed off as missing research.
        Assert.DoesNotContain(page.Node.GetInChildren<Label>(), static label => label.IsRunning && label.Text.Contains("academy", StringComparison.Ordinal));
        client.Run(seconds: 4);
        Assert.Equal(isRoomLeft, Most() > 0);

        int Most() => page.selectableAmounts!.selectableUnits.Max(static unit => unit.info!.amount);
    }

    /// <summary>
    /// Digits go straight into the amount, without a tap on the field first.
    /// </summary>
    [Fact]
    public void Whoever_opens_the_barracks_can_type_how_many()
    {
        var page = Open<UnitsTrainingTabController>(DetailWindows.Barracks);
        client.Program.Type("2");
        Assert.Equal(2, page.selectedAmount);

        // Also when a key has led to the page.
        var window = page.parentWindowController!;
        // Leaves for the first tab, so that the arrow key has a way to go back to the second.
        window.SetWindowTab(0);
        client.Run(seconds: 1);
        client.Program.Press(Key.Right);
        client.Run(seconds: 1);
        client.Program.Type("3");
        Assert.Equal((1, 3), (window.currentWindowTab, page.selectedAmount));
    }

    /// <summary>
    /// The chosen unit takes the digits, and the maximum named for another must be the same before
    /// and after that one is chosen.
    /// </summary>
    [Fact]
    public void What_is_typed_for_one_unit_takes_nothing_from_another()
    {
        var page = Open<UnitsTrainingTabController>(DetailWindows.Barracks);
        client.Program.Type("3");
        client.Program.Type("5");
        client.Run(seconds: 0.5);
        var other = page.selectableAmounts!.selectableUnits.First(unit => unit != page.selectedUnit && unit.info!.amount > 0);
        var most = Translate.DoTranslate("training_max", "amount", $"{other.info!.amount}");
        client.Program.Find(most);
        client.Program.TapText(Translate.DoTranslate(other.info.translateKey));
        client.Run(seconds: 0.5);
        client.Program.Find(most);
    }

    [Fact]
    public void The_line_of_those_in_training_opens_their_list_which_closes_when_all_are_ready()
    {
        var page = Open<UnitsTrainingTabController>(DetailWindows.Barracks);
        // Read before the order, so that the two new men can be told from those who were there.
        var atHome = page.amountAtHome;
        page.selectedAmount = 2;
        client.Run(seconds: 0.2);
        client.Program.TapText("Train 2");
        client.Run(seconds: 2);
        client.Program.TapText("2 in training");
        client.Run(seconds: 1);
        var popup = (TroopsTrainingListController)client.Windows.InstantiatedWindows[DetailWindows.TrainingTroopsList];
        Assert.Equal((true, 2), (popup.IsRunning, popup.trainingTroops.Single().unitsLeft));

        // Long enough for both men and 15 seconds more: at 60 seconds a man, 135 seconds.
        client.Run(seconds: page.timeToTrain * 2 + 15);
        Assert.Equal((false, 0, atHome + 2), (popup.IsRunning, page.unitsInTraining, page.amountAtHome));
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void Traps_are_finished_while_the_page_is_open()
    {
        var page = Open<TrapperConstructTabController>(DetailWindows.Trapper);
        var before = page.trapper!.total;
        page.selectedAmount = 2;
        client.Wait(page.Train());
        client.Run(seconds: 1);
        client.Program.Find("Your traps are being built");
        // One trap is finished per round. After the first the total has grown by 1 and 1 is left,
        // after the second by 2 and 0 are left.
        foreach (var left in new[] { 1, 0 })
        {
            Assert.Equal(left + 1, page.unitsInTraining);
            // nextReadyAt is a point in time, so the current time is taken off to get the wait.
            // Ten seconds more let the page learn of it.
            client.Run(seconds: page.nextReadyAt - GameHelper.GetTimestamp() + 10);
            Assert.Equal((before + 2 - left, left), (page.trapper.total, page.unitsInTraining));
        }
    }

    [Fact]
    public void What_the_player_has_typed_outlives_a_finished_trap_and_a_finished_healing()
    {
        // Nine wounded of units 1 and 2 leave enough for one to be healed and three more to be
        // chosen after him.
        client.World.With(static world => world.VillagesOf(world.Human).First().Wounded = [9, 9, 0, 0, 0, 0]);
        foreach (var (window, unit) in new[] { (DetailWindows.Trapper, 99), (DetailWindows.Hospital, 2) })
        {
            var page = (UnitsTrainingTabController)client.Open(window).SetWindowTab(1)!;
            client.Run(seconds: 1);
            page.SelectTroop(page.selectableAmounts!.GetUnit(unit)!);
            page.selectedAmount = 1;
            client.Wait(page.Train());
            client.Run(seconds: 1);
            Assert.Equal((1, 0), (page.unitsInTraining, page.selectedAmount));
            // Typed while the first order is still running. When that is finished, both the unit
            // and the 3 must be unchanged.
            page.selectedAmount = 3;
            client.Run(seconds: page.nextReadyAt - GameHelper.GetTimestamp() + 10);
            Assert.Equal((0, unit, 3), (page.unitsInTraining, page.selectedUnitInfo!.tid, page.selectedAmount));
        }
    }

    /// <summary>
    /// The page stays open while the trapper grows, so its capacity has to follow the fetched
    /// village.
    /// </summary>
    [Fact]
    public void A_higher_trapper_has_room_for_more_traps_at_once()
    {
        var page = Open<TrapperConstructTabController>(DetailWindows.Trapper);
        var before = page.capacity;
        client.World.With(static world => world.VillagesOf(world.Human).First().Buildings.First(static building => building.Type == Velmora.Rules.BuildingTypes.Trapper).Level++);
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        client.Run(seconds: 0.1);
        Assert.True(page.capacity > before);
    }

    /// <summary>
    /// Level 10 has a single slot, and each slot has room for three settlers.
    /// </summary>
    [Fact]
    public void A_residence_whose_places_are_taken_trains_no_settlers_and_says_so()
    {
        client.World.With(static world =>
        {
            var village = world.VillagesOf(world.Human).First();
            village.Buildings.First(static building => building.Type == Velmora.Rules.BuildingTypes.Residence).Level = 10;
            village.Troops[9] = 0;
        });
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        var page = client.Open(DetailWindows.Residence).SetWindowTab<ResidenceTrainingTabController>()!;
        client.Run(seconds: 1);
        var taken = Expansion.GetFromOwnVillageExpansion(OwnVillage.GetCurrent()!.id).slots!.Count;
        page.SelectTroop(page.selectableAmounts!.GetUnit(10)!);
        // Works for whatever the world starts with: no slot taken gives (false, 3), one taken
        // gives (true, 0). Math.Max keeps more than one from going below zero.
        Assert.Equal((taken >= 1, Math.Max(0, 3 * (1 - taken))), (page.noMorePossible, Math.Min(3, page.selectedUnitInfo!.amount)));
    }

    /// <summary>
    /// Level 20 opens the second slot, which the open page must notice without being opened again.
    /// </summary>
    [Fact]
    public void Settlers_can_be_trained_as_soon_as_the_residence_is_high_enough()
    {
        SetResidence(19);
        var page = client.Open(DetailWindows.Residence).SetWindowTab<ResidenceTrainingTabController>()!;
        client.Run(seconds: 1);
        page.SelectTroop(page.selectableAmounts!.GetUnit(10)!);
        Assert.Equal((true, 0), (page.noMorePossible, page.selectedUnitInfo!.amount));
        SetResidence(20);
        client.Run(seconds: 0.1);
        Assert.Equal((false, 3), (page.noMorePossible, page.selectedUnitInfo!.amount));

        void SetResidence(int level)
        {
            client.World.With(world => world.VillagesOf(world.Human).First().Buildings.First(static building => building.Type == Velmora.Rules.BuildingTypes.Residence).Level = level);
            client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        }
    }

    /// <summary>
    /// Settlers take up the slot when they are ordered, not only when they are ready.
    /// </summary>
    [Fact]
    public void Settlers_in_training_take_their_places_at_once()
    {
        client.World.With(static world =>
        {
            var village = world.VillagesOf(world.Human).First();
            village.Buildings.First(static building => building.Type == Velmora.Rules.BuildingTypes.Residence).Level = 10;
            (village.Troops[8], village.Troops[9], village.Daughters) = (0, 0, 0);
            // Together with the cleared troops and daughters this leaves the one slot of level 10
            // free, whatever the world began with.
            world.State.Villages.ForEach(static other => other.FoundedFrom = 0);
        });
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        var page = client.Open(DetailWindows.Residence).SetWindowTab<ResidenceTrainingTabController>()!;
        client.Run(seconds: 1);
        page.SelectTroop(page.selectableAmounts!.GetUnit(10)!);
        page.selectedAmount = 3;
        client.Run(seconds: 0.2);
        client.Program.TapText("Train 3");
        client.Run(seconds: 1);
        Assert.Equal((3, 0, true), (page.unitsInTraining, page.selectedUnitInfo!.amount, page.noMorePossible));
    }

    [Fact]
    public void Settlers_on_their_way_keep_their_places()
    {
        client.World.With(static world =>
        {
            var village = world.VillagesOf(world.Human).First();
            village.Buildings.First(static building => building.Type == Velmora.Rules.BuildingTypes.Residence).Level = 10;
            (village.Troops[8], village.Troops[9], village.Daughters) = (0, 0, 0);
            world.State.Villages.ForEach(static other => other.FoundedFrom = 0);
            // Three settlers, unit 10 at index 9, fill the one slot. Their way takes 9000 seconds,
            // so they don't arrive during the test.
            village.Marches.Add(new() { Kind = MarchKind.Settling, Units = [0, 0, 0, 0, 0, 0, 0, 0, 0, 3, 0], StartedAt = world.Now, ArrivesAt = world.Now + 9000, ToCell = 1 });
        });
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        var page = client.Open(DetailWindows.Residence).SetWindowTab<ResidenceTrainingTabController>()!;
        client.Run(seconds: 1);
        page.SelectTroop(page.selectableAmounts!.GetUnit(10)!);
        Assert.Equal((0, true), (page.selectedUnitInfo!.amount, page.noMorePossible));

        // Nobody shall pay gold for goods that can't be used here.
        client.World.With(static world => world.VillagesOf(world.Human).First().Stock = [10, 10, 10, 10]);
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        client.Run(seconds: 1);
        Assert.Equal(GeneralErrorType.NotEnoughResources, page.generalErrorType);
        Assert.DoesNotContain(client.Shown<Label>(), static label => label.Text == "Exchange resources");
    }

    /// <summary>
    /// Too high an amount is cut down to what is possible and isn't refused.
    /// </summary>
    [Fact]
    public void Nobody_chooses_more_than_the_stock_pays_for()
    {
        var page = Open<UnitsTrainingTabController>(DetailWindows.Barracks);
        page.selectedAmount = 1_000_000;
        Assert.Equal(page.selectedUnitInfo!.amount, page.selectedAmount);
        // The costs of the amount that was cut down must fit into the stock.
        Assert.True(OwnVillage.GetCurrent()!.resources!.resourceAmounts.IsMoreOrEqualThan(page.resourcesToTrainCosts));
        Assert.All(page.selectableAmounts!.selectableUnits.Where(unit => unit != page.selectedUnit), unit => Assert.True(unit.remainingAmount <= unit.info!.amount));
    }

    [Fact]
    public void As_many_traps_are_built_as_were_chosen()
    {
        var village = client.World.With(static world =>
        {
            var home = world.VillagesOf(world.Human).First();
            home.Batches.Clear();
            (home.Traps, home.Stock) = (0, [20_000, 20_000, 20_000, 20_000]);
            return home;
        });
        Open<TrapperConstructTabController>(DetailWindows.Trapper);
        client.Run(seconds: 1);
        client.Write(0, "7");
        client.Tap("Build 7");
        // The world must hold one batch of exactly seven, which is why older batches are cleared
        // and the stock is filled beforehand.
        Assert.Equal(7, client.World.With(_ => Assert.Single(village.Batches).Left));
    }

    /// <summary>
    /// The three cases stand for no slot yet, a slot with another to come, and the last one
    /// reached.
    /// </summary>
    [Theory]
    [InlineData(5, "From level 10 on settlers and chieftains can be trained here.")]
    [InlineData(10, "No slot is free here for more settlers or chieftains. Residence level 20 opens the next one.")]
    [InlineData(20, "No slot is free here for more settlers or chieftains. No higher level opens another one.")]
    public void A_residence_says_why_it_trains_nobody(int level, string why)
    {
        client.World.With(world =>
        {
            var home = world.VillagesOf(world.Human).First();
            home.Buildings.First(static building => building.Type == Velmora.Rules.BuildingTypes.Residence).Level = level;
            // Three chieftains at home keep every slot taken, even the two of level 20.
            home.Troops[Velmora.Rules.Units.Chief - 1] = 3;
        });
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        client.Open(DetailWindows.Residence).SetWindowTab(2);
        client.Run(seconds: 1);
        client.Program.Find(why);
    }

    /// <summary>
    /// The cases sit at the steps: a residence gains a slot at levels 10 and 20, a palace has two
    /// at 15 and three at 20.
    /// </summary>
    [Theory]
    [InlineData(TypeId.Residence, 9, 0)]
    [InlineData(TypeId.Residence, 10, 1)]
    [InlineData(TypeId.Residence, 20, 2)]
    [InlineData(TypeId.Palace, 15, 2)]
    [InlineData(TypeId.Palace, 20, 3)]
    public void Higher_residences_have_room_for_more_villages(TypeId type, int level, int slots) =>
        Assert.Equal(slots, ResidenceTrainingTabController.Slots(type, level));

    /// <summary>
    /// Lets the window run for a second before it switches to tab 1. IsType wants exactly T and not
    /// a type derived from it, so a wrong page fails here. No time passes after the switch, so
    /// tests that look at what is shown run the client first.
    /// </summary>
    private T Open<T>(DetailWindows id) where T : DetailWindowTabController
    {
        var window = client.Open(id);
        client.Run(seconds: 1);
        return Assert.IsType<T>(window.SetWindowTab(1));
    }
}
