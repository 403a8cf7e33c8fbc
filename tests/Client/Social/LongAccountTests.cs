/*
 * Checks that a reports list left open for a long time keeps its scroll position and does not pile
 * up memory. One test runs a headless client on the world from YearOfPlay, takes a heap figure,
 * opens the list, reads in the middle while a report arrives each simulated minute, then closes it
 * and measures again. Page looks up the controller in the topmost window, so it works only while
 * the reports window lies on top.
 */
using DODezade.UIComponents.Windows.Reports;
using Velmora.LocalWorld;
using Velmora.Screens.Social.Reports;

namespace Velmora.Tests.Client.Social;

/// <summary>Somebody has played for a year, and spends an evening with the list of his reports open.</summary>
public sealed class LongAccountTests : IDisposable
{
    private const int Megabyte = 1_000_000;
    private const int Rows = 300;
    private readonly WorldServer world = YearOfPlay.MakeWorld();
    private readonly HeadlessClient client;

    public LongAccountTests() => client = new(world: world);

    private ReportsOverviewTabController Page => client.Windows.OpenWindows[^1].Node.GetInChildren<ReportsOverviewTabController>().Single();

    public void Dispose()
    {
        client.Dispose();
        world.Dispose();
    }

    [Fact]
    public void While_reports_come_the_list_keeps_its_place_and_its_memory_and_gives_it_back()
    {
        client.Run(seconds: 10);
        var before = Objects();
        OpenList();
        var (report, place) = ReadInTheMiddle();
        Spend(minutes: 2);
        // Measured after two minutes of reports, so that what the list builds up at first does not
        // count as growth; the next twenty reports may add at most 5 MB.
        var open = Objects();
        Spend(minutes: 20);
        Assert.Equal(place, PlaceOf(report), tolerance: 0.5);
        Assert.InRange(Objects(), 0, open + (5 * Megabyte));

        Close();
        client.Run(seconds: 5);
        Findings.Forget();
        client.Run(seconds: 1);
        Assert.InRange(Objects(), 0, before + (5 * Megabyte));
    }

    private void OpenList()
    {
        client.Open(DetailWindows.ReportsWindow).SetWindowTab(0);
        // Each pass jumps to the end that loads more rows. The loop has no other way out, so the
        // world must hold at least 300 reports.
        while (Page.paginatedData!.items.Count < Rows)
        {
            Page.scrollRect!.Position = 0;
            client.Run(seconds: 0.5);
        }
    }

    private (int Report, float Place) ReadInTheMiddle()
    {
        Page.scrollRect!.Position = 0.5f;
        client.Run(seconds: 1);
        var top = Page.scrollRect.Sibling<Box>().WorldRect.Top;
        var read = Page.Node.GetInChildren<ReportRowController>().First(row => row.Sibling<Box>().WorldRect.Top < top);
        return (read.report!.id, read.Sibling<Box>().WorldRect.Top);
    }

    /// <summary>
    /// Single also fails if the row has vanished or two rows show the same report; rows without a
    /// report are passed over.
    /// </summary>
    private float PlaceOf(int report) => Page.Node.GetInChildren<ReportRowController>().Single(row => row.report?.id == report).Sibling<Box>().WorldRect.Top;

    private void Spend(int minutes)
    {
        for (; minutes > 0; minutes--)
        {
            world.With(YearOfPlay.SendReport);
            client.Run(seconds: 60);
        }
    }

    private void Close() => client.Windows.OpenWindows[^1].Hide();

    /// <summary>Bytes of all that somebody needs, but for the large buffers through which answers come: these go when they like.</summary>
    private long Objects()
    {
        // Requests recorded by the world would count as growth, so they go first. The second
        // collection frees what finalizers released after the first one. Index 2 is the oldest
        // generation; large objects are counted under index 3 and so stay out of the figure.
        world.ForgetReceived();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        return GC.GetGCMemoryInfo(GCKind.FullBlocking).GenerationInfo[2].SizeAfterBytes;
    }
}
