using System.Numerics;
using DODezade;
using DODezade.MainUI;
using DODezade.MainUI.SwipeableMenus;
using DODezade.UIComponents.ListDragAndDrop;
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.RallyPoint;
using DODezade.VillageView;
using Velmora.Screens.Kit;
using Velmora.Screens.Main;
using Velmora.Screens.VillageViews;
using static DODezade.MainUI.MainUIStateController;

namespace Velmora.Tests.Client.Main;

/// <summary>What a player does on the main screen, in a living world.</summary>
public sealed class VillageViewTests : IDisposable
{
    private readonly HeadlessClient client;

    public VillageViewTests()
    {
        client = new();
        client.Run(seconds: 1);
    }

    private static MainUIStateController Main => StageServiceProvider.Get<ISharedUIService>().MainUIStateController!;

    private static VillageController Village => ViewModel.GetInstanceOf<VillageController>()!;

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_building_that_is_held_grows_through_its_ring()
    {
        var slot = Village.buildings.First(static slot => slot.building!.typeIdEnum == Building.TypeId.Workshop);
        var level = slot.building!.level;
        var place = Camera.Main!.ToScreen(new(slot.villagePosition!.position.X, slot.villagePosition.position.Y + 20));
        client.Program.Press(place);
        client.Run(seconds: 0.6);
        client.Program.Release(place);
        client.Run(seconds: 0.5);

        var ring = StageServiceProvider.Get<ISharedUIService>().BuildingRadialMenuController!;
        Assert.Same(slot.building, ring.Target);
        ring.UpgradeBuilding();
        client.Run(seconds: 1);
        Assert.Single(client.World.Received($"building/build/{slot.building.slotId}"));
        Assert.Equal((true, false), (slot.isUpgrading, ring.isOpen));
        Assert.Null(ring.Target);

        var left = Village.ownVillage!.buildEvents![0].timestamp - GameHelper.GetTimestamp();
        client.RunUntil(() => !slot.isUpgrading, atMost: left + 15);
        Assert.Equal(level + 1, slot.building.level);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void When_the_world_has_ended_stocks_stand_still_and_no_sign_invites_to_build()
    {
        Assert.Contains(Village.Node.GetInChildren<BuildingSignController>(), static sign => sign.canUpgrade);
        client.World.With(static world => world.State.FoundedAt -= 300 * 86_400);
        client.RunUntil(static () => ViewModel.GetInstanceOf<WorldEndController>()!.hasEnded, atMost: 150);
        client.Run(seconds: 35);
        var stock = OwnVillage.GetCurrent()!.resources!.additionalInfo!.Select(static stock => stock.resourcesInterpolated).ToArray();
        client.Run(seconds: 25);
        Assert.Equal(stock, OwnVillage.GetCurrent()!.resources!.additionalInfo!.Select(static stock => stock.resourcesInterpolated));
        Assert.DoesNotContain(Village.Node.GetInChildren<BuildingSignController>(), static sign => sign.canUpgrade);
    }

    [Fact]
    public void The_house_under_the_mouse_is_named()
    {
        var slot = Village.buildings.First(static slot => slot.building!.typeIdEnum == Building.TypeId.Workshop);
        client.Program.Hover(Camera.Main!.ToScreen(new(slot.villagePosition!.position.X, slot.villagePosition.position.Y + 20)));
        Assert.Equal((slot, 1f), (Village.pointedAt, Village.pointedOpacity));
        client.Run(seconds: 0.5);
        client.Program.Find("Workshop");

        client.Program.Hover(new(300, 940));
        Assert.Equal(0, Village.pointedOpacity);
    }

    [Fact]
    public void What_is_missing_is_said_below_the_ring_and_covers_none_of_its_labels()
    {
        client.World.With(static world => Array.Clear(world.VillagesOf(world.Human).First().Stock));
        client.Run(seconds: 12);
        Village.OpenRing(Village.buildings.First(static slot => slot.building!.typeIdEnum == Building.TypeId.Trapper));
        client.Run(seconds: 0.5);
        var ring = StageServiceProvider.Get<ISharedUIService>().BuildingRadialMenuController!;
        Assert.NotEmpty(ring.reason);
        Assert.True(client.Program.Find("Open").Box.WorldRect.Y > ring.plate!.WorldRect.Top);
    }

    [Fact]
    public void The_words_at_the_buttons_of_the_ring_can_be_tapped()
    {
        var slot = Village.buildings.First(static slot => slot.building!.typeIdEnum == Building.TypeId.Workshop);
        var ring = StageServiceProvider.Get<ISharedUIService>().BuildingRadialMenuController!;
        Village.OpenRing(slot);
        client.Run(seconds: 0.5);
        client.Program.TapText("Close");
        client.Run(seconds: 0.5);
        Assert.False(ring.isOpen);

        Village.OpenRing(slot);
        client.Run(seconds: 0.5);
        client.Program.TapText("Open");
        client.Run(seconds: 1);
        Assert.Same(slot.building, client.Windows.InstantiatedWindows.Values.OfType<BuildingDetailWindowController>().Single(static window => window.IsRunning).building);
    }

    [Fact]
    public void The_words_at_the_ring_stay_on_the_screen_in_every_language()
    {
        StageServiceProvider.Get<ILanguageService>().SetLanguage("de-DE");
        StageServiceProvider.Get<ISharedUIService>().BuildingRadialMenuController!.Open(new(Screen.Width, 500, 0), Village.buildings.First().building);
        client.Run(seconds: 0.5);
        Assert.InRange(client.Program.Find("Schließen").Box.WorldRect.Right, 0, Screen.Width - 20);
    }

    [Fact]
    public void A_level_with_an_arrow_leads_to_where_the_building_grows()
    {
        var slot = Village.buildings.First(static slot => slot.building!.typeIdEnum == Building.TypeId.Workshop);
        var sign = Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<BuildingSignController>()).First(sign => sign.buildingInfo == slot && sign.canUpgrade);
        var place = sign.Node.Get<Box>()!.WorldRect.Center;
        client.Program.Press(Camera.Main!.ToScreen(new(place.X, place.Y)));
        client.Program.Release(Camera.Main.ToScreen(new(place.X, place.Y)));
        client.Run(seconds: 1);
        Assert.Equal(0, client.Windows.InstantiatedWindows.Values.OfType<BuildingDetailWindowController>().Single(static window => window.IsRunning).currentWindowTab);
    }

