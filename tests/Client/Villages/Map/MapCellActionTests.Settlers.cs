/*
 * Checks the sheet of a free valley: what it says is missing for a new village, when that changes
 * while it is open, and that settlers really set out. Tests change the state of the simulated
 * world through client.World.With, then fetch the village with PromiseGet or let time pass until
 * the client notices. Only then do they open the sheet or tap "Found a village" and read
 * settleReason, the open windows or the marches in the world.
 */
using DODezade.UIComponents.Windows;

namespace Velmora.Tests.Client.Map;

// Free valleys, and who settles there.
public sealed partial class MapCellActionTests
{
    [Fact]
    public void A_free_valley_says_everything_that_is_missing_for_a_village()
    {
        // An empty stock makes the lack of resources show up beside the lack of settlers; both
        // reasons must stand in one text.
        client.World.With(static world => world.State.Villages.First(place => place.Name == "Oakwater").Stock = new double[4]);
        var village = OwnVillage.GetCurrent()!;
        // The world was changed behind the client's back, so the village is fetched again before
        // the sheet works out its reasons.
        client.Wait(OwnVillage.PromiseGet(village.id));

        var sheet = Open(cell => cell.typeEnum == MapCell.Type.Valley);
        Assert.Equal((0, false, true, MapCellInfoWindowController.Tab.Infos), (sheet.villageId, sheet.foundVillagePossible, sheet.showLandDistribution, sheet.currentTab));
        client.Program.TapText("Found a village");
        client.Run(seconds: 0.3);

        Assert.Contains("You need 3 settlers and have 0.", sheet.settleReason, StringComparison.Ordinal);
        Assert.Contains("You need 750 of each resource for a new village.", sheet.settleReason, StringComparison.Ordinal);
        Assert.NotNull(client.Program.Find(sheet.settleReason));
        // The tap only explains what is missing; no troops may be sent.
        Assert.Empty(client.World.Received("troop/send"));

        client.Tap("allgemein.gid25");
        client.Run(seconds: 1);
        // Single also proves that the valley's sheet has made way for the residence.
        Assert.Equal(DetailWindows.Residence, Assert.Single(client.Windows.OpenWindows).WindowID);
    }

    [Fact]
    public void A_village_with_settlers_but_no_place_for_another_says_so()
    {
        // Index 9 of the troops holds the settlers, and three are needed. With those there, the
        // missing place is the only reason left.
        client.World.With(static world => world.State.Villages.First(place => place.Name == "Oakwater").Troops[9] = 3);
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        var sheet = Open(static cell => cell.typeEnum == MapCell.Type.Valley);
        client.Run(seconds: 1);
        Assert.Equal("Oakwater has no place left for another village. Residence level 20 opens the next one.", sheet.settleReason);
        client.Program.TapText("Found a village");
        client.Run(seconds: 1);
        Assert.True(sheet.IsRunning);
        client.Tap("allgemein.gid25");
        client.Run(seconds: 1);
        Assert.Equal(DetailWindows.Residence, Assert.Single(client.Windows.OpenWindows).WindowID);

        Open(static cell => cell.typeEnum == MapCell.Type.Valley);
        // Raised only after the sheet is open, so the new level has to reach it through the fetch
        // below. The tap that did nothing before then closes it.
        RaiseResidence();
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        client.Run(seconds: 1);
        client.Program.TapText("Found a village");
        client.Run(seconds: 1);
        Assert.False(sheet.IsRunning);
    }

    [Fact]
    public void Settlers_who_come_home_can_leave_from_the_open_sheet()
    {
        var home = OwnVillage.GetCurrent()!.id;
        // With the residence ready first, the settlers are the only thing missing when the sheet
        // opens.
        RaiseResidence();
        var sheet = Open(static cell => cell.typeEnum == MapCell.Type.Valley);
        Assert.False(sheet.foundVillagePossible);
        client.World.With(world => world.State.Villages.First(village => village.Id == home)).Troops[9] = 3;
        // No fetch is asked for here: within these 35 seconds the client has to learn of the
        // settlers by itself and refresh the open sheet.
        client.Run(seconds: 35);
        Assert.Equal((true, ""), (sheet.foundVillagePossible, sheet.settleReason));
    }

