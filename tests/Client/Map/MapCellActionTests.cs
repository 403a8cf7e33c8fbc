/*
 * Opens the sheet of a map cell and tries an action that cannot be carried out. Each test brings
 * about or finds the obstacle, taps the action, then checks that the reason is shown and that no
 * troop/send request reached the world.
 */
using DODezade.Enums;
using DODezade.Generated.GraphQL;
using DODezade.Interfaces.Services;
using DODezade.Services;
using DODezade.UIComponents.Windows;
using Velmora.Desktop;
using Velmora.Screens.Map;

namespace Velmora.Tests.Client.Map;

public sealed class MapCellActionTests : IDisposable
{
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_free_valley_says_everything_that_is_missing_for_a_village()
    {
        client.World.With(static world => world.State.Villages.First(place => place.Name == "Oakwater").Stock = new double[4]);
        var village = OwnVillage.GetCurrent()!;
        // The stock was emptied in the world directly, so the client has to fetch the village
        // again before its sheet can count what is missing.
        client.Wait(OwnVillage.PromiseGet(village.id));

        var sheet = Open(cell => cell.typeEnum == MapCell.Type.Valley);
        Assert.Equal((0, false, true, MapCellInfoWindowController.Tab.Infos), (sheet.villageId, sheet.foundVillagePossible, sheet.showLandDistribution, sheet.currentTab));
        client.Program.TapText("Found a village");
        client.Run(seconds: 0.3);

        Assert.NotNull(client.Program.Find("You need 3 settlers and have 0."));
        Assert.NotNull(client.Program.Find("You need 750 of each resource for a new village."));
        Assert.Empty(client.World.Received("troop/send"));
    }

    [Fact]
    public void A_hero_on_his_way_home_is_not_sent_on_an_adventure()
    {
        var adventure = client.Wait(Adventure.PromiseCollectionGetFromOwnPlayerHeroAdventures()).Value[0];
        var sheet = Open(cell => (cell.x, cell.y) == (adventure.x, adventure.y));
        // The sheet must hold the very object fetched above, not merely an equal one.
        Assert.Same(adventure, sheet.adventureHere);

        client.Program.TapText("Start the adventure");
        client.Run(seconds: 1);

        // Confirms the obstacle itself: the hero is still on his way back, so the refusal has the
        // expected cause.
        Assert.Equal(HeroStatus.Status.OnWayBack, OwnHero.GetFromOwnPlayerHero().status!.statusEnum);
        Assert.NotNull(client.Program.Find("Your hero is not at home."));
        Assert.Empty(client.World.Received("troop/send"));
    }

    /// <summary>
    /// Searches the 101 by 101 cells from −50 to 50 in both directions and opens the first that
    /// fits; First throws if none does. The window is looked up only after the run, when it has
    /// been created.
    /// </summary>
    private MapCellInfoWindowController Open(Func<MapCell, bool> isWanted)
    {
        var cell = StageServiceProvider.Get<IMapCellDataFetcherService>().GetStaticBlock(-50, -50, 101, 101).First(isWanted);
        client.Opener.ShowMapCell(cell);
        client.Run(seconds: 1);
        return (MapCellInfoWindowController)client.Windows.InstantiatedWindows[DetailWindows.MapCellInfo];
    }
}
