/*
 * Gives orders about raid lists through buttons, fields and gestures, and compares the lists in
 * the simulated world afterwards. The constructor opens the page on a world with no marches and
 * with 500 soldiers of the first kind in each own village. Helpers at the end write places, set
 * troops, tick targets and read the world back. What a test changes directly in the world reaches
 * the client only when it fetches that data again, so such changes come before the page is opened
 * or are followed by a refresh.
 */
using Velmora.LocalWorld.Simulation.RaidLists;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Military;

/// <summary>Each order about raid lists, as the player gives it with a finger, and what his lists are then.</summary>
public sealed class RaidListOrdersTests : IDisposable
{
    private readonly HeadlessClient client = new(static world =>
    {
        var villages = world.VillagesOf(world.Human).ToList();
        foreach (var village in villages)
        {
            // Started and the counts of marches would otherwise include raids that were under way
            // before the test.
            village.Marches.Clear();
            village.Troops[0] = 500;
        }

        // This list has no targets and no troops, so it shows up as "Far away 0 0" and is missing
        // among the started ones. It belongs to the last village and gives that village a second
        // list to sort.
        world.Human.RaidLists.Add(new() { Id = world.NextId(), Name = "Far away", VillageId = villages[^1].Id });
    });

    /// <summary>
    /// The field above is initialised before this body runs, so the page opens on the prepared
    /// world.
    /// </summary>
    public RaidListOrdersTests() => OpenPage();

    public void Dispose() => client.Dispose();

    /// <summary>
    /// A new list comes last and has only the 12 of the second unit. The changed one is the first:
    /// it keeps its place and its 20 of the first unit, and gets the new name and the 12.
    /// </summary>
    [Theory]
    [InlineData("raids_newList", "rallyPoint_farmList_addTroopsButton", "rallyPoint_farmList_createListButton", "Neighbours 20 0; Near oases 10 0; Sleepers 5 0; Far away 0 0; River & wood 0 12")]
    [InlineData("raids_list", "rallyPoint_farmList_editTroopsButton", "raids_saveList", "River & wood 20 12; Near oases 10 0; Sleepers 5 0; Far away 0 0")]
    public void A_list_is_made_and_changed(string open, string troops, string save, string after)
    {
        client.Tap(open);
        client.Write(0, "River & wood");
        client.Tap(troops);
        SetSecondUnit("12");
        client.Tap(save);
        // Each entry is the name, then the numbers of the first and the second unit.
        Assert.Equal(after, client.World.With(static world => string.Join("; ", world.Human.RaidLists.Select(static list => $"{list.Name} {list.Units[0]} {list.Units[1]}"))));
    }

    [Fact]
    public void A_name_is_no_longer_than_the_world_takes()
    {
        client.Tap("raids_newList");
        client.Write(0, "All who live along the northern river");
        client.Tap("rallyPoint_farmList_createListButton");
        // 37 characters were typed and the first 30 are kept, in the middle of a word.
        Assert.Equal("All who live along the norther", Lists()[^1].Name);
    }

    [Fact]
    public void More_than_a_thousand_targets_are_written_like_all_large_numbers()
    {
        // Tops up the second list by what is missing, so that all lists together have exactly 1200
        // targets. The sum is taken before the first one is added.
        client.World.With(static world => world.Human.RaidLists[1].Targets.AddRange(
            Enumerable.Range(1, 1200 - world.Human.RaidLists.Sum(static list => list.Targets.Count)).Select(cell => new RaidTarget { Id = world.NextId(), CellId = cell })));
        FarmList.CollectionGetFromOwnPlayerFarmLists(forceRefresh: true);
        client.Run(seconds: 1);
        client.Program.Find("1,200");
    }

    [Fact]
    public void A_list_is_deleted()
    {
        // Counted from 0, this is the second list, "Near oases", which is then missing from the
        // names.
        client.Tap("raids_list", which: 1);
        client.Tap("rallyPoint_farmList_deleteList");
        client.Agree();
        Assert.Equal("Neighbours; Sleepers; Far away", Names());
    }

    /// <summary>On a slow line the player is at the next list by the time that the first one is gone.</summary>
    [Fact]
    public void A_late_answer_leaves_the_list_alone_that_is_open_by_then()
    {
        client.Tap("raids_list", which: 1);
        client.Tap("rallyPoint_farmList_deleteList");
        // Set before the order is confirmed, so that the deletion is still unanswered while the
        // player opens another list.
        client.World.AnswerAfter(seconds: 3);
        client.Agree();
        client.Windows.OpenWindows[^1].Hide();
        client.Tap("raids_list");
        // The new name is typed but not saved when the late answer comes in; it must neither close
        // this window nor empty the field.
        client.Write(0, "Their stores");
        client.Run(seconds: 3);
        // Saving needs no delay, so the check below sees its result at once.
        client.World.AnswerAfter(seconds: 0);
        client.Tap("raids_saveList");
        Assert.Equal("Their stores; Sleepers; Far away", Names());
    }