    [Fact]
    public void A_village_that_was_tapped_too_early_takes_the_place_of_the_valley_on_its_sheet()
    {
        // Slow answers leave the map without its villages for a while, so the sheet opens on a
        // cell that still looks like a valley.
        client.World.AnswerAfter(seconds: 3);
        var (x, y) = client.World.With(static world =>
        {
            // A village of someone else, since the test ends with raidReason becoming empty.
            var village = world.State.Villages.First(place => place.PlayerId != world.State.Players[0].Id);
            return (village.X, village.Y);
        });
        StageServiceProvider.Get<ISceneService>().SwitchToMapView(x, y);
        client.Run(seconds: 2);
        var sheet = Open(cell => (cell.x, cell.y) == (x, y));
        Assert.Equal(MapCell.Type.Valley, sheet.mapCellData!.typeEnum);
        // The same sheet must change its cell once the answer is in; waiting on a condition keeps
        // the test free of the exact moment.
        client.RunUntil(() => sheet.mapCellData.typeEnum == MapCell.Type.Village, atMost: 30);
        client.RunUntil(() => sheet.raidReason.Length == 0, atMost: 30);
    }

    /// <summary>
    /// Runs with and without an adventure on the valley, which must not keep the settlers from
    /// leaving.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Settlers_leave_for_the_valley_on_the_sheet(bool hasAdventure)
    {
        // The cell found here is the one opened later, by identity, and its id links the adventure
        // and the march to it.
        var valley = StageServiceProvider.Get<IMapCellDataFetcherService>().GetStaticBlock(-50, -50, 101, 101)
            .First(static cell => cell.typeEnum == MapCell.Type.Valley && cell.village is null && Math.Abs(cell.x) > 25);
        client.World.With(world =>
        {
            if (hasAdventure)
                world.Human.Adventures.Add(new() { Id = world.NextId(), CellId = valley.id });
            var village = world.State.Villages.First(place => place.Name == "Oakwater");
            village.Troops[9] = 3;
            village.Buildings.First(building => building.Type == (int)Building.TypeId.Residence).Level = 20;
            // Settlers, residence and culture are all given, so that nothing stands in the way of
            // a new village.
            world.State.Players[0].Culture = 1e6;
        });
        // Village, player and adventures are fetched one by one, because the change above touched
        // all three and the sheet reads them when it opens.
        client.Wait(OwnVillage.PromiseGet(OwnVillage.GetCurrent()!.id));
        client.Wait(OwnPlayer.PromiseGet());
        client.Wait(Adventure.PromiseCollectionGetFromOwnPlayerHeroAdventures());

        var sheet = Open(cell => cell == valley);
        Assert.Equal(hasAdventure, sheet.adventureHere is not null);
        var cell = valley.id;
        client.Program.TapText("Found a village");
        client.Run(seconds: 2);
        // The button's text is tapped a second time before the march is looked for.
        client.Program.TapText("Found a village");
        client.Run(seconds: 1);

        // Looks through the marches of all villages for one that goes to this valley with exactly
        // three settlers, so it is the world and not the screen that confirms the departure.
        client.World.With(world => Assert.Contains(world.State.Villages.SelectMany(village => village.Marches), march => march.ToCell == cell && march.Units[9] == 3));
    }

    /// <summary>So that another village can set out from there.</summary>
    private void RaiseResidence() => client.World.With(static world =>
        world.State.Villages.First(place => place.Name == "Oakwater").Buildings.First(static building => building.Type == Velmora.Rules.BuildingTypes.Residence).Level = 20);
}
