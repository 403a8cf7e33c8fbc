using System.Diagnostics;

namespace Velmora.Tests.Benchmarks;

/// <summary>From the start of the process to the first picture in its window.</summary>
internal static class StartBenchmark
{
    public static void Run()
    {
        var seconds = Measure.Median(static () =>
        {
            var start = Stopwatch.GetTimestamp();
            using var program = new DesktopProcess(seconds: 0.1);
            program.WaitForPicture();
            return Stopwatch.GetElapsedTime(start).TotalSeconds;
        });
        Measure.Tell("start: the first picture", $"{seconds:0.00} s");
    }
}
