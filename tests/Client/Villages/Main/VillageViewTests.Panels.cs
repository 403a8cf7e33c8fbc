/*
 * Tries the drawers at both sides of the main screen and the list of villages in the right one,
 * from swiping, choosing and renaming to sorting by hand and the signs of attacks. Each test works
 * on the client that the constructor has already run for a second. Many first change the world
 * behind the client's back with World.With, then let simulated time pass until the controllers
 * have caught up, and only then compare. Positions on the screen count upwards, so a large Y is
 * near the top.
 */
using System.Numerics;
using DODezade.MainUI.SwipeableMenus;
using DODezade.UIComponents.ListDragAndDrop;
using Velmora.LocalWorld.Land;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Military;
using Velmora.Rules;
using Velmora.Screens.Kit;
using static DODezade.MainUI.MainUIStateController;

namespace Velmora.Tests.Client.Main;

// The panels at the sides, and the list of villages in one of them.
public sealed partial class VillageViewTests
{
    [Fact]
    public void A_drawer_stays_open_while_windows_from_long_ago_go()
    {
        // Opening and hiding puts the window among the instantiated ones. It has to be gone from
        // there by the end, or the test would not show that its going leaves the drawer alone.
        client.Open(DetailWindows.Statistics).Hide();
        var drawer = ViewModel.GetInstanceOf<LeftMenuController>()!.swipeablePanel!;
        drawer.SetExpandedStatus(true);
        client.Run(seconds: 30);
        Findings.Forget();
        Assert.DoesNotContain(DetailWindows.Statistics, client.Windows.InstantiatedWindows.Keys);
        Assert.True(drawer.isExpanded);
    }

    [Fact]
    public void An_empty_granary_says_so_and_stays_in_its_row()
    {
        client.World.With(static world =>
        {
            // Settle runs before the two values are set, so it cannot work on them.
            var home = world.VillagesOf(world.Human).First();
            world.Settle(home);
            (home.Stock[3], home.Troops[0]) = (0, 9000);
        });
        // The world was changed without the client, so the village is fetched before its stocks
        // are looked at.
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        var stocks = ViewModel.GetInstanceOf<TopMenuController>()!.Node.GetInChildren<StockCell>().Where(static cell => cell.IsRunning).ToList();
        client.Program.Tap(stocks[0].Box.WorldRect.Center);
        client.Run(seconds: 1);
        client.Program.Find(Translate.DoTranslate("topBar_empty"));
        // Distinct leaves a single height only if the cell that says it is empty has not slipped
        // out of line with the others.
        Assert.Single(stocks.Select(static cell => cell.Box.WorldRect.Y).Distinct());
    }

