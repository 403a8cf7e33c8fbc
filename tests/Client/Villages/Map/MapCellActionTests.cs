/*
 * Checks the sheet that opens for a map cell, and the windows it leads to, by driving a headless
 * client against a simulated world. A test mostly prepares the world through client.World.With,
 * opens a sheet, lets time pass with client.Run and then looks at the controller. Cells come from
 * the static map data through Open, or the sheet is opened through client.Open or LinkTargets. A
 * change made in the world is unknown to the client until it asks, so the order of change, fetch
 * and opening matters, and some tests live from that gap.
 */
using DODezade.Enums.UIComponents.Windows.RallyPoint;
using DODezade.Map.UI;
using DODezade.UIComponents.Popups.Search;
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.RallyPoint;
using DODezade.UIComponents.Windows.RallyPoint.RaidListWindow;
using Velmora.LocalWorld.Simulation.Military;
using Velmora.Screens.Kit;
using Velmora.Screens.Map;
using Velmora.Screens.Texts;

namespace Velmora.Tests.Client.Map;

public sealed partial class MapCellActionTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each test case, so a case starts with its own
    /// client and leaves nothing behind in it for the next.
    /// </summary>
    private readonly HeadlessClient client = new();

    /// <summary>
    /// xUnit calls this after each case, also after a failed one.
    /// </summary>
    public void Dispose() => client.Dispose();

    /// <summary>
    /// The sheet is not opened again after the deletion. The same controller is read before and
    /// after, so the count falls only if the open sheet is brought up to date.
    /// </summary>
    [Fact]
    public void A_raid_that_was_deleted_from_the_sheet_is_gone_there_too()
    {
        var list = client.Wait(FarmList.PromiseCollectionGetFromOwnPlayerFarmLists()).Value![0];
        // The cell is taken from a target of the list, so that the sheet has this list to show.
        // Both collections need at least one entry.
        var target = client.Wait(Target.PromiseCollectionGetFromFarmListTargetsByFarmList(list.id)).Value![0].target!;
        StageServiceProvider.Get<ISceneService>().SwitchToMapView(target.x, target.y);
        client.Run(seconds: 3);
        var sheet = Open(cell => (cell.x, cell.y) == (target.x, target.y));
        // Kept as a number, because the sheet's collection is read again after the deletion.
        var lists = sheet.existingRaidLists!.Count;
        client.Program.TapText(Translate.DoTranslate("map_editRaid"));
        client.Run(seconds: 1);
        // ConfirmDelete returns a promise. Its end is waited for first, and the second that
        // follows leaves the sheet time to take up the change.
        client.Wait(((RaidsEditController)client.Windows.InstantiatedWindows[DetailWindows.RaidsMultiEditPopup]).ConfirmDelete());
        client.Run(seconds: 1);
        Assert.Equal(lists - 1, sheet.existingRaidLists.Count);
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>
    /// Both actions, adding to a raid list and sending troops, first need the target village.
    /// Closing the sheet during that wait must end them quietly: the promise still resolves, and no
    /// window opens.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_closes_the_sheet_while_his_target_is_asked_for_stays_where_he_is(bool isForRaidList)
    {
        var sheet = (MapCellInfoWindowController)client.Open(DetailWindows.MapCellInfo);
        // As if the village had not come yet.
        Village.GetNoFetch(sheet.villageId).GraphQlObjectInfos.SetLastUpdateTime((int)Village.Query.All, 0);
        // The delay keeps the request under way while the sheet is closed. If the answer came at
        // once, Hide would be too late to matter, which is why IsPending is asserted before it.
        client.World.AnswerAfter(seconds: 1);
        var sending = isForRaidList ? sheet.AddToRaidList() : sheet.SendTroopsToRaid();
        Assert.True(sending.IsPending);
        sheet.Hide();
        Assert.True(client.Wait(sending).IsResolved);
        // A closed window may still be listed here, so what counts is whether its node is active.
        Assert.DoesNotContain(client.Windows.InstantiatedWindows.Values, static window => window.Node.Active);
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>On a slow line.</summary>
    [Fact]
    public void A_village_under_clouds_is_no_free_valley()
    {
        var home = OwnVillage.GetCurrent()!;
        // Two seconds make a gap between the opening of the cell and the arrival of its village.
        // Half a second in, the sheet must say that it waits. Six seconds later the answers are
        // there, and so is the name.
        client.World.AnswerAfter(seconds: 2);
        StageServiceProvider.Get<ISceneService>().SwitchToMapView(home.x, home.y);
        // Open is tried on the blocks until one of them returns true. While no block is loaded,
        // Any is false and the client simply runs on.
        client.RunUntil(() => Blocks().Any(block => block.Open(home.x, home.y)));
        var sheet = ViewModel.GetInstanceOf<MapCellInfoWindowController>()!;
        client.Run(seconds: 0.5);
        Assert.Equal("Please wait …", sheet.title);
        // Find throws when the text is not on the screen, so the exception proves that no free
        // valley is offered. Further down, a bare call of Find is an assertion for the same
        // reason.
        Assert.Throws<InvalidOperationException>(() => client.Program.Find("Found a village"));
        client.Run(seconds: 6);
        Assert.Equal(home.nameDecoded, sheet.title);

        static IEnumerable<DODezade.Map.MapBlockContainer> Blocks() => Scenes.Loaded.SelectMany(static scene => scene.Roots).SelectMany(static root => root.GetInChildren<DODezade.Map.MapBlockContainer>());
    }

    /// <summary>
    /// Centring on a cell from the village view has to bring up the map first. Until it is there,
    /// neither the scene nor the camera may change.
    /// </summary>
    [Fact]
    public void The_village_stays_in_sight_until_the_map_comes()
    {
        MapPlace.Open(DODezade.Utilities.MapIdUtility.CoordinatesToId((12, 7)));
        client.Run(seconds: 1);
        var before = Camera.Main!.Node.WorldPosition;
        var scenes = StageServiceProvider.Get<ISceneService>();
        ViewModel.GetInstanceOf<MapCellInfoWindowController>()!.CenterMap();
        // No time has passed since CenterMap, so this sees what the call did at once. The switch
        // itself happens only while the client runs on.
        Assert.Equal((SceneStatus.VillageView, before), (scenes.CurrentSceneStatus, Camera.Main.Node.WorldPosition));
        client.RunUntil(() => scenes.CurrentSceneStatus == SceneStatus.MapView);
        client.Run(seconds: 0.5);
        Assert.Equal((12, 7), StageServiceProvider.Get<IMapPositionService>().GetCenterOfTheScreenCellPosition());
    }

    /// <summary>
    /// A sheet that was closed must not pull the map back to its cell. That is why (2, 2) is opened
    /// and hidden before the map is sent to (30, 30).
    /// </summary>
    [Fact]
    public void The_map_stays_at_the_cell_that_was_chosen_last()
    {
        StageServiceProvider.Get<ISceneService>().SwitchToMapView(0, 0);
        client.Run(seconds: 3);
        Open(static cell => (cell.x, cell.y) == (2, 2)).Hide();
        StageServiceProvider.Get<IMapPositionService>().GoToCell(30, 30);
        client.Run(seconds: 1);

        var sheet = Open(static cell => (cell.x, cell.y) == (30, 30));
        Assert.Equal((30, 30), (sheet.mapCellData!.x, sheet.mapCellData.y));
        var (x, y) = StageServiceProvider.Get<IMapPositionService>().GetCenterOfTheScreenCellPosition();
        // The map moves a little to keep the cell clear of the sheet, hence a range and not an
        // exact cell. Five cells either way still rule out a return to (2, 2).
        Assert.InRange(x, 25, 35);
        Assert.InRange(y, 25, 35);
    }

    /// <summary>
    /// The first start sends the hero away. The second, at another adventure, must give a reason
    /// and send nothing.
    /// </summary>
    [Fact]
    public void A_hero_on_an_adventure_is_not_sent_again()
    {
        var adventure = client.Wait(Adventure.PromiseCollectionGetFromOwnPlayerHeroAdventures()).Value[0];
        var place = (adventure.x, adventure.y);
        var sheet = Open(cell => (cell.x, cell.y) == place);
        // The same object and not just an equal one: the sheet uses the client's shared copy of
        // the adventure.
        Assert.Same(adventure, sheet.adventureHere);

        client.Program.TapText("Start the adventure");
        client.Run(seconds: 1);
        Assert.Equal(HeroStatus.Status.OnAdventure, OwnHero.GetFromOwnPlayerHero().status!.statusEnum);
        // Counted after the first start and compared at the end, where a second request would show
        // as one more.
        var sent = client.World.Received("troop/send").Count();

        // This sheet was opened before the hero left, so it must have dropped the adventure by
        // itself. The next line opens it anew and finds the time of his arrival.
        Assert.Null(sheet.adventureHere);
        Assert.Equal(OwnHero.GetFromOwnPlayerHero().status!.arrivalAt, Open(cell => (cell.x, cell.y) == place).heroArrivesAt);

        // Another one is still there, and waits for him.
        var next = Adventure.CollectionGetFromOwnPlayerHeroAdventures()[0];
        Open(cell => (cell.x, cell.y) == (next.x, next.y));
        // The button is not interactable, yet a tap on it is still answered, with the reason why
        // he cannot go.
        Assert.False(client.Shown<Button>().Single(static button => button.Text == "Start the adventure").Interactable);
        client.Program.TapText("Start the adventure");
        client.Run(seconds: 1);
        Assert.NotNull(client.Program.Find("Your hero is not at home."));
        Assert.Equal(sent, client.World.Received("troop/send").Count());
    }

    /// <summary>The map has looked there before, and does so only every two minutes.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_has_just_conquered_a_village_is_named_for_it_and_its_oases(bool isOasis)
    {
        var (village, x, y, winner) = client.World.With(world =>
        {
            var village = world.State.Villages.First(village => village.PlayerId != world.Human.Id && world.OasesOf(village).Any());
            // An oasis has its owner through its village. Only the PlayerId of the village is
            // changed below, and the sheet of the oasis must name the winner all the same.
            var cell = isOasis ? world.OasesOf(village).First().Cell : world.CellOf(village);
            return (village, cell.X, cell.Y, world.State.Players.Last(player => player.Id != village.PlayerId && !world.AreFriends(world.Human, player)));
        });
        StageServiceProvider.Get<ISceneService>().SwitchToMapView(x, y);
        client.Run(seconds: 3);
        // From here on the client knows the village with its old owner, and the next line tells
        // only the world of the new one. The winner's name can therefore only come from a fresh
        // question.
        client.Wait(Village.PromiseGet(village.Id));
        client.World.With(_ => village.PlayerId = winner.Id);
        var sheet = Open(cell => (cell.x, cell.y) == (x, y));
        Assert.Equal(winner.Id, sheet.ownerPlayer!.id);
        Assert.Contains(winner.Name, sheet.second, StringComparison.Ordinal);
    }

    [Fact]
    public void An_own_oasis_is_reinforced_and_not_raided()
    {
        var (x, y) = client.World.With(static world =>
        {
            var home = world.State.Villages.First(place => place.PlayerId == world.State.Players[0].Id && world.OasesOf(place).Any());
            var cell = world.OasesOf(home).First().Cell;
            return (cell.X, cell.Y);
        });
        StageServiceProvider.Get<ISceneService>().SwitchToMapView(x, y);
        client.Run(seconds: 3);
        var sheet = Open(cell => (cell.x, cell.y) == (x, y));
        // Compared as one tuple, so that a failure shows the type, the relation and both flags
        // together.
        Assert.Equal((MapCell.Type.OccupiedOasis, TargetRelation.Own, false, false), (sheet.mapCellData!.typeEnum, sheet.relation, sheet.addRaidlistPossible, sheet.isOasisOccupiable));
        Assert.Equal(("", "This is yours.", "There is no village."), (sheet.troopsReason, sheet.raidReason, sheet.merchantsReason));
        Assert.NotNull(client.Program.Find($"Belongs to {sheet.belongsToVillage!.nameDecoded}"));
        client.Program.TapText("Send troops");
        client.Run(seconds: 2);
        var sending = client.Windows.InstantiatedWindows[DetailWindows.RallyPoint].Node.GetInChildren<SendTroopsMainController>().Single();
        // The target is known from the sheet, so the rally point begins with the choice of units
        // and not with the choice of a place.
        Assert.Equal(SendTroopsView.SelectUnits, sending.activeView);
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void Nobody_builds_a_marketplace_for_merchants_who_would_not_go_to_a_stranger()
    {
        var (x, y) = client.World.With(static world =>
        {
            // This changes the world only. The client has to fetch its village again, as it does
            // below, before the sheet can miss the marketplace.
            world.FindVillage(world.Human.CurrentVillageId)!.Buildings.RemoveAll(static building => building.Type == (int)Building.TypeId.Marketplace);
            // The owner has no alliance and is not the player, so none of the grounds on which
            // merchants would go there applies.
            var cell = world.CellOf(world.State.Villages.First(village => world.FindPlayer(village.PlayerId) is { AllianceId: null } owner && owner != world.Human));
            return (cell.X, cell.Y);
        });
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        StageServiceProvider.Get<ISceneService>().SwitchToMapView(x, y);
        client.Run(seconds: 3);
        var sheet = Open(cell => (cell.x, cell.y) == (x, y));
        // Both hindrances are told, the stranger first, since a marketplace alone would not help
        // with this village.
        Assert.Equal("Merchants only go to your own villages, to your alliance and to its friends.\nBuild a marketplace first.", sheet.merchantsReason);
    }

    [Fact]
    public void The_open_sheet_knows_that_the_hero_has_left_for_its_place()
    {
        var adventure = client.Wait(Adventure.PromiseCollectionGetFromOwnPlayerHeroAdventures()).Value![0]!;
        var sheet = Open(cell => (cell.x, cell.y) == (adventure.x, adventure.y));
        client.Program.TapText("Start the adventure");
        client.Run(seconds: 2);
        // The time on the sheet is compared with the march in the world itself. Single also fails
        // if there is no adventure march, or more than one.
        Assert.Equal(client.World.With(static world => world.VillagesOf(world.Human).SelectMany(static village => village.Marches).Single(static march => march.Kind == MarchKind.Adventure).ArrivesAt), sheet.heroArrivesAt);
    }

    /// <summary>
    /// The sheet stays open while the current village changes, and the map must stay with the
    /// sheet's cell instead of following the new village.
    /// </summary>
    [Fact]
    public void The_chosen_cell_stays_in_sight_when_the_player_goes_to_another_village()
    {
        StageServiceProvider.Get<ISharedUIService>().MainUIStateController!.SwitchToMapView();
        client.Run(seconds: 3);
        var home = OwnVillage.GetCurrent()!;
        // The cell must lie within the range that Open searches, which ends at 50, so home.x may
        // be 42 at most.
        var sheet = Open(cell => (cell.x, cell.y) == (home.x + 8, home.y));
        var next = client.World.With(static world => world.VillagesOf(world.Human).ElementAt(1).Id);
        client.Wait(StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(next));
        client.Run(seconds: 1);
        // Half a cell is added on both axes, so that the middle of the cell is tested and not its
        // corner.
        var place = CellMarker.PlaceOf(home.x + 8, home.y, Camera.Main!);
        var onScreen = Camera.Main!.ToScreen(new(place.X + 0.5f, place.Y + 0.5f));
        Assert.True(sheet.IsRunning);
        Assert.InRange(onScreen.X, 0, 600);
        // Y grows upwards, so the lower limit keeps the cell from sinking behind the sheet.
        Assert.InRange(onScreen.Y, 500, 960);
    }

    [Fact]
    public void A_raid_begins_with_the_village_on_the_sheet()
    {
        var sheet = (MapCellInfoWindowController)client.Open(DetailWindows.MapCellInfo);
        var cameras = StageServiceProvider.Get<ICameraService>();
        cameras.SafeSetNewOrthoSize(cameras.CurrentCamera!.Size * 1.5f);
        // Read back after it was set, so that the comparison at the end uses the size which the
        // camera really took.
        var height = cameras.CurrentCamera.Size;
        client.Program.TapText("Raid");
        client.Run(seconds: 2);

        // The rally point must have taken over the kind of attack and the village from the sheet,
        // and be ready for the choice of units.
        var sending = client.Windows.InstantiatedWindows[DetailWindows.RallyPoint].Node.GetInChildren<SendTroopsMainController>().Single();
        Assert.Equal(
            (SendTroopsView.SelectUnits, AttackType.Raid, sheet.villageId),
            (sending.activeView, sending.sendTroopInfo!.attackType, sending.sendTroopInfo.targetVillage!.id));

        // Whoever came from the map is back there, at his target, and can send the next ones.
        var target = sending.sendTroopInfo.targetVillage;
        // The taps follow the steps of sending: all troops, next, send. Each button belongs to the
        // view that the tap before has brought up, so the client runs for a second in between.
        foreach (var key in new[] { "sendTroops_all", "sendTroops_next", "rallyPoint_sendTroops_sendTroopButton_4" })
        {
            client.Program.TapText(Translate.DoTranslate(key));
            client.Run(seconds: 1);
        }

        ((TroopsSentController)client.Windows.InstantiatedWindows[DetailWindows.TroopsSentPopup]).Close();
        client.Run(seconds: 1);
        Assert.Equal(height, cameras.CurrentCamera!.Size);
        // With ignorePopups false, popups count as well, so zero means that nothing is left open
        // over the map.
        Assert.Equal((0, (target.x, target.y)), (client.Windows.GetOpenWindowAmount(ignorePopups: false), StageServiceProvider.Get<IMapPositionService>().GetCenterOfTheScreenCellPosition()));
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>
    /// The same way back as after a raid that was sent, only that the rally point is closed before
    /// troops are chosen.
    /// </summary>
    [Fact]
    public void Whoever_thinks_better_of_a_raid_is_back_on_the_map()
    {
        var sheet = (MapCellInfoWindowController)client.Open(DetailWindows.MapCellInfo);
        var (x, y) = (sheet.mapCellData!.x, sheet.mapCellData.y);
        client.Program.TapText("Raid");
        client.Run(seconds: 2);
        ((RallyPointWindowController)client.Windows.InstantiatedWindows[DetailWindows.RallyPoint]).Close();
        client.Run(seconds: 1);
        Assert.Equal((0, (x, y)), (client.Windows.GetOpenWindowAmount(ignorePopups: false), StageServiceProvider.Get<IMapPositionService>().GetCenterOfTheScreenCellPosition()));
    }

    [Fact]
    public void Protected_players_learn_that_they_cannot_raid_yet()
    {
        client.World.With(static world => world.Human.ProtectedUntil = world.Now + 3600);
        // The protection was set in the world alone. Without this fetch the client would open the
        // sheet with what it knew of its player before.
        client.Wait(OwnPlayer.PromiseGet());
        var sheet = (MapCellInfoWindowController)client.Open(DetailWindows.MapCellInfo);
        Assert.Equal(Translate.DoTranslate("sendTroops_protected"), sheet.raidReason);
    }

    [Fact]
    public void A_beginner_is_marked_on_the_map_and_while_troops_are_chosen_for_him()
    {
        var (x, y) = client.World.With(static world =>
        {
            var village = world.State.Villages.First(village => village.PlayerId != world.Human.Id && !world.AreFriends(world.Owner(village), world.Human));
            // That is 19980 seconds, exactly 5 hours 33 minutes. After the first second less is
            // left, and only whole minutes are shown, hence 5 hours 32 minutes. The few seconds up
            // to the second check do not reach the next minute.
            world.Owner(village).ProtectedUntil = world.Now + 5 * 3600 + 33 * 60;
            return (village.X, village.Y);
        });
        var cell = client.Wait(MapCell.PromiseGet(new Coordinate { x = x, y = y })).Value;
        LinkTargets.Open(DetailWindows.MapCellInfo, cell);
        client.Run(seconds: 1);
        client.Program.Find("Nobody can attack this player for another <b>5 hours 32 minutes</b>.");
        var sheet = (MapCellInfoWindowController)client.Windows.InstantiatedWindows[DetailWindows.MapCellInfo];
        Assert.Equal(Translate.DoTranslate("sendTroops_targetProtected"), sheet.raidReason);

        // Here the place is entered in the target selection and not handed over by the sheet, so
        // the mark has to come from looking up that place.
        var sending = (SendTroopsMainController)client.Open(DetailWindows.RallyPoint).SetWindowTab(2)!;
        client.Run(seconds: 0.5);
        (sending.targetSelection.x, sending.targetSelection.y) = (x, y);
        client.Run(seconds: 2);
        client.Program.Find("Nobody can attack this player for another <b>5 hours 32 minutes</b>.");
    }

    [Theory]
    [InlineData(true, "at war", "War")]
    [InlineData(false, "truce", "Truce")]
    public void War_and_truce_are_named_on_the_map_and_beside_a_target(bool isWar, string onSheet, string besideTarget)
    {
        var (x, y) = client.World.With(world =>
        {
            // For a truce, owners on the player's own side are ruled out, so that the peace is one
            // between two sides. First throws if the world has no such village.
            var village = world.State.Villages.First(village => isWar ? world.Diplomacy.AreAtWar(world.Human, world.Owner(village))
                : world.Diplomacy.AreAtPeace(world.Human, world.Owner(village)) && !world.Diplomacy.AreOnOneSide(world.Human, world.Owner(village)));
            return (village.X, village.Y);
        });
        LinkTargets.Open(DetailWindows.MapCellInfo, client.Wait(MapCell.PromiseGet(new Coordinate { x = x, y = y })).Value);
        client.Run(seconds: 1);
        // The relation comes last in the line, so what stands before it is left open.
        Assert.EndsWith($" · {onSheet}", ((MapCellInfoWindowController)client.Windows.InstantiatedWindows[DetailWindows.MapCellInfo]).second);

        var sending = (SendTroopsMainController)client.Open(DetailWindows.RallyPoint).SetWindowTab(2)!;
        client.Run(seconds: 0.5);
        (sending.targetSelection.x, sending.targetSelection.y) = (x, y);
        client.Run(seconds: 2);
        client.Program.Find(besideTarget);
    }

    /// <summary>
    /// The way goes from the position popup to the search, from there to the player's villages, and
    /// then to the map. Each step needs what the one before has brought, hence the pauses.
    /// </summary>
    [Fact]
    public void The_way_to_a_player_leads_over_his_villages()
    {
        client.Open(DetailWindows.MapPositionPopup);
        var (name, village, x, y) = client.World.With(static world =>
        {
            var village = world.State.Villages.First(place => place.PlayerId != world.State.Players[0].Id);
            return (world.State.Players.First(player => player.Id == village.PlayerId).Name, village.Name, village.X, village.Y);
        });

        client.Program.TapText("Search player");
        client.Run(seconds: 1);
        var search = (PlayerSearchPopupController)client.Windows.InstantiatedWindows[DetailWindows.PlayerSearchPopup];
        search.searchInput = name;
        client.Run(seconds: 2);
        client.Program.TapText(name);
        // The tap on the name only selects the player. The list of his villages comes with the
        // confirmation.
        search.ConfirmSelection();
        client.Run(seconds: 1);
        client.Program.TapText(village);
        client.Run(seconds: 1);

        Assert.Equal((x, y), StageServiceProvider.Get<IMapPositionService>().GetCenterOfTheScreenCellPosition());
        Assert.Equal(0, client.Windows.GetOpenWindowAmount(ignorePopups: false));
        Assert.Empty(client.Program.Errors);
    }

    [Fact]
    public void Villages_of_a_player_are_as_far_as_they_are_from_the_typed_place()
    {
        var window = (MapPositionController)client.Open(DetailWindows.MapPositionPopup);
        // The player needs more than one village, or the nearest and the farthest would be the
        // same row.
        window.SelectPlayer(Player.GetNoFetch(client.World.With(static world => world.State.Players.First(player => player != world.Human && world.VillagesOf(player).Count() > 1).Id)));
        client.Run(seconds: 1);
        // The rows are sorted by distance, so the last one is the farthest. Once its coordinates
        // are typed, it must come first with distance 0, and the row that is last then must be
        // farther away than that.
        var farthest = window.villages[^1].village!;
        client.Write(0, FormattableString.Invariant($"{farthest.x}"));
        client.Write(1, FormattableString.Invariant($"{farthest.y}"));
        client.Program.Find(Translate.DoTranslate("map_distancesFrom", new Dictionary<string, string?> { ["x"] = $"{farthest.x}", ["y"] = $"{farthest.y}" }));
        Assert.Equal((farthest.id, 0f), (window.villages[0].village!.id, window.villages[0].distance));
        Assert.True(window.villages[^1].distance > 0);
    }

    /// <summary>
    /// No field is tapped first, so the popup must take the keys as soon as it is open. Tab leads
    /// from x to y, and Enter confirms.
    /// </summary>
    [Fact]
    public void Whoever_looks_for_a_place_types_it_at_once()
    {
        client.Open(DetailWindows.MapPositionPopup);
        // Typed apart from the number, so the field must keep a lone minus. If it were dropped,
        // the map would go to (16, 41).
        client.Program.Type("-");
        client.Program.Type("16");
        client.Program.Press(Key.Tab);
        client.Program.Type("41");
        client.Program.Press(Key.Enter);
        client.Run(seconds: 1);
        Assert.Equal((-16, 41), StageServiceProvider.Get<IMapPositionService>().GetCenterOfTheScreenCellPosition());
    }

    /// <summary>It comes again a little later.</summary>
    [Fact]
    public void A_lost_answer_about_one_player_never_shows_his_villages_as_those_of_the_next()
    {
        var window = (MapPositionController)client.Open(DetailWindows.MapPositionPopup);
        var players = client.World.With(static world => world.State.Players.Where(player => player != world.Human && world.VillagesOf(player).Any()).Take(2).Select(static player => player.Id).ToArray());
        client.World.Faults.LoseAnswers(times: 2);
        window.SelectPlayer(Player.GetNoFetch(players[0]));
        // So short a time leaves the first player's villages outstanding when the second player is
        // chosen.
        client.Run(seconds: 0.1);
        window.SelectPlayer(Player.GetNoFetch(players[1]));
        client.Run(seconds: 5);
        // Proves that the case has really come about: the first player was asked about again after
        // an answer was lost.
        Assert.True(client.World.ReceivedQueries(FormattableString.Invariant($"player( id: {players[0]}) {{ villages")).Count > 1);
        Assert.All(window.villages, row => Assert.Equal(players[1], row.village!.player!.id));
    }

    [Fact]
    public void Links_lead_to_the_sheet_of_their_place()
    {
        var village = OwnVillage.GetCurrent()!;
        // LinkTargets gets a whole cell here, fetched by its coordinates and not taken from the
        // static map data.
        var cell = client.Wait(MapCell.PromiseGet(new Coordinate { x = village.x, y = village.y })).Value;
        LinkTargets.Open(DetailWindows.MapCellInfo, cell);
        client.Run(seconds: 1);
        Assert.Equal(village.nameDecoded, ((MapCellInfoWindowController)client.Windows.InstantiatedWindows[DetailWindows.MapCellInfo]).title);
    }

    [Fact]
    public void The_oases_of_a_village_are_told()
    {
        var village = client.World.With(static world => world.State.Oases.First(taken => taken.VillageId > 0).VillageId);
        var oases = client.Wait(OccupiedOasis.PromiseCollectionGetFromVillageOccupiedOases(village)).Value;
        Assert.Contains(oases, found => found.belongsTo!.id == village);
        // The player's own villages have a collection of their own, so a village of his with an
        // oasis is asked for separately.
        var own = client.World.With(static world => world.State.Villages.First(place => place.PlayerId == world.State.Players[0].Id && world.OasesOf(place).Any()));
        Assert.NotEmpty(client.Wait(OccupiedOasis.PromiseCollectionGetFromOwnVillageOccupiedOases(own.Id)).Value);
    }

    /// <summary>
    /// Opens the sheet of the first static cell that meets the condition and gives it a second to
    /// fill. The block starts at -50 and is 101 cells wide and high, so it covers -50 to 50 on both
    /// axes. First throws if no cell there fits.
    /// </summary>
    private MapCellInfoWindowController Open(Func<MapCell, bool> isWanted)
    {
        var cell = StageServiceProvider.Get<IMapCellDataFetcherService>().GetStaticBlock(-50, -50, 101, 101).First(isWanted);
        client.Opener.ShowMapCell(cell);
        client.Run(seconds: 1);
        return (MapCellInfoWindowController)client.Windows.InstantiatedWindows[DetailWindows.MapCellInfo];
    }
}
