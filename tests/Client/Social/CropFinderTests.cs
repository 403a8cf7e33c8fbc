/*
 * Drives the search for croplands through its popup and checks both the queries that reach the
 * world and the places that come back. Changes to the finder's fields lead to a query only after a
 * short pause, so the tests run the client for measured times before they look.
 */
using DODezade.UIComponents.Windows.CropFinder;

namespace Velmora.Tests.Client.Social;

public sealed class CropFinderTests : IDisposable
{
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Quick_changes_are_searched_once_and_a_place_leads_to_the_map()
    {
        // Opened beneath the finder, to see later that choosing a place closes both.
        var menu = client.Open(DetailWindows.MainMenuPopup);
        var window = client.Open(DetailWindows.CropFinderPopup);
        var finder = window.Node.GetInChildren<CropFinderTabController>().Single();
        client.Run(seconds: 1);
        Assert.Single(client.World.ReceivedQueries("croplands"));
        Assert.NotEmpty(finder.paginatedData!.items);
        Assert.Equal(finder.paginatedData.items.OrderBy(static place => place!.distance), finder.paginatedData.items);

        // Three changes come within 0.4 seconds. Each starts the pause anew: 0.4 seconds after the
        // last one nothing has been asked, 0.9 seconds after it there is exactly one more query.
        finder.SetCropFinderOption(CroplandType.TYPE_15);
        client.Run(seconds: 0.2);
        finder.chosenBonus = 3;
        client.Run(seconds: 0.2);
        finder.ToggleShowOnlyUnoccupied();
        client.Run(seconds: 0.4);
        Assert.Single(client.World.ReceivedQueries("croplands"));
        client.Run(seconds: 0.5);

        var asked = client.World.ReceivedQueries("croplands");
        Assert.Equal(2, asked.Count);
        Assert.Contains("TYPE_15", asked[1].Body, StringComparison.Ordinal);
        // chosenBonus is a choice and not a percentage: 3 is sent as BONUS_75 and read back as 75.
        Assert.Contains("BONUS_75", asked[1].Body, StringComparison.Ordinal);
        Assert.Equal(75, finder.croplandBonusInt);

        // The narrow filters are lifted, so that there is surely a first place to choose.
        finder.chosenBonus = 0;
        finder.SetCropFinderOption(null);
        client.Run(seconds: 1);
        var place = finder.paginatedData.items[0]!;
        finder.SelectCropland(place);
        client.Run(seconds: 3);
        Assert.False(window.Node.Active || menu.Node.Active);
        var info = client.Windows.GetWindow<DODezade.UIComponents.Windows.MapCellInfoWindowController>(DetailWindows.MapCellInfo)!;
        Assert.Equal((place.x, place.y), (info.mapCellData!.x, info.mapCellData.y));
    }

    [Fact]
    public void Empty_land_is_as_good_a_beginning_as_a_village()
    {
        // The beginning is the first cell among the ids 1 to 2000 on which no village stands.
        var finder = client.Open(DetailWindows.CropFinderPopup).Node.GetInChildren<CropFinderTabController>().Single();
        (finder.x, finder.y) = client.World.With(static world => Enumerable.Range(1, 2000).Select(world.Terrain.ById).Where(cell => world.VillageAt(cell.Id) is null).Select(static cell => (cell.X, cell.Y)).First());
        client.Run(seconds: 2);
        Assert.NotEmpty(finder.paginatedData!.items);
        Assert.DoesNotContain("There is no village.", client.Windows.OpenWindows[^1].Node.Says());
    }

    /// <summary>It looks through the whole world, wherever it begins.</summary>
    [Fact]
    public void Whoever_asks_for_too_much_is_told_to_ask_for_less()
    {
        client.Open(DetailWindows.CropFinderPopup);
        client.Program.TapText("18 croplands");
        client.Run(seconds: 2);
        client.Program.Find("There is none like this in this world");
        client.Program.Find("Ask for less.");
    }
}
