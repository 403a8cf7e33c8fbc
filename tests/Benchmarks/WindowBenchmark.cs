using System.Diagnostics;
using DODezade.Utilities;
using SkiaSharp;
using Velmora.Framework;
using Velmora.Screens.Shell;

namespace Velmora.Tests.Benchmarks;

/// <summary>
/// Opens every built window with its sample: the first time, and when it has been open before. The frame of the tap isn't all:
/// the first page comes with the next one, answers later, and a popup is at its largest when it has nearly landed. So what counts
/// is the longest frame, with its picture, until the window stands.
/// </summary>
internal static class WindowBenchmark
{
    private const int FramesOfOpening = 30;
    private const int FramesOfPage = 18;

    public static void Run()
    {
        using var client = new HeadlessClient(drawsWorld: true);
        using var surface = SKSurface.Create(new SKImageInfo(600, 960, SKColorType.Bgra8888, SKAlphaType.Premul));
        var all = new List<(DetailWindows Window, double First, double Again)>();
        client.Run(seconds: 60);
        var begin = Measure.Megabytes();
        foreach (var window in DetailWindowToBlueprint.All)
        {
            var first = Open(client, surface, window);
            var again = Measure.Median(() => Open(client, surface, window));
            Measure.Tell($"windows: {window}", $"{first:0.0} ms the first time, {again:0.0} ms again");
            all.Add((window, first, again));
        }

        Measure.Tell("windows: in the middle", $"{Middle(all.Select(static one => one.First)):0.0} ms the first time, {Middle(all.Select(static one => one.Again)):0.0} ms again");
        var slowest = all.MaxBy(static one => one.Again);
        Measure.Tell("windows: the slowest", $"{slowest.Window}, {slowest.Again:0.0} ms");
        var opened = Measure.Megabytes();
        client.Run(seconds: 3600);
        Measure.Tell("windows: objects before, after all were open, an hour later", $"{begin:0}, {opened:0}, {Measure.Megabytes():0} MB, the world included");
        ChangePages(client, surface);
        CompareKeptPanel(client, surface);

        double Middle(IEnumerable<double> times) => times.Order().ElementAt(all.Count / 2);
    }

    /// <summary>One page grows or shrinks away while the next one comes.</summary>
    private static void ChangePages(HeadlessClient client, SKSurface surface)
    {
        WindowSamples.Open(DetailWindows.Messages);
        client.Run(seconds: 1);
        var window = client.Windows.OpenWindows[^1];
        var times = new List<double>();
        for (var i = 0; i < 4 * window.availableTabs.Count; i++)
        {
            var first = TimeOfFrame(client, surface, () => window.SetWindowTab((window.currentWindowTab + 1) % window.availableTabs.Count));
            // Each is made when it is first shown.
            if (i >= window.availableTabs.Count)
                times.Add(first);
            for (var frame = 1; frame < FramesOfPage; frame++)
                times.Add(TimeOfFrame(client, surface));
            client.Run(seconds: 0.5);
        }

        Measure.Tell("windows: a frame while the page changes", $"{times.Order().ElementAt(times.Count / 2):0.0} ms, the longest {times.Max():0.0}");
        window.Hide();
    }

    /// <summary>A panel of eighty parts that moves: as it is, and as one picture.</summary>
    private static void CompareKeptPanel(HeadlessClient client, SKSurface surface)
    {
        const string View = """
            <Canvas order="999">
              <Column gap="6" width="560">
                <Repeat count="20">
                  <ListRow> <Seal symbol="barracks-tent" level="8" /> <Titles title="Barracks" second="Level 9" /> <Amount type="crop" value="2400" /> </ListRow>
                </Repeat>
              </Column>
            </Canvas>
            """;
        var panel = ViewLibrary.MakeFrom(View, client.Windows.Node).GetInChildren<Column>().First().Node;
        client.Run(seconds: 1);
        var way = 0;
        var whole = Measure.Milliseconds(100, Move);
        var kept = new ReplaceWithStaticTexture();
        panel.Add(kept);
        client.Run(seconds: 1);
        var baking = Measure.Median(() => Measure.Once(kept.Bake));
        client.Run(seconds: 1);
        Measure.Tell("windows: a panel of 80 parts moves, kept as a picture", $"{whole:0.00}, {Measure.Milliseconds(100, Move):0.00} ms a frame; making the picture takes {baking:0.0}");
        panel.Destroy();

        void Move()
        {
            panel.Position = new(0, ++way % 40, 0);
            client.Program.Frame();
            Screen.DrawChanges(surface.Canvas);
        }
    }

    private static double Open(HeadlessClient client, SKSurface surface, DetailWindows window)
    {
        Screen.DrawChanges(surface.Canvas);
        var longest = TimeOfFrame(client, surface, () => WindowSamples.Open(window));
        for (var i = 1; i < FramesOfOpening; i++)
            longest = Math.Max(longest, TimeOfFrame(client, surface));
        while (client.Windows.OpenWindows is [.., var top])
            top.Hide();
        client.Run(seconds: 0.5);
        return longest;
    }

    // The server's time is no part of a frame, so its answers are waited for between them.
    private static double TimeOfFrame(HeadlessClient client, SKSurface surface, Action? tap = null)
    {
        Outside.Wait(TimeSpan.FromMinutes(1));
        client.Program.WaitsForAnswers = false;
        var start = Stopwatch.GetTimestamp();
        tap?.Invoke();
        client.Program.Frame();
        Screen.DrawChanges(surface.Canvas);
        client.Program.WaitsForAnswers = true;
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
