/*
 * Drives the troop page of the rally point in a headless client against a simulated world, from
 * choosing a target through choosing units to the checkout. The constructor opens the window and
 * keeps the page controller, which the tests and the helpers at the end of the class share. A test
 * usually writes state into the world or plans a faulty answer, acts by taps or controller calls,
 * lets simulated time run, and then compares the page, the received requests and the marches.
 * State written into the world reaches the client only with its next answer, so tests load the
 * village or player again after such a change. Time has to run after an action, because answers
 * and page changes arrive only while the client runs.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Popups.Search;
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.RallyPoint;
using DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;
using Velmora.LocalWorld.Simulation.Military;
using Velmora.Screens.Kit;
using Velmora.Screens.Map;

namespace Velmora.Tests.Client.Military;

public sealed partial class SendTroopsTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for every test, so each one starts with its own
    /// client and Dispose ends it.
    /// </summary>
    private readonly HeadlessClient client = new();
    private readonly SendTroopsMainController page;

    public SendTroopsTests()
    {
        var window = client.Open(DetailWindows.RallyPoint);
        client.Run(seconds: 1);
        // The page is fetched once here and used by every test. IsType stops a test at once if tab
        // 2 holds another controller.
        page = Assert.IsType<SendTroopsMainController>(window.SetWindowTab(2));
        client.Run(seconds: 0.5);
    }

    public void Dispose() => client.Dispose();

    /// <summary>
    /// Walks the plain path once: target, units, checkout. The view is checked after the first step
    /// and the mission and duration after the second, so a failure shows which step broke.
    /// </summary>
    [Fact]
    public void Support_goes_to_another_village_in_three_steps()
    {
        ChooseOwnVillage();
        Tap("troops_takeTarget");
        client.Run(seconds: 0.5);
        Assert.Equal(SendTroopsView.SelectUnits, page.activeView);

        var unit = page.unitsSelection.selectableAmounts!.GetFirstAvailableUnit()!;
        page.unitsSelection.SelectTroop(unit);
        page.unitsSelection.selectedAmount = 1;
        client.Run(seconds: 0.5);
        Tap("sendTroops_next");
        client.Run(seconds: 1);
        Assert.Equal(AttackType.Reinforcement, page.sendTroopInfo!.attackType);
        Assert.True(page.sendTroopInfo.GetCurrentWaveObject()!.duration > 0);

        Tap("rallyPoint_sendTroops_sendTroopButton_5");
        client.Run(seconds: 2);
        // One successful sending makes two requests to troop/send. A refused one stops after the
        // first, as the tests with refusals count.
        Assert.Equal(2, client.World.Received("troop/send").Count);
        Assert.True(client.World.With(static world => world.State.Villages.Exists(static village => village.Marches.Exists(static march => march.Units.Sum() == 1))));
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>The button that sends comes up where the other one was.</summary>
    [Fact]
    public void Whoever_taps_twice_still_sees_the_last_step()
    {
        ChooseOwnVillage();
        Tap("troops_takeTarget");
        Choose(7);
        // The place is measured once and tapped three times. After the first tap the sending
        // button lies there, so a quick second tap 0.33 seconds later must do nothing, while the
        // third, a second after that, must send. Without the third tap the test would also pass if
        // the place had become empty.
        var place = client.Program.Find(Translate.DoTranslate("sendTroops_next")).Box.WorldRect.Center;
        client.Program.Tap(place);
        client.Run(seconds: 0.33);
        client.Program.Tap(place);
        client.Run(seconds: 1);
        Assert.Equal(SendTroopsView.Checkout, page.activeView);
        Assert.Empty(client.World.Received("troop/send"));
        client.Program.Tap(place);
        client.Run(seconds: 1);
        Assert.NotEmpty(client.World.Received("troop/send"));
    }

    /// <summary>Both in the time zone of the account, wherever the device is.</summary>
    [Theory]
    [InlineData("+05:30", 5.5)]
    [InlineData("-03:00", -3)]
    public void The_arrival_is_told_before_they_leave_and_afterwards(string zone, double hours)
    {
        // The lookbehind keeps the key and replaces only the value up to its closing quote, so
        // "timezone":"X" becomes "timezone":"+05:30". The player is loaded afterwards so that the
        // client learns the new zone.
        client.World.Faults.ChangeAnswers(answer => Regex.Replace(answer, "(?<=\"timezone\":\")[^\"]+", zone), int.MaxValue, to: "");
        client.Wait(OwnPlayer.PromiseGet());
        ChooseOwnVillage();
        Tap("troops_takeTarget");
        Choose(7);
        Tap("sendTroops_next");
        // The text is copied before sending, as the checkout does not stay on the screen.
        var before = client.Shown<Label>().Single(static label => label.Text.StartsWith("There in ", StringComparison.Ordinal)).Text;
        Tap("rallyPoint_sendTroops_sendTroopButton_5");
        client.Run(seconds: 1);
        var arrival = client.World.With(static world => world.VillagesOf(world.Human).First().Marches.Single(static march => march.Kind == MarchKind.Reinforcement).ArrivesAt);
        // Unix time gives UTC, and adding the hours shifts the clock that is printed: 12:00:00
        // with 5.5 hours is told as 17:30:00. The expected text thus does not depend on the zone
        // of the machine that runs the test.
        var told = DateTimeOffset.FromUnixTimeSeconds(arrival).AddHours(hours);
        client.Program.Find($"Arrives at {told:HH:mm:ss}");
        // Some moments earlier they would have been there earlier.
        Assert.Contains(Enumerable.Range(0, 4), seconds => before.EndsWith($", at {told.AddSeconds(-seconds):HH:mm:ss}", StringComparison.Ordinal));
    }

    [Fact]
    public void After_they_have_left_garrison_and_marches_are_asked_once()
    {
        ChooseOwnVillage();
        Tap("troops_takeTarget");
        Choose(1);
        Tap("sendTroops_next");
        client.Run(seconds: 1);
        // The player likes to see every march by itself.
        Preferences.Plain.SetInt(RallyPointTroopsOverviewDetailsController.DetailsViewEnabledPrefsKey, 1);
        // What was asked while the page was being prepared must not count, so the record is
        // emptied just before sending.
        client.World.ForgetReceived();
        // With slow answers the questions are still open while others may be put, which is when a
        // second, needless one would show.
        client.World.AnswerAfter(seconds: 0.4);
        // In a large village the garrison takes longer to read than the marches.
        client.World.Faults.ChangeAnswers(static answer => answer.Replace("\"ownTroopsAtTown\":", "\"ownTroopsAtTown\":" + new string(' ', 10_000_000), StringComparison.Ordinal), int.MaxValue, to: "");
        Tap("rallyPoint_sendTroops_sendTroopButton_5");
        client.Run(seconds: 3);
        // Each text marks one kind of query: the garrison, the marches and the detailed list.
        // Single fails both when a query is missing and when it is repeated.
        foreach (var question in new[] { "ownTroopsAtTown", "INCOMING_RETURNING", "first: 10, " })
            Assert.Single(client.World.ReceivedQueries(question));
    }

    /// <summary>Nothing has to be pressed before, and Enter goes on to what is missing.</summary>
    [Fact]
    public void Place_and_troops_are_typed_as_soon_as_their_page_is_there()
    {
        var (x, y) = client.World.With(static world => world.VillagesOf(world.Human).Select(static village => (village.X, village.Y)).Last());
        // No field is tapped first, so the digits only arrive if the page has focused the first
        // coordinate by itself. Enter then moves to the second one.
        Type($"{x}");
        client.Program.Press(Key.Enter);
        Type($"{y}");
        client.Run(seconds: 2);
        Assert.Equal((x, y), (page.targetSelection.targetVillage?.x, page.targetSelection.targetVillage?.y));
        // With both coordinates filled and the village found, the same key now leads on to the
        // units, where digits must go straight into the amount.
        client.Program.Press(Key.Enter);
        client.Run(seconds: 0.5);
        Assert.Equal(SendTroopsView.SelectUnits, page.activeView);
        Type("12");
        Assert.Equal(12, page.unitsSelection.selectedAmount);

        // Sends one sign at a time, as a keyboard does; a coordinate of -7 arrives as a minus and
        // a seven.
        void Type(string number)
        {
            foreach (var sign in number)
                client.Program.Type($"{sign}");
        }
    }

    [Fact]
    public void A_free_valley_leads_to_the_map()
    {
        var (x, y) = client.World.With(static world =>
        {
            var home = world.VillagesOf(world.Human).First();
            // Searches ten columns and ten rows around the home village, from 5 before it to 4
            // after it, for a valley without a village. First throws if there is none, so the test
            // relies on a free valley nearby.
            return (from column in Enumerable.Range(home.X - 5, 10)
                    from row in Enumerable.Range(home.Y - 5, 10)
                    where world.Terrain[column, row].Kind == LocalWorld.Land.CellKind.Valley && world.VillageAt(world.Terrain[column, row].Id) is null
                    select (column, row)).First();
        });
        var target = page.Node.GetInChildren<SendTroopsTargetSelection>().First();
        (target.x, target.y) = (x, y);
        client.Run(seconds: 2);
        client.Program.Find("Nobody lives in this valley. Settlers start from the map.");
    }

    /// <summary>An oasis has no house for him.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_hero_moves_to_villages_only(bool isOasis)
    {
        var (x, y) = client.World.With(world =>
        {
            // The hero stands in the last of the eleven slots and is given full health, so that he
            // is among the troops when all are selected.
            var home = world.VillagesOf(world.Human).First();
            (home.Troops[10], world.Human.Hero.Health) = (1, 100);
            var other = world.VillagesOf(world.Human).Last();
            var oasis = world.OasesOf(home).First().Cell;
            return isOasis ? (oasis.X, oasis.Y) : (other.X, other.Y);
        });
        client.Wait(OwnVillage.PromiseGet(OwnPlayer.Get().currentVillageId));
        var target = page.Node.GetInChildren<SendTroopsTargetSelection>().First();
        (target.x, target.y) = (x, y);
        // Waits until the target is accepted instead of for a fixed time; going on earlier would
        // leave the next step without a target.
        client.RunUntil(() => target.enableConfirmButton);
        page.ShowTroopSelection();
        page.SelectAllTroops();
        page.Checkout();
        client.Run(seconds: 1);
        // The mission is set by hand so that village and oasis are compared under the same one.
        page.sendTroopInfo!.SetAttackType(AttackType.Reinforcement);
        client.Run(seconds: 0.5);
        // IsRunning leaves out labels that exist in the tree but are not active at the moment.
        Assert.Equal(!isOasis, page.Node.GetInChildren<Label>().Any(static label => label.IsRunning && label.Text == "The hero will live there"));
    }

    [Fact]
    public void What_the_server_refuses_stands_in_the_window()
    {
        ChooseOwnVillage();
        page.ShowTroopSelection();
        page.SelectAllTroops();
        page.Checkout();
        client.Run(seconds: 1);
        client.World.Faults.AnswerWith(400, times: 1, to: "troop/send");
        // Done does not wait for the answer, so the second that follows is needed for the refusal
        // to reach the page.
        page.troopsCheckout.SendTroops().Done();
        client.Run(seconds: 1);

        Assert.NotEmpty(page.troopsCheckout.sendTroopsResponseError);
        Assert.False(page.troopsCheckout.confirmButtonEnabled);
        // A single request shows that the refused sending was neither continued nor tried again.
        Assert.Single(client.World.Received("troop/send"));
    }

    [Theory]
    [InlineData(false, "Troops are on their way")]
    [InlineData(true, "The world misbehaves, as it was told to.")]
    public void Whoever_has_left_the_window_hears_all_the_same_whether_they_march(bool isRefused, string message)
    {
        ChooseOwnVillage();
        page.ShowTroopSelection();
        page.SelectAllTroops();
        page.Checkout();
        client.Run(seconds: 1);
        if (isRefused)
            client.World.Faults.AnswerWith(400, times: 1, to: "troop/send");
        // The delay makes sure that the window is hidden while the answer is still on its way.
        client.World.AnswerAfter(seconds: 1);
        page.troopsCheckout.SendTroops().Done();
        page.parentWindowController!.Hide();
        // A refusal ends after one request and a success needs two, so the wait depends on the
        // case. Two more seconds let the last answer arrive and the message appear.
        client.RunUntil(() => client.World.Received("troop/send").Count == (isRefused ? 1 : 2));
        client.Run(seconds: 2);
        client.Program.Find(message);
        // Popups are counted too, so the message must be shown without opening any window again.
        Assert.Equal(0, client.Windows.GetOpenWindowAmount(ignorePopups: false));
    }

    [Fact]
    public void Whoever_has_left_the_window_is_not_led_into_the_simulator()
    {
        ChooseOwnVillage();
        client.World.AnswerAfter(seconds: 1);
        page.Node.GetInChildren<SendTroopsTargetSelection>().First().OpenCombatSimulatorWithTarget().Done();
        page.parentWindowController!.Hide();
        // Four seconds are well beyond the delay of one, so a simulator that opened late would be
        // seen.
        client.Run(seconds: 4);
        Assert.Equal(0, client.Windows.GetOpenWindowAmount(ignorePopups: false));
    }

    [Fact]
    public void A_tap_on_the_map_chooses_the_village_there()
    {
        var home = OwnVillage.GetCurrent()!;
        var other = OwnVillage.CollectionGetFromOwnPlayerVillages().Last();
        var camera = StageServiceProvider.Get<ICameraService>().CurrentCamera!;
        // The rectangle is kept to show later that dragging inside the map did not scroll the page
        // around it.
        var pane = page.targetSelection.mapPreviewTransform!.WorldRect;
        Assert.Equal((home.x, home.y), StageServiceProvider.Get<IMapPositionService>().GetCenterOfTheScreenCellPosition());

        // A finger pushes the land, not the page.
        client.Program.Drag(pane.Center, pane.Center - new Vector2(0, MathF.Sign(PlaceOnScreen().Y - pane.Center.Y) * 90));
        client.Run(seconds: 1);
        Assert.Equal(pane, page.targetSelection.mapPreviewTransform.WorldRect);
        // The place is worked out anew because the drag has moved the camera. Afterwards the
        // chosen village must lie in the middle of the pane, within one unit.
        client.Program.Tap(PlaceOnScreen());
        client.Run(seconds: 1);
        Assert.Equal(other.id, page.targetSelection.targetVillage?.id);
        Assert.True(Vector2.Distance(pane.Center, PlaceOnScreen()) < 1);
        var size = camera.Size;
        client.Program.Wheel(pane.Center, 2);
        // A smaller camera size means that less land is seen, so the wheel has zoomed in.
        Assert.True(camera.Size < size);

        // The map borrows the camera of the scene, so closing the window must bring back the
        // village view and leave no shift behind.
        page.parentWindowController!.Hide();
        client.Run(seconds: 1);
        Assert.Equal(SceneStatus.VillageView, StageServiceProvider.Get<ISceneService>().CurrentSceneStatus);
        Assert.Equal(default, camera.Shift);
        Assert.Empty(client.Program.Errors);

        // A cell is placed by its corner; adding half a cell in both directions gives its middle,
        // which is then converted with the camera as it stands at the call.
        Vector2 PlaceOnScreen()
        {
            var corner = CellMarker.PlaceOf(other.x, other.y, camera);
            return camera.ToScreen(new(corner.X + 0.5f, corner.Y + 0.5f));
        }
    }

    [Fact]
    public void Scouts_are_told_what_to_look_for_before_they_leave()
    {
        var target = client.World.With(static world =>
        {
            var home = world.FindVillage(world.Human.CurrentVillageId)!;
            // Fills slots 0 to 7 with twenty units each and leaves slots 8 to 10 alone. Which unit
            // is the scout depends on the tribe and is looked up further down.
            Array.Fill(home.Troops, 20, 0, 8);
            return world.State.Villages.First(village => village.PlayerId != world.Human.Id && world.Owner(village).ProtectedUntil < world.Now).Id;
        });
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id, forceFetch: true));
        client.Wait(Village.PromiseGet(target));
        page.StartSendingTroopsWithPreselectedType(Village.Get(target), AttackType.Raid, (UnitType)Rules.Units.Scout(OwnVillage.GetCurrent()!.tribeId), 7, SendTroopsView.Checkout);
        client.Run(seconds: 1);
        var send = client.Shown<Button>().Single(static button => button.Text == Translate.DoTranslate("rallyPoint_sendTroops_sendTroopButton_4"));
        // The button must be both disabled and able to say why, so the two are compared together.
        Assert.Equal((false, "Choose first what the scouts shall look for."), (send.Interactable, send.Reason));
    }

    /// <summary>He may not repeat one from its report either.</summary>
    [Fact]
    public void A_sitter_raids_but_does_not_attack()
    {
        // From here on the client acts as a sitter who holds only the right to raid.
        client.LookAfter("sendRaids");
        var target = client.World.With(static world => world.State.Villages.First(village => village.PlayerId != world.Human.Id && world.Owner(village).ProtectedUntil < world.Now && !world.AreFriends(world.Human, world.Owner(village))).Id);
        client.Wait(Village.PromiseGet(target));
        page.StartSendingTroopsWithPreselectedType(Village.Get(target), AttackType.Attack, UnitType.None, -1, SendTroopsView.SelectUnits);
        page.SelectAllTroops();
        page.Checkout();
        client.Run(seconds: 1);
        // Tiles are found by their first label. ToDictionary throws on equal keys, so no two
        // visible tiles may begin with the same text.
        var missions = client.Shown<Tile>().ToDictionary(static tile => tile.Node.GetInChildren<Label>().First().Text);
        Assert.Equal((false, "As a sitter you may raid, but not attack."), (missions["Attack"].Interactable, missions["Attack"].Reason));
        Assert.False(page.troopsCheckout.confirmButtonEnabled);
        // Changing only the mission has to free the button, which shows that the block came from
        // the right and not from the troops or the target.
        client.Tap(missions["Raid"]);
        Assert.True(page.troopsCheckout.confirmButtonEnabled);
    }

    [Fact]
    public void Settlers_may_leave_as_soon_as_the_stocks_have_grown()
    {
        client.World.With(static world =>
        {
            var village = world.VillagesOf(world.Human).First();
            world.Settle(village);
            // One less than the 750 needed, so the page refuses at first and a little production
            // is enough to change that.
            Array.Fill(village.Stock, 749);
            village.Buildings.Find(static building => building.Type == Rules.BuildingTypes.Residence)!.Level = 20;
            return 0;
        });
        PrepareSettlers(3);
        Assert.Equal("You need 750 of each resource for a new village.", page.troopsCheckout.errorMessage);

        // Nothing is tapped in these four minutes: the page has to notice the grown stocks by
        // itself. One missing unit in 240 seconds needs a production of at least 15 an hour.
        client.Run(seconds: 240);
        Assert.Equal(("", true), (page.troopsCheckout.errorMessage, page.troopsCheckout.confirmButtonEnabled));
    }

    /// <summary>The sheet of the valley says the same; meanwhile another device may have taken the last place.</summary>
    [Fact]
    public void Settlers_stay_at_home_while_there_is_no_place_for_their_village()
    {
        // Too few settlers are chosen and the residence is left as it is, so two obstacles exist
        // at once and both must stand in one note.
        PrepareSettlers(2);
        client.Program.Find("You need 3 settlers and have 2.\nOakwater has no place left for another village. Residence level 20 opens the next one.");
        Assert.False(client.Shown<Button>().Single(static button => button.Text == Translate.DoTranslate("rallyPoint_sendTroops_sendTroopButton_10")).Interactable);
    }

    /// <summary>
    /// Puts three settlers into slot 9 in any case; the amount only decides how many of them the
    /// page is asked to send. The target is a cell made up here, which suffices because the callers
    /// look at the checkout and send nothing. A caller that needs stocks or a residence must set
    /// them before, since the village is loaded here.
    /// </summary>
    private void PrepareSettlers(int amount)
    {
        client.World.With(static world => world.VillagesOf(world.Human).First().Troops[9] = 3);
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        page.StartSendingTroopsWithPreselectedType(new MapCell { id = 1, x = 9, y = 9 }, AttackType.Settle, UnitType.Settler, amount, SendTroopsView.Checkout);
        client.Run(seconds: 1);
    }

    [Fact]
    public void A_refusal_is_forgotten_with_the_wave_that_was_too_much()
    {
        ChooseOwnVillage();
        page.ConfirmTarget();
        page.SelectAllTroops();
        page.Checkout();
        // The first wave already takes every unit, so its copy asks for troops that are not there
        // and the sending is refused.
        page.CopyLastWave();
        client.Run(seconds: 1);
        client.Wait(page.troopsCheckout.SendTroops());
        Assert.NotEmpty(page.troopsCheckout.sendTroopsResponseError);

        // Waves are counted from zero, so this removes the copy and keeps the first. The old error
        // must go with it, or the button would stay blocked for a wave that can be sent.
        page.DeleteWave(1);
        client.Run(seconds: 1);
        Assert.True(page.troopsCheckout.confirmButtonEnabled);
        client.Wait(page.troopsCheckout.SendTroops());
        Assert.Empty(page.troopsCheckout.sendTroopsResponseError);
    }

    [Fact]
    public void Troops_move_on_neither_to_where_they_stand_nor_home()
    {
        var home = OwnVillage.GetCurrent()!;
        var others = OwnVillage.CollectionGetFromOwnPlayerVillages().Where(village => village.id != home.id).ToList();
        // Five units that belong to the second village become guests in the current one. That
        // gives three different targets: where they stand, where they belong and a third village.
        client.World.With(world => world.FindVillage(home.id)!.Guests.Add(new Garrison { HomeId = others[0].id, Units = [5, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0] }));
        var troops = new TroopAmounts(others[0].tribeId, filterZero: false, includeHero: true);
        troops.SetUnitAmount(others[0].tribeId, 1, 5);
        page.ForwardTroops(troops, home.mapId, others[0].id, home.id);

        // Before any place is chosen the page already names what is missing. The obstacle is a
        // translation key and not the shown text, so keys are compared here.
        Assert.Equal("sendTroops_chooseNext", page.targetSelection.obstacle);
        Assert.Equal((false, "targetSelection_alreadyThere_troops"), Choose(home));
        Assert.Equal((false, "sendTroops_callThemBack"), Choose(others[0]));
        Assert.Equal((true, ""), Choose(others[1]));

        (bool, string) Choose(OwnVillage village)
        {
            (page.targetSelection.x, page.targetSelection.y) = (village.x, village.y);
            client.Run(seconds: 1);
            return (page.targetSelection.enableConfirmButton, page.targetSelection.obstacle);
        }
    }

    [Fact]
    public void Own_villages_are_listed_with_their_distance_from_where_the_troops_stand()
    {
        var (home, place) = (OwnVillage.GetCurrent()!, OwnVillage.CollectionGetFromOwnPlayerVillages().Last());
        var troops = new TroopAmounts(home.tribeId, filterZero: false, includeHero: true);
        troops.SetUnitAmount(home.tribeId, 1, 5);
        // The troops belong to the current village but stand in the other one. A distance of zero
        // for that other village proves that the list measures from where they stand.
        page.ForwardTroops(troops, place.mapId, home.id, place.id);
        page.targetSelection.OpenMyVillagesPopup();
        client.Run(seconds: 0.5);
        var popup = Assert.IsType<MyOtherVillagesController>(client.Windows.InstantiatedWindows[DetailWindows.MyOtherVillagesPopup]);
        Assert.Equal(0, popup.villagesWithDistances.Single(row => row!.village == place)!.distance);
    }

    [Fact]
    public void After_a_withdrawal_that_was_dropped_troops_leave_from_the_village_on_the_screen()
    {
        var home = OwnVillage.GetCurrent()!;
        var other = OwnVillage.CollectionGetFromOwnPlayerVillages().Last();
        var troops = new TroopAmounts(home.troops!.ownTroopsAtTown!.units, home.tribeId, filterZero: true, includeHero: true, allowUnknown: false);
        page.WithdrawTroops(troops, other.mapId, other.id, other.id);
        // The step before that of the troops is the list from which they were called.
        page.step = 0;
        client.Run(seconds: 0.5);
        Assert.Equal(1, page.parentWindowController!.chosenTab);

        // A second withdrawal is begun and dropped through the step bar. The ordinary sending that
        // follows must not inherit the village from which the withdrawal would have started.
        page.parentWindowController.SetWindowTab(2);
        page.WithdrawTroops(troops, other.mapId, other.id, other.id);
        TapStep("sendTroops_target");
        page.parentWindowController.SetWindowTab(2);
        ChooseOwnVillage();
        Tap("troops_takeTarget");
        Choose(7);
        Tap("sendTroops_next");
        Tap("rallyPoint_sendTroops_sendTroopButton_5");
        // Single demands that exactly one village has sent a reinforcement; comparing its id then
        // shows that it was the current one.
        var sender = client.World.With(static world => world.State.Villages.Single(static village => village.Marches.Exists(static march => march.Kind == MarchKind.Reinforcement)));
        Assert.Equal((home.id, 7), (sender.Id, sender.Marches.Single(static march => march.Kind == MarchKind.Reinforcement).Units.Sum()));
    }

    [Fact]
    public void The_search_refuses_the_village_that_the_player_is_in_now()
    {
        var former = OwnVillage.GetCurrent()!;
        var next = OwnVillage.CollectionGetFromOwnPlayerVillages().First(village => village.id != former.id);
        // The village changes while the page is already open, so a page that remembered its first
        // village would refuse the wrong one.
        client.Wait(StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(next.id));
        client.Run(seconds: 1);
        foreach (var (village, isRefused) in new[] { (next, true), (former, false) })
        {
            page.targetSelection.OpenVillageSelection();
            client.Run(seconds: 0.5);
            var search = (VillageSearchPopupController)client.Windows.OpenWindows[^1];
            search.SelectObject(client.Wait(Village.PromiseGet(village.id)).Value);
            search.ConfirmSelection();
            client.Run(seconds: 1);
            // A refused choice leaves the search open and an accepted one closes it, so whether it
            // still runs tells the two apart. Hiding it afterwards cleans up for the next round.
            Assert.Equal(isRefused, search.IsRunning);
            search.Hide();
        }

        Assert.Equal(former.id, page.targetSelection.targetVillage!.id);
    }

    [Fact]
    public void What_cannot_be_asked_about_an_oasis_keeps_nobody_from_it()
    {
        // Walks over all cells and takes the first oasis that no village owns. The pattern also
        // drops the null that stands for a cell without an oasis.
        var oasis = client.World.With(static world => Enumerable.Range(1, world.State.Settings.Size * world.State.Settings.Size)
            .Select(id => world.OasisAt(world.Terrain.ById(id))).First(static oasis => oasis is { VillageId: null })!.Id);
        client.Wait(Village.PromiseGet(oasis));
        page.StartSendingTroopsWithPreselectedType(Village.Get(oasis), AttackType.NoSelection, UnitType.Hero, -1, SendTroopsView.SelectUnits);
        client.Run(seconds: 1);
        // From this point every answer carries only an error. It is set after the oasis and the
        // page have loaded, so just the questions of the last step fail, and they must not raise a
        // toast.
        client.World.Faults.ChangeAnswers(static _ => """{"errors":[{"message":"Nobody knows."}]}""", to: "");
        Tap("sendTroops_next");
        Assert.Empty(Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<Toast>()));
    }

    [Fact]
    public void A_hero_who_was_sent_is_away_at_once()
    {
        var home = OwnVillage.GetCurrent()!;
        // The same hero object is read before and after sending, and the test never loads it
        // again, so the sending itself must bring its status up to date.
        var hero = OwnHero.GetFromOwnPlayerHero();
        var troops = new TroopAmounts(home.tribeId, filterZero: false, includeHero: true);
        // Units are numbered from 1 here, so the hero is 11, although his slot in the arrays of
        // the world is 10.
        troops.SetUnitAmount(home.tribeId, 11, 1);
        ChooseOwnVillage();
        page.StartSendingTroopsWithPreselectedTroops(page.sendTroopInfo!.targetVillage!, AttackType.Reinforcement, troops, SendTroopsView.Checkout);
        client.Run(seconds: 1);
        Assert.Equal(HeroStatus.Status.Idle, hero.status!.statusEnum);
        client.Wait(page.troopsCheckout.SendTroops());
        client.Run(seconds: 1);
        Assert.NotEqual(HeroStatus.Status.Idle, hero.status!.statusEnum);
    }

    /// <summary>
    /// Finds the button by its translated text and then lets a second pass for answers and the next
    /// view. That second is part of the tolerance when arrival times are compared.
    /// </summary>
    private void Tap(string key)
    {
        client.Program.TapText(Translate.DoTranslate(key));
        client.Run(seconds: 1);
    }

    /// <summary>
    /// Searches only the active steps of this page, because the same words may also stand elsewhere
    /// on the screen, and taps the middle of the one that matches.
    /// </summary>
    private void TapStep(string key)
    {
        var name = Translate.DoTranslate(key);
        client.Program.Tap(page.Node.GetInChildren<Step>(includeInactive: false).Single(step => step.Text == name).Box.WorldRect.Center);
        client.Run(seconds: 1);
    }

    /// <summary>
    /// Sets the amount of the unit that is selected at the moment, without typing. It needs the
    /// page of the units to be open.
    /// </summary>
    private void Choose(int amount)
    {
        page.unitsSelection.selectedAmount = amount;
        client.Run(seconds: 0.1);
    }

    /// <summary>
    /// Enters the coordinates of the first own village that is not the current one, so the account
    /// must have at least two. The closing check makes a lookup that failed or came late show up
    /// here and not in a later step.
    /// </summary>
    private void ChooseOwnVillage()
    {
        var home = OwnVillage.GetCurrent()!;
        var other = OwnVillage.CollectionGetFromOwnPlayerVillages().First(village => village.id != home.id);
        page.targetSelection.x = other.x;
        page.targetSelection.y = other.y;
        client.Run(seconds: 1);
        Assert.Equal(other.id, page.targetSelection.targetVillage!.id);
    }
}
