/*
 * Checks that open windows follow a change of village. For each window and tab it opens the page
 * in the first village, moves to the second with the page still open and notes the texts, then
 * closes and reopens the page there and expects the same texts. All pages run in one client, so
 * each round must close its window before the next.
 */
using DODezade.Services;

namespace Velmora.Tests.Client.Economy;

/// <summary>A window that stays open while the player goes to another village shows the same as one that is opened there.</summary>
public sealed class VillageChangeTests : IDisposable
{
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Open_windows_go_along()
    {
        var villages = OwnVillage.CollectionGetFromOwnPlayerVillages();
        (DetailWindows Window, int Tab)[] pages =
        [
            (DetailWindows.MultiBuilding, 0), (DetailWindows.Marketplace, 0), (DetailWindows.Marketplace, 1), (DetailWindows.Marketplace, 2), (DetailWindows.ResourceOverview, 1),
            (DetailWindows.ResourceOverview, 4), (DetailWindows.TownHall, 1), (DetailWindows.Residence, 1), (DetailWindows.Residence, 2), (DetailWindows.ResidenceExpansionPopup, 0),
            (DetailWindows.HeroMansion, 1), (DetailWindows.Embassy, 1), (DetailWindows.PlayerTasks, 0), (DetailWindows.Smithy, 1), (DetailWindows.Academy, 1), (DetailWindows.Hospital, 1),
        ];
        foreach (var (id, tab) in pages)
        {
            GoTo(villages[0]);
            var before = Open(id, tab);
            GoTo(villages[1]);
            var followed = Texts();
            // Guards the comparison below: a page that reads the same in both villages could not
            // show whether it had followed.
            Assert.NotEqual(before, followed);
            client.Windows.OpenWindows[^1].Hide();
            // Gives the window time to go, so that its texts are not gathered together with those
            // of the reopened one.
            client.Run(seconds: 0.5);
            Assert.Equal(Open(id, tab), followed);
            client.Windows.OpenWindows[^1].Hide();
        }

        Assert.Empty(client.Program.Errors);
    }

    private void GoTo(OwnVillage village)
    {
        // Waits for the change itself; the run afterwards lets open windows redraw.
        client.Wait(StageServiceProvider.Get<IVillageChangeService>().VillageChangeCurrent(village.id));
        client.Run(seconds: 2);
    }

    private List<string> Open(DetailWindows id, int tab)
    {
        client.Open(id).SetWindowTab(tab);
        client.Run(seconds: 2);
        return Texts();
    }

    /// <summary>Without stocks and times, which go on.</summary>
    private static List<string> Texts() => [.. Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<Label>())
        .Where(static label => label.IsRunning && !label.Text.All(static sign => char.IsAsciiDigit(sign) || sign is ':' or ',')).Select(static label => label.Text)];
}