    [Fact]
    public void The_keyboard_reaches_the_buildings_after_all_that_lies_over_them()
    {
        client.Program.Press(Key.Tab);
        Assert.Null(Focus.Current!.Get<BuildingSignController>());
        client.Program.Press(Key.Tab, Modifiers.Shift);
        var sign = Focus.Current.Get<BuildingSignController>()!;
        client.Program.Press(Key.Enter);
        client.Run(seconds: 1);
        Assert.Same(sign.buildingInfo!.building, client.Windows.InstantiatedWindows.Values.OfType<BuildingDetailWindowController>().Single(static window => window.IsRunning).building);
    }

    [Fact]
    public void The_keyboard_goes_through_the_village_as_one_reads_and_the_arrows_where_they_point()
    {
        client.Program.Press(Key.Tab, Modifiers.Shift);
        var last = Place();
        for (var i = 0; i < 15; i++)
        {
            client.Program.Press(Key.Tab, Modifiers.Shift);
            Assert.True(Place().Y > last.Y + 5 || Place().X < last.X, $"{last} then {Place()}");
            last = Place();
        }

        client.Program.Press(Key.Down);
        Assert.True(Place().Y < last.Y);
        last = Place();
        client.Program.Press(Key.Left);
        Assert.True(Place().X < last.X);
        Assert.Equal((Focus.Current!.Get<BuildingSignController>()?.buildingInfo, 1), (Village.pointedAt, Village.pointedOpacity));
        client.Program.Press(Key.Enter);
        client.Run(seconds: 1);
        last = Place();
        Assert.NotEmpty(client.Windows.OpenWindows);
        client.Program.Press(Key.Escape);
        client.Run(seconds: 0.5);
        client.Program.Press(Key.Right);
        Assert.True(Place().X > last.X);

        static Vector2 Place() => Focus.Current!.Get<Box>()!.WorldRect.Center;
    }

