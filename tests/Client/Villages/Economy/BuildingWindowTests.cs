/*
 * Drives the windows of single buildings in a headless client: upgrades, new buildings, the master
 * builder, residence, town hall, smithy and wonder. The world and the client hold separate
 * pictures of a village, so a test that changes the world through World.With usually has the
 * client fetch the village or the player before it opens a window. After taps or key presses, the
 * checks compare the window's model and texts with the client's village or with the world. The
 * client belongs to the test instance, and xUnit makes a new instance for each case, so no state
 * passes from one test to the next. EmptyPlace changes the client's picture alone and restores it
 * when disposed.
 */
using System.Globalization;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.Scripts.UIComponents.Popups.Cancel;
using DODezade.Scripts.UIComponents.Windows.WoWWindow;
using DODezade.UIComponents.Windows;
using Velmora.Screens.Kit;
using Velmora.Screens.Windows;
using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace Velmora.Tests.Client.Economy;

public sealed class BuildingWindowTests : IDisposable
{
    private readonly HeadlessClient client = new();

    public BuildingWindowTests()
    {
        // One builder, so that a second order has to wait.
        client.World.With(static world => world.Human.PlusUntil = 0);
        // The world has just changed behind the client's back, so the gold features are asked for
        // anew, and the run gives the answer time to arrive.
        OwnPlayer.Get(forceRefresh: true, OwnPlayer.Query.GoldFeatures);
        client.Run(seconds: 0.5);
    }

    public void Dispose() => client.Dispose();

