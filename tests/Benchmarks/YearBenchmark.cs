using System.Diagnostics;
using DODezade.UIComponents.Windows.Reports;
using Velmora.Tests.Client.Social;

namespace Velmora.Tests.Benchmarks;

/// <summary>Somebody who has played for a year reads in the middle of his reports, while a new one comes each minute.</summary>
internal static class YearBenchmark
{
    private const int Minutes = 20;

    public static void Run()
    {
        foreach (var rows in new[] { 1000, 300 })
            Measure.Tell($"year: {rows} reports open, and {Minutes} more", $"{Spend(rows)}");
    }

    private static string Spend(int rows)
    {
        using var world = YearOfPlay.MakeWorld();
        using var client = new HeadlessClient(world: world);
        client.Run(seconds: 60);
        var before = Megabytes(client);
        Open(client, rows);
        var open = Megabytes(client);
        var longest = 0.0;
        for (var minute = 0; minute < Minutes; minute++)
        {
            world.With(YearOfPlay.SendReport);
            for (var end = Clock.RealTime + 60; Clock.RealTime < end;)
                longest = Math.Max(longest, TimeOfFrame(client));
        }

        var later = Megabytes(client);
        Close(client);
        client.Run(seconds: 5);
        Findings.Forget();
        client.Run(seconds: 1);
        return FormattableString.Invariant($"objects before, at its beginning, at its end, closed: {before:0}, {open:0}, {later:0}, {Megabytes(client):0} MB; the longest frame {longest:0} ms");
    }

    private static void Open(HeadlessClient client, int rows)
    {
        var page = (ReportsOverviewTabController)client.Open(DetailWindows.ReportsWindow).SetWindowTab(0)!;
        while (page.paginatedData!.items.Count < rows)
        {
            page.scrollRect!.Position = 0;
            client.Run(seconds: 0.5);
        }

        page.scrollRect!.Position = 0.5f;
        client.Run(seconds: 1);
    }

    private static void Close(HeadlessClient client) => client.Windows.OpenWindows[^1].Hide();

    private static double TimeOfFrame(HeadlessClient client)
    {
        // The server's time is no part of a frame.
        Outside.Wait(TimeSpan.FromMinutes(1));
        client.Program.WaitsForAnswers = false;
        var start = Stopwatch.GetTimestamp();
        client.Program.Frame();
        client.Program.WaitsForAnswers = true;
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Without the large buffers through which answers come: the minutes pass in seconds here, and these go by the real time.</summary>
    private static double Megabytes(HeadlessClient client)
    {
        client.World.ForgetReceived();
        Measure.Megabytes();
        return GC.GetGCMemoryInfo(GCKind.FullBlocking).GenerationInfo[2].SizeAfterBytes / 1e6;
    }
}
