using DODezade.UIComponents.Windows.Reports;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Reports;
using Velmora.Screens.Social.Reports;

namespace Velmora.Tests.Client.Social;

/// <summary>
/// Reports come while somebody reads their list. In the middle of it nothing on his screen moves, however many there are, and above he finds
/// all of them without a gap. At its top he sees the newest first, and the list grows no longer than it was.
/// </summary>
public sealed class ListPlaceTests : IDisposable
{
    private const int Before = 80;

    private readonly HeadlessClient client = new(static world =>
    {
        world.State.Reports.Clear();
        Send(world, Before);
    });

    private ReportsOverviewTabController page = null!;

    public void Dispose() => client.Dispose();

    [Theory]
    [InlineData(1)]
    [InlineData(14)]
    [InlineData(60)]
    public void In_the_middle_nothing_moves(int news)
    {
        Open(rows: 30);
        page.scrollRect!.Position = 0.5f;
        client.Run(seconds: 1);
        var seen = Seen();
        Assert.InRange(seen.Count, 5, 20);

        Come(news);
        Assert.Equal(seen, Seen());
        Assert.Equal(Newest(news + 30), page.paginatedData!.items.Select(static report => report!.id).Take(news + 30));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(14)]
    [InlineData(60)]
    public void At_the_top_the_newest_are_seen(int news)
    {
        Open(rows: 20);
        page.scrollRect!.Position = 1;
        client.Run(seconds: 1);
        var length = page.paginatedData!.items.Count;

        Come(news);
        Assert.Equal(Newest(5), Seen().Select(static row => row.Report).Take(5));
        Assert.Equal((0, length), (page.scrollRect.Scrolled, page.paginatedData.items.Count));
    }

    private static void Send(GameWorld world, int count)
    {
        for (var i = 0; i < count; i++)
            world.Archive.Add(world.Human, ReportKind.SettlingFailed, icon: 23, "No place", report => report.VillageId = world.Human.CurrentVillageId);
    }

    private void Open(int rows)
    {
        page = (ReportsOverviewTabController)client.Open(DetailWindows.ReportsWindow).SetWindowTab(0)!;
        while (page.paginatedData!.items.Count < rows)
        {
            page.scrollRect!.Position = 0;
            client.Run(seconds: 0.5);
        }
    }

    /// <summary>They are there when the list has heard of them by itself.</summary>
    private void Come(int news)
    {
        client.World.With(world => Send(world, news));
        client.RunUntil(() => page.paginatedData!.totalCount == Before + news, atMost: 60);
        client.Run(seconds: 1);
    }

    private List<int> Newest(int count) => client.World.With(world => world.Archive.Of(world.Human).Select(static report => report.Id).Take(count).ToList());

    /// <summary>The rows on the screen, from top to bottom, and where.</summary>
    private List<(int Report, float Top)> Seen()
    {
        var view = page.scrollRect!.Sibling<Box>().WorldRect;
        return [.. page.Node.GetInChildren<ReportRowController>().Select(static row => (row.report?.id ?? 0, Place: row.Sibling<Box>().WorldRect))
            .Where(row => row.Place.Top > view.Y && row.Place.Y < view.Top).OrderByDescending(static row => row.Place.Top).Select(static row => (row.Item1, MathF.Round(row.Place.Top)))];
    }
}
