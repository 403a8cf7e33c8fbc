/*
 * Plays the village view as a player would, with taps, held fingers, mouse and keyboard, and
 * checks the ring around a building, its window, the signs and the orders that reach the world.
 * The test runner makes a new instance for each test, so the constructor gives each one a client
 * of its own that has run for a second, and Dispose ends it. Main and Village look up the live
 * controllers at each use. After an input or a change to the world, simulated time usually has to
 * run before the controllers show the result. World positions, which count upwards, go through
 * Camera.Main.ToScreen before they are touched.
 */
using System.Numerics;
using DODezade.MainUI;
using DODezade.MainUI.SwipeableMenus;
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.RallyPoint;
using DODezade.VillageView;
using Velmora.Screens.Kit;
using Velmora.Screens.Main;
using Velmora.Screens.VillageViews;

namespace Velmora.Tests.Client.Main;

/// <summary>What a player does on the main screen, in a living world.</summary>
public sealed partial class VillageViewTests : IDisposable
{
    private readonly HeadlessClient client;

    /// <summary>
    /// The second of running lets the main screen come up. Tests use Main and Village right away
    /// and rely on it.
    /// </summary>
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
        // The slot's position is not the middle of the picture; 20 above it the finger is on the
        // house itself.
        var place = Camera.Main!.ToScreen(new(slot.villagePosition!.position.X, slot.villagePosition.position.Y + 20));
        client.Program.Press(place);
        // Holding for 0.6 seconds opens the ring, while a short tap on the same place would open
        // the window of the building.
        client.Run(seconds: 0.6);
        client.Program.Release(place);
        client.Run(seconds: 0.5);

        var ring = StageServiceProvider.Get<ISharedUIService>().BuildingRadialMenuController!;
        Assert.Same(slot.building, ring.Target);
        ring.UpgradeBuilding();
        client.Run(seconds: 1);
        // Single fails on a second request too, so one upgrade may send only one order. The ring
        // then closes and lets go of its building.
        Assert.Single(client.World.Received($"building/build/{slot.building.slotId}"));
        Assert.Equal((true, false), (slot.isUpgrading, ring.isOpen));
        Assert.Null(ring.Target);

