/*
 * Drives the troops overview of the rally point in a headless client that plays against a
 * simulated world. The constructor opens the window on the overview and keeps window and page;
 * xUnit makes a new instance for each test case, so no world is shared. Tests mostly change the
 * world through client.World.With, let game time pass with client.Run so that the client hears of
 * it, and then look at the page or at the world again. Details, Open and Line are the common ways
 * into the detailed view. A change in the world shows on the page only after time has run.
 */
using DODezade.MainUI;
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.RallyPoint;
using DODezade.UIComponents.Windows.RallyPoint.TroopsOverview;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Military;
using Velmora.Rules;
using Velmora.Screens.Kit;
using Velmora.Screens.Main;
using static DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.RallyPointTroopsOverviewDetailsItem;
using static DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.RallyPointTroopsOverviewItem;

namespace Velmora.Tests.Client.Military;

public sealed partial class TroopsOverviewTests : IDisposable
{
    private readonly HeadlessClient client;
    private readonly DetailWindowController window;
    private readonly RallyPointTroopsOverviewNavigation page;

    public TroopsOverviewTests()
    {
        // The garrison is handed over with the starting world and not added later. It stands in
        // the player's first village and belongs to his last one, with four men of the first kind
        // and two of the eighth.
        client = new(static world =>
        {
            var villages = world.VillagesOf(world.Human).ToArray();
            villages[0].Guests.Add(new Garrison { HomeId = villages[^1].Id, Units = [4, 0, 0, 0, 0, 0, 0, 2, 0, 0, 0] });
        });
        window = client.Open(DetailWindows.RallyPoint);
        // Changing the tab returns the controller of that tab, so one call both opens the overview
        // and yields the page. Tab 2 is the form for sending troops.
        page = Assert.IsType<RallyPointTroopsOverviewNavigation>(window.SetWindowTab(1));
        client.Run(seconds: 0.5);
    }

    /// <summary>
    /// Read from the page at each use and not kept in a field, so a test never holds on to an older
    /// controller.
    /// </summary>
    private RallyPointTroopsOverviewDetailsController Details => page.troopsOverviewDetailsController!;

    public void Dispose() => client.Dispose();