    /// <summary>The lists of all villages have one order; the player sees those of each village by themselves.</summary>
    [Fact]
    public void A_held_list_is_carried_to_another_place()
    {
        // The tap unfolds the lists of the last village, where both "Sleepers" and "Far away"
        // stand.
        client.Program.TapText(client.World.With(static world => world.VillagesOf(world.Human).Last().Name));
        client.Run(seconds: 0.5);
        // Both places are read before the press, because the rows may move once one of them is
        // carried.
        var (from, to) = (client.Program.Find("Sleepers").Box.WorldRect.Center, client.Program.Find("Far away").Box.WorldRect.Center);
        client.Program.Press(from);
        // The finger rests for a second before it moves, so that the press counts as holding the
        // row and not as a tap.
        client.Run(seconds: 1);
        client.Program.Move(to);
        client.Program.Release(to);
        client.Run(seconds: 1);
        Assert.Equal("Neighbours; Near oases; Far away; Sleepers", Names());
    }

    [Fact]
    public void All_lists_start()
    {
        client.Tap("rallyPoint_farmList_startAllLists");
        Assert.Equal("Neighbours; Near oases; Sleepers", Started());
    }

    /// <summary>What a list tells once it has started moves no button away from under the finger.</summary>
    [Fact]
    public void One_list_after_another_starts_where_its_button_stood()
    {
        client.Program.TapText(client.World.With(static world => world.VillagesOf(world.Human).Last().Name));
        client.Run(seconds: 0.5);
        var start = Translate.DoTranslate("raids_start");
        // ToList fixes all places before the first tap. If starting one list pushed the others
        // down, the next tap would miss its button and that list would be missing below.
        foreach (var place in client.Shown<Button>().Where(button => button.Text == start).Select(static button => button.Box.WorldRect.Center).ToList())
        {
            client.Program.Tap(place);
            client.Run(seconds: 1);
        }

        Assert.Equal("Neighbours; Near oases; Sleepers", Started());
    }

    [Fact]
    public void A_target_is_put_on_a_list()
    {
        var place = PlaceOfNobodyOnAList();
        client.Program.TapText("Neighbours");
        client.Run(seconds: 1);
        client.Tap("raids_add");
        WritePlace(place);
        client.Tap("rallyPoint_farmList_editTroopsButton");
        SetSecondUnit("12");
        client.Tap("rallyPoint_farmList_AddTargetTitle");
        var target = Lists()[0].Targets[^1];
        // Three targets have become four. The 20 come from the list's own troops and were not
        // touched; only the 12 were set here.
        Assert.Equal((4, place.Id, 20, 12, true), (Lists()[0].Targets.Count, target.CellId, target.Units[0], target.Units[1], target.IsActive));
    }

    [Fact]
    public void A_place_stands_on_a_list_only_once()
    {
        client.Program.TapText("Neighbours");
        client.Run(seconds: 1);
        client.Tap("raids_add");
        // The second target of the list that is open, so the place is there already.
        WritePlace(client.World.With(static world => world.Terrain.ById(world.Human.RaidLists[0].Targets[1].CellId)));
        client.Program.Find(Translate.DoTranslate("rallyPoint_farmList_targetAlreadyOnList"));
        Assert.False(client.Shown<Button>().Last().Interactable);
    }

    [Fact]
    public void Who_would_all_die_in_an_oasis_is_not_put_on_a_list_without_a_word()
    {
        client.Program.TapText("Neighbours");
        client.Run(seconds: 1);
        client.Tap("raids_add");
        SeeWarnings();
    }

    [Fact]
    public void Nor_are_they_sent_there_by_a_change_of_their_target()
    {
        Tick(Lists()[0].Targets[1].Id);
        client.Tap("Edit 1");
        // The ticked target is a village, so there is no warning until SeeWarnings puts an oasis
        // in its place.
        Assert.False(IsWarned());
        SeeWarnings();
    }