    [Fact]
    public void A_building_that_was_ordered_while_the_map_was_open_has_its_scaffold_when_troops_leave()
    {
        var home = OwnVillage.GetCurrent()!;
        StageServiceProvider.Get<ISceneService>().SwitchToMapView(home.x, home.y);
        client.Run(seconds: 3);
        client.World.With(static world =>
        {
            var village = world.VillagesOf(world.Human).First();
            var workshop = village.Buildings.First(static building => building.Type == Rules.BuildingTypes.Workshop);
            village.Orders.Add(new() { Id = 99_999, Slot = workshop.Slot, Type = workshop.Type, Level = workshop.Level + 1, StartsAt = world.Now, EndsAt = world.Now + 1000 });
        });
        client.Wait(OwnVillage.PromiseGet(home.id));
        // The page for the target takes the map at once again.
        Main.SwitchToVillageView();
        client.Opener.ShowSendTroops();
        client.Run(seconds: 2);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void While_the_camera_comes_down_to_the_village_there_is_land_on_both_sides()
    {
        Main.SwitchToResourcesView();
        client.Run(seconds: 3);
        Main.SwitchToVillageView();
        client.Run(seconds: 1);

        var seen = Camera.Main!.View;
        Assert.True(seen.Width > VillageScene.Size.X * 1.2f);
        var lands = Village.Node.GetInChildren<Sprite>().Where(static sprite => sprite.Source.StartsWith("village/ground-", StringComparison.Ordinal)).ToList();
        foreach (var edge in (ReadOnlySpan<float>)[seen.X, seen.X + seen.Width])
            Assert.Contains(lands, land => MathF.Abs(land.Node.WorldPosition.X - edge) <= land.Extent.X / 2);
    }

    [Fact]
    public void The_right_mouse_button_opens_the_ring_at_once()
    {
        var slot = Village.buildings.First(static slot => slot.building!.typeIdEnum == Building.TypeId.Workshop);
        var middle = new Vector2(slot.villagePosition!.position.X, slot.villagePosition.position.Y);
        var ring = StageServiceProvider.Get<ISharedUIService>().BuildingRadialMenuController!;
        // The house, and the sign with its level.
        foreach (var place in (ReadOnlySpan<Vector2>)[new(0, 20), new(4, -22)])
        {
            client.Program.RightClick(Camera.Main!.ToScreen(middle + place));
            client.Run(seconds: 0.5);
            Assert.Equal((slot.building, 0), (ring.Target, client.Windows.GetOpenWindowAmount(ignorePopups: false)));
            client.Program.Press(Key.Escape);
            client.Run(seconds: 0.5);
            Assert.False(ring.isOpen);
        }
    }

    [Fact]
    public void The_wall_is_opened_at_its_gate_and_at_its_palisade_and_grows()
    {
        var wall = Village.wall!;
        var level = wall.building!.level;
        var middle = new Vector2(wall.villagePosition!.position.X, wall.villagePosition.position.Y);
        Assert.Contains(Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<BuildingSignController>()), sign => sign.buildingInfo == wall && sign.Node.GetInChildren<LevelBadge>().Any());
        foreach (var place in (ReadOnlySpan<Vector2>)[new(-150, -205), new(30, -230)])
        {
            client.Program.Tap(Camera.Main!.ToScreen(middle + place));
            client.Run(seconds: 0.5);
            Assert.Same(wall.building, Assert.IsAssignableFrom<BuildingDetailWindowController>(Assert.Single(client.Windows.OpenWindows)).building);
            client.Program.Press(Key.Escape);
            client.Run(seconds: 0.5);
        }

        client.Program.Tap(Camera.Main!.ToScreen(middle + WallArea.Gate));
        client.Run(seconds: 0.5);
        client.Program.TapText("Upgrade");
        client.Run(seconds: 1);
        client.Wait(StageServiceProvider.Get<IRestApiService>().DebugApi.BaseDebugCommand(new("event --build")));
        client.RunUntil(() => wall.building.level == level + 1, atMost: 20);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void A_ring_belongs_to_the_village_that_it_was_opened_in()
    {
        var ring = StageServiceProvider.Get<ISharedUIService>().BuildingRadialMenuController!;
        Village.OpenRing(Village.buildings.First(static slot => slot.building!.typeIdEnum == Building.TypeId.Workshop));
        client.Run(seconds: 0.5);
        Assert.True(ring.isOpen);
        client.Wait(StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(OwnVillage.CollectionGetFromOwnPlayerVillages().First(static village => village.id != OwnPlayer.Get().currentVillageId).id));
        client.Run(seconds: 2);
        Assert.False(ring.isOpen);

        Village.OpenRing(Village.buildings[0]);
        client.Run(seconds: 0.5);
        client.Program.Press(Key.Escape);
        client.Run(seconds: 0.5);
        Assert.Equal((false, 0), (ring.isOpen, client.World.Received("building/build").Count()));
    }

    [Fact]
    public void Signs_stand_at_their_buildings_also_where_people_read_from_right_to_left()
    {
        Screen.IsRightToLeft = true;
        client.Run(seconds: 0.1);
        var signs = Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<BuildingSignController>()).Where(static sign => sign.buildingInfo?.villagePosition is not null).ToList();
        Assert.True(signs.Count > 10);
        Assert.All(signs, static sign => Assert.Equal(sign.buildingInfo!.villagePosition!.position.X, sign.Node.WorldPosition.X, tolerance: 20f));
    }