        // The timestamp is the moment at which the building is finished, so this is the time still
        // to go. The 15 seconds on top let the client hear of it.
        var left = Village.ownVillage!.buildEvents![0].timestamp - GameHelper.GetTimestamp();
        client.RunUntil(() => !slot.isUpgrading, atMost: left + 15);
        Assert.Equal(level + 1, slot.building.level);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void When_the_world_has_ended_stocks_stand_still_and_no_sign_invites_to_anything()
    {
        // There must be arrows and red signs before the end, or finding none afterwards would
        // prove nothing.
        Assert.Contains(Village.Node.GetInChildren<BuildingSignController>(), static sign => sign.canUpgrade);
        Assert.NotEqual(0, RedSigns());
        // 300 days of 86,400 seconds make the world old enough to be over. The client finds out by
        // itself, which may take up to 150 seconds.
        client.World.With(static world => world.State.FoundedAt -= 300 * 86_400);
        client.RunUntil(static () => ViewModel.GetInstanceOf<WorldEndController>()!.hasEnded, atMost: 150);
        client.Run(seconds: 35);
        // ToArray fixes the amounts of this moment. Without it both sides of the comparison would
        // be read after the 25 seconds, and would agree even if the stocks had grown.
        var stock = OwnVillage.GetCurrent()!.resources!.additionalInfo!.Select(static stock => stock.resourcesInterpolated).ToArray();
        client.Run(seconds: 25);
        Assert.Equal(stock, OwnVillage.GetCurrent()!.resources!.additionalInfo!.Select(static stock => stock.resourcesInterpolated));
        Assert.DoesNotContain(Village.Node.GetInChildren<BuildingSignController>(), static sign => sign.canUpgrade);
        Assert.Equal(0, RedSigns());

        // Counts the buttons with a badge on all canvases, as the signs are spread over more than
        // the village.
        static int RedSigns() => Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<Screens.Kit.SealButton>()).Count(static button => button.Badge != 0);
    }

    [Fact]
    public void The_house_under_the_mouse_is_named()
    {
        var slot = Village.buildings.First(static slot => slot.building!.typeIdEnum == Building.TypeId.Workshop);
        client.Program.Hover(Camera.Main!.ToScreen(new(slot.villagePosition!.position.X, slot.villagePosition.position.Y + 20)));
        // Pointing works at once, without any time running, and the name is at full strength from
        // the start. Only its text needs a moment before it can be found.
        Assert.Equal((slot, 1f), (Village.pointedAt, Village.pointedOpacity));
        client.Run(seconds: 0.5);
        client.Program.Find("Workshop");

        // Away from the houses the name must vanish just as quickly. The opacity alone is checked,
        // not whether the slot is forgotten.
        client.Program.Hover(new(300, 940));
        Assert.Equal(0, Village.pointedOpacity);
    }

    [Fact]
    public void What_is_missing_is_said_below_the_ring_and_covers_none_of_its_labels()
    {
        // The stock is emptied in the world only. The twelve seconds let the client learn of it,
        // so that the ring has a reason to show when it opens.
        client.World.With(static world => Array.Clear(world.VillagesOf(world.Human).First().Stock));
        client.Run(seconds: 12);
        Village.OpenRing(Village.buildings.First(static slot => slot.building!.typeIdEnum == Building.TypeId.Trapper));
        client.Run(seconds: 0.5);
        var ring = StageServiceProvider.Get<ISharedUIService>().BuildingRadialMenuController!;
        Assert.NotEmpty(ring.reason);
        // Y is the lower edge of the label and Top the upper edge of the plate with the reason, so
        // the plate has to end below the label.
        Assert.True(client.Program.Find("Open").Box.WorldRect.Y > ring.plate!.WorldRect.Top);
    }

    [Fact]
    public void The_words_at_the_buttons_of_the_ring_can_be_tapped()
    {
        var slot = Village.buildings.First(static slot => slot.building!.typeIdEnum == Building.TypeId.Workshop);
        var ring = StageServiceProvider.Get<ISharedUIService>().BuildingRadialMenuController!;
        // OpenRing is called directly, without a held finger, since only the words at the buttons
        // are tested here.
        Village.OpenRing(slot);
        client.Run(seconds: 0.5);
        client.Program.TapText("Close");
        client.Run(seconds: 0.5);
        Assert.False(ring.isOpen);

        Village.OpenRing(slot);
        client.Run(seconds: 0.5);
        client.Program.TapText("Open");
        client.Run(seconds: 1);
        // The window must be about the very building of the ring, and it must be the only one of
        // its kind that is running.
        Assert.Same(slot.building, client.Windows.InstantiatedWindows.Values.OfType<BuildingDetailWindowController>().Single(static window => window.IsRunning).building);
    }

    /// <summary>It has been pushed up until only its yard can be seen.</summary>
    [Fact]
    public void A_house_half_under_the_stores_has_its_whole_ring_and_a_tap_on_them_closes_it()
    {
        var ring = StageServiceProvider.Get<ISharedUIService>().BuildingRadialMenuController!;
        var house = Village.buildings.First(static slot => slot.building!.typeIdEnum == Building.TypeId.Workshop).building;
        // The place lies 100 below the upper edge of the screen, where the stores are. The tap
        // that follows hits them at the same height, and has to close the ring without opening
        // their details.
        ring.Open(new(Screen.Width / 2, Screen.Height - 100, 0), house);
        client.Run(seconds: 0.5);
        client.Program.Tap(new(100, Screen.Height - 100));
        client.Run(seconds: 0.5);
        Assert.Equal((false, false), (ring.isOpen, ViewModel.GetInstanceOf<TopMenuController>()!.areDetailsShown));

        ring.Open(new(Screen.Width / 2, Screen.Height - 100, 0), house);
        client.Run(seconds: 0.5);
        // The ring is opened a second time to show that its upgrade can be reached although the
        // house is under the stores: exactly one order must arrive.
        client.Program.TapText("Upgrade");
        client.Run(seconds: 1);
        Assert.Single(client.World.Received($"building/build/{house!.slotId}"));
    }

    [Fact]
    public void The_words_at_the_ring_stay_on_the_screen_in_every_language()
    {
        StageServiceProvider.Get<ILanguageService>().SetLanguage("de-DE");
        // Opened at the very edge, where a label to the right would run off the screen. The
        // language is set first, so that the ring has the longer German words; "Schließen" must
        // end at least 20 before the edge.
        StageServiceProvider.Get<ISharedUIService>().BuildingRadialMenuController!.Open(new(Screen.Width, 500, 0), Village.buildings.First().building);
        client.Run(seconds: 0.5);
        Assert.InRange(client.Program.Find("Schließen").Box.WorldRect.Right, 0, Screen.Width - 20);
    }

    [Fact]
    public void A_level_with_an_arrow_leads_to_where_the_building_grows()
    {
        var slot = Village.buildings.First(static slot => slot.building!.typeIdEnum == Building.TypeId.Workshop);
        // A sign with an arrow is one whose canUpgrade is set. It lies in the world and not on the
        // screen, which is why its middle goes through the camera below.
        var sign = Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<BuildingSignController>()).First(sign => sign.buildingInfo == slot && sign.canUpgrade);
        var place = sign.Node.Get<Box>()!.WorldRect.Center;
        // Press and release follow each other with no time between, so this is a tap and not a
        // hold. It must lead to tab 0, where the building is upgraded.
        client.Program.Press(Camera.Main!.ToScreen(new(place.X, place.Y)));
        client.Program.Release(Camera.Main.ToScreen(new(place.X, place.Y)));
        client.Run(seconds: 1);
        Assert.Equal(0, client.Windows.InstantiatedWindows.Values.OfType<BuildingDetailWindowController>().Single(static window => window.IsRunning).currentWindowTab);
    }

    [Fact]
    public void The_keyboard_reaches_the_buildings_after_all_that_lies_over_them()
    {
        // The first Tab must land on something other than a building. One step back from there
        // goes round to the end of the order, where a building has to be: so they come after all
        // the rest.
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
            // Going backwards, each stop must be higher by more than 5 or further to the left.
            // From (100, 200) both (140, 212) and (60, 198) are right, while (140, 203) counts as
            // the same row and is wrong.
            Assert.True(Place().Y > last.Y + 5 || Place().X < last.X, $"{last} then {Place()}");
            last = Place();
        }

        client.Program.Press(Key.Down);
        Assert.True(Place().Y < last.Y);
        last = Place();
        client.Program.Press(Key.Left);
        Assert.True(Place().X < last.X);
        // The focus of the keyboard names a house just as the mouse does.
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
        // The order is written straight into the world, so the client has not shown the village
        // with it yet.
        client.World.With(static world =>
        {
            var village = world.VillagesOf(world.Human).First();
            var workshop = village.Buildings.First(static building => building.Type == Rules.BuildingTypes.Workshop);
            village.Orders.Add(new() { Id = 99_999, Slot = workshop.Slot, Type = workshop.Type, Level = workshop.Level + 1, StartsAt = world.Now, EndsAt = world.Now + 1000 });
        });
        // The client gets the order while the map is still open. The next two calls follow without
        // any time between them, so the village is called up and left again at once with a
        // scaffold it has never drawn. The test passes if that causes no error.
        client.Wait(OwnVillage.PromiseGet(home.id));
        // The page for the target takes the map at once again.
        Main.SwitchToVillageView();
        client.Opener.ShowSendTroops();
        client.Run(seconds: 2);
        Assert.Empty(client.Program.Errors);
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
            // A right click needs no holding. The ring must have its target and no window may
            // open, popups included, at the house and at the sign alike; Escape then clears the
            // screen for the next place.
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
        // Single both checks and returns: of all signs exactly one belongs to the wall and has a
        // badge with its level.
        var sign = Assert.Single(Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<BuildingSignController>()), sign => sign.buildingInfo == wall && sign.Node.GetInChildren<LevelBadge>().Any());
        foreach (var place in (ReadOnlySpan<Vector2>)[new(-150, -205), new(30, -230)])
        {
            // Both places lie more than 200 below the wall's position, so it is the shape of the
            // wall that must catch the tap and not a spot around its middle.
            client.Program.Tap(Camera.Main!.ToScreen(middle + place));
            client.Run(seconds: 0.5);
            Assert.Same(wall.building, Assert.IsAssignableFrom<BuildingDetailWindowController>(Assert.Single(client.Windows.OpenWindows)).building);
            client.Program.Press(Key.Escape);
            client.Run(seconds: 0.5);
        }

        // The third tap goes to the place that the wall itself names as its gate, and the upgrade
        // is ordered in the window that opens.
        client.Program.Tap(Camera.Main!.ToScreen(middle + WallArea.Gate));
        client.Run(seconds: 0.5);
        client.Program.TapText("Upgrade");
        client.Run(seconds: 1);
        // Else the frame of the keyboard would lie behind it.
        Assert.True(sign.Sibling<Box>().Size.X > sign.Node.GetInChildren<Countdown>().Single().Sibling<Box>().Size.X);
        // The command brings the building to its end, so 20 seconds are enough whatever the level
        // takes.
        client.Wait(StageServiceProvider.Get<IRestApiService>().DebugApi.BaseDebugCommand(new("event --build")));
        client.RunUntil(() => wall.building.level == level + 1, atMost: 20);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void What_was_refused_in_the_ring_is_shown_as_it_is()
    {
        var ring = StageServiceProvider.Get<ISharedUIService>().BuildingRadialMenuController!;
        Village.OpenRing(Village.buildings.First(static slot => slot.building!.typeIdEnum == Building.TypeId.Workshop));
        // The ring was opened while the client believed in a full stock. Now the world has 1 of
        // each, so the order is sent and refused, and the client must show the small amount of the
        // world and not go on with its own. Up to 100 is allowed because the stock keeps growing.
        client.World.With(static world => world.State.Villages[0].Stock = [1, 1, 1, 1]);
        ring.UpgradeBuilding();
        client.Run(seconds: 1);
        Assert.InRange(OwnVillage.GetCurrent()!.resources!.resourceAmounts.wood, 0, 100);
    }

    [Fact]
    public void A_ring_belongs_to_the_village_that_it_was_opened_in()
    {
        var ring = StageServiceProvider.Get<ISharedUIService>().BuildingRadialMenuController!;
        Village.OpenRing(Village.buildings.First(static slot => slot.building!.typeIdEnum == Building.TypeId.Workshop));
        client.Run(seconds: 0.5);
        Assert.True(ring.isOpen);
        // The ring must not outlive the change, or its upgrade would be ordered for a house of the
        // village that was left.
        client.Wait(StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(OwnVillage.CollectionGetFromOwnPlayerVillages().First(static village => village.id != OwnPlayer.Get().currentVillageId).id));
        client.Run(seconds: 2);
        Assert.False(ring.isOpen);

        Village.OpenRing(Village.buildings[0]);
        client.Run(seconds: 0.5);
        client.Program.Press(Key.Escape);
        client.Run(seconds: 0.5);
        // The count covers the whole test, so neither the change of village nor Escape may have
        // sent an order.
        Assert.Equal((false, 0), (ring.isOpen, client.World.Received("building/build").Count()));
    }

    [Fact]
    public void Signs_stand_at_their_buildings_also_where_people_read_from_right_to_left()
    {
        // Switched over while the village is already shown. The signs have to keep to their houses
        // in the world although the layout of the screen is mirrored.
        Screen.IsRightToLeft = true;
        client.Run(seconds: 0.1);
        var signs = Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<BuildingSignController>()).Where(static sign => sign.buildingInfo?.villagePosition is not null).ToList();
        // All would pass on an empty list, so there must first be a fair number of signs.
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
            // The village may glide on after the push, so the camera is compared, and used for the
            // tap, once it has had time to rest.
            client.Run(seconds: 1.5);
            Assert.NotEqual(before, Camera.Main.View);
            Assert.Equal((0, false), (client.Windows.GetOpenWindowAmount(ignorePopups: false), ring.isOpen));

            // Worked out anew, because the push has moved the house away from the old place.
            client.Program.Tap(Camera.Main.ToScreen(middle + grip));
            client.Run(seconds: 0.5);
            Assert.Equal((1, false), (client.Windows.GetOpenWindowAmount(ignorePopups: false), ring.isOpen));
            // The window is hidden so that the second grip also begins with none open.
            client.Windows.HideWindow(client.Windows.InstantiatedWindows.Keys.Single());
            client.Run(seconds: 0.5);
        }
    }

    [Fact]
    public void Three_orders_leave_room_for_finishing_them()
    {
        client.World.With(static world =>
        {
            var home = world.State.Villages[0];
            (world.Human.Tribe, world.Human.PlusUntil, home.Orders) = (1, world.Now + 100_000, []);
            // The tribe is set for the player above and for the village here, so that the two
            // agree before anything is ordered.
            LocalWorld.Simulation.Settlement.Adopt(home, 1);
            home.Stock = [9e5, 9e5, 9e5, 9e5];
            foreach (var slot in new[] { 1, 2, 26 })
            {
                world.Builders.Order(home, slot, home.OnSlot(slot)!.Type, masterBuilder: false);
                // Each order takes its price from the stock, so it is filled up again for the
                // next.
                home.Stock = [9e5, 9e5, 9e5, 9e5];
            }

            // Another 90,000 seconds are 25 hours. The last row thus has a long time to show,
            // which leaves the least room for the button.
            home.Orders[^1].EndsAt += 90_000;
        });
        // The player's tribe and Plus were changed as well as the village, so both are fetched
        // before the queue is looked at.
        client.Wait(OwnPlayer.PromiseGet());
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        client.Run(seconds: 1);
        var queue = ViewModel.GetInstanceOf<BuildingQueueController>()!;
        Assert.Equal(3, queue.orders.Count);
        var button = queue.Node.GetInChildren<Button>().Single().Box.WorldRect;
        // The button has to end by X = 590 although three rows stand beside it, and the tap then
        // shows that it can be used.
        Assert.InRange(button.Right, 0, 590);
        client.Program.Tap(button.Center);
        client.Run(seconds: 1);
        Assert.Equal(DetailWindows.ConstructImmediatelyPopup, Assert.Single(client.Windows.OpenWindows).WindowID);
    }

    [Fact]
    public void A_village_that_is_being_left_takes_no_orders()
    {
        var menu = ViewModel.GetInstanceOf<VillageOverviewMenuController>()!;
        var attacked = Village.ownVillage!;
        // Only from another village does the sign lead back to the attacked one, so the player
        // leaves it first.
        client.Wait(menu.ChangeVillage(menu.villages!.First(other => other.id != attacked.id)));
        client.RunUntil(() => menu.attackedVillage == attacked, atMost: 20);
        // The sign moves in.
        client.Run(seconds: 0.5);
        // Answers take half a second from here on. The tap on the house comes 0.1 seconds after
        // the one on the sign, while the player is still on the way, and may open nothing, neither
        // at once nor after the arrival.
        client.World.AnswerAfter(seconds: 0.5);
        client.Program.Tap(ViewModel.GetInstanceOf<TopMenuController>()!.Node.GetInChildren<SealButton>().Single(static sign => sign.Node.Active && sign.Seal == "crossed-swords").Box.WorldRect.Center);
        client.Run(seconds: 0.1);
        var house = Village.buildings.First(static slot => slot.building!.typeIdEnum == Building.TypeId.MainBuilding).villagePosition!.position;
        client.Program.Tap(Camera.Main!.ToScreen(new(house.X, house.Y)));
        client.Run(seconds: 5);
        Assert.Equal(attacked, Village.ownVillage);
        Assert.Equal(0, StageServiceProvider.Get<IWindowsService>().GetOpenWindowAmount(ignorePopups: false));

        // The same place after the arrival does open a window, so the first tap was refused
        // because of the change and had not simply missed.
        client.Program.Tap(Camera.Main.ToScreen(new(house.X, house.Y)));
        client.Run(seconds: 2);
        Assert.Equal(1, StageServiceProvider.Get<IWindowsService>().GetOpenWindowAmount(ignorePopups: false));
    }

    /// <summary>The server takes all further orders for the village that the player went to.</summary>
    [Fact]
    public void The_village_changes_also_when_the_question_where_the_player_is_now_fails()
    {
        var next = OwnVillage.CollectionGetFromOwnPlayerVillages().First(static village => village.id != OwnPlayer.Get().currentVillageId).id;
        // Two answers fail with status 500. Waiting for the change must succeed all the same, with
        // the player's current village set at once and the view following within a second.
        client.World.Faults.AnswerWith(500, times: 2, to: "");
        client.Wait(StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(next));
        Assert.Equal(next, OwnPlayer.Get().currentVillageId);
        client.Run(seconds: 1);
        Assert.Equal(next, Village.ownVillage!.id);
    }
}
