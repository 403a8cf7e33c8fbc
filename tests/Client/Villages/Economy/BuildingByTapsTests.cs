/*
 * Plays the building and raising of each kind in a running client by tapping on the screen. For
 * every type the world is first rearranged so that just this building is missing and all it needs
 * is there; then the client fetches the new state, and Raise taps its way through the windows to
 * level 1 and level 2. Waiting is cut short by debug commands in FinishWork, which also refill the
 * stores. Walls have a test of their own, with a new world for each tribe.
 */
using System.Numerics;
using DODezade.UIComponents.Windows;
using DODezade.VillageView;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Artefacts;
using Velmora.Rules;
using Velmora.Screens.Kit;
using Velmora.Screens.VillageViews;
using Building = DODezade.Generated.GraphQL.Building;
using WorldVillage = Velmora.LocalWorld.Simulation.Village;

namespace Velmora.Tests.Client.Economy;

/// <summary>Everything that can stand in a village is built and raised as a player does it, by taps on the screen.</summary>
public sealed class BuildingByTapsTests
{
    /// <summary>In sight, and nothing hides it.</summary>
    private const int Place = 32;

    /// <summary>
    /// Types that are built on a place of their own; every other type goes to the common place.
    /// </summary>
    private static readonly Dictionary<int, int> OwnPlaces = new()
    {
        [BuildingTypes.MainBuilding] = 26,
        [BuildingTypes.RallyPoint] = 39,
        [BuildingTypes.WonderOfTheWorld] = WorldVillage.WonderSlot,
    };