    /// <summary>The page is longest with all kinds of troops and the warning.</summary>
    [Fact]
    public void Nobody_scrolls_to_add_a_target()
    {
        // Gives the list some of each kind of unit, so that the page shows as many troops as it
        // can.
        client.World.With(static world => Array.Fill(world.Human.RaidLists[0].Units, 1000));
        FarmList.CollectionGetFromOwnPlayerFarmLists(forceRefresh: true);
        client.Run(seconds: 1);
        client.Program.TapText("Neighbours");
        client.Run(seconds: 1);
        client.Tap("raids_add");
        // So many that the warning appears even against 1000 of each unit; the default of 30 would
        // not do.
        var oasis = OasisOfElephants(many: 5000);
        WritePlace(oasis);
        Assert.True(IsWarned());
        // The tap goes to where the button stands now, without any scrolling. If it stood beyond
        // the visible part, the tap would miss it and no target would be added.
        client.Program.Tap(client.Shown<Button>().Single(static button => button.Text == "Add target").Box.WorldRect.Center);
        client.Run(seconds: 1);
        Assert.Equal(oasis.Id, Lists()[0].Targets[^1].CellId);
    }

    /// <summary>Another place, other troops, another list, and a rest.</summary>
    [Fact]
    public void All_of_a_target_is_changed_at_once()
    {
        var place = PlaceOfNobodyOnAList();
        // The identifiers are noted in their order before the change, to show later that the other
        // targets have stayed as they were.
        var (changed, others) = (Lists()[0].Targets[1].Id, Lists()[0].Targets.Where(static (_, index) => index != 1).Select(static target => target.Id).ToList());
        Tick(changed);
        client.Tap("Edit 1");
        WritePlace(place);
        // In this window the name is the list chosen at present; the tap opens the choice, and the
        // next one takes "Near oases".
        client.Program.TapText("Neighbours");
        client.Run(seconds: 1);
        client.Program.TapText("Near oases");
        client.Run(seconds: 1);
        client.Tap("rallyPoint_farmList_editTroopsButton");
        SetSecondUnit("12");
        client.Program.TapText("Pause target");
        client.Tap("Save target");
        Assert.Equal(others, Lists()[0].Targets.Select(static target => target.Id));
        var target = Lists()[1].Targets[^1];
        // The target is moved and not made anew: it keeps its identifier while its place, its
        // troops, its list and its state change.
        Assert.Equal((changed, place.Id, 20, 12, false), (target.Id, target.CellId, target.Units[0], target.Units[1], target.IsActive));
    }

    [Fact]
    public void All_ticked_targets_are_deleted()
    {
        var targets = Lists()[0].Targets.ConvertAll(static target => target.Id);
        // The first and the third are ticked, so the one between them must be left.
        Tick(targets[0], targets[2]);
        client.Tap("Edit 2");
        client.Tap("Delete targets");
        client.Agree();
        Assert.Equal(targets[1], Assert.Single(Lists()[0].Targets).Id);
        client.Program.Find("2 targets deleted");
    }

    /// <summary>Whoever changes them is told before, and may pause them all.</summary>
    [Fact]
    public void Paused_targets_are_not_raided_again_without_a_word()
    {
        // These are the world's own objects, so the line below pauses two targets in the world
        // itself. It has to happen before Tick opens the list.
        var targets = Lists()[0].Targets;
        (targets[1].IsActive, targets[2].IsActive) = (false, false);
        Tick([.. targets.Select(static target => target.Id)]);
        client.Tap("Edit 3");
        client.Program.Find("2 paused targets will be raided again.");
        client.Program.TapText("Pause targets");
        client.Run(seconds: 0.5);
        // Once all are to be paused, none will be raided again, and the warning has to go.
        Assert.DoesNotContain("2 paused targets will be raided again.", client.Shown<Label>().Select(static label => label.Text));
        client.Tap("Save targets");
        Assert.DoesNotContain(Lists()[0].Targets, static target => target.IsActive);
        // The third target was active before and is paused with the others.
        Assert.Equal(3, client.Shown<Label>().Count(static label => label.Text == "paused"));
    }

    [Fact]
    public void Nobody_scrolls_past_a_hundred_targets_to_change_them()
    {
        client.World.With(static world =>
        {
            var (list, free) = (world.Human.RaidLists[0], world.State.Villages.Where(village => !world.Human.RaidLists[0].Targets.Exists(target => target.CellId == world.CellOf(village).Id)));
            // Thirty foreign villages that are not yet on the list bring it from 3 to 33 targets,
            // the number on the button below.
            list.Targets.AddRange(free.Where(village => village.PlayerId != world.Human.Id).Take(30).Select(village => new RaidTarget { Id = world.NextId(), CellId = world.CellOf(village).Id, Units = [1, 0, 0, 0, 0, 0, 0, 0, 0, 0], IsActive = true }));
        });
        client.Program.TapText("Neighbours");
        client.Run(seconds: 1);
        // The first box ticks the whole list, not a single target.
        client.Tap(client.Shown<TickBox>().First());
        client.Tap("Edit 33");
        var window = client.Windows.OpenWindows[^1].Node.Get<Box>()!.WorldRect;
        foreach (var words in new[] { "Edit troops", "Save targets" })
        {
            var button = client.Shown<Button>().Single(button => button.Text == words).Box.WorldRect;
            // The centre of each button must lie within the window as it opens, before anything is
            // scrolled.
            Assert.True(window.Contains(button.Center), words);
        }
    }

