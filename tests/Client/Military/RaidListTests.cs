/*
 * Checks the raid list page, its detail view and its popups where data comes late, is lost or has
 * changed elsewhere. The constructor opens tab 3 of the rally point and keeps its controller;
 * Details is the view of the single list within it. Tests change the simulated world, act through
 * controllers or taps, let time pass and compare what the client shows with what the world holds.
 * Faults and delays are switched on just before the request they are meant for. Lists and Marches
 * read the world, while FarmList and the page give the client's view, which may lag behind.
 */
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.RallyPoint.RaidListWindow;
using DODezade.UIComponents.Windows.Reports;
using Velmora.Game.Model;
using Velmora.LocalWorld.Simulation.RaidLists;
using Velmora.Screens.Kit;
using Velmora.Screens.Military.RaidLists;

namespace Velmora.Tests.Client.Military;

public sealed class RaidListTests : IDisposable
{
    private readonly HeadlessClient client = new();
    private readonly RallyPointRaidListsMainController page;

    public RaidListTests()
    {
        var window = client.Open(DetailWindows.RallyPoint);
        // IsType wants exactly this class, so a changed order of tabs fails here and not later in
        // some test.
        page = Assert.IsType<RallyPointRaidListsMainController>(window.SetWindowTab(3));
        client.Run(seconds: 0.5);
    }

    /// <summary>
    /// Read from the page at each use; callers rely on the page having created it.
    /// </summary>
    private RaidListDetailViewController Details => page.detailViewController!;

    public void Dispose() => client.Dispose();

    [Fact]
    public void Lists_stand_by_their_villages_and_the_current_one_is_open()
    {
        // There are two villages with lists; the current one comes first and is the only one
        // unfolded.
        Assert.Equal([true, false], page.raidListsGroupedByVillage.Select(static group => group.expanded));
        Assert.Equal(Lists().Sum(static list => list.Targets.Count), page.totalRaidsAmount);

        client.World.With(static world => world.Human.RaidLists.Clear());
        FarmList.CollectionGetFromOwnPlayerFarmLists(forceRefresh: true);
        client.Run(seconds: 0.5);
        var empty = Assert.Single(page.raidListsGroupedByVillage);
        // The current village keeps its group even without a list, but an empty group is not
        // unfolded.
        Assert.Equal((OwnVillage.GetCurrent()!.id, 0, false), (empty.village!.id, empty.raidLists.Count, empty.expanded));
    }

    [Fact]
    public void Who_has_come_home_in_another_village_can_be_sent_from_there()
    {
        var other = page.raidListsGroupedByVillage[1];
        // The value of += is the new total, so `there` already includes the 70 who came home.
        var there = client.World.With(world => world.FindVillage(other.village!.id)!.Troops[0] += 70);
        page.ExpandRaidList(other.raidLists[0]).Done();
        client.Run(seconds: 1);
        client.Program.Find($"{other.village!.nameDecoded} · 1 target");
        // The client counts units from 1: unit 1 is index 0 in the world's array.
        Assert.Equal(there, Details.selectedContainerVillageAvailableTroops.GetUnitAmount(1));
    }

