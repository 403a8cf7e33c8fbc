/*
 * Plays ten worlds to their end, at most four at a time, and adds up their mishaps and the players
 * who have traded. Each world has its own clock that is moved by hand, so it runs as fast as it
 * can be computed.
 */
using System.Threading;
using System.Threading.Tasks;
using Velmora.LocalWorld;

namespace Velmora.Tests.Benchmarks;

/// <summary>Ten worlds, each from its first day to its last: what that takes, and whether anything went wrong.</summary>
internal static class LifetimesBenchmark
{
    private const int Day = 86_400;

    public static void Run()
    {
        var (dropped, deals) = (0, 0);
        var took = Measure.Once(() => Parallel.For(0, 10, new ParallelOptions { MaxDegreeOfParallelism = 4 }, number =>
        {
            var clock = WorldClock.ByHand(DateTimeOffset.FromUnixTimeSeconds(1_800_000_000));
            // Seeds run from 5 to 284 in steps of 31, and the even numbers start grown.
            using var world = WorldServer.Start(new() { Clock = clock, Settings = new() { Seed = 5 + (31 * number), IsGrown = number % 2 == 0 } });
            while (!world.With(static it => it.HasEnded))
                clock.Advance(Day);
            // The worlds run in parallel, so a plain += could lose a sum.
            Interlocked.Add(ref dropped, world.With(static it => it.Pulse.Mishaps));
            Interlocked.Add(ref deals, world.With(static it => it.State.Players.Count(static player => player.Deeds.TradedOut > 0)));
        }));
        Measure.Tell("ten worlds from the first to the last day", $"{took / 1000:0} s, {dropped} events left out, {deals} players have traded");
    }
}