    [Fact]
    public void An_upgrade_is_ordered_once_and_shows_until_it_is_done()
    {
        client.Open(DetailWindows.MultiBuilding);
        // The centre is kept as a point, so the second tap lands on the same spot even if the
        // first has already changed or removed the button.
        var button = client.Program.Find("Upgrade").Box.WorldRect.Center;
        client.Program.Tap(button);
        client.Program.Tap(button);
        client.RunUntil(() => client.Windows.OpenWindows.Count == 0);
        // The window closing does not prove that the order has reached the client's village, so
        // the build event is waited for separately.
        client.RunUntil(static () => OwnVillage.GetCurrent()!.buildEvents!.Count > 0);

        Assert.Single(client.World.Received("building/build"));
        var order = Assert.Single(OwnVillage.GetCurrent()!.buildEvents!, static order => order.buildingTypeIdEnum == TypeId.Warehouse);

        var window = BuildingWindowSamples.Show(TypeId.Warehouse)!;
        client.Run(seconds: 1);
        Assert.Equal((order.aspiredLevel, order.timestamp), (window.currentlyBuildingLevel, window.nextLevelReadyAt));
        // The window shows three steps around the running order: with a Warehouse going from 4 to
        // 5, the keys are 4, 5 and 6.
        Assert.Equal([order.aspiredLevel - 1, order.aspiredLevel, order.aspiredLevel + 1], window.upgradeEffects!.Keys);
        // No second builder is free, so only the master builder can take one more order.
        client.Program.TapText("Upgrade");
        client.Run(seconds: 1);
        // Still the one request from the beginning: the tap on "Upgrade" just above has sent no
        // second order.
        Assert.Single(client.World.Received("building/build"));
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void A_house_says_in_which_of_several_villages_it_stands()
    {
        DetailWindows[] houses = [DetailWindows.Barracks, DetailWindows.Embassy, DetailWindows.Resources, DetailWindows.RallyPoint];
        var villages = OwnVillage.CollectionGetFromOwnPlayerVillages();
        client.Wait(StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(villages[1].id));
        // Head keeps what the window says before the word "Upgrade", so a village name further
        // down the window does not count.
        Assert.All(houses, house => Assert.Contains(Head(house), text => text.Contains("Hollowfield", StringComparison.Ordinal)));

        client.World.With(static world =>
        {
            var enemy = world.State.Players.Last(player => world.VillagesOf(player).Any());
            // ToList takes the villages down before the loop, because HandOver changes the very
            // ownership that VillagesOf goes by. Afterwards the player has Hollowfield alone, and
            // its name needs no mention any more.
            foreach (var lost in world.VillagesOf(world.Human).Where(static village => village.Name != "Hollowfield").ToList())
                world.HandOver(lost, enemy, world.VillagesOf(enemy).First());
        });
        client.Wait(OwnVillage.PromiseCollectionGetFromOwnPlayerVillages(forceFetch: true));
        // The range stops before the fourth entry, so the RallyPoint is not held to this second
        // check.
        Assert.All(houses[..3], house => Assert.DoesNotContain(Head(house), text => text.Contains("Hollowfield", StringComparison.Ordinal)));

        string[] Head(DetailWindows house) => [.. client.Open(house).Node.Says().TakeWhile(static text => text != "Upgrade")];
    }

    [Theory]
    [InlineData(TypeId.Barracks, "{1} in ")]
    [InlineData(TypeId.Embassy, "Level {0} › {1} · Oakwater")]
    [InlineData(TypeId.RallyPoint, "Level {0} › {1} · Oakwater")]
    [InlineData(TypeId.Marketplace, "Level {0} › {1} · ")]
    public void The_head_of_a_house_says_which_level_is_being_built(TypeId type, string expected)
    {
        var level = client.World.With(world =>
        {
            var home = world.VillagesOf(world.Human).First();
            // Full stores and an empty queue, so that neither a lack of resources nor an earlier
            // order stands in the way of the one placed here directly in the world.
            home.Stock = [60_000, 60_000, 60_000, 60_000];
            home.Orders.Clear();
            var house = home.Buildings.Find(house => house.Type == (int)type)!;
            world.Builders.Order(home, house.Slot, house.Type, masterBuilder: false);
            return house.Level;
        });
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        BuildingWindowSamples.Open(type);
        client.Run(seconds: 2);
        // The level returned is the one that still stands while the order runs. At level 3 the
        // Embassy has to say "Level 3 › 4 · Oakwater", and the Barracks "4 in ", with the
        // remaining time free to follow.
        var head = string.Format(CultureInfo.InvariantCulture, expected, level, level + 1);
        Assert.Contains(client.Windows.OpenWindows[^1].Node.Says(), text => text.StartsWith(head, StringComparison.Ordinal));
    }

    /// <summary>So they say neither what a share of one is, nor leave it to the name of the effect.</summary>
    [Theory]
    [InlineData(TypeId.Brewery, "15%", "Attack during the festival")]
    [InlineData(TypeId.TradeOffice, "250%", "Load of a merchant")]
    public void Shares_are_written_as_such(TypeId type, string now, string effect)
    {
        BuildingWindowSamples.Open(type);
        client.Run(seconds: 2);
        BuildingWindowSamples.Show(type)!.ShowInfo();
        client.Run(seconds: 0.5);
        // These two lookups are the whole check, since their results are not used: both the share
        // and the wording must be found among the texts on the screen.
        client.Program.Find(now);
        client.Program.Find(effect);
    }

    [Fact]
    public void The_master_builder_takes_one_level_after_the_other()
    {
        client.World.With(static world => (world.Human.PlusUntil, world.Human.Gold) = (0, 100));
        OwnPlayer.Get(forceRefresh: true);
        client.Open(DetailWindows.Default);
        client.Program.TapText("Upgrade");
        // This first order occupies the one builder. It is not for the Warehouse, whose orders at
        // the end are exactly the two placed in the loop.
        client.RunUntil(static () => OwnVillage.GetCurrent()!.buildEvents!.Count == 1);
        var window = BuildingWindowSamples.Show(TypeId.Warehouse)!;
        client.Run(seconds: 1);
        var level = window.building!.level;
        // The standing level stays the same while orders pile up, so the offered level must count
        // the queued ones too. From level 4 the window offers 5, then 6, and after both orders 7.
        for (var ordered = 1; ordered <= 2; ordered++)
        {
            client.Program.Find($"Upgrade to level {level + ordered}");
            client.Program.TapText(Translate.DoTranslate("upgradeTab_masterBuilder_queue"));
            client.Run(seconds: 1);
            Assert.True(window.IsRunning);
        }

        client.Program.Find($"Upgrade to level {level + 3}");
        Assert.Equal([level + 1, level + 2], OwnVillage.GetCurrent()!.buildEvents!.Where(static order => order.buildingTypeIdEnum == TypeId.Warehouse).Select(static order => order.aspiredLevel));
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void The_master_builder_builds_on_a_free_place()
    {
        // This is the world's own village object. It is kept so that later With calls can change
        // its orders and read them again.
        var home = client.World.With(static world => world.VillagesOf(world.Human).First());
        client.World.With(world =>
        {
            world.Human.Gold = 100;
            home.Orders.Clear();
            // Slot 26 keeps the builder busy, so the Treasury ordered below has to wait for the
            // master builder.
            world.Builders.Order(home, slot: 26, home.OnSlot(26)!.Type, masterBuilder: false);
        });
        client.Wait(OwnPlayer.PromiseGet());
        client.Wait(OwnVillage.PromiseGet(home.Id));
        client.Open(DetailWindows.NewBuildingConstruction);
        client.Tap("Village 1 / 3");
        client.Tap("Treasury");
        client.Tap("upgradeTab_masterBuilder_queue");
        // The client picks the free slot itself, so the Treasury is recognised by its type and the
        // other order by its slot. The flag tells that the first is running and the second is
        // waiting.
        Assert.Equal([(26, false), ((int)TypeId.Treasury, true)], client.World.With(_ => home.Orders.Select(static order => (order.Type == (int)TypeId.Treasury ? order.Type : order.Slot, order.IsWaiting))));
        client.Program.Find("The master builder takes care of it");
    }

    [Fact]
    public void A_refused_order_leaves_the_window_open()
    {
        var window = client.Open(DetailWindows.Default);
        // One build request is answered with status 400. An accepted order closes the window, so a
        // window that still runs shows that the refusal was noticed.
        client.World.Faults.AnswerWith(400, times: 1, to: "building/build");
        client.Program.TapText("Upgrade");
        client.Run(seconds: 1);
        Assert.True(window.IsRunning);
    }

    [Fact]
    public void A_free_place_is_built_on()
    {
        client.Open(DetailWindows.NewBuildingConstruction);
        var window = (NewBuildingConstructionController)client.Windows.InstantiatedWindows[DetailWindows.NewBuildingConstruction];
        // Takes the first category with at least one entry that can be built now. First throws if
        // there is none, so the village must have a free place and the means to build on it.
        var category = window.buildingsInCategory.First(pair => pair.Value.Any(static entry => entry.upgradeError == GeneralErrorType.None)).Key;
        Assert.All(window.buildingsInCategory.Keys, key => Assert.Equal(
            window.totalNumberOfBuildingsInCategory[key], window.numberOfAvailableBuildingsInCategory[key] + window.numberOfUnavailableBuildingsInCategory[key]));
        window.category = category;
        client.Run(seconds: 0.5);
        // Setting the category above replaces the tap on a tab; from here the keyboard alone picks
        // an entry and opens its details.
        client.Program.Press(Key.Down);
        client.Program.Press(Key.Enter);
        client.Run(seconds: 0.5);
        var chosen = window.selectedBuilding!;
        Assert.Equal((true, GeneralErrorType.None), (window.detailPopupOpen, chosen.upgradeError));
        client.Program.TapText("Build");
        client.Run(seconds: 2);

        Assert.Empty(client.Windows.OpenWindows);
        var order = Assert.Single(OwnVillage.GetCurrent()!.buildEvents!);
        // The window has closed by now, but its model is still read for the slot. A new building
        // is ordered as level 1.
        Assert.Equal((chosen.building!.buildingTypeId, window.CurrentSlotId, 1), (order.buildingTypeId, order.slotId, order.aspiredLevel));
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void A_place_that_was_taken_meanwhile_is_offered_no_more()
    {
        client.World.With(static world => (world.State.Villages[0].Orders, world.State.Villages[0].Stock) = ([], [6000, 6000, 6000, 6000]));
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        var slot = NewBuildingOpener.FreeSlot()!.Value;
        // Answers now take a second, so the build request is still on its way when the windows are
        // hidden and the same place is opened again.
        client.World.AnswerAfter(seconds: 1);
        var window = client.Opener.ShowNewBuilding(slot)!;
        window.OpenDetailPopup(window.buildingsInCategory.Values.SelectMany(static list => list).First(static entry => entry.upgradeError == GeneralErrorType.None));
        client.Run(seconds: 0.5);
        client.Program.TapText("Build");
        client.Windows.HideAll();
        var again = client.Opener.ShowNewBuilding(slot)!;
        // The client does not yet know that the place is taken, so the window opens at first. It
        // has to close by itself once the answer arrives.
        Assert.True(again.IsRunning);
        client.Run(seconds: 4);
        Assert.False(again.IsRunning);
        // One order on that slot proves that the first request went through and that the reopened
        // window added nothing.
        Assert.Equal(slot, client.World.With(static world => Assert.Single(world.State.Villages[0].Orders).Slot));
    }

    [Fact]
    public void A_free_place_can_be_built_on_as_soon_as_the_builders_are_free()
    {
        client.World.With(static world =>
        {
            var home = world.VillagesOf(world.Human).First();
            (home.Stock, world.Human.PlusUntil) = ([6000, 6000, 6000, 6000], 0);
            world.Builders.FinishAll(home);
            world.Builders.Order(home, 26, home.OnSlot(26)!.Type, masterBuilder: false);
            // Every order in the village ends in 20 seconds, which leaves room within the limit of
            // 30 seconds in the wait further down.
            home.Orders.ForEach(order => order.EndsAt = world.Now + 20);
            // Filled again after the order was placed, so that its cost cannot be what keeps the
            // next building from being built.
            home.Stock = [6000, 6000, 6000, 6000];
        });
        client.Wait(OwnPlayer.PromiseGet());
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        var window = client.Opener.ShowNewBuilding(NewBuildingOpener.FreeSlot()!.Value)!;
        client.Run(seconds: 1);
        var busy = window.buildingsInCategory.Values.SelectMany(static list => list).First(static entry => entry.upgradeError == GeneralErrorType.QueueFull);
        window.category = busy.currentBuildingData!.category;
        window.OpenDetailPopup(busy);
        // The pattern takes a missing list and an empty one alike as free builders. The details
        // stay open through the wait and must turn buildable without being opened again.
        client.RunUntil(static () => OwnVillage.GetCurrent()!.buildEvents is not { Count: > 0 }, atMost: 30);
        client.Run(seconds: 0.2);
        client.Program.TapText("Build");
        client.Run(seconds: 1);
        Assert.Equal(busy.building!.buildingTypeId, client.World.With(static world => Assert.Single(world.VillagesOf(world.Human).First().Orders).Type));
    }

    [Fact]
    public void The_residence_counts_the_culture_that_allies_and_the_hero_add()
    {
        var residence = client.Open(DetailWindows.Residence).SetWindowTab<ResidenceSettlementTabController>()!;
        client.Run(seconds: 1);
        var (together, ofAllies) = client.World.With(static world => (world.CultureADay(world.Human), world.CultureOfAlliesADay(world.Human)));
        // Without this check the totals could agree in a world where allies add nothing, and the
        // test would say nothing about their share.
        Assert.True(ofAllies > 0);
        Assert.Equal(together, residence.totalCpProduction);
    }

    [Fact]
    public void Enter_begins_none_of_two_feasts()
    {
        client.World.With(static world =>
        {
            var home = world.VillagesOf(world.Human).First();
            home.Feasts.Clear();
            home.Buildings.Find(static building => building.Type == (int)TypeId.TownHall)!.Level = 10;
            // The stores grow before the stock is set, to make room for 79,000 of each resource.
            // With those means both feasts can be afforded, so Enter has two possible targets.
            foreach (var store in home.Buildings.Where(static building => building.Type is (int)TypeId.Warehouse or (int)TypeId.Granary))
                store.Level = 20;
            home.Stock = [79_000, 79_000, 79_000, 79_000];
        });
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        client.Open(DetailWindows.TownHall).SetWindowTab(1);
        client.Run(seconds: 1);
        client.Program.Press(Key.Enter);
        client.Run(seconds: 1);
        Assert.Empty(client.World.With(static world => world.VillagesOf(world.Human).First().Feasts.ToList()));
        // Starting one feast by its own button shows that feasts were possible all along, so the
        // empty list above is owed to Enter and not to missing means.
        client.Tap("townHall_start", which: 1);
        Assert.Single(client.World.With(static world => world.VillagesOf(world.Human).First().Feasts.ToList()));
    }

    [Fact]
    public void The_name_of_a_wonder_stays_as_it_was_typed()
    {
        // The ampersand is the point: a name escaped for HTML somewhere on its way would come back
        // longer than it was typed.
        const string name = "Salt & Sea";
        client.World.With(static world => world.State.Villages[0].WonderName = name);
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id, forceFetch: true));
        var window = (WonderOfTheWorldWindowController)client.Open(DetailWindows.WonderOfTheWorld);
        Assert.Equal(name, window.wowName);
        client.Wait(window.SaveNameChange());
        client.World.With(static world => Assert.Equal(name, world.State.Villages[0].WonderName));

        // This name is typed but not saved. After hiding and opening again, the same window object
        // must show the saved name.
        window.wowName = "Castle in the air";
        window.Hide();
        client.Open(DetailWindows.WonderOfTheWorld);
        Assert.Equal(name, window.wowName);
    }

    [Fact]
    public void A_smithy_that_can_improve_nothing_more_says_so()
    {
        client.World.With(static world =>
        {
            var home = world.State.Villages[0];
            home.Studies.Clear();
            // With every unit at level 20 and no study running, the smithy has nothing left to
            // offer.
            Array.Fill(home.UnitLevels, 20);
        });
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        var window = client.Open(DetailWindows.Smithy);
        window.SetWindowTab(1);
        client.Run(seconds: 1);
        client.Program.Find("Your weapons can't get any better");
        // Buttons that are not running may remain in the tree with their old text, so they are
        // left out of the count.
        Assert.DoesNotContain(window.Node.GetInChildren<Button>(), static button => button.IsRunning && button.Text.StartsWith("Improve to", StringComparison.Ordinal));
    }

    [Fact]
    public void A_wonder_has_nothing_to_save_without_a_new_name()
    {
        var window = (WonderOfTheWorldWindowController)client.Open(DetailWindows.WonderOfTheWorld);
        var save = window.Node.GetInChildren<Button>().Single(static button => button.Text == "Save the name");
        // The empty name returns in the middle to show that the button is switched off again and
        // not just on. "0" has to count as a name, and the last entry leaves "Tower" to be saved
        // below.
        foreach (var (name, canSave) in new[] { ("", false), ("0", true), ("Tower", true), ("", false), ("Tower", true) })
        {
            window.wowName = name;
            client.Run(seconds: 0.1);
            Assert.Equal(canSave, save.Interactable);
        }

        client.Tap("wonder_save");
        client.Run(seconds: 1);
        // The typed name now equals the saved one, so there is nothing left to save.
        Assert.False(save.Interactable);
        Assert.Equal("Tower", client.World.With(static world => world.State.Villages[0].WonderName));
    }

    [Theory]
    [InlineData(26, TypeId.MainBuilding)]
    [InlineData(39, TypeId.RallyPoint)]
    public void Where_only_one_thing_can_stand_it_is_offered_at_once(int slot, TypeId only)
    {
        // Must come before the window is opened, because the window reads the client's picture.
        // The world still has the building; the using declaration puts it back in the client at
        // the end of the test.
        using var fresh = new EmptyPlace(client, only);
        var window = client.Opener.ShowNewBuilding(slot)!;
        client.Run(seconds: 0.5);
        Assert.True(window.detailPopupOpen);
        Assert.Equal((int)only, window.selectedBuilding!.building!.buildingTypeId);
        // The details opened by themselves, with no list to return to, so closing them has to
        // close the whole window.
        window.CloseDetailPopup();
        Assert.False(window.IsRunning);
    }

    /// <summary>
    /// At level 1 the base cost itself comes back: 102 of each resource for a base of 102. At level
    /// 3 with a base of 100 it is 175 of each, shown as 72 percent. The 175 is fixed in the last
    /// assertion, so a new row above level 1 would need an expected amount of its own.
    /// </summary>
    [Theory]
    [InlineData(1, 100, 100)]
    [InlineData(1, 102, 102)]
    [InlineData(3, 100, 72)]
    public void What_comes_back_of_an_improvement_is_the_cost_of_the_level_below(int level, int baseCost, int percentage)
    {
        var known = new Unit { upgradingCost = new() { lumber = baseCost, clay = baseCost, iron = baseCost, crop = baseCost } };
        // The unit is made by hand and not fetched, so the step that follows server data is called
        // here explicitly.
        known.AfterServerDataCallback();
        var unit = new UnitInDevelopment { upgradeToLevel = level, troopInfo = new() { unitInfo = known } };
        var popup = client.Opener.ShowPopup<CancelPopupController>(DetailWindows.CancelPopup, popup => popup.Init(unit, CancelType.Improvement))!;
        Assert.Equal(percentage, popup.refundPercentage);
        Assert.Equal(level == 1 ? new ResourceAmounts(baseCost) : new ResourceAmounts(175), popup.resourceAmounts);
    }

    [Fact]
    public void Loyalty_may_fall_where_the_player_allows_it_and_nowhere_else()
    {
        client.Open(DetailWindows.Residence).SetWindowTab<ResidenceSettlementTabController>();
        client.Run(seconds: 1);
        client.Program.Find("Nobody can take your capital.");
        Assert.DoesNotContain(Translate.DoTranslate("residence_loyaltyTitle"), client.Windows.OpenWindows[^1].Node.Says());
        // The test starts in the capital, where the switch is missing, so it needs a second
        // village that is no capital and has a residence.
        var other = client.World.With(static world => world.VillagesOf(world.Human).First(static village => !village.IsCapital && village.LevelOf(Rules.BuildingTypes.Residence) > 0).Id);
        client.Wait(StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(other));
        client.Run(seconds: 1);
        client.Open(DetailWindows.Residence).SetWindowTab<ResidenceSettlementTabController>();
        client.Run(seconds: 1);
        client.Tick(Translate.DoTranslate("residence_loyaltyTitle"));
        // Allowing asks the world and not the window, so this shows that the tick reached the
        // server's side. The second tick must take it back.
        Assert.Equal([OwnPlayer.Get().currentVillageId], Allowing());
        client.Tick(Translate.DoTranslate("residence_loyaltyTitle"));
        Assert.Empty(Allowing());
        client.World.Faults.AnswerWith(400, to: "allowLoyaltyDecrease");
        client.Tick(Translate.DoTranslate("residence_loyaltyTitle"));
        // The request was refused with status 400, so the switch has to fall back to off although
        // it was ticked.
        Assert.False(client.Shown<Switch>().Single().IsOn);

        int[] Allowing() => client.World.With(static world => world.VillagesOf(world.Human).Where(static village => village.AllowsLoyaltyDecrease).Select(static village => village.Id).ToArray());
    }

    /// <summary>The client's picture of the village without one of its buildings.</summary>
    private sealed class EmptyPlace : IDisposable
    {
        /// <summary>
        /// The village is held from the start, so Dispose gives the building back to the same
        /// object even if the current village has changed meanwhile.
        /// </summary>
        private readonly OwnVillage village = OwnVillage.GetCurrent()!;
        private readonly Building building;

        public EmptyPlace(HeadlessClient client, TypeId type)
        {
            building = village.GetBuilding(type)!;
            village.buildings!.Remove(building);
            client.Run(seconds: 0.1);
        }

        /// <summary>
        /// Add puts the building at the end of the list, so its former position is not restored.
        /// </summary>
        public void Dispose() => village.buildings!.Add(building);
    }
}
