/*
 * Times the local world when it starts with default options, when it starts again after a day has
 * gone by, and when a day passes while it runs. For each kind of settings a temporary folder holds
 * the world's file, and a clock moved by hand turns a day into one call of Advance. The queues are
 * filled again for every measured day, so that there are orders to work through.
 */
using System.IO;
using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;

namespace Velmora.Tests.Benchmarks;

/// <summary>The local world: how long a client waits for it, and what a day away costs.</summary>
internal static class WorldBenchmark
{
    public static void Run()
    {
        Measure.Tell("world: a grown one until it answers", $"{Measure.Milliseconds(3, static () => WorldServer.Start().Dispose()):0} ms");
        Run("a new world", new() { IsGrown = false });
        Run("a grown world", new());
    }

    private static void Run(string name, WorldSettings settings)
    {
        var folder = Directory.CreateTempSubdirectory("velmora-world").FullName;
        try
        {
            var clock = WorldClock.ByHand(DateTimeOffset.FromUnixTimeSeconds(1_800_000_000));
            var options = new WorldOptions { Clock = clock, File = Path.Combine(folder, "world.json"), Settings = settings };
            Measure.Tell($"{name}: a day away, from its file until it answers", $"{Measure.Milliseconds(3, () => ComeBackAfterADay(options)):0} ms");

            using var world = WorldServer.Start(options);
            clock.Advance(30 * 86_400);
            Measure.Tell($"{name}: a day away after a month, while it runs", $"{Measure.Milliseconds(10, () => PassADay(world)):0.0} ms");
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    private static void ComeBackAfterADay(WorldOptions options)
    {
        // The clock moves before the start, so the day is made up for while starting. The orders
        // given afterwards are work for the next call, which uses the same clock and file.
        options.Clock.Advance(86_400);
        using var world = WorldServer.Start(options);
        world.With(FillQueues);
    }

    private static void PassADay(WorldServer world)
    {
        world.With(FillQueues);
        world.Clock.Advance(86_400);
        world.With(it => it.Now);
    }

    /// <summary>One order under way in each own village, and three with the master builder.</summary>
    private static void FillQueues(GameWorld world)
    {
        var player = world.State.Players[0];
        player.Gold = 1000;
        foreach (var village in world.VillagesOf(player))
        {
            village.Orders.Clear();
            // Gold, stock and levels are set back on every call, or later rounds would order other
            // things than the first.
            village.Stock = [village.StorageCapacity, village.StorageCapacity, village.StorageCapacity, village.CropCapacity];
            foreach (var slot in new[] { 1, 2, 3, 4 })
            {
                village.OnSlot(slot)!.Level = 1;
                world.Builders.Order(village, slot, village.OnSlot(slot)!.Type, masterBuilder: slot > 1);
            }
        }
    }
}