    [Fact]
    public void A_push_only_moves_the_village_and_a_tap_opens_a_building()
    {
        var ring = StageServiceProvider.Get<ISharedUIService>().BuildingRadialMenuController!;
        var slot = Village.buildings.First(static slot => slot.building!.typeIdEnum == Building.TypeId.Workshop);
        var middle = new Vector2(slot.villagePosition!.position.X, slot.villagePosition.position.Y);
        // The house, and the sign with its level: both go along with the finger, so it lets go of them where it took hold.
        foreach (var grip in (ReadOnlySpan<Vector2>)[new(0, 20), new(4, -22)])
        {
            var place = Camera.Main!.ToScreen(middle + grip);
            var before = Camera.Main.View;
            client.Program.Drag(place, place + new Vector2(0, 60), frames: 40);
            client.Run(seconds: 1.5);
            Assert.NotEqual(before, Camera.Main.View);
            Assert.Equal((0, false), (client.Windows.GetOpenWindowAmount(ignorePopups: false), ring.isOpen));

            client.Program.Tap(Camera.Main.ToScreen(middle + grip));
            client.Run(seconds: 0.5);
            Assert.Equal((1, false), (client.Windows.GetOpenWindowAmount(ignorePopups: false), ring.isOpen));
            client.Windows.HideWindow(client.Windows.InstantiatedWindows.Keys.Single());
            client.Run(seconds: 0.5);
        }
    }

    [Theory]
    [InlineData(450, 975)]
    [InlineData(768, 1024)]
    [InlineData(1900, 900)]
    public void A_window_of_another_shape_shows_each_view_in_its_whole_width(int width, int height)
    {
        Screen.Resize(width, height);
        client.Run(seconds: 0.5);
        AssertWhole();
        Main.SwitchToResourcesView();
        client.Run(seconds: 3);
        AssertWhole();

        // In the clouds, too.
        Main.SwitchToVillageView();
        client.Run(seconds: 1.2);
        Screen.Resize(600, 960);
        client.Run(seconds: 3);
        AssertWhole();

        static void AssertWhole()
        {
            var view = Camera.Main!.View;
            Assert.Equal(-300, view.X, tolerance: 0.1f);
            Assert.Equal(600, view.Width, tolerance: 0.1f);
            Assert.InRange(view.Y, -670.1f, 670.1f - view.Height);
        }
    }

    /// <summary>Players know where things are, and tap before they see them.</summary>
    [Fact]
    public void A_tap_into_the_clouds_is_meant_for_what_they_hide()
    {
        Main.SwitchToResourcesView();
        client.Run(seconds: 3);
        var marker = ViewModel.GetInstanceOf<DODezade.ResourceFields.ResourceFieldsController>()!.slotPositions[3];
        var place = Camera.Main!.ToScreen(new(marker.X, marker.Y));
        Main.SwitchToVillageView();
        client.Run(seconds: 3);

        Main.SwitchToResourcesView();
        client.Run(seconds: 0.2);
        client.Program.Tap(place);
        client.Run(seconds: 3);
        var window = client.Windows.InstantiatedWindows.Single(static window => window.Value.IsRunning);
        Assert.Equal(3, ((BuildingDetailWindowController)window.Value).building!.slotId);
        window.Value.HideAll();
        client.Run(seconds: 1);

        // The same with the buttons of the other views.
        Main.SwitchToVillageView();
        client.Run(seconds: 0.2);
        Main.SwitchToMapView();
        client.Run(seconds: 3);
        Assert.Equal(MainUIView.Map, Main.mainUIView);
    }

