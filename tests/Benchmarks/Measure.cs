using System.Diagnostics;

namespace Velmora.Tests.Benchmarks;

internal static class Measure
{
    public const int Rounds = 5;

    /// <summary>The middle one of five rounds.</summary>
    public static T Median<T>(Func<T> round) => Enumerable.Range(0, Rounds).Select(_ => round()).Order().ElementAt(Rounds / 2);

    /// <summary>Of all objects that something still needs.</summary>
    public static double Megabytes()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        return GC.GetTotalMemory(forceFullCollection: true) / 1e6;
    }

    /// <summary>Milliseconds of this very call.</summary>
    public static double Once(Action action)
    {
        var start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Milliseconds of one call, after as many that warm up.</summary>
    public static double Milliseconds(int calls, Action action)
    {
        for (var i = 0; i < calls; i++)
            action();
        return Median(() =>
        {
            var start = Stopwatch.GetTimestamp();
            for (var i = 0; i < calls; i++)
                action();
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds / calls;
        });
    }

    /// <summary>What usual and longest frames of a movement take, each the middle one of five rounds.</summary>
    public static void Frames(string name, int frames, Action<int> frame, int rounds = Rounds)
    {
        var measured = Enumerable.Range(0, rounds).Select(_ =>
        {
            var times = new double[frames];
            for (var i = 0; i < frames; i++)
            {
                var start = Stopwatch.GetTimestamp();
                frame(i);
                times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }

            Array.Sort(times);
            return (Usual: times[frames / 2], Longest: times[^1]);
        }).ToArray();
        Tell(name, $"{measured.Select(static round => round.Usual).Order().ElementAt(rounds / 2):0.0} ms a frame, the longest {measured.Select(static round => round.Longest).Order().ElementAt(rounds / 2):0.0} ms");
    }

    public static void Tell(string name, FormattableString figure) =>
        Console.WriteLine($"{name,-56} {FormattableString.Invariant(figure)}");

    /// <summary>Time and memory of one call: the median of five rounds after one to warm up. The action gets the number of times to do its work, so that the call itself costs nothing.</summary>
    public static void Run(string name, int times, Action<int> action)
    {
        // Let the run-time compile for good before the first round.
        for (var i = 0; i < 50; i++)
            action(times / 50);
        action(times);

        var median = Median(() =>
        {
            var bytes = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            action(times);
            var time = Stopwatch.GetElapsedTime(start);
            return (Nanoseconds: time.TotalNanoseconds / times, Bytes: (GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)times);
        });
        Console.WriteLine(FormattableString.Invariant($"{name,-56} {median.Nanoseconds,10:0.0} ns {median.Bytes,8:0} bytes"));
    }
}