    /// <summary>What the world would refuse is off, and says why.</summary>
    [Fact]
    public void Neither_an_own_village_nor_a_target_that_is_there_already_can_be_added()
    {
        var (own, there) = client.World.With(static world => (world.CellOf(world.VillagesOf(world.Human).Last()), world.Terrain.ById(world.Human.RaidLists[0].Targets[1].CellId)));
        client.Program.TapText("Neighbours");
        client.Run(seconds: 1);
        client.Tap("raids_add");
        // Nothing has been written yet, so the button asks for a target and troops.
        Assert.Equal(Translate.DoTranslate("raids_targetAndTroops"), WhyNot());
        WritePlace(own);
        Assert.Equal("You cannot attack yourself.", WhyNot());
        WritePlace(there);
        Assert.Equal("This target is already on this list.", WhyNot());
        WritePlace(PlaceOfNobodyOnAList());
        Assert.Null(WhyNot());

        // Gives the reason of a button that is off, and null for one that can be tapped.
        string? WhyNot() => client.Shown<Button>().Single(static button => button.Text == "Add target") is { Interactable: false } button ? button.Reason : null;
    }

    [Fact]
    public void A_target_goes_neither_to_an_own_village_nor_to_a_list_that_has_it()
    {
        var (own, targets) = client.World.With(static world =>
        {
            // The second list gets the same place as the ticked target, so that moving the target
            // there would put it on that list twice.
            world.Human.RaidLists[1].Targets.Add(new() { Id = world.NextId(), CellId = world.Human.RaidLists[0].Targets[1].CellId, Units = new int[10] });
            return (world.CellOf(world.VillagesOf(world.Human).Last()), world.Human.RaidLists[0].Targets.ConvertAll(static target => target.Id));
        });
        Tick(targets[1]);
        client.Tap("Edit 1");
        // With nothing changed the target may be saved: being on its own list does not count
        // against it.
        Assert.True(Save().Interactable);
        client.Program.TapText("Neighbours");
        client.Run(seconds: 1);
        client.Program.TapText("Near oases");
        client.Run(seconds: 1);
        Assert.Equal((false, "This target is already on this list."), (Save().Interactable, Save().Reason));
        WritePlace(own);
        Assert.Equal((false, "You cannot attack yourself."), (Save().Interactable, Save().Reason));
        WritePlace(PlaceOfNobodyOnAList());
        client.Tap("Save target");
        Assert.DoesNotContain(Lists()[0].Targets, target => target.Id == targets[1]);

        // Looks the button up at each call, so its state is the one after the latest change.
        Button Save() => client.Shown<Button>().Single(static button => button.Text == "Save target");
    }

    /// <summary>It may have been one of his victims.</summary>
    [Fact]
    public void Nobody_sets_out_for_a_village_that_the_player_has_taken()
    {
        // The client is not told; it learns of the new owner when it opens the list.
        client.World.With(static world => world.VillageAt(world.Human.RaidLists[0].Targets[1].CellId)!.PlayerId = world.Human.Id);
        client.Program.TapText("Neighbours");
        client.Run(seconds: 1);
        client.Program.Find("yours");
        client.Tap("raids_startAll");
        // Two of the three targets are left to raid, and the setup has removed older marches.
        Assert.Equal(2, client.World.With(static world => world.VillagesOf(world.Human).First().Marches.Count));
    }

    [Fact]
    public void What_each_line_shows_is_remembered()
    {
        client.Program.TapText("Neighbours");
        client.Run(seconds: 1);
        client.Tap("raids_shown");
        client.Program.TapText(Translate.DoTranslate("rallyPoint_farmList_filterShowDistanceTitle"));
        client.Windows.OpenWindows[^1].Hide();
        client.Run(seconds: 1);
        // The distances are off for all three lines while the numbers of people still show.
        Assert.Equal((0, 3), Shown());

        // Both windows are destroyed and not just hidden, so the page is built again and the
        // choice must have been kept outside them.
        client.Windows.DestroyWindow(DetailWindows.RaidsFiltersPopup);
        client.Windows.DestroyWindow(DetailWindows.RallyPoint);
        OpenPage();
        client.Program.TapText("Neighbours");
        client.Run(seconds: 1);
        Assert.Equal((0, 3), Shown());

        (int Distances, int People) Shown() => (Count(" fields"), Count(" people"));
        // Counts by the end of the text, since the number in front differs from line to line.
        int Count(string end) => client.Shown<Label>().Count(label => label.Text.EndsWith(end, StringComparison.Ordinal));
    }

