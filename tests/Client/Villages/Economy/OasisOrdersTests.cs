/*
 * Checks the oasis pages of the hero mansion against a world prepared for the purpose. Each test
 * strips the home village of its oases, gives it two that nobody held, works the window through
 * the headless client, and then reads either the world or the texts on the page. The preparation
 * is handed to the client's constructor, so it comes before any window is opened.
 */
using DODezade.Scripts.UIComponents.Windows.HeroMansionWindow;
using Velmora.LocalWorld.Simulation;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Economy;

public sealed class OasisOrdersTests
{
    /// <param name="areLeaving">The player has given both of his oases up before.</param>
    /// <param name="after">Which of them he is giving up then.</param>
    [Theory]
    [InlineData(false, "oases_abandon", "False True")]
    [InlineData(true, "heroMansion_Undo", "True False")]
    public void An_oasis_is_given_up_and_kept(bool areLeaving, string button, string after)
    {
        using var client = new HeadlessClient(world =>
        {
            var home = world.VillagesOf(world.Human).First();
            // The list is made at once, before the village loses its own oases, so none of those
            // can be picked again.
            var free = Enumerable.Range(1, 101 * 101).Select(world.Terrain.ById).Where(cell => world.OasisAt(cell) is { VillageId: null }).Take(2).ToList();
            world.State.Oases.RemoveAll(taken => taken.VillageId == home.Id);
            // Added at the end of the list, which TakeLast(2) below counts on. EndsAt stays null
            // for an oasis that is kept.
            world.State.Oases.AddRange(free.ConvertAll(cell => new TakenOasis(cell.Id, home.Id, world.Now) { EndsAt = areLeaving ? world.Now + 3600 : null }));
        });
        client.Open(DetailWindows.HeroMansion);
        client.Tap(button, which: 1);
        Assert.Equal(after, client.World.With(static world => string.Join(' ', world.State.Oases.TakeLast(2).Select(static taken => taken.EndsAt is not null))));
        // Either way one of the two is leaving afterwards, so exactly one button carries a text.
        Assert.Equal("Keep the oasis", Assert.Single(client.Shown<Button>(), static button => button.Text.Length > 0).Text);
    }

    [Fact]
    public void What_the_waterworks_adds_is_said_of_every_oasis()
    {
        using var client = new HeadlessClient(static world =>
        {
            var home = world.VillagesOf(world.Human).First();
            var site = home.Buildings.First(static building => building is { Type: 0, Slot: < 39 });
            (site.Type, site.Level) = (Velmora.Rules.BuildingTypes.Waterworks, 10);
            var free = Enumerable.Range(1, 101 * 101).Select(world.Terrain.ById).Where(cell => world.OasisAt(cell) is { VillageId: null }).Take(2).ToList();
            world.State.Oases.RemoveAll(taken => taken.VillageId == home.Id);
            // One oasis is being given up and the other is kept, so the text is needed on both
            // kinds.
            world.State.Oases.AddRange(free.ConvertAll(cell => new TakenOasis(cell.Id, home.Id, world.Now) { EndsAt = cell == free[0] ? world.Now + 3600 : null }));
        });
        var page = (HeroMansionOasesTabController)client.Open(DetailWindows.HeroMansion).SetWindowTab(1)!;
        client.Run(seconds: 1);
        Assert.Single(page.oasesAbandonList);
        Assert.Equal(page.heroMansion!.annexedOases!.Count, Said());
        client.Program.TapText("In reach");
        client.Run(seconds: 1);
        Assert.NotEmpty(page.oasesList);
        Assert.Equal(page.oasesList.Count, Said());

        // Reads the top window anew at each call. The blank in " 0%" matters: "10%" ends with "0%"
        // too and still has to count.
        int Said() => client.Windows.OpenWindows[^1].Node.Says().Count(static text => text.StartsWith("The waterworks adds ", StringComparison.Ordinal) && !text.EndsWith(" 0%", StringComparison.Ordinal));
    }
}
