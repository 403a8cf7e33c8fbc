using System.Diagnostics;
using DODezade.Enums;
using SkiaSharp;
using Velmora.Desktop;
using Velmora.Engine;
using Velmora.Screens.Shell;

namespace Velmora.Tests.Benchmarks;

/// <summary>Opens every window with its sample: the first time, and when it has been open before; each with the frame that shows it.</summary>
internal static class WindowBenchmark
{
    public static void Run()
    {
        Log.Output = null;
        using var client = new HeadlessClient();
        using var surface = SKSurface.Create(new SKImageInfo(600, 960, SKColorType.Bgra8888, SKAlphaType.Premul));
        var slowest = (First: 0.0, Again: 0.0, Name: "");
        foreach (var window in Enum.GetValues<DetailWindows>().OrderByDescending(DetailWindowToBlueprint.IsBuilt))
        {
            var first = Open(client, surface, window);
            var again = Measure.Median(() => Open(client, surface, window));
            if (DetailWindowToBlueprint.IsBuilt(window))
                Measure.Tell($"windows: {window}", $"{first:0.0} ms the first time, {again:0.0} ms again");
            if (again > slowest.Again)
                slowest = (first, again, window.ToString());
        }

        Measure.Tell("windows: the slowest", $"{slowest.Name}, {slowest.Again:0.0} ms");
    }

    private static double Open(HeadlessClient client, SKSurface surface, DetailWindows window)
    {
        Screen.DrawChanges(surface.Canvas);
        var start = Stopwatch.GetTimestamp();
        WindowSamples.Open(window, client.Opener);
        client.Program.Frame();
        Screen.DrawChanges(surface.Canvas);
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        client.Run(seconds: 0.5);
        client.Windows.InstantiatedWindows[window].Hide();
        client.Run(seconds: 0.5);
        return time;
    }
}
