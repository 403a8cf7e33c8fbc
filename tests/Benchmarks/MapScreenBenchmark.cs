/*
 * Starts a local world server of each size, logs in over HTTP and asks for a whole screen of map
 * blocks again and again. Ask starts all promises at once; Until drives the host frame by frame at
 * about sixty a second until they are settled, and returns the longest frame and the whole time.
 * Requests are counted by a handler that the rounds share.
 */
using System.Diagnostics;
using System.Threading;
using RADadedudev.GraphQL.BackendCommunication;
using Velmora.Game.Services;
using Velmora.LocalWorld;
using Velmora.Tests.Client;

namespace Velmora.Tests.Benchmarks;

/// <summary>All blocks of a full map screen asked for at once, over real HTTP and in real time.</summary>
internal static class MapScreenBenchmark
{
    private const int Columns = 22;
    private const int Rows = 14;
    private const int BlockSize = 10;
    private const double FrameMilliseconds = 1000 / 60.0;

    public static void Run()
    {
        foreach (var size in (ReadOnlySpan<int>)[201, 801])
            Run(size);
    }

    private static void Run(int size)
    {
        using var world = WorldServer.Start(new() { Settings = new() { Size = size } });
        using var host = new Host(new MachineTime(), null);
        var node = new Node("services");
        ConnectionServices.AddTo(node, new() { baseUrl = world.Address.Authority });
        var session = node.Add<LoginOnly>();
        node.EnterScene(Scenes.Lasting);
        var requests = 0;
        GraphQLRequestsManager.RequestSent += _ => requests++;
        Until(host, session.Login(RADadedudev.GraphQL.ConfigGraphQL.BackendRestApiUrl, world.PlayerName, world.Password, ""));

        // This first screen only warms up: its requests are dropped by the reset below, and its
        // times are not kept.
        Ask(host);
        requests = 0;
        // ToArray runs the five rounds here, before requests is read; a lazy query would ask again
        // at each use. Sorting by longest frame puts the median at index 2 and the worst last,
        // while the whole times are sorted on their own.
        var rounds = Enumerable.Range(0, 5).Select(_ => Ask(host)).OrderBy(round => round.Longest).ToArray();
        Measure.Tell($"map screen of {size}: requests", $"{requests / rounds.Length}");
        Measure.Tell($"map screen of {size}: longest frame until all blocks are there", $"{rounds[2].Longest:0.0} ms (worst of five rounds {rounds[^1].Longest:0.0} ms)");
        Measure.Tell($"map screen of {size}: all blocks are there after", $"{rounds.Select(round => round.All).Order().ElementAt(2):0} ms");
    }

    private static (double Longest, double All) Ask(Host host)
    {
        var blocks = new List<Promise<MapBlock>>();
        for (var x = 0; x < Columns; x++)
        {
            // Both corners belong to the block: x = 0 gives -110 to -101, ten cells, and x = 21
            // gives 100 to 109.
            for (var y = 0; y < Rows; y++)
                blocks.Add(MapBlock.PromiseGet(x * BlockSize - 110, y * BlockSize - 70, x * BlockSize - 101, y * BlockSize - 61));
        }
        return Until(host, Promise.All(blocks));
    }

    /// <summary>Milliseconds: the longest frame, and all.</summary>
    private static (double Longest, double All) Until(Host host, Promise promise)
    {
        var begin = Stopwatch.GetTimestamp();
        var longest = 0.0;
        promise.Catch(error => throw new InvalidOperationException("The world did not answer.", error));
        while (promise.IsPending)
        {
            var start = Stopwatch.GetTimestamp();
            host.Frame();
            var frame = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            longest = Math.Max(longest, frame);
            using var rest = new ManualResetEventSlim();
            // A frame of 4 ms rests for 12.7 ms more; one beyond 16.7 ms rests for none, as Max
            // keeps the time from going negative.
            rest.Wait(TimeSpan.FromMilliseconds(Math.Max(0, FrameMilliseconds - frame)));
        }
        return (longest, Stopwatch.GetElapsedTime(begin).TotalMilliseconds);
    }
}
