using System.Diagnostics;

namespace Velmora.Tests.Benchmarks;

/// <summary>Time and memory of one call: the median of five rounds after one to warm up.</summary>
internal static class Measure
{
    private const int Rounds = 5;

    /// <summary>The action gets the number of times to do its work, so that the call itself costs nothing.</summary>
    public static void Run(string name, int times, Action<int> action)
    {
        // Let the run-time compile for good before the first round.
        for (var i = 0; i < 50; i++)
            action(times / 50);
        action(times);

        var figures = new List<(double Nanoseconds, double Bytes)>();
        for (var i = 0; i < Rounds; i++)
        {
            var bytes = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            action(times);
            var time = Stopwatch.GetElapsedTime(start);
            figures.Add((time.TotalNanoseconds / times, (GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)times));
        }

        var median = figures.Order().ElementAt(Rounds / 2);
        Console.WriteLine(FormattableString.Invariant($"{name,-56} {median.Nanoseconds,10:0.0} ns {median.Bytes,8:0} bytes"));
    }
}