    private void OpenPage()
    {
        client.Open(DetailWindows.RallyPoint).SetWindowTab(3);
        client.Run(seconds: 0.5);
    }

    /// <summary>
    /// Finds the first oasis on cells 1 to 2000 that belongs to no village and puts the given
    /// number in the last of its ten kinds. Cells without an oasis give null and fail the pattern
    /// too. First throws if there is none.
    /// </summary>
    private Velmora.LocalWorld.Land.Cell OasisOfElephants(int many = 30) => client.World.With(world =>
    {
        var free = Enumerable.Range(1, 2000).Select(cell => world.OasisAt(world.Terrain.ById(cell))).First(static oasis => oasis is { VillageId: null })!;
        world.Wilderness.Disturb(free, [0, 0, 0, 0, 0, 0, 0, 0, 0, many]);
        return free.Cell;
    });

    /// <summary>Of an oasis, unless enough go there; of no village.</summary>
    private void SeeWarnings()
    {
        WritePlace(OasisOfElephants());
        Assert.True(IsWarned());
        // The warning is on when the loop begins. 5000 men against the 30 animals remove it and a
        // single man brings it back, so both changes are seen.
        foreach (var (men, isWarned) in new[] { ("5000", false), ("1", true) })
        {
            client.Tap("rallyPoint_farmList_editTroopsButton");
            SetSecondUnit(men);
            Assert.Equal(isWarned, IsWarned());
        }
        // The single man is still set, so it is the place alone that ends the warning here.
        WritePlace(PlaceOfNobodyOnAList());
        Assert.False(IsWarned());
    }

    private bool IsWarned()
    {
        // Lets the page take in the last change before its labels are read, so callers need not
        // wait themselves.
        client.Run(seconds: 1);
        return client.Shown<Label>().Any(static label => label.Text == Translate.DoTranslate("sendTroops_allDie"));
    }

    /// <summary>
    /// Leaves the number of the first unit as it is, which is why tests still find the list's 20
    /// there.
    /// </summary>
    private void SetSecondUnit(string amount)
    {
        client.Tap(client.Shown<Tile>().ElementAt(1));
        client.Write(0, amount);
        client.Tap("rallyPoint_farmList_setTroopsButton");
    }

    /// <summary>
    /// Needs a window in front whose first two fields are x and y. The second at the end gives the
    /// client time to look up the place.
    /// </summary>
    private void WritePlace(Velmora.LocalWorld.Land.Cell place)
    {
        client.Write(0, FormattableString.Invariant($"{place.X}"));
        client.Write(1, FormattableString.Invariant($"{place.Y}"));
        client.Run(seconds: 1);
    }

    /// <summary>On the first list, whatever their order is there.</summary>
    private void Tick(params int[] targets)
    {
        client.Program.TapText("Neighbours");
        client.Run(seconds: 1);
        foreach (var target in targets)
        {
            // The screen shows names and not identifiers, so each target is tapped by the name of
            // its village. This works only for targets that are villages.
            client.Program.TapText(client.World.With(world => world.VillageAt(Lists()[0].Targets.Single(other => other.Id == target).CellId)!.Name));
            client.Run(seconds: 0.5);
        }
    }

    /// <summary>
    /// A village of somebody who is no friend, on none of the player's lists and not just missing
    /// from the first, so it can be added to or moved to any of them.
    /// </summary>
    private Velmora.LocalWorld.Land.Cell PlaceOfNobodyOnAList() => client.World.With(static world => world.CellOf(world.State.Villages.First(village =>
        !world.AreFriends(world.Human, world.Owner(village)) && !world.Human.RaidLists.Exists(list => list.Targets.Exists(target => target.CellId == world.CellOf(village).Id)))));

    private List<RaidList> Lists() => client.World.With(static world => world.Human.RaidLists);

    private string Names() => string.Join("; ", Lists().Select(static list => list.Name));

    /// <summary>
    /// A list counts as started as soon as one of its targets has a running raid. The names follow
    /// the order of the lists, whatever order they were started in.
    /// </summary>
    private string Started() => client.World.With(static world => string.Join("; ", world.Human.RaidLists
        .Where(list => list.Targets.Exists(target => world.Raids.Running(list, target).Any())).Select(static list => list.Name)));
}
