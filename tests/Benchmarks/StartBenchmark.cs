using System.Diagnostics;

namespace Velmora.Tests.Benchmarks;

/// <summary>From the start of the process to the first picture in its window, and to the login with the world that comes along.</summary>
internal static class StartBenchmark
{
    public static void Run()
    {
        Measure.Tell("start: the first picture", $"{SecondsUntil("first picture"):0.00} s");
        Measure.Tell("start: the login", $"{SecondsUntil("Loaded login scene"):0.00} s");
    }

    private static double SecondsUntil(string line) => Measure.Median(() =>
    {
        var start = Stopwatch.GetTimestamp();
        using var program = new DesktopProcess(seconds: 3);
        program.WaitFor(line);
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    });
}