    [Fact]
    public void The_way_to_a_target_begins_in_the_village_of_its_list()
    {
        var lists = FarmList.CollectionGetFromOwnPlayerFarmLists();
        // One list of the current village and one of another, so that a distance measured from the
        // wrong village can be told from the right one.
        var (near, far) = (lists.First(static list => list.ownerVillage!.id == OwnVillage.GetCurrent()!.id), lists.First(static list => list.ownerVillage!.id != OwnVillage.GetCurrent()!.id));
        var village = client.World.With(static world => world.State.Villages.Last());
        var target = client.Wait(Village.PromiseGet(village.Id)).Value;
        var popup = client.Opener.ShowPopup<RallyPointRaidListEditController>(
            DetailWindows.RaidListAddTargetPopup, popup => popup.Setup(far, showRaidListSelection: true, target))!;
        client.Run(seconds: 1);
        Assert.Equal(WayFrom(far), popup.TargetSelection!.distance, tolerance: 0.1);
        // Only the list changes, the target stays; the distance has to follow the village of the
        // chosen list.
        popup.dropdownController!.SelectOptionWithValue(near.id);
        Assert.Equal(WayFrom(near), popup.TargetSelection.distance, 0.1);
        // If both ways were about equally long, the two checks above would prove nothing.
        Assert.NotEqual(WayFrom(far), WayFrom(near), 0.1);
        popup.Hide();

        page.ExpandRaidList(far).Done();
        client.Run(seconds: 1);
        // The same rule in the window for editing, where the distance shown must match that of the
        // raid itself.
        var raid = Target.CollectionGetFromFarmListTargetsByFarmList(far.id)[0]!;
        var edit = client.Opener.ShowPopup<RaidsEditController>(DetailWindows.RaidsMultiEditPopup, popup => popup.Setup(Details, [raid], far, default))!;
        client.Run(seconds: 1);
        Assert.Equal(raid.distance!.Value, edit.genericTargetSelection!.distance, 0.1);

        // The world's own distance serves as the measure, independent of what the client works
        // out.
        double WayFrom(FarmList list) => client.World.With(world => world.Distance(world.FindVillage(list.ownerVillage!.id)!, village));
    }

    [Fact]
    public void What_is_typed_after_a_tap_on_a_unit_is_its_new_number()
    {
        var list = (RallyPointRaidListEditController)client.Open(DetailWindows.CreateOrEditRaidListPopup);
        list.OpenEditPopup();
        client.Run(seconds: 0.5);
        var units = list.Node.GetInChildren<GenericUnitsSelection>().First();
        var spears = units.selectableAmounts!.selectableUnits.First();
        units.SelectTroop(spears);
        units.selectedAmount = 20;
        // The tap on the unit marks its number as to be replaced. So "2" takes the place of the 20
        // and "5" is added to it, giving 25 and not 2025.
        client.Program.Tap(units.Node.GetInChildren<Screens.Kit.Tile>().First().Box.WorldRect.Center);
        client.Program.Type("2");
        client.Program.Type("5");
        Assert.Equal((25, 25), (units.selectedAmount, spears.selectedAmount));
    }

    /// <summary>The answer about the one before was lost, and comes again a little later.</summary>
    [Fact]
    public void The_list_that_was_opened_last_stays_open()
    {
        var lists = FarmList.CollectionGetFromOwnPlayerFarmLists();
        // Older queries about the same list would otherwise be counted below.
        client.World.ForgetReceived();
        client.World.Faults.LoseAnswers(times: 2);
        page.ExpandRaidList(lists[0]).Done();
        // Long enough for the query about the first list to go out and short enough for its answer
        // to be still missing.
        client.Run(seconds: 0.1);
        page.ExpandRaidList(lists[1]).Done();
        client.Run(seconds: 5);
        // Two answers were lost, so the query must have gone out at least a third time. This shows
        // that a late answer about the first list did come while the second was open.
        Assert.True(client.World.ReceivedQueries(FormattableString.Invariant($"id: {lists[0].id}) {{ targets")).Count > 2);
        Assert.Same(lists[1], Details.selectedRaidList);
    }