    [Fact]
    public void A_village_is_chosen_and_named_in_the_panel_at_the_side()
    {
        var menu = ViewModel.GetInstanceOf<VillageOverviewMenuController>()!;
        // The same drag from X = 590 to 290 is made twice and only the flag differs. That the
        // second one opens the panel proves that the first failed because of the flag and not
        // because of its path.
        var press = new Vector2(590, 600);
        Main.swipeableSidePanelsAreDisabled = true;
        client.Program.Drag(press, press - new Vector2(300, 0), frames: 30);
        Assert.False(menu.swipeablePanel!.isExpanded);
        Main.swipeableSidePanelsAreDisabled = false;
        client.Program.Drag(press, press - new Vector2(300, 0), frames: 30);
        client.Run(seconds: 1);
        Assert.Equal((true, VisibleSidePanel.Right), (menu.swipeablePanel.isExpanded, Main.currentVisibleSidePanel));

        client.Program.TapText("Hollowfield");
        client.Run(seconds: 2);
        Assert.Equal("Hollowfield", Village.ownVillage!.nameDecoded);
        Assert.False(menu.swipeablePanel.isExpanded);

        // Choosing a village has closed the panel, so it is opened again before the renaming
        // starts.
        menu.swipeablePanel.ToggleExpanded();
        menu.SwitchRenaming();
        client.Run(seconds: 1);
        // The name holds something that looks like markup. It has to come back character by
        // character, neither cut nor taken as a style.
        client.Program.Type("High <b>Field");
        client.Wait(menu.RenameVillage());
        client.Run(seconds: 1);
        Assert.Equal(("High <b>Field", false), (Village.ownVillage.nameDecoded, menu.renamingActive));
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void The_pencil_leads_to_a_field_that_is_seen_however_long_the_list_is()
    {
        var newest = client.World.With(static world =>
        {
            // The list is complete before the first village is added, so the filter does not read
            // a world that the loop is changing.
            foreach (var place in Enumerable.Range(1, 4000).Select(world.Terrain.ById).Where(cell => cell.Kind == CellKind.Valley && world.VillageAt(cell.Id) is null).Take(12).ToList())
            {
                var village = Settlement.Build(world.NextId(), world.Human, place, "New village", strength: 0, world.Now);
                // Counted before the village is added: the player begins with three, so the twelve
                // new ones get 4 to 15 and stand behind them.
                village.SortIndex = world.VillagesOf(world.Human).Count() + 1;
                world.Add(village);
            }
            return world.VillagesOf(world.Human).Last();
        });
        // The newest village becomes the current one, so the row to be renamed is far down in a
        // list of fifteen.
        client.Wait(StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(newest.Id));
        var menu = ViewModel.GetInstanceOf<VillageOverviewMenuController>()!;
        menu.swipeablePanel!.ToggleExpanded();
        client.Run(seconds: 1);
        Tap("main_rename");
        client.Program.Type("High Ford");
        Tap("main_saveName");
        Assert.Equal("High Ford", client.World.With(_ => newest.Name));

        // Finds a button by the hint that belongs to it and taps the middle of the box beside that
        // hint. A real tap is used, and not a call to the menu, because the test is about whether
        // the button can be reached on the screen.
        void Tap(string key)
        {
            client.Program.Tap(menu.Node.GetInChildren<Tip>().Single(tip => tip.IsRunning && tip.Text == Translate.DoTranslate(key)).Sibling<Box>().WorldRect.Center);
            client.Run(seconds: 1);
        }
    }

    [Theory]
    [InlineData(VisibleSidePanel.Right, 60)]
    [InlineData(VisibleSidePanel.Left, 540)]
    public void A_panel_is_pushed_out_from_the_dark_beside_it(VisibleSidePanel side, int from)
    {
        var panel = side == VisibleSidePanel.Right ? ViewModel.GetInstanceOf<VillageOverviewMenuController>()!.swipeablePanel! : ViewModel.GetInstanceOf<LeftMenuController>()!.swipeablePanel!;
        panel.ToggleExpanded();
        client.Run(seconds: 1);
        // The right panel is pushed to the right and the left one to the left. With a start at 60
        // the first drag ends at 210 and leaves the panel open, the second ends at 460 and closes
        // it; from 540 they end at 390 and 140.
        var way = new Vector2(side == VisibleSidePanel.Right ? 1 : -1, 0);
        // Not far enough, and it comes back.
        client.Program.Drag(new(from, 600), new Vector2(from, 600) + way * 150, frames: 30);
        client.Run(seconds: 1);
        Assert.Equal((true, side), (panel.isExpanded, Main.currentVisibleSidePanel));
        // However quick.
        client.Program.Drag(new(from, 600), new Vector2(from, 600) + way * 400, frames: 9);
        client.Run(seconds: 1);
        Assert.Equal((false, VisibleSidePanel.None), (panel.isExpanded, Main.currentVisibleSidePanel));
    }

    /// <summary>Somebody may play on another device.</summary>
    [Fact]
    public void The_list_of_villages_is_as_new_as_its_opening()
    {
        // The name is changed in the world and not through the menu, so the list can show it only
        // after asking the world again.
        client.World.With(static world => world.VillagesOf(world.Human).Last().Name = "High Ford");
        ViewModel.GetInstanceOf<VillageOverviewMenuController>()!.swipeablePanel!.ToggleExpanded();
        client.Run(seconds: 1);
        client.Program.Find("High Ford");
    }

    [Fact]
    public void The_field_for_a_name_stays_open_for_a_better_one_and_not_for_the_next_village()
    {
        var menu = ViewModel.GetInstanceOf<VillageOverviewMenuController>()!;
        menu.SwitchRenaming();
        menu.currentVillageName = "High Ford";
        // Answers are held back for a second so that the better name is entered while the first is
        // still being saved. The end of the saving may then neither put the old name back nor
        // close the field.
        client.World.AnswerAfter(seconds: 1);
        var saved = menu.RenameVillage();
        menu.currentVillageName = "Low Ford";
        client.Wait(saved);
        Assert.Equal(("Low Ford", true), (menu.currentVillageName, menu.renamingActive));

        // Going to another village does close the field, or a name meant for one village could be
        // given to the next.
        client.Wait(menu.ChangeVillage(OwnVillage.CollectionGetFromOwnPlayerVillages().Last()));
        client.Run(seconds: 2);
        Assert.False(menu.renamingActive);
    }

    [Fact]
    public void Panels_come_from_the_side_on_which_they_stand()
    {
        // In the mirrored layout the left panel stands at the right edge. A drag from X = 540 to
        // 240, which otherwise brings the right panel, must therefore bring the left one.
        Screen.IsRightToLeft = true;
        client.Program.Drag(new(540, 600), new(240, 600), frames: 30);
        client.Run(seconds: 1);
        Assert.Equal(VisibleSidePanel.Left, Main.currentVisibleSidePanel);
    }

    [Fact]
    public void The_warning_of_attacks_ends_with_Plus()
    {
        var menu = ViewModel.GetInstanceOf<VillageOverviewMenuController>()!;
        // The warning has to be there at the start, or its absence at the end would prove nothing.
        Assert.True(menu.anyVillageUnderAttack);
        // An end of 0 lies before the world's present time, so Plus is over at once. The client
        // gets a minute to learn of it.
        client.World.With(static world => world.Human.PlusUntil = 0);
        client.Run(seconds: 60);
        Assert.False(menu.anyVillageUnderAttack);
    }

    [Fact]
    public void The_sign_of_an_attack_leads_to_one_attacked_village_after_the_other()
    {
        client.World.With(static world =>
        {
            // Three villages of other players are enough for one raid on each of the player's
            // three; Zip pairs them in order.
            var raiders = world.State.Villages.Where(village => village.PlayerId != world.Human.Id && village.LevelOf(BuildingTypes.RallyPoint) > 0).Take(3).ToList();
            foreach (var (from, to) in raiders.Zip(world.VillagesOf(world.Human)))
            {
                from.Troops[0] = 50;
                // The arrival is put an hour ahead so that no raid lands during the test. The
                // waits below come to 60 + 3 × (1 + 10) = 93 seconds at most.
                world.Marches.Start(from, from.Troops, world.TroopOrders.Plan(from, MarchKind.Raid, world.PlaceAt(world.CellOf(to).Id), [50, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0])).ArrivesAt = world.Now + 3600;
            }
        });
        var bar = ViewModel.GetInstanceOf<TopMenuController>()!;
        // All three raids must be known to the client before the round begins, or the sign would
        // pass over a village that is not yet seen as attacked.
        client.RunUntil(() => bar.villagesMenu!.villages!.All(static village => village.troopOverview?.incomingAttacksRaidsPower?.amount > 0), atMost: 60);
        var visited = new List<string>();
        for (var i = 0; i < 3; i++)
        {
            client.Run(seconds: 1);
            // Noted before the tap, because the sign points to another village as soon as this one
            // has been reached.
            var next = bar.villagesMenu!.attackedVillage!.nameDecoded;
            client.Program.Find($"Attack: {next}");
            client.Program.Tap(bar.Node.GetInChildren<SealButton>().Single(static sign => sign.Node.Active && sign.Seal == "crossed-swords").Box.WorldRect.Center);
            client.RunUntil(() => Village.ownVillage!.nameDecoded == next, atMost: 10);
            visited.Add(next);
        }

        Assert.Equal(["Hollowfield", "Ashford", "Oakwater"], visited);
    }

    [Fact]
    public void Among_many_villages_the_panel_shows_the_current_one_and_its_short_cuts()
    {
        client.World.With(static world =>
        {
            var home = world.VillagesOf(world.Human).First();
            // ToList ends the search before the first village is built, so the thirty valleys are
            // chosen from an unchanged world.
            foreach (var cell in Enumerable.Range(1, 2000).Select(world.Terrain.ById).Where(cell => cell.Kind == CellKind.Valley && world.VillageAt(cell.Id) is null).Take(30).ToList())
            {
                var village = LocalWorld.Simulation.Settlement.Build(world.NextId(), world.Human, cell, $"Outpost {cell.Id}", strength: 7, world.Now);
                village.SortIndex = world.VillagesOf(world.Human).Count() + 1;
                world.Add(village);
            }
        });
        var menu = ViewModel.GetInstanceOf<VillageOverviewMenuController>()!;
        // 33 are the three villages of the start and the thirty new ones. Their details must be
        // there too, since the one with the highest sort index is picked next.
        client.RunUntil(() => menu.villages!.Count == 33 && menu.villages.All(static village => village?.isKnown == true), atMost: 60);
        client.Wait(menu.ChangeVillage(menu.villages!.MaxBy(static village => village.sortIndex)!));
        client.Run(seconds: 1);
        menu.swipeablePanel!.ToggleExpanded();
        client.Run(seconds: 1);
        // The box beside the scroll view is the part of the list that can be seen. The last of 33
        // rows has its middle in there only if opening the panel has scrolled to it.
        var page = menu.Node.GetInChildren<ScrollView>().Single().Sibling<Box>().WorldRect;
        Assert.True(page.Contains(menu.Node.GetInChildren<ListRow>().Single(static row => row.Chosen).Box.WorldRect.Center));

        // The short cut must open the marketplace and nothing besides, as Single also fails on a
        // second window.
        client.Program.Tap(menu.Node.GetInChildren<Label>().Single(static label => label.Text == Translate.DoTranslate("allgemein.gid17")).Box.WorldRect.Center);
        client.Run(seconds: 1);
        Assert.Equal(DetailWindows.Marketplace, Assert.Single(client.Windows.OpenWindows).WindowID);
    }

    [Fact]
    public void The_next_village_is_told_in_hours_when_it_takes_hours()
    {
        // Culture is set to what the next village costs less ten hours of income, that is a day's
        // income × 10 / 24. After 30 seconds a little under ten hours are left, and the expected
        // text ends in "9 h 5" so that any minute from 50 to 59 will do.
        client.World.With(static world =>
            (world.Human.Culture, world.Human.CultureAt) = (world.CultureFor(world.VillagesOf(world.Human).Count() + 1) - world.CultureADay(world.Human) * 10 / 24, world.Now));
        var menu = ViewModel.GetInstanceOf<VillageOverviewMenuController>()!;
        client.Run(seconds: 30);
        Assert.StartsWith("3 of 3 · next in 9 h 5", menu.places, StringComparison.Ordinal);
    }

    [Fact]
    public void Arrows_and_Enter_lead_to_another_village()
    {
        var menu = ViewModel.GetInstanceOf<VillageOverviewMenuController>()!;
        // Three presses of Down lead to the third row, so the first press enters the list at its
        // first row and does not skip it.
        var third = menu.villages!.OrderBy(static village => village.sortIndex).ElementAt(2);
        menu.swipeablePanel!.ToggleExpanded();
        client.Run(seconds: 1);
        client.Program.Press(Key.Down);
        client.Program.Press(Key.Down);
        client.Program.Press(Key.Down);
        client.Program.Press(Key.Enter);
        client.RunUntil(() => OwnVillage.GetCurrent() == third, atMost: 5);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_village_that_is_lost_while_one_is_carried_ends_the_carrying(int lost)
    {
        var menu = ViewModel.GetInstanceOf<VillageOverviewMenuController>()!;
        menu.swipeablePanel!.ToggleExpanded();
        client.Run(seconds: 2);
        // The finger is pressed on the first row and held still for 0.6 seconds, which starts the
        // carrying. It is not lifted again in this test, so the carrying can end only through the
        // loss of the village.
        client.Program.Press(menu.Node.GetInChildren<ListDragElementHandler>().First().Node.Get<Box>()!.WorldRect.Center);
        client.Run(seconds: 0.6);
        Assert.True(menu.dragAndDropController!.isCurrentlySorting);

        // The two rows of data take away the first and the second entry of the list, while one
        // village is in the air.
        menu.villages!.RemoveAt(lost);
        client.Run(seconds: 0.5);
        Assert.False(menu.dragAndDropController.isCurrentlySorting);
        // Escape has to reach the panel again, which shows that the ended carrying does not hold
        // on to the input.
        client.Program.Press(Key.Escape);
        client.Run(seconds: 1);
        Assert.False(menu.swipeablePanel.isExpanded);
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>It stops before a row that keeps its place, which no list of today has.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void A_village_is_pulled_by_its_grip_without_waiting(int to, bool lastGivesWay)
    {
        var menu = ViewModel.GetInstanceOf<VillageOverviewMenuController>()!;
        menu.swipeablePanel!.ToggleExpanded();
        client.Run(seconds: 2);
        var before = menu.villages!.OrderBy(static village => village.sortIndex).ToList();
        // With false the last row keeps its place. From A, B, C a pull to the second grip gives B,
        // A, C; a pull to the third must then give B, A, C as well, because it stops before the
        // fixed row.
        menu.Node.GetInChildren<ListDragElementHandler>().Last().DropEnabled = lastGivesWay;
        var grips = menu.Node.GetInChildren<Icon>().Where(static icon => icon.Source == "glyphs/drag").Select(static icon => icon.Box.WorldRect.Center).ToList();
        // The drag begins at once, with no holding before it: the grip does not need the wait that
        // a press on the row does.
        client.Program.Drag(grips[0], grips[to], frames: 10);
        client.Run(seconds: 1);
        Assert.Equal([before[1], before[0], before[2]], menu.villages!.OrderBy(static village => village.sortIndex));
    }

    [Fact]
    public void A_village_is_carried_through_a_list_longer_than_the_screen()
    {
        // Twelve villages on top of the three at the start make the fifteen that are waited for
        // below.
        for (var i = 0; i < 12; i++)
            client.Wait(StageServiceProvider.Get<IRestApiService>().DebugApi.BaseDebugCommand(new("village -c")));
        var menu = ViewModel.GetInstanceOf<VillageOverviewMenuController>()!;
        menu.swipeablePanel!.ToggleExpanded();
        client.RunUntil(() => menu.villages!.Count == 15, atMost: 40);
        client.Run(seconds: 2);

        var before = Order();
        // The first row is taken near the top and held near the bottom until the list has run to
        // its end, so it becomes the last. The next carry takes the same village from Y = 275 back
        // up to the first place.
        Carry(from: 800, to: 110);
        Assert.Equal([.. before[1..], before[0]], Order());
        Carry(from: 275, to: 850);
        Assert.Equal(before, Order());
        // An interrupted carry counts for nothing. The order stays as it was, and the world has
        // received two new sort indexes for this village, one for each finished carry, and no
        // third.
        Carry(from: 800, to: 110, leaves: true);
        Assert.Equal(before, Order());
        Assert.Equal(2, client.World.Received($"village/{before[0]}/update-sort-index").Count);
        Assert.Empty(client.Program.Errors);

        // The order is read from the sort indexes and not from the positions in the list, which
        // need not agree with them.
        int[] Order() => [.. menu.villages!.OrderBy(static village => village.sortIndex).Select(static village => village.id)];

        // Half a second of holding picks the row up, and two seconds at the target give the list
        // time to roll on under the finger. With leaves the interruption is reported before the
        // finger is lifted, so the release can no longer drop the row.
        void Carry(float from, float to, bool leaves = false)
        {
            client.Program.Press(new(400, from));
            client.Run(seconds: 0.5);
            client.Program.Move(new(400, to));
            client.Run(seconds: 2);
            if (leaves)
                InputState.ReportInterruption();
            client.Program.Release(new(400, to));
            client.Run(seconds: 1);
        }
    }
}