    [Fact]
    public void Each_kind_of_building()
    {
        using var client = new HeadlessClient(LiveWithPlans);
        client.Run(seconds: 1);
        // Fetched once and used for all types, so the places must keep showing the village after
        // each fetch.
        var slots = ViewModel.GetInstanceOf<VillageController>()!.allSlots;
        // Nobody begins a harbour, as no window sends its ships. The wonder comes last: its ground takes the place of others.
        var types = Catalogue.Buildings.Where(static type => !type.IsField && type.Id != BuildingTypes.Harbour && !BuildingTypes.IsWall(type.Id)).OrderBy(static type => type.Id == BuildingTypes.WonderOfTheWorld).ToList();
        // Guards the selection above: if it let hardly anything through, the loop would pass
        // without having tested much.
        Assert.True(types.Count > 35);
        foreach (var type in types)
        {
            var place = slots[OwnPlaces.GetValueOrDefault(type.Id, Place)];
            // The order matters: the world is changed first, and then the village, the list of own
            // villages and the artefacts are fetched, as the offer of buildings can depend on each
            // of them.
            client.World.With(world => MakeRoom(world, type, place.building!.slotId));
            client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id, forceFetch: true));
            client.Wait(OwnVillage.PromiseCollectionGetFromOwnPlayerVillages());
            client.Wait(DODezade.Generated.GraphQL.Artefact.PromiseCollectionGetFromOwnPlayerStoredArtefacts(forceFetch: true));
            client.Run(seconds: 0.3);
            Raise(client, place, Camera.Main!.ToScreen(new(place.villagePosition!.position.X, place.villagePosition.position.Y + 10)), type.Id);
        }

        Assert.Empty(client.Program.Errors);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(6)]
    [InlineData(7)]
    [InlineData(8)]
    public void The_wall_of_each_tribe(int tribe)
    {
        // Declared before the client, and so disposed of after it: the world outlives the client
        // that uses it.
        using var server = HeadlessClient.MakeWorld(new() { Size = 101, Tribe = tribe, IsQuiet = true });
        using var client = new HeadlessClient(world: server, prepare: static world =>
        {
            // A wall that already stood there, or an order for one, would keep the place from
            // being offered as empty.
            var village = world.State.Villages[0];
            (village.OnSlot(WorldVillage.WallSlot)!.Type, village.OnSlot(WorldVillage.WallSlot)!.Level) = (0, 0);
            village.Orders.Clear();
        });
        client.Run(seconds: 1);
        var wall = ViewModel.GetInstanceOf<VillageController>()!.wall!;
        var middle = new Vector2(wall.villagePosition!.position.X, wall.villagePosition.position.Y);
        // Where it will stand there is grass.
        client.Program.Tap(Camera.Main!.ToScreen(middle + new Vector2(-150, -205)));
        client.Run(seconds: 0.5);
        Assert.Empty(client.Windows.OpenWindows);
        // Unlike the grass tapped before, the gate has to answer even while no wall stands.
        var gate = middle + WallArea.Gate;
        Raise(client, wall, Camera.Main!.ToScreen(gate), (int)Building.GetWallOf((OwnPlayer.TribeId)tribe)!);
        Assert.Empty(client.Program.Errors);
    }

    /// <summary>Taps an empty place, builds there, and raises what stands there then.</summary>
    private static void Raise(HeadlessClient client, BuildingInfo slot, Vector2 place, int type)
    {
        client.Program.Tap(place);
        client.Run(seconds: 0.5);
        var window = (NewBuildingConstructionController)Assert.Single(client.Windows.OpenWindows);
        // The window may already be open at a single building. Then there is nothing to choose,
        // and the check of the selected building below covers both ways.
        if (!window.detailPopupOpen)
        {
            Assert.True(window.buildingsInCategory.Values.Any(group => group.Exists(entry => entry.building!.buildingTypeId == type)), $"{type} is not offered");
            var category = window.buildingsInCategory.First(group => group.Value.Exists(entry => entry.building!.buildingTypeId == type)).Key;
            // The tab is found by its whole text, which includes the counts, as in "name 3 / 8".
            client.Program.TapText($"{Translate.DoTranslate($"newBuilding_category{category}")} {window.numberOfAvailableBuildingsInCategory[category]} / {window.totalNumberOfBuildingsInCategory[category]}");
            client.Run(seconds: 0.3);
            var name = Translate.DoTranslate($"allgemein.gid{type}");
            // Turns the wheel until the name stands at a height of 60 or more. After 40 turns it
            // gives up, so a list that does not move cannot hang the test.
            for (var i = 0; i < 40 && client.Program.Find(name).Box.WorldRect.Center.Y < 60; i++)
            {
                client.Program.Wheel(new(300, 400), -2);
                client.Run(seconds: 0.2);
            }

            client.Program.TapText(name);
            client.Run(seconds: 0.3);
        }

        Assert.Equal(type, window.selectedBuilding!.building!.buildingTypeId);
        client.Program.TapText("Build");
        // Read through the slot inside the lambda, so it sees the building as it is after the
        // fetch.
        FinishWork(client, () => slot.building!.level == 1, $"{type} was not built");
        // The same tap now has to open the window of the building that stands there, no longer the
        // one for choosing.
        client.Program.Tap(place);
        client.Run(seconds: 0.5);
        Assert.Equal(type, Assert.IsAssignableFrom<BuildingDetailWindowController>(Assert.Single(client.Windows.OpenWindows)).building!.buildingTypeId);
        // This tap either gives the order and closes the window, or only turns to the page of that
        // name; a window that is still open tells the second case.
        client.Program.TapText("Upgrade");
        client.Run(seconds: 0.5);
        // Where it was the name of a page, the button stands on that page.
        if (client.Windows.OpenWindows is [var open])
            client.Program.Tap(open.Node.GetInChildren<Button>().First(static button => button.Text == "Upgrade").Box.WorldRect.Center);
        FinishWork(client, () => slot.building!.level == 2, $"{type} was not raised");
        Assert.Empty(client.Windows.OpenWindows);
    }

    /// <summary>
    /// Ends the work at once and checks the result. The condition is a delegate because it may only
    /// be evaluated after the fetch at the end.
    /// </summary>
    private static void FinishWork(HeadlessClient client, Func<bool> isDone, string fault)
    {
        client.Run(seconds: 0.5);
        // The first command completes the building, the second refills the stores, so the next
        // level can be paid.
        foreach (var command in new[] { "event --build", "resource --fillup" })
            client.Wait(StageServiceProvider.Get<IRestApiService>().DebugApi.BaseDebugCommand(new(command)));
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id, forceFetch: true));
        client.Run(seconds: 0.2);
        Assert.True(isDone(), fault);
    }

    /// <summary>Great stores need an artefact, and a wonder its plan.</summary>
    private static void LiveWithPlans(GameWorld world)
    {
        world.State.Settings.IsQuiet = true;
        var village = world.State.Villages.First(static village => !village.IsCapital);
        // The player gets a village that is no capital and goes on from there, so there are at
        // least two of his own for MakeRoom to tell apart.
        world.HandOver(village, world.Human, world.FindVillage(world.Human.CurrentVillageId)!);
        world.Human.CurrentVillageId = village.Id;
        village.Buildings.FindAll(static field => field.Type == BuildingTypes.Cropland).ForEach(static field => field.Level = 10);
        // An artefact's type is its position in the list of all artefact types, so it is looked up
        // by its kind.
        foreach (var kind in new[] { (int)Relics.Power.GreatStores, Relics.WonderPlan })
            world.State.Artefacts.Add(new() { Id = world.NextId(), Type = ArtefactType.All.ToList().FindIndex(type => type.Kind == kind), VillageId = village.Id });
    }

    /// <summary>A village with full stores in which only this is missing.</summary>
    private static void MakeRoom(GameWorld world, BuildingType type, int place)
    {
        var village = world.FindVillage(world.Human.CurrentVillageId)!;
        (village.Tribe, village.HasWonderSite) = (type.Tribes[0], type.Id == BuildingTypes.WonderOfTheWorld);
        village.Orders.Clear();
        // The comparison works as an exclusive or. For a plain type this village is the capital
        // and the others are not; for "NOT_CAPITAL" it is the other way round. Buildings of this
        // type in the other villages are removed, so that they cannot stand in the way.
        foreach (var other in world.State.Villages.Where(other => other.PlayerId == village.PlayerId))
        {
            other.IsCapital = (other == village) != (type.Restriction == "NOT_CAPITAL");
            other.Buildings.RemoveAll(building => other != village && building.Type == type.Id);
        }

        // Clears the inner places but for two types. The main building is then set to level 10,
        // and the wanted place is emptied only after that, so that it is free even when the main
        // building itself is to be built.
        foreach (var building in village.Buildings.Where(static building => building.Slot is >= 19 and < WorldVillage.WallSlot && building.Type is not (BuildingTypes.MainBuilding or BuildingTypes.RallyPoint)))
            (building.Type, building.Level) = (0, 0);
        (village.OnSlot(26)!.Type, village.OnSlot(26)!.Level) = (BuildingTypes.MainBuilding, 10);
        (village.OnSlot(place)!.Type, village.OnSlot(place)!.Level) = (0, 0);
        // Sites for what the type needs. The wanted place and slot 39 are left out, so no helper
        // takes them.
        var free = new Queue<LocalWorld.Simulation.Building>(village.Buildings.Where(building => building is { Slot: >= 19 and < WorldVillage.WallSlot and not 39, Type: 0 } && building.Slot != place));
        foreach (var (stores, level) in new[] { (BuildingTypes.Warehouse, 20), (BuildingTypes.Granary, 20) })
        {
            // The type under test must not stand there already, so a warehouse gets no warehouse
            // beside it.
            if (stores != type.Id)
                Put(stores, level);
        }

        if (type.Restriction == "SPECIAL_CASE" || village.HasWonderSite)
            Put(BuildingTypes.Treasury, 10);
        // Of each group of needs only the first is met, and groups that are empty or name no type
        // are skipped.
        foreach (var need in type.Needs.Where(static group => group.Count > 0 && group[0].Type > 0).Select(static group => group[0]))
        {
            // A building that is there is never lowered: a main building at level 10 stays so for
            // a need of 5, and a need of 15 raises it to 15.
            if (village.Buildings.Find(building => building.Type == need.Type) is { } known)
                known.Level = Math.Max(known.Level, need.Level);
            else
                Put(need.Type, need.Level);
        }

        village.Stock = [.. village.Stock.Select(static _ => 79_000.0)];

        // Takes the next free site, and throws when none is left.
        void Put(int kind, int level)
        {
            var site = free.Dequeue();
            (site.Type, site.Level) = (kind, level);
        }
    }
}