    [Fact]
    public void The_views_change_by_their_buttons_and_the_village_in_the_middle_of_its_fields()
    {
        client.Program.TapText("Fields");
        client.Run(seconds: 3);
        Assert.Equal((MainUIView.Resources, MainUIView.Village), (Main.mainUIView, Main.previousMainUIView));
        Assert.Equal(18, ViewModel.GetInstanceOf<DODezade.ResourceFields.ResourceFieldsController>()!.resourceFields.Count);

        client.Program.Tap(Camera.Main!.ToScreen(new(0, 15)));
        client.Run(seconds: 3);
        Assert.Equal(MainUIView.Village, Main.mainUIView);

        client.Program.Press(Key.D3);
        client.Run(seconds: 3);
        Assert.Equal(MainUIView.Map, Main.mainUIView);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void Of_two_quick_taps_the_second_counts_and_its_button_is_lit()
    {
        client.Program.TapText("Fields");
        client.Run(seconds: 0.3);
        client.Program.TapText("Village");
        client.Run(seconds: 4);
        Assert.Equal((SceneStatus.VillageView, MainUIView.Village), (StageServiceProvider.Get<ISceneService>().CurrentSceneStatus, Main.mainUIView));
    }

    [Fact]
    public void A_session_that_ends_in_the_clouds_leaves_no_trace_on_the_next()
    {
        client.Program.TapText("Fields");
        client.Run(seconds: 0.3);
        client.Program.Tap(new(300, 480));
        StageServiceProvider.Get<ISceneService>().ExitToLogin();
        client.RunUntil(static () => ViewModel.GetInstanceOf<LoginPanelController>() is { IsRunning: true });
        var login = ViewModel.GetInstanceOf<LoginPanelController>()!;
        (login.username!.Text, login.password!.Text) = (client.World.PlayerName, client.World.Password);
        client.Wait(login.Login());
        client.Run(seconds: 2);
        Assert.Empty(client.Windows.OpenWindows);

        var slot = Village.buildings.First(static slot => slot.building!.typeIdEnum == Building.TypeId.Workshop);
        client.Program.Tap(Camera.Main!.ToScreen(new(slot.villagePosition!.position.X, slot.villagePosition.position.Y + 20)));
        client.Run(seconds: 1);
        Assert.Single(client.Windows.OpenWindows);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void Three_orders_leave_room_for_finishing_them()
    {
        client.World.With(static world =>
        {
            var home = world.State.Villages[0];
            (world.Human.Tribe, world.Human.PlusUntil, home.Orders) = (1, world.Now + 100_000, []);
            LocalWorld.Simulation.Settlement.Adopt(home, 1);
            home.Stock = [9e5, 9e5, 9e5, 9e5];
            foreach (var slot in new[] { 1, 2, 26 })
            {
                world.Builders.Order(home, slot, home.OnSlot(slot)!.Type, masterBuilder: false);
                home.Stock = [9e5, 9e5, 9e5, 9e5];
            }

            home.Orders[^1].EndsAt += 90_000;
        });
        client.Wait(OwnPlayer.PromiseGet());
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        client.Run(seconds: 1);
        var queue = ViewModel.GetInstanceOf<BuildingQueueController>()!;
        Assert.Equal(3, queue.orders.Count);
        var button = queue.Node.GetInChildren<Button>().Single().Box.WorldRect;
        Assert.InRange(button.Right, 0, 590);
        client.Program.Tap(button.Center);
        client.Run(seconds: 1);
        Assert.Equal(DetailWindows.ConstructImmediatelyPopup, Assert.Single(client.Windows.OpenWindows).WindowID);
    }

    [Fact]
    public void A_drawer_stays_open_while_windows_from_long_ago_go()
    {
        client.Open(DetailWindows.Statistics).Hide();
        var drawer = ViewModel.GetInstanceOf<LeftMenuController>()!.swipeablePanel!;
        drawer.SetExpandedStatus(true);
        client.Run(seconds: 30);
        Findings.Forget();
        Assert.DoesNotContain(DetailWindows.Statistics, client.Windows.InstantiatedWindows.Keys);
        Assert.True(drawer.isExpanded);
    }

    [Fact]
    public void A_village_is_chosen_and_named_in_the_panel_at_the_side()
    {
        var menu = ViewModel.GetInstanceOf<VillageOverviewMenuController>()!;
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

        menu.swipeablePanel.ToggleExpanded();
        menu.SwitchRenaming();
        client.Run(seconds: 1);
        client.Program.Type("High <b>Field");
        client.Wait(menu.RenameVillage());
        client.Run(seconds: 1);
        Assert.Equal(("High <b>Field", false), (Village.ownVillage.nameDecoded, menu.renamingActive));
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void Panels_come_from_the_side_on_which_they_stand()
    {
        Screen.IsRightToLeft = true;
        client.Program.Drag(new(540, 600), new(240, 600), frames: 30);
        client.Run(seconds: 1);
        Assert.Equal(VisibleSidePanel.Left, Main.currentVisibleSidePanel);
    }

    [Fact]
    public void A_village_that_is_being_left_takes_no_orders()
    {
        var menu = ViewModel.GetInstanceOf<VillageOverviewMenuController>()!;
        var attacked = Village.ownVillage!;
        client.Wait(menu.ChangeVillage(menu.villages!.First(other => other.id != attacked.id)));
        client.RunUntil(() => menu.attackedVillage == attacked, atMost: 20);
        // The sign moves in.
        client.Run(seconds: 0.5);
        client.World.AnswerAfter(seconds: 0.5);
        client.Program.Tap(ViewModel.GetInstanceOf<TopMenuController>()!.Node.GetInChildren<SealButton>().Single(static sign => sign.Node.Active && sign.Seal == "crossed-swords").Box.WorldRect.Center);
        client.Run(seconds: 0.1);
        var house = Village.buildings.First(static slot => slot.building!.typeIdEnum == Building.TypeId.MainBuilding).villagePosition!.position;
        client.Program.Tap(Camera.Main!.ToScreen(new(house.X, house.Y)));
        client.Run(seconds: 5);
        Assert.Equal(attacked, Village.ownVillage);
        Assert.Equal(0, StageServiceProvider.Get<IWindowsService>().GetOpenWindowAmount(ignorePopups: false));

        client.Program.Tap(Camera.Main.ToScreen(new(house.X, house.Y)));
        client.Run(seconds: 2);
        Assert.Equal(1, StageServiceProvider.Get<IWindowsService>().GetOpenWindowAmount(ignorePopups: false));
    }

    /// <summary>The server takes all further orders for the village that the player went to.</summary>
    [Fact]
    public void The_village_changes_also_when_the_question_where_the_player_is_now_fails()
    {
        var next = OwnVillage.CollectionGetFromOwnPlayerVillages().First(static village => village.id != OwnPlayer.Get().currentVillageId).id;
        client.World.Faults.AnswerWith(500, times: 2, to: "");
        client.Wait(StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(next));
        Assert.Equal(next, OwnPlayer.Get().currentVillageId);
        client.Run(seconds: 1);
        Assert.Equal(next, Village.ownVillage!.id);
    }

    [Fact]
    public void The_warning_of_attacks_ends_with_Plus()
    {
        var menu = ViewModel.GetInstanceOf<VillageOverviewMenuController>()!;
        Assert.True(menu.anyVillageUnderAttack);
        client.World.With(static world => world.Human.PlusUntil = 0);
        client.Run(seconds: 60);
        Assert.False(menu.anyVillageUnderAttack);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_village_that_is_lost_while_one_is_carried_ends_the_carrying(int lost)
    {
        var menu = ViewModel.GetInstanceOf<VillageOverviewMenuController>()!;
        menu.swipeablePanel!.ToggleExpanded();
        client.Run(seconds: 2);
        client.Program.Press(menu.Node.GetInChildren<ListDragElementHandler>().First().Node.Get<Box>()!.WorldRect.Center);
        client.Run(seconds: 0.6);
        Assert.True(menu.dragAndDropController!.isCurrentlySorting);

        menu.villages!.RemoveAt(lost);
        client.Run(seconds: 0.5);
        Assert.False(menu.dragAndDropController.isCurrentlySorting);
        client.Program.Press(Key.Escape);
        client.Run(seconds: 1);
        Assert.False(menu.swipeablePanel.isExpanded);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void A_village_is_carried_through_a_list_longer_than_the_screen()
    {
        for (var i = 0; i < 12; i++)
            client.Wait(StageServiceProvider.Get<IRestApiService>().DebugApi.BaseDebugCommand(new("village -c")));
        var menu = ViewModel.GetInstanceOf<VillageOverviewMenuController>()!;
        menu.swipeablePanel!.ToggleExpanded();
        client.RunUntil(() => menu.villages!.Count == 15, atMost: 40);
        client.Run(seconds: 2);

        var before = Order();
        Carry(from: 800, to: 110);
        Assert.Equal([.. before[1..], before[0]], Order());
        Carry(from: 275, to: 850);
        Assert.Equal(before, Order());
        Carry(from: 800, to: 110, leaves: true);
        Assert.Equal(before, Order());
        Assert.Equal(2, client.World.Received($"village/{before[0]}/update-sort-index").Count);
        Assert.Empty(client.Program.Errors);

        int[] Order() => [.. menu.villages!.OrderBy(static village => village.sortIndex).Select(static village => village.id)];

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