    /// <summary>
    /// The line is unfolded before the button on it is tapped. The village in the map's info window
    /// is compared with the origin of the attack, since the target would be the player's own
    /// village.
    /// </summary>
    [Fact]
    public void An_attack_leads_to_the_village_from_which_it_comes()
    {
        client.Program.TapText("Details");
        client.Run(seconds: 1);
        var attack = Line(TroopsEntityType.TroopDetailIncomingAttacksAndRaids);
        Details.ExpandTroopDetail(attack);
        client.Run(seconds: 0.5);
        client.Program.TapText("Show on the map");
        client.Run(seconds: 3);
        Assert.Equal(attack.movingTroop!.originVillage!.id, ViewModel.GetInstanceOf<MapCellInfoWindowController>()!.villageId);
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>And not to where the last ones were sent.</summary>
    [Fact]
    public void Troops_that_are_called_back_are_told_how_far_it_is_home()
    {
        // The coordinates are those of the last village in the world, while the distance is the
        // one between host and home. The two differ on purpose: the form first gets the
        // coordinates, and withdrawing must replace them with the way home.
        var (x, y, host, way) = client.World.With(static world =>
        {
            var villages = world.VillagesOf(world.Human).ToArray();
            villages[1].Guests.Add(new Garrison { HomeId = villages[0].Id, Units = [9, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0] });
            var target = world.State.Villages.Last();
            return (target.X, target.Y, villages[1].Id, world.Distance(villages[1], villages[0]));
        });
        var sending = (SendTroopsMainController)window.SetWindowTab(2)!;
        (sending.targetSelection.x, sending.targetSelection.y) = (x, y);
        client.Run(seconds: 1);
        Open(Category.TroopsInOtherVillagesOrOases);
        // Picked by the village they stand in, because other troops may be in the list as well.
        Details.WithdrawTroops(Details.currentSelectedTroops!.First(line => line!.standingTroop!.currentVillage!.id == host)!);
        client.Run(seconds: 1);
        // Find throws when no such text is shown, so the call is itself the check. The distance is
        // formatted without regard to the machine's culture, which could otherwise put a comma
        // where the game has a point.
        client.Program.Find(Translate.DoTranslate("ownVillages_distance", "distance", FormattableString.Invariant($"{way}")));
    }

    [Fact]
    public void The_player_marks_an_attack_and_comes_back_to_the_detailed_view()
    {
        client.Program.TapText("Details");
        client.Run(seconds: 1);
        var attack = Line(TroopsEntityType.TroopDetailIncomingAttacksAndRaids);
        Details.ExpandTroopDetail(attack);
        // Done does not wait for the answer; the second that runs next gives it time to arrive.
        Details.MarkTroops(attack).Done();
        client.Run(seconds: 1);
        Assert.Equal((1, true), (attack.movingTroop!.troopEvent!.markStatus, attack.expanded));
        // Not just an equal line but the same object: the refresh after marking must update the
        // line in place, or it would fold up under the player's finger.
        Assert.Same(attack, Line(TroopsEntityType.TroopDetailIncomingAttacksAndRaids));
        // The amounts must read -1 and not 0, also after the mark has refreshed the line.
        Assert.All(attack.troopAmounts.infos.Values, static unit => Assert.Equal(-1, unit.amount));

        // Going to the form and back must not throw the page back to its main view. Only leaving
        // the details explicitly does that.
        window.SetWindowTab(2);
        client.Run(seconds: 0.5);
        window.SetWindowTab(1);
        client.Run(seconds: 0.5);
        Assert.Equal((TroopsOverviewPageState.TroopsDetail, Category.AdvancedCustomDetails), (page.currentState, Details.currentSelectedCategory));
        Details.ExitDetailsMode();
        Assert.Equal(TroopsOverviewPageState.MainPage, page.currentState);
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>
    /// One mark gives status 1, so two give 2, even when answers take a second. The three seconds
    /// at the end let late answers come in, which must not turn the status back.
    /// </summary>
    [Fact]
    public void Each_tap_on_a_mark_brings_the_next_one()
    {
        client.Program.TapText("Details");
        client.Run(seconds: 1);
        var attack = Line(TroopsEntityType.TroopDetailIncomingAttacksAndRaids);
        client.World.AnswerAfter(seconds: 1);
        client.Wait(Details.MarkTroops(attack));
        client.Wait(Details.MarkTroops(attack));
        client.Run(seconds: 3);
        Assert.Equal(2, attack.movingTroop!.troopEvent!.markStatus);
    }

    [Fact]
    public void The_box_of_movements_warns_of_a_close_attack_until_it_is_gone()
    {
        // Single also checks that the box has exactly one row and that the row has exactly one
        // seal.
        var row = ViewModel.GetInstanceOf<TroopsMovementMainUI>()!.Node.GetInChildren<MovementRowController>().Single();
        var seal = row.Node.GetInChildren<Seal>().Single();
        client.RunUntil(() => row.isAttackOnUs);
        Assert.Equal((SealKind.Blood, false), (seal.Kind, seal.Node.Get<Pulsing>()!.IsOn));

        // There are as many as before, and nobody sees how strong they are.
        client.World.With(static world => Attack(world)!.ArrivesAt = world.Now + 700);
        // The client learns of the new arrival time only with a later answer, so this waits until
        // its own countdown is below 700 seconds, for at most ten.
        client.RunUntil(() => row.movementInfo!.firstArriving - GameHelper.GetTimestamp() < 700, atMost: 10);
        Assert.False(seal.Node.Get<Pulsing>()!.IsOn);
        // Runs until 295 seconds are left: with 698 to go, that is 403 seconds. The seal is still
        // at just under 700 and pulses here, so the warning has to begin somewhere between.
        client.Run(seconds: row.movementInfo!.firstArriving!.Value - GameHelper.GetTimestamp() - 295);
        Assert.True(seal.Node.Get<Pulsing>()!.IsOn);

        // The attack is looked up anew for each village. Once the village that holds it has
        // dropped it, the lookup no longer finds that march. Changing the marches does not disturb
        // the walk over the villages.
        client.World.With(static world => world.State.Villages.ForEach(village => village.Marches.Remove(Attack(world)!)));
        client.RunUntil(() => !row.isAttackOnUs);
        client.Run(seconds: 0.1);
        Assert.NotEqual(SealKind.Blood, seal.Kind);
        Assert.False(seal.Node.Get<Pulsing>()!.IsOn);

        // Gives the first hostile march to the cell of the player's first village, whichever
        // village holds it, or null when there is none.
        static March? Attack(GameWorld world) => world.State.Villages.SelectMany(static village => village.Marches)
            .FirstOrDefault(march => march.IsHostile && march.ToCell == world.CellOf(world.VillagesOf(world.Human).First()).Id);
    }

    [Fact]
    public void An_open_list_of_sixty_movements_follows_arrivals_marks_and_returns()
    {
        const int SecondsBetween = 10;
        // Taken before the raids are started, as the later steps count from this moment and not
        // from the previous step.
        long begun = GameHelper.GetTimestamp();
        client.World.With(static world =>
        {
            var home = world.VillagesOf(world.Human).First();
            // The sixty nearest villages of other players, so that no two raids have the same
            // target.
            var targets = world.State.Villages.Where(village => village.PlayerId != home.PlayerId).Select(world.CellOf).OrderBy(cell => world.Distance(world.CellOf(home), cell)).Take(60).ToList();
            // Sixty raids of fifty men need 3000, which are added to what the village already has.
            home.Troops[0] += 60 * 50;
            // The computed arrival is overwritten: the first raid arrives after 10 seconds, the
            // second after 20, the last after 600.
            for (var i = 0; i < 60; i++)
                world.Marches.Start(home, home.Troops, new March { Kind = MarchKind.Raid, FromCell = world.CellOf(home).Id, ToCell = targets[i].Id, Units = [50, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0] }).ArrivesAt = world.Now + (SecondsBetween * (i + 1));
            return 0;
        });
        Open(Category.AdvancedCustomDetails);
        // Position 0 is the end of the list, and reaching it asks for more lines. Eight rounds
        // bring in the later ones before anything arrives.
        for (var i = 0; i < 8; i++)
        {
            Details.scrollRect!.Position = 0;
            client.Run(seconds: 0.5);
        }

        // The last outgoing line is opened because it should stay in the list longest while those
        // before it arrive.
        var opened = Details.currentSelectedTroops!.Last(static line => line!.troopsEntityType == TroopsEntityType.TroopDetailOutgoingAttacksAndRaids)!;
        Details.ExpandTroopDetail(opened);
        for (var arrived = 1; arrived <= 60; arrived++)
        {
            // Stops halfway between two arrivals: for the third, 35 seconds after the beginning.
            // Reckoning from the beginning keeps small delays from adding up over sixty rounds.
            client.Run(seconds: begun + (SecondsBetween * arrived) + (SecondsBetween / 2) - GameHelper.GetTimestamp());
            if (arrived == 20)
                Details.MarkTroops(Line(TroopsEntityType.TroopDetailIncomingAttacksAndRaids)).Done();
            var ways = client.World.With(static world => world.VillagesOf(world.Human).First().Marches.Select(static march => march.Id).ToArray());
            // Lines without a moving troop, and empty ones, become 0. The check goes one way only:
            // each march of the village must be shown, but the list may hold more than those.
            var shown = Details.currentSelectedTroops!.Select(static line => line?.movingTroop?.id ?? 0).ToHashSet();
            Assert.True(Array.TrueForAll(ways, shown.Contains), $"After {arrived} arrivals {ways.Count(id => !shown.Contains(id))} of {ways.Length} are missing.");
            // The opened line must stay unfolded through 58 arrivals; for the last two it may be
            // gone.
            Assert.True(arrived > 58 || (opened.expanded && Details.currentSelectedTroops!.Contains(opened)));
        }

        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void Raids_on_oases_say_on_which()
    {
        client.World.With(static world =>
        {
            var list = world.Human.RaidLists.Single(static list => list.Name == "Near oases");
            // A hundred more men, so that the raids on the list's targets have somebody to send.
            world.FindVillage(list.VillageId)!.Troops[0] += 100;
            list.Targets.ForEach(target => world.Raids.Send(list, target));
        });
        Open(Category.OutgoingAttacksAndRaids);
        // A target cell without a village is what tells the oases from the other raids.
        var raids = Details.currentSelectedTroops!.Where(static line => line!.movingTroop!.troopEvent!.cellTo!.village is null).ToArray();
        // Needed because Assert.All passes on an empty list.
        Assert.NotEmpty(raids);
        // Titles write negative coordinates with the true minus sign and not the hyphen, so a y of
        // -12 is looked for as −12.
        Assert.All(raids, static line => Assert.Contains($"{line!.movingTroop!.troopEvent!.cellTo!.y}".Replace('-', '−'), line.title, StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(MarchKind.Raid)]
    [InlineData(MarchKind.Reinforcement)]
    [InlineData(MarchKind.Forwarding)]
    public void Troops_are_called_back_only_once(MarchKind kind)
    {
        // The march gets an array of eleven zeros as its stock, so the men at home are not
        // touched. Forwarded troops belong to the first village but set out from the second; the
        // other kinds start at home.
        var id = client.World.With(world =>
        {
            var villages = world.VillagesOf(world.Human).ToArray();
            return world.Marches.Start(villages[0], new int[11], new March { Kind = kind, FromCell = world.CellOf(villages[kind == MarchKind.Forwarding ? 1 : 0]).Id, ToCell = world.CellOf(villages[2]).Id, Units = [5, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0] }).Id;
        });
        Open(Category.AdvancedCustomDetails);
        Assert.True(March().canBeRecalled);
        client.Run(seconds: 5);
        client.Wait(Details.CancelMovement(March()));
        client.Run(seconds: 1);
        Assert.False(March().canBeRecalled);

        // Looks the line up afresh at each call, as the list may have changed since. Single also
        // demands that the march keeps its id after the recall and is shown only once.
        RallyPointTroopsOverviewDetailsItem March() => Details.currentSelectedTroops!.Single(line => line!.movingTroop?.id == id)!;
    }

    [Fact]
    public void Troops_on_their_way_are_called_back()
    {
        client.World.With(static world =>
        {
            var home = world.VillagesOf(world.Human).First();
            // Older marches are removed so that the final comparison sees just the two raids
            // started here.
            home.Marches.Clear();
            home.Troops[0] += 10;
            foreach (var target in world.State.Villages.Where(village => village.PlayerId != home.PlayerId).OrderBy(village => world.Distance(home, village)).Take(2))
                world.Marches.Start(home, home.Troops, new March { Kind = MarchKind.Raid, FromCell = world.CellOf(home).Id, ToCell = world.CellOf(target).Id, Units = [5, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0] });
        });
        Open(Category.OutgoingAttacksAndRaids);
        client.Tap("troops_foldAll");
        // The buttons are matched by the beginning of their text. The last one belongs to the
        // second raid, which is why the world then holds a raid followed by a return.
        client.Tap(client.Shown<Button>().Last(static button => button.Text.StartsWith("Call back", StringComparison.Ordinal)));
        Assert.Equal([MarchKind.Raid, MarchKind.Return], client.World.With(static world => world.VillagesOf(world.Human).First().Marches.Select(static march => march.Kind)));
    }

    /// <param name="areOurs">The player's men, caught by somebody else.</param>
    /// <param name="goHome">Those who were let go are on their way home; the others are dead.</param>
    [Theory]
    [InlineData(false, "troops_release", true)]
    [InlineData(true, "troops_kill", false)]
    public void Prisoners_are_let_go_or_given_up(bool areOurs, string button, bool goHome)
    {
        // The home is where the captives come from and the jail is where they sit; areOurs swaps
        // the two villages.
        var (home, jail) = client.World.With(world =>
        {
            var (own, other) = (world.VillagesOf(world.Human).First(), world.State.Villages.First(village => !world.AreFriends(world.Human, world.Owner(village))));
            var (home, jail) = areOurs ? (own, other) : (other, own);
            // All other guests go, so the captives stand alone in the list and the count at the
            // end can be exact.
            world.State.Villages.ForEach(static village => village.Guests.Clear());
            home.Marches.Clear();
            jail.Guests.Add(new() { HomeId = home.Id, IsCaptive = true, Units = [6, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0] });
            return (home, jail);
        });
        Open(areOurs ? Category.TroopsInOtherVillagesOrOases : Category.ForeignTroopsInVillage);
        // Who stands there alone is shown with all that can be done.
        client.Tap(button);
        client.Agree();
        client.Program.Find(Translate.DoTranslate(goHome ? "rallyPoint_troopsOverview_released" : "rallyPoint_troopsOverview_killed"));
        // The two villages are the live objects of the world, so they can be read again here. The
        // jail is empty either way; six men march home after a release and none after a killing.
        Assert.Equal((0, goHome ? 6 : 0), client.World.With(_ => (jail.Guests.Count, home.Marches.Sum(static march => march.Units[0]))));
    }

    [Fact]
    public void Troops_that_stand_elsewhere_go_home()
    {
        Open(Category.TroopsInOtherVillagesOrOases);
        var troops = Line(TroopsEntityType.TroopDetailTroopsInOtherVillagesOrOases);
        // Compared as a whole: exactly these two actions, neither fewer nor more.
        Assert.Equal(PossibleAction.SendBack | PossibleAction.Forward, troops.possibleActions);
        Details.WithdrawTroops(troops);
        client.Run(seconds: 0.5);
        var sending = window.Node.GetInChildren<SendTroopsMainController>().First();
        // Withdrawing leads to the form for sending, which must offer as many men as the line
        // showed.
        Assert.Equal(troops.troopAmounts.GetTotalAmount(), sending.unitsSelection.selectableAmounts!.GetTotalSelectedUnits());
        sending.Checkout();
        client.Run(seconds: 1);
        client.Program.TapText("Send troops back");
        client.Run(seconds: 1);

        // Arrival home is not awaited. It is enough that no garrison of the first village is left
        // standing elsewhere.
        Assert.False(client.World.With(static world => world.GarrisonsOf(world.VillagesOf(world.Human).First()).Any()));
        var popup = Assert.IsType<TroopsSentController>(client.Windows.InstantiatedWindows[DetailWindows.TroopsSentPopup]);
        Assert.True(popup.sendTroopInfo!.waves!.Single().arrivalTime > 0);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void The_chosen_order_of_movements_outlives_the_page()
    {
        Open(Category.AdvancedCustomDetails);
        var latest = (int)TroopSorting.OrderOf(RallyPointTroopsOverviewDetailsController.SortingOption.LastArriving);
        Details.sortingDropdownController!.SelectOptionWithValue(latest);
        window.Hide();
        client.Run(seconds: 5);
        Findings.Forget();

        var anew = (RallyPointTroopsOverviewNavigation)client.Open(DetailWindows.RallyPoint).SetWindowTab(1)!;
        // Without this a page that was merely kept alive would pass, and nothing would be proved
        // about remembering.
        Assert.NotSame(page, anew);
        client.Run(seconds: 0.5);
        anew.OpenDetailsOnCategory(Category.AdvancedCustomDetails);
        Assert.Equal(latest, anew.troopsOverviewDetailsController!.sortingDropdownController!.selectedOption!.value);
    }

    /// <summary>Else he would think that nobody is coming.</summary>
    [Fact]
    public void A_filter_that_hides_an_attack_says_so_and_is_taken_away()
    {
        client.Program.TapText("Details");
        client.Run(seconds: 1);
        client.Tap("troops_filter");
        client.Program.TapText("Outgoing reinforcements");
        client.Tap("troops_apply");
        client.Reads("None of this kind", "The filter hides all others.", "Show all");
        client.Tap("troops_showAll");
        // Line throws when no such line is there, so the call checks that the attack is back.
        Line(TroopsEntityType.TroopDetailIncomingAttacksAndRaids);
        // The stored filter must be empty too, or it would hide the attack again at the next
        // visit.
        Assert.Empty(Engine.Preferences.Plain.GetText("RallyPointAdvancedTroopMovementFilter"));
    }

    /// <summary>
    /// An empty text means no filter and gives null, not an empty array. The x in the last text is
    /// skipped without spoiling the numbers around it.
    /// </summary>
    [Theory]
    [InlineData("", null)]
    [InlineData("8", new[] { 4, 5 })]
    [InlineData("1,x,4,8", new[] { 0, 4, 5 })]
    public void The_chosen_kinds_of_movements_are_remembered(string stored, int[]? types)
    {
        Engine.Preferences.Plain.SetText("RallyPointAdvancedTroopMovementFilter", stored);
        Open(Category.AdvancedCustomDetails);
        Assert.Equal(types, AdvancedTroopMovementFilterPopup.MapFilterOptionsToMovingTroopsTypes(Details.currentFilters));
    }

    /// <summary>
    /// Building 35 of tribe 2 can be hit only in the capital, 41 depends on the tribe, and 29 is
    /// refused in a capital. Oasis and wonder are false in all rows.
    /// </summary>
    [Theory]
    [InlineData(35, 2, true, true)]
    [InlineData(35, 2, false, false)]
    [InlineData(41, 1, false, true)]
    [InlineData(41, 3, false, false)]
    [InlineData(29, 1, true, false)]
    [InlineData(45, 6, false, true)]
    [InlineData(44, 7, false, true)]
    [InlineData(23, 1, false, false)]
    [InlineData(40, 1, false, false)]
    public void Catapults_aim_at_what_can_stand_there(int building, int tribe, bool isCapital, bool canBeHit) =>
        Assert.Equal(canBeHit, CatapultTargets.CanBeHit(building, tribe, isOasis: false, isCapital, hasWonder: false));

    /// <summary>
    /// Checks the state at once, so that a category that fails to open is reported here and not by
    /// some later lookup in the list.
    /// </summary>
    private void Open(Category category)
    {
        page.OpenDetailsOnCategory(category);
        client.Run(seconds: 1);
        Assert.Equal(TroopsOverviewPageState.TroopsDetail, page.currentState);
    }

    /// <summary>
    /// Takes the first match in the order shown and throws when there is none, which some tests use
    /// as their check.
    /// </summary>
    private RallyPointTroopsOverviewDetailsItem Line(TroopsEntityType type) => Details.currentSelectedTroops!.First(line => line!.troopsEntityType == type)!;
}