    [Fact]
    public void What_the_player_unfolds_stays_so_and_raiders_who_are_home_are_no_longer_on_the_way()
    {
        var other = page.raidListsGroupedByVillage[1];
        page.ExpandVillageRaidList(other);
        // Without more soldiers at home the raids might not leave, and there would be nothing to
        // see coming back.
        client.World.With(static world => world.VillagesOf(world.Human).First().Troops[0] += 100);
        var list = page.raidListsGroupedByVillage[0].raidLists[^1];
        page.StartRaidList(list).Done();
        client.Run(seconds: 1);
        // Starting a list renews the data; the group unfolded by hand must not fold up again.
        Assert.Equal([true, true], page.raidListsGroupedByVillage.Select(static group => group.expanded));

        page.ExpandRaidList(list).Done();
        client.Run(seconds: 1);
        Assert.True(list.runningRaidsAmount > 0);
        Assert.Contains(Details.raids!, static raid => raid!.isRunning);
        // Brings the arrival at the targets forward to ten seconds from now, so the next 20
        // seconds cover it.
        client.World.With(static world => world.VillagesOf(world.Human).First().Marches.ForEach(march => march.ArrivesAt = world.Now + 10));
        client.Run(seconds: 20);
        // The same marches are now on their way back and need their arrival brought forward once
        // more.
        client.World.With(static world => world.VillagesOf(world.Human).First().Marches.ForEach(march => march.ArrivesAt = world.Now + 10));
        client.Run(seconds: 20);
        Assert.Equal(0, list.runningRaidsAmount);
        Assert.DoesNotContain(Details.raids!, static raid => raid!.isRunning);

        // A beaten raid is told from one that found empty stores.
        const int lost = 3;
        var last = Details.raids!.First(static raid => raid!.lastRaid is not null)!.lastRaid!;
        // The report is changed in the world after the fact, so the view has to be refreshed
        // before it can show the lost raid.
        client.World.With(world => world.State.Reports.Find(report => report.Id == last.reportId)!.Icon = lost);
        Details.Refresh();
        client.Run(seconds: 1);
        Assert.Equal(Result.Lost, Details.Node.GetInChildren<LastRaidOutcome>().First(line => line.lastRaid == last).Node.GetInChildren<Seal>().First().Result);

        // What they have brought leads to its report.
        client.Program.TapText(Translate.DoTranslate("raids_loot", new Dictionary<string, string?> { ["amount"] = $"{last.usedCapacityAmount.sum}", ["max"] = $"{last.bootyMax}" }));
        client.Run(seconds: 1);
        var opened = ((ReportDetailWindowController)client.Windows.InstantiatedWindows[DetailWindows.ReportDetail]).report!.id;
        // Several lines may carry the same amounts, so any report that belongs to one of these
        // raids will do.
        Assert.Contains(Details.raids!, raid => raid!.lastRaid?.reportId == opened);
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>The player doesn't know of it yet, and a second tap would send them twice.</summary>
    [Fact]
    public void A_list_that_was_deleted_elsewhere_keeps_no_other_from_starting()
    {
        // The list goes from the world only. With 500 soldiers in each village the remaining lists
        // cannot fail for want of troops.
        var gone = client.World.With(static world =>
        {
            foreach (var village in world.VillagesOf(world.Human))
                village.Troops[0] = 500;
            var list = world.Human.RaidLists[1];
            world.Human.RaidLists.Remove(list);
            return list.Name;
        });
        // Makes sure that the page still shows the deleted list when all are started.
        client.Program.Find(gone);
        var before = Marches();
        client.Tap("rallyPoint_farmList_startAllLists");
        client.Program.Find("This raid list is gone.");
        client.Program.Find($"{Lists().Sum(static list => list.Targets.Count)} raids on the way");
        // The message above counts the raids of all lists that are left. Marches covers the first
        // village alone, so just the targets of its own list are added here.
        Assert.Equal(before + Lists()[0].Targets.Count, Marches());
        Assert.DoesNotContain(gone, client.Shown<Label>().Select(static label => label.Text));
    }

    /// <summary>Other servers start none at all then; the next tap must not ask for the same.</summary>
    [Fact]
    public void After_a_refusal_the_lists_are_those_that_there_are()
    {
        var gone = Lists()[1].Name;
        client.Program.Find(gone);
        client.World.With(static world => world.Human.RaidLists.RemoveAt(1));
        // The refusal concerns the whole request, so no list starts. The page still has to fetch
        // the lists again and drop the one that is gone.
        client.World.Faults.AnswerWith(400, to: "farm-list/send");
        client.Tap("rallyPoint_farmList_startAllLists");
        Assert.DoesNotContain(gone, client.Shown<Label>().Select(static label => label.Text));
    }

    [Fact]
    public void Whoever_starts_a_list_that_is_gone_is_back_among_the_others()
    {
        Open("Neighbours");
        // Deleted while its own view is open, so the refused start must also close that view.
        client.World.With(static world => world.Human.RaidLists.RemoveAt(0));
        client.Tap("raids_startAll");
        client.Program.Find("This raid list is gone.");
        Assert.Null(Details.selectedRaidList);
        client.Program.Find("Near oases");
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void What_has_not_left_says_why()
    {
        client.World.With(static world => Array.Clear(world.VillagesOf(world.Human).First().Troops));
        client.Program.TapText("Start");
        client.Run(seconds: 1);
        // The client did ask; it is the answer, not a check beforehand, that says why nobody left.
        Assert.Single(client.World.Received("farm-list/send"));
        client.Program.Find("No raid has left. There are not so many troops.");
        var list = page.raidListsGroupedByVillage[0].raidLists[^1];
        Assert.Equal((true, list.targetsAmount), (list.hadError, list.refusedRaids));

        page.OpenErrorsPopup(list).Done();
        client.Run(seconds: 1);
        var popup = (RaidsNotStartedPopupController)client.Windows.InstantiatedWindows[DetailWindows.RaidsNotStartedPopup];
        // Each refused raid is counted under exactly one reason, so the counts add up to the
        // number of targets.
        Assert.Equal(list.targetsAmount, popup.errorMessagesCount.Sum());
        // An error of the list as a whole names no targets. It must appear as one reason that
        // stands for all of them.
        list.SetErrorState(new(list.id, "There is no rally point", targets: []));
        popup.Init(list, [], openRaidListDetail: null);
        Assert.Equal(("There is no rally point", list.targetsAmount), (popup.errorMessages.Single(), popup.errorMessagesCount.Single()));
        // The popup was last set up with null for openRaidListDetail. It is opened through the
        // page again so that the way to the list can be tried.
        page.OpenErrorsPopup(list).Done();
        client.Run(seconds: 1);
        popup.OpenRaidListDetail();
        client.Run(seconds: 1);
        Assert.Same(list, Details.selectedRaidList);
    }

    [Fact]
    public void Reasons_are_those_of_the_list_that_was_asked_about_last()
    {
        var lists = FarmList.CollectionGetFromOwnPlayerFarmLists();
        // The targets of the second list are fetched while answers are still quick. Those of the
        // first have to wait, so their answer can come after the second list was asked about.
        client.Wait(Target.PromiseCollectionGetFromFarmListTargetsByFarmList(lists[1].id));
        client.World.AnswerAfter(seconds: 1);
        page.OpenErrorsPopup(lists[0]).Done();
        var popup = Popup<RaidsNotStartedPopupController>(DetailWindows.RaidsNotStartedPopup);
        popup.Hide();
        page.OpenErrorsPopup(lists[1]).Done();
        // Outlasts the delay, so a late answer about the first list would have shown itself by
        // now.
        client.Run(seconds: 3);
        Assert.Equal(lists[1].id, popup.CurrentRaidList!.id);
    }

    /// <summary>Without a tick the same button sends all, and nobody has read that yet.</summary>
    [Fact]
    public void Whoever_taps_again_as_the_answer_comes_sends_nobody_else()
    {
        Open("Neighbours");
        Details.ToggleRaidListTarget(Details.raids![0]);
        client.World.AnswerAfter(seconds: 1);
        client.Run(seconds: 0.1);
        // Remembered as a place, because the button there changes its text once the answer has
        // come.
        var place = client.Program.Find("Start selected").Box.WorldRect.Center;
        client.Program.Tap(place);
        // The tick is removed when the start is answered, which is the moment at which the button
        // begins to mean all targets.
        client.RunUntil(() => Details.selectedTargetsAmount == 0);
        client.Run(seconds: 0.1);
        client.Program.Find("Raid all targets");
        // The button already offers to raid all, but the tap comes too soon after the change and
        // must send nothing.
        client.Program.Tap(place);
        client.Run(seconds: 3);
        Assert.Single(client.World.Received("farm-list/send"));
    }

    [Fact]
    public void Targets_that_are_ticked_while_others_start_stay_ticked()
    {
        Open("Neighbours");
        client.World.AnswerAfter(seconds: 1);
        Details.ToggleRaidListTarget(Details.raids![0]);
        Details.StartSelectedRaids().Done();
        client.Run(seconds: 0.5);
        // Half a second into a start that takes one second, so the answer arrives after this tick.
        Details.ToggleRaidListTarget(Details.raids[1]);
        client.Run(seconds: 4);
        // Only the target that was sent loses its tick; clearing the whole selection would give
        // three times false.
        Assert.Equal([false, true, false], Details.raids.Select(static raid => raid!.isSelected));
    }

    [Fact]
    public void A_list_whose_targets_are_all_paused_says_so()
    {
        client.World.With(static world => world.Human.RaidLists.ForEach(static list => list.Targets.ForEach(static target => target.IsActive = false)));
        client.Program.TapText("Start");
        client.Run(seconds: 0.5);
        client.Program.Find("All these targets are paused, or on your side.");
    }

    [Fact]
    public void Nobody_sets_out_for_who_has_joined_the_players_alliance()
    {
        // He may own more than one of them.
        var friends = client.World.With(static world =>
        {
            world.VillagesOf(world.Human).First().Troops[0] = 500;
            var cells = world.Human.RaidLists[0].Targets.ConvertAll(static target => target.CellId);
            var friend = world.Owner(world.VillageAt(cells[0])!);
            friend.AllianceId = world.Human.AllianceId;
            // Marks which targets belong to the new friend, in the order of the list, to be
            // compared line by line below.
            return cells.ConvertAll(cell => world.Owner(world.VillageAt(cell)!) == friend);
        });
        // If he owned them all, nobody could be raided and the counts below would prove little.
        Assert.Contains(false, friends);
        client.Program.TapText("Start all");
        client.Run(seconds: 1);
        Open("Neighbours");
        Assert.Equal(friends, Details.raids!.Select(static raid => raid!.isFriend));
        Assert.Equal(friends, Details.raids!.Select(static raid => raid!.hadError));
        // With owners [true, false, false], for example, two targets could still be started.
        Assert.Equal(friends.Count(static isFriend => !isFriend), Details.startableAmount);
        var before = Marches();
        client.Program.TapText("Raid all targets");
        client.Run(seconds: 1);
        // A second round straight after the first sends one more raid to each startable target,
        // and still none to the friend.
        Assert.Equal(before + Details.startableAmount, Marches());
    }

    [Fact]
    public void A_sitter_who_may_not_raid_starts_no_list()
    {
        // Rewrites the text of the answers as they come in, and so often that no later refresh can
        // give the permission back.
        client.World.Faults.ChangeAnswers(static answer => answer.Replace("\"isSitter\":false", "\"isSitter\":true", StringComparison.Ordinal)
            .Replace("\"sendRaids\":true", "\"sendRaids\":false", StringComparison.Ordinal), times: int.MaxValue, to: "");
        client.Wait(OwnPlayer.PromiseGet());
        // Shows that the replacement has taken effect. If the answers were written differently, it
        // would change nothing and the test would stop here.
        Assert.False(OwnPlayer.Get().permissions.HasFlag(OwnPlayer.PermissionMask.SendRaids));
        client.Run(seconds: 0.5);
        Open("Neighbours");
        client.Program.TapText("Raid all targets");
        client.Run(seconds: 5);
        // Leaves the list so that its own button and the one for all lists are tried too; none of
        // the three ways may send a request.
        Details.CloseRaidList();
        client.Run(seconds: 1);
        client.Program.TapText("Start");
        client.Run(seconds: 5);
        client.Program.TapText("Start all");
        client.Run(seconds: 1);
        Assert.Empty(client.World.Received("farm-list/send"));
    }

    [Fact]
    public void Whoever_may_keep_no_list_is_offered_the_gold_club_before_he_fills_one()
    {
        client.World.With(static world => world.Human.GoldClub = false);
        client.Wait(OwnPlayer.PromiseGet());
        // No popup for the target is returned; the one about gold is shown in its place.
        Assert.Null(client.Opener.ShowAddRaidTarget(target: null));
        Assert.True(client.Windows.InstantiatedWindows[DetailWindows.GoldActivationPopup].IsRunning);
    }

    [Fact]
    public void When_there_are_too_few_they_go_to_the_first_on_the_list_whom_nobody_raids_yet()
    {
        client.World.With(static world => world.VillagesOf(world.Human).First().Troops[0] = 25);
        Open("Neighbours");
        client.Program.TapText("Raid all targets");
        client.Run(seconds: 1);
        // Each target takes 20, so 25 soldiers are enough for one. The first is being raided
        // already, so they go to the second, and the first and third report that nobody left.
        Assert.Equal([true, false, true], Details.raids!.Select(static raid => raid!.hadError));
    }

    [Fact]
    public void Only_ticked_targets_that_are_switched_on_are_raided()
    {
        client.World.With(static world =>
        {
            world.VillagesOf(world.Human).First().Troops[0] = 500;
            world.Human.RaidLists[0].Targets[1].IsActive = false;
        });
        Open("Neighbours");
        var before = Marches();
        Details.ToggleRaidListTarget(Details.raids![0]);
        Details.ToggleRaidListTarget(Details.raids[1]);
        // Both ticks count, at 20 soldiers each, even though the second target is switched off.
        Assert.Equal((2, 40), (Details.selectedTargetsAmount, Details.neededTroops.Single().selectedAmount));
        client.Program.TapText("Start selected");
        client.Run(seconds: 1);
        // Only the active target is raided, and afterwards both ticks are gone.
        Assert.Equal((before + 1, 0), (Marches(), Details.selectedTargetsAmount));

        Details.ToggleAllTargetsTo(2);
        Assert.True(Details.allSelected);
        // The same call a second time takes all ticks away again, and the sum of troops has to
        // return to zero with them.
        Details.ToggleAllTargetsTo(2);
        Assert.Equal((0, 0), (Details.selectedTargetsAmount, Details.selectedTargetsTroopAmounts.totalAmount));
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void A_ticked_target_that_was_deleted_elsewhere_keeps_no_other_from_being_raided()
    {
        Open("Neighbours");
        Details.ToggleRaidListTarget(Details.raids![0]);
        // Removed in the world alone; the tick and its 20 soldiers must go when the refresh no
        // longer brings the target. Two of three remain.
        client.World.With(static world => world.Human.RaidLists[0].Targets.RemoveAt(0));
        Details.Refresh();
        client.Run(seconds: 0.5);
        Assert.Equal((0, 0, 2), (Details.selectedTargetsAmount, Details.neededTroops.Count, Details.startableAmount));
    }

    [Fact]
    public void A_place_from_the_map_goes_on_the_first_list()
    {
        // Neither an own village nor one on the first list, since the button to add it would be
        // off for both.
        var place = client.World.With(static world => world.CellOf(world.State.Villages.First(village => village.PlayerId != world.Human.Id
            && !world.Human.RaidLists[0].Targets.Exists(target => target.CellId == world.CellOf(village).Id))));
        client.World.With(static world => world.VillagesOf(world.Human).First().Troops[0] = 50);
        var village = Village.GetByCoordinates(new Coordinate { x = place.X, y = place.Y });
        // Gives the client time to load the village before the popup is opened with it.
        client.Run(seconds: 0.5);
        var isAdded = false;
        var popup = client.Opener.ShowAddRaidTarget(village, () => isAdded = true)!;
        client.Run(seconds: 0.5);
        Assert.Equal("Neighbours", popup.listName);
        client.Program.TapText("Add target");
        client.Run(seconds: 1);
        // The callback handed to the popup has run, so whoever opened it learns of the success.
        Assert.True(isAdded);
        Assert.Equal(place.Id, Lists()[0].Targets[^1].CellId);
    }

    /// <summary>The name was changed on another device.</summary>
    [Fact]
    public void A_place_from_the_map_is_raided_from_the_current_village_if_it_has_a_list()
    {
        var (list, home) = client.World.With(static world =>
        {
            var lists = world.Human.RaidLists;
            // A list of another village than the first list's, so taking simply the first one
            // would be noticed.
            var last = lists.Last(list => list.VillageId != lists[0].VillageId);
            // The client still holds the old name, so the popup can only show the new one after
            // asking again.
            last.Name = "Quick ones";
            return (last, world.FindVillage(last.VillageId)!);
        });
        // The list is chosen by the current village, so the change has to be complete before the
        // popup opens.
        client.Wait(StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(home.Id));
        var place = client.World.With(static world => world.State.Villages.Last());
        client.Opener.ShowAddRaidTarget(client.Wait(Village.PromiseGet(place.Id)).Value);
        client.Run(seconds: 1);
        client.Program.Find("Quick ones");
        client.Program.Find(home.Name);
        Assert.Contains(client.Shown<Label>(), label => label.Text.EndsWith($" from {home.Name}", StringComparison.Ordinal));
        Assert.Equal(list.Id, ((RallyPointRaidListEditController)client.Windows.InstantiatedWindows[DetailWindows.RaidListAddTargetPopup]).existingRaidList!.id);
    }

    [Fact]
    public void Several_targets_keep_their_own_troops_and_places_when_they_move_to_another_list()
    {
        // Differs from the 20 of its neighbour, so that the popup finds unequal troops and must
        // not give both the same.
        client.World.With(static world => world.Human.RaidLists[0].Targets[1].Units[0] = 7);
        Open("Neighbours");
        var (first, second) = (Lists()[0].Targets[0], Lists()[0].Targets[1]);
        Details.ToggleRaidListTarget(Details.raids![0]);
        Details.ToggleRaidListTarget(Details.raids[1]);
        Details.EditSelected();
        client.Run(seconds: 0.5);
        var popup = Popup<RaidsEditController>(DetailWindows.RaidsMultiEditPopup);
        Assert.Equal((true, false), (popup.multiEdit, popup.allTroopsAreTheSame));
        popup.dropdownController!.SelectOptionWithValue(Lists()[1].Id);
        popup.deactivateRaids = true;
        popup.SaveChanges().Done();
        client.Run(seconds: 1);

        var moved = Lists()[1].Targets.TakeLast(2).ToArray();
        // Place and number of soldiers stay with each target, 20 and 7; only the list and the
        // pause are shared.
        Assert.Equal([(first.CellId, 20, false), (second.CellId, 7, false)], moved.Select(static target => (target.CellId, target.Units[0], target.IsActive)));
        // Two of the three have left the list that is still open.
        Assert.Single(Details.raids!);
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>All oases have the same name.</summary>
    [Theory]
    [InlineData("Neighbours", "Near oases")]
    [InlineData("Near oases", "Neighbours")]
    public void Of_several_targets_those_are_named_that_the_other_list_has_already(string from, string to)
    {
        var names = client.World.With(world =>
        {
            var (mine, other) = (world.Human.RaidLists.Find(list => list.Name == from)!, world.Human.RaidLists.Find(list => list.Name == to)!);
            // Copies the second and third target to the other list, so exactly two of those being
            // moved are there already.
            other.Targets.AddRange(mine.Targets.Skip(1).Take(2).Select(target => new RaidTarget { Id = world.NextId(), CellId = target.CellId, Units = new int[10] }));
            return mine.Targets.Skip(1).Take(2).Select(target => world.VillageAt(target.CellId)?.Name ?? $"Free oasis {WrittenPlace.Write(target.CellId)}").ToList();
        });
        Open(from);
        // The first box ticks the whole list, so the button below carries the number of all its
        // targets.
        client.Tap(client.Shown<TickBox>().First());
        client.Tap($"Edit {Lists().Single(list => list.Name == from).Targets.Count}");
        client.Program.TapText(from);
        client.Run(seconds: 1);
        client.Program.TapText(to);
        client.Run(seconds: 1);
        var save = client.Shown<Button>().Single(static button => button.Text == "Save targets");
        Assert.Equal((false, $"Already on this list: {names[0]}, {names[1]}"), (save.Interactable, save.Reason));
        client.Program.Find(save.Reason!);
        // Goes back to the list they came from. There they are no duplicates of themselves, so
        // saving is allowed again.
        client.Program.TapText(to);
        client.Run(seconds: 1);
        client.Program.TapText(from);
        client.Run(seconds: 1);
        Assert.True(save.Interactable);
    }

    /// <summary>The connection is slow, and the player goes on.</summary>
    [Fact]
    public void What_was_changed_in_a_list_brings_nobody_back_to_it()
    {
        Open("Neighbours");
        Details.ToggleRaidListTarget(Details.raids![0]);
        Details.EditSelected();
        client.Run(seconds: 0.5);
        var popup = Popup<RaidsEditController>(DetailWindows.RaidsMultiEditPopup);
        var other = Details.raids[1];
        // The answer to the save is still on its way during all the steps that follow.
        client.World.AnswerAfter(seconds: 1);
        popup.SaveChanges().Done();
        popup.Hide();
        Details.ToggleAllTargetsTo(0);
        Details.ToggleRaidListTarget(other);
        // The same popup is opened again for another target, so an answer about the first edit
        // could wrongly close or refill it.
        Details.EditSelected();
        Details.CloseRaidList();
        client.Run(seconds: 6);
        // The late answer has neither closed the popup, nor changed its target, nor reopened the
        // list that was left.
        Assert.Equal((true, other.id, null), (popup.IsRunning, popup.raidsInEdit.Single().id, Details.selectedRaidList?.id));
    }

    /// <summary>
    /// Opens a list by its name and fails at once if another one, or none, is open afterwards. Only
    /// then do Details.raids belong to the wanted list.
    /// </summary>
    private void Open(string list)
    {
        client.Program.TapText(list);
        client.Run(seconds: 0.5);
        Assert.Equal(list, Details.selectedRaidList?.nameDecoded);
    }

    /// <summary>
    /// The window must have been created before, as the lookup throws otherwise, and it must be of
    /// exactly the given class.
    /// </summary>
    private T Popup<T>(DetailWindows window) where T : DetailWindowController => Assert.IsType<T>(client.Windows.InstantiatedWindows[window]);

    /// <summary>
    /// The lists as the world has them, including changes that the client has not heard of yet.
    /// </summary>
    private List<RaidList> Lists() => client.World.With(static world => world.Human.RaidLists);

    /// <summary>
    /// Counts the first village only and includes marches from before the test, so callers compare
    /// it with an earlier value.
    /// </summary>
    private int Marches() => client.World.With(static world => world.VillagesOf(world.Human).First().Marches.Count);
}
