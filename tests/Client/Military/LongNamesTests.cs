/*
 * Fills the world with long village names and a huge army, shows it in German and checks that
 * labels are neither wrapped nor cut. Each test opens one window, picks out the labels that matter
 * and looks at their height or at IsCut. The language decides both the texts searched for and the
 * way numbers are written.
 */
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Military;

/// <summary>Whatever villages are called and however many soldiers there are: times, numbers and verdicts are seen whole.</summary>
public sealed class LongNamesTests : IDisposable
{
    private readonly HeadlessClient client = new(
        static world =>
        {
            world.State.Villages.ForEach(static village => village.Name = "Mommsenmühlenhammer");
            world.VillagesOf(world.Human).First().Troops[0] = 130_344;
        },
        language: "de-DE");

    /// <summary>
    /// Evaluated anew at each use, so it gives the running labels of whatever is on the screen at
    /// that moment; the tests fix the result with ToList.
    /// </summary>
    private static IEnumerable<Label> Texts => Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<Label>()).Where(static text => text.IsRunning);

    public void Dispose() => client.Dispose();

    [Fact]
    public void An_arrival_stands_in_one_line()
    {
        client.Open(DetailWindows.RallyPoint);
        client.Program.TapText("Einzelheiten");
        client.Run(seconds: 1);
        var arrivals = Texts.Where(static text => text.Text.StartsWith("um ", StringComparison.Ordinal)).ToList();
        // Without this the check below would pass when no label was found at all.
        Assert.NotEmpty(arrivals);
        Assert.All(arrivals, static text => Assert.InRange(text.Box.Height, 10, 30));
    }

    [Fact]
    public void A_raid_list_tells_all_at_once()
    {
        client.World.With(static world =>
        {
            var list = world.Human.RaidLists[0];
            list.Name = "Mommsenmühlenhammer am Wasser";
            // The 97 new targets take the cells of the first three in turn and share the Units of
            // the first, so no further places have to be found.
            list.Targets.AddRange(Enumerable.Range(0, 97).Select(i => new Velmora.LocalWorld.Simulation.RaidLists.RaidTarget { Id = world.NextId(), CellId = list.Targets[i % 3].CellId, Units = list.Targets[0].Units, IsActive = true }));
            world.VillagesOf(world.Human).First().Troops[0] = 1800;
        });
        client.Open(DetailWindows.RallyPoint).SetWindowTab(3);
        client.Run(seconds: 1);
        client.Tap("raids_start");
        // 1500 seconds are the 25 minutes that the row must tell below.
        client.Run(seconds: 1500);
        var row = client.Program.Find("Mommsenmühlenhammer am Wasser").Node.GetInParents<ListRow>()!;
        var texts = row.Node.GetInChildren<Label>().Where(static text => text.IsRunning).ToList();
        Assert.Contains(texts, static text => text.Text == "vor 25 min");
        Assert.All(texts, static text => Assert.False(text.IsCut, text.Text));
    }

    [Fact]
    public void All_of_a_large_army_can_be_read()
    {
        client.Open(DetailWindows.MapCellInfo);
        client.Program.TapText("Truppen schicken");
        client.Run(seconds: 1);
        client.Program.TapText("Alle Truppen");
        client.Run(seconds: 0.5);
        // German puts a point between the thousands, so the 130_344 soldiers from the setup are
        // written 130.344.
        Assert.False(client.Program.Find("130.344 / 130.344").IsCut);
    }

    [Fact]
    public void A_finished_task_says_so()
    {
        client.Open(DetailWindows.PlayerTasks);
        var done = Texts.Where(static text => text.Text == "Fertig").ToList();
        Assert.NotEmpty(done);
        Assert.All(done, static text => Assert.False(text.IsCut));
    }
}
